/*
 * Checks what the device remembers by writing through DeviceSaveManager, or straight into the
 * preferences, and reading back through the manager. The fixture surrounds each test with
 * ResetWorld, silences the log and loads a config with "en" as default and two supported
 * languages. Between them the tests pin down the fallback to defaults, what a change of account
 * wipes, and the trimming of old entries.
 */
#include "records/DeviceSaveManager.h"

#include <gmock/gmock.h>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "platform/Device.h"
#include "platform/Preferences.h"

namespace Tarn {
namespace {

class DeviceSaveManagerTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    oldSink_ = SetLogSink([](auto, auto) {});
    ZU::Global::cfg() = ZU::Config::LoadJson(
        "test", R"({"defaultLanguage":"en","supportLanguages":["English","Japanese"]})", false);
  }
  void TearDown() override {
    // Comes before the old sink returns, so whatever the reset logs stays silent too.
    ResetWorld();
    SetLogSink(oldSink_);
  }
  DeviceSaveManager* saved() { return DeviceSaveManager::Inst(); }
  LogSink oldSink_;
};

TEST_F(DeviceSaveManagerTest, TheLanguageIsTheDevicesUntilOneIsChosen) {
  Platform::Device::SetSystemLanguage("Japanese");
  EXPECT_EQ(saved()->GetLanguage(), "ja");
  EXPECT_TRUE(saved()->IsCurrentLanguageEqual("Japanese"));
  saved()->SaveLanguage("en");
  // Read from the preferences rather than the manager, to show that the choice is stored at once,
  // without a separate save call.
  EXPECT_THAT(*Platform::Preferences::Read("Game_Setting"),
              testing::HasSubstr(R"("currentLanguage":"en")"));
}

TEST_F(DeviceSaveManagerTest, DamagedValuesReadAsTheirDefaults) {
  // Written before the first call to saved() in this test, so the manager meets the damaged text
  // when it loads.
  for (auto* key : {"Game_Setting", "Game_FormData", "Game_AutoBattleType", "Revenge_Noti"})
    Platform::Preferences::Write(key, "{damaged");
  EXPECT_EQ(saved()->GetLanguage(), "en");
  EXPECT_EQ(saved()->LoadGameAutoBattleType(), AutoBattleType::Touch);
  EXPECT_FALSE(saved()->CheckPvpRevengeLog(1));
  EXPECT_FLOAT_EQ(saved()->soundSettingData->volumeBGM, 0.5f);
}

TEST_F(DeviceSaveManagerTest, AnotherAccountLosesWhatWasKept) {
  auto fill = [&] {
    saved()->SaveWorldSearchID(7);
    saved()->SaveCorePopupSortType(2);
    saved()->SaveDownloadURL("url");
    saved()->gameSettingData->isNightAlert = true;
    saved()->SaveLanguage("ja");
    saved()->SaveGameFormAutoIndex(GameFormType::Deck5, 3);
  };
  fill();
  saved()->SetUID(1, false);  // the first login on this device
  // The same account again: even with the signup flag set nothing is wiped, because the id has not
  // changed.
  saved()->SetUID(1, true);
  EXPECT_EQ(saved()->LoadWorldSearchID(), 7);

  // A plain login to another account clears the search id and the automatic preset, but leaves the
  // sort type and the settings.
  saved()->SetUID(2, false);
  EXPECT_EQ(saved()->LoadWorldSearchID(), 0);
  EXPECT_EQ(saved()->GetGameFormAutoIndex(0), 0);
  EXPECT_EQ(saved()->LoadCorePopupSortType(), 2);
  EXPECT_TRUE(saved()->gameSettingData->isNightAlert);

  fill();
  // Other screens keep this record, so the signup below has to reset it in place; a replaced
  // record would leave held with the old value.
  auto held = saved()->gameSettingData;
  saved()->SetUID(3, true);
  EXPECT_EQ(saved()->LoadCorePopupSortType(), 0);
  EXPECT_FALSE(held->isNightAlert);
  EXPECT_EQ(saved()->GetLanguage(), "ja");
  EXPECT_EQ(saved()->GetDownloadURL(), "url");
}

TEST_F(DeviceSaveManagerTest, FormationsOfAnotherRaceAreEmptied) {
  auto form = Rec<GameFormData>::New();
  form->idHeroes = {1001, 1002};
  form->isAutoSkillEnables = {false, true};
  saved()->SaveGameFormData(GameFormBattleType::RaceBattle, 2, form, 1);
  // No index was saved separately: saving into preset 1 also made it the chosen one.
  auto loaded = saved()->LoadGameFormData(GameFormBattleType::RaceBattle, 2);
  EXPECT_EQ(loaded.index, 1);
  EXPECT_EQ(loaded.data->idHeroes, (std::vector{1001, 1002}));
  EXPECT_FALSE(loaded.isAutoIndex);
  loaded = saved()->LoadGameFormData(GameFormBattleType::RaceBattle, 3);
  // Removed heroes leave a 0 behind, so the list keeps its length and the others their positions.
  EXPECT_EQ(loaded.data->idHeroes, (std::vector{0, 0}));
  EXPECT_FALSE(saved()->LoadGameFormData(GameFormBattleType::Stage5).data);
}

TEST_F(DeviceSaveManagerTest, TheOldestRevengeNoticesGo) {
  // With 22 ids added, 1 drops out and 2 stays, which sets the limit at 21 entries.
  for (int64_t id = 1; id <= 22; ++id) saved()->AddPvpRevengeLogList(id);
  EXPECT_FALSE(saved()->CheckPvpRevengeLog(1));
  EXPECT_TRUE(saved()->CheckPvpRevengeLog(2));
}

}  // namespace
}  // namespace Tarn
