#pragma once
#include <string>
#include <vector>

#include "engine/Layout.h"
#include "engine/Template.h"
#include "engine/Tween.h"
#include "quests/UITutorialEventItem.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class UITutorialEventAnswerItem : public Component {
  SCENE_CLASS(UITutorialEventAnswerItem, Component)
 public:
  int32_t idEventTrigger() const { return m_IDEventTrigger; }
  float layoutHeight() const { return m_LayoutElement->minHeight(); }
  void SetData(const std::string& text, int32_t idEventTrigger);
  void SetClickAction(Action<Ref<UITutorialEventAnswerItem>> clickAction) {
    m_ClickAction = std::move(clickAction);
  }
  Tween PlayShowAnimation();
  void OnClickAction() { m_ClickAction(this); }

 private:
  Ref<LayoutElement> m_LayoutElement;
  Ref<SceneObject> m_RootRectTransform;
  Ref<CanvasGroup> m_RootCanvasGroup;
  Ref<QXImage> m_BackgroundImage;
  Ref<QXText> m_MessageText;

  int32_t m_IDEventTrigger = 0;
  Action<Ref<UITutorialEventAnswerItem>> m_ClickAction;
};

// Answers in a column, each of which may lead to another script.
//   {Action<int32_t idEvent>, std::string x, std::string y, std::vector<std::string> values}
// x and y place the column, from 0 to 1. The values are the group of the texts, then an event for
// each of them, 0 for none.
class UITutorialEventAnswerPopupItem : public UITutorialEventItem {
  SCENE_CLASS(UITutorialEventAnswerPopupItem, UITutorialEventItem)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickSkip() override;
  void OnClickAnswerItem(Ref<UITutorialEventAnswerItem> item);

 private:
  void MakeData(const std::vector<std::string>& values);
  void ShowAnswer();
  Ref<UITutorialEventAnswerItem> GetAnswerItem();

  Ref<SceneObject> m_AnswerItemParentRectTransform;
  Ref<ColumnLayout> m_VerticalLayoutGroup;
  Template<UITutorialEventAnswerItem> m_TutorialEventAnswerItemPrefab;

  Action<int32_t> m_ClickAction;
  std::vector<Ref<UITutorialEventAnswerItem>> m_AnswerItemList;
  std::vector<std::string> m_TextList;
  std::vector<int32_t> m_IDEventTriggerList;
};

}  // namespace Tarn
