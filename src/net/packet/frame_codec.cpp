/*
 * Writes payloads as frames to a byte buffer and cuts received bytes back into frames. Append
 * fills in header and payload, then a client's count and check bytes, and enciphers last; Next
 * goes the opposite way. Receive only collects bytes, so Next is to be called until it returns
 * none.
 */
#include "net/packet/frame_codec.h"

#include <stdexcept>
#include <utility>

namespace net {
namespace {

constexpr std::size_t OpcodeAt = 2, CountAt = 4, CheckAt = 5;

// Rounds up to whole cipher units of 8 bytes: 4 becomes 8, and 8 stays 8.
constexpr std::size_t PaddedToUnits(std::size_t size) {
  return (size + 7) / 8 * 8;
}

}  // namespace

void FrameCodec::UseCipher(std::uint64_t key) {
  std::byte bytes[sizeof key];
  engine::StoreLittle(bytes, key);
  cipher_.emplace(bytes);
}

void FrameCodec::Append(engine::Bytes& wire, std::uint16_t opcode, engine::ByteView payload,
                        bool encipher) {
  // A larger size would run into EncipheredBit, the top bit of the same field.
  if (payload.size() > FrameRules::MostPayload)
    throw std::length_error("[SecurityAPI::FormatPacket] Payload is too large!");
  auto start = wire.size();
  auto size = static_cast<std::uint16_t>(payload.size());
  wire.resize(start + FrameRules::Header);
  engine::StoreLittle(&wire[start], size);
  engine::StoreLittle(&wire[start + OpcodeAt], opcode);
  wire.insert(wire.end(), payload.begin(), payload.end());
  if (bytes_ && !isServer_) {
    // The count goes in first because the check is taken over the frame that holds it.
    wire[start + CountAt] = std::byte{bytes_->NextCount()};
    wire[start + CheckAt] = std::byte{bytes_->CheckOf(engine::ByteView(wire).subspan(start))};
  }
  if (encipher && cipher_) {
    engine::StoreLittle(&wire[start], static_cast<std::uint16_t>(size | FrameRules::EncipheredBit));
    auto from = start + FrameRules::SizeWidth;
    wire.resize(from + PaddedToUnits(wire.size() - from));
    cipher_->Encipher(std::span(wire).subspan(from));
  }
}

void FrameCodec::Receive(engine::ByteView bytes) {
  // Taken bytes are dropped only here, since frames from Next are views into this buffer and
  // erasing would move what they show.
  received_.erase(received_.begin(), received_.begin() + static_cast<std::ptrdiff_t>(taken_));
  taken_ = 0;
  received_.insert(received_.end(), bytes.begin(), bytes.end());
}

std::optional<Frame> FrameCodec::Next() {
  auto waiting = std::span(received_).subspan(taken_);
  if (waiting.size() < FrameRules::SizeWidth) return {};
  auto sizeField = engine::LoadLittle<std::uint16_t>(waiting.data());
  bool enciphered = sizeField & FrameRules::EncipheredBit;
  std::size_t payload = sizeField & FrameRules::MostPayload, plain = FrameRules::Header + payload;
  // The size field holds the unpadded length. A payload of 5 makes 11 plain bytes; the 9 after the
  // size field are padded to 16, so 18 are awaited.
  std::size_t length =
      enciphered ? FrameRules::SizeWidth + PaddedToUnits(plain - FrameRules::SizeWidth) : plain;
  if (waiting.size() < length) return {};
  // Counted as taken before the checks, so a frame that throws isn't met again by the next call.
  taken_ += length;
  auto frame = waiting.first(length);
  if (enciphered) {
    if (!cipher_)
      throw std::runtime_error("[SecurityAPI::Recv] An enciphered frame without a key.");
    cipher_->Decipher(frame.subspan(FrameRules::SizeWidth));
  }
  if (bytes_ && isServer_) {
    if (frame[CountAt] != std::byte{bytes_->NextCount()})
      throw std::runtime_error("[SecurityAPI::Recv] Count byte mismatch.");
    // The sender took its check with this byte at 0 and no EncipheredBit in the size, so both are
    // restored first; `plain` leaves the padding out.
    auto check = std::exchange(frame[CheckAt], std::byte{0});
    engine::StoreLittle(frame.data(), static_cast<std::uint16_t>(payload));
    if (check != std::byte{bytes_->CheckOf(frame.first(plain))})
      throw std::runtime_error("[SecurityAPI::Recv] CRC byte mismatch.");
  }
  return Frame{engine::LoadLittle<std::uint16_t>(&frame[OpcodeAt]), enciphered,
               frame.subspan(FrameRules::Header, payload)};
}

}  // namespace net
