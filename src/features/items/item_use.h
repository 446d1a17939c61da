#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "net/records/item_use.h"

namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata
namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}

namespace features {

// Uses things of the bag, and has them wait afterwards. Owned by the app; main thread only.
class ItemUse {
 public:
  using Item = net::InventoryItem;
  ItemUse(hud::HudKit& kit, const gamedata::GameDataContext& data) : kit_(kit), data_(data) {}

  // Takes a thing whose use is more than a request; the first that answers true has it.
  using Taker = std::function<bool(const Item&, const gamedata::ObjectRow&)>;
  std::vector<Taker> Takers;
  // The same for a thing that may be used now, when the request has more to say than which it is.
  std::vector<Taker> Askers;
  engine::Callback<bool()> Busy;                            // a cast or a search runs
  engine::Callback<void()> PlayPotion;                      // is heard
  engine::Callback<void(const gamedata::ObjectRow&)> Used;  // the server has agreed
  // The same of what takes its time: it is used up at the end.
  engine::Callback<void(const gamedata::ObjectRow&)> Begun;

  void OnSession(net::GameSession& session);
  void OnLeaveWorld();
  static constexpr bool RunsInBackground = true;
  void Tick(double now);
  void Check() const;  // no answer is awaited without end

  void UseItem(const Item& item);
  // The same without a word to the player, and for that pet, if any is named.
  enum class Refusal : std::uint8_t {
    None,    // the server was asked, or somebody has taken it over
    Unsaid,  // it isn't for use
    Busy,    // he reads, casts or lies dead, or it lies before others
    NoUse,
    Waits,
  };
  Refusal TryUse(const Item& item, std::uint32_t pet = 0);
  bool Awaits(std::uint8_t slot) const;  // the server's answer
  // For whoever chooses without a hand: it is his to use up, and the server hasn't just refused it.
  bool MayChoose(const Item& item) const;
  // For askers: `wish` says what belongs to this use.
  void Request(const Item& item, net::UseItem wish);

 private:
  struct Asked {
    std::uint8_t Slot;
    std::uint32_t RefId;
    double Until;
  };
  void HearUsed(const net::ItemUsed& used);
  void HearGained(const net::ItemGained& gained) const;
  void TellUsed(std::uint32_t refId) const;  // and has it wait
  const gamedata::ObjectRow* RowOf(std::uint32_t refId) const;

  hud::HudKit& kit_;
  const gamedata::GameDataContext& data_;
  net::GameSession* session_ = nullptr;
  std::deque<Asked> asked_;     // the server hasn't answered yet
  std::vector<Asked> refused_;  // rest for a moment
  std::vector<engine::Subscription> heard_;
  double now_ = 0;
};

}  // namespace features
