/*
 * Lists what each grade of race battle reward brings, with one pooled item for a grade. The list
 * counts the grades up from 1, and each item reads its own table row.
 */
#include "pvp/RaceRewardsPreviewItem.h"

#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/RaceBattleTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RaceRewardPreviewItem, FIELDS(m_BoxImage, m_PointText, m_GoldText, m_BoxSpriteSet),
           SET(self.rect, "topleft 200x120"), HEADING(m_GoldText, ITEM_TYPE_GOLD))
SCENE_DATA(RaceRewardsPreviewItem, FIELDS(m_RaceRewardItemPrefab), WITH(self, RowLayout))

void RaceRewardPreviewItem::SetData(int32_t grade) {
  const auto row = Datatable::dtRaceBattleReward[grade];
  // Grade 1 takes sprite 940 and grade 2 takes 941, so the box sprites must be numbered in the
  // order of the grades.
  m_BoxImage->SetSprite(m_BoxSpriteSet->GetSprite(To<SpriteType>(939 + grade)));
  m_GoldText->SetText("+" + Util::ConvertToPriceMark(row->Gold));
  m_PointText->SetText(
      row->Max < 0
          ? Datatable::GetUIText(UITextEnum::BATTLE_RACE_POINT_MIN, row->Min)
          : Datatable::GetUIText(UITextEnum::BATTLE_RACE_POINT_MINMAX, row->Min, row->Max));
}

void RaceRewardsPreviewItem::SetData() {
  // Without this a second call would list every grade twice.
  Clear();
  // Ends at the first missing grade, so a gap would hide all later ones.
  for (int32_t grade = 1; Datatable::dtRaceBattleReward[grade]; ++grade) {
    m_RewardItemList.push_back(GameObjectPool::Pop(m_RaceRewardItemPrefab, object()));
    m_RewardItemList.back()->SetData(grade);
  }
}
void RaceRewardsPreviewItem::Clear() {
  for (const auto& item : std::exchange(m_RewardItemList, {})) GameObjectPool::Push(item->object());
}

}  // namespace Tarn
