#include "app/screen/ScreenReader.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <map>
#include <set>
#include <span>

#include "app/screen/Covers.h"
#include "app/screen/Roles.h"
#include "app/screen/Symbols.h"
#include "app/screen/Things.h"
#include "app/screen/Tidy.h"
#include "battle/scene/GameStatisticsTable.h"
#include "data/Texts.h"
#include "data/types/Constant.h"
#include "engine/Canvas.h"
#include "engine/Caption.h"
#include "engine/EventTrigger.h"
#include "engine/InputField.h"
#include "engine/Layout.h"
#include "engine/ScrollView.h"
#include "engine/Selectable.h"
#include "engine/Text.h"
#include "engine/TextRuns.h"
#include "framework/StringFormat.h"
#include "heroes/EvoStarItem.h"
#include "platform/WebView.h"
#include "quests/UITutorialEventItemManager.h"
#include "quests/UITutorialEventManager.h"
#include "ui/Offer.h"
#include "ui/PlayerDataCallbackLinker.h"
#include "ui/PopupUI.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/TimeTextLinker.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;
namespace Datatable = Tarn::Datatable;

Control::Use UseOf(const SceneObject& o) {
  using enum Control::Use;
  static const std::map<std::string_view, Control::Use> kTags{
      {"Expected", Expected}, {"Loses", Loses}, {"Pays", Pays}, {"PaysAgain", PaysAgain}};
  const auto tag = kTags.find(o.tag());
  return tag == kTags.end() ? Plain : tag->second;
}
// What belongs to a thing without being one itself.
struct Marks {
  Tint quality = 0;
  bool isChosen = false, isGray = false, isCounter = false;
  bool isBlank = false;  // only the object itself
  std::set<State> states = {};
  std::vector<Span> signs = {};  // buffs
  Control::Use use = {};

  void Add(const Marks& o) {
    signs.insert(signs.end(), o.signs.begin(), o.signs.end());
    states.insert(o.states.begin(), o.states.end());
    if (!quality) quality = o.quality;
    use = std::max(use, o.use);
    isChosen |= o.isChosen, isGray |= o.isGray, isCounter |= o.isCounter;
  }
  // An object that is shown and holds nothing is a mark on what it lies on; its name says which.
  void AddNamed(std::string_view name) {
    auto says = [&](auto... words) { return ((name.find(words) != name.npos) || ...); };
    if (says("Noti", "Badge", "New"))
      states.insert(State::News);
    else if (says("Lock") && !says("Unlock", "UnLock"))
      states.insert(State::Locked);
    else if (says("SoldOut"))
      states.insert(State::SoldOut);
    else if (says("Disable", "disable"))
      isGray = true;
    else if (says("SelectObject", "SelectedObject", "SelectImage", "SelectedFrame", "skillOn"))
      isChosen = true;
    else if (says("NowObject", "Today"))
      states.insert(State::Now);
    else if (says("Clear", "clear", "Complete", "Received", "AlreadyReceive", "UsedObj") &&
             !says("Not"))
      states.insert(State::Done);
  }
};

Tint TintOf(Color c) {
  auto part = [](float f) { return static_cast<Tint>(std::lround(std::clamp(f, 0.f, 1.f) * 255)); };
  return part(c.r) << 16 | part(c.g) << 8 | part(c.b);
}
// Colours that were chosen for a light ground can't be read on a dark one.
Tint ReadableTint(Color c) {
  if (c.r > 0.97f && c.g > 0.97f && c.b > 0.97f) return Theme::kText;
  const float light = 0.3f * c.r + 0.6f * c.g + 0.1f * c.b;
  return light > 0.45f ? TintOf(c) : Mix(TintOf(c), 0xffffff, 0.5f - light * 0.6f);
}

// What a press on a button with a price does: "Buy for ✦ 30", or only "≡ 1,000".
std::string OfferOn(const SceneObject& o, const Box& button, std::string name) {
  std::string price;
  bool isNamed = false;
  ForAll<const Box>(button, [&](const Box& b) {
    for (const Span& s : b.text)
      if (s.text == name)
        isNamed = true;
      else
        price += (price.empty() || &s != &b.text.front() ? "" : " ") + s.text;
  });
  if (name.ends_with(':')) return name.substr(0, name.size() - 1);  // what one gets follows
  const std::string offer = Tarn::OfferOf(o);
  if (const std::string given = Tarn::PriceOf(o); !given.empty()) price = given;
  if (!isNamed) return offer.empty() ? price : offer + " " + price;
  if (!offer.empty()) name = offer;
  return price.empty() ? name : ZU::Util::StringFormat(Tarn::Translate("{0} for {1}"), name, price);
}

// Numbers that have a small picture beside them on a phone.
std::string UnitOf(std::string_view name, const std::string& text) {
  const bool isNumber = !text.empty() && text.find_first_not_of("0123456789") == text.npos;
  if (isNumber && name == "m_LevelText")
    return Datatable::GetUIText(Tarn::UITextEnum::COMMON_LEVEL_NOSIZE, text);
  if (isNumber && name == "m_RankValueText") return "▲" + text;
  return text;
}

std::vector<Span> SpansOf(const Text& text) {
  std::vector<Span> spans;
  const Tint own = ReadableTint(text.color());
  for (auto& run : RunsOf(UnitOf(text.object()->name(), text.text())))
    spans.push_back({run.text, run.color ? ReadableTint(*run.color) : own});
  // Blank texts are none.
  const bool isBlank = std::ranges::all_of(
      spans, [](auto& s) { return s.text.find_first_not_of(" \n") == s.text.npos; });
  return isBlank ? std::vector<Span>() : spans;
}

class Reader {
 public:
  explicit Reader(int width) : width_(static_cast<float>(width)) {
    const auto tutorials = Tarn::UITutorialEventManager::instance();
    if (const auto button = tutorials ? tutorials->items()->focusedButton() : nullptr)
      pointedAt_ = button->object();
  }

  ScreenContent Run() {
    Marks none;
    for (auto* root : Roots())
      if (root->ActiveInScene() && root->placement().isRect) Read(root, out_.page, none);
    for (Layer& l : out_.layers) {
      const bool isMessage = !HasControl(l.box) && !HasControl(l.footer);
      l.kind = isMessage ? Layer::Kind::Message : Layer::Kind::Popup;
      l.isModal = covers_.TakeLayer(*l.object, isMessage);
    }
    for (size_t i = 0; i < out_.controls.size(); ++i)
      covers_.Find(out_.controls[i], coveredFrom_[i]);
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
    out_.pointedAt = static_cast<int>(found - out_.controls.begin());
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
    page.box.isDialog = page.isModal = true;
  }

  void Read(SceneObject* o, Box& to, Marks& marks) {
    if (!o->active()) return;
    uint32_t roles = 0;
    for (auto* c : o->components()) {
      if (!c->ActiveAndEnabled()) continue;
      roles |= RolesOf(c);
      if (RolesOf(c) & kGroup && static_cast<CanvasGroup*>(c)->alpha() <= 0)
        return covers_.AddAll(*o);
    }
    if (roles & kNothing) return;
    if (roles & kBattleText) return out_.battleTexts.push_back(o);
    const auto page = things_.SetPage(roles & kPage ? o : things_.page());
    ReadPart(o, roles, to, marks);
    things_.SetPage(page);
  }
  void ReadPart(SceneObject* o, uint32_t roles, Box& to, Marks& marks) {
    if (roles & kHud) return ReadHud(o);
    Box own;
    Marks mine;
    mine.use = UseOf(*o);
    Selectable* selectable = ReadComponents(o, own, mine);
    if (roles & (kPopup | kMessage)) return ReadLayer(o, roles, std::move(own));
    if (roles & kCounter) mine.isCounter = true;
    const auto outer = view_;
    if (roles & kScroll) {
      ++scrolls_;
      if (const auto list = o->Get<Tarn::QXScrollRect>(); list && GoesOn(*list))
        view_ = list->viewport().get();
    }
    ReadInside(o, roles, selectable, own, mine);
    if (roles & kCanvas && o->Get<Canvas>()->inWorld()) return void(out_.battlePlaces = own);
    if (roles & kHeading && !(roles & kText) && !own.inside.empty())
      own.inside.insert(own.inside.begin(),
                        Box::Of(o->Get<Tarn::UIHeading>()->Get(), Theme::kWeak));
    if (roles & kScroll) {
      --scrolls_;
      view_ = outer;
      MakeList(o, own);
    }
    // Also where it holds a plain picture.
    if (own.inside.empty() && o->children().empty() && !selectable && !mine.isBlank &&
        (o->components().empty() || roles & kPicture))
      mine.AddNamed(o->name());
    if (own.inside.empty() && isSlot_ && selectable && selectable->CanBeUsed()) surface_ = o;
    if (!own.inside.empty()) {
      const bool isHeld = roles & kTrigger && !selectable && IsHeld(*o);
      if (isHeld || (selectable && selectable->CanBeUsed()))
        MakeControl(o, roles, isHeld, own, mine);
      else if (selectable)  // what is chosen often can't be pressed again
        Recolor(own, std::exchange(mine.isChosen, false) ? Theme::kFocus : Theme::kWeak);
      else if (mine.isGray && roles & kGray)
        Recolor(own, Theme::kWeak);
      DropRepeated(own);
      own.isTab = roles & kTab;
      Simplify(own);
      to.inside.push_back(std::move(own));
    }
    if (selectable) mine.use = {};  // that is its own, also while it can't be used
    marks.Add(mine);
  }

  // What the object shows itself; tells what can be done with it.
  Selectable* ReadComponents(SceneObject* o, Box& own, Marks& mine) {
    Selectable* selectable = nullptr;
    for (auto* c : o->components()) {
      if (!c->ActiveAndEnabled()) continue;
      const uint32_t r = RolesOf(c);
      if (r & (kText | kPicture)) ReadGraphic(static_cast<Graphic*>(c), r, own, mine);
      if (r & kSelectable && DoesAnything(*c)) selectable = static_cast<Selectable*>(c);
      if (r & kGauge)
        if (const float share = static_cast<Tarn::QXGauge*>(c)->fillAmount();
            share >= 0 && !(share >= 1 && o->parent()->Get<Tarn::TimeTextLinker>()))  // none runs
          own.inside.push_back(BarOf(share, ColorOfGauge(o->name())));
      if (r & kCounter) ReadCounter(c, own);
      if (r & kStars) ReadStars(o, own);
      if (r & kGray) mine.isGray |= static_cast<Tarn::QXGrayScaleGroup*>(c)->active();
    }
    return selectable;
  }

  void ReadInside(SceneObject* o, uint32_t roles, Selectable* selectable, Box& own, Marks& mine) {
    if (roles & kField) return ReadField(static_cast<InputField*>(selectable), own);
    if (roles & kSlider)
      return own.inside.push_back(
          BarOf(static_cast<Slider*>(selectable)->normalizedValue(), Theme::kFocus));
    if (roles & kCheckBox) {
      const auto check = o->Child("m_IconCheck");
      return own.inside.push_back(CheckBox(check && check->active()));
    }
    if (roles & (kGauge | kStars)) return;
    if (roles & kToggle) own.inside.push_back(CheckBox(static_cast<Toggle*>(selectable)->on()));
    if (roles & kBattle) own.inside.emplace_back().kind = Box::Kind::Field;
    if (roles & kTable) return ReadTable(o, own);
    roles& kTiles ? ReadTiles(o, own, mine) : ReadChildren(o, own, mine);
  }

  int AddControl(Control control) {
    control.thing = things_.Here();
    out_.controls.push_back(std::move(control));
    coveredFrom_.push_back(covers_.count());
    return static_cast<int>(out_.controls.size()) - 1;
  }
  void MakeControl(SceneObject* o, uint32_t roles, bool isHeld, Box& own, Marks& mine) {
    Control control{o, roles & kField    ? Control::Kind::Field
                       : roles & kSlider ? Control::Kind::Slider
                       : isHeld          ? Control::Kind::Hold
                                         : Control::Kind::Button};
    control.sort = roles & kTab ? Control::Sort::Tab : things_.sort();
    std::ranges::stable_partition(own.inside, IsCheckBox);  // in front of what it stands for
    control.label = NameOf(own);
    control.use = mine.use;
    if (control.use >= Control::Use::Pays) control.offer = OfferOn(*o, own, control.label);
    control.isHeld = IsHeld(*o);
    if (!control.isHeld)
      ForAll<const Box>(own, [&](const Box& b) {
        if (!b.name.empty() && b.name != b.text.front().text)
          control.signs += b.text.front().text + " " + b.name + "   ";
      });
    own.control = AddControl(std::move(control));
    own.gap = 1;
    own.isCell = true;
    if (!isHeld) own.ground = roles & kTab ? Theme::kTile : Theme::kButton;
    // What only tells about itself has no colour for being chosen: its row has.
    Apply(std::exchange(mine, {.isChosen = isHeld && mine.isChosen, .isCounter = mine.isCounter}),
          own);
  }
  static bool GoesOn(const ScrollView& view) {
    if (!view.content()) return false;
    const Vector2 more = view.content()->size() - view.viewport()->size();
    return (view.vertical() ? more.y : more.x) > 1;
  }
  void MakeList(SceneObject* o, Box& own) {
    if (own.inside.empty() || own.inside.front().kind == Box::Kind::Map) return;
    if (!GoesOn(*o->Get<ScrollView>())) return;
    own.control = AddControl({o, Control::Kind::List});
    ForAll(own, [](Box& b) {
      if (std::exchange(b.isColumn, false)) b.columns = 1;
    });
  }

  static bool DoesAnything(const Component& selectable) {
    const auto* button = dynamic_cast<const Button*>(&selectable);
    return !button || button->clicked.HasListeners() || button->object()->Get<EventTrigger>();
  }

  void ReadGraphic(Graphic* g, uint32_t roles, Box& own, Marks& mine) {
    if (g->touch()) covers_.Add(*g->object());
    if (roles & kText) {
      Box b;
      b.kind = Box::Kind::Text;
      b.text = SpansOf(*static_cast<Text*>(g));
      const std::string& name = g->object()->name();
      b.isTitle = name.find("Title") != name.npos || name == "title";
      b.isName = name.find("Name") != name.npos && name.find("Text") != name.npos;
      if (const auto heading = g->object()->Get<Tarn::UIHeading>(); heading && !b.text.empty()) {
        const bool isList = b.text.front().text.find('\n') != std::string::npos;
        b.text.insert(b.text.begin(), {heading->Get() + (isList ? "\n" : " "), Theme::kWeak});
      }
      if (!b.text.empty()) own.inside.push_back(std::move(b));
      return;
    }
    std::string picture = g->picture();
    if (auto* image = dynamic_cast<Image*>(g))
      if (auto& sprite = image->overrideSprite() ? image->overrideSprite() : image->sprite())
        picture = sprite->name();
    // A cover that gives way: how long something still takes.
    if (auto* image = dynamic_cast<Image*>(g); image && image->type() == ImageType::Filled)
      if (const float share = image->fillAmount(); share > 0 && share < 1)
        own.inside.push_back(BarOf(share, Theme::kFocus));
    const std::string& name = g->object()->name();
    const std::string caption = CaptionOf(*g);
    if ((picture.empty() && caption.empty()) || IsBackground(name)) return;
    if (g->material()) mine.isGray = true;
    if (picture.starts_with("Buff_")) return mine.signs.push_back({"▲", 0x7ddf8a});
    // One arrow, turned: a place in a ranking has changed.
    if (picture.starts_with("IconSign_Arrow"))
      return own.inside.push_back(
          Box::Of(g->object()->localAngles().z < 180 ? "▲" : "▼", ReadableTint(g->color())));
    const Symbol s = SymbolOf(picture, caption);
    using enum Symbol::Kind;
    if (s.kind == Symbol::Kind::Text || !s.text.empty()) {
      own.inside.push_back(Box::Of(s.text, s.kind == Quality ? Theme::kText : s.color));
      own.inside.back().isPicture = s.kind != Quality;  // "Bram's core" doesn't tell its rank "B"
      own.inside.back().name = s.name;
    }
    if (s.kind == Blank) mine.isBlank = true;
    if (s.kind == Quality) mine.quality = s.color;
    if (s.kind == Mark) mine.states.insert(s.state);
  }
  static bool IsBackground(std::string_view name) {
    const size_t ground = name.find("BG");
    return name.find("ackground") != name.npos ||
           (ground != name.npos && !name.substr(ground).starts_with("BGM"));
  }
  // Of one's own life, that of a boss, and all others.
  static Tint ColorOfGauge(std::string_view name) {
    if (name.starts_with("hp")) return 0x6fcf7a;
    return name.find("HP") != name.npos ? 0xe06c6c : 0x6fb3ff;
  }
  static Box BarOf(float share, Tint color) {
    Box bar;
    bar.kind = Box::Kind::Bar;
    bar.share = share, bar.color = color;
    return bar;
  }
  // What the player owns of something has its sign in front.
  static void ReadCounter(Component* c, Box& own) {
    auto* counter = dynamic_cast<Tarn::PlayerDataCallbackLinker*>(c);
    if (!counter) return;
    using enum Tarn::PlayerDataFieldType;
    static const std::map<Tarn::PlayerDataFieldType, std::string_view> kIcons{
        {Ether, "Icon_Ether"},
        {DarkEther, "Icon_DarkEther"},
        {Ethereum, "Icon_Ethereum"},
        {Gold, "Icon_Gold"},
        {Cash, "Icon_Cash"},
        {CashRed, "Icon_CashRed"},
        {Energy, "Icon_Energy"},
        {Lumber, "Icon_Lumber"},
        {Cubic, "Icon_Cubic"},
        {GuildDarkEther, "Icon_DarkEther"},
        {GuildLumber, "Icon_Lumber"},
        {GuildCubic, "Icon_Cubic"},
        {GuildPoint, "Icon_GuildPoint"},
        {GuildCoin, "Icon_GuildCoin"},
        {ArenaCurrency, "Icon_ArenaCurrency"},
        {DungeonToken, "Icon_DungeonToken"},
        {EquipmentDungeonToken, "Icon_DungeonToken"},
        {EtherDungeonToken, "Icon_DungeonToken"},
        {GoldDungeonToken, "Icon_DungeonToken"},
        {DailyDungeonToken, "Icon_DailyDungeonToken"}};
    if (auto icon = kIcons.find(counter->dataFieldType()); icon != kIcons.end()) {
      const Symbol s = SymbolOf(icon->second);
      own.gap = 1;
      own.inside.push_back(Box::Of(s.text, s.color));
      own.inside.back().name = s.name;
    }
  }

  static void ReadStars(SceneObject* o, Box& own) {
    int stars = 0;
    for (auto& image : o->GetAllInChildren<Image>())
      if (image->ActiveAndEnabled())
        stars += image->object()->name().starts_with("m_Large") ? 5 : 1;
    std::string text;
    for (int i = 0; i < std::min(stars, 5); ++i) text += "★";
    if (stars > 5) text = "★" + std::to_string(stars);
    if (stars) own.inside.push_back(Box::Of(text, 0xf2c14e));
  }
  static void ReadField(InputField* field, Box& own) {
    own.inside.clear();
    const bool isEdited = field->focused();
    std::string text = isEdited ? field->keyboard()->text + "▏" : field->text();
    constexpr int kFieldWidth = 16;
    text.resize(text.size() + static_cast<size_t>(std::max(kFieldWidth - WidthOf(text), 0)), ' ');
    own.inside.push_back(Box::Of(text, isEdited ? Theme::kFocus : Theme::kText));
    // Soon it takes no more.
    const int limit = field->characterLimit();
    if (const int used = isEdited ? Engine::Utf16Length(field->keyboard()->text) : 0;
        limit > 0 && used * 4 >= limit * 3)
      own.inside.push_back(
          Box::Of(std::to_string(used) + " / " + std::to_string(limit), Theme::kWeak));
  }

  // A button that holds nothing lies over its cell, and presses that. Where there is nothing at all
  // it is an empty place.
  void MakeSurface(Box& cell, bool isSlot) {
    if (!surface_ || (cell.inside.empty() && (!isSlot || things_.sort() == Control::Sort::Button)))
      return;
    if (cell.inside.empty()) cell.inside.push_back(Box::Of("–", Theme::kWeak));
    Box own;
    own.inside = std::exchange(cell.inside, {});
    Marks marks;
    marks.use = UseOf(*surface_);
    MakeControl(std::exchange(surface_, nullptr), 0, false, own, marks);
    cell.inside.push_back(std::move(own));
  }

  // Of the rows of a list as many as it is high, wherever it stands, and the one with what the
  // tutorial points at.
  bool IsInView(const SceneObject& row) const {
    if (!view_ || (pointedAt_ && pointedAt_->IsChildOf(&row))) return true;
    const auto isInside = [](const Rect& inner, const Rect& outer) {
      const float y = inner.center().y + outer.height / 1000;
      return y >= outer.y && y < outer.top();
    };
    const Rect view = view_->worldRect(), place = row.worldRect();
    return view.height <= 0 || isInside(place, view) || isInside(view, place);
  }
  void ReadCell(SceneObject& parent, size_t i, Box& cell, Marks& marks, bool isSlot = false,
                bool isOnMap = false) {
    SceneObject* o = parent.children()[i];
    if (!o->active()) return;
    const bool isOneOfMany = !isHud_ && (isOnMap || IsOneOfMany(parent, i));
    const bool isThing = isOneOfMany && things_.BeginThing(parent, i);
    const size_t first = out_.controls.size();
    isSlot |= isOneOfMany;
    const bool wasSlot = std::exchange(isSlot_, isSlot_ || isSlot);
    SceneObject* const outer = std::exchange(surface_, nullptr);
    if (!isThing || isOnMap || IsInView(*o)) Read(o, cell, marks);
    if (cell.inside.empty() && marks.isGray) surface_ = nullptr;  // a place that nobody knows yet
    MakeSurface(cell, isSlot);
    if (!surface_) surface_ = outer;
    isSlot_ = wasSlot;
    for (Box& b : cell.inside) b.isOneOfMany |= isOneOfMany;
    if (isThing) things_.EndThing(cell, std::span(out_.controls).subspan(first));
  }

  void ReadChildren(SceneObject* o, Box& own, Marks& mine) {
    if (scrolls_ > 0 && IsMap(*o)) return ReadMap(o, own);
    // "Slot[0]", "Slot[1]" ..., or several copies of a template, are cells of one kind.
    std::string_view group, signs;
    auto isSign = [](const Box& b) {
      return b.kind == Box::Kind::Text && b.isPicture && b.control < 0 && b.text.size() == 1 &&
             WidthOf(b.text.front().text) == 1;
    };
    for (size_t i = 0; i < o->children().size(); ++i) {
      SceneObject* k = o->children()[i];
      std::string_view name = k->name();
      const bool isCopy = std::ranges::any_of(o->children(), [&](const SceneObject* other) {
        return other != k && other->active() && other->name() == name;
      });
      const bool isOneOfMany = !isHud_ && (isCopy || name.ends_with(']'));
      name = KindOf(*k, false);
      Box cell;
      Marks marks;
      ReadCell(*o, i, cell, marks, isOneOfMany && !IsBackground(name));
      Box none;
      Box& b = cell.inside.empty() ? none : cell.inside.front();
      const bool isCell = isOneOfMany && (b.inside.size() > 1 || b.kind == Box::Kind::Tiles);
      if (!isCell) {
        mine.Add(marks);
        if (cell.inside.empty()) continue;
        group = {};
        // Stars and the like are one sign.
        const bool isNext = isOneOfMany && isSign(b) && signs == name;
        signs = isOneOfMany && isSign(b) ? name : std::string_view();
        if (isNext) {
          own.inside.back().text.push_back(std::move(b.text.front()));
          continue;
        }
      } else if (group != name) {
        group = name;
        own.inside.emplace_back().kind = Box::Kind::Tiles;
      }
      // Rows of cells that can be pressed are one list.
      if (isCell && b.kind == Box::Kind::Tiles &&
          std::ranges::all_of(b.inside, [](auto& c) { return c.control >= 0; })) {
        std::ranges::move(b.inside, std::back_inserter(own.inside.back().inside));
        continue;
      }
      if (isCell) SetCellWidth(b, *k), Apply(marks, b);
      (isCell ? own.inside.back() : own).inside.push_back(std::move(b));
    }
  }
  // As wide on the terminal as it is on the canvas.
  void SetCellWidth(Box& cell, const SceneObject& o) const {
    constexpr float kCanvasWidth = 1280;
    cell.widest = std::max(14, static_cast<int>(o.size().x / kCanvasWidth * width_));
  }

  // Things that lie on what can be moved, each at a place of its own; more than a row of them.
  static bool IsMap(const SceneObject& o) {
    int places = 0;
    bool isRow = true;
    Vector3 last(0);
    for (auto* k : o.children()) {
      if (!k->active() || k->size().x >= o.size().x / 2) continue;
      if (places && k->localPosition() == last) return false;
      isRow &= !places || k->localPosition().y == last.y;
      last = k->localPosition();
      ++places;
    }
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
      ReadCell(*o, i, cell, marks, false, true);
      if (cell.inside.empty()) continue;
      Simplify(cell);
      cell.isCell = true;
      cell.widest = 18;
      if (cell.control < 0 && cell.inside.size() > 1) cell.ground = Theme::kTile;
      Apply(marks, cell);
      const Vector2 at(k->localPosition());
      low = glm::min(low, at), high = glm::max(high, at);
      cell.x = at.x, cell.y = at.y;
      map.inside.push_back(std::move(cell));
    }
    const Vector2 size = glm::max(high - low, Vector2(1));
    for (Box& b : map.inside) b.x = (b.x - low.x) / size.x, b.y = (high.y - b.y) / size.y;
    for (size_t c = first; c < out_.controls.size(); ++c) out_.controls[c].isOnMap = true;
    if (!map.inside.empty()) own.inside.push_back(std::move(map));
  }

  static bool IsColumn(const SceneObject& o) {
    const SceneObject* last = nullptr;
    bool isColumn = false;
    for (const SceneObject* k : o.children()) {
      if (!k->active()) continue;
      if (last && (k->localPosition().x != last->localPosition().x ||
                   k->localPosition().y == last->localPosition().y))
        return false;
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
        mine.Add(marks);
        continue;
      }
      cell.gap = 1;
      SetCellWidth(cell, *o->children()[i]);
      cell.isCell = true;
      Simplify(cell);
      if (cell.control < 0) {
        if (cell.inside.size() > 1) cell.ground = Theme::kTile;
        Apply(marks, cell);
      }
      tiles.inside.push_back(std::move(cell));
    }
    if (o->name().starts_with("debuff"))
      for (Span& s : mine.signs) s = {"▼", 0xff7b6b};
    // What is only read stays a list.
    const bool isRead = std::ranges::none_of(tiles.inside, [](auto& b) { return HasControl(b); });
    if (isRead && o->Get<ColumnLayout>()) tiles.columns = 1;
    tiles.isColumn = !tiles.columns && (tiles.inside.size() == 1 || IsColumn(*o));
    // Small signs stand side by side, and words that are no column.
    const bool areSigns = std::ranges::all_of(tiles.inside, [](auto& b) {
      return std::ranges::all_of(b.text, [](auto& s) { return WidthOf(s.text) <= 3; });
    });
    if ((areSigns || tiles.columns != 1) && std::ranges::all_of(tiles.inside, [](auto& b) {
          return b.inside.empty() && b.control < 0;
        })) {
      tiles.kind = Box::Kind::Flow, tiles.gap = areSigns ? 1 : 2;
      for (Box& b : tiles.inside) b.widest = 0;  // each as wide as it needs
    }
    if (!tiles.inside.empty()) own.inside.push_back(std::move(tiles));
  }

  // What everybody has done in a battle: a line for each unit, six columns on a page.
  void ReadTable(SceneObject* o, Box& own) {
    constexpr size_t kColumns = Tarn::Constant::GameStatisticsColumnCount;
    const auto titles = o->GetInChildren<Tarn::GameStatisticsTableColumn>();
    const size_t first = static_cast<size_t>(titles->currentPage()) * kColumns;
    Box table;
    table.kind = Box::Kind::Tiles;
    table.columns = kColumns + 1;
    auto read = [&](SceneObject* part) {
      Box cell;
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
    table.inside.emplace_back();
    addRow(o->GetAllInChildren<Tarn::GameStatisticsTableColumnItem>(),
           [&](auto& title) { return read(title.object()); });
    const auto units = o->GetAllInChildren<Tarn::GameStatisticsTableRowItem>();
    const auto list = o->GetInChildren<Tarn::QXDirectionalLockScrollRect>();
    for (size_t i = 0; i < units.size() && i < static_cast<size_t>(list->count()); ++i) {
      Box unit = read(units[i]->object());
      const Span* name = FirstSpan(unit);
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

  static void Apply(const Marks& marks, Box& box) {
    if (marks.isGray || marks.states.contains(State::Locked)) Recolor(box, Theme::kWeak);
    if (marks.quality && !marks.isGray)
      if (Span* first = FirstSpan(box)) first->color = marks.quality, first->bold = true;
    if (marks.isChosen && box.ground) box.ground = Theme::kChosen;
    for (const State state : marks.states)
      box.corner.push_back({SignOf(state).sign, SignOf(state).color});
    box.corner.insert(box.corner.end(), marks.signs.begin(), marks.signs.end());
  }

  void ReadHud(SceneObject* o) {
    isHud_ = true;
    for (auto* k : o->children()) {
      if (!k->active()) continue;
      if (k->children().empty()) {
        Marks none;
        Read(k, out_.title, none);
        continue;
      }
      for (auto* element : k->children()) {
        Box b;
        Marks marks;
        Read(element, b, marks);
        ForAll(b, [](Box& part) { part.isCell = false; });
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
    const bool hasOwnText = !layer.box.inside.empty() && !layer.box.inside.front().text.empty();
    const auto place = std::ssize(out_.layers);
    Marks none;
    ReadChildren(o, layer.box, none);
    DropRepeated(layer.box);
    layer.title = TakeTitle(layer.box, hasOwnText);
    if (layer.box.inside.empty() && layer.title.empty()) return;
    layer.box.isDialog = true;
    if (roles & kGains) ForAll(layer.box, [](Box& b) { b.control = -1, b.ground = 0; });
    layer.footer = TakeFooter(layer.box);
    layer.footer.isDialog = true;
    // One that has nothing but buttons completes what lies behind it.
    const auto popup = o->Get<Tarn::PopupUI>();
    if (popup && !popup->isUseDefaultBackground() && layer.title.empty() &&
        layer.box.inside.empty()) {
      auto& buttons = out_.layers.empty() ? out_.menu : out_.layers.back().footer.inside;
      std::ranges::move(layer.footer.inside, std::back_inserter(buttons));
      return;
    }
    out_.layers.insert(out_.layers.begin() + place, std::move(layer));  // behind those in it
  }
  ScreenContent out_;
  Ref<SceneObject> pointedAt_;
  Things things_;
  Covers covers_;
  std::vector<size_t> coveredFrom_;  // by what was read after each control
  float width_;
  // Around what is being read.
  int scrolls_ = 0;
  const SceneObject* view_ = nullptr;  // of the list
  SceneObject* surface_ = nullptr;     // a button that holds nothing
  bool isHud_ = false, isSlot_ = false;
};

}  // namespace

bool IsHeld(const SceneObject& o) {
  for (auto* c : o.components())
    if (auto* t = dynamic_cast<EventTrigger*>(c))
      return t->BoundCount("LongDown") > 0 || !t->entries.empty();
  return false;
}

ScreenContent ReadScreen(int width) { return Reader(width).Run(); }

}  // namespace App
