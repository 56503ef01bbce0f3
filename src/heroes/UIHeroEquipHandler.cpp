/*
 * Shows a hero's equipment, rank, limit break and job, and sends the requests that change them.
 * UpdateControls redraws the page from the account's store. The click handlers hand their request
 * to Run with two actions, one for the page as it was and one for any success. The flag
 * m_isRunning ties this together: Run sets it, UpdateData holds back while it stands, and the
 * effect, a failure or StopEffects clears it. A single piece is changed by way of a slot, the list
 * for that slot, and a popup in which the player decides.
 */
#include "heroes/UIHeroEquipHandler.h"

#include <map>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/UnlockContents.h"
#include "data/character/GrowthTables.h"
#include "data/character/StatLookup.h"
#include "data/items/ItemLookup.h"
#include "data/types/Constant.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "heroes/HeroListItem.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shell/SoundManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LockedContents.h"
#include "ui/LookupBehaviours.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The size is set first, then each entry: for i = 2, entry 2 gets equipmentSlot 2 and the marker
// Marker_Hero_Equip_Slot + 2. Place and slot must agree, because PlayEquipEffect and Unequip use
// the slot as index into this vector.
static void ListSlots(SceneFields& s) {
  s.Set("m_EquipItemLinkers", 6);
  for (int32_t i = 0; i < 6; ++i) {
    const std::string place = "m_EquipItemLinkers[" + std::to_string(i) + "].";
    s.Set((place + "equipmentSlot").c_str(), i);
    s.Set((place + "OnEquipmentSlotClick.m_Markers").c_str(),
          List{Constant::Marker_Hero_Equip_Slot + i});
  }
}
SCENE_DATA(UIHeroEquipHandler,
           FIELDS(m_RaceIconImage, heroRoleRarityGradeView, m_EquipItemLinkers, m_RankUpBtnObj,
                  m_MaxRankObj, m_EquipAllBtnObj, m_EquipAllGrayScaleGroup, m_RankUpEffectGenerator,
                  m_AssignStateText, m_AssignNameText, m_AssignLeftTimeText,
                  equipmentEquipPopupPrefab, equipmentsPopupPrefab, equipmentUnequipPopupPrefab,
                  m_EquipItemEffectPrefab, m_ShowLabelPrefab, m_HeroLimitBreakPopupPrefab),
           IN(m_RankUpBtnObj, m_RankUpBonusText), IN(m_EquipAllBtnObj, m_EquipAllLockObj),
           ListSlots(s), WITH(m_RaceIconImage, RaceSpriteBehaviour),
           WITH(m_AssignNameText, QualityColorBehaviour),
           ON(m_EquipAllGrayScaleGroup, m_EquipAllBtnObj), BIND(m_RankUpBtnObj, OnClickBtn_RankUp),
           BIND(m_EquipAllBtnObj, OnClickBtn_EquipItemAll),
           HANDLERS(OnClickBtn_LimitBreak, OnClickBtn_Soul),
           IN(OnClickBtn_LimitBreak, m_LimitBreakCost), IN(OnClickBtn_Soul, m_SoulText),
           LABEL(m_RankUpBtnObj, "Rank up, which uses up all six pieces:"),
           LABEL(m_MaxRankObj, "Highest rank"), LABEL(m_EquipAllBtnObj, HERO_EQUIP_EQUIP_ALL),
           EXPLAINED_AS(m_EquipAllBtnObj, "Puts on the best of what you own."),
           LABEL(OnClickBtn_LimitBreak, HERO_LIMITBREAK),
           EXPLAINED_AS(OnClickBtn_LimitBreak, "For souls and ether, all stats of the hero rise."),
           LABEL(m_MaxLevelToastBoxText, HERO_LEVELUP_MAXLEVEL_MSG), OFF(m_AssignLeftTimeText),
           SET(m_RankUpEffectGenerator.m_EffectPrefab, {"HeroEffect"}),
           SET(m_LevelUpEffectGenerator.m_EffectPrefab, {"HeroEffect"}),
           HEADING(m_SoulText, POPUP_REWRADRESULT_SOUL), WITH(OnClickBtn_Soul, UITextSetter),
           SET(OnClickBtn_Soul.UITextSetter.textEnum, UITextEnum::POPUP_REWRADRESULT_SOUL),
           EXPLAINED_AS(OnClickBtn_Soul,
                        "You get a soul whenever you find a hero whom you have already."),
           SET(m_LevelUpBtnObj.QXButton.m_Markers, {Constant::Marker_Hero_LevelUp}),
           LOCKED(m_RankUpBtnObj, RANK_UP), PAYS(m_RankUpBtnObj), PAYS(OnClickBtn_LimitBreak))

using Datatable::GetUIText;

static GlobalPopupManager& Popups() { return *GlobalPopupManager::Inst(); }

void UIHeroEquipHandler::OnCreated() {
  Super::OnCreated();
  // Listeners are added, not replaced. Doing this each time the page is shown would make one touch
  // count several times.
  for (const auto& button : m_EquipItemLinkers)
    button->OnEquipmentSlotClickListener.Add(this, &UIHeroEquipHandler::OnEquipmentSlotClick);
}
void UIHeroEquipHandler::OnDisabled() {
  Super::OnDisabled();
  // This clears m_isRunning, so a request answered after the page has closed skips its effect and
  // runs only its other action.
  StopEffects();
  m_CheckAssignLeftTimeRoutine = {};
}

// ----- the hero -----

void UIHeroEquipHandler::SetData(const Ref<HeroListItem>& item) {
  const auto& hero = item->GetHeroData();
  // The answer to a running request would otherwise play its effect on the new hero. The ids are
  // compared, not the records, since the same hero can come back in a new record. This has to
  // stand before the assignment, while Hero is still the old one.
  if (m_isRunning && Hero && hero->idHero != Hero->idHero) StopEffects();
  Hero = hero;
  Super::SetData(item);
  PlayWinAnimation();
}
void UIHeroEquipHandler::UpdateData() {
  // A skipped update isn't made up for here. The effects that change more than one slot's view
  // call UpdateControls themselves when the answer is in.
  if (!m_isRunning) Super::UpdateData();
}
void UIHeroEquipHandler::ResetControls() {
  Super::ResetControls();
  m_AssignStateText->SetText("");
  m_AssignNameText->SetText("");
  m_AssignLeftTimeText->object()->SetActive(false);
}

// Joins the gains for one line of text: "A" and "B" become "A, B", and no gains give an empty
// string.
static std::string RankUpGains(const Row<Datatable::EquipTree>& tree) {
  std::vector<std::string> gains;
  DatatableExtensions::GetRankUpShowLabels(tree, gains);
  std::string text;
  for (const auto& gain : gains) text += (text.empty() ? "" : ", ") + gain;
  return text;
}

void UIHeroEquipHandler::UpdateControls() {
  if (!Hero) return;
  // Buying a hero brings a new record.
  Hero = Store().GetHeroData(Hero->idHero);
  Super::UpdateControls();
  m_RaceIconImage->SetSprite(
      m_RaceIconImage->object()->Get<RaceSpriteBehaviour>()->GetSprite(Hero->Race()));
  heroRoleRarityGradeView->SetHero(Hero);
  const bool isRankUp = Hero->isPossibleRankUp();
  m_RankUpBtnObj->SetActive(isRankUp);
  m_MaxRankObj->SetActive(Hero->isMaxRank());
  if (isRankUp) m_RankUpBonusText->SetText(RankUpGains(Hero->curEquipTree()));
  UpdateEquipAll();
  UpdateLimitBreak();
  for (const auto& button : m_EquipItemLinkers) button->SetHero(Hero);
  UpdateAssign();
  // This runs on each redraw for as long as the hero can rank up, not just when the last piece
  // goes in.
  if (isRankUp) AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_HERO_EQUIPED_6ITEMS);
}

void UIHeroEquipHandler::UpdateEquipAll() {
  for (const auto& button : m_EquipItemLinkers)
    button->SetNotificationBadge(!Hero->isLocked &&
                                 Store().HasHigherTierEquipableItem(Hero, button->EquipmentSlot()));
  m_EquipAllBtnObj->SetActive(!Hero->isLocked);
  // For a hero the player doesn't have, the two flags below keep their former values; the button
  // that depends on them has just been hidden.
  if (Hero->isLocked) return;
  // Both flags are kept for OnClickBtn_EquipItemAll, which decides by them and doesn't ask the
  // store again.
  m_isUnlockContentAllEquip = Datatable::IsUnlockContents(UNLOCK_CONTENTS::EQUIP_ALL);
  m_isEnableAllEquip = Store().HasHigherTierEquipableItem(Hero);
  // Either reason turns the button grey, but only locked content shows the lock. The button stays
  // active, so a touch can still explain why nothing happens.
  m_EquipAllGrayScaleGroup->SetActive(!m_isEnableAllEquip || !m_isUnlockContentAllEquip);
  m_EquipAllLockObj->SetActive(!m_isUnlockContentAllEquip);
}

void UIHeroEquipHandler::UpdateLimitBreak() {
  // The row after the present step; there is none once the last step is reached. A hero with 7
  // souls whose next row asks for 10 shows "7 / 10", and at the last step just "7".
  const auto next = Datatable::dtHeroLimitBreak[Hero->limitBreak + 1];
  // The parent of the price is switched, so more than the price text disappears when there is
  // nothing to buy.
  m_LimitBreakCost->object()->parent()->SetActive(!Hero->isLocked && next);
  if (next) m_LimitBreakCost->SetEnoughCostType(SpecialItemID::Ether, next->Ether);
  m_SoulText->SetText(std::to_string(Hero->soul) +
                      (next ? " / " + std::to_string(next->Soul) : ""));
}

// ----- the hero's job -----

void UIHeroEquipHandler::UpdateAssign() {
  // An earlier countdown must end first. Otherwise two of them would write to the same text, one
  // perhaps for the hero shown before.
  m_CheckAssignLeftTimeRoutine.Stop();
  m_CheckAssignLeftTimeRoutine = {};
  const bool isWorking = Hero->isGatherDispatch();
  m_AssignStateText->SetText(isWorking        ? GetUIText(UITextEnum::GATHER_WORKING)
                             : Hero->isLocked ? GetUIText(UITextEnum::COMMON_NOT_HAVE_HERO)
                                              : "");
  m_AssignNameText->SetText(isWorking ? Hero->assign.name() : "");
  // The colour follows the quality of the hero, though the text is the name of the job.
  m_AssignNameText->SetColor(
      m_AssignNameText->object()->Get<QualityColorBehaviour>()->GetColor(Hero->quality()));
  // The countdown switches the time text on by itself. A job whose end has already passed
  // therefore goes straight to the completed text without showing a time.
  if (!isWorking)
    m_AssignLeftTimeText->object()->SetActive(false);
  else if (object()->ActiveInScene())
    m_CheckAssignLeftTimeRoutine = StartRoutine(CheckAssignLeftTime(Hero->assign.completeTime()));
}

Routine UIHeroEquipHandler::CheckAssignLeftTime(int64_t endTime) {
  // The server's time is read anew in each round, so delays in waking up don't add up. Times are
  // in milliseconds: with 90500 left, the text gets 90 seconds.
  for (int64_t now; (now = TarnHandler::serverTime()) < endTime;) {
    m_AssignLeftTimeText->object()->SetActive(true);
    // It goes in as 0 and is read after the call as the number of seconds until the next round.
    float term = 0;
    m_AssignLeftTimeText->SetTime(static_cast<int32_t>((endTime - now) / 1000), term);
    co_await TarnHandler::WaitForServerTime(now + static_cast<int64_t>(term * 1000));
  }
  // Only the texts change here; the hero's record still says that the job is under way.
  m_AssignStateText->SetText(GetUIText(UITextEnum::GATHER_COMPLETE));
  m_AssignLeftTimeText->object()->SetActive(false);
}

// ----- requests -----

bool UIHeroEquipHandler::CheckOwned(UITextEnum action) const {
  if (Hero->isLocked)
    AccountHooks::ShowMessage(GetUIText(UITextEnum::COMMON_NOT_HAVE_HERO, GetUIText(action)));
  return !Hero->isLocked;
}

void UIHeroEquipHandler::Run(const Rec<QXRequest>& request, Action<> effect, Action<> always) {
  // Set before the answer can come, so that no update redraws the page in between.
  m_isRunning = true;
  // The flag still stands only if neither a change of hero nor closing the page has called
  // StopEffects. It isn't cleared here on success, so each effect has to do that itself, or
  // UpdateData would stay blocked.
  request->SetSuccessAction(Bound(this, [=, this] {
    if (object()->ActiveInScene() && m_isRunning) effect();
    always();
  }));
  // This handler stands in for the usual one, so it calls that itself. Neither action runs after a
  // failure, and what they would have closed stays open.
  request->SetFailureAction(Bound(this, [this](const std::string& error) {
    m_isRunning = false;
    TarnHandler::DefaultRequestFailure(error);
  }));
}

void UIHeroEquipHandler::StopEffects() {
  // This ends the labels still to come and the countdown of the job as well.
  StopAllRoutines();
  m_RankUpEffectGenerator->Stop();
  // The effects are hidden and kept, since PlayEquipEffect uses them again. An entry is empty
  // until its slot has first been filled on this page.
  for (const auto& effect : m_EquipItemEffectObjs)
    if (effect) effect->object()->SetActive(false);
  m_isRunning = false;
}

// ----- equipment -----

void UIHeroEquipHandler::OnEquipmentSlotClick(Ref<EquipItemLinker> equipmentSlotButton) {
  SelectedEquipmentSlotButton = equipmentSlotButton;
  const EquipmentSlots slot = equipmentSlotButton->EquipmentSlot();
  Popups().HidePopup(equipmentEquipPopupPrefab);
  Popups().HidePopup(equipmentUnequipPopupPrefab);
  // An open list is only pointed at the new slot. Its listeners are set, and the page is told to
  // make room, just once for each opening.
  if (const auto list = Popups().GetPopup(equipmentsPopupPrefab)) {
    list->SetHeroAndEquipmentSlot(Hero, slot);
  } else {
    const auto popup = Popups().ShowPopup(equipmentsPopupPrefab, {Hero, slot});
    popup->OnEquipmentSelectListener = {this, &UIHeroEquipHandler::OnEquipmentSelect};
    popup->SetHidePopupAction({this, &UIHeroEquipHandler::OnEquipmentsPopupHide});
    OnLeftPopupShowListener();
  }
  // An empty slot has nothing to take off, so only the list is shown for it.
  if (Hero->GetItemSlotState(ToInt(slot)) != ItemSlotState::Equipped) return;
  const auto popup = Popups().ShowPopup(equipmentUnequipPopupPrefab, {Hero, ToInt(slot)});
  popup->SetEquipmentData(equipmentSlotButton->EquipmentData);
  popup->OnUnequipListener.Set(
      Bound(this, [this, slot](Ref<EquipmentUnequipPopup>) { Unequip(slot); }));
}
void UIHeroEquipHandler::OnEquipmentsPopupHide() {
  // With no slot selected, OnEquipmentSelect ignores a choice that still arrives after the list
  // has gone.
  SelectedEquipmentSlotButton = {};
  OnLeftPopupHideListener();
}

// The popup remembers its slot: the list may close, or show another one, before the player decides.
void UIHeroEquipHandler::OnEquipmentSelect(Item equipmentData) {
  if (!equipmentData || !SelectedEquipmentSlotButton) return;
  // Taken now and captured by value, because SelectedEquipmentSlotButton can change or be emptied
  // while the popup is open.
  const EquipmentSlots slot = SelectedEquipmentSlotButton->EquipmentSlot();
  const auto popup = Popups().ShowPopup(equipmentEquipPopupPrefab);
  popup->SetEquipmentData(equipmentData);
  popup->SetHero(Hero);
  popup->OnEquipListener.Set(Bound(this, [this, slot](const Ref<EquipmentEquipPopup>& equipPopup) {
    Equip(equipPopup->EquipmentData(), slot);
  }));
  popup->SetHidePopupAction(nullptr);
  popup->SetHidePopupAction(Bound(this, [this] {
    // The list is looked up when the popup hides, not when it opens, as it may be gone by then.
    if (const auto list = Popups().GetPopup(equipmentsPopupPrefab))
      list->EquipmentsTable()->UnselectCell();
  }));
}

static void CheckEquipTriggers() {
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ITEM_EQUIP);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ITEM_UNEQUIP);
}

void UIHeroEquipHandler::Equip(Item item, EquipmentSlots slot) {
  if (!CheckOwned(UITextEnum::HERO_EQUIP)) return;
  // The popups are closed in the second action, so they also go when the page has moved on to
  // another hero. The effect clears the flag through PlayEquipEffect.
  Run(TarnHandler::doEquipItem(Hero->idHero, ToInt(slot), item->ID),
      Bound(this,
            [=, this] {
              PlayWinAnimation();
              PlayEquipEffect(item, slot);
            }),
      Bound(this, [this] {
        Popups().HidePopup(equipmentEquipPopupPrefab);
        Popups().HidePopup(equipmentUnequipPopupPrefab);
        Popups().HidePopup(equipmentsPopupPrefab);
        CheckEquipTriggers();
      }));
}

void UIHeroEquipHandler::PlayEquipEffect(Item item, EquipmentSlots slot) {
  // The request is over, so updates may pass again; the redraw then brings in the new piece and
  // the badges.
  m_isRunning = false;
  UpdateControls();
  SoundManager::PlayEffect(SoundEffect::HeroEquipItem);
  std::vector<std::string> labels;
  DatatableExtensions::GetStatDescShowLabels(item, labels);
  StartRoutine(ShowLabels(std::move(labels)));
  // The slot is the index into both containers, and at() throws for one outside 0 to 5.
  const auto i = static_cast<size_t>(ToInt(slot));
  const auto& button = m_EquipItemLinkers.at(i);
  auto& effect = m_EquipItemEffectObjs.at(i);
  // Each slot makes its effect on first use and keeps it from then on.
  if (!effect) effect = MakeCopy(m_EquipItemEffectPrefab, button->object());
  effect->object()->SetLocalPosition(Vector3(button->effectPos(), 0));
  // Off and on again starts the effect anew. If it were still active from the piece before,
  // switching it on alone would change nothing.
  effect->object()->SetActive(false);
  effect->object()->SetActive(true);
}

void UIHeroEquipHandler::Unequip(EquipmentSlots slot) {
  Run(TarnHandler::doUnequipItem(Hero->idHero, ToInt(slot)),
      Bound(this,
            [=, this] {
              m_isRunning = false;
              // Only this slot is emptied, without a redraw of the whole page.
              m_EquipItemLinkers.at(static_cast<size_t>(ToInt(slot)))->Unequip();
              Popups().HidePopup(equipmentsPopupPrefab);
            }),
      Bound(this, [this] {
        Popups().HidePopup(equipmentUnequipPopupPrefab);
        CheckEquipTriggers();
      }));
}

void UIHeroEquipHandler::OnClickBtn_EquipItemAll() {
  // Locked content is reported first, with the level it needs if there is a text for it; only then
  // is it said that nothing better is owned.
  if (!m_isUnlockContentAllEquip) {
    if (const auto text = Datatable::GetUnlockContentsLevelString(UNLOCK_CONTENTS::EQUIP_ALL))
      AccountHooks::ShowMessage(*text);
    return;
  }
  if (!m_isEnableAllEquip) return Say(UITextEnum::HERO_EQUIP_ALL_DISABLE_MSG);
  // Maps slot to item id. An id of 0 means that nothing fits, and the slot is left out: if only
  // slots 0 and 3 find something, the request carries two entries.
  std::map<int32_t, int32_t> items;
  for (int32_t slot = 0; slot < 6; ++slot)
    if (const int32_t id = Store().GetHighestTierEquipableItemId(Hero, To<EquipmentSlots>(slot)))
      items[slot] = id;
  Popups().HideAllPopup();
  Run(TarnHandler::doEquipItemAll(Hero->idHero, items),
      Bound(this,
            [this] {
              m_isRunning = false;
              PlayWinAnimation();
              UpdateControls();
            }),
      &CheckEquipTriggers);
}

// The labels are taken by value, because the routine goes on after the caller has returned. They
// start a quarter of a second apart, so the third appears half a second after the first; empty
// ones are skipped without a wait.
Routine UIHeroEquipHandler::ShowLabels(std::vector<std::string> labels) {
  for (const auto& label : labels) {
    if (label.empty()) continue;
    GameObjectPool::Pop(m_ShowLabelPrefab, object())->Show(label);
    co_await WaitSeconds(0.25);
  }
}

// ----- level, rank, limit break -----

void UIHeroEquipHandler::OnClickBtn_LevelUp() {
  Popups().HideAllPopup();
  Super::OnClickBtn_LevelUp();
}

void UIHeroEquipHandler::OnClickBtn_RankUp() {
  Popups().HideAllPopup();
  Run(TarnHandler::doRankupHero(Hero->idHero),
      Bound(this,
            [this] {
              PlayWinAnimation();
              m_isRunning = false;
              UpdateControls();
              SoundManager::PlayEffect(SoundEffect::HeroRankup);
              std::vector<std::string> labels;
              // UpdateControls has just fetched the record with its new rank, so what was gained
              // is now in the previous tree. Before the request the same gains stood in the
              // current one.
              if (const auto left = Hero->prevEquipTree())
                DatatableExtensions::GetRankUpShowLabels(left, labels);
              StartRoutine(ShowLabels(std::move(labels)));
              m_RankUpEffectGenerator->Play();
              AccountHooks::ShowMessage(ZU::Util::StringFormat(
                  Translate("{0} is now of rank {1}, for good: {2}\nThe six pieces are used up. "
                            "Others can take their places."),
                  Hero->name(), Hero->rank, RankUpGains(Hero->prevEquipTree())));
            }),
      {[] {
        // These are checked after any success, even if the page has closed or shows another hero.
        AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_HERO_REACHED_RANK);
        AccountHooks::CheckTrigger(EVENT_TRIGGER::HERO_RANK);
      }});
}

void UIHeroEquipHandler::OnClickBtn_LimitBreak() {
  if (!CheckOwned(UITextEnum::HERO_LIMITBREAK)) return;
  const auto next = Datatable::dtHeroLimitBreak[Hero->limitBreak + 1];
  // The row is tested first because its price is read right after. It is missing at the last step,
  // where the button is hidden anyway.
  if (!next || !Store().CheckEnoughCostType(SpecialItemID::Ether, next->Ether, true)) return;
  Run(TarnHandler::doLimitBreakHero(Hero->idHero),
      Bound(this,
            [this] {
              m_isRunning = false;
              UpdateControls();
              // It comes after the redraw, so the popup is given the record fetched from the store
              // and not the one from before the request.
              Popups().ShowPopup(m_HeroLimitBreakPopupPrefab, {Hero});
            }),
      {[] { AccountHooks::CheckTrigger(EVENT_TRIGGER::HERO_EVO); }});
}

void UIHeroEquipHandler::OnClickBtn_Soul() {
  // No check for ownership here: the explanation is also given for a hero the player doesn't have.
  // After the last step there is no row left to spend souls on, hence the other message.
  if (!Datatable::dtHeroLimitBreak[Hero->limitBreak + 1])
    Say(UITextEnum::HERO_EQUIP_SOUL_OVER_MSG);
  else
    AccountHooks::ShowMessage(
        Translate("Each time you find this hero again you get a soul.\nSouls and ether pay for a "
                  "limit break, which raises all stats."));
}

}  // namespace Tarn
