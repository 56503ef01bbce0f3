/*
 * Fills one reward cell and the count line below it. SetData hides both through Reset, then the
 * setter for the kind of reward turns on what it needs by way of ShowCell and SetCount, so a
 * reused slot shows nothing of its last reward. The id given to SetCount chooses the mark and the
 * colour of the line.
 */
#include "shop/RewardSlotItem.h"

#include "data/items/ItemLookup.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnRewardData.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXExtensions.h"
#include "ui/QXImage.h"

namespace Tarn {

SCENE_DATA(RewardSlotItem, FIELDS(backImageObj, rewardItemSlot, countText),
           WITH(backImageObj, QXImage), SET(self.rect, "topleft 120x150"),
           SET(countText.rect, "bottom 30"))

static ColorType ColorOf(ITEM_TYPE type) {
  switch (type) {
    case ITEM_TYPE::MASTER_EXP:
      return ColorType::BaseExp;
    case ITEM_TYPE::GOLD:
      return ColorType::Gold;
    case ITEM_TYPE::CASH:
      return ColorType::Cash;
    case ITEM_TYPE::ETHER:
      return ColorType::Ether;
    default:
      return ColorType::None;
  }
}

// A type that no branch names, such as gold, is treated as an item with that id. Heroes, souls and
// Tarns don't pass on their value: their line reads "x 1".
void RewardSlotItem::SetData(const Rec<TarnRewardData>& rewardData) {
  namespace Name = RewardTypeName;
  Reset();
  // These are references into the record, not copies, so rewardData must be set and stay alive
  // through the call.
  const auto& [type, id, value] = std::tie(rewardData->type, rewardData->id, rewardData->value);
  if (type == Name::FeverStar)
    SetFeverStar(value);
  else if (type == Name::Tarn)
    SetTarn(id);
  else if (type == Name::Core)
    SetCore(id, value);
  else if (type == Name::Hero || type == Name::HeroSoul)
    SetHero(id);
  else
    SetItem(id, value, false);
  ShowBackImage(true);
}
void RewardSlotItem::SetData(int32_t idItem, int32_t count, bool isWithName, bool isShowBackImage) {
  Reset();
  SetItem(idItem, count, isWithName);
  ShowBackImage(isShowBackImage);
}

void RewardSlotItem::Reset() {
  rewardItemSlot->object()->SetActive(false);
  countText->object()->SetActive(false);
}
Ref<RewardItemSlotItem> RewardSlotItem::ShowCell() {
  rewardItemSlot->object()->SetActive(true);
  return rewardItemSlot;
}

void RewardSlotItem::SetFeverStar(int32_t count) {
  ShowCell()->SetSprite(SpriteType::Icon_FeverStar_Large, 0, 0);
  // No item has the id -1; it stands for the fever star and gives "+ 3" where the 0 of cores and
  // characters gives "x 3".
  SetCount(-1, count, false);
}
void RewardSlotItem::SetTarn(int32_t idTarn) {
  ShowCell()->SetTarn(idTarn);
  SetCount(0, 1, false);
}
void RewardSlotItem::SetHero(int32_t idHero) {
  ShowCell()->SetHero(idHero);
  SetCount(0, 1, false);
}
void RewardSlotItem::SetCore(int32_t idCore, int32_t count) {
  ShowCell()->SetCore(idCore);
  SetCount(0, count, false);
}
void RewardSlotItem::SetItem(int32_t idItem, int32_t count, bool isWithName) {
  ShowCell()->SetItem(idItem, 0);
  SetCount(idItem, count, isWithName);
}
// Sets no count, so after a Reset the line stays hidden until SetCount is called.
void RewardSlotItem::SetSprite(SpriteType spriteType, int32_t rankFrame) {
  ShowCell()->SetSprite(spriteType, rankFrame, 0);
}

// 500 of a gold item gives "+ 500", or "Gold +500" with its name. Only a real item id, above 0,
// sets the colour.
void RewardSlotItem::SetCount(int32_t idItem, int32_t count, bool isWithName) {
  if (idItem > 0) {
    countText->SetColor(Color(1));
    QXExtensions::SetGameColor(countText, ColorOf(Datatable::GetItemType(idItem)));
  }
  const bool isPlus = Datatable::IsPlusMark(idItem);
  countText->object()->SetActive(true);
  countText->SetText(isWithName ? ZU::Util::StringFormat(isPlus ? "{0} +{1:N0}" : "{0} x{1:N0}",
                                                         Datatable::GetItemName(idItem), count)
                                : ZU::Util::StringFormat(isPlus ? "+ {0:N0}" : "x {0:N0}", count));
}
// The caller brings the format, in which {0} is the count; the text is white whatever the reward.
void RewardSlotItem::SetCount(int32_t count, const std::string& SetCountFormat) {
  countText->SetColor(Color(1));
  countText->object()->SetActive(true);
  countText->SetText(ZU::Util::StringFormat(SetCountFormat, count));
}
void RewardSlotItem::ShowBackImage(bool isShowBackImage) {
  // The background is optional in a layout.
  if (backImageObj) backImageObj->SetActive(isShowBackImage);
}

}  // namespace Tarn
