/*
 * Shows one reward as an icon that flies from its source to a goal. A caller sets the content
 * first, which also fixes the animation type, and then starts either the single flight or the
 * two-part flight out of a box. Both end in Finished, which hands the icon to a callback or
 * returns it to the pool, depending on the type. OnDisabled clears the content, type and scales so
 * that the next user of the pooled object starts fresh.
 */
#include "shop/TreasureRewardBoxItem.h"

#include "account/AccountDataStore.h"
#include "data/items/ItemTables.h"
#include "data/types/RewardTypeName.h"
#include "engine/Random.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/TarnRewardData.h"
#include "shell/SoundManager.h"
#include "shop/RewardItemPivotLinker.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

SCENE_DATA(TreasureRewardBoxItem,
           FIELDS(m_TransformRoot, m_Effects, m_SlotItem, m_TextCount, m_CGroup),
           SET(self.rect, "center 120x120"), ON(m_CGroup, self), UNDER(m_TransformRoot, *),
           SET(m_Effects, 6))

// ----- content -----

TreasureRewardBoxItem* TreasureRewardBoxItem::SetItem(Type type, Vector3 initPosition,
                                                      const Rec<TarnRewardData>& reward) {
  m_RewardData = reward;
  if (reward->type == RewardTypeName::Core) return SetCore(type, initPosition, reward->id);
  if (reward->type == RewardTypeName::Hero || reward->type == RewardTypeName::HeroSoul)
    return SetHero(type, initPosition, reward->id);
  return SetItem(type, initPosition, reward->id, reward->value);
}
TreasureRewardBoxItem* TreasureRewardBoxItem::SetItem(Type type, Vector3 initPosition,
                                                      int32_t itemID, int32_t rewardCount) {
  m_RewardItemAnimationType = type;
  // Without an item the type is set but nothing is placed or shown. Unknown cores and heroes end
  // the same way below.
  if (itemID == 0) return this;
  // Init comes before SlotItemInit, which reads the type and count that it stores.
  Init(type, initPosition, rewardCount);
  m_MyItemBase = Datatable::dtItemBase[itemID];
  SlotItemInit(itemID);
  return this;
}
TreasureRewardBoxItem* TreasureRewardBoxItem::SetCore(Type type, Vector3 initPosition,
                                                      int32_t coreID) {
  m_RewardItemAnimationType = type;
  if (!Store().GetCoreData(coreID)) return this;
  Init(type, initPosition, 1);
  m_SlotItem->SetCore(coreID);
  return this;
}
TreasureRewardBoxItem* TreasureRewardBoxItem::SetHero(Type type, Vector3 initPosition,
                                                      int32_t heroID) {
  m_RewardItemAnimationType = type;
  if (!Store().IsExistHero(heroID)) return this;
  Init(type, initPosition, 1);
  m_SlotItem->SetHero(heroID);
  return this;
}

void TreasureRewardBoxItem::Init(Type type, Vector3 position, int32_t count) {
  m_RewardItemAnimationType = type;
  SetWorldPosition(position.x, position.y);
  m_RewardCount = count;
  SetCountTextType();
  m_SlotItem->object()->SetActive(true);
}
// Keeps the object's own z, so a start position can't change its depth.
void TreasureRewardBoxItem::SetWorldPosition(float x, float y) {
  object()->SetPosition({x, y, object()->position().z});
}
void TreasureRewardBoxItem::SetCountTextType() {
  m_TextCount->object()->SetLocalPosition({-195, -40, 0});
  m_TextCount->SetFontSize(35);
  m_TextCount->SetAlignment(TextAlignment::MiddleRight);
}
void TreasureRewardBoxItem::SlotItemInit(int32_t idItem) {
  if (m_RewardItemAnimationType == Type::Single)
    m_SlotItem->SetItemForEPCard(idItem, m_RewardCount);
  else
    m_SlotItem->SetItem(idItem, m_RewardCount);
}

// Finished calls this for the type TreasureBox alone; icons of other types return themselves to
// the pool.
TreasureRewardBoxItem* TreasureRewardBoxItem::SetAnimationEndCB(
    Action<Ref<TreasureRewardBoxItem>> endCB) {
  m_EndCB = std::move(endCB);
  return this;
}
TreasureRewardBoxItem* TreasureRewardBoxItem::SetAlpha(float alpha) {
  m_CGroup->SetAlpha(alpha);
  return this;
}

// ----- ways -----

static Vector3 FirstScale(bool isScaleUp) { return isScaleUp ? Vector3(0, 0, 1) : Vector3(1); }
// An icon that doesn't grow shrinks to a quarter, whatever targetScale says.
static Tween Scale(const Ref<SceneObject>& root, const TreasureBoxItemAnimationInfo& info,
                   double seconds) {
  const float scale = info.isScaleUp ? info.targetScale : 0.25f;
  return ScaleTo(root, Vector2(scale), seconds).SetEase(info.easeType);
}

// Without a pivot the icon flies to the end position stored before, and no pivot effect plays at
// the end.
void TreasureRewardBoxItem::MoveSingleItemToPivot(const Ref<RewardItemPivotLinker>& pivot,
                                                  Ease easeType, bool isScaleUp, float delay) {
  SoundManager::PlayEffect(SoundEffect::ThrowReward);
  m_Pivot_Linker = pivot;
  if (pivot) m_DefaultItemMoveEndPosition = pivot->GetPosition();
  m_TransformRoot->SetLocalScale(FirstScale(isScaleUp));
  MoveTo(object(), m_DefaultItemMoveEndPosition, TIME_MOVING)
      .SetEase(easeType)
      .SetDelay(delay)
      .OnStart({this, &TreasureRewardBoxItem::OnStartEffect})
      .OnComplete({this, &TreasureRewardBoxItem::Finished});
  // Starts 0.1 seconds later and lasts 0.1 seconds less than the flight, so without a delay both
  // end together.
  ScaleTo(m_TransformRoot, Vector2(isScaleUp ? 1 : 0.25f), TIME_MOVING - 0.1)
      .SetEase(easeType)
      .SetDelay(0.1);
}

// The flight acts on the object and the scaling on its root, so former tweens are ended on both.
// Both parts are built right now, which means that the goal's position is read before the spread
// begins.
void TreasureRewardBoxItem::ShowBoxOpenRewardItemAnimation(
    const TreasureBoxItemAnimationInfo& moveSpread, const TreasureBoxItemAnimationInfo& moveGoal) {
  KillTweens(object());
  KillTweens(m_TransformRoot);
  MakeSequence()
      .Append(MoveSpreadPosition(moveSpread))
      .Append(MoveGoalPosition(moveGoal))
      .SetTarget(object());
}

// Throws the icon in an arc from where it is now. From (0, 0) with a target of (100, -40) it
// passes about (50, 195) and lands at (100, -40); the random height keeps several icons from
// following the same curve.
TweenSequence TreasureRewardBoxItem::MoveSpreadPosition(const TreasureBoxItemAnimationInfo& info) {
  m_TransformRoot->SetLocalScale(FirstScale(info.isScaleUp));
  Vector3 from = object()->localPosition();
  from.z = 0;
  const Vector3 by = info.targetPosition;
  auto way = MakeSequence();
  way.Append(LocalMoveAlong(object(),
                            {from + Vector3(by.x / 2, Random::Range(190, 200), 0),
                             from + Vector3(by.x, by.y, 0)},
                            TIME_TREASURE_MOVING)
                 .SetEase(info.easeType)
                 .SetDelay(info.delayTime)
                 .OnStart({this, &TreasureRewardBoxItem::OnStartEffect}));
  way.Join(Scale(m_TransformRoot, info, 0.2));
  return way;
}

// A pivot, if given, takes precedence over the target position. Types other than Gotcha and
// TreasureBox get an empty sequence, so Finished isn't reached through this method for them.
TweenSequence TreasureRewardBoxItem::MoveGoalPosition(const TreasureBoxItemAnimationInfo& info) {
  m_Pivot_Linker = info.targetPivot;
  m_DefaultItemMoveEndPosition =
      m_Pivot_Linker ? m_Pivot_Linker->GetPosition() : info.targetPosition;
  const Action<> finished(this, &TreasureRewardBoxItem::Finished);
  auto way = MakeSequence();
  if (m_RewardItemAnimationType == Type::Gotcha) {
    way.Append(MoveTo(object(), m_DefaultItemMoveEndPosition, TIME_MOVING)
                   .SetEase(info.easeType)
                   .SetDelay(info.delayTime + 0.1)
                   .OnComplete(finished));
    way.Join(Scale(m_TransformRoot, info, TIME_MOVING - 0.1));
  } else if (m_RewardItemAnimationType == Type::TreasureBox) {
    // Local, unlike the flight above, because the goal of a box reward is a place within the row
    // of its parent.
    way.Append(LocalMoveTo(object(), m_DefaultItemMoveEndPosition, TIME_TREASURE_MOVING)
                   .SetEase(info.easeType)
                   .SetDelay(info.delayTime)
                   .OnComplete(finished));
  }
  return way;
}

// ----- the end -----

Ref<QXEffectGenerator> TreasureRewardBoxItem::Trail() const {
  const int32_t index = m_MyItemBase ? m_MyItemBase->Quality - 1 : -1;
  return index >= 0 && index < static_cast<int32_t>(m_Effects.size()) ? m_Effects[index] : nullptr;
}
void TreasureRewardBoxItem::OnStartEffect() {
  if (const auto trail = Trail()) trail->Play();
  SoundManager::PlayEffect(SoundEffect::ThrowReward);
}

void TreasureRewardBoxItem::Finished() {
  if (const auto trail = Trail()) trail->Stop();
  // Leaves before the push below, because the receiver still reads the icon's place and scale and
  // returns it to the pool itself.
  if (m_RewardItemAnimationType == Type::TreasureBox) return m_EndCB(this);
  // The pivot may have been hidden during the flight.
  if (m_Pivot_Linker && m_Pivot_Linker->ActiveAndEnabled()) m_Pivot_Linker->OnEffect();
  GameObjectPool::Push(object());
}

void TreasureRewardBoxItem::OnDisabled() {
  // The trail is looked up through m_MyItemBase, so it has to be stopped before that is cleared.
  if (const auto trail = Trail()) trail->Stop();
  m_MyItemBase = nullptr;  // or a core would leave this item's trail
  m_TextCount->SetText("");
  m_RewardItemAnimationType = Type::None;
  // Stays off until Init, so a reward that can't be shown leaves no old picture.
  m_SlotItem->object()->SetActive(false);
  object()->SetAnchorMin({0.5f, 0.5f});
  object()->SetAnchorMax({0.5f, 0.5f});
  object()->SetLocalScale(Vector3(1));
  m_TransformRoot->SetLocalScale(Vector3(1));
}

}  // namespace Tarn
