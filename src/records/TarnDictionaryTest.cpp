/*
 * Pins down how records, dictionaries and id lists merge decoded JSON, using two small record
 * types. Each test feeds objects to UpdateValues and then checks the values, the returned flag,
 * the hooks and delegates that fired, or the log. The bool passed along marks an object as
 * complete, so that whatever it lacks is reset or removed. Hooks and listeners append to one
 * shared string, because their order is part of what is tested.
 */
#include "records/TarnDictionary.h"

#include <gmock/gmock.h>

#include "engine/Log.h"
#include "records/TarnList.h"

namespace Tarn {
namespace {

using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ZU::Util::JsonDecode;

std::string events;

struct Card : TarnNetElement {
  ZU_RECORD(Card)
  int32_t epNum = 0, value = 0;
  bool SetKey(std::string_view key) override { return ParseKey(epNum, key); }
  void OnNew() override { events += "new "; }
  void OnUpdate() override { events += "update "; }
};
ZU_FIELDS(Card, epNum, value)

struct Area : TarnNameElement {
  ZU_RECORD(Area)
  int32_t count = 0;
  bool open = false;
  Rec<Card> boss;
  TarnDictionary<int32_t, Rec<Card>> eps;
  TarnDictionary<int32_t, int32_t> items;
  TarnList<int32_t> deck;
};
ZU_FIELDS(Area, count, open, boss, eps, items, deck)

class RecordMergeTest : public testing::Test {
 protected:
  // The sink captures this fixture, so the destructor has to put the old one back before log_ is
  // gone. The shared string is cleared here because it outlives a single test.
  RecordMergeTest() {
    events.clear();
    old_ =
        SetLogSink([this](LogLevel, std::string_view text) { log_ += std::string(text) + '\n'; });
  }
  ~RecordMergeTest() override { SetLogSink(old_); }
  std::string log_;

 private:
  LogSink old_;
};

TEST_F(RecordMergeTest, ACompleteObjectResetsWhatItLacksAndAPartialOneDoesNot) {
  Area area;
  EXPECT_TRUE(area.UpdateValues(
      JsonDecode(R"({"nickname":"A","count":"12","open":true,"boss":{"value":1},"other":[],
                     "eps":{"1":{"value":3}},"items":{"5":1,"6":2},"deck":[1,2]})"),
      true));
  // A member record hears of its update before it hears that it is new; a dictionary entry hears
  // of them the other way round. Here boss gives the first two words and card 1 the last two.
  EXPECT_EQ(events, "update new new update ");
  const Rec<Card> boss = area.boss, card = area.eps.at(1);

  EXPECT_FALSE(area.UpdateValues(JsonDecode("{}"), false));
  EXPECT_TRUE(area.UpdateValues(JsonDecode(R"({"boss":{"epNum":2},"eps":{"1":{}}})"), false));
  EXPECT_EQ(area.boss, boss);
  EXPECT_EQ(boss->value, 1);
  EXPECT_EQ(area.eps.at(1), card);
  EXPECT_EQ(area.count, 12);

  int32_t removed = 0;
  area.items.updateDelegate.Add(Free([&](int32_t, int32_t value) { removed += value == 0; }));
  EXPECT_TRUE(area.UpdateValues(JsonDecode("{}"), true));
  // Keys 5 and 6 are each reported with value 0, the sign of removal in a dictionary of plain
  // numbers.
  EXPECT_EQ(removed, 2);
  EXPECT_EQ(area.ToString(),
            R"({"nickname":"","count":0,"open":false,"boss":null,"eps":{},"items":{},"deck":[]})");
  EXPECT_EQ(area.GetNickname(), "--");
  EXPECT_EQ(log_, "");
}

TEST_F(RecordMergeTest, AMemberThatDoesNotFitIsLoggedAndTheRestIsMerged) {
  Area area;
  area.count = 5;
  area.UpdateValues(
      JsonDecode(R"({"count":12.5,"open":1,"boss":[],"eps":{"1":7,"x":{},"2":{"value":8}},
                     "items":{"1":"a","2":3},"deck":{},"nickname":"B"})"),
      true);
  // A member that is present with the wrong type keeps its old value, even in a complete object:
  // 12.5 is no int32_t, so 5 stays.
  EXPECT_EQ(area.count, 5);
  EXPECT_EQ(area.eps.size(), 1u);
  EXPECT_EQ(area.eps.at(2)->value, 8);
  EXPECT_EQ(area.items.Get(2), 3);
  EXPECT_EQ(area.nickname, "B");
  for (const char* name : {"count", "open", "boss", "eps", "items", "deck"})
    EXPECT_THAT(log_, HasSubstr("\"" + std::string(name) + "\"")) << name;
}

TEST_F(RecordMergeTest, DictionariesTellOfNewChangedAndRemovedEntries) {
  TarnDictionary<int32_t, Rec<Card>> cards;
  auto listener = [](const char* what) {
    return Free([what](int32_t key, Rec<Card> card) {
      events += what + std::to_string(key) + (card ? "=" + std::to_string(card->value) : "") + ' ';
    });
  };
  cards.newDelegate.Add(listener("N"));
  cards.updateDelegate.Add(listener("U"));
  struct {
    const char* text;
    bool isClear, touched;
    const char* events;
  } cases[] = {
      {R"({"7":{"value":1},"3":{"value":2}})", false, true,
       "new N7=1 update U7=1 new N3=2 update U3=2 "},
      {R"({"7":{}})", false, true, "update U7=1 "},
      {R"({"9":null})", false, true, "U9 "},
      {"{}", false, false, ""},
      {R"({"3":{}})", true, true, "update U3=2 U7 "},
      {"{}", true, true, "U3 "},
      {"{}", true, false, ""},
  };
  // The cases build on one another, as cards isn't reset between them: the complete object that
  // names only 3 drops 7, and the empty one after it drops 3. A removed key, or a null one such as
  // 9, is announced without a record.
  for (auto& c : cases) {
    events.clear();
    EXPECT_EQ(cards.UpdateValues(JsonDecode(c.text), c.isClear), c.touched) << c.text;
    EXPECT_EQ(events, c.events) << c.text;
  }
  EXPECT_THROW(cards.at(3), std::out_of_range);
}

TEST_F(RecordMergeTest, KeysReachTheirRecordAndBareKeysAreKept) {
  TarnDictionary<std::string, Rec<Card>> cards;
  cards.UpdateValues(JsonDecode(R"({"12":{},"a":{}})"), false);
  EXPECT_EQ(cards.at("12")->epNum, 12);
  EXPECT_EQ(cards.at("a")->epNum, 0);
  EXPECT_THAT(log_, HasSubstr("Error TarnNetElement.SetKey "));

  TarnDictionary<int32_t, Rec<TarnNetElement>> keys;
  keys.UpdateValues(JsonDecode(R"({"101":1,"102":{}})"), false);
  // A plain TarnNetElement has no fields to fill, so 101 is kept although its value 1 is no
  // object.
  EXPECT_EQ(keys.ToString(), R"({"101":{},"102":{}})");
}

TEST_F(RecordMergeTest, ASetOfIdsTakesAnObject) {
  TarnList<int32_t> ids;
  ids.updateDelegate.Add(Free([](int32_t id, bool isRemoved) {
    events += (isRemoved ? "-" : "+") + std::to_string(id) + ' ';
  }));
  EXPECT_TRUE(ids.UpdateValues(JsonDecode(R"({"3":1,"4":null,"5":1})"), false));
  EXPECT_TRUE(ids.UpdateValues(JsonDecode(R"({"3":1})"), false));
  EXPECT_TRUE(ids.UpdateValues(JsonDecode(R"({"6":1,"5":0})"), true));
  // The keys are the ids: 5 counts even with the value 0, while null leaves 4 out. Id 3 is
  // announced again though it is already in the list, and its removal comes after the additions.
  EXPECT_EQ(events, "+3 +5 +3 +6 +5 -3 ");
  EXPECT_THAT(ids, ElementsAre(5, 6));
  EXPECT_FALSE(ids.UpdateValues(JsonDecode("{}"), false));
}

}  // namespace
}  // namespace Tarn
