/*
 * Fills a popup with the map piece, name and star ratio of a cleared area or dungeon, and delays
 * its closing until the server has accepted the record of it. ShowPopup has to fetch the star
 * table before Init passes data to it. Init keeps the id in m_IDSearch, from which
 * HidePopupByManager later decides whether to close directly or to send the flag first.
 */
#include "explore/ClearAreaPopup.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnClientData.h"
#include "server/QXRequest.h"
#include "server/QuestRequests.h"
#include "ui/UITextSetter.h"

namespace Tarn {
namespace {

// The ten areas lie on five pieces of the map, two on each.
Value Positions() {
  List all;
  // Odd areas shift the picture by 160, even ones by -160. Area 7 gets the piece (7 - 1) / 2 = 3
  // after the first, and area 8 shares it.
  for (int32_t area = 1; area <= 10; ++area)
    all.push_back(
        Map{{"idArea", area},
            {"position", List{area % 2 == 0 ? -160 : 160, 0}},
            {"bgSpriteType", ToInt(SpriteType::Exploration_World_Map_1) + (area - 1) / 2}});
  // Dungeons share one picture and give no position, so the default of 0 applies.
  for (int32_t dungeon = 1; dungeon <= 5; ++dungeon)
    all.push_back(Map{{"idDungeon", dungeon},
                      {"bgSpriteType", ToInt(SpriteType::Exploration_World_Map_Dungeon)}});
  return all;
}

}  // namespace

// Positions() uses these field names as its keys, so renaming a field means changing them there
// too.
void ClearAreaPopup::ClearAreaPositionInfo::DescribeScene(SceneFields& s) {
  FIELDS(idArea, idDungeon, position, bgSpriteType);
}
SCENE_DATA(ClearAreaPopup,
           FIELDS(m_WorldMapOceanBGImage, m_WorldMapImage, m_WorldMapOceanOverImage,
                  m_AreaNumberText, m_AreaNameText, m_AreaClearRatioText,
                  m_AreaStageStarTablePrefabGenerator, m_WorldMapSpriteSet, m_OverColors,
                  m_ClearAreaPositionInfos),
           SET(m_AreaStageStarTablePrefabGenerator.m_Prefab, "AreaStageStarTable"),
           SET(m_AreaStageStarTablePrefabGenerator.m_IsMakeOnAwake, false),
           SET(m_ClearAreaPositionInfos, Positions()),
           SET(m_IsAutoHideClickDefaultBackground, true), HANDLERS(OnClickDefaultHideAction),
           LABEL(self, LOBBY_MAIN_AREA_CLEAR), LABEL(OnClickDefaultHideAction, COMMON_CLOSE),
           HEADING(m_AreaClearRatioText, LOBBY_MAIN_CLEAR_POPUP_AREA_RATIO),
           SET(m_IsPauseEventAction, true))

void ClearAreaPopup::Show(const Args& values) {
  Super::Show(values);
  // Without an argument nothing is filled in. An m_IDSearch of 0 then lets the popup close without
  // recording anything.
  if (!values.empty()) ShowPopup(values[0].As<int32_t>());
  CompleteShowAnimation();
}
void ClearAreaPopup::ShowPopup(int32_t idSearch) {
  m_AreaStageStarTableItem = m_AreaStageStarTablePrefabGenerator->Get<AreaStageStarTable>();
  Init(idSearch);
}

void ClearAreaPopup::HidePopupByManager(const Args& values) {
  if (m_IDSearch == 0 || Store().IsExistAreaClearFlag(m_IDSearch))
    return Super::HidePopupByManager(values);
  // The flag is set locally before the request, so a further attempt to close finds it and takes
  // the direct way above.
  Store().clientData->areaClearFlags.UpdateValue(m_IDSearch, Map());
  TarnHandler::doClientData(*Store().clientData)->SetSuccessAction(Bound(this, [this] {
    // The popup may already have been closed, or be closing, when the answer comes.
    if (isShow() && !isHiding()) HideNoArgument();
  }));
}

ClearAreaPopup::ClearAreaPositionInfo ClearAreaPopup::GetAreaPositionInfo(bool isDungeon,
                                                                          int32_t idArea,
                                                                          int32_t idDungeon) const {
  // The tests against 0 keep the two kinds of rows apart: an area's row has dungeon 0, and a
  // dungeon's row has area 0. If nothing matches, the result has no sprite and no offset.
  for (const auto& info : m_ClearAreaPositionInfos)
    if (isDungeon ? info.idDungeon != 0 && info.idDungeon == idDungeon
                  : info.idArea != 0 && info.idArea == idArea)
      return info;
  return {};
}

void ClearAreaPopup::Init(int32_t idSearch) {
  m_IDSearch = idSearch;
  const auto area = Datatable::dtSearch_Area[idSearch];
  const bool isDungeon = area->DungeonID != 0;
  const auto place = GetAreaPositionInfo(isDungeon, area->Area, area->DungeonID);
  m_WorldMapImage->SetSprite(m_WorldMapSpriteSet->GetSprite(place.bgSpriteType));
  m_WorldMapImage->object()->SetLocalPosition({place.position, 0});
  m_WorldMapOceanBGImage->SetSprite(m_WorldMapSpriteSet->GetSprite(
      area->Difficulty == 0 ? SpriteType::Exploration_World_Ocean_Normal
                            : SpriteType::Exploration_World_Ocean_Hard));
  m_AreaStageStarTableItem->SetData(idSearch);

  m_AreaNumberText->object()->SetActive(!isDungeon);
  if (isDungeon) {
    const auto dungeon = Datatable::dtDungeonMain[area->DungeonID];
    // A missing dungeon row ends the method early, with the number hidden and the name and ratio
    // texts untouched.
    if (!dungeon)
      return LogWarning("not contain key searchArea.DungeonID : " +
                        std::to_string(area->DungeonID));
    m_AreaNameText->SetText(DatatableExtensions::GetAreaLastFloorString(dungeon, idSearch));
  } else {
    m_AreaNameText->SetText(Datatable::GetAreaName(idSearch));
    m_AreaNumberText->SetText(
        Datatable::GetAreaNumberName(idSearch, Datatable::IsHardArea(idSearch)));
    m_AreaNumberText->SetColor(Datatable::GetAreaColor(idSearch));
  }
  // 45 of 60 stars show as 75.0%.
  m_AreaClearRatioText->SetText(ZU::Util::StringFormat(
      "{0:N1}%",
      ZU::Util::Ratio(Store().GetGainStageStar(idSearch), Store().GetMaxStageStar(idSearch)) *
          100));
}

// The difficulty is both an offset from the normal ocean sprite and an index into m_OverColors.
// With the two default colours only 0 and 1 are valid; at() throws for others.
void ClearAreaPopup::UpdateOcean(int32_t difficulty) {
  m_WorldMapOceanBGImage->SetSprite(m_WorldMapSpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::Exploration_World_Ocean_Normal) + difficulty)));
  m_WorldMapOceanOverImage->SetColor(m_OverColors.at(static_cast<size_t>(difficulty)));
}

}  // namespace Tarn
