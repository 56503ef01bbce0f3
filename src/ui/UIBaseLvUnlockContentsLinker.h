#pragma once
#include <vector>

#include "account/PlayerDataField.h"
#include "data/types/UnlockTypes.h"
#include "engine/Graphic.h"
#include "ui/QXButton.h"
#include "ui/QXText.h"

namespace Tarn {

// Stands on a button and locks it until the player's level opens a content. A touch says then which
// level that is.
//   WITH(OnClickCores, UIBaseLvUnlockContentsLinker),
//   SET(OnClickCores.UIBaseLvUnlockContentsLinker.m_UnlockType, UNLOCK_CONTENTS::CORE)
class UIBaseLvUnlockContentsLinker : public Component, public IPlayerDataField {
  SCENE_CLASS(UIBaseLvUnlockContentsLinker, Component)
 public:
  bool isUnlock = false;

  void UpdateData(PlayerDataFieldType type, const std::string& data) override { UpdateControls(); }
  void UpdateControls();
  bool OnCheckButtonRunEnable();

  void OnCreated() override;
  void OnFirstFrame() override;
  void OnDestroyed() override;

 private:
  UNLOCK_CONTENTS m_UnlockType = UNLOCK_CONTENTS::NONE;
  Ref<QXButton> m_Btn;
  Ref<QXText> m_Text;                    // the first one on the button
  std::vector<Ref<SceneObject>> m_Objs;  // shown once it is open
  Ref<SceneObject> m_LockObject;         // and until then
  Ref<CanvasGroup> m_CanvasGroup;
  Color m_TextColor{1};
};

}  // namespace Tarn
