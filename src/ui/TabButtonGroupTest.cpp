/*
 * Drives a tab group through a test scene. The first test checks that a locked tab keeps its look
 * although it can be selected; the second follows selection, callbacks and disabling through
 * simulated touches.
 */
#include "ui/TabButtonGroup.h"

#include <gmock/gmock.h>

#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "ui/UIBaseLvUnlockContentsLinker.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

class LockedTabScreen : public Component {
  SCENE_CLASS(LockedTabScreen, Component)
 public:
  Ref<TabButtonGroup> m_Tabs;
};
SCENE_DATA(LockedTabScreen, FIELDS(m_Tabs),
           WITH(m_Tabs.m_TabItems[1], UIBaseLvUnlockContentsLinker))

TEST_F(SceneTest, LockedTabsKeepTheirLook) {
  auto tabs = Show<LockedTabScreen>()->m_Tabs;
  auto lock = tabs->TabButtons()[1]->object()->Get<UIBaseLvUnlockContentsLinker>();
  for (bool open : {false, true}) {
    // Written straight into the flag, so the player's level plays no part here.
    lock->isUnlock = open;
    tabs->Init(nullptr)->SelectTab(1);
    EXPECT_EQ(tabs->SelectedIndex(), 1);
    // Locked, SetState returns early and the normal object stays shown; open, the selection hides
    // it.
    EXPECT_EQ(IsShown("m_TabItems[1]/m_NormalObject"), !open);
  }
}

TEST_F(SceneTest, TabsCallBackWhenTheSelectionChanges) {
  auto tabs = Show<TabButtonGroup>();
  std::vector<int32_t> told;
  // Nothing is selected after Init, so the getter throws, but the callback is bound by then and
  // serves the touches below.
  EXPECT_THROW(
      tabs->Init(Bound(tabs, [&](int32_t i) { told.push_back(i); }))->GetSelectedTabButton(),
      std::out_of_range);
  auto picture = tabs->TabButtons()[1]->object()->Find("m_Ground")->Get<Image>();
  EXPECT_EQ(picture->sprite()->name(), "Tab_Unselect");
  Touch("m_TabItems[1]");
  Touch("m_TabItems[1]");
  EXPECT_EQ(picture->sprite()->name(), "Tab_Select");
  // Selecting by code doesn't call back, nor does touching the tab that is selected already, so 2
  // is missing from told.
  tabs->SelectTab(2);
  Touch("m_TabItems[2]");
  EXPECT_TRUE(IsShown("m_TabItems[2]/m_SelectObject"));
  EXPECT_TRUE(IsShown("m_TabItems[1]/m_NormalObject"));
  Touch("m_TabItems[0]");
  EXPECT_THAT(told, ElementsAre(1, 0));
  EXPECT_EQ(tabs->GetSelectedTabButton()->Index(), 0);

  tabs->SetDisable(1);
  EXPECT_THROW(Touch("m_TabItems[1]"), Player::Refused);
  tabs->SetIndexTabState(1, TabButtonState::Normal);
  EXPECT_NO_THROW(Touch("m_TabItems[1]"));
  tabs->SelectTab(-1);
  EXPECT_EQ(tabs->SelectedIndex(), -1);
  EXPECT_FALSE(IsShown("m_TabItems[1]/m_SelectObject"));
}

}  // namespace
}  // namespace Tarn
