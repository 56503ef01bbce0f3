/*
 * Runs the bundle functions against a practice server that SetUp gives to the store as its
 * address. A file list has to be loaded before Start, which opens the default bundles and tells
 * which of the two callbacks ran. Release puts files on the server and loads a new list, so a test
 * calls it before the Start that is to see them. Step lets time pass for the closing of bundles
 * that nobody holds.
 */
#include "shell/AssetBundleManager.h"

#include <gmock/gmock.h>

#include "data/SampleTables.h"
#include "engine/Animator.h"
#include "engine/SceneTest.h"
#include "framework/Container.h"
#include "framework/GameObjectPool.h"
#include "framework/Json.h"
#include "net/PersistentStore.h"
#include "net/ResourceManager.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/Server.h"
#include "shell/AssetBundleDatabase.h"
#include "shell/SoundManager.h"

namespace Tarn {
namespace {

namespace Files = Platform::Files;
using Practice::RunUntil;

// A device on which nothing was ever downloaded.
class AssetBundleManagerTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    ZU::PersistentStore::Init("http://" + server_.listener().Address() + "/res/");
    LoadList(server_.world().seed);
  }
  // A list that can't be had leaves hasList false, so the wait runs out and the assertion fails.
  void LoadList(const std::string& seed) {
    bool hasList = false;
    ResourceManager::Init(seed, [&](bool isFailure, bool) { hasList = !isFailure; });
    ASSERT_TRUE(RunUntil([&] { return hasList; }));
  }
  // May be called again in one test to open everything anew. The callbacks write to a local
  // variable, so the wait has to come before the return; an empty result means that neither ran.
  std::string Start() {
    std::string result;
    AssetBundleManager::Initialize(Free([&] { result = "open"; }),
                                   Free([&] { result = "failed"; }));
    EXPECT_TRUE(RunUntil([&] { return !result.empty(); }));
    return result;
  }
  // A later release with further files, or others in the place of old ones.
  void Release(const std::vector<std::pair<std::string, std::string>>& files) {
    // Objects are stored under the hash of their bytes, so changed content gets a new id although
    // its name in the list stays.
    auto add = [&](const std::string& bytes) {
      std::string id = ZU::PersistentStore::GetHash(bytes);
      server_.With([&](auto& s) { s.world().objects[id] = bytes; });
      return id;
    };
    List list;
    for (const auto& [name, bytes] : files) list.push_back(List{add(bytes), name, 1});
    // The list is an object like the others, and its id serves as the seed from which it is
    // loaded.
    LoadList(add(ZU::Util::ZUEEncode(ZU::Util::JsonEncode(Value(list)))));
  }
  static std::string FileOf(const std::string& bundle) {
    return ZU::PersistentStore::GetObjectPath(ResourceManager::GetAssetBundleID(bundle));
  }

  Practice::Server server_{{}};
};

TEST_F(AssetBundleManagerTest, AFreshDeviceDownloadsTheGameAndPlaysMusic) {
  SceneObject::Make("Sound")->Add<SoundManager>();
  // The audio source exists at once but plays only when its clip has come, hence the wait. Start
  // isn't called until later, so the title music must manage without it.
  SoundManager::PlayBGM(SoundBGM::Title, true, true);  // before the bundles are open
  auto music = FindAllInScene<AudioSource>().at(0);
  EXPECT_TRUE(RunUntil([&] { return music->isPlaying(); }));
  EXPECT_EQ(music->clip()->name(), "BGM_Title");

  EXPECT_EQ(Start(), "open");
  EXPECT_TRUE(SoundManager::PlayEffect(SoundEffect::ButtonA)->isPlaying());
}

TEST_F(AssetBundleManagerTest, DamagedFilesAreFetchedAgain) {
  ASSERT_EQ(Start(), "open");
  // Only the copies on the device are spoilt. The server still has good ones, so the second Start
  // can end well.
  for (const char* bundle : {"Android", "face", "sound_ui"})
    Files::Write(FileOf(bundle), "damaged");
  EXPECT_EQ(Start(), "open");
  EXPECT_NE(Files::Read(FileOf("sound_ui")), "damaged");

  // Now the server's own copy is bad, and fetching it again can't help.
  Release({{"android/Android", "no bundle"}});
  EXPECT_EQ(Start(), "failed");
}

TEST_F(AssetBundleManagerTest, BundlesAreSharedUntilNobodyHoldsThem) {
  // The manifest makes arms depend on iron, so each load of arms holds iron as well.
  Release({{"android/Android", R"({"manifest": {"AssetBundleManifest": {"arms": ["iron"]}}})"},
           {"android/arms", R"({"text": {"Sword": "s", "Axe": "a"}})"},
           {"android/iron", R"({"text": {"Iron": "i"}})"}});
  ASSERT_EQ(Start(), "open");
  std::vector<std::string> said;
  auto say = [&](const char* who) -> AssetBundleManager::cbAsset {
    return Free([&, who](Ref<Entity> asset) {
      said.push_back(who + (": " + (asset ? asset.As<TextAsset>()->text : "none")));
    });
  };
  // Kept in a variable because the same callback has to be given again to withdraw the request.
  auto withdrawn = say("Cid");
  AssetBundleManager::AsyncLoadAssetBundle("Arms", "Sword", say("Ann"));
  AssetBundleManager::AsyncLoadAssetBundle("arms", "Axe", say("Bob"));
  AssetBundleManager::AsyncLoadAssetBundle("arms", "Axe", withdrawn);
  AssetBundleManager::UnloadAssetBundle("arms", withdrawn);
  AssetBundleManager::AsyncLoadAssetBundle("wood", "Bow", say("Dan"));
  EXPECT_TRUE(RunUntil([&] { return said.size() == 3; }));
  // Nothing called wood was released, so Dan's failure needn't wait for a download and comes
  // first. Ann and Bob are answered in the order they asked, and Cid not at all.
  EXPECT_THAT(said, testing::ElementsAre("Dan: none", "Ann: s", "Bob: a"));

  // The fourth reference is the test's own.
  auto arms = AssetBundleManager::OpenAssetBundle("arms");
  // Arms is now held three times and iron four: three times through arms and once by this call.
  // One return of iron and two of arms leave one hold on each, so 3 seconds change nothing.
  auto iron = AssetBundleManager::OpenAssetBundle("iron");
  auto sword = arms->Load<TextAsset>("Sword");
  AssetBundleManager::UnloadAssetBundle("iron");
  for (int i = 0; i < 2; ++i) AssetBundleManager::UnloadAssetBundle("arms");
  Step(3);
  EXPECT_TRUE(arms && iron);
  AssetBundleManager::UnloadAssetBundle("ARMS");
  // The last hold went with "ARMS", which also shows that case doesn't matter. After 1.9 seconds
  // both bundles are still open, after 2.1 both are closed, iron along with arms.
  Step(1.9);
  EXPECT_TRUE(arms && iron);
  Step(0.2);
  EXPECT_FALSE(arms || iron);
  EXPECT_TRUE(sword);
}

TEST_F(AssetBundleManagerTest, LeavingASceneClosesAllButTheDefaults) {
  Release({{"android/chr_knight", R"({"template": {"CHR_Knight": {"of": "Unit"}}})"}});
  ASSERT_EQ(Start(), "open");
  Datatable::AddSampleTables(R"({"CharData": {"1": {"ID": 1, "PrefabName": "CHR_Knight"}}})");
  Ref<Entity> knight;
  AssetBundleManager::AsyncGetCharacterAsset(1, Free([&](Ref<Entity> asset) { knight = asset; }));
  EXPECT_TRUE(RunUntil([&] { return static_cast<bool>(knight); }));
  // The template says only that it is a "Unit", so the Animator and its RUN state must come from
  // there.
  EXPECT_TRUE(GameObjectPool::Pop(knight.As<SceneObject>())->Get<Animator>()->HasState("RUN"));

  auto click = AssetBundleManager::LoadAssetBundle<AudioClip>("SE_UI_ButtonA");
  // One load is given back three times. The clip has to outlast that, the wait and Clear, while
  // the knight, from a bundle that isn't a default one, goes with Clear.
  for (int i = 0; i < 3; ++i) AssetBundleManager::UnloadAssetBundle("sound_ui");
  Step(3);
  AssetBundleManager::Clear();
  EXPECT_FALSE(knight);
  EXPECT_TRUE(click);
}

}  // namespace
}  // namespace Tarn
