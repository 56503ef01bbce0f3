/*
 * Runs the boot chain against a scripted server, with the hooks to screens and app replaced by
 * ones that note what they were asked. Loading start and end, popups, the ready event and quitting
 * go into one list of words, and the popups' buttons are kept for the test to press. A typical
 * test queues the server's answers, starts the chain, runs frames until the expected last word is
 * there and compares the whole list, so the order is checked too.
 */
#include "server/BootChain.h"

#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "data/Datatable.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "data/types/ServerError.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneObject.h"
#include "framework/Config.h"
#include "framework/Container.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "net/PersistentStore.h"
#include "net/RellRouterHandler.h"
#include "net/ResourceManager.h"
#include "practice/FrameLoop.h"
#include "practice/Replaced.h"
#include "practice/ScriptedServer.h"
#include "records/DeviceSaveManager.h"
#include "server/ClientHooks.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

// "[" and "]" stand for loading start and end. These outlive a test, so SetUp has to clear them.
std::vector<std::string> said;
std::vector<Action<>> buttons;
// What the replaced version check answers; empty lets the chain go on.
std::string checkError;

class BootChainTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    said.clear();
    buttons.clear();
    checkError.clear();
    oldSink_ = SetLogSink([](auto, auto) {});
    ZU::Global::evtGlobalInitialized += [] { said.push_back("ready"); };
    ZU::Global::evtLoadingStart += [] { said.push_back("["); };
    ZU::Global::evtLoadingEnd += [] { said.push_back("]"); };
    ZU::Global::cfg() = ZU::Config::LoadJson(
        "test", R"({"projectCode":"p","relllogin":"login","game":"game","defaultLanguage":"en"})",
        false);
    ZU::RellRouterHandler::setURL(server_.url());
    // A stored address spares the third router query, so two Route() answers are enough for a run.
    DeviceSaveManager::Inst()->SaveDownloadURL("kept");
  }
  void TearDown() override {
    ResetWorld();
    SetLogSink(oldSink_);
  }
  // Answers one router query, hence the pairs in the tests. The address leads back to the scripted
  // server, which so gets the later requests as well.
  void Route(const std::string& type = "") {
    server_.Answer("rellServerInfo",
                   {{"rellServerInfo", Map{{"serverURL", server_.url()}, {"type", type}}}});
  }
  void ListServers(const std::string& seed) {
    const Map list{{"resServerUrl", server_.url()}, {"chatServerUrl", nullptr}, {"offset", 9}};
    server_.Answer("serverList", {{"serverList", list}, {"seed", seed}});
  }
  // The list is the one loaded last.
  void LoadList(const std::string& list) {
    const std::string seed = server_.AddObject(ZU::Util::ZUEEncode(list));
    bool isLoaded = false;
    ZU::PersistentStore::Init(server_.url());
    ZU::ResourceManager::Init(seed, [&](bool, bool) { isLoaded = true; });
    ASSERT_TRUE(Practice::RunUntil([&] { return isLoaded; }));
    // The chain is then told the same seed and finds its list unchanged.
    ListServers(seed);
  }
  void LoadTables() {
    // The main file yields a full set of empty tables, any other one a text table without rows.
    Practice::Replaced files{
        Datatable::LoadJsonFileByThread, [](const std::string& name, auto cb) {
          cb(name == "dt/tarndatas.json"
                 ? Datatable::CompleteTables(Map())
                 : ZU::Util::JsonDecode(R"({"keyIndex":0,"names":["Key","Text"],"datas":[]})"));
        }};
    Datatable::Load("en", "en", [](bool) {});
    // Waits here because the replaced loader is meant for this function alone.
    ASSERT_TRUE(Practice::RunUntil([] { return Datatable::isLoaded(); }));
  }
  // Returns all words since the last call and empties the list. It stops at the first moment when
  // the newest word matches, and after a timeout it still returns what there is.
  std::vector<std::string> Said(const std::string& last) {
    EXPECT_TRUE(Practice::RunUntil([&] { return !said.empty() && said.back() == last; }));
    return std::exchange(said, {});
  }

  Practice::ScriptedServer server_;
  LogSink oldSink_;
  // Without texts.
  Practice::Replaced<decltype(Datatable::AddBuiltInString)> builtInTexts_{
      Datatable::AddBuiltInString, nullptr};
  // As the built-in texts are left out, a failure shows as "popup " with nothing behind it. The
  // click is stored, not run, so the chain stands still until the test presses the button.
  Practice::Replaced<decltype(ClientHooks::ShowSystemPopup)> systemPopup_{
      ClientHooks::ShowSystemPopup, [](const std::string& text, Action<> click) {
        said.push_back("popup " + text);
        buttons.push_back(std::move(click));
      }};
  // Notes the alias instead of the text, which tells these popups from the system ones.
  Practice::Replaced<decltype(ClientHooks::ShowOverlayPopup)> overlayPopup_{
      ClientHooks::ShowOverlayPopup,
      [](const std::string&, const std::string& alias, Action<> click) {
        said.push_back(alias);
        buttons.push_back(std::move(click));
      }};
  Practice::Replaced<decltype(ClientHooks::CheckVersion)> checkVersion_{
      ClientHooks::CheckVersion, [](ClientHooks::Result result) { result(checkError); }};
  Practice::Replaced<decltype(ClientHooks::AppQuit)> quit_{ClientHooks::AppQuit,
                                                           [] { said.push_back("quit"); }};
};

// Five failures in a row, each but the first reached by pressing the button of the one before. The
// buttons pile up, so the indexes run from 0 to 3.
TEST_F(BootChainTest, FailuresBeginAgainOnceTheyAreAnswered) {
  // The router is silent, then the version is refused, then the resource list is missing.
  server_.listener.Misbehave(Practice::Fault::Close);
  ZU::Global::InitResourceData();
  EXPECT_THAT(Said("popup "), ElementsAre("[", "]", "popup "));

  // Queued before the button is pressed, since the press starts the next run at once.
  Route(), Route();
  checkError = "5";
  buttons.at(0)();
  // No "]" yet: after a refused version loading ends only when the popup is answered, so the "]"
  // opens the next list of words.
  EXPECT_THAT(Said("superoverlaypopup"), ElementsAre("[", "superoverlaypopup"));

  Route(), Route();
  checkError.clear();
  // No object was added under this seed, so the list can't be fetched.
  ListServers("0123");
  buttons.at(1)();
  EXPECT_THAT(Said("popup "), ElementsAre("]", "[", "]", "popup "));
  EXPECT_EQ(ZU::Global::loadState(), ZU::Global::LoadState::ResourceManager);

  // A server list without a resource list, then a resource list without tables.
  TarnHandler::resourceID.clear();
  Route(), Route();
  buttons.at(2)();
  EXPECT_THAT(Said("popup "), ElementsAre("[", "]", "popup "));
  // An empty resourceID fails before the state moves on to ResourceManager.
  EXPECT_EQ(ZU::Global::loadState(), ZU::Global::LoadState::ResourceSeed);

  Route(), Route();
  // An empty list is a valid one, so this run gets as far as the tables and fails there.
  ListServers(server_.AddObject(ZU::Util::ZUEEncode("[]")));
  buttons.at(3)();
  EXPECT_THAT(Said("popup "), ElementsAre("[", "]", "popup "));
  EXPECT_EQ(ZU::Global::loadState(), ZU::Global::LoadState::DataTable);
  EXPECT_EQ(ZU::ResourceManager::resID(), "");
}

TEST_F(BootChainTest, AnUnchangedListLoadsNothing) {
  LoadTables();
  LoadList("[]");
  Route(), Route();
  ZU::Global::InitResourceData();
  EXPECT_THAT(Said("ready"), ElementsAre("[", "]", "ready"));
  // The offset of 9 counts as hours: 9 * 3600000 = 32400000 milliseconds.
  EXPECT_EQ(TarnHandler::timeOffset(), 9 * 3600000);  // without a chat, too
}

TEST_F(BootChainTest, AnUnchangedListWhoseTablesAreMissingIsLoaded) {
  LoadList("[]");  // an earlier run got no further
  Route(), Route();
  ZU::Global::InitResourceData();
  // The popup shows that loading was tried: the empty list names no table files, so it had to
  // fail.
  EXPECT_THAT(Said("popup "), ElementsAre("[", "]", "popup "));
}

TEST_F(BootChainTest, AnUnchangedListStillBringsTheChosenLanguage) {
  // The text file couldn't be fetched when the language was chosen.
  const std::string texts = server_.AddObject(
      ZU::Util::ZUEEncode(R"({"keyIndex":0,"names":["Key","Text"],"datas":[["k","Korean"]]})"));
  LoadTables();
  LoadList(R"([[")" + texts + R"(","dt/ml.ko.json",9]])");
  // Saved after the tables were loaded in "en", so the run finds a language that differs from the
  // present one.
  DeviceSaveManager::Inst()->SaveLanguage("ko");
  Route(), Route();
  ZU::Global::InitResourceData();
  Said("ready");
  EXPECT_EQ(Datatable::GetML("k"), "Korean");
}

TEST_F(BootChainTest, TheCatalogueKnowsTheHeroesOfANewRelease) {
  const auto account = SceneObject::Make("account")->Add<AccountDataStore>();
  LoadTables();
  Practice::RunFrames(2);
  // Hero 7 arrives after the account has had its first frames, so it takes the event to bring him
  // into the list.
  Datatable::AddSampleTables(R"({"HeroData": {"7": {"HeroID": 7, "ListState": 1}}})");
  ZU::Global::evtGlobalInitialized();
  EXPECT_EQ(account->Dic_LockedHeroDataList.size(), 1u);
}

TEST_F(BootChainTest, OnlyTheStoreLinkOfTheRouterIsKept) {
  // Without the stored address the chain asks a third time. That answer has no serverURL, and the
  // game server's address from the query before must not be saved in its place.
  DeviceSaveManager::Inst()->SaveDownloadURL("");
  LoadTables();
  LoadList("[]");
  Route(), Route();
  server_.Answer("rellServerInfo", {{"rellServerInfo", Map()}});
  ZU::Global::InitResourceData();
  Said("ready");
  EXPECT_EQ(DeviceSaveManager::Inst()->GetDownloadURL(), "");
}

TEST_F(BootChainTest, ErrorsWithAReactionOfTheirOwnEndTheRunToo) {
  Route(), Route();
  server_.Answer("serverList", {}, ServerError::BUFF_EVENT_ERROR);
  ZU::Global::InitResourceData();
  // The error's own popup comes first, then the run still ends its loading and shows the general
  // failure.
  EXPECT_THAT(Said("popup "), ElementsAre("[", "superoverlaypopup", "]", "popup "));
}

TEST_F(BootChainTest, MaintenanceEndsTheApp) {
  const std::pair<const char*, std::vector<std::string>> cases[] = {
      {R"({"default":"Later"})", {"popup Later", "popup ", "quit"}},
      {R"({"fr":"Plus tard"})", {"popup ", "quit"}}};  // not his language
  for (const auto& [notice, told] : cases) {
    // The first service answers normally and the second reports maintenance, after which the
    // notice is asked for.
    Route();
    server_.Answer("rellServerInfo",
                   {{"rellServerInfo", Map{{"serverURL", nullptr}, {"type", "maintenance"}}}});
    server_.Answer("maintenance", {{"maintenance", Map{{"maintenanceMessage", notice}}}});
    ZU::Global::InitResourceData();
    EXPECT_THAT(Said(told[0]), ElementsAre("[", "]", told[0]));
    // Said has emptied the list, so the first word is put back to compare the whole way to the
    // end. The loop takes the buttons out before pressing one, as a press may add the next.
    said = {told[0]};
    while (!buttons.empty()) std::exchange(buttons, {}).at(0)();
    EXPECT_EQ(std::exchange(said, {}), told);
  }
}

}  // namespace
}  // namespace Tarn
