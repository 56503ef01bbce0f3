#include "platform/Preferences.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <functional>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <vector>

#include "engine/Log.h"
#include "platform/Base64.h"
#include "platform/Files.h"

// One line an entry: the key's name and the value, both in base64. A value is a nonce, a tag and
// the cipher text, bound to its name. A line that doesn't read is skipped; the others still count.
namespace Platform::Preferences {
namespace {

constexpr int kSecret = 32, kNonce = 12, kTag = 16;
std::mutex lock;

std::string FilePath() { return Files::StorageFolder() + "/preferences"; }
std::string SecretPath() { return Files::StorageFolder() + "/preferences.key"; }

const unsigned char* Raw(std::string_view s) {
  return reinterpret_cast<const unsigned char*>(s.data());
}
unsigned char* Raw(std::string& s) { return reinterpret_cast<unsigned char*>(s.data()); }

std::string Random(int size) {
  std::string s(static_cast<size_t>(size), '\0');
  if (RAND_bytes(Raw(s), size) != 1) throw std::runtime_error("no random bytes");
  return s;
}

// The device's own secret; without `make` none when there is none yet.
std::string Secret(bool make) {
  std::string path = SecretPath();
  if (Files::Exists(path)) {
    std::string s = Files::Read(path);
    if (s.size() == kSecret) return s;
  }
  if (!make) return {};
  std::string s = Random(kSecret);
  Files::Write(path, s, true);
  return s;
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;
// Runs the cipher in the given direction (1 encrypts); false when the tag doesn't fit.
bool Run(int encrypt, const std::string& secret, std::string_view name, std::string& nonce,
         std::string& tag, std::string_view in, std::string& out) {
  Cipher c(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  int n = 0;
  out.assign(in.size() + kTag, '\0');
  if (!c || !EVP_CipherInit_ex(c.get(), EVP_aes_256_gcm(), nullptr, Raw(std::string_view(secret)),
                               Raw(nonce), encrypt))
    return false;
  if (!encrypt && !EVP_CIPHER_CTX_ctrl(c.get(), EVP_CTRL_GCM_SET_TAG, kTag, tag.data()))
    return false;
  if (!EVP_CipherUpdate(c.get(), nullptr, &n, Raw(name), static_cast<int>(name.size())) ||
      !EVP_CipherUpdate(c.get(), Raw(out), &n, Raw(in), static_cast<int>(in.size())))
    return false;
  out.resize(in.size());
  int rest = 0;
  std::string last(kTag, '\0');
  if (EVP_CipherFinal_ex(c.get(), Raw(last), &rest) <= 0) return false;
  return !encrypt || EVP_CIPHER_CTX_ctrl(c.get(), EVP_CTRL_GCM_GET_TAG, kTag, tag.data());
}

// The whole lines of the file. A torn last line is still tried as one.
std::vector<std::string> Lines() {
  std::vector<std::string> lines;
  if (!Files::Exists(FilePath())) return lines;
  std::string text = Files::Read(FilePath());
  for (size_t at = 0; at < text.size();) {
    size_t end = std::min(text.find('\n', at), text.size());
    if (end > at) lines.push_back(text.substr(at, end - at));
    at = end + 1;
  }
  return lines;
}

bool Change(std::string_view key, const std::function<std::string()>& newLine) {
  std::lock_guard hold(lock);
  return Engine::Guard("preferences", [&] {
    std::string start = EncodeBase64(key) + " ", text;
    for (auto& line : Lines())
      if (!line.starts_with(start)) text += line + "\n";
    text += newLine();
    Files::Write(FilePath(), text, true);
  });
}

}  // namespace

std::optional<std::string> Read(std::string_view key) {
  std::lock_guard hold(lock);
  std::optional<std::string> value;
  Engine::Guard("preferences", [&] {
    std::string start = EncodeBase64(key) + " ";
    for (auto& line : Lines()) {
      if (!line.starts_with(start)) continue;
      auto bytes = DecodeBase64(std::string_view(line).substr(start.size()));
      std::string secret = Secret(false), text;
      if (!bytes || bytes->size() < kNonce + kTag || secret.empty()) continue;
      std::string nonce = bytes->substr(0, kNonce), tag = bytes->substr(kNonce, kTag);
      if (Run(0, secret, key, nonce, tag, std::string_view(*bytes).substr(kNonce + kTag), text))
        value = text;
    }
  });
  return value;
}

bool Write(std::string_view key, std::string_view value) {
  return Change(key, [&] {
    std::string nonce = Random(kNonce), tag(kTag, '\0'), text;
    if (!Run(1, Secret(true), key, nonce, tag, value, text))
      throw std::runtime_error("encryption failed");
    return EncodeBase64(key) + " " + EncodeBase64(nonce + tag + text) + "\n";
  });
}

bool Delete(std::string_view key) {
  return Change(key, [] { return std::string(); });
}

}  // namespace Platform::Preferences
