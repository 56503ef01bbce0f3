#pragma once
#include <string>

namespace App {

// The Latin letters of the keys that type a Korean letter or syllable; none for any other sign.
std::string KeysOfHangul(char32_t sign);

}  // namespace App
