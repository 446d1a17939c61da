/*
 * Checks that country flags are requested in batches of at most fifty names, once per name, and
 * not before the server has announced the feature. Characters enter through the registry, and the
 * fixture counts the AskFlags packets that the session would send, so no request is ever answered.
 */
#include "features/heads/player_flags.h"

#include "../../world/entities/entity_tester.h"
#include "net/guard/guard_values.h"
#include "net/records/capes.h"
#include "net/session/game_session.h"
#include "net/session/opcode_table.h"

namespace features {
namespace {

class PlayerFlagsTest : public tests::EntityTester {
 protected:
  PlayerFlagsTest() {
    // Capturing the requests takes the server's place; a matching opcode adds 1, as the bool
    // converts to int.
    session_.CaptureRequests = [this](const net::Packet& packet) {
      asked_ += packet.Opcode() == net::OpcodeTable::Game().RowOf<net::AskFlags>().Opcode;
    };
    values_.OnSession(session_);
    flags_.OnSession(session_);
    flags_.OnWorld({.Entities = registry_});
  }
  void Come(std::uint32_t id) {
    net::SpawnRecord spawn = tests::Somebody(id, net::EntityKind::Character);
    spawn.Name = "Player" + std::to_string(id);
    registry_.SpawnOrQueue(spawn);
  }

  int asked_ = 0;
  net::GameSession session_;
  net::GuardValueTable values_;
  PlayerFlags flags_{values_};
};

TEST_F(PlayerFlagsTest, EachNameIsAskedOnceWhereTheServerHasFlags) {
  for (std::uint32_t id = 1; id <= 60; ++id) Come(id);
  flags_.Tick(100);
  EXPECT_EQ(asked_, 0);
  session_.Raise(net::GuardValue{static_cast<std::uint32_t>(net::GuardFeature::CountryFlags), 1});
  for (int look = 0; look < 20; ++look) flags_.Tick(200 + 10 * look);
  EXPECT_EQ(asked_, 2) << "fifty names, then the other ten; no answer comes";
  // One newcomer costs one more request, which shows that the sixty names asked before are not
  // queued again.
  Come(61);
  flags_.Tick(1000);
  EXPECT_EQ(asked_, 3);
}

}  // namespace
}  // namespace features
