/*
 * Turns bytes into Base64 text and back through OpenSSL's block functions, with strict checks on
 * what may be decoded.
 */
#include "platform/Base64.h"

#include <openssl/evp.h>

namespace Platform {

std::string EncodeBase64(std::string_view bytes) {
  // Each started group of 3 bytes gives 4 signs, so 4 bytes give (4 + 2) / 3 * 4 = 8. The one more
  // is for the zero byte that OpenSSL writes at the end; the resize cuts it off.
  std::string s((bytes.size() + 2) / 3 * 4 + 1, '\0');
  s.resize(static_cast<size_t>(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(s.data()),
                                               reinterpret_cast<const unsigned char*>(bytes.data()),
                                               static_cast<int>(bytes.size()))));
  return s;
}

std::optional<std::string> DecodeBase64(std::string_view text) {
  // Without any sign but "=", npos + 1 wraps to 0, so empty text has an end and a padding of 0.
  const size_t end = text.find_last_not_of('=') + 1, padding = text.size() - end;
  std::string s(text.size() / 4 * 3, '\0');
  // OpenSSL passes over some signs that don't belong there.
  if (text.size() % 4 || padding > 2 ||
      text.substr(0, end).find_first_of("= \t\r\n-") != text.npos ||
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(s.data()),
                      reinterpret_cast<const unsigned char*>(text.data()),
                      static_cast<int>(text.size())) != static_cast<int>(s.size()))
    return std::nullopt;
  // OpenSSL counts padding as zero bytes: "TQ==" decodes to 3 bytes, of which 3 - 2 = 1 is real.
  s.resize(s.size() - padding);
  return s;
}

}  // namespace Platform
