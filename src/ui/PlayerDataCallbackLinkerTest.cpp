/*
 * Shows linkers for energy, a guild resource and the player's name, and compares their texts as
 * the clock and the account change. The types are given as numbers in the scene data, as real
 * scenes do it. Widgets that a linker goes without are set to null there, which the code under
 * test has to bear.
 */
#include "ui/PlayerDataCallbackLinker.h"

#include "account/AccountDataStore.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "framework/Json.h"
#include "records/TarnUserData.h"

namespace Tarn {
namespace {

class EnergyLinker : public PlayerDataCallbackLinker {
  SCENE_CLASS(EnergyLinker, PlayerDataCallbackLinker)
};
SCENE_DATA(EnergyLinker, SET(m_DataFieldType, 29))
class GuildLumberLinker : public PlayerDataCallbackLinker {
  SCENE_CLASS(GuildLumberLinker, PlayerDataCallbackLinker)
};
SCENE_DATA(GuildLumberLinker, SET(m_DataFieldType, 27), SET(m_RemainTimeText, nullptr))
class NameLinker : public PlayerDataCallbackLinker {
  SCENE_CLASS(NameLinker, PlayerDataCallbackLinker)
};
SCENE_DATA(NameLinker, SET(m_DataFieldType, 0), SET(m_Gauge, nullptr))

using PlayerDataCallbackLinkerTest = SceneTest;

TEST_F(PlayerDataCallbackLinkerTest, EnergyCountsDownToTheNextUnit) {
  // A unit of energy takes 100 seconds, and level 1 holds 14 of them.
  Datatable::AddSampleTables(R"({
    "LevelData": {"1": {"Level": 1, "MaxEnergyCharge": 14}},
    "SettingWorld": {"EnergyChargeCoolTime": {"Key": "EnergyChargeCoolTime", "Value": 100}}})");
  Platform::Clock::SetUtcMillis(1'000'000);
  Frame(0);
  SceneObject::Make("account")->Add<AccountDataStore>();
  auto store = AccountDataStore::instance();
  store->user->UpdateValues(
      ZU::Util::JsonDecode(R"({"level": 1, "energy": {"count": 12, "time": 995000}})"), false);
  store->UpdateAccountInfo();
  Show<EnergyLinker>();
  EXPECT_EQ(Text("m_Text"), "12 / 14");
  // The last unit came at 995 seconds and it is now 1000, so 95 of the 100 seconds are left.
  EXPECT_EQ(Text("m_RemainTimeText"), "01 : 35");
  // The 13th unit came after 95 seconds, and 99.5 are left for the next, shown as 01 : 39. The
  // number itself is still moving, so it is checked half a second later.
  Step(95.5);
  EXPECT_EQ(Text("m_RemainTimeText"), "01 : 39");
  Step(0.5);
  EXPECT_EQ(Text("m_Text"), "13 / 14");
  // The 14th unit fills the energy, and there is nothing more to count down to.
  Step(100);
  EXPECT_EQ(Text("m_Text"), "14 / 14");
  EXPECT_FALSE(IsShown("m_RemainTimeText"));
}

TEST_F(PlayerDataCallbackLinkerTest, ValuesWithTheirMaximum) {
  Datatable::AddBuiltInText(545, "of {0}");
  Datatable::AddBuiltInText(90301, "Your name?");
  auto& player = PlayerDataStore::PlayerData;
  player.GuildLumber = 3000;
  player.MaxGuildLumber = 12000;
  Show<GuildLumberLinker>();
  EXPECT_EQ(Text("m_Text"), "3,000 K");
  EXPECT_EQ(Text("m_MaxText"), "of 12,000 K");
  player.GuildLumber = 4000;
  // Longer than the 0.4 seconds in which the number moves to its new value.
  Step(0.5);
  EXPECT_EQ(Text("m_Text"), "4,000 K");

  Show<NameLinker>();
  EXPECT_EQ(Text("NameLinker/m_Text"), "Your name?");
  player.SetPlayerName("Ann");
  EXPECT_EQ(Text("NameLinker/m_Text"), "Ann");
}

}  // namespace
}  // namespace Tarn
