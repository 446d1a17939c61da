#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"

namespace engine {
class Clocks;
}
namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
class GuardValueTable;
struct InventoryItem;
struct OwnCharacterState;
struct ShareLocationOffer;
struct ShareLocationPoint;
struct ShareLocationRefusal;
}  // namespace net

namespace features {

class Chat;
class GameMessages;
class ItemUse;

// Whom the player may tell where he is: his party first, then his friends who are there.
struct LocationFriend {
  std::string Name;
  bool InParty = false;
};
std::vector<LocationFriend> ShareLocationCandidates(const net::OwnCharacterState& own);

// Tells friends where the player is, and leads him to where they are, by a scroll or on foot. Owned
// by the app; main thread only.
class LocationSharing {
 public:
  static constexpr bool RunsInBackground = true;  // so do the waits for answers

  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    GameMessages& Messages;
    Chat& Talks;
    ItemUse& Use;
    const net::GuardValueTable& Guard;
    const engine::Clocks& Time;
  };
  explicit LocationSharing(const Services& services) : services_(services) {}

  // To X and Y, as the player reads them. False: he can't walk now.
  engine::Callback<bool(engine::Vec2 point, std::string label)> WalkTo;

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnOtherCharacter();
  void Tick(double now);
  void Check() const;

  void ShareLocationTargets();  // asks with whom
  bool UseNewest();             // as a tap on its line does; false: nobody has told him

 private:
  struct Offer {
    std::uint32_t Id = 0;
    std::string Sender, Place;
    double Until = 0;  // real time
    bool Used = false;
  };
  void AskShareLocation(const std::string& name);
  void OnShareLocationOffer(const net::ShareLocationOffer& offer);
  void OnShareLocationRefused(const net::ShareLocationRefusal& refusal);
  void UseSharedLocation(std::uint32_t id);
  void ReverseToSharedLocation(std::uint32_t id);
  void AskSharedLocationPoint(std::uint32_t id);
  void WalkToSharedLocation(const net::ShareLocationPoint& point);
  Offer* Find(std::uint32_t id);
  bool IsOpen(std::uint32_t id);  // tells the player why not
  const net::InventoryItem* FindReverseScroll() const;
  std::string RegionNameForShare(std::int32_t region) const;
  void Say(std::string_view key) const;
  void Await(std::uint32_t point);

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::deque<Offer> offers_;  // the newest last
  double answerBy_ = 0;       // real time; 0: nothing was asked
  std::uint32_t asked_ = 0;   // for the point of this offer; 0: for something else
};

}  // namespace features
