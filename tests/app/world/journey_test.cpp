/*
 * Sends the own client far out of town and back, while a second player stays behind and changes.
 * The client has to forget him on the way and show his present state on return, not the one it
 * once knew. Both pumps the two sides together during each wait, and Reaches walks the single
 * legs. A second test, which stays in town, checks that showing an item's look leaves the worn
 * items as they were.
 */
#include <gmock/gmock.h>

#include "app/world/world_entry.h"
#include "app/world/world_owner.h"
#include "features/items/item_look.h"
#include "net/records/chat.h"
#include "net/records/item_moves.h"
#include "net/records/own_character.h"
#include "support/login_road.h"
#include "support/player.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

using net::EntityKind;

// The own client on a long way, and somebody who stays in town.
class JourneyTest : public LoginRoad {
 protected:
  void SetUp() override {
    crowd_ = 8;
    monsters_ = 3;
    Begin({"-plainlogin"});
    app_->Engine().Screen().Resize(160, 90);
    ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
    ASSERT_TRUE(ben_.Enter(*server_, "ben", "Corvin"));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  }
  // Null while the client doesn't know the entity, which is how the tests tell that somebody is
  // out of sight.
  const world::EntityRecord* Seen(std::uint32_t id) {
    return app_->Get<app::SessionOwner>().Registry()->Entities.Find(id);
  }
  std::size_t Count(EntityKind kind) {
    std::size_t count = 0;
    app_->Get<app::SessionOwner>().Registry()->Entities.Each(
        [&](const world::EntityRecord& one) { count += one.Kind() == kind; });
    return count;
  }
  std::uint32_t Ben() { return ben_.Session.OwnCharacter().UniqueId; }
  bool Both(const std::function<bool()>& come) {
    return app_->Until([&] {
      ben_.Session.Pump();
      return come();
    });
  }
  void Say(const std::string& order) {
    app_->Session().Send(net::SendChat{net::ChatKind::All, "", order, {}});
  }
  engine::Vec3 Corner() {  // of the town's region
    return app_->Get<app::WorldOwner>().Viewer()->World()->RegionOrigin(168, 97);
  }
  // The point counts from the region's corner, and its y becomes the world's z: Gate lies 1400
  // along x and 760 along z. Within 15 on the ground is near enough; height is left out. False
  // means that he never got there.
  bool Reaches(engine::Vec2 point) {
    world::PlayerController& player = *app_->Get<app::WorldEntry>().Player();
    const engine::Vec3 goal = Corner() + engine::Vec3(point.x, 0, point.y);
    player.WalkToSpot(goal);
    return Both(
        [&] { return std::hypot(goal.x - player.Position.x, goal.z - player.Position.z) < 15; });
  }

  sample::Player ben_;
};

TEST_F(JourneyTest, WhoeverComesBackFindsWhatHasHappened) {
  ASSERT_TRUE(Both([&] { return Seen(Ben()) && Count(EntityKind::Npc) >= 9; }));
  const std::size_t clothes = Seen(Ben())->Spawn.WornItems.size();
  // From the gate along the road.
  constexpr engine::Vec2 Gate{1400, 760}, Bend{2600, 900}, Beyond{3000, 855};
  Say("!put 390 168");
  Say("!speed 300");
  ASSERT_TRUE(Reaches(Gate));
  ASSERT_TRUE(Reaches(Bend));
  ASSERT_TRUE(Reaches(Beyond));
  // Ben has to be gone from the client's records, or the return would only show an old entry.
  ASSERT_TRUE(Both([&] { return Count(EntityKind::Npc) == 0 && !Seen(Ben()); }));
  EXPECT_GE(Count(EntityKind::Monster), 3u) << "the tollmen of the road";

  // A reference, so it follows each pump, whereas the health below is a copy from before the blow.
  const net::OwnCharacterState& his = ben_.Session.OwnCharacter();
  const std::uint32_t health = his.Hp;
  ben_.Say("!hurt 200");
  ben_.Say("!buff 130 600");
  ben_.Say("!put -60 0");
  // Slot 6 is something he wears and 50 lies in the bag, hence one worn item fewer on return.
  ben_.Session.Send(net::ItemMove{.Source = 6, .Target = 50, .Count = 0});
  ASSERT_TRUE(Both([&] { return his.Hp < health && his.Buffs.size() == 1; }));

  ASSERT_TRUE(Reaches(Bend));
  ASSERT_TRUE(Reaches(Gate));
  ASSERT_TRUE(Both([&] { return Seen(Ben()) && Count(EntityKind::Npc) >= 9; }));
  const world::EntityRecord& back = *Seen(Ben());
  EXPECT_TRUE(Both([&] { return back.Hp == his.Hp; }));
  ASSERT_EQ(back.Spawn.Buffs.size(), 1u);
  EXPECT_EQ(back.Spawn.WornItems.size(), clothes - 1);
  // He was moved by -60 along x, so 950 means that he stood at 1010 before.
  EXPECT_NEAR(back.Position.x - Corner().x, 950, 1);
}

TEST_F(JourneyTest, ASpiritThatAwakesOnSomebodyShinesAsBefore) {
  constexpr net::WornItem Spirit{24409, 3};
  const auto wears = [&] {
    // Exactly one, with the same RefId and the same 3: neither lost, doubled nor changed.
    return Seen(Ben()) && std::ranges::count(Seen(Ben())->Spawn.WornItems, Spirit) == 1;
  };
  ASSERT_TRUE(Both([&] { return Seen(Ben()) != nullptr; }));
  ben_.Say("!spirit 60 3");
  ASSERT_TRUE(Both(wears));
  // Only the RefId is passed on, so the 3 has to survive from what he already wears.
  app_->Get<features::ItemLookShow>().ShowItemLook(Ben(), Spirit.RefId);
  EXPECT_TRUE(wears());
}

}  // namespace
}  // namespace tests
