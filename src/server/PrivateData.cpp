/*
 * Resets the login record while carrying the request token over, and derives the support code from
 * the platform account by an XOR and a fixed set of bit swaps.
 */
#include "server/PrivateData.h"

#include <utility>

#include "framework/Fields.h"
#include "framework/Numbers.h"

namespace Tarn {

ZU_FIELDS(PrivateData, uidRell, passcode, rellLoginType, access_token, idTuvo, uidUser)

void PrivateData::Clear() { *this = {.RellToken = std::move(RellToken)}; }

int64_t PrivateData::GetCSCode() const {
  int64_t code = uidRell ^ 0x1A5C3E7;
  // No bit position occurs in two pairs, so the order of the swaps does not matter.
  for (auto [a, b] : {std::pair(0, 13), {3, 21}, {5, 17}, {7, 11}, {9, 24}, {2, 19}})
    code = ZU::Util::SwapBit(code, a, b);
  return code;
}

}  // namespace Tarn
