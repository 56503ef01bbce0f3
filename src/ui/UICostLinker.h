#pragma once
#include <string>

#include "data/types/AccountTypes.h"
#include "data/types/ColorType.h"
#include "data/types/SpriteType.h"
#include "data/types/TownTypes.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// A price or a reward: an icon beside a number, centred together.
//
//   m_Price->SetCostTypeAndValue(PlayerDataFieldType::Gold, 1200);
//
// The icon stands on the right, unless scene data moves the number away from the left edge. Then
// currencies are written "+ 1200", as rewards are:
//   SET(m_Reward.m_Text_Cost.position, {40, 0, 0})
class UICostLinker : public Component {
  SCENE_CLASS(UICostLinker, Component)
 public:
  void SetCostTypeAndValue(PlayerDataFieldType type, int32_t costValue);
  void SetCostTypeAndValue(int32_t idItem, int32_t costValue);
  void SetCostTypeAndValue(RESOURCE type, int32_t costValue);

  void SetSprite(const Ref<Sprite>& sprite);
  void SetSpriteType(SpriteType spriteType);
  void SetLoadImgPath(const std::string& path);
  void SetText(int32_t costValue, bool isUseNumberPlus);
  void SetText(const std::string& text, bool isUseNumberPlus);
  void SetTextColorType(ColorType colorType) { m_Text_Cost->SetColorType(colorType); }
  void SetTextColor(Color color) { m_Text_Cost->SetColor(color); }
  void SetDisableImage(bool isDisable);
  float GetWidth() const;  // of the number and a currency's icon

  // Each callback takes the place of the one before.
  void ChangeNumberAnimation(double startValue, double targetValue, float animationTime,
                             const std::string& formatString = {});
  void StopChangeNumberAnimation() { m_Text_Cost->StopAnimation(); }
  void SetChangeNumberAnimationUpdateCB(Action<> cb);
  void SetChangeNumberAnimationUpdateRateCB(Action<float> cb);

  void UpdateUI();  // after a change of size

  void OnCreated() override;

 protected:
  void InitImageType(bool isSTImage);

  Ref<QXImage> m_Image_Cost;        // the icon of a currency
  Ref<QXRawImage> m_RawImage_Cost;  // that of an item
  Ref<QXText> m_Text_Cost;
  PlayerDataFieldType m_CostType = PlayerDataFieldType::None;
  int32_t m_IDCostItem = 0;  // when it is no currency
  int32_t m_CostValue = 0;

 private:
  void ChangeAnchor();

  Shared<SpriteSet> m_CommonSpriteSet;
  bool m_IsLeftIcon = false;
};

}  // namespace Tarn
