/*
 * Lets the player set up, start, watch and end an automatic exploration, then read what it
 * brought. The start popup loads the stored settings into a record and hands it to the setting
 * popup or to the manager's StartPlay; both popups edit their record directly and write it to the
 * device when they hide. During a run another popup shows the figures, and its button either ends
 * the run or reserves that, by scene and panel. The result popup turns the reason and its value
 * into a sentence.
 */
#include "explore/AutoExplorationPopups.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/PopupAlias.h"
#include "engine/SceneData.h"
#include "explore/AutoExplorationManager.h"
#include "framework/Global.h"
#include "framework/SafeMath.h"
#include "pvp/Formation.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnUserData.h"
#include "server/TarnHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(AutoExplorationStartPopup, FIELDS(m_SearchCountText, m_SearchCountSlider),
           BIND(m_SearchCountSlider, OnValueChangedSearchCountSlider),
           HANDLERS(OnClickSettingBtn, OnClickStartBtn, OnClickDefaultHideAction),
           LABEL(self, AUTO_EXPLORATION_START_POPUP_TITLE), LABEL(OnClickSettingBtn, SETTING_TITLE),
           HEADING(m_SearchCountText, AUTO_EXPLORATION_START_POPUP_COUNT),
           LABEL(OnClickStartBtn, AUTO_EXPLORATION_START_POPUP_START), EXPECTED(OnClickStartBtn),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE))
SCENE_DATA(
    AutoExplorationSettingPopup,
    FIELDS(m_TabButtonGroup, m_SearchCountText, m_SearchCountSlider, m_ScrollRects,
           m_AlarmCheckBox),
    IN(m_ScrollRects[0].content, m_StopItemRow, m_StopCardRow),
    IN(m_ScrollRects[1].content, m_PlayMonsterStageRow, m_PlayBattleRow, m_PlayGatherRow),
    IN(m_StopItemRow, m_StopItemButtons), IN(m_StopCardRow, m_StopCardButtons),
    IN(m_PlayMonsterStageRow, m_PlayMonsterStageButtons), IN(m_PlayBattleRow, m_PlayBattleButtons),
    IN(m_PlayGatherRow, m_PlayGatherButtons),
    HEADING(m_StopItemRow, AUTO_EXPLORATION_SETTING_POPUP_ITEM_STOP),
    HEADING(m_StopCardRow, AUTO_EXPLORATION_SETTING_POPUP_CARD_STOP),
    HEADING(m_PlayMonsterStageRow, AUTO_EXPLORATION_SETTING_POPUP_PLAY_STAGE_BATTLE),
    HEADING(m_PlayBattleRow, AUTO_EXPLORATION_SETTING_POPUP_PLAY_ETC_BATTLE),
    HEADING(m_PlayGatherRow, AUTO_EXPLORATION_SETTING_POPUP_PLAY_GATHER), SET(m_ScrollRects, 2),
    SET(m_StopItemButtons, 2), SET(m_StopCardButtons, 4), SET(m_PlayMonsterStageButtons, 4),
    SET(m_PlayBattleButtons, 5), SET(m_PlayGatherButtons, 2),
    BIND(m_SearchCountSlider, OnValueChangedSearchCountSlider),
    BIND(m_AlarmCheckBox, OnClickAlarmCheckBox),
    HEADING(m_SearchCountText, AUTO_EXPLORATION_START_POPUP_COUNT),
    LABEL(m_AlarmCheckBox, AUTO_EXPLORATION_SETTING_POPUP_ALARM),
    HANDLERS(OnClickSearchCountMinusXBtn, OnClickSearchCountMinusBtn, OnClickSearchCountPlusBtn,
             OnClickSearchCountPlusXBtn, OnClickResetBtn, OnClickStartBtn,
             OnClickDefaultHideAction),
    LABEL(self, AUTO_EXPLORATION_SETTING_POPUP_TITLE), LABEL(OnClickResetBtn, CORE_LIST_EDIT_INIT),
    LABEL(OnClickSearchCountMinusBtn, "-"), LABEL(OnClickSearchCountMinusXBtn, "--"),
    LABEL(OnClickSearchCountPlusBtn, "+"), LABEL(OnClickSearchCountPlusXBtn, "++"),
    LABEL(OnClickStartBtn, AUTO_EXPLORATION_START_POPUP_START),
    TABS(m_TabButtonGroup, AUTO_EXPLORATION_SETTING_POPUP_STOP_TITLE,
         AUTO_EXPLORATION_SETTING_POPUP_PLAY_TITLE),
    LABEL(m_StopItemButtons[0].m_ConditionText, COMMON_ETHER),
    LABEL(m_StopItemButtons[1].m_ConditionText, COMMON_ITEM),
    LABEL(m_StopCardButtons[0].m_ConditionText, LOBBY_MAIN_TARGET),
    LABEL(m_StopCardButtons[1].m_ConditionText, LOBBY_MAIN_EP_WORLDBOSS),
    LABEL(m_StopCardButtons[2].m_ConditionText, AUTO_EXPLORATION_SETTING_POPUP_NOT_PERFECT_CLEAR),
    LABEL(m_StopCardButtons[3].m_ConditionText, CONTENT_TYPE_PVP),
    LABEL(m_PlayMonsterStageButtons[0].m_ConditionText, STAGE_GRADE_NORNAL),
    LABEL(m_PlayMonsterStageButtons[1].m_ConditionText, STAGE_GRADE_ELITE),
    LABEL(m_PlayMonsterStageButtons[2].m_ConditionText, STAGE_GRADE_NAMED),
    LABEL(m_PlayMonsterStageButtons[3].m_ConditionText, STAGE_GRADE_LEGENDARY),
    LABEL(m_PlayBattleButtons[0].m_ConditionText, LOBBY_MAIN_TARGET),
    LABEL(m_PlayBattleButtons[1].m_ConditionText, COMMON_BOSS),
    LABEL(m_PlayBattleButtons[2].m_ConditionText, AUTO_EXPLORATION_SETTING_POPUP_NOT_PERFECT_CLEAR),
    LABEL(m_PlayBattleButtons[3].m_ConditionText, AUTO_EXPLORATION_SETTING_POPUP_PLAY_SUBQUEST),
    LABEL(m_PlayBattleButtons[4].m_ConditionText, CONTENT_TYPE_PVP),
    LABEL(m_PlayGatherButtons[0].m_ConditionText, DAILY_QUEST_CATEGORY_GATHER_HERB),
    LABEL(m_PlayGatherButtons[1].m_ConditionText, DAILY_QUEST_CATEGORY_GATHER_VEIN),
    LABEL(OnClickDefaultHideAction, COMMON_CLOSE))
SCENE_DATA(AutoExplorationPopup, FIELDS(m_InfoText, m_EffectObject),
           SET(m_IsUseDefaultBackground, false), SET(m_IsIgnoreHidePopupByBackButtonManager, true),
           HANDLERS(OnClickStopBtn), IN(OnClickStopBtn, m_StopButtonText),
           LABEL(m_StopButtonText, AUTO_EXPLORATION_STOP))
SCENE_DATA(AutoExplorationResultPopup, FIELDS(m_InfoText, m_ReasonText),
           HANDLERS(OnClickDefaultHideAction), LABEL(self, AUTO_EXPLORATION_RESULT_POPUP_TITLE),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE), SET(m_IsPauseEventAction, true))

using Datatable::GetUIText;
using Setting = AutoExplorationSettingData;

namespace {

// At least 1 even if the table holds less: counts are clamped to 1..MaxCount(), and std::clamp is
// undefined when its upper bound lies below the lower one.
int32_t MaxCount() { return std::max(Datatable::settingData->AutoExplorationMaxCount, 1); }
// A popup that hides before it was given a record leaves the stored settings as they are.
void SaveSetting(const Rec<Setting>& setting) {
  if (setting) DeviceSaveManager::Inst()->SaveAutoExplorationSetting(*setting);
}
void StartRun(const Rec<Setting>& setting) { AutoExplorationManager::Inst()->StartPlay(setting); }

}  // namespace

// ----- AutoExplorationStartPopup -----

void AutoExplorationStartPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup();
  CompleteShowAnimation();
}
// Edits a new record, so nothing reaches the device before Save. The slider gets its range before
// its value. A stored count above the limit comes down at once: 80 with a limit of 50 is shown,
// and later saved, as 50.
void AutoExplorationStartPopup::ShowPopup() {
  m_SettingData = Rec<Setting>::New(DeviceSaveManager::Inst()->LoadAutoExplorationSetting());
  m_SearchCountSlider->SetRange(1, static_cast<float>(MaxCount()));
  SetSearchCount(m_SettingData->searchCount);
}
void AutoExplorationStartPopup::Hide(const Args& values) {
  Save();
  CompleteHideAnimation();
}
void AutoExplorationStartPopup::Save() const { SaveSetting(m_SettingData); }

// Record, slider and text change together. The record is written before the slider, so a slider
// that reports its new value back meets the same count.
void AutoExplorationStartPopup::SetSearchCount(int32_t count) {
  count = std::clamp(count, 1, MaxCount());
  m_SettingData->searchCount = count;
  m_SearchCountSlider->SetValue(static_cast<float>(count));
  m_SearchCountText->SetText(GetUIText(UITextEnum::COMMON_COUNT_FORMAT, count));
}
// The slider works in floats, the run in whole searches: 7.9 becomes 7, and SetSearchCount then
// puts the slider itself on 7.
void AutoExplorationStartPopup::OnValueChangedSearchCountSlider(float value) {
  SetSearchCount(ZU::Util::Truncate(value));
}
// Passes on this popup's own record, so a count changed here and not yet saved goes along.
void AutoExplorationStartPopup::OnClickSettingBtn() {
  GlobalPopupManager::Inst()
      ->ShowPopup(TemplateOf<AutoExplorationSettingPopup>(), {m_SettingData})
      ->SetAlias(PopupAlias::AutoExploration);
  HideNoArgument();
}
void AutoExplorationStartPopup::OnClickStartBtn() {
  StartRun(m_SettingData);
  HideNoArgument();
}

// ----- AutoExplorationSettingPopup -----

void AutoExplorationSettingPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup(values.at(0).As<Rec<Setting>>());
  CompleteShowAnimation();
}
// Takes the caller's record instead of loading one. InitUI must come first, as it sets the
// slider's range and UpdateUI the value.
void AutoExplorationSettingPopup::ShowPopup(Rec<Setting> data) {
  m_SettingData = data;
  InitUI();
  UpdateUI();
}
void AutoExplorationSettingPopup::Hide(const Args& values) {
  Save();
  CompleteHideAnimation();
}
void AutoExplorationSettingPopup::Save() const { SaveSetting(m_SettingData); }

void AutoExplorationSettingPopup::InitUI() {
  m_TabButtonGroup->Init({this, &AutoExplorationSettingPopup::OnClickTabButton})
      ->OnTouchTabButton(ToInt(TabType::Stop));
  m_SearchCountSlider->SetRange(1, static_cast<float>(MaxCount()));
}
// The index is a TabType and also the place in m_ScrollRects. Every list goes back to its
// beginning, so a tab doesn't open half scrolled.
void AutoExplorationSettingPopup::OnClickTabButton(int32_t index) {
  for (size_t i = 0; i < m_ScrollRects.size(); ++i) {
    m_ScrollRects[i]->object()->SetActive(static_cast<int32_t>(i) == index);
    m_ScrollRects[i]->MoveContent(Vector2(0));
  }
}

void AutoExplorationSettingPopup::UpdateUI() {
  using enum AutoExplorationFilterType;
  SetSearchCount(m_SettingData->searchCount);
  SetFilterItems(StopItem, m_StopItemButtons);
  SetFilterItems(StopCard, m_StopCardButtons);
  SetFilterItems(PlayMonsterStage, m_PlayMonsterStageButtons);
  SetFilterItems(PlayBattle, m_PlayBattleButtons);
  SetFilterItems(PlayGather, m_PlayGatherButtons);
  m_AlarmCheckBox->SetCheckBoxOn(m_SettingData->isAlarm);
}
// Clamps before it stores, so neither the step buttons, the slider nor a reset leave a count in
// the record that is out of range.
void AutoExplorationSettingPopup::SetSearchCount(int32_t count) {
  count = std::clamp(count, 1, MaxCount());
  m_SettingData->searchCount = count;
  m_SearchCountSlider->SetValue(static_cast<float>(count));
  m_SearchCountText->SetText(std::to_string(count));
}
// May go past either end, since SetSearchCount clamps: with a limit of 50, 45 + 10 ends at 50 and
// 8 - 10 at 1.
void AutoExplorationSettingPopup::ChangeSearchCount(int32_t delta) {
  SetSearchCount(m_SettingData->searchCount + delta);
}
void AutoExplorationSettingPopup::OnValueChangedSearchCountSlider(float value) {
  SetSearchCount(ZU::Util::Truncate(value));
}

// Points into the record, so SetFilterItems reads and OnClickFilterItem writes the same field.
// PlayBattleReward has no buttons here and gives null.
int32_t* AutoExplorationSettingPopup::MaskOf(AutoExplorationFilterType type) const {
  switch (type) {
    case AutoExplorationFilterType::StopItem:
      return &m_SettingData->stopItemType;
    case AutoExplorationFilterType::StopCard:
      return &m_SettingData->stopCardType;
    case AutoExplorationFilterType::PlayMonsterStage:
      return &m_SettingData->playMonsterStageType;
    case AutoExplorationFilterType::PlayBattle:
      return &m_SettingData->playBattleType;
    case AutoExplorationFilterType::PlayGather:
      return &m_SettingData->playGatherType;
    case AutoExplorationFilterType::PlayBattleReward:
      break;
  }
  return nullptr;
}
// A button's place in its list is its bit in the mask, so reordering the buttons in the scene data
// changes what saved settings mean. The type must be one that MaskOf has a field for, as the
// pointer is used unchecked; UpdateUI passes only such types.
void AutoExplorationSettingPopup::SetFilterItems(AutoExplorationFilterType type,
                                                 const Buttons& buttons) {
  for (size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]
        ->SetData(ToInt(type), static_cast<int32_t>(i))
        ->SetOnClickItem({this, &AutoExplorationSettingPopup::OnClickFilterItem});
    buttons[i]->SetCheckBox((*MaskOf(type) >> i & 1) == 0);
  }
}
// Flips the one bit and the button's look without a full UpdateUI. XOR works both ways: mask 3
// with button 0 becomes 2, and a second click makes it 3 again.
void AutoExplorationSettingPopup::OnClickFilterItem(Ref<CoreListFilterButtonItem> button) {
  if (int32_t* mask = MaskOf(To<AutoExplorationFilterType>(button->type)))
    *mask ^= 1 << button->index;
  button->SetCheckBox(!button->isEnableFilterActive);
}
void AutoExplorationSettingPopup::OnClickAlarmCheckBox() {
  m_SettingData->isAlarm = !m_SettingData->isAlarm;
  m_AlarmCheckBox->SetCheckBoxOn(m_SettingData->isAlarm);
}
// Resets the record in place; the device keeps the old settings until the popup hides.
void AutoExplorationSettingPopup::OnClickResetBtn() {
  m_SettingData->Reset();
  UpdateUI();
}
void AutoExplorationSettingPopup::OnClickStartBtn() {
  StartRun(m_SettingData);
  HideNoArgument();
}

// ----- AutoExplorationPopup -----

void AutoExplorationPopup::OnCreated() {
  Super::OnCreated();
  if (auto panels = PanelManager::inst())
    panels->willShowPanelAction.Add(this, &AutoExplorationPopup::OnWillShowPanel);
  // Without an info text there is nothing to redraw when the user data changes.
  if (m_InfoText)
    TarnHandler::updateUserDelegate.Add(this, &AutoExplorationPopup::OnUpdateUserData);
}
// The delegates can outlive this popup and would call into a destroyed object if it stayed
// registered. The PanelManager may be gone before it, hence the check.
void AutoExplorationPopup::OnDestroyed() {
  if (auto panels = PanelManager::inst())
    panels->willShowPanelAction.Remove(this, &AutoExplorationPopup::OnWillShowPanel);
  TarnHandler::updateUserDelegate.Remove(this, &AutoExplorationPopup::OnUpdateUserData);
  Super::OnDestroyed();
}

void AutoExplorationPopup::Show(const Args& values) {
  Super::Show(values);
  m_SettingData = values.at(0).As<Rec<Setting>>();
  m_ResultData = values.at(1).As<Rec<AutoExplorationResultData>>();
  SetInfoText();
  SetStopButton();
  CompleteShowAnimation();
}
// The text's placeholders depend on this order: {0} searches done, {1} searches wanted, {2} fever,
// {3} gold, {4} ether, {5} battles won, {6} battles lost.
void AutoExplorationPopup::SetInfoText() {
  if (!m_InfoText) return;
  const auto& r = *m_ResultData;
  m_InfoText->SetText(GetUIText(UITextEnum::AUTO_EXPLORATION_PROGRESS_INFO, r.searchCount,
                                m_SettingData->searchCount, r.feverCount, r.gold, r.ether,
                                r.succBattleCount, r.failBattleCount));
}
// User data can change before Show has set the records, hence the guard. The figures are brought
// up to date at once; the text follows in a pushed task and shows what the record holds by then.
// Once the run has stopped, Check leaves the figures alone.
void AutoExplorationPopup::UpdateUserData() {
  if (!m_ResultData) return;
  m_ResultData->Check(*Store().user);
  ZU::Global::PushTask(Action<>(this, &AutoExplorationPopup::SetInfoText));
}

// Whether a press ends the run on the spot. Without a force the exploration panel must be the
// current one and the scene the lobby; having no operator unit counts as the lobby.
bool AutoExplorationPopup::IsEnableStop() const {
  const auto app = BaseOperatorUnit::instance();
  return m_isForceStop || ((!app || app->sceneType() == PlaySceneType::Lobby) &&
                           PanelManager::IsShowCurrentPanel(PanelType::ExplorationMain));
}
// A direct stop goes before a reservation: if both apply, the text is the plain stop and the
// effect is off. Call this after a change to the flags or the panel, as the button doesn't follow
// them by itself.
void AutoExplorationPopup::SetStopButton() {
  const bool isReserved = AutoExplorationManager::Inst()->isReserveStop;
  const bool isStop = IsEnableStop();
  m_StopButtonText->SetText(GetUIText(isStop ? UITextEnum::AUTO_EXPLORATION_STOP
                                      : isReserved
                                          ? UITextEnum::AUTO_EXPLORATION_STOP_RESERVE_CANCEL
                                          : UITextEnum::AUTO_EXPLORATION_STOP_RESERVE));
  m_EffectObject->SetActive(!isStop && isReserved);
}
// Asks IsEnableStop again instead of going by the button's text, since the scene or panel may have
// changed after that was set. Where only a reservation is possible, a second press takes it back.
void AutoExplorationPopup::OnClickStopBtn() {
  const auto manager = AutoExplorationManager::Inst();
  if (IsEnableStop())
    manager->StopPlay(AutoExplorationStopReason::UserAction, 0);
  else
    ChangeReserveStop(!manager->isReserveStop);
}
// The reservation is kept in the manager, so the lobby popup and the battle popup share it.
void AutoExplorationPopup::ChangeReserveStop(bool isReserve) {
  AutoExplorationManager::Inst()->isReserveStop = isReserve;
  SetStopButton();
}
// Holds until an active popup hears of the next panel, as OnWillShowPanel sets the flag anew.
void AutoExplorationPopup::SetForceStop() {
  m_isForceStop = true;
  SetStopButton();
}
// Goes by panelData, since the panel is only about to be shown. Gather sets the force;
// ExplorationMain and GameFormEdit clear it, even one from SetForceStop. An inactive popup keeps
// its old flag.
void AutoExplorationPopup::OnWillShowPanel(Rec<PanelData> panelData) {
  if (!object()->active()) return;
  // From the formation a battle leads back; from anywhere else the run can only be ended.
  m_isForceStop =
      panelData->type != PanelType::ExplorationMain && panelData->type != PanelType::GameFormEdit;
  SetStopButton();
}

// ----- AutoExplorationResultPopup -----

void AutoExplorationResultPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup(*values.at(0).As<Rec<Setting>>(), *values.at(1).As<Rec<AutoExplorationResultData>>(),
            values.at(2).As<AutoExplorationStopReason>(), values.at(3).As<int32_t>());
  CompleteShowAnimation();
}
void AutoExplorationResultPopup::ShowPopup(const Setting& setting,
                                           const AutoExplorationResultData& r,
                                           AutoExplorationStopReason reason, int32_t reasonValue) {
  m_InfoText->SetText(
      GetUIText(UITextEnum::AUTO_EXPLORATION_RESULT_INFO, r.searchCount, setting.searchCount,
                Util::GetFormattedTime(ZU::Util::Truncate(r.time), m_InfoText->fontSize()),
                r.feverCount, r.gold, r.ether, r.succBattleCount, r.failBattleCount));
  // Names the thing that ended the run, for the placeholder in the reason text. It stays empty for
  // reasons that need no name. The meaning of reasonValue depends on the reason: an item's id, a
  // kind of card or a hero's id.
  std::string what;
  if (reason == AutoExplorationStopReason::StopItem) what = Datatable::GetItemName(reasonValue);
  // The card texts must follow one another in the order of AutoExplorationStopCardType: a value of
  // 2 picks the second text after the TARGET one.
  if (reason == AutoExplorationStopReason::StopCard)
    what = GetUIText(ToInt(UITextEnum::AUTO_EXPLORATION_STOP_CARD_TARGET) + reasonValue);
  // An unusable formation explains itself instead of using the row of reason texts: 0 asks to
  // select a hero, another value is the id of the hero at fault.
  if (reason == AutoExplorationStopReason::Formation)
    return m_ReasonText->SetText(reasonValue == 0
                                     ? GetUIText(UITextEnum::COMMON_SELECT_HERO)
                                     : Formation::WhyUnusable(Store().GetHeroData(reasonValue)));
  // The reason texts must lie in a row in the order of AutoExplorationStopReason; a reason
  // inserted in one place needs its text in the other.
  const int32_t text =
      ToInt(UITextEnum::AUTO_EXPLORATION_RESULT_REASON_SEARCH_COUNT) + ToInt(reason);
  m_ReasonText->SetText(what.empty() ? GetUIText(text) : GetUIText(text, what));
}

}  // namespace Tarn
