/*
 * Plays clients against a PracticeServer and compares what they believe to be in their bags with
 * what the server tells them. One test sends a thousand random moves and then has everything told
 * again; the other passes the guild's storage between two members. Handlers set with Hear note the
 * answers and Until waits for them, so a handler has to be in place before the request whose
 * answer it counts.
 */
#include <gmock/gmock.h>
#include <map>
#include <random>

#include "net/records/bag_rules.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/own_character.h"
#include "net/records/pets.h"
#include "net/records/storages.h"
#include "support/player.h"

namespace sample {
namespace {

using net::BagKind;
using net::MoveKind;

// What lies where, in whatever order it is kept.
std::map<int, std::pair<std::uint32_t, int>> Contents(const std::vector<net::InventoryItem>& bag) {
  std::map<int, std::pair<std::uint32_t, int>> contents;
  // A second item in a slot overwrites the first, so two items in slot 13 leave one entry for a
  // bag of two.
  for (const net::InventoryItem& item : bag) contents[item.Slot] = {item.RefId, item.Count};
  EXPECT_EQ(contents.size(), bag.size()) << "two things in one slot";
  return contents;
}

TEST(BagsTest, BothSidesAgreeAfterAThousandMoves) {
  PracticeServer server(Quiet());
  Player anna;
  int answers = 0, refusals = 0, opened = 0;
  std::uint32_t hare = 0;
  anna.Hear<net::ItemMoved>([&](const net::ItemMoved& moved) {
    ++answers;
    // A refused move has been counted as an answer too, so the wait for all of them ends however
    // many are refused.
    refusals += !moved.Result.Done();
  });
  anna.Hear<net::StorageOpened>([&](const auto&) { ++opened; });
  anna.Hear<net::PetSummoned>([&](const auto& pet) { hare = pet.UniqueId; });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  const net::OwnCharacterState& own = anna.Session.OwnCharacter();
  anna.Say("!storage");
  anna.Say("!hare");
  // The moves need the pet's id and an open storage, so both are awaited before the first one.
  ASSERT_TRUE(anna.Until([&] { return opened == 1 && hare != 0; }));

  // The fixed seed gives the same moves in each run, so a failure can be repeated.
  std::minstd_rand random(7);
  const auto below = [&](int count) {
    return static_cast<std::uint8_t>(random() % static_cast<unsigned>(count));
  };
  constexpr MoveKind Kinds[] = {MoveKind::Inside,   MoveKind::InStorage, MoveKind::Deposit,
                                MoveKind::Withdraw, MoveKind::InPetBag,  MoveKind::PetToBag,
                                MoveKind::BagToPet};
  constexpr int Moves = 1'000;
  for (int i = 0; i < Moves; ++i) {
    net::ItemMove move{.Kind = Kinds[below(std::size(Kinds))], .PetId = hare};
    const bool out = move.Kind == MoveKind::Inside || move.Kind == MoveKind::Deposit ||
                     move.Kind == MoveKind::BagToPet;
    const bool in = move.Kind == MoveKind::Inside || move.Kind == MoveKind::Withdraw ||
                    move.Kind == MoveKind::PetToBag;
    // Slots of the own bag are drawn from 13 to 40, those of the storage and the pet from 0 to 27.
    // Nothing looks at what lies there, so a move may well start from an empty slot.
    move.Source = static_cast<std::uint8_t>(below(28) + (out ? 13 : 0));
    move.Target = static_cast<std::uint8_t>(below(28) + (in ? 13 : 0));
    // Three moves in four carry a count of 0, the others one from 0 to 19.
    move.Count = below(4) == 0 ? below(20) : std::uint16_t{0};
    // Moves 0, 180, 360 and so on ask for a late answer, 90, 270 and so on for a refusal. That
    // makes six of each, and six refusals alone satisfy the lower bound below.
    if (i % 90 == 0)
      anna.Say(i % 180 == 0 ? "!next ItemMove late 40" : "!next ItemMove refuse 6151");
    anna.Session.Send(move);
  }
  ASSERT_TRUE(anna.Until([&] { return answers == Moves; }));
  EXPECT_GT(refusals, 5);
  // At most 749 may be refused, so at least 251 moves were really carried out.
  EXPECT_LT(refusals, Moves / 2 + Moves / 4);

  // The server tells all of it anew, and again behind a gate.
  const auto bag = Contents(own.Inventory);
  const auto storage = Contents(own.Bags.at({BagKind::Storage}).Items);
  const auto carried = Contents(own.Bags.at({BagKind::Pet, hare}).Items);
  EXPECT_FALSE(storage.empty() || carried.empty());
  const std::uint32_t before = hare;
  anna.Say("!storage");
  // Said twice, because the pet has to come back under a new id: the same things must lie in the
  // new bag, and the old one must be gone.
  anna.Say("!hare");
  anna.Say("!hare");
  ASSERT_TRUE(anna.Until([&] { return opened == 2 && hare != before; }));
  EXPECT_EQ(Contents(own.Bags.at({BagKind::Storage}).Items), storage);
  EXPECT_EQ(Contents(own.Bags.at({BagKind::Pet, hare}).Items), carried);
  EXPECT_FALSE(own.Bags.contains({BagKind::Pet, before}));
  // Emptied so that only the states of this journey are counted.
  anna.States.clear();
  anna.Say("!go 6400 1020");
  ASSERT_TRUE(anna.Until([&] { return anna.States.size() == 2; }));
  EXPECT_EQ(Contents(own.Inventory), bag);
  EXPECT_EQ(Contents(own.Bags.at({BagKind::Storage}).Items), storage) << "it stays known";
}

TEST(BagsTest, OneMemberAtATimeHasTheGuildsStorage) {
  PracticeServer server(Quiet());
  struct Member : Player {
    std::vector<net::GuildStorageOpened> Opened;
    int Moves = 0;
    Member() {
      Hear<net::GuildStorageOpened>([this](const auto& store) { Opened.push_back(store); });
      // Counts accepted moves only, so a refusal would keep the waits below from being fulfilled.
      Hear<net::ItemMoved>([this](const auto& moved) { Moves += moved.Result.Done(); });
    }
  } anna, ben;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  anna.Say("!storage guild");
  ASSERT_TRUE(anna.Until([&] { return anna.Opened.size() == 1; }));
  ben.Say("!storage guild");
  ASSERT_TRUE(ben.Until([&] { return ben.Opened.size() == 1; }));
  EXPECT_FALSE(ben.Opened[0].Result.Done());

  const net::InventoryItem given = *net::ItemIn(anna.Session.OwnCharacter().Inventory, 13);
  anna.Session.Send(net::ItemMove{.Kind = MoveKind::GuildDeposit, .Source = 13, .Target = 4});
  anna.Session.Send(net::ItemMove{.Kind = MoveKind::GuildStoreGold, .Gold = 500});
  anna.Session.Send(net::CloseGuildStorage{});
  ASSERT_TRUE(anna.Until([&] { return anna.Moves == 2; }));
  const std::uint64_t purse = ben.Session.OwnCharacter().Gold;
  ben.Say("!storage guild");
  ASSERT_TRUE(ben.Until([&] { return ben.Opened.size() == 2; }));
  ASSERT_TRUE(ben.Opened[1].Result.Done());
  // Looking up slot 4 makes an empty entry if nothing lies there, so a lost item shows as 0
  // instead of the id.
  EXPECT_EQ(Contents(ben.Opened[1].Items)[4].first, given.RefId);
  ben.Session.Send(net::ItemMove{.Kind = MoveKind::GuildTakeGold, .Gold = 500});
  ASSERT_TRUE(ben.Until([&] { return ben.Moves == 1; }));
  EXPECT_EQ(ben.Session.OwnCharacter().Gold, purse + 500);

  // Who leaves gives it back.
  ben.Session.Close();
  // The storage may still be Ben's when Anna first asks, so the condition itself asks again at
  // each check. The size matters because her first, successful opening is still in the list and
  // would otherwise end the wait at once.
  ASSERT_TRUE(anna.Until([&] {
    if (anna.Opened.back().Result.Done() && anna.Opened.size() > 1) return true;
    anna.Say("!storage guild");
    return false;
  }));
  EXPECT_EQ(Contents(anna.Opened.back().Items).size(), 1u);
}

}  // namespace
}  // namespace sample
