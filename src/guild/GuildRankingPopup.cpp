/*
 * Shows the season's guilds and the rewards by place as two tabs over one scroll list. Show drops
 * the stored ranking and requests it anew, unless the season is being settled, and then opens the
 * first tab. The guilds come from AccountDataStore, the rewards from a data table.
 */
#include "guild/GuildRankingPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "engine/SceneData.h"
#include "guild/GuildPageTypes.h"
#include "guild/GuildRefresh.h"
#include "guild/ShowLongList.h"
#include "records/GuildBattleLogData.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildRankingPopup,
           FIELDS(m_NowRankingTitleText, m_TabButtonGroup, m_RankingScrollRect, m_EmptyObject,
                  m_GuildBattleRankingListItemPrefab, m_WorldBossRewardListItemPrefab),
           TABS(m_TabButtonGroup, COMMON_RANKING, BATTLE_TOWER_RANKING_AFTER_REWARD),
           HANDLERS(OnClickBtnClose), LABEL(self, BATTLE_TOWER_RANKING_POPUP_TITLE),
           LABEL(OnClickBtnClose, COMMON_CLOSE))

static GuildBattleRankingData& Ranking() {
  return *AccountDataStore::instance()->guildBattleRankingData;
}
static bool IsSettling() { return Datatable::GetGBCalculateSeasonID() > 0; }

void GuildRankingPopup::Show(const Args& values) {
  Super::Show(values);
  m_NowRankingTitleText->SetText("");
  // The rows go before the data, because their callback refers to the stored ranking and would
  // find nothing at its index.
  m_RankingScrollRect->Clear();
  Ranking().guildBattleRanking.clear();
  const Action<> show = Bound(this, [this] {
    ShowPopup();
    CompleteShowAnimation();
  });
  if (IsSettling()) {
    Say(UITextEnum::BATTLE_TOWER_CALCULATE_TIME);
    // Nothing is requested during settlement, so the first tab stays empty, while the rewards can
    // still be read.
    return show();
  }
  ShowAfter(TarnHandler::doGuildBattleRanking(), show);
}
void GuildRankingPopup::ShowPopup() {
  m_NowRankingTitleText->SetText(Datatable::GetUIText(IsSettling() || Ranking().isComplete()
                                                          ? UITextEnum::BATTLE_RANKING_NOW_REWARD
                                                          : UITextEnum::BATTLE_RANKING_NOW_BATTLE));
  // The handler has to be set before tab 0 is touched, since the list is filled only through it.
  m_TabButtonGroup->Init({this, &GuildRankingPopup::OnClickTabButton})->OnTouchTabButton(0);
}

void GuildRankingPopup::UpdateScroll(int32_t tabIndex) {
  if (tabIndex == GuildRankingPopupRankingType::nowBattle) {
    const auto& guilds = Ranking().guildBattleRanking;
    ShowLongList(
        m_RankingScrollRect, m_EmptyObject, guilds.size(), m_GuildBattleRankingListItemPrefab,
        [&guilds, isComplete = Ranking().isComplete()](GuildBattleRankingListItem& row, size_t i) {
          // The place is the index plus 1, so the stored list must already be in order; nothing
          // sorts it here.
          row.SetData(static_cast<int32_t>(i) + 1, isComplete, *guilds.at(i));
        });
    // Finds the own guild by name to scroll to it; the guild in first place gives offset 0.
    const auto own = std::ranges::find(guilds, AccountDataStore::instance()->guildData->name,
                                       &TarnGuildBattleRankingListData::gName);
    return m_RankingScrollRect->SetContentOffset(static_cast<int32_t>(own - guilds.begin()), false,
                                                 false, 1);
  }
  // By place; what all others get comes last.
  std::vector<Row<Datatable::GBRanking>> places;
  for (const auto& [place, row] : Datatable::dtGBRanking) places.push_back(row);
  // False sorts before true, so negative places go last: 3, -1, 1 becomes 1, 3, -1.
  std::ranges::stable_sort(
      places, {}, [](const auto& row) { return std::pair(row->Ranking < 0, row->Ranking); });
  const auto count = static_cast<int32_t>(places.size());
  ShowLongList(m_RankingScrollRect, m_EmptyObject, places.size(), m_WorldBossRewardListItemPrefab,
               [places, count](WorldBossRewardListItem& row, size_t i) {
                 row.SetData(static_cast<int32_t>(i), count, places.at(i));
               });
}

}  // namespace Tarn
