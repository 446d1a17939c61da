#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/platform/bytes.h"
#include "net/records/identity.h"
#include "net/records/result.h"

// What gateway and agent say until the characters are listed.
namespace net {

struct VersionCheck {
  std::uint8_t ContentId = 0;
  std::string ModuleName;
  std::uint32_t Version = 0;
  void Fields(auto& f) {
    f("ContentId", ContentId);
    f("ModuleName", ModuleName);
    f("Version", Version);
  }
};

struct PatchFile {
  std::uint32_t Id = 0;
  std::string Name, Folder;  // the folder's parts are joined by backslashes
  std::uint32_t PackedSize = 0;
  bool IntoArchive = false;
  void Fields(auto& f) {
    f("Id", Id);
    f("Name", Name);
    f("Folder", Folder);
    f("PackedSize", PackedSize);
    f("IntoArchive", IntoArchive);
  }
};

// The update that a gateway asks for before it lets anyone in.
struct PatchInfo {
  std::string Host;
  std::uint16_t Port = 0;
  std::uint32_t NewVersion = 0;
  std::vector<PatchFile> Files;
  void Fields(auto& f) {
    f("Host", Host);
    f("Port", Port);
    f("NewVersion", NewVersion);
    f.Many("Files", Files);
  }
};

struct VersionAnswer {
  static constexpr std::uint8_t UpdateNeeded = 2;
  std::uint8_t Result = 1, Error = 0;
  PatchInfo Patch;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result == 1) return;
    f("Error", Error);
    if (Error == UpdateNeeded) f("Patch", Patch);
  }
};

struct ShardList : Empty {};

struct ShardEntry {
  std::uint16_t Id = 0;
  std::string Name;
  std::uint16_t Current = 0, Capacity = 0;
  bool Online = false;
  std::uint8_t Farm = 0;
  void Fields(auto& f) {
    f("Id", Id);
    f("Name", Name);
    f("Current", Current);
    f("Capacity", Capacity);
    f("Online", Online);
    f("Farm", Farm);
  }
  std::string ToString() const;
};

struct ShardListReceived {
  std::vector<ShardEntry> Shards;
  void Fields(auto& f) { f("Shards", Shards); }
};

struct Login {
  std::uint8_t ContentId = 0;
  std::string User, Password;
  std::uint16_t ShardId = 0;
  void Fields(auto& f) {
    f("ContentId", ContentId);
    f("User", User);
    f.Secret("Password", Password);
    f("ShardId", ShardId);
  }
};

struct LoginAnswer {
  static constexpr std::uint8_t WrongPassword = 7;  // the one with the two counts
  std::uint8_t Result = 1;
  std::uint32_t Token = 0;
  std::string AgentHost;
  std::uint16_t AgentPort = 0;
  std::uint8_t Code = 0, FailedTries = 0, AllowedTries = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result == 1) {
      f.Secret("Token", Token);
      f("AgentHost", AgentHost);
      f("AgentPort", AgentPort);
      return;
    }
    f("Code", Code);
    if (Code != WrongPassword) return;
    f("FailedTries", FailedTries);
    f("AllowedTries", AllowedTries);
  }
};

struct ImageCodeReceived {
  std::uint8_t Flag = 0;
  std::uint16_t BytesLeft = 0, PackedSize = 0, UnpackedSize = 0, Width = 0, Height = 0;
  engine::Bytes Packed;
  void Fields(auto& f) {
    f("Flag", Flag);
    f("BytesLeft", BytesLeft);
    f("PackedSize", PackedSize);
    f("UnpackedSize", UnpackedSize);
    f("Width", Width);
    f("Height", Height);
    f.Rest("Packed", Packed);
  }
};

struct SendImageCode {
  std::string Code;
  void Fields(auto& f) { f.Secret("Code", Code); }
};

struct ImageCodeAnswer {
  std::uint8_t Result = 1;
  void Fields(auto& f) { f("Result", Result); }
};

struct EndOfflineStall : Empty {};

struct OfflineStallAtLogin {
  enum class Message : std::uint8_t { Stands = 1, Ended = 2 };
  Message Kind = Message::Stands;
  void Fields(auto& f) { f("Kind", Kind); }
};

struct Authenticate {
  std::uint32_t Token = 0;
  std::string User, Password;
  std::uint8_t ContentId = 0;
  std::array<std::byte, 6> Device{};
  void Fields(auto& f) {
    f.Secret("Token", Token);
    f("User", User);
    f.Secret("Password", Password);
    f("ContentId", ContentId);
    f.Secret("Device", Device);
  }
};

struct AuthenticateAnswer {
  std::uint8_t Result = 1, Code = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result != 1) f("Code", Code);
  }
};

struct GuardDevice {
  std::string DeviceId;
  void Fields(auto& f) { f.Secret("DeviceId", DeviceId); }
};

// The identities of the servers are one message on each connection.
struct GatewayIdentity : Identity {};
struct AgentIdentity : Identity {};

}  // namespace net
