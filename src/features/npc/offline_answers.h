#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/callback.h"
#include "net/records/bags.h"
#include "net/records/merchants.h"
#include "net/records/selection.h"
#include "world/player/surroundings.h"

namespace gamedata {
struct ObjectRow;
}
namespace net {
class GameSession;
struct ItemMove;
}  // namespace net
namespace rules {
class Tables;
}

namespace features {

class ItemAnswers;
class OfflineJourneys;
class OwnSide;
class TargetAnswers;

// What the people of the town do where no server speaks for them. Owned by the app; main thread
// only.
class NpcAnswers {
 public:
  NpcAnswers(const rules::Tables& tables, const OwnSide& side, OfflineJourneys& journeys,
             ItemAnswers& things, TargetAnswers& targets);

  // For whoever stages a talk: these in place of what fits the NPC.
  std::vector<net::TalkOption> Options;
  bool SafeTrade = false;
  // For those who know what comes of an option, with the number of his kind.
  engine::Callback<void(net::TalkOption option, std::uint32_t refId)> Granted;

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void Describe(std::uint32_t refId, net::NpcSelectAnswer& answer) const;
  const gamedata::ObjectRow* RowOf(std::uint32_t npc) const;  // null: nobody in view
  int TaxOf(std::uint32_t npc) const;
  void Trade(const net::ItemMove& wish);
  void TellSold();
  void Pay(std::int64_t gold);  // into the purse; below 0 out of it
  void OpenStore(net::BagKind kind);
  void AnswerTravellers();
  void Carry(const net::Teleport& wish);

  const rules::Tables& tables_;
  const OwnSide& side_;
  OfflineJourneys& journeys_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
};

}  // namespace features
