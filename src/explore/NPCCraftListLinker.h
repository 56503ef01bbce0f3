#pragma once
#include <vector>

#include "data/types/CraftTypes.h"
#include "framework/Record.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class RewardItemSlotItem;
class UICostButtonLinker;
class UICostLinker;
struct TarnEPData;

// One of the crafts that an NPC offers.
class NPCCraftButton : public Component, public Explained {
  SCENE_CLASS(NPCCraftButton, Component)
 public:
  Ref<NPCCraftButton> SetData(int32_t craftType, int32_t index);  // hidden for 0
  Ref<NPCCraftButton> SetGrayScaleGroup(bool isGray);
  Ref<NPCCraftButton> SetOnClick(Action<int32_t> onClick);
  void OnClickThisButton() { m_OnClick(m_Index); }
  std::string Explanation() const override;

 private:
  Ref<QXButton> m_ThisButton;
  Ref<QXText> m_TitleText;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Shared<SpriteSet> m_CraftIconSpriteSet;
  Action<int32_t> m_OnClick;
  int32_t m_Index = 0;
  CRAFT_TYPE m_Type{};
};

// A recipe. A touch is refused while the NPC doesn't like the player enough or something is
// missing.
class NPCCraftListItem : public QXScrollRectItem {
  SCENE_CLASS(NPCCraftListItem, QXScrollRectItem)
 public:
  using ExtractInfo = Action<int32_t /*idExtract*/, int32_t /*count*/>;

  int32_t id() const { return m_Id; }
  virtual void SetData(int32_t id, int32_t like) = 0;
  void SetTouchCB(Action<Ref<NPCCraftListItem>> onTouch) { m_TouchCB = std::move(onTouch); }
  virtual void SetTouchExtractInfoCB(ExtractInfo onTouch) {}
  void OnClickThis();

 protected:
  void ShowRecipe(int32_t id, int32_t idItem, int32_t seconds);
  void ShowEnabled(bool isEnable, int32_t like, int32_t unlockLike);

  Ref<UICostButtonLinker> m_CostLinker;

 private:
  Ref<QXImage> m_BGImage;
  Ref<RewardItemSlotItem> m_TargetItemSlot;
  Ref<QXText> m_NameText, m_RemainTimeText;
  Ref<UICostLinker> m_LikeCostLinker;
  Shared<SpriteSet> m_BGSpriteSet;
  int32_t m_Id = 0;
  bool m_IsEnable = false, m_IsEnableLike = false;
  Action<Ref<NPCCraftListItem>> m_TouchCB;
};

// Makes an item from others.
class NPCCraftMixListItem : public NPCCraftListItem {
  SCENE_CLASS(NPCCraftMixListItem, NPCCraftListItem)
 public:
  void SetData(int32_t id, int32_t like) override;

 private:
  Ref<QXText> m_DescText;
  std::vector<Ref<RewardItemSlotItem>> m_MaterialItemSlots;
};

// Breaks an item up.
class NPCCraftExtractListItem : public NPCCraftListItem {
  SCENE_CLASS(NPCCraftExtractListItem, NPCCraftListItem)
 public:
  void SetData(int32_t id, int32_t like) override;
  void SetTouchExtractInfoCB(ExtractInfo onTouch) override {
    m_ExtractInfoTouchCB = std::move(onTouch);
  }
  void OnClickExtractInfo() { m_ExtractInfoTouchCB(id(), 1); }

 private:
  Ref<QXText> m_CountText;
  ExtractInfo m_ExtractInfoTouchCB;
};

// Something that may come out of it, in the popup that lists this.
class NPCCraftExtractInfoPopupListItem : public QXScrollRectItem {
  SCENE_CLASS(NPCCraftExtractInfoPopupListItem, QXScrollRectItem)
 public:
  void SetData(int32_t idItem);

 private:
  Ref<RewardItemSlotItem> m_Item;
};

// The recipes of one craft that the NPC of a card knows.
class NPCCraftListLinker : public Component {
  SCENE_CLASS(NPCCraftListLinker, Component)
 public:
  using OnClickItem = Action<int32_t /*id*/, Vector3 /*where it stood*/>;

  Ref<NPCCraftListLinker> Init(CRAFT_TYPE type, int32_t like, const Rec<TarnEPData>& epData);
  Ref<NPCCraftListLinker> Show();
  void Hide() { object()->SetActive(false); }
  Ref<NPCCraftListLinker> SetOnClickCraftItem(OnClickItem onClick);
  Ref<NPCCraftListLinker> SetOnClickExtractInfo(NPCCraftListItem::ExtractInfo onClick);

 private:
  void FindCraftIds(CRAFT_TYPE type, const Rec<TarnEPData>& epData);
  void OnTouchItem(Ref<NPCCraftListItem> item);

  Ref<QXScrollRect> m_CraftScrollRect;
  Template<NPCCraftMixListItem> m_MixListItemPrefab;
  Template<NPCCraftExtractListItem> m_ExtractListItemPrefab;
  OnClickItem m_OnClickItem;
  NPCCraftListItem::ExtractInfo m_OnClickExtractInfo;
  std::vector<int32_t> m_CraftIds;
};

// The chosen recipe flies from the list to its place beside the hero list.
class NPCCraftInfoAnimationLinker : public Component {
  SCENE_CLASS(NPCCraftInfoAnimationLinker, Component)
 public:
  // None for crafts without recipes.
  Tween ShowInfoAnimation(CRAFT_TYPE type, int32_t id, int32_t like, Vector3 from);
  void SetOnClickExtractInfo(NPCCraftListItem::ExtractInfo onClick) {
    m_OnClickExtractInfo = std::move(onClick);
  }
  void Hide() { object()->SetActive(false); }

 private:
  Template<NPCCraftMixListItem> m_MixListItemPrefab;
  Template<NPCCraftExtractListItem> m_ExtractListItemPrefab;
  Ref<SceneObject> m_AnimationObject;
  NPCCraftListItem::ExtractInfo m_OnClickExtractInfo;
  Ref<NPCCraftMixListItem> m_AnimationMixItem;
  Ref<NPCCraftExtractListItem> m_AnimationExtractItem;
  Vector2 m_MoveTargetPosition{-520, 435};
};

}  // namespace Tarn
