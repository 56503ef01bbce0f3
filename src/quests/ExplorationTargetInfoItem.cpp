/*
 * Shows the enemy to beat next in an area or dungeon floor, with its face, grade, level and fever
 * effects. SetData stores the ids, UpdateData picks the stage to show and whether it counts as
 * beaten, and SetStageData draws it. The stored ids are used again on a touch, to choose which
 * popup opens. Nothing here listens for changes, so SetData has to be called again when the state
 * of the area changes.
 */
#include "quests/ExplorationTargetInfoItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/StageLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "quests/TargetDetailInfoPopup.h"
#include "quests/TargetInfoAreaPopup.h"
#include "records/TarnAreaData.h"
#include "shell/AssetBundleManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ExplorationTargetInfoItem,
           FIELDS(m_AreaNameText, m_TargetTypeText, m_BackgroundImage, m_FaceImage,
                  m_RankFrameImage, m_TargetCheckIcon, m_TargetLevelText, m_FeverReadyEffect,
                  m_FeverEffect, m_RankBackgroundSpriteSet, m_TargetDetailInfoPopupPrefab,
                  m_TargetInfoAreaPopupPrefab),
           HANDLERS(OnClickTarget), LABEL(m_TargetTypeText, LOBBY_MAIN_TARGET),
           EXPLAINED_AS(OnClickTarget,
                        "What to beat next. The last target of an area is its boss."),
           UNDER(OnClickTarget, *),
           // Somebody may explain what the player has opened.
           SET(m_TargetInfoAreaPopupPrefab.m_IsPauseEventAction, false))

void ExplorationTargetInfoItem::SetData(int32_t idSearch) {
  // Both ids are kept for OnClickTarget, which gets no parameters.
  m_IDSearch = idSearch;
  m_IDDungeon = Datatable::GetIDDungeon(idSearch);
  UpdateData(m_IDSearch, m_IDDungeon);
}

// Picks the target in a fixed order: the main quest's stage if that quest is in this area, then a
// dungeon's own target, and last the area boss, shown as all cleared. A dungeon whose target is 0
// also falls through to the boss.
void ExplorationTargetInfoItem::UpdateData(int32_t idSearch, int32_t idDungeon) {
  m_AreaNameText->SetText(
      idDungeon > 0 ? Store().GetDungeonFloorName(idSearch)
                    : Datatable::GetAreaNumberName(idSearch, Datatable::IsHardArea(idSearch)));
  m_AreaNameText->SetColor(Datatable::GetAreaColor(idSearch));
  const auto play = [](const Ref<QXEffectGenerator>& effect, bool isOn) {
    if (isOn)
      effect->Play();
    else
      effect->Stop();
  };
  // Both effects are set on each update, so one left from an earlier area is stopped; at most one
  // plays, and in other fever states neither does.
  const FeverState fever = Store().GetFeverState(idSearch);
  play(m_FeverEffect, fever == FeverState::Active);
  play(m_FeverReadyEffect, fever == FeverState::Ready);

  // Without a quest the area's boss was the last target.
  if (idSearch == Store().GetMainQuestSearchID())
    SetStageData(idSearch, Store().GetMainQuestStageID(), false, false);
  else if (const int32_t target = Store().GetDungeonTarget(idSearch); idDungeon > 0 && target != 0)
    SetStageData(idSearch, target, Store().GetAreaData(idSearch)->isClearTarget(), false);
  else
    SetStageData(idSearch, Datatable::GetAreaBossStage(idSearch), true, true);
}

// The grey face and the check mark follow isClearTarget alone, so a caller that passes isAllClear
// must pass both, as UpdateData does.
void ExplorationTargetInfoItem::SetStageData(int32_t idSearch, int32_t idStage, bool isClearTarget,
                                             bool isAllClear) {
  const int32_t grade = Datatable::GetStageGrade(idStage);
  m_FaceImage->object()->SetActive(true);
  m_FaceImage->SetSprite(
      AssetBundleManager::GetFaceSprite(Datatable::GetStageEnemyFaceImage(idStage)));
  SetCaption(*m_FaceImage, Datatable::GetStageEnemyName(idStage));
  QXExtensions::SetGrayScale(m_FaceImage, isClearTarget);
  // Colours count from 0 but grades from 1, so grade 1 takes colour 0. The sprites below count
  // from the default one instead: grade 1 takes the one right after it.
  QXExtensions::SetGameColor(m_RankFrameImage, static_cast<ColorType>(grade - 1));
  m_BackgroundImage->SetColor(Color(1));
  m_BackgroundImage->SetSprite(m_RankBackgroundSpriteSet->GetSprite(
      static_cast<SpriteType>(ToInt(SpriteType::RankBackground_Default) + grade)));
  m_TargetCheckIcon->object()->SetActive(isClearTarget);
  Util::SetCommonLevel(
      *m_TargetLevelText,
      Datatable::GetStageEnemyLevel(idStage, Datatable::GetAreaDifficulty(idSearch)), -1);

  const auto cleared = [](UITextEnum what) {
    return Datatable::GetUIText(UITextEnum::LOBBY_MAIN_TARGET_CLEAR_FORMAT,
                                Datatable::GetUIText(what));
  };
  // Has to come after SetCommonLevel, which would otherwise write the level again.
  if (isAllClear) m_TargetLevelText->SetText("");
  // All clear is tested first because isClearTarget is set then too and would give the text for a
  // single target.
  m_TargetTypeText->SetText(isAllClear ? cleared(UITextEnum::LOBBY_MAIN_TARGET_ALL_CLEAR_PREFIX)
                            : isClearTarget ? cleared(UITextEnum::LOBBY_MAIN_TARGET)
                                            : Datatable::GetUIText(UITextEnum::LOBBY_MAIN_TARGET));
}

void ExplorationTargetInfoItem::OnClickTarget() {
  const auto popups = GlobalPopupManager::Inst();
  // The detail popup is for ordinary areas that have a clear flag; dungeons and areas without the
  // flag get the area popup.
  if (m_IDDungeon < 1 && Store().IsExistAreaClearFlag(m_IDSearch))
    popups->ShowPopup(m_TargetDetailInfoPopupPrefab, {m_IDSearch});
  else
    popups->ShowPopup(m_TargetInfoAreaPopupPrefab, {false});
}

}  // namespace Tarn
