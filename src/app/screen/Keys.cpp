#include "app/screen/Keys.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <set>
#include <string_view>

#include "app/screen/Roles.h"
#include "cores/CoreList.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "engine/Selectable.h"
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

// Back, Close and OK share theirs with nothing.
const std::string kDigits = "1234567890", kLetters = "adefghijklmnpqrstuvwxyz",
                  kCapitals = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

// What is pressed most has the same letter in all languages.
constexpr std::pair<Tarn::UITextEnum, char> kUsual[] = {{COMMON_CLOSE, 'c'},
                                                        {COMMON_OK, 'o'},
                                                        {COMMON_TOUCHSCREEN, 'o'},
                                                        {POPUP_REWARDRESULT_SKIP, 'o'},
                                                        {TITLE_TOUCH_TO_START, 'o'},
                                                        {BATTLE_RESULT_RETURN, 'o'},
                                                        {COMMON_CANCEL, 'n'},
                                                        {LOBBY_MAIN_SEARCH, 's'},
                                                        {COMMON_EQUIP, 'e'},
                                                        {WORK_ROOM_TRANSMUT_START, 't'},
                                                        {AUTO_EXPLORATION_START_POPUP_START, 't'},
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

// The letters of a name, first those with which its words begin.
std::string LettersOf(std::string_view name) {
  std::string first, others;
  unsigned char before = ' ';
  for (const unsigned char c : name) {
    const bool isFirst = !std::isalpha(before) || (std::isupper(c) && std::islower(before));
    const auto lower = static_cast<char>(std::tolower(c));
    if (kLetters.find(lower) != kLetters.npos) (isFirst ? first : others) += lower;
    before = c;
  }
  return first + others;
}

char UsualKeyOf(const std::string& label) {
  for (auto& [id, key] : kUsual)
    if (label == Tarn::Datatable::GetUIText(id)) return key;
  return 0;
}

// A button that a page may show, by what it says itself, whatever code writes on it.
struct PageButton {
  explicit PageButton(const SceneObject& button, const SceneObject* on = nullptr);
  // They can be on the screen at the same time. Pages that lie in the same one exclude each other.
  bool Meets(const PageButton& o) const {
    return page->IsChildOf(o.page) || o.page->IsChildOf(page);
  }

  const SceneObject* page;
  std::string words;    // none when only code gives it any
  std::string letters;  // the best one first
  char usual = 0, key = 0;
  bool isLabelled = false;
};

// The words of a name in scene data, such as "OnClickBtn_RankUp".
std::string WordsIn(std::string name) {
  for (const std::string_view part :
       {"m_",    "OnClick", "OnPress",        "Btn",    "Button", "Object", "Obj",   "Image",
        "Texts", "Text",    "GrayScaleGroup", "Linker", "This",   "Item",   "Touch", "Check",
        "OK",    "Cancel",  "Background",     "root",   "Root"})
    for (size_t at; (at = name.find(part)) != name.npos;) name.replace(at, part.size(), " ");
  return name;
}
Ref<Tarn::UITextSetter> LabelOf(const SceneObject& o) {
  if (auto label = o.Get<Tarn::UITextSetter>()) return label;
  for (const SceneObject* k : o.children())
    if (!k->Get<Selectable>())
      if (auto label = LabelOf(*k)) return label;
  return {};
}

PageButton::PageButton(const SceneObject& button, const SceneObject* on)
    : page(on), words(WordsIn(button.name())), letters(LettersOf(words)) {
  if (letters.empty()) words.clear();
  if (words.find("Dialog") != words.npos) usual = 'o';  // goes on
  if (words.find("Achievement") != words.npos) usual = 'v';
  if (const auto label = LabelOf(button)) {
    words = label->Get();
    words.resize(std::min(words.find_first_of(":,"), words.size()));  // "More: ..."
    letters = LettersOf(words) + letters;
    isLabelled = true;
    for (auto& [id, sign] : kUsual)
      if (id == label->id()) usual = sign;
    if (!usual && words == "Back") usual = 'b';
  }
  // Few heroes begin so, who have capitals, too. They never stand beside cores.
  if (button.GetInChildren<Tarn::PlayerDataCallbackLinker>(true)) letters = "ZYXWQJUKV";
  if (page && page->Get<Tarn::CoreList>())
    for (char& c : letters) c = static_cast<char>(std::toupper(c));
}

bool IsPage(const SceneObject& o) {
  return std::ranges::any_of(o.components(), [](auto* c) { return RolesOf(c) & kPage; });
}

// Each hero has his own, by his name or else that of his figure, which is the same in all
// languages.
std::map<std::string, char> CapitalsOfHeroes() {
  std::map<std::string, char> capitals;
  std::string free = kCapitals;
  for (auto& [id, hero] : Tarn::Datatable::dtHeroData) {
    const auto figure = Tarn::Datatable::dtCharData[hero->CharID];
    std::string wishes = hero->Name();
    if (figure) wishes += figure->PrefabName.substr(figure->PrefabName.find('_') + 1);
    for (char& c : wishes) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
    const size_t best = (wishes += free).find_first_of(free);
    if (best != wishes.npos) std::erase(free, capitals[hero->Name()] = wishes[best]);
  }
  return capitals;
}

// Code has put it there when it was needed: copies have the names of their classes.
bool IsMade(const SceneObject& o) {
  return std::ranges::any_of(o.components(),
                             [&](auto* c) { return c->sceneClass().name == o.name(); });
}

// Deals letters to all buttons of a page and of those that lie in it.
class Letters {
 public:
  // The others are for what finds none of its own.
  Letters(const SceneObject& page, const std::string& others) : outer_(&page), others_(others) {
    // The bar on top and the menu stay while pages change.
    const auto hud = Tarn::HudManager::inst();
    if (const auto parts = page.Get<Tarn::HudController>(); parts && hud) {
      const Letters all(*hud->object(), others);
      for (const auto type : parts->types())
        if (const auto button = hud->GetHudObject(type)->GetInChildren<Selectable>(true)) {
          buttons_.emplace_back(*button->object(), &page);
          buttons_.back().key = all.Of(hud->object(), buttons_.back().words);
        }
    }
    Find(page, &page);
    // What belongs to the outer page comes first.
    std::ranges::stable_partition(buttons_, [&](auto& b) { return b.page == &page; });
    for (int round = 0; round <= kLastRound; ++round)
      for (PageButton& b : buttons_)
        if (!b.key) b.key = BestFor(b, round);
  }
  std::string all() const {
    std::string keys;
    for (const PageButton& b : buttons_) keys += b.key;
    return keys;
  }
  char Of(const SceneObject* page, const std::string& words) const {
    for (const PageButton& b : buttons_)
      if (b.page == page && b.words == words) return b.key;
    return 0;
  }

 private:
  void Find(const SceneObject& o, const SceneObject* page) {
    for (const SceneObject* k : o.children()) {
      const auto row = k->Get<Tarn::QXScrollRectItem>();
      if ((row && row->parentScrollRect()) ||
          (IsPage(*k) ? !IsPage(*page) : page != outer_ && IsMade(*k)))
        continue;
      if (k->Get<Selectable>()) buttons_.emplace_back(*k, page);
      // A sentence only says why something can't be done.
      if (!buttons_.empty() &&
          (buttons_.back().words.empty() || buttons_.back().words.ends_with('.')))
        buttons_.pop_back();
      Find(*k, IsPage(*k) ? k : page);
    }
  }
  // First all get their usual key, then the first letter of a word, then any of their own. What has
  // no label takes what is left.
  static constexpr int kLastRound = 3;
  char BestFor(const PageButton& button, int round) const {
    std::string wishes = round > 0 ? button.letters : std::string(button.usual != 0, button.usual);
    if (round == 1) wishes.resize(std::min<size_t>(wishes.size(), 1));
    if (round == kLastRound)
      wishes += others_;
    else if (round > 0 && !button.isLabelled)
      return 0;
    for (const PageButton& b : buttons_) {
      if (b.key && b.words == button.words && (b.page == button.page || b.usual)) return b.key;
      if (b.Meets(button)) std::erase(wishes, b.key);
    }
    return wishes.empty() ? '\0' : wishes.front();
  }

  const SceneObject* outer_;
  std::string others_;
  std::vector<PageButton> buttons_;
};

bool IsCounted(const Control& c) {
  return c.sort == Control::Sort::Thing || c.sort == Control::Sort::Lasting;
}

}  // namespace

void Keys::Deal(std::vector<Control*> controls, const Ref<SceneObject>& window, double now) {
  std::erase_if(controls, [](const Control* c) {
    return !c->CanBeChosen() || c->kind == Control::Kind::Hold;
  });
  std::ranges::stable_partition(controls, [&](const Control* c) { return c->window == window; });
  std::string shown, kept;  // for what the pages may show besides
  const auto isFree = [&](char key) {
    return shown.find(key) == shown.npos && kept.find(key) == kept.npos;
  };
  const auto show = [&](Control& c, char key) {
    if (shown.find(key) != shown.npos) return;
    shown += key;
    c.key = static_cast<char32_t>(key);
    Meaning& m = meanings_[c.key];
    if (m.label != c.label) m = {c.label, m.until > now - kReaction ? now : 0};
    m.until = now;
    c.isNewKey = m.since > now - kReaction;
  };
  const auto showFirst = [&](Control& c, const std::string& wishes) {
    if (const auto key = std::ranges::find_if(wishes, isFree); key != wishes.end()) show(c, *key);
  };

  const std::map<std::string, char> heroes = CapitalsOfHeroes();
  const auto isHero = [&](const Control* c) {
    return c->sort == Control::Sort::Lasting && heroes.contains(c->label);
  };
  if (std::ranges::any_of(controls, isHero))
    for (auto& [name, key] : heroes) kept += key;
  for (Control* c : controls)
    if (isHero(c)) show(*c, heroes.at(c->label));

  std::string others = kLetters + kCapitals;
  for (auto& [name, key] : heroes) std::erase(others, key);
  std::map<const SceneObject*, Letters> letters;
  std::vector<Control*> nameless;
  for (Control* c : controls) {
    if (IsCounted(*c)) continue;
    const SceneObject* page = c->thing.page ? c->thing.page.get() : c->object->root();
    const SceneObject* outer = page;
    for (const SceneObject* o = page; o; o = o->parent().get())
      if (IsPage(*o)) outer = o;
    const auto [dealt, isNew] = letters.try_emplace(outer, *outer, others);
    if (isNew && !page->Get<Tarn::HudManager>()) kept += dealt->second.all();
    const PageButton button(*c->object);
    if (const char key = c->thing.isReused ? 0 : dealt->second.Of(page, button.words))
      show(*c, key);
    if (!c->key && c->window == window) nameless.push_back(c);
  }

  // As they stand, list after list. What else can be pressed on them comes after all.
  const auto count = [&](std::vector<Control*> things, std::string keys) {
    std::erase_if(keys, std::not_fn(isFree));
    std::map<const SceneObject*, int> lists;  // where each begins
    int next = 0;
    for (const Control* c : things)
      if (lists.try_emplace(c->thing.list.get(), next).second) next += c->thing.rows;
    next = std::max(next, kTeam);
    std::set<std::pair<const SceneObject*, int>> rows;
    for (int begin = 0; !things.empty() && !keys.empty(); begin += next, rows.clear())
      std::erase_if(things, [&](Control* c) {
        const SceneObject* list = c->thing.list.get();
        const bool isFatal = c->object->name() == "OnClickFatalSkill";
        if (!isFatal && !rows.emplace(list, c->thing.row).second) return false;
        const int at = begin + lists[list] + c->thing.row + (isFatal ? kTeam : 0);
        show(*c, keys[static_cast<size_t>(at) % keys.size()]);
        return true;
      });
  };
  std::vector<Control*> things, lasting;
  for (Control* c : controls)
    if (IsCounted(*c) && !c->key) (c->sort == Control::Sort::Thing ? things : lasting).push_back(c);
  count(lasting, kCapitals);
  count(things, kDigits + kCapitals + kLetters);
  for (Control* c : nameless) {
    const char usual = UsualKeyOf(c->label);
    showFirst(*c, std::string(usual != 0, usual) + LettersOf(c->label) + others + kDigits);
  }
}

}  // namespace App
