#pragma once
#include "heroes/HeroPageTypes.h"
#include "ui/QXText.h"

namespace Tarn {

// The frame around the list from which the partner of an equipment swap is taken.
class EquipSwapHeroObject : public Component {
  SCENE_CLASS(EquipSwapHeroObject, Component)
 public:
  void SetTitle(HeroListRoleTabType role);
  void SetOnClickClose(Action<> action) { m_OnClickHide = std::move(action); }
  void OnClickCloseButton() { m_OnClickHide(); }

 private:
  Ref<QXText> m_TitleText;
  Action<> m_OnClickHide;
};

}  // namespace Tarn
