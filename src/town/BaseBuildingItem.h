#pragma once
#include "account/PlayerDataField.h"
#include "data/types/TownTypes.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXButton.h"
#include "ui/QXEffectItem.h"
#include "ui/QXText.h"

namespace Tarn {

// A building of the town. While it is locked a touch only says what opens it.
class BaseBuildingItem : public Component, public IPlayerDataField, public Explained {
  SCENE_CLASS(BaseBuildingItem, Component)
 public:
  BUILDING idBuilding() const { return m_IDBuilding; }
  void ShowSelectEffect(bool isShow) { m_ShowSelectEffectItem->object()->SetActive(isShow); }
  void UpdateUI();
  void UpdateData(PlayerDataFieldType type, const std::string& data) override { UpdateUI(); }
  std::string Explanation() const override;
  PlayerDataFieldType GetPlayerDataFieldType() const;  // what may unlock it

  void OnFirstFrame() override;
  void OnDestroyed() override;

 protected:
  BUILDING m_IDBuilding = BUILDING::NONE;
  Ref<QXButton> m_Btn;
  Ref<QXText> m_StateText;  // the hall's level, what waits in a plant

 private:
  void CheckUnlock();
  bool CheckRunEnable();

  Ref<SceneObject> m_LockObject;
  Ref<QXText> m_EnableLvText;
  Ref<SceneObject> m_OpenedEffect;  // of the guild's gate
  Ref<QXEffectItem> m_ShowSelectEffectItem;
  Ref<QXText> m_NameText;
  bool m_IsUnlock = false;
};

// Names the building on the text of its object.
class UIBuildingNameSetter : public Component {
  SCENE_CLASS(UIBuildingNameSetter, Component)
 public:
  void OnFirstFrame() override;

 private:
  BUILDING m_IDBuilding = BUILDING::NONE;
};

}  // namespace Tarn
