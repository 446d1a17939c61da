#pragma once

#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "net/records/item_moves.h"
#include "net/records/own_character.h"
#include "net/records/world.h"

namespace net {
class GameSession;
}

namespace features {

// The character whose things the windows show: the session's own while it is in the world, else a
// made-up one that developers stage. Owned by the app; main thread only.
class OwnCharacterSource {
 public:
  void OnSession(net::GameSession& session);

  // Null: nobody yet.
  const net::OwnCharacterState* OwnCharacter();
  bool IsInWorld() const;
  net::GameSession* Online() const { return IsInWorld() ? session_ : nullptr; }
  // Changed at once by what would be a request in the world; null there.
  net::OwnCharacterState* PreviewNow();
  // For what the client itself keeps of it: the quick slots.
  net::OwnCharacterState* Changeable();

  // What happened to the things, in the world and without it; the state has it already.
  engine::Event<net::ItemMoveRecord> ThingsMoved;
  void MovePreview(const net::ItemMoveRecord& moved);

  // In place of the one that a developer has left in the session.
  std::optional<net::OwnCharacterState> Preview;
  std::optional<net::CharacterStats> Stats;  // none until they have come

 private:
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
