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
  static constexpr int32_t EffectAudioSourceMaxCount = 5, BattleEffectAudioSourceMaxCount = 10;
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
      const Ref<AudioClip>& clip, Action<Ref<SoundManagerAudioSource>> endDelegate = {});

  static void Clear();  // forgets all clips

  void OnCreated() override;

 private:
  using Sources = std::vector<Ref<SoundManagerAudioSource>>;
  static Ref<SoundManagerAudioSource> AddSource(Ref<SceneObject>& holder, const char* name);
  Ref<SoundManagerAudioSource> FreeSource(Sources& sources, Ref<SceneObject>& holder,
                                          const char* name);

  Ref<SceneObject> m_BGMObject, m_EffectObject, m_BattleEffectObject;
  SoundBGM m_CurrentBGM = SoundBGM::None;
  bool m_IsLoopBGM = false;
  Ref<SoundManagerAudioSource> m_BGMSource;
  Sources m_EffectSources, m_BattleEffectSources;
  Rec<SoundSettingData> soundSettingData;
};

}  // namespace Tarn
