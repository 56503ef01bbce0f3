#pragma once
#include <string>
#include <vector>

#include "engine/Graphic.h"
#include "engine/Tween.h"
#include "framework/Record.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class QXText;
class RewardItemSlotItem;
struct TarnEPData;
struct TarnRewardData;

// The base of every card on the exploration board. Views are used again for other cards, so SetData
// resets all that it may have shown before. They only read: a tap goes to the board.
class ExplorationCardItem : public Component, public Explained {
  SCENE_CLASS(ExplorationCardItem, Component)
 public:
  const Rec<TarnEPData>& epData() const { return m_epData; }
  bool isExtraBossTarget() const;
  bool isMainQuestTarget() const;
  bool isSubQuestTarget() const;
  bool isDungeonTarget() const;
  void ShowQuestTarget();  // on the card itself; an effect over it says the same

  // ----- what a view extends; overrides of SetData call Super's first -----
  virtual bool isClear() const;
  virtual void SetData(Rec<TarnEPData> epData);
  virtual void StopEffect() {}
  virtual void PlayReleaseAnimation() {}  // it was collected or won
  // Whether a tap is refused; may tell the player why.
  virtual bool IsBlockClickItem();
  void Refresh() { SetData(m_epData); }

  // ----- fading in and out -----
  void Show(bool isAnimation, float delay, Action<> completeShowAnimation);
  void Hide();

  // ----- taps -----
  void SetOnClickDelegate(Action<Ref<ExplorationCardItem>> a) { m_onClickDelegate = std::move(a); }
  void OnClickItem();
  void DoOpen();  // as if the player had tapped it
  std::string Explanation() const override;

  void OnDisabled() override;

 protected:
  Ref<Sprite> CardSprite(SpriteType type, int32_t offset = 0) const;
  // As many as there are slots; the others are hidden.
  static void ShowRewards(const std::vector<Ref<RewardItemSlotItem>>& slots,
                          const std::vector<Rec<TarnRewardData>>& rewards);
  // ----- of a battle against a stage's enemies -----
  void ShowIfLost(const Ref<QXText>& title) const;  // hidden unless the last try was lost
  SpriteType BossIcon() const;
  void ShowGrade(const Ref<QXText>& text) const;  // unless it is normal
  // The shrug of a card that was played. Until it is over the card takes no taps.
  void PunchCard();
  void EndPunch();

  Shared<SpriteSet> m_explorationCardSpriteSet;
  Ref<CanvasGroup> m_rootCanvasGroup;
  Ref<QXButton> m_touchButton;
  Ref<QXImage> m_ExtraMarkImage;
  Ref<SceneObject> m_QuestTargetObject;
  Rec<TarnEPData> m_epData;

 private:
  Action<Ref<ExplorationCardItem>> m_onClickDelegate;
  Tween m_ShowTweener;
};

// What is known of the enemies of a stage: how strong they are, what they can do, what they leave.
std::string ExplainStage(const TarnEPData& card);
std::string ExplainStage(int32_t idSearch, int32_t idStage);

}  // namespace Tarn
