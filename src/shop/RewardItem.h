#pragma once
#include <cstdint>
#include <string>

#include "data/types/SpriteType.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// What a reward cell shows: an item, a core, a hero or a box of chance. Each view does what it can
// show; the rest does nothing. Screens use RewardItemSlotItem, which chooses the view.
class RewardItem : public Component {
  SCENE_CLASS(RewardItem, Component)
 public:
  int32_t idItem = 0;  // what the tooltip describes
  Action<> OnClickListener;

  virtual void SetGrayScale(bool isGrayScale) {}
  virtual void ShowRankEffect(bool isShow) {}
  virtual void ShowBonusEffect(bool isShow) {}
  virtual void SetUseTooltip(bool isUseTooltip) {}
  virtual void SetMyItemData(bool isMyItem) {}  // else the tooltip leaves out what the player has
  virtual void SetItem(int32_t idItem, int32_t count, const std::string& SetCountFormat) {}
  virtual void SetItemForEPCard(int32_t idItem, int32_t count) {}
  virtual void SetInscription(int32_t idInscriptionData) {}
  virtual void SetSprite(SpriteType spriteType, int32_t rankFrame, int32_t count) {}
  virtual void SetRandomItem(const std::string& iconName) {}
  virtual void SetPost(const std::string& idPost) {}
  virtual void SetTarn(int32_t idTarn) {}
  virtual void SetItemForGrayMask(int32_t idItem, int32_t count) {}
  virtual void SetSystemResourceBackground() {}
  virtual void SetFeverStar(int32_t count) {}
  virtual bool SetItemHaveCount(int32_t idItem, int32_t requiredCount) { return false; }
  virtual bool SetItemRequiredCount(int32_t idItem, int32_t requiredCount) { return false; }
  virtual void SetUnEquipedItem() {}
  virtual void SetCore(int32_t idCore) {}
  virtual void SetCore(int32_t idCore, int32_t count) {}
  virtual void SetCore(int32_t idDTCore, int32_t rank, int32_t evo, int32_t idItem, int32_t count) {
  }
  virtual void SetHero(int32_t idHero) {}
  virtual void SetHero(int32_t idDTHero, int32_t evo, int32_t idItem) {}
  virtual void SetBMMix(int32_t idItem, int32_t data, int32_t count) {}
  virtual void SetOnClickListener(Action<> onClickListener) {}

 protected:
  // Empty for a single thing.
  static std::string CountText(int32_t count, const std::string& format = {});
  // For long presses.
  void ShowItemTooltip(const Ref<SceneObject>& at, bool isMyItem = true) const;
  void HideItemTooltip() const;
};

}  // namespace Tarn
