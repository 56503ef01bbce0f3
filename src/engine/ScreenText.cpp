#include "engine/ScreenText.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <optional>
#include <unordered_map>

#include "engine/Canvas.h"
#include "engine/EventTrigger.h"
#include "engine/InputField.h"
#include "engine/Layout.h"
#include "engine/SceneBuilder.h"
#include "engine/ScrollView.h"
#include "engine/Selectable.h"
#include "engine/Text.h"

namespace Engine {
namespace {

// All objects that are active in the scene, in the order in which they are drawn.
class Shown {
 public:
  Shown() {
    for (auto* r : Roots()) Add(r, true);
  }

  struct Entry {
    SceneObject* object;
    size_t end;    // behind the last one below it
    bool visible;  // not faded away
  };
  const std::vector<Entry>& all() const { return all_; }

  // None when there is no such object.
  SceneObject* Find(std::string_view path) const {
    size_t from = 0, end = all_.size();
    while (true) {
      std::string_view step = path.substr(0, path.find('/'));
      size_t found = Step(step, from, end);
      if (found == kNone) return nullptr;
      if (step.size() == path.size()) return all_[found].object;
      path.remove_prefix(step.size() + 1);
      from = found + 1, end = all_[found].end;
    }
  }

  // What covers an object: only what catches touches can, and only what is drawn later.
  SceneObject* CoverOf(size_t i) const {
    auto later = std::upper_bound(catchers_.begin(), catchers_.end(), all_[i].end - 1);
    return later == catchers_.end() ? nullptr : Input::CoverOf(all_[i].object).get();
  }

  // The shortest name by which Find gives this object.
  std::string NameOf(size_t i) const {
    SceneObject* o = all_[i].object;
    std::string name = o->name();
    if (Find(name) == o) return name;
    std::string path = name;
    for (SceneObject* p = o->parent().get(); p; p = p->parent().get()) {
      std::string longer = Numbered(p) + "/" + name;
      if (Find(longer) == o) return longer;
      if (Alone(p)) break;  // further up is no help
    }
    return Numbered(o);
  }

 private:
  static constexpr size_t kNone = SIZE_MAX;

  void Add(SceneObject* o, bool visible) {
    if (!o->ActiveInScene()) return;
    if (auto group = o->Get<CanvasGroup>(); group && group->alpha() <= 0) visible = false;
    size_t at = all_.size();
    places_[o] = at;
    byName_[o->name()].push_back(at);
    bool catches = false;
    for (auto* c : o->components())
      if (auto* g = dynamic_cast<Graphic*>(c)) catches |= g->touch() && g->ActiveAndEnabled();
    if (catches) catchers_.push_back(at);
    all_.push_back({o, 0, visible});
    for (auto* k : o->children()) Add(k, visible);
    all_[at].end = all_.size();
  }

  size_t Step(std::string_view step, size_t from, size_t end) const {
    auto& same = Called(step);
    auto first = std::lower_bound(same.begin(), same.end(), from);
    if (first != same.end() && *first < end) {
      for (auto it = first; it != same.end() && *it < end; ++it)
        if (!CoverOf(*it)) return *it;
      return *first;
    }
    // "Cell[2]"; names of list fields have such an index themselves.
    size_t bracket = step.rfind('[');
    if (bracket == step.npos) return kNone;
    int index = IndexIn(step.substr(bracket));
    if (index < 0) return kNone;
    auto& numbered = Called(step.substr(0, bracket));
    auto it = std::lower_bound(numbered.begin(), numbered.end(), from);
    if (numbered.end() - it <= index) return kNone;
    it += index;
    return *it < end ? *it : kNone;
  }
  const std::vector<size_t>& Called(std::string_view name) const {
    static const std::vector<size_t> none;
    auto it = byName_.find(name);
    return it == byName_.end() ? none : it->second;
  }
  bool Alone(SceneObject* o) const { return Called(o->name()).size() == 1; }
  std::string Numbered(SceneObject* o) const {
    if (Alone(o)) return o->name();
    auto& same = Called(o->name());
    auto it = std::lower_bound(same.begin(), same.end(), places_.at(o));
    return o->name() + "[" + std::to_string(it - same.begin()) + "]";
  }

  std::vector<Entry> all_;
  std::vector<size_t> catchers_;
  std::unordered_map<std::string_view, std::vector<size_t>> byName_;
  std::unordered_map<const SceneObject*, size_t> places_;
};

// ----- the display -----

// Texts come from anywhere, and control characters would steer the terminal that prints them.
std::string OneLine(const std::string& text) {
  std::string line;
  for (size_t i = 0; i < text.size(); ++i) {
    const auto c = static_cast<unsigned char>(text[i]);
    const bool isLong = c == 0xC2 && i + 1 < text.size() && (text[i + 1] & 0xE0) == 0x80;
    if (c == '\n')
      line += ' ';
    else if (isLong)
      ++i;
    else if (c >= ' ' && c != 127)
      line += text[i];
  }
  return line;
}

std::string Number(float f) {
  char buffer[32];
  std::snprintf(buffer, sizeof buffer, "%g", static_cast<double>(f));
  return buffer;
}

// What can be done with an object, as it stands behind its name; none when nothing can.
std::optional<std::string> UseOf(SceneObject* o) {
  for (auto* c : o->components()) {
    auto* s = dynamic_cast<Selectable*>(c);
    if (!s || !s->CanBeUsed()) continue;
    if (auto* slider = dynamic_cast<Slider*>(s))
      return " = " + Number(slider->value()) + " of " + Number(slider->minimum()) + " to " +
             Number(slider->maximum());
    if (auto* toggle = dynamic_cast<Toggle*>(s)) return toggle->on() ? " = on" : " = off";
    if (auto* input = dynamic_cast<InputField*>(s)) return " = \"" + input->text() + "\"";
    return "";
  }
  // Something that only explains itself while a finger rests on it.
  if (auto trigger = o->Get<EventTrigger>();
      trigger && trigger->ActiveAndEnabled() && trigger->BoundCount("LongDown") > 0)
    return "";
  return std::nullopt;
}

void AddWord(const std::string& word, std::string& to) {
  if (word.empty()) return;
  if (!to.empty()) to += ' ';
  to += word;
}
void AddText(SceneObject* o, std::string& to) {
  auto text = o->Get<Text>();
  if (text && text->ActiveAndEnabled()) AddWord(OneLine(text->PlainText()), to);
}
// The name of the picture that an object shows, or of its sprite.
std::string PictureOf(SceneObject* o, bool sprites) {
  for (auto* c : o->components()) {
    auto* g = dynamic_cast<Graphic*>(c);
    if (!g || !g->ActiveAndEnabled()) continue;
    std::string name = g->picture();
    auto* image = dynamic_cast<Image*>(g);
    if (image && sprites)
      if (auto& s = image->overrideSprite() ? image->overrideSprite() : image->sprite())
        name = s->name();
    if (!name.empty()) return "<" + name + ">";
  }
  return {};
}

class Display {
 public:
  std::string Run() {
    for (size_t i = 0; i < shown_.all().size();) i = Print(i);
    if (!text_.empty()) text_ += '\n';
    return std::move(text_);
  }

 private:
  // Tells which entry comes next.
  size_t Print(size_t i) {
    auto& [o, end, visible] = shown_.all()[i];
    if (!visible) return end;
    if (auto use = UseOf(o); use && !shown_.CoverOf(i)) {
      std::string inside;
      if (!o->Get<InputField>())
        for (size_t k = i; k < end; ++k) {
          AddText(shown_.all()[k].object, inside);
          AddWord(PictureOf(shown_.all()[k].object, true), inside);
        }
      Item(o, "[" + shown_.NameOf(i) + *use + (inside.empty() ? "" : ": " + inside) + "]");
      return Below(i, end);
    }
    std::string text;
    AddText(o, text);
    // Images stand beside what they explain; alone in a line they are scenery.
    AddWord(PictureOf(o, LineOf(o) == line_), text);
    if (!text.empty())
      Item(o, text);
    else if (o->components().empty() && o->children().empty() && o->GetInParents<Canvas>())
      Item(o, "(" + o->name() + ")");
    return i + 1;
  }
  // Texts of a button have been printed with it; a button inside of it has not.
  size_t Below(size_t i, size_t end) {
    for (size_t k = i + 1; k < end; ++k)
      if (UseOf(shown_.all()[k].object)) k = Print(k) - 1;
    return end;
  }

  // A row of a list is one line; elsewhere that is what has the same parent.
  static const SceneObject* LineOf(SceneObject* o) {
    const SceneObject* group = o->parent().get();
    for (const SceneObject* p = o; p && p->parent(); p = p->parent().get()) {
      const bool isLayer = p->components().empty() && p->children().size() > 1;  // of a map
      if (!isLayer && IsListContent(p->parent().get())) group = p;
    }
    return group;
  }
  void Item(SceneObject* o, const std::string& item) {
    const SceneObject* group = LineOf(o);
    if (!text_.empty()) text_ += group == line_ ? " | " : "\n";
    line_ = group;
    text_ += OneLine(item);
  }
  static bool IsListContent(const SceneObject* o) {
    if (o->Get<LayoutGroup>()) return true;
    auto view = o->GetInParents<ScrollView>();
    return view && view->content().get() == o;
  }

  Shown shown_;
  std::string text_;
  const SceneObject* line_ = nullptr;
};

// ----- touches -----

// The widget in front that says just this.
SceneObject* Labelled(const Shown& shown, std::string_view text) {
  for (size_t i = shown.all().size(); i-- > 0;) {
    auto& [o, end, visible] = shown.all()[i];
    if (!visible || !UseOf(o) || o->Get<InputField>() || shown.CoverOf(i)) continue;
    std::string inside;
    for (size_t k = i; k < end; ++k) AddText(shown.all()[k].object, inside);
    if (inside == text) return o;
  }
  return nullptr;
}

std::string Quoted(std::string_view name) { return "\"" + std::string(name) + "\""; }

[[noreturn]] void Refuse(std::string_view name, const std::string& why) {
  throw Player::Refused(Quoted(name) + " " + why);
}

Ref<SceneObject> Reachable(std::string_view name) {
  auto o = Player::Find(name);
  if (auto cover = Input::CoverOf(o)) Refuse(name, "lies behind " + Quoted(cover->name()));
  if (auto s = o->Get<Selectable>(); s && !s->CanBeUsed()) Refuse(name, "is disabled");
  return o;
}

template <class T>
Ref<T> ReachableAs(std::string_view name, const char* what) {
  auto widget = Reachable(name)->GetInChildren<T>();
  if (!widget) Refuse(name, std::string("is no ") + what);
  return widget;
}

}  // namespace

std::string ScreenText() { return Display().Run(); }

Ref<SceneObject> Player::Find(std::string_view name) {
  const Shown shown;
  if (auto* o = shown.Find(name)) return o;
  if (auto* o = Labelled(shown, name)) return o;
  std::string_view last = name.substr(name.rfind('/') + 1);
  for (auto* r : Roots())
    if (r->name() == last || r->Find(last)) Refuse(name, "is not shown");
  Refuse(name, "does not exist");
}

std::string Player::TextOf(std::string_view name) {
  auto text = Find(name)->GetInChildren<Text>();
  if (!text) Refuse(name, "has no text");
  return text->PlainText();
}

void Player::Touch(std::string_view name) {
  Press(name);
  Input::Release();
}
void Player::Press(std::string_view name) {
  auto o = Reachable(name);
  if (!Input::HandlerOf(TouchKind::Click, o) && !Input::HandlerOf(TouchKind::Down, o))
    Refuse(name, "takes no touches");
  Input::Press(o);
}
void Player::Drag(std::string_view name, float value) {
  ReachableAs<Slider>(name, "slider")->DragTo(value);
}
void Player::Drag(std::string_view name, Vector2 by) {
  auto o = Reachable(name);
  if (!Input::HandlerOf(TouchKind::Drag, o)) Refuse(name, "can't be dragged");
  Input::Press(o);
  // The first movement begins the drag; what is dragged follows the rest.
  float length = glm::length(by), first = length > 6 ? 6 / length : 1;
  Input::MoveBy(by * first);
  Input::MoveBy(by * (1 - first));
  Input::Release();
}
void Player::Type(std::string_view name, std::string_view text) {
  ReachableAs<InputField>(name, "input field")->Enter(text);
}

}  // namespace Engine
