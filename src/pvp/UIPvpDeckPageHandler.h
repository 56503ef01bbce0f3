#pragma once
#include <vector>

#include "pvp/GameFormEditCharListItem.h"

namespace Tarn {

// The heroes that defend the player against others.
class UIPvpDeckPageHandler : public Component {
  SCENE_CLASS(UIPvpDeckPageHandler, Component)
 public:
  Event<int32_t> onClickSlot;

  void UpdateUI(const std::vector<int32_t>& selectedHeroList);  // in the order of the slots
  void OnClickSlotAction(int32_t slotIdx) { onClickSlot(slotIdx); }

  void OnCreated() override;

 private:
  Ref<QXText> m_TextCombatPoint;
  Ref<SceneObject> m_HeroItemParent;
  Template<GameFormEditCharListItem> m_HeroItemPrefab;
  GameFormEditCharListItem::Slots m_ListHeroItems;
};

}  // namespace Tarn
