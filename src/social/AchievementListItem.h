/*
 * A reusable list row that caches what UpdateUI last read, so that its owner can ask for a
 * claimable reward without going to the store.
 */
#pragma once
#include "ui/MaxResourceObserver.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UICostLinker.h"

namespace Tarn {

// An achievement or a mission of the dungeons: three steps, each with a reward.
class AchievementListItem : public QXScrollRectItem, public INeedCheckItem {
  SCENE_CLASS(AchievementListItem, QXScrollRectItem)
 public:
  // Has to be called before the other methods, which rely on the id and action it stores.
  void SetData(int32_t id, Action<int32_t> action);
  void UpdateUI();
  bool IsRewardBtnOn() const { return m_RewardAvailable; }
  void OnClickButtonComplete();
  // A step was rewarded: the animation begins, and ends.
  void DoReceiveStart();
  void DoReceiveEnd();
  // Gives the item and amount of the step on display, as UpdateUI last stored them.
  std::optional<CheckedItem> OnNeedCheckItem() override {
    return CheckedItem{m_IDReward, m_RewardVal};
  }

 private:
  void InitRewardImage();
  void SetStar(const Ref<QXImage>& star, bool isLit);

  Ref<SceneObject> m_ClearFlag, m_LockObject, m_UnLockObject;
  Ref<QXButton> m_BtnReward;
  Ref<QXText> m_TextName, m_TextDesc, m_TextLockMessage;
  Ref<UICostLinker> m_CostLinker;
  Ref<QXImage> m_ImageStar1, m_ImageStar2, m_ImageStar3, m_ImageBG;
  Shared<SpriteSet> m_IconSpriteSet, m_HeroSkillListSpriteSet;
  Ref<SceneObject> m_RewardPos;
  Ref<QXEffectGenerator> m_ReceiveEffect;
  Action<int32_t> m_OnClickAction;
  int32_t m_AchievementID = 0, m_ClearLevel = 0;
  int32_t m_IDReward = 0, m_RewardVal = 0;
  // Kept apart from the button's visibility, which DoReceiveStart switches off by itself.
  bool m_RewardAvailable = false;
};

}  // namespace Tarn
