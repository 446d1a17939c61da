#pragma once

#include "net/records/item_moves.h"
#include "realm/client.h"
#include "realm/desk/answers.h"

namespace realm {

class Realm;

// Things that somebody wants to have somewhere else. Each kind of move is answered where its
// subject is.
class ItemMoves : public Answers<net::MoveKind, Client&, const net::ItemMove&> {
 public:
  explicit ItemMoves(Realm&) {}
};

// It has happened already: he has it so, and is told.
void Move(PracticeCharacter& one, const net::ItemMoveRecord& move);
// The others see what he has put on and taken off.
void TellClothes(Realm& realm, Client& client);

}  // namespace realm
