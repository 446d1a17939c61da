/*
 * Makes a P-256 key and a certificate that is its own issuer, signed with that same key. The
 * constructor fills in the fields first and signs last, because the signature covers them all.
 */
#include "engine/platform/own_certificate.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <stdexcept>

namespace engine {

OwnCertificate::OwnCertificate(const std::string& hostName)
    : key_(EVP_EC_gen("P-256"), EVP_PKEY_free), certificate_(X509_new(), X509_free) {
  constexpr long Hour = 3600;
  X509* made = certificate_.get();
  // Counted from 0: 2 means version 3, the one that allows extensions.
  X509_set_version(made, 2);
  ASN1_INTEGER_set(X509_get_serialNumber(made), 1);
  // Begins an hour ago, so that a peer whose clock is a little behind doesn't find it not yet
  // valid.
  X509_gmtime_adj(X509_getm_notBefore(made), -Hour);
  X509_gmtime_adj(X509_getm_notAfter(made), 24 * Hour);
  X509_set_pubkey(made, key_.get());
  X509_NAME* subject = X509_get_subject_name(made);
  X509_NAME_add_entry_by_txt(subject, "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>(hostName.c_str()), -1, -1, 0);
  X509_set_issuer_name(made, subject);
  // TLS clients commonly check the host against this extension, not against "CN".
  const std::string alternative = "DNS:" + hostName;
  const std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> names(
      X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, alternative.c_str()),
      X509_EXTENSION_free);
  X509_add_ext(made, names.get(), -1);
  if (X509_sign(made, key_.get(), EVP_sha256()) == 0)
    throw std::runtime_error("no certificate could be made");
}

std::string OwnCertificate::Pem() const {
  const std::unique_ptr<BIO, decltype(&BIO_free_all)> memory(BIO_new(BIO_s_mem()), BIO_free_all);
  PEM_write_bio_X509(memory.get(), certificate_.get());
  char* data = nullptr;
  const long size = BIO_get_mem_data(memory.get(), &data);
  // Copies the text, as `data` points into memory that goes with the BIO.
  return {data, static_cast<std::size_t>(size)};
}

}  // namespace engine
