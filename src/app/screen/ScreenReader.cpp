/*
 * Walks through the active objects of the scene and makes boxes, layers and controls for the
 * terminal. Read decides whether an object counts, ReadPart reads its own components and then what
 * lies in it, and the result goes into the box of its parent, a layer, the bar or the battle.
 * Marks travel upwards until a cell or a control shows them. Fields such as view_, surface_ and
 * isSlot_ describe what lies around the object being read, so methods that change them put them
 * back. Only after the whole walk is it decided which controls can be reached.
 */
#include "app/screen/ScreenReader.h"

#include <algorithm>
#include <glm/common.hpp>
#include <map>
#include <span>

#include "app/screen/Covers.h"
#include "app/screen/Lists.h"
#include "app/screen/Looks.h"
#include "app/screen/Roles.h"
#include "app/screen/Things.h"
#include "app/screen/Tidy.h"
#include "battle/scene/GameStatisticsTable.h"
#include "data/types/Constant.h"
#include "engine/Canvas.h"
#include "engine/EventTrigger.h"
#include "engine/InputField.h"
#include "engine/Layout.h"
#include "engine/ScrollView.h"
#include "engine/Selectable.h"
#include "engine/Text.h"
#include "framework/StringFormat.h"
#include "platform/WebView.h"
#include "quests/UITutorialEventItemManager.h"
#include "quests/UITutorialEventManager.h"
#include "ui/Offer.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRect.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;

Control::Use UseOf(const SceneObject& o) {
  using enum Control::Use;
  // An object without one of these tags has a plain use, which is also the lowest when marks are
  // added up.
  static const std::map<std::string_view, Control::Use> kTags{
      {"Expected", Expected}, {"Loses", Loses}, {"Pays", Pays}, {"PaysAgain", PaysAgain}};
  const auto tag = kTags.find(o.tag());
  return tag == kTags.end() ? Plain : tag->second;
}
bool IsDragged(const SceneObject& o) {
  const auto trigger = o.Get<EventTrigger>();
  return trigger && trigger->BoundCount("Drag") > 0;
}

// What a press on a button with a price does: "Buy for ✦ 30", or only "≡ 1,000".
std::string OfferOn(const SceneObject& o, const Box& button, std::string name) {
  std::string price;
  bool isNamed = false;
  // Sorts the texts on the button into its name and all else, which is taken for the price. A
  // space goes between boxes but not between spans of one box: "✦" and "30" in two boxes give "✦
  // 30".
  ForAll<const Box>(button, [&](const Box& b) {
    for (const Span& s : b.text)
      if (s.text == name)
        isNamed = true;
      else
        price += (price.empty() || &s != &b.text.front() ? "" : " ") + s.text;
  });
  if (name.ends_with(':')) return name.substr(0, name.size() - 1);  // what one gets follows
  const std::string offer = Tarn::OfferOf(o);
  // A price that is known for the object is better than one put together from its texts.
  if (const std::string given = Tarn::PriceOf(o); !given.empty()) price = given;
  // The button shows no name of its own here, so the price stands alone or after the offer,
  // without "for".
  if (!isNamed) return offer.empty() ? price : offer + " " + price;
  if (!offer.empty()) name = offer;
  return price.empty() ? name : ZU::Util::StringFormat(Tarn::Translate("{0} for {1}"), name, price);
}

// With what they are called.
std::string SignsOn(const Box& button) {
  std::string signs;
  // A box with a name has to have text too. A sign that is its own name is left out, as it would
  // only be said twice.
  ForAll<const Box>(button, [&](const Box& b) {
    if (!b.name.empty() && b.name != b.text.front().text)
      signs += b.text.front().text + " " + b.name + "   ";
  });
  return signs;
}

// Good for one read: Run gives away what was gathered, and nothing is reset.
class Reader {
 public:
  explicit Reader(int width) : width_(static_cast<float>(width)) {
    const auto tutorials = Tarn::UITutorialEventManager::instance();
    // Without a tutorial, or without a button in focus, pointedAt_ stays empty, and FindPointedAt
    // changes nothing.
    if (const auto button = tutorials ? tutorials->items()->focusedButton() : nullptr)
      pointedAt_ = button->object();
  }

  ScreenContent Run() {
    // Takes the marks that reach a root; there is nothing left that they could be shown on.
    Marks none;
    for (auto* root : Roots())
      if (root->ActiveInScene() && root->placement().isRect) Read(root, out_.page, none);
    for (Layer& l : out_.layers) {
      // Only now are the boxes complete, so it can be told whether a layer has anything to press.
      // The footer counts too, as buttons are moved there.
      const bool isMessage = !HasControl(l.box) && !HasControl(l.footer);
      l.kind = isMessage ? Layer::Kind::Message : Layer::Kind::Popup;
      l.isModal = covers_.TakeLayer(*l.object, isMessage);
    }
    // coveredFrom_ has one entry for each control in the same order, which is why AddControl is
    // the only place that adds to either.
    for (size_t i = 0; i < out_.controls.size(); ++i)
      covers_.Find(out_.controls[i], coveredFrom_[i]);
    // Both calls narrow what is reachable, so they follow Find. The web page comes last and shuts
    // even what the tutorial points at.
    FindPointedAt();
    ReadWebPage();
    return std::move(out_);
  }

 private:
  // An error that lies over it can be answered.
  void FindPointedAt() {
    const auto isIt = [&](const Control& c) { return c.isReachable && c.object == pointedAt_; };
    const auto found = std::ranges::find_if(out_.controls, isIt);
    if (!pointedAt_ || found == out_.controls.end()) return;
    // An index, so the controls must keep their order from here on.
    out_.pointedAt = static_cast<int>(found - out_.controls.begin());
    // Compared by address, so a second control of the same object is shut as well.
    for (Control& c : out_.controls) c.isReachable = &c == &*found;
  }
  // It lies over everything.
  void ReadWebPage() {
    const auto view = FindInScene<Platform::WebView>();
    if (!view || !view->isVisible()) return;
    for (Control& c : out_.controls) c.isReachable = false;
    Layer& page = out_.layers.emplace_back();
    page.title.push_back({Tarn::Translate("Web page")});
    page.box.inside = {
        Box::Of(view->url()),
        Box::Of(Tarn::Translate(
                    "To sign in, press F1 and type \"page ?code=NAME\". Esc closes the page."),
                Theme::kWeak)};
    // Set by hand, because the loop over the layers in Run is already done.
    page.box.isDialog = page.isModal = true;
  }

  void Read(SceneObject* o, Box& to, Marks& marks) {
    if (!o->active()) return;
    uint32_t roles = 0;
    for (auto* c : o->components()) {
      if (!c->ActiveAndEnabled()) continue;
      roles |= RolesOf(c);
      // What can't be seen isn't read, but it is still handed to covers_, with all that lies in
      // it.
      if (RolesOf(c) & kGroup && static_cast<CanvasGroup*>(c)->alpha() <= 0)
        return covers_.AddAll(*o);
    }
    if (roles & kNothing) return;
    // Kept as objects and not as boxes; nothing inside them is read here.
    if (roles & kBattleText) return out_.battleTexts.push_back(o);
    // SetPage gives back the page before, so that siblings read later belong to the right one
    // again.
    const auto page = things_.SetPage(roles & kPage ? o : things_.page());
    ReadPart(o, roles, to, marks);
    things_.SetPage(page);
  }

  // An object while it is read: how it looks, and what it says of what it lies on.
  struct Part {
    // The structured bindings in the methods below take these fields by position, so a new one in
    // between would shift their names.
    SceneObject* object;
    uint32_t roles;
    Selectable* selectable = nullptr;  // what can be done with it
    Box box = {};
    Marks marks = {};
  };
  void ReadPart(SceneObject* o, uint32_t roles, Box& to, Marks& marks) {
    if (roles & kHud) return ReadHud(o);
    Part part{o, roles};
    part.marks.use = UseOf(*o);
    // Before what lies inside, so that an object's own text stands in front of that of its
    // children.
    ReadComponents(part);
    // A layer is no part of its parent: neither its box nor its marks go there.
    if (roles & (kPopup | kMessage)) return ReadLayer(o, roles, std::move(part.box));
    if (roles & kCounter) part.marks.isCounter = true;
    (roles & kScroll) ? ReadScrolled(part) : ReadInside(part);
    if (roles & kCanvas && o->Get<Canvas>()->inWorld())
      return out_.battlePlaces.inside.push_back(std::move(part.box));
    // With nothing to show, the object can still be a mark or a button over its cell. Its marks go
    // up at the end all the same.
    if (part.box.inside.empty()) {
      ReadEmpty(part);
    } else if (roles & kTrigger && IsDragged(*o)) {
      MakeControl(part, false);
      // What can be dragged lies on the battlefield, so its box goes there and not to its parent.
      out_.battlePlaces.inside.push_back(std::move(part.box));
    } else {
      // A text has already put the heading in front of itself in AddText.
      if (roles & kHeading && !(roles & kText))
        part.box.inside.insert(part.box.inside.begin(),
                               Box::Of(o->Get<Tarn::UIHeading>()->Get(), Theme::kWeak));
      // Goes before the box is tidied, so that a control finds its label, price and signs among
      // all that was read.
      ReadUsability(part);
      DropRepeated(part.box);
      part.box.isTab = roles & kTab;
      Simplify(part.box);
      to.inside.push_back(std::move(part.box));
    }
    if (part.selectable) part.marks.use = {};  // that is its own, also while it can't be used
    marks.Add(part.marks);
  }

  // What the object shows itself.
  void ReadComponents(Part& part) {
    for (auto* c : part.object->components()) {
      if (!c->ActiveAndEnabled()) continue;
      const uint32_t roles = RolesOf(c);
      if (roles & (kText | kPicture) && static_cast<Graphic*>(c)->touch())
        covers_.Add(*part.object);
      // A button that does nothing is left out here, so it is neither a control nor shown as one
      // that is shut.
      if (roles & kSelectable && DoesAnything(*c)) part.selectable = static_cast<Selectable*>(c);
      AddLooks(*c, roles, part.box, part.marks);
    }
  }
  static bool DoesAnything(const Component& selectable) {
    const auto* button = dynamic_cast<const Button*>(&selectable);
    // Other kinds, such as fields and sliders, count as they are. A button needs a listener or a
    // trigger beside it.
    return !button || button->clicked.HasListeners() || button->object()->Get<EventTrigger>();
  }

  void ReadInside(Part& part) {
    auto& [o, roles, selectable, own, mine] = part;
    // The text of the field comes from FieldOf alone; its children would show it a second time.
    // `selectable` has to be the field itself, which ReadComponents has found.
    if (roles & kField) return void(own.inside = FieldOf(*static_cast<InputField*>(selectable)));
    if (roles & kSlider)
      return own.inside.push_back(
          Box::Bar(static_cast<Slider*>(selectable)->normalizedValue(), Theme::kFocus));
    if (roles & kCheckBox) {
      const auto check = o->Child("m_IconCheck");
      return own.inside.push_back(CheckBox(check && check->active()));
    }
    // AddLooks has already shown these as a whole. Their children are only the parts of the
    // picture.
    if (roles & (kGauge | kStars | kBuff)) return;
    // A toggle has its box in front, and its children are still read, as they hold its words.
    if (roles & kToggle) own.inside.push_back(CheckBox(static_cast<Toggle*>(selectable)->on()));
    if (roles & kBattle) own.inside.emplace_back().kind = Box::Kind::Field;
    if (roles & kTable) return ReadTable(o, own);
    (roles & kTiles) ? ReadTiles(o, own, mine) : ReadChildren(o, own, mine);
  }

  void ReadScrolled(Part& part) {
    // Lists can lie in lists, so the outer view comes back afterwards. A list that shows all its
    // rows sets no view, and the outer one stays in force.
    const auto outer = view_;
    if (const auto list = part.object->Get<Tarn::QXScrollRect>(); list && GoesOn(*list))
      view_ = list->viewport().get();
    // Tells ReadChildren that what it reads can be moved, without which nothing is taken for a
    // map.
    ++scrolls_;
    ReadInside(part);
    --scrolls_;
    view_ = outer;
    Box& box = part.box;
    // An empty list has nothing to scroll, and a map isn't scrolled as a list.
    if (box.inside.empty() || box.inside.front().kind == Box::Kind::Map) return;
    if (!GoesOn(*part.object->Get<ScrollView>())) return;
    // Added after its rows, so its index is higher than theirs.
    box.control = AddControl({part.object, Control::Kind::List});
    ForAll(box, [](Box& b) {
      // What stood as a column in the scene is held to one column, as its order is that of
      // scrolling.
      if (std::exchange(b.isColumn, false)) b.columns = 1;
    });
  }
  static bool GoesOn(const ScrollView& view) {
    if (!view.content()) return false;
    const Vector2 more = view.content()->size() - view.viewport()->size();
    // A difference of up to one unit is rounding, not a hidden row.
    return (GoesDown(view) ? more.y : more.x) > 1;
  }

  void ReadEmpty(Part& part) {
    auto& [o, roles, selectable, own, mine] = part;
    const bool isPlain = o->components().empty() || roles & kPicture;
    if (selectable) {
      // Remembered for MakeSurface, which runs once the cell around it has been read. Outside of a
      // slot such a button is left out.
      if (isSlot_ && selectable->CanBeUsed()) surface_ = o;
    } else if (isPlain && o->children().empty() && !mine.isBlank) {
      mine.AddNamed(o->name());
    }
  }

  // What can be pressed or held becomes a control; what can't be just now looks so.
  void ReadUsability(Part& part) {
    const Selectable* selectable = part.selectable;
    // A selectable goes first: a trigger beside it doesn't make it a thing that is only held.
    const bool isHeld = part.roles & kTrigger && !selectable && IsHeld(*part.object);
    if (isHeld || (selectable && selectable->CanBeUsed()))
      MakeControl(part, isHeld);
    else if (selectable)  // what is chosen often can't be pressed again
      Recolor(part.box, std::exchange(part.marks.isChosen, false) ? Theme::kFocus : Theme::kWeak);
    else if (part.marks.isGray && part.roles & kGray)
      MakeGray(part.box);
  }
  int AddControl(Control control) {
    control.thing = things_.Here();
    out_.controls.push_back(std::move(control));
    // How many covers there were by now. The object and its children have added theirs before
    // this, so they don't cover their own control; only what is read later can.
    coveredFrom_.push_back(covers_.count());
    // The index goes into Box::control, where a negative number stands for none.
    return static_cast<int>(out_.controls.size()) - 1;
  }
  void MakeControl(Part& part, bool isHeld) {
    auto& [o, roles, selectable, own, mine] = part;
    Control control{o, roles & kField    ? Control::Kind::Field
                       : roles & kSlider ? Control::Kind::Slider
                       : IsDragged(*o)   ? Control::Kind::Mark
                       : isHeld          ? Control::Kind::Hold
                                         : Control::Kind::Button};
    // A tab is a tab wherever it lies; all else is sorted by the thing around it.
    control.sort = roles & kTab ? Control::Sort::Tab : things_.sort();
    // The parts behind keep their order. This goes before NameOf, which reads the box as it will
    // be shown.
    std::ranges::stable_partition(own.inside, IsCheckBox);  // in front of what it stands for
    control.label = NameOf(own);
    control.use = mine.use;
    // Rests on the order of Control::Use: Pays and those after it have a price.
    if (control.use >= Control::Use::Pays) control.offer = OfferOn(*o, own, control.label);
    control.isHeld = IsHeld(*o);
    if (!control.isHeld) control.signs = SignsOn(own);
    own.control = AddControl(std::move(control));
    own.gap = 1;
    own.isCell = true;
    // The ground comes before ShowOn, which marks as chosen only what has one. What is only held
    // gets none, and so keeps that mark for its row.
    if (!isHeld) own.ground = roles & kTab ? Theme::kTile : Theme::kButton;
    // What only tells about itself has no colour for being chosen: its row has.
    std::exchange(mine, {.isChosen = isHeld && mine.isChosen, .isCounter = mine.isCounter})
        .ShowOn(own);
  }

  // A button that holds nothing lies over its cell, and presses that. Where there is nothing at all
  // it is an empty place.
  void MakeSurface(Box& cell, bool isSlot) {
    // An empty cell gets a button only if it is a slot that sorts as something other than a plain
    // button. Otherwise the surface is kept for a cell further out.
    if (!surface_ || (cell.inside.empty() && (!isSlot || things_.sort() == Control::Sort::Button)))
      return;
    if (cell.inside.empty()) cell.inside.push_back(Box::Of("–", Theme::kWeak));
    // Without roles it becomes a plain button, or a mark if it can be dragged.
    Part surface{std::exchange(surface_, nullptr), 0};
    // The contents move into the button, so its label and signs come from what it covers.
    surface.box.inside = std::exchange(cell.inside, {});
    surface.marks.use = UseOf(*surface.object);
    MakeControl(surface, false);
    cell.inside.push_back(std::move(surface.box));
  }

  // Of the rows of a list as many as it is high, wherever it stands, and the one with what the
  // tutorial points at.
  bool IsInView(const SceneObject& row) const {
    // Outside of a scrolled list every row counts.
    if (!view_ || (pointedAt_ && pointedAt_->IsChildOf(&row))) return true;
    const auto isInside = [](const Rect& inner, const Rect& outer) {
      // The centre decides, and the slight shift settles ties. In a view from 0 to 400 with rows
      // of 100 whose centres are at 0, 100, 200, 300 and 400, the first four are in and the last
      // is out.
      const float y = inner.center().y + outer.height / 1000;
      return y >= outer.y && y < outer.top();
    };
    const Rect view = view_->worldRect(), place = row.worldRect();
    // The second test is for a row that is higher than the view, whose own centre may lie outside.
    return view.height <= 0 || isInside(place, view) || isInside(view, place);
  }
  void ReadCell(SceneObject& parent, size_t i, Box& cell, Marks& marks, bool isSlot = false,
                bool isOnMap = false) {
    SceneObject* o = parent.children()[i];
    if (!o->active()) return;
    const bool isOneOfMany = !isHud_ && (isOnMap || IsOneOfMany(parent, i));
    // A true answer has to be followed by EndThing below, also for a row that is out of view and
    // stays unread.
    const bool isThing = isOneOfMany && things_.BeginThing(parent, i);
    // All controls from this index on come from this cell.
    const size_t first = out_.controls.size();
    isSlot |= isOneOfMany;
    const bool wasSlot = std::exchange(isSlot_, isSlot_ || isSlot);
    // Put aside, so that a button found in this cell can't be mixed up with one found before in
    // the cell around it.
    SceneObject* const outer = std::exchange(surface_, nullptr);
    if (!isThing || isOnMap || IsInView(*o)) Read(o, cell, marks);
    if (cell.inside.empty() && marks.isGray) surface_ = nullptr;  // a place that nobody knows yet
    MakeSurface(cell, isSlot);
    // A button that this cell didn't use goes on to the one around it; otherwise the earlier one
    // is back.
    if (!surface_) surface_ = outer;
    isSlot_ = wasSlot;
    for (Box& b : cell.inside) b.isOneOfMany |= isOneOfMany;
    if (isThing) things_.EndThing(cell, std::span(out_.controls).subspan(first));
  }

  void ReadChildren(SceneObject* o, Box& own, Marks& mine) {
    // Only what can be moved is a map. The same layout elsewhere is read as usual.
    if (scrolls_ > 0 && IsMap(*o)) return ReadMap(o, own);
    std::string_view group, signs;  // of which kind the last cells, or signs, are
    for (size_t i = 0; i < o->children().size(); ++i) {
      SceneObject* k = o->children()[i];
      // The bar at the top is left out, since its parts are no things to choose from.
      const bool isOneOfMany = !isHud_ && (k->name().ends_with(']') || HasCopies(*o, *k));
      const std::string_view kind = KindOf(*k, false);
      Box cell;
      Marks marks;
      // Copies of a background aren't slots, so a button in them is no empty place.
      ReadCell(*o, i, cell, marks, isOneOfMany && !IsBackground(kind));
      if (cell.inside.empty()) {
        mine.Add(marks);
        continue;
      }
      // Read adds at most one box to a cell, and MakeSurface wraps it in one, so the first is all
      // there is.
      Box& b = cell.inside.front();
      if (isOneOfMany && (b.inside.size() > 1 || b.kind == Box::Kind::Tiles)) {
        // A change of kind opens a new group, so only neighbours of one kind share their tiles.
        if (std::exchange(group, kind) != kind) own.inside.emplace_back().kind = Box::Kind::Tiles;
        AddToGroup(own.inside.back(), b, *k, marks);
        continue;
      }
      // Not in a group, so its marks are those of the parent. A cell in a group shows them itself.
      mine.Add(marks);
      group = {};
      // Stars and the like are one sign.
      const bool isSign = isOneOfMany && IsSignOfPicture(b);
      // Three stars in a row become one text of three spans instead of three boxes.
      if (isSign && signs == kind)
        own.inside.back().text.push_back(std::move(b.text.front()));
      else
        own.inside.push_back(std::move(b));
      signs = isSign ? kind : std::string_view();
    }
  }
  // "Slot[0]", "Slot[1]" ..., or several copies of a template, are cells of one kind.
  static bool HasCopies(const SceneObject& parent, const SceneObject& o) {
    // Only active siblings count: the hidden template of a single copy doesn't make it one of
    // many.
    return std::ranges::any_of(parent.children(), [&](const SceneObject* other) {
      return other != &o && other->active() && other->name() == o.name();
    });
  }
  static bool IsSignOfPicture(const Box& b) {
    return b.kind == Box::Kind::Text && b.isPicture && b.control < 0 && b.text.size() == 1 &&
           WidthOf(b.text.front().text) == 1;
  }
  void AddToGroup(Box& group, Box& cell, const SceneObject& o, const Marks& marks) const {
    // Rows of cells that can be pressed are one list.
    if (cell.kind == Box::Kind::Tiles &&
        std::ranges::all_of(cell.inside, [](auto& c) { return c.control >= 0; }))
      return void(std::ranges::move(cell.inside, std::back_inserter(group.inside)));
    SetCellWidth(cell, o);
    marks.ShowOn(cell);
    group.inside.push_back(std::move(cell));
  }
  // As wide on the terminal as it is on the canvas.
  void SetCellWidth(Box& cell, const SceneObject& o) const {
    constexpr float kCanvasWidth = 1280;
    // On a terminal of 100 cells, 320 of 1280 units make 25 cells. Below 14 no name would have
    // room.
    cell.widest = std::max(14, static_cast<int>(o.size().x / kCanvasWidth * width_));
  }

  // Things that lie on what can be moved, each at a place of its own; more than a row of them.
  static bool IsMap(const SceneObject& o) {
    int places = 0;
    bool isRow = true;
    Vector3 last(0);
    for (auto* k : o.children()) {
      // What is at least half as wide as the whole is ground, not a place on it.
      if (!k->active() || k->size().x >= o.size().x / 2) continue;
      // Two in a row at the same spot haven't been given places of their own.
      if (places && k->localPosition() == last) return false;
      isRow &= !places || k->localPosition().y == last.y;
      last = k->localPosition();
      ++places;
    }
    // Needs three places or more, not all at one height.
    return places > 2 && !isRow;
  }
  void ReadMap(SceneObject* o, Box& own) {
    Box map;
    map.kind = Box::Kind::Map;
    map.height = 12;
    Vector2 low(1e9f), high(-1e9f);
    const size_t first = out_.controls.size();
    for (size_t i = 0; i < o->children().size(); ++i) {
      const SceneObject* k = o->children()[i];
      Box cell;
      Marks marks;
      // On a map each child is one of many, and is read even if it is out of view.
      ReadCell(*o, i, cell, marks, false, true);
      if (cell.inside.empty()) continue;
      Simplify(cell);
      cell.isCell = true;
      cell.widest = 18;
      if (cell.control < 0 && cell.inside.size() > 1) cell.ground = Theme::kTile;
      marks.ShowOn(cell);
      const Vector2 at(k->localPosition());
      low = glm::min(low, at), high = glm::max(high, at);
      // Still in units of the scene. The range is known only after the last child, so the shares
      // are made below.
      cell.x = at.x, cell.y = at.y;
      map.inside.push_back(std::move(cell));
    }
    // At least 1, so that places in one line don't divide by 0.
    const Vector2 size = glm::max(high - low, Vector2(1));
    // Both become shares from 0 to 1. The scene counts upwards and the terminal downwards: of
    // heights 100 and 300, the latter becomes 0 and the former 1.
    for (Box& b : map.inside) b.x = (b.x - low.x) / size.x, b.y = (high.y - b.y) / size.y;
    for (size_t c = first; c < out_.controls.size(); ++c) out_.controls[c].isOnMap = true;
    if (!map.inside.empty()) own.inside.push_back(std::move(map));
  }

  static bool IsColumn(const SceneObject& o) {
    const SceneObject* last = nullptr;
    bool isColumn = false;
    for (const SceneObject* k : o.children()) {
      if (!k->active()) continue;
      // One step aside, or two at the same height, and it is no column.
      if (last && (k->localPosition().x != last->localPosition().x ||
                   k->localPosition().y == last->localPosition().y))
        return false;
      // A single child tells no direction; it is a column only if it is wider than half of the
      // whole.
      isColumn |= last || k->size().x > o.size().x / 2;
      last = k;
    }
    return isColumn;
  }
  void ReadTiles(SceneObject* o, Box& own, Marks& mine) {
    Box tiles;
    tiles.kind = Box::Kind::Tiles;
    for (size_t i = 0; i < o->children().size(); ++i) {
      Box cell;
      Marks marks;
      ReadCell(*o, i, cell, marks);
      if (cell.inside.empty()) {
        // An empty cell has no place in the tiles, but what it says goes to the object that holds
        // them.
        mine.Add(marks);
        continue;
      }
      cell.gap = 1;
      SetCellWidth(cell, *o->children()[i]);
      cell.isCell = true;
      // Before the test of its control: the cell is only a wrapper and gets one when a single
      // button in it takes its place.
      Simplify(cell);
      if (cell.control < 0) {
        if (cell.inside.size() > 1) cell.ground = Theme::kTile;
        // A control has shown its marks in MakeControl; the others do it here.
        marks.ShowOn(cell);
      }
      tiles.inside.push_back(std::move(cell));
    }
    if (tiles.inside.empty()) return;
    SetShape(tiles, *o);
    own.inside.push_back(std::move(tiles));
  }
  static void SetShape(Box& tiles, const SceneObject& o) {
    // What is only read stays a list.
    const bool isRead = std::ranges::none_of(tiles.inside, HasControl);
    if (isRead && o.Get<ColumnLayout>()) tiles.columns = 1;
    // A fixed number of columns goes first. ReadScrolled later turns this flag into one column if
    // the list scrolls.
    tiles.isColumn = !tiles.columns && (tiles.inside.size() == 1 || IsColumn(o));
    // Small signs stand side by side, and words that are no column.
    const bool areSigns = std::ranges::all_of(tiles.inside, [](const Box& b) {
      return std::ranges::all_of(b.text, [](const Span& s) { return WidthOf(s.text) <= 3; });
    });
    const bool arePlain = std::ranges::all_of(
        tiles.inside, [](const Box& b) { return b.inside.empty() && b.control < 0; });
    // Tiles stay if one of them holds parts or a control, or if they are words in a fixed column.
    if (!arePlain || (!areSigns && tiles.columns == 1)) return;
    tiles.kind = Box::Kind::Flow, tiles.gap = areSigns ? 1 : 2;
    for (Box& b : tiles.inside) b.widest = 0;  // each as wide as it needs
  }

  // What everybody has done in a battle: a line for each unit, six columns on a page.
  void ReadTable(SceneObject* o, Box& own) {
    constexpr size_t kColumns = Tarn::Constant::GameStatisticsColumnCount;
    const auto titles = o->GetInChildren<Tarn::GameStatisticsTableColumn>();
    // With six columns, page 1 begins at index 6.
    const size_t first = static_cast<size_t>(titles->currentPage()) * kColumns;
    Box table;
    table.kind = Box::Kind::Tiles;
    // One more for the names.
    table.columns = kColumns + 1;
    auto read = [&](SceneObject* part) {
      Box cell;
      // Marks have no place in the table and end here.
      Marks none;
      Read(part, cell, none);
      Simplify(cell);
      return cell;
    };
    // What is on other pages leaves its place empty.
    auto addRow = [&](const auto& cells, const auto& boxOf) {
      for (size_t i = first; i < first + kColumns; ++i)
        table.inside.push_back(i < cells.size() ? boxOf(*cells[i]) : Box());
    };
    // The corner above the names. Without it all titles would stand one column too far left.
    table.inside.emplace_back();
    addRow(o->GetAllInChildren<Tarn::GameStatisticsTableColumnItem>(),
           [&](auto& title) { return read(title.object()); });
    const auto units = o->GetAllInChildren<Tarn::GameStatisticsTableRowItem>();
    const auto list = o->GetInChildren<Tarn::QXDirectionalLockScrollRect>();
    // There can be more row objects than lines in the list, or fewer, so both set the limit.
    for (size_t i = 0; i < units.size() && i < static_cast<size_t>(list->count()); ++i) {
      Box unit = read(units[i]->object());
      const Span* name = FirstSpan(unit);
      // An empty box keeps the place of a missing name, as each line has to fill all columns.
      table.inside.push_back(name ? Box::Of(name->text, name->color, name->bold) : Box());
      addRow(list->Item(static_cast<int32_t>(i))->object()->GetAllInChildren<Text>(true),
             [](const Text& value) {
               Box cell;
               cell.kind = Box::Kind::Text;
               cell.text = SpansOf(value);
               return cell;
             });
    }
    own.inside.push_back(std::move(table));
    for (auto* k : titles->object()->children())  // to the other pages
      if (k->Get<Selectable>() && k->active()) own.inside.push_back(read(k));
  }

  void ReadHud(SceneObject* o) {
    // While this is set, ReadCell and ReadChildren make no things, slots or groups.
    isHud_ = true;
    for (auto* k : o->children()) {
      if (!k->active()) continue;
      // An object without children is the title. The others are groups, whose elements are shared
      // out one by one.
      if (k->children().empty()) {
        Marks none;
        Read(k, out_.title, none);
        continue;
      }
      for (auto* element : k->children()) {
        Box b;
        Marks marks;
        Read(element, b, marks);
        // In a line of its own nothing needs the look of a cell.
        ForAll(b, [](Box& part) { part.isCell = false; });
        // MakeControl keeps isCounter when it clears the marks, so a counter that can be pressed
        // still goes to the bar.
        for (Box& one : b.inside)
          (marks.isCounter ? out_.bar : out_.menu).push_back(std::move(one));
      }
    }
    isHud_ = false;
  }

  void ReadLayer(SceneObject* o, uint32_t roles, Box own) {
    Layer layer;
    layer.object = o;
    layer.box = std::move(own);
    // Asked before the children are read, as afterwards the first box could be one of theirs.
    const bool hasOwnText = !layer.box.inside.empty() && !layer.box.inside.front().text.empty();
    // Noted before the children too, since layers inside this one are added while they are read.
    // With two layers so far, an inner one goes to 2, and this one then takes 2 and moves it to 3.
    const auto place = std::ssize(out_.layers);
    Marks none;
    ReadChildren(o, layer.box, none);
    // Repeats go first, then the title and last the footer, each taken out of what the step before
    // has left.
    DropRepeated(layer.box);
    layer.title = TakeTitle(layer.box, hasOwnText);
    if (layer.box.inside.empty() && layer.title.empty()) return;
    layer.box.isDialog = true;
    // Rewards on their way are only looked at: their boxes lose control and ground, so the layer
    // counts as a message.
    if (roles & kGains) ForAll(layer.box, [](Box& b) { b.control = -1, b.ground = 0; });
    layer.footer = TakeFooter(layer.box);
    layer.footer.isDialog = true;
    // One that has nothing but buttons completes what lies behind it.
    const auto popup = o->Get<Tarn::PopupUI>();
    // It has to have no background of its own, no title and no other content. Its buttons then
    // join the footer of the last layer, or the menu if there is none.
    if (popup && !popup->isUseDefaultBackground() && layer.title.empty() &&
        layer.box.inside.empty()) {
      auto& buttons = out_.layers.empty() ? out_.menu : out_.layers.back().footer.inside;
      std::ranges::move(layer.footer.inside, std::back_inserter(buttons));
      return;
    }
    out_.layers.insert(out_.layers.begin() + place, std::move(layer));  // behind those in it
  }

  ScreenContent out_;
  // Lives as long as the reader, so the object is compared and never looked up again.
  Ref<SceneObject> pointedAt_;
  Things things_;
  Covers covers_;
  std::vector<size_t> coveredFrom_;  // by what was read after each control
  float width_;
  // Around what is being read.
  int scrolls_ = 0;
  // Empty while no list around it goes on.
  const SceneObject* view_ = nullptr;  // of the list
  SceneObject* surface_ = nullptr;     // a button that holds nothing
  bool isHud_ = false, isSlot_ = false;
};

}  // namespace

bool IsHeld(const SceneObject& o) {
  // The first trigger decides, even if a second one follows. A bound "LongDown" or an entry of any
  // kind is enough.
  for (auto* c : o.components())
    if (auto* t = dynamic_cast<EventTrigger*>(c))
      return t->BoundCount("LongDown") > 0 || !t->entries.empty();
  return false;
}

ScreenContent ReadScreen(int width) { return Reader(width).Run(); }

}  // namespace App
