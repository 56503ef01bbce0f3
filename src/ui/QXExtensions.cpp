/*
 * Helpers that measure, place, colour and convert, keeping no state of their own. Screen positions
 * go through the camera of a canvas: CameraOf finds the canvas once and leaves it in the caller's
 * reference, so that the next call needs no search. Colours and the grey material come from the
 * global store, and without one the setters still work as far as they can. What SaveLocal takes
 * belongs to the caller until LoadLocal puts it back.
 */
#include "ui/QXExtensions.h"

#include <utf8proc.h>

#include "data/types/EnumNames.h"
#include "engine/Log.h"
#include "engine/Rotation.h"
#include "framework/GlobalDataStore.h"
#include "framework/LogFormat.h"
#include "framework/Utf8.h"

namespace Tarn::QXExtensions {

Rect GetWorldRect(const SceneObject& rt) {
  Vector3 corners[4];
  rt.WorldCorners(corners);
  // The size is scaled by the world scale, so a negative scale gives a negative width or height
  // from the same first corner.
  const Vector2 size = rt.size() * Vector2(rt.worldScale());
  return {corners[0].x, corners[0].y, size.x, size.y};
}

Vector3 GetWorldPositionByPivot(const SceneObject& rt, RectTransformWorldPivotType type) {
  const float k = type == RectTransformWorldPivotType::Max   ? 1.f
                  : type == RectTransformWorldPivotType::Min ? 0.f
                                                             : 0.5f;
  // The way from the pivot to the wanted point, as a share of the scaled size: a width of 200 at
  // scale 1 with pivot 0 puts the center 100 to the right. It is added along the world's axes.
  const Vector2 shift = rt.size() * Vector2(rt.worldScale()) * (Vector2(k) - rt.pivot());
  return rt.position() + Vector3(shift, 0);
}

Vector3 GetCenterScreenPoint(const SceneObject& rt) {
  Ref<Canvas> canvas;
  return GetScreenPoint(rt, GetWorldPositionByPivot(rt, RectTransformWorldPivotType::Center),
                        canvas);
}

void ChangeAnchorType(SceneObject& rt, Tarn::ChangeAnchorType type) {
  using T = Tarn::ChangeAnchorType;
  // A side changes one axis only: Left leaves the vertical anchors and pivot as they were, while
  // Center sets both axes.
  Vector2 min = rt.anchorMin(), max = rt.anchorMax(), pivot = rt.pivot();
  switch (type) {
    case T::Left:
      min.x = max.x = pivot.x = 0;
      break;
    case T::Right:
      min.x = max.x = pivot.x = 1;
      break;
    case T::Top:
      min.y = max.y = pivot.y = 1;
      break;
    case T::Bottom:
      min.y = max.y = pivot.y = 0;
      break;
    case T::Center:
      min = max = pivot = Vector2(0.5f);
      break;
  }
  rt.SetAnchorMin(min);
  rt.SetAnchorMax(max);
  rt.SetPivot(pivot);
}

void Reset(SceneObject& t) {
  t.SetLocalPosition({0, 0, 0});
  t.SetLocalAngles({0, 0, 0});
  t.SetLocalScale({1, 1, 1});
}

void SetPositionXY(SceneObject& t, Vector2 position) {
  t.SetPosition({position, t.position().z});
  // Read again after the move, because the new world position has changed the local x and y.
  // Clearing z before the move would not last.
  const Vector3 local = t.localPosition();
  t.SetLocalPosition({local.x, local.y, 0});
}

static Ref<Camera> CameraOf(const SceneObject& t, Ref<Canvas>& canvas) {
  if (!canvas) canvas = t.GetInParents<Canvas>();
  if (!canvas) {
    LogError(ZU::Util::LogFormat("Not Found Parent Canvas", t.name()));
    return {};
  }
  return canvas->worldCamera();
}
Vector3 GetScreenPoint(const SceneObject& t, Vector3 position, Ref<Canvas>& canvas) {
  auto camera = CameraOf(t, canvas);
  return camera ? camera->WorldToScreen(position) : Vector3(0);
}
Vector3 GetScreenPoint(const SceneObject& t, Ref<Canvas>& canvas) {
  return GetScreenPoint(t, t.position(), canvas);
}
void SetScreenPoint(SceneObject& t, Vector3 position, Ref<Canvas>& canvas) {
  // The camera gets the whole position, but only x and y of its answer are used.
  if (auto camera = CameraOf(t, canvas)) SetPositionXY(t, camera->ScreenToWorld(position));
}

TransformDataSet SaveLocal(const SceneObject& t) {
  // The order is that of the fields in TransformDataSet: scale stands before the angles.
  return {t.localPosition(), t.localScale(), t.localAngles()};
}
void LoadLocal(SceneObject& t, const TransformDataSet& dataSet) {
  t.SetLocalPosition(dataSet.position);
  t.SetLocalAngles(dataSet.eulerAngles);
  t.SetLocalScale(dataSet.scale);
}

Vector3 WorldToWorldPoint(const Camera& camera, const Camera& anotherCamera, Vector3 position) {
  return anotherCamera.ScreenToWorld(camera.WorldToScreen(position));
}

void SetGameColor(const Ref<Graphic>& graphic, ColorType type) {
  auto store = GlobalDataStore::Inst();
  if (store && type != ColorType::None) graphic->SetColor(store->GetGameColor(type));
}
void SetGrayScale(const Ref<Graphic>& graphic, bool isGrayScale) {
  auto store = GlobalDataStore::Inst();
  // Without a store grey can't be shown, and the graphic gets no material, just as when grey is
  // turned off.
  graphic->SetMaterial(isGrayScale && store ? store->GetUIMaskGrayScaleMaterial() : nullptr);
}
void SetAlpha(const Ref<Graphic>& graphic, float alpha) {
  Color c = graphic->color();
  c.a = alpha;
  graphic->SetColor(c);
}

std::string GetFormatText(PlayerDataFieldType type) {
  using T = PlayerDataFieldType;
  switch (type) {
    case T::Ether:
    case T::Gold:
    case T::Ethereum:
    case T::DungeonToken:
    case T::Cash:
    case T::DarkEther:
    case T::Lumber:
    case T::Cubic:
    case T::GuildPoint:
    case T::GuildCoin:
      return "{0:N0}";
    case T::GuildDarkEther:
    case T::GuildLumber:
    case T::GuildCubic:
      return "{0:N0} K";
    case T::PlayerXP:
      return "{0:F2}%";
    default:
      return "";
  }
}

ITEM_TYPE GetItemType(SEARCH_BUFF_TYPE type) {
  if (type == SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE) return ITEM_TYPE::ELIXIR;
  if (type == SEARCH_BUFF_TYPE::SB_SCROLL_TYPE) return ITEM_TYPE::SCROLL;
  // Other kinds have no counterpart; ENDINDEX tells the caller so.
  LogWarning("invalid search buff Type : " + EnumName(type));
  return ITEM_TYPE::ENDINDEX;
}

std::string RemoveWhiteSpace(std::string_view str) {
  std::string kept;
  for (size_t i = 0; i < str.size();) {
    const size_t from = i;
    // Moves i past the whole character, so that its bytes are kept or dropped together.
    const char32_t c = ZU::Util::NextCodePoint(str, i);
    const auto category = utf8proc_category(static_cast<utf8proc_int32_t>(c));
    // Tab to carriage return and 0x85 are control characters in Unicode, not separators, so the
    // categories alone would miss them. A no-break space is caught by its category: "a", that
    // space and "b" give "ab".
    const bool isSpace = (c >= 9 && c <= 13) || c == 0x85 || category == UTF8PROC_CATEGORY_ZS ||
                         category == UTF8PROC_CATEGORY_ZL || category == UTF8PROC_CATEGORY_ZP;
    if (!isSpace) kept += str.substr(from, i - from);
  }
  return kept;
}

}  // namespace Tarn::QXExtensions
