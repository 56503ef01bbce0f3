#include "app/screen/Symbols.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <unordered_map>

#include "app/screen/Box.h"
#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillTables.h"
#include "data/items/ItemLookup.h"
#include "data/items/ItemTables.h"
#include "data/items/ShopTables.h"
#include "data/world/GatherTables.h"
#include "framework/StringFormat.h"
#include "records/DeviceSaveManager.h"

namespace App {
namespace {

using namespace Tarn;
using enum Symbol::Kind;

struct Known {
  std::string_view picture;  // with "*" at its end, all that begin so
  Symbol symbol;
};
const Known kKnown[] = {
    {"Icon_Ether", {Text, "◆", 0xb48cff}},
    {"Icon_DarkEther", {Text, "◆", 0x8a63ff}},
    {"Icon_Ethereum", {Text, "◇", 0xd9b8ff}},
    {"Icon_Gold", {Text, "●", 0xf2c14e}},
    {"Icon_Cash", {Text, "♦", 0x5bc8ff}},
    {"Icon_CashRed", {Text, "♦", 0xff6b6b}},
    {"Icon_Energy", {Text, "↯", 0xffe066}},
    {"Icon_Lumber", {Text, "■", 0xc08a52}},
    {"Icon_Cubic", {Text, "■", 0x9fb4c7}},
    {"Icon_ArenaCurrency", {Text, "◎", 0xf2c14e}},
    {"Icon_FeverStar_Disable", {Text, "☆", Theme::kWeak}},
    {"Icon_FeverStar_*", {Text, "★", 0xffb347}},
    {"IconNoti_Empty", {}},
    {"IconNoti_*", {News}},
    {"IconState_Lock", {Locked}},
    {"Quest_Empty_Frame", {Text, "◇", Theme::kWeak}},
    {"IconState_Plus", {Text, "+", Theme::kText}},
    {"IconHero_Ban", {Text, "✗", 0xff6b6b}},
    {"IconSelect_*", {Text, "✓", 0x7ddf8a}},
    {"Core_List_Check", {Text, "✓", 0x7ddf8a}},
    {"Core_Select_*", {Text, "✓", 0x7ddf8a}},
    {"Core_Like", {Text, "♥", 0xff6b8a}},
    {"WinHP_On", {Text, "●", 0x7ddf8a}},
    {"WinHP_Off", {Text, "○", Theme::kWeak}},
    {"GameSetting_Sound_On", {Text, "♪", 0x7ddf8a}},
    {"GameSetting_Sound_Off", {Text, "♪", Theme::kWeak}},
    {"IconCardGold_*", {Text, "●", 0xf2c14e}},
    {"IconCardEther_*", {Text, "◆", 0xb48cff}},
};

// The number behind the last "_", or -1.
int NumberOf(std::string_view picture) {
  int number = -1;
  const std::string_view end = picture.substr(picture.rfind('_') + 1);
  std::from_chars(end.data(), end.data() + end.size(), number);
  return number;
}

std::string Lower(std::string_view name) {
  std::string lower(name);
  std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return std::tolower(c); });
  return lower;
}

// The tables' pictures in small letters, since icons of currencies are written in two ways.
std::unordered_map<std::string, std::string> NamesFromTables() {
  std::unordered_map<std::string, std::string> names;
  auto add = [&](const std::string& picture, const std::string& name) {
    if (!picture.empty() && !name.empty()) names.try_emplace(Lower(picture), name);
  };
  for (auto& [id, row] : Datatable::dtItemBase) add(row->Icon, row->Name());
  for (auto& [id, row] : Datatable::dtActiveSkill) add(row->Icon, row->Name());
  for (auto& [id, row] : Datatable::dtGather_Herb)
    add(row->ImageRes, Datatable::GetItemName(row->RewardItemID));
  for (auto& [id, row] : Datatable::dtGather_Vein) add(row->ImageRes, row->Name());
  for (auto& [id, row] : Datatable::dtGather_Tree) add(row->ImageRes, row->Name());
  for (auto& [id, row] : Datatable::dtHeroData)
    add(Datatable::GetHeroFaceImage(id), Datatable::GetHeroName(id));
  for (auto& [id, row] : Datatable::dtMonsterData)
    add(Datatable::GetMonsterFaceImage(id), Datatable::GetMonsterName(id));
  for (auto& [id, row] : Datatable::dtTarnData)
    add(Datatable::GetTarnFaceImage(id), Datatable::GetTarnName(id));
  for (auto& [id, row] : Datatable::dtTowerData)
    add(Datatable::GetCharFaceImage(row->CharID), row->Name());
  for (auto& [id, row] : Datatable::dtNPCData)
    add(Datatable::GetNPCFaceImage(id), Datatable::GetNPCName(id));
  const std::string language = DeviceSaveManager::Inst()->GetLanguage();
  for (auto& [id, row] : Datatable::dtCRMPopupDetail)
    add(ZU::Util::StringFormat(row->GoodsRes, language), Datatable::dtGoods[row->GoodsID0]->Name());
  return names;
}

Symbol Find(std::string_view picture) {
  for (const Known& k : kKnown) {
    const bool isPrefix = k.picture.ends_with('*');
    if (isPrefix ? picture.starts_with(k.picture.substr(0, k.picture.size() - 1))
                 : picture == k.picture)
      return k.symbol;
  }
  const int number = NumberOf(picture);
  const std::string_view group = picture.substr(0, picture.rfind('_'));
  if (group == "Quality" || group == "RankFrame" || group == "IconFrame")
    return {Quality, "", ColorOfQuality(number)};
  if (group == "SkillCount" || group == "SkillCount_Off") {
    Symbol s{Text, "", group == "SkillCount" ? Tint{0x7ddf8a} : Theme::kWeak};
    for (int i = 0; i < number; ++i) s.text += group == "SkillCount" ? "●" : "○";
    return s;
  }
  if (picture.starts_with("IconTreasureBox_") && !picture.starts_with("IconTreasureBox_Shadow"))
    return {Text, Datatable::GetUIText(UITextEnum::ITEM_TYPE_TREASURE_CHEST),
            ColorOfQuality(number)};
  auto text = [&](UITextEnum first) {
    return Symbol{Text, Datatable::GetUIText(To<UITextEnum>(ToInt(first) + number)), Theme::kWeak};
  };
  if ((group == "IconRole" || group == "Role") && number > 0) return text(UITextEnum::ROLE_START);
  if ((group == "IconRace" || group == "Race") && number > 0 && number <= ToInt(RACE::MACHINE))
    return text(UITextEnum::RACE_START);
  return {};
}

}  // namespace

Tint ColorOfQuality(int quality) {
  static constexpr Tint kColors[] = {Theme::kWeak, 0xd8dce4, 0x7ddf8a, 0x6fb3ff,
                                     0xc996ff,     0xffb347, 0xff7b6b};
  return kColors[std::clamp(quality, 0, static_cast<int>(std::size(kColors)) - 1)];
}

static std::unordered_map<std::string, std::string> names;
static std::map<std::string, Symbol, std::less<>> known;

void ReadSymbols() {
  static const void* tables = nullptr;
  static std::string language;
  std::string now = DeviceSaveManager::Inst()->GetLanguage();
  if (tables == &*Datatable::dtItemBase && language == now) return;
  tables = &*Datatable::dtItemBase, language = std::move(now);
  names = NamesFromTables();
  known.clear();
}

const Symbol& SymbolOf(std::string_view picture) {
  if (auto it = known.find(picture); it != known.end()) return it->second;
  Symbol s = Find(picture);
  if (s.kind == None)
    if (auto name = names.find(Lower(picture)); name != names.end())
      s = {Text, name->second, Theme::kText};
  return known.emplace(picture, std::move(s)).first->second;
}

}  // namespace App
