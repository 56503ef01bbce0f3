#pragma once
// What HTTP and web sockets share.
#include <openssl/ssl.h>

#include <string>

namespace Platform::Network {

struct Url {
  std::string text;  // the whole; what can't stand in a request is escaped
  std::string host, port, target;
  std::string place;  // host and port as requests name them
  bool secure = false;
};
// Raises an error unless it is a complete URL of the scheme or its secure form.
Url ParseUrl(const std::string& text, const std::string& scheme);

// For new connections: the system's roots and those of TrustRoot.
void UseRoots(SSL_CTX* tls);

void StopSockets();  // the web sockets' part of StopNetwork

}  // namespace Platform::Network
