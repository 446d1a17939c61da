#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"

namespace gamedata {
class GameDataContext;
struct TeleportLinkRow;
}  // namespace gamedata
namespace hud {
class HudKit;
}
namespace net {
class GameSession;
struct NpcSelectAnswer;
struct RevivalPointSet;
}  // namespace net
namespace rules {
struct Passage;
class Tables;
}  // namespace rules

namespace features {

class NpcMenu;
class NpcTalk;
class OwnCharacterSource;
class OwnSide;

// Where a gate or a boat leads, at the fare that its row shows, and the place that one returns to.
// Owned by the app; main thread only.
class Destinations {
 public:
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    const rules::Tables& Tables;
    const OwnSide& Side;
    NpcTalk& Talk;
    NpcMenu& Menu;
  };
  explicit Destinations(const Services& services);

  void OnSession(net::GameSession& session);
  // Asks whoever one talks to, as his row does. False: he won't, and has said why.
  bool TravelTo(std::uint32_t place);
  // What whoever is of that kind takes for it, taxes included, also from afar.
  std::int64_t FareOf(std::uint32_t object, const gamedata::TeleportLinkRow& way) const;

 private:
  void ShowAll();
  int Tax() const;
  bool RequestNpcTeleport(const rules::Passage& passage);
  void RequestNpcTeleportByNpc();
  void AskSetRevivePoint();
  void Hear(const net::RevivalPointSet& answer);

  Services services_;
  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
};

}  // namespace features
