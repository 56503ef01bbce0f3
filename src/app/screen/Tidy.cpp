/*
 * Reads words out of trees of boxes and trims these trees in place. A negative control means that
 * a box is no control. Simplify unwraps single children, DropRepeated compares each child of a
 * flow with up to three before it, and TakeTitle moves a heading out. The last two clear deeper
 * levels through DropIf, which enters only flows that have neither a control nor a ground.
 */
#include "app/screen/Tidy.h"

#include <algorithm>

namespace App {

bool HasControl(const Box& box) {
  return box.control >= 0 || std::ranges::any_of(box.inside, HasControl);
}
Span* FirstSpan(Box& box) {
  if (!box.text.empty()) return &box.text.front();
  for (Box& b : box.inside)
    if (Span* s = FirstSpan(b)) return s;
  return nullptr;
}
std::string NameOf(const Box& box) {
  std::string name;
  ForAll<const Box>(box, [&](const Box& b) {
    // A name narrower than 2 gives way to the next text found, so a sign is kept only until words
    // come; of several signs the last stays.
    if (WidthOf(name) < 2 && !b.text.empty() && !IsCheckBox(b))
      name = b.name.empty() ? b.text.front().text : b.name;
  });
  return name;
}
std::string TextOf(const Box& box, bool withControls) {
  std::string text;
  for (const Span& s : box.text) text += s.text + '\n';
  // Only boxes inside are left out for being a control; the outermost one gives its own text
  // either way.
  for (const Box& b : box.inside)
    if (withControls || b.control < 0) text += TextOf(b, withControls);
  return text;
}
void Recolor(Box& box, Tint color) {
  for (Span& s : box.text) s.color = color;
  for (Box& b : box.inside) Recolor(b, color);
}

void MakeGray(Box& box) {
  Recolor(box, Theme::kWeak);
  ForAll(box, [](Box& b) { b.isGray = true; });
}

constexpr const char *kOn = "[✓]", *kOff = "[ ]";
Box CheckBox(bool isOn) { return Box::Of(isOn ? kOn : kOff); }
bool IsCheckBox(const Box& b) {
  return b.text.size() == 1 && (b.text.front().text == kOn || b.text.front().text == kOff);
}

void Simplify(Box& b) {
  while (b.kind == Box::Kind::Flow && b.control < 0 && !b.ground && b.inside.size() == 1) {
    // Taken out first, since assigning to b destroys the list that holds it.
    Box only = std::move(b.inside.front());
    if (!only.widest) only.widest = b.widest;
    only.isCell |= b.isCell, only.isTab |= b.isTab;
    b = std::move(only);
  }
}

template <class F>
static void DropIf(Box& b, const F& isUnwanted) {
  if (b.kind != Box::Kind::Flow || b.control >= 0 || b.ground) return;
  std::erase_if(b.inside, isUnwanted);
  for (Box& k : b.inside) DropIf(k, isUnwanted);
  // Runs after the calls above, so a flow emptied further down goes too, and then the one around
  // it.
  std::erase_if(b.inside, [](const Box& k) {
    return k.kind == Box::Kind::Flow && k.inside.empty() && k.control < 0;
  });
}

// Not those of a list.
static void AddWords(const Box& b, std::vector<const Box*>& words) {
  if (b.kind == Box::Kind::Tiles || b.kind == Box::Kind::Map) return;
  if (b.text.size() == 1 && !IsSign(b.text.front().text)) words.push_back(&b);
  for (const Box& k : b.inside) AddWords(k, words);
}
// What stands in front of a button says the same as the button.
static bool IsTitleOf(const Box& title, const Box& button) {
  return title.kind == Box::Kind::Text && title.control < 0 && title.text.size() == 1 &&
         !title.isOneOfMany && title.text.front().text == NameOf(button);
}
// A longer text may begin with a line that names the picture in front of it.
static void DropNames(Box& b, const std::vector<const Box*>& before) {
  // After a picture named "Wolf", the text "Wolf\nStrong" becomes "Strong".
  if (b.control < 0 && !b.text.empty())
    for (const Box* other : before)
      if (const std::string name = other->text.front().text + "\n";
          other->isPicture && b.text.front().text.starts_with(name))
        b.text.front().text.erase(0, name.size());
  for (Box& k : b.inside) DropNames(k, before);
}
void DropRepeated(Box& b) {
  constexpr size_t kBeside = 3;
  if (b.kind != Box::Kind::Flow) return;
  // The title at i - 1 goes and i steps back with it, so the next round starts right behind the
  // button.
  for (size_t i = 1; i < b.inside.size(); ++i)
    if (b.inside[i].control >= 0 && IsTitleOf(b.inside[i - 1], b.inside[i]))
      b.inside.erase(b.inside.begin() + static_cast<ptrdiff_t>(--i));
  for (size_t i = 1; i < b.inside.size(); ++i) {
    std::vector<const Box*> before;
    // For i = 5 these are 2, 3 and 4. The pointers hold through this round, since erasing at i
    // moves only the boxes from i on.
    for (size_t k = i - std::min(i, kBeside); k < i; ++k) AddWords(b.inside[k], before);
    auto isRepeated = [&](const Box& leaf) {
      return leaf.text.size() == 1 && leaf.control < 0 && !leaf.isOneOfMany &&
             std::ranges::any_of(
                 before,
                 [&](const Box* other) {
                   const std::string &a = other->text.front().text, &b = leaf.text.front().text;
                   if (other->isOneOfMany) return false;
                   // "Defeat: Grey Wolf" names the picture below it. Another picture doesn't: the
                   // grades "Wood II" and "Wood I" belong to two players.
                   if (leaf.isPicture && !IsSign(b))
                     return other->isPicture ? b.empty() : a.find(b) != a.npos;
                   // Two plain texts with the same words both stay: a plain one goes only after a
                   // picture.
                   return other->isPicture && a == b;
                 });
    };
    if (isRepeated(b.inside[i]))
      b.inside.erase(b.inside.begin() + static_cast<ptrdiff_t>(i--));
    else if (!b.inside[i].isOneOfMany)
      DropIf(b.inside[i], isRepeated), DropNames(b.inside[i], before);
  }
}

// The text on the popup itself, or one that is called so.
static Box* TitleIn(Box& box, bool isFirst) {
  for (Box& b : box.inside) {
    if (b.kind == Box::Kind::Text && b.control < 0 && !b.isPicture && (b.isTitle || isFirst))
      return &b;
    // Own text can only be the very first box; after it, and further down, isTitle decides.
    isFirst = false;
    if (b.kind == Box::Kind::Flow && b.control < 0 && !b.ground)
      if (Box* found = TitleIn(b, false)) return found;
  }
  return nullptr;
}
static Box* NameIn(Box& box) {
  Box* first = &box;
  // Follows the first child down, so only what opens the popup can name it.
  while (first->kind == Box::Kind::Flow && first->control < 0 && !first->inside.empty())
    first = &first->inside.front();
  if (first->kind != Box::Kind::Text || first->control >= 0) return nullptr;
  const bool isPicture = first->isPicture && !IsSign(first->text.front().text);
  return first->isName || isPicture ? first : nullptr;
}
std::vector<Span> TakeTitle(Box& popup, bool hasOwnText) {
  Box* title = TitleIn(popup, hasOwnText);
  if (!title) title = NameIn(popup);
  if (!title) return {};
  std::vector<Span> text = std::move(title->text);
  // The cleared text marks the box for DropIf, which also takes other texts that are empty.
  title->text.clear();
  DropIf(popup, [](const Box& b) { return b.kind == Box::Kind::Text && b.text.empty(); });
  return text;
}

}  // namespace App
