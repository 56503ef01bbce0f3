#pragma once
#include <string>

namespace Practice {

// A self-signed server certificate, as PEM texts.
struct Certificate {
  std::string certificate, key;

  // For a host name or address, valid until so many days from now; in the past when negative.
  static Certificate Make(const std::string& host, int days = 1);
};

}  // namespace Practice
