#include "pvp/UIPvpRankingListPageHandler.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/DeckInfo.h"
#include "records/RankingRecords.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "ui/GlobalPopupManager.h"

namespace Tarn {

SCENE_DATA(UIPvpRankingListPageHandler,
           FIELDS(m_DynamicScroll, m_EmptyObject, m_SelectPopupParent, m_TextSelectedWeek,
                  m_RankingListItemPrefab, m_WeekSelectPopupPrefab,
                  m_TargetUserDeckInfoPopupPrefab),
           HANDLERS(OnClickBtnSelectPeriod), UNDER(OnClickBtnSelectPeriod, m_TextSelectedWeek))

void UIPvpRankingListPageHandler::InitData() {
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
  Clear();
  const bool isThisWeek = m_SelectedWeek == Select_Week_Type::ThisWeek;
  const auto store = AccountDataStore::instance();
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
  if (!row)
    row = m_DynamicScroll->GetReuseItem(m_RankingListItemPrefab);
  else if (row->uidUser() == ranking->uidUser)
    return row;
  row->SetData(ranking->rank, ranking)
      ->SetOnClickThisItem({this, &UIPvpRankingListPageHandler::OnClickRankingItem});
  return row;
}

// ----- another player's deck -----

void UIPvpRankingListPageHandler::StopWaiting() {
  TarnHandler::deckInfoDelegate.Remove(this,
                                       &UIPvpRankingListPageHandler::OnCompletePvpHeroDeckInfo);
}
void UIPvpRankingListPageHandler::OnDisabled() { StopWaiting(); }

void UIPvpRankingListPageHandler::OnClickRankingItem(int64_t uidUser, std::string) {
  m_uidSelectedUser = uidUser;
  StopWaiting();
  TarnHandler::deckInfoDelegate.Add(this, &UIPvpRankingListPageHandler::OnCompletePvpHeroDeckInfo);
  // Else the next deck, of whatever screen, would open here.
  TarnHandler::doPvpHeroDeckInfo(uidUser)->SetFailureAction(
      {this, [this](const std::string& error) {
         StopWaiting();
         TarnHandler::DefaultRequestFailure(error);
       }});
}
void UIPvpRankingListPageHandler::OnCompletePvpHeroDeckInfo(Rec<DeckInfo> deckInfo) {
  const auto found = std::ranges::find(m_CurrentRankingList, m_uidSelectedUser,
                                       [](const Rec<PvpHeroRanking>& row) { return row->uidUser; });
  if (found != m_CurrentRankingList.end())
    GlobalPopupManager::Inst()->ShowPopupByName(
        m_TargetUserDeckInfoPopupPrefab,
        {(*found)->nickname, std::to_string((*found)->level), deckInfo});
  StopWaiting();
}

}  // namespace Tarn
