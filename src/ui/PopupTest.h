#pragma once
// The fixture for tests of popups and panels: a scene with a popup layer and the input blocker.
//
//   TEST_F(PopupTest, CloseCloses) {
//     auto popup = Open<SellItemPopup>();
//     Touch("OnClickBtnHide");
//     EXPECT_FALSE(popup->isShow());
//   }
#include "engine/SceneTest.h"
#include "ui/InputBlocker.h"
#include "ui/PopupManager.h"

namespace Tarn {

class PopupTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    popups = Show<PopupManager>();
    blocker = Show<InputBlocker>();
  }
  // Shows the popup as a screen does, with the same values.
  template <class T>
  Ref<T> Open(const Args& values = {}) {
    return popups->ShowPopup(TemplateOf<T>(), values);
  }

  Ref<PopupManager> popups;
  Ref<InputBlocker> blocker;
};

}  // namespace Tarn
