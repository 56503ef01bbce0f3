/*
 * Draws one place of the guild's defence as locked, free or held by a Tarn. SetData gives the row
 * its slot number and actions; UpdateUI looks that number up in the battle record and hands over
 * to ShowUnlockLevel or ShowTarn where needed. Placement and the status of the slot decide on the
 * greying, the display mode and the remove button.
 */
#include "guild/GuildBattleTarnSlotListItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildTables.h"
#include "engine/SceneData.h"
#include "guild/GuildTarnListItem.h"
#include "pvp/GameFormEditPlusListItem.h"
#include "records/GuildBattleData.h"
#include "ui/QXImage.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBattleTarnSlotListItem,
           FIELDS(m_SelectObject, m_RemoveBtnObject, m_GrayScaleGroup, m_ChangeAnimationItem),
           HANDLERS(OnClickSelectSlot), IN(OnClickSelectSlot, m_LockObject, m_ActiveObject),
           IN(m_LockObject, m_LockNumberText, m_LockInfoText),
           IN(m_ActiveObject, m_TarnEmptyObject, m_TarnActiveObject),
           IN(m_TarnEmptyObject, m_EmptyNumberText),
           IN(m_TarnActiveObject, m_AuthorityText, m_NicknameText, m_TarnListItem,
              m_GameFormEditPlusItems),
           BIND(m_RemoveBtnObject, OnClickBtnRemove), WITH(m_LockObject, QXImage),
           SET(m_LockObject.QXImage.sprite, "IconState_Lock"), HEADING(m_LockNumberText, "Place"),
           HEADING(m_EmptyNumberText, "Free place"), SET(m_GameFormEditPlusItems, 3),
           SET(m_TarnListItem.OnClickItem, nullptr),
           SET(m_GameFormEditPlusItems.OnClickItem, nullptr), ON(m_GrayScaleGroup, self),
           ON(m_ChangeAnimationItem, self), SET(m_ChangeAnimationItem.m_PlayOnAwake, false),
           SET(m_ChangeAnimationItem.m_Animator.clips, {{"Change", 0.4}}),
           SET(self.rect, "topleft 900x180"), LABEL(m_RemoveBtnObject, Remove))

void GuildBattleTarnSlotListItem::SetData(int32_t index, Action<int32_t> selectAction,
                                          Action<int32_t> removeAction) {
  m_Index = index;
  m_SelectAction = std::move(selectAction);
  m_RemoveAction = std::move(removeAction);
}
void GuildBattleTarnSlotListItem::SetSelect(bool isSelect, bool isRemoveMode) {
  m_SelectObject->SetActive(isSelect);
  m_RemoveBtnObject->SetActive(isRemoveMode);
}

void GuildBattleTarnSlotListItem::UpdateUI(bool isModifyMode) {
  const auto& battle = *Store().guildBattleData;
  // The dictionary leads from a slot number to the uid of its owner. A number it does not hold is
  // a locked place.
  const auto owner = battle.saveTarnSlotDic.find(m_Index);
  const bool isLocked = owner == battle.saveTarnSlotDic.end();
  // Clears the marks of an earlier drawing. This has to come before ShowTarn, which may switch the
  // remove button on again.
  SetSelect(false, false);
  m_LockObject->SetActive(isLocked);
  m_ActiveObject->SetActive(!isLocked);
  m_GrayScaleGroup->SetActive(isLocked);
  if (isLocked) return ShowUnlockLevel();

  const auto slot = battle.GetTarnSlotByUidUser(owner->second);
  const bool isEmpty = slot->GetSlotStatus() == TarnSlotStatus::Empty;
  m_TarnEmptyObject->SetActive(isEmpty);
  m_TarnActiveObject->SetActive(!isEmpty);
  m_EmptyNumberText->SetText(std::to_string(m_Index));
  // A free place turns grey once placement is 1.
  if (isEmpty)
    m_GrayScaleGroup->SetActive(battle.placement == 1);
  else
    ShowTarn(*slot, isModifyMode);
}

void GuildBattleTarnSlotListItem::ShowUnlockLevel() {
  m_LockNumberText->SetText(std::to_string(m_Index));
  const auto& levels = Datatable::dtGuildUpgrade;
  // Takes the first row in table order with enough slots. If levels 1, 2 and 3 gave 3, 5 and 8
  // slots, slot 6 would name level 3. Without such a row the text stays blank.
  const auto first = std::ranges::find_if(
      levels, [this](const auto& level) { return level.second->BattleTowerSlot >= m_Index; });
  const auto tower = Datatable::dtGuildBuilding[GUILD_BUILDING::BATTLE_TOWER];
  m_LockInfoText->SetText(first != levels.end() && tower
                              ? Datatable::GetUIText(UITextEnum::COMMON_TWO_LINE_LEVEL,
                                                     tower->Name(), first->second->Level)
                              : "");
}

void GuildBattleTarnSlotListItem::ShowTarn(const TarnSlot& slot, bool isModifyMode) {
  const auto& battle = *Store().guildBattleData;
  // Until placement is 1 each Tarn is drawn as Normal. After that a beaten one is Clear, and the
  // living one whose number equals the count of living slots is the defender: with 4 alive, slot 4
  // gets Defense and the living ones below it stay Normal.
  auto mode = TarnSlotUIMode::Normal;
  if (battle.placement == 1) {
    if (slot.GetSlotStatus() == TarnSlotStatus::Defeat)
      mode = TarnSlotUIMode::Clear;
    else if (battle.GetSlotStatusCount(TarnSlotStatus::Alive) == m_Index)
      mode = TarnSlotUIMode::Defense;
  }
  m_AuthorityText->SetText(Util::GetGuildAuthorityString(slot.authority));
  m_NicknameText->SetText(slot.GetNickname());
  m_TarnListItem->SetData(slot, Store().GetMyGuildResearchSkill(), mode)->SetIndex(m_Index);
  ShowTowers(m_GameFormEditPlusItems, slot);
  m_GrayScaleGroup->SetActive(mode == TarnSlotUIMode::Clear);
  // Modify mode offers removal on each filled place. Outside it members see the button only on
  // their own slot, and only while placement is 0.
  m_RemoveBtnObject->SetActive(isModifyMode || (slot.IsMySlot() && battle.placement == 0));
}

}  // namespace Tarn
