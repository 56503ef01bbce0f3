/*
 * Fills the cards of opponents on the board and decides whether a touch on them may go through.
 * Each SetData hands the data to the base class, then reads it back from m_epData and sets the
 * look for beaten and unbeaten alike, so an item can be filled again. Where a card has a click
 * check, it looks first at whether its fight is open now. If not, it shows a popup and returns
 * true, which blocks the click; otherwise the base class decides.
 */
#include "explore/ExplorationOpponentCards.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "engine/SceneData.h"
#include "records/PvpSeasonInfo.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LookupBehaviours.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The result is true every time, so a check can return this call directly and no click is blocked
// without a word.
static bool Refuse(const DialogText& why) {
  SystemPopupManager::Inst()->ShowOneButtonPopup(why);
  return true;
}
// Uses the text for a server error code, though the server was not asked: the player reads the
// same words either way.
static bool RefuseByServer(const char* code) { return Refuse(Datatable::GetServerErrorText(code)); }

// ----- ExplorationPVPCardItem -----

SCENE_DATA(ExplorationPVPCardItem,
           FIELDS(m_backgroundImage, m_frameImage, m_headerIconImage, m_KindText, m_titleText,
                  m_levelText, m_pvpGradeItem, successiveWinsGobject, m_clearImage),
           IN(successiveWinsGobject, m_SuccessiveWinsText),
           WITH(successiveWinsGobject, QXGrayScaleGroup),
           SET(m_SuccessiveWinsText.valueText.enabled, false),  // the same again, as an outline
           HEADING(m_SuccessiveWinsText, "Wins in a row"), LABEL(m_clearImage, "Beaten"),
           EXPLAINED_AS(self, "What another player defends. Beat it for points or rewards."))

void ExplorationPVPCardItem::SetData(Rec<TarnEPData> epData) {
  // This comes first because it moves epData away; from here on only m_epData may be read.
  Super::SetData(std::move(epData));
  const auto& ep = *m_epData;
  for (auto& image : {m_frameImage, m_backgroundImage, m_headerIconImage})
    QXExtensions::SetGrayScale(image, ep.clear);
  successiveWinsGobject->Get<QXGrayScaleGroup>()->SetActive(ep.clear);
  m_clearImage->object()->SetActive(ep.clear);
  m_pvpGradeItem->SetGrayScale(ep.clear);
  // A grade needs both the right category and a pvp record. Without the record the item is hidden,
  // so it can't show the grade of an earlier card.
  m_pvpGradeItem->object()->SetActive(ep.category == EP_CATEGORY::PVP_HERO_BATTLE && ep.pvp);
  // Whose town it is tells only a closer look.
  m_KindText->SetText(ep.category == EP_CATEGORY::PVP_BASE_BATTLE
                          ? Translate("Another player's town")
                          : Datatable::GetUIText(UITextEnum::CONTENT_TYPE_PVP));
  m_titleText->SetText(ep.nickname());
  // Emptied first, since neither branch below writes a level when its record is missing.
  m_levelText->SetText("");
  if (ep.category == EP_CATEGORY::PVP_HERO_BATTLE) {
    m_backgroundImage->SetSprite(CardSprite(SpriteType::CardBackground_PVP));
    if (ep.pvp) {
      Util::SetCommonLevel(*m_levelText, ep.pvp->level, -1);
      m_pvpGradeItem->SetData(ep.pvp->grade, -1);
    }
  } else if (ep.category == EP_CATEGORY::PVP_BASE_BATTLE) {
    m_backgroundImage->SetSprite(CardSprite(SpriteType::CardBackground_Base));
    if (ep.baseRaid) Util::SetCommonLevel(*m_levelText, ep.baseRaid->level, -1);
  }
  // The row of wins is the player's own and not part of the card's data, so it is read from the
  // store. At 0 the badge is hidden; at 3 it shows "3".
  const int32_t wins = Store().user->pvpHeroSuccessiveWinCount;
  successiveWinsGobject->SetActive(wins > 0);
  m_SuccessiveWinsText->SetText(std::to_string(wins));
}

// A town is refused when its raid can no longer be joined, a hero battle while the season is being
// checked. A town without a raid record is not refused here and goes on to the base class.
bool ExplorationPVPCardItem::IsBlockClickItem() {
  const auto& raid = m_epData->baseRaid;
  if (m_epData->category == EP_CATEGORY::PVP_BASE_BATTLE && raid && !raid->isAbleJoin())
    return Refuse(UITextEnum::BASE_RAID_TIME_OVER);
  if (m_epData->category == EP_CATEGORY::PVP_HERO_BATTLE &&
      Store().pvpSeasonInfo->IsOnPvpCheckingTime())
    return RefuseByServer("28000");
  return Super::IsBlockClickItem();
}

// ----- ExplorationRaceCardItem -----

SCENE_DATA(ExplorationRaceCardItem,
           FIELDS(m_backgroundImage, m_frameImage, m_headerIconImage, allyRaceIconImage,
                  m_clearImage),
           WITH(allyRaceIconImage, RaceSpriteBehaviour),
           SET(allyRaceIconImage.RaceSpriteBehaviour.raceIconSpirtesSetPrefab, "RaceIcons"),
           LABEL(m_backgroundImage, RaceBattle), LABEL(m_clearImage, "Beaten"),
           EXPLAINED_AS(self, "Foes come one after the other, for points."))

void ExplorationRaceCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  const auto& ep = *m_epData;
  // The category is part of the test because the grey is set before the early return: data of
  // another category leaves the card in colour and without its mark.
  const bool isClear = ep.clear && ep.category == EP_CATEGORY::RACE_BATTLE;
  for (auto& image : {m_frameImage, m_backgroundImage, m_headerIconImage, allyRaceIconImage})
    QXExtensions::SetGrayScale(image, isClear);
  m_clearImage->object()->SetActive(isClear);
  if (ep.category != EP_CATEGORY::RACE_BATTLE) return;
  // The same value picks both background and header, so they match. The ally's icon goes by
  // AllyRace() instead, and its sprite comes from the RaceSpriteBehaviour that the scene data puts
  // on the image's own object.
  m_backgroundImage->SetSprite(CardSprite(SpriteType::CardBackground_Race0, ep.value));
  m_headerIconImage->SetSprite(CardSprite(SpriteType::IconRace_0, ep.value));
  allyRaceIconImage->SetSprite(
      allyRaceIconImage->object()->Get<RaceSpriteBehaviour>()->GetSprite(ep.AllyRace()));
}

// ----- ExplorationWorldBossCardItem -----

SCENE_DATA(ExplorationWorldBossCardItem, FIELDS(m_BetaObject, m_ClearObject, m_GrayScaleGroup),
           ON(m_GrayScaleGroup, self), LABEL(self, LOBBY_MAIN_EP_WORLDBOSS),
           LABEL(m_ClearObject, "Beaten"), LABEL(m_BetaObject, COMMON_BETA),
           EXPLAINED_AS(self, "Everybody fights this boss. Rewards go by the damage you do."))

void ExplorationWorldBossCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  // Unlike the race card, this one returns before it touches the marks, so data of another
  // category keeps the last look.
  if (!m_epData->isWorldBoss()) return;
  m_ClearObject->SetActive(m_epData->clear);
  m_GrayScaleGroup->SetActive(m_epData->clear);
  m_BetaObject->SetActive(Datatable::isWorldBossBetaSeason());
}

// Either lack is enough to refuse: no boss data on the card, or no season running. The data is
// tested first, and both get the same message.
bool ExplorationWorldBossCardItem::IsBlockClickItem() {
  if (m_epData->isWorldBoss() &&
      (!m_epData->worldBossData() || !Store().worldBossSeasonInfo->isOnSeason()))
    return RefuseByServer("36003");
  return Super::IsBlockClickItem();
}

// ----- ExplorationGuildTargetCardItem -----

SCENE_DATA(ExplorationGuildTargetCardItem,
           FIELDS(m_GuildNameText, m_GuildLevelText, m_BetaSeasonObject, m_ClearObject,
                  m_GrayScaleGroup),
           ON(m_GrayScaleGroup, self), LABEL(self, LOBBY_MAIN_GUILD_TARGET),
           HEADING(m_GuildLevelText, COMMON_LV), LABEL(m_ClearObject, "Your guild knows"),
           LABEL(m_BetaSeasonObject, COMMON_BETA),
           EXPLAINED_AS(self, "Tell your guild of it, and all of you can fight it."))

void ExplorationGuildTargetCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  if (m_epData->category != EP_CATEGORY::GUILD_TARGET) return;
  m_BetaSeasonObject->SetActive(Datatable::isGBBetaSeason());
  // Here clear means that the guild has been told, not that the target is beaten, as the label of
  // the mark says.
  m_ClearObject->SetActive(m_epData->clear);
  m_GrayScaleGroup->SetActive(m_epData->clear);
  m_GuildNameText->SetText(m_epData->name);
  // Only the number, because the scene data gives this text its heading.
  m_GuildLevelText->SetText(std::to_string(m_epData->level));
}

bool ExplorationGuildTargetCardItem::IsBlockClickItem() {
  if (m_epData->category == EP_CATEGORY::GUILD_TARGET) {
    // Membership comes before the season, so a player without a guild is told about that first,
    // even when no season is on. A season below 0 means none; season 0 passes.
    if (!Store().IsOnGuildMembership()) return Refuse(UITextEnum::GUILD_NON_SIGNUP_MESSAGE);
    if (Datatable::GetCurrentGBSeason() < 0) return RefuseByServer("33050");
  }
  return Super::IsBlockClickItem();
}

}  // namespace Tarn
