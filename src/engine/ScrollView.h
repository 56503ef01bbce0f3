#pragma once
#include "engine/Binding.h"
#include "engine/Input.h"

namespace Engine {

// Moves its content below its viewport: by drags, gliding on after them and springing back into
// the bounds, in real time.
class ScrollView : public Component,
                   public PossibleDragHandler,
                   public BeginDragHandler,
                   public DragHandler,
                   public EndDragHandler {
  SCENE_CLASS(ScrollView, Component)
 public:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnPossibleDrag(TouchEvent& e) override;
  void OnBeginDrag(TouchEvent& e) override;
  void OnDrag(TouchEvent& e) override;
  void OnEndDrag(TouchEvent& e) override;

  const Ref<SceneObject>& content() const { return content_; }
  void SetContent(const Ref<SceneObject>& c) { content_ = c; }
  Ref<SceneObject> viewport() const;  // the own object when none is given
  bool horizontal() const { return horizontal_; }
  bool vertical() const { return vertical_; }
  void SetHorizontal(bool on) { horizontal_ = on; }
  void SetVertical(bool on) { vertical_ = on; }

  // Every movement of the content goes through this one: drags, gliding, springing back and the
  // normalized position. An axis that is switched off stays where it is.
  virtual void MoveContent(Vector2 anchoredPosition);
  void StopMovement() { velocity_ = Vector2(0); }
  Vector2 velocity() const { return velocity_; }

  // 0 to 1, from the left and from the bottom.
  Vector2 normalizedPosition() const;
  virtual void SetNormalizedPosition(Vector2 p);

  // Raised after the late calls of every frame in which the content stands elsewhere than at the
  // last one, whoever moved it; with the normalized position.
  WidgetEvent<Vector2> changed;
  bool elastic = true;  // else the content stops at its bounds
  bool glides = true;

 private:
  friend struct ScrollStep;
  Vector2 Outside(Vector2 by = Vector2(0)) const;
  void Step(float seconds);
  Ref<SceneObject> content_, viewport_;
  Vector2 velocity_{0}, startPosition_{0}, startPoint_{0}, lastPosition_{0}, seen_{0};
  bool horizontal_ = true, vertical_ = true, dragging_ = false, seenOnce_ = false;
};

}  // namespace Engine
