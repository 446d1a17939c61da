#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "net/session/game_session.h"
#include "sample/server/practice_server.h"
#include "sample/server/practice_world.h"

namespace tests {

// The practice server of a whole client. Usually it lives in the client's thread and goes by its
// made-up time, so that nobody waits; with sockets it has threads of its own, and the real time.
class RoadServer {
 public:
  RoadServer(const sample::Scenario& scenario, bool sockets) {
    if (sockets)
      far_.emplace(scenario);
    else
      near_.emplace(scenario);
  }

  std::uint16_t Port() const { return far_ ? far_->Port() : 15779; }
  // In this thread; null: it has one of its own.
  realm::Realm* World() { return near_ ? &near_->Realm : nullptr; }
  void Answer() {
    if (near_) near_->Realm.Step();
  }
  // For sessions; none: the way leads over the network.
  using Way = decltype(net::GameSession::Dial);
  Way Dial() {
    if (!near_) return {};
    return [this](net::ServerKind server, const std::string&, std::uint16_t) {
      return near_->Dial(server);
    };
  }
  realm::Realm& Realm() { return near_->Realm; }  // without sockets
  std::function<void()> Passes;  // some time, for everybody in this thread

 private:
  std::optional<sample::PracticeServer> far_;
  std::optional<sample::PracticeWorld> near_;
};

}  // namespace tests
