/*
 * Checks that the sample world is complete and consistent: references lead to rows, items and
 * crafts can be had, settings fit their tables and texts are there. Each test loads the tables
 * first. The helpers read cells as plain text through the column descriptions that tables carry,
 * and gather them in sets, so that a check is a lookup. Paths are relative, so the tests must run
 * from the folder that holds practice/world.
 */
#include "practice/World.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <regex>
#include <set>

#include "data/SampleTables.h"
#include "data/Table.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/items/CraftTables.h"
#include "data/items/ItemTables.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/ItemTypes.h"
#include "data/world/StageTables.h"
#include "engine/MainThread.h"
#include "practice/Folder.h"

namespace Practice {
namespace {

using Tarn::Datatable::Column;
using Tarn::Datatable::TableBase;

// The parts of a cell that may refer to rows: "1001,1002" has two.
std::vector<std::string> PartsOf(const Column& column, const void* row) {
  // The row comes without its type, so the cell is found by its byte offset. What isn't an Int is
  // read as a std::string, so just these two kinds of column may be asked for.
  const char* cell = static_cast<const char*>(row) + column.offset;
  if (column.type == Column::Type::Int)
    return {std::to_string(*reinterpret_cast<const int32_t*>(cell))};
  // Starts with one empty part: "1001, 1002" gives two parts without the space, and an empty cell
  // gives one empty part, which LostReferences skips.
  std::vector<std::string> parts(1);
  for (char c : *reinterpret_cast<const std::string*>(cell)) {
    if (c == ',')
      parts.emplace_back();
    else if (c != ' ')
      parts.back() += c;
  }
  return parts;
}

const Column& ColumnOf(const TableBase& table, std::string_view name) {
  for (const Column& column : table.columns())
    if (column.name == name) return column;
  throw std::runtime_error("table " + std::string(table.name()) + " has no column " +
                           std::string(name));
}

std::set<std::string> Values(TableBase& table, std::string_view column) {
  const auto keys = table.Keys();
  if (column.empty()) return {keys.begin(), keys.end()};
  std::set<std::string> values;
  for (const std::string& key : keys)
    for (auto& part : PartsOf(ColumnOf(table, column), table.FindForOverride(key)))
      values.insert(std::move(part));
  return values;
}

// References to rows that the sample world doesn't have.
std::string LostReferences() {
  std::string lost;
  for (TableBase* table : TableBase::All()) {
    std::map<std::string_view, std::set<std::string>> known;  // by column
    std::map<std::string_view, std::string> tables;
    for (const auto& reference : table->references()) {
      TableBase* other = TableBase::Find(reference.table);
      if (!other) throw std::runtime_error("no table " + std::string(reference.table));
      // A column may refer to several tables. Their values are united, so a part is lost only when
      // none of them has it.
      known[reference.column].merge(Values(*other, reference.tableColumn));
      tables[reference.column].append(" ").append(reference.table);
    }
    // An empty part or 0 refers to nothing: of "1001,0" only 1001 is looked up.
    for (const auto& [name, values] : known)
      for (const std::string& key : table->Keys())
        for (const std::string& part : PartsOf(ColumnOf(*table, name), table->FindForOverride(key)))
          if (!part.empty() && part != "0" && !values.contains(part))
            lost += std::string(table->name()) + " " + key + ": " + std::string(name) + " " + part +
                    " isn't in" + tables[name] + "\n";
  }
  return lost;
}

// Items that something in the tables gives, or that are made from others.
std::set<std::string> ItemsToBeHad() {
  std::set<std::string> items;
  for (TableBase* table : TableBase::All()) {
    if (table->name() == "CostumeData" || table->name() == "Equipment") continue;  // what they are
    for (const auto& reference : table->references()) {
      const std::string_view column = reference.column;
      // Judged by the column's name: ItemID_1, or a name that ends in QuestItem, counts as giving
      // the item when it refers to ItemBase. Other columns may mention an item without giving it.
      const bool isGiven = column.ends_with("QuestItem") || column.starts_with("ItemID") ||
                           column.starts_with("RewardItemID") || column == "TargetItemID";
      if (reference.table == "ItemBase" && isGiven) items.merge(Values(*table, column));
    }
  }
  for (const auto& [id, item] : Tarn::Datatable::dtItemBase)
    if (item->MaterialID != 0) items.insert(std::to_string(id));
  const Engine::Value account = ReadJson("practice/world/account.json");
  for (const auto& [id, count] : account.Find("item")->AsMap()) items.insert(id);
  return items;
}

struct WorldTest : testing::Test {
  WorldTest() { Engine::ResetWorld(); }
  ~WorldTest() override { Engine::ResetWorld(); }
};

TEST_F(WorldTest, RowsReferToRowsThatExist) {
  LoadTables();
  // Comparing the text rather than a flag makes a failure print the lost references.
  EXPECT_EQ(LostReferences(), "");
}

// Where only its picture is shown, that tells its name.
TEST_F(WorldTest, EveryItemCanBeHadAndHasAPictureOfItsOwn) {
  LoadTables();
  const auto known = ItemsToBeHad();
  std::set<std::string> pictures;
  for (const auto& [id, item] : Tarn::Datatable::dtItemBase) {
    const bool isCurrency = item->InvenHidden != 0;
    const bool isOfOldCores = Tarn::ITEM_TYPE::EVOELEMENT_MATERIAL == item->Type;
    EXPECT_TRUE(isCurrency || isOfOldCores || known.contains(std::to_string(id))) << id;
    // The insertion tells false for a picture that is there already, so the later of two items
    // that share one is named. Currencies and materials of old cores need their own too.
    EXPECT_TRUE(pictures.insert(item->Icon).second) << id;
  }
}

TEST_F(WorldTest, SomebodyOffersEveryCraft) {
  LoadTables();
  // std::ranges::includes needs both ranges sorted, which std::set provides. With 0, 1, 2 and 3
  // offered, needing 1 and 3 passes, and needing 4 fails.
  std::set<int32_t> offered, needed;
  for (const auto& [_, npc] : Tarn::Datatable::dtNPCData)
    offered.insert({npc->CraftType_0, npc->CraftType_1});
  for (const auto& [_, recipe] : Tarn::Datatable::dtCraftMix) needed.insert(recipe->Type);
  for (const auto& [_, recipe] : Tarn::Datatable::dtCraftExtract) needed.insert(recipe->Type);
  EXPECT_TRUE(std::ranges::includes(offered, needed));
}

// Searches lay them out in areas of both difficulties.
TEST_F(WorldTest, SpecialBossesWaitInHardAreasToo) {
  LoadTables();
  for (const auto& [_, enemy] : Tarn::Datatable::dtStageEnemiesInfo) {
    const auto stage = Tarn::Datatable::dtStageData[enemy->StageID];
    if (Tarn::EP_CATEGORY::STAGE_WORLDBOSS == stage->Type ||
        Tarn::EP_CATEGORY::STAGE_SUBDUE == stage->Type)
      EXPECT_TRUE(enemy->AdventNormal && enemy->AdventHard) << enemy->StageID;
  }
}

TEST_F(WorldTest, SettingsStayWithinTheirTables) {
  LoadTables();
  const World world = World::Read("practice/world");
  // Each setting goes with the column whose greatest value it may not exceed: rows up to level 50
  // allow 50 but not 51. A table without rows gives 0, so that a positive setting fails.
  const std::pair<const char*, std::pair<const char*, const char*>> kLimits[] = {
      {"InscriptionMaxLv", {"InscriptionSlot", "Lv"}},
      {"HeroMaxLevel", {"HeroExp", "Level"}},
      {"HeroMaxEvo", {"HeroEvo", "ID"}},
      {"HeroMaxLimitBreak", {"HeroLimitBreak", "LimitBreak"}},
      {"CoreMaxEvo", {"CoreEvo", "ID"}},
      {"CoreMaxInvenLevel", {"CoreInven", "ID"}},
      {"MaxSubQuest", {"QuestSlot", "ID"}},
      {"CoreMaxEnchantLevel", {"CoreEnchant", "BaseEnchantEnd"}}};
  for (const auto& [setting, column] : kLimits) {
    int64_t last = 0;
    for (const auto& [_, row] : world.Rows(column.first))
      last = std::max(last, Cell(row, column.second));
    EXPECT_LE(world.Setting(setting), last) << setting;
  }
}

TEST_F(WorldTest, TheUserInterfaceHasAllItsTexts) {
  const std::map<std::string_view, int32_t> ids = {
#define TEXT(name, id) {#name, id},
#include "data/types/UITextEnum.inl"
#undef TEXT
  };
  LoadTables();
  for (const auto& [name, id] : ids) {
    // A _START name at a round hundred, such as 300, counts as an offset and needs no text; one at
    // 301 does need it.
    const bool isOffset = name.ends_with("_START") && id % 100 == 0;
    if (id != 0 && !isOffset) EXPECT_NE(Tarn::Datatable::GetUIText(id), "") << name;
  }
  // What the game fills in is numbered from 0.
  const std::regex placeholder(R"(\{(\d+))");
  for (const auto& path : FilesIn("practice/world/texts")) {
    const Engine::Value texts = ReadJson(path);
    for (const auto& [name, value] : texts.AsMap()) {
      if (!ids.contains(name)) continue;
      const std::string text = value.AsText();
      std::set<size_t> numbers;
      for (std::sregex_iterator found(text.begin(), text.end(), placeholder), end; found != end;
           ++found)
        numbers.insert(std::stoul((*found)[1]));
      // The largest number plus one equals the count only when none is left out: {0} and {1} give
      // 1 + 1 = 2, while {0} and {2} give 3 against 2. Repeats count once, and the order is free.
      EXPECT_TRUE(numbers.empty() || *numbers.rbegin() + 1 == numbers.size())
          << path << ": " << name << ": " << text;
    }
  }
}

}  // namespace
}  // namespace Practice
