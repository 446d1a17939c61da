#include "features/items/own_character.h"

#include "net/session/game_session.h"

namespace features {

void OwnCharacterSource::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::OwnStats>([this](const net::OwnStats& stats) { Stats = stats; }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { Stats.reset(); }));
}

bool OwnCharacterSource::IsInWorld() const {
  return session_ && session_->IsInWorld();
}

const net::OwnCharacterState* OwnCharacterSource::OwnCharacter() const {
  if (IsInWorld()) return &session_->OwnCharacter();
  return Preview ? &*Preview : nullptr;
}

}  // namespace features
