#pragma once
#include "account/PlayerDataField.h"
#include "data/types/AccountTypes.h"
#include "data/types/ColorType.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/ItemTypes.h"
#include "data/types/TownTypes.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Graphic.h"
#include "framework/Names.h"
#include "ui/UITypes.h"

// Small operations on objects and graphics that screens share.
namespace Tarn::QXExtensions {

// ----- rectangles -----
Rect GetWorldRect(const SceneObject& rt);
Vector3 GetWorldPositionByPivot(const SceneObject& rt, RectTransformWorldPivotType type);
Vector3 GetCenterScreenPoint(const SceneObject& rt);
// The pivot measured from the middle: from -0.5 to 0.5.
inline Vector2 GetSignedPivot(const SceneObject& rt) { return rt.pivot() - Vector2(0.5f); }
inline float GetWidth(const SceneObject& rt) { return rt.size().x; }
inline float GetHeight(const SceneObject& rt) { return rt.size().y; }
inline float GetLocalScaledWidth(const SceneObject& rt) { return rt.size().x * rt.localScale().x; }
inline float GetLocalScaledHeight(const SceneObject& rt) { return rt.size().y * rt.localScale().y; }
inline float GetLossyScaledWidth(const SceneObject& rt) { return rt.size().x * rt.worldScale().x; }
inline float GetLossyScaledHeight(const SceneObject& rt) { return rt.size().y * rt.worldScale().y; }
// Hangs the rectangle on a side of its parent; where it is and its size difference stay.
void ChangeAnchorType(SceneObject& rt, ChangeAnchorType type);
inline void SetAnchoredPositionX(SceneObject& rt, float x) {
  rt.SetAnchoredPosition({x, rt.anchoredPosition().y});
}
inline void SetAnchoredPositionY(SceneObject& rt, float y) {
  rt.SetAnchoredPosition({rt.anchoredPosition().x, y});
}

// ----- objects -----
void Reset(SceneObject& t);
void SetPositionXY(SceneObject& t, Vector2 position);  // in the world; the local z becomes 0
inline void SetPositionX(SceneObject& t, float x) { SetPositionXY(t, {x, t.position().y}); }
inline void SetLocalScaleXY(SceneObject& t, float scale) {
  t.SetLocalScale({scale, scale, t.localScale().z});
}
// As the canvas's camera sees it. An empty canvas becomes that of the object, for the next call;
// without one the answer is 0, and SetScreenPoint leaves the object where it is.
Vector3 GetScreenPoint(const SceneObject& t, Vector3 position, Ref<Canvas>& canvas);
Vector3 GetScreenPoint(const SceneObject& t, Ref<Canvas>& canvas);
void SetScreenPoint(SceneObject& t, Vector3 position, Ref<Canvas>& canvas);

struct TransformDataSet {
  Vector3 position{0}, scale{1}, eulerAngles{0};
};
TransformDataSet SaveLocal(const SceneObject& t);
void LoadLocal(SceneObject& t, const TransformDataSet& dataSet);

// What one camera sees at a point, as a point of what another one sees.
Vector3 WorldToWorldPoint(const Camera& camera, const Camera& anotherCamera, Vector3 position);

// ----- graphics -----
void SetGameColor(const Ref<Graphic>& graphic, ColorType type);  // None: the present one stays
void SetGrayScale(const Ref<Graphic>& graphic, bool isGrayScale);
void SetAlpha(const Ref<Graphic>& graphic, float alpha);
inline void SetGrayScaleAlpha(const Ref<Graphic>& graphic, bool isGrayScale) {
  SetAlpha(graphic, isGrayScale ? 0.784f : 1);
}

// ----- kinds of goods -----
std::string GetFormatText(PlayerDataFieldType type);  // empty: that of the widget
using Tarn::ConvertPlayerDataFieldType;
ITEM_TYPE GetItemType(SEARCH_BUFF_TYPE type);

std::string RemoveWhiteSpace(std::string_view str);

}  // namespace Tarn::QXExtensions
