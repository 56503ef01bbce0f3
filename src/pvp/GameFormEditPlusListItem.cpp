/*
 * Shows one place as exactly one of three faces: a tower, an invitation to add one, or nothing.
 * Both SetData overloads choose the face through Show and then fill the tower item; the one
 * without a level also keeps the id in idTower. Clicks hand the place itself to the stored action,
 * and long presses do so only while idTower is set.
 */
#include "pvp/GameFormEditPlusListItem.h"

#include "engine/SceneData.h"
#include "pvp/GameTarnListItem.h"

namespace Tarn {

SCENE_DATA(GameFormEditPlusListItem,
           FIELDS(m_EmptyObject, m_AddObject, m_ActiveObject, m_SelectObject),
           IN(m_ActiveObject, m_PrefabGenerator), HANDLERS(OnClickItem),
           TRIGGER(OnClickItem, LongDown, OnLongDownItem),
           TRIGGER(OnClickItem, LongUp, OnLongUpItem),
           KIND(m_PrefabGenerator.m_Prefab, GameTowerListItem),
           SET(m_PrefabGenerator.m_IsMakeOnAwake, false), OFF(m_SelectObject),
           SET(self.rect, "topleft 140x170"))

using Place = GameFormEditPlusListItem::Place;

void GameFormEditPlusListItem::Show(bool hasTower, bool isAddObject) {
  m_ActiveObject->SetActive(hasTower);
  m_AddObject->SetActive(!hasTower && isAddObject);
  m_EmptyObject->SetActive(!hasTower && !isAddObject);
  // Fetched only when there is a tower, so at other times m_GameTowerListItem may be null or left
  // from an earlier call. The SetData overloads touch it under the same condition, and only after
  // Show.
  if (hasTower) m_GameTowerListItem = m_PrefabGenerator->Get<GameTowerListItem>();
}

Place GameFormEditPlusListItem::SetData(int32_t id, bool isAddObject) {
  idTower = id;
  Show(id != 0, isAddObject);
  if (id != 0) m_GameTowerListItem->SetData(id);
  return this;
}
Place GameFormEditPlusListItem::SetData(int32_t idDTTower, int32_t level, bool isAddObject) {
  // Zero keeps OnLongDownItem silent for a tower that is not the account's.
  idTower = 0;
  Show(idDTTower != 0, isAddObject);
  m_SelectObject->SetActive(false);
  if (idDTTower != 0) m_GameTowerListItem->SetData(idDTTower, level);
  return this;
}

Place GameFormEditPlusListItem::SetOnClickItem(Action<Place> action) {
  m_OnClickItem = std::move(action);
  return this;
}
Place GameFormEditPlusListItem::SetLongOnClickItem(Action<Place> action) {
  m_OnLongClickItem = std::move(action);
  return this;
}
Place GameFormEditPlusListItem::SetSelect(bool isSelect) {
  m_SelectObject->SetActive(isSelect);
  return this;
}
Place GameFormEditPlusListItem::SetIndex(int32_t index) {
  slotIndex = index;
  return this;
}

void GameFormEditPlusListItem::OnLongDownItem() {
  if (idTower != 0) m_OnLongClickItem(this);
}

}  // namespace Tarn
