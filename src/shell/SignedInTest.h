#pragma once
// The fixture for tests of single screens: a player of the sample world has signed in.
#include "practice/World.h"
#include "shell/ShellTest.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "ui/QXEffectItemManager.h"

namespace Tarn {

class SignedInTest : public ShellTest {
 protected:
  void SetUp() override {
    ShellTest::SetUp();
    Practice::LoadTables();
    LogIn();
    Show<GlobalSystemRewardMsgHandler>();
    Show<QXEffectItemManager>();
  }
  // Until the server has answered and the screen has followed.
  void Wait() {
    ASSERT_TRUE(Until([] { return !TarnHandler::isRequesting(); }));
    Step(0.7);
  }
  template <class T>
  Ref<T> Open(Args values = {}) {
    auto panel = Show<T>();
    panel->ShowPanelByManager({}, std::move(values));
    Wait();
    return panel;
  }
};

}  // namespace Tarn
