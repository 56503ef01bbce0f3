#pragma once
#include "heroes/HeroEquipSwapSlotItem.h"
#include "ui/PopupUI.h"

namespace Tarn {

// Two heroes who have swapped rank and equipment, first as they were, then as they are:
//   {Rec<TarnHeroData> source, Rec<TarnHeroData> target}
class HeroEquipSwapResultPopup : public PopupUI {
  SCENE_CLASS(HeroEquipSwapResultPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void OnAnimationEvent(const std::string& eventName);

  Ref<HeroEquipSwapSlotItem> m_SrcHeroEquipSwapSlot, m_DstHeroEquipSwapSlot;
  Ref<QXAnimationItem> m_AnimationItem;
  Rec<TarnHeroData> m_SrcHeroData, m_DstHeroData;
};

}  // namespace Tarn
