#pragma once

#include <chrono>
#include <cstdint>
#include <list>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/platform/files.h"
#include "engine/platform/tcp.h"
#include "engine/platform/worker.h"

namespace gamefiles {

// What goes wrong on the way. Places count in the file that is being sent.
struct HostFaults {
  std::int64_t BytesPerSecond = 0;      // 0: no limit
  std::chrono::milliseconds Delay{0};   // before each answer
  std::int64_t DropAfter = -1;          // each connection ends after so many bytes of its file
  std::optional<std::int64_t> SpoilAt;  // this byte arrives changed, once
  std::optional<std::int64_t> LoseAt;   // the connection breaks there, once
  bool IgnoresRanges = false;
  int Status = 0;  // answered to every request; 0: the true one
};

// Serves the files of one folder over HTTP, to this machine only, on threads of its own until it is
// destroyed.
class LocalGameFilesServer {
 public:
  explicit LocalGameFilesServer(engine::Path folder, HostFaults faults = {},
                                std::uint16_t port = 0);
  LocalGameFilesServer(const LocalGameFilesServer&) = delete;
  LocalGameFilesServer& operator=(const LocalGameFilesServer&) = delete;
  ~LocalGameFilesServer();

  std::string Address() const;
  void SetFaults(const HostFaults& faults);

  struct Traffic {
    std::vector<std::string> Requests;  // paths, with the first byte if a range was asked for
    std::int64_t Bytes = 0;             // of files
  };
  Traffic TakeServed();  // since the last call

 private:
  struct Visit {
    engine::TcpConnection Peer;
    engine::Worker Thread;
  };
  struct Request {
    std::string Path;
    std::optional<std::int64_t> First, Last;
  };

  void Welcome();
  void Answer(engine::TcpConnection& peer);
  static std::optional<Request> ReadRequest(engine::TcpConnection& peer);
  void SendFile(engine::TcpConnection& peer, const engine::Path& path, std::int64_t first,
                std::int64_t end);
  std::optional<std::int64_t> TakeOnce(std::optional<std::int64_t> HostFaults::*fault,
                                       std::int64_t from, std::int64_t to);
  HostFaults Faults() const;

  const engine::Path folder_;
  mutable std::mutex mutex_;
  HostFaults faults_;
  Traffic served_;
  std::list<Visit> visits_;  // the door's thread only
  engine::TcpListener listener_;
  engine::Worker door_;
};

}  // namespace gamefiles
