#pragma once

namespace app {
class TornvaleApp;
}

namespace gamedata {
struct ReferenceData;
}
namespace net {
class GameSession;
struct OwnCharacterState;
struct OwnStats;
}  // namespace net

namespace devtools {

// Somebody who wears, carries and knows a bit of everything that the game has.
net::OwnCharacterState MadeUpCharacter(const gamedata::ReferenceData& data);
net::OwnStats MadeUpStats();
// The own character becomes him, unless a server knows better.
void StageOwnThings(net::GameSession& session, const gamedata::ReferenceData& data);

// Switches that open the windows of the own things, and make up a character for them where no
// server sends one.
void AddOwnThingsStaging(app::TornvaleApp& app);

}  // namespace devtools
