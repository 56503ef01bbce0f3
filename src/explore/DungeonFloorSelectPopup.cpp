/*
 * Shows the blocks of floors of one dungeon, with the dungeon tokens the player has and the time
 * until the next. The lobby hooks at the end open the popup with a dungeon's id; it looks up the
 * row and fills one list item for each block that exists. A click on an open item goes through the
 * popup to the action the caller set, while a locked item only tells its unlock condition. The
 * token line is refreshed on showing, on a change of the player's tokens and through the
 * countdown's callback.
 */
#include "explore/DungeonFloorSelectPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "data/world/StageLookup.h"
#include "engine/SceneData.h"
#include "explore/ExplorationCardItem.h"
#include "framework/SceneObjects.h"
#include "records/TarnUserData.h"
#include "shell/AssetBundleManager.h"
#include "shell/WorldMap.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(DungeonFloorSelectPopup,
           FIELDS(m_DungeonNameText, m_ExplorationCostText, m_RemainTimeText, m_ScrollRect,
                  m_FloorListItemPrefab),
           HANDLERS(OnClickCloseButton), LABEL(OnClickCloseButton, COMMON_CLOSE),
           HEADING(m_ExplorationCostText, ITEM_TYPE_DUNGEON_TOKEN),
           HEADING(m_RemainTimeText, "Another one in"))
SCENE_DATA(DungeonFloorListItem,
           FIELDS(m_DungeonBossFaceRawImage, m_FloorText, m_LVText, m_TargetBossNameText,
                  m_NewFloorText, m_DisableBGObject, m_UnlockConditionText, m_FloorInfoButton,
                  m_GrayScaleGroup),
           ON(m_GrayScaleGroup, self), BIND(self, OnClickThisButton),
           BIND(m_FloorInfoButton, OnClickAreaInfoButton),
           LABEL(m_FloorInfoButton, BASE_NAVIGATION_BUTTON_TYPE_INFO))

using Datatable::GetUIText;

// ----- DungeonFloorListItem -----

Ref<DungeonFloorListItem> DungeonFloorListItem::SetData(int32_t floorSearchIDIndex,
                                                        int32_t searchID, int32_t endFloor) {
  m_SearchID = searchID;
  // Returns the item even when a row is missing, because ShowPopup chains the click setters onto
  // the result.
  auto miss = [this](const std::string& text) {
    LogWarning(text);
    return this;
  };
  const auto area = Datatable::dtSearch_Area[searchID];
  if (!area) return miss("not contain key searchID : " + std::to_string(searchID));
  const auto boss = Datatable::dtStageData[area->BossStage];
  if (!boss)
    return miss("not contain key areaDTData.BossStage : " + std::to_string(area->BossStage));
  const auto leader = DatatableExtensions::EnemyLeaderInfo(boss);
  if (!leader) return miss("stageEnemiesInfo is null!");

  // Either one is enough: the area that unlocks this one has been cleared, or the player already
  // has this area.
  const bool isOpen =
      Store().IsExistAreaClearFlag(area->SearchIDForUnlock) || Store().IsExistArea(searchID);
  m_DisableBGObject->SetActive(!isOpen);
  m_GrayScaleGroup->SetActive(!isOpen);
  // Whether this text is visible also serves as the item's locked state. OnClickThisButton and
  // Explanation read it from here, so hiding the text for another reason would make the item
  // behave as open.
  m_UnlockConditionText->object()->SetActive(!isOpen);
  m_FloorInfoButton->object()->SetActive(false);
  m_FloorText->SetText(area->Name());
  m_LVText->SetText(GetUIText(UITextEnum::COMMON_DUNGEON_LV_FORMAT, area->MinLv, area->MaxLv));
  // Only the name is kept secret on a locked floor. The face below is set in both cases.
  m_TargetBossNameText->SetText(isOpen ? DatatableExtensions::Name(leader) : "???");
  Util::SetSprite(*m_DungeonBossFaceRawImage,
                  AssetBundleManager::GetFaceSprite(DatatableExtensions::FaceImage(leader)), 0, 0,
                  0.21f, 0.25f);
  // New means open but never searched, so the mark goes away once the search count is above 0.
  const bool isNew = isOpen && Store().GetAreaSearchCount(searchID) == 0;
  m_NewFloorText->object()->SetActive(isNew);
  if (isNew) m_NewFloorText->SetText(GetUIText(UITextEnum::LOBBY_MAIN_EP_NEW));
  // The first block waits for another area and names it. A later block names the last floor of the
  // block before it, so an endFloor of 10 puts 10 into the text. It is filled in for open floors
  // too, where it stays hidden.
  m_UnlockConditionText->SetText(
      floorSearchIDIndex != 0
          ? GetUIText(UITextEnum::COMMON_DUNGEON_UNLOCK_CONDITION_FORMAT, endFloor)
          : GetUIText(UITextEnum::LOBBY_MAIN_AREA_DISABLE_MODE,
                      Datatable::GetAreaName(area->SearchIDForUnlock)));
  return this;
}

Ref<DungeonFloorListItem> DungeonFloorListItem::SetOnClickFloorLitItem(Action<int32_t> onClick) {
  m_OnClickFloorListItem = std::move(onClick);
  return this;
}
Ref<DungeonFloorListItem> DungeonFloorListItem::SetOnClickFloorInfoButton(Action<int32_t> onClick) {
  m_OnClickFloorInfoButton = std::move(onClick);
  return this;
}
void DungeonFloorListItem::OnClickThisButton() {
  if (m_UnlockConditionText->object()->active())
    AccountHooks::ShowMessage(m_UnlockConditionText->text());
  else
    m_OnClickFloorListItem(m_SearchID);
}

std::string DungeonFloorListItem::Explanation() const {
  return m_UnlockConditionText->object()->active()
             ? m_UnlockConditionText->text()
             : ExplainStage(m_SearchID, Datatable::GetAreaBossStage(m_SearchID));
}

// ----- DungeonFloorSelectPopup -----

void DungeonFloorSelectPopup::OnFirstFrame() {
  // The store is given this popup as a receiver, so OnDestroyed has to take it back before the
  // object goes away.
  PlayerDataStore::RegistCallback(PlayerDataFieldType::DungeonToken, this);
}
void DungeonFloorSelectPopup::OnDestroyed() {
  PlayerDataStore::UnregistCallback(PlayerDataFieldType::DungeonToken, this);
  Super::OnDestroyed();
}
void DungeonFloorSelectPopup::UpdateData(PlayerDataFieldType, const std::string&) {
  // A change is skipped while the popup isn't in the scene. Nothing is lost, since ShowPopup reads
  // the tokens again.
  if (object()->ActiveInScene()) InitDungeonToken();
}

void DungeonFloorSelectPopup::Show(const Args& values) {
  Super::Show(values);
  // Without an argument the list stays as it was last filled.
  if (!values.empty()) ShowPopup(values[0].As<int32_t>());
  CompleteShowAnimation();
}
Ref<DungeonFloorSelectPopup> DungeonFloorSelectPopup::SetOnClickFloorItem(Action<int32_t> onClick) {
  m_OnClickFloorItem = std::move(onClick);
  return this;
}
void DungeonFloorSelectPopup::OnClickFloorInfoButton(int32_t searchID) {
  PanelManager::inst()->PushPanel(PanelType::ExplorationMonsterInfo, false, {searchID});
}

void DungeonFloorSelectPopup::ShowPopup(int32_t idDungeonMain) {
  InitDungeonToken();
  // Cleared before the lookup, so that an unknown id leaves no floors of the dungeon shown before.
  m_ScrollRect->Clear();
  const auto dungeon = Datatable::dtDungeonMain[idDungeonMain];
  if (!dungeon)
    return LogWarning("not containKey idDungeonMain : " + std::to_string(idDungeonMain));
  m_DungeonNameText->SetText(dungeon->Name());
  for (int32_t i = 0; i < dungeon->NumFloor; ++i) {
    const int32_t id = GetFloorAreaIDByIndex(*dungeon, i);
    // An id of 0 means there is no block in this place. The loop goes on, as a later place may
    // still have one.
    if (id == 0) continue;
    // For the first block the index is -1, which gives 0, so no end floor is looked up for it.
    const int32_t before = GetFloorAreaIDByIndex(*dungeon, i - 1);
    m_ScrollRect->GetReuseItem(m_FloorListItemPrefab)
        ->SetData(i, id, before == 0 ? 0 : Datatable::GetDungeonEndFloor(before))
        ->SetOnClickFloorLitItem({this, &DungeonFloorSelectPopup::OnClickFloorItem})
        ->SetOnClickFloorInfoButton({this, &DungeonFloorSelectPopup::OnClickFloorInfoButton});
  }
}
int32_t DungeonFloorSelectPopup::GetFloorAreaIDByIndex(const Datatable::DungeonMain& dungeon,
                                                       int32_t index) {
  // Turns the five columns into an array that can be indexed. An index outside 0 to 4 gives 0, the
  // same as an unused column, so a NumFloor of 7 adds no items for 5 and 6.
  const int32_t ids[] = {dungeon.FloorSearchID_0, dungeon.FloorSearchID_1, dungeon.FloorSearchID_2,
                         dungeon.FloorSearchID_3, dungeon.FloorSearchID_4};
  return index < 0 || index >= 5 ? 0 : ids[index];
}

void DungeonFloorSelectPopup::InitDungeonToken() {
  auto& user = *Store().user;
  const int32_t count = user.dungeonTokenCount();
  // With no tokens left the count turns red: 0 of 5 shows a red 0, while 2 of 5 is plain.
  m_ExplorationCostText->SetText(ZU::Util::StringFormat(
      count < 1 ? "<color=#ff0054>{0}</color> / {1}" : "{0} / {1}", count, user.maxDungeonToken()));
  // This method runs many times while the popup is open. Without the stop, an earlier countdown
  // would go on writing to the same text as the new one.
  StopRoutine(m_RemainTime);
  const int64_t end = user.dungeonTokenEndTime();
  m_RemainTimeText->object()->SetActive(end > 0);
  // An end time of 0 means nothing to wait for. Otherwise this method is also the countdown's
  // callback, so that the count and the next end time are read afresh.
  if (end > 0)
    m_RemainTime = StartRoutine(Util::CheckRemainTime(
        m_RemainTimeText, end, {this, &DungeonFloorSelectPopup::InitDungeonToken}));
}

// ----- the lobby opens it -----

static const bool areHooksSet = [] {
  // The hooks are assigned during static initialization, so the panel manager is only asked for
  // inside them, when they are called.
  LobbyHooks::ShowDungeonFloors = [](int32_t idDungeon, Action<int32_t> click, Action<> hidden) {
    PanelManager::inst()
        ->ShowPopup(TemplateOf<DungeonFloorSelectPopup>(), {idDungeon})
        ->SetOnClickFloorItem(std::move(click))
        ->SetHidePopupAction(std::move(hidden));
  };
  LobbyHooks::HideDungeonFloors = [] {
    // There may be no manager or no such popup at this point, and then there is nothing to hide.
    const auto panels = PanelManager::inst();
    const auto popup = panels ? panels->GetPopup(TemplateOf<DungeonFloorSelectPopup>()) : nullptr;
    if (!popup) return;
    popup->SetHidePopupAction(nullptr);  // the player goes on to a floor, not back
    // Must come after the action is dropped, or closing could still tell the lobby that the player
    // went back.
    popup->HideNoArgument();
  };
  // The value itself has no use. It gives the static variable an initializer, which is what runs
  // the assignments above.
  return true;
}();

}  // namespace Tarn
