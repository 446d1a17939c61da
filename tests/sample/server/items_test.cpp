/*
 * Checks what using, dropping, picking up and moving items does to the bag, to the gold and to
 * what others see. ItemPlayer collects the result codes in the order of the answers, so one list
 * shows which of several requests were refused. Item counts and gold are read from the session's
 * own character after those answers have come. The last test enters twice with separate sessions
 * to show that quick slots are kept by the server.
 */
#include <gmock/gmock.h>

#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/item_casts.h"
#include "net/records/item_use.h"
#include "net/session/own_changed.h"
#include "sample/server/game_tables.h"
#include "support/player.h"

namespace sample {
namespace {

using net::MoveKind;
using testing::ElementsAre;

constexpr std::uint32_t RedDraught = 61401, Sword = 71;

// Gives the first match in the bag and passes over the slots below FirstBagSlot, so a worn piece
// is never found. The pointer leads into the live inventory: copy slot and count from it before
// anything changes the bag.
const net::InventoryItem* Find(Player& player, std::uint32_t refId) {
  for (const auto& item : player.Session.OwnCharacter().Inventory)
    if (item.RefId == refId && item.Slot >= net::FirstBagSlot) return &item;
  return nullptr;
}

struct ItemPlayer : Player {
  std::vector<std::uint16_t> Moves, Uses;  // the codes of the answers

  ItemPlayer() {
    Hear<net::ItemMoved>([this](const auto& moved) { Moves.push_back(moved.Result.Code); });
    Hear<net::ItemUsed>([this](const auto& used) { Uses.push_back(used.Result.Code); });
  }
  // Waits for one more answer, so the codes in Moves stand in the order of the calls. A failed
  // ASSERT here leaves only this method, and the test itself goes on.
  void Move(const net::ItemMove& move) {
    const std::size_t before = Moves.size();
    Session.Send(move);
    ASSERT_TRUE(Until([&] { return Moves.size() > before; }));
  }
};

TEST(ItemsTest, ADraughtHealsOnceAndThenHasToWait) {
  PracticeServer server(Quiet());
  ItemPlayer anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  const net::OwnCharacterState& own = anna.Session.ChangeOwn({});
  const std::uint32_t most = own.MaxHp;
  anna.Session.Send(net::SendChat{net::ChatKind::All, "", "/hurt 500", {}});
  // The bound is the one checked after the draught, most - 500 + 120. With 1,000 at most she must
  // first be below 620, and the draught must bring her to 620 or more, so the later check can't
  // hold from the start.
  ASSERT_TRUE(anna.Until([&] { return own.Hp < most - 380; }));
  const auto* draught = Find(anna, RedDraught);
  ASSERT_TRUE(draught);
  const std::uint8_t slot = draught->Slot;
  const int count = draught->Count;
  const std::uint16_t word = GameTables::Get().Items().Find(RedDraught)->TypeWord();
  // The first use heals, the second comes at once and meets the waiting time, and the third names
  // slot 200. Only the first may cost a draught, hence count - 1 below.
  anna.Session.Send(net::UseItem{slot, word});
  anna.Session.Send(net::UseItem{slot, word});
  anna.Session.Send(net::UseItem{200, word});
  ASSERT_TRUE(anna.Until([&] { return anna.Uses.size() == 3; }));
  EXPECT_THAT(anna.Uses, ElementsAre(0, 0x185B, 0x1812));
  EXPECT_GE(own.Hp, most - 500 + 120);
  EXPECT_EQ(net::ItemIn(own.Inventory, slot)->Count, count - 1);
}

TEST(ItemsTest, AThingWhoseSkillIsCastIsUsedUpAtItsEnd) {
  constexpr std::uint32_t Rocket = 61488;
  using Change = net::EntityStateChanged::Change;
  PracticeServer server(Quiet());
  ItemPlayer anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  int ended = 0, burst = 0;
  anna.Hear<net::EntityStateChanged>(
      [&](const auto& change) { ended += change.Kind == Change::ItemCast; });
  anna.Hear<net::ItemLook>([&](const auto&) { ++burst; });
  anna.Say("!give 61488 2");
  ASSERT_TRUE(anna.Until([&] { return Find(anna, Rocket) != nullptr; }));
  // Built once from copies, so it stays valid while the stack shrinks from 2 to 1 in the same
  // slot.
  const net::UseItem light{Find(anna, Rocket)->Slot,
                           GameTables::Get().Items().Find(Rocket)->TypeWord()};
  // The 60 at the start let any wait from the cast before run out. The time given then passes
  // between the use and ItemCastDone. The end of the cast is reported whether or not it came too
  // early, so the count of the stack has to tell the two apart.
  const auto cast = [&](std::string_view after) {
    const int before = ended;
    anna.Say("!later 60");
    anna.Session.Send(light);
    anna.Say(std::string(after));
    anna.Session.Send(net::ItemCastDone{});
    ASSERT_TRUE(anna.Until([&] { return ended > before; }));
  };
  cast("!later 0");
  EXPECT_EQ(Find(anna, Rocket)->Count, 2) << "too early";
  // Enough time has passed now, so one rocket is used up and its look is shown once.
  cast("!later 3");
  ASSERT_TRUE(anna.Until([&] { return burst == 1; }));
  EXPECT_EQ(Find(anna, Rocket)->Count, 1);
}

TEST(ItemsTest, ThingsGoToTheGroundAndIntoOtherBags) {
  PracticeServer server(Quiet());
  ItemPlayer anna, ben;
  std::vector<std::uint32_t> lying, looks;
  ben.Hear<net::EntitiesSpawned>([&](const net::EntitiesSpawned& spawned) {
    for (const auto& thing : spawned.Entities)
      if (thing.Kind == net::EntityKind::Item) lying.push_back(thing.UniqueId);
  });
  ben.Hear<net::EntityLook>([&](const auto& look) { looks.push_back(look.Items->size()); });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  const net::OwnCharacterState& own = anna.Session.OwnCharacter();
  const std::uint64_t gold = own.Gold, benGold = ben.Session.OwnCharacter().Gold;
  const std::uint8_t slot = Find(anna, RedDraught)->Slot;
  const int count = Find(anna, RedDraught)->Count;

  anna.Move({.Kind = MoveKind::Drop, .Source = slot});
  anna.Move({.Kind = MoveKind::Drop, .Source = 6});  // worn
  anna.Move({.Kind = MoveKind::DropGold, .Gold = 1'000});
  // Asks for the sum she had at the start, but 1,000 of it are gone already. From 5,000 only 4,000
  // would be left, so this drop is refused.
  anna.Move({.Kind = MoveKind::DropGold, .Gold = gold});
  EXPECT_THAT(anna.Moves, ElementsAre(0, 0x1838, 0, 0x180F));
  EXPECT_EQ(own.Gold, gold - 1'000);
  // Exactly two things lie there, the draughts and the gold: the two refused drops have left
  // nothing.
  ASSERT_TRUE(ben.Until([&] { return lying.size() == 2; }));
  const auto* before = Find(ben, RedDraught);
  const int had = before ? before->Count : 0;
  // The first thing is asked for twice, and the second time it is no longer there.
  for (const std::uint32_t id : {lying[0], lying[1], lying[0]}) ben.Session.Send(net::PickUp{id});
  ASSERT_TRUE(ben.Until([&] { return ben.Moves.size() == 3; }));
  EXPECT_THAT(ben.Moves, ElementsAre(0, 0, 0x1812));
  EXPECT_EQ(ben.Session.OwnCharacter().Gold, benGold + 1'000);
  int has = 0;
  // Adds up all stacks, since what he picks up need not end in the stack he had.
  for (const auto& item : ben.Session.OwnCharacter().Inventory)
    if (item.RefId == RedDraught) has += item.Count;
  EXPECT_EQ(has, had + count);

  // Taking the weapon off changes the body for everybody.
  anna.Move({.Source = 6, .Target = slot, .Count = 0});
  // This place doesn't take the sword, and after the refusal it must still be where it was.
  anna.Move({.Source = slot, .Target = 2, .Count = 0});
  EXPECT_EQ(anna.Moves.back(), 0x1834);
  EXPECT_EQ(net::ItemIn(own.Inventory, slot)->RefId, Sword);
  ASSERT_TRUE(ben.Until([&] { return !looks.empty(); }));
}

TEST(ItemsTest, QuickSlotsAreBackAtTheNextEntry) {
  PracticeServer server(Quiet());
  {
    Player anna;
    ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
    anna.Session.Send(net::SaveQuickSlots{{{3, 0x46, 2}, {7, 0x49, 40}}});
    std::optional<net::PingAnswer> answer;
    anna.Hear<net::PingAnswer>([&](const auto& ping) { answer = ping; });
    // The save itself is not awaited. The answer to a ping sent behind it shows that the server
    // has got past the save, so closing now can't cut it off.
    anna.Session.Send(net::Ping{1});
    ASSERT_TRUE(anna.Until([&] { return answer.has_value(); }));
    anna.Session.Close();
  }
  // A fresh player with a session of its own, so the slots can only have come from the server.
  Player again;
  ASSERT_TRUE(again.Enter(server, "anna", "Aldis"));
  const auto& slots = again.Session.OwnCharacter().QuickSlots;
  ASSERT_EQ(slots.size(), 2u);
  EXPECT_EQ(slots[1].Slot, 7);
  EXPECT_EQ(slots[1].Value, 40u);
}

}  // namespace
}  // namespace sample
