/*
 * Runs the loading of static data from end to end against files held in memory, then checks the
 * lookups, settings, indexes and overrides built on it. The fixture replaces the file loader, the
 * built-in texts and the log sink, and seeds a small set of good files that each test overrides
 * where it needs to. Loads answer through callbacks, so Wait runs engine frames until the answer
 * is there. Error logs are collected, and many tests compare them exactly.
 */
#include "data/Datatable.h"

#include <gmock/gmock.h>

#include <map>

#include "data/HelpTables.h"
#include "data/LiveOverride.h"
#include "data/Lookup.h"
#include "data/ProhibitedWords.h"
#include "data/SampleTables.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/TutorialEvents.h"
#include "data/UnlockContents.h"
#include "data/WebEvents.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "framework/Json.h"
#include "platform/Clock.h"
#include "server/ServerTime.h"

namespace Tarn::Datatable {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using ZU::Util::JsonDecode;

// A column file without rows: it loads well and adds no words.
constexpr const char* ok = R"({"keyIndex":0,"names":["Key"],"datas":[]})";

class DatatableTest : public testing::Test {
 protected:
  // The reset comes first, so that nothing loaded by an earlier test is left. A name missing from
  // files_ yields a null value, as the real loader promises for a missing file.
  void SetUp() override {
    Engine::ResetWorld();
    LoadJsonFileByThread = [this](const std::string& name, auto cb) {
      auto file = files_.find(name);
      cb(file == files_.end() ? Engine::Value() : file->second);
    };
    AddBuiltInString = [] {
      AddBuiltInText(1, "built-in OK");
      AddBuiltInText(2, "built-in cancel");
      AddBuiltInText(3, "built-in close");
    };
    oldSink_ = Engine::SetLogSink([this](Engine::LogLevel level, std::string_view text) {
      if (level == Engine::LogLevel::Error) errors_.emplace_back(text);
    });
    files_["dt/pw.chat.all.json"] = JsonDecode(ok);
    files_["dt/pw.chat.ko.json"] = JsonDecode(ok);
    // Row 9 has no text in either language file, which gives TextsFallBack its empty case.
    SetTables(R"({"UIText":{"1":{"ID":1},"2":{"ID":2},"9":{"ID":9}}})");
    SetFile("ml.en", R"({"keyIndex":0,"names":["Key","Text"],
        "datas":[["UIText.Text.1","OK"],["UIText.Text.2","Cancel"],["HeroData.Name.-1","x"]]})");
    // The key is the second column here, so keyIndex is put to use.
    SetFile("ml.ko", R"({"keyIndex":1,"names":["Text","Key"],"datas":[["KO","UIText.Text.1"]]})");
  }
  // The loader and the sink capture this, so they must be replaced before the fixture is
  // destroyed.
  void TearDown() override {
    Engine::ResetWorld();
    Engine::SetLogSink(oldSink_);
    LoadJsonFileByThread = oldLoad_;
    AddBuiltInString = oldAdd_;
  }

  void SetFile(const std::string& name, std::string_view json) {
    files_["dt/" + name + ".json"] = JsonDecode(json);
  }
  // LoadDatatable raises an error for a missing table, so a sample that names just a few goes
  // through CompleteTables first.
  void SetTables(std::string_view sample) {
    files_["dt/tarndatas.json"] = CompleteTables(JsonDecode(sample));
  }
  // Starts it and runs frames until it has answered.
  template <class F>
  bool Wait(F start) {
    std::optional<bool> answer;
    // The default argument lets one callback serve both kinds of function: those that answer with
    // a bool and those that answer with nothing.
    start([&](bool value = true) { answer = value; });
    while (!answer) Engine::Frame(Platform::Clock::NextStep(0.01));
    return *answer;
  }
  bool Load(const char* language = "ko") {  // whether it went well
    // Datatable::Load answers true for a failure, hence the negation.
    return !Wait([&](auto cb) { Datatable::Load("en", language, cb); });
  }

  std::map<std::string, Engine::Value> files_;
  std::vector<std::string> errors_;
  // Initialised when the fixture is constructed, before SetUp replaces the hooks, so these hold
  // the originals.
  decltype(LoadJsonFileByThread) oldLoad_ = LoadJsonFileByThread;
  decltype(AddBuiltInString) oldAdd_ = AddBuiltInString;
  Engine::LogSink oldSink_;
};

// Each text comes from the topmost layer that has it: 1 from "ko", 2 from "en", 3 from the
// built-in ones. Text 9 is in none of them and gives an empty string.
TEST_F(DatatableTest, TextsFallBack) {
  ASSERT_TRUE(Load());
  EXPECT_TRUE(isLoaded());
  EXPECT_EQ(currentLanguage(), "ko");
  EXPECT_EQ(GetUIText(UITextEnum::COMMON_OK), "KO");
  EXPECT_EQ(GetUIText(UITextEnum::COMMON_CANCEL), "Cancel");
  EXPECT_EQ(GetUIText(3), "built-in close");
  EXPECT_EQ(GetUIText(9, 5), "");
  EXPECT_EQ(GetML("HeroData", "Name", -1), "x");

  // The texts are cleared first, so "KO" must not shine through. The second "en" is skipped as
  // already loaded.
  Wait([](auto cb) { LoadLanguage("en", "en", [cb] { cb(); }); });
  EXPECT_EQ(GetUIText(UITextEnum::COMMON_OK), "OK");
}

// The default "en" loads and "fr" doesn't, which leaves one error and no current language. Had the
// failed load recorded "fr", SetLanguage would return at once and the new file would never be
// read.
TEST_F(DatatableTest, MissingLanguageFailsTheLoadAndIsTriedAgain) {
  EXPECT_FALSE(Load("fr"));
  EXPECT_FALSE(isLoaded());
  EXPECT_EQ(currentLanguage(), "");
  EXPECT_THAT(errors_, ElementsAre(HasSubstr(R"("Failed LoadML","ml.fr"])")));

  SetFile("ml.fr", R"({"keyIndex":0,"names":["Key","Text"],"datas":[["UIText.Text.1","FR"]]})");
  Wait([](auto cb) { SetLanguage("fr", [cb] { cb(); }); });
  EXPECT_EQ(currentLanguage(), "fr");
  EXPECT_EQ(GetUIText(1), "FR");
}

// Row 1 is kept, and row 2 fails because its text is a number. Text 2 therefore still shows the
// "Cancel" of the default language.
TEST_F(DatatableTest, BadColumnFileKeepsWhatCameBefore) {
  SetFile("ml.ko", R"({"keyIndex":0,"names":["Key","Text"],
      "datas":[["UIText.Text.1","KO"],["UIText.Text.2",3],["UIText.Text.3","no"]]})");
  EXPECT_FALSE(Load());
  EXPECT_EQ(GetUIText(1), "KO");
  EXPECT_EQ(GetUIText(2), "Cancel");
}

// After one good load with Key 1, three loads fail in different ways: a malformed cell, a missing
// table and a setting key that occurs twice. The last check proves that neither the Key 2 of the
// second file nor the empty row of the last one got through.
TEST_F(DatatableTest, FailedLoadLeavesTheTablesAlone) {
  SetTables(R"({"Tip":{"1":{"Key":1}},"UIText":{"1":{"ID":1}}})");
  ASSERT_TRUE(Load());
  SetTables(R"({"Tip":{"1":{"Key":2}},"UIText":{"1":{"ID":"x"}}})");
  EXPECT_FALSE(Load());
  EXPECT_THAT(errors_, Contains(HasSubstr("table UIText, row 1, column ID")));
  // Erased from the stored file, since SetTables would complete the sample again.
  files_["dt/tarndatas.json"].AsMap().erase("Tip");
  EXPECT_FALSE(Load());
  EXPECT_THAT(errors_, Contains(HasSubstr("table Tip is missing")));
  // An index that can't be built counts as well.
  SetTables(R"({"SettingWorld":{"a":{"Key":"MaxGold"},"b":{"Key":"MaxGold"}},"Tip":{"1":{}}})");
  EXPECT_FALSE(Load());
  EXPECT_EQ(dtTip[1]->Key, 1);
}

// The part before the first slash is looked up and the next part fills {0}; a further part has no
// placeholder and is ignored. Code 12 has a row of its own. The unknown 55555 is put into text
// 99003, but with an argument, or when the code isn't a number, text 99002 is shown.
TEST_F(DatatableTest, ServerErrors) {
  SetTables(R"({"UIText":{"99002":{"ID":99002},"99003":{"ID":99003}},
                "ServerErrorText":{"12":{"ID":"12"}}})");
  SetFile("ml.ko", R"({"keyIndex":0,"names":["Key","Text"],"datas":[
      ["ServerErrorText.Text.12","wait {0} s"],["UIText.Text.99002","other"],
      ["UIText.Text.99003","other {0}"]]})");
  ASSERT_TRUE(Load());
  const std::pair<const char*, const char*> cases[] = {{"12/3", "wait 3 s"},
                                                       {"12/3/4", "wait 3 s"},
                                                       {"55555", "other 55555"},
                                                       {"55555/3", "other"},
                                                       {"NETWORK", "other"}};
  for (auto [code, text] : cases) EXPECT_EQ(GetServerErrorText(code), text) << code;
}

// In these cases "world", from the list for all languages, counts as a separate word but not
// inside "helloworld". The words of the "ko" list are found across "-" and spaces, but not across
// "?". "xÉ_" shows that case is ignored beyond ASCII too.
TEST_F(DatatableTest, ProhibitedWords) {
  SetFile("pw.chat.all", R"({"keyIndex":0,"names":["Word"],"datas":[["world"]]})");
  SetFile("pw.chat.ko", R"({"keyIndex":0,"names":["Word"],"datas":[["abc"],["é_"]]})");
  ASSERT_TRUE(Load());
  const std::pair<const char*, bool> cases[] = {{"Hello World", true}, {"helloworld", false},
                                                {"a-b C", true},       {"xÉ_", true},
                                                {"", false},           {"ab?c", false}};
  for (auto [text, is] : cases) EXPECT_EQ(CheckProhibitedChat(text), is) << text;
}

TEST_F(DatatableTest, NameListsCanBeLoadedAgainAfterAFailure) {
  // True means failure here, as with Load: none of the name lists exists yet.
  EXPECT_TRUE(Wait(LoadProhibitedNick));
  for (const char* name : {"pw.nick.all", "pw.nick.ko"}) SetFile(name, ok);
  SetFile("pw.nick.special", R"({"keyIndex":0,"names":["Word"],"datas":[["g.m"]]})");
  EXPECT_FALSE(Wait(LoadProhibitedNick));
  EXPECT_TRUE(CheckProhibitedNickSpecial("A G.M."));
  EXPECT_FALSE(CheckProhibitedNick("a g.m."));
  UnloadProhibitedNick();
  EXPECT_FALSE(CheckProhibitedNickSpecial("A G.M."));
}

// One hour is 3,600 s, and 90.9 s is cut to 90, which leaves 3,510 s. The exploration limits are
// the least and the greatest Value, whatever the order of the rows. "maxcash" differs from MaxCash
// in case, so it sets nothing.
TEST_F(DatatableTest, Settings) {
  AddSampleTables(R"({"SettingWorld":{
      "1":{"Key":"GoldRefillCoolTime","Value":1},"2":{"Key":"MinimumTimeForRefill","Value":90.9},
      "3":{"Key":"MaxGold","Value":"7"},"4":{"Key":"maxcash","Value":"7"}},
      "Search_RateExEP":{"1":{"Value":5},"2":{"Value":3}}})");
  EXPECT_EQ(settingData->RemainTimeForRefillMillis, 3'510'000);
  EXPECT_EQ(settingData->RemainTimeForRefillSeconds, 3510);
  EXPECT_EQ(settingData->MinimumExplorationPower, 3);
  EXPECT_EQ(settingData->MaximumExplorationPower, 5);
  EXPECT_EQ(settingData->MaxCash, 0);

  // 1000 hours are 3,600,000,000 ms, more than 32 bits with a sign can hold. A value that isn't a
  // number is logged, and the setting keeps its 7.
  AddSampleTables(R"({"SettingWorld":{"1":{"Key":"GoldRefillCoolTime","Value":1000},
                                      "3":{"Key":"MaxGold","Value":"many"}}})");
  EXPECT_EQ(settingData->MaxGold, 7);
  EXPECT_EQ(settingData->GoldRefillCoolTimeMillis, 3'600'000'000);
  EXPECT_THAT(errors_, ElementsAre(R"("GetField","MaxGold","many")"));
}

// Trigger row 2 has type 5 in both of its slots and so is listed twice. The actions of event 2 are
// ordered by Key, 10 before 30, which puts row 2 before row 1.
TEST_F(DatatableTest, EventGroups) {
  AddSampleTables(R"({"EventTrigger":{"1":{"ID":1,"Trigger1Type":5},
      "2":{"ID":2,"Trigger0Type":5,"Trigger1Type":5},"3":{"ID":3,"Trigger0Type":6}},
      "EventAction":{"1":{"EventID":2,"Key":30},"2":{"EventID":2,"Key":10}}})");
  const auto& group = GetDict(*dtEventTriggerGroups, 5);
  EXPECT_THAT(group, ElementsAre(dtEventTrigger[1], dtEventTrigger[2], dtEventTrigger[2]));
  EXPECT_THAT(GetDict(*dtEventActionGroups, 2), ElementsAre(dtEventAction[2], dtEventAction[1]));
  EXPECT_EQ(GetEventActionDialogTexts(2).size(), 2u);

  // A group that has lost its rows is still known.
  AddSampleTables(R"({"EventAction":{"1":{"EventID":3},"2":{"EventID":3}}})");
  EXPECT_TRUE(GetEventActionDialogTexts(2).empty());
  EXPECT_TRUE(errors_.empty());
  // Event 12 has never had rows, so it is logged, unlike event 2, which lost them.
  EXPECT_TRUE(GetEventActionDialogTexts(12).empty());
  EXPECT_THAT(errors_, ElementsAre(R"("GetEventActionDialogText","12")"));
}

// Two rows unlock the same content, at levels 10 and 5. It is still locked at level 9, so the 10
// counts. EQUIP_ALL has no row: it stays locked and has no level to show.
TEST_F(DatatableTest, UnlockedContents) {
  AddSampleTables(R"({"LevelData":{"1":{"Level":10,"UnlockContents":10},
                                   "2":{"Level":5,"UnlockContents":10}}})");
  // The hook is global, so the old one is kept and put back at the end for the tests that follow.
  const auto ofTheAccount = std::exchange(GetMasterLevel, [] { return 9; });
  EXPECT_FALSE(IsUnlockContents(UNLOCK_CONTENTS::CORE));
  GetMasterLevel = [] { return 10; };
  EXPECT_TRUE(IsUnlockContents(UNLOCK_CONTENTS::CORE));
  EXPECT_FALSE(IsUnlockContents(UNLOCK_CONTENTS::EQUIP_ALL));
  EXPECT_EQ(GetUnlockContentsLevelString(UNLOCK_CONTENTS::EQUIP_ALL), std::nullopt);
  GetMasterLevel = ofTheAccount;
}

// A blank cell is an empty list, but an empty item between or after commas is an error.
TEST_F(DatatableTest, ListCells) {
  EXPECT_THAT(GetTargetStringToList("1, 2,-3"), ElementsAre(1, 2, -3));
  EXPECT_THAT(GetTargetStringToList(" "), ElementsAre());
  for (const char* cell : {"1.5", "a", "1,,2", "1,"})
    EXPECT_THROW(GetTargetStringToList(cell), std::runtime_error) << cell;
}

// The clock stands at exactly 2000 ms to test both ends of the period. Event 1 ended at 1000 and
// is over, event 2 ends at 2000 and still counts, and event 3 begins at 2000 and already counts.
// Of these two only event 3 has a main icon.
TEST_F(DatatableTest, WebEvents) {
  TarnHandler::SyncServerTime(2000);
  Engine::Frame(0);
  ASSERT_EQ(TarnHandler::serverTime(), 2000);
  AddSampleTables(R"({"WebEvent":{
      "1":{"ID":1,"BeginDate":"1970-01-01","EndDate":"1970-01-01 00:00:01","MainIcon":1},
      "2":{"ID":2,"BeginDate":"1970-01-01","EndDate":"1970-01-01 00:00:02"},
      "3":{"ID":3,"BeginDate":"1970-01-01 00:00:02","EndDate":"1970-01-02","MainIcon":1}}})");
  EXPECT_EQ(GetActiveWebEventCount(), 2);
  EXPECT_EQ(GetMainWebEvent()->ID, 3);
}

TEST_F(DatatableTest, Overrides) {
  UpdateDT("Tip", "Key", "1", "5", false);  // before a load: nothing
  SetTables(R"({"Tip":{"1":{"Key":3,"Image":"a"},"2":{"Key":4}},"UIText":{"1":{"ID":1}},
                "SettingWorld":{"g":{"Key":"MaxGold","Value":1}}})");
  ASSERT_TRUE(Load());
  // Fetched once and used throughout, so the checks also prove that overrides reach a row that is
  // already held.
  const Row<Tip> tip = dtTip[1];

  // An empty index means a factor for the whole column: 3 * 1.5 = 4.5, cut to 4.
  UpdateDT("Tip", "Key", "", "1.5", false);
  EXPECT_EQ(tip->Key, 4);
  // Factors apply to the loaded value, not to the present one: 3 * 2 = 6, where 4 * 2 would give
  // 8.
  UpdateDT("Tip", "Key", "", "2", false);
  EXPECT_EQ(tip->Key, 6);
  UpdateDT("Tip", "Key", "1", "50", false);
  EXPECT_EQ(tip->Key, 50);
  // Taking the override back restores the loaded 3, not the 6 from before. Row 2 keeps its 4 * 2 =
  // 8.
  UpdateDT("Tip", "Key", "1", "", true);
  EXPECT_EQ(tip->Key, 3);
  EXPECT_EQ(dtTip[2]->Key, 8);

  UpdateDT("ml.ko", "Text", "UIText.Text.1", "new", false);
  EXPECT_EQ(GetUIText(1), "new");
  UpdateDT("ml.ko", "Text", "UIText.Text.1", "", true);
  EXPECT_EQ(GetUIText(1), "KO");

  UpdateDT("SettingWorld", "Value", "g", "2", false);
  // Settings are derived from the table, so they follow only after PostProcessUpdateDT.
  EXPECT_EQ(settingData->MaxGold, 1);
  PostProcessUpdateDT();
  EXPECT_EQ(settingData->MaxGold, 2);

  EXPECT_TRUE(errors_.empty());
  // In order: an unknown sheet, an unknown column, a missing row, an index that isn't a number, a
  // factor on a text column, and a language other than the current one. Each logs one error.
  for (auto [sheet, column, index] : {std::tuple{"Tips", "Key", "1"},
                                      {"Tip", "Keys", "1"},
                                      {"Tip", "Key", "7"},
                                      {"Tip", "Key", "x"},
                                      {"Tip", "Image", ""},
                                      {"ml.en", "Text", "UIText.Text.1"}})
    UpdateDT(sheet, column, index, "2", false);
  EXPECT_EQ(errors_.size(), 6u);
}

}  // namespace
}  // namespace Tarn::Datatable
