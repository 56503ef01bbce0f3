#pragma once
#include "engine/Canvas.h"
#include "engine/Curve.h"
#include "engine/ScrollView.h"
#include "framework/Names.h"

namespace Tarn {

// Zooms and glides over a large picture in a scroll view. A second layer goes along with it.
class SyncImgScrollViewLinker : public Component {
  SCENE_CLASS(SyncImgScrollViewLinker, Component)
 public:
  static constexpr float SCROLLING_TIME = 0.5f;  // seconds
  static constexpr float MAX_ZOOMIN_MUL = 1.5f;
  static constexpr float POSITION_CENTER_TO_LEFT = 625;
  static constexpr float INTERVAL_CENTER_TO_TOP = 250;

  // Where the content goes so that a point of the picture comes to the middle.
  float GetLocalPositionX(float value) const;
  float GetLocalPositionY(float value) const;

  void OnValueChanged();
  void ZoomIn(Vector2 point);
  void ForcedZoomIn(Vector2 point);
  void ZoomOut(Action<> callback = {});
  void Scrolling(Vector2 point);
  void AutoScrolling(Vector2 point) { Scrolling(point); }

 private:
  Vector2 TargetOf(Vector2 point) const;
  void StopZoom();
  Routine IE_AutoScrolling_(Vector2 target);
  Routine IE_ZoomIN(Vector2 target);
  Routine IE_ZoomOUT(Action<> callback);

  Ref<Canvas> m_CanvasScaler;
  Ref<ScrollView> m_ScrollRect;
  Ref<SceneObject> m_Rect_OrgContent, m_Rect_AddContent;
  Curve m_Curved_Scrolling{{0, 0}, {0.3, 1}};
};

}  // namespace Tarn
