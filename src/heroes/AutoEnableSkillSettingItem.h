#pragma once
#include "engine/SceneObject.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// The switch under a formation slot: whether its hero uses the touch skill by itself. Only elite
// slots have the choice.
class AutoEnableSkillSettingItem : public Component {
  SCENE_CLASS(AutoEnableSkillSettingItem, Component)
 public:
  bool isOn = false;

  Ref<AutoEnableSkillSettingItem> SetData(bool isOn, bool isElite, int32_t idHero);
  void SetIDHero(int32_t idHero);  // 0: the slot is empty
  Ref<AutoEnableSkillSettingItem> SetOnClick(Action<> onClick);
  void ShowItem(bool isShow) { object()->SetActive(isShow); }
  void OnClickItem();
  void UpdateUI();

 private:
  Ref<QXText> m_OnOffText;
  Ref<QXImage> m_FrameImage;
  Ref<SceneObject> m_DisableObject;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Action<> m_OnClick;
  bool m_IsElite = false;
  int32_t m_IDHero = 0;
};

}  // namespace Tarn
