#pragma once
#include <utility>

#include "ui/QXDynamicScrollRect.h"

namespace Tarn {

// Fills a long list whose rows stay as they are once they are drawn, and says when it is empty.
// draw(row, index) belongs to the screen that owns the list.
template <class T, class F>
void ShowLongList(const Ref<QXDynamicScrollRect>& list, const Ref<SceneObject>& emptyObject,
                  size_t count, const Template<T>& prefab, F draw) {
  if (emptyObject) emptyObject->SetActive(count == 0);
  list->Clear();
  list->InitList(
      static_cast<int32_t>(count),
      Bound(list,
            [list, prefab, draw = std::move(draw)](int32_t index, Ref<QXScrollRectItem> row) {
              if (row) return row;
              const Ref<T> added = list->GetReuseItem(prefab);
              draw(*added, static_cast<size_t>(index));
              return Ref<QXScrollRectItem>(added);
            }),
      prefab);
}

}  // namespace Tarn
