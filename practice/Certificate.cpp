/*
 * Makes a new key pair and a certificate for it that is signed with the same key, then writes both
 * as text. Make sets all fields first and signs last, as the signature covers them. Each OpenSSL
 * object is owned by a smart pointer, so a failed Check, which throws, leaks nothing.
 */
#include "practice/Certificate.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <memory>
#include <stdexcept>

namespace Practice {
namespace {

// The function is part of the type, so the pointer needs no room for it and can't be made without
// it.
template <class T, void (*Free)(T*)>
struct Freed {
  void operator()(T* p) const { Free(p); }
};

void Check(bool ok) {
  if (!ok) throw std::runtime_error("no certificate");
}

// Lets one of OpenSSL's PEM functions write into memory. The text belongs to the BIO, so it is
// copied into the result before the BIO is freed.
template <class F>
std::string Pem(F write) {
  std::unique_ptr<BIO, decltype(&BIO_free_all)> out(BIO_new(BIO_s_mem()), BIO_free_all);
  Check(out && write(out.get()));
  char* text = nullptr;
  long size = BIO_get_mem_data(out.get(), &text);
  return {text, static_cast<size_t>(size)};
}

}  // namespace

Certificate Certificate::Make(const std::string& host, int days) {
  constexpr long kDay = 24 * 60 * 60;
  std::unique_ptr<EVP_PKEY, Freed<EVP_PKEY, EVP_PKEY_free>> key(EVP_EC_gen("P-256"));
  std::unique_ptr<X509, Freed<X509, X509_free>> x(X509_new());
  Check(key && x);
  // Versions count from 0, so this is version 3, the one that has extensions.
  X509_set_version(x.get(), 2);
  ASN1_INTEGER_set(X509_get_serialNumber(x.get()), 1);
  // Begins 30 days ago, so a client whose clock is slow accepts it too.
  X509_gmtime_adj(X509_getm_notBefore(x.get()), -30 * kDay);
  X509_gmtime_adj(X509_getm_notAfter(x.get()), days * kDay);
  X509_set_pubkey(x.get(), key.get());
  X509_NAME* name = X509_get_subject_name(x.get());
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_UTF8,
                             reinterpret_cast<const unsigned char*>(host.c_str()), -1, -1, 0);
  // Issuer and subject are the same, as nobody else signs.
  X509_set_issuer_name(x.get(), name);

  bool address = host.find_first_not_of("0123456789.:") == std::string::npos;
  std::unique_ptr<X509_EXTENSION, Freed<X509_EXTENSION, X509_EXTENSION_free>> names(
      X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name,
                          ((address ? "IP:" : "DNS:") + host).c_str()));
  Check(names && X509_add_ext(x.get(), names.get(), -1) &&
        X509_sign(x.get(), key.get(), EVP_sha256()));
  // Without a cipher or password the key is written unencrypted.
  return {Pem([&](BIO* b) { return PEM_write_bio_X509(b, x.get()); }), Pem([&](BIO* b) {
            return PEM_write_bio_PrivateKey(b, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
          })};
}

}  // namespace Practice
