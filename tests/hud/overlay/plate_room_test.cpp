/*
 * Sets four heads in a row whose name plates overlap and checks which of them may show theirs. The
 * first two are NPCs and the others characters, and the first has a quest mark for the player.
 * Each head points to a body that lies in a separate container.
 */
#include "hud/overlay/plate_room.h"

#include <array>
#include <deque>
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "net/records/own_character.h"
#include "world/entities/entity_scope.h"

namespace hud {
namespace {

TEST(PlateRoomTest, WhoeverHasSomethingForThePlayerKeepsHisName) {
  net::OwnCharacterState own;
  own.QuestMarks.push_back({.EntityId = 1, .Flags = 2});
  world::EntityScope people;
  people.OwnState = &own;
  // The farthest comes first; each touches the next.
  const engine::Clocks time;
  // Heads keep pointers to these bodies; a deque doesn't move its elements when it grows at the
  // end.
  std::deque<world::EntityRecord> bodies;
  std::array<HeadsOnScreen::Head, 4> all;
  std::vector<HeadsOnScreen::Head*> heads;
  // A plate reaches 40 to either side. The second covers 420 to 500 and so meets both the first,
  // which ends at 440, and the fourth, which begins at 490.
  const float places[] = {400, 460, 520, 530};
  for (std::size_t i = 0; i < all.size(); ++i) {
    world::EntityRecord& body = bodies.emplace_back(time);
    body.Spawn.UniqueId = static_cast<std::uint32_t>(i + 1);
    body.Spawn.Kind = i < 2 ? net::EntityKind::Npc : net::EntityKind::Character;
    all[i].Of = &body;
    all[i].At = {places[i], 300};
    all[i].Plate.Room = {-40, -20, 80, 20};
    heads.push_back(&all[i]);
  }
  PlateRoom().Share(heads, people, {1600, 740}, 0);
  EXPECT_EQ(all[0].Free, 1) << "a quest";
  EXPECT_EQ(all[1].Free, 0);
  EXPECT_EQ(all[2].Free, 0) << "somebody stands nearer";
  EXPECT_EQ(all[3].Free, 1);
}

}  // namespace
}  // namespace hud
