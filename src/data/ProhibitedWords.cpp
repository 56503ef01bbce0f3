/*
 * Keeps the word lists and searches texts for them. A text is put in lower case first; then its
 * words between spaces are looked up whole in one list, and the text without delimiters is
 * searched for the entries of another. Loading and unloading edit the lists through builds, and a
 * list that isn't loaded is empty and matches nothing.
 */
#include "data/ProhibitedWords.h"

#include <utf8proc.h>

#include <algorithm>
#include <string>

#include "data/ColumnFile.h"
#include "data/Loaded.h"
#include "engine/OrderedMap.h"
#include "framework/Utf8.h"

namespace Tarn::Datatable {
namespace {

using WordSet = Engine::OrderedMap<std::string, char>;
using Words = Loaded<WordSet>;

// Whole words of the text, and words anywhere in the text without its delimiters.
Words dtProhibitedChatAll(OldVersions::Dropped), dtProhibitedChatKo(OldVersions::Dropped);
// Dropped frees a replaced list, so don't keep a reference to one across a commit.
Words dtProhibitedNickAll(OldVersions::Dropped), dtProhibitedNickKo(OldVersions::Dropped);
// Words anywhere in the text as it is.
Words dtProhibitedNickSpecial(OldVersions::Dropped);

constexpr char DELIMITERCHARS = ' ';
constexpr std::string_view DELIMITERCHARS_KO = " ,;/'\"\n\r.~!@#$%^&*()+|-=`[]";

// Builds a new string, since a lower-case letter may take a different number of bytes.
std::string ToLower(std::string_view text) {
  std::string lower;
  for (size_t i = 0; i < text.size();) {
    const char32_t point = ZU::Util::NextCodePoint(text, i);
    ZU::Util::AppendCodePoint(
        lower, static_cast<char32_t>(utf8proc_tolower(static_cast<utf8proc_int32_t>(point))));
  }
  return lower;
}

// An empty entry would be found in every text, so the lists must not hold one.
bool ContainsAny(std::string_view text, const WordSet& words) {
  return std::ranges::any_of(words,
                             [&](const auto& word) { return text.find(word.first) != text.npos; });
}

bool IsProhibited(std::string_view text, const WordSet& all, const WordSet& ko) {
  std::string lower = ToLower(text);
  // Splits at spaces alone: "a.b c" gives "a.b" and "c".
  for (size_t start = 0, end; start <= lower.size(); start = end + 1) {
    end = std::min(lower.find(DELIMITERCHARS, start), lower.size());
    if (all.contains(std::string_view(lower).substr(start, end - start))) return true;
  }
  // Now "b.a d" becomes "bad". Erasing bytes can't damage UTF-8, as the delimiters are ASCII.
  std::erase_if(lower, [](char c) { return DELIMITERCHARS_KO.find(c) != std::string_view::npos; });
  return ContainsAny(lower, ko);
}

// The callbacks refer to the list itself, so it must outlive the load. Only the keys count; the 0
// is filler.
void LoadWords(const std::string& file, Words& words, std::function<void(bool ok)> cb) {
  LoadColumnFile(
      file, [&words] { words.Edit().clear(); },
      [&words](const std::string& word, const ColumnRow&) { words.Edit()[word] = 0; },
      std::move(cb));
}

}  // namespace

bool CheckProhibitedChat(std::string_view text) {
  return IsProhibited(text, *dtProhibitedChatAll, *dtProhibitedChatKo);
}

void LoadProhibitedChat(std::function<void(bool)> cb) {
  // The second load starts even if the first failed, and cb hears of both together.
  LoadWords("pw.chat.all", dtProhibitedChatAll, [=](bool allOk) {
    LoadWords("pw.chat.ko", dtProhibitedChatKo, [=](bool koOk) { cb(allOk && koOk); });
  });
}

bool CheckProhibitedNick(std::string_view text) {
  return IsProhibited(text, *dtProhibitedNickAll, *dtProhibitedNickKo);
}

bool CheckProhibitedNickSpecial(std::string_view text) {
  return ContainsAny(ToLower(text), *dtProhibitedNickSpecial);
}

void LoadProhibitedNick(std::function<void(bool)> cb) {
  // Empties the lists first, so that a failed load can't leave old words behind.
  UnloadProhibitedNick();
  LoadWords("pw.nick.all", dtProhibitedNickAll, [=](bool allOk) {
    LoadWords("pw.nick.ko", dtProhibitedNickKo, [=](bool koOk) {
      LoadWords("pw.nick.special", dtProhibitedNickSpecial,
                [=](bool specialOk) { cb(!(allOk && koOk && specialOk)); });
    });
  });
}

void UnloadProhibitedNick() {
  // One build for the three lists, so they become empty together.
  Build::Change([] {
    for (Words* words : {&dtProhibitedNickAll, &dtProhibitedNickKo, &dtProhibitedNickSpecial})
      words->Edit().clear();
  });
}

}  // namespace Tarn::Datatable
