#pragma once

#include <cstdint>
#include <optional>

#include "engine/platform/message_queue.h"
#include "engine/platform/tcp.h"
#include "engine/platform/worker.h"
#include "gamefiles/local/local_patch_server.h"
#include "sample/server/practice_world.h"

namespace sample {

// A small game server that speaks the client's protocol over real sockets: a gateway, an agent, a
// download server for updates, and a world with others in it. It runs on threads of its own until
// it is destroyed, and listens on this machine only.
class PracticeServer {
 public:
  explicit PracticeServer(Scenario scenario = {});
  PracticeServer(const PracticeServer&) = delete;
  PracticeServer& operator=(const PracticeServer&) = delete;
  ~PracticeServer();

  std::uint16_t Port() const { return gatewayLine_ ? gatewayLine_->Port() : gateway_.Port(); }

 private:
  struct Newcomer {
    net::ServerKind Server;
    engine::TcpConnection Socket;
  };
  void Welcome(net::ServerKind server, engine::TcpListener& listener);
  void Run(const std::stop_token& stop);

  const Scenario scenario_;
  const gamefiles::LocalPatchServer downloads_;
  PracticeWorld world_;
  engine::TcpListener gateway_, agent_;
  engine::MessageQueue<Newcomer> newcomers_;
  engine::Worker gatewayDoor_, agentDoor_, desk_;
  std::optional<SpoiltLine> gatewayLine_, agentLine_;
};

}  // namespace sample
