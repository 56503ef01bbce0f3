// What stands around the board: the search button of the area, fever, the line about the dungeon.
#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/types/PopupAlias.h"
#include "data/types/SoundTypes.h"
#include "data/world/AreaTables.h"
#include "data/world/QuestLookup.h"
#include "engine/Layout.h"
#include "explore/ExplorationButtonItem.h"
#include "explore/ExplorationFindExtraItem.h"
#include "explore/ExplorationMainPanel.h"
#include "explore/FeverWidgets.h"
#include "framework/SceneObjects.h"
#include "quests/ExplorationTargetInfoItem.h"
#include "records/TarnAreaData.h"
#include "records/TarnSearchBuff.h"
#include "shell/SoundManager.h"
#include "ui/GlobalPopupManager.h"

namespace Tarn {

// ----- fever -----

void ExplorationMainPanel::UpdateFeverState() {
  // Redraws what depends on the area's fever, including the choice of search button. It creates a
  // fever button but does not show it, so callers follow with UpdateFeverButtonData.
  m_ExplorationTargetInfo->SetData(m_SearchId);
  SetFeverState();
  SetExplorationButton();
  m_ExplorationFeverGauge->SetData(m_SearchId);
}

void ExplorationMainPanel::SetFeverState() {
  // At most one of the two effects plays: ready or active. In other states both are stopped, and
  // the music is the fever tune in the active state alone.
  const FeverState state = Store().GetFeverState(m_SearchId);
  const auto play = [](const Ref<QXEffectGenerator>& effect, bool on) {
    if (on)
      effect->Play();
    else
      effect->Stop();
  };
  play(m_FeverReadyEffect, state == FeverState::Ready);
  play(m_FeverOnEffect, state == FeverState::Active);
  SoundManager::PlayBGM(
      state == FeverState::Active ? SoundBGM::ExplorationFever : SoundBGM::ExplorationNormal, true,
      false);
}

void ExplorationMainPanel::UpdateFeverButtonData() {
  // Needs the button that SetExplorationButton makes; before that, or outside a fever area,
  // nothing happens.
  if (!m_ExplorationFeverButton || !Store().IsFeverArea(m_SearchId, false)) return;
  m_ExplorationFeverButton->object()->SetActive(true);
  m_ExplorationFeverButton->SetData(m_SearchId);
}

// ----- the search button -----

void ExplorationMainPanel::SetExplorationButton() {
  // Picks one of three buttons. The daily dungeon comes first, then fever, and the plain world
  // button is what remains, so two kinds cannot be chosen together.
  const bool isFever = !isDailyDungeon() && Store().IsFeverArea(m_SearchId, false);
  const bool isWorld = !isDailyDungeon() && !isFever;
  m_ExplorationButton->object()->SetActive(isWorld);
  if (isWorld) m_ExplorationButton->SetArea(SearchArea());
  if (isFever)
    MakeExplorationFeverButton();  // UpdateFeverButtonData shows it
  else if (m_ExplorationFeverButton)
    m_ExplorationFeverButton->object()->SetActive(false);
  // The special buttons are made when first needed and then hidden rather than destroyed. That is
  // why their existence says nothing about whether they are in use.
  if (isDailyDungeon()) MakeExplorationDungeonButton();
  if (m_ExplorationDungeonButton) {
    m_ExplorationDungeonButton->object()->SetActive(isDailyDungeon());
    if (isDailyDungeon()) m_ExplorationDungeonButton->SetData(m_SearchId);
  }
  // Comes last, since the lure goes to whichever button is active after the changes above.
  CheckLureExplorationButton();
}

void ExplorationMainPanel::MakeExplorationDungeonButton() {
  // Called at each update, so an existing button ends it here; otherwise every call would add
  // another button with its own click handler.
  if (m_ExplorationDungeonButton) return;
  Util::MakeItem(m_ExplorationDungeonButtonPrefab, object(), m_ExplorationDungeonButton);
  // Placed right behind the world button, so it takes the same spot in the layout: index 4 there
  // gives 5 here.
  m_ExplorationDungeonButton->object()->SetSiblingIndex(
      m_ExplorationButton->object()->siblingIndex() + 1);
  m_ExplorationDungeonButton->clickButtonDelegate.Add(
      this, &ExplorationMainPanel::OnDailyDungeonExplorationButtonClick);
}
void ExplorationMainPanel::MakeExplorationFeverButton() {
  if (m_ExplorationFeverButton) return;
  Util::MakeItem(m_ExplorationFeverButtonPrefab, object(), m_ExplorationFeverButton);
  m_ExplorationFeverButton->object()->SetSiblingIndex(
      m_ExplorationButton->object()->siblingIndex() + 1);
  // Fever searches go through the same handler as world searches, with the same check of cost and
  // remaining cards.
  m_ExplorationFeverButton->clickButtonDelegate.Add(
      this, &ExplorationMainPanel::OnClickWorldExplorationButton);
}

// It draws the eye when nothing is left to do.
void ExplorationMainPanel::CheckLureExplorationButton() {
  const auto& fever = m_ExplorationFeverButton;
  const auto& dungeon = m_ExplorationDungeonButton;
  // All are stopped first, because the active button may have changed since the last call. Then
  // one at most is started again, and none while cards are left.
  if (fever) fever->StopLureAnimation();
  if (dungeon) dungeon->StopLureAnimation();
  m_ExplorationButton->StopLureAnimation();
  if (!m_ExplorationCards->isAllClear()) return;
  // Existing is not enough here, as a hidden button is kept for later.
  if (fever && fever->object()->active())
    fever->PlayLureAnimation();
  else if (dungeon && dungeon->object()->active())
    dungeon->PlayLureAnimation();
  else
    m_ExplorationButton->PlayLureAnimation();
}

// ----- the rest -----

void ExplorationMainPanel::RebuildUpperLeftLayout() {
  // The inner group goes first, so that its parent is laid out with the new size.
  RebuildLayout(m_UpperLeftLayoutGroup);
  RebuildLayout(m_UpperLeftLayoutGroup->parent());
}

void ExplorationMainPanel::SetDesc() {
  const auto area = Store().GetAreaData(m_SearchId);
  // Empty until the floor's target is cleared, and also on the final boss floor. Otherwise a boss
  // floor has its own text, and other floors point to the next one.
  m_DescText->SetText(!area->isClearTarget() || area->isFinalBossFloor() ? ""
                      : area->isBossFloor()
                          ? Datatable::GetUIText(UITextEnum::LOBBY_MAIN_DUNGEON_BOSS_CLEAR_DESC)
                          : Datatable::GetUIText(UITextEnum::LOBBY_MAIN_DUNGEON_NEXT_FLOOR_DESC));
}

void ExplorationMainPanel::UpdateExplorationUI() {
  m_ExplorationCards->UpdateSubTarget();
  m_ExplorationCards->UpdateSubQuestUI();
  CheckLureExplorationButton();
}

// ----- changes of the account; also while another panel is shown -----

void ExplorationMainPanel::UpdateSearchBuff(int32_t type, Rec<TarnSearchBuff> searchBuff) {
  // The dungeons have a panel of their own: the one that was shown last says it.
  if (!searchBuff && Store().idSearchCurrent == m_SearchId)
    AccountHooks::ShowMessage(Datatable::GetUIText(
        UITextEnum::SEARCH_BUFF_END_MSG,
        Datatable::GetUIText(ToInt(UITextEnum::SEARCH_BUFF_TYPE_SB_ELIXIR_TYPE) - 1 + type)));
  // The message above is for every type of buff; the rest is for the elixir type and just when the
  // buff has changed. Remembering it keeps a repeated call from setting up the button again.
  if (type != SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE || searchBuff == m_OldSearchBuff) return;
  m_OldSearchBuff = searchBuff;
  SetExplorationButton();  // it may have changed the price
  m_FindExtraItem->SetData(m_SearchId);
}

void ExplorationMainPanel::UpdateSubQuestLog(int32_t, Rec<TarnNetElement>) {
  // A hidden panel draws nothing for quest changes.
  if (!ActiveAndEnabled()) return;
  // While the cards come, what follows them is still to be shown anyway.
  if (!m_IsPlayingShowCards || m_Reveals) AfterCardDraw({});
  // This order matters: the first call may make the fever button that the second one shows.
  UpdateFeverState();
  UpdateFeverButtonData();
}
void ExplorationMainPanel::UpdateSubQuest(int32_t, bool) {
  if (ActiveAndEnabled()) m_ExplorationCards->UpdateSubTarget();
}

// ----- automatic exploration -----

void ExplorationMainPanel::UpdateAutoExplorationButton() {
  const bool isShown =
      !isDailyDungeon() && Store().IsExistArea(Datatable::settingData->AutoExplorationEnableArea);
  m_AutoExplorationButtonObject->SetActive(isShown);
  // When the area does not allow it yet, the button is grey but still takes taps, and the tap
  // explains what is missing.
  if (isShown) m_AutoExplorationButtonGrayScale->SetActive(!IsEnableAutoExploration());
}

// Either of the two, when it is asked for, is enough.
bool ExplorationMainPanel::IsEnableAutoExploration() const {
  if (isDailyDungeon()) return false;
  const int32_t quest = SearchArea()->AutoExplorationMainQuest;
  const int32_t searches = SearchArea()->AutoExplorationSearchCount;
  // An area that asks for nothing is open at once. With 10 searches asked for, a count of 9 is too
  // few unless the quest is done. The test for searches above 0 is needed, since any count reaches
  // 0 and would open an area that asks for a quest alone.
  return (quest == 0 && searches == 0) || Store().IsCompletedQuest(true, quest) ||
         (searches > 0 && Store().GetAreaData(m_SearchId)->count >= searches);
}

std::string ExplorationMainPanel::GetAutoExplorationDisableMsg() const {
  const int32_t quest = SearchArea()->AutoExplorationMainQuest;
  const int32_t searches = SearchArea()->AutoExplorationSearchCount;
  // Meant for a disabled button, so at least one condition is set. Without a quest the searches
  // must be the reason; with one, the text names the quest and adds the searches if they are asked
  // for too.
  if (quest == 0)
    return Datatable::GetUIText(UITextEnum::LOBBY_MAIN_AUTO_EXPLORATION_DISABLE_SEARCH, searches);
  // The index counts from 0 and the player from 1, so the first quest is shown as 1.
  const int32_t position = Datatable::GetMainQuestIndex(m_SearchId, quest) + 1;
  const std::string leader = Datatable::GetMainQuestLeaderMonsterName(quest).value_or("");
  return searches < 1 ? Datatable::GetUIText(UITextEnum::LOBBY_MAIN_AUTO_EXPLORATION_DISABLE_TARGET,
                                             position, leader)
                      : Datatable::GetUIText(UITextEnum::LOBBY_MAIN_AUTO_EXPLORATION_DISABLE_ALL,
                                             position, leader, searches);
}

void ExplorationMainPanel::OnClickAutoExplorationButton() {
  if (!IsEnableAutoExploration()) return AccountHooks::ShowMessage(GetAutoExplorationDisableMsg());
  // The alias is set on a popup that really opened; if none comes back, the tap ends here.
  if (auto popup = GlobalPopupManager::Inst()->ShowPopupByName("AutoExplorationStartPopup"))
    popup->SetAlias(PopupAlias::AutoExploration);
}

}  // namespace Tarn
