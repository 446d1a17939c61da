#include "features/own/own_character.h"

#include "net/records/bag_rules.h"
#include "net/session/game_session.h"

namespace features {

void OwnCharacterSource::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::OwnStats>([this](const net::OwnStats& stats) { Stats = stats; }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { Stats.reset(); }));
  heard_.push_back(session.On<net::ItemMoved>(
      [this](const net::ItemMoved& moved) { ThingsMoved.Raise(moved); }));
}

bool OwnCharacterSource::IsInWorld() const {
  return session_ && session_->IsInWorld();
}

const net::OwnCharacterState* OwnCharacterSource::OwnCharacter() {
  return Changeable();
}

net::OwnCharacterState* OwnCharacterSource::PreviewNow() {
  if (IsInWorld()) return nullptr;
  if (Preview) return &*Preview;
  const bool staged = session_ && !session_->OwnCharacter().Name.empty();
  return staged ? &session_->OwnCharacter() : nullptr;
}

void OwnCharacterSource::MovePreview(const net::ItemMoveRecord& moved) {
  net::OwnCharacterState* own = PreviewNow();
  if (!own) return;
  net::ApplyMove(*own, moved);
  ThingsMoved.Raise(moved);
}

net::OwnCharacterState* OwnCharacterSource::Changeable() {
  return IsInWorld() ? &session_->OwnCharacter() : PreviewNow();
}

}  // namespace features
