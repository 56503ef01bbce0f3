/*
 * Fills the small items that stand for Tarns, their slots, their towers and the members who own
 * them. Visibility and greying are set in both directions on each call, so an item can be given
 * another slot without keeping traces of the last.
 */
#include "guild/GuildTarnListItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "engine/SceneData.h"
#include "pvp/GameFormEditPlusListItem.h"
#include "records/GuildBattleData.h"

namespace Tarn {

SCENE_DATA(GuildTarnListItem, FIELDS(m_NumberObject, m_GameTarnListItem),
           IN(m_NumberObject, m_NumberText), SET(self.rect, "topleft 140x170"))
SCENE_DATA(GuildBattleTarnListItem,
           FIELDS(m_GuildTarnListItem, m_EmptyObject, m_ClearObject, m_SelectObject,
                  m_GrayScaleGroup),
           ON(m_GrayScaleGroup, self), OFF(m_SelectObject), SET(self.rect, "topleft 140x170"))
SCENE_DATA(GuildTarnNumberListItem, FIELDS(m_NumberImage), IN(m_NumberImage, m_NumberText))
SCENE_DATA(GuildEnemyUserItem, FIELDS(m_LevelText, m_GuildJobText, m_NicknameText))

void ShowTowers(const std::vector<Ref<GameFormEditPlusListItem>>& places, const TarnSlot& slot) {
  // Sockets count from 1, so the first place shows tower 1. The places decide how many are drawn,
  // and a socket without a tower is given id 0 and level 0.
  for (int32_t socket = 1; const auto& place : places) {
    const auto tower = slot.tower.Get(socket++);
    place->SetData(tower ? tower->idTower : 0, tower ? tower->level : 0, false);
  }
}

void GuildTarnListItem::SetData(const TarnSlot& slot, int32_t number) {
  SetData(slot.idTarn, slot.level, number);
}
void GuildTarnListItem::SetData(int32_t idTarn, int32_t level, int32_t number) {
  m_GameTarnListItem->SetData(idTarn, level);
  // The number 0 is shown; only negative ones are hidden, and their text is set without being
  // seen.
  m_NumberObject->SetActive(number >= 0);
  m_NumberText->SetText(std::to_string(number));
}

void GuildBattleTarnListItem::SetData(const TarnSlot& slot, int32_t index) {
  const auto status = slot.GetSlotStatus();
  const bool isEmpty = status == TarnSlotStatus::Empty, isDefeat = status == TarnSlotStatus::Defeat;
  m_SelectObject->SetActive(false);
  m_EmptyObject->SetActive(isEmpty);
  m_ClearObject->SetActive(isDefeat);
  m_GuildTarnListItem->object()->SetActive(!isEmpty);
  m_GrayScaleGroup->SetActive(isDefeat);
  m_GuildTarnListItem->SetGrayScale(isDefeat);
  // An empty slot has no Tarn to draw, and its item is hidden above. A defeated one is still
  // drawn, but in grey and with the clear mark.
  if (!isEmpty) m_GuildTarnListItem->SetData(slot, index);
}

void GuildTarnNumberListItem::SetData(const std::string& idTargetGuild, int32_t slotIndex) {
  // The guild must be in the dictionary before this is called.
  const auto target = AccountDataStore::instance()->guildBattleTargetDic.at(idTargetGuild);
  // Slots count from 1. With 5 slots of which 3 are live, 1 to 3 have numbers, 4 and 5 show the
  // image without one, and 6 shows nothing.
  m_NumberImage->object()->SetActive(slotIndex <= target->totalSlotCount);
  m_NumberText->SetText(slotIndex <= target->liveSlotCount ? std::to_string(slotIndex) : "");
}

void GuildEnemyUserItem::SetData(int32_t level, int32_t authority, const std::string& nickname) {
  m_LevelText->SetText(std::to_string(level));
  m_GuildJobText->SetText(Util::GetGuildAuthorityString(authority));
  m_NicknameText->SetText(nickname);
}

}  // namespace Tarn
