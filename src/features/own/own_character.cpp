#include "features/own/own_character.h"

#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {

void OwnCharacterSource::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::OwnStats>([this](const net::OwnStats& stats) { stats_ = stats; }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { stats_.reset(); }));
}

const net::OwnCharacterState* OwnCharacterSource::OwnCharacter() const {
  return session_ && !session_->OwnCharacter().Name.empty() ? &session_->OwnCharacter() : nullptr;
}

net::OwnCharacterState* OwnCharacterSource::Changeable() const {
  return OwnCharacter() ? &session_->ChangeOwn({}) : nullptr;
}

}  // namespace features
