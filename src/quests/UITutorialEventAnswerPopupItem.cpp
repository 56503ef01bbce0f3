/*
 * Lets the player pick one of several answers and passes the event id behind the picked one to a
 * callback. Show stores the callback, places the column and has MakeData split the values into
 * texts and ids; ShowAnswer then fills one row per pair and reuses rows made earlier. A tapped row
 * reports itself to OnClickAnswerItem, which calls the callback and then hides the popup. An
 * answer and a skip both leave through Hide, which calls the next action.
 */
#include "quests/UITutorialEventAnswerPopupItem.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "data/TutorialEvents.h"
#include "engine/SceneData.h"
#include "quests/EventActionData.h"
#include "quests/UITutorialEventManager.h"
#include "ui/QXTween.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The minHeight of 80 is what layoutHeight returns, so it also decides how tall the column
// becomes.
SCENE_DATA(UITutorialEventAnswerItem,
           FIELDS(m_LayoutElement, m_RootRectTransform, m_RootCanvasGroup),
           IN(m_RootRectTransform, m_BackgroundImage, m_MessageText), ON(m_LayoutElement, self),
           ON(m_RootCanvasGroup, m_RootRectTransform), BIND(m_RootRectTransform, OnClickAction),
           SET(m_LayoutElement.minHeight, 80), SET(self.rect, "top 80"),
           EXPECTED(m_RootRectTransform))
SCENE_DATA(UITutorialEventAnswerPopupItem,
           FIELDS(m_AnswerItemParentRectTransform, m_VerticalLayoutGroup,
                  m_TutorialEventAnswerItemPrefab),
           ON(m_VerticalLayoutGroup, m_AnswerItemParentRectTransform),
           SET(m_AnswerItemParentRectTransform.rect, "center 400x80"),
           SET(m_VerticalLayoutGroup.spacing, 10), HANDLERS(OnClickSkip),
           // What is said behind it would go on without an answer.
           WITH(self, QXImage), SET(self.QXImage.touch, true),
           LABEL(OnClickSkip, POPUP_REWARDRESULT_SKIP), LOSES(OnClickSkip))

// ----- an answer -----

void UITutorialEventAnswerItem::SetData(const std::string& text, int32_t idEventTrigger) {
  m_MessageText->SetText(text);
  m_IDEventTrigger = idEventTrigger;
}
// A reused row may still be fading, so its old tweens are killed first. Alpha drops to 0 at once,
// which keeps the row unseen during the delay that ShowAnswer puts on the returned tween.
Tween UITutorialEventAnswerItem::PlayShowAnimation() {
  KillTweens(m_RootCanvasGroup);
  m_RootCanvasGroup->SetAlpha(0);
  const Tween fade = AlphaTo(m_RootCanvasGroup, 1, 0.2);
  fade.SetEase(Ease::InSine).IgnoreTimeScale();  // the battle behind may stand still
  QXTween::SetIsBlockInputEvent(fade, true);
  return fade;
}

// ----- the question -----

static float ParseShare(const std::string& text) {
  // The whole text has to be one finite number: "0.5" gives 0.5, while "0.5f", " 0.5" and "inf"
  // give 0. The range is not checked, so "1.5" stays 1.5.
  float share = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), share);
  return error == std::errc() && end == text.data() + text.size() && std::isfinite(share) ? share
                                                                                          : 0;
}

void UITutorialEventAnswerPopupItem::Show(const Args& values) {
  m_ClickAction = values.at(0).As<Action<int32_t>>();
  object()->SetActive(true);
  const Vector2 place(ParseShare(values.at(1).As<std::string>()),
                      ParseShare(values.at(2).As<std::string>()));
  m_AnswerItemParentRectTransform->SetAnchorMin(place);
  m_AnswerItemParentRectTransform->SetAnchorMax(place);
  m_AnswerItemParentRectTransform->SetPivot(place);
  MakeData(values.at(3).As<std::vector<std::string>>());
  ShowAnswer();
}

// The values "12", "0", "305" mean the texts of group 12, with event 0 for the first and 305 for
// the second. Without values both lists stay empty and no row is shown.
void UITutorialEventAnswerPopupItem::MakeData(const std::vector<std::string>& values) {
  m_TextList.clear();
  m_IDEventTriggerList.clear();
  if (values.empty()) return;
  m_TextList = Datatable::GetEventActionDialogTexts(EventActionData::ParseInt(values[0]));
  for (size_t i = 1; i < values.size(); ++i)
    m_IDEventTriggerList.push_back(EventActionData::ParseInt(values[i]));
}

// An inactive row counts as free, so the caller has to activate the one it gets before it asks for
// the next, or it gets the same row twice. The click action is set just once, when the row is
// made.
Ref<UITutorialEventAnswerItem> UITutorialEventAnswerPopupItem::GetAnswerItem() {
  for (auto& item : m_AnswerItemList)
    if (!item->object()->active()) return item;
  const auto item = MakeCopy(m_TutorialEventAnswerItemPrefab, m_AnswerItemParentRectTransform);
  item->SetClickAction({this, &UITutorialEventAnswerPopupItem::OnClickAnswerItem});
  return m_AnswerItemList.emplace_back(item);
}

void UITutorialEventAnswerPopupItem::ShowAnswer() {
  for (auto& item : m_AnswerItemList) item->object()->SetActive(false);
  // Texts and ids are paired by index and what is left over is dropped: three texts with two ids
  // give two rows. The return on 0 also keeps count - 1 below from wrapping around.
  const size_t count = std::min(m_TextList.size(), m_IDEventTriggerList.size());
  if (count == 0) return;
  float height = 0;
  for (size_t i = 0; i < count; ++i) {
    const auto item = GetAnswerItem();
    item->object()->SetActive(true);
    item->SetData(m_TextList[i], m_IDEventTriggerList[i]);
    item->PlayShowAnimation().SetDelay(static_cast<double>(i) * 0.15);
    height += item->layoutHeight();
  }
  // Three rows of 80 with a spacing of 10 make 240 + 20 = 260.
  m_AnswerItemParentRectTransform->SetHeight(height + m_VerticalLayoutGroup->spacing *
                                                          static_cast<float>(count - 1));
}

// The branch has to stand in the queue before the script goes on.
void UITutorialEventAnswerPopupItem::OnClickAnswerItem(Ref<UITutorialEventAnswerItem> item) {
  m_ClickAction(item->idEventTrigger());
  Hide({});
}
void UITutorialEventAnswerPopupItem::Hide(const Args&) {
  HideItem();
  CallNextAction();
}
void UITutorialEventAnswerPopupItem::OnClickSkip() {
  Hide({});
  if (const auto tutorials = UITutorialEventManager::instance()) tutorials->Skip(false);
}

}  // namespace Tarn
