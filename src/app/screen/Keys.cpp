#include "app/screen/Keys.h"

#include <algorithm>
#include <cctype>
#include <set>
#include <string_view>

#include "data/Texts.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using enum Tarn::UITextEnum;

constexpr double kReaction = 0.3;   // seconds in which nobody can know yet that a key has changed
constexpr double kSettling = 0.15;  // what comes one by one gets its keys together, in order

// Back, Close, Equip, OK, Search and Start share theirs with nothing.
const std::string kDigits = "1234567890", kLetters = "adfghijklmnpqruvwxyz",
                  kCapitals = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

// What is pressed most has a letter of its own.
constexpr std::pair<Tarn::UITextEnum, char> kUsual[] = {  // the same in all languages
    {COMMON_CLOSE, 'c'},
    {COMMON_OK, 'o'},
    {COMMON_CANCEL, 'n'},
    {LOBBY_MAIN_SEARCH, 's'},
    {COMMON_EQUIP, 'e'},
    {WORK_ROOM_TRANSMUT_START, 't'},
    {COMMON_LEVELUP, 'l'},
    {LOBBY_MAIN_MENU, 'm'},
    {LOBBY_MAIN_HERO, 'h'},
    {LOBBY_MAIN_STORE, 'p'},
    {LOBBY_MAIN_CHATTING, 'a'},
    {LOBBY_MAIN_WORLDMAP, 'w'},
    {DAILY_QUEST_TITLE, 'q'},
    {LOBBY_MAIN_GATHER, 'g'},
    {LOBBY_MAIN_CORE, 'r'},
    {LOBBY_MAIN_EQUIPMENTS, 'e'},
    {LOBBY_MAIN_HOTTIME, 'i'},
    {LOBBY_MAIN_ACHIEVEMENT, 'v'},
    {LOBBY_MAIN_DUNGEON_MISSION, 'v'},
    {TERMS_OF_SERVICE_GAME_START, 'p'}};

std::string UsualKeyOf(const Control& c) {
  if (c.sort != Control::Sort::Button || c.label.empty()) return "";
  if (c.label == Tarn::Translate("Back")) return "b";
  // What only goes on, such as the words of a speaker.
  if (c.label.ends_with(':') || c.label == Tarn::Datatable::GetUIText(COMMON_TOUCHSCREEN) ||
      c.label == Tarn::Datatable::GetUIText(TITLE_TOUCH_TO_START))
    return "o";
  for (auto& [id, key] : kUsual)
    if (c.label == Tarn::Datatable::GetUIText(id)) return {key};
  return "";
}
std::string WithoutUsual(std::string letters) {
  for (auto& [id, key] : kUsual) std::erase(letters, key);
  return letters;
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

// Heroes and the like have the same key on every page, and none that is another one's.
bool IsOwned(const Control& c) {
  return c.sort == Control::Sort::Counter ||
         (c.sort == Control::Sort::Lasting && !c.thing.pool.empty());
}
std::string CapitalsOf(const Control& c) {
  std::string capitals;
  for (const unsigned char sign : c.label)
    if (IsOwned(c) && std::isalpha(sign)) capitals += static_cast<char>(std::toupper(sign));
  return capitals;
}

// The keys that something would have, the best one first.
std::string WishesOf(const Control& c) {
  using enum Control::Sort;
  if (c.sort == Thing) return kDigits + kCapitals + kLetters;
  if (c.sort == Lasting) return CapitalsOf(c) + kCapitals + kDigits + kLetters;
  if (c.sort == Counter) return "ZYXWQJUKVPNL" + kCapitals;  // few names begin so
  const std::string own = LettersOf(c.label);
  return UsualKeyOf(c) + WithoutUsual(own) + own + WithoutUsual(kLetters) + kLetters + kCapitals +
         kDigits;
}

}  // namespace

void Keys::Deal(const std::vector<Control*>& controls, bool isMoving, double now) {
  ++picture_;
  shown_.clear();
  std::vector<Given*> fresh = Recognize(controls);
  std::set<std::string> pages;
  for (const Given* g : fresh)
    if (g->now->isReachable) pages.insert(g->page);
  std::erase_if(fresh, [](auto* g) { return !g->now->CanBePressed(); });
  const auto isShown = [&](char key) { return shown_.find(key) != shown_.npos; };
  // Who isn't seen now may come back to its page. Several can have the same usual key, one after
  // the other.
  const auto isKept = [&](char key, const Given& g) {
    const auto isRival = [&](auto& entry) {
      const Given& other = entry.second;
      return other.key == key && other.text != g.text && pages.contains(other.page);
    };
    return std::ranges::any_of(given_, isRival) && UsualKeyOf(*g.now) != std::string(1, key);
  };
  // Of two that come to have the same key the one that had it last keeps it.
  auto known = fresh;
  std::ranges::stable_sort(known, std::greater(), &Given::shown);
  for (Given* g : known)
    if (g->key && !isShown(g->key) && (g->shown == picture_ - 1 || !isKept(g->key, *g)))
      Show(*g, now);

  std::erase_if(fresh, [](auto* g) { return g->now->key; });
  if (fresh.size() != waiting_) waiting_ = fresh.size(), waitingSince_ = now;
  if (fresh.empty() || isMoving || now < waitingSince_ + kSettling) return;
  std::ranges::stable_sort(
      fresh, {}, [](auto* g) { return std::pair(UsualKeyOf(*g->now).empty(), g->isFurther); });
  for (Given* g : fresh) {
    const Control& c = *g->now;
    std::string wishes = WishesOf(c);
    const bool isOwned = IsOwned(c);
    if (isOwned) {
      for (auto& [name, key] : owned_) std::erase(wishes, key);
      if (owned_.contains(c.label)) wishes.insert(0, 1, owned_[c.label]);
    }
    std::erase_if(wishes, isShown);
    if (wishes.empty()) continue;
    const auto key = std::ranges::find_if(wishes, [&](char k) { return !isKept(k, *g); });
    g->key = key == wishes.end() ? wishes.front() : *key;
    if (isOwned) owned_.try_emplace(c.label, g->key);
    Show(*g, now);
  }
}

bool Keys::WasKnown(char32_t key, double now) const {
  const auto it = meanings_.find(static_cast<char>(key));
  return it != meanings_.end() && it->second.until > now - kReaction;
}

// Finds what was there before, or begins to know it.
std::vector<Keys::Given*> Keys::Recognize(std::vector<Control*> controls) {
  std::erase_if(controls, [](auto* c) {
    return c->kind == Control::Kind::Hold || c->kind == Control::Kind::List;
  });
  for (auto& [place, g] : given_) g.now = nullptr;
  std::vector<Given*> found(controls.size());
  std::map<std::string, int> known;  // in each list, less those that are new
  for (const auto as : {As::Still, As::Same, As::Similar, As::New})
    for (size_t i = 0; i < controls.size(); ++i) {
      if (found[i]) continue;
      const auto& thing = controls[i]->thing;
      const std::string page = thing.page ? thing.page->name() : "";
      const std::string list = thing.pool.empty() ? "" : page + thing.pool;
      const std::string text = controls[i]->label + thing.text;
      auto [other, end] = given_.equal_range(page + "/" + thing.place);
      const auto isIt = [&](const Given& g) {
        return !g.now && (as != As::Same || g.text == text) &&
               (as != As::Still ||
                (g.shown == picture_ - 1 && g.object == controls[i]->object && g.row == thing.row));
      };
      auto it = end;  // who was seen last
      for (; other != end; ++other)
        if (isIt(other->second) && (it == end || other->second.shown > it->second.shown))
          it = other;
      if (it == end && as != As::New) continue;
      if (it == end) it = given_.emplace(page + "/" + thing.place, Given{page, list});
      found[i] = &it->second;
      found[i]->now = controls[i];
      found[i]->object = controls[i]->object;
      found[i]->row = thing.row;
      found[i]->text = text;
      known[list] += found[i]->key ? 1 : -controls[i]->CanBePressed();
    }
  for (size_t i = 1; i < found.size(); ++i) {
    const auto &a = controls[i - 1]->thing, &b = controls[i]->thing;
    found[i]->isFurther = b.list && a.list == b.list && a.row == b.row;
  }
  // A list with other contents is counted anew, and so is one that has anything new when it opens.
  std::set<std::string> open;
  for (auto& [place, g] : given_)
    if (g.shown == picture_ - 1) {
      open.insert(g.list);
      if (const auto list = known.find(g.list); !g.now && list != known.end()) --list->second;
    }
  for (const Given* g : found)
    if (!g->key && !open.contains(g->list)) known[g->list] = -1;
  const auto isOld = [&](const Given& g) { return !g.list.empty() && known[g.list] < 0; };
  for (Given* g : found)
    if (isOld(*g)) g->key = 0;
  std::erase_if(given_, [&](auto& entry) { return !entry.second.now && isOld(entry.second); });
  return found;
}

void Keys::Show(Given& g, double now) {
  g.shown = picture_;
  shown_ += g.key;
  g.now->key = static_cast<char32_t>(g.key);
  Meaning& m = meanings_[g.key];
  if (m.label != g.now->label) m = {g.now->label, m.until > now - kReaction ? now : 0};
  m.until = now;
  g.now->isNewKey = m.since > now - kReaction;
}

}  // namespace App
