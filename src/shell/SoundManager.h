#pragma once
#include <vector>

#include "data/types/SoundTypes.h"
#include "engine/Component.h"
#include "framework/Record.h"
#include "shell/SoundManagerAudioSource.h"

namespace Tarn {

struct SoundSettingData;

// Music and sound effects, as loud as the player wants them. One stands in the title scene and
// stays for the whole run. Without one all of this does nothing.
class SoundManager : public Component {
  SCENE_CLASS(SoundManager, Component)
 public:
  static constexpr int kSceneOrder = -500;
  static constexpr size_t EffectAudioSourceMaxCount = 5, BattleEffectAudioSourceMaxCount = 10;
  static Ref<SoundManager> instance();

  // Music that plays already goes on. isTemp is for the time before the asset bundles are open.
  static void PlayBGM(SoundBGM bgmType, bool isLoop, bool isTemp);
  static void PlayCurrentBGM(bool isTemp);  // from its start
  static void StopBGM();
  static void PauseBGM();
  static void AdjustBGMVolume(float volume);

  // None when effects are muted. The source may serve other effects once this one has ended.
  static Ref<SoundManagerAudioSource> PlayEffect(SoundEffect effectType, float delay = 0,
                                                 float speed = 1);
  static void StopAllEffect();
  static void AdjustEffectVolume(float volume);  // of those that play

  static Ref<SoundManagerAudioSource> PlayBattleEffect(
      const Ref<AudioClip>& clip, SoundManagerAudioSource::EndDelegate endDelegate = {});

  static void Clear();  // forgets all clips

  void OnCreated() override;

 private:
  // Audio sources on one object; a free one is added when all are busy.
  struct Sources {
    const char* name;
    Ref<SceneObject> holder = {};
    std::vector<Ref<SoundManagerAudioSource>> sources = {};
    Ref<SoundManagerAudioSource> Add();
    Ref<SoundManagerAudioSource> Free();
  };
  Sources m_BGM{"BGM"}, m_Effects{"Effect"}, m_BattleEffects{"BattleEffect"};
  SoundBGM m_CurrentBGM = SoundBGM::None;
  bool m_IsLoopBGM = false;
  Rec<SoundSettingData> soundSettingData;
};

}  // namespace Tarn
