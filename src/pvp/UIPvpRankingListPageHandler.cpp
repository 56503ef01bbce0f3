/*
 * Shows the hero PvP ranking of this week or the last and opens a player's deck on a touch. A
 * choice in the week popup goes through Select() to UpdateData(), which takes the matching list
 * from the account store and hands its length to the scroll rect. The scroll rect then calls
 * MakeRow() with an index into that list.
 */
#include "pvp/UIPvpRankingListPageHandler.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "pvp/DeckInfoViewer.h"
#include "records/RankingRecords.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UIPvpRankingListPageHandler,
           FIELDS(m_DynamicScroll, m_EmptyObject, m_SelectPopupParent, m_RankingListItemPrefab,
                  m_WeekSelectPopupPrefab),
           WITH(self, DeckInfoViewer), HANDLERS(OnClickBtnSelectPeriod),
           IN(OnClickBtnSelectPeriod, m_TextSelectedWeek), LABEL(m_EmptyObject, PVP_NO_RANK_DATA))

void UIPvpRankingListPageHandler::InitData() {
  // Set directly and not through Select(), which would return without drawing when this week is
  // selected already.
  m_SelectedWeek = Select_Week_Type::ThisWeek;
  UpdateData();
}
void UIPvpRankingListPageHandler::Select(Select_Week_Type week) {
  if (m_SelectedWeek == week) return;
  m_SelectedWeek = week;
  UpdateData();
}
void UIPvpRankingListPageHandler::OnClickBtnSelectPeriod() {
  GlobalPopupManager::Inst()->ShowPopup(
      m_WeekSelectPopupPrefab,
      {m_SelectPopupParent, Action<>{this, &UIPvpRankingListPageHandler::OnClickBtnSelectLastWeek},
       Action<>{this, &UIPvpRankingListPageHandler::OnClickBtnSelectThisWeek}, m_SelectedWeek});
}

void UIPvpRankingListPageHandler::UpdateData() {
  // The deck viewer lets go of what it had for the old list before the rows are replaced.
  object()->Get<DeckInfoViewer>()->Forget();
  m_DynamicScroll->Clear();
  const bool isThisWeek = m_SelectedWeek == Select_Week_Type::ThisWeek;
  const auto store = AccountDataStore::instance();
  // Kept in a member because MakeRow() and OnClickRankingItem() run later. The indices they work
  // with must fit the list whose length went to InitList(), even if the store has received another
  // since.
  m_CurrentRankingList = isThisWeek ? store->pvpHeroRanking : store->pvpHeroRankingLastWeek;
  m_TextSelectedWeek->SetText(
      Datatable::GetUIText(isThisWeek ? UITextEnum::PVP_THIS_WEEK : UITextEnum::PVP_LAST_WEEK));
  const bool isEmpty = m_CurrentRankingList.empty();
  m_DynamicScroll->object()->SetActive(!isEmpty);
  m_EmptyObject->SetActive(isEmpty);
  if (!isEmpty)
    m_DynamicScroll->InitList(static_cast<int32_t>(m_CurrentRankingList.size()),
                              {this, &UIPvpRankingListPageHandler::MakeRow},
                              m_RankingListItemPrefab);
}

Ref<QXScrollRectItem> UIPvpRankingListPageHandler::MakeRow(int32_t index,
                                                           Ref<QXScrollRectItem> item) {
  const auto& ranking = m_CurrentRankingList.at(static_cast<size_t>(index));
  auto row = item.As<PvpRankingHeroListItem>();
  // Without an item to reuse, a new row is taken from the scroll rect. A row that already shows
  // this player is returned untouched, which saves filling it again. Any other row is filled with
  // the new player.
  if (!row)
    row = m_DynamicScroll->GetReuseItem(m_RankingListItemPrefab);
  else if (row->uidUser() == ranking->uidUser)
    return row;
  row->SetData(ranking->rank, ranking)
      ->SetOnClickThisItem({this, &UIPvpRankingListPageHandler::OnClickRankingItem});
  return row;
}

void UIPvpRankingListPageHandler::OnClickRankingItem(int64_t uidUser, std::string nickName) {
  // The touch brings only the id and the name, so the level is looked up in the current list. An
  // id that isn't in it sends no request.
  for (const auto& player : m_CurrentRankingList)
    if (player->uidUser == uidUser)
      return object()->Get<DeckInfoViewer>()->Show(TarnHandler::doPvpHeroDeckInfo(uidUser),
                                                   nickName, std::to_string(player->level));
}

}  // namespace Tarn
