#include "platform/Base64.h"

#include <openssl/evp.h>

namespace Platform {

std::string EncodeBase64(std::string_view bytes) {
  std::string s((bytes.size() + 2) / 3 * 4 + 1, '\0');
  s.resize(static_cast<size_t>(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(s.data()),
                                               reinterpret_cast<const unsigned char*>(bytes.data()),
                                               static_cast<int>(bytes.size()))));
  return s;
}

std::optional<std::string> DecodeBase64(std::string_view text) {
  std::string s(text.size() / 4 * 3, '\0');
  if (text.size() % 4 || EVP_DecodeBlock(reinterpret_cast<unsigned char*>(s.data()),
                                         reinterpret_cast<const unsigned char*>(text.data()),
                                         static_cast<int>(text.size())) < 0)
    return std::nullopt;
  for (size_t i = text.size(); i > 0 && text[i - 1] == '=' && !s.empty(); --i) s.pop_back();
  return s;
}

}  // namespace Platform
