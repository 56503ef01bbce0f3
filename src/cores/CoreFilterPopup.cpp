/*
 * Lets the player tick which cores the list shows, working on a draft of the filter. ShowPopup
 * copies the given flag into both filterFlag and m_TempFilterFlag; ticks and the reset change only
 * the draft. Confirming copies the draft to filterFlag, saves it and tells the owner, while any
 * other way of closing lets the draft fall back to filterFlag.
 */
#include "cores/CoreFilterPopup.h"

#include "data/Texts.h"
#include "data/types/CoreTypes.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "records/DeviceSaveManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreFilterPopup,
           FIELDS(m_RaceFilterButtons, m_RoleFilterButtons, m_EvoRow, m_RankRow,
                  m_LockFilterButtons),
           IN(m_EvoRow, m_EvoFilterButtons), IN(m_RankRow, m_RankFilterButtons),
           SET(m_RaceFilterButtons, 7), SET(m_RoleFilterButtons, 5), SET(m_EvoFilterButtons, 6),
           SET(m_RankFilterButtons, 5), SET(m_LockFilterButtons, 2), WITH(m_EvoRow, RowLayout),
           WITH(m_RankRow, RowLayout), HEADING(m_EvoRow, "Stars"), HEADING(m_RankRow, "Rank"),
           HANDLERS(OnClickResetButton, OnClickConfirmButton, OnClickHideButton),
           LABEL(OnClickResetButton, CORE_LIST_EDIT_INIT), LABEL(OnClickConfirmButton, COMMON_OK),
           LABEL(OnClickHideButton, COMMON_CLOSE),
           LABEL(m_LockFilterButtons[0].m_ConditionText, "Unlocked"),
           LABEL(m_LockFilterButtons[1].m_ConditionText, COMMON_LOCK), LABEL(self, COMMON_FILTER))

void CoreFilterPopup::Show(const Args& values) {
  Super::Show(values);
  // With any other number of values the flags and buttons stay as they were.
  if (values.size() == 2)
    ShowPopup(values[0].As<CoreFilterFlag>(), values[1].As<CoreListSortType>());
  CompleteShowAnimation();
}
void CoreFilterPopup::Hide(const Args& values) {
  // Drops ticks that weren't confirmed. After a confirmation both flags are equal, so nothing is
  // lost.
  m_TempFilterFlag = filterFlag;
  CompleteHideAnimation();
}
void CoreFilterPopup::ShowPopup(const CoreFilterFlag& flag, CoreListSortType /*sortType*/) {
  filterFlag = m_TempFilterFlag = flag;
  UpdateUI();
}
Ref<CoreFilterPopup> CoreFilterPopup::SetOnConfirmButton(Action<Ref<CoreFilterPopup>> onClick) {
  m_OnClickConfirmButton = std::move(onClick);
  return this;
}

void CoreFilterPopup::UpdateUI() {
  const auto show = [this](const auto& buttons, CoreFilterRowType row) {
    const int32_t type = ToInt(row);
    CoreListFilterButtonItem::ShowRow(buttons, type, m_TempFilterFlag.GetRowFilterFlag(type),
                                      {this, &CoreFilterPopup::OnClickFilterItem});
  };
  show(m_RaceFilterButtons, CoreFilterRowType::Race);
  show(m_RoleFilterButtons, CoreFilterRowType::Role);
  show(m_EvoFilterButtons, CoreFilterRowType::Evo);
  show(m_RankFilterButtons, CoreFilterRowType::Rank);
  show(m_LockFilterButtons, CoreFilterRowType::Lock);

  // The names are consecutive entries of UITextEnum: the race button with index 2 shows the text
  // two places after RACE_HUMAN. An entry put in between would shift the names.
  const auto label = [](const auto& buttons, UITextEnum firstName) {
    for (const auto& button : buttons)
      button->SetText(Datatable::GetUIText(UITextEnum::CORE_FILTER_CONDITION_FORMAT,
                                           Datatable::GetUIText(ToInt(firstName) + button->index)));
  };
  label(m_RaceFilterButtons, UITextEnum::RACE_HUMAN);
  label(m_RoleFilterButtons, UITextEnum::ROLE_TANK);
}

void CoreFilterPopup::OnClickFilterItem(Ref<CoreListFilterButtonItem> item) {
  // Flag and tick are each turned over from their own state, so they must agree beforehand;
  // UpdateUI fills the buttons from the same draft.
  m_TempFilterFlag.Flip(item->type, item->index);
  item->SetCheckBox(!item->isEnableFilterActive);
}
void CoreFilterPopup::OnClickResetButton() {
  m_TempFilterFlag.ResetFlag();
  UpdateUI();
}
void CoreFilterPopup::OnClickConfirmButton() {
  // This comes before the callback, which gets the popup and can read filterFlag, and before the
  // hiding, because Hide overwrites the draft with filterFlag.
  filterFlag = m_TempFilterFlag;
  DeviceSaveManager::Inst()->SaveCorePopupFilterFlag(filterFlag.jsonData());
  m_OnClickConfirmButton(this);
  HideNoArgument();
}

}  // namespace Tarn
