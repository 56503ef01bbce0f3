#include "app/screen/Keys.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <set>
#include <string_view>

#include "app/screen/Roles.h"
#include "app/screen/Things.h"
#include "cores/CoreListItem.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/types/EnumNames.h"
#include "engine/Layout.h"
#include "engine/Selectable.h"
#include "heroes/CharListItem.h"
#include "ui/HudManager.h"
#include "ui/PlayerDataCallbackLinker.h"
#include "ui/QXScrollRectItem.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;
using enum Tarn::UITextEnum;

constexpr double kReaction = 0.3;  // seconds in which nobody can know yet that a key has changed
constexpr int kTeam = 5;           // heroes in a battle, each with a skill and a fatal one

// What leaves a window shares its letter with nothing.
const std::string kDigits = "1234567890", kLetters = "adefghijkmpqrstuvwxyz",
                  kCapitals = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

// These have the same letter on all pages and in all languages.
constexpr std::pair<Tarn::UITextEnum, char> kUsual[] = {
    {COMMON_CLOSE, 'c'},
    {COMMON_OK, 'o'},
    {COMMON_TOUCHSCREEN, 'o'},
    {POPUP_REWARDRESULT_SKIP, 'o'},
    {TITLE_TOUCH_TO_START, 'o'},
    {BATTLE_RESULT_RETURN, 'o'},
    {COMMON_CANCEL, 'n'},
    {LOBBY_MAIN_SEARCH, 's'},
    {WORK_ROOM_TRANSMUT_START, 't'},
    {AUTO_EXPLORATION_START_POPUP_START, 't'},
    {COMMON_LEVELUP, 'l'},
    {LOBBY_MAIN_TARGET, 'd'},  // t starts what is chosen
    {LOBBY_MAIN_MENU, 'm'},
    {POST_TITLE, 'm'},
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
    {TERMS_OF_SERVICE_GAME_START, 'p'}};
// What only code gives a name has no text id.
char UsualKeyOf(const std::string& label, Tarn::UITextEnum text = NONE) {
  if (text == NONE && (label == "Back" || label == Tarn::Translate("Back"))) return 'b';
  for (auto& [id, key] : kUsual)
    if (text == NONE ? label == Tarn::Datatable::GetUIText(id) : text == id) return key;
  return 0;
}

// The letters of some words, first those with which they begin.
std::string LettersOf(std::string_view words) {
  std::string first, others;
  unsigned char before = ' ';
  for (const unsigned char c : words) {
    const auto lower = static_cast<char>(std::tolower(c));
    if (kLetters.find(lower) != kLetters.npos) (std::isalpha(before) ? others : first) += lower;
    before = c;
  }
  return first + others;
}

std::string Upper(std::string letters) {
  for (char& c : letters) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
  return letters;
}
std::string WishesOf(std::string_view words, std::string_view id = {}) {
  const std::string own = LettersOf(words) + LettersOf(id);
  return own + Upper(own) + kLetters + kCapitals;
}

// Who wants which keys, the best one first. Everybody's first wish comes before anybody's second.
struct Wish {
  std::string label, keys;
  char usual = 0;  // others may have it, too
};
std::map<std::string, char> Grant(const std::vector<Wish>& wishes, std::string taken) {
  std::map<std::string, char> granted;
  for (const Wish& w : wishes)
    if (w.usual) taken += granted[w.label] = w.usual;
  for (size_t rank = 0; rank < 64; ++rank)
    for (const Wish& w : wishes)
      if (rank < w.keys.size() && taken.find(w.keys[rank]) == taken.npos &&
          granted.try_emplace(w.label, w.keys[rank]).second)
        taken += w.keys[rank];
  return granted;
}

bool IsPage(const SceneObject& o) {
  return std::ranges::any_of(o.components(), [](auto* c) { return RolesOf(c) & kPage; });
}
const SceneObject& PageAround(const SceneObject& o) {
  return IsPage(o) || !o.parent() ? o : PageAround(*o.parent());
}

Ref<Tarn::UITextSetter> LabelOf(const SceneObject& o) {
  if (auto label = o.Get<Tarn::UITextSetter>()) return label;
  for (const SceneObject* k : o.children())
    if (!k->Get<Selectable>())
      if (auto label = LabelOf(*k)) return label;
  return {};
}
// By what scene data writes on a button, whatever code makes of it.
Wish WishOf(const SceneObject& button) {
  // What the player owns leaves A, B, C ... to lists.
  if (button.GetInChildren<Tarn::PlayerDataCallbackLinker>(true))
    return {button.name(), {kCapitals.rbegin(), kCapitals.rend()}};
  const auto label = LabelOf(button);
  if (!label) return {};
  const std::string words = label->Get(), id = Tarn::EnumName(label->id());
  return {words.substr(0, words.find(':')),  // "More: ..."
          WishesOf(words, id.substr(id.rfind('_') + 1)), UsualKeyOf(words, label->id())};
}
void FindWishes(const SceneObject& page, std::vector<Wish>& found) {
  const bool isLayout = page.Get<LayoutGroup>().alive();
  for (const SceneObject* o : page.children()) {
    // Rows and cards come and go.
    const auto row = o->Get<Tarn::QXScrollRectItem>();
    if ((row && row->parentScrollRect()) || KindOf(*o, isLayout) == "cell" ||
        o->Get<Tarn::CharListItem>() || o->Get<Tarn::CoreListItem>() || IsPage(*o))
      continue;
    if (o->Get<Selectable>()) found.push_back(WishOf(*o));
    FindWishes(*o, found);
  }
}

// Each hero has his own, by his name or else that of his figure, which is the same in all
// languages.
std::map<std::string, char> CapitalsOfHeroes() {
  std::vector<Wish> wishes;
  for (auto& [id, hero] : Tarn::Datatable::dtHeroData) {
    const auto figure = Tarn::Datatable::dtCharData[hero->CharID];
    std::string name = hero->Name();
    if (figure) name += figure->PrefabName.substr(figure->PrefabName.find('_') + 1);
    std::erase_if(name, [](unsigned char c) { return !std::isalpha(c); });
    wishes.push_back({hero->Name(), Upper(name) + kCapitals});
  }
  return Grant(wishes, "");
}
bool IsFatalSkill(const Control* c) { return c->object->name() == "OnClickFatalSkill"; }
std::string KeysOf(const std::map<std::string, char>& meanings) {
  std::string keys;
  for (auto& [name, key] : meanings) keys += key;
  return keys;
}

}  // namespace

const Keys::Page& Keys::Of(const SceneObject& page) {
  const auto [known, isNew] = pages_.try_emplace(&page);
  Page& p = known->second;
  if (!isNew) return p;
  if (page.parent()) p = Of(PageAround(*page.parent()));
  // The bar on top and the menu stay while pages change.
  const auto hud = Tarn::HudManager::inst();
  if (const auto parts = page.Get<Tarn::HudController>(); parts && hud)
    for (const auto type : parts->types())
      if (const auto button = hud->GetHudObject(type)->GetInChildren<Selectable>(true))
        p.taken += Of(*hud->object()).KeyOf(*button->object());
  std::vector<Wish> wishes;
  FindWishes(page, wishes);
  std::erase_if(wishes, [&](auto& w) { return w.label.empty() || p.keys.contains(w.label); });
  p.keys.merge(Grant(wishes, p.taken + KeysOf(CapitalsOfHeroes())));
  p.taken += KeysOf(p.keys);
  return p;
}
char Keys::Page::KeyOf(const SceneObject& button) const {
  const auto known = keys.find(WishOf(button).label);
  return known == keys.end() ? '\0' : known->second;
}

bool Keys::WasKnown(char key, double now) const {
  const auto it = meanings_.find(static_cast<char32_t>(key));
  return it != meanings_.end() && it->second.until > now - kReaction;
}

void Keys::Deal(std::vector<Control*> controls, const Ref<SceneObject>& window, double now) {
  std::erase_if(pages_, [](auto& page) { return !page.first; });
  std::erase_if(controls, [](const Control* c) {
    return !c->CanBeChosen() || c->kind == Control::Kind::Hold;
  });
  // The window in front comes first, then those behind it, then the page.
  std::ranges::stable_sort(controls, {}, [&](const Control* c) {
    return c->window == window ? 0 : c->window ? 1 : 2;
  });
  std::string shown, kept;  // for what the pages may show besides
  const auto show = [&](Control& c, char key) {
    if (!key || shown.find(key) != shown.npos) return;
    shown += key;
    c.key = static_cast<char32_t>(key);
    Meaning& m = meanings_[c.key];
    if (m.label != c.label) m = {c.label, m.until > now - kReaction ? now : 0};
    m.until = now;
    c.isNewKey = m.since > now - kReaction;
  };

  const std::map<std::string, char> heroes = CapitalsOfHeroes();
  std::vector<Control*> things, lasting, buttons;
  for (Control* c : controls) {
    const bool isLasting = c->sort == Control::Sort::Lasting;
    if (isLasting && heroes.contains(c->label))
      show(*c, heroes.at(c->label));
    else if (isLasting || c->sort == Control::Sort::Thing)
      (isLasting ? lasting : things).push_back(c);
    else
      buttons.push_back(c);
  }
  const bool hasHeroes = !shown.empty();
  std::erase_if(buttons, [&](Control* c) {
    const SceneObject& around = PageAround(*c->object);
    const Page& page = Of(around);
    if (!around.Get<Tarn::HudManager>()) kept += page.taken;
    show(*c, page.KeyOf(*c->object));
    return c->key || c->window != window;
  });
  if (hasHeroes) kept += KeysOf(heroes);

  // As they stand in their window, list after list. What else can be pressed on them comes after
  // all.
  const auto count = [&](std::vector<Control*> counted, std::string keys) {
    std::erase_if(keys, [&](char k) { return (shown + kept).find(k) != shown.npos; });
    std::map<const SceneObject*, int> lists, windows;  // where each begins, and ends
    int next = std::ranges::any_of(counted, IsFatalSkill) ? kTeam : 0;
    for (const Control* c : counted) {
      int& end = windows[c->window.get()];
      if (lists.try_emplace(c->thing.list.get(), end).second) end += c->thing.rows;
      next = std::max(next, end);
    }
    std::set<std::pair<const SceneObject*, int>> rows;
    for (int begin = 0; !counted.empty() && !keys.empty(); begin += next, rows.clear())
      std::erase_if(counted, [&](Control* c) {
        const SceneObject* list = c->thing.list.get();
        const bool isFatal = IsFatalSkill(c);
        if (!isFatal && !rows.emplace(list, c->thing.row).second) return false;
        const int at = begin + lists[list] + c->thing.row + (isFatal ? kTeam : 0);
        show(*c, keys[static_cast<size_t>(at) % keys.size()]);
        return true;
      });
  };
  count(lasting, kCapitals);
  count(things, kDigits + kCapitals + kLetters);

  // What only code gives a name. Without any it takes no letter from those beside it.
  std::erase_if(buttons, [&](Control* c) { return show(*c, UsualKeyOf(c->label)), c->key; });
  std::vector<Wish> wishes;
  for (const Control* c : buttons) {
    const std::string keys = WishOf(*c->object).keys;
    wishes.push_back({std::to_string(wishes.size()),
                      (keys.empty() && !c->label.empty() ? WishesOf(c->label) : keys) + kDigits});
  }
  for (auto& [i, key] : Grant(wishes, shown + kept + KeysOf(heroes)))
    show(*buttons[std::stoul(i)], key);
}

}  // namespace App
