#pragma once
#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class HeroQuestItem;
class SubQuestInfoPopup;

// The quests of the day. Once their time is over the player can get new ones.
class DailyQuestPopup : public PopupUI {
  SCENE_CLASS(DailyQuestPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void SetOnResetDailyQuest(Action<> a) { m_OnResetDailyQuest = std::move(a); }

  void OnClickReset();
  void OnClickInfo(int32_t idQuest);
  void OnClickAccept(int32_t idQuest);
  void OnClickGiveUp(int32_t idQuest, Action<> hideAction);
  void OnClickComplete(int32_t idQuest);

 private:
  static bool IsWaiting();  // for the time from which there are new ones
  void ShowPopup();
  void SetEnableReset();
  void UpdateEmptyText();

  Ref<QXScrollRect> m_ScrollRect;
  Template<HeroQuestItem> m_ItemPrefab;
  Ref<TimeTextLinker> m_ResetTimeTextLinker;
  Ref<QXGrayScaleGroup> m_ResetButtonGrayScaleGroup;
  Ref<SceneObject> m_EmptyObject;
  Ref<QXText> m_EmptyText;
  Template<SubQuestInfoPopup> m_SubQuestInfoPopupPrefab;

  Action<> m_OnResetDailyQuest;
};

// The lobby's way there, with a badge when there are new ones.
class DailyQuestLobbyButtonItem : public Component {
  SCENE_CLASS(DailyQuestLobbyButtonItem, Component)
 public:
  void OnEnabled() override { UpdateNotiActive(); }
  void UpdateNotiActive();
  void OnClickButton();

 private:
  Routine WaitForNoti();

  Template<DailyQuestPopup> m_DailyQuestPopupPrefab;
  Ref<SceneObject> m_NotiObject;
  RoutineHandle m_WaitForNoti;
};

}  // namespace Tarn
