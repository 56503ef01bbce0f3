/*
 * Slides a banner in from the left, throws the rewards of a box into it and slides it out again.
 * Show starts RunAnimation, which lays out the places; when the slide is done, ThrowRewards sends
 * one icon per reward, and each icon that lands is replaced by a cell. Icons in flight and landed
 * cells are kept in two lists, so that closing or disabling can return both to the pool. Closing
 * ends with the callback given to Show.
 */
#include "shop/TreasureBoxRewardLinker.h"

#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "framework/SceneObjects.h"
#include "records/TarnRewardData.h"
#include "shop/RewardBoxManager.h"
#include "shop/RewardItemSlotItem.h"
#include "shop/TreasureRewardBoxItem.h"

namespace Tarn {

SCENE_DATA(TreasureBoxRewardLinker,
           FIELDS(m_RootRectTransform, m_BGImage, m_BoxImage, m_CellParentRectTransform,
                  m_ItemRectTransform, m_BoxSpriteSet, m_RewardItemPrefab, canvasGroup),
           SET(self.rect, "left 600x130"), ON(canvasGroup, self), UNDER(m_RootRectTransform, *),
           SET(m_RootRectTransform.rect, "left 600x130"), SET(m_BGImage.rect, "left 600x130"),
           SET(m_BoxImage.rect, "right 200x130"),
           SET(m_CellParentRectTransform.rect, "left 400x120"),
           SET(m_ItemRectTransform.rect, "center 120x120"),
           OFF(m_ItemRectTransform, m_RootRectTransform))

constexpr float kCellSpacing = 20, kBGImageDefaultWidth = 220;
constexpr double kHideWaitTime = 3, kSlideTime = 0.15;

static float ScaleOf(const TarnRewardData& reward) {
  return reward.GetIsBigTreasureBoxScale() ? TreasureBoxRewardLinker::bigScale
                                           : TreasureBoxRewardLinker::smallScale;
}

// A banner can be shown again while it runs: the old routine is stopped, and the data is in place
// before the new one reads it.
void TreasureBoxRewardLinker::Show(const TreasureBoxRewardData& data,
                                   Action<Ref<TreasureBoxRewardLinker>> endCB) {
  m_Data = data;
  m_EndCB = std::move(endCB);
  StopRoutine("RunAnimation");
  StartRoutine(RunAnimation());
}

// The 3 seconds count from the start of the slide, not from its end, so the throwing and landing
// of the icons have to fit into them.
Routine TreasureBoxRewardLinker::RunAnimation() {
  m_HideTweener.Kill();
  canvasGroup->SetAlpha(1);
  const float width = PlaceCells();
  m_CellParentRectTransform->SetWidth(width);
  // The extra 220 leave room beside the cells. The banner starts its full width to the left and
  // moves to 0.
  const float ground = width + kBGImageDefaultWidth;
  m_BGImage->object()->SetWidth(ground);
  m_RootRectTransform->SetAnchoredPosition({-ground, m_RootRectTransform->anchoredPosition().y});
  SetBoxImage();
  m_RootRectTransform->SetActive(true);
  m_RewardBoxItem.clear();
  m_ShowTweener = AnchoredMoveTo(m_RootRectTransform, Goal::X(0), kSlideTime)
                      .OnComplete({this, &TreasureBoxRewardLinker::ThrowRewards});
  co_await WaitSeconds(kHideWaitTime);
  TouchCloseButton();
}

// Stores the centre of each cell, measured from the left end. With an item size of 120, a big
// reward takes 96 and a small one 60, so their centres are 48 and 96 + 20 + 30 = 146, and the
// width is 176. The last spacing is taken off again, and no rewards give 0.
float TreasureBoxRewardLinker::PlaceCells() {
  const float size = m_ItemRectTransform->size().x;
  float end = 0;
  m_CellPositionXList.clear();
  for (auto& reward : m_Data.rewards) {
    const float width = ScaleOf(*reward) * size;
    m_CellPositionXList.push_back(end + width / 2);
    end += width + kCellSpacing;
  }
  return std::max(end - kCellSpacing, 0.f);
}

// Grade 1 takes the first open-box sprite and grade 4 the one three further on, so the sprites
// must follow each other in the enum.
void TreasureBoxRewardLinker::SetBoxImage() {
  m_BoxImage->SetSprite(m_BoxSpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::IconTreasureBox_Open_0) + m_Data.boxGrade - 1)));
}

// Needs the positions from PlaceCells for the same rewards, as both are read by one index. The
// icons start one after the other, after 0.1, 0.2, 0.3 seconds and so on.
void TreasureBoxRewardLinker::ThrowRewards() {
  const auto manager = RewardBoxManager::Inst();
  if (!manager) return;
  // Goals are measured from the left end of the row, icons from its middle.
  const float left = m_CellParentRectTransform->rect().x;
  for (size_t i = 0; i < m_Data.rewards.size(); ++i)
    m_RewardBoxItem.push_back(manager->ShowTreasureRewardItem(
        m_Data.rewards[i], m_Data.boxPosition, Util::GetBoxRewardPosition(static_cast<int32_t>(i)),
        {left + m_CellPositionXList[i], 0, 0}, TIME_DELAY + TIME_DELAY * static_cast<float>(i),
        m_CellParentRectTransform, {this, &TreasureBoxRewardLinker::RewardItemAnimationEndCB}));
}

// Swaps the icon for a cell at the same position and scale, then lets the cell grow or shrink to
// its final scale. Everything needed from the icon is read before it goes to the pool, and it
// leaves the list first so that ReleaseCells can't push it twice.
void TreasureBoxRewardLinker::RewardItemAnimationEndCB(Ref<TreasureRewardBoxItem> icon) {
  auto cell = GameObjectPool::Pop(m_RewardItemPrefab, m_CellParentRectTransform);
  const auto reward = icon->reward();
  cell->SetReward(reward, false);
  const Vector3 at = icon->object()->position();
  cell->object()->SetPivot({0.5f, 0.5f});
  cell->object()->SetPosition({at.x, at.y, 0});
  cell->object()->SetLocalScale(icon->GetRootLocalScale());
  cell->ShowTreasureAnimation(Vector3(ScaleOf(*reward)));
  m_ChildList.push_back(cell->object());
  std::erase(m_RewardBoxItem, icon);
  GameObjectPool::Push(icon->object());
}

// Serves the timeout as well as an early close. A second call during the way out starts that slide
// anew instead of adding another one.
void TreasureBoxRewardLinker::TouchCloseButton() {
  StopRoutine("RunAnimation");
  m_ShowTweener.Kill();
  m_HideTweener.Kill();
  m_HideTweener =
      AnchoredMoveTo(m_RootRectTransform, Goal::X(-m_CellParentRectTransform->size().x), kSlideTime)
          .OnComplete(Bound(this, [this] {
            m_RootRectTransform->SetActive(false);
            ReleaseCells();
            // Last, because the receiver may return this banner to the pool.
            m_EndCB(this);
          }));
}

// The lists are emptied before anything is pushed, so a repeated call finds nothing to return
// twice.
void TreasureBoxRewardLinker::ReleaseCells() {
  for (auto& icon : std::exchange(m_RewardBoxItem, {}))
    if (icon) GameObjectPool::Push(icon->object());
  for (auto& cell : std::exchange(m_ChildList, {}))
    if (cell) GameObjectPool::Push(cell);
}

// The callback is used just for a banner that is to go; for one that stays it is dropped. A new
// move replaces the one under way.
void TreasureBoxRewardLinker::MoveLocalY(bool isDestroy, float targetPositionY, Action<> endCB) {
  m_DestroyMoveTweener.Kill();
  auto move = MakeSequence();
  move.Append(LocalMoveTo(object(), Goal::Y(targetPositionY), 0.3));
  if (isDestroy) {
    move.Join(AlphaTo(canvasGroup, 0, 0.3).SetEase(Ease::Linear));
    move.OnComplete(std::move(endCB));
  }
  m_DestroyMoveTweener = move;
}

// Returns the icons and cells as well when the banner is switched off halfway. The callback from
// Show is not called here.
void TreasureBoxRewardLinker::OnDisabled() {
  m_ShowTweener.Kill();
  m_HideTweener.Kill();
  m_DestroyMoveTweener.Kill();
  ReleaseCells();
}

}  // namespace Tarn
