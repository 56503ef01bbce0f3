/*
 * Splits URLs into the parts a connection and a request need, and keeps the one store of root
 * certificates for TLS. The store is made on first use, by UseRoots or TrustRoot, and dropped when
 * the world is reset; the next use starts again from the system's roots. The lock guards the
 * pointer.
 */
#include "platform/Network.h"

#include <curl/curl.h>
#include <openssl/pem.h>

#include <memory>
#include <mutex>
#include <stdexcept>

#include "engine/MainThread.h"
#include "platform/Http.h"

namespace Platform {
namespace Network {
namespace {

std::mutex lock;
X509_STORE* roots = nullptr;
const Engine::OnResetWorld reset{[] {
  std::lock_guard hold(lock);
  X509_STORE_free(std::exchange(roots, nullptr));
}};

// With the lock held.
X509_STORE* Roots() {
  if (!roots) {
    roots = X509_STORE_new();
    X509_STORE_set_default_paths(roots);
  }
  return roots;
}

}  // namespace

void UseRoots(SSL_CTX* tls) {
  std::lock_guard hold(lock);
  // Takes a reference of its own, so the context keeps its store when a reset frees ours.
  SSL_CTX_set1_cert_store(tls, Roots());
}

Url ParseUrl(const std::string& text, const std::string& scheme) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
  auto get = [&](CURLUPart part) {
    char* value = nullptr;
    if (curl_url_get(parts.get(), part, &value, 0) != CURLUE_OK) return std::string();
    const std::unique_ptr<char, decltype(&curl_free)> freed(value, curl_free);
    return std::string(value);
  };
  constexpr unsigned kFlags =
      CURLU_NON_SUPPORT_SCHEME | CURLU_URLENCODE | CURLU_ALLOW_SPACE | CURLU_DISALLOW_USER;
  Url url;
  if (curl_url_set(parts.get(), CURLUPART_URL, text.c_str(), kFlags) == CURLUE_OK) {
    const std::string own = get(CURLUPART_SCHEME);
    url.secure = own == scheme + "s";
    if (url.secure || own == scheme) url.host = get(CURLUPART_HOST);
  }
  if (url.host.empty()) throw std::invalid_argument("invalid URL: " + text);
  url.text = get(CURLUPART_URL);
  url.port = get(CURLUPART_PORT);
  url.place = url.port.empty() ? url.host : url.host + ":" + url.port;
  if (url.port.empty()) url.port = url.secure ? "443" : "80";
  if (url.host.front() == '[') url.host = url.host.substr(1, url.host.size() - 2);
  const std::string query = get(CURLUPART_QUERY);
  url.target = get(CURLUPART_PATH) + (query.empty() ? "" : "?" + query);
  return url;
}

}  // namespace Network

void TrustRoot(const std::string& pem) {
  const std::unique_ptr<BIO, decltype(&BIO_free)> text(
      BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())), BIO_free);
  const std::unique_ptr<X509, decltype(&X509_free)> root(
      PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr), X509_free);
  std::lock_guard hold(Network::lock);
  // The store holds its own reference, so `root` may be freed here.
  if (!root || !X509_STORE_add_cert(Network::Roots(), root.get()))
    throw std::invalid_argument("no certificate");
}

}  // namespace Platform
