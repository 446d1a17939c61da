#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/platform/bytes.h"
#include "net/guard/guard_packet.h"
#include "net/packet/frame_codec.h"
#include "net/packet/packet.h"
#include "net/records/field_writer.h"
#include "net/session/message_events.h"
#include "net/session/session_state.h"

namespace net {

enum class ServerKind : std::uint8_t { Gateway, Agent, Download };

enum class RowMark : std::uint8_t {
  None = 0,
  Encrypted = 1,
  Private = 2,  // its body enters no log
  EncryptedAndPrivate = 3,
};

// What the table knows of one message.
struct OpcodeRow {
  std::uint16_t Opcode;
  std::string_view Name;
  StateSet States = InGameOnly;  // in others it is neither sent nor read
  ServerKind Server = ServerKind::Agent;
  RowMark Marks = RowMark::None;
  std::uint8_t Category = 1;  // of the game message that shows a refusal
  std::uint16_t Guard = 0;    // GuardKey of the guard's messages, which share an opcode

  bool Encrypted() const { return static_cast<int>(Marks) & 1; }
  bool Private() const { return static_cast<int>(Marks) & 2; }
  engine::ByteView BodyOf(const Packet& packet) const {  // what the record reads
    return engine::ByteView(packet.GetBytes()).subspan(Guard ? GuardHeadSize(Guard) : 0);
  }

  // By the message's type, filled by the table.
  MessageKey Message = nullptr;
  std::string (*Describe)(engine::ByteView body, const RecordTables* tables) = nullptr;
  bool (*Heard)(const MessageEvents& events) = nullptr;
  void (*Deliver)(engine::ByteView body, const RecordTables* tables,
                  const MessageEvents& events) = nullptr;
};

// Every message of the game protocol: its opcode, its record, and when it is allowed. Each feature
// adds its rows in the .cpp file beside its records; opcode_table.cpp lists the features.
class OpcodeTable {
 public:
  static const OpcodeTable& Game();

  // Client to server, and server to client. Defined in opcode_rows.h, for the files that add rows.
  template <class Message>
  void Request(OpcodeRow row);
  template <class Message>
  void Event(OpcodeRow row);

  std::vector<const OpcodeRow*> Events() const;  // what servers send, by opcode

  // None for an unknown message.
  const OpcodeRow* FindRequest(ServerKind server, std::uint16_t opcode) const {
    return Find(requests_, server, opcode, 0);
  }
  const OpcodeRow* FindRequest(ServerKind server, const Packet& packet) const {
    return Find(requests_, server, packet.Opcode(), GuardKeyOf(packet));
  }
  const OpcodeRow* FindEvent(ServerKind server, const Packet& packet) const {
    return Find(events_, server, packet.Opcode(), GuardKeyOf(packet));
  }
  template <class Message>
  const OpcodeRow& RowOf() const {
    return RowOf(KeyOf<Message>());
  }

  // The message as a packet. A field beyond its limit throws std::invalid_argument.
  template <class Message>
  Packet Build(const Message& message) const {
    const auto& row = RowOf<Message>();
    auto write = [&](Packet& body) {
      FieldWriter writer(body);
      ListFields(message, writer);
    };
    if (row.Guard)
      return MakeGuardCustomPacket([&](Packet& body) {
        body.WriteUInt8(static_cast<std::uint8_t>(row.Guard >> 8));
        if (GuardHeadSize(row.Guard) > 1) body.WriteUInt8(static_cast<std::uint8_t>(row.Guard));
        write(body);
      });
    Packet packet(row.Opcode, row.Encrypted());
    write(packet);
    if (packet.GetBytes().size() > FrameRules::MostPayload) {
      packet.SetEncrypted(false);
      packet.SetMassive(true);
    }
    return packet;
  }

 private:
  using Rows = std::unordered_map<std::uint64_t, OpcodeRow>;

  void Add(Rows& rows, const OpcodeRow& row);
  static const OpcodeRow* Find(const Rows& rows, ServerKind server, std::uint16_t opcode,
                               std::uint16_t guard);
  const OpcodeRow& RowOf(MessageKey message) const;

  Rows requests_, events_;
  std::unordered_map<MessageKey, const OpcodeRow*> byMessage_;
};

}  // namespace net
