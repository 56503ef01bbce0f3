#include "ui/DefaultToolTipItem.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(DefaultToolTipItem, SET(self.rect, "center 400x200"), OFF(self))

namespace {

// Distances from the middle of the canvas, which is the world's origin.
struct Placing {
  float x, y;           // the middle of the touched item
  float width, height;  // of the box
  float itemW, itemH;   // of the item
  float right, top;     // edges of the canvas
  static constexpr float M = DefaultToolTipItem::MARGIN;

  bool CalcToTop() const { return y + itemH / 2 + height + 2 * M < top; }
  bool CalcToLeft() const { return x - itemW / 2 - M - width > -right; }
  bool CalcToRight() const { return x + itemW / 2 + M + width < right; }
  float CalcOverLeft() const { return x - width / 2 - M + right; }
  float CalcOverRight() const { return right - (x + width / 2); }
  float CalcOverTop(float movePositionY) const {
    return top - (y + movePositionY + height / 2 + M);
  }
  // How far to lift the box, but never over the top.
  float CalcOverBottom() const {
    const float bottom = y - height / 2 - M + top;
    return bottom >= 0 ? 0 : bottom - std::min(0.f, CalcOverTop(-bottom));
  }

  Vector2 Beside() const {
    const float dy = CalcOverTop(0) < 0 ? CalcOverTop(0) : -CalcOverBottom();
    const float dx = itemW / 2 + width / 2 + M;
    return {CalcToLeft() ? x - dx : x + dx, y + dy};
  }
  Vector2 AboveOrBelow() const {
    float dx = 0;
    if (CalcOverLeft() < 0) dx = M - CalcOverLeft();
    if (CalcOverRight() < 0) dx = CalcOverRight() - M;
    const float dy = itemH / 2 + height / 2 + M;
    return {x + dx, CalcToTop() ? y + dy : y - dy};
  }
};

}  // namespace

void DefaultToolTipItem::DoAdjustPosition(const Ref<SceneObject>& targetRectTransform,
                                          Vector2 itemSize) {
  const Vector3 at = object()->position();
  const Rect box = targetRectTransform->worldRect(), canvas = object()->root()->worldRect();
  const Placing p{at.x,       at.y,       box.width,        box.height,
                  itemSize.x, itemSize.y, canvas.width / 2, canvas.height / 2};
  const bool beside = !p.CalcToTop() && (p.CalcToLeft() || p.CalcToRight());
  const Vector2 to = beside ? p.Beside() : p.AboveOrBelow();
  object()->SetPosition({to.x, to.y, at.z});
}

}  // namespace Tarn
