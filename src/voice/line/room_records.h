#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/platform/bytes.h"

// What a room's server and its clients say to each other beside the voices: over a stream, a JSON
// object a line. Both read and write these.
namespace voice {

constexpr int RoomVersion = 1;

// The first word of a client. A server that was asked for a room or an identity which isn't that of
// the token refuses; the name is always the token's.
struct JoinRoom {
  static constexpr std::string_view Kind = "join";
  int Version = RoomVersion;
  std::string Token, Room, Identity;
  std::string Pass;  // of the connection that was lost; it needs no fresh token
  static void Fields(auto& join, auto&& field) {
    field("version", join.Version);
    field("token", join.Token);
    field("room", join.Room);
    field("identity", join.Identity);
    field("pass", join.Pass);
  }
};

// Somebody in the room, also each time that his microphone changes.
struct RoomMember {
  static constexpr std::string_view Kind = "member";
  std::uint32_t Number = 0;  // of this connection, never used again
  std::string Identity, Name;
  bool Published = false, MicOn = false;
  static void Fields(auto& member, auto&& field) {
    field("number", member.Number);
    field("identity", member.Identity);
    field("name", member.Name);
    field("published", member.Published);
    field("mic", member.MicOn);
  }
};

struct RoomJoined {
  static constexpr std::string_view Kind = "joined";
  RoomMember Self;
  std::string Room, Pass;
  std::string SendKey, HearKey;  // hexadecimal
  std::uint16_t Port = 0;        // for packets, at the same host
  std::vector<RoomMember> Others;
  static void Fields(auto& joined, auto&& field) {
    field("self", joined.Self);
    field("room", joined.Room);
    field("pass", joined.Pass);
    field("sendKey", joined.SendKey);
    field("hearKey", joined.HearKey);
    field("port", joined.Port);
    field("others", joined.Others);
  }
};

struct Microphone {
  static constexpr std::string_view Kind = "microphone";
  bool Published = false, On = false;
  static void Fields(auto& microphone, auto&& field) {
    field("published", microphone.Published);
    field("on", microphone.On);
  }
};

struct MemberLeft {
  static constexpr std::string_view Kind = "left";
  std::uint32_t Number = 0;
  static void Fields(auto& left, auto&& field) { field("number", left.Number); }
};

// By either side, before it closes the stream. Also the answer to who may not join.
struct EndRoom {
  static constexpr std::string_view Kind = "end";
  std::string Reason;
  static void Fields(auto& end, auto&& field) { field("reason", end.Reason); }
};

using RoomRecord = std::variant<JoinRoom, RoomMember, RoomJoined, Microphone, MemberLeft, EndRoom>;

std::string RoomLine(const RoomRecord& record);
RoomRecord ReadRoomLine(std::string_view line);  // throws when it is none

// Cuts a stream into records.
class RoomLines {
 public:
  // What is complete now. Throws for what is no record, and for a line without an end.
  std::vector<RoomRecord> Add(engine::ByteView bytes);

 private:
  std::string waiting_;
};

}  // namespace voice
