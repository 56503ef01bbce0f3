/*
 * Switches between two views of the season in the account store: the running one with its boss,
 * countdown and damage, or the wait for the next one. SetEmpty gives a neutral state until SetData
 * picks a view. Each view hands the caller's action to its own countdown, whose end is how the
 * panel learns that the season has moved on.
 */
#include "pvp/WorldBossSeasonInfoItem.h"

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/WorldBossTables.h"
#include "data/world/AreaLookup.h"
#include "data/world/StageLookup.h"
#include "data/world/StageTables.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(WorldBossSeasonInfoItem, FIELDS(m_NowSeasonObject, m_NextSeasonObject),
           IN(m_NowSeasonObject, m_WolrdBossImage, m_BossNameText, m_AppearenceAreaText,
              m_SeasonLeftTimeTextLinker, m_TotalPointText, m_BestPointText),
           IN(m_NextSeasonObject, m_NextSeasonTextObject),
           IN(m_NextSeasonTextObject, m_NextSeasonTitleText, m_NextSeasonTimeTextLinker),
           HEADING(m_TotalPointText, WORLD_BOSS_TOTAL_POINT),
           HEADING(m_BestPointText, WORLD_BOSS_BEST_POINT))

void WorldBossSeasonInfoItem::SetEmpty() {
  m_NowSeasonObject->SetActive(false);
  // The text object lies inside m_NextSeasonObject, so this leaves that view on without its words.
  // ShowNextSeason turns them on again.
  m_NextSeasonTextObject->SetActive(false);
  m_NextSeasonObject->SetActive(true);
}

void WorldBossSeasonInfoItem::SetData(Row<Datatable::WorldBoss> worldBoss,
                                      Action<> onChangeSeasonState) {
  const bool isOver = Store().worldBossSeasonInfo->isOverBoardPostDate();
  // Both actions are dropped before a view is chosen, so a countdown left from the other view
  // can't report a change.
  m_SeasonLeftTimeTextLinker->timeEndAction = {};
  m_NextSeasonTimeTextLinker->timeEndAction = {};
  m_NowSeasonObject->SetActive(!isOver);
  m_NextSeasonObject->SetActive(isOver);
  if (isOver)
    ShowNextSeason(onChangeSeasonState);
  else
    ShowSeason(worldBoss, onChangeSeasonState);
}

void WorldBossSeasonInfoItem::ShowNextSeason(const Action<>& onChangeSeasonState) {
  // 0 means that no next season is known, which picks the other title below.
  const int64_t start = Store().worldBossSeasonInfo->startDateNext;
  m_NextSeasonTextObject->SetActive(true);
  m_NextSeasonTitleText->SetText(
      Datatable::GetUIText(start ? UITextEnum::WORLD_BOSS_NEXT_SEASON_START_REMAIN_TIME
                                 : UITextEnum::WORLD_BOSS_NO_NEXT_SEASON_INFO));
  // Stays blank if the start is 0 or already past, as the method then returns without a countdown.
  m_NextSeasonTimeTextLinker->SetText("");
  // The server may still tell of the old season: asking again and again wouldn't help.
  if (start <= TarnHandler::serverTime()) return;
  // Clears the panel's isAlreadyUpdate; while that is set, OnChangeSeasonState would ignore the
  // end of this countdown. SetChangeUpdateFlag must have been called before.
  m_ChangeAlreadyUpdateFlag(false);
  m_NextSeasonTimeTextLinker->SetTextFormat(
      Datatable::GetUIText(UITextEnum::COMMON_FORMAT_TIME_LEFT_0));
  m_NextSeasonTimeTextLinker->timeEndAction = onChangeSeasonState;
  m_NextSeasonTimeTextLinker->SetServerEndTime(start);
}

void WorldBossSeasonInfoItem::ShowSeason(Row<Datatable::WorldBoss> worldBoss,
                                         const Action<>& onChangeSeasonState) {
  const auto& season = *Store().worldBossSeasonInfo;
  const auto stage = Datatable::dtStageData[worldBoss->WorldBossStageID];
  // Without a stage the old picture stays, while the name is emptied. The boss row itself must be
  // valid, as it is read unchecked.
  if (stage) m_WolrdBossImage->AsyncLoadTexture(DatatableExtensions::EnemyWorldBossImage(stage));
  m_BossNameText->SetText(stage ? DatatableExtensions::EnemyName(stage) : "");

  // Text and end time are chosen as a pair. The countdown runs to endDate by default, to the end
  // of the calculation during that time, and to boardPostDate if the season is past its end and
  // not being calculated.
  UITextEnum format = UITextEnum::WORLD_BOSS_SEASON_REMAIN_TIME_FORMAT;
  int64_t end = season.endDate;
  if (season.isOnCalcTime()) {
    format = UITextEnum::WORLD_BOSS_CALC_REMAIN_TIME_FORMAT;
    end = season.seasonCalcEndDate();
  } else if (season.isOverEndDate()) {
    format = UITextEnum::WORLD_BOSS_RESET_REMAIN_TIME_FORMAT;
    end = season.boardPostDate;
  }
  m_SeasonLeftTimeTextLinker->timeEndAction = onChangeSeasonState;
  m_SeasonLeftTimeTextLinker->SetTextFormat(Datatable::GetUIText(format));
  m_SeasonLeftTimeTextLinker->SetServerEndTime(end);

  // An id of 0 adds no line, so the text has two lines, one or none.
  std::string areas;
  for (const int32_t idSearch : {Datatable::settingData->WorldBossEnableSearchID_Normal,
                                 Datatable::settingData->WorldBossEnableSearchID_Hard})
    if (idSearch)
      areas += Datatable::GetUIText(UITextEnum::WORLD_BOSS_APPEARENCE_AREA_FORMAT,
                                    Datatable::GetAreaNumberName(idSearch, true)) +
               "\n";
  m_AppearenceAreaText->SetText(areas);

  const auto damage = [](int64_t value) {
    // Zero and below show a dash: 0 gives "-", 1500 gives "1,500".
    return value > 0 ? ZU::Util::StringFormat("{0:N0}", value) : "-";
  };
  m_TotalPointText->SetText(damage(Store().user->worldBossTotalDamage));
  m_BestPointText->SetText(damage(Store().user->worldBossMaxDamage));
}

}  // namespace Tarn
