#pragma once
#include <string>

#include "data/types/TooltipTypes.h"
#include "engine/Args.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

class DefaultToolTipItem;

// The tooltip layer: a box with a name and a description beside what the player holds a finger on.
//
//   TooltipManager::Inst()->ShowTooltip(TooltipType::Item, object(), m_ItemId);   // press
//   TooltipManager::Inst()->HideTooltip(TooltipType::Item);                       // release
//
// A touch anywhere hides it too, and so does time.
class TooltipManager : public Component {
  SCENE_CLASS(TooltipManager, Component)
 public:
  static Ref<TooltipManager> Inst();

  // How long boxes that others show themselves stay.
  float HideWaitTime() const { return m_HideWaitTime; }

  // For all that is known by one value: an id, a mail's id or a core.
  void ShowTooltip(TooltipType type, const Ref<SceneObject>& targetRectTransform, const Arg& data);
  // For a touched thing of that size at a point in the world. The values are, for Skill, the
  // skill's type, id and level; for Info the InfoTooltipType and InfoTooltipWidthType; otherwise
  // one as above.
  void ShowTooltip(TooltipType type, Vector3 pos, Vector2 size, const Args& tooltipParams);
  void HideTooltip(TooltipType type);
  void HideTooltip(TooltipPrefabType type);
  void HideAllToolTip();
  void OnClickImg_Root() { HideTooltip(curTooltipPrefabType); }

  static TooltipPrefabType ConvertTooltipPrefabType(TooltipType type);

  void OnCreated() override;

 private:
  Ref<DefaultToolTipItem> GetTooltipObject(Vector3 pos);
  Routine WaitHide();

  Ref<SceneObject> rootObj;
  // Templates by TooltipPrefabType; they know the things that they describe.
  std::vector<std::string> tooltipPrefabs{"InfoTooltipItem", "CoreToolTipItem"};
  float m_HideWaitTime = 3, m_MaxShowTime = 5;

  Ref<DefaultToolTipItem> tooltipObjs[2];
  TooltipPrefabType curTooltipPrefabType = TooltipPrefabType::Max;
  RoutineHandle m_WaitHideCoroutine;
};

}  // namespace Tarn
