/*
 * Fills records from decoded JSON, writes them back and compares, using small record types that
 * mix inheritance, containers, optionals and nested records. The fixture swaps in a log sink that
 * collects lines in a string, so a test can check what a bad value reports as well as what it
 * leaves in the record. One test goes below GetFields and merges null straight through a field's
 * own operations.
 */
#include "framework/Fields.h"

#include <gmock/gmock.h>

#include <map>

#include "engine/Log.h"

namespace Tarn {
namespace {

using ::testing::HasSubstr;
using ZU::Util::GetFields;
using ZU::Util::JsonDecode;
using ZU::Util::JsonEncode2;

struct Slot {
  ZU_RECORD(Slot)
  int32_t idHero = 0;
  // Its JSON key is "class", without the underscore that C++ needs.
  int32_t class_ = 0;
};
ZU_FIELDS(Slot, idHero, class_)

struct Named : ZU::MemberToString {
  ZU_RECORD(Named)
  std::string nickname;
  std::string ToString() const override { return MemberToString::ToString(); }
};
ZU_FIELDS(Named, nickname)

struct Hero : Named {
  ZU_RECORD(Hero)
  int32_t level = 1;
  uint16_t rank = 0;
  int64_t time = 0;
  float power = 0;
  bool isLocked = false;
  std::optional<double> bonus;
  Slot slot;
  Rec<Slot> next;
  std::vector<Rec<Slot>> slots;
  OrderedMap<int32_t, std::vector<int32_t>> cores;
  std::map<std::string, bool> flags;
  std::set<int64_t> seen;
  Value extra;
  bool isNew = false;
};
ZU_FIELDS(Hero, level, rank, time, power, isLocked, bonus, slot, next, slots, cores, flags, seen,
          extra, isNew)

struct Plain {
  // Takes up space ahead of Slot inside Late, so idHero is reached properly only if the address is
  // adjusted for the base.
  int64_t before = 7;
};
struct Late : Plain, Slot {
  ZU_RECORD(Late)
  int32_t x = 0;
};
ZU_FIELDS(Late, x)

struct Empty {
  ZU_RECORD(Empty)
};
ZU_FIELDS(Empty)

class FieldsTest : public testing::Test {
 protected:
  FieldsTest() {
    old_ =
        SetLogSink([this](LogLevel, std::string_view text) { log_ += std::string(text) + '\n'; });
  }
  // The sink holds a pointer to this fixture, so it must be gone before log_ is.
  ~FieldsTest() override { SetLogSink(old_); }
  std::string log_;

 private:
  LogSink old_;
};

TEST_F(FieldsTest, FillsAndWritesEveryKindOfField) {
  // Compared as text further down, so order counts: inherited nickname first, then the order of
  // ZU_FIELDS. Core key 5 stands before -6, which a sorted map would turn round, and 5000000000
  // needs more than 32 bits.
  const std::string text =
      R"({"nickname":"Ann","level":12,"rank":3,"time":5000000000,"power":0.1,"isLocked":true,)"
      R"("bonus":2.5,"slot":{"idHero":1,"class":2},"next":null,"slots":[{"idHero":3,"class":0}],)"
      R"("cores":{"5":[1,2],"-6":[]},"flags":{"a":true},"seen":[8,9],"extra":[null,{"a":1}],)"
      R"("isNew":true})";
  Hero hero;
  GetFields(hero, JsonDecode(text));
  EXPECT_EQ(hero.slots.at(0)->idHero, 3);
  EXPECT_EQ(hero.cores.at(5), (std::vector<int32_t>{1, 2}));
  EXPECT_EQ(hero.ToString(), text);
  EXPECT_EQ(hero.ToDict(), JsonDecode(text));
  EXPECT_EQ(JsonEncode2(static_cast<const Named&>(hero)), text) << "the record's own class counts";
  EXPECT_EQ(log_, "");
  EXPECT_EQ(JsonEncode2(Empty()), "{}");
}

TEST_F(FieldsTest, InheritedFieldsAreFoundBehindAnotherBase) {
  Late late;
  GetFields(late, JsonDecode(R"({"idHero":4,"x":5})"));
  EXPECT_EQ(late.idHero, 4);
  EXPECT_EQ(late.x, 5);
  EXPECT_EQ(late.before, 7);
}

TEST_F(FieldsTest, AValueThatDoesNotFitLeavesOnlyItsFieldAlone) {
  Hero hero;
  hero.nickname = "secret";
  hero.slots.push_back(Rec<Slot>::New());
  // Keys "5" and "05" both mean 5, and the duplicate rejects the whole map. The text "42" is
  // accepted for a number, while 1 is not accepted for a bool.
  GetFields(hero, JsonDecode(R"({"level":2.5,"rank":-1,"slots":{},"cores":{"5":[],"05":[]},
      "isLocked":1,"power":null,"next":null,"other":1,"time":"42"})"));
  EXPECT_EQ(hero.level, 1);
  EXPECT_EQ(hero.rank, 0);
  EXPECT_EQ(hero.slots.size(), 1u);
  EXPECT_TRUE(hero.cores.empty());
  EXPECT_FALSE(hero.isLocked);
  EXPECT_EQ(hero.time, 42);
  EXPECT_THAT(log_, HasSubstr(R"("GetField","level","int","2.5")"));
  EXPECT_THAT(log_, HasSubstr(R"("GetField","v == null","power","float","Hero")"));
  EXPECT_THAT(log_, testing::Not(HasSubstr("\"next\"")));
  EXPECT_THAT(log_, testing::Not(HasSubstr("secret")));
  EXPECT_THROW(GetFields(hero, Value()), ZU::CastError);
}

TEST_F(FieldsTest, MergeSetsTheEmptyValueForNull) {
  Hero hero;
  hero.next = Rec<Slot>::New();
  for (const char* name : {"level", "next"}) {
    const ZU::Field* f = Hero::Fields().Find(name);
    // Null gives the zero of the type, not the record's initial value: level goes from 1 to 0.
    f->ops->Merge(f->In(ZU::AddressOf(hero)), nullptr, false);
  }
  EXPECT_EQ(hero.level, 0);
  EXPECT_FALSE(hero.next);
  EXPECT_THROW(hero.next->idHero = 1, NoneError);
}

}  // namespace
}  // namespace Tarn
