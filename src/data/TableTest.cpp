/*
 * Checks how cells are parsed, how tables merge repeated reads, and what errors say. The table
 * tests feed JSON through the fixture's Read, which commits a build only when reading succeeded,
 * and then look at the global tables. Since those are shared by the tests, the fixture resets the
 * world before each one.
 */
#include "data/Table.h"

#include <gtest/gtest.h>

#include <clocale>

#include "data/Cells.h"
#include "data/HelpTables.h"
#include "data/TextTables.h"
#include "data/character/CharacterTables.h"
#include "engine/MainThread.h"
#include "engine/Value.h"
#include "framework/Json.h"

namespace Tarn::Datatable {
namespace {

struct TableTest : testing::Test {
  TableTest() { Engine::ResetWorld(); }

  // Empty when the table was read.
  std::string Read(TableBase& table, std::string_view json) {
    // The scope closes before the commit, and an error returns without reaching it. So a failed
    // read leaves the table as it was, which ErrorsNameTheCell checks at its end.
    Build build;
    try {
      Build::Scope scope(build);
      table.Read(ZU::Util::JsonDecode(json));
    } catch (const std::exception& e) {
      return e.what();
    }
    build.Commit();
    return "";
  }
};

// Blanks around a value are allowed in all three kinds of cell tested here.
TEST_F(TableTest, CellForms) {
  int32_t i = 1;
  for (auto [text, value] : std::initializer_list<std::pair<const char*, int32_t>>{
           {" -5 ", -5}, {"+7", 7}, {"007", 7}, {"2147483647", 2147483647}}) {
    EXPECT_TRUE(ReadCell(text, i)) << text;
    EXPECT_EQ(i, value);
  }
  // 2147483648 is one more than an int32_t can hold. Unlike a float cell, an integer cell takes no
  // thousands comma.
  for (const char* text : {"", " ", "2147483648", "1.0", "1e3", "1,000", "+-5", "x", "0x1"})
    EXPECT_FALSE(ReadCell(text, i)) << text;

  // German number formatting has a decimal comma; cells must still be read with a point.
  setlocale(LC_ALL, "de_DE.UTF-8");
  float f = 1;
  // 1e-60 is too small for a float and becomes 0, whereas 1e60 below is too large and is refused.
  for (auto [text, value] :
       std::initializer_list<std::pair<const char*, float>>{{"1.5", 1.5f},
                                                            {"-1e2", -100},
                                                            {" +1,234.5 ", 1234.5f},
                                                            {".5", 0.5f},
                                                            {"0.1", 0.1f},
                                                            {"1e-60", 0},
                                                            {"0", 0}}) {
    EXPECT_TRUE(ReadCell(text, f)) << text;
    EXPECT_EQ(f, value) << text;
  }
  for (const char* text : {"", "nan", "inf", "1e60", "1e", "1 2", "--1", "-"})
    EXPECT_FALSE(ReadCell(text, f)) << text;
  // The locale belongs to the whole process, so it is put back for the tests that follow.
  setlocale(LC_ALL, "C");

  bool b = false;
  EXPECT_TRUE(ReadCell(" TRUE ", b));
  EXPECT_TRUE(b);
  EXPECT_FALSE(ReadCell("1", b));
}

// The first read also shows that "More", a member that is no column, is ignored even though it
// holds a number, and that a missing text is empty.
TEST_F(TableTest, KeepsFileOrderAndOldRows) {
  ASSERT_EQ(Read(dtTip, R"({"9":{"Key":"9","LvMax":"5","LvMin":"1","Image":"a","More":3},
                            "2":{"Key":"2","LvMax":"5","LvMin":"1"}})"),
            "");
  const Row<Tip> old = dtTip[9];
  EXPECT_EQ(old->Image, "a");
  EXPECT_EQ(dtTip[2]->Image, "");

  // " 09 " is read as the key 9, so this row replaces the first one: 9 stays in front, 2 is
  // untouched and 5 is added at the end. The row taken earlier still shows its old LvMax of 5.
  ASSERT_EQ(Read(dtTip, R"({"5":{"Key":"5","LvMax":"5","LvMin":"1"},
                            " 09 ":{"Key":"9","LvMax":"8","LvMin":"1"}})"),
            "");
  std::vector<int32_t> keys;
  for (const auto& [key, row] : dtTip) keys.push_back(key);
  EXPECT_EQ(keys, (std::vector<int32_t>{9, 2, 5}));
  EXPECT_EQ(dtTip[9]->LvMax, 8);
  EXPECT_EQ(old->LvMax, 5);
}

TEST_F(TableTest, MissingRowRaisesAnErrorWhenUsed) {
  const Row<Tip> row = dtTip[1];
  EXPECT_FALSE(row);
  EXPECT_THROW((void)row->LvMax, std::runtime_error);
}

// The key "1.0" fails before its empty row is looked at, so the message names the key and no
// missing cell.
TEST_F(TableTest, ErrorsNameTheCell) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"1":{"Key":"x","LvMax":"5","LvMin":"1"}})",
       "table Tip, row 1, column Key: \"x\" is malformed"},
      {R"({"1":{"Key":1,"LvMax":"5","LvMin":"1"}})",
       "table Tip, row 1, column Key: the cell is a number"},
      {R"({"1":{"Key":"1","LvMin":"1"}})", "table Tip, row 1, column LvMax: the cell is missing"},
      {R"({"1":null})", "table Tip, row 1: it is null"},
      {R"({"1.0":{}})", "table Tip: the row key \"1.0\" is no 32-bit integer"},
      {"[]", "table Tip is a list"},
  };
  for (auto [json, error] : cases) EXPECT_EQ(Read(dtTip, json), error);
  EXPECT_TRUE(dtTip.empty());
}

// "Hero" is only the beginning of a table's name, which must not be enough for a match.
TEST_F(TableTest, TablesAreFoundByName) {
  EXPECT_EQ(TableBase::Find("HeroData"), &dtHeroData);
  EXPECT_EQ(TableBase::Find("Hero"), nullptr);
}

}  // namespace
}  // namespace Tarn::Datatable
