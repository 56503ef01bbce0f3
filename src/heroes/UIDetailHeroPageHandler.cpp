/*
 * Runs the page of one hero: nine tabs on two menu pages, a hero list beside them, and lists of
 * swap partners and cores that take the hero list's place. Open takes two hero lists from a pool,
 * Init then chooses the tab and the hero, and Close gives the lists back. A selected hero arrives
 * in OnSelectItem, where the base class fills the current sub-page before badges, costume button
 * and popups follow. Changes in the account are gathered by CheckUpdateData and shown together a
 * frame later.
 */
#include "heroes/UIDetailHeroPageHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/UICoreEquipSubPageHandler.h"
#include "data/Texts.h"
#include "data/character/CostumeLookup.h"
#include "data/types/Constant.h"
#include "framework/GameObjectPool.h"
#include "heroes/CostumeListPopup.h"
#include "heroes/UICharacterEvolutionHandler.h"
#include "heroes/UICharacterInscriptionHandler.h"
#include "heroes/UICharacterLevelUpHandler.h"
#include "heroes/UICharacterSkillHandler.h"
#include "heroes/UIHeroCostumeHandler.h"
#include "heroes/UIHeroEquipHandler.h"
#include "heroes/UIHeroEquipSwapSubPageHandler.h"
#include "heroes/UIHeroQuestHandler.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LockedContents.h"
#include "ui/QXButton.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Tab, sub-page and handler class share one index, so TABS, KIND and the count of 9 must change
// together. The badges have an order of their own: 0 and 1 belong to tabs 0 and 1, but 2 to tab 5
// and 3 to tab 2. CheckNotification finds them by that order.
SCENE_DATA(UIDetailHeroPageHandler,
           FIELDS(m_HeroNameText, heroEquipmentPage, m_QuickListParentTransform, m_HeroListPrefab,
                  m_EquipSwapHeroObject, m_CoreEquipList, m_CostumeListPopupPrefab, m_CostumeButton,
                  m_CostumeButtonCanvasGroup, m_PreviousPageBtn, m_NextPageBtn),
           // In the order of SubTabType; then the equipment swap, the cores and the levels.
           SET(m_SubPageHandlers, 9), SET(m_SubTabNotiObjs, 4),
           TABS(m_TabButtonGroup, HERO_EQUIP, HERO_SKILL, CORE_HERO_EVOLUTION_PAGE_TITLE,
                HERO_INSCRIPTION, HERO_COSTUME, HERO_MISSION, HERO_EQUIP_SWAP, LOBBY_MAIN_CORE,
                "Levels"),
           KIND(m_SubPageHandlers, UIHeroEquipHandler, UICharacterSkillHandler,
                UICharacterEvolutionHandler, UICharacterInscriptionHandler, UIHeroCostumeHandler,
                UIHeroQuestHandler, UIHeroEquipSwapSubPageHandler, UICoreEquipSubPageHandler,
                UICharacterLevelUpHandler),
           SET(m_MenuPages, 2),
           IN(m_TabButtonGroup, m_MenuPages, OnClickBtnPreviousPage, OnClickBtnNextPage),
           OFF(m_MenuPages[1]), ON(m_PreviousPageBtn, OnClickBtnPreviousPage),
           ON(m_NextPageBtn, OnClickBtnNextPage), ON(heroEquipmentPage, m_SubPageHandlers[0]),
           OFF(m_SubPageHandlers, m_SubTabNotiObjs),
           UNDER(m_TabButtonGroup.m_TabItems[0], m_SubTabNotiObjs[0]),
           UNDER(m_TabButtonGroup.m_TabItems[1], m_SubTabNotiObjs[1]),
           UNDER(m_TabButtonGroup.m_TabItems[5], m_SubTabNotiObjs[2]),
           UNDER(m_TabButtonGroup.m_TabItems[2], m_SubTabNotiObjs[3]),
           ON(m_CostumeButton, m_TabButtonGroup.m_TabItems[4]),
           ON(m_CostumeButtonCanvasGroup, m_TabButtonGroup.m_TabItems[4]),
           IN(m_EquipSwapHeroObject, m_EquipSwapHeroParentTransform), OFF(m_EquipSwapHeroObject),
           IN(m_CoreEquipList, m_CoreList), OFF(m_CoreEquipList),
           LABEL(OnClickBtnPreviousPage, "More: equipment, skills ..."),
           LABEL(OnClickBtnNextPage, "More: cores, levels ..."),
           SET(OnClickBtnNextPage.m_Markers, {Constant::Marker_Hero_MoreTabs}),
           LOCKED(m_TabButtonGroup.m_TabItems[1], SKILL_UP),
           LOCKED(m_TabButtonGroup.m_TabItems[3], INSCRIPTION),
           LOCKED(m_TabButtonGroup.m_TabItems[5], HERO_QUEST),
           LOCKED(m_TabButtonGroup.m_TabItems[7], CORE),
           LOCKED(m_TabButtonGroup.m_TabItems[8], LV_UP_BY_ETHER),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[1], "What the hero can do, and how well."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[2],
                        "With a core of his own, a hero gets another star: all his stats rise."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[3],
                        "What people in the areas write on a hero makes him stronger."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[4], "Another look, and what it is good for."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[5], "What the hero asks of you, for a reward."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[6],
                        "Two heroes of the same role swap all their equipment."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[7],
                        "What the hero carries besides his equipment."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[8], "Several levels in one go."))

// The usual tabs, then the others.
static size_t MenuPageOf(int32_t tab) {
  // Quest is tab 5, so tabs 0 to 5 are on menu page 0, and the swap, the cores and the levels,
  // tabs 6 to 8, on page 1.
  return tab <= ToInt(UIDetailHeroPageHandler::SubTabType::Quest) ? 0 : 1;
}

void UIDetailHeroPageHandler::OnCreated() {
  Super::OnCreated();
  m_HeroNameText->object()->SetAsFirstSibling();
  for (int32_t tab = 0; tab < m_TabButtonGroup->buttonCount(); ++tab) {
    const auto button = m_TabButtonGroup->GetTabButton(tab)->object();
    // Under its menu page a button is shown and hidden with the whole page, which is all that
    // UpdateMenuPage has to switch.
    button->SetParent(m_MenuPages[MenuPageOf(tab)]);
    button->Get<QXButton>()->AddMarker(Constant::Marker_Hero_Tab + tab);
  }
  // These three listeners only note what kind of data has changed. Many calls in one frame lead to
  // a single refresh.
  Store().heroes.updateDelegate.Add(Bound(
      this, [this](int32_t, const Rec<TarnHeroData>&) { CheckUpdateData(DataUpdate::Hero); }));
  Store().items.updateDelegate.Add(
      Bound(this, [this](int32_t, int32_t) { CheckUpdateData(DataUpdate::Item); }));
  Store().subQuests.updateDelegate.Add(
      Bound(this, [this](int32_t, bool) { CheckUpdateData(DataUpdate::Quest); }));
  m_CostumeButton->isCheckRunEnableFunc.Add(
      {this, &UIDetailHeroPageHandler::OnCheckCostumeBtnEnable});
  // A touch on the open tab changes nothing, but brings back the list that was closed.
  m_CostumeButton->clicked.Add(Bound(this, [this] {
    if (m_CurrentTabIndex == SubTabType::Costume &&
        !GlobalPopupManager::Inst()->GetPopup(m_CostumeListPopupPrefab))
      ShowCostumeListPopup();
  }));
  heroEquipmentPage->OnLeftPopupShowListener.Add(Bound(this, [this] { OnLeftPopup(true); }));
  heroEquipmentPage->OnLeftPopupHideListener.Add(Bound(this, [this] { OnLeftPopup(false); }));
  m_EquipSwapHeroObject->SetOnClickClose(
      {this, &UIDetailHeroPageHandler::OnClickHeroSelectCloseButton});
  m_CoreEquipList->SetOnClickClose({this, &UIDetailHeroPageHandler::CloseCoreList});
  m_CoreList->onClickItem.Add(Bound(
      this, [this](Ref<CoreList> list, Ref<CoreListItem> item) { OnClickCoreItem(list, item); }));
  m_CoreList->onLongClickItem.Add(Bound(this, [this](Ref<CoreList> list, Ref<CoreListItem> item) {
    OnLongClickCoreItem(list, item);
  }));
  // A changed core redraws its own cell and leaves the rest of the list alone; a core without a
  // cell is skipped.
  Store().core->inventory.updateDelegate.Add(
      Bound(this, [this](int32_t id, const Rec<TarnCoreData>&) {
        if (auto cell = m_CoreList->GetCoreListItemById(id)) cell->UpdateUI();
      }));
}
// A refresh that was due ends with the page.
void UIDetailHeroPageHandler::OnDisabled() { m_UpdateDataBit = {}; }

// ----- opening and closing -----

Ref<HeroList> UIDetailHeroPageHandler::MakeHeroList(const Ref<SceneObject>& parent) {
  return GameObjectPool::Pop(m_HeroListPrefab, parent);
}

void UIDetailHeroPageHandler::Open() {
  Super::Open();
  // The lists are still there if Open is called again before Close, and their listeners must not
  // be added twice.
  if (m_HeroList) return;
  m_HeroList = MakeHeroList(m_QuickListParentTransform);
  m_HeroList->onClickHeroListItem.Add(this, &UIDetailHeroPageHandler::OnTouchHero);
  m_HeroList->onClickRoleTabButton.Add(this, &UIDetailHeroPageHandler::OnClickRoleTabButton);
  // A second list, because a touch in it picks a swap partner and must not change the hero that
  // the page shows.
  m_HeroSelectList = MakeHeroList(m_EquipSwapHeroParentTransform);
  m_HeroSelectList->onClickHeroListItem.Add(this,
                                            &UIDetailHeroPageHandler::OnClickSwapTargetHeroItem);
}

// The tab may be given as a SubTabType or as a plain index, such as 7 for the cores.
static int32_t TabOf(const Arg& tab) {
  const auto* type = tab.If<UIDetailHeroPageHandler::SubTabType>();
  return type ? ToInt(*type) : tab.As<int32_t>();
}

// Takes up to two arguments, the tab and then the id of a hero; without a tab the current one
// stays. Open has to come first, because the base class calls SelectTab from its Init, and that
// uses the hero list.
void UIDetailHeroPageHandler::Init(bool /*isFade*/, const Args& args) {
  if (!args.empty()) m_CurrentTabIndex = TabOf(args[0]);
  // The tab must be set by now, since this forces it open. It also forgets the selected hero, so
  // the sub-page is reset until the list selects one.
  Super::Init();
  Store().ResetAllHeroRecommended();
  m_HeroList->object()->SetActive(true);
  HeroList::Selection selected;
  // One who isn't there any more leaves the choice to the list.
  if (args.size() > 1 && Store().GetHeroData(args[1].As<int32_t>())->GetHeroData())
    selected = {{args[1].As<int32_t>()}};
  m_HeroList->OpenHeroList(HeroSelectMode::Detail, 0, 1, selected, true);
  // The tab is open already, so the base class does nothing here. The rest of SelectTab runs once
  // more, now that the list has been opened: it refreshes the list and sets its costume mode
  // again.
  SelectTab(m_CurrentTabIndex, false);
  // Starts on the menu page that has the tab's button: page 1 for tab 7.
  m_CurrentPageIndex = MenuPageOf(m_CurrentTabIndex);
  UpdateMenuPage();
}

void UIDetailHeroPageHandler::Close() {
  if (const auto popups = GlobalPopupManager::Inst()) popups->HideAllPopup();
  // One lambda serves both lists, so it removes the touch handlers of either. The lists go back to
  // a pool, and whoever gets one next must not have its touches sent to this page.
  const auto release = [this](Ref<HeroList>& list) {
    if (!list) return;
    list->onClickHeroListItem.Remove(this, &UIDetailHeroPageHandler::OnTouchHero);
    list->onClickHeroListItem.Remove(this, &UIDetailHeroPageHandler::OnClickSwapTargetHeroItem);
    list->onClickRoleTabButton.Remove(this, &UIDetailHeroPageHandler::OnClickRoleTabButton);
    list->Close();
    // The member is emptied as the list is handed back, which is how the next Open knows that it
    // has to take new ones.
    GameObjectPool::Push(std::exchange(list, {})->object());
  };
  release(m_HeroList);
  release(m_HeroSelectList);
  m_EquipSwapHeroObject->object()->SetActive(false);
  m_CoreEquipList->object()->SetActive(false);
  // Closes the sub-pages and goes back to tab 0, where the next Init starts unless it is given a
  // tab.
  Super::Close();
}

// ----- tabs and heroes -----

void UIDetailHeroPageHandler::SelectTab(int32_t tabIndex, bool isForced) {
  // Only the base class stops early when the tab is open already. Everything else here still runs,
  // so even then popups close and the hero list takes its place again.
  GlobalPopupManager::Inst()->HideAllPopup();
  Super::SelectTab(tabIndex, isForced);
  m_HeroNameText->object()->SetActive(m_CurrentTabIndex != SubTabType::Equip);  // it has the name
  // This also brings back the hero list if the cores, the swap partners or an equipment popup had
  // hidden it.
  ShowCoreList(false);
  m_HeroList->RefreshData();
  m_EquipSwapHeroObject->object()->SetActive(false);
  const bool isCostume = m_CurrentTabIndex == SubTabType::Costume;
  m_HeroList->SetCostumeMode(isCostume);
  if (isCostume)
    ShowCostumeListPopup();
  else
    HideCostumeListPopup();
}

void UIDetailHeroPageHandler::OnClickBtnNextPage() {
  // Turns only the page of buttons. The open tab and its sub-page stay, even when their button is
  // now out of sight.
  if (m_CurrentPageIndex + 1 < m_MenuPages.size()) ++m_CurrentPageIndex;
  UpdateMenuPage();
}
void UIDetailHeroPageHandler::OnClickBtnPreviousPage() {
  if (m_CurrentPageIndex > 0) --m_CurrentPageIndex;
  UpdateMenuPage();
}
void UIDetailHeroPageHandler::UpdateMenuPage() {
  for (size_t i = 0; i < m_MenuPages.size(); ++i)
    m_MenuPages[i]->SetActive(i == m_CurrentPageIndex);
  // With two pages, page 0 has just the button for the next one and page 1 just the button back.
  m_PreviousPageBtn->SetActive(m_CurrentPageIndex > 0);
  m_NextPageBtn->SetActive(m_CurrentPageIndex + 1 < m_MenuPages.size());
}

// Unlike in the base class, item must not be null, because the name is read from it.
void UIDetailHeroPageHandler::OnSelectItem(const Ref<HeroListItem>& item) {
  if (!object()->ActiveInScene()) return;
  // Comes first because the checks below read m_SelectedItem, which is set in here.
  Super::OnSelectItem(item);
  m_HeroNameText->SetText(item->GetName());
  CheckNotification();
  CheckEnableSubTab();
  // An open costume list belongs to the hero before, so it is closed and then opened for the new
  // one. If he has no costumes, the check shows its message instead, and this has to come after
  // the closing.
  GlobalPopupManager::Inst()->HideAllPopup();
  if (m_CurrentTabIndex == SubTabType::Costume && OnCheckCostumeBtnEnable()) ShowCostumeListPopup();
}

// All roles together leave the plain title; a single role is added in brackets, smaller and in its
// own colour. Its text id is 101100 plus the number of the role, so role 2 reads text 101102.
void UIDetailHeroPageHandler::OnClickRoleTabButton(HeroList::RoleTabType type) {
  const std::string title = Datatable::GetUIText(UITextEnum::LOBBY_MAIN_HERO);
  if (const auto hud = HudManager::inst())
    hud->SetTitle(type == HeroList::RoleTabType::ALL
                      ? title
                      : ZU::Util::StringFormat("{0} <color=#D3FFFAFF><size=30>({1})</size></color>",
                                               title, Datatable::GetUIText(101100 + ToInt(type))));
}

// The equipment page needs the room of the list.
void UIDetailHeroPageHandler::OnLeftPopup(bool isShown) {
  // Before Open and after Close there is no list, and then a popup has nothing to make room for.
  if (!m_HeroList) return;
  m_HeroList->object()->SetActive(!isShown);
  // Refreshed only once it is visible again, so that it shows what has changed in the meantime.
  if (!isShown) m_HeroList->RefreshData();
}

// ----- badges -----

void UIDetailHeroPageHandler::CheckNotification() {
  // A change in the account can lead here before a hero has been selected.
  if (!m_SelectedItem) return;
  const auto& hero = m_SelectedItem->GetHeroData();
  const auto show = [this](SubTabNotiType type, bool isShown) {
    m_SubTabNotiObjs.at(static_cast<size_t>(ToInt(type)))->SetActive(isShown);
  };
  // For a locked hero the badge stays off without a search through the items.
  show(SubTabNotiType::Equip, !hero->isLocked && Store().HasHigherTierEquipableItem(hero));
  show(SubTabNotiType::Skill, hero->isSkillNotification());
  show(SubTabNotiType::Quest, hero->isQuestNotification());
  show(SubTabNotiType::Evolution, hero->isEvolutionNotification());
}

// ----- costumes -----

void UIDetailHeroPageHandler::CheckEnableSubTab() {
  // The fading to 0.4 is only a hint; it is OnCheckCostumeBtnEnable that says no.
  m_CostumeButtonCanvasGroup->SetAlpha(
      m_SelectedItem && Datatable::IsExistHeroCostumeData(m_SelectedItem->GetID()) ? 1.f : 0.4f);
}
// Serves both the button and OnSelectItem. When the answer is no, the player has been told why, so
// callers need no message of their own. Without a hero the answer is yes, and ShowCostumeListPopup
// does nothing until there is one.
bool UIDetailHeroPageHandler::OnCheckCostumeBtnEnable() {
  if (!m_SelectedItem || Datatable::IsExistHeroCostumeData(m_SelectedItem->GetID())) return true;
  AccountHooks::ShowMessage(
      Datatable::GetUIText(UITextEnum::HERO_COSTUME_NOT_EXIST, m_SelectedItem->GetName()));
  return false;
}

void UIDetailHeroPageHandler::HideCostumeListPopup() {
  if (const auto popups = GlobalPopupManager::Inst()) popups->HidePopup(m_CostumeListPopupPrefab);
}
void UIDetailHeroPageHandler::ShowCostumeListPopup() {
  // Opened at this tab, the page has no hero yet; the list selects one in a moment.
  if (!m_SelectedItem) return;
  const int32_t idHero = m_SelectedItem->GetID();
  // Closed first, so that it opens anew with the id of this hero.
  HideCostumeListPopup();
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CostumeListPopupPrefab, {idHero})
      ->SetOnClickCostumeSlot({this, &UIDetailHeroPageHandler::OnClickCostumeSlot});
  // Acts as if the player had touched a slot, so the sub-page has a costume from the start: the
  // one that the hero wears, or the default one if he isn't in the account.
  const auto owned = Store().heroes.Get(idHero);
  OnClickCostumeSlot(owned ? owned->GetEquipCostumeID() : Datatable::GetDefaultCostumeID(idHero));
}
void UIDetailHeroPageHandler::OnClickCostumeSlot(int32_t idCostume) {
  // Goes to the sub-page of the current tab, whichever that is; one that doesn't override
  // SetCostumeData ignores it.
  if (const auto page = ReachedSubPage()) page->SetCostumeData(idCostume);
}

// ----- partners for an equipment swap -----

void UIDetailHeroPageHandler::OnClickEquipSwapTargetSlot(int32_t idSrcHero, int32_t idTargetHero) {
  const auto source = Store().heroes.Get(idSrcHero);
  // Without the source hero there is no role to list partners for, so the hero list stays as it
  // is.
  if (!source) return Say(UITextEnum::COMMON_NOT_HAVE_HERO);
  m_HeroList->object()->SetActive(false);
  m_EquipSwapHeroObject->object()->SetActive(true);
  // Only heroes of the same role can swap, so the source hero's role sets both the title and the
  // list.
  const auto role = To<HeroList::RoleTabType>(source->role());
  m_EquipSwapHeroObject->SetTitle(role);
  m_HeroSelectList->OpenEquipSwapHeroList(role, HeroSelectMode::HeroEquipSwap, idSrcHero,
                                          idTargetHero);
}
// The sub-page has dropped its partner: the list is closed, and the rest is the same as for a
// touch on the close button.
void UIDetailHeroPageHandler::OnClearSwapTarget() {
  m_HeroSelectList->Close();
  OnClickHeroSelectCloseButton();
}
void UIDetailHeroPageHandler::OnClickHeroSelectCloseButton() {
  m_EquipSwapHeroObject->object()->SetActive(false);
  m_HeroList->object()->SetActive(true);
  m_HeroList->RefreshData();
  // The sub-page is told last, after the hero list is back in place.
  SetTargetSelected(false);
}

// ----- cores for the slots of the hero -----

void UIDetailHeroPageHandler::ShowCoreList(bool isShown) {
  // The two lists share one place, so one is shown exactly when the other is hidden.
  m_HeroList->object()->SetActive(!isShown);
  m_CoreEquipList->object()->SetActive(isShown);
  // The selection from the last time is dropped before the list is set up again.
  if (isShown) m_CoreList->ClearSelect()->Init(CoreListType::EquipList);
}

// ----- the account has changed -----

void UIDetailHeroPageHandler::CheckUpdateData(DataUpdate dataUpdateType) {
  // Each kind of change has a bit, and the first bit starts the routine. One hero change and three
  // item changes in a frame set two bits and start one routine. A bit left over would keep the
  // next routine from starting, which is why OnDisabled clears them too.
  if (!object()->ActiveInScene() || HasFlag(m_UpdateDataBit, dataUpdateType)) return;
  // Must be tested before the bit is added below, or the routine would never start.
  if (m_UpdateDataBit == DataUpdate{}) StartRoutine(UpdateData());
  m_UpdateDataBit |= dataUpdateType;
}
// All changes of an answer together.
Routine UIDetailHeroPageHandler::UpdateData() {
  co_await NextFrame();
  // Cleared before the refresh, so that a change made during it starts a new routine and isn't
  // lost.
  m_UpdateDataBit = {};
  CheckNotification();
  CheckEnableSubTab();
  UpdateSubPageData();
}

}  // namespace Tarn
