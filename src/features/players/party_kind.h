#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"

namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net

namespace features {

// What the own party shares and who may invite: as the server says, or the guard where it decides
// that for everybody. Owned by the app; main thread only.
class PartyKind {
 public:
  explicit PartyKind(const net::GuardValueTable& values) : values_(values) {}

  void OnSession(net::GameSession& session);

  std::uint8_t OfNewParty() const;  // that the player forms

 private:
  std::uint8_t DecidedOr(std::uint8_t otherwise) const;
  void Decide();

  const net::GuardValueTable& values_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::uint8_t told_ = 0;  // by the server, of the present party
};

}  // namespace features
