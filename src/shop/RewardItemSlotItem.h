#pragma once
#include <string>

#include "data/types/SpriteType.h"
#include "framework/Record.h"
#include "shop/ShopTypes.h"
#include "ui/QXScrollRectItem.h"

namespace Tarn {

class RewardItem;
struct TarnRewardData;

// The cell in which every screen shows a reward, a cost or an item:
//
//   m_List->GetReuseItem(m_CellPrefab)->SetReward(reward, true);
//   m_Cost->SetItem(idItem, count);
//
// It takes a view of the kind that it needs and keeps it until it needs another one.
class RewardItemSlotItem : public QXScrollRectItem {
  SCENE_CLASS(RewardItemSlotItem, QXScrollRectItem)
 public:
  using Slot = RewardItemSlotItem;

  int32_t idItem() const;  // 0: nothing, or nothing that is an item

  // Currencies can get a ground of their own. Kinds that aren't shown leave the cell as it was.
  Slot* SetReward(const Rec<TarnRewardData>& reward, bool systemResourceBG);
  // Summon and selection items show what is in them. A count below 2 isn't shown.
  Slot* SetItem(int32_t idItem, int32_t count, const std::string& countFormat = {});
  void SetClickableItem(int32_t idItem, int32_t count, Action<> onClickListener);
  Slot* SetCore(int32_t idCore);  // of the account, as are heroes
  Slot* SetCore(int32_t idCore, int32_t count);
  Slot* SetHero(int32_t idHero);
  Slot* SetTarn(int32_t idTarn);
  Slot* SetSprite(SpriteType spriteType, int32_t rankFrame, int32_t count);
  Slot* SetFeverStar(int32_t count);
  Slot* SetInscription(int32_t idInscriptionData);
  Slot* SetPost(const std::string& idPost);
  Slot* SetRandomItem(const std::string& iconName);
  Slot* SetItemForEPCard(int32_t idItem, int32_t count);
  Slot* SetItemForGrayMask(int32_t idItem, int32_t count);  // grey for a count of 0
  // "2 / 5", and whether the player has enough. Without an item the view is hidden, and that is
  // enough.
  bool SetItemHaveCount(int32_t idItem, int32_t requiredCount);
  // The same with the required count alone, in red when it isn't there.
  bool SetItemRequiredCount(int32_t idItem, int32_t requiredCount);

  // ----- of what is shown; the next content drops them -----
  Slot* SetGrayScale(bool isGrayScale);
  Slot* SetUseItemTooltip(bool isUse);
  Slot* SetMyItemData(bool isMyData);  // false: another player's, without the own count
  Slot* SetUnEquipedItem();
  void ShowRankEffect(bool isShow);
  void ShowBonusEffect(bool isShow);
  void SetRewardItemActive(bool val);

  // The cell pops up to this scale.
  void ShowTreasureAnimation(Vector3 targetScale);

 private:
  // None, and a line in the log, when there is no such view.
  Ref<RewardItem> MakeItem(RewardItemPrefabType type);
  bool SetBox(int32_t idItem, int32_t count);

  RewardItemPrefabType m_CurrentRewardPrefabType = RewardItemPrefabType::None;
  Ref<RewardItem> m_RewardItem;
};

}  // namespace Tarn
