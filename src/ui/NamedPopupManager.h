#pragma once
#include "ui/PopupManager.h"

namespace Tarn {

// A popup layer with a role of its own, found from everywhere:
//   class GlobalPopupManager : public NamedPopupManager<GlobalPopupManager> { ...
template <class T, class Layer = PopupManager>
class NamedPopupManager : public Layer {
  SCENE_BASE(NamedPopupManager, Layer)
 public:
  static Ref<T> Inst() { return inst(); }  // of the scene that was loaded last
  void OnCreated() override {
    Super::OnCreated();
    inst() = static_cast<T*>(this);
  }

 private:
  static Ref<T>& inst() {
    static Ref<T> i;
    return i;
  }
};
template <class T, class Layer>
void NamedPopupManager<T, Layer>::DescribeScene(SceneFields&) {}

}  // namespace Tarn
