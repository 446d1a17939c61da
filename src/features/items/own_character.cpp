/*
 * Gives out the own character to show: the session's while in the world, otherwise a preview. It
 * also keeps the latest stats the session has reported.
 */
#include "features/items/own_character.h"

#include "net/session/game_session.h"

namespace features {

void OwnCharacterSource::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::OwnStats>([this](const net::OwnStats& stats) { Stats = stats; }));
  // Stats of the run before must not be shown after a restart.
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { Stats.reset(); }));
}

bool OwnCharacterSource::IsInWorld() const {
  return session_ && session_->IsInWorld();
}

const net::OwnCharacterState* OwnCharacterSource::OwnCharacter() {
  return IsInWorld() ? &session_->OwnCharacter() : PreviewNow();
}

net::OwnCharacterState* OwnCharacterSource::PreviewNow() {
  // Null in the world, so the live character can't be changed through the preview.
  if (IsInWorld()) return nullptr;
  if (Preview) return &*Preview;
  // A name that isn't empty tells that the session already holds a character outside the world.
  const bool staged = session_ && !session_->OwnCharacter().Name.empty();
  return staged ? &session_->OwnCharacter() : nullptr;
}

}  // namespace features
