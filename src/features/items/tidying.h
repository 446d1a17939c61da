#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "net/records/bags.h"
#include "net/records/item_moves.h"
#include "rules/tidying.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}
namespace rules {
class Tables;
}

namespace features {

class OwnCharacterSource;

// Puts a bag in order by itself: one move, its answer, then the next one, planned from what lies
// there now. One bag at a time. Owned by the app; main thread only.
class Tidying {
 public:
  static constexpr bool RunsInBackground = true;

  enum class Way : std::uint8_t {
    Move = 0,   // all of it into the own bag
    Order = 1,  // equal kinds together, without gaps
    Sort = 2,   // stacks that fit are joined
  };
  struct Run {
    net::BagId Bag;
    Way Mode = Way::Sort;
    std::function<bool()> GoesOn;     // its window is open
    std::string_view Log;             // "STORAGE", before its lines there
    std::string_view Started, Ended;  // keys of what the player is told; empty: nothing
    std::string_view Full = {};       // the same when the own bag has no room for more
  };

  Tidying(hud::HudKit& kit, OwnCharacterSource& own, const rules::Tables& tables)
      : kit_(kit), own_(own), tables_(tables) {}

  engine::Callback<std::uint32_t()> Keeper;  // whom one talks to; storages are his

  void OnSession(net::GameSession& session);
  void Tick(double now);
  void Check() const;
  void OnLeaveWorld() { run_.reset(); }

  bool Start(const Run& run);  // false: another one is under way
  void Stop() { End({}); }
  bool HasToMove(net::BagId bag) const;  // anything that may come into the own bag
  bool Runs(net::BagId bag) const { return run_ && run_->Bag == bag; }

 private:
  std::optional<rules::PlannedMove> Plan() const;
  void Step();
  void Hear(const net::ItemMoveRecord& moved);
  void End(const std::string& told);
  bool LacksRoom() const;  // for what is to come into the own bag
  net::MoveKind KindOfStep() const;
  std::string Tell(std::string_view key) const;  // answers what was said
  std::string LogName() const;

  hud::HudKit& kit_;
  OwnCharacterSource& own_;
  const rules::Tables& tables_;
  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
  std::optional<Run> run_;
  std::optional<rules::PlannedMove> last_;
  bool waits_ = false;
  int moves_ = 0;
  double now_ = 0, movedAt_ = 0;
};

}  // namespace features
