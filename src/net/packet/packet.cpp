/*
 * Keeps the rules of a packet: which flags go together, when it may be read or written, and how
 * texts lie in its body. Reads go through Take, which checks the lock and the bounds and moves the
 * position; writes end in WriteUInt8Array, which appends. Lock divides the two phases, and nothing
 * here opens a packet again.
 */
#include "net/packet/packet.h"

#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/texts.h"

namespace net {
namespace {

// The length before a text is a 16-bit number.
constexpr std::size_t LongestText = 65'535;

void CheckFlags(bool encrypted, bool massive) {
  if (encrypted && massive)
    throw std::invalid_argument("[Packet] Packets cannot both be massive and encrypted!");
}

}  // namespace

Packet::Packet(std::uint16_t opcode, bool encrypted, bool massive, engine::ByteView body)
    : body_(body.begin(), body.end()), opcode_(opcode), encrypted_(encrypted), massive_(massive) {
  CheckFlags(encrypted, massive);
}

// position_ is not in the list and so starts at 0, while the lock is carried over.
Packet::Packet(const Packet& other)
    : body_(other.body_),
      opcode_(other.opcode_),
      encrypted_(other.encrypted_),
      massive_(other.massive_),
      locked_(other.locked_) {}

Packet& Packet::operator=(const Packet& other) {
  // The temporary selects the move assignment, so this doesn't call itself; if copying throws, the
  // target is unchanged.
  return *this = Packet(other);
}

void Packet::SetEncrypted(bool encrypted) {
  // Checked before the change, so a refused flag leaves the packet as it was. To turn an encrypted
  // packet into a massive one, clear the first flag before setting the second.
  CheckFlags(encrypted, massive_);
  encrypted_ = encrypted;
}

void Packet::SetMassive(bool massive) {
  CheckFlags(encrypted_, massive);
  massive_ = massive;
}

std::string Packet::ToString() const {
  return fmt::format("[0x{:04X}{}{}] {} bytes", opcode_, encrypted_ ? " E" : "",
                     massive_ ? " M" : "", body_.size());
}

engine::ByteView Packet::Take(std::size_t count) {
  if (!locked_) throw std::logic_error("Cannot read from an unlocked Packet.");
  // Compared with what remains, since position_ + count could overflow. The view returned points
  // into body_ and lasts no longer than those bytes.
  if (RemainingRead() < count) throw std::out_of_range("Read past the end of the packet.");
  engine::ByteView taken(body_.data() + position_, count);
  position_ += count;
  return taken;
}

void Packet::SeekRead(std::size_t position) {
  // Going back to 0 lets Take check the target against the whole body; if that fails, the position
  // stays at 0.
  position_ = 0;
  Take(position);
}

std::string Packet::ReadAscii() {
  return engine::FromWindows1252(engine::AsText(Take(ReadUInt16())));
}

std::string Packet::ReadUnicode() {
  // The length counts UTF-16 units, not letters or bytes: a length of 3 takes 6 bytes, and a
  // surrogate pair counts as 2.
  return engine::FromUtf16Le(Take(2u * ReadUInt16()));
}

engine::Bytes Packet::ReadUInt8Array(std::size_t count) {
  auto taken = Take(count);
  return {taken.begin(), taken.end()};
}

void Packet::CheckOpen() const {
  if (locked_) throw std::logic_error("Cannot write to a locked Packet.");
}

void Packet::WriteAscii(std::string_view text) {
  CheckOpen();
  auto bytes = engine::ToWindows1252(text);
  // Must come before the length is written, or a refused text would leave half a field in the
  // body.
  if (bytes.size() > LongestText) throw std::invalid_argument("string too long");
  WriteUInt16(static_cast<std::uint16_t>(bytes.size()));
  WriteUInt8Array(engine::AsBytes(bytes));
}

void Packet::WriteUnicode(std::string_view text) {
  CheckOpen();
  auto bytes = engine::ToUtf16Le(text);
  if (bytes.size() / 2 > LongestText) throw std::invalid_argument("string too long");
  WriteUInt16(static_cast<std::uint16_t>(bytes.size() / 2));
  WriteUInt8Array(bytes);
}

void Packet::WriteUInt8Array(engine::ByteView bytes) {
  CheckOpen();
  body_.insert(body_.end(), bytes.begin(), bytes.end());
}

}  // namespace net
