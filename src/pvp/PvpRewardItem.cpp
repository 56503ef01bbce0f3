/*
 * Fills a reward row for a group of ranks, for reaching a grade or for a day in a grade. Each of
 * the public Set methods clears the row first, directly or through ShowGrade, then shows a crown
 * or a badge and adds the rewards from the table. Clearing has to come before AddReward, as it
 * sets the slot counter back to 0.
 */
#include "pvp/PvpRewardItem.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/PvpTables.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "records/TarnUserData.h"

namespace Tarn {

SCENE_DATA(PvpRewardItem,
           FIELDS(m_PvpGradeItem, m_ImageCrown, m_TextTitle, m_MyGradeObject, m_RewardItems,
                  m_CrownSpriteSet),
           IN(m_MyGradeObject, m_TextGrade), SET(m_RewardItems, 2))

void PvpRewardItem::Clear() {
  for (const auto& slot : m_RewardItems) slot->object()->SetActive(false);
  m_RewardCount = 0;
  m_PvpGradeItem->object()->SetActive(false);
  m_ImageCrown->object()->SetActive(false);
}
void PvpRewardItem::AddReward(int32_t idItem, int32_t count) {
  // Slots fill from the front without gaps; at() throws if there are more rewards than slots.
  const auto& slot = m_RewardItems.at(m_RewardCount++);
  slot->object()->SetActive(true);
  slot->SetItem(idItem, count);
}

void PvpRewardItem::SetRankRewardData(int32_t, int32_t idRank, int32_t minRank, int32_t maxRank,
                                      bool isMyGroup) {
  Clear();
  const auto row = Datatable::dtPvpWeeklyReward[idRank];
  m_ImageCrown->object()->SetActive(true);
  m_ImageCrown->SetSprite(m_CrownSpriteSet->GetSprite(static_cast<SpriteType>(row->MedalImage)));
  AddReward(row->RewardItemID_0, row->RewardItemVal_0);
  // A minRank below 1 takes the title without bounds, 3 and 3 the one for a single rank, and 4 and
  // 10 the one for a range.
  m_TextTitle->SetText(
      minRank < 1          ? Datatable::GetUIText(UITextEnum::PVP_SEASON_RANK3,
                                                  static_cast<int32_t>(Datatable::dtPvpWeeklyReward.size()))
      : minRank == maxRank ? Datatable::GetUIText(UITextEnum::PVP_SEASON_RANK1, minRank)
                           : Datatable::GetUIText(UITextEnum::PVP_SEASON_RANK2, minRank, maxRank));
  m_TextGrade->SetText(Datatable::GetUIText(UITextEnum::PVP_CURRENT_GRADE));
  m_MyGradeObject->SetActive(isMyGroup);
}

void PvpRewardItem::ShowGrade(int32_t grade, UITextEnum text, bool isMine) {
  Clear();
  m_PvpGradeItem->object()->SetActive(true);
  m_PvpGradeItem->SetData(grade, -1);
  // The grade has to be in the table, as its row is read straight away.
  m_TextTitle->SetText(Datatable::dtPvpGrade[grade]->Name());
  m_TextGrade->SetText(Datatable::GetUIText(text));
  m_MyGradeObject->SetActive(isMine);
}
void PvpRewardItem::SetGradeRewardData(int32_t grade) {
  // The mark goes by pvpHeroMaxGrade here, but by the present grade in SetDailyRewardData.
  ShowGrade(grade, UITextEnum::PVP_BEST_GRADE,
            grade == AccountDataStore::instance()->user->pvpHeroMaxGrade);
  const auto row = Datatable::dtPvpGrade[grade];
  // An amount of 0 takes no slot: with Cash 0 and Gold 500 the gold stands in the first one.
  if (row->Cash >= 1) AddReward(SpecialItemID::Cash, row->Cash);
  if (row->Gold > 0) AddReward(SpecialItemID::Gold, row->Gold);
}
void PvpRewardItem::SetDailyRewardData(int32_t grade) {
  ShowGrade(grade, UITextEnum::PVP_CURRENT_GRADE,
            grade == AccountDataStore::instance()->user->pvpHeroGrade());
  const auto row = Datatable::dtPvpGrade[grade];
  if (row->DailyRewardItemID_0 >= 1) AddReward(row->DailyRewardItemID_0, row->DailyRewardItemVal_0);
  if (row->DailyRewardItemID_1 > 0) AddReward(row->DailyRewardItemID_1, row->DailyRewardItemVal_1);
}

}  // namespace Tarn
