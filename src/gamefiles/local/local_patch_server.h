#pragma once

#include <chrono>
#include <cstdint>
#include <list>
#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/platform/files.h"
#include "engine/platform/tcp.h"
#include "engine/platform/worker.h"
#include "net/packet/handshake.h"
#include "net/records/login.h"

namespace net {
class GameConnection;
}

namespace gamefiles {

// An update made of the files in a folder, which lie there as "Media/interface/...".
struct LocalPatch {
  LocalPatch(const engine::Path& folder, std::uint32_t version);
  void Add(const std::string& folder, const std::string& name, engine::ByteView file);

  net::PatchInfo Demand;  // as a gateway asks for it
  std::map<std::uint32_t, engine::Bytes> Packed;
};

struct PatchServerManners {
  net::SecurityFlags Offers{.Blowfish = true, .SecurityBytes = true, .Handshake = true};
  std::chrono::milliseconds Delay{0};  // before each answer
  std::set<std::uint16_t> Drop;        // opcodes that are never sent
  std::set<std::uint16_t> Cut;         // the connection ends in place of sending them
};

// Plays the download server of an update, for this machine only, on threads of its own until it is
// destroyed.
class LocalPatchServer {
 public:
  explicit LocalPatchServer(LocalPatch patch, PatchServerManners manners = {});
  LocalPatchServer(const LocalPatchServer&) = delete;
  LocalPatchServer& operator=(const LocalPatchServer&) = delete;
  ~LocalPatchServer();

  const net::PatchInfo& Demand() const { return patch_.Demand; }  // leads here

 private:
  struct Visit {
    std::unique_ptr<net::GameConnection> Client;
    engine::Worker Thread;
  };
  void Welcome();
  void Serve(net::GameConnection& client, const std::stop_token& stop) const;
  void SendFile(net::GameConnection& client, std::uint32_t id) const;
  template <class Message>
  void Send(net::GameConnection& client, const Message& message) const;

  LocalPatch patch_;
  const PatchServerManners manners_;
  std::list<Visit> visits_;  // the door's thread only
  engine::TcpListener listener_;
  engine::Worker door_;
};

}  // namespace gamefiles
