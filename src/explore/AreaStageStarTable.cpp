/*
 * Shows won against possible stars as one row for each grade that has stars to win. The store
 * supplies two maps keyed by grade, where 0 means the bosses, and the rows come from a pool, to
 * which they return before a refill and on disabling.
 */
#include "explore/AreaStageStarTable.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "framework/SafeMath.h"

namespace Tarn {

using ZU::Util::StringFormat;

SCENE_DATA(AreaStageStarTable, FIELDS(m_ItemParent, m_AreaStageStarTableItemPrefab),
           WITH(m_ItemParent, ColumnLayout))
SCENE_DATA(AreaStageStarTableItem, FIELDS(m_TitleText, m_StageStarText, m_PercentText),
           SET(self.rect, "topleft 440x40"))

void AreaStageStarTable::SetData(int32_t idSearch) {
  ReleaseItem();
  const Stars maxStars = AccountDataStore::instance()->GetMaxStageStarByGrade(idSearch);
  const Stars stageStars = AccountDataStore::instance()->GetStageStarByGrade(idSearch);
  for (const int32_t grade : {0, 4, 3, 2, 1}) AddItem(grade, stageStars, maxStars);
}
void AreaStageStarTable::AddItem(int32_t grade, const Stars& stageStars, const Stars& maxStars) {
  const auto most = maxStars.find(grade), won = stageStars.find(grade);
  // Without stars to win there is no row, so the item's ratio gets a maxStar above zero.
  if (most == maxStars.end() || most->second <= 0) return;
  auto item = GameObjectPool::Pop(m_AreaStageStarTableItemPrefab, m_ItemParent);
  item->SetData(grade, won == stageStars.end() ? 0 : won->second, most->second);
  m_AreaStageStarTableItemList.push_back(item);
}
void AreaStageStarTable::ReleaseItem() {
  for (auto& item : std::exchange(m_AreaStageStarTableItemList, {}))
    if (item) GameObjectPool::Push(item->object());
}

void AreaStageStarTableItem::SetData(int32_t grade, int32_t stageStar, int32_t maxStar) {
  const bool isBoss = grade == 0;
  // The ids of the grade texts follow STAGE_GRADE_START, so grade 1 is the next one; the colours
  // below begin at 0 for grade 1.
  m_TitleText->SetText(Datatable::GetUIText(isBoss ? ToInt(UITextEnum::STAGE_GRADE_BOSS)
                                                   : ToInt(UITextEnum::STAGE_GRADE_START) + grade));
  m_TitleText->SetColorType(isBoss ? ColorType::Boss : To<ColorType>(grade - 1));
  m_StageStarText->SetText(StringFormat("{0} / {1}", stageStar, maxStar));
  if (stageStar == maxStar) {
    m_StageStarText->SetColorType(ColorType::FeverStar);
  } else {
    // Pooled rows may still have the colour type of a full score, which must go before plain white
    // is set.
    m_StageStarText->SetColorType(ColorType::None);
    m_StageStarText->SetColor(Color(1));
  }
  // Cut off, not rounded: 2 of 3 stars show 66%.
  m_PercentText->SetText(
      StringFormat("({0}%)", ZU::Util::Truncate(ZU::Util::Ratio(stageStar, maxStar) * 100)));
}

}  // namespace Tarn
