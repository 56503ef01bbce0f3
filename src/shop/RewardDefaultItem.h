/*
 * Declares the reward view for things that are drawn as an icon. The public setters are overrides
 * of RewardItem; they build on the private Show functions, which fill the parts and count on
 * ResetControls having switched off the rest. The setters for cores, heroes and mixes keep the
 * base's empty bodies.
 */
#pragma once
#include <vector>

#include "shop/RewardItem.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// An icon in a frame with a count: items, currencies, inscriptions, Tarns.
class RewardDefaultItem : public RewardItem {
  SCENE_CLASS(RewardDefaultItem, RewardItem)
 public:
  void SetGrayScale(bool isGrayScale) override;
  void ShowRankEffect(bool isShow) override;
  void SetUseTooltip(bool isUseTooltip) override;
  // To be called after the content is set, since ResetControls puts it back to true.
  void SetMyItemData(bool isMyItem) override { m_IsMyItem = isMyItem; }
  void SetItem(int32_t idItem, int32_t count, const std::string& SetCountFormat) override;
  void SetItemForEPCard(int32_t idItem, int32_t count) override;
  void SetInscription(int32_t idInscriptionData) override;
  void SetSprite(SpriteType spriteType, int32_t rankFrame, int32_t count) override;
  void SetRandomItem(const std::string& iconName) override;
  void SetPost(const std::string& idPost) override;
  void SetTarn(int32_t idTarn) override;
  void SetItemForGrayMask(int32_t idItem, int32_t count) override;
  void SetSystemResourceBackground() override;
  void SetFeverStar(int32_t count) override;
  // The result is true if the account has enough, and also for an id of 0.
  bool SetItemHaveCount(int32_t idItem, int32_t requiredCount) override;
  bool SetItemRequiredCount(int32_t idItem, int32_t requiredCount) override;
  void SetUnEquipedItem() override;
  void SetOnClickListener(Action<> onClickListener) override;

  // Keeps the count's colour before a setter can change it.
  void OnCreated() override;

 private:
  void OnPointerLongDown();
  void OnPointerLongUp() { HideItemTooltip(); }
  // Needs no test for an empty listener: the button is enabled only while there is one.
  void OnPointerClick() { OnClickListener(); }

  void ResetControls();
  void ShowItem(int32_t idItem);  // without a count
  void ShowIconTexture(const std::string& fileName);
  void ShowIconSprite(SpriteType spriteType);
  void ShowItemIcon(int32_t idItem);
  void ShowItemFrame(int32_t idItem);
  void ShowFrame(SpriteType spriteType);
  void SetIconGray(bool isGrayScale);

  // ShowItemIcon uses one of the two icon images for an item and leaves the other hidden.
  Ref<QXRawImage> m_BackgroundRawImage, m_ItemIconImage, m_ItemFullIconImage;
  Ref<QXImage> m_ItemFrameImage;
  Ref<QXText> m_ItemCountText;
  Shared<SpriteSet> m_IconSpriteSet, m_IconFrameSpriteSet;
  // May be missing; SetGrayScale checks it before use.
  Ref<QXGrayScaleGroup> m_GraySacleGroup;
  std::vector<Ref<SceneObject>> m_RankEffectObjects;  // by tier, less 1
  // Set once in OnCreated and read by ResetControls.
  Color m_OriginalCountTextColor{1};
  bool m_IsMyItem = true;
};

}  // namespace Tarn
