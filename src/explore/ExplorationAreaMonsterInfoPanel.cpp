/*
 * Fills the panel that describes an area or a block of dungeon floors: its heading, cleared
 * targets, stages, stars and possible items. Show passes a search id to ShowPanel, which first
 * gets the stage list and star table from their generators and then hands the id to each part. The
 * stage list finds its stages by area and difficulty, sorts them and gives each a card, whose look
 * depends on the stars won. The lists are cleared before they are filled, as the same widgets
 * serve one area after another.
 */
#include "explore/ExplorationAreaMonsterInfoPanel.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/Constant.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "data/world/StageLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "shell/AssetBundleManager.h"
#include "ui/HudManager.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(AreaMonsterCardItem,
           FIELDS(m_ExplorationCardSpriteSet, m_BackgroundImage, m_FaceImage, m_FrameImage,
                  m_HeaderIconImage, m_QuestionIcon, m_LevelText, m_starImageList),
           SET(self.rect, "topleft 160x220"), SET(m_starImageList, Constant::MaxStageStar))
SCENE_DATA(AreaMonsterList, FIELDS(m_AreaMonsterCardItemPrefab, m_SrollRect),
           KIND(m_SrollRect.m_LayoutGroup, GridLayout),
           SET(m_SrollRect.m_LayoutGroup.cellSize, {160, 220}))
SCENE_DATA(AreaInfoRewardListItem, FIELDS(m_IconImage, m_FrameImage, m_IconFrameSpriteSet),
           SET(self.rect, "topleft 100x100"))
SCENE_DATA(ExplorationAreaMonsterInfoPanel,
           FIELDS(m_AreaText, m_AreaNameText, m_TargetClearCount, m_AreaMonsterListPrefabGenerator,
                  m_AreaStageStarTablePrefabGenerator, m_RewardItemScrollRect,
                  m_RewardItemEmptyObject, m_RewardItemPrefab),
           SET(m_AreaMonsterListPrefabGenerator.m_Prefab, "AreaMonsterList"),
           SET(m_AreaMonsterListPrefabGenerator.m_IsMakeOnAwake, false),
           SET(m_AreaStageStarTablePrefabGenerator.m_Prefab, "AreaStageStarTable"),
           SET(m_AreaStageStarTablePrefabGenerator.m_IsMakeOnAwake, false),
           KIND(m_RewardItemScrollRect.m_LayoutGroup, GridLayout), HUD(BackButton),
           LABEL(m_AreaMonsterListPrefabGenerator, LOBBY_MAIN_MONSTER_LIST),
           LABEL(m_AreaStageStarTablePrefabGenerator, "Stars won"),
           LABEL(m_RewardItemScrollRect, LOBBY_MAIN_AREA_INFO_GET_ITEM),
           LABEL(m_RewardItemEmptyObject, LOBBY_MAIN_AREA_INFO_GET_REWARD_EMPTY),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::LOBBY_MAIN_AREA_INFO_TITLE))

using StageRow = Row<Datatable::StageData>;

// Steps through the enum by number, so the sprites of a series must stay together and in order: a
// Grade of 2 takes the second one after RankFrame_Default.
static SpriteType Add(SpriteType first, int32_t n) { return To<SpriteType>(ToInt(first) + n); }
static bool IsBoss(const StageRow& stage) {
  return DatatableExtensions::CharType(stage) == CHARACTER_TYPE::BOSS;
}

// ----- AreaMonsterCardItem -----

void AreaMonsterCardItem::SetData(int32_t idSearch, StageRow stageData) {
  // Below 0 the stage was never played, and 0 means played without winning a star. So -1 gives a
  // dim gray face with a question mark and no level, 0 a gray face with its level, and 1 or more
  // the full colors.
  const int32_t stars = Store().GetStageStar(idSearch, stageData->StageID);
  const bool isPlayed = stars >= 0;
  auto sprite = [this](SpriteType type) { return m_ExplorationCardSpriteSet->GetSprite(type); };
  m_FaceImage->SetSprite(
      AssetBundleManager::GetFaceSprite(DatatableExtensions::EnemyFaceImage(stageData)));
  SetCaption(*m_FaceImage, DatatableExtensions::EnemyName(stageData));
  m_FrameImage->SetSprite(sprite(Add(SpriteType::RankFrame_Default, stageData->Grade)));
  m_BackgroundImage->SetSprite(sprite(Add(SpriteType::RankBackground_Default, stageData->Grade)));
  // Both branches set the color, because a reused card may still have the one from its last stage.
  if (isPlayed)
    m_FaceImage->SetColor(Color(1));
  else
    QXExtensions::SetGameColor(m_FaceImage, ColorType::ThumbAlpha);
  QXExtensions::SetGrayScale(m_FaceImage, stars < 1);
  QXExtensions::SetGrayScale(m_BackgroundImage, stars < 1);
  m_QuestionIcon->object()->SetActive(!isPlayed);
  if (isPlayed)
    Util::SetCommonLevel(
        *m_LevelText,
        DatatableExtensions::EnemyLevel(stageData, Datatable::GetAreaDifficulty(idSearch)),
        Constant::CommonLevel_Small);
  else
    m_LevelText->SetText("");
  // A count of -1 is fine here: it lights no star.
  SetStar(stars);
  m_HeaderIconImage->object()->SetActive(IsBoss(stageData));
}
void AreaMonsterCardItem::SetStar(int32_t count) {
  // Goes through all the images, so stars left from an earlier use are turned off as well. The
  // index is cast to a signed type because -1 compared as size_t would become a huge number and
  // light every star.
  for (size_t i = 0; i < m_starImageList.size(); ++i)
    m_starImageList[i]->SetSprite(m_ExplorationCardSpriteSet->GetSprite(
        static_cast<int32_t>(i) < count ? SpriteType::Icon_FeverStar_Small
                                        : SpriteType::Icon_FeverStar_Disable));
}

// ----- AreaMonsterList -----

void AreaMonsterList::SetData(int32_t idSearch) {
  m_SrollRect->Clear();
  const auto area = Datatable::dtSearch_Area[idSearch];
  if (!area) return LogError(ZU::Util::LogFormat("Not Found IDSearch", idSearch));
  // The row's area and difficulty are passed on, and MakeData turns them back into the id under
  // which the stages are grouped.
  MakeData(area->Area, area->Difficulty);
  for (const StageRow& stage : m_StageList)
    m_SrollRect->GetReuseItem(m_AreaMonsterCardItemPrefab)->SetData(idSearch, stage);
  m_SrollRect->ScrollToFirst();
}
void AreaMonsterList::MakeData(int32_t idArea, int32_t difficulty) {
  // Emptied first, so that an area without a group gets an empty list and not the stages of the
  // one before.
  m_StageList.clear();
  const auto& groups = *Datatable::dtStageDataGroups;
  const auto found = groups.find(Datatable::GetIDSearchArea(idArea, difficulty));
  if (found == groups.end()) return;
  // Copies the group, so the sorting below doesn't change the order in the shared table.
  m_StageList = found->second;
  // Stable, so stages that compare as equal keep the order of the table.
  std::stable_sort(m_StageList.begin(), m_StageList.end(), SortStageData);
}
bool AreaMonsterList::SortStageData(const StageRow& a, const StageRow& b) {
  // A boss of grade 1 comes before a monster of grade 5, which comes before one of grade 3. Equal
  // stages give false both ways, as the sort requires.
  return IsBoss(a) != IsBoss(b) ? IsBoss(a) : a->Grade > b->Grade;
}

// ----- AreaInfoRewardListItem -----

void AreaInfoRewardListItem::SetItem(int32_t idItem) {
  m_IconImage->AsyncLoadTexture(Datatable::GetItemIcon(idItem));
  SetCaption(*m_IconImage, Datatable::GetItemName(idItem));
  // Counts up from IconFrame_0, so an item of tier 3 gets the third frame after it.
  m_FrameImage->SetSprite(m_IconFrameSpriteSet->GetSprite(
      Add(SpriteType::IconFrame_0, Datatable::GetItemTier(idItem))));
}

// ----- ExplorationAreaMonsterInfoPanel -----

void ExplorationAreaMonsterInfoPanel::ShowPanel(int32_t idSearch) {
  // The generators are set not to make their objects on awake, so both are fetched here. This has
  // to come before UpdateData, which uses them without a test.
  m_AreaMonsterList = m_AreaMonsterListPrefabGenerator->Get<AreaMonsterList>();
  m_AreaStageStarTableItem = m_AreaStageStarTablePrefabGenerator->Get<AreaStageStarTable>();
  UpdateData(idSearch);
  CompleteShowAnimation();
}
void ExplorationAreaMonsterInfoPanel::HidePanel() {
  // Let go before the generator releases the list, so that no reference to it stays behind.
  // ShowPanel fetches it again.
  m_AreaMonsterList = {};
  m_AreaMonsterListPrefabGenerator->Release();
  CompleteHideAnimation();
}

void ExplorationAreaMonsterInfoPanel::UpdateData(int32_t idSearch) {
  const int32_t idDungeon = Datatable::GetIDDungeon(idSearch);
  // An id below 1 means the area belongs to no dungeon. Then the heading is the area's number and
  // name; otherwise it is the range of floors and the dungeon's name.
  if (idDungeon < 1) {
    m_AreaText->SetText(Datatable::GetAreaNumberName(idSearch, Datatable::IsHardArea(idSearch)));
    m_AreaText->SetColor(Datatable::GetAreaColor(idSearch));
    m_AreaNameText->SetText(Datatable::GetAreaName(idSearch));
  } else {
    int32_t startFloor = 0, endFloor = 0;
    // Fills both variables by reference. A block from 11 to 20 puts these two numbers into the
    // heading.
    Datatable::GetDungeonStartAndEndFloor(idSearch, startFloor, endFloor);
    m_AreaText->SetText(
        Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_FLOOR_ALL, startFloor, endFloor));
    m_AreaNameText->SetText(Datatable::GetDungeonName(idDungeon));
  }
  m_TargetClearCount->SetText(ZU::Util::StringFormat(
      "{0} {1} / {2}", Datatable::GetUIText(UITextEnum::LOBBY_MAIN_TARGET_CLEAR),
      Store().GetClearMainQuestCount(idSearch), Store().GetMaxMainQuestCount(idSearch)));
  m_AreaMonsterList->SetData(idSearch);
  m_AreaStageStarTableItem->SetData(idSearch);
  SetRewardItemList(idSearch);
}

void ExplorationAreaMonsterInfoPanel::SetRewardItemList(int32_t idSearch) {
  m_RewardItemScrollRect->Clear();
  std::vector<Row<Datatable::AreaItemDrop>> drops;
  // Drops aren't looked up by area, so the whole table is searched for rows with this search id.
  for (const auto& [key, row] : Datatable::dtAreaItemDrop)
    if (row->SearchID == idSearch) drops.push_back(row);
  // Sorted by Key, so the order shown doesn't depend on how the table is walked.
  std::stable_sort(drops.begin(), drops.end(),
                   [](const auto& a, const auto& b) { return a->Key < b->Key; });
  // Set in both directions, since the note may still be visible from an area without drops.
  m_RewardItemEmptyObject->SetActive(drops.empty());
  // Each row gets its own entry, so an item listed in two rows of the area appears twice.
  for (const auto& drop : drops)
    m_RewardItemScrollRect->GetReuseItem(m_RewardItemPrefab)->SetItem(drop->ItemID);
}

}  // namespace Tarn
