#pragma once
#include "engine/ScrollView.h"
#include "framework/Names.h"

namespace Tarn {

// A scroll view that can be held still: the tutorial does so while it points at a button.
class QXScrollRectBase : public ScrollView {
  SCENE_CLASS(QXScrollRectBase, ScrollView)
 public:
  void OnBeginDrag(TouchEvent& e) override;
  void OnDrag(TouchEvent& e) override;
};

}  // namespace Tarn
