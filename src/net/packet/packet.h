#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/platform/bytes.h"

namespace net {

// One message to or from a game server: an opcode and a body that is written first and, once
// locked, read. Texts are UTF-8 here and Windows-1252 or UTF-16 in the body. It has no lock of its
// own: threads hand it over whole.
class Packet {
 public:
  explicit Packet(std::uint16_t opcode, bool encrypted = false, bool massive = false,
                  engine::ByteView body = {});
  // A copy of a locked packet reads from its own start.
  Packet(const Packet& other);
  Packet& operator=(const Packet& other);
  Packet(Packet&&) noexcept = default;
  Packet& operator=(Packet&&) noexcept = default;

  std::uint16_t Opcode() const { return opcode_; }
  bool Encrypted() const { return encrypted_; }
  void SetEncrypted(bool encrypted);  // its frame is, or was, enciphered
  bool Massive() const { return massive_; }
  void SetMassive(bool massive);  // its body travels in several frames
  bool Locked() const { return locked_; }

  const engine::Bytes& GetBytes() const { return body_; }
  void Lock() { locked_ = true; }
  std::string ToString() const;

  // Reading, once locked. Beyond the end: std::out_of_range.
  std::uint8_t ReadUInt8() { return Read<std::uint8_t>(); }
  std::int8_t ReadInt8() { return Read<std::int8_t>(); }
  bool ReadBool() { return Read<std::uint8_t>() != 0; }
  std::uint16_t ReadUInt16() { return Read<std::uint16_t>(); }
  std::int16_t ReadInt16() { return Read<std::int16_t>(); }
  std::uint32_t ReadUInt32() { return Read<std::uint32_t>(); }
  std::int32_t ReadInt32() { return Read<std::int32_t>(); }
  std::uint64_t ReadUInt64() { return Read<std::uint64_t>(); }
  std::int64_t ReadInt64() { return Read<std::int64_t>(); }
  float ReadSingle() { return Read<float>(); }
  double ReadDouble() { return Read<double>(); }
  std::string ReadAscii();
  std::string ReadUnicode();
  engine::Bytes ReadUInt8Array(std::size_t count);
  std::size_t RemainingRead() const { return body_.size() - position_; }
  void SeekRead(std::size_t position);

  // Writing, until locked.
  void WriteUInt8(std::uint8_t value) { Write(value); }
  void WriteInt8(std::int8_t value) { Write(value); }
  void WriteBool(bool value) { Write<std::uint8_t>(value); }
  void WriteUInt16(std::uint16_t value) { Write(value); }
  void WriteInt16(std::int16_t value) { Write(value); }
  void WriteUInt32(std::uint32_t value) { Write(value); }
  void WriteInt32(std::int32_t value) { Write(value); }
  void WriteUInt64(std::uint64_t value) { Write(value); }
  void WriteInt64(std::int64_t value) { Write(value); }
  void WriteSingle(float value) { Write(value); }
  void WriteDouble(double value) { Write(value); }
  void WriteAscii(std::string_view text);
  void WriteUnicode(std::string_view text);
  void WriteUInt8Array(engine::ByteView bytes);

 private:
  template <class Number>
  Number Read() {
    return engine::LoadLittle<Number>(Take(sizeof(Number)).data());
  }
  template <class Number>
  void Write(Number value) {
    std::byte bytes[sizeof(Number)];
    engine::StoreLittle(bytes, value);
    WriteUInt8Array(bytes);
  }
  engine::ByteView Take(std::size_t count);
  void CheckOpen() const;

  engine::Bytes body_;
  std::size_t position_ = 0;
  std::uint16_t opcode_;
  bool encrypted_, massive_, locked_ = false;
};

}  // namespace net
