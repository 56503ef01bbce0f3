/*
 * Tests the sound manager against real components in a test scene, with three short clips put
 * straight into the clip cache so that nothing has to be loaded for them. One test covers the
 * sharing of effect sources, the other the music: muting, volume, late clips and a second manager.
 */
#include "shell/SoundManager.h"

#include <set>

#include "engine/SceneTest.h"
#include "records/DeviceSaveManager.h"

namespace Tarn {
namespace {

class SoundManagerTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    SceneObject::Make("Sound")->Add<SoundManager>();
    for (const char* name : {"SE_UI_ButtonA", "BGM_Title", "BGM_Base_Normal"}) {
      auto clip = Asset::Named<AudioClip>(name);
      // All waiting times in the tests build on this length in seconds.
      clip->length = 0.4;
      SoundManagerAudioSource::AudioClipCache()[name] = clip;
    }
  }
  void TearDown() override {
    // The cache is static and would carry its clips over into the next test.
    SoundManager::Clear();
    SceneTest::TearDown();
  }
};

TEST_F(SoundManagerTest, EffectsShareSourcesThatAreFree) {
  std::set<SoundManagerAudioSource*> used;
  // One more than EffectAudioSourceMaxCount, all at the same moment. A source is busy from the
  // request on, so six different ones must come back.
  for (int i = 0; i < 6; ++i) used.insert(SoundManager::PlayEffect(SoundEffect::ButtonA).get());
  EXPECT_EQ(used.size(), 6);
  Step(1);
  // The delay of 0.5 and the length of 0.4 end this one at 0.9: it still plays after 0.7 and is
  // over after 1.1.
  auto late = SoundManager::PlayEffect(SoundEffect::ButtonA, 0.5);
  EXPECT_TRUE(used.contains(late.get()));
  Step(0.7);
  EXPECT_TRUE(late->isPlaying());
  Step(0.4);
  EXPECT_FALSE(late->isPlaying());

  EXPECT_FALSE(SoundManager::PlayEffect(SoundEffect::None));
  auto missing = SoundManager::PlayEffect(SoundEffect::ButtonB);
  Step(0.1);
  EXPECT_FALSE(missing->isPlaying());
  DeviceSaveManager::Inst()->soundSettingData->isMuteSoundEft = true;
  EXPECT_FALSE(SoundManager::PlayEffect(SoundEffect::ButtonA));
}

TEST_F(SoundManagerTest, MusicGoesOnUntilAnotherIsAskedFor) {
  auto source = FindAllInScene<AudioSource>().at(0);
  auto& setting = *DeviceSaveManager::Inst()->soundSettingData;
  // A muted request makes no sound but is remembered, so that PlayCurrentBGM can start it later.
  setting.isMuteSoundBGM = true;
  SoundManager::PlayBGM(SoundBGM::Title, true, false);
  EXPECT_FALSE(source->isPlaying());
  setting.isMuteSoundBGM = false;
  SoundManager::PlayCurrentBGM(false);
  EXPECT_EQ(source->clip()->name(), "BGM_Title");

  // The odd volume is a marker: it survives a request for the same music, while another piece
  // starts at the volume of the settings again.
  SoundManager::AdjustBGMVolume(0.1f);
  SoundManager::PlayBGM(SoundBGM::Title, true, false);
  EXPECT_FLOAT_EQ(source->volume(), 0.1f);
  SoundManager::PlayBGM(SoundBGM::BaseNormal, true, false);
  EXPECT_FLOAT_EQ(source->volume(), 0.5f);
  SoundManager::StopBGM();
  EXPECT_FALSE(source->isPlaying());

  // Its clip comes late.
  const auto clip = std::exchange(SoundManagerAudioSource::AudioClipCache()["BGM_Title"], {});
  SoundManager::PlayBGM(SoundBGM::Title, true, true);
  Step(0.1);
  SoundManagerAudioSource::AudioClipCache()["BGM_Title"] = clip;
  // The first request found no clip in the cache. Asking again for the same music must start it
  // now, although it is already the current one.
  SoundManager::PlayBGM(SoundBGM::Title, true, false);
  EXPECT_TRUE(source->isPlaying());
  SoundManager::StopBGM();
  EXPECT_FALSE(source->isPlaying());

  SceneObject::Make("Second")->Add<SoundManager>();
  Step(0);
  EXPECT_EQ(FindAllInScene<SoundManager>().size(), 1);
}

}  // namespace
}  // namespace Tarn
