/*
 * Checks the utility functions against fixed expected values: formatting, hashes, numbers, lists,
 * files, log records, dates, timing, joined steps, configuration and field queries. The tests
 * share a fixture that collects sink messages in a string, while Logger's records are read back
 * from the log file. Tests that depend on time set or advance the platform clock instead of
 * waiting. Each one also pins down how bad input is answered, by an exception, an empty result or
 * a logged message.
 */
#include <gmock/gmock.h>

#include "engine/MainThread.h"
#include "framework/Async.h"
#include "framework/Config.h"
#include "framework/DateTime.h"
#include "framework/Fields.h"
#include "framework/Files.h"
#include "framework/Hash.h"
#include "framework/Json.h"
#include "framework/Lists.h"
#include "framework/LogFormat.h"
#include "framework/Logger.h"
#include "framework/Millis.h"
#include "framework/Numbers.h"
#include "framework/Queries.h"
#include "framework/StringFormat.h"
#include "platform/Clock.h"
#include "platform/Files.h"

namespace ZU::Util {
namespace {

using ::testing::ElementsAre;
using ::testing::HasSubstr;

// Messages to the log sink land in log_, whereas records of Logger go to the file that LogFile
// reads, so a test has to look in the right one.
class UtilTest : public testing::Test {
 protected:
  UtilTest() {
    old_ =
        SetLogSink([this](LogLevel, std::string_view text) { log_ += std::string(text) + '\n'; });
  }
  // The sink captures this fixture, so the old one must be back before log_ is destroyed.
  ~UtilTest() override {
    SetLogSink(old_);
    ResetWorld();
  }
  std::string LogFile() {
    return Platform::Files::Read(Platform::Files::StorageFolder() + "/log.txt");
  }
  std::string log_;

 private:
  LogSink old_;
};

// Halves round away from zero, 2.25 to 2.3 and -0.5 to -1, and a value rounded to zero loses its
// sign, as -0.4 shows.
TEST_F(UtilTest, FormatsTexts) {
  const std::pair<std::string, const char*> cases[] = {
      {StringFormat("{0:00}:{1:00}", 7, 123), "07:123"},
      {StringFormat("{0:F1} {0:F2} {0}", 2.25), "2.3 2.25 2.25"},
      {StringFormat("{0:F1}", 1.005e15), "1005000000000000.0"},
      {StringFormat("{0:F2}", 1.005), "1.01"},  // by its decimal form, not by its binary value
      {StringFormat("{0:F0} {1:F0}", -0.4, -0.5), "0 -1"},
      {StringFormat("{0:N0} {1:N} {2:N0}", -1234567, 999.995, 12), "-1,234,567 1,000.00 12"},
      {StringFormat("{0:0.#} {1:0.#} {2:0.###}", 3.04, 3.05f, 0.12345), "3 3.1 0.123"},
      {StringFormat("{0:#,##0.0}|{1:#.#}", 12345, 0.25), "12,345.0|.3"},
      {StringFormat("{0:X4}{1:x5}{2:X}", 255, 255, int8_t{-1}), "00FF000ffFF"},
      {StringFormat("{0:D3}", -5), "-005"},
      {StringFormat("{0}", std::numeric_limits<int64_t>::min()), "-9223372036854775808"},
      {StringFormat("{0,4}|{0,-4}|{1,3:F0}", "é😀", 1.0), " é😀|é😀 |  1"},
      {StringFormat("{{0}} {0} {1}", true, Value(5)), "{0} True 5"},
      {StringFormat("{1}{0}", std::string("a"), 0.1f), "0.1a"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
  // A good format must not log anything, or the check of the messages below would prove nothing.
  EXPECT_EQ(log_, "");
  // Two arguments are passed, so {2} is the first index out of range. Each damaged text must come
  // back unchanged.
  for (const char* damaged : {"{", "{0", "}", "{2}", "{a}", "{0:Q}", "{0:F999}", "{0,99999999}"})
    EXPECT_EQ(StringFormat(damaged, 1, 2), damaged);
  EXPECT_THAT(log_, HasSubstr(R"("StringFormat","{2}")"));
  EXPECT_EQ(LogFormat("GetField", 5), R"("GetField","5")");
}

TEST_F(UtilTest, HashesAndEncodings) {
  EXPECT_EQ(HexEncode("\x0A\xFF"), "0AFF");
  EXPECT_EQ(ToSHA1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
  // Git hashes a short header before the content, so even empty content has a hash of its own and
  // "abc" differs from its plain SHA-1 above.
  EXPECT_EQ(ToGitHash(""), "e69de29bb2d1d6434b8b29ae775ad8c2e48c5391");
  EXPECT_EQ(ToGitHash("abc"), "f2ba8f84ab5c1bce84a7b441cb1959cfc7093b7f");
  // The samples decode to 0, 1, 2, 3 and 5 bytes, which covers each length of padding.
  for (const char* text : {"", "Zg==", "Zm8=", "Zm9v", "Zm9v/+8="})
    EXPECT_EQ(Base64Encode(Base64Decode(text)), text);
  EXPECT_EQ(Base64Decode("Zm8="), "fo");
  // Refused are absent or misplaced padding, a line end, and characters outside the standard
  // alphabet, including the minus of the URL variant.
  for (const char* text : {"Zg", "Z===", "====", "Zm=v", "Zm9\n", "Zm9-", "Zm9*"})
    EXPECT_ANY_THROW(Base64Decode(text)) << text;
}

TEST_F(UtilTest, NumbersAndLists) {
  // Bit 1 is worth 2 and bit 21 is worth 2097152, so swapping them turns one into the other. With
  // both set, or with equal positions, the value stays.
  EXPECT_EQ(SwapBit(2, 1, 21), 2097152);
  EXPECT_EQ(SwapBit(2, 21, 1), 2097152);
  EXPECT_EQ(SwapBit(2097154, 1, 21), 2097154);
  EXPECT_EQ(SwapBit(7, 5, 5), 7);
  for (int i = 0; i < 100; ++i) EXPECT_GE(RandInt(), 0);
  std::vector<std::string> list{"c"};
  // The arguments keep their order in front of the list, giving a, b, c.
  PushFront(list, "a", "b");
  EXPECT_EQ(PopBack(list), "c");
  EXPECT_THAT(list, ElementsAre("a", "b"));
  EXPECT_EQ(PopFront(list) + PopFront(list), "ab");
  EXPECT_THROW(PopFront(list), std::out_of_range);
  EXPECT_THROW(PopBack(list), std::out_of_range);
  EXPECT_EQ(Sub("abcd", 1, 2), "bc");
  EXPECT_THROW(Sub("abcd", 3, 2), std::invalid_argument);
}

TEST_F(UtilTest, FilesFailSoftly) {
  const std::string path = Platform::Files::StorageFolder() + "/a.bin";
  EXPECT_EQ(ReadFile(path), std::nullopt);
  EXPECT_TRUE(WriteFile(path, "x\xff"));
  EXPECT_EQ(ReadFile(path), "x\xff");
  // ReadFile returns the raw bytes, while ReadText replaces the invalid one.
  EXPECT_EQ(ReadText(path), "x\uFFFD");
  // a.bin is a file by now and cannot serve as a folder.
  EXPECT_FALSE(WriteFile(path + "/none/b", "x"));
  EXPECT_THAT(LogFile(), HasSubstr(R"("ReadFileObject","error!")"));
}

struct Damage : MemberToString {
  ZU_RECORD(Damage)
  int32_t hp = 3;
};
// Makes hp reachable by name, which the JSON form in the log and the field queries rely on.
ZU_FIELDS(Damage, hp)

TEST_F(UtilTest, LogRecords) {
  Platform::Clock::SetUtcMillis(5);
  const std::string time = std::to_string(Platform::Clock::kEpochMillis + 5);
  EXPECT_EQ(Logger::Write(), "Logger> [" + time + "]");
  Logger::Write("a", nullptr, 3, 0.1f, Damage(), std::runtime_error("bad"));
  // The empty Write above left the first line. The file holds bare JSON arrays, without the prefix
  // that Write returns.
  EXPECT_EQ(LogFile(), "[" + time + "]\n[" + time +
                           R"(,"a",null,3,0.1,"{\"hp\":3}","bad"])"
                           "\n");
  ResetWorld();  // the next run starts its file anew
  Logger::Write("b");
  EXPECT_THAT(LogFile(), testing::Not(HasSubstr("\"a\"")));
  EXPECT_EQ(Logger::tos(Value()) + Logger::tos(List{1, "b"}) + Logger::tos(List{}),
            "<nil>0: 1\t1: b");
}

TEST_F(UtilTest, Dates) {
  for (const char* text : {"2024-01-05 18:30", "2024/01/05 18:30:00", "2024-01-05T18:30:00.000Z",
                           "2024.1.5 6:30 PM", "2024-01-05 06:30:00.0PM", "1/5/2024 6:30:00 PM"})
    EXPECT_EQ(ParseDateTime(text), (DateTime{2024, 1, 5, 18, 30})) << text;
  // 12 AM is midnight, so only the quarter second remains, 250 ms.
  EXPECT_EQ(ParseDateTime("2024-01-05 12:00:00.25 AM").ToMillis(),
            ParseDateTime("2024-01-05").ToMillis() + 250);
  for (const char* text : {"", "soon", "2024-02-30", "2024-01-05 13:00 PM", "2024-01-05 1:00:00.x"})
    EXPECT_THROW(ParseDateTime(text), std::runtime_error) << text;
}

TEST_F(UtilTest, StopWatchStartsNewLaps) {
  StopWatch watch;
  // The clock moves 50 ms in each lap. A second record of 50 instead of 100 shows that Check
  // starts measuring anew.
  for (int lap = 0; lap < 2; ++lap) {
    Platform::Clock::Advance(0.05);
    watch.Check("load");
  }
  EXPECT_THAT(LogFile(), testing::ContainsRegex("\"load\",50\\][^\"]*\"sw\",\"load\",50\\]"));
}

TEST_F(UtilTest, DelayDoneJoinsSteps) {
  std::vector<bool> ends;
  const Action<bool> end = Free([&](bool failure) { ends.push_back(failure); });
  DelayDone done;
  // With no step open, Done calls its action at once, and false means no failure.
  done.Done(end);
  EXPECT_THAT(ends, ElementsAre(false));

  Action<> third;
  auto first = done.Wrap();
  auto second = done.Wrap<bool>(Free([&](bool) {
    // A step opened inside another keeps the whole waiting, although the outer one throws. The end
    // comes with third() and reports the earlier failure as true.
    third = done.Wrap();
    throw std::runtime_error("step");
  }));
  done.Done(end);
  first();
  second(true);
  EXPECT_EQ(ends.size(), 1u);
  third();
  EXPECT_THAT(ends, ElementsAre(false, true));
}

TEST_F(UtilTest, WaitsForAsynchronousOperations) {
  int runs = 0;
  const Action<> count = Free([&] { ++runs; });
  WaitAsync(count);
  EXPECT_EQ(runs, 1);
  IncAsync();
  IncAsync();
  WaitAsync(count);
  DecAsync();
  EXPECT_EQ(runs, 1);
  DecAsync();
  // A further round must not run the action again, since it was used up at the second DecAsync.
  IncAsync();
  DecAsync();
  EXPECT_EQ(runs, 2);
}

TEST_F(UtilTest, Configuration) {
  const Config cfg = Config::LoadJson("global", R"({"b":{"y":[1,"é\n"],"x":null},"a":2.5,"n":null,
      "t":"7","e":{},"l":[]})",
                                      true);
  // A key that is present with null wins over the default; only an absent key takes it.
  EXPECT_TRUE(cfg.Get("n", "x").isNull());
  EXPECT_EQ(cfg.GetString("none", "en"), "en");
  // Text that holds a number is read as one, but a number is not accepted as text.
  EXPECT_EQ(cfg.GetNumber("t", 1), 7);
  EXPECT_THROW(cfg.GetString("a"), ValueError);
  EXPECT_THROW(Config().LoadJson("[]"), ValueError);
  EXPECT_THROW(Config().LoadResource("config/none"), std::runtime_error);
  EXPECT_TRUE(Config().LoadJson().dict.empty());

  const std::string path = Platform::Files::StorageFolder() + "/saved.json";
  EXPECT_TRUE(Config().LoadFile(path).dict.empty());
  ASSERT_TRUE(cfg.SaveJson(path));
  // Saving sorts the keys, drops members that are null and escapes characters beyond ASCII.
  EXPECT_EQ(
      ReadText(path),
      "{\n\t\"a\": 2.5,\n\t\"b\": {\n\t\t\"y\": [\n\t\t\t1,\n\t\t\t\"\\u00e9\\n\"\n\t\t]\n\t},\n"
      "\t\"e\": {},\n\t\"l\": [],\n\t\"t\": \"7\"\n}");
  Config read = Config::LoadFile("saved", path, false);
  EXPECT_EQ(read.GetDictionary("b").at("y"), (List{1, "é\n"}));
  EXPECT_EQ(read.Extend(Map{{"a", 1}}).GetNumber("a"), 1);
}

TEST_F(UtilTest, FieldQueries) {
  OrderedMap<int32_t, Rec<Damage>> dic;
  // The keys are deliberately unsorted, to tell insertion order from key order.
  for (const auto& [key, hp] : {std::pair{9, 1}, {4, 2}, {7, 1}, {5, 2}}) {
    dic[key] = Rec<Damage>::New();
    dic[key]->hp = hp;
  }
  EXPECT_THAT(GetSpecificFieldsToList<int32_t>("hp", dic), ElementsAre(1, 2, 1, 2));
  // Each value appears once, with its smallest key: hp 2 has keys 4 and 5, hp 1 has 7 and 9.
  EXPECT_THAT(GetSpecificDistinctFieldsToSList<int32_t>("hp", dic),
              ElementsAre(std::pair(4, 2), std::pair(7, 1)));
  EXPECT_EQ(GetSortedListByField<int32_t>("hp", dic).at(7), dic[7]);
  // Keys 9 and 7 both match; 9 was inserted first.
  EXPECT_EQ(GetObjectByFieldNameAndValue("hp", 1, dic), dic[9]);
  EXPECT_EQ(log_, "");
  // hp is an int32_t, so asking for bool yields an empty list and a message.
  EXPECT_TRUE(GetSpecificFieldsToList<bool>("hp", dic).empty());
  EXPECT_THAT(log_, HasSubstr("GetSpecificFieldsInDic Error : fieldName = hp"));
}

}  // namespace
}  // namespace ZU::Util
