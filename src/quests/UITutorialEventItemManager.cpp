/*
 * Shows what a tutorial script asks for: dialogs, portraits, narration, a focus on a button, news
 * and questions. A show call takes the one item of its kind from m_AllItem, made from its template
 * at first use, and passes the values on; a hide call touches the item only if it is shown. An
 * item that is done raises its next action, which goes out through m_NextAction to the script. The
 * focus also hooks into clicks and drags, and OnFrame gives it up when its button is lost. Scene
 * changes carry the object along with its items.
 */
#include "quests/UITutorialEventItemManager.h"

#include <algorithm>

#include "data/types/PopupAlias.h"
#include "engine/Input.h"
#include "engine/SceneData.h"
#include "engine/Scenes.h"
#include "engine/Time.h"
#include "framework/LogFormat.h"
#include "quests/UITutorialEvent3DCharacterDialogItem.h"
#include "quests/UITutorialEventAnswerPopupItem.h"
#include "quests/UITutorialEventCharacterDialogItem.h"
#include "quests/UITutorialEventDialogItem.h"
#include "quests/UITutorialEventFocusItem.h"
#include "quests/UITutorialEventManager.h"
#include "quests/UITutorialEventNarrationItem.h"
#include "quests/UITutorialEventUnlockContentsItem.h"
#include "ui/AppendOrClear.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"
#include "ui/PopupManager.h"
#include "ui/QXButton.h"
#include "ui/QXGraphicManager.h"
#include "ui/SystemBasePopupManager.h"
#include "ui/TooltipManager.h"

namespace Tarn {

SCENE_DATA(UITutorialEventItemManager,
           FIELDS(m_BackRectTransform, m_FrontRectTransform, m_DialogItemPrefab,
                  m_3DCharacterDialogItemPrefab, m_CharacterDialogItemPrefab, m_FocusItemPrefab,
                  m_UnlockContentItemPrefab, m_AnswerPopupItemPrefab, m_NarrationItemPrefab),
           WITH(m_BackRectTransform, CanvasGroup), WITH(m_FrontRectTransform, CanvasGroup))

// ----- its place in the scene -----

void UITutorialEventItemManager::OnCreated() {
  m_Home = object()->parent();
  Scenes::leaving().Add(this, &UITutorialEventItemManager::OnLeavingScene);
  Scenes::loaded().Add(this, &UITutorialEventItemManager::OnSceneLoaded);
}
// Has to run before the old scene goes: the object hangs under that scene's layers and would go
// with them, and the items in m_AllItem too.
void UITutorialEventItemManager::OnLeavingScene() {
  if (m_Home) object()->SetParent(m_Home);
}
// The input blocker shows where the new scene has its layers. Its parent becomes the parent here,
// so that OnFrame can order the two as siblings. Without a blocker the object stays where it is.
void UITutorialEventItemManager::OnSceneLoaded(const std::string&) {
  const auto blocker = InputBlocker::inst();
  const auto layers = blocker ? blocker->object()->parent() : nullptr;
  if (!layers || !m_Home) return;
  object()->SetParent(layers);
  object()->SetAsFirstSibling();  // OnFrame brings it forward
  if (const auto item = FindItem(m_FocusItemPrefab); item && !item->isHiding())
    SetFocusHooks();  // the buttons are others now
}

// ----- the items -----

template <class T>
Ref<T> UITutorialEventItemManager::MakeItem(const Template<T>& prefab, bool isFront) {
  auto& item = m_AllItem[prefab.source];
  if (!item) {
    // isFront counts only now. A later call with the other value gets the item where it already
    // hangs.
    item = MakeCopy(prefab, isFront ? m_FrontRectTransform : m_BackRectTransform);
    // Set once per item, because next actions add up: setting it at each show would let the script
    // go on several times for one end.
    item->SetNextAction({this, &UITutorialEventItemManager::CallNextAction});
  }
  item->object()->SetAsLastSibling();
  return item.template As<T>();
}
template <class T>
Ref<T> UITutorialEventItemManager::FindItem(const Template<T>& prefab) const {
  const auto found = m_AllItem.find(prefab.source);
  if (found == m_AllItem.end() || !found->second || !found->second->isShow()) return {};
  return found->second.template As<T>();
}
template <class T>
Ref<T> UITutorialEventItemManager::GetItem(const Template<T>& prefab) {
  const auto item = FindItem(prefab);
  if (item) item->object()->SetAsLastSibling();
  return item;
}
// A shown item is only raised; a hidden one comes back from MakeItem, still the same object. So
// calls for character, speech and position can follow each other and all reach one item.
template <class T>
Ref<T> UITutorialEventItemManager::UseItem(const Template<T>& prefab, bool isFront) {
  const auto shown = GetItem(prefab);
  return shown ? shown : MakeItem(prefab, isFront);
}

bool UITutorialEventItemManager::isClear() const {
  return std::ranges::none_of(m_AllItem,
                              [](auto& item) { return item.second && item.second->isShow(); });
}

// Waits frame by frame until isClear holds or four seconds of real time are over. An item that
// would stay open for 10 seconds is dropped after about 4 by HideItem, without its next action.
Routine UITutorialEventItemManager::WaitForClear() {
  constexpr double kLongestFade = 4;
  for (const double end = Time::RealNow() + kLongestFade; !isClear() && Time::RealNow() < end;)
    co_await NextFrame();
  for (auto& [prefab, item] : m_AllItem)
    if (item && item->isShow()) item->HideItem();
}

void UITutorialEventItemManager::SetNextAction(Action<> nextAction) {
  AppendOrClear(m_NextAction, std::move(nextAction));
}

// ----- for the tutorial -----

void UITutorialEventItemManager::ShowPanel(PanelType panelType) {
  if (const auto panels = PanelManager::inst())
    panels->PushPanel(panelType);  // unless it is the present one
  else
    LogError(ZU::Util::LogFormat("PanelManager is NULL"));
  // Goes on at once, even without a panel manager. The next action still doesn't overtake the
  // panel, as UITutorialEventManager waits while one is being shown or hidden.
  CallNextAction();
}

// DelayedCall gets seconds: 1500 gives 1.5. The block is held under this object, so EndDelayItem
// has to lift it with the same one.
void UITutorialEventItemManager::ShowDealyItem(int32_t milliSecond) {
  InputBlocker::SetBlock(this);
  DelayedCall(milliSecond * 0.001, {this, &UITutorialEventItemManager::EndDelayItem});
}
void UITutorialEventItemManager::EndDelayItem() {
  // Lifted before going on, so that a block set by what follows isn't taken away again.
  InputBlocker::ResetBlock(this);
  CallNextAction();
}

void UITutorialEventItemManager::NextSkip() {
  if (const auto tutorials = UITutorialEventManager::instance()) tutorials->Skip(true);
}

// ----- dialogs -----

void UITutorialEventItemManager::ShowDialogItem(int32_t type, int32_t id,
                                                const std::string& message) {
  UseItem(m_DialogItemPrefab)->Show({type, id, message});
}
// The hide calls of the dialogs do nothing when their item isn't shown. Unlike HideNarration, they
// don't go on in that case.
void UITutorialEventItemManager::HideDialogItem() {
  if (const auto item = GetItem(m_DialogItemPrefab)) item->Hide({});
}

void UITutorialEventItemManager::Set3DCharacterDialogCharacter(int32_t type, int32_t id) {
  UseItem(m_3DCharacterDialogItemPrefab)->SetCharacter(type, id);
}
void UITutorialEventItemManager::Set3DCharacterDialogSpeech(const std::string& text) {
  UseItem(m_3DCharacterDialogItemPrefab)->SetDialog(text);
}
void UITutorialEventItemManager::Hide3DCharacterDialogCharacter() {
  if (const auto item = GetItem(m_3DCharacterDialogItemPrefab)) item->Hide({});
}

void UITutorialEventItemManager::ShowCharacterDialogItem(const std::string& standType,
                                                         const std::string& text) {
  const auto item = UseItem(m_CharacterDialogItemPrefab);
  item->Show({});
  item->SetSpeech(standType, text);
}
void UITutorialEventItemManager::HideCharacterDialogItem() {
  if (const auto item = GetItem(m_CharacterDialogItemPrefab)) item->Hide({});
}
void UITutorialEventItemManager::SetCharacterDialogSpeech(const std::string& standType,
                                                          const std::string& text) {
  UseItem(m_CharacterDialogItemPrefab)->SetSpeech(standType, text);
}
void UITutorialEventItemManager::HideCharacterDialogSpeech() {
  if (const auto item = GetItem(m_CharacterDialogItemPrefab)) item->HideSpeech();
}
void UITutorialEventItemManager::SetCharacterDialogSpeechPosition(const std::string& standType,
                                                                  int32_t position) {
  UseItem(m_CharacterDialogItemPrefab)->SetSpeechPosition(standType, position);
}
void UITutorialEventItemManager::SetCharacterDialogSpeechType(int32_t standType, int32_t index) {
  UseItem(m_CharacterDialogItemPrefab)->SetSpeechType(standType, index);
}
void UITutorialEventItemManager::ShowCharacterDialogCharacter(int32_t type, int32_t id,
                                                              const std::string& standType) {
  UseItem(m_CharacterDialogItemPrefab)->ShowCharacter(type, id, standType);
}
void UITutorialEventItemManager::HideCharacterDialogCharacter(const std::string& standType) {
  if (const auto item = GetItem(m_CharacterDialogItemPrefab)) item->HideCharacter(standType);
}

// ----- narration -----

void UITutorialEventItemManager::ShowNarration(const std::string& imgPath,
                                               const std::string& contentString,
                                               bool isShowAnimation) {
  // The narration is made under m_BackRectTransform, the other items under m_FrontRectTransform.
  // Each narration call that can make the item must pass false, since the first one settles its
  // parent.
  UseItem(m_NarrationItemPrefab, false)->ShowMainImage(imgPath, contentString, isShowAnimation);
}
void UITutorialEventItemManager::ShowNarration(const std::string& imgPath, bool isShowAnimation) {
  UseItem(m_NarrationItemPrefab, false)->ShowMainImage(imgPath, isShowAnimation);
}
void UITutorialEventItemManager::HideNarration(bool isShowAnimation) {
  if (const auto item = GetItem(m_NarrationItemPrefab))
    item->HideMainImage(isShowAnimation);
  else
    CallNextAction();  // a skip has dropped it
}
void UITutorialEventItemManager::ShowNrrationPopupImage(const std::string& imgPath,
                                                        const std::string& text) {
  UseItem(m_NarrationItemPrefab, false)->ShowPopupImage(imgPath, text);
}
void UITutorialEventItemManager::HideNarrationPopupImage() {
  if (const auto item = GetItem(m_NarrationItemPrefab))
    item->HidePopupImage();
  else
    CallNextAction();  // a skip has dropped it
}
void UITutorialEventItemManager::ShowNarrationBGImage(const std::string& text,
                                                      bool isShowAnimation) {
  UseItem(m_NarrationItemPrefab, false)->Show({text, isShowAnimation});
}
void UITutorialEventItemManager::ShowNarrationBGImage(bool isShowAnimation) {
  UseItem(m_NarrationItemPrefab, false)->Show({isShowAnimation});
}
void UITutorialEventItemManager::HideNarrationBGImage(bool isShowAnimation) {
  if (const auto item = GetItem(m_NarrationItemPrefab)) item->Hide({isShowAnimation});
  ResetFocusHooks();
}
void UITutorialEventItemManager::SetNarrationSpeech(const std::string& text) {
  UseItem(m_NarrationItemPrefab, false)->SetText(text);
}

// ----- focus -----

void UITutorialEventItemManager::ShowFocusItem(int32_t marker) {
  const auto buttons = QXGraphicManager::inst();
  // Without such a button there is nothing to press, and a focus would only hold up the script.
  if (!buttons || !buttons->GetQXButton(marker)) return CallNextAction();
  MakeItem(m_FocusItemPrefab)->Show({marker});
  // A button left from an earlier focus would still pass IsFocusedButton. From here on only the
  // marker counts.
  m_FocusedButton = {};
  SetFocusHooks();
}
// Here the press is known by the button object itself. The item's marker is 0 then, which turns
// off the marker test in IsFocusedButton.
void UITutorialEventItemManager::ShowFocusItem(const Ref<QXButton>& button) {
  if (!button) return CallNextAction();
  m_FocusedButton = button;
  MakeItem(m_FocusItemPrefab)->Show({button});
  SetFocusHooks();
}
// Other buttons answer again from here on, even while the item still fades. If Hide lets the
// script go on, ExecuteEvent first waits a frame, so a following focus sets its hooks after this
// reset and keeps them.
void UITutorialEventItemManager::HideFocusItem() {
  const auto item = GetItem(m_FocusItemPrefab);
  if (!item) return;
  item->Hide({});
  ResetFocusHooks();
}
bool UITutorialEventItemManager::IsFocusItem(int32_t marker) const {
  const auto item = FindItem(m_FocusItemPrefab);
  return item && item->marker() == marker;
}

// Gives nothing once the item starts to hide, though IsFocusItem can still be true then.
Ref<QXButton> UITutorialEventItemManager::focusedButton() const {
  const auto item = FindItem(m_FocusItemPrefab);
  return item && !item->isHiding() ? item->button() : nullptr;
}

// Takes the old hooks off first, so that two focuses in a row don't leave a handler in twice, and
// starts the patience of OnFrame afresh.
void UITutorialEventItemManager::SetFocusHooks() {
  ResetFocusHooks();
  m_FocusLostTime = 0;
  const auto buttons = QXGraphicManager::inst();
  if (!buttons) return;
  buttons->willClickButtonDelegate.Add({this, &UITutorialEventItemManager::OnWillClickQXButton});
  buttons->clickButtonDelegate.Add(this, &UITutorialEventItemManager::OnClickQXButton);
  buttons->willDragScrollRectDelegate.Add(
      {this, &UITutorialEventItemManager::OnWillDragQXScrollRect});
}
void UITutorialEventItemManager::ResetFocusHooks() {
  const auto buttons = QXGraphicManager::inst();
  if (!buttons) return;
  buttons->willClickButtonDelegate.Remove({this, &UITutorialEventItemManager::OnWillClickQXButton});
  buttons->clickButtonDelegate.Remove(this, &UITutorialEventItemManager::OnClickQXButton);
  buttons->willDragScrollRectDelegate.Remove(
      {this, &UITutorialEventItemManager::OnWillDragQXScrollRect});
}

// A marker can move to another row of a list, so the button is asked for its marker at the moment
// of the press. Marker 0 stands for none and must not be compared. The button must not be null.
bool UITutorialEventItemManager::IsFocusedButton(const Ref<QXButton>& button) const {
  const auto item = FindItem(m_FocusItemPrefab);
  if (item && item->marker() != 0 && button->IsEqualsMarker(item->marker())) return true;
  return m_FocusedButton && button == m_FocusedButton;
}

// Errors and lost connections can be answered meanwhile.
bool UITutorialEventItemManager::IsErrorShown() {
  const auto errors = SuperOverlayPopupManager::Inst();
  return errors && (errors->IsShowPopupByAliasName(PopupAlias::SuperOverlayPopup) ||
                    errors->IsShowPopupByAliasName(PopupAlias::SuperOverlayNetworkPopup));
}
static bool IsInWindow(const SceneObject& o) {
  return o.GetInParents<PopupManager>() || o.GetInParents<TooltipManager>();
}
// The player first answers popups that the script waits for, and what lies in front of what he is
// to press: a result, a question, what has opened by itself, an explanation.
bool UITutorialEventItemManager::HasPopupBefore() const {
  const auto target = focusedButton();
  const bool isThere = target && target->object()->ActiveInScene();
  // A cover outside the popups and tooltips doesn't count here. HasFocusTarget does see it and
  // lets OnFrame's patience run out.
  const auto cover = isThere ? Input::CoverOf(target->object()) : nullptr;
  return PopupManager::isPauseEventAction() || (cover && IsInWindow(*cover));
}
// Tells whether a press may go through. It may while an error is shown, on the focused button, or
// in a popup or tooltip that comes first. With a question open over the target, its buttons work
// while the others on the panel behind don't.
bool UITutorialEventItemManager::OnWillClickQXButton(Ref<QXButton> button) {
  return IsErrorShown() || IsFocusedButton(button) ||
         (HasPopupBefore() && IsInWindow(*button->object()));
}
// A press on a popup's button leaves the focus in place, so it is still there when the popup is
// gone.
void UITutorialEventItemManager::OnClickQXButton(Ref<QXButton> button) {
  if (IsFocusedButton(button)) HideFocusItem();
}
bool UITutorialEventItemManager::OnWillDragQXScrollRect() { return !FindItem(m_FocusItemPrefab); }

bool UITutorialEventItemManager::HasFocusTarget() const {
  const auto button = focusedButton();
  return button && button->object()->ActiveInScene() && button->CanBeUsed() &&
         !Input::CoverOf(button->object());
}

void UITutorialEventItemManager::OnFrame() {
  // Behind all popups, or right below what keeps touches away.
  const bool isAside = HasPopupBefore();
  // With the blocker at index 5 and this object below it, 4 is the place right under the blocker.
  // OnSceneLoaded starts at the first place so that the object is below it from the beginning.
  if (const auto blocker = InputBlocker::inst())
    object()->SetSiblingIndex(isAside ? 0 : blocker->object()->siblingIndex() - 1);

  // The screen would take no touches any more if the button to press went away: a list was refilled
  // without it, or an answer has closed the panel.
  constexpr double kPatience = 3;
  const auto item = FindItem(m_FocusItemPrefab);
  // Each of these states starts the count again, so a button that is back for one frame gets the
  // full time once more.
  if (!item || item->isHiding() || isAside || HasFocusTarget()) {
    m_FocusLostTime = 0;
  } else if (!InputBlocker::isBlock() && !IsErrorShown()) {
    // During an input block or an error the count stands still and doesn't start over: 2 seconds
    // before it and a little more than 1 after it are enough to give up the focus.
    m_FocusLostTime += Time::RealDelta();
    if (m_FocusLostTime > kPatience) HideFocusItem();
  }
}

// ----- news and questions -----

void UITutorialEventItemManager::ShowUnlockContentsPopup(const std::string& title,
                                                         const std::string& text,
                                                         const std::string& spriteName) {
  UseItem(m_UnlockContentItemPrefab)->Show({title, text, spriteName});
}

void UITutorialEventItemManager::ShowAnswerPopup(Action<int32_t> clickAction,
                                                 const std::vector<std::string>& value) {
  ShowAnswerPopup(std::move(clickAction), DefaultAnswerPopupDirectionX,
                  DefaultAnswerPopupDirectionY, value);
}
void UITutorialEventItemManager::ShowAnswerPopup(Action<int32_t> clickAction,
                                                 const std::string& xDirection,
                                                 const std::string& yDirection,
                                                 const std::vector<std::string>& value) {
  UseItem(m_AnswerPopupItemPrefab)->Show({std::move(clickAction), xDirection, yDirection, value});
}
// The position stands in front of the answers: "0.5", "0.2", "11", "12" gives x "0.5", y "0.2" and
// the list "11", "12". So value needs at least two entries.
void UITutorialEventItemManager::ShowAnswerPopupPosition(Action<int32_t> clickAction,
                                                         const std::vector<std::string>& value) {
  ShowAnswerPopup(std::move(clickAction), value.at(0), value.at(1),
                  {value.begin() + 2, value.end()});
}
// HideItem and not Hide: the popup goes without a fade, and the script isn't told to go on.
void UITutorialEventItemManager::HideAnswerPopup() {
  if (const auto item = GetItem(m_AnswerPopupItemPrefab)) item->HideItem();
}

}  // namespace Tarn
