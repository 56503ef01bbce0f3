/*
 * Zooms and glides by routines that change the scroll view's content frame by frame for half a
 * second. TargetOf turns a point of the picture into a content position, and the routine blends
 * towards it along m_Curved_Scrolling. The scroll view's changes arrive in OnValueChanged, which
 * copies position and scale to the second layer. The scroll view is off once zoomed in, until
 * ZoomOut turns it on again.
 */
#include "ui/SyncImgScrollViewLinker.h"

#include <algorithm>
#include <cmath>

#include "engine/SceneData.h"
#include "engine/Time.h"

namespace Tarn {

SCENE_DATA(SyncImgScrollViewLinker,
           FIELDS(m_CanvasScaler, m_ScrollRect, m_Rect_OrgContent, m_Rect_AddContent),
           ON(m_Rect_OrgContent, m_ScrollRect.content), BIND(m_ScrollRect, OnValueChanged))

float SyncImgScrollViewLinker::GetLocalPositionX(float value) const {
  float width = m_Rect_OrgContent->sizeDelta().x;
  float all = m_CanvasScaler->referenceResolution().x + width;
  return std::max((all - (all * 0.5f - value) - 2 * POSITION_CENTER_TO_LEFT) * -1.5f, -width);
}
// Moves against the point and stays within 250 either way: 100 gives -100, and 300 gives -250.
float SyncImgScrollViewLinker::GetLocalPositionY(float value) const {
  return std::clamp(-value, -INTERVAL_CENTER_TO_TOP, INTERVAL_CENTER_TO_TOP);
}
Vector2 SyncImgScrollViewLinker::TargetOf(Vector2 point) const {
  return {GetLocalPositionX(point.x), GetLocalPositionY(point.y)};
}

void SyncImgScrollViewLinker::OnValueChanged() {
  m_Rect_AddContent->SetAnchoredPosition(m_Rect_OrgContent->anchoredPosition());
  m_Rect_AddContent->SetLocalScale(m_Rect_OrgContent->localScale());
}

// Both zooms write the same position and scale, so one must end before the other starts. A zoom in
// left running would also turn the scroll view off at its end. The strings are the routines' names
// and have to change with them.
void SyncImgScrollViewLinker::StopZoom() {
  StopRoutine("IE_ZoomOUT");
  StopRoutine("IE_ZoomIN");
}
void SyncImgScrollViewLinker::ZoomIn(Vector2 point) {
  StopZoom();
  StartRoutine(IE_ZoomIN(TargetOf(point)));
}
void SyncImgScrollViewLinker::ForcedZoomIn(Vector2 point) {
  StopZoom();
  m_Rect_OrgContent->SetAnchoredPosition(TargetOf(point));
  m_Rect_OrgContent->SetLocalScale({MAX_ZOOMIN_MUL, MAX_ZOOMIN_MUL, 1});
  // Called directly, so the second layer follows at once.
  OnValueChanged();
  m_ScrollRect->SetEnabled(false);
}
void SyncImgScrollViewLinker::ZoomOut(Action<> callback) {
  m_ScrollRect->SetEnabled(true);
  StopZoom();
  StartRoutine(IE_ZoomOUT(std::move(callback)));
}
void SyncImgScrollViewLinker::Scrolling(Vector2 point) {
  StopRoutine("IE_AutoScrolling_");
  StartRoutine(IE_AutoScrolling_(TargetOf(point)));
}

// Glides sideways only: the height of the target is ignored.
Routine SyncImgScrollViewLinker::IE_AutoScrolling_(Vector2 target) {
  Vector2 from = m_Rect_OrgContent->anchoredPosition();
  double start = Time::Now();
  for (double t = 0; t < SCROLLING_TIME; t = Time::Now() - start) {
    float share = m_Curved_Scrolling(t);
    m_Rect_OrgContent->SetAnchoredPosition({from.x + share * (target.x - from.x), from.y});
    co_await NextFrame();
  }
}

Routine SyncImgScrollViewLinker::IE_ZoomIN(Vector2 target) {
  Vector2 from = m_Rect_OrgContent->anchoredPosition();
  double start = Time::Now();
  for (double t = 0; t < SCROLLING_TIME; t = Time::Now() - start) {
    // The scale starts from 1 whatever it was before; a share of 0.5 gives 1.25.
    float share = m_Curved_Scrolling(t), scale = 1 + (MAX_ZOOMIN_MUL - 1) * share;
    m_Rect_OrgContent->SetAnchoredPosition(from + share * (target - from));
    m_Rect_OrgContent->SetLocalScale({scale, scale, 1});
    co_await NextFrame();
  }
  // The last frame in the loop rarely falls on the very end, so the exact values are set here.
  m_Rect_OrgContent->SetAnchoredPosition(target);
  m_Rect_OrgContent->SetLocalScale({MAX_ZOOMIN_MUL, MAX_ZOOMIN_MUL, 1});
  m_ScrollRect->SetEnabled(false);
}

Routine SyncImgScrollViewLinker::IE_ZoomOUT(Action<> callback) {
  Vector2 from = m_Rect_OrgContent->anchoredPosition();
  // What shows more than half of the emptiness beside the picture comes back by half its width.
  float half = m_Rect_OrgContent->sizeDelta().x * 0.5f;
  // With a width of 2000, a content at 1100 is shifted by -1000 and ends at 100, while one at -585
  // keeps its x.
  float shift = std::abs(from.x) > half ? (from.x > 0 ? -half : half) : 0;
  double start = Time::Now();
  for (double t = 0; t < SCROLLING_TIME; t = Time::Now() - start) {
    float share = m_Curved_Scrolling(t), scale = MAX_ZOOMIN_MUL - (MAX_ZOOMIN_MUL - 1) * share;
    m_Rect_OrgContent->SetAnchoredPosition({from.x + share * shift, from.y - share * from.y});
    m_Rect_OrgContent->SetLocalScale({scale, scale, 1});
    co_await NextFrame();
  }
  m_Rect_OrgContent->SetAnchoredPosition({m_Rect_OrgContent->anchoredPosition().x, 0});
  m_Rect_OrgContent->SetLocalScale(Vector3(1));
  callback();
}

}  // namespace Tarn
