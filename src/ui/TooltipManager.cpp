/*
 * Shows a tooltip box at a point and hides it by call, by touch or after a time. ShowTooltip turns
 * the type into one of two kinds of box, GetTooltipObject makes or reuses that box and places it,
 * and the box then fills itself. curTooltipPrefabType remembers the kind for the touch and the
 * timer, which know no type.
 */
#include "ui/TooltipManager.h"

#include "data/items/ItemTables.h"
#include "engine/Graphic.h"
#include "engine/SceneData.h"
#include "ui/DefaultToolTipItem.h"

namespace Tarn {

SCENE_DATA(TooltipManager, FIELDS(rootObj, tooltipPrefabs, m_HideWaitTime, m_MaxShowTime),
           WITH(rootObj, Graphic), SET(rootObj.Graphic.touch, true),
           SET(rootObj.Graphic.color, "00000000"), BIND(rootObj, OnClickImg_Root), OFF(rootObj))

static Ref<TooltipManager>& _inst() {
  static Ref<TooltipManager> inst;
  return inst;
}
Ref<TooltipManager> TooltipManager::Inst() { return _inst(); }
// Inst() is empty until this has run, and a later instance replaces an earlier one.
void TooltipManager::OnCreated() { _inst() = this; }

TooltipPrefabType TooltipManager::ConvertTooltipPrefabType(TooltipType type) {
  // Checked before the range, so the core types can't end up as Info. Max as a result means that
  // there is no box.
  if (type == TooltipType::Core || type == TooltipType::TargetCore) return TooltipPrefabType::Core;
  return type >= TooltipType::Skill && type < TooltipType::Max ? TooltipPrefabType::Info
                                                               : TooltipPrefabType::Max;
}

void TooltipManager::ShowTooltip(TooltipType type, const Ref<SceneObject>& targetRectTransform,
                                 const Arg& data) {
  const Rect box = targetRectTransform->worldRect();
  // A target of 100x50 with a local scale of 2 counts as 200x100.
  const Vector2 scale(targetRectTransform->localScale());
  ShowTooltip(type, {box.center(), 0}, targetRectTransform->size() * scale, {data});
}

void TooltipManager::ShowTooltip(TooltipType type, Vector3 pos, Vector2 size,
                                 const Args& tooltipParams) {
  // The timer of the previous tooltip would otherwise close the new one too early.
  m_WaitHideCoroutine.Stop();
  curTooltipPrefabType = ConvertTooltipPrefabType(type);
  if (curTooltipPrefabType == TooltipPrefabType::Max) return;
  if ((type == TooltipType::Item || type == TooltipType::TargetItem) &&
      !Datatable::dtItemBase.contains(tooltipParams.at(0).As<int32_t>()))
    return;
  GetTooltipObject(pos)->ShowTooltip(type, tooltipParams, size);
  rootObj->SetActive(true);
  // The description of a guild building is long: it stays until the player has read it.
  if (type != TooltipType::GuildBuilding) m_WaitHideCoroutine = StartRoutine(WaitHide());
}

Ref<DefaultToolTipItem> TooltipManager::GetTooltipObject(Vector3 pos) {
  // The kind is used as an index of 0 or 1, so 1 - kind is the other box. Max must be ruled out
  // before this call.
  const int32_t kind = ToInt(curTooltipPrefabType);
  // One box at a time.
  if (auto& other = tooltipObjs[1 - kind]) other->object()->SetActive(false);
  // A reference, so that a new copy lands in the array and is reused next time.
  auto& box = tooltipObjs[kind];
  if (!box) {
    Ref<SceneObject> prefab = FindTemplate(tooltipPrefabs.at(kind)).tree();
    box = MakeCopy(prefab, object())->Get<DefaultToolTipItem>();
  }
  const Vector3 local = object()->ToLocal(pos);
  box->object()->SetLocalPosition({local.x, local.y, 0});
  return box;
}

Routine TooltipManager::WaitHide() {
  co_await WaitSeconds(m_MaxShowTime);
  HideTooltip(curTooltipPrefabType);
}

void TooltipManager::HideTooltip(TooltipType type) {
  HideTooltip(ConvertTooltipPrefabType(type));
  // The Info box goes too, whatever the type was.
  HideTooltip(TooltipPrefabType::Info);
}

void TooltipManager::HideTooltip(TooltipPrefabType type) {
  rootObj->SetActive(false);
  // Max has no box; then just the layer, the kind and the timer are reset.
  if (type == TooltipPrefabType::Info || type == TooltipPrefabType::Core)
    if (auto& box = tooltipObjs[ToInt(type)]) box->object()->SetActive(false);
  curTooltipPrefabType = TooltipPrefabType::Max;
  m_WaitHideCoroutine.Stop();
}

void TooltipManager::HideAllToolTip() {
  HideTooltip(TooltipPrefabType::Core);
  HideTooltip(TooltipPrefabType::Info);
}

}  // namespace Tarn
