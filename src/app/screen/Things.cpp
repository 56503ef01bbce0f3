/*
 * Tells which thing on the screen a control belongs to, by page, list, row number and text.
 * BeginThing opens a row at a child of the scene, and row_ and sort_ then describe it for Here and
 * sort until EndThing writes the text into the controls and resets both. EndThing belongs only
 * after a BeginThing that gave true, as it would otherwise close the row around it.
 */
#include "app/screen/Things.h"

#include <algorithm>

#include "app/screen/Roles.h"
#include "app/screen/Tidy.h"
#include "engine/Layout.h"
#include "ui/QXScrollRectItem.h"

namespace App {

using namespace Engine;

std::string_view KindOf(const SceneObject& o, bool isInLayout) {
  const std::string_view name = o.name();
  if (name.ends_with(']')) return name.substr(0, name.rfind('['));
  for (auto* c : o.components()) {
    if (RolesOf(c) & kPage) return {};
    if (isInLayout && c->sceneClass().name == name) return "cell";
  }
  return name;
}
static bool HasOthersOfItsKind(const SceneObject& parent, size_t i) {
  const auto& all = parent.children();
  const bool isInLayout = parent.Get<LayoutGroup>().alive();
  const std::string_view kind = KindOf(*all[i], isInLayout);
  // A page or popup has no kind and so no others; a cell counts as one of many even when it stands
  // alone.
  if (kind.empty() || kind == "cell") return !kind.empty();
  auto isOther = [&](size_t k) { return all[k]->active() && KindOf(*all[k], isInLayout) == kind; };
  for (size_t k = i; k-- > 0;)
    if (isOther(k)) return true;
  for (size_t k = i + 1; k < all.size(); ++k)
    if (isOther(k)) return true;
  return false;
}
// Lists put their rows into holders.
static bool HoldsRow(const SceneObject& o) {
  return std::ranges::any_of(o.children(), [](const SceneObject* k) {
    const auto row = k->Get<Tarn::QXScrollRectItem>();
    return row && row->parentScrollRect();
  });
}
bool IsOneOfMany(const SceneObject& parent, size_t child) {
  return HasOthersOfItsKind(parent, child) || HoldsRow(*parent.children()[child]);
}

// One of several that hold a list together.
static bool IsRowOfCells(const SceneObject& o) {
  return o.name().ends_with(']') && o.Get<LayoutGroup>();
}
static Control::Sort SortOf(const SceneObject& cell, const SceneObject* page) {
  // "OK" and "Cancel" are m_ButtonTexts; what can be ticked is m_EvoFilterButtons and the like.
  if (const std::string& name = cell.name();
      name.find("Button") != name.npos && name.find("Buttons[") == name.npos)
    return Control::Sort::Button;
  // The nearest tag wins, and that of the page itself isn't read.
  for (const SceneObject* o = &cell; o && o != page; o = o->parent().get()) {
    if (o->tag() == "Lasting") return Control::Sort::Lasting;
    if (o->tag() == "Single") return Control::Sort::Button;
  }
  return Control::Sort::Thing;
}

bool Things::BeginThing(SceneObject& parent, size_t child) {
  const SceneObject* cell = parent.children()[child];
  // An open row refuses those inside it. A row of cells is passed over, so that its cells become
  // the things.
  if (row_.root || IsRowOfCells(*cell)) return false;
  // Cells count in the list around their row: with two rows of three, the second goes on with 3, 4
  // and 5.
  SceneObject* list = IsRowOfCells(parent) ? parent.parent().get() : &parent;
  row_ = {list, counts_[list]++, cell, HoldsRow(*cell)};
  // On a map, what stands alone is no row.
  sort_ = IsOneOfMany(parent, child) ? SortOf(*cell, page_) : Control::Sort::Button;
  return true;
}
void Things::EndThing(const Box& cell, std::span<Control> controls) {
  row_ = {};
  sort_ = Control::Sort::Button;
  if (controls.empty()) return;
  // Without its buttons and numbers, which change while the thing stays.
  std::string text = TextOf(cell, false);
  if (text.empty()) text = TextOf(cell, true);
  // "Lv 12" and "Lv 13" both leave "Lv ".
  std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
  for (Control& c : controls) c.thing.text = text;
}

Control::Thing Things::Here() const {
  return {.page = page_, .list = row_.list, .row = row_.number, .isReused = row_.isReused};
}

}  // namespace App
