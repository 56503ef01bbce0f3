#include "app/screen/Keys.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <iterator>
#include <string_view>

#include "account/AccountDataStore.h"
#include "app/screen/Roles.h"
#include "app/screen/Things.h"
#include "cores/CoreEquipList.h"
#include "cores/CoreListItem.h"
#include "data/Texts.h"
#include "data/types/EnumNames.h"
#include "engine/Layout.h"
#include "engine/Selectable.h"
#include "heroes/CharListItem.h"
#include "heroes/HeroList.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnHeroData.h"
#include "ui/HudManager.h"
#include "ui/PlayerDataCallbackLinker.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRectItem.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;
using enum Tarn::UITextEnum;
using Sort = Control::Sort;

constexpr size_t kFavourites = 10;

// Who may have which keys, the best one first. What leaves a window shares its letter with nothing.
const std::string kLetters = "adefghijkmpqrstuvwxyz", kNumbers = "1234567890";
struct Others {
  std::string capitals;  // heroes, what else stands in a row, lists that stay
  std::string spare;     // buttons that find no letter
};
// A Korean input method makes other capitals small. Signs on numbers stay what they are.
const Others& OthersNow() {
  static const Others kUsual{"ABCDEFGHILMNRSTV", "ZYXWUQPOKJ"}, kKorean{"QWERTOP", "!@#$%^&*~="};
  return Tarn::DeviceSaveManager::Inst()->GetLanguage() == "ko" ? kKorean : kUsual;
}

// These have the same letter on all pages and in all languages. By o, c, n and b Choice.cpp knows
// what leaves a window or page.
constexpr std::pair<Tarn::UITextEnum, char> kUsual[] = {
    {COMMON_CLOSE, 'c'},
    {COMMON_OK, 'o'},
    {COMMON_TOUCHSCREEN, 'o'},
    {POPUP_REWARDRESULT_SKIP, 'k'},
    {TITLE_TOUCH_TO_START, 'o'},
    {BATTLE_RESULT_RETURN, 'o'},
    {COMMON_CANCEL, 'n'},
    {LOBBY_MAIN_SEARCH, 's'},
    {AUTO_EXPLORATION_STOP, 'x'},
    {WORK_ROOM_TRANSMUT_START, 't'},
    {AUTO_EXPLORATION_START_POPUP_START, 't'},
    {COMMON_LEVELUP, 'l'},
    {COMMON_MAXLEVEL_TEXT, 'l'},  // in its place
    {HERO_LIMITBREAK, 'x'},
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
    {LOBBY_MAIN_HOTTIME, 'u'},
    {BASE_NAVIGATION_BUTTON_TYPE_INFO, 'i'},
    {BASE_NAVIGATION_BUTTON_TYPE_UPGRADE, 'u'},
    {BASE_NAVIGATION_BUTTON_TYPE_SAVE, 'e'},
    {BASE_NAVIGATION_BUTTON_TYPE_DEFENSE, 'd'},
    {BASE_BATTLE_LOG_ICON, 'r'},
    {LOBBY_MAIN_ACHIEVEMENT, 'v'},
    {TERMS_OF_SERVICE_GAME_START, 'p'}};
// What only code gives a name has no text id.
char UsualKeyOf(const std::string& label, Tarn::UITextEnum text = NONE) {
  if (text == NONE && (label == "Back" || label == Tarn::Translate("Back"))) return 'b';
  for (auto& [id, key] : kUsual)
    if (text == NONE ? label == Tarn::Datatable::GetUIText(id) : text == id) return key;
  return 0;
}

// Which of the keys are letters of some words, first those with which they begin.
std::string LettersOf(std::string_view words, std::string_view keys) {
  std::string first, others;
  unsigned char before = ' ';
  for (const unsigned char c : words) {
    for (const int sign : {std::tolower(c), std::toupper(c)})
      if (keys.find(static_cast<char>(sign)) != keys.npos)
        (std::isalpha(before) ? others : first) += static_cast<char>(sign);
    before = c;
  }
  return first + others;
}

// Everybody's first wish comes before anybody's second.
struct Wish {
  std::string name, keys;
  char usual = 0;  // others may have it, too
};
std::map<std::string, char> Grant(const std::vector<Wish>& wishes, std::string& taken) {
  std::map<std::string, char> granted;
  for (const Wish& w : wishes)
    if (w.usual) taken += granted[w.name] = w.usual;
  size_t most = 0;
  for (const Wish& w : wishes) most = std::max(most, w.keys.size());
  for (size_t rank = 0; rank < most; ++rank)
    for (const Wish& w : wishes)
      if (rank < w.keys.size() && taken.find(w.keys[rank]) == taken.npos &&
          granted.try_emplace(w.name, w.keys[rank]).second)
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
// By what scene data writes on a button, whatever code makes of it. Different ones may read alike.
Wish WishOf(const SceneObject& button) {
  const std::string& spare = OthersNow().spare;
  if (button.GetInChildren<Tarn::PlayerDataCallbackLinker>(true)) return {button.name(), spare};
  const auto label = LabelOf(button);
  if (!label) return {};
  const std::string words = label->Get();
  std::string name = words.substr(0, words.find(':'));  // "More: ..."
  if (label->id() != NONE) name = Tarn::EnumName(label->id());
  const std::string letters =
      LettersOf(words + " " + name.substr(name.rfind('_') + 1), kLetters) + kLetters;
  // Tools that lists seldom show leave the letters to what is always there.
  const bool isSeldom =
      button.GetInParents<Tarn::CoreEquipList>() || label->id() == COMMON_SELECT_HERO_RACE;
  return {name, isSeldom ? spare + letters : letters + spare, UsualKeyOf(words, label->id())};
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

char KeyOf(const std::string& name, const std::map<std::string, char>& keys) {
  const auto known = keys.find(name);
  return known == keys.end() ? '\0' : known->second;
}

// Those whom the player has raised most have a letter of their names everywhere, or else of their
// figures, which are the same in all languages.
std::map<std::string, char> KeysOfFavourites(std::string& taken) {
  const auto store = Tarn::AccountDataStore::instance();
  if (!store) return {};
  std::vector<Tarn::Rec<Tarn::TarnHeroData>> heroes;
  for (auto& [id, hero] : store->heroes) heroes.push_back(hero);
  std::ranges::sort(heroes, {}, [](auto& h) { return std::tuple(-h->level, -h->evo, h->idHero); });
  const std::string& keys = OthersNow().capitals;
  heroes.resize(std::min({heroes.size(), keys.size(), kFavourites}));
  std::ranges::sort(heroes, {}, [](auto& h) { return h->idHero; });
  std::vector<Wish> wishes;
  for (auto& h : heroes) {
    const std::string figure = h->prefabName();
    wishes.push_back({std::to_string(h->idHero),
                      LettersOf(h->name() + figure.substr(figure.find('_') + 1), keys) + keys});
  }
  return Grant(wishes, taken);
}
// Of those in lists from which the player chooses one; empty for all others.
std::string HeroOf(const Control& c) {
  const auto card = c.object->GetInParents<Tarn::CharListItem>();
  const bool isHero =
      c.sort == Sort::Lasting && card && card->GetCharType() == Tarn::CHARACTER_TYPE::HERO;
  return isHero ? std::to_string(card->GetID()) : "";
}
// Areas have numbers of their own, some of which may be missing.
size_t RowOf(const Control& row, size_t next) {
  const int number = row.isOnMap ? std::atoi(row.label.c_str()) : 0;
  return number > 0 ? static_cast<size_t>(number - 1) : next;
}

}  // namespace

const Keys::Page& Keys::Of(const SceneObject& page) {
  const auto [known, isNew] = pages_.try_emplace(&page);
  Page& p = known->second;
  if (!isNew) return p;
  if (page.parent() && !page.Get<Tarn::PopupUI>()) p = Of(PageAround(*page.parent()));
  // The bar on top and the menu stay while pages change.
  const auto hud = Tarn::HudManager::inst();
  if (const auto parts = page.Get<Tarn::HudController>(); parts && hud)
    for (const auto type : parts->types())
      if (const auto button = hud->GetHudObject(type)->GetInChildren<Selectable>(true))
        p.taken += KeyOf(WishOf(*button->object()).name, Of(*hud->object()).keys);
  std::vector<Wish> wishes;
  FindWishes(page, wishes);
  std::erase_if(wishes, [&](auto& w) { return w.name.empty() || p.keys.contains(w.name); });
  p.keys.merge(Grant(wishes, p.taken));
  return p;
}

bool Keys::WasKnown(char key, double now) const {
  const auto it = meanings_.find(static_cast<char32_t>(key));
  return it != meanings_.end() && it->second.until > now - kReaction;
}

// One dealing: who comes first takes first.
class Keys::Round {
 public:
  Round(Keys& keys, const std::vector<Control*>& controls, double now) : keys_(keys), now_(now) {
    for (const Control* c : controls) {
      if (!c->isReachable) continue;
      const SceneObject& page = PageAround(*c->object);
      if (!page.Get<Tarn::HudManager>()) kept_ += keys_.Of(page).taken;
      // Its tabs may leave nobody.
      if (!HeroOf(*c).empty() || c->object->GetInParents<Tarn::HeroList>()) kept_ += keptForHeroes_;
    }
  }

  // Those that mean the same here whatever else is shown, and lists that stay.
  void DealLasting(const std::vector<Control*>& here) {
    for (Control* c : here)
      Give(*c, {c->sort == Sort::Thing || c->sort == Sort::Lasting
                    ? KeyOf(HeroOf(*c), favourites_)
                    : KeyOf(WishOf(*c->object).name, keys_.Of(PageAround(*c->object)).keys)});
    for (Control* c : here)  // what only code gives a name
      if (c->sort == Sort::Button) Give(*c, {UsualKeyOf(c->label)});
    for (Control* c : here)
      if ((c->sort == Sort::Lasting || c->sort == Sort::Tab) && HeroOf(*c).empty())
        Give(*c, Free(others_.capitals + kLetters));
  }

  // Rows are counted as they stand; the last numbers are for those whose own is taken in front.
  // What else is in a row has the capital of the same place. Tells which capitals rows may need.
  std::string DealRows(const std::vector<Control*>& here) {
    std::map<std::pair<const SceneObject*, int>, size_t> rows;
    std::vector<std::tuple<Control*, size_t, bool>> counted;
    for (Control* c : here) {
      if (c->key || c->sort != Sort::Thing) continue;
      const auto [row, isNew] =
          rows.try_emplace({c->thing.list.get(), c->thing.row}, RowOf(*c, rows.size()));
      counted.emplace_back(c, row->second, isNew);
    }
    std::string numbers = kNumbers,
                last = Free(kNumbers.substr(std::min(rows.size(), kNumbers.size())));
    for (char& n : numbers)
      if (shown_.find(n) != shown_.npos) n = last.empty() ? '\0' : last.front(), last.erase(0, 1);
    const std::string seconds = Free(others_.capitals);
    for (const auto& [c, at, isFirst] : counted)
      if (const std::string& keys = isFirst ? numbers : seconds; at < keys.size())
        Give(*c, {keys[at]});
    return seconds.substr(0, rows.size());
  }

  void DealRest(const std::vector<Control*>& here, const std::string& keptForRows) {
    const auto& [capitals, spare] = others_;
    // Lists that grow take the last ones last.
    const std::string all =
        kLetters + spare + kNumbers + std::string(capitals.rbegin(), capitals.rend());
    // The card of the hero that a page is about stays while others come and go.
    for (Control* c : here)
      if (c->sort == Sort::Button && c->object->GetInParents<Tarn::CharListItem>())
        Give(*c, Free(all));
    // For the other heroes, so that few of them change when another tab opens: what rows need last.
    // What is put into a row may bring one of the capitals.
    std::string forOthers = "7890" + Without(capitals, keptForHeroes_) + "123456";
    forOthers = Without(forOthers, keptForRows);
    size_t others = 0;
    for (Control* c : here)
      if (!c->key && !HeroOf(*c).empty() && others < forOthers.size())
        Give(*c, {forOthers[others++]});
    std::string backwards = spare + kLetters;  // the best ones are for what stands beside them
    std::ranges::reverse(backwards);
    for (Control* c : here)
      if (!HeroOf(*c).empty()) Give(*c, Free(backwards + all));
    // A choice may bring buttons that the page doesn't know: they have what its things leave.
    for (Control* c : here)
      if (c->sort != Sort::Button) Give(*c, Free(all));
    for (Control* c : here) Give(*c, Free(LettersOf(c->label, kLetters) + all) + all);
  }

 private:
  static std::string Without(std::string keys, std::string_view others) {
    std::erase_if(keys, [&](char k) { return others.find(k) != others.npos; });
    return keys;
  }
  std::string Free(const std::string& keys) const { return Without(keys, shown_ + kept_); }

  // The first of them that nobody has.
  void Give(Control& c, const std::string& keys) {
    const size_t first = keys.find_first_not_of(shown_);
    if (c.key || !c.isReachable || first == keys.npos) return;
    shown_ += keys[first];
    c.key = static_cast<char32_t>(keys[first]);
    Meaning& m = keys_.meanings_[c.key];
    // A button that has switched over is still the same.
    if (m.label != c.label && (m.object != c.object || c.thing.isReused))
      m.since = m.until > now_ - kReaction ? now_ : 0;
    m.object = c.object, m.label = c.label, m.until = now_;
    c.isNewKey = m.since > now_ - kReaction;
  }

  Keys& keys_;
  const double now_;
  const Others& others_ = OthersNow();
  std::string shown_ = std::string(1, '\0');
  std::string kept_, keptForHeroes_;  // for what the pages may show besides
  const std::map<std::string, char> favourites_ = KeysOfFavourites(keptForHeroes_);
};

static bool TakesKey(const Control& c) {
  // A core beside the list on a page was chosen there: the key that did it takes it back.
  const bool isChosen =
      !c.window && c.sort != Sort::Thing && c.object->GetInParents<Tarn::CoreListItem>();
  return !isChosen && !c.area.empty() && c.kind != Control::Kind::List &&
         c.kind != Control::Kind::Hold;
}

void Keys::Deal(std::vector<Control*> controls, const Ref<SceneObject>& window, bool isPageInUse,
                double now) {
  std::erase_if(pages_, [](auto& page) { return !page.first; });
  std::erase_if(controls, [](const Control* c) { return !TakesKey(*c); });
  Round round(*this, controls, now);
  // What lies in front is dealt completely before what lies behind it.
  for (const int depth : {0, 1, 2}) {
    std::vector<Control*> here;
    std::ranges::copy_if(controls, std::back_inserter(here), [&](const Control* c) {
      return depth == (c->window == window ? 0 : c->window ? 1 : 2);
    });
    round.DealLasting(here);
    const std::string keptForRows = round.DealRows(here);
    if (depth == 0 || isPageInUse) round.DealRest(here, keptForRows);
  }
}

}  // namespace App
