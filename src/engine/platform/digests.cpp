#include "engine/platform/digests.h"

#include <algorithm>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <stdexcept>

namespace engine {
namespace {

const EVP_MD* TypeOf(DigestBuilder::Kind kind) {
  switch (kind) {
    case DigestBuilder::Kind::Md5:
      return EVP_md5();
    case DigestBuilder::Kind::Sha1:
      return EVP_sha1();
    case DigestBuilder::Kind::Sha256:
      return EVP_sha256();
  }
  return nullptr;
}

void Require(int done) {
  if (done != 1) throw std::runtime_error("a digest failed");
}

template <class Digest>
Digest DigestOf(ByteView data, const EVP_MD* type) {
  Digest digest;
  Require(EVP_Digest(data.data(), data.size(), reinterpret_cast<unsigned char*>(digest.data()),
                     nullptr, type, nullptr));
  return digest;
}

}  // namespace

Md5Digest Md5(ByteView data) {
  return DigestOf<Md5Digest>(data, EVP_md5());
}
Sha1Digest Sha1(ByteView data) {
  return DigestOf<Sha1Digest>(data, EVP_sha1());
}
Sha256Digest Sha256(ByteView data) {
  return DigestOf<Sha256Digest>(data, EVP_sha256());
}

Sha256Digest HmacSha256(ByteView key, ByteView data) {
  Sha256Digest digest;
  static constexpr std::byte none{};
  const auto* made =
      HMAC(EVP_sha256(), key.empty() ? &none : key.data(), static_cast<int>(key.size()),
           reinterpret_cast<const unsigned char*>(data.data()), data.size(),
           reinterpret_cast<unsigned char*>(digest.data()), nullptr);
  Require(made != nullptr);
  return digest;
}

struct DigestBuilder::State {
  explicit State(const EVP_MD* of) : Type(of), Context(EVP_MD_CTX_new()) { Start(); }
  State(const State&) = delete;
  State& operator=(const State&) = delete;
  ~State() { EVP_MD_CTX_free(Context); }
  void Start() const { Require(EVP_DigestInit_ex(Context, Type, nullptr)); }

  const EVP_MD* Type;
  EVP_MD_CTX* Context;
};

DigestBuilder::DigestBuilder(Kind kind) : state_(std::make_unique<State>(TypeOf(kind))) {}
DigestBuilder::DigestBuilder(DigestBuilder&&) noexcept = default;
DigestBuilder& DigestBuilder::operator=(DigestBuilder&&) noexcept = default;
DigestBuilder::~DigestBuilder() = default;

void DigestBuilder::Add(ByteView data) {
  Require(EVP_DigestUpdate(state_->Context, data.data(), data.size()));
}

Bytes DigestBuilder::Finish() {
  Bytes digest(static_cast<std::size_t>(EVP_MD_get_size(state_->Type)));
  Require(EVP_DigestFinal_ex(state_->Context, reinterpret_cast<unsigned char*>(digest.data()),
                             nullptr));
  state_->Start();
  return digest;
}

}  // namespace engine
