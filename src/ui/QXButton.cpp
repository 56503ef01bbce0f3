/*
 * Turns touches and submits into clicks that the manager and then the screen can stop, and plays
 * the press and release motions. Both ways in pass through WillClick, which also puts the
 * manager's notice back at the end of the click list. The button is registered with
 * QXGraphicManager under its markers from OnCreated to OnDestroyed, and later changes go through
 * ChangeMarkers to keep both sides equal.
 */
#include "ui/QXButton.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "engine/Text.h"
#include "ui/QXExtensions.h"
#include "ui/QXGraphicManager.h"
#include "ui/QXImage.h"
#include "ui/UIAnimationEffector.h"
#include "ui/UIHooks.h"

namespace Tarn {

SCENE_DATA(QXButton,
           FIELDS(m_NormalStateAnimatonEffectorType, m_PressedStateAnimatonEffectorType,
                  m_OnClickSEType, m_Markers),
           WITH(self, QXImage))
static const bool isDefault = [] {
  DefaultWidgets().button = &QXButton::StaticClass();
  return true;
}();

void QXButton::OnCreated() {
  // Set before the base runs, so that a state change from there on has an object to animate.
  if (!m_AnimationRectTransform) m_AnimationRectTransform = object();
  Super::OnCreated();
  if (auto manager = QXGraphicManager::inst()) manager->AddButton(this, m_Markers);
}
void QXButton::OnDestroyed() {
  Super::OnDestroyed();
  if (auto manager = QXGraphicManager::inst()) manager->RemoveButton(this, m_Markers);
}

void QXButton::SetEnable(bool enable) {
  SetEnabled(enable);
  const float alpha = enable ? 1 : 0.4f;
  if (auto image = object()->Get<Image>()) QXExtensions::SetAlpha(image, alpha);
  if (auto text = object()->GetInChildren<Text>()) QXExtensions::SetAlpha(text, alpha);
}

// ----- markers -----

void QXButton::ChangeMarkers(std::vector<int32_t> markers) {
  auto manager = QXGraphicManager::inst();
  // Must come while m_Markers still holds the old markers: they are what the manager is told to
  // remove.
  if (manager) manager->RemoveButton(this, m_Markers);
  m_Markers.clear();
  // Drops repeats and keeps the order: {3, 5, 3} becomes {3, 5}.
  for (int32_t m : markers)
    if (!IsEqualsMarker(m)) m_Markers.push_back(m);
  if (manager) manager->AddButton(this, m_Markers);
}
bool QXButton::IsEqualsMarker(int32_t marker) const {
  return std::find(m_Markers.begin(), m_Markers.end(), marker) != m_Markers.end();
}
void QXButton::SetMarker(int32_t marker, const std::vector<int32_t>& addMarkers) {
  std::vector<int32_t> markers{marker};
  markers.insert(markers.end(), addMarkers.begin(), addMarkers.end());
  ChangeMarkers(std::move(markers));
}
void QXButton::AddMarker(int32_t marker) {
  auto markers = m_Markers;
  markers.push_back(marker);
  ChangeMarkers(std::move(markers));
}
void QXButton::RemoveMarker(int32_t marker) {
  auto markers = m_Markers;
  std::erase(markers, marker);
  ChangeMarkers(std::move(markers));
}
void QXButton::RemoveAllMarkers() { ChangeMarkers({}); }

// ----- clicks -----

bool QXButton::WillClick() {
  auto manager = QXGraphicManager::inst();
  if (manager && !manager->OnWillClickButton(this)) return false;
  if (!isCheckRunEnableFunc.Ask(true)) {
    CallOnClickButton();  // it has said why; a tutorial that points at it needn't wait for more
    return false;
  }
  ReorderClickEvent();
  return true;
}

// The tutorial is told last.
void QXButton::ReorderClickEvent() {
  // Taking it out first moves it behind listeners added since the last click, and keeps it from
  // being called twice.
  clicked.Remove(this, &QXButton::CallOnClickButton);
  clicked.Add(this, &QXButton::CallOnClickButton);
}
void QXButton::CallOnClickButton() {
  if (auto manager = QXGraphicManager::inst()) manager->OnClickButton(this);
}

void QXButton::OnPointerClick(TouchEvent& e) {
  if (e.used || !WillClick()) return;
  if (m_OnClickSEType != SoundEffect::None) UIHooks::PlaySound(m_OnClickSEType, 0);
  // A false from DeferClick means that nobody holds the click back, so it runs now.
  if (m_IsChainTouch || !UIHooks::DeferClick({this, &QXButton::Click})) Click();
}
void QXButton::OnSubmit(TouchEvent& e) {
  if (WillClick()) Super::OnSubmit(e);
}

// ----- looks -----

void QXButton::PlayStateAnimation(UIAnimationEffectorType type, bool instant) {
  // Ends the earlier motion first, so that the new one doesn't start from a half-finished pose.
  KillTweens(m_AnimationRectTransform, true);
  Tween tween = UIAnimationEffector::Invoke(type, m_AnimationRectTransform);
  if (instant) tween.Kill(true);
}

void QXButton::DoStateTransition(SelectionState state, bool instant) {
  Super::DoStateTransition(state, instant);
  constexpr auto kNone = UIAnimationEffectorType::None;
  if (state == SelectionState::Pressed) {
    if (m_PressedStateAnimatonEffectorType == kNone) return;
    PlayStateAnimation(m_PressedStateAnimatonEffectorType, instant);
    m_IsPressedState = true;
  } else if (state != SelectionState::Disabled) {
    // The release motion needs a press motion before it, so a change between two unpressed states
    // plays nothing. Disabled skips both branches and keeps the flag: a button disabled while
    // pressed plays its release once it leaves that state.
    if (!m_IsPressedState || m_NormalStateAnimatonEffectorType == kNone) return;
    PlayStateAnimation(m_NormalStateAnimatonEffectorType, instant);
    m_IsPressedState = false;
  }
}

}  // namespace Tarn
