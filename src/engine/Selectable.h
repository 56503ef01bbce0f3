#pragma once
#include "engine/Binding.h"
#include "engine/Graphic.h"
#include "engine/Input.h"

namespace Engine {

enum class SelectionState : int32_t { Normal = 0, Highlighted = 1, Pressed = 2, Disabled = 3 };

struct StateColors {
  Color normal{1}, highlighted{1}, pressed{0.78f, 0.78f, 0.78f, 1},
      disabled{0.78f, 0.78f, 0.78f, 0.5f};
};

// A widget that the player can press.
class Selectable : public Component, public DownHandler, public UpHandler, public ExitHandler {
  SCENE_CLASS(Selectable, Component)
 public:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnPointerDown(TouchEvent& e) override;
  void OnPointerUp(TouchEvent& e) override;
  void OnPointerExit(TouchEvent& e) override;

  bool interactable() const { return interactable_; }
  void SetInteractable(bool on);
  // Active, enabled and interactable.
  bool CanBeUsed() const { return interactable_ && ActiveAndEnabled(); }
  SelectionState state() const { return state_; }
  // The graphic that shows the state: the given one, or that of the own object.
  Ref<Graphic> targetGraphic() const;
  // As an image; none when it is another graphic.
  Ref<Image> image() const { return targetGraphic().As<Image>(); }

  StateColors colors;
  int32_t navigation = 0;  // by keyboard: none

 protected:
  // The change of looks. `instant` when the widget appears in that state.
  virtual void DoStateTransition(SelectionState state, bool instant) {}
  void SetDown(bool down);

 private:
  void Update(bool instant);
  SelectionState state_ = SelectionState::Normal;
  bool interactable_ = true, down_ = false;
};

class Button : public Selectable, public ClickHandler, public SubmitHandler {
  SCENE_CLASS(Button, Selectable)
 public:
  void OnPointerClick(TouchEvent& e) override { Click(); }
  void OnSubmit(TouchEvent& e) override;
  // Calls the listeners if the button is active, enabled and interactable.
  void Click();

  WidgetEvent<> clicked;
};

class Toggle : public Selectable, public ClickHandler {
  SCENE_CLASS(Toggle, Selectable)
 public:
  void OnPointerClick(TouchEvent& e) override { Switch(); }
  void Switch();  // as the player does

  bool on() const { return on_; }

  WidgetEvent<bool> changed;

 private:
  bool on_ = false;
};

// Code sets value and range without raising anything; the change event tells of the player's hand
// alone, when the clamped value really changed.
class Slider : public Selectable, public PossibleDragHandler, public DragHandler {
  SCENE_CLASS(Slider, Selectable)
 public:
  void OnCreated() override;
  void OnPointerDown(TouchEvent& e) override;
  void OnPossibleDrag(TouchEvent& e) override {}
  void OnDrag(TouchEvent& e) override;
  void DragTo(float value);  // as the player does

  float value() const { return value_; }
  float minimum() const { return min_; }
  float maximum() const { return max_; }
  float normalizedValue() const;  // from 0 to 1
  void SetValue(float v);
  void SetRange(float minimum, float maximum);
  const Ref<SceneObject>& fillRect() const { return fillRect_; }
  const Ref<SceneObject>& handleRect() const { return handleRect_; }

  WidgetEvent<float> changed;

 private:
  float Clamp(float v) const;
  void DragToPoint(const TouchEvent& e);
  void Show();
  float min_ = 0, max_ = 1, value_ = 0;
  Ref<SceneObject> fillRect_, handleRect_;
};

}  // namespace Engine
