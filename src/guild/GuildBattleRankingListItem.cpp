/*
 * Fills one row of the guild ranking. Place, guild and master are written in both cases, then
 * SetData shows one of two blocks: the running figures from SetBattleData, or the final ones with
 * the rewards from SetRewardData. The hidden block keeps its old texts, so the two helpers belong
 * behind the switch in SetData.
 */
#include "guild/GuildBattleRankingListItem.h"

#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildBattleTables.h"
#include "data/types/GuildTypes.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/GuildBattleLogData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The reward objects, item slots and value texts are lists of two that SetRewardData walks with
// one index. Their sizes must stay equal to its number of rewards.
SCENE_DATA(GuildBattleRankingListItem,
           FIELDS(m_RankingText, guildInfoItem, guildMasterItem, m_NowObject, m_AfterObject),
           IN(m_NowObject, m_NowGuildCoinText, m_NowAttackCountText, m_NowDefenseCountText,
              m_NowGuildMemeberCountText),
           IN(m_AfterObject, m_AfterGuildCoinText, m_AfterGuildMemberCountText,
              m_AfterMVPGuildMemberNameText, m_RewardObjects),
           IN(m_RewardObjects, m_RewardItemSlotItems, m_RewardValueTexts), SET(m_RewardObjects, 2),
           SET(m_RewardItemSlotItems, 2), SET(m_RewardValueTexts, 2),
           HEADING(m_RankingText, BATTLE_TOWER_RANK_UNIT),
           HEADING(m_NowAttackCountText, BATTLE_TOWER_LOG_TAB_ATTACK),
           HEADING(m_NowDefenseCountText, BATTLE_TOWER_LOG_TAB_DEFENSE),
           HEADING(m_AfterMVPGuildMemberNameText, "Best fighter"))

static std::string Counted(UITextEnum format, int32_t count) {
  // The number gets its size tag before it goes into the translated format, so the words around it
  // keep their own size. A count of 12500 goes in as "<size=35>12,500</size>".
  return Datatable::GetUIText(format, ZU::Util::StringFormat("<size=35>{0:N0}</size>", count));
}

void GuildBattleRankingListItem::SetData(int32_t ranking, bool isComplete,
                                         const TarnGuildBattleRankingListData& data) {
  m_RankingText->SetText(Util::ConvertToPriceMark(ranking));
  guildInfoItem->SetData(data.gLevel, data.gName);
  guildMasterItem->SetData(data.uLevel, data.GetMasterNickname());
  // The user in this data is the guild's master, so the authority is fixed and not read from the
  // record.
  guildMasterItem->SetGuildAuthority(ToInt(GuildAuthority::Master));
  m_NowObject->SetActive(!isComplete);
  m_AfterObject->SetActive(isComplete);
  if (isComplete)
    SetRewardData(ranking, data);
  else
    SetBattleData(data);
}

void GuildBattleRankingListItem::SetBattleData(const TarnGuildBattleRankingListData& data) {
  m_NowGuildCoinText->SetText(Counted(UITextEnum::COMMON_COIN_FORMAT, data.coin));
  m_NowAttackCountText->SetText(Counted(UITextEnum::COMMON_COUNT_FORMAT, data.attack));
  m_NowDefenseCountText->SetText(Counted(UITextEnum::COMMON_COUNT_FORMAT, data.defense));
  m_NowGuildMemeberCountText->SetText(Counted(UITextEnum::COMMON_HUMAN_COUNT_FORMAT, data.members));
}

void GuildBattleRankingListItem::SetRewardData(int32_t ranking,
                                               const TarnGuildBattleRankingListData& data) {
  m_AfterGuildCoinText->SetText(Counted(UITextEnum::COMMON_COIN_FORMAT, data.coin));
  m_AfterGuildMemberCountText->SetText(
      Counted(UITextEnum::COMMON_HUMAN_COUNT_FORMAT, data.members));
  m_AfterMVPGuildMemberNameText->SetText(data.GetMvpNickname());

  constexpr int32_t kAllOthers = -1;
  // A place without a row of its own takes the row with key -1. If the table had rows for 1 to 3,
  // place 4 would get that shared row.
  auto row = Datatable::dtGBRanking[ranking];
  if (!row) row = Datatable::dtGBRanking[kAllOthers];
  // With neither row found, both IDs become 0, which hides both rewards below.
  const std::pair<int32_t, int32_t> rewards[] = {
      {row ? row->RewardItemID_0 : 0, row ? row->RewardItemVal_0 : 0},
      {row ? row->RewardItemID_1 : 0, row ? row->RewardItemVal_1 : 0}};
  for (size_t i = 0; const auto& [idItem, count] : rewards) {
    m_RewardObjects.at(i)->SetActive(idItem != 0);
    // The item is set just for a real ID. The count is written in either case, but its text lies
    // inside the object that was hidden.
    if (idItem != 0) m_RewardItemSlotItems.at(i)->SetItem(idItem, 0);
    // The index moves on in this last statement, so whatever else uses it has to stand above.
    m_RewardValueTexts.at(i++)->SetText(Util::ConvertToPriceMark(count));
  }
}

}  // namespace Tarn
