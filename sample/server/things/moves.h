#pragma once

#include "net/records/item_moves.h"
#include "sample/server/client.h"
#include "sample/server/desk/answers.h"

namespace sample {

class Realm;

// Things that somebody wants to have somewhere else. Each kind of move is answered where its
// subject is.
class ItemMoves : public Answers<net::MoveKind, Client&, const net::ItemMove&> {
 public:
  explicit ItemMoves(Realm&) {}
};

}  // namespace sample
