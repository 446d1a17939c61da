#pragma once

#include <string_view>

#include "engine/core/geometry.h"
#include "net/records/places.h"

namespace gamedata {
class GameDataContext;
}
namespace login {
class CharacterFlow;
}
namespace world {
class ViewerRequests;
}

namespace app {

class LoneRealm;
class SessionOwner;

// Opens a world without a server, for the launch and the start screens. The character that was
// chosen last stands there, else a plain one, in what the launch wants him to wear. Owned by the
// app; main thread only.
class LoneEntry {
 public:
  struct Services {
    const gamedata::GameDataContext& Data;
    const login::CharacterFlow& Characters;
    world::ViewerRequests& Requests;
    const SessionOwner& Session;
    LoneRealm& Realm;
  };
  explicit LoneEntry(const Services& services);

  void EnterWorld(engine::Vec2 at);                      // in map coordinates
  void StartWorldViewerFromText(std::string_view text);  // in a dungeon: "32786,0,0,0"; throws

 private:
  void Enter(const net::PlaceF& place);

  Services services_;
};

}  // namespace app
