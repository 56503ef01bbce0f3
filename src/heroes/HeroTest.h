/*
 * Sets up a fixed clock, sample tables, English names and an account store before each test. Three
 * heroes go into the store as owned, through the same JSON merge that tests can use later to
 * change them, and a fourth goes into the separate list of locked heroes. Messages that the code
 * under test shows are collected in a vector, so that a test can check them.
 */
#pragma once
// The fixture for tests of hero screens: an account with a few heroes.
#include <string>
#include <string_view>
#include <vector>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "framework/Json.h"
#include "practice/Replaced.h"
#include "records/TarnHeroData.h"
#include "ui/PopupTest.h"

namespace Tarn {

class HeroTest : public PopupTest {
 protected:
  void SetUp() override {
    PopupTest::SetUp();
    // A fixed time keeps results that depend on the clock the same on each run.
    Platform::Clock::SetUtcMillis(kNow);
    // Ann is a tank, Bob and Cid heal, Dot is for sale.
    Datatable::AddSampleTables(R"({
      "HeroData": {"1": {"HeroID": 1, "CharID": 10, "Rarity": 3, "ItemTreeID": 1},
                   "2": {"HeroID": 2, "CharID": 20, "Rarity": 2, "ItemTreeID": 1},
                   "3": {"HeroID": 3, "CharID": 30, "Rarity": 1, "ItemTreeID": 1},
                   "4": {"HeroID": 4, "CharID": 40, "Rarity": 1, "ItemTreeID": 1}},
      "CharData": {"10": {"ID": 10, "Role": 1, "Race": 2}, "20": {"ID": 20, "Role": 5, "Race": 3},
                   "30": {"ID": 30, "Role": 5, "Race": 2}, "40": {"ID": 40, "Role": 5, "Race": 2}}})");
    Datatable::Build::Change([] {
      auto& texts = Datatable::dtML.Edit();
      texts["HeroData.Name.1"] = "Ann";
      texts["HeroData.Name.2"] = "Bob";
      texts["HeroData.Name.3"] = "Cid";
      texts["HeroData.Name.4"] = "Dot";
    });
    // The store has to be added to an object before instance() is read on the next line.
    SceneObject::Make("account")->Add<AccountDataStore>();
    store = AccountDataStore::instance();
    Heroes(R"({"1": {"idHero": 1, "level": 30, "rank": 2, "evo": 3},
               "2": {"idHero": 2, "level": 20, "rank": 1, "evo": 2},
               "3": {"idHero": 3, "level": 10, "rank": 1, "evo": 1}})");
    auto dot = Rec<TarnHeroData>::New();
    dot->idHero = 4;
    dot->isLocked = true;
    dot->rank = dot->level = 1;
    // Dot is in this list and not in heroes, so Hero(4) does not reach her.
    store->Dic_LockedHeroDataList[4] = dot;
  }

  // As a reply of the server merges them.
  void Heroes(std::string_view json) {
    store->heroes.UpdateValues(ZU::Util::JsonDecode(json), false);
  }
  Rec<TarnHeroData> Hero(int32_t id) { return store->heroes.at(id); }
  static void Setting(const std::string& key, int32_t value) {
    // Setting("X", 5) adds {"SettingWorld":{"X":{"Key":"X","Value":5}}}. The key is pasted in
    // unescaped, so it must not hold quotes or backslashes.
    Datatable::AddSampleTables(R"({"SettingWorld":{")" + key + R"(":{"Key":")" + key +
                               R"(","Value":)" + std::to_string(value) + "}}}");
  }

  static constexpr int64_t kNow = 1'700'000'000'000;
  Ref<AccountDataStore> store;
  std::vector<std::string> messages;
  // Declared after messages, so it is destroyed first, while the vector that its lambda writes to
  // still exists.
  Practice::Replaced<decltype(AccountHooks::ShowMessage)> message_{
      AccountHooks::ShowMessage,
      Free([this](const std::string& text) { messages.push_back(text); })};
};

}  // namespace Tarn
