#include "app/screen/Keys.h"

#include <algorithm>
#include <cctype>
#include <set>
#include <string_view>

#include "data/Texts.h"

namespace App {
namespace {

using enum Tarn::UITextEnum;

constexpr double kReaction = 0.3;  // seconds in which nobody can know yet that a key has changed

constexpr double kSettling = 0.15;

constexpr std::string_view kDigits = "1234567890", kLetters = "abcdefghijklmnopqrstuvwxyz",
                           kCapitals = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

// What is pressed most has the same letter in all languages, and leaves it to nothing else as long
// as there are others.
constexpr std::pair<Tarn::UITextEnum, char32_t> kUsual[] = {{COMMON_CLOSE, 'c'},
                                                            {COMMON_OK, 'o'},
                                                            {COMMON_CANCEL, 'n'},
                                                            {LOBBY_MAIN_SEARCH, 's'},
                                                            {WORK_ROOM_TRANSMUT_START, 't'},
                                                            {LOBBY_MAIN_MENU, 'm'},
                                                            {LOBBY_MAIN_HERO, 'h'},
                                                            {LOBBY_MAIN_STORE, 'p'},
                                                            {LOBBY_MAIN_CHATTING, 'a'},
                                                            {LOBBY_MAIN_WORLDMAP, 'w'},
                                                            {DAILY_QUEST_TITLE, 'q'},
                                                            {LOBBY_MAIN_GATHER, 'g'},
                                                            {LOBBY_MAIN_CORE, 'r'},
                                                            {LOBBY_MAIN_EQUIPMENTS, 'e'}};
constexpr char32_t kBack = 'b';

bool IsUsual(char32_t key) {
  return key == kBack || std::ranges::any_of(kUsual, [&](auto& u) { return u.second == key; });
}
char32_t UsualKeyOf(const std::string& label) {
  if (label.empty()) return 0;
  if (label == "Back") return kBack;
  for (auto& [id, key] : kUsual)
    if (label == Tarn::Datatable::GetUIText(id)) return key;
  return 0;
}

// The letters of a name, first those with which its words begin.
std::string LettersOf(const std::string& label) {
  std::string first, others;
  char before = ' ';
  for (const char c : label) {
    const auto lower = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    if (kLetters.find(lower) != kLetters.npos) (before == ' ' ? first : others) += lower;
    before = c;
  }
  return first + others;
}

// "2.Ashen Pass" has its number as its key.
char32_t NumberOf(const std::string& label) {
  const size_t point = label.find_first_not_of(kDigits);
  if (point == 0 || point == label.npos || label[point] != '.') return 0;
  return point == 1 || label.starts_with("10.") ? static_cast<char32_t>(label[point - 1]) : 0;
}

// The place on its page, whoever stands there.
std::string PlaceOf(const Control& c) {
  std::string place = c.thing.part + std::to_string(c.thing.row);
  const Engine::SceneObject* o = c.thing.list ? c.thing.list.get() : nullptr;
  for (const auto* page = c.thing.page ? c.thing.page.get() : nullptr; o; o = o->parent().get()) {
    place += "/" + o->name();
    if (o == page) break;
  }
  return place;
}

// How sure it is that a control is what another one was in the picture before. Cells from a pool
// come back elsewhere as something else, and those of long lists at once.
using Likeness = bool (*)(const Control&, const Control&);
bool IsInSameList(const Control& a, const Control& b) {
  return b.thing.list && a.thing.list == b.thing.list && a.thing.part == b.thing.part;
}
constexpr Likeness kLikenesses[] = {
    [](auto& a, auto& b) { return a.object == b.object && a.thing.text == b.thing.text; },
    [](auto& a, auto& b) {
      return a.object == b.object && !b.thing.isReused && a.thing.list == b.thing.list &&
             a.thing.row == b.thing.row;
    },
    [](auto& a, auto& b) {
      return IsInSameList(a, b) && a.thing.row == b.thing.row && a.thing.text == b.thing.text;
    },
    [](auto& a, auto& b) { return IsInSameList(a, b) && a.thing.text == b.thing.text; },
    [](auto& a, auto& b) {
      const bool hasMoved = a.thing.list && b.thing.list && a.thing.list != b.thing.list;
      return a.object == b.object && !b.thing.isReused && !hasMoved;
    },
};

bool HasKey(const Control& c) {
  return c.kind != Control::Kind::Hold && c.kind != Control::Kind::List;
}
std::string Upper(std::string text) {
  std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::toupper(c); });
  return text;
}

}  // namespace

void Keys::Deal(const std::vector<Control*>& controls, bool isMoving, double now) {
  ++picture_;
  std::vector<Control*> fresh = Recognize(controls);
  const bool isChanging = std::ranges::any_of(given_, [](auto& g) { return g.wasHere && !g.now; });
  for (Given& g : given_) {
    g.placeBefore = g.place;
    if (g.now) g.place = std::ranges::find(controls, g.now) - controls.begin();
  }
  ForgetOldLists(fresh);
  ForgetOldPages();
  for (Given& g : given_)
    if (g.now) g.to = *g.now;
  // Two may have the same key when something lay over one of them. Who has it now keeps it.
  for (const bool hadIt : {true, false})
    for (Given& g : given_) {
      const bool isNext = g.now && g.now->CanBePressed() && g.shown < picture_;
      if (!isNext || (g.shown == picture_ - 1) != hadIt) continue;
      const Meaning& m = meanings_[g.key];
      if (IsShown(g.key) || (m.given != g.number && m.until > now - kSettling))
        fresh.push_back(std::exchange(g.now, nullptr));
      else
        Show(g, now);
    }
  std::erase_if(fresh, [](auto* c) { return !c->CanBePressed() || c->message; });
  const std::set<Control*> all(fresh.begin(), fresh.end());
  fresh.clear();
  std::ranges::copy_if(controls, std::back_inserter(fresh),
                       [&](auto* c) { return all.contains(c); });
  if (fresh.empty()) newest_ = 0;
  if (fresh.size() > newest_ || isChanging) newest_ = fresh.size(), newestSince_ = now;
  // What comes one by one gets its keys together, in order.
  if (isMoving || now < newestSince_ + kSettling) return;
  newest_ = 0;
  lastBefore_ = last_;
  // What is pressed most has its letter first, then what has been seen before; the rest is counted.
  for (const auto choose : {&Keys::UsualKeyFor, &Keys::KnownLetterFor, &Keys::LetterFor,
                            &Keys::KnownPlaceFor, &Keys::NextKeyFor}) {
    if (choose == &Keys::KnownPlaceFor) ForgetDisorder(fresh);
    for (Control* c : fresh) {
      const char32_t key = c->key ? 0 : (this->*choose)(*c);
      if (!key) continue;
      ofPlaces_[PlaceOf(*c)] = key;
      given_.push_back({key, ++last_, *c, c});
      given_.back().place = std::ranges::find(controls, c) - controls.begin();
      Show(given_.back(), now);
    }
  }
}

// Tells which are new.
std::vector<Control*> Keys::Recognize(std::vector<Control*> controls) {
  std::erase_if(controls, [](auto* c) { return !HasKey(*c); });
  for (Given& g : given_) g.wasHere = std::exchange(g.now, nullptr);
  for (const Likeness isLike : kLikenesses)
    std::erase_if(controls, [&](Control* c) {
      for (Given& g : given_)
        if (!g.now && isLike(g.to, *c)) return g.now = c, true;
      return false;
    });
  return controls;
}

// What has been switched off with it, if something has.
static const Engine::SceneObject* SwitchedOff(const Control& c) {
  const Engine::SceneObject* off = nullptr;
  const auto& first = c.thing.list ? c.thing.list : c.object;
  for (const auto* o = first ? first.get() : nullptr; o; o = o->parent().get())
    if (!o->active()) off = o;
  return off;
}

// When a page has gone, or a part of it was switched off with several things, others take their
// places.
void Keys::ForgetOldPages() {
  constexpr int kSeveral = 2;
  std::map<const Engine::SceneObject*, int> off;
  for (const Given& g : given_)
    if (!g.now && g.wasHere) ++off[SwitchedOff(g.to)];
  off.erase(nullptr);
  std::erase_if(given_, [&](const Given& g) {
    if (g.now) return false;
    const auto& page = g.to.thing.page;
    if (!page || !page->ActiveInScene()) return true;
    const auto with = g.wasHere ? off.find(SwitchedOff(g.to)) : off.end();
    return with != off.end() && with->second >= kSeveral;
  });
}

// When most things in a list are new or gone, or when they were sorted, they are counted anew. What
// an empty list has held is forgotten.
void Keys::ForgetOldLists(std::vector<Control*>& fresh) {
  struct Count {
    int kept = 0, gone = 0, added = 0;
    std::map<ptrdiff_t, ptrdiff_t> places;  // where those that are kept were before
    bool isNew() const {
      int back = 0;
      ptrdiff_t last = 0;
      for (auto& [place, before] : places) back += std::exchange(last, before) > before;
      return kept + added > 0 && std::max({gone, added, 3 * back}) > kept;
    }
  };
  std::map<std::pair<const Engine::Entity*, std::string>, Count> kinds;  // by list and name
  std::set<const Engine::Entity*> filled;
  const auto of = [&](const Control& c) -> Count& {
    std::string name = c.thing.part;
    std::erase_if(name, [](char sign) { return kDigits.find(sign) != kDigits.npos; });
    return kinds[{c.thing.list.entity(), std::move(name)}];
  };
  for (const Given& g : given_) {
    Count& count = of(g.to);
    count.kept += g.now && g.now->CanBePressed();
    count.gone += !g.now && g.wasHere;
    if (!g.now) continue;
    count.places[g.place] = g.placeBefore;
    filled.insert(g.now->thing.list.entity());
  }
  for (const Control* c : fresh) {
    of(*c).added += c->CanBePressed();
    filled.insert(c->thing.list.entity());
  }
  std::erase_if(given_, [&](const Given& g) {
    const auto& list = g.to.thing.list;
    if (!list || (filled.contains(list.entity()) && (g.to.isTab || !of(g.to).isNew())))
      return false;
    if (g.now) fresh.push_back(g.now);
    return true;
  });
}

bool Keys::IsShown(char32_t key) const {
  return std::ranges::any_of(given_, [&](auto& g) { return g.key == key && g.shown == picture_; });
}

void Keys::Show(Given& g, double now) {
  g.shown = picture_;
  Meaning& m = meanings_[g.key];
  if (m.given != g.number) m = {g.number, m.until > now - kReaction ? now : 0};
  m.until = now;
  g.now->key = g.key;
  g.now->isNewKey = m.since > now - kReaction;
}

bool Keys::IsFree(char32_t key, const Control& c) const {
  return std::ranges::none_of(given_, [&](const Given& g) {
    const bool mayComeBack =
        g.now ? g.now->isReachable : g.to.thing.page == c.thing.page && g.to.label != c.label;
    return g.key == key && (g.shown == picture_ || mayComeBack);
  });
}
// The letter of something usual waits for it as long as that page is there.
bool Keys::IsExpected(char32_t key) const {
  const auto it = usual_.find(key);
  return it != usual_.end() && it->second && it->second->ActiveInScene();
}
char32_t Keys::FirstFree(std::string_view keys, bool isUsualToo, const Control& c) const {
  for (const char key : keys)
    if (const auto k = static_cast<char32_t>(key);
        (isUsualToo || !IsUsual(k)) && !IsExpected(k) && IsFree(k, c))
      return k;
  return 0;
}

char32_t Keys::UsualKeyFor(const Control& c) {
  const char32_t key = UsualKeyOf(c.label);
  if (!key || !IsFree(key, c)) return 0;
  usual_[key] = c.thing.page;
  return key;
}
char32_t Keys::KnownLetterFor(const Control& c) {
  if (c.isOneOfMany) return 0;
  for (const auto& [known, name] : {std::pair(&ofPlaces_, PlaceOf(c)), {&ofLabels_, c.label}})
    if (const auto it = known->find(name);
        it != known->end() && it->second && IsFree(it->second, c))
      return it->second;
  return 0;
}
char32_t Keys::LetterFor(const Control& c) {
  if (c.isOneOfMany || LettersOf(c.label).empty()) return 0;
  char32_t& before = ofLabels_[c.label];
  const std::string own = c.isCounter ? Upper(LettersOf(c.label)) : LettersOf(c.label);
  char32_t key = FirstFree(own, false, c);
  // Or that of something less usual.
  for (auto it = std::rbegin(kUsual); !key && it != std::rend(kUsual); ++it)
    if (own.find(static_cast<char>(it->second)) != own.npos && !IsExpected(it->second) &&
        IsFree(it->second, c))
      key = it->second;
  if (!before) before = key;
  return key;
}
// The keys that the places of a list had before are only good while all are free, and in order
// without a gap in the digits.
void Keys::ForgetDisorder(const std::vector<Control*>& fresh) {
  static const std::string kOrder =
      std::string(kDigits) + std::string(kLetters) + std::string(kCapitals);
  std::map<const Engine::Entity*, size_t> last;
  std::set<const Engine::Entity*> broken;
  for (const Control* c : fresh) {
    const auto* list = c->thing.list.entity();
    if (c->key || !list) continue;
    const auto before = ofPlaces_.find(PlaceOf(*c));
    const size_t place =
        before == ofPlaces_.end() ? 0 : kOrder.find(static_cast<char>(before->second)) + 1;
    const bool isGap = last[list] && place <= kDigits.size() && place != last[list] + 1;
    if (place <= last[list] || isGap || !IsFree(before->second, *c)) broken.insert(list);
    last[list] = place;
  }
  for (const Control* c : fresh)
    if (!c->key && broken.contains(c->thing.list.entity())) ofPlaces_.erase(PlaceOf(*c));
}
char32_t Keys::KnownPlaceFor(const Control& c) {
  if (const char32_t number = NumberOf(c.label); number && IsFree(number, c)) return number;
  const auto before = ofPlaces_.find(PlaceOf(c));
  return before != ofPlaces_.end() && IsFree(before->second, c) ? before->second : 0;
}
// A new list goes on counting where a later one has begun, which is counted anew then.
char32_t Keys::DigitFor(const Control& c) {
  const bool isNew = c.isOneOfMany && std::ranges::none_of(given_, [&](const Given& g) {
                       return g.now && g.number <= lastBefore_ && g.to.thing.list == c.thing.list;
                     });
  const auto place = [](const Control& at) { return std::pair(at.area.y, at.area.x); };
  for (const char digit : kDigits) {
    const auto key = static_cast<char32_t>(digit);
    if (IsFree(key, c)) return key;
    const auto later = std::ranges::find_if(given_, [&](const Given& g) {
      return g.key == key && g.shown == picture_ && isNew && g.to.isOneOfMany && !g.to.isTab &&
             g.to.thing.list != c.thing.list && place(*g.now) > place(c);
    });
    if (later == given_.end()) continue;
    const auto list = later->to.thing.list;
    std::erase_if(given_, [&](const Given& g) {
      if (g.to.thing.list != list) return false;
      if (g.now) g.now->key = 0;
      ofPlaces_.erase(PlaceOf(g.to));
      return true;
    });
    return key;
  }
  return 0;
}
char32_t Keys::NextKeyFor(const Control& c) {
  char32_t key = c.isInMenu ? 0 : DigitFor(c);
  for (const auto& [keys, isUsualToo] :
       {std::pair(kLetters, false), {kCapitals, true}, {kLetters, true}, {kDigits, true}})
    if (!key) key = FirstFree(keys, isUsualToo, c);
  if (key) return key;
  // All are taken: that of what went out of sight longest ago.
  const auto oldest = std::ranges::min_element(given_, {}, &Given::shown);
  if (oldest == given_.end() || oldest->shown == picture_) return 0;
  key = oldest->key;
  given_.erase(oldest);
  return key;
}

}  // namespace App
