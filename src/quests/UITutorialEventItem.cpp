#include "quests/UITutorialEventItem.h"

#include "engine/SceneData.h"
#include "engine/SceneObject.h"
#include "quests/UITutorialEventManager.h"
#include "ui/AppendOrClear.h"

namespace Tarn {

// Each item says itself where its skip button stands, if it has one.
SCENE_DATA(UITutorialEventItem, OFF(self))

bool UITutorialEventItem::isShow() const { return object()->active(); }
void UITutorialEventItem::HideItem() { object()->SetActive(false); }

void UITutorialEventItem::OnClickSkip() {
  Hide({});
  if (const auto tutorials = UITutorialEventManager::instance()) tutorials->Skip(true);
}

Ref<UITutorialEventItem> UITutorialEventItem::SetNextAction(Action<> nextAction) {
  AppendOrClear(m_NextAction, std::move(nextAction));
  return this;
}

}  // namespace Tarn
