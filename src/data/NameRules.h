#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "data/types/AppTypes.h"
#include "engine/Delegate.h"

// Names that players choose, for themselves and for guilds.
namespace Tarn::Util {

// Tells the player what is wrong with a name. Needs the lists of prohibited names
// (Datatable::LoadProhibitedNick).
void CheckValidName(const std::string& name, TextLimitType type,
                    const Engine::Action<bool /*success*/>& success);
// As wide as it is shown: signs of East Asia count 2.
int32_t GetCharacterLength(std::string_view str);
// For InputField::filter: takes letters and digits alone.
char16_t CheckValidateInput(const std::string& text, int32_t charIndex, char16_t addedChar);

}  // namespace Tarn::Util
