/*
 * Turns bytes into hexadecimal, SHA-1 and Base64 text. Both hashes go through one helper that
 * takes a head and a body, and its digest is written by the same Hex as HexEncode, with other
 * digits.
 */
#include "framework/Hash.h"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

#include "platform/Base64.h"

namespace ZU::Util {
namespace {

std::string Hex(std::string_view bytes, const char* digits) {
  std::string s;
  s.reserve(bytes.size() * 2);
  // Unsigned, since a negative char would give a negative index. The byte 0xAF gives the digits at
  // 10 and 15.
  for (const unsigned char b : bytes) {
    s += digits[b >> 4];
    s += digits[b & 15];
  }
  return s;
}

// Two pieces are fed one after the other, so a head needs no copy of the bytes.
std::string SHA1(std::string_view head, std::string_view bytes) {
  const std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> context(EVP_MD_CTX_new(),
                                                                   EVP_MD_CTX_free);
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_DigestInit_ex(context.get(), EVP_sha1(), nullptr) ||
      !EVP_DigestUpdate(context.get(), head.data(), head.size()) ||
      !EVP_DigestUpdate(context.get(), bytes.data(), bytes.size()) ||
      !EVP_DigestFinal_ex(context.get(), digest, &size))
    throw std::runtime_error("SHA-1 is not available");
  return Hex({reinterpret_cast<char*>(digest), size}, "0123456789abcdef");
}

}  // namespace

std::string HexEncode(std::string_view bytes) { return Hex(bytes, "0123456789ABCDEF"); }

std::string ToSHA1(std::string_view bytes) { return SHA1({}, bytes); }

std::string ToGitHash(std::string_view bytes) {
  // The zero is added as a char; within the literal it would end the text and be lost.
  return SHA1("blob " + std::to_string(bytes.size()) + '\0', bytes);
}

std::string Base64Encode(std::string_view bytes) { return Platform::EncodeBase64(bytes); }
std::string Base64Decode(std::string_view text) {
  if (auto bytes = Platform::DecodeBase64(text)) return *bytes;
  throw std::invalid_argument("the text is no Base64");
}

}  // namespace ZU::Util
