/*
 * Fills the result popup for a beaten stage from a search ID and a stage ID, taking the enemy's
 * looks from the stage table and the stars and rewards from the account store. Show passes both
 * IDs to ShowPopup, which first puts the header icon and the stars in their off state and then
 * lets SetStage turn on what applies. That order matters because SetStage lights stars but doesn't
 * darken them. The rewards and the sound follow even if the stage has no row.
 */
#include "quests/TargetClearPopup.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/world/AreaLookup.h"
#include "data/world/StageLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "shell/AssetBundleManager.h"
#include "shell/SoundManager.h"
#include "shop/UIRewardListHandler.h"
#include "ui/QXEffectItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(TargetClearPopup,
           FIELDS(m_BackgroundImage, m_FaceImage, m_FrameImage, m_HeaderIconImage, m_LevelText,
                  m_StarImages, m_RewardListHandler, m_ExplorationCardSpriteSet),
           KIND(m_ShowAnimationItem, QXAnimationItem),
           SET(m_ShowAnimationItem.m_Animator.clips, {{"Show", 0.3}}),
           HANDLERS(OnClickDefaultHideAction), LABEL(self, LOBBY_MAIN_TARGETCLEAR),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE), SET(m_IsPauseEventAction, true))

// Ready when the show effect is over.
void TargetClearPopup::Show(const Args& values) {
  Super::Show(values);
  // Both IDs are needed; with fewer values the popup opens without being filled.
  if (values.size() > 1) ShowPopup(values[0].As<int32_t>(), values[1].As<int32_t>());
}
void TargetClearPopup::ShowPopup(int32_t idSearch, int32_t idStage) {
  m_HeaderIconImage->object()->SetActive(false);
  for (auto& star : m_StarImages)
    star->SetSprite(m_ExplorationCardSpriteSet->GetSprite(SpriteType::Icon_FeverStar_Disable));
  if (Datatable::dtStageData.contains(idStage))
    SetStage(idSearch, idStage);
  else
    LogError(ZU::Util::LogFormat("Not found Stage Data", idStage));
  m_RewardListHandler->SetRewards(Store().GetRewardDatas(), true);
  SoundManager::PlayEffect(SoundEffect::TargetClear, 0.9f);
}

void TargetClearPopup::SetStage(int32_t idSearch, int32_t idStage) {
  const auto stage = Datatable::dtStageData[idStage];
  // Picks a sprite by its distance from a base entry: grade 2 takes the one two places after
  // RankFrame_Default. The order of SpriteType therefore has to follow the grades.
  const auto sprite = [&](SpriteType type, int32_t offset) {
    return m_ExplorationCardSpriteSet->GetSprite(static_cast<SpriteType>(ToInt(type) + offset));
  };
  m_FaceImage->SetSprite(
      AssetBundleManager::GetFaceSprite(DatatableExtensions::EnemyFaceImage(stage)));
  SetCaption(*m_FaceImage, DatatableExtensions::EnemyName(stage));
  m_FrameImage->SetSprite(sprite(SpriteType::RankFrame_Default, stage->Grade));
  m_BackgroundImage->SetSprite(sprite(SpriteType::RankBackground_Default, stage->Grade));
  m_HeaderIconImage->object()->SetActive(stage->Type == EP_CATEGORY::STAGE_BOSS);
  Util::SetCommonLevel(
      *m_LevelText, DatatableExtensions::EnemyLevel(stage, Datatable::GetAreaDifficulty(idSearch)),
      35);
  const int32_t stars = Store().GetStageStar(idSearch, idStage);
  // Stops at the smaller of the two counts. With three images and two stars, images 0 and 1 light
  // up and image 2 stays disabled.
  for (size_t i = 0; i < m_StarImages.size() && static_cast<int32_t>(i) < stars; ++i)
    m_StarImages[i]->SetSprite(sprite(SpriteType::Icon_FeverStar_Small, 0));
}

}  // namespace Tarn
