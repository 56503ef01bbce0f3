/*
 * Arranges rectangles in rows, columns and grids and fits objects to their content, redoing just
 * what changed. Enabled controllers sit in one shared list. In the frame's layout step, or on
 * request, LayoutPass compares a controller's Signature, a hash of what its result depends on,
 * with the one stored after its last Arrange, and runs those that differ, deepest first. Groups
 * measure both axes and then place their children by the measured sizes.
 */
#include "engine/Layout.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "engine/Canvas.h"
#include "engine/Frame.h"
#include "engine/SceneData.h"

namespace Engine {

SCENE_DATA(LayoutElement, FIELD_AS(minWidth, minWidth_), FIELD_AS(minHeight, minHeight_))
SCENE_DATA(LayoutController)
SCENE_DATA(LayoutGroup, FIELDS(padding, childAlignment))
SCENE_DATA(RowLayout, FIELDS(spacing))
SCENE_DATA(ColumnLayout, FIELDS(spacing))
SCENE_DATA(GridLayout, FIELDS(cellSize, spacing, start, columnsFirst, limit, limitCount))
SCENE_DATA(SizeToContent, FIELDS(width, height))

void ReadValue(Padding& p, const Value& v) {
  std::vector<float> n;
  ReadValue(n, v);
  // Thrown before p is touched, so a wrong list leaves the old padding.
  if (n.size() != 4) throw ValueError("padding has four numbers: left, right, top, bottom");
  p = {n[0], n[1], n[2], n[3]};
}

// ----- what is laid out when -----

namespace {

std::vector<LayoutController*>& controllers() {
  // Never deleted, so the list still exists for components that are disabled while the program
  // shuts down.
  static auto* c = new std::vector<LayoutController*>;
  return *c;
}

int Depth(const SceneObject* o) {
  int d = 0;
  for (auto p = o->parent(); p; p = p->parent()) ++d;
  return d;
}

// The order of the values counts, so two children that swap places give a new hash.
uint64_t Mix(uint64_t hash, uint64_t v) { return std::rotl((hash ^ v) * 0x9e3779b97f4a7c15u, 29); }
// Takes the bits and not the number: 0 and -0 differ, and a NaN matches itself.
uint64_t Mix(uint64_t hash, float v) { return Mix(hash, uint64_t{std::bit_cast<uint32_t>(v)}); }

}  // namespace

struct LayoutPass {
  // 0 is also the initial value of arranged_, so these controllers look as if they had never been
  // arranged.
  static void Mark(const SceneObject* root) {
    for (auto* c : controllers())
      if (c->object()->IsChildOf(root)) c->arranged_ = 0;
  }
  // Inner ones first. What these change shows in the signatures of the others, so it goes on until
  // nothing changes; the bound is for layouts that contradict themselves.
  static void Run(const SceneObject* root) {
    for (int round = 0; round < 16; ++round) {
      std::vector<std::pair<int, LayoutController*>> due;
      for (auto* c : controllers())
        if ((!root || c->object()->IsChildOf(root)) && c->Signature() != c->arranged_)
          due.emplace_back(-Depth(c->object()), c);
      if (due.empty()) return;
      // Depths are negated, so the deepest come first; the stable sort keeps equal ones in the
      // order in which they were enabled.
      std::stable_sort(due.begin(), due.end(), [](auto& a, auto& b) { return a.first < b.first; });
      for (auto& [depth, c] : due) {
        c->Arrange();
        // Taken anew after Arrange, which may change the object's own size. The signature from
        // before would make the controller due again in the next round.
        c->arranged_ = c->Signature();
      }
    }
  }
};

void RebuildLayout(const Ref<SceneObject>& rectangle) {
  // Without this, Run would skip groups whose signature is unchanged, even if code had moved their
  // children.
  LayoutPass::Mark(&*rectangle);
  LayoutPass::Run(&*rectangle);
}
void UpdateCanvases() {
  // Comes before Run, so the signatures already see what fitting changed.
  for (auto& c : FindAllInScene<Canvas>()) c->Fit();
  LayoutPass::Run(nullptr);
}
static const OnFrameStep layoutStep(FrameStep::Layout, 0, UpdateCanvases);

void LayoutController::OnEnabled() { controllers().push_back(this); }
// arranged_ stays as it is, so enabling the controller again with nothing changed lays out
// nothing.
void LayoutController::OnDisabled() { std::erase(controllers(), this); }

// ----- groups -----

std::vector<SceneObject*> LayoutGroup::Children() const {
  std::vector<SceneObject*> r;
  for (auto* c : object()->children())
    if (c->active() && c->isRect()) r.push_back(c);
  return r;
}

float LayoutGroup::SizeOf(const SceneObject* child, int axis) {
  if (auto e = child->Get<LayoutElement>(); e && e->enabled()) {
    // A given least size replaces the child's own, even a larger one: a child 80 wide with a
    // minWidth of 30 counts as 30.
    float least = axis == 0 ? e->minWidth() : e->minHeight();
    if (least >= 0) return least;
  }
  return child->size()[axis];
}

void LayoutGroup::Place(SceneObject* child, int axis, float from, float size) {
  Vector2 low = child->anchorMin(), high = child->anchorMax(), extent = child->sizeDelta(),
          at = child->anchoredPosition();
  // Both anchors go to the left or top edge of the parent, so sizeDelta is the size itself. With
  // from 20, size 100 and a pivot of 0.5, x becomes 70 and y becomes -70, as y points up. The
  // other axis keeps its values.
  low[axis] = high[axis] = axis == 0 ? 0.f : 1.f;
  extent[axis] = size;
  at[axis] = axis == 0 ? from + size * child->pivot().x : -from - size * (1 - child->pivot().y);
  child->SetAnchorMin(low);
  child->SetAnchorMax(high);
  child->SetSizeDelta(extent);
  child->SetAnchoredPosition(at);
}

float LayoutGroup::Start(int axis, float size) const {
  int place = static_cast<int>(childAlignment);
  float before = axis == 0 ? padding.left : padding.top;
  float after = axis == 0 ? padding.right : padding.bottom;
  float spare = object()->size()[axis] - before - after - size;
  // The alignment counts through three rows of three. In a width of 200 with 10 of padding on both
  // sides, a block of 100 leaves 80 to spare; place 4 is in the middle column and starts at 10 +
  // 80 / 2 = 50. If the block is too large, spare is negative and a centered one sticks out on
  // both sides.
  return before + spare * static_cast<float>(axis == 0 ? place % 3 : place / 3) / 2;
}

void LayoutGroup::Arrange() {
  MeasureWidth();
  MeasureHeight();
  PlaceHorizontally();
  PlaceVertically();
}

// A subclass adds its own fields here. One that is left out can change without a new layout.
void LayoutGroup::Settings(std::vector<float>& all) const {
  for (float f : {padding.left, padding.right, padding.top, padding.bottom}) all.push_back(f);
  all.push_back(static_cast<float>(childAlignment));
}

uint64_t LayoutGroup::Signature() const {
  uint64_t h = 1;
  Vector2 own = object()->size();
  std::vector<float> all{own.x, own.y};
  Settings(all);
  for (float f : all) h = Mix(h, f);
  for (auto* c : Children()) {
    // The key makes it count when a child is replaced by another of the same size.
    h = Mix(h, RefBase(c).key());
    h = Mix(Mix(h, SizeOf(c, 0)), SizeOf(c, 1));
  }
  return h;
}

void LayoutGroup::MeasureLine(int axis, bool along, float spacing) {
  float size = 0;
  auto all = Children();
  for (auto* c : all) size = along ? size + SizeOf(c, axis) : std::max(size, SizeOf(c, axis));
  // Three children of 50 with a spacing of 10 need 170. The check for none keeps the unsigned
  // size() - 1 from wrapping around.
  if (along && !all.empty()) size += spacing * static_cast<float>(all.size() - 1);
  inner_[axis] = size;
  needed_[axis] = size + (axis == 0 ? padding.left + padding.right : padding.top + padding.bottom);
}
void LayoutGroup::PlaceLine(int axis, bool along, float spacing) {
  float from = Start(axis, inner_[axis]);
  for (auto* c : Children()) {
    float size = SizeOf(c, axis);
    // Across the line, each child is aligned by its own size, and the running position isn't used.
    Place(c, axis, along ? from : Start(axis, size), size);
    from += size + spacing;
  }
}

void RowLayout::MeasureWidth() { MeasureLine(0, true, spacing); }
void RowLayout::MeasureHeight() { MeasureLine(1, false, 0); }
void RowLayout::PlaceHorizontally() { PlaceLine(0, true, spacing); }
void RowLayout::PlaceVertically() { PlaceLine(1, false, 0); }
void RowLayout::Settings(std::vector<float>& all) const {
  LayoutGroup::Settings(all);
  all.push_back(spacing);
}

void ColumnLayout::MeasureWidth() { MeasureLine(0, false, 0); }
void ColumnLayout::MeasureHeight() { MeasureLine(1, true, spacing); }
void ColumnLayout::PlaceHorizontally() { PlaceLine(0, false, 0); }
void ColumnLayout::PlaceVertically() { PlaceLine(1, true, spacing); }
void ColumnLayout::Settings(std::vector<float>& all) const {
  LayoutGroup::Settings(all);
  all.push_back(spacing);
}

// ----- grid -----

glm::ivec2 GridLayout::Shape() const {
  auto count = static_cast<int32_t>(Children().size());
  int32_t given = std::max(limitCount, 1);
  // Rounds up: 7 children in lines of 3 need 3 lines.
  auto lines = [count](int32_t n) { return (count + n - 1) / n; };
  // With fewer children than the limit the grid is only as wide as they are, so it is aligned by
  // its real size.
  if (limit == GridLimit::Columns) return {std::min(given, count), lines(given)};
  if (limit == GridLimit::Rows) return {lines(given), std::min(given, count)};
  int axis = columnsFirst ? 1 : 0;
  // One spacing is added because n cells have just n - 1 gaps: a width of 320 with cells of 100
  // and a spacing of 10 gives 330 / 110 = 3 columns.
  float room = object()->size()[axis] + spacing[axis] -
               (axis == 0 ? padding.left + padding.right : padding.top + padding.bottom);
  float step = cellSize[axis] + spacing[axis];
  // The small addition keeps a quotient that was rounded to just below a whole number from losing
  // a cell.
  float fit = step > 0 ? std::floor(room / step + 0.001f) : 1;
  // At least one cell, however little room there is. The upper bound is applied before the cast,
  // which is undefined for a float beyond the int range.
  int32_t n = fit >= 1 ? static_cast<int32_t>(std::min(fit, 1e6f)) : 1;
  return columnsFirst ? glm::ivec2(lines(n), std::min(n, count))
                      : glm::ivec2(std::min(n, count), lines(n));
}
void GridLayout::MeasureAxis(int axis) {
  auto n = static_cast<float>(Shape()[axis]);
  // Without children Shape is 0 by 0, and the formula would give a negative spacing.
  inner_[axis] = n > 0 ? n * cellSize[axis] + (n - 1) * spacing[axis] : 0;
  needed_[axis] =
      inner_[axis] + (axis == 0 ? padding.left + padding.right : padding.top + padding.bottom);
}
void GridLayout::PlaceAxis(int axis) {
  glm::ivec2 shape = Shape();
  float from = Start(axis, inner_[axis]);
  int corner = static_cast<int>(start);
  // Odd corners are the right ones, and the last two the lower ones.
  bool backwards = axis == 0 ? corner % 2 == 1 : corner / 2 == 1;
  bool quick = columnsFirst == (axis == 1);  // the axis that changes with every cell
  int32_t i = 0;
  for (auto* c : Children()) {
    // In rows of 3, child 4 gets column 4 % 3 = 1 and row 4 / 3 = 1. Both axes divide by the
    // length of the quick one.
    int32_t at = quick ? i % shape[axis] : i / shape[1 - axis];
    if (backwards) at = shape[axis] - 1 - at;
    Place(c, axis, from + static_cast<float>(at) * (cellSize[axis] + spacing[axis]),
          cellSize[axis]);
    ++i;
  }
}
void GridLayout::MeasureWidth() { MeasureAxis(0); }
void GridLayout::MeasureHeight() { MeasureAxis(1); }
void GridLayout::PlaceHorizontally() { PlaceAxis(0); }
void GridLayout::PlaceVertically() { PlaceAxis(1); }
void GridLayout::Settings(std::vector<float>& all) const {
  LayoutGroup::Settings(all);
  for (float f :
       {cellSize.x, cellSize.y, spacing.x, spacing.y, static_cast<float>(start),
        columnsFirst ? 1.f : 0.f, static_cast<float>(limit), static_cast<float>(limitCount)})
    all.push_back(f);
}

// ----- sizes from the content -----

void SizeToContent::Arrange() {
  if (auto text = object()->Get<Text>()) {
    // The width is set first, so a preferred height that depends on it is asked for at the new
    // width.
    if (width) object()->SetWidth(text->PreferredWidth());
    if (height) object()->SetHeight(text->PreferredHeight());
  } else if (auto group = object()->Get<LayoutGroup>()) {
    // Measured here because needed() holds only the last result, and the group may not have run
    // yet in this round. A new size changes the group's signature, so it then places its children
    // itself.
    group->MeasureWidth();
    group->MeasureHeight();
    if (width) object()->SetWidth(group->needed().x);
    if (height) object()->SetHeight(group->needed().y);
  }
}
uint64_t SizeToContent::Signature() const {
  Vector2 own = object()->size();
  // The object's own size is included, so one that code sets by hand makes this due again.
  uint64_t h = Mix(Mix(2, own.x), own.y);
  h = Mix(h, uint64_t{width} << 1 | uint64_t{height});
  if (auto t = object()->Get<Text>()) {
    h = Mix(h, std::hash<std::string>{}(t->text()));
    return Mix(Mix(h, static_cast<float>(t->fontSize())), t->lineSpacing());
  }
  auto group = object()->Get<LayoutGroup>();
  // The size depends on everything the group measures, so the group's whole signature goes in.
  return group ? Mix(h, group->Signature()) : h;
}

}  // namespace Engine
