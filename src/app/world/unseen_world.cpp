/*
 * Moves entities and player through the game time that has passed without a frame, cut into pieces
 * of at most half a second. The clocks call it through CatchesUp, and Step does the same before it
 * streams the land.
 */
#include "app/world/unseen_world.h"

#include <limits>

#include "engine/core/clock.h"
#include "engine/log/log.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace app {

namespace {

constexpr double LongestPiece = 0.5;  // seconds: nobody walks through a wall, or past his goal
constexpr int MostPieces = 1200;      // by then everybody has arrived

}  // namespace

UnseenWorld::UnseenWorld(engine::Clocks& time) : time_(time) {
  time_.CatchesUp = [this] { engine::Guarded([this] { PassTime(); }); };
}

UnseenWorld::~UnseenWorld() {
  // The callback holds this object, so it has to go with it.
  time_.CatchesUp = {};
}

void UnseenWorld::PassTime() {
  constexpr double AllThatIsLeft = std::numeric_limits<double>::infinity();
  // 1200 pieces cover up to 600 s; the next one asks for all that is left.
  for (int i = 0; time_.PassGameTime(i < MostPieces ? LongestPiece : AllThatIsLeft); ++i)
    Move(static_cast<float>(time_.FrameTime()));
}

void UnseenWorld::Step() {
  PassTime();
  world::WorldTerrain* land = around_.World.Get();
  if (!land || !around_.Player) return;
  land->GroundOnly = true;
  // Time has passed already, so the land is centred on where he is now.
  land->SetStreamingCentre(around_.Player->Position);
  land->Step();
}

void UnseenWorld::Move(float seconds) {
  world::EntityManager* registry = around_.Entities.Get();
  if (registry) registry->Step();
  if (around_.Player) around_.Player->GoOn(seconds);
  if (registry) registry->LateStep();
}

}  // namespace app
