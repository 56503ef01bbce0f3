/*
 * Chooses many cores in one go by the kinds the player has ticked. Show loads the ticks last
 * confirmed for selling or for enchanting, and the buttons change a working copy of them.
 * Confirming saves that copy, searches the inventory for cores that fit and are not yet chosen,
 * and hands the new ids to the caller's action before the popup hides. Closing without confirming
 * leaves the saved ticks as they were. If there are more matches than free places, the least
 * valuable are kept; if there are none, a message gives a reason shared by the ticked cores.
 */
#include "cores/CoreBatchPopup.h"

#include <algorithm>
#include <tuple>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/types/CoreTypes.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreBatchPopup, FIELDS(m_ContentRectTransform),
           IN(m_ContentRectTransform, m_EvoRow, m_RankRow, m_EnchantFilterButtons,
              m_EnchantPigObject),
           IN(m_EvoRow, m_EvoFilterButtons), IN(m_RankRow, m_RankFilterButtons),
           IN(m_EnchantPigObject, m_EnchantPigEvoFilterButtons), SET(m_EvoFilterButtons, 6),
           SET(m_RankFilterButtons, 5), SET(m_EnchantFilterButtons, 2),
           SET(m_EnchantPigEvoFilterButtons, 6), WITH(m_EvoRow, RowLayout),
           WITH(m_RankRow, RowLayout), HEADING(m_EvoRow, "Stars"), HEADING(m_RankRow, "Rank"),
           HANDLERS(OnClickResetButton, OnClickConfirmButton, OnClickCloseButton),
           LABEL(OnClickResetButton, CORE_LIST_EDIT_INIT), LABEL(OnClickConfirmButton, COMMON_OK),
           LABEL(OnClickCloseButton, COMMON_CLOSE), LABEL(self, CORE_BATCH_POPUP_TITLE),
           LABEL(m_EnchantFilterButtons[0].m_ConditionText, CORE_BATCH_CONDITION_ENCHANT_TEXT_0),
           LABEL(m_EnchantFilterButtons[1].m_ConditionText, CORE_BATCH_CONDITION_ENCHANT_TEXT_1),
           LABEL(m_EnchantPigObject, CORE_ENCHANT_PIG))

void CoreBatchPopup::Show(const Args& values) {
  Super::Show(values);
  m_IsSaleCore = values.at(0).As<bool>();
  m_AlreadySelectCoreList = values.at(1).As<CoreIds>();
  // The third argument is read just for an enchantment, because a sale is opened with two and
  // at(2) would fail. For a sale the base stays null, and code that uses it must check the mode
  // first.
  m_EnchatBaseCoreData = m_IsSaleCore ? nullptr : values.at(2).As<Rec<TarnCoreData>>();
  m_SelectCoreList.clear();
  const auto device = DeviceSaveManager::Inst();
  m_TempBatchFilterFlag = m_IsSaleCore ? device->LoadCoreSaleBatchFilterFlag()
                                       : device->LoadCoreEnchantBatchFilterFlag();
  m_EnchantPigObject->SetActive(!m_IsSaleCore);
  UpdateUI();
  CompleteShowAnimation();
}
Ref<CoreBatchPopup> CoreBatchPopup::SetOnConfirmButton(
    Action<const std::vector<int32_t>&> onClick) {
  m_OnClickConfirmButton = std::move(onClick);
  return this;
}

// ----- ticks -----

void CoreBatchPopup::UpdateUI() {
  // In an enchantment, one tick in the pig row makes the other rows irrelevant, so they turn grey.
  // A sale never enters this state, even if the flag carries such ticks.
  const bool isPigOnly = !m_IsSaleCore && m_TempBatchFilterFlag.enchantPigEvoBatchFlag != 0;
  const auto show = [&](const auto& buttons, CoreBatchRowType row) {
    const int32_t type = ToInt(row);
    CoreListFilterButtonItem::ShowRow(buttons, type, m_TempBatchFilterFlag.GetRowBatchFlag(type),
                                      {this, &CoreBatchPopup::OnClickFilterItem});
    for (const auto& button : buttons)
      button->SetGrayScale(isPigOnly && row != CoreBatchRowType::EnchantPigEvo);
  };
  show(m_EvoFilterButtons, CoreBatchRowType::Evo);
  show(m_RankFilterButtons, CoreBatchRowType::Rank);
  show(m_EnchantFilterButtons, CoreBatchRowType::Enchant);
  if (!m_IsSaleCore) show(m_EnchantPigEvoFilterButtons, CoreBatchRowType::EnchantPigEvo);
  RebuildLayout(m_ContentRectTransform);
}

// Clicks on greyed rows are dropped. Otherwise the tick is flipped in the flag and on its button,
// and the rows are redrawn just when the grey state changes: the first pig tick does that, a
// second one changes only its own box.
void CoreBatchPopup::OnClickFilterItem(Ref<CoreListFilterButtonItem> item) {
  const auto isPigOnly = [this] {
    return !m_IsSaleCore && m_TempBatchFilterFlag.enchantPigEvoBatchFlag != 0;
  };
  // This has to be read before the flip, or the change could not be noticed afterwards.
  const bool wasPigOnly = isPigOnly();
  if (wasPigOnly && To<CoreBatchRowType>(item->type) != CoreBatchRowType::EnchantPigEvo) return;
  m_TempBatchFilterFlag.Flip(item->type, item->index);
  item->SetCheckBox(!item->isEnableFilterActive);
  if (isPigOnly() != wasPigOnly) UpdateUI();
}
void CoreBatchPopup::OnClickResetButton() {
  // The reset touches the working copy; the saved ticks change when the player confirms.
  m_TempBatchFilterFlag.ResetBatch();
  UpdateUI();
}

// ----- picking -----

void CoreBatchPopup::OnClickConfirmButton() {
  if (m_IsSaleCore)
    RunSaleBatch();
  else
    RunEnchantBath();
  // The action is called even with an empty list, and it gets just the newly found ids, without
  // those already chosen.
  m_OnClickConfirmButton(m_SelectCoreList);
  HideNoArgument();
}
void CoreBatchPopup::RunSaleBatch() {
  DeviceSaveManager::Inst()->SaveCoreSaleBatchFilterFlag(m_TempBatchFilterFlag.jsonData());
  // Sales and enchantments differ in where the ticks are saved, in the limit and in the test for a
  // core; Select does the rest for both.
  Select(Datatable::settingData->CoreMaxSaleCount, [this](const TarnCoreData& core) {
    return m_TempBatchFilterFlag.IsEnableSaleBatchCoreList(core);
  });
}
void CoreBatchPopup::RunEnchantBath() {
  DeviceSaveManager::Inst()->SaveCoreEnchantBatchFilterFlag(m_TempBatchFilterFlag.jsonData());
  Select(Datatable::settingData->CoreMaxEnchantMaterial, [this](const TarnCoreData& core) {
    return m_TempBatchFilterFlag.IsEnableEnchantBatchCoreList(*m_EnchatBaseCoreData, core);
  });
}

// The limit covers the cores already chosen as well. With a limit of 10 and 7 chosen there is room
// for 3, so of 5 matches the first 3 in SortCoreList's order are taken.
void CoreBatchPopup::Select(int32_t limit, const std::function<bool(const TarnCoreData&)>& isFit) {
  const auto& chosen = *m_AlreadySelectCoreList;
  std::vector<Rec<TarnCoreData>> found;
  for (const auto& [id, core] : AccountDataStore::instance()->core->inventory)
    if (std::ranges::find(chosen, id) == chosen.end() && isFit(*core)) found.push_back(core);
  // The difference is held at 0 before it becomes unsigned; a negative one would turn into a huge
  // room.
  const auto room = static_cast<size_t>(std::max(limit - static_cast<int32_t>(chosen.size()), 0));
  // Sorting matters just when something must be cut. If all matches fit, they stay in the order of
  // the inventory.
  if (found.size() > room) {
    std::ranges::stable_sort(found, &CoreBatchPopup::SortCoreList);
    found.resize(room);
  }
  m_SelectCoreList.clear();
  for (const auto& core : found) m_SelectCoreList.push_back(core->idCore);
  if (found.empty()) SayWhyNone();
}

// What keeps out every core of the ticked kinds, in the words for a single one.
void CoreBatchPopup::SayWhyNone() const {
  const auto type = m_IsSaleCore ? CoreListType::Sale : CoreListType::CoreEnchantMaterial;
  const int32_t idBase = m_IsSaleCore ? 0 : m_EnchatBaseCoreData->idCore;
  // All bits are set at first, and each ticked core keeps only the bits it shares with those
  // before it. Reasons 6 and 3 leave 2, the one common to both.
  int32_t reasons = -1;
  for (const auto& [id, core] : AccountDataStore::instance()->core->inventory)
    if (id != idBase && m_TempBatchFilterFlag.IsTicked(*core))
      reasons &= core->GetEnableSelectFlag(type, false, idBase);
  // It is still -1 if no core was ticked and 0 if the cores have no reason in common; both get the
  // general message.
  if (reasons > 0)
    Util::CheckNotSelectEnum(reasons);
  else
    AccountHooks::ShowMessage(Translate("No other core fits."));
}

// The least valuable go first.
bool CoreBatchPopup::SortCoreList(const Rec<TarnCoreData>& a, const Rec<TarnCoreData>& b) {
  // Lower evo, rank, enchant and idCore come first, but idDtCore is swapped between the sides and
  // so runs downwards: at equal evo, 20 comes before 10.
  return std::tie(a->evo, b->idDtCore, a->rank, a->enchant, a->idCore) <
         std::tie(b->evo, a->idDtCore, b->rank, b->enchant, b->idCore);
}

}  // namespace Tarn
