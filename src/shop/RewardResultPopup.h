#pragma once
#include <functional>
#include <vector>

#include "data/types/PurchaseTypes.h"
#include "engine/Animator.h"
#include "engine/Layout.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "shop/ShopTypes.h"
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class QXAnimationItem;
class RewardCharacterPopup;
class RewardCharacterSoulPopup;
class RewardItemGroupItem;
class RewardItemSlotItem;
class RewardRaceBoxPopup;
class RewardResultFinalPopup;
struct TarnRewardData;

// Reveals the rewards that wait to be shown, step by step: the ordinary ones together, then each
// character on its own. Each step ends with the final popup, which leads to the next one.
//   {RewardResultPopupType, int32_t idGoods or grade, Func<bool> canBuyOneMore?, Action<>
//   buyOneMore?}
class RewardResultPopup : public PopupUI {
  SCENE_CLASS(RewardResultPopup, PopupUI)
 public:
  using Weight = RewardResultPopupWeight;
  using ShowType = RewardResultPopupShowType;
  using SortPriority = RewardResultPopupSortPriority;

  void OnCreated() override;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

  void ShowPopup(RewardResultPopupType type, int32_t id);
  bool isRaceBox() const { return m_Type == RewardResultPopupType::RaceBox; }
  void OnClickBtnBackGround() { m_SkipItemAnimation = true; }  // the rest of the grid at once

 private:
  void TakeRewards();
  SortPriority GetSortPriority(const TarnRewardData& reward) const;
  bool SortRewardData(const TarnRewardData& a, const TarnRewardData& b) const;  // a before b
  void ShowBox();
  void ShowBoxObject(int32_t weight);  // or none of them

  bool HasNext() const {
    return m_CurrentRewardIndex + 1 < static_cast<int32_t>(m_RewardList.size());
  }
  // Those from the next one on that are shown together.
  bool IsOrdinary(const TarnRewardData& reward) const;
  void PlayNextAnimation();
  void CheckNextAnimation();
  void OnLoadCharacter(Ref<Entity> asset);
  void PlayAnimation();
  void OnAnimationEvent(const std::string& eventName);
  void ShowReward();
  template <class T>
  void ShowExtraPopup(const Template<T>& prefab);

  void ShowItem();
  void SetItem();
  bool IsShowRankEffect(const TarnRewardData& reward) const;
  Routine ShowItemAnimation();
  bool IsShowItemGroup() const;
  void ShowItemGroup();

  void ShowFinalPopup();
  bool IsNeedShowSoul() const;
  void OnHideFinalPopup();
  void Clear();

  Ref<QXAnimationItem> m_AnimationItem;
  std::vector<Ref<AnimatorController>> m_AnimatorControllers;  // by Weight, as are the next two
  std::vector<Ref<SceneObject>> m_GotchaBoxObjs;
  std::vector<Ref<QXRawImage>> m_GotchaBoxRawImages;
  Shared<SpriteSet> m_PurchaseBoxSpriteSet;
  Template<RewardItemSlotItem> m_RewardItemSlotItemPrefab;
  Ref<SceneObject> m_ItemSlotParent;
  Ref<GridLayout> m_ItemSlotGridLayoutGroup;
  Ref<SceneObject> m_ItemGroupParent, m_ItemTitleObj, m_SkipObj;
  std::vector<Ref<RewardItemGroupItem>> m_ItemGroups;
  Template<RewardCharacterPopup> m_RewardCharacterPopupPrefab;
  Template<RewardCharacterSoulPopup> m_RewardCharacterSoulPopupPrefab;
  Template<RewardRaceBoxPopup> m_RewardRaceBoxPopupPrefab;
  Template<RewardResultFinalPopup> m_RewardResultFinalPopupPrefab;

  RewardResultPopupType m_Type{};
  int32_t m_id = 0;  // of goods, or a chest's grade
  Weight m_CurWeight = Weight::Light;
  // From which on a reward is highlighted; the index counts rewards, -1 for none.
  int32_t m_EffectCoreEvo = 0, m_EffectCoreRank = 0, m_EffectItemTier = 0, m_EffectIndex = -1;
  int32_t m_ResultColCount = 7;
  ShowType m_ShowType = ShowType::None;
  int32_t m_idCharData = 0;           // whose model is loaded
  int32_t m_CurrentRewardIndex = -1;  // the last one shown
  std::vector<Rec<TarnRewardData>> m_RewardList;
  std::vector<Ref<RewardItemSlotItem>> m_Items;
  std::vector<int32_t> m_ItemTiers;  // ascending
  Ref<PopupUI> m_ExtraPopup;
  bool m_IsShowFinalPopup = false;
  Func<bool> m_CheckOneMoreFunc;
  Action<> m_OnClickOneMoreAction;
  bool m_SkipItemAnimation = false;  // or it is over
};

}  // namespace Tarn
