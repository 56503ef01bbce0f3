// Scenes replace each other in order; bundles give what they hold and take it back.
#include "engine/Scenes.h"

#include <gmock/gmock.h>

#include "engine/AssetBundle.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "platform/Files.h"

namespace Engine {
namespace {

using testing::ElementsAre;

// The listeners and hooks of a test write here one after the other, so that one comparison checks
// the order across objects.
std::vector<std::string> said;

class Actor : public Component {
  SCENE_CLASS(Actor, Component)
 public:
  // Runs inside Add, before a test can assign `line`; for objects made from data `line` is set by
  // then, hence "created stage".
  void OnCreated() override { said.push_back("created " + line); }
  void OnFirstFrame() override { said.push_back("first " + line); }
  void OnDestroyed() override { said.push_back("destroyed " + line); }
  std::string line;
};
SCENE_DATA(Actor, FIELDS(line))

class ScenesTest : public testing::Test {
 protected:
  // The log is cleared after the reset, since actors destroyed by it would still write to it.
  void SetUp() override { ResetWorld(), said.clear(); }
  void TearDown() override { ResetWorld(); }
};

// One entry or more for each kind the tests load. "Broken" sets `lines`, which Actor doesn't have,
// so that scene is found but can't be built.
constexpr const char* kBundle = R"({
  "name": "game0001", "main": "Note",
  "text": {"Note": "Grüße"},
  "template": {"Hero": {"with": ["Actor"], "set": {"line": "hero"}}},
  "texture": {"Ground": {"size": [512, 256]}, "Dot": "iVBORw0KGgoAAAANSUhEUgAAAAMAAAAF"},
  "atlas": {"Faces": {"Ann": [0, 0, 64, 32]}, "Icons": ["Gold"]},
  "manifest": {"AssetBundleManifest": {"game0001": ["common"]}},
  "scene": {
    "Game0001": {"objects": [{"with": ["Actor"], "set": {"line": "stage"}}]},
    "Broken": {"objects": [{"with": ["Actor"], "set": {"lines": 1}}]}}})";

TEST_F(ScenesTest, AnotherSceneTakesThePlaceOfThePresentOne) {
  auto bundle = AssetBundle::Open(kBundle);
  auto old = SceneObject::Make("old")->Add<Actor>();
  auto kept = SceneObject::Make("kept")->Add<Actor>();
  old->line = "old", kept->line = "kept";
  kept->object()->SurviveSceneLoads();
  Scenes::loaded().Add([](const std::string& name) { said.push_back(name); });
  // Drops the two "created " entries that Add has just caused.
  said.clear();
  // Only asks for the scene: the change happens within Frame, so the load isn't done yet.
  auto load = Scenes::Load("Game0001");
  EXPECT_FALSE(load->done());
  Frame(0.1);
  // Closing takes no objects of the scene along: "destroyed stage" would otherwise stand in the
  // log.
  bundle->Close(true);
  EXPECT_TRUE(load->done() && load->error().empty());
  // The old objects go before the new ones come, and `loaded` is raised before any first frame.
  // "first old" is absent because that actor went before it had one.
  EXPECT_THAT(
      said, ElementsAre("destroyed old", "created stage", "Game0001", "first kept", "first stage"));
  EXPECT_FALSE(old);
  EXPECT_TRUE(kept);
}

TEST_F(ScenesTest, ALoadThatFailsLeavesThePresentScene) {
  // The failures below are expected, so their messages are swallowed; the former sink is put back
  // at the end.
  LogSink old = SetLogSink([](LogLevel, std::string_view) {});
  AssetBundle::Open(kBundle);
  auto present = SceneObject::Make("present");
  // An unknown name, a scene with an unknown field, and a name that tries to leave the folder by a
  // path.
  for (auto* name : {"Nowhere", "Broken", "../scenes/x"}) {
    auto load = Scenes::Load(name);
    Frame(0.1);
    EXPECT_TRUE(load->done());
    EXPECT_NE(load->error(), "");
  }
  EXPECT_TRUE(present);
  SetLogSink(old);
}

TEST_F(ScenesTest, BundlesGiveAssetsByNameAndKind) {
  auto bundle = AssetBundle::Open(kBundle);
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Load<TextAsset>("Note")->text, "Grüße");
  EXPECT_EQ(bundle->mainAsset(), bundle->Load("Note"));
  // The name exists, but as a text: a wrong kind gives nothing, just like an unknown name.
  EXPECT_FALSE(bundle->Load<Texture>("Note"));
  EXPECT_FALSE(bundle->Load("Nothing"));
  EXPECT_EQ(bundle->Load<Texture>("Ground")->width, 512);
  EXPECT_EQ(bundle->Load<Texture>("Dot")->height, 5);
  EXPECT_EQ(bundle->LoadAll<SpriteAtlas>().size(), 2u);
  // The third number of "Ann" is the width.
  EXPECT_EQ(bundle->Load<SpriteAtlas>("Faces")->Find("Ann")->rect.width, 64);
  auto manifest = bundle->Load<BundleManifest>("AssetBundleManifest");
  auto note = bundle->Load("Note");
  auto hero = MakeCopy(bundle->Load("Hero"));
  EXPECT_EQ(hero->name(), "Hero");
  // Only a template can be copied into the scene here; a text gives nothing.
  EXPECT_FALSE(MakeCopy(note));

  auto second = AssetBundle::Open(kBundle);
  auto secondNote = second->Load("Note"), secondHero = second->Load("Hero");
  // Closing with false leaves loaded assets alive without their bundle, until DiscardLeftovers
  // takes the template.
  second->Close(false);
  EXPECT_TRUE(secondNote && secondHero);
  AssetBundle::DiscardLeftovers();
  EXPECT_FALSE(secondHero);
  // Closing with true takes the loaded assets along, and references to them become empty. The
  // copied hero is an object of its own and keeps its data.
  bundle->Close(true);
  EXPECT_FALSE(bundle || note || manifest);
  EXPECT_EQ(hero->Get<Actor>()->line, "hero");
}

TEST_F(ScenesTest, FilesAreReadInTheBackground) {
  LogSink old = SetLogSink([](LogLevel, std::string_view) {});
  std::string path = Platform::Files::StorageFolder() + "/bundle";
  Platform::Files::Write(path, kBundle);
  auto request = FileRequest::Start("file://" + path), missing = FileRequest::Start(path + "2");
  EXPECT_FALSE(request->done());
  Frame(0.1);
  EXPECT_EQ(request->OpenBundle()->name(), "game0001");
  EXPECT_TRUE(missing->done());
  EXPECT_NE(missing->error(), "");
  EXPECT_FALSE(missing->OpenBundle());
  EXPECT_FALSE(Resources::Text("config/nothing"));
  SetLogSink(old);
}

TEST(TextureTest, TheSizeStandsInTheHeader) {
  using namespace std::string_view_literals;
  // The sv suffix keeps the length: as a plain C string the text would end at its first zero byte.
  std::string_view jpeg =
      "\xFF\xD8\xFF\xE0\x00\x04\x00\x00\xFF\xC0\x00\x11\x08\x00\x20\x00\x40\x03"sv;
  ASSERT_TRUE(Texture::FromBytes(jpeg));
  EXPECT_EQ(Texture::FromBytes(jpeg)->width, 64);
  EXPECT_EQ(Texture::FromBytes(jpeg)->height, 32);
  // Each beginning of 0 to 16 bytes must be refused, so the reader has to check the length before
  // it reads on.
  for (size_t length = 0; length < 17; ++length)
    EXPECT_FALSE(Texture::FromBytes(jpeg.substr(0, length)));
  EXPECT_FALSE(Texture::FromBytes("<html>"));
}

}  // namespace
}  // namespace Engine
