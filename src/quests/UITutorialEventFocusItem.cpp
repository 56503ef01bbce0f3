/*
 * Darkens the screen around one button to show what to press next. Show accepts a marker, looked
 * up through QXGraphicManager, or the button itself; both ways end in the same ShowItem, which
 * starts the fade and has SetBackgroundImage lay four strips around a centre piece over the
 * button. Hide fades the dark out and only then goes on in the script.
 */
#include "quests/UITutorialEventFocusItem.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "ui/QXButton.h"
#include "ui/QXExtensions.h"
#include "ui/QXGraphicManager.h"
#include "ui/QXTween.h"

namespace Tarn {

SCENE_DATA(UITutorialEventFocusItem, FIELDS(m_BackgroundCanvasGroup, m_focusObject),
           IN(m_BackgroundCanvasGroup, m_TopBackgroundImage, m_RightBackgroundImage,
              m_BottomBackgroundImage, m_LeftBackgroundImage, m_CenterBackgroundImage),
           SET(m_TopBackgroundImage.rect, "top 0"), SET(m_BottomBackgroundImage.rect, "bottom 0"),
           SET(m_LeftBackgroundImage.rect, "left 10x160"),
           SET(m_RightBackgroundImage.rect, "right 10x160"),
           SET(m_CenterBackgroundImage.rect, "center 160x160"),
           SET(m_focusObject.rect, "center 160x160"))

static constexpr float kAlpha = 0.7f;
static constexpr double kFadeTime = 0.25;

void UITutorialEventFocusItem::OnCreated() {
  // Taken once, from the size the piece has at creation: 160x160 gives 80 and 80.
  m_CenterBackgroundHalfSize = m_CenterBackgroundImage->object()->size() / 2.f;
}

void UITutorialEventFocusItem::Show(const Args& values) {
  if (const auto* marker = values.at(0).If<int32_t>())
    ShowItem(*marker);
  else
    ShowItem(values.at(0).As<Ref<QXButton>>());
}

Ref<QXButton> UITutorialEventFocusItem::button() const {
  const auto buttons = QXGraphicManager::inst();
  // With a marker the button is looked up on each call, so the answer follows what the manager
  // knows now. Otherwise it is the button stored by ShowItem.
  return m_marker != 0 && buttons ? buttons->FindQXButton(m_marker) : m_Button;
}

void UITutorialEventFocusItem::ShowItem(int32_t marker) {
  m_marker = 0;
  const auto buttons = QXGraphicManager::inst();
  ShowItem(buttons ? buttons->GetQXButton(marker) : nullptr);
  // The marker can be kept only now, because the ShowItem for a button resets it to 0.
  if (isShow()) m_marker = marker;
}
void UITutorialEventFocusItem::ShowItem(const Ref<QXButton>& button) {
  m_marker = 0;
  if (!button) return;
  // While the item is up and not leaving, a new button just moves the frame, without another fade.
  if (!isShow() || m_IsHiding) PlayShowAnimation();
  m_Button = button;
  // Where nothing is drawn, its name says what it points at.
  m_focusObject->SetName("press " + button->object()->name());
  SetBackgroundImage(QXExtensions::GetCenterScreenPoint(*button->rectTransformRef()));
}

// The fades keep real time: the battle behind may stand still.
void UITutorialEventFocusItem::PlayShowAnimation() {
  // A fade out that still runs has to stop, since its end hides the item and calls the next
  // action.
  KillTweens(m_BackgroundCanvasGroup);
  m_IsHiding = false;
  object()->SetActive(true);
  m_BackgroundCanvasGroup->SetAlpha(0);
  AlphaTo(m_BackgroundCanvasGroup, kAlpha, kFadeTime).IgnoreTimeScale();
  m_focusObject->SetActive(true);
}

void UITutorialEventFocusItem::Hide(const Args&) {
  KillTweens(m_BackgroundCanvasGroup);
  m_IsHiding = true;
  m_focusObject->SetActive(false);
  // Starts from the full value even if the fade in was only halfway.
  m_BackgroundCanvasGroup->SetAlpha(kAlpha);
  const Tween fade = AlphaTo(m_BackgroundCanvasGroup, 0, kFadeTime);
  fade.IgnoreTimeScale().OnComplete(Bound(this, [this] {
    // Hiding comes first: if the next action shows this item again, a later HideItem would take it
    // away at once.
    HideItem();
    CallNextAction();
  }));
  QXTween::SetIsBlockInputEvent(fade, true);
}
// Clears the state of a fade out here too, for callers that hide the item without one.
void UITutorialEventFocusItem::HideItem() {
  m_IsHiding = false;
  m_marker = 0;
  Super::HideItem();
}

// The strips end where the centre piece begins. Sizes are never negative: a button may stand at the
// edge of the screen.
void UITutorialEventFocusItem::SetBackgroundImage(Vector3 screenPoint) {
  QXExtensions::SetScreenPoint(*m_focusObject, screenPoint, m_RootCanvas);
  auto& center = *m_CenterBackgroundImage->object();
  auto& top = *m_TopBackgroundImage->object();
  auto& right = *m_RightBackgroundImage->object();
  auto& bottom = *m_BottomBackgroundImage->object();
  auto& left = *m_LeftBackgroundImage->object();
  center.SetLocalPosition(m_focusObject->localPosition());
  const Vector3 at = center.localPosition();
  // The side strips follow the button's height on the screen but keep their x, from which their
  // width is measured below.
  for (auto* side : {&left, &right}) {
    const Vector3 p = side->localPosition();
    side->SetLocalPosition({p.x, at.y, p.z});
  }
  const Vector2 half = m_CenterBackgroundHalfSize;
  const float height = center.size().y;
  // With the top strip at y = 360 and the button at y = 100, the strip is 360 - 100 - 80 = 180
  // high. At y = 320 the result would be -40, so it becomes 0.
  top.SetSizeDelta({top.sizeDelta().x, std::max(top.localPosition().y - at.y - half.y, 0.f)});
  bottom.SetSizeDelta(
      {bottom.sizeDelta().x, std::max(at.y - bottom.localPosition().y - half.y, 0.f)});
  // The side strips are only as high as the centre piece, so they don't overlap the strips above
  // and below it.
  left.SetSizeDelta({std::max(at.x - left.localPosition().x - half.x, 0.f), height});
  right.SetSizeDelta({std::max(right.localPosition().x - at.x - half.x, 0.f), height});
}

}  // namespace Tarn
