/*
 * Checks that KeysOfHangul turns a Korean letter or a whole syllable into the Latin keys that type
 * it, and other signs into nothing.
 */
#include "app/screen/Hangul.h"

#include <gtest/gtest.h>

namespace App {
namespace {

TEST(HangulTest, LettersAndSyllablesAreTheKeysThatTypeThem) {
  const std::pair<char32_t, const char*> cases[] = {
      {U'ㄱ', "r"},    {U'ㅡ', "m"},   {U'ㅣ', "l"}, {U'마', "ak"}, {U'닭', "ekfr"},
      {U'꽥', "Rhor"}, {U'힣', "glg"}, {U'a', ""},   {U'★', ""}};
  for (const auto& [sign, keys] : cases)
    EXPECT_EQ(KeysOfHangul(sign), keys) << static_cast<uint32_t>(sign);
}

}  // namespace
}  // namespace App
