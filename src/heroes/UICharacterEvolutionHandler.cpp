/*
 * A hero is raised one star by using up a core, and this page prepares, shows and sends that step.
 * Init sets the hero up: it gathers the usable cores, picks one, fills the stats before and after,
 * and shows the normal view. The other view is a picker for the core; m_CoreListObject being
 * active is what tells the two apart. m_IdSelectCore is shared by the slot, the list and the
 * request, with 0 for no core. After a success the result popup gets an action that runs Init
 * again.
 */
#include "heroes/UICharacterEvolutionHandler.h"

#include <tuple>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/GrowthLookup.h"
#include "data/items/CoreLookup.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "heroes/HeroListItem.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "social/ChatManager.h"
#include "ui/BackButtonManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/Offer.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UICharacterEvolutionHandler,
           FIELDS(m_SelectedObject, m_AfterMaxEvoObject, m_StatInfoItem, m_CoreListObject,
                  m_RightCoreInfoPopupPrefab, m_EvolutionResultPopupPrefab),
           IN(m_SelectedObject, m_BeforeHeroItem, m_AfterNoneMaxEvoObject, m_CoreSlotItem,
              m_MaterialCoreListItem, m_CostButtonLinker, SetSelectCoreUI),
           IN(m_AfterNoneMaxEvoObject, m_AfterHeroItem),
           IN(m_CoreListObject, m_CoreList, OnClickCloseMaterialCoreItem), OFF(m_CoreListObject),
           BIND(m_CostButtonLinker, OnClickEvolution), LABEL(m_CostButtonLinker, COMMON_EVOLUTION),
           LABEL(m_CoreSlotItem.m_SlotButton, CORE_MATERIAL),
           LABEL(SetSelectCoreUI, CORE_SELECT_CORE),
           HEADING(m_MaterialCoreListItem, "Needs a core of"),
           WITH(m_MaterialCoreListItem, UITextSetter),
           SET(m_MaterialCoreListItem.UITextSetter.textParams, {"Core"}),
           HEADING(m_AfterNoneMaxEvoObject, "→"),
           LABEL(m_AfterMaxEvoObject, CORE_HERO_EVOLUTION_MAX_MSG),
           LABEL(m_CoreList.m_EmptyObject, ITEM_NOT_HAVE_MATERIAL_ITEM),
           LABEL(OnClickCloseMaterialCoreItem, COMMON_CLOSE),
           EXPLAINED_AS(m_CostButtonLinker,
                        "With a core of his own, a hero gets another star: all his stats rise."),
           PAYS(m_CostButtonLinker))

using Datatable::GetUIText;

static GlobalPopupManager& Popups() { return *GlobalPopupManager::Inst(); }

void UICharacterEvolutionHandler::OnCreated() {
  m_CoreSlotItem->SetButtonMarker(Constant::Marker_Hero_Evolution_CoreSelect)
      ->SetOnClickSlot({this, &UICharacterEvolutionHandler::OnClickSlotItem})
      ->SetOnLongClickSlot({this, &UICharacterEvolutionHandler::OnLongClickSlotItem})
      ->SetOnClickCancelButton({this, &UICharacterEvolutionHandler::OnClickSlotCanelButton})
      ->SetCancelButtonActive(false);
  m_CoreList->onClickItem.Add(this, &UICharacterEvolutionHandler::OnClickThisCoreItem);
  m_CoreList->onLongClickItem.Add(this, &UICharacterEvolutionHandler::OnLongClickThisCoreItem);
  Store().core->inventory.updateDelegate.Add(this, &UICharacterEvolutionHandler::UpdateCoreData);
}
void UICharacterEvolutionHandler::OnEnabled() {
  Store().updateBuffEventDelegate.Add(this, &UICharacterEvolutionHandler::SetNormalUI);
}
void UICharacterEvolutionHandler::OnDisabled() {
  // The store is asked for through its instance and checked, because it may already be gone when
  // the page is disabled.
  if (auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &UICharacterEvolutionHandler::SetNormalUI);
  // Leaving with the picker open goes back to the normal view, which also takes the picker's
  // callback off the back key.
  if (m_CoreListObject->active()) SetNormalUI();
}

// ----- the hero and its material -----

void UICharacterEvolutionHandler::SetData(const Ref<HeroListItem>& item) {
  Init(item->GetHeroData(), true);
}
void UICharacterEvolutionHandler::UpdateData() {
  // An id of 0 means that no hero has been set yet, so there is nothing to refresh.
  if (m_IdHero != 0) SetNormalUI();
}

void UICharacterEvolutionHandler::Init(const Rec<TarnHeroData>& hero, bool isShowMaxMsg) {
  // A popup about a core may belong to the previous state of the page, so it goes first.
  HideCoreInfoPopup();
  m_IdHero = hero->idHero;
  m_IsLockedHero = hero->isLocked;
  m_IsMaxEvo = hero->isMaxEvo();
  if (m_IsMaxEvo && isShowMaxMsg) Say(UITextEnum::CORE_HERO_EVOLUTION_MAX_MSG);
  // The candidates are about to change, so the picker has to fill its list again when it next
  // opens.
  m_IsInitList = false;
  m_MaterialCoreListItem->SetData(hero);
  m_MaterialCoreListItem->SetOnClickItem({this, &UICharacterEvolutionHandler::OnClickTempCoreItem})
      ->SetOnLongClickItem({this, &UICharacterEvolutionHandler::OnClickTempCoreItem});
  // The choice has to be made before SetNormalUI, which puts m_IdSelectCore in the slot and in the
  // offer.
  ChooseMaterial();
  SetStatInfo();
  SetNormalUI();
  m_AfterNoneMaxEvoObject->SetActive(!m_IsMaxEvo);
  m_AfterMaxEvoObject->SetActive(m_IsMaxEvo);
  m_SelectedObject->SetActive(!m_IsMaxEvo);
}

// All cores that pass the check become candidates for the picker, but the automatic choice is
// narrower: it skips locked and equipped ones and takes the one with the lowest enchant, then the
// lowest rank.
void UICharacterEvolutionHandler::ChooseMaterial() {
  m_SelectEnableCores.clear();
  Rec<TarnCoreData> best;
  for (const auto& [id, core] : Store().core->inventory) {
    if (!core->GetIsEnableSelect(CoreListType::HeroEvolutionMaterial, true, m_IdHero)) continue;
    m_SelectEnableCores.push_back(core);
    if (core->isLock() || core->isEquip()) continue;
    // Enchant decides before rank: enchant 0 with rank 5 goes before enchant 1 with rank 1. When
    // both are equal, the core found first stays.
    if (!best || std::tie(core->enchant, core->rank) < std::tie(best->enchant, best->rank))
      best = core;
  }
  // With no free core the choice is 0, even if locked or equipped ones are among the candidates.
  m_IdSelectCore = best ? best->idCore : 0;
}

void UICharacterEvolutionHandler::SetStatInfo() {
  const auto hero = Store().GetHeroData(m_IdHero);
  m_BeforeHeroItem->SetHeroData(hero);
  // The same record serves both pictures; the star to show is passed separately, one above the
  // present one.
  m_AfterHeroItem->SetHeroData(hero, hero->evo + 1);
  // Both cells drop their rank, role, limit break and level, which leaves the comparison to the
  // stars.
  for (const auto& item : {m_BeforeHeroItem, m_AfterHeroItem})
    item->SetRankObjectActive(false)
        ->SetRoleObjectActive(false)
        ->SetLimitBreakObjectActive(false)
        ->SetLevelStringEmpty();
  m_StatCalculator.SetData(hero, {.coreInventory = &Store().core->inventory,
                                  .researchSkills = &Store().researchSkill,
                                  .idCostume = hero->GetEquipCostumeID()});
  const auto texts = m_StatCalculator.GetHeroEvoStatTexts(true, 1);
  // The last argument marks that many rows at the end as new, so the texts must have the stats of
  // the next star last.
  m_StatInfoItem->SetData(texts.statNames, texts.beforeValues, texts.afterValues,
                          Datatable::GetEvoStatCount(m_IdHero, hero->evo + 1));
}

// ----- the two views -----

void UICharacterEvolutionHandler::ShowViews(bool isPicker) {
  m_CoreListObject->SetActive(isPicker);
  // A hero at the maximum keeps this part hidden in both views.
  m_SelectedObject->SetActive(!isPicker && !m_IsMaxEvo);
  m_StatInfoItem->object()->SetActive(!isPicker);
  // The hint about the needed core appears only in the normal view while no core is chosen.
  m_MaterialCoreListItem->object()->SetActive(!isPicker && m_IdSelectCore == 0);
  m_CostButtonLinker->object()->SetActive(!isPicker);
}

void UICharacterEvolutionHandler::SetNormalUI() {
  // This has to be asked before ShowViews switches the list off. The callback is removed only if
  // the picker was open, so a refresh of the normal view leaves the back key alone.
  if (m_CoreListObject->active())
    if (const auto back = BackButtonManager::Inst()) back->SetBackButtonCB({});
  ShowViews(false);
  // The slot is filled first and its coreData is read back. Without a core the offer text is
  // empty.
  const auto core = m_CoreSlotItem->SetSlotData(m_IdSelectCore, true)->coreData;
  SetOffer(*m_CostButtonLinker, core ? ZU::Util::StringFormat(Translate("Evolve and use up {0}"),
                                                              Datatable::GetCoreTitle(*core))
                                     : "");
}

void UICharacterEvolutionHandler::SetSelectCoreUI() {
  if (m_CoreListObject->active() || m_IsMaxEvo) return;
  // The back key closes only the picker while it is open, by way of SetNormalUI.
  if (const auto back = BackButtonManager::Inst())
    back->SetBackButtonCB({this, &UICharacterEvolutionHandler::SetNormalUI});
  ShowViews(true);
  // The list is filled at the first opening after Init. Later openings keep it, with the selection
  // that SelectCore has kept up to date.
  if (std::exchange(m_IsInitList, true)) return;
  m_CoreList->SetIdSelect(m_IdSelectCore);
  m_CoreList->Init(m_SelectEnableCores, CoreListType::HeroEvolutionMaterial, m_IdHero,
                   Constant::MarKer_HeroEvolutionMaterialCoreIndex);
  m_CoreList->SetListEditObjectActive(false);
}

// ----- the slot -----

void UICharacterEvolutionHandler::OnClickSlotItem(Ref<CoreSlotItem>) {
  // A hero the player doesn't have is reported before the maximum is looked at. Only a hero that
  // passes both checks leads on to the core panel.
  if (m_IsLockedHero)
    AccountHooks::ShowMessage(GetUIText(UITextEnum::COMMON_NOT_HAVE_HERO,
                                        GetUIText(UITextEnum::CORE_HERO_EVOLUTION_PAGE_TITLE)));
  else if (m_IsMaxEvo)
    Say(UITextEnum::CORE_HERO_EVOLUTION_MAX_MSG);
  else
    PanelManager::inst()->PushPanel(PanelType::Core);
}
void UICharacterEvolutionHandler::OnClickSlotCanelButton() {
  // The choice is emptied first, so that the refreshed slot and offer show no core.
  SelectCore(0);
  SetNormalUI();
}
void UICharacterEvolutionHandler::OnLongClickSlotItem(Ref<CoreSlotItem> slot) {
  if (slot->coreData)
    ShowCoreInfoPopup({.idCore = slot->coreData->idCore, .isEnableLockButton = false});
}

// ----- the list of cores -----

void UICharacterEvolutionHandler::SelectCore(int32_t idCore) {
  // The old cell is looked up by the old id, so this must come before the id changes. There may be
  // no such cell, for instance when the choice was 0.
  if (const auto old = m_CoreList->GetCoreListItemById(m_IdSelectCore)) old->Unselect();
  m_IdSelectCore = idCore;
  m_CoreList->SetIdSelect(idCore);
}
void UICharacterEvolutionHandler::OnClickThisCoreItem(Ref<CoreList> list, Ref<CoreListItem> item) {
  // A cell that refuses the click changes neither the choice nor the view.
  if (!item->CheckEnableClick()) return;
  SelectCore(item->Core()->idCore);
  // SelectCore has unmarked the old cell and set the id; the clicked cell is marked after that.
  // SetNormalUI then closes the picker with the new core in the slot.
  list->SetSelectItemState(item);
  SetNormalUI();
}

void UICharacterEvolutionHandler::OnLongClickThisCoreItem(Ref<CoreList>, Ref<CoreListItem> item) {
  const CoreInfoOptions options{.idCore = item->Core()->idCore};
  // While the popup is open, another long press changes the core it shows and doesn't open a
  // second one.
  if (m_LeftCoreInfoPopup) return m_LeftCoreInfoPopup->MoveCoreUpdate(options);
  // The list stays still for as long as the popup is open; the hide action below lets it scroll
  // again.
  m_CoreList->SetEnableScroll(false);
  m_LeftCoreInfoPopup = ShowCoreInfoPopup(options);
  m_LeftCoreInfoPopup
      ->SetOnClickMoveButton({this, &UICharacterEvolutionHandler::OnClickMoveCoreButton})
      ->SetHidePopupAction(Bound(this, [this] {
        // Clearing the reference matters as much as the scrolling: a long press would otherwise go
        // on updating the hidden popup.
        m_CoreList->SetEnableScroll(true);
        m_LeftCoreInfoPopup = {};
      }));
}
void UICharacterEvolutionHandler::OnClickMoveCoreButton(bool isNext) {
  // There may be no core to move to, and the popup may be closed by now; in both cases nothing
  // changes.
  if (const auto core = m_CoreList->GetMoveCore(isNext); core && m_LeftCoreInfoPopup)
    m_LeftCoreInfoPopup->MoveCoreUpdate({.idCore = core->idCore});
}
Ref<CoreInfoPopup> UICharacterEvolutionHandler::ShowCoreInfoPopup(const CoreInfoOptions& options) {
  // When the popup reports a change, Init runs with the hero's current record, so the candidates
  // and the choice are worked out again. The message about the maximum is left out, as the player
  // didn't just pick this hero.
  return Popups()
      .ShowPopup(m_RightCoreInfoPopupPrefab, {options})
      ->SetOnChangeEvoElement(
          Bound(this, [this](int32_t) { Init(Store().GetHeroData(m_IdHero), false); }));
}
void UICharacterEvolutionHandler::HideCoreInfoPopup() {
  // The manager is checked here, unlike in Popups(), which takes it for granted.
  if (const auto popups = GlobalPopupManager::Inst()) popups->HidePopup(m_RightCoreInfoPopupPrefab);
}
void UICharacterEvolutionHandler::UpdateCoreData(int32_t key, Rec<TarnCoreData> data) {
  // The chosen core can be locked in the popup that tells about it.
  if (key == m_IdSelectCore && data && data->isLock()) {
    // A locked core can't stay chosen. No other one is picked in its place, so the slot is left
    // empty. With the picker open the normal view isn't refreshed, because SetNormalUI would close
    // the picker under the player's hands.
    SelectCore(0);
    if (!m_CoreListObject->active()) SetNormalUI();
  }
  // Cells are redrawn only while the list can be seen, and the changed core needn't have a cell in
  // it.
  if (!m_CoreListObject->ActiveInScene()) return;
  if (const auto cell = m_CoreList->GetCoreListItemById(key)) cell->UpdateUI();
}

// ----- evolving -----

void UICharacterEvolutionHandler::OnClickEvolution() {
  if (!m_CostButtonLinker->IsCheckBuffEvent()) return;
  const std::string title = GetUIText(UITextEnum::CORE_HERO_EVOLUTION_PAGE_TITLE);
  // The missing hero is reported before the missing core, since choosing a core wouldn't help
  // then.
  if (m_IsLockedHero)
    return AccountHooks::ShowMessage(GetUIText(UITextEnum::COMMON_NOT_HAVE_HERO, title));
  if (m_IdSelectCore == 0)
    return AccountHooks::ShowMessage(
        GetUIText(UITextEnum::CORE_SELECT_MATERIAL_CORE_FORMAT_MSG, title));
  // The page changes nothing itself at this point; OnEvolved runs only when the request succeeds.
  TarnHandler::doEvoHero(m_IdHero, m_IdSelectCore)
      ->SetSuccessAction({this, &UICharacterEvolutionHandler::OnEvolved});
}

void UICharacterEvolutionHandler::OnEvolved() {
  // The record is fetched again, and its evo decides whether the news goes to the chat for all: it
  // does from AllChatHeroEvo upwards.
  const auto hero = Store().GetHeroData(m_IdHero);
  if (hero->evo >= Datatable::settingData->AllChatHeroEvo)
    ChatManager::Inst()->SendMessageChat(CHAT_TYPE::ALL,
                                         GetUIText(UITextEnum::CHAT_EVO_SUCCESS_MSG,
                                                   Store().user->nickname, hero->name(), hero->evo),
                                         ChatMsgType::HeroEvo);
  // Init isn't called directly here but goes to the popup as an action. That way m_StatInfoItem
  // still holds the values before and after this step when the popup receives it; an Init
  // beforehand would have replaced them with those of the next star.
  Popups().ShowPopup(m_EvolutionResultPopupPrefab,
                     {EvolutionResultPopupType::Hero, hero, m_StatInfoItem,
                      Action<>(this, [this, hero] { Init(hero, false); })});
}

}  // namespace Tarn
