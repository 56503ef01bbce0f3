/*
 * Shows one core of the account and runs the actions on it. SetData and SetSubPageData both lead
 * to SetPopupData, which reads the core from the account store, fills the view and lets
 * ShowButtons decide what is offered. Refreshes take the same path with the stored m_Options.
 * Locking, releasing, converting and decomposing go to the server, and their success handlers
 * refresh the view or inform the owner; enchanting and evolution move to the core panel, while
 * equipping is left to the owner.
 */
#include "cores/CoreInfoForPopupItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreListItem.h"
#include "cores/CoreSmeltPopup.h"
#include "cores/CoreStatChangePopup.h"
#include "cores/ValuableCores.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/items/CoreTables.h"
#include "data/items/ItemLookup.h"
#include "data/types/Constant.h"
#include "data/types/PurchaseTypes.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LookupBehaviours.h"
#include "ui/PanelManager.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreInfoForPopupItem,
           FIELDS(m_RootImage, m_ChangeInfoAnimator, nameText, qualityText, uncollectedText,
                  m_CoreInfoPrefabGenerator, m_LikeButton, m_LikeGrayScale, m_MountButton,
                  m_EnchantButton, m_StatChange, m_EvolutionButton, m_ChangeEvoElementButton,
                  m_SmeltButton, m_DecompositionButton, m_HideButton, m_CoreLikeSpriteSet,
                  m_CoreListItemPrefab, m_CoreStatChangePopupPrefab, m_CoreSmeltPopupPrefab),
           KIND(m_CoreInfoPrefabGenerator.m_Prefab, CoreInfoItem),
           SET(m_CoreInfoPrefabGenerator.m_Prefab.m_NameText.active, false),  // it has its own
           IN(m_ChangeInfoAnimator, m_CoreListItemParentTransform), IN(m_LikeButton, m_LikeImage),
           ON(m_LikeGrayScale, m_LikeButton), IN(m_MountButton, m_EquipButtonText),
           WITH(nameText, QualityColorBehaviour), HEADING(qualityText, "Rarity"),
           BIND(m_MountButton, OnClickMountButton), BIND(m_LikeButton, OnClickLikeButton),
           BIND(m_EnchantButton, OnClickEnchantButton),
           BIND(m_EvolutionButton, OnClickEvolutionButton),
           BIND(m_ChangeEvoElementButton, OnClickChangeEvoElementButton),
           BIND(m_StatChange, OnClickStatChange), BIND(m_SmeltButton, OnClickSmeltButton),
           BIND(m_DecompositionButton, OnClickDecompositionButton),
           BIND(m_HideButton, OnClickHideButton), LABEL(uncollectedText, COMMON_NOT_HAVE_HERO),
           LABEL(m_LikeButton, "Lock"), LABEL(m_EquipButtonText, CORE_EQUIP),
           LABEL(m_EnchantButton, CORE_ENCHANT), LABEL(m_StatChange, CORE_STAT_CHANGE_POPUP_TITLE),
           LABEL(m_EvolutionButton, COMMON_EVOLUTION),
           LABEL(m_ChangeEvoElementButton, CORE_CHANGE_TO_EVOELEMENT),
           LABEL(m_SmeltButton, CORE_SMELT), LABEL(m_DecompositionButton, CORE_DECOMPOSITION),
           LABEL(m_HideButton, COMMON_CLOSE),
           EXPLAINED_AS(m_LikeButton, "A locked core can't be sold or used up."),
           EXPLAINED_AS(m_EnchantButton, "The core gets stronger, and uses up other cores."),
           EXPLAINED_AS(m_EvolutionButton, "The core gets another star, and uses up another core."),
           EXPLAINED_AS(m_StatChange, "Another stat takes the place of one."),
           EXPLAINED_AS(m_ChangeEvoElementButton,
                        "The core is gone, and you get material that goes by its stars."),
           EXPLAINED_AS(m_SmeltButton, "Raises the stats of a unique core. Enchant it afterwards."),
           EXPLAINED_AS(m_DecompositionButton, "The core is gone, and you get materials for it."))

using Datatable::GetUIText;
using View = CoreInfoForPopupItem::View;

void CoreInfoForPopupItem::OnCreated() {
  // Taken once, before an animation can change it, as the scale that SetPopupData goes back to.
  m_OriginalScale = m_CoreListItemParentTransform->localScale();
}

// ----- filling -----

View CoreInfoForPopupItem::SetData(const CoreInfoOptions& options) {
  SetPopupData(options);
  SetSubPageUI(false);
  return this;
}
View CoreInfoForPopupItem::SetSubPageData(int32_t id) {
  // No slot is named here, so idEquipedCore stays kNoSlot and the mount button appears only for a
  // core that is worn, to release it.
  SetPopupData({.idCore = id, .isDecomposition = true});
  SetSubPageUI(true);
  return this;
}
void CoreInfoForPopupItem::SetSubPageUI(bool isSubPage) {
  QXExtensions::SetAlpha(m_RootImage, isSubPage ? 0.f : 1.f);
  m_HideButton->object()->SetActive(!isSubPage);
}

void CoreInfoForPopupItem::SetPopupData(const CoreInfoOptions& options) {
  // The core is read afresh on each fill. If the store has none, core becomes null, which the
  // button handlers check, and the rest of the view and m_Options stay as they were.
  core = Store().GetCoreData(options.idCore);
  if (!core || !core->dtCharData()) return;
  // Clears away what a change animation may have left behind. A fill therefore also stops a
  // running animation, so PlayChangeAnimation has to come after the fill and not before it.
  m_CoreListItemParentTransform->SetLocalScale(m_OriginalScale);
  m_ChangeInfoAnimator->SetEnabled(false);
  m_Options = options;

  m_LikeImage->SetSprite(m_CoreLikeSpriteSet->GetSprite(core->isLock() ? SpriteType::Core_Like
                                                                       : SpriteType::Core_DisLike));
  // Grey is only the look: OnClickLikeButton still answers a touch, with a message that the lock
  // can't be changed.
  m_LikeGrayScale->SetActive(!options.isEnableLockButton);
  Util::MakeItem(m_CoreListItemPrefab, m_CoreListItemParentTransform, m_CoreListItem)
      ->SetData(core, CoreListType::Normal);
  SetCaption(*m_CoreListItem->FrameImage(), "");  // the rank stands below
  m_CoreInfoItem = m_CoreInfoPrefabGenerator->Get<CoreInfoItem>();
  m_CoreInfoItem->SetData(core, true);

  const auto row = core->dtCoreData();
  const auto rarity = To<Rarities>(row->Rarity);
  // Only a core of type HERO can get this note, and only while the account hasn't collected that
  // hero.
  uncollectedText->object()->SetActive(row->CharType == CHARACTER_TYPE::HERO &&
                                       !Store().IsCollectedHero(row->CharID));
  nameText->SetText(core->name());
  nameText->SetColor(
      nameText->object()->Get<QualityColorBehaviour>()->GetColor(Util::GetQuality(rarity)));
  // A unique core shows no rarity; the text is emptied because the view may have shown another
  // core before.
  qualityText->SetText(core->isUniqueCore() ? "" : Util::GetRarityString(rarity));
  ShowButtons();
}

void CoreInfoForPopupItem::ShowButtons() {
  const auto show = [](const auto& button, bool isShown) { button->object()->SetActive(isShown); };
  const auto type = core->coreType();
  // A stat can be exchanged only where there is one, and not on a unique core.
  show(m_StatChange, !core->isEmptyStat() && type != CORE_TYPE::UNIQUE);
  show(m_EnchantButton, core->GetIsEnableSelect(CoreListType::CoreEnchantBase));
  show(m_EvolutionButton, core->GetIsEnableSelect(CoreListType::CoreEvolutionBase));
  // This one is a plain SceneObject and not a button component, so it is switched directly and not
  // through show.
  m_ChangeEvoElementButton->SetActive(core->ver == 0 &&
                                      (type == CORE_TYPE::HERO || type == CORE_TYPE::MIGHTY));
  show(m_SmeltButton, core->GetIsEnableSelect(CoreListType::CoreSmelt));
  // Both sides must agree: the owner has to offer decomposition, and the core has to allow it.
  show(m_DecompositionButton, m_Options.isDecomposition && core->IsDecomposition());
  ShowMountButton();
}
void CoreInfoForPopupItem::ShowMountButton() {
  // A worn core gets the button in any case, for its release. Another one needs a target slot and
  // a table row that lets it be equipped.
  const bool isForSlot =
      m_Options.idEquipedCore != CoreInfoOptions::kNoSlot && core->dtCoreData()->IsCoreEquip == 1;
  m_MountButton->object()->SetActive(core->isEquip() || isForSlot);
  // Being worn decides first. For a core that isn't worn, idEquipedCore 0 gives CORE_EQUIP and 57,
  // say, gives CORE_CHANGE, as core 57 would be replaced. kNoSlot would give CORE_CHANGE as well,
  // but then the button is hidden.
  const auto [marker, text] =
      core->isEquip()
          ? std::pair(Constant::Marker_Core_Detail_ReleaseButton, UITextEnum::CORE_RELEASE)
      : m_Options.idEquipedCore != 0
          ? std::pair(Constant::Marker_Core_Detail_ChangeButton, UITextEnum::CORE_CHANGE)
          : std::pair(Constant::Marker_Core_Detail_EquipButton, UITextEnum::CORE_EQUIP);
  m_MountButton->SetMarker(marker);
  // Only equipping into an empty slot carries the tag. It is emptied otherwise, so that a
  // refreshed view doesn't keep it.
  m_MountButton->object()->SetTag(text == UITextEnum::CORE_EQUIP ? "Expected" : "");
  m_EquipButtonText->SetText(GetUIText(text));
}

void CoreInfoForPopupItem::SetWeightCombatPoint(int32_t point) {
  // Each fill empties this text in CoreInfoItem::SetData, so the value has to be set again after a
  // refresh.
  if (m_CoreInfoItem) m_CoreInfoItem->SetCombatWeightPoint(point);
}
void CoreInfoForPopupItem::UpdateCoreData() { UpdateIdEquipedCore(m_Options.idEquipedCore); }
void CoreInfoForPopupItem::UpdateIdEquipedCore(int32_t idEquipedCore) {
  if (!core) return;
  // Works on a copy, as SetPopupData stores the options itself and only once it has found the
  // core.
  CoreInfoOptions options = m_Options;
  options.idEquipedCore = idEquipedCore;
  SetPopupData(options);
}
void CoreInfoForPopupItem::OnChangeInfo() {
  if (!core) return;
  // The id is kept because the refresh may leave core null, and the owner still has to learn which
  // core changed.
  const int32_t idCore = core->idCore;
  UpdateCoreData();
  m_OnChangeInfo(idCore);
}
void CoreInfoForPopupItem::PlayChangeAnimation() {
  // The animator is enabled while its object is off, so that it begins when the object comes back
  // on.
  m_ChangeInfoAnimator->object()->SetActive(false);
  m_ChangeInfoAnimator->SetEnabled(true);
  m_ChangeInfoAnimator->object()->SetActive(true);
}

// ----- wearing and locking -----

int32_t CoreInfoForPopupItem::FindIndex(int32_t idHero, int32_t idCore) {
  // An unknown hero and a core that this hero doesn't wear both end in -1.
  if (const auto hero = Store().heroes.Get(idHero))
    for (const auto& [slot, id] : hero->core)
      if (id == idCore) return slot;
  return -1;
}

void CoreInfoForPopupItem::OnClickMountButton() {
  if (!core) return;
  // The view knows which core would be replaced but not the slot, so the owner does the equipping.
  // A release can be done here, since the core names its hero and FindIndex gets the slot from
  // that hero.
  if (!core->isEquip()) return m_OnClickEquipOnButton(this);
  TarnHandler::doCancelEquipCore(core->useHero, FindIndex(core->useHero, core->idCore))
      ->SetSuccessAction({this, &CoreInfoForPopupItem::OnChangeInfo});
}

void CoreInfoForPopupItem::OnClickLikeButton() {
  if (!core) return;
  if (!m_Options.isEnableLockButton) return Say(UITextEnum::CORE_LOCK_NOT_CHANGE_STATE_MSG);
  (core->isLock() ? TarnHandler::doUnlockCore(core->idCore) : TarnHandler::doLockCore(core->idCore))
      ->SetSuccessAction({this, &CoreInfoForPopupItem::OnChangeInfo});
}

// ----- working on it -----

void CoreInfoForPopupItem::OnClickWork(CoreDetailPageSubTabType tab) {
  const auto base = tab == CoreDetailPageSubTabType::Enchant ? CoreListType::CoreEnchantBase
                                                             : CoreListType::CoreEvolutionBase;
  // Asks the same question as ShowButtons once more, as the core may have changed since the
  // buttons were shown.
  if (!core || !core->GetIsEnableSelect(base)) return;
  // Opens the panel first, while core is sure to be there, and then has the owner close this view.
  OnClickMoveButton(tab);
  m_OnClickHideButton();
}
void CoreInfoForPopupItem::OnClickMoveButton(CoreDetailPageSubTabType subTabType) {
  const auto panels = PanelManager::inst();
  // Reads core without a check, so a caller must make sure that there is one. Both ways below pass
  // the same values: the tab, then the id.
  const Args values{subTabType, core->idCore};
  // A panel isn't pushed onto itself.
  if (PanelManager::IsShowCurrentPanel(PanelType::Core))
    panels->currentPanelData()->panel->ShowPanelByManager({}, values);
  else
    panels->PushPanel(PanelType::Core, false, values);
}

void CoreInfoForPopupItem::OnClickChangeEvoElementButton() {
  if (!core) return;
  // The lock is checked first, so a core that is locked and worn gets the message about the lock.
  if (core->isLock()) return Say(UITextEnum::COMMON_CANNOT_USE_IN_LOCK);
  if (core->isEquip()) return Say(UITextEnum::COMMON_CANNOT_USE_IN_EQUIPMENT);
  std::string question;
  if (core->coreType() == CORE_TYPE::MIGHTY) {
    question = GetUIText(UITextEnum::CORE_CHANGE_EVO_ELEMENT_DESC_3, core->evo, 8);
  } else {
    const auto item = Datatable::GetEvoElementItem(core->dtCharData()->Race, core->evo);
    // Without a matching item for the race and the stars there is nothing to promise, so no
    // question is asked.
    if (!item) return;
    question =
        GetUIText(UITextEnum::CORE_CHANGE_EVO_ELEMENT_DESC_1,
                  ZU::Util::StringFormat("{0} {1}", item->Name(),
                                         GetUIText(UITextEnum::COMMON_EVO_FORMAT, core->evo)));
  }
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(NameValuableCores({core->idCore}) + question)
      ->SetClickOKButtonAction({this, &CoreInfoForPopupItem::DoChangeEvoElement});
}
void CoreInfoForPopupItem::DoChangeEvoElement() {
  // Checked again, as the core may have gone while the question was open.
  if (!core) return;
  // The answer comes later, when core may be another one or null, so the handler holds the id by
  // value. It doesn't refresh or close the view; that is up to the owner.
  const int32_t idCore = core->idCore;
  TarnHandler::doChangeOldCore(idCore)->SetSuccessAction(Bound(this, [this, idCore] {
    Say(UITextEnum::CORE_CHANGE_EVO_ELEMENT_DESC_2);
    m_OnChangeEvoElement(idCore);
  }));
}

void CoreInfoForPopupItem::OnClickStatChange() {
  // The popup gets the record itself, and each change it reports runs OnChangeInfo, which
  // refreshes this view and tells the owner.
  if (!core || core->isEmptyStat()) return;
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CoreStatChangePopupPrefab, {core})
      ->SetOnChangeStat({this, &CoreInfoForPopupItem::OnChangeInfo});
}

void CoreInfoForPopupItem::OnClickSmeltButton() {
  if (!core) return;
  const int32_t idCore = core->idCore;
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CoreSmeltPopupPrefab, {idCore})
      ->SetHidePopupAction(Bound(this, [this, idCore] {
        // Runs when the popup is closed, whether or not anything was smelted, so m_OnSmeltCore is
        // no proof of a change.
        UpdateCoreData();
        m_OnSmeltCore(idCore);
      }));
}

void CoreInfoForPopupItem::OnClickDecompositionButton() {
  if (!core) return;
  // Here being worn is checked before the lock, the other way round from
  // OnClickChangeEvoElementButton.
  if (core->isEquip()) return Say(UITextEnum::CORE_NOT_SELECT_REASON_13);
  if (core->isLock()) return Say(UITextEnum::CORE_NOT_SELECT_REASON_14);
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(NameValuableCores({core->idCore}) +
                           GetUIText(UITextEnum::CORE_DECOMPOSITION_MSG))
      ->SetClickOKButtonAction({this, &CoreInfoForPopupItem::DoDecompose});
}
void CoreInfoForPopupItem::DoDecompose() {
  if (!core) return;
  TarnHandler::doDecomposeCore(core->idCore)->SetSuccessAction(Bound(this, [this] {
    // The reward goes to the overlay popups. The owner then hears of the decomposition before it
    // is asked to close the view.
    GlobalOverlayPopupManager::Inst()->ShowRewardResultPopup(RewardResultPopupType::Decomposition);
    m_OnDecompositionCore();
    m_OnClickHideButton();
  }));
}

}  // namespace Tarn
