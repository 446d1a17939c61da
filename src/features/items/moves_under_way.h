#pragma once

#include <vector>

#include "engine/core/event.h"
#include "net/records/bags.h"
#include "net/records/item_moves.h"

namespace net {
class GameSession;
struct OwnCharacterState;
}  // namespace net

namespace features {

// What has been asked to move, until the server answers: it can't be moved a second time meanwhile,
// and nothing else is sent to where it will lie. So two quick taps do what one does. Owned by the
// app; main thread only.
class MovesUnderWay {
 public:
  static constexpr double Patience = 5;  // seconds; then an answer has got lost

  void OnSession(net::GameSession& session);
  void OnLeaveWorld() { moves_.clear(); }
  static constexpr bool RunsInBackground = true;
  void Tick(double now);
  void Check() const;  // none is waited for without end

  // False, and nothing is sent: it is on its way already.
  bool Send(const net::ItemMove& wish, const net::BagId& from, const net::BagId& to);
  bool Touch(const net::BagId& bag, int slot) const;  // something leaves it, or will lie there
  // The first one that is free and stays so; -1: none.
  int FreeSlot(const net::OwnCharacterState& own, const net::BagId& bag) const;

 private:
  struct Move {
    net::MoveKind Kind;
    net::BagId From, To;
    int Source, Target;
    double Until;
  };
  std::vector<Move> moves_;
  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
  double now_ = 0;
};

}  // namespace features
