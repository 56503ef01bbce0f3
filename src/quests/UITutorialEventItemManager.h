#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/types/PanelTypes.h"
#include "engine/Template.h"
#include "quests/UITutorialEventItem.h"

namespace Tarn {

class QXButton;
class UITutorialEvent3DCharacterDialogItem;
class UITutorialEventAnswerPopupItem;
class UITutorialEventCharacterDialogItem;
class UITutorialEventDialogItem;
class UITutorialEventFocusItem;
class UITutorialEventNarrationItem;
class UITutorialEventUnlockContentsItem;

// What the tutorial shows, one item of each kind. It lies in the present scene, above its screens
// and popups, but behind popups that are to be answered first, and below what reports errors and
// keeps touches away. It moves on with the player. While he is to press a certain button, no other
// one answers.
class UITutorialEventItemManager : public Component {
  SCENE_CLASS(UITutorialEventItemManager, Component)
 public:
  static constexpr const char* DefaultAnswerPopupDirectionX = "0.95";
  static constexpr const char* DefaultAnswerPopupDirectionY = "0.15";

  // ----- for the tutorial -----
  void SetNextAction(Action<> nextAction);  // they add up; nullptr drops them
  void CallNextAction() { m_NextAction.Raise(); }
  bool isClear() const;  // nothing is shown
  // Hides what a script has left open, once its fades have had their time.
  Routine WaitForClear();
  void ShowPanel(PanelType panelType);
  void ShowDealyItem(int32_t milliSecond);  // goes on so much later
  void NextSkip();

  // ----- a small dialog: a character and a page of text -----
  void ShowDialogItem(int32_t type, int32_t id, const std::string& message);
  void HideDialogItem();

  // ----- a character as it stands in battle -----
  void Set3DCharacterDialogCharacter(int32_t type, int32_t id);
  void Set3DCharacterDialogSpeech(const std::string& text);
  void Hide3DCharacterDialogCharacter();

  // ----- up to three portraits that speak with each other -----
  void ShowCharacterDialogItem(const std::string& standType, const std::string& text);
  void HideCharacterDialogItem();
  void SetCharacterDialogSpeech(const std::string& standType, const std::string& text);
  void HideCharacterDialogSpeech();
  void SetCharacterDialogSpeechPosition(const std::string& standType, int32_t position);
  void SetCharacterDialogSpeechType(int32_t standType, int32_t index);
  void ShowCharacterDialogCharacter(int32_t type, int32_t id, const std::string& standType);
  void HideCharacterDialogCharacter(const std::string& standType);

  // ----- narration; hiding goes on at once when a skip has dropped the show -----
  void ShowNarration(const std::string& imgPath, const std::string& contentString,
                     bool isShowAnimation);
  void ShowNarration(const std::string& imgPath, bool isShowAnimation);
  void HideNarration(bool isShowAnimation);
  void ShowNrrationPopupImage(const std::string& imgPath, const std::string& text);
  void HideNarrationPopupImage();
  void ShowNarrationBGImage(const std::string& text, bool isShowAnimation);
  void ShowNarrationBGImage(bool isShowAnimation);
  void HideNarrationBGImage(bool isShowAnimation);
  void SetNarrationSpeech(const std::string& text);

  // ----- a button to press; without such a button the script goes on -----
  void ShowFocusItem(int32_t marker);
  void ShowFocusItem(const Ref<QXButton>& button);
  void HideFocusItem();
  bool IsFocusItem(int32_t marker) const;
  Ref<QXButton> focusedButton() const;

  // ----- news and questions -----
  void ShowUnlockContentsPopup(const std::string& title, const std::string& text,
                               const std::string& spriteName);
  void ShowAnswerPopup(Action<int32_t> clickAction, const std::vector<std::string>& value);
  void ShowAnswerPopup(Action<int32_t> clickAction, const std::string& xDirection,
                       const std::string& yDirection, const std::vector<std::string>& value);
  void ShowAnswerPopupPosition(Action<int32_t> clickAction, const std::vector<std::string>& value);
  void HideAnswerPopup();

  void OnCreated() override;
  void OnFrame() override;

 private:
  template <class T>
  Ref<T> MakeItem(const Template<T>& prefab, bool isFront = true);
  template <class T>
  Ref<T> FindItem(const Template<T>& prefab) const;  // none when it isn't shown
  template <class T>
  Ref<T> GetItem(const Template<T>& prefab);  // brings it to the front, too
  template <class T>
  Ref<T> UseItem(const Template<T>& prefab, bool isFront = true);  // the shown one, or a new one

  void OnLeavingScene();
  void OnSceneLoaded(const std::string& scene);
  void EndDelayItem();

  void SetFocusHooks();
  void ResetFocusHooks();
  bool IsFocusedButton(const Ref<QXButton>& button) const;
  bool HasPopupBefore() const;
  bool HasFocusTarget() const;
  static bool IsErrorShown();
  bool OnWillClickQXButton(Ref<QXButton> button);
  void OnClickQXButton(Ref<QXButton> button);
  bool OnWillDragQXScrollRect();

  Template<UITutorialEventDialogItem> m_DialogItemPrefab;
  Template<UITutorialEvent3DCharacterDialogItem> m_3DCharacterDialogItemPrefab;
  Template<UITutorialEventCharacterDialogItem> m_CharacterDialogItemPrefab;
  Template<UITutorialEventFocusItem> m_FocusItemPrefab;
  Template<UITutorialEventUnlockContentsItem> m_UnlockContentItemPrefab;
  Template<UITutorialEventAnswerPopupItem> m_AnswerPopupItemPrefab;
  Template<UITutorialEventNarrationItem> m_NarrationItemPrefab;
  Ref<SceneObject> m_BackRectTransform, m_FrontRectTransform;

  std::map<TemplateSource*, Ref<UITutorialEventItem>> m_AllItem;
  Event<> m_NextAction;
  Ref<QXButton> m_FocusedButton;  // when it isn't known by a marker
  double m_FocusLostTime = 0;
  Ref<SceneObject> m_Home;  // where it lies between two scenes
};

}  // namespace Tarn
