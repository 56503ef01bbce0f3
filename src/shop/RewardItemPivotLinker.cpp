/*
 * Keeps a register of the places where rewards are counted, one for a kind, and plays sound and
 * effect when something arrives there. Linkers enter the register when they are enabled and leave
 * it when disabled; GetPivotLinker looks them up by kind, item id or type name. OnEffect borrows
 * an effect object from the pool, and it goes back after its time or when the linker is disabled.
 */
#include "shop/RewardItemPivotLinker.h"

#include <map>

#include "data/types/RewardTypeName.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "shell/SoundManager.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

SCENE_DATA(RewardItemPivotLinker,
           FIELDS(rewardItemPivotTpye, m_TargetPositionRectTransform, m_Obj_Effect),
           SET(m_TargetPositionRectTransform, nullptr), SET(self.rect, "center 10x10"))

using Type = RewardItemPivotType;

// Made on first use, so it exists however early a linker is enabled.
static std::map<Type, Ref<RewardItemPivotLinker>>& m_LinkerDic() {
  static std::map<Type, Ref<RewardItemPivotLinker>> all;
  return all;
}

void RewardItemPivotLinker::OnEnabled() { m_LinkerDic()[rewardItemPivotTpye] = this; }
void RewardItemPivotLinker::OnDisabled() {
  auto& registered = m_LinkerDic()[rewardItemPivotTpye];
  // A newer linker may have taken over the kind. If A is enabled and then B, disabling A must
  // leave B in the register.
  if (registered == Ref(this)) registered = nullptr;
  // Effects that are still showing go back to the pool here; the list is emptied before the first
  // one is pushed.
  for (auto& effect : std::exchange(m_ShowingEffectObjects, {}))
    if (effect) GameObjectPool::Push(effect);
}

// Null if no linker has entered for the kind, and also if the last one has left, since its entry
// stays with an empty value.
Ref<RewardItemPivotLinker> RewardItemPivotLinker::GetPivotLinker(Type type) {
  const auto found = m_LinkerDic().find(type);
  return found == m_LinkerDic().end() ? nullptr : found->second;
}
// Items without a place of their own are counted at the one for heroes. The result can be null
// here too.
Ref<RewardItemPivotLinker> RewardItemPivotLinker::GetPivotLinker(int32_t itemId) {
  switch (itemId) {
    case SpecialItemID::Gold:
      return GetPivotLinker(Type::Gold);
    case SpecialItemID::Cash:
      return GetPivotLinker(Type::Cash);
    case SpecialItemID::Ether:
      return GetPivotLinker(Type::Ether);
    case SpecialItemID::DarkEther:
      return GetPivotLinker(Type::DarkEther);
    case SpecialItemID::Lumber:
      return GetPivotLinker(Type::Lumber);
    case SpecialItemID::Cubic:
      return GetPivotLinker(Type::Cubic);
    default:
      return GetPivotLinker(Type::Hero);
  }
}
// Goes by the name of the reward type, with the same fallback as for item ids.
Ref<RewardItemPivotLinker> RewardItemPivotLinker::GetPivotLinker(std::string_view rewardType) {
  namespace Name = RewardTypeName;
  for (auto& [name, type] : {std::pair(Name::Gold, Type::Gold),
                             {Name::Cash, Type::Cash},
                             {Name::Ether, Type::Ether},
                             {Name::DarkEther, Type::DarkEther},
                             {Name::Lumber, Type::Lumber},
                             {Name::Cubic, Type::Cubic}})
    if (rewardType == name) return GetPivotLinker(type);
  return GetPivotLinker(Type::Hero);
}

// Serves both as the goal of the flight and as the parent of the effect.
Ref<SceneObject> RewardItemPivotLinker::Target() const {
  return m_TargetPositionRectTransform ? m_TargetPositionRectTransform : Ref(object());
}
Vector3 RewardItemPivotLinker::GetPosition() const {
  const Vector3 at = Target()->position();
  return {at.x, at.y, 0};
}

static SoundEffect SoundOf(Type type) {
  switch (type) {
    case Type::Gold:
      return SoundEffect::CollectGold;
    case Type::Cash:
    case Type::DarkEther:
    case Type::Lumber:
    case Type::Cubic:
      return SoundEffect::CollectEther;
    default:
      return SoundEffect::CollectCash;
  }
}

// The sound plays even if there is no effect to show or the linker is inactive; only the effect
// needs an enabled linker.
void RewardItemPivotLinker::OnEffect() {
  SoundManager::PlayEffect(SoundOf(rewardItemPivotTpye));
  if (!m_Obj_Effect || !ActiveAndEnabled()) return;
  Ref<SceneObject> effect = GameObjectPool::Pop(m_Obj_Effect, Target())->object();
  effect->SetActive(false);
  // Listed before the routine starts, so OnDisabled can find and return it at any point.
  m_ShowingEffectObjects.push_back(effect);
  StartRoutine(IE_OnEffect_(effect));
}

Routine RewardItemPivotLinker::IE_OnEffect_(Ref<SceneObject> effect) {
  co_await EndOfFrame();
  effect->SetActive(true);
  co_await WaitSeconds(1.5);
  // Must leave the list before it returns to the pool, or OnDisabled could push the same object a
  // second time.
  std::erase(m_ShowingEffectObjects, effect);
  GameObjectPool::Push(effect);
}

}  // namespace Tarn
