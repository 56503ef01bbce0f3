/*
 * Switches the panel beside the opponent between two faces, rewards and battle info, for five
 * kinds of battle. Each function that takes a card goes through Prepare, which stores the card,
 * hides the objects of the former kind and opens on the reward face; then it fills the items of
 * its own kind. m_TabInfos holds the objects of both faces by kind. OnCreated fills it, except for
 * the rewards of a stage, which SetStageObjects has to bring.
 */
#include "pvp/GameFormEditTabInfoItem.h"

#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "data/world/StageTables.h"
#include "engine/SceneData.h"
#include "pvp/GameFormEditBaseRaidInfoItem.h"
#include "pvp/GameFormEditBattleInfoItem.h"
#include "pvp/GameFormEditGuildBattleInfoItem.h"
#include "pvp/RaceRewardsPreviewItem.h"
#include "pvp/WorldBossInfoItem.h"
#include "records/GuildBattleData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnTarnData.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXExtensions.h"
#include "ui/QXText.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormEditTabInfoItem,
           FIELDS(m_GameFormEditSpriteSet, m_BaseRaidInfoItem, m_RaceRewardsItem,
                  m_WorldBossInfoObject, m_GuildBattleInfoItem, m_BattleInfoItem,
                  m_ChangeModeButton),
           IN(m_WorldBossInfoObject, m_WorldBossInfoItem),
           OFF(m_BaseRaidInfoItem, m_RaceRewardsItem, m_WorldBossInfoObject, m_GuildBattleInfoItem,
               m_BattleInfoItem),
           BIND(m_ChangeModeButton, OnClickBtn_ChangeMode),
           LABEL(m_ChangeModeButton, GAMEFORMEDIT_SKILLINFO),
           EXPLAINED_AS(m_ChangeModeButton, "What the enemy can do, and what he leaves behind."))

void GameFormEditTabInfoItem::OnCreated() {
  const auto of = [this](TabType type) -> TabInfo& {
    return m_TabInfos[static_cast<size_t>(type)];
  };
  // These four kinds share a single battle info item. RaceBattle is left out and has only a reward
  // face.
  for (TabType type :
       {TabType::StageBattle, TabType::RaidBattle, TabType::WorldBossBattle, TabType::GuildBattle})
    of(type).battleInfoObjs.push_back(m_BattleInfoItem->object());
  of(TabType::RaidBattle).rewardObjs.push_back(m_BaseRaidInfoItem->object());
  of(TabType::RaceBattle).rewardObjs.push_back(m_RaceRewardsItem->object());
  of(TabType::WorldBossBattle).rewardObjs.push_back(m_WorldBossInfoObject);
  of(TabType::GuildBattle).rewardObjs.push_back(m_GuildBattleInfoItem->object());
}
void GameFormEditTabInfoItem::SetStageObjects(const Ref<SceneObject>& rewards,
                                              const Ref<SceneObject>& tip) {
  m_TabInfos[static_cast<size_t>(TabType::StageBattle)].rewardObjs.push_back(rewards);
  tipGobject = tip;
}
void GameFormEditTabInfoItem::OnDisabled() {
  m_BattleInfoItem->Release();
  m_RaceRewardsItem->Clear();
}

// ----- kinds of battles -----

void GameFormEditTabInfoItem::Prepare(Card epData, TabType tabType, bool isEmptyEnemy) {
  // Stored before InitMode, because ChangeMode reads m_EventPoint to decide on the tip. The
  // caller's card has been moved away by then, so the functions that call Prepare go on with
  // m_EventPoint.
  m_EventPoint = std::move(epData);
  PrepareTabInfoObjects(tabType);
  InitMode(isEmptyEnemy);
}

static void ShowLeader(GameFormEditBattleInfoItem& info, const TarnEPData& ep) {
  info.SetData(Datatable::GetMonsterIDChar(ep.idEnemy()), ep.enemySkillLv());
}
void GameFormEditTabInfoItem::SetStageEPData(Card epData) {
  Prepare(std::move(epData), TabType::StageBattle, false);
  ShowLeader(*m_BattleInfoItem, *m_EventPoint);
}
void GameFormEditTabInfoItem::SetWorldBossEPData(Card epData) {
  Prepare(std::move(epData), TabType::WorldBossBattle, false);
  m_WorldBossInfoItem->SetData(m_EventPoint->worldBossData());
  ShowLeader(*m_BattleInfoItem, *m_EventPoint);
}
void GameFormEditTabInfoItem::SetRaidEPData(Card epData) {
  // Read before Prepare takes the card, whose baseRaid must be set. Without a main Tarn the button
  // is disabled and the battle info is not filled.
  const auto tarn = epData->baseRaid->mainTarn();
  Prepare(std::move(epData), TabType::RaidBattle, !tarn);
  m_BaseRaidInfoItem->SetData(*m_EventPoint);
  if (tarn) m_BattleInfoItem->SetData(tarn->idCharData(), tarn->skillLevel());
}
void GameFormEditTabInfoItem::SetRaceEPData(Card epData) {
  // Passed as an empty enemy, which disables the button: this kind has no battle info to switch
  // to.
  Prepare(std::move(epData), TabType::RaceBattle, true);
  m_RaceRewardsItem->SetData();
}
void GameFormEditTabInfoItem::SetGuildBattleEPData(Card epData) {
  Prepare(std::move(epData), TabType::GuildBattle, false);
  m_GuildBattleInfoItem->SetData(*m_EventPoint);
  // The event point must have a slot here, as the battle info is filled from it without a test.
  const auto slot = m_EventPoint->tarnSlot();
  m_BattleInfoItem->SetData(slot->idCharData(), slot->skillLevel());
}

// ----- the two faces -----

void GameFormEditTabInfoItem::PrepareTabInfoObjects(TabType tabType) {
  // The old objects have to be hidden while m_TabType still names their kind. Max is one past the
  // end of m_TabInfos, where at() would throw, so the first call skips this.
  if (m_TabType != TabType::Max && m_TabType != tabType) ShowTabInfoObjects(false, false);
  m_TabType = tabType;
  // Brings the panel back after HideChangeMode.
  object()->SetActive(true);
}
void GameFormEditTabInfoItem::InitMode(bool isEmptyEnemy) {
  m_ChangeModeButton->SetEnabled(!isEmptyEnemy);
  QXExtensions::SetGrayScale(m_ChangeModeButton->image(), isEmptyEnemy);
  ChangeMode(true);
}
void GameFormEditTabInfoItem::ChangeMode(bool isShowReward) {
  m_IsShowReward = isShowReward;
  m_ChangeModeButton->image()->SetSprite(
      m_GameFormEditSpriteSet->GetSprite(isShowReward ? SpriteType::GameFormEditButton_Reward
                                                      : SpriteType::GameFormEditButton_Battle));
  // The label names the face that a press would bring, not the one shown: on the reward face it is
  // GAMEFORMEDIT_SKILLINFO.
  m_ChangeModeButton->object()->Get<QXText>()->SetText(Datatable::GetUIText(
      isShowReward ? UITextEnum::GAMEFORMEDIT_SKILLINFO : UITextEnum::COMMON_REWARD));
  ShowTabInfoObjects(isShowReward, !isShowReward);
  // tipGobject may be null, as it only comes with SetStageObjects. The tip goes with the reward
  // face, and only if the event point is a battle and has advice.
  if (tipGobject)
    tipGobject->SetActive(isShowReward && m_EventPoint && m_EventPoint->IsBattle() &&
                          m_EventPoint->GetAdvice());
}
void GameFormEditTabInfoItem::ShowTabInfoObjects(bool isShowReward, bool isShowBattleInfo) {
  const auto& info = m_TabInfos.at(static_cast<size_t>(m_TabType));
  for (const auto& o : info.rewardObjs) o->SetActive(isShowReward);
  for (const auto& o : info.battleInfoObjs) o->SetActive(isShowBattleInfo);
}

}  // namespace Tarn
