/*
 * Runs the store, the resource manager and the save files against a scripted server and real
 * files. Each test begins with a reset world and a new Init. Many answers come later as tasks of
 * the main thread, so a test makes its requests and then lets RunUntil wait for the results. What
 * the server was asked for shows whether something was fetched or came from the store or a cache.
 */
#include "net/PersistentStore.h"

#include <gmock/gmock.h>

#include "engine/Assets.h"
#include "engine/Audio.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "framework/Container.h"
#include "framework/Global.h"
#include "net/ResourceManager.h"
#include "net/SaveFiles.h"
#include "net/WebGet.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/ScriptedServer.h"

namespace ZU {
namespace {

namespace Files = Platform::Files;
using Practice::RunUntil;
using testing::ElementsAre;

class PersistentStoreTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    // Errors are provoked on purpose here, so what they log is swallowed until TearDown puts the
    // old sink back.
    oldSink_ = SetLogSink([](auto, auto) {});
    PersistentStore::Init(server_.url());
  }
  void TearDown() override {
    // The world is reset while the sink is still silent, so that work ending there logs nothing
    // either.
    ResetWorld();
    SetLogSink(oldSink_);
  }
  std::string Load(const std::string& id) {
    std::optional<std::string> text;
    // The word "none" keeps a failure apart from an empty object.
    PersistentStore::AsyncLoadObject(id, [&](auto b) { text = b ? *b : "none"; });
    EXPECT_TRUE(RunUntil([&] { return text.has_value(); }));
    return *text;
  }
  // Looks straight into the writable folder, past the store's own search and verification.
  static std::string Stored(const std::string& id) {
    const std::string path = PersistentStore::GetObjectPath(id);
    return Files::Exists(path) ? Files::Read(path) : "none";
  }
  // Taking the bodies also empties the server's record, so each call counts from the one before.
  size_t Requests() { return server_.TakeBodies().size(); }

  Practice::ScriptedServer server_;
  LogSink oldSink_;
};

TEST_F(PersistentStoreTest, ObjectsAreFetchedOnceAndRepaired) {
  // Fixes how ids are made. With another hash, objects already stored or served would no longer
  // match their names.
  EXPECT_EQ(PersistentStore::GetHash("abc"), "f2ba8f84ab5c1bce84a7b441cb1959cfc7093b7f");
  const std::string id = server_.AddObject("abc");
  EXPECT_EQ(Load(id), "abc");
  EXPECT_EQ(Load(id), "abc");
  // Two loads but one request: the second was answered from the store.
  EXPECT_EQ(Requests(), 1);
  EXPECT_THAT(Files::Read(PersistentStore::GetPath("log.txt")),
              testing::HasSubstr(R"("sw","AsyncReadHttpObject",)"));

  // The damaged copy fails its hash, is deleted and fetched again, and the new one is stored in
  // its place.
  Files::Write(PersistentStore::GetObjectPath(id), "damaged");
  EXPECT_EQ(Load(id), "abc");
  EXPECT_EQ(Stored(id), "abc");

  PersistentStore::DeleteFile(id);
  // The object's path is now a folder with something in it, which Store has to delete before it
  // can write the file.
  Files::MakeFolder(PersistentStore::GetObjectPath(id) + "/in the way");
  EXPECT_EQ(Load(id), "abc");
  EXPECT_EQ(Stored(id), "abc");
}

TEST_F(PersistentStoreTest, WhatCantBeStoredServesAllTheSame) {
  const std::string id = server_.AddObject("abc");
  // Without the folder the write fails, but the fetched bytes are still in memory and are given
  // out.
  Files::Delete(PersistentStore::GetPath("object"));
  EXPECT_EQ(Load(id), "abc");
  EXPECT_EQ(Stored(id), "none");
}

TEST_F(PersistentStoreTest, NothingThatDoesntMatchItsIdIsTaken) {
  const std::string id = PersistentStore::GetHash("good");
  // Served under the hash of other bytes, so the reply arrives but fails the check.
  server_.AddObject("bad", id);
  EXPECT_EQ(Load(id), "none");
  EXPECT_EQ(Stored(id), "none");
  EXPECT_EQ(Load(PersistentStore::GetHash("missing")), "none");

  // Ids are names of files in one folder.
  Files::Write(PersistentStore::GetPath("private.json"), "login");
  // Put after ObjDir, this id would lead to the file just written one folder above, which neither
  // loading nor deleting may reach.
  EXPECT_EQ(Load("../private.json"), "none");
  PersistentStore::DeleteFile("../private.json");
  EXPECT_EQ(Files::Read(PersistentStore::GetPath("private.json")), "login");
}

TEST_F(PersistentStoreTest, DownloadsAnswerEveryRequest) {
  std::vector<std::string> said;
  // Makes a callback that notes its name with what it got, so that the order of the answers can be
  // compared too.
  auto say = [&](std::string name) {
    return [&, name](PersistentStore::Bytes b) { said.push_back(name + " " + (b ? *b : "none")); };
  };
  const std::string a = server_.AddObject("a"), b = server_.AddObject("b"),
                    c = server_.AddObject("c"), bad = server_.AddObject("x", "0123");
  // With a limit of 0 nothing starts, so the requests below are all queued before the first one
  // runs.
  PersistentStore::SetDownloadMaxCount(0);
  PersistentStore::DownloadObject(a, say("1"), false, true);
  PersistentStore::DownloadObject(b, say("2"), false, false);
  PersistentStore::DownloadObject(bad, say("3"), false, true);
  PersistentStore::DownloadObject(c, say("4"), true, true);
  // Joins the entry made by "1" and adds nothing to the queue.
  PersistentStore::DownloadObject(a, say("5"), false, true);
  const std::string dropped = server_.AddObject("d");
  PersistentStore::DownloadObject(dropped, say("never"), false, true);
  PersistentStore::CancelDownload({dropped});
  PersistentStore::SetDownloadMaxCount(1);
  // Raising the limit started nothing, so this request sets the queues going. It joins the entry
  // of "3" without a callback, which is why five answers are awaited.
  PersistentStore::DownloadObject(bad, nullptr, false, true);
  // When all are answered and no worker is busy, the files are there.
  EXPECT_TRUE(RunUntil([&] { return said.size() == 5 && !Global::threadCount(); }));
  // "4" goes first by its priority. Then the normal queue follows in order, with "5" right behind
  // "1" because one download answers both.
  EXPECT_THAT(said, ElementsAre("4 c", "1 a", "5 a", "2 b", "3 none"));
  EXPECT_EQ(Stored(a), "a");
  EXPECT_EQ(Stored(b), "none");
  EXPECT_EQ(Stored("0123"), "none");
}

TEST_F(PersistentStoreTest, TheResourceListGivesContentByName) {
  const std::string json = server_.AddObject(Util::ZUEEncode(R"({"a":1})"));
  // Turns the two flags of the callback into one word and waits until it is there.
  auto init = [&](const std::string& seed) {
    std::string result;
    ResourceManager::Init(seed, [&](bool isFailure, bool isNewData) {
      result = isFailure ? "failure" : isNewData ? "new" : "same";
    });
    EXPECT_TRUE(RunUntil([&] { return !result.empty(); }));
    return result;
  };
  // A size may be a number or text, as 7 and "1024" here. No object is served under the id "0", so
  // b.json is listed but has no content.
  const std::string seed = server_.AddObject(
      Util::ZUEEncode(R"([[")" + json + R"(","dt/a.json",7],["0","dt/b.json","1024"]])"));
  EXPECT_EQ(init(seed), "new");
  // This id is already in use, so it is answered without loading the list.
  EXPECT_EQ(init(seed), "same");
  EXPECT_EQ(ResourceManager::ressizes().at("0"), 1024);

  // A damaged list fails as a whole.
  EXPECT_EQ(init(server_.AddObject(Util::ZUEEncode(R"([["1","dt/a.json",1],["2"]])"))), "failure");
  // The first entry of the damaged list was well formed, yet the name still has the id from the
  // list before.
  EXPECT_EQ(ResourceManager::GetID("dt/a.json"), json);
  ResourceManager::ResetResID();
  EXPECT_EQ(init(seed), "new");

  std::map<std::string, Value> values;
  // One name with content, one whose object can't be fetched and one that isn't listed: each is
  // answered, the last two with null.
  for (std::string name : {"dt/a.json", "dt/b.json", "dt/c.json"})
    ResourceManager::LoadJsonFileByThread(name, [&, name](const Value& v) { values[name] = v; });
  EXPECT_TRUE(RunUntil([&] { return values.size() == 3; }));
  EXPECT_EQ(values["dt/a.json"], Value(Map{{"a", 1}}));
  EXPECT_TRUE(values["dt/b.json"].isNull() && values["dt/c.json"].isNull());
}

TEST_F(PersistentStoreTest, AnImageIsLoadedOnceForAllWhoAsk) {
  std::string png = "\x89PNG\r\n\x1a\n....IHDR";
  // Width and height as a PNG header has them, four bytes each with the highest first: 0 0 1 0 is
  // 256, and 0 0 0 64 is 64.
  png += {0, 0, 1, 0, 0, 0, 0, 64};
  const std::string image = server_.AddObject(png), text = server_.AddObject("no image");
  const std::string seed = server_.AddObject(Util::ZUEEncode(
      R"([[")" + image + R"(","raw/img/a.png",1],[")" + text + R"(","raw/img/b.png",1]])"));
  bool isLoaded = false;
  ResourceManager::Init(seed, [&](bool, bool) { isLoaded = true; });
  EXPECT_TRUE(RunUntil([&] { return isLoaded; }));
  server_.TakeBodies();

  std::vector<Ref<Texture>> got;
  auto take = Free([&](Ref<Texture> t) { got.push_back(t); });
  // The second a.png is asked for before the first is answered, so both share one load. The bytes
  // of b.png are no image.
  for (const char* name : {"a.png", "a.png", "b.png", "unknown"})
    ResourceManager::AsyncLoadTextureInFile(name, Free(take.f));
  EXPECT_TRUE(RunUntil([&] { return got.size() == 4; }));
  EXPECT_THAT(server_.TakeBodies(),
              testing::UnorderedElementsAre("/object/" + image, "/object/" + text));
  ResourceManager::AsyncLoadTextureInFile("a.png", Free(take.f));
  // The texture is in the cache by now, so the answer came within the call.
  ASSERT_EQ(got.size(), 5);
  EXPECT_FALSE(got[0]);  // the unknown one is answered at once
  EXPECT_EQ(got[4]->width, 256);
  EXPECT_EQ(got[4]->height, 64);
  EXPECT_EQ(std::count(got.begin(), got.end(), got[4]), 3);
}

// A bundle without what was asked for doesn't stay open.
TEST_F(PersistentStoreTest, FontsAndVoicesComeFromBundles) {
  const std::string font = server_.AddObject(R"({"name":"f","main":"F","font":{"F":{}}})");
  const std::string voice = server_.AddObject(R"({"name":"v","main":"A","audio":{"A":1,"B":2}})");
  // The voice bundle is listed among the fonts as well. Its main asset is a clip, so loading it as
  // a font has to give nothing.
  const std::string seed = server_.AddObject(
      Util::ZUEEncode(R"([[")" + font + R"(","raw/font/f",1],[")" + voice +
                      R"(","raw/voice/v",1],[")" + voice + R"(","raw/font/v",1]])"));
  bool isLoaded = false;
  ResourceManager::Init(seed, [&](bool, bool) { isLoaded = true; });
  EXPECT_TRUE(RunUntil([&] { return isLoaded; }));

  // Listed but not stored yet; LoadFont fetches it.
  EXPECT_FALSE(ResourceManager::IsExistFont("f"));
  auto loaded = ResourceManager::LoadFont("f");
  ASSERT_TRUE(loaded);
  EXPECT_EQ(ResourceManager::LoadFont("f"), loaded);
  EXPECT_TRUE(ResourceManager::IsExistFont("f"));
  EXPECT_FALSE(ResourceManager::LoadFont("v"));
  // The bundle of the given font is spared. UnloadAllFont then closes it, and the reference held
  // here turns empty.
  ResourceManager::UnloadUnusedFont(loaded);
  EXPECT_TRUE(loaded);
  ResourceManager::UnloadAllFont();
  EXPECT_FALSE(loaded);

  auto clip = ResourceManager::LoadVoice("v");
  EXPECT_EQ(ResourceManager::LoadVoice("v", "B")->length, 2);
  EXPECT_FALSE(ResourceManager::LoadVoice("v", "C"));
  // The missing "C" didn't close the bundle that was already open, so the first clip still works.
  EXPECT_EQ(clip->length, 1);
}

struct Saved {
  ZU_RECORD(Saved)
  int64_t id = 0;
  std::string text;
};
ZU_FIELDS(Saved, id, text)

TEST_F(PersistentStoreTest, SaveFilesReadAsNothingWhenDamaged) {
  Saved data{7, "kept"};
  EXPECT_FALSE(Tarn::Util::LoadJsonFile("save.json", data));
  // The number needs more than 32 bits and the text more than ASCII; both have to come back
  // unchanged.
  Tarn::Util::SaveJsonFile("save.json", Saved{int64_t{1} << 40, "ä"});
  EXPECT_TRUE(Tarn::Util::LoadJsonFile("save.json", data));
  EXPECT_EQ(data.id, int64_t{1} << 40);
  EXPECT_EQ(data.text, "ä");
  // An empty file, bytes that are no container, and a container whose list is no record.
  for (std::string bytes : {std::string(), std::string("damaged"), Util::ZUEEncode("[1]")}) {
    Files::Write(PersistentStore::GetPath("save.json"), bytes);
    EXPECT_FALSE(Tarn::Util::LoadJsonFile("save.json", data));
  }
  EXPECT_EQ(data.text, "ä");
}

}  // namespace
}  // namespace ZU
