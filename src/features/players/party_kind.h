#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/event.h"

namespace engine {
class Preferences;
}
namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net

namespace features {

// The terms of parties: what their members share, and who may invite. Of the own one the server
// tells them; of the next one that he forms the player does, for each of his characters. Where the
// guard decides, it does so for everybody. Owned by the app; main thread only.
class PartyKind {
 public:
  PartyKind(const net::GuardValueTable& values, engine::Preferences& stored)
      : values_(values), stored_(stored) {}

  void OnSession(net::GameSession& session);

  std::uint8_t OfNewParty() const;  // that the player forms
  void SetOfNewParty(std::uint8_t kind);
  bool IsDecided() const;  // by the guard: he can't choose

 private:
  std::uint8_t DecidedOr(std::uint8_t otherwise) const;
  void Decide();
  std::string Key() const;

  const net::GuardValueTable& values_;
  engine::Preferences& stored_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::uint8_t told_ = 0;  // by the server, of the present party
};

}  // namespace features
