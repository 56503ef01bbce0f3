// The object pool, latches, singletons and the palette.
#include <gmock/gmock.h>

#include "engine/Frame.h"
#include "engine/MainThread.h"
#include "engine/Rotation.h"
#include "engine/SceneData.h"
#include "framework/CoroutineHelper.h"
#include "framework/FlagSynchronizer.h"
#include "framework/GameObjectPool.h"
#include "framework/GlobalDataStore.h"
#include "framework/Singleton.h"
#include "framework/Synchronizer.h"

namespace Tarn {
namespace {

// With pushesItself set, being switched off pushes the object into the pool again, so a Push that
// deactivates it leads to a second Push inside the first.
class PooledRow : public Component {
  SCENE_CLASS(PooledRow, Component)
 public:
  void OnDisabled() override {
    if (pushesItself) GameObjectPool::Push(object());
  }
  bool pushesItself = false;
};
SCENE_DATA(PooledRow, SET(self.rect, "topleft 200x100"))

class OneManager : public Singleton<OneManager> {
  SCENE_CLASS(OneManager, Singleton<OneManager>)
};
SCENE_DATA(OneManager)

class ManagersTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    // The sink captures this, so TearDown has to put the old one back before the fixture is gone.
    // It is set after ResetWorld, which keeps the messages of that reset out of log_.
    old_ = SetLogSink([this](LogLevel, std::string_view s) { log_ += std::string(s) + "\n"; });
  }
  void TearDown() override {
    ResetWorld();
    SetLogSink(old_);
  }
  std::string log_;
  LogSink old_;
};

TEST_F(ManagersTest, PoolsCopiesByTheNameOfTheirTemplate) {
  auto prefab = TemplateOf<PooledRow>();
  auto parent = SceneObject::Make("list", {}, true);
  SceneObject::Make("before", parent);
  auto row = GameObjectPool::Pop(prefab, parent);
  // "before" has index 0, so the copy must come behind it as the parent's last child.
  EXPECT_EQ(row->object()->siblingIndex(), 1);
  EXPECT_EQ(row->object()->anchoredPosition(), prefab.tree()->anchoredPosition());
  EXPECT_TRUE(GameObjectPool::ContainsKey("PooledRow"));
  EXPECT_FALSE(GameObjectPool::HasObjectInPool("PooledRow"));

  // A copy that pushes itself while it is pushed waits there only once.
  row->pushesItself = true;
  Ref<SceneObject> object = row->object();
  GameObjectPool::Push(object);
  EXPECT_FALSE(object->active());
  // The first Pop gives back the pushed object and the second must give another one. Had the
  // nested push stored it twice, both would return the same object.
  EXPECT_TRUE(GameObjectPool::Pop("PooledRow") == object);
  EXPECT_TRUE(object->active());
  EXPECT_FALSE(GameObjectPool::Pop("PooledRow") == object);

  // The object is destroyed while it waits in the pool. The next Pop must get past it and still
  // return a living copy at the given place.
  GameObjectPool::Push(object);
  DestroyNow(object);
  auto next = GameObjectPool::Pop("PooledRow", {1, 2, 3}, FromAngles({0, 90, 0}), true, parent);
  EXPECT_EQ(next->localPosition(), (Vector3{1, 2, 3}));

  // Once the pool is cleared it no longer knows the name: a Push leaves the object active and a
  // Pop by name finds nothing.
  GameObjectPool::ClearGameObject();
  GameObjectPool::Push(next);
  EXPECT_TRUE(next->active());
  EXPECT_FALSE(GameObjectPool::Pop("PooledRow"));
  EXPECT_FALSE(GameObjectPool::Pop(Ref<SceneObject>()));
  // log_ holds everything since SetUp, so the exact text also shows that the steps before logged
  // nothing and that just one of the two empty pops did.
  EXPECT_EQ(log_, "GameObjectPool.Instantiate Failed.\n");
}

TEST_F(ManagersTest, LatchesRunTheirActionsOnce) {
  int runs = 0;
  Action<> run = Free([&] { ++runs; });
  Synchronizer s;
  // At count 0 the action runs at once. After two increases it has to wait for the second
  // decrease, which brings runs to 2.
  s.AddWaitEvent(run);
  EXPECT_EQ(runs, 1);
  s.IncreaseCount(), s.IncreaseCount();
  s.AddWaitEvent(run);
  s.DecreaseCount();
  EXPECT_EQ(runs, 1);
  s.DecreaseCount();
  EXPECT_EQ(runs, 2);
  s.DecreaseCount();
  s.AddWaitEvent(run);
  // The text is the count "-1" followed by runs, "2": below zero the count goes on falling, and an
  // action added there doesn't run.
  EXPECT_EQ(s.ToString() + std::to_string(runs), "-12");

  FlagSynchronizer f;
  f.Init({0, "bundle"});
  // This action runs when both flags of Init are reset. It raises flag 2 and adds another action
  // from inside the callback, so that one has to wait for flag 2.
  f.AddWaitEvent(Free([&] {
    f.SetFlag(2);
    f.AddWaitEvent(run);
  }));
  f.ResetFlag("bundle");
  f.ResetFlag(0);
  // Resetting a flag that is already down must not release the action waiting for flag 2, so runs
  // is still 2.
  f.ResetFlag(0);
  EXPECT_EQ(runs, 2);
  f.ResetFlag(2);
  EXPECT_EQ(runs, 3);
}

TEST_F(ManagersTest, RoutinesWaitForACallback) {
  auto host = SceneObject::Make("host")->Add<PooledRow>();
  int got = 0;
  Action<int> cb = Free([&](int n) { got = n; });
  // The callback is answered before Wait returns, so the routine has already ended and cb has its
  // value without a frame passing.
  EXPECT_FALSE(CoroutineHelper::Wait<int>(host, [](auto done) { done(1); }, cb).running());
  EXPECT_EQ(got, 1);
  Action<int> answer;
  // Here the answer is stored and given later: the routine lives through a frame without it, then
  // ends in the frame after it came.
  auto routine = CoroutineHelper::Wait<int>(host, [&](auto done) { answer = done; }, cb);
  Frame(0.1);
  EXPECT_TRUE(routine.running());
  answer(2);
  Frame(0.1);
  EXPECT_FALSE(routine.running());
  EXPECT_EQ(got, 2);
  EXPECT_THROW(CoroutineHelper::Wait<int>({}, [](auto) {}, cb), std::runtime_error);
}

TEST_F(ManagersTest, ASingletonIsMadeOnceAndNeverComesBack) {
  EXPECT_FALSE(OneManager::IsExist());
  auto one = OneManager::Instance();
  EXPECT_EQ(one->object()->name(), "(singleton) OneManager");
  auto second = SceneObject::Make("second")->Add<OneManager>();
  // The second instance is removed with the delayed Destroy, so it takes a frame until its
  // reference tests false.
  Frame(0.1);
  EXPECT_FALSE(second);
  EXPECT_TRUE(OneManager::Instance() == one);
  log_.clear();
  // Losing the registered instance counts as the end of the app: from then on Instance() returns
  // none and logs a warning instead of making a new one.
  DestroyNow(Ref<SceneObject>(one->object()));
  EXPECT_FALSE(OneManager::Instance());
  EXPECT_THAT(log_, testing::HasSubstr("already destroyed on application quit"));
}

TEST_F(ManagersTest, ASingletonOfASceneRegistersItself) {
  // Nothing has asked for Instance() yet; adding the component is enough to register it.
  auto one = SceneObject::Make("manager")->Add<OneManager>();
  EXPECT_TRUE(OneManager::IsExist());
  EXPECT_TRUE(OneManager::Instance() == one);
}

TEST_F(ManagersTest, ThePaletteHasEveryColor) {
  MakeCopy(TemplateOf<GlobalDataStore>());
  auto store = GlobalDataStore::Inst();
  for (int i = 0; i <= static_cast<int>(ColorType::Tarn); ++i)
    EXPECT_EQ(store->GetGameColorString(static_cast<ColorType>(i)).size(), 8) << i;
  // None lies outside the loop's range: its text is empty and would fail the check for 8
  // characters.
  EXPECT_EQ(store->GetGameColorString(ColorType::ThumbAlpha), "FFFFFF80");
  EXPECT_EQ(store->GetGameColor(ColorType::None), Color(0));
  EXPECT_EQ(store->GetGameColorString(ColorType::None), "");
  auto clone = store->GetCloneUIMaskGrayScaleMaterial();
  EXPECT_EQ(clone->floats["_EffectAmount"], 1);
  // The clone must be an object of its own, so that changes to it don't reach the shared material.
  EXPECT_FALSE(clone == store->GetUIMaskGrayScaleMaterial());
}

}  // namespace
}  // namespace Tarn
