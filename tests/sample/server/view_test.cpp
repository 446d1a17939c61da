/*
 * Checks what players are shown of each other, of monsters and of dropped things, and how a
 * PracticeServer can be told to spoil its answers. The tests steer the server by chat lines that
 * begin with "!", said by a player, and mix them with ordinary requests. An Onlooker turns spawns,
 * despawns and changes into a picture of what is in sight, and the tests wait on that picture. Two
 * players need both sessions pumped, or one of them would stop hearing.
 */
#include <gmock/gmock.h>
#include <map>

#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "net/records/selection.h"
#include "net/records/world.h"
#include "support/player.h"

namespace sample {
namespace {

using testing::ElementsAre;

// Keeps what it is told of others, as a client does.
struct Onlooker : Player {
  // By UniqueId. Whoever spawns again replaces his old record, and whoever despawns is taken out,
  // so the map holds those in sight now.
  std::map<std::uint32_t, net::SpawnRecord> Seen;
  // Takes an entry for each message of death, so that a second death of the same one would show.
  std::vector<std::uint32_t> Fallen;

  Onlooker() {
    Hear<net::EntitiesSpawned>([this](const net::EntitiesSpawned& spawned) {
      for (const auto& one : spawned.Entities) Seen[one.UniqueId] = one;
    });
    Hear<net::EntitiesDespawned>([this](const net::EntitiesDespawned& gone) {
      for (const std::uint32_t id : gone.UniqueIds) Seen.erase(id);
    });
    Hear<net::EntityStatus>([this](const net::EntityStatus& status) {
      // Without the check, a status of somebody out of sight would put an empty record into Seen,
      // and he would count as seen.
      if (Seen.contains(status.UniqueId)) Seen[status.UniqueId].Hp = status.Hp;
    });
    Hear<net::EntityStateChanged>([this](const net::EntityStateChanged& change) {
      if (change.Kind == net::EntityStateChanged::Change::Life && change.Value == 2)
        Fallen.push_back(change.UniqueId);
    });
  }
  // Has a meaning once the player has entered, since it is read from the own character.
  std::uint32_t Id() { return Session.OwnCharacter().UniqueId; }
  // The one with the lowest id of that kind, or null when none is in sight. It points into Seen
  // and is good until that entry is erased, so what is needed for longer must be copied.
  const net::SpawnRecord* First(net::EntityKind kind) const {
    for (const auto& [id, one] : Seen)
      if (one.Kind == kind) return &one;
    return nullptr;
  }
};

TEST(ViewTest, WhoeverComesBackIsAsHeIsNow) {
  PracticeServer server(Quiet());
  Onlooker anna, ben;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  // ben's Until takes care of his session alone, so anna's is pumped here on each try.
  const auto both = [&](const std::function<bool()>& come) {
    return ben.Until([&] {
      anna.Session.Pump();
      return come();
    });
  };
  ASSERT_TRUE(both([&] { return anna.Seen.contains(ben.Id()) && ben.Seen.contains(anna.Id()); }));

  anna.Say("!put 1550 0");
  anna.Say("!put 100 0");
  ASSERT_TRUE(both([&] { return anna.Seen.empty() && ben.Seen.empty(); }));
  // Said while ben cannot see her. He gets no usable news of it, so what he knows later must come
  // from the new spawn record.
  anna.Say("!hurt 500");
  anna.Say("!buff 130 60");
  anna.Say("!put -200 0");
  ASSERT_TRUE(both([&] { return anna.Seen.size() == 1 && ben.Seen.size() == 1; }));
  // Refers to the entry in Seen, which goes when she leaves through the gate; it is read before
  // that.
  const net::SpawnRecord& back = ben.Seen[anna.Id()];
  EXPECT_LT(back.Hp, back.MaxHp);
  EXPECT_EQ(back.GuildName, "Weavers");
  ASSERT_EQ(back.Buffs.size(), 1u);
  EXPECT_EQ(back.Buffs[0].SkillId, 130u);

  // What is on somebody goes with him through a gate, and ends in time.
  anna.Say("!go 6140 960");
  ASSERT_TRUE(
      both([&] { return ben.Seen.empty() && anna.Session.State() == net::SessionState::InGame; }));
  EXPECT_EQ(anna.Session.OwnCharacter().Buffs.size(), 1u);
  // The buff was given for 60, so moving the server's time on by as much ends it without a wait.
  anna.Say("!later 60");
  EXPECT_TRUE(both([&] { return anna.Session.OwnCharacter().Buffs.empty(); }));
}

TEST(ViewTest, WhoeverIsStruckShowsItToAllAndDiesOnce) {
  PracticeServer server(Quiet());
  Onlooker anna, ben;
  std::vector<std::uint16_t> refusals;
  ben.Hear<net::ItemMoved>([&](const auto& moved) { refusals.push_back(moved.Result.Code); });
  std::vector<std::pair<std::uint32_t, std::uint32_t>> selected;
  anna.Hear<net::NpcSelectAnswered>(
      [&](const auto& answer) { selected.emplace_back(answer.Hp, answer.MaxHp); });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  const auto both = [&](const std::function<bool()>& come) {
    return ben.Until([&] {
      anna.Session.Pump();
      return come();
    });
  };
  const std::uint64_t exp = anna.Session.OwnCharacter().Exp;

  anna.Say("!monster 1933 40 0");
  ASSERT_TRUE(both(
      [&] { return anna.First(net::EntityKind::Monster) && ben.First(net::EntityKind::Monster); }));
  const std::uint32_t ram = ben.First(net::EntityKind::Monster)->UniqueId;
  anna.Session.Send(net::SelectEntity{ram});
  // Struck between two selections, so that their answers show the health before and after: 200 of
  // 200, then 100 of 200.
  anna.Say("!strike 100");
  anna.Session.Send(net::SelectEntity{ram});
  ASSERT_TRUE(both([&] { return selected.size() == 2 && ben.Seen[ram].Hp == 100; }));
  EXPECT_THAT(selected, ElementsAre(testing::Pair(200u, 200u), testing::Pair(100u, 200u)));
  // With 100 left the first of these kills, and the second strikes a dead one. Fallen must still
  // name the ram once.
  anna.Say("!strike 100");
  anna.Say("!strike 100");
  ASSERT_TRUE(both([&] { return ben.First(net::EntityKind::Item) != nullptr; }));
  EXPECT_THAT(ben.Fallen, ElementsAre(ram));
  EXPECT_TRUE(both([&] { return anna.Session.OwnCharacter().Exp > exp; }));

  // What it has dropped is hers at first.
  const net::SpawnRecord gold = *ben.First(net::EntityKind::Item);
  EXPECT_EQ(gold.OwnerId, anna.Id());
  // He asks first and is answered, yet the gold stays: anna then gets the whole Amount.
  ben.Session.Send(net::PickUp{gold.UniqueId});
  ASSERT_TRUE(both([&] { return refusals.size() == 1; }));
  const std::uint64_t purse = anna.Session.OwnCharacter().Gold;
  anna.Session.Send(net::PickUp{gold.UniqueId});
  ASSERT_TRUE(both([&] { return !ben.Seen.contains(gold.UniqueId); }));
  EXPECT_TRUE(both([&] { return anna.Session.OwnCharacter().Gold == purse + gold.Amount; }));
  anna.Say("!later 5");
  EXPECT_TRUE(both([&] { return !ben.Seen.contains(ram); }));
}

TEST(MishapsTest, BefallTheNextAnswerOnly) {
  PracticeServer server(Quiet());
  Player anna;
  std::vector<std::uint32_t> stamps, refused;
  anna.Hear<net::PingAnswer>([&](const auto& answer) { stamps.push_back(answer.Stamp); });
  anna.Hear<net::ItemMoved>([&](const auto& moved) { refused.push_back(moved.Result.Code); });
  anna.Hear<net::RequestRefused>([&](const auto& refusal) { refused.push_back(refusal.Code); });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  // Each mishap is ordered just before the request that it should befall.
  anna.Say("!next Ping never");
  anna.Session.Send(net::Ping{1});
  anna.Say("!next Ping twice");
  anna.Session.Send(net::Ping{2});
  anna.Say("!next Ping late 3600000");
  // This answer is put off by 3600000 ms, while Ping 4 after it is answered at once. Moving the
  // time on by 3600 s lets it go, hence 2, 2, 4, 3, with nothing for Ping 1.
  anna.Session.Send(net::Ping{3});
  anna.Session.Send(net::Ping{4});
  anna.Say("!later 3600");
  ASSERT_TRUE(anna.Until([&] { return stamps.size() == 4; }));
  EXPECT_THAT(stamps, ElementsAre(2, 2, 4, 3));

  // The two refusals come as different messages, ItemMoved and RequestRefused, but both listeners
  // write to one list, which keeps their order.
  anna.Say("!next ItemMove refuse 6151");
  anna.Session.Send(net::ItemMove{.Source = 13, .Target = 57, .Count = 0});
  anna.Say("!next SitOrStand refuse 12");
  anna.Session.Send(net::SitOrStand{});
  // Makes the server send a ping answer with stamp 7 that nobody asked for. As the fifth stamp it
  // marks the end: the refusals sent before it have arrived.
  anna.Say("!send 4005 07000000");
  ASSERT_TRUE(anna.Until([&] { return stamps.size() == 5; }));
  EXPECT_THAT(refused, ElementsAre(6151, 12));
  EXPECT_EQ(stamps.back(), 7u);
}

}  // namespace
}  // namespace sample
