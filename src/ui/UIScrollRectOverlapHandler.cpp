/*
 * Sorts objects into lines and switches them by scroll offset. SetListItems, or Force with the
 * items gathered so far, rebuilds the lines, and OnDrag then works out the top line and activates
 * those in range.
 */
#include "ui/UIScrollRectOverlapHandler.h"

#include <algorithm>
#include <cmath>

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(UIScrollRectOverlapHandler, FIELDS(ScrollRectHeight, LineHeight, MaxCountPerLine),
           CALLS(OnDrag))

// How many whole lines a height has; none when lines have no height.
static int32_t LinesIn(float height, float lineHeight) {
  float lines = lineHeight > 0 ? height / lineHeight : 0;
  // Limited before the cast, since converting a float outside the range of int32_t is undefined.
  return static_cast<int32_t>(std::clamp(lines, -1e6f, 1e6f));
}

void UIScrollRectOverlapHandler::Init() {
  MaxLineCount = LinesIn(ScrollRectHeight, LineHeight);
  m_Rect = object();
}

void UIScrollRectOverlapHandler::SetListItem(const Ref<SceneObject>& item) {
  Lt_TempList.push_back(item);
}
void UIScrollRectOverlapHandler::Force() { SetListItems(std::exchange(Lt_TempList, {})); }

void UIScrollRectOverlapHandler::SetListItems(const std::vector<Ref<SceneObject>>& items) {
  Lt_ObjectList.assign(1, {});
  for (auto& item : items) {
    // A count below 1 is taken as 1, so each line gets at least one object.
    if (std::ssize(Lt_ObjectList.back()) >= std::max(MaxCountPerLine, 1))
      Lt_ObjectList.emplace_back();
    Lt_ObjectList.back().push_back(item);
  }
  CurrentLineIndex = -1;
  OnDrag();
}

void UIScrollRectOverlapHandler::OnDrag() {
  if (Lt_ObjectList.empty()) return;
  int32_t line = LinesIn(m_Rect->offsetMax().y, LineHeight);
  if (line == CurrentLineIndex) return;
  CurrentLineIndex = line;
  for (int32_t i = 0; i < std::ssize(Lt_ObjectList); ++i)
    for (auto& o : Lt_ObjectList[static_cast<size_t>(i)])
      if (o) o->SetActive(i >= line && i <= line + MaxLineCount);
}

}  // namespace Tarn
