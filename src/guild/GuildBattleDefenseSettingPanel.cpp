/*
 * Lets the player choose one tarn and its towers for a defense slot. Show copies the slot into
 * local ids, and all choosing changes only those; Hide sends them to the server and finishes
 * closing after the reply. The two tabs fill the same scroll list, and m_Cards holds the cards of
 * the current one. A tap on a card opens an info popup, whose select button leads to SelectTarn or
 * SelectTower. UpdateSelectedUIItemFocus then brings sockets and cards in line with the ids.
 */
#include "guild/GuildBattleDefenseSettingPanel.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "engine/SceneData.h"
#include "pvp/GameFormEditPlusListItem.h"
#include "records/GuildBattleData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The three tower sockets must cover every entry of m_IDSelectTowers, because the focus update
// looks up a socket for each.
SCENE_DATA(GuildBattleDefenseSettingPanel,
           FIELDS(m_SelectedTarnListItem, m_SelectedGameTowerListItems, m_TabButtonGroup,
                  m_ScrollRect, m_TarnListItemPrefab, m_TowerListItemPrefab,
                  m_LeftTarnAndTowerInfoPopupPrefab, m_RightTarnAndTowerInfoPopupPrefab),
           SET(m_SelectedGameTowerListItems, 3),
           TABS(m_TabButtonGroup, TARNTOWER_TARN_TITLE, TARNTOWER_TOWER_TITLE),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {140, 170}),
           SET(m_RightTarnAndTowerInfoPopupPrefab.m_IsLeft, false), HUD(BackButton),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::GUILD_DEFENSE_SETTING_TITLE),
           LABEL(m_SelectedTarnListItem.m_EmptyObject, GUILD_DEFENSE_SETTING_SELECT_TARN),
           LABEL(m_SelectedTarnListItem.OnClickItem, COMMON_CHANGE),
           LABEL(m_SelectedGameTowerListItems.OnClickItem, COMMON_CHANGE),
           LABEL(m_SelectedGameTowerListItems.m_AddObject, "No tower"))

static int32_t IDOf(const TarnTarnData& tarn) { return tarn.idTarn; }
// This pair of overloads lets Fill sort tarns and towers with the same code.
static int32_t IDOf(const TarnTowerData& tower) { return tower.idTower; }

void GuildBattleDefenseSettingPanel::OnCreated() {
  Super::OnCreated();
  m_SelectedTarnListItem
      ->SetOnClickItem({this, &GuildBattleDefenseSettingPanel::OnClickSelectedTarnSlot})
      ->SetOnLongClickItem({this, &GuildBattleDefenseSettingPanel::OnLongClickSelectedTarnItem});
  // Each socket learns its index from 0, which OnClickSelectedTowerSlot later reads back as the
  // entry to change.
  for (int32_t i = 0; const auto& socket : m_SelectedGameTowerListItems)
    socket->SetIndex(i++)
        ->SetOnClickItem({this, &GuildBattleDefenseSettingPanel::OnClickSelectedTowerSlot})
        ->SetLongOnClickItem({this, &GuildBattleDefenseSettingPanel::OnLongClickSelectedTowerItem});
}

void GuildBattleDefenseSettingPanel::Show(const Args& values) {
  m_TarnSlotIndex = values.at(0).As<int32_t>();
  auto slot = Store().guildBattleData->tarnSlot.Get(m_TarnSlotIndex);
  if (!slot) slot = Rec<TarnSlot>::New();
  m_IDSelectTarn = slot->idTarn;
  // The stored slot counts its sockets from 1 and the local array from 0, so socket 1 fills entry
  // 0. An empty socket becomes 0.
  for (int32_t socket = 1; auto& idTower : m_IDSelectTowers) {
    const auto tower = slot->tower.Get(socket++);
    idTower = tower ? tower->idTower : 0;
  }
  m_SelectedTarnListItem->SetMyData(m_IDSelectTarn)->SetIndex(m_TarnSlotIndex);
  // Comes after the ids are set, since the tab's callback marks the cards by them.
  m_TabButtonGroup->Init({this, &GuildBattleDefenseSettingPanel::OnClickTabButton})
      ->OnTouchTabButton(kTarns);
  CompleteShowAnimation();
}

void GuildBattleDefenseSettingPanel::Hide(const Args&) {
  HideInfo();
  // A slot without a tarn is not sent, so towers alone are never stored.
  if (m_IDSelectTarn == 0) return CompleteHideAnimation();
  // Every outcome of the requests has to end in this action, or the panel would stay half closed.
  const Action<> close = Bound(this, [this] { CompleteHideAnimation(); });
  TarnHandler::doSetTarnInSlot(m_TarnSlotIndex, m_IDSelectTarn,
                               {m_IDSelectTowers.begin(), m_IDSelectTowers.end()})
      ->SetSuccessAction(close)
      ->SetFailureAction(Bound(this, [close](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error);
        // After a refusal the guild data is loaded again, and the panel closes whether or not that
        // succeeds.
        TarnHandler::doGetGuildData()->SetSuccessAction(close)->SetFailureAction(
            Free([close](const std::string&) { close(); }));
      }));
}

// ----- the lists -----

void GuildBattleDefenseSettingPanel::OnClickTabButton(int32_t tab) {
  // The popup steps through m_Cards by index, so it has to go before the list is replaced.
  HideInfo();
  m_ScrollRect->Clear();
  m_Cards.clear();
  m_SelectedUITowerSlotIndex = 0;
  if (tab == kTarns)
    Fill(m_TarnListItemPrefab, Store().GetAllTarnData());
  else
    Fill(m_TowerListItemPrefab, Store().GetAllTowerData());
  UpdateSelectedUIItemFocus();
}

template <class Card, class Data>
void GuildBattleDefenseSettingPanel::Fill(const Template<Card>& prefab, std::vector<Data> all) {
  // Highest level first, and within a level the highest id: level 5 with id 3, level 5 with id 2,
  // level 4 with id 9.
  std::ranges::sort(all, std::greater<>(),
                    [](const Data& data) { return std::pair(data->level, IDOf(*data)); });
  for (const auto& data : all) {
    const auto card = m_ScrollRect->GetReuseItem(prefab, [this](Ref<Card> added) {
      added->onSelectAction.Add(this, &GuildBattleDefenseSettingPanel::OnClickListItem);
    });
    card->SetGuildBattleItem(data, {this, &GuildBattleDefenseSettingPanel::OnClickListItem});
    // Kept in display order, which is the order in which the popup's arrows step.
    m_Cards.push_back(card);
  }
}

void GuildBattleDefenseSettingPanel::UpdateSelectedUIItemFocus() {
  m_SelectedTarnListItem->SetSelect(IsTarnTab());
  for (size_t i = 0; i < m_IDSelectTowers.size(); ++i)
    m_SelectedGameTowerListItems.at(i)
        ->SetData(m_IDSelectTowers[i], true)
        ->SetSelect(!IsTarnTab() && i == m_SelectedUITowerSlotIndex);
  // A tower card is marked when its id is in any socket, not just the one being edited; a tarn
  // card only when it is the chosen one.
  for (const auto& card : m_Cards) {
    const int32_t id = card->GetID();
    card->Selected(IsTarnTab() ? id == m_IDSelectTarn
                               : std::ranges::count(m_IDSelectTowers, id) > 0);
  }
}

// ----- the slot -----

void GuildBattleDefenseSettingPanel::OnClickSelectedTarnSlot(Ref<GuildFormEditTarnListItem>) {
  m_TabButtonGroup->OnTouchTabButton(kTarns);
}
void GuildBattleDefenseSettingPanel::OnClickSelectedTowerSlot(Ref<GameFormEditPlusListItem> item) {
  m_TabButtonGroup->OnTouchTabButton(kTowers);
  // Set after the tab switch, because OnClickTabButton puts the index back to 0. The focus
  // therefore has to be updated once more.
  m_SelectedUITowerSlotIndex = static_cast<size_t>(item->slotIndex);
  UpdateSelectedUIItemFocus();
}
void GuildBattleDefenseSettingPanel::OnLongClickSelectedTarnItem(
    Ref<GuildFormEditTarnListItem> item) {
  ShowInfo(true, item->idTarn);
}
void GuildBattleDefenseSettingPanel::OnLongClickSelectedTowerItem(
    Ref<GameFormEditPlusListItem> item) {
  ShowInfo(false, item->idTower);
}
// The same id goes in as the shown one and the current one, and without an action for moving, as
// there is no list to step through.
void GuildBattleDefenseSettingPanel::ShowInfo(bool isTarn, int32_t id) {
  GlobalPopupManager::Inst()->ShowPopup(m_RightTarnAndTowerInfoPopupPrefab,
                                        {isTarn, id, id, nullptr});
}

// ----- choosing -----

int32_t GuildBattleDefenseSettingPanel::TargetID() const {
  // The id that a choice would replace: the tarn, or the tower of the focused socket, with 0 for
  // none.
  return IsTarnTab() ? m_IDSelectTarn : m_IDSelectTowers.at(m_SelectedUITowerSlotIndex);
}
void GuildBattleDefenseSettingPanel::OnClickListItem(Ref<CharListItem> card) {
  m_ShowInfoPopupListIndex =
      static_cast<size_t>(std::ranges::find(m_Cards, card) - m_Cards.begin());
  m_LeftTarnAndTowerInfoPopup = GlobalPopupManager::Inst()->ShowPopup(
      m_LeftTarnAndTowerInfoPopupPrefab,
      {IsTarnTab(), card->GetID(), TargetID(),
       Action<bool>{this, &GuildBattleDefenseSettingPanel::OnClickMoveButton}});
  m_LeftTarnAndTowerInfoPopup->SetOnClickSelectButton(
      {this, &GuildBattleDefenseSettingPanel::OnClickSelectButton});
}
void GuildBattleDefenseSettingPanel::OnClickMoveButton(bool isLeft) {
  const size_t count = m_Cards.size();
  // The index is unsigned, so a step to the left adds count - 1 instead of subtracting. With five
  // cards, left from 0 gives 4 and right from 4 gives 0.
  m_ShowInfoPopupListIndex = (m_ShowInfoPopupListIndex + (isLeft ? count - 1 : 1)) % count;
  m_LeftTarnAndTowerInfoPopup->UpdatePopupData(m_Cards.at(m_ShowInfoPopupListIndex)->GetID(),
                                               TargetID());
}
void GuildBattleDefenseSettingPanel::HideInfo() {
  // The member is emptied before the popup is hidden, so a nested call finds nothing left to hide.
  const auto popup = std::exchange(m_LeftTarnAndTowerInfoPopup, {});
  if (popup && popup->isShow() && !popup->isHiding()) popup->HideNoArgument();
}

void GuildBattleDefenseSettingPanel::OnClickSelectButton(bool isTarn, int32_t id) {
  // Choosing what is already in place changes nothing and leaves the popup open.
  if (id == TargetID()) return;
  if (isTarn)
    SelectTarn(id);
  else
    SelectTower(id);
}
void GuildBattleDefenseSettingPanel::SelectTarn(int32_t idTarn) {
  // A broken tarn is not accepted, and the former choice stays.
  if (Store().IsBrokenTarn(idTarn)) return;
  m_IDSelectTarn = idTarn;
  m_SelectedTarnListItem->SetMyData(idTarn);
  // Leads on to the towers. The tab's callback also closes the popup and focuses the first socket.
  m_TabButtonGroup->OnTouchTabButton(kTowers);
}
void GuildBattleDefenseSettingPanel::SelectTower(int32_t idTower) {
  if (m_IDSelectTarn == 0) {
    Say(UITextEnum::GUILD_DEFENSE_SETTING_SELECT_TARN);
  } else {
    // Clearing the old place first keeps a tower from standing in two sockets. With 7, 0, 4 and
    // the second socket focused, choosing 4 gives 7, 0, 0 and then 7, 4, 0.
    std::ranges::replace(m_IDSelectTowers, idTower, 0);  // it moves
    m_IDSelectTowers.at(m_SelectedUITowerSlotIndex) = idTower;
  }
  // Focus moves on so that several towers can be chosen in a row; after the last socket it returns
  // to the first.
  m_SelectedUITowerSlotIndex = (m_SelectedUITowerSlotIndex + 1) % m_IDSelectTowers.size();
  HideInfo();
  UpdateSelectedUIItemFocus();
}

}  // namespace Tarn
