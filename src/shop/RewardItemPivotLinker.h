#pragma once
#include <string_view>
#include <vector>

#include "engine/Template.h"
#include "framework/Names.h"
#include "shop/ShopTypes.h"

namespace Tarn {

class QXAnimationItem;

// Where on the screen a kind of reward is counted: icons of rewards fly there. The last one that
// was switched on stands for its kind.
class RewardItemPivotLinker : public Component {
  SCENE_CLASS(RewardItemPivotLinker, Component)
 public:
  static Ref<RewardItemPivotLinker> GetPivotLinker(RewardItemPivotType type);
  static Ref<RewardItemPivotLinker> GetPivotLinker(int32_t itemId);
  static Ref<RewardItemPivotLinker> GetPivotLinker(std::string_view rewardType);

  Vector3 GetPosition() const;  // in the world, with a z of 0
  void OnEffect();              // something has arrived

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Ref<SceneObject> Target() const;
  Routine IE_OnEffect_(Ref<SceneObject> effect);

  RewardItemPivotType rewardItemPivotTpye = RewardItemPivotType::None;
  Ref<SceneObject> m_TargetPositionRectTransform;  // otherwise the own object
  Template<QXAnimationItem> m_Obj_Effect;
  std::vector<Ref<SceneObject>> m_ShowingEffectObjects;
};

}  // namespace Tarn
