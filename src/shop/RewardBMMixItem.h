#pragma once
#include "shop/RewardItem.h"
#include "shop/ShopTypes.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class EvoStarItem;

// A box whose hero or core is drawn by chance or chosen.
class RewardBMMixItem : public RewardItem {
  SCENE_CLASS(RewardBMMixItem, RewardItem)
 public:
  void SetBMMix(int32_t idItem, int32_t data, int32_t count) override;

 private:
  void OnPointerLongDown() { ShowItemTooltip(m_FrameImage->object()); }
  void OnPointerLongUp() { HideItemTooltip(); }
  void SetSideIcon(BMMixSideIconType type);
  void SetHeroLook();
  void SetCoreLook(int32_t rank);
  void ShowSprite(const Ref<QXImage>& image, SpriteType first, int32_t index = 0);

  Ref<QXImage> m_FrameImage, m_BackgroundImage, m_IconImage, m_SideIconImage;
  Shared<SpriteSet> m_SpriteSet;
  Ref<QXText> m_CountText;
  Ref<EvoStarItem> m_EvoStarItem;
};

// What a summon or selection item holds, as its row has it in one number.
struct BoxContent {
  enum class Class : int32_t { Hero = 1, RandomHero, SelectHero, Core, RandomCore, SelectCore };
  explicit BoxContent(int32_t data);

  Class type;
  int32_t idData;      // of a hero or a core
  int32_t race, role;  // of a box; 0: any
  int32_t evo, rank;
};

}  // namespace Tarn
