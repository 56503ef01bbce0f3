#include "app/screen/ScreenView.h"

#include <algorithm>
#include <cctype>

#include "app/screen/BattleField.h"

namespace App {
namespace {

constexpr std::string_view kKeys = "1234567890abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

class Composer {
 public:
  Composer(int width, int height, ViewState& state)
      : content_(ReadScreen(width)),
        state_(state),
        view_{Picture(width, height, {Theme::kText, Theme::kGround}), {}} {}

  ScreenView Run() {
    Area page = DrawHud();
    DrawPage(page);
    auto& layers = content_.layers;
    for (Layer& l : layers) ArrangeLayer(l, page);
    // What is about as large as the popup in front of it would only peep out.
    for (size_t i = 0; i < layers.size(); ++i)
      if (i + 1 == layers.size() || !layers[i + 1].isModal ||
          layers[i].place.height > layers[i + 1].place.height + 3)
        DrawLayer(layers[i]);
    FinishControls();
    return std::move(view_);
  }

 private:
  auto Placer() {
    return [this](const Box& box, const Area& area) {
      const Area seen = area.Cut(view_.picture.clip);
      if (box.kind == Box::Kind::Field)
        PaintBattle(view_.picture, seen, content_.battleTexts);
      else
        content_.controls[static_cast<size_t>(box.control)].area = seen;
    };
  }
  void PaintBox(const Box& box, int x, int y, const Area& clip) {
    const Area all = std::exchange(view_.picture.clip, clip);
    Paint(box, x, y, view_.picture, Placer());
    view_.picture.clip = all;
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
    bar.gap = menu.gap = 1;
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

  static Box* FlexibleIn(Box& box) {
    if (box.kind == Box::Kind::Field || box.kind == Box::Kind::Map) return &box;
    for (Box& b : box.inside)
      if (Box* found = FlexibleIn(b)) return found;
    return nullptr;
  }
  // With lines between its parts if there is room for them.
  static void ArrangeWithAir(Box& box, int width, int height) {
    for (const int air : {height > 45 ? 2 : 1, 1, 0}) {
      SetAir(box, air);
      Arrange(box, width);
      if (box.at.height <= height) return;
    }
  }
  static void SetAir(Box& box, int air) {
    if (box.ground) return;
    box.air = air;
    for (Box& b : box.inside) SetAir(b, air);
  }

  void DrawPage(const Area& area) {
    Box& page = content_.page;
    const bool hasHud = area.height < view_.picture.height();
    constexpr int kReadable = 150;
    Area place{area.x + 1, area.y, area.width - 2, area.height};
    if (!FlexibleIn(page) && place.width > kReadable)
      place.x += (place.width - kReadable) / 2, place.width = kReadable;
    ArrangeWithAir(page, place.width, place.height);
    if (Box* box = FlexibleIn(page)) {
      box->height = std::max(place.height - page.at.height + box->height, 8);
      Arrange(page, place.width);
    } else if (!hasHud && page.at.height < place.height) {
      place.x += (place.width - page.at.width) / 2, place.width = page.at.width;
      place.y += (place.height - page.at.height) / 2, place.height = page.at.height;
    }
    PaintScrolled(page, place, content_.layers.empty());
  }

  void ArrangeLayer(Layer& layer, const Area& page) {
    const int width = view_.picture.width(), height = view_.picture.height();
    ArrangeWithAir(layer.box, std::min(width - 4, 110), height - 2);
    int titleWidth = 0;
    for (auto& s : layer.title) titleWidth += WidthOf(s.text);
    Area& frame = layer.place;
    frame = {0, 0, std::max(layer.box.at.width, titleWidth + 2) + 4,
             std::min(layer.box.at.height + 2, height)};
    frame.x = (width - frame.width) / 2;
    frame.y = layer.isModal || layer.kind == Layer::Kind::Popup
                  ? (height - frame.height) / 2
                  : std::min(page.y, height - frame.height);
  }

  void DrawLayer(const Layer& layer) {
    Picture& p = view_.picture;
    const Area& frame = layer.place;
    const bool isFront = &layer == &content_.layers.back();
    if (isFront) view_.isPopup = layer.kind == Layer::Kind::Popup;
    if (layer.isModal) p.Fade({0, 0, p.width(), p.height()}, Theme::kGround, 0.6f);
    for (Control& c : content_.controls)
      if (!c.area.Cut(frame).empty()) c.area = {};  // can't be seen any more
    p.Fill(frame, {Theme::kText, Theme::kPopup});
    p.Frame(frame, {Theme::kFrame, Theme::kPopup});
    if (!layer.title.empty()) {
      int x = p.Write(frame.x + 2, frame.y, " ", Theme::kText);
      for (auto& s : layer.title) x = p.Write(x, frame.y, s.text, s.color, true);
      p.Write(x, frame.y, " ", Theme::kText);
    }
    PaintScrolled(layer.box, {frame.x + 2, frame.y + 1, frame.width - 4, frame.height - 2},
                  isFront);
  }

  // What is taller than its place is seen in part; only the front can be scrolled.
  void PaintScrolled(const Box& box, const Area& place, bool isFront) {
    const int hidden = std::max(box.at.height - place.height, 0);
    int scroll = 0;
    if (isFront) {
      scroll = state_.scroll = std::clamp(state_.scroll, 0, hidden);
      view_.hiddenAbove = scroll, view_.hiddenBelow = hidden - scroll;
      view_.front = place;
    }
    PaintBox(box, place.x, place.y - scroll, place);
    const Ink ink{Theme::kFocus, view_.picture.at(place.x, place.y).ink.back, true};
    if (scroll > 0) view_.picture.Put(place.right(), place.y, U'▲', ink);
    if (hidden > scroll) view_.picture.Put(place.right(), place.bottom() - 1, U'▼', ink);
  }

  // Those of the menu have a letter of their name, all others are counted.
  void FinishControls() {
    if (content_.pointedAt) {
      state_.focus = content_.pointedAt;
      Picture& p = view_.picture;
      p.Fade({0, 0, p.width(), p.height()}, Theme::kGround, 0.6f);
    }
    auto& controls = view_.controls;
    for (Control& c : content_.controls)
      if (!c.area.empty()) controls.push_back(std::move(c));
    std::ranges::stable_sort(controls, {}, [](auto& c) { return std::pair(c.area.y, c.area.x); });
    std::string free(kKeys);
    auto take = [&](char key) {
      const size_t at = free.find(key);
      if (at == free.npos) return false;
      free.erase(at, 1);
      return true;
    };
    auto isKeyed = [](const Control& c) {
      return c.isReachable && c.kind != Control::Kind::Hold && c.kind != Control::Kind::List &&
             !c.key;
    };
    for (const size_t letters : {size_t{1}, std::string::npos})  // first letters first
      for (Control& c : controls) {
        if (!isKeyed(c) || !c.isInMenu) continue;
        for (char letter : c.label.substr(0, letters))
          if (const int key = std::tolower(static_cast<unsigned char>(letter));
              std::isalpha(key) && key < 128 && take(static_cast<char>(key))) {
            c.key = static_cast<char32_t>(key);
            break;
          }
      }
    for (const bool isInMenu : {false, true})
      for (Control& c : controls)
        if (isKeyed(c) && c.isInMenu == isInMenu && !free.empty()) {
          c.key = static_cast<char32_t>(free.front());
          free.erase(0, 1);
        }
    for (Control& c : controls) {
      const bool isFocus = c.object == state_.focus && c.isReachable;
      if (isFocus) Highlight(c.area);
      if (!c.key) continue;
      const Tint ground = view_.picture.at(c.area.x, c.area.y).ink.back;
      view_.picture.Put(c.area.x, c.area.y, c.key,
                        {isFocus ? Theme::kGround : Theme::kKey, ground});
    }
  }
  void Highlight(const Area& area) {
    for (int y = area.y; y < area.bottom(); ++y)
      for (int x = area.x; x < area.right(); ++x)
        if (const Cell& c = view_.picture.at(x, y); c.sign)
          view_.picture.Put(x, y, c.sign, {Theme::kGround, Theme::kFocus, true});
  }

  ScreenContent content_;
  ViewState& state_;
  ScreenView view_;
};

}  // namespace

ScreenView DrawScreen(int width, int height, ViewState& state) {
  return Composer(width, height, state).Run();
}

}  // namespace App
