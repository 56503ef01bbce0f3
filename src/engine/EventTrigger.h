#pragma once
#include "engine/Binding.h"
#include "engine/Input.h"

namespace Engine {

// Calls listeners for any kind of touch event. It handles all kinds, with listeners or without, so
// nothing further up gets them.
class EventTrigger : public Component,
                     public DownHandler,
                     public UpHandler,
                     public ExitHandler,
                     public ClickHandler,
                     public PossibleDragHandler,
                     public BeginDragHandler,
                     public DragHandler,
                     public EndDragHandler,
                     public SubmitHandler,
                     public DeselectHandler {
  SCENE_CLASS(EventTrigger, Component)
 public:
  struct Entry {
    TouchKind kind;
    Action<TouchEvent&> callback;
  };
  std::vector<Entry> entries;  // added by code

  void OnPointerDown(TouchEvent& e) override { Run(TouchKind::Down, e); }
  void OnPointerUp(TouchEvent& e) override { Run(TouchKind::Up, e); }
  void OnPointerExit(TouchEvent& e) override { Run(TouchKind::Exit, e); }
  void OnPointerClick(TouchEvent& e) override { Run(TouchKind::Click, e); }
  void OnPossibleDrag(TouchEvent& e) override { Run(TouchKind::PossibleDrag, e); }
  void OnBeginDrag(TouchEvent& e) override { Run(TouchKind::BeginDrag, e); }
  void OnDrag(TouchEvent& e) override { Run(TouchKind::Drag, e); }
  void OnEndDrag(TouchEvent& e) override { Run(TouchKind::EndDrag, e); }
  void OnSubmit(TouchEvent& e) override { Run(TouchKind::Submit, e); }
  void OnDeselect(TouchEvent& e) override { Run(TouchKind::Deselect, e); }

  // Runs what scene data bound to the kind ("Click", "BeginDrag" ...), then the entries of code.
  // Tells whether there was any.
  bool Run(TouchKind kind, TouchEvent& e);
  // Events of subclasses, by the name that scene data uses: "LongDown". Tells how many were bound.
  int32_t BoundCount(std::string_view event) const;
  int32_t RaiseBound(std::string_view event);

 private:
  Bindings bindings_;
};

}  // namespace Engine
