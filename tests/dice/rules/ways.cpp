#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <optional>

#include "app/world/world_hud.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/quest/auto_quest.h"
#include "automation/walk/map_walker.h"
#include "dice/rules.h"
#include "hud/game_hud.h"
#include "net/records/merchants.h"
#include "net/records/world.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace dice {
namespace {

struct Spot {
  engine::Vec2 At{0};
  std::uint16_t Dungeon = 0;
};

Spot SpotOf(Client& client) {
  const world::Surroundings& around = client.Get<app::WorldHud>().Hud()->World();
  return {around.World->GameCoordinates(around.Player->Position), around.World->DungeonId()};
}

// Nothing that goes on by itself sets out again, or ends what it has begun.
bool LeadsHimself(Witness& see) {
  return see.Client.Get<automation::AutoQuest>().Quest() == 0 &&
         !see.Client.Get<automation::AutoHunt>().Engine().IsHunting();
}

// A way by the map goes on behind the ferry that it takes.
void GoesOnBehindItsFerry(Witness& see) {
  struct Way {
    bool Led = false, Left = false;
    engine::Vec2 To{0};
    std::string Name;
    Spot Before;
    std::optional<double> Paid;    // by the way itself
    bool Alone = false;            // and nothing else may have ended it
    bool Harmed = false;           // before he was there: to arrive counts as harm itself
    double Told = 0;               // when he was told where
    int Frames = 0;                // since he has arrived
    std::optional<double> Landed;  // and is still led
    engine::Vec2 Landing{0};
  };
  const auto way = std::make_shared<Way>();
  see.Asks<net::Teleport>([&see, way](const auto&) {
    const auto& walker = see.Client.Get<automation::MapWalker>();
    if (!walker.IsWalking()) return;
    way->Paid = see.Now();
    way->Alone = LeadsHimself(see);
  });
  see.Before<net::OwnCharacterReceived>([&see, way] {
    constexpr double LatestAnswer = 10;
    way->Harmed = way->Paid && see.HarmedUntil() > *way->Paid - LatestAnswer;
    way->Told = see.Now();
  });
  see.Hears<net::SessionStateChanged>([way](const net::SessionStateChanged& change) {
    if (change.State != net::SessionState::InGame) way->Left = true;
    way->Frames = 0;
  });
  see.EachFrame([&see, way] {
    const auto& walker = see.Client.Get<automation::MapWalker>();
    if (way->Left) {
      constexpr int Looks = 3;  // until the way has looked around
      if (++way->Frames < Looks) return;
      way->Left = false;
      const auto paid = std::exchange(way->Paid, std::nullopt);
      const bool harmed = way->Harmed || see.HarmedUntil() > way->Told;
      const bool dead = see.Client.Session().OwnCharacter().LifeState == 2;
      const Spot now = SpotOf(see.Client);
      constexpr float Far = 200;  // a lost line leads back to where he was
      const bool elsewhere =
          now.Dungeon != way->Before.Dungeon || glm::distance(now.At, way->Before.At) > Far;
      if (way->Led && paid && way->Alone && elsewhere && !harmed && !dead && !walker.IsWalking() &&
          see.HandsIdle() > see.Now() - *paid && glm::distance(now.At, way->To) > 10)
        see.Fail(fmt::format("He has paid for a ferry on his way to {}, and stands at its landing",
                             way->Name));
      way->Landed.reset();
      constexpr double LooksOn = 25;  // seconds
      if (paid && way->Alone && !harmed && !dead && walker.IsWalking()) {
        way->Landed = see.Now();
        way->Landing = now.At;
        see.LookOn(LooksOn);
      }
    }
    constexpr double SetsOut = 20;
    if (way->Landed && see.Now() > *way->Landed + SetsOut) {
      way->Landed.reset();
      const bool onFoot = walker.IsWalking() && !walker.Seeks() && !walker.Legs().empty() &&
                          walker.Legs().front().Is == automation::RouteLeg::Kind::Walk;
      if (onFoot && see.Quiet() > SetsOut - 1 && see.HandsIdle() > SetsOut &&
          see.Client.Session().OwnCharacter().LifeState != 2 &&
          glm::distance(SpotOf(see.Client).At, way->Landing) < 1)
        see.Fail(fmt::format("He is led to {}, and doesn't leave the ferry's landing", way->Name));
    }
    way->Led = walker.IsWalking();
    if (!way->Led) return;
    way->To = walker.Destination();
    way->Name = walker.TargetName();
    way->Before = SpotOf(see.Client);
  });
}

constexpr Rule Rows[] = {GoesOnBehindItsFerry};

}  // namespace

std::span<const Rule> WayRules() {
  return Rows;
}

}  // namespace dice
