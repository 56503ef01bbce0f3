// Every popup that the program knows opens and closes, and leaves the screen touchable.
#include "engine/Log.h"
#include "engine/SceneClass.h"
#include "engine/Selectable.h"
#include "ui/PopupTest.h"

namespace Tarn {
namespace {

bool IsPopup(const SceneClass& c) {
  std::unique_ptr<Component> trial(c.make ? c.make() : nullptr);
  return dynamic_cast<PopupUI*>(trial.get());
}

TEST_F(PopupTest, EveryPopupGivesTheScreenBack) {
  // Most of them miss their values here, and say so.
  auto log = SetLogSink([](LogLevel, std::string_view) {});
  for (auto* c : SceneClass::All()) {
    if (!IsPopup(*c)) continue;
    SCOPED_TRACE(c->name);
    SetUp();
    auto behind = SceneObject::Make("Behind", canvas, true);
    behind->Add<Button>();
    behind->SetAsFirstSibling();
    Guard("show", [&] { popups->ShowPopupByName(c->name); });
    Step(1);
    popups->HideAllPopup();
    Step(3);
    EXPECT_TRUE(popups->GetShowPopups().empty());
    EXPECT_FALSE(InputBlocker::isBlock());
    EXPECT_NO_THROW(Touch("Behind"));
  }
  SetLogSink(log);
}

}  // namespace
}  // namespace Tarn
