#pragma once
#include <map>

#include "framework/Record.h"
#include "guild/GuildBattleTarnSlotListItem.h"
#include "ui/QXScrollRect.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class QXRequest;

// The guild's defence. Every member puts a Tarn into a slot; officers order the slots and send the
// guild into battle, again after it was broken.
class GuildBattleSubPageFormation : public Component {
  SCENE_CLASS(GuildBattleSubPageFormation, Component)
 public:
  void InitUI();
  Routine FollowSeason();
  void UpdateUI();
  void OnSelectSlot(int32_t index);
  void OnRemoveSlot(int32_t index);
  void OnClickBtnModify();
  void OnClickBtnOrganizeComplete();
  void OnClickBtnReOrganizeComplete();

  void OnEnabled() override;

 private:
  void UpdateStatusMessage();
  void UpdateButtons();
  void MoveSlot(int32_t index);
  void CheckEmptySlot();  // asks in any case: nobody can change it then
  void CompleteOrganize();
  void Send(const Rec<QXRequest>& request);

  Ref<QXScrollRect> m_ScrollRect;
  Template<GuildBattleTarnSlotListItem> m_GuildBattleTarnSlotListItemPrefab;
  Ref<SceneObject> m_ModifyBtnObj, m_ModifyBtnEnableMarkObj, m_ModifyModeObj;
  Ref<QXText> m_ModifyText, m_StatusMessageText, m_ReOrganizeText;
  Ref<SceneObject> m_FreeSubmitButton, m_CancelSummitButtonObj;
  Ref<UICostButtonLinker> m_SubmitCostLinkerBtn;
  Ref<SceneObject> m_EmptyObject, m_ActiveObject;  // while it loads, and after
  int32_t m_SelectedSlotIndex = -1;                // the slot to move
  bool m_IsModifyMode = false;
  std::map<int32_t, Ref<GuildBattleTarnSlotListItem>> m_TarnSlotDic;  // by slot, from 1
};

}  // namespace Tarn
