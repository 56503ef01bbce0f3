/*
 * Checks the writing, reading and conversion of JSON values, including typed collections bound
 * through Fields.h. Most tests are tables of inputs with the exact text or the error that is
 * expected. The accepted and refused inputs together mark the borders of each conversion.
 */
#include "framework/Json.h"

#include <gtest/gtest.h>

#include <limits>

#include "framework/Fields.h"

namespace ZU::Util {
namespace {

TEST(JsonTest, WritesEveryKindOfValue) {
  const std::pair<std::string, const char*> cases[] = {
      {JsonEncode2(nullptr), "null"},
      {JsonEncode2(true), "true"},
      {JsonEncode2(-9007199254740993), "-9007199254740993"},
      {JsonEncode2(std::numeric_limits<uint64_t>::max() - 1 + 0.0), "1.84467440737096E+19"},
      {JsonEncode2(std::vector<uint64_t>{std::numeric_limits<uint64_t>::max()}),
       "[18446744073709551615]"},
      {JsonEncode2("\b\t\n\f\r\"\\/~\x7f\x01"), R"("\b\t\n\f\r\"\\/~\u007f\u0001")"},
      {JsonEncode2("é😀\xff"), R"("\u00e9\ud83d\ude00\ufffd")"},
      {JsonEncode2(List{}), "[]"},
      {JsonEncode2(Map{{"b", 1}, {"a", List{1, "x", nullptr}}}), R"({"b":1,"a":[1,"x",null]})"},
      {JsonEncode2(std::vector<uint8_t>{1, 255}), "[1,255]"},
      {JsonEncode2(OrderedMap<int32_t, std::vector<float>>{{-5, {0.1f}}}), R"({"-5":[0.1]})"},
  };
  for (const auto& [written, expected] : cases) EXPECT_EQ(written, expected);
}

TEST(JsonTest, NumbersHaveTheGeneralForm) {
  // A double is written with up to 15 significant digits, which hides the error of 0.1 + 0.2; a
  // float with up to 7, so 12345678 is rounded to 1.234568E+07. Negative zero loses its sign.
  const std::pair<std::string, const char*> cases[] = {
      {NumberText(1.0), "1"},
      {NumberText(-0.5), "-0.5"},
      {NumberText(-0.0), "0"},
      {NumberText(0.0001), "0.0001"},
      {NumberText(0.00001), "1E-05"},
      {NumberText(12345678.0f), "1.234568E+07"},
      {NumberText(1e20), "1E+20"},
      {NumberText(123456789012345.0), "123456789012345"},
      {NumberText(0.1f), "0.1"},
      {NumberText(0.1 + 0.2), "0.3"},
      {NumberText(1.5e300), "1.5E+300"},
      {NumberText(100.0), "100"},
  };
  for (const auto& [written, expected] : cases) EXPECT_EQ(written, expected);
}

TEST(JsonTest, Decodes) {
  const Value v = JsonDecode(R"([1, 2.5, "aé\n", true, null, {}, 1E+20, 3.0])");
  EXPECT_EQ(v, (List{1, 2.5, "aé\n", true, nullptr, Map{}, 1e20, 3.0}));
  const Value m = JsonDecode(R"({"b":1,"a":2,"b":3})");
  // A repeated key keeps the place of its first member and takes the value of its last.
  EXPECT_EQ(JsonEncode(m), R"({"b":3,"a":2})");
  // Half a surrogate pair, as cut texts have it; an escaped backslash is none.
  EXPECT_EQ(JsonDecode(R"(["x\ud83d","\ud83d\ude00\\ud83d"])"), (List{"x\uFFFD", "😀\\ud83d"}));
}

TEST(JsonTest, DamagedTextIsNull) {
  // The unclosed brackets are damaged in any case, but the closed ones are well formed: there the
  // depth alone must give null, without exhausting the stack.
  const std::string deep(100000, '[');
  for (const std::string& text :
       {std::string(), std::string("{"), std::string("hello"), std::string("[1,]"),
        std::string("{} {}"), std::string("\"\xff\""), std::string(R"(["\ud83d)"), deep,
        deep + std::string(100000, ']')})
    EXPECT_TRUE(JsonDecode(text).isNull()) << text.substr(0, 20);
}

TEST(JsonTest, ConvertsByTextForm) {
  EXPECT_EQ(CastValue<int32_t>(3.0), 3);
  EXPECT_EQ(CastValue<int32_t>(" -42 "), -42);
  // The size of this number is one above the largest int64_t.
  EXPECT_EQ(CastValue<int64_t>("-9223372036854775808"), std::numeric_limits<int64_t>::min());
  EXPECT_EQ(CastValue<double>("+1,234.5e1"), 12345);
  // Too small for a float, which is no error but zero.
  EXPECT_EQ(CastValue<float>("1e-60"), 0);
  EXPECT_EQ(CastValue<bool>(" TRUE"), true);
  EXPECT_EQ(CastValue<std::string>(true), "True");
  EXPECT_EQ(CastValue<std::string>(2.5), "2.5");
  // The text "1" is converted like a number, and the repeated 2 merges in the set.
  EXPECT_EQ(CastValue<std::set<int16_t>>(List{2, "1", 2}), (std::set<int16_t>{1, 2}));

  // 3000000000 is above 2147483647, the largest int32_t; 1e20 is a whole number but is written
  // with an exponent.
  for (const Value& v : {Value(2.5), Value(3000000000), Value("12a"), Value(""), Value("+-1"),
                         Value(true), Value(List{}), Value(1e20), Value()})
    EXPECT_THROW(CastValue<int32_t>(v), CastError) << JsonEncode(v);
  // 1e39 exceeds the largest float, about 3.4e38, as a number and as text. Words and hexadecimal
  // forms are no numbers.
  for (const Value& v :
       {Value(1e39), Value("1e39"), Value("NaN"), Value("infinity"), Value("0x10"), Value(false)})
    EXPECT_THROW(CastValue<float>(v), CastError) << JsonEncode(v);
  EXPECT_THROW(CastValue<bool>(1), CastError);
  EXPECT_THROW(CastValue<uint16_t>(-1), CastError);
  EXPECT_THROW(CastValue<std::vector<int32_t>>(Map{}), CastError);

  OrderedMap<int32_t, int32_t> dic{{5, 1}};
  EXPECT_THROW(GetDictFields(dic, Map{{"4", 1}, {"5", 2}}), CastError);
  // The failed call has left the entry at 1, though the source offers 2 for it.
  EXPECT_EQ(dic.at(5), 1);
}

}  // namespace
}  // namespace ZU::Util
