#pragma once
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// The way from the lobby into the town. Its badge says that something there waits for the player.
class BaseButtonItem : public Component {
  SCENE_CLASS(BaseButtonItem, Component)
 public:
  void OnClickBaseButton();
  void UpdateUI() { m_NotiObject->SetActive(CheckNoti()); }
  void OnEnabled() override { UpdateUI(); }

 private:
  bool CheckNoti() const;
  void CheckRevengeRaid();
  void LoadBaseScene();

  Ref<SceneObject> m_NotiObject;
};

}  // namespace Tarn
