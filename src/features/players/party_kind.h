#pragma once

#include "engine/core/event.h"

namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net

namespace features {

// What a new party shares and who may invite, where the guard decides it. Owned by the app.
class PartyKind {
 public:
  explicit PartyKind(const net::GuardValueTable& values) : values_(values) {}

  void OnSession(net::GameSession& session);

 private:
  const net::GuardValueTable& values_;
  engine::Subscription heard_;
  bool inParty_ = false;
};

}  // namespace features
