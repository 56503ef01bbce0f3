#pragma once
#include "data/Table.h"
#include "data/types/TownTypes.h"
#include "framework/Record.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXButton.h"
#include "ui/QXEffectItem.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

struct TarnWorkRoomSlot;

namespace Datatable {
struct TransSlot;
struct Transmute;
}  // namespace Datatable

// A bench of the work room, and what is made on it.
class WorkRoomSlotItem : public Component, public Explained {
  SCENE_CLASS(WorkRoomSlotItem, Component)
 public:
  WorkRoomSlotState state = WorkRoomSlotState::Lock;
  Row<Datatable::TransSlot> workRoomSlotDTData;
  Row<Datatable::Transmute> transmuteData;  // none while the bench is free
  Rec<TarnWorkRoomSlot> workRoomSlotData;   // none while it is locked

  void SetData(int32_t idSlot, Action<> onUpdatePanelData,
               Action<Ref<WorkRoomSlotItem>> onClickSlot);
  void UpdateUI();
  // Called each second with the cash that finishing now costs.
  void SetOnUpdateInstantlyCost(Action<int32_t> action) {
    m_OnUpdateInstantlyCost = std::move(action);
  }
  int32_t GetInstantlyCompleteCost() const;
  void OnClickThisItem() { m_OnClickSlot(this); }
  std::string Explanation() const override;
  void OnClickCancelButton();
  void OnUpdatePanelUI() { m_OnUpdatePanelData(); }
  void ShowClearAnimation(Action<> endCB);

 private:
  void ShowWork();
  Routine CheckTime();
  void AskAgain();
  bool IsEnableReceiveMaterials() const;

  Ref<SceneObject> m_EmptyObject, m_MakeObject, m_LockObject, m_ClearObject, m_CompleteObject,
      m_WaitObject, m_ProgressObject;
  Ref<QXText> m_IndexText;
  Ref<QXRawImage> m_MakeIconRawImage;
  Ref<QXImage> m_FrameImage;
  Shared<SpriteSet> m_FrameSpriteSet;
  Ref<TimeTextLinker> m_RemainTimeTextLinker;
  Ref<QXButton> m_CancelButton;
  Ref<QXText> m_CountText, m_UnlockLevelText, m_GetCountText;
  Ref<QXAnimationItem> m_GetCountAnimation;
  Action<Ref<WorkRoomSlotItem>> m_OnClickSlot;
  Action<> m_OnUpdatePanelData;
  Action<int32_t> m_OnUpdateInstantlyCost;
  bool m_IsAsked = false;  // the server has been asked about work whose time is over
};

}  // namespace Tarn
