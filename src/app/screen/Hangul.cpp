/*
 * Takes a Korean syllable apart by arithmetic on its code point and joins, in typing order, the
 * keys that one table gives for each of its letters.
 */
#include "app/screen/Hangul.h"

#include <string_view>

namespace App {

// The usual layout, with two sets of letters: consonants on the left, vowels on the right.
static std::string_view KeysOfLetter(char32_t letter) {
  static constexpr std::string_view kKeys[] = {
      "r",  "R",  "rt", "s", "sw", "sg", "e",  "E",  "f", "fr", "fa", "fq", "ft",
      "fx", "fv", "fg", "a", "q",  "Q",  "qt", "t",  "T", "d",  "w",  "W",  "c",
      "z",  "x",  "v",  "g", "k",  "o",  "i",  "O",  "j", "p",  "u",  "P",  "h",
      "hk", "ho", "hl", "y", "n",  "nj", "np", "nl", "b", "m",  "ml", "l"};
  // The table is indexed by code point, so its order matters too; this checks only the count.
  static_assert(std::size(kKeys) == U'ㅣ' - U'ㄱ' + 1);
  return kKeys[letter - U'ㄱ'];
}

std::string KeysOfHangul(char32_t sign) {
  constexpr std::u32string_view kFirst = U"ㄱㄲㄴㄷㄸㄹㅁㅂㅃㅅㅆㅇㅈㅉㅊㅋㅌㅍㅎ",
                                kLast = U"ㄱㄲㄳㄴㄵㄶㄷㄹㄺㄻㄼㄽㄾㄿㅀㅁㅂㅄㅅㅆㅇㅈㅊㅋㅌㅍㅎ";
  constexpr uint32_t kVowels = U'ㅣ' - U'ㅏ' + 1, kEnds = kLast.size() + 1;
  if (sign >= U'ㄱ' && sign <= U'ㅣ') return std::string(KeysOfLetter(sign));
  if (sign < U'가' || sign > U'힣') return {};
  // 한 is 10588 after 가: end is 4, the rest 378 gives first letter 18 and vowel 0, so "gks".
  const uint32_t syllable = sign - U'가', end = syllable % kEnds;
  std::string keys(KeysOfLetter(kFirst[syllable / kEnds / kVowels]));
  keys += KeysOfLetter(U'ㅏ' + syllable / kEnds % kVowels);
  // 0 means that no consonant ends the syllable, so kLast starts at 1.
  if (end) keys += KeysOfLetter(kLast[end - 1]);
  return keys;
}

}  // namespace App
