/*
 * Draws the card of a stage battle, and the health gauge beside a subdue card. SetData first
 * brings the card into a neutral state; SetStageData then fills it for stages other than race
 * battles. SetClear switches between the open and the cleared look, called from the data or
 * shortly after the release animation begins. That look also decides whether GetStarWorldPositions
 * finds any stars.
 */
#include "explore/ExplorationStageCardItem.h"

#include "data/GameLabels.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnEPData.h"
#include "shell/AssetBundleManager.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// ----- ExplorationStageCardItem -----

SCENE_DATA(ExplorationStageCardItem,
           FIELDS(m_backgroundImage, m_faceImage, m_frameImage, m_headerIconImage, m_levelText,
                  m_gradeText, feverStarGroup, m_titleText, m_itemSlotItemList, m_clearImage),
           IN(feverStarGroup, feverStarGroupImageList), WITH(feverStarGroup, QXGrayScaleGroup),
           SET(feverStarGroupImageList.sprite, "Icon_FeverStar_Small"), SET(m_itemSlotItemList, 6),
           LABEL(m_clearImage, "Beaten"))

void ExplorationStageCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  // The card is emptied first, so that nothing of an earlier event point stays when SetStageData
  // is skipped.
  SetClear(false);
  m_headerIconImage->object()->SetActive(false);
  m_titleText->SetText("");
  m_gradeText->SetText("");
  ShowRewards(m_itemSlotItemList, {});
  if (m_epData->IsStage() && m_epData->category != EP_CATEGORY::RACE_BATTLE) SetStageData();
}

void ExplorationStageCardItem::SetStageData() {
  const auto& ep = *m_epData;
  const bool isSubdue = ep.category == EP_CATEGORY::STAGE_SUBDUE;
  m_faceImage->SetSprite(AssetBundleManager::GetFaceSprite(ep.faceImage()));
  SetCaption(*m_faceImage, ep.nickname());
  // Subdue cards keep the frame they came with; the background follows the grade for them too.
  if (!isSubdue) m_frameImage->SetSprite(CardSprite(SpriteType::RankFrame_Default, ep.grade()));
  m_backgroundImage->SetSprite(CardSprite(SpriteType::RankBackground_Default, ep.grade()));
  Util::SetCommonLevel(*m_levelText, ep.enemyLevel(), -1);

  ShowIfLost(m_titleText);

  // Stars are won anew each day in the daily dungeons.
  const bool isWon = ep.stageStar() > 0 && !ep.IsDailyDungeonArea();
  // Stars take the place of the level and the boss icon. A boss with 2 stars shows just the stars,
  // but in a daily dungeon it still shows icon and level.
  m_headerIconImage->object()->SetActive(ep.isBoss() && !isWon);
  m_headerIconImage->SetSprite(CardSprite(BossIcon()));
  m_levelText->object()->SetActive(!isWon);
  feverStarGroup->SetActive(isWon);
  ShowGrade(m_gradeText);
  // A cleared card keeps the empty reward slots that SetData left.
  if (ep.clear)
    SetClear(true);
  else
    ShowRewards(m_itemSlotItemList, ep.rewardsByCard());
}

void ExplorationStageCardItem::SetClear(bool isClear) {
  for (auto& image : {m_faceImage, m_frameImage, m_backgroundImage, m_headerIconImage})
    QXExtensions::SetGrayScale(image, isClear);
  feverStarGroup->Get<QXGrayScaleGroup>()->SetActive(isClear);
  m_clearImage->object()->SetActive(isClear);
  m_gradeText->object()->SetActive(!isClear);
}

void ExplorationStageCardItem::PlayReleaseAnimation() {
  PunchCard();
  // For this tenth of a second the stars can still be located; the sweep before a search starts
  // their flight right after this call.
  DelayedCall(0.1, Bound(this, [this] { SetClear(true); })).SetTarget(object());
}

std::vector<Vector3> ExplorationStageCardItem::GetStarWorldPositions() const {
  std::vector<Vector3> positions;
  if (m_clearImage->object()->ActiveInScene() || !feverStarGroup->ActiveInScene()) return positions;
  for (auto& star : feverStarGroupImageList) positions.push_back(star->object()->position());
  return positions;
}

// ----- SubdueExplorationCardBehaviour -----

SCENE_DATA(SubdueExplorationCardBehaviour, FIELDS(stageCardBehaviour, hpGauge),
           ON(stageCardBehaviour, self))

void SubdueExplorationCardBehaviour::SetCard(const Rec<TarnEPData>& eventPoint) {
  hpGauge->object()->SetActive(!eventPoint->clear);
  ShowHealth(hpGauge, *eventPoint);
}
void SubdueExplorationCardBehaviour::ShowHealth(const Ref<QXGauge>& gauge, const TarnEPData& ep) {
  // A maximum of 0 gives a full gauge instead of a division by zero.
  gauge->SetFillAmount(
      ep.maxHp == 0 ? 1
                    : ZU::Util::Ratio(static_cast<double>(ep.hp), static_cast<double>(ep.maxHp)));
}

}  // namespace Tarn
