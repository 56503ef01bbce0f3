#pragma once
#include "engine/SceneObject.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

class GameTowerListItem;

// A place for a tower beside a Tarn: a tower, an empty place, or one that invites to add a tower.
// The operations that return the place can be chained.
class GameFormEditPlusListItem : public Component {
  SCENE_CLASS(GameFormEditPlusListItem, Component)
 public:
  using Place = Ref<GameFormEditPlusListItem>;
  int32_t slotIndex = 0;
  int32_t idTower = 0;  // of the account; 0: none, or somebody else's

  Place SetData(int32_t idTower, bool isAddObject);
  Place SetData(int32_t idDTTower, int32_t level, bool isAddObject);  // somebody else's
  Place SetOnClickItem(Action<Place> action);
  Place SetLongOnClickItem(Action<Place> action);
  Place SetSelect(bool isSelect);
  Place SetIndex(int32_t index);

  void OnClickItem() { m_OnClickItem(this); }
  void OnLongDownItem();
  void OnLongUpItem() {}

 private:
  void Show(bool hasTower, bool isAddObject);

  Ref<QXPrefabGenerator> m_PrefabGenerator;
  Ref<SceneObject> m_EmptyObject, m_AddObject, m_ActiveObject, m_SelectObject;
  Ref<GameTowerListItem> m_GameTowerListItem;
  Action<Place> m_OnClickItem, m_OnLongClickItem;
};

}  // namespace Tarn
