/*
 * Shows the present target of one area or dungeon, together with its rewards and the count of
 * cleared main quests. ShowPopup stores the IDs, clears the old content and then follows one of
 * three paths: the area of the current main quest, a dungeon, or an area with nothing left to
 * beat. SetTitle and the click handlers read the stored IDs, so these must be set before anything
 * else runs. Reset hides all optional parts, and each path turns on just what it needs.
 */
#include "quests/TargetDetailInfoPopup.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "data/world/DungeonTables.h"
#include "data/world/QuestTables.h"
#include "data/world/StageLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "explore/ExplorationStageCardItem.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/TarnEPData.h"
#include "shop/RewardSlotItem.h"
#include "ui/PanelManager.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(TargetDetailInfoPopup,
           FIELDS(m_AreaTitleText, m_AreaClearProgressText, m_GradeText, m_NameText,
                  m_StageCardParent, m_RewardObject, m_AllClearObject, m_RemainTimeObject,
                  m_DungeonResetObject, m_StageCardPrefab, m_RewardSlotPrefab),
           IN(m_RewardObject, m_RewardSlotParent), IN(m_AllClearObject, m_AllClearText),
           IN(m_RemainTimeObject, m_RemainTimeTextLinker), WITH(m_RewardSlotParent, RowLayout),
           BIND(m_DungeonResetObject, OnClickDungeonReset),
           HANDLERS(OnClickAreaInfo, OnClickDefaultHideAction),
           LABEL(OnClickAreaInfo, LOBBY_MAIN_AREA_INFO_TITLE),
           LABEL(m_DungeonResetObject, COMMON_DUNGEON_RESET),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE),
           HEADING(m_AreaClearProgressText, LOBBY_MAIN_TARGET_CLEAR),
           LABEL(m_RewardObject, POPUP_TARGET_DETAIL_INFO_REWARD_TITLE))

void TargetDetailInfoPopup::Show(const Args& values) {
  Super::Show(values);
  // Without an ID nothing is filled, but the show animation is still completed below.
  if (!values.empty()) ShowPopup(values[0].As<int32_t>());
  CompleteShowAnimation();
}
void TargetDetailInfoPopup::ShowPopup(int32_t idSearch) {
  m_IDSearch = idSearch;
  m_IDDungeon = Datatable::GetIDDungeon(idSearch);
  const bool isMainQuest = idSearch == Store().GetMainQuestSearchID();
  // The main quest comes first, so an ID that matches it takes the main quest's stage even if it
  // also has a dungeon ID. Otherwise a dungeon gives its own target, and any other area keeps 0,
  // which the all-clear path below never looks up.
  m_IDStage = isMainQuest       ? Store().GetMainQuestStageID()
              : m_IDDungeon > 0 ? Store().GetDungeonTarget(idSearch)
                                : 0;
  // Has to come before the filling: it switches off the reward slots that AddReward then takes up
  // again, and the panels that the chosen path may leave alone.
  Reset();
  SetTitle();
  if (isMainQuest) {
    SetTargetInfo(idSearch, m_IDStage);
    const auto quest = Datatable::dtMainQuest[Store().GetCurrentAreaMainQuest()];
    m_RewardObject->SetActive(true);
    AddReward(quest->RewardItemID_0, quest->RewardItemVal_0);
    AddReward(quest->RewardItemID_1, quest->RewardItemVal_1);
    AddReward(quest->RewardItemID_2, quest->RewardItemVal_2);
    AddReward(quest->RewardItemID_3, quest->RewardItemVal_3);
  } else if (m_IDDungeon < 1) {
    m_AllClearObject->SetActive(true);
    m_AllClearText->SetText(Datatable::GetUIText(UITextEnum::POPUP_TARGET_DETAIL_INFO_ALL_CLEAR));
  } else {
    SetTargetInfo(idSearch, m_IDStage);
    const auto floor = Datatable::dtDungeonFloorData[Datatable::GetDungeonFloorDataID(
        idSearch, Store().GetDungeonNowFloor(idSearch))];
    // Without a row for the floor the target stays visible, while the reward panel remains hidden
    // as Reset left it.
    if (!floor) return;
    m_RewardObject->SetActive(true);
    AddReward(floor->RewardItemID_0, floor->RewardItemVal_0);
    AddReward(floor->RewardItemID_1, floor->RewardItemVal_1);
    AddReward(floor->RewardItemID_2, floor->RewardItemVal_2);
  }
}

void TargetDetailInfoPopup::Reset() {
  m_GradeText->SetText("");
  m_NameText->SetText("");
  for (auto& o : {m_StageCardParent, m_RewardObject, m_AllClearObject, m_RemainTimeObject,
                  m_DungeonResetObject})
    o->SetActive(false);
  // The slots are hidden, not destroyed. An inactive slot is what AddReward takes as free.
  for (auto& slot : m_RewardSlotItemList) slot->object()->SetActive(false);
}

void TargetDetailInfoPopup::SetTitle() {
  // Outside a dungeon the title names the area. A dungeon shows its floor range instead and is the
  // only case that offers the reset button.
  if (m_IDDungeon < 1) {
    m_AreaTitleText->SetText(Datatable::GetUIText(UITextEnum::POPUP_TARGET_DETAIL_INFO_AREA_TITLE,
                                                  Datatable::GetIDArea(m_IDSearch)));
  } else {
    // Both are filled by the call below through its parameters.
    int32_t first = 0, last = 0;
    Datatable::GetDungeonStartAndEndFloor(m_IDSearch, first, last);
    m_AreaTitleText->SetText(
        Datatable::GetUIText(UITextEnum::POPUP_TARGET_DETAIL_INFO_DUNGEON_TITLE, first, last));
    m_DungeonResetObject->SetActive(true);
  }
  m_AreaClearProgressText->SetText(
      ZU::Util::StringFormat("{0} / {1}", Store().GetClearMainQuestCount(m_IDSearch),
                             Store().GetMaxMainQuestCount(m_IDSearch)));
}

void TargetDetailInfoPopup::SetTargetInfo(int32_t idSearch, int32_t idStage) {
  const int32_t grade = Datatable::GetStageGrade(idStage);
  const bool isBoss = Datatable::GetIsBossStage(idStage);
  // Grades count from 1, so 1 is taken off: grade 1 gives STAGE_GRADE_NORNAL itself and grade 3
  // the text two entries later. The texts of the grades must stay next to each other in
  // UITextEnum.
  const std::string gradeName =
      Datatable::GetUIText(ToInt(UITextEnum::STAGE_GRADE_NORNAL) - 1 + grade);
  m_GradeText->SetText(Datatable::GetUIText(isBoss ? UITextEnum::POPUP_TARGET_DETAIL_INFO_BOSS
                                                   : UITextEnum::POPUP_TARGET_DETAIL_INFO_MONSTER,
                                            gradeName));
  // A boss has its own colour whatever its grade. For the rest, grade 1 maps to the ColorType of
  // value 0, grade 2 to value 1 and so on.
  QXExtensions::SetGameColor(m_GradeText,
                             isBoss ? ColorType::Boss : static_cast<ColorType>(grade - 1));
  m_NameText->SetText(Datatable::GetStageEnemyName(idStage));

  m_StageCardParent->SetActive(true);
  // The card is held in m_StageCardItem, which SetData below fills with a newly made record on
  // each call.
  Util::MakeItem(m_StageCardPrefab, m_StageCardParent, m_StageCardItem);
  auto card = Rec<TarnEPData>::New();
  card->idSearch = idSearch;
  card->category = Datatable::GetStageType(idStage);
  card->value = idStage;
  m_StageCardItem->SetData(card);
}

void TargetDetailInfoPopup::AddReward(int32_t idItem, int32_t count) {
  // An item ID of 0 marks an unused reward column, so the callers can pass every column without
  // checking it.
  if (idItem == 0) return;
  Ref<RewardSlotItem> slot;
  // Finds the first inactive slot; the test on slot keeps later ones from replacing it. After a
  // Reset with two slots in the list, the first two rewards reuse them and a third needs a new
  // one.
  for (auto& item : m_RewardSlotItemList)
    if (!slot && !item->object()->active()) slot = item;
  if (!slot)
    slot = Util::MakeListItem(m_RewardSlotPrefab, m_RewardSlotParent, m_RewardSlotItemList);
  // Besides showing the slot, this marks it as taken, so the next call doesn't overwrite this
  // reward.
  slot->object()->SetActive(true);
  slot->SetData(idItem, count, false, true);
}

void TargetDetailInfoPopup::OnClickAreaInfo() {
  HideNoArgument();
  // Opens the area that was last passed to ShowPopup, which need not be the one the player is in.
  PanelManager::inst()->PushPanel(PanelType::ExplorationMonsterInfo, false, {m_IDSearch});
}
void TargetDetailInfoPopup::OnClickDungeonReset() {
  HideNoArgument();
  PanelManager::inst()->PushPanel(PanelType::LobbyMain, false, {-1, true});
}

}  // namespace Tarn
