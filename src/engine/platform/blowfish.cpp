#define OPENSSL_SUPPRESS_DEPRECATED  // the newer calls know big-endian bytes only, not halves
#include "engine/platform/blowfish.h"

#include <openssl/blowfish.h>
#include <stdexcept>

namespace engine {
namespace {

template <class Step>
void EachUnit(std::span<std::byte> data, Step step) {
  if (data.size() % 8 != 0) throw std::invalid_argument("enciphered data comes in units of 8");
  for (std::size_t i = 0; i < data.size(); i += 8) {
    auto left = LoadLittle<std::uint32_t>(&data[i]),
         right = LoadLittle<std::uint32_t>(&data[i + 4]);
    step(left, right);
    StoreLittle(&data[i], left);
    StoreLittle(&data[i + 4], right);
  }
}

}  // namespace

struct Blowfish::Key {
  BF_KEY Schedule;
};

Blowfish::Blowfish(ByteView key) {
  if (key.empty() || key.size() > 56) throw std::invalid_argument("a key has 1 to 56 bytes");
  auto made = std::make_unique<Key>();
  BF_set_key(&made->Schedule, static_cast<int>(key.size()),
             reinterpret_cast<const unsigned char*>(key.data()));
  key_ = std::move(made);
}

Blowfish::Blowfish(Blowfish&&) noexcept = default;
Blowfish& Blowfish::operator=(Blowfish&&) noexcept = default;
Blowfish::~Blowfish() = default;

void Blowfish::Encipher(std::uint32_t& left, std::uint32_t& right) const {
  BF_LONG halves[2] = {left, right};
  BF_encrypt(halves, &key_->Schedule);
  left = halves[0];
  right = halves[1];
}

void Blowfish::Decipher(std::uint32_t& left, std::uint32_t& right) const {
  BF_LONG halves[2] = {left, right};
  BF_decrypt(halves, &key_->Schedule);
  left = halves[0];
  right = halves[1];
}

void Blowfish::Encipher(std::span<std::byte> data) const {
  EachUnit(data, [this](std::uint32_t& left, std::uint32_t& right) { Encipher(left, right); });
}

void Blowfish::Decipher(std::span<std::byte> data) const {
  EachUnit(data, [this](std::uint32_t& left, std::uint32_t& right) { Decipher(left, right); });
}

}  // namespace engine
