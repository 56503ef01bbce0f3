/*
 * Lets the player pick a target core and one material, shows the price and sends the request, in a
 * normal and a random mode. The ids TargetCoreId and FirstMaterialCoreId, with 0 for none, hold
 * the choice, and UpdateUI redraws everything from them. The table row for the target's next evo
 * decides which materials are offered and what the step costs. After success the quests are
 * updated, the result is shown and Reset starts the choice over in the same mode.
 */
#include "cores/UICoreEvolutionSubPage.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreInfoPopup.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/CoreSlotItem.h"
#include "cores/ValuableCores.h"
#include "data/Texts.h"
#include "data/items/CoreLookup.h"
#include "data/items/CoreTables.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "heroes/EvolutionResultPopup.h"
#include "records/TarnClientData.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "server/QuestRequests.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/Offer.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreRandomItem, FIELDS(m_EvoStarItem, m_EnchantText))
SCENE_DATA(UICoreEvolutionSubPage,
           FIELDS(m_TitleText, m_TargetSlotTitleText, m_TargetCoreSlotView, m_TargetPromptObject,
                  m_FirstMaterialCoreSlotView, m_SecondMaterialCoreSlotView, m_NormalHintObject,
                  m_RandomHintObject, m_MaterialPromptObject, m_NormalEvolutionText,
                  m_RandomEvolutionText, m_RandomCompleteObject, m_EvolveButton, m_EvolveButtonText,
                  m_CoreListItemPrefab, m_CoreRandomItemPrefab, m_EvolutionResultPopupPrefab),
           IN(m_TargetPromptObject, m_TargetSelectText),
           IN(m_MaterialPromptObject, m_MaterialSelectText), ON(m_EvolveButtonText, m_EvolveButton),
           BIND(m_EvolveButton, OnClickEvolutionButton), HANDLERS(OnClickRandomEvolutionChange),
           LABEL(m_FirstMaterialCoreSlotView.m_SlotButton, CORE_MATERIAL),
           SET(m_TargetCoreSlotView.m_SlotButton.UITextSetter.enabled, false),
           // To the other mode.
           IN(OnClickRandomEvolutionChange, m_NormalModeObject, m_RandomModeObject),
           LABEL(m_EvolveButton, COMMON_EVOLUTION), SET(m_EvolveButton.UITextSetter.enabled, false),
           LABEL(m_NormalHintObject, "for example"),
           LABEL(m_NormalModeObject, CORE_RANDOM_EVOLUTION_PAGE_TITLE),
           LABEL(m_RandomModeObject, CORE_NORMAL_EVOLUTION_PAGE_TITLE),
           EXPLAINED_AS(OnClickRandomEvolutionChange,
                        "All cores that can evolve, or only those enchanted to the full."),
           PAYS(m_EvolveButton))

using Datatable::GetUIText;
using enum CoreListItemSelectType;

// The value named rank is drawn as evo stars, and the caller passes the target's evo. The star
// item may be absent.
void CoreRandomItem::SetData(int32_t rank, bool isShowEnchant) {
  m_EnchantText->object()->SetActive(isShowEnchant);
  if (isShowEnchant) m_EnchantText->SetText(GetUIText(UITextEnum::COMMON_MAX));
  if (m_EvoStarItem) m_EvoStarItem->SetEvo(rank);
}

// ----- opening -----

void UICoreEvolutionSubPage::SetSubPageType(int32_t /*type*/) {
  m_TargetCoreSlotView
      ->SetOnLongClickSlot(
          Bound(this,
                [this](Ref<CoreSlotItem> slot) {
                  // The mode is read when the touch happens. In random mode the target can't be
                  // locked from its popup, just as a material can't.
                  ShowRightCoreInfoPopup(
                      {.idCore = slot->coreData->idCore, .isEnableLockButton = m_IsNormalEvolution})
                      ->SetOnChangeInfo({this, &UICoreEvolutionSubPage::OnChangeInfo});
                }))
      ->SetOnClickCancelButton({this, &UICoreEvolutionSubPage::UnselectTargetCore});
  m_FirstMaterialCoreSlotView
      ->SetOnLongClickSlot(Bound(this,
                                 [this](Ref<CoreSlotItem> slot) {
                                   ShowRightCoreInfoPopup({.idCore = slot->coreData->idCore,
                                                           .isEnableLockButton = false});
                                 }))
      ->SetOnClickCancelButton({this, &UICoreEvolutionSubPage::UnselectFirstMaterialCore});
  // The ids are cleared directly and not through Reset, which needs a core list; that is only
  // given later, by a touch or by SetTargetIDCore.
  TargetCoreId = FirstMaterialCoreId = 0;
  m_SecondMaterialCoreSlotView->object()->SetActive(false);
  SetMode(true);
  UpdateUI();
}
void UICoreEvolutionSubPage::SetTargetIDCore(const Ref<CoreList>& coreList, int32_t idCore) {
  TargetCoreId = idCore;
  // Must be stored before InitSelectBase, which fills the list with materials.
  m_CoreList = coreList;
  InitSelectBase();
}

// Changes only the flag, the two mode objects and the texts. The selection stays, so callers
// follow it with Reset or UpdateUI.
void UICoreEvolutionSubPage::SetMode(bool isNormalEvolution) {
  m_IsNormalEvolution = isNormalEvolution;
  m_NormalModeObject->SetActive(isNormalEvolution);
  m_RandomModeObject->SetActive(!isNormalEvolution);
  const auto say = [=](const Ref<QXText>& text, UITextEnum normal, UITextEnum random) {
    text->SetText(GetUIText(isNormalEvolution ? normal : random));
  };
  using enum UITextEnum;
  say(m_TitleText, CORE_NORMAL_EVOLUTION_PAGE_TITLE, CORE_RANDOM_EVOLUTION_PAGE_TITLE);
  say(m_TargetSelectText, CORE_EVOLUTION_BASE_SELECT_TITLE, CORE_RANDOM_EVOLUTION_BASE_SELECT_DESC);
  say(m_MaterialSelectText, CORE_NORMAL_EVOLUTION_MATERIAL_SELECT_DESC,
      CORE_RANDOM_EVOLUTION_MATERIAL_SELECT_DESC);
  say(m_EvolveButtonText, COMMON_EVOLUTION, CORE_RANDOM_EVOLUTION);
  // In random mode the target slot is titled as a material too.
  say(m_TargetSlotTitleText, CORE_TARGET, CORE_MATERIAL);
}
void UICoreEvolutionSubPage::OnClickRandomEvolutionChange() {
  // The mode has to change before Reset, which picks the kind of list by it.
  SetMode(!m_IsNormalEvolution);
  Reset();
}
void UICoreEvolutionSubPage::Reset() {
  TargetCoreId = FirstMaterialCoreId = 0;
  m_CoreList->ClearSelect()->Init(m_IsNormalEvolution ? CoreListType::CoreEvolutionBase
                                                      : CoreListType::CoreRandomEvolutionBase);
  m_SecondMaterialCoreSlotView->object()->SetActive(false);
  UpdateUI();
}

// ----- choosing -----

void UICoreEvolutionSubPage::OnClickCoreItem(const Ref<CoreList>& list,
                                             const Ref<CoreListItem>& item) {
  const auto core = item->Core();
  // A second touch on the target gives it up, and this is tested before CheckEnableClick can
  // refuse the cell.
  if (core->idCore == TargetCoreId) return UnselectTargetCore();
  if (!item->CheckEnableClick()) return;
  m_CoreList = list;
  if (m_IsSelectedBaseCore()) return SelectMaterial(item);
  // A core of the highest evo has no following row, so there is nothing that it could evolve into.
  if (!Datatable::dtCoreEvo.contains(core->evo + 1))
    return Say(UITextEnum::CORE_NOT_SELECT_REASON_8);
  TargetCoreId = core->idCore;
  InitSelectBase();
}

void UICoreEvolutionSubPage::InitSelectBase() {
  m_CoreList->SetIdSelect(TargetCoreId);
  // The row of the evo to be reached holds the demands: for a target of evo 3 it is row 4. There
  // may be no row when the target came through SetTargetIDCore, which makes no such check; the
  // list's kind is then left alone.
  const auto next = Datatable::dtCoreEvo[Store().GetCoreEvo(TargetCoreId) + 1];
  switch (next ? To<CORE_EVO_REQUIRED_TYPE>(next->RequiredType) : CORE_EVO_REQUIRED_TYPE::NONE) {
    case CORE_EVO_REQUIRED_TYPE::SELF:
      m_CoreList->Init(CoreListType::CoreSpecialEvolutionMaterial, TargetCoreId);
      break;
    case CORE_EVO_REQUIRED_TYPE::ANY:
      m_CoreList->Init(CoreListType::CoreEvolutionMaterial, TargetCoreId);
      break;
    case CORE_EVO_REQUIRED_TYPE::NONE:
    case CORE_EVO_REQUIRED_TYPE::ENDINDEX:
      break;
  }
  UpdateUI();
}

void UICoreEvolutionSubPage::SelectMaterial(const Ref<CoreListItem>& item) {
  const int32_t id = item->Core()->idCore;
  // Touching the chosen material again takes it out, while touching another one replaces it, since
  // there is room for only one.
  if (id == FirstMaterialCoreId) return UnselectFirstMaterialCore();
  MarkCell(FirstMaterialCoreId, NotSelect);
  FirstMaterialCoreId = id;
  item->SetSelectItem(MaterialSelect);
  m_CoreList->SetIdSelect(TargetCoreId, FirstMaterialCoreId);
  UpdateUI();
}
void UICoreEvolutionSubPage::UnselectTargetCore() {
  // Dropping the target also drops the material, which was offered for that target. Without a
  // target nothing happens, so the list isn't filled again for no reason.
  if (m_IsSelectedBaseCore()) Reset();
}
void UICoreEvolutionSubPage::GiveUpCore(int32_t idCore) {
  if (idCore == TargetCoreId) return UnselectTargetCore();
  if (idCore == FirstMaterialCoreId) UnselectFirstMaterialCore();
}
void UICoreEvolutionSubPage::UnselectFirstMaterialCore() {
  if (!m_IsSelectedMaterialCore()) return;
  MarkCell(FirstMaterialCoreId, NotSelect);
  FirstMaterialCoreId = 0;
  // The target stays, so the list keeps offering its materials and only the selection changes.
  m_CoreList->SetIdSelect(TargetCoreId);
  UpdateUI();
}

// ----- showing -----

void UICoreEvolutionSubPage::OnChangeInfo(int32_t idCore) {
  if (idCore == TargetCoreId)
    m_TargetCoreSlotView->SetSlotData(TargetCoreId, false);
  else
    Super::OnChangeInfo(idCore);
}

void UICoreEvolutionSubPage::UpdateUI() {
  // The order matters: UpdateMaterialArea and UpdateCost read the target from this slot, and
  // UpdateCost also reads the material from the slot that UpdateMaterialArea fills.
  m_TargetCoreSlotView->SetSlotData(TargetCoreId, false);
  UpdateMaterialArea();
  m_TargetPromptObject->SetActive(!m_IsSelectedBaseCore() && !m_IsSelectedMaterialCore());
  m_MaterialPromptObject->SetActive(m_IsSelectedBaseCore());
  m_RandomCompleteObject->SetActive(!m_IsNormalEvolution && m_IsSelectedBaseCore() &&
                                    m_IsSelectedMaterialCore());
  UpdateCost();
}

void UICoreEvolutionSubPage::UpdateMaterialArea() {
  const auto target = m_TargetCoreSlotView->coreData;
  // A hint of what is needed appears once there is a target and until a material is chosen.
  const bool isHint = target && !m_IsSelectedMaterialCore();
  m_NormalHintObject->SetActive(isHint && m_IsNormalEvolution);
  m_RandomHintObject->SetActive(isHint && !m_IsNormalEvolution);
  if (isHint && m_IsNormalEvolution) {
    // The example is a copy of the target, so giving it the required evo doesn't touch the
    // player's own core.
    auto example = Rec<TarnCoreData>::New(target);
    if (const auto next = Datatable::dtCoreEvo[target->evo + 1]) example->evo = next->RequiredEvo;
    Util::MakeItem(m_CoreListItemPrefab, m_NormalHintObject, m_NormalHintItem)
        ->SetData(example, CoreListType::Normal);
    SetCaption(*m_NormalHintItem->FrameImage(), "");  // one of any rank will do
    // The empty handler takes the place of a long touch, because the example isn't a core that the
    // player owns.
    m_NormalHintItem->SetOnLongClickItem([](Ref<CoreListItem>) {});
  } else if (isHint) {
    Util::MakeItem(m_CoreRandomItemPrefab, m_RandomHintObject, m_RandomHintItem)
        ->SetData(target->evo, true);
  }
  // Hidden only while the random hint is up; in normal mode the slot stays beside its hint.
  m_FirstMaterialCoreSlotView->object()->SetActive(!isHint || m_IsNormalEvolution);
  m_FirstMaterialCoreSlotView->SetSlotData(FirstMaterialCoreId, false);
}

void UICoreEvolutionSubPage::UpdateCost() {
  // Cleared first, because the early returns below leave without setting them.
  m_NormalEvolutionText->SetText("");
  m_RandomEvolutionText->SetText("");
  const auto target = m_TargetCoreSlotView->coreData;
  const auto next = target ? Datatable::dtCoreEvo[target->evo + 1] : nullptr;
  // The button goes away when there is no target or the target has no next evo.
  m_EvolveButton->object()->SetActive(static_cast<bool>(next));
  if (!next) return;
  using enum UITextEnum;
  // Replaces the general text from SetMode with one that names the required evo.
  m_MaterialSelectText->SetText(
      GetUIText(To<CORE_EVO_REQUIRED_TYPE>(next->RequiredType) == CORE_EVO_REQUIRED_TYPE::SELF
                    ? SpecialCoreEvolutionMaterial
                    : NormalCoreEvolutionMaterial,
                next->RequiredEvo));
  const auto material = m_FirstMaterialCoreSlotView->coreData;
  SetOffer(*m_EvolveButton, material ? ZU::Util::StringFormat(Translate("Evolve and use up {0}"),
                                                              Datatable::GetCoreTitle(*material))
                                     : "");
  // Without a material the button is disabled and shows an amount of 0, with the cost item of row
  // 1 standing in for the real one.
  if (!m_IsSelectedMaterialCore()) {
    const auto first = Datatable::dtCoreEvo[1];
    return m_EvolveButton->SetEnableAndEnoughCostType(first->CostItemID, false, 0);
  }
  // Kept for OnClickEvolutionButton, which checks the same price that is shown.
  m_CostIDItem = next->CostItemID;
  m_CostValue = next->CostItemVal;
  m_EvolveButton->SetEnoughCostType(m_CostIDItem, m_CostValue);
  if (m_IsNormalEvolution)
    m_NormalEvolutionText->SetText(
        GetUIText(target->isMaxEvo() ? CORE_NORMAL_EVOLUTION_MAX_MSG : CORE_NORMAL_EVOLUTION_MSG));
  else
    m_RandomEvolutionText->SetText(GetUIText(
        target->isMaxEvo() ? CORE_RANDOM_EVOLUTION_MAX_MSG : CORE_RANDOM_EVOLUTION_RANK_UP_DESC));
}

// ----- evolving -----

void UICoreEvolutionSubPage::OnClickEvolutionButton() {
  const auto say = [](UITextEnum text) {
    AccountHooks::ShowMessage(GetUIText(text, GetUIText(UITextEnum::COMMON_EVOLUTION)));
  };
  // Both selections are tested before the cost, as the stored price belongs to the current choice
  // only when target and material are set.
  if (!m_IsSelectedBaseCore()) return say(UITextEnum::CORE_SELECT_BASE_CORE_FORMAT_MSG);
  if (!m_IsSelectedMaterialCore()) return say(UITextEnum::CORE_SELECT_MATERIAL_CORE_FORMAT_MSG);
  if (!Store().CheckEnoughCostType(m_CostIDItem, m_CostValue, true))
    return Say(UITextEnum::PURCHASE_GOLD_POPUP_DESC);
  const auto material = Store().GetCoreData(FirstMaterialCoreId);
  if (!material) return;
  const bool isRare = material->dtCoreData()->Rarity >= 2;
  // An ordinary core that is neither locked nor worn is used up without a question.
  if (!isRare && !material->isLock() && !material->isEquip()) return RequestEvolveCore();
  std::string question =
      isRare ? GetUIText(UITextEnum::EvolveWithSrCoreConfirmation) : Translate("Use up this core?");
  // Each part is put in front of the text so far. For a locked core that a hero wears, the player
  // reads the valuable core's name, if any, then the lock, then the hero and last the question.
  if (const auto hero = Store().heroes.Get(material->useHero))
    question = GetUIText(UITextEnum::CORE_EQUIPED_HERO_FORMAT, hero->name()) + "\n" + question;
  if (material->isLock()) question = GetUIText(UITextEnum::COMMON_LOCK) + "\n" + question;
  question = NameValuableCores({FirstMaterialCoreId}) + question;
  SystemPopupManager::Inst()->ShowTwoButtonPopup(question)->SetClickOKButtonAction(
      {this, &UICoreEvolutionSubPage::RequestEvolveCore});
}

void UICoreEvolutionSubPage::RequestEvolveCore() {
  // Copied before the request, since the result popup compares the old state with the new one and
  // the quest counts under the old evo.
  const auto before = Rec<TarnCoreData>::New(Store().GetCoreData(TargetCoreId));
  TarnHandler::doEvoCore(TargetCoreId, FirstMaterialCoreId)
      ->SetSuccessAction(Bound(this, [this, before] {
        Store()
            .UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_CORE_EVO, 1, before->evo)
            ->RunQuestClientDataUpdate(Bound(this, [this, before] { ShowResult(before); }));
      }));
}
void UICoreEvolutionSubPage::ShowResult(const Rec<TarnCoreData>& before) {
  // Looked up again to get the evolved state. If the core isn't found, the popup is left out but
  // the selection is still reset.
  const auto core = Store().GetCoreData(before->idCore);
  if (core)
    GlobalPopupManager::Inst()->ShowPopup(
        m_EvolutionResultPopupPrefab, {before->isMaxEvo() ? EvolutionResultPopupType::CoreRankUp
                                                          : EvolutionResultPopupType::CoreNormal,
                                       before, core});
  Reset();
  const auto clientData = Store().clientData;
  // Runs once per account record: the first core seen to arrive at evo 4 sets the flag, and later
  // ones return here.
  if (!core || core->evo != 4 || clientData->isDoneFirst4CoreEvoTracker) return;
  // Set before sending, so that the record that goes out already carries it.
  clientData->isDoneFirst4CoreEvoTracker = true;
  TarnHandler::doClientData(*clientData);
}

}  // namespace Tarn
