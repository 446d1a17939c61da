#pragma once

#include <memory>
#include <string>

struct evp_pkey_st;
struct x509_st;

namespace engine {

// A key and the certificate that a server makes for itself, for a day: whoever shall trust it gets
// its text.
class OwnCertificate {
 public:
  explicit OwnCertificate(const std::string& hostName);

  x509_st* Certificate() const { return certificate_.get(); }
  evp_pkey_st* Key() const { return key_.get(); }
  std::string Pem() const;  // of the certificate

 private:
  std::shared_ptr<evp_pkey_st> key_;
  std::shared_ptr<x509_st> certificate_;
};

}  // namespace engine
