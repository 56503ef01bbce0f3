/*
 * Turns the scene into a picture of text cells, together with the list of controls that can be
 * used on it. DrawScreen makes a Composer for one picture, while ViewState outlives it and carries
 * the scroll, the choice, the keys, the places of windows and the last messages into the next one.
 * The bars are drawn first and tell what room is left, then come the page, the popups from back to
 * front, the marks on the controls, and the messages on top. Painting a box is also what gives its
 * controls their areas, so whatever asks for areas has to run after it. If a list was made to fit
 * on the way, the scene is read and drawn a second time.
 */
#include "app/screen/ScreenView.h"

#include <algorithm>
#include <optional>

#include "app/screen/BattleField.h"
#include "app/screen/FreePlace.h"
#include "app/screen/Symbols.h"
#include "battle/BattleServices.h"
#include "engine/ScrollView.h"
#include "engine/Time.h"
#include "shell/SceneLoadingHandler.h"
#include "ui/SystemPopup.h"

namespace App {
namespace {

// Good for one picture only: Run moves the parts of content_ and finally view_ itself out of the
// object.
class Composer {
 public:
  // Members are set up in the order of their declaration, so content_ is already read when mayFit_
  // asks for pointedAt. Keep content_ declared first.
  Composer(int width, int height, ViewState& state, bool mayFit = true)
      : content_(ReadScreen(width)),
        state_(state),
        view_{Picture(width, height, {Theme::kText, Theme::kGround}), {}},
        mayFit_(mayFit && content_.pointedAt < 0) {}  // or a list would drop what is pointed at

  ScreenView Run() {
    if (content_.pointedAt >= 0) UncoverPointedAt();
    const Area page = DrawHud();
    std::vector<Layer*> popups, messages;
    for (Layer& l : content_.layers) {
      ArrangeLayer(l);
      (l.kind == Layer::Kind::Popup ? popups : messages).push_back(&l);
    }
    // Needs the sizes from ArrangeLayer, and has to come before anything is drawn or the room for
    // lists is reckoned.
    for (size_t i = 1; i < popups.size(); ++i) PlaceBoth(*popups[i - 1], *popups[i]);
    if (!popups.empty()) {
      // What stays open in front, such as an automatic search, leaves room for what one reads.
      const Layer& last = *popups.back();
      const bool isAside = popups.size() > 1 && !last.isModal;
      const Layer& front = isAside ? *popups[popups.size() - 2] : last;
      const bool isBelow = isAside && !FitSideBySide(front, last);
      // With 40 lines and a last popup of 10 that doesn't fit beside the one behind it, the lists
      // of that one have to do with 30 lines, less its frame and footer.
      const int height = view_.picture.height() - (isBelow ? last.place.height : 0);
      FitLists(front.box, front.place.width - 4, height - 2 - FooterHeight(front));
    }
    DrawPage(page, popups.empty());
    // The picture so far shows the list as it was before, so it is dropped and the scene read
    // again. Passing false makes FitLists return at once, so there is no third run.
    if (hasFitted_)
      return Composer(view_.picture.width(), view_.picture.height(), state_, false).Run();
    // Taken out only after the return above, or the second Composer would find no places. What
    // PlaceFreely doesn't enter again in this picture is forgotten.
    places_ = std::exchange(state_.places, {});
    DrawPopups(popups, page);
    // Comes after the popups, since drawing them settles which controls are covered and whether
    // the front is a popup.
    FinishControls();
    // Messages take no keys and cover none for good.
    for (Layer* l : messages) {
      PlaceFreely(*l, page);
      DrawLayer(*l, false);
    }
    // Comes last, as it moves the layers out of content_.
    KeepMessages(messages, popups.empty());
    return std::move(view_);
  }

 private:
  // Windows that lie beside it on a phone would lie over it here.
  void UncoverPointedAt() {
    // Popups in front of the layer that holds the control are removed. If no layer holds it, it is
    // taken to be on the page, and all popups go. Messages stay in either case.
    auto& all = content_.layers;
    const auto own = std::ranges::find_if(all, [&](const Layer& l) {
      return PlaceIn(l.box, content_.pointedAt) || PlaceIn(l.footer, content_.pointedAt);
    });
    const auto isPopup = [](const Layer& l) { return l.kind == Layer::Kind::Popup; };
    all.erase(std::remove_if(own == all.end() ? all.begin() : own + 1, all.end(), isPopup),
              all.end());
  }
  // Called back for each box that Paint comes to with something to place. A control gets only the
  // part of its area within the clip, but its full height besides, so one that is scrolled out of
  // sight ends with an empty area.
  auto Placer() {
    return [this](const Box& box, const Area& area) {
      const Area seen = area.Cut(view_.picture.clip());
      if (box.kind == Box::Kind::Field)
        DrawBattle(seen);
      else
        PlaceControl(content_.controls[static_cast<size_t>(box.control)], seen, area.height);
      if (box.isGray && box.ground && !state_.hasGrays)
        view_.picture.Put(seen.x + 1, seen.y, kGrayed, {Theme::kText, box.ground});
    };
  }
  void DrawBattle(const Area& area) {
    PaintBattle(view_.picture, view_.battle = area, content_.battleTexts);
    ForAll(content_.battlePlaces, [&](Box& b) {
      if (b.control < 0) return;
      Arrange(b, area.width);
      // The place on the battlefield is handed over as x and y, so no offset from an earlier
      // arrangement may be left in the box.
      b.at.x = b.at.y = 0;
      const Control& c = content_.controls[static_cast<size_t>(b.control)];
      const auto mark = c.kind == Control::Kind::Mark
                            ? Tarn::BattleDisplay::Inst().GetSupportIndicatorPosition()
                            : std::nullopt;
      // A mark stands where the battle shows its support indicator, if it has one, anything else
      // at its object. The box is centred on that cell: 7 wide at column 20, it begins at 17.
      const auto [x, y] = CellOf(mark.value_or(c.object->position()));
      PaintBox(b, x - b.at.width / 2, y, area);
    });
  }
  void PlaceControl(Control& c, const Area& seen, int height) {
    // window_ is null while the page is drawn. As layers are painted from back to front,
    // view_.window ends as the last one that has a control to choose.
    c.area = seen, c.height = height, c.window = window_;
    if (c.CanBeChosen()) view_.window = window_;
  }
  void PaintBox(const Box& box, int x, int y, const Area& clip) {
    // The former clip is put back because calls nest: DrawBattle runs inside a Paint and paints
    // boxes of its own.
    const Area all = view_.picture.SetClip(clip);
    Paint(box, x, y, view_.picture, Placer());
    view_.picture.SetClip(all);
  }

  // The bar on top and the menu at the bottom; tells what is left between them.
  Area DrawHud() {
    Picture& p = view_.picture;
    Area page{0, 0, p.width(), p.height()};
    if (content_.bar.empty() && content_.menu.empty()) return page;
    const Area all = page;
    Box bar, menu;
    bar.inside = std::move(content_.bar);
    menu.inside = std::move(content_.menu);
    Arrange(content_.title, p.width());
    Arrange(bar, p.width());
    // In one line when both fit.
    const int titleWidth = content_.title.at.width ? content_.title.at.width + 3 : 0;
    const bool isOneLine = bar.at.height == 1 && titleWidth + bar.at.width <= p.width();
    page.y = bar.at.height + (isOneLine || !titleWidth ? 0 : 1);
    p.Fill({0, 0, p.width(), page.y}, {Theme::kText, Theme::kTile});
    PaintBox(content_.title, 1, 0, all);
    PaintBox(bar, isOneLine ? p.width() - bar.at.width : 0, page.y - bar.at.height, all);
    if (!menu.inside.empty()) Arrange(menu, p.width());
    page.height -= page.y + menu.at.height;
    p.Fill({0, page.bottom(), p.width(), menu.at.height}, {Theme::kText, Theme::kTile});
    PaintBox(menu, 0, page.bottom(), all);
    return page;
  }

  // The first battlefield or map in the box, or null. Its height isn't given by what it holds, so
  // DrawPage can set it to fill the room.
  static Box* FlexibleIn(Box& box) {
    if (box.kind == Box::Kind::Field || box.kind == Box::Kind::Map) return &box;
    for (Box& b : box.inside)
      if (Box* found = FlexibleIn(b)) return found;
    return nullptr;
  }
  // With lines between its parts, and lists in one column, if there is room for that.
  static void ArrangeWithAir(Box& box, int width, int height) {
    // The first arrangement that fits is kept. For 50 lines that is one column with air 2, 1, 0,
    // then several columns with 2, 1, 0. If none fits, the last and tightest one stays, and the
    // rest is left to scrolling.
    for (const bool isColumn : {true, false}) {
      const bool hasColumns = SetColumns(box, isColumn);
      for (int air = height > 45 ? 2 : 1; air >= 0; --air) {
        SetAir(box, air);
        Arrange(box, width);
        if (box.at.height <= height) return;
      }
      if (!hasColumns) return;
    }
  }
  // Tells whether there are any.
  static bool SetColumns(Box& box, bool isColumn) {
    if (box.isColumn) box.columns = isColumn;
    bool hasColumns = box.isColumn;
    // Every part has to be visited, so this must not become a short-circuit "or", which would stop
    // at the first list.
    if (!hasColumns)
      for (Box& b : box.inside) hasColumns |= SetColumns(b, isColumn);
    return hasColumns;
  }
  static void SetAir(Box& box, int air) {
    // A box with a ground of its own keeps its inner spacing, and so does all that is in it.
    if (box.ground) return;
    box.air = air;
    for (Box& b : box.inside) SetAir(b, air);
  }

  void DrawPage(const Area& area, bool isFront) {
    Box& page = content_.page;
    constexpr int kReadable = 150;
    Area place{area.x + 1, area.y, area.width - 2, area.height};
    if (!FlexibleIn(page) && place.width > kReadable)
      place.x += (place.width - kReadable) / 2, place.width = kReadable;
    // Half of the screen is for the battle, before there is any air.
    if (Box* box = FlexibleIn(page)) box->height = place.height / 2;
    // The flexible box counts with a fixed height here, so that the air is chosen for the other
    // parts.
    ArrangeWithAir(page, place.width, place.height);
    if (isFront && !FlexibleIn(page)) FitLists(page, place.width, place.height);
    if (Box* box = FlexibleIn(page)) {
      // It gets what the others leave: in 40 lines, a page of 30 with the box at 20 lets it grow
      // to 30. It never gets less than 8, even if the page must then be scrolled.
      box->height = std::max(place.height - page.at.height + box->height, 8);
      Arrange(page, place.width);
    } else if (page.at.height <= place.height) {
      MoveToMiddle(place);
    } else {
      DrawPageFooter(place);
    }
    PaintScrolled(page, place, isFront);
  }
  // Without the lines between its parts, if those are many: lists need the room more.
  static int LeastHeight(const Box& box, int width) {
    constexpr int kFew = 2;
    if (!box.air) return box.at.height;
    // Tried on a copy, so the box keeps its arrangement. A box of 30 lines that needs 27 without
    // air counts as 27; one that needs 28 still counts as 30.
    Box low = box;
    SetAir(low, 0);
    Arrange(low, width);
    return low.at.height + kFew < box.at.height ? low.at.height : box.at.height;
  }
  void FitLists(const Box& box, int width, int height) {
    ForAll<const Box>(box, [&](const Box& b) {
      // One list per picture: after the first that FitList changes, the heights no longer hold,
      // and a later list must not set hasFitted_ back to false.
      if (b.control < 0 || hasFitted_ || !mayFit_) return;
      const Control& c = content_.controls[static_cast<size_t>(b.control)];
      if (c.kind != Control::Kind::List) return;
      // Lines to spare, or below zero when the box is too tall: 40 against 34 gives 6, against 46
      // gives -6.
      const int more = height - LeastHeight(box, width);
      hasFitted_ = FitList(c, b.at.height, more, height, state_.shortened);
    });
  }
  // As large as the page has been: what changes on it doesn't move the rest. Tabs keep their place
  // whatever they show.
  void MoveToMiddle(Area& place) {
    bool hasTabs = false;
    ForAll<const Box>(content_.page, [&](const Box& b) { hasTabs |= b.isTab; });
    if (hasTabs) return;
    std::string title;
    ForAll<const Box>(content_.title, [&](const Box& b) {
      for (const Span& s : b.text) title += s.text;
    });
    SeenPage& seen = state_.page;
    // Another title starts the size afresh. A page without a title can't be known again, so it
    // starts afresh in each picture.
    if (title.empty() || title != seen.title) seen = {title};
    seen.width = std::min(std::max(seen.width, content_.page.at.width), place.width);
    seen.height = std::min(std::max(seen.height, content_.page.at.height), place.height);
    // A third of the spare lines goes above: 10 lines in a place of 40 get 10 above and 20 below.
    place = {place.x + (place.width - seen.width) / 2, place.y + (place.height - seen.height) / 3,
             seen.width, seen.height};
  }
  // What a page is for mostly stands at its end, such as "Start": that stays in sight.
  void DrawPageFooter(Area& place) {
    const int highest = place.height / 4;
    // Works on a copy of the page, because the footer may turn out empty or taller than a quarter
    // of the place. Then content_.page stays whole and all of it scrolls.
    Box page = content_.page, footer = TakeLastFooter(page, place.width, highest);
    Arrange(footer, place.width);
    if (footer.inside.empty() || footer.at.height > highest) return;
    // The caller's place shrinks, so DrawPage scrolls the rest above the footer, and its new
    // bottom is the footer's first line.
    place.height -= footer.at.height;
    PaintBox(footer, place.x, place.bottom(),
             {place.x, place.bottom(), place.width, footer.at.height});
    Arrange(page, place.width);
    content_.page = std::move(page);
  }

  void ArrangeLayer(Layer& layer) {
    const int width = view_.picture.width(), height = view_.picture.height();
    const int widest = std::min(width - 4, 110);
    Arrange(layer.footer, widest);
    ArrangeWithAir(layer.box, widest, height - 2 - FooterHeight(layer));
    // Its buttons stay in sight.
    if (layer.footer.inside.empty() && layer.box.at.height > height - 2) {
      // Taking the footer out changes the height of the box, hence the second arrangement with the
      // room that is left.
      layer.footer = TakeLastFooter(layer.box, widest, height / 4);
      layer.footer.isDialog = true;
      Arrange(layer.footer, widest);
      ArrangeWithAir(layer.box, widest, height - 2 - FooterHeight(layer));
    }
    const int footer = FooterHeight(layer);
    int titleWidth = 0;
    for (auto& s : layer.title) titleWidth += WidthOf(s.text);
    Area& frame = layer.place;
    // Four columns go to the frame and the margin inside it, two lines to the frame. A box of 50
    // by 12 with a footer of 2 lines becomes 54 by 17, as one line parts the two.
    frame = {0, 0, std::max({layer.box.at.width, layer.footer.at.width, titleWidth + 2}) + 4,
             std::min(layer.box.at.height + footer + 2, height)};
    frame.x = (width - frame.width) / 2;
    frame.y = (height - frame.height) / 2;
  }
  // A popup behind a modal one is drawn only if it is more than 3 lines taller: behind one of 17
  // lines, 20 is left out and 21 is drawn. The controls of one left out get no area.
  void DrawPopups(const std::vector<Layer*>& popups, const Area& page) {
    // What may stay open while one plays on leaves the page alone, and so does what is said of it.
    const auto isAside = [](const Layer& l) {
      return !l.isModal || (l.object && !l.object->Get<Tarn::PopupUI>());
    };
    if (popups.size() == 1 && isAside(*popups.front())) PlaceFreely(*popups.front(), page);
    // What is about as large as the popup in front of it would only peep out.
    for (size_t i = 0; i < popups.size(); ++i)
      if (i + 1 == popups.size() || !popups[i + 1]->isModal ||
          popups[i]->place.height > popups[i + 1]->place.height + 3)
        DrawLayer(*popups[i], i + 1 == popups.size());
  }
  // Two that can both be used stand one below the other, or side by side.
  void PlaceBoth(Layer& back, Layer& front) const {
    const int width = view_.picture.width(), height = view_.picture.height();
    Area &a = back.place, &b = front.place;
    if (front.isModal) return;
    if (a.height + b.height <= height)
      a.y = (height - a.height - b.height) / 2, b.y = a.bottom();
    else if (FitSideBySide(back, front))
      a.x = (width - a.width - b.width) / 2, b.x = a.right();
  }
  bool FitSideBySide(const Layer& back, const Layer& front) const {
    return back.place.width + front.place.width <= view_.picture.width();
  }
  // What has just gone can still be read for a while.
  void KeepMessages(const std::vector<Layer*>& shown, bool isPageInFront) {
    constexpr double kReadable = 2.5;
    const double now = Engine::Time::RealNow();
    auto before = std::exchange(state_.messages, {});
    for (Layer* l : shown) {
      const auto known = std::ranges::find(before, l->object, &SeenMessage::object);
      const bool isKnown = known != before.end();
      // "One moment ..." isn't true any more.
      const double readable = l->object->Get<Tarn::LoadingManager>() ? 0 : kReadable;
      // A known message keeps its first deadline. One first seen at 10.0 and gone at 11.0 is drawn
      // until 12.5; one that stood for longer than 2.5 seconds goes at once.
      state_.messages.push_back(
          {l->object, isKnown ? known->until : now + readable, std::move(*l)});
      // What is left in before afterwards are the messages that have gone from the scene.
      if (isKnown) before.erase(known);
    }
    for (SeenMessage& m : before) {
      const auto isOver = [&](const SeenMessage& other) {
        return !other.layer.place.Cut(m.layer.place).empty();
      };
      if (now > m.until || !isPageInFront || std::ranges::any_of(state_.messages, isOver)) continue;
      // The object may no longer exist. With isFront false, DrawLayer only keeps its pointer and
      // asks it nothing.
      DrawLayer(m.layer, false);
      state_.messages.push_back(std::move(m));
    }
  }
  // Where it covers least, as near to the middle as that can be; there it stays.
  void PlaceFreely(Layer& layer, const Area& page) {
    Area& place = layer.place;
    const auto before = places_.find(layer.object);
    // The same object with another size counts as new, since its old place may no longer suit it.
    const bool isKnown = before != places_.end() && before->second.width == place.width &&
                         before->second.height == place.height;
    // A popup that has come since makes it go aside, as far as there is room.
    const int covered = isKnown ? CoveredInFront(before->second) : 0;
    if (!isKnown || covered > 0) place = FreePlaceNear(place, page, view_.picture, WhatIsUsed());
    // The old place is left only for one that is covered less: from 40 covered cells it moves to a
    // place with 12, but not to another with 40. If nothing covered it, it returns here in any
    // case.
    if (isKnown && CoveredInFront(place) >= covered) place = before->second;
    state_.places[layer.object] = place;
  }
  int CoveredInFront(const Area& area) const {
    // Only the popup drawn last counts. When DrawPopups asks, none has been drawn yet and the
    // answer is 0.
    const Area covered = popups_.empty() ? Area() : popups_.back().Cut(area);
    return covered.empty() ? 0 : covered.width * covered.height;
  }
  // The loop over popups_ must go by reference, since the front one is told by its address.
  std::vector<Precious> WhatIsUsed() const {
    std::vector<Precious> used;
    for (const Control& c : content_.controls)
      if (c.kind != Control::Kind::List) used.push_back({c.area});
    // The one in front is read now.
    for (const Area& p : popups_) used.push_back({p, &p == &popups_.back() ? 9 : 3});
    return used;
  }
  // With a line between it and what stands above.
  static int FooterHeight(const Layer& layer) {
    return layer.footer.at.height ? layer.footer.at.height + !layer.box.inside.empty() : 0;
  }

  void DrawLayer(const Layer& layer, bool isFront) {
    Picture& p = view_.picture;
    const Area& frame = layer.place;
    if (isFront) {
      const auto popup = layer.object ? layer.object->Get<Tarn::PopupUI>() : nullptr;
      view_.isPopup = !popup || !popup->isIgnoreHidePopupByBackButtonManager();
    }
    window_ = layer.object;
    if (layer.kind == Layer::Kind::Popup) {
      popups_.push_back(frame);
      // Fades what is there so far, so it has to come before the popup's own frame and text.
      if (layer.isModal) p.Fade({0, 0, p.width(), p.height()}, Theme::kGround, 0.6f);
      // One shared cell is enough to shut a control off. The popup's own controls have no area
      // yet, so this must stay ahead of painting them, or it would shut them off, too. A list
      // loses its area, and with it its arrows.
      for (Control& c : content_.controls)
        if (!c.area.Cut(frame).empty()) {
          c.isReachable = false;
          if (c.kind == Control::Kind::List) c.area = {};
        }
    }
    p.Fill(frame, {Theme::kText, Theme::kPopup});
    p.Frame(frame, {Theme::kFrame, Theme::kPopup});
    if (!layer.title.empty()) {
      int x = p.Write(frame.x + 2, frame.y, " ", Theme::kText);
      for (auto& s : layer.title) x = p.Write(x, frame.y, s.text, s.color, true);
      p.Write(x, frame.y, " ", Theme::kText);
    }
    const Area inner{frame.x + 2, frame.y + 1, frame.width - 4, frame.height - 2};
    const int footer = layer.footer.at.height;
    PaintBox(layer.footer, inner.x, inner.bottom() - footer, inner);
    PaintScrolled(layer.box, {inner.x, inner.y, inner.width, inner.height - FooterHeight(layer)},
                  isFront);
  }

  static std::optional<Area> PlaceIn(const Box& box, int control, int y = 0) {
    if (box.control == control) return Area{0, y + box.at.y, box.at.width, box.at.height};
    for (const Box& b : box.inside)
      if (const auto found = PlaceIn(b, control, y + box.at.y)) return found;
    return {};
  }
  // Where it has moved, by what has opened above it or by the arrows. What the tutorial points at
  // stays in sight.
  void KeepChoiceInSight(const Box& box, int height) {
    const bool isPointing = content_.pointedAt >= 0;
    const Control* taken = isPointing ? &content_.controls[static_cast<size_t>(content_.pointedAt)]
                                      : state_.choice.Taken(content_.controls);
    if (!taken) return;
    const auto at = PlaceIn(box, static_cast<int>(taken - content_.controls.data()));
    // The line is noted each time, but the view follows only when it has changed, so that one can
    // scroll away from the choice. For the tutorial it follows in every picture.
    if (!at || (std::exchange(state_.chosenLine, at->y) == at->y && !isPointing)) return;
    state_.scroll = std::min(std::max(state_.scroll, at->bottom() - height), at->y);
  }
  // What is taller than its place is seen in part; only the front can be scrolled.
  void PaintScrolled(const Box& box, const Area& place, bool isFront) {
    const int hidden = std::max(box.at.height - place.height, 0);
    int scroll = 0;
    if (isFront) {
      KeepChoiceInSight(box, place.height);
      // Brings the scroll back into range when the content has shrunk. With 50 lines in a place of
      // 20 and a scroll of 12, 12 are hidden above and 18 below.
      scroll = state_.scroll = std::clamp(state_.scroll, 0, hidden);
      view_.hiddenAbove = scroll, view_.hiddenBelow = hidden - scroll;
      view_.front = place;
    }
    PaintBox(box, place.x, place.y - scroll, place);
    // Read after painting, so the arrows get the ground that is there now. They stand one column
    // to the right of the place, in the margin that the callers leave.
    const Ink ink{Theme::kFocus, view_.picture.at(place.x, place.y).ink.back, true};
    if (scroll > 0) view_.picture.Put(place.right(), place.y, U'▲', ink);
    if (hidden > scroll) view_.picture.Put(place.right(), place.bottom() - 1, U'▼', ink);
  }

  void FinishControls() {
    if ((view_.isPointing = content_.pointedAt >= 0)) {
      Picture& p = view_.picture;
      // Done before MarkControls, so that the keys and the highlight keep their full colours.
      p.Fade({0, 0, p.width(), p.height()}, Theme::kGround, 0.6f);
    }
    const std::vector<Control*> all = InReadingOrder();
    // Keys are dealt while the controls are still in content_. The loop below moves those with an
    // area out, and the pointers in all are of no use after that.
    state_.keys.Deal(all, view_.window, !view_.isPopup, Engine::Time::RealNow());
    for (Control* c : all)
      if (!c->area.empty()) view_.controls.push_back(std::move(*c));
    state_.choice.Follow(view_);
    view_.frame = Engine::Time::Frame();
    view_.isUnread =
        state_.choice.isNew() && view_.window && view_.window->Get<Tarn::SystemPopup>();
    MarkControls();
  }
  // As one reads, but a list from cell to cell.
  std::vector<Control*> InReadingOrder() {
    std::vector<Control*> all;
    for (Control& c : content_.controls) all.push_back(&c);
    std::map<const Engine::SceneObject*, std::pair<int, int>> lists;
    for (const Control* c : all)
      if (const std::pair at(c->area.y, c->area.x); c->thing.list && !c->area.empty()) {
        auto& first = lists.try_emplace(c->thing.list.get(), at).first->second;
        first = std::min(first, at);
      }
    std::ranges::stable_sort(all, {}, [&](auto* c) {
      const std::pair at(c->area.y, c->area.x);
      const auto list = c->thing.list ? lists.find(c->thing.list.get()) : lists.end();
      return list == lists.end() ? std::tuple(at, 0, at)
                                 : std::tuple(list->second, c->thing.row, at);
    });
    return all;
  }
  void MarkControls() {
    const Control* choice = state_.choice.In(view_);
    const bool isTyping = EditedField(view_.controls);
    for (const Control& c : view_.controls) {
      if (c.kind == Control::Kind::List) MarkMore(c);
      const bool isFocus = &c == choice;
      if (isFocus) Highlight(c.area);
      if (!c.key || isTyping) continue;
      // Read after Highlight, so the key of the chosen control stands on the focus colour.
      const Tint ground = view_.picture.at(c.area.x, c.area.y).ink.back;
      view_.picture.Put(c.area.x, c.area.y, c.key,
                        {isFocus ? Theme::kGround : Theme::kKey, ground});
    }
  }
  // Where a list goes on.
  void MarkMore(const Control& list) {
    // Relies on every control of kind List having a ScrollView on its object.
    const auto view = list.object->Get<Engine::ScrollView>();
    const Engine::Vector2 at = view->normalizedPosition();
    // The vertical position counts from 1 at the top to 0 at the end, so it is turned round: 0.75
    // means a quarter has passed, and both arrows show. The small margins below keep an arrow from
    // showing for a rounding error.
    const float passed = GoesDown(*view) ? 1 - at.y : at.x;
    const Area& a = list.area;
    const Ink ink{Theme::kFocus, view_.picture.at(a.x, a.y).ink.back, true};
    if (passed > 0.01f) view_.picture.Put(a.right(), a.y, U'▲', ink);
    if (passed < 0.99f) view_.picture.Put(a.right(), a.bottom() - 1, U'▼', ink);
  }
  void Highlight(const Area& area) {
    for (int y = area.y; y < area.bottom(); ++y)
      for (int x = area.x; x < area.right(); ++x)
        if (view_.picture.at(x, y).ink.back != Theme::kBar)
          view_.picture.SetInk(x, y, {Theme::kGround, Theme::kFocus, true});
  }

  // Boxes refer to controls by index, so content_.controls must keep its order and size until
  // FinishControls.
  ScreenContent content_;
  ViewState& state_;
  ScreenView view_;
  Engine::SceneObject* window_ = nullptr;              // that is being drawn
  bool mayFit_, hasFitted_ = false;                    // lists
  std::map<const Engine::SceneObject*, Area> places_;  // in the last picture
  std::vector<Area> popups_;                           // as far as they have been drawn
};

}  // namespace

// The first field that has the focus and isn't covered by a popup, or null. The pointer belongs to
// the scene, not to the caller.
Engine::InputField* EditedField(const std::vector<Control>& controls) {
  for (auto& c : controls)
    if (c.kind == Control::Kind::Field && c.isReachable && c.object)
      if (auto field = c.object->Get<Engine::InputField>(); field && field->focused())
        return field.get();
  return nullptr;
}

// The state has to be the same from call to call. After a change of size, a chosenLine of -1 makes
// KeepChoiceInSight take the line for a new one and scroll to it.
ScreenView DrawScreen(int width, int height, ViewState& state) {
  // Everything has another place now, and what was chosen is to be seen there, too.
  if (const std::pair size(width, height); std::exchange(state.size, size) != size)
    state.places.clear(), state.messages.clear(), state.page = {}, state.chosenLine = -1;
  return Composer(width, height, state).Run();
}

}  // namespace App
