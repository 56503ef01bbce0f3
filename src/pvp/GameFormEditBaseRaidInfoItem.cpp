/*
 * Fills the box about a town that can be raided, and keeps its countdown running. SetData copies
 * the figures from the raid record and its main plant, puts a tower into each occupied place and
 * decides whether there is a time limit. That decision is kept in m_RaidJoinEndTime, from which
 * OnEnabled can start the countdown again without new data. Both the raid and its main plant must
 * be there, since they are read unchecked.
 */
#include "pvp/GameFormEditBaseRaidInfoItem.h"

#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/character/StatLookup.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnPlantData.h"
#include "records/TarnTowerData.h"
#include "town/PlantCharListItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormEditBaseRaidInfoItem,
           FIELDS(m_UserLevelText, m_UserNameText, m_CombatPointText, m_ResourceImage,
                  m_ResourceText, m_EmptyTowerTransforms, m_RemainTimeImage, m_RemainTimeText,
                  m_TowerListItemPrefab, m_TowerScaleFactor, m_IconSpriteSet),
           SET(m_EmptyTowerTransforms, 3),
           SET(m_TowerListItemPrefab.m_TouchBtn.interactable, false),
           HEADING(m_UserLevelText, COMMON_LV), HEADING(m_RemainTimeText, COMMON_REMAINTIME))

void GameFormEditBaseRaidInfoItem::SetData(const TarnEPData& epData) {
  const auto& raid = *epData.baseRaid;
  const auto& plant = *raid.mainPlant;
  m_CombatPointText->SetText(Datatable::GetCombatPointString(epData.combatPoint()));
  // The resource's number plus 5 is the number of the sprite: resource 1 takes sprite 6. The
  // sprites must therefore follow the order of the resources.
  m_ResourceImage->SetSprite(
      m_IconSpriteSet->GetSprite(To<SpriteType>(5 + ToInt(plant.idResource()))));
  m_ResourceText->SetText("+ " + Util::ConvertToPriceMark(raid.totalResource()));
  for (size_t place = 0; place < m_EmptyTowerTransforms.size(); ++place)
    SetTower(place, raid.tower.Get(plant.towerSocket.Get(static_cast<int32_t>(place))));
  m_UserLevelText->SetText(std::to_string(raid.level));
  m_UserNameText->SetText(raid.GetNickname());

  const bool isTimed = epData.category == EP_CATEGORY::PVP_BASE_BATTLE;
  // A revenge has no limit. The 0 also keeps OnEnabled from starting a countdown for it later.
  m_RaidJoinEndTime = isTimed ? raid.raidJoinEndTime() : 0;
  ShowTime(isTimed);
  if (isTimed) StartCheckTime();
}

// A cell is made when its place first holds a tower and is then kept: an empty place only hides
// it. All cells hang under the parent of the first place but use the local position of their own,
// so the places must share that parent.
void GameFormEditBaseRaidInfoItem::SetTower(size_t place, const Rec<TarnTowerData>& tower) {
  m_TowerListItems.resize(m_EmptyTowerTransforms.size());
  auto& cell = m_TowerListItems[place];
  if (tower && !cell)
    cell = Util::Instantiate(m_TowerListItemPrefab.tree(),
                             m_EmptyTowerTransforms[place]->localPosition(), glm::quat(1, 0, 0, 0),
                             Vector3(m_TowerScaleFactor), m_EmptyTowerTransforms[0]->parent())
               ->Get<TowerListItem>();
  if (tower) cell->SetTowerData(tower);
  if (cell) cell->object()->SetActive(static_cast<bool>(tower));
}

// ----- how long it can be attacked -----

void GameFormEditBaseRaidInfoItem::ShowTime(bool isShow) {
  m_RemainTimeImage->object()->SetActive(isShow);
  m_RemainTimeText->object()->SetActive(isShow);
}
void GameFormEditBaseRaidInfoItem::StartCheckTime() {
  // Otherwise a second SetData would leave two countdowns writing to the same text.
  StopRoutine(m_CheckRemainTimeCoroutine);
  m_CheckRemainTimeCoroutine =
      StartRoutine(Util::CheckRemainTime(m_RemainTimeText, m_RaidJoinEndTime, {}));
}
void GameFormEditBaseRaidInfoItem::OnEnabled() {
  m_CheckRemainTimeCoroutine = {};
  if (m_RemainTimeText->object()->active() && m_RaidJoinEndTime > 0) StartCheckTime();
}

}  // namespace Tarn
