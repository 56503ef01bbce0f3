/*
 * Plays one clip at a time on an audio source that it adds to its own object. Both forms of Play
 * go through Start, which ends whatever ran before and then runs a coroutine: a name is looked up
 * in a cache shared by all instances, loaded from an asset bundle when it is missing, and then
 * played like a clip that was handed in.
 */
#include "shell/SoundManagerAudioSource.h"

#include <memory>

#include "engine/SceneData.h"
#include "engine/SceneObject.h"
#include "framework/Logger.h"
#include "shell/AssetBundleDatabase.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

SCENE_DATA(SoundManagerAudioSource)

OrderedMap<std::string, Ref<AudioClip>>& SoundManagerAudioSource::AudioClipCache() {
  static OrderedMap<std::string, Ref<AudioClip>> cache;
  return cache;
}

void SoundManagerAudioSource::OnCreated() { m_AudioSource = object()->Add<AudioSource>(); }

void SoundManagerAudioSource::Play(const std::string& path, float volume, bool isLoop, float delay,
                                   EndDelegate endDelegate, bool isTemp) {
  Start(volume, PlayByName(path, isLoop, delay, std::move(endDelegate), isTemp));
}

void SoundManagerAudioSource::Play(const Ref<AudioClip>& clip, float volume, bool isLoop,
                                   float delay, EndDelegate endDelegate) {
  Start(volume, PlayClip(clip, isLoop, delay, std::move(endDelegate)));
}

void SoundManagerAudioSource::Start(float volume, Routine routine) {
  // Stop comes first because it ends the former coroutine, so that a late load or delay can't put
  // its clip over the new one, and because it clears the flag that is set next.
  Stop();
  m_IsPlaying = true;
  SetVolume(volume);
  StartRoutine(std::move(routine));
}

void SoundManagerAudioSource::Stop() {
  StopAllRoutines();
  m_AudioSource->SetClip({});
  m_IsPlaying = false;
}

namespace {

struct ClipLoad {
  bool isDone = false;
  bool KeepWaiting() const { return !isDone; }
};

// The callback shares ownership of the result, so it may come even after the waiting coroutine was
// stopped. isDone is set also when the asset is no audio clip: the wait then ends and the empty
// cache entry tells of the failure.
std::shared_ptr<ClipLoad> LoadClip(const std::string& path, bool isTemp) {
  auto load = std::make_shared<ClipLoad>();
  auto keep = [load, path](const Ref<Entity>& asset) {
    if (auto clip = asset.As<AudioClip>()) SoundManagerAudioSource::AudioClipCache()[path] = clip;
    load->isDone = true;
  };
  if (!isTemp) {
    AssetBundleManager::AsyncLoadAssetBundle(path, Free(keep));
    return load;
  }
  AssetBundleManager::AsyncLoadAssetBundleTemp(
      path, path, Free([keep](Ref<AssetBundle> bundle, Ref<Entity> asset) {
        keep(asset);
        if (bundle) bundle->Close(false);
      }));
  return load;
}

}  // namespace

Routine SoundManagerAudioSource::PlayByName(std::string path, bool isLoop, float delay,
                                            EndDelegate endDelegate, bool isTemp) {
  Ref<AudioClip>& clip = AudioClipCache()[path];
  if (!clip) co_await WaitFor(LoadClip(path, isTemp));
  // Looked up anew, as the cache may have been emptied during the wait.
  if (auto loaded = AudioClipCache()[path]) {
    co_await PlayClip(loaded, isLoop, delay, std::move(endDelegate));
  } else {
    // The title screen's buttons are silent until the bundles are there.
    if (!AssetBundleManager::assetBundleDatabase().assetbundleNames.empty())
      LogError(Logger::Write("Not Found Sound Path[" + path + "]"));
    Stop();
  }
}

Routine SoundManagerAudioSource::PlayClip(Ref<AudioClip> clip, bool isLoop, float delay,
                                          EndDelegate endDelegate) {
  if (delay > 0) co_await WaitSeconds(delay);
  m_AudioSource->SetClip(clip);
  m_AudioSource->SetLoop(isLoop);
  m_AudioSource->Play();
  // A looping clip leaves the flag set and so counts as busy until Stop; its end delegate is not
  // run.
  if (isLoop) co_return;
  do {
    co_await NextFrame();
  } while (m_AudioSource->isPlaying());
  // Stopped before the delegate runs, so that a sound started from the delegate is not cut off
  // here.
  Stop();
  endDelegate(this);
}

}  // namespace Tarn
