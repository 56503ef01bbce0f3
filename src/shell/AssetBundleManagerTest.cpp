#include "shell/AssetBundleManager.h"

#include <gmock/gmock.h>

#include "data/SampleTables.h"
#include "engine/Animator.h"
#include "engine/SceneTest.h"
#include "framework/GameObjectPool.h"
#include "framework/Global.h"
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
    bool hasList = false;
    ResourceManager::Init(server_.world().seed,
                          [&](bool isFailure, bool) { hasList = !isFailure; });
    ASSERT_TRUE(RunUntil([&] { return hasList; }));
  }
  std::string Start() {
    std::string result;
    AssetBundleManager::Initialize(Free([&] { result = "open"; }),
                                   Free([&] { result = "failed"; }));
    EXPECT_TRUE(RunUntil([&] { return !result.empty(); }));
    return result;
  }
  static std::string FileOf(const std::string& bundle) {
    return ZU::PersistentStore::GetObjectPath(ResourceManager::GetAssetBundleID(bundle));
  }

  Practice::Server server_{{}};
};

TEST_F(AssetBundleManagerTest, AFreshDeviceDownloadsTheGameAndPlaysMusic) {
  SceneObject::Make("Sound")->Add<SoundManager>();
  SoundManager::PlayBGM(SoundBGM::Title, true, true);  // before the bundles are open
  auto music = FindAllInScene<AudioSource>().at(0);
  EXPECT_TRUE(RunUntil([&] { return music->isPlaying(); }));
  EXPECT_EQ(music->clip()->name(), "BGM_Title");

  EXPECT_EQ(Start(), "open");
  EXPECT_TRUE(SoundManager::PlayEffect(SoundEffect::ButtonA)->isPlaying());
}

}  // namespace
}  // namespace Tarn
