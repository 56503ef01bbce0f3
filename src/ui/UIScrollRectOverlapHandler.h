#pragma once
#include <vector>

#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// Stands on a scrolled content whose objects fill lines of one height, and keeps only the lines in
// view switched on. Init comes first; the scroll view calls OnDrag.
class UIScrollRectOverlapHandler : public Component {
  SCENE_CLASS(UIScrollRectOverlapHandler, Component)
 public:
  void Init();
  void SetListItem(const Ref<SceneObject>& item);  // for the next Force
  void Force();
  void SetListItems(const std::vector<Ref<SceneObject>>& items);
  void OnDrag();

  float ScrollRectHeight = 0, LineHeight = 0;
  int32_t MaxCountPerLine = 0;

 private:
  int32_t MaxLineCount = 0;
  int32_t CurrentLineIndex = -1;  // -1: not yet known
  Ref<SceneObject> m_Rect;
  std::vector<Ref<SceneObject>> Lt_TempList;
  std::vector<std::vector<Ref<SceneObject>>> Lt_ObjectList;
};

}  // namespace Tarn
