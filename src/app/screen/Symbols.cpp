/*
 * Turns the name of a sprite, with an optional caption, into a sign, name or colour that a
 * terminal can show. SymbolOf tries the fixed signs, then the currencies, then names that end in a
 * number, and at last falls back on the caption. Legend builds the help from the state and
 * currency tables, so a change there reaches it too. Names of items are read from the game's data
 * at each call, and nothing is kept between calls.
 */
#include "app/screen/Symbols.h"

#include <algorithm>
#include <charconv>

#include "app/screen/Box.h"
#include "data/Texts.h"
#include "data/items/ItemTables.h"
#include "data/types/CharacterTypes.h"
#include "data/types/SpecialItemID.h"
#include "engine/TextRuns.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Tarn;
using enum Symbol::Kind;

struct Known {
  std::string_view picture;
  Symbol symbol;
};
// The first match wins, so an exact name must stand before a pattern that covers it: behind
// "IconNoti_*", "IconNoti_Empty" would become a news mark. Entries with {} stay scenery even when
// there is a caption.
const Known kKnown[] = {
    {"Icon_FeverStar_Disable", {Text, "☆", Theme::kWeak}},
    {"Icon_FeverStar_*", {Text, "★", 0xffb347}},
    {"IconNoti_Empty", {Blank}},
    {"IconNoti_*", {.kind = Mark, .state = State::News}},
    {"IconState_Lock", {.kind = Mark, .state = State::Locked}},
    {"Quest_Empty_Frame", {}},
    {"IconState_Plus", {}},
    {"IconHero_Ban", {Text, "✗", 0xff6b6b}},
    {"IconHero_Ban_Rank", {Text, "✗", 0xff6b6b}},
    {"IconHero_Penalty", {Text, "▼", 0xff7b6b}},
    {"IconSelect_*", {Text, "✓", 0x7ddf8a}},
    {"Core_List_Check", {Text, "✓", 0x7ddf8a}},
    {"Core_Select_*", {Text, "✓", 0x7ddf8a}},
    {"Core_Like", {Text, "♥", 0xff6b8a}},
    {"WinHP_On", {Text, "✓", 0x7ddf8a}},
    {"GameSetting_Sound_On", {Text, "♪", 0x7ddf8a}},
    {"GameSetting_Sound_Off", {Text, "✗", Theme::kWeak}},
    {"ICON_GOOGLE", {Text, "Google", Theme::kText}},
    {"ICON_APPLE", {Text, "Apple", Theme::kText}},
    {"ICON_TUVO", {Text, "Web login", Theme::kText}},
};

// Each has a sign of its own, or its name.
struct Currency {
  std::string_view picture;
  int32_t idItem;
  // When null, SymbolOf shows the item's name instead, and Legend leaves the currency out.
  const char* sign = nullptr;
  Tint color = Theme::kText;
};
// Rows with the same sign stand together, because Legend drops a repeated sign only when it comes
// directly after itself.
const Currency kCurrencies[] = {
    {"Icon_Gold", SpecialItemID::Gold, "◉", 0xf2c14e},
    {"IconCardGold_*", SpecialItemID::Gold, "◉", 0xf2c14e},
    {"Icon_CashRed", SpecialItemID::CashRed, "✧", 0xff6b6b},
    {"Icon_Cash", SpecialItemID::Cash, "✦", 0x5bc8ff},
    {"IconCardCash_*", SpecialItemID::Cash, "✦", 0x5bc8ff},
    {"Icon_Ether", SpecialItemID::Ether, "◆", 0xb48cff},
    {"IconCardEther_*", SpecialItemID::Ether, "◆", 0xb48cff},
    {"Icon_Ethereum", SpecialItemID::Ethereum, "❖", 0xd9b8ff},
    {"Icon_Energy", SpecialItemID::Energy, "↯", 0xffe066},
    {"Icon_DarkEther", SpecialItemID::DarkEther, "◈", 0x9a7cff},
    {"Base_ResourceIcon0_Building_2", SpecialItemID::DarkEther, "◈", 0x9a7cff},
    {"Donation_Icon_DarkEther_*", SpecialItemID::DarkEther, "◈", 0x9a7cff},
    {"Icon_Lumber", SpecialItemID::Lumber, "≡", 0xc08a52},
    {"Base_ResourceIcon0_Building_3", SpecialItemID::Lumber, "≡", 0xc08a52},
    {"Donation_Icon_Lumber_*", SpecialItemID::Lumber, "≡", 0xc08a52},
    {"Icon_Cubic", SpecialItemID::Cubic, "■", 0x9fb4c7},
    {"Base_ResourceIcon0_Building_4", SpecialItemID::Cubic, "■", 0x9fb4c7},
    {"Donation_Icon_Cubic_*", SpecialItemID::Cubic, "■", 0x9fb4c7},
    {"Icon_ArenaCurrency", SpecialItemID::ArenaCurrency, "✪", 0xf2c14e},
    {"Icon_GuildPoint", SpecialItemID::GuildPoint},
    {"Icon_GuildCoin", SpecialItemID::GuildCoin},
    {"Icon_DungeonToken", SpecialItemID::DungeonToken},
    {"Icon_BaseExp", SpecialItemID::BaseExp},
    {"Icon_HeroExp", SpecialItemID::BaseExp},
};

std::string NameOf(const Currency& c) {
  const auto item = Datatable::dtItemBase[c.idItem];
  return item ? item->Name() : "";
}

// With "*" at its end, a name means all that begin so.
bool IsCalled(std::string_view picture, std::string_view name) {
  return name.ends_with('*') ? picture.starts_with(name.substr(0, name.size() - 1))
                             : picture == name;
}

// The number behind the last "_", or -1.
int NumberOf(std::string_view picture) {
  int number = -1;
  // Without a "_", rfind gives npos and adding 1 wraps it to 0, so the whole name is parsed.
  // from_chars leaves the -1 alone where no number begins: "Quality_3" gives 3, "RankFrame_Item"
  // -1.
  const std::string_view end = picture.substr(picture.rfind('_') + 1);
  std::from_chars(end.data(), end.data() + end.size(), number);
  return number;
}

}  // namespace

Tint ColorOfQuality(int quality) {
  static constexpr Tint kColors[] = {0xb4bbc8, 0xd8dce4, 0x7ddf8a, 0x6fb3ff,
                                     0xc996ff, 0xffb347, 0xff7b6b};
  // A name without a number comes in as -1 and gets the first colour; 7 and more get the last.
  return kColors[std::clamp(quality, 0, static_cast<int>(std::size(kColors)) - 1)];
}

// The state is the index, so the rows must keep the order of State. The array takes its size from
// them, and the compiler wouldn't notice that a new state has no row.
const StateSign& SignOf(State state) {
  static constexpr StateSign kSigns[] = {{"●", Theme::kNews, "new, or something waits"},
                                         {"!", Theme::kNews, "helps a quest"},
                                         {"⊘", Theme::kWeak, "locked"},
                                         {"✓", 0x7ddf8a, "done or taken"},
                                         {"∅", Theme::kWeak, "sold out"},
                                         {"▸", Theme::kFocus, "today, now"},
                                         {"+", 0x7ddf8a, "fits this battle well"}};
  return kSigns[static_cast<size_t>(state)];
}

std::string Legend(bool hasGrays) {
  std::string all;
  auto add = [&](std::string sign, const std::string& meaning) {
    sign += " " + Translate(meaning);
    // No line breaks within.
    for (size_t at; (at = sign.find(' ')) != sign.npos;) sign.replace(at, 1, "\u00a0");
    // These plain spaces are added after the replacement, so a line can still break between two
    // entries.
    all += sign + "   ";
  };
  for (int i = 0; i < static_cast<int>(State::Count); ++i) {
    const StateSign& s = SignOf(static_cast<State>(i));
    add(s.sign, s.meaning);
  }
  if (!hasGrays) add(Encoded(kGrayed), "not now, not yet, or no more");
  add("▲1", "rank");
  add("R SR SSR", "rarer and rarer");
  add("▲ ▼", "stronger or weaker in a battle");
  add("↓", "the boss is after this hero");
  all += '\n';
  const char* last = "";
  // Several pictures share a currency: the two rows of gold give one entry, as the second has the
  // sign that was listed last. Characters are compared here, not addresses.
  for (const Currency& c : kCurrencies)
    if (const std::string name = NameOf(c);
        c.sign && !name.empty() && std::string_view(c.sign) != std::exchange(last, c.sign))
      add(c.sign, name);
  return all;
}

Symbol SymbolOf(std::string_view picture, std::string_view caption) {
  for (const Known& k : kKnown)
    if (IsCalled(picture, k.picture)) {
      Symbol s = k.symbol;
      s.text = Translate(s.text);
      if (!caption.empty()) s.text = Engine::PlainText(caption) + " " + s.text;
      return s;
    }
  for (const Currency& c : kCurrencies)
    if (IsCalled(picture, c.picture)) {
      const std::string name = NameOf(c);
      // A purse may use the picture of gold. With the caption "Purse" the coin sign would hide
      // what it is, so the search ends, and for "Icon_Gold" the last return gives the caption.
      if (!caption.empty() && caption != name) break;  // it is lent to another thing
      return {Text, c.sign ? c.sign : name, c.color, name};
    }
  // "SkillCount_Off_2" splits into the group "SkillCount_Off" and 2; a name without "_" is its own
  // group.
  const int number = NumberOf(picture);
  const std::string_view group = picture.substr(0, picture.rfind('_'));
  // Has to come before the next test, which would see the group "RankFrame" with -1 and give the
  // colour of quality 0.
  if (picture == "RankFrame_Item") return {};
  if (group == "Quality" || group == "RankFrame" || group == "IconFrame")
    return {Quality, Engine::PlainText(caption), ColorOfQuality(number)};
  if (group == "SkillCount" || group == "SkillCount_Off") {
    Symbol s{Text, "", group == "SkillCount" ? Tint{0x7ddf8a} : Theme::kWeak};
    for (int i = 0; i < number; ++i) s.text += group == "SkillCount" ? "▰" : "▱";
    return s;
  }
  if (picture == "Icon_DailyDungeonToken")
    return {Text, Datatable::GetUIText(UITextEnum::DailyDungeonToken), Theme::kText};
  if (picture.starts_with("IconTreasureBox_") && !picture.starts_with("IconTreasureBox_Shadow"))
    return {Text, Datatable::GetUIText(UITextEnum::ITEM_TYPE_TREASURE_CHEST),
            ColorOfQuality(number)};
  // The number counts from the START entry: "IconRole_2" reads the text two places behind
  // ROLE_START. Both uses first rule out 0 and -1, which would give START itself or the text
  // before it.
  auto text = [&](UITextEnum first) {
    return Symbol{Text, Datatable::GetUIText(To<UITextEnum>(ToInt(first) + number)), Theme::kWeak};
  };
  if ((group == "IconRole" || group == "Role") && number > 0) return text(UITextEnum::ROLE_START);
  if ((group == "IconRace" || group == "Race") && number > 0 && number <= ToInt(RACE::MACHINE))
    return text(UITextEnum::RACE_START);
  // An unknown picture counts as scenery unless a caption says what it shows.
  if (caption.empty()) return {};
  return {Text, Engine::PlainText(caption), Theme::kText};
}

}  // namespace App
