/*
 * Shows how far a hostile guild's defence has fallen and who has to be beaten next. SetData picks
 * between three views, which exclude each other: empty, cleared and active. The active one gets
 * the line of slots and, through ShowDefender, the next opponent with towers and strength. All
 * details come from the account's target guild data, which must have been received beforehand.
 */
#include "guild/GuildEnemyInfoSubPage.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "pvp/GameFormEditPlusListItem.h"
#include "records/GuildBattleData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildEnemyInfoSubPage,
           FIELDS(m_EmptyObject, m_ClearObject, m_ActiveObject, m_GuildBattleTarnListItemPrefab,
                  m_GuildDefenseLogPopupPrefab),
           IN(m_EmptyObject, m_EmptyText),
           IN(m_ActiveObject, m_ScrollRect, m_GuildEnemyUserItem, m_TarnListItem,
              m_GameFormEditPlusItems, m_CombatValueText, m_DefenseCountTotalText,
              OnClickBtnHistory),
           LABEL(m_ClearObject, BATTLE_TOWER_DEFENSE_CLEAR), SET(m_GameFormEditPlusItems, 3),
           SET(m_TarnListItem.OnClickItem, nullptr),
           SET(m_GameFormEditPlusItems.OnClickItem, nullptr),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {140, 170}), OFF(m_ClearObject, m_ActiveObject),
           LABEL(OnClickBtnHistory, "Earlier attacks"), HEADING(m_GuildEnemyUserItem, "You attack"))

using Datatable::GetUIText;

void GuildEnemyInfoSubPage::SetEmptyMode(const std::string& text) {
  m_ScrollRect->Clear();
  m_EmptyObject->SetActive(true);
  m_ActiveObject->SetActive(false);
  m_ClearObject->SetActive(false);
  m_EmptyText->SetText(text);
}

void GuildEnemyInfoSubPage::SetData(const std::string& idGuild, bool isDefeat) {
  const auto& target = *AccountDataStore::instance()->targetGuildBattleData;
  m_IdSelectedGuild = idGuild;
  // The stored details belong to a single guild. For another id only isDefeat can still lead to
  // the cleared view; otherwise the page stays empty.
  const bool isKnown = target.gid == idGuild;
  const bool isCleared = isDefeat || (isKnown && target.brokenState > 0);
  // Slots count from 1, and the number still alive is also the place of the next defender: with 3
  // alive out of 5, slot 3 is up. The lower bound keeps the index at 1 when none is left.
  const int32_t defender = std::max(target.GetSlotStatusCount(TarnSlotStatus::Alive), 1);
  const auto slot = isKnown ? target.tarnSlot.Get(defender) : Rec<TarnSlot>();
  if (idGuild.empty() || (!isCleared && !slot))
    return SetEmptyMode(GetUIText(UITextEnum::BATTLE_TOWER_NO_TARN_SELECT));
  m_EmptyObject->SetActive(false);
  m_ClearObject->SetActive(isCleared);
  m_ActiveObject->SetActive(!isCleared);
  m_ScrollRect->Clear();
  if (isCleared) return;
  // Absent slots are skipped without renumbering, so slot 4 is still shown as 4 if slot 3 is
  // missing.
  for (int32_t i = 1; i <= std::ssize(target.tarnSlot); ++i)
    if (const auto shown = target.tarnSlot.Get(i))
      m_ScrollRect->GetReuseItem(m_GuildBattleTarnListItemPrefab)->SetData(*shown, i);
  ShowDefender(defender, *slot);
  m_DefenseCountTotalText->SetText(
      GetUIText(UITextEnum::BATTLE_TOWER_DEFENSE_TOTAL_COUNT, target.defense));
}

void GuildEnemyInfoSubPage::ShowDefender(int32_t index, const TarnSlot& slot) {
  const auto& research = AccountDataStore::instance()->targetGuildBattleData->guildResearchSkill;
  m_TarnListItem->SetData(slot, research, TarnSlotUIMode::Defense)->SetIndex(index);
  ShowTowers(m_GameFormEditPlusItems, slot);
  m_GuildEnemyUserItem->SetData(slot.level, slot.authority, slot.GetNickname());
  // Calculated here again because the item shows no info text in Defense mode. The slot's own
  // research and that of its guild both count.
  m_StatCalculator.SetData(slot, &slot.researchSkill, &research);
  m_StatCalculator.CalculateStat();
  m_CombatValueText->SetText(GuildFormEditTarnListItem::GetInfoText(m_StatCalculator));
}

void GuildEnemyInfoSubPage::OnClickBtnHistory() {
  // The popup is opened only once the log has arrived, as it gets nothing but the guild's id.
  TarnHandler::doGetGuildBattleDefenseLog(m_IdSelectedGuild)->SetSuccessAction(Bound(this, [this] {
    GlobalPopupManager::Inst()->ShowPopup(m_GuildDefenseLogPopupPrefab, {m_IdSelectedGuild});
  }));
}

}  // namespace Tarn
