/*
 * Takes a unique core through one smelting after another and shows what each did to its stats. A
 * click checks the conditions, keeps a copy of the core and sends the request; on success the
 * animation plays with input blocked, and its event redraws the popup and reports the core's id.
 * The core is kept by id in m_IdSelectedCore and fetched from the store anew for each step.
 * m_OldCoreData is the copy that the changes are measured against, and is empty until the first
 * smelting of the chosen core.
 */
#include "cores/CoreSmeltPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreInfoItem.h"
#include "cores/CoreListItem.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "data/items/CoreLookup.h"
#include "data/items/ItemLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "heroes/StatNormalInfoItem.h"
#include "records/TarnCoreData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/InputBlocker.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// There are six places for stats, and the loops below run over the places, not the stats. With a
// core of four stats, places 4 and 5 get an empty text and a hidden variation.
SCENE_DATA(CoreSmeltPopup,
           FIELDS(m_AnimationItem, m_CoreInfoPrefabGenerator, m_ExpectStatText, m_StatVariation,
                  m_RewardItem, m_SmeltStoneCntText, m_CostButtonLinker),
           IN(m_AnimationItem, m_CoreListPrefabGenerator),
           SET(m_AnimationItem.m_PlayOnAwake, false),
           SET(m_AnimationItem.m_Animator.clips, {{"Smelt", 0.3, "Smelt_End@0.2"}, {"UIReset", 0}}),
           KIND(m_CoreListPrefabGenerator.m_Prefab, CoreListItem),
           KIND(m_CoreInfoPrefabGenerator.m_Prefab, CoreInfoItem), SET(m_ExpectStatText, 6),
           SET(m_StatVariation, 6), BIND(m_CostButtonLinker, OnClickBtnSmeltCore),
           HANDLERS(OnClickBtnClose), LABEL(m_CostButtonLinker, CORE_SMELT),
           LABEL(self, CORE_SMELT), HEADING(m_ExpectStatText[0], CORE_SMELT_MIN_MAX),
           LABEL(OnClickBtnClose, COMMON_CLOSE), PAYS(m_CostButtonLinker))

static constexpr int32_t kSmeltStone = 60;

void CoreSmeltPopup::OnEnabled() {
  // The animator stays off until OnSmelted turns it on.
  m_AnimationItem->animator()->SetEnabled(false);
  m_CoreListPrefabGenerator->MakePrefabObject();
  m_CoreInfoPrefabGenerator->MakePrefabObject();
}
void CoreSmeltPopup::Show(const Args& values) {
  Super::Show(values);
  // The id is optional: without one no core is chosen here, and that is left to a call of
  // ShowPopup.
  if (!values.empty()) ShowPopup(values[0].As<int32_t>());
  CompleteShowAnimation();
}
void CoreSmeltPopup::Hide(const Args& values) {
  m_AnimationItem->Reset();
  CompleteHideAnimation();
}
void CoreSmeltPopup::ShowPopup(int32_t idCore) {
  // An unknown id changes nothing, so the core chosen before stays on show.
  if (!Store().GetCoreData(idCore)) return;
  m_IdSelectedCore = idCore;
  // A copy left from another core would make ShowChanges compare two different cores.
  m_OldCoreData = nullptr;
  UpdateUI();
}

// ----- showing -----

void CoreSmeltPopup::UpdateUI() {
  const auto core = Store().GetCoreData(m_IdSelectedCore);
  const auto row = core ? Datatable::dtCoreUnique[core->idDtCore] : nullptr;
  // A core without a row in dtCoreUnique is not drawn at all. IsEnableSmeltCore, called further
  // down, relies on this check.
  if (!row) return;
  const auto cell = m_CoreListPrefabGenerator->Get<CoreListItem>();
  cell->SetData(core, CoreListType::Normal);
  SetCaption(*cell->FrameImage(), "");  // the rank stands beside it
  m_CoreInfoPrefabGenerator->Get<CoreInfoItem>()->SetData(core, true);
  ShowExpectedStats(*core);
  ShowChanges(*core);
  m_RewardItem->SetItemHaveCount(kSmeltStone, row->SmeltItemVal);
  m_SmeltStoneCntText->SetText(Datatable::GetItemName(kSmeltStone));
  m_CostButtonLinker->InitCostType(PlayerDataFieldType::Gold, IsEnableSmeltCore(), row->SmeltGold,
                                   BUFF_EVENT::NONE);
}

// From the worst to the best.
void CoreSmeltPopup::ShowExpectedStats(const TarnCoreData& core) {
  for (size_t i = 0; i < m_ExpectStatText.size(); ++i) {
    const auto index = static_cast<int32_t>(i);
    const auto stat = index < core.statCount() ? core.GetDTCoreStatByIndex(index) : nullptr;
    // The range depends on the core's kind and the stat. It is looked up only if there is a stat,
    // so a range also means that value() has a stat to format.
    const auto range = stat ? Datatable::GetUniqueCoreStat(core.idDtCore, stat->ID) : nullptr;
    const auto value = [&](int32_t level) {
      return DatatableExtensions::GetStatValueString(stat, core.rank, static_cast<float>(level));
    };
    m_ExpectStatText[i]->SetText(range ? ZU::Util::StringFormat("{0} ~ {1}",
                                                                value(range->StatMinLevel),
                                                                value(range->StatMaxLevel))
                                       : "");
  }
}

// By the last smelting.
void CoreSmeltPopup::ShowChanges(const TarnCoreData& core) {
  for (size_t i = 0; i < m_StatVariation.size(); ++i) {
    const auto index = static_cast<int32_t>(i);
    const bool isShown = m_OldCoreData && index < core.statCount();
    m_StatVariation[i]->object()->SetActive(isShown);
    const auto stat = isShown ? core.GetDTCoreStatByIndex(index) : nullptr;
    if (!stat) continue;
    // New minus old: from 12 to 15 gives 3, from 12 to 10 gives -2.
    const double change =
        core.GetStatValueByIndex(index) - m_OldCoreData->GetStatValueByIndex(index);
    m_StatVariation[i]->SetData(change,
                                Datatable::GetStatValueString2(stat->StatType, stat->Stat, change));
  }
}

// Reads the core and its row without checking them, so both must exist. Gold is no part of the
// answer; its price goes to the cost button separately.
bool CoreSmeltPopup::IsEnableSmeltCore() const {
  const auto core = Store().GetCoreData(m_IdSelectedCore);
  return Store().GetItemCount(kSmeltStone) >=
             Datatable::dtCoreUnique[core->idDtCore]->SmeltItemVal &&
         !core->isUniqueCoreMaxStat();
}

// ----- smelting -----

void CoreSmeltPopup::OnClickBtnSmeltCore() {
  const auto say = [](UITextEnum text) { AccountHooks::ShowMessage(Datatable::GetUIText(text)); };
  const auto core = Store().GetCoreData(m_IdSelectedCore);
  const auto row = core ? Datatable::dtCoreUnique[core->idDtCore] : nullptr;
  if (!row) return;
  // The order decides which message appears: a core already at its best says so even if gold and
  // stones are short as well.
  if (core->isUniqueCoreMaxStat()) return say(UITextEnum::CORE_UNIQUE_MAX_STAT_MSG);
  if (!Store().CheckEnoughCostType(PlayerDataFieldType::Gold, row->SmeltGold, true)) return;
  if (Store().GetItemCount(kSmeltStone) < row->SmeltItemVal)
    return say(UITextEnum::HERO_EQUIP_NOT_ENOUGH_MATERIAL_ITEM_MSG);
  // A copy is needed, since the answer may change the account's record in place. A mere reference
  // would then show a change of 0 for each stat.
  m_OldCoreData = Rec<TarnCoreData>::New(core);
  TarnHandler::doSmeltCore(m_IdSelectedCore)->SetSuccessAction({this, &CoreSmeltPopup::OnSmelted});
}
// Does not redraw yet: the new stats stay back until the animation raises its event.
void CoreSmeltPopup::OnSmelted() {
  m_AnimationItem->animator()->SetEnabled(true);
  m_AnimationItem->SetOnAnimationEventAction({})->SetOnAnimationEventAction(
      {this, &CoreSmeltPopup::OnAnimationEvent});
  m_AnimationItem->Play();
  // The block is taken in the name of this popup and released by OnAnimationEvent under the same
  // name, so input depends on that event coming.
  InputBlocker::SetBlock(this);
}
// Reacts to an event whatever its name. The popup is redrawn before the listener is told, so it
// already shows the new stats by then.
void CoreSmeltPopup::OnAnimationEvent(const std::string& /*eventName*/) {
  InputBlocker::ResetBlock(this);
  UpdateUI();
  m_CompleteAction(m_IdSelectedCore);
}

}  // namespace Tarn
