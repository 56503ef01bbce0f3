/*
 * Judges a chosen name and measures its width. WhatIsWrong gives the first rule that fails, or
 * NONE; CheckValidName shows the matching text and reports the outcome, while CheckValidateInput
 * works on single characters.
 */
#include "data/NameRules.h"

#include <utf8proc.h>

#include "account/AccountHooks.h"
#include "data/ProhibitedWords.h"
#include "data/Texts.h"
#include "framework/Utf8.h"

namespace Tarn::Util {

static UITextEnum WhatIsWrong(const std::string& name, TextLimitType type) {
  using enum UITextEnum;
  if (Datatable::CheckProhibitedNickSpecial(name)) return POPUP_ALERT_NO_SPECIAL_WORD;
  if (Datatable::CheckProhibitedNick(name)) return COMMON_PROHIBITED_WORD_ALERT;
  const bool isGuild = type == TextLimitType::GuildName;
  const int32_t length = GetCharacterLength(name);
  // The limits count width, not characters: two Hangul syllables already make 4.
  if (length < 4)
    return isGuild ? POPUP_GUILDNAME_LENGTH_LIMIT_BELOW : POPUP_NICKNAME_LENGTH_LIMIT_BELOW;
  if (length > (isGuild ? 24 : 16))
    return isGuild ? POPUP_GUILDNAME_LENGTH_LIMIT_OVER : POPUP_NICKNAME_LENGTH_LIMIT_OVER;
  return NONE;
}

void CheckValidName(const std::string& name, TextLimitType type,
                    const Engine::Action<bool>& success) {
  // The callback runs in both cases, after the message if there is one.
  const UITextEnum wrong = WhatIsWrong(name, type);
  if (wrong != UITextEnum::NONE) AccountHooks::ShowMessage(Datatable::GetUIText(wrong));
  success(wrong == UITextEnum::NONE);
}

int32_t GetCharacterLength(std::string_view str) {
  int32_t length = 0;
  for (size_t i = 0; i < str.size();) {
    const char32_t c = ZU::Util::NextCodePoint(str, i);
    // Category LO holds letters without case, such as Hangul, kana and Han: "Ab가" gives 1 + 1 + 2
    // = 4.
    const bool isWide =
        c > 0xFFFF || utf8proc_category(static_cast<utf8proc_int32_t>(c)) == UTF8PROC_CATEGORY_LO;
    length += isWide ? 2 : 1;
  }
  return length;
}

char16_t CheckValidateInput(const std::string&, int32_t, char16_t addedChar) {
  // This sees one UTF-16 unit, so halves of a surrogate pair are refused; u'\0' means refused.
  const auto category = utf8proc_category(addedChar);
  const bool isLetter = category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_LO;
  return isLetter || category == UTF8PROC_CATEGORY_ND ? addedChar : u'\0';
}

}  // namespace Tarn::Util
