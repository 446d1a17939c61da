/*
 * Plays pets through a real client session against a practice server and checks what the client is
 * told back. A Master stores the messages it hears in maps and lists; a test sends a request or a
 * chat command, waits with Until for the stored state to change, and then compares. That wait is
 * needed because answers come later than the requests, so a check made straight after sending
 * would look at old state. The tests take a pet from its scroll through fighting, hunger, riding,
 * gathering and sale, and some end and renew a connection or a summoning to see what is kept.
 */
#include "net/records/pets.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <map>
#include <set>

#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/invitations.h"
#include "net/records/item_use.h"
#include "net/records/movement.h"
#include "net/records/party.h"
#include "net/records/pet_orders.h"
#include "net/records/selection.h"
#include "net/records/world.h"
#include "rules/pets.h"
#include "rules/trade.h"
#include "support/player.h"

namespace sample {
namespace {

using Change = net::PetUpdated::Change;

// A scroll and the pet it brings have different reference numbers, so Call needs both: RamScroll
// 61617 is what is used, and Ram 6106 is what must then appear in Pets.
constexpr std::uint32_t RamScroll = 61617, HareScroll = 61614, HorseScroll = 61615, Remedy = 61454,
                        Revival = 61455, Ram = 6106, Horse = 2190, Cart = 2183, Heron = 23249;

// Somebody with pets, who remembers what he was told about them.
struct Master : Player {
  // Keyed by unique id, which belongs to one summoned pet, while RefId only tells its kind. Out
  // and See translate from kind to id.
  std::map<std::uint32_t, net::PetRecord> Pets;  // that are out
  std::map<std::uint32_t, net::SpawnRecord> Seen;
  std::vector<net::PetUpdated> Updates;
  // Two kinds of message write into this one list, so that a test can check their order relative
  // to each other and not just that both came.
  std::vector<std::string> Rides;  // in the order in which it was heard: spawns too
  std::map<std::uint32_t, int> Walked;
  std::vector<net::PetCommandAnswer> Commands;
  std::vector<net::RequestRefused> Refusals;
  std::vector<int> Homeward;
  std::map<std::uint32_t, int> Blows;  // by whoever struck

  Master() {
    Hear<net::PetSummoned>([this](const auto& pet) { Pets[pet.UniqueId] = pet; });
    Hear<net::PetGone>([this](const auto& pet) { Pets.erase(pet.PetId); });
    Hear<net::PetUpdated>([this](const net::PetUpdated& told) {
      Updates.push_back(told);
      net::PetRecord& pet = Pets[told.PetId];
      // Hunger travels in the same update as health, so a test that waits for a fed pet is really
      // waiting for a Health update.
      if (told.Kind == Change::Health) {
        pet.Hp = told.Hp;
        pet.MaxHp = told.MaxHp;
        pet.Hunger = told.Hunger;
      }
      // The update brings only the experience gained. Level and remainder are worked out here from
      // the game tables, so a Level read from Pets is the client's own reckoning.
      if (told.Kind == Change::Experience)
        net::MoveExperience(pet.Level, pet.Exp, told.Experience, GameTables::Get());
    });
    // Status comes for other entities as well, and not always with health in it. Both conditions
    // keep a monster's status, or one without health, from touching a pet.
    Hear<net::EntityStatus>([this](const net::EntityStatus& status) {
      if (const auto pet = Pets.find(status.UniqueId); pet != Pets.end() && status.HasHp())
        pet->second.Hp = status.Hp;
    });
    Hear<net::EntitiesSpawned>([this](const net::EntitiesSpawned& spawned) {
      for (const net::SpawnRecord& one : spawned.Entities) {
        Seen[one.UniqueId] = one;
        if (one.RefId == Horse) Rides.emplace_back("comes");
      }
    });
    Hear<net::EntitiesDespawned>([this](const net::EntitiesDespawned& gone) {
      for (const std::uint32_t id : gone.UniqueIds) Seen.erase(id);
    });
    Hear<net::RideChanged>([this](const net::RideChanged& ride) {
      Rides.emplace_back(ride.Mounted ? "mounted" : "on foot");
    });
    Hear<net::EntityMoved>([this](const net::EntityMoved& moved) { ++Walked[moved.UniqueId]; });
    Hear<net::ActionStarted>([this](const auto& action) { ++Blows[action.CasterId]; });
    Hear<net::PetCommandAnswer>([this](const auto& answer) { Commands.push_back(answer); });
    Hear<net::RequestRefused>([this](const auto& refusal) { Refusals.push_back(refusal); });
    Hear<net::PetSummonMessage>([this](const auto& message) { Homeward.push_back(message.Code); });
  }

  const net::OwnCharacterState& Own() { return Session.OwnCharacter(); }
  // Gives the first item of that kind, or null when the bag has none. The pointer leads into the
  // live inventory, so the tests look the item up again after each wait instead of keeping it.
  const net::InventoryItem* Item(std::uint32_t refId) {
    const auto& bag = Own().Inventory;
    const auto found = std::ranges::find(bag, refId, &net::InventoryItem::RefId);
    return found == bag.end() ? nullptr : &*found;
  }
  // The item must be in the bag already, since Item's result is used without a check; callers wait
  // for it first. A pet of 0 means that the item is used on nobody in particular.
  void Use(std::uint32_t refId, std::uint32_t pet = 0) {
    net::UseItem wish;
    wish.Slot = Item(refId)->Slot;
    wish.TypeWord = GameTables::Get().Items().Find(refId)->TypeWord();
    wish.TargetId = pet;
    Session.Send(wish);
  }
  std::uint32_t Out(std::uint32_t refId) const {  // 0: it isn't
    for (const auto& [id, pet] : Pets)
      if (pet.RefId == refId) return id;
    return 0;
  }
  std::uint32_t See(std::uint32_t refId) const {
    for (const auto& [id, one] : Seen)
      if (one.RefId == refId) return id;
    return 0;
  }
  // True when it has the thing, by its scroll.
  bool Call(std::uint32_t scroll, std::uint32_t pet) {
    // A scroll is asked for only when there is none. A second Call therefore uses the same scroll
    // again, and that is how the tests get the same pet back with its name, level and load.
    if (!Item(scroll)) Say("!give " + std::to_string(scroll));
    if (!Until([&] { return Item(scroll) != nullptr; })) return false;
    Use(scroll);
    // A pet of this kind that is still out would satisfy this at once, so a test that calls one
    // again first waits until the old one has left Pets.
    return Until([&] { return Out(pet) != 0; });
  }
  bool Told(Change kind) const {
    return std::ranges::find(Updates, kind, &net::PetUpdated::Kind) != Updates.end();
  }
};

TEST(PetsTest, ARamFightsGrowsFallsAndIsTheSameAfterANewLogin) {
  // Server and level live outside the inner block, so that they outlast the first login and the
  // second can be compared with it.
  PracticeServer server(Quiet());
  std::uint8_t level = 0;
  {
    Master anna;
    ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
    ASSERT_TRUE(anna.Call(RamScroll, Ram));
    const std::uint32_t ram = anna.Out(Ram);
    ASSERT_TRUE(anna.Until([&] { return anna.Item(RamScroll)->LinkedPetId == ram; }));
    // The first name is refused and the second accepted. Both are sent without waiting; the single
    // refusal counted further down and the name after the new login show which was which.
    anna.Session.Send(net::RenamePet{ram, "no good name"});
    anna.Session.Send(net::RenamePet{ram, "Bramble"});
    // It may not be given away while the ram is out.
    anna.Session.Send(
        net::ItemMove{.Kind = net::MoveKind::Drop, .Source = anna.Item(RamScroll)->Slot});
    anna.Say("!monster 1936 60 0");
    ASSERT_TRUE(anna.Until([&] { return anna.See(1936) != 0; }));
    anna.Session.Send(net::PetAttack{ram, anna.See(1936)});
    ASSERT_TRUE(anna.Until([&] { return anna.Blows[ram] > 0; }));
    // The command strikes whatever is selected. The ram has landed a blow by now, so it had its
    // part in the fight before the monster takes the 999.
    anna.Session.Send(net::SelectEntity{anna.See(1936)});
    anna.Say("!strike 999");
    ASSERT_TRUE(anna.Until([&] { return anna.Told(Change::Experience); }));
    EXPECT_TRUE(anna.Item(RamScroll));
    // Exactly one, from the first name. The attempt to drop the scroll shows its failure
    // differently: the scroll is still in the bag.
    EXPECT_EQ(anna.Refusals.size(), 1u);
    EXPECT_EQ(anna.Refusals.front().Code, rules::PetNameRefused);
    ASSERT_TRUE(anna.Until([&] { return anna.Pets[ram].Level > 1; }));
    level = anna.Pets[ram].Level;
    // The health in the creature's table entry is the starting point that a grown ram must exceed.
    const auto young =
        static_cast<std::uint32_t>(GameTables::Get().Items().Find(Ram)->AsCreature()->MaxHp);
    // Needs its own wait: the level follows from an Experience update, the new maximum from a
    // Health update, and the two are separate messages.
    EXPECT_TRUE(anna.Until([&] { return anna.Pets[ram].MaxHp > young; }));

    // It is hungry, and says it once.
    anna.Say("!hunger 3010");
    anna.Say("!later 120");
    // Time is moved on twice, so that a warning repeated at each step of hunger would show up in
    // the count below.
    anna.Say("!later 120");
    ASSERT_TRUE(anna.Until([&] { return anna.Told(Change::Warning); }));
    // Copied before feeding, because the record in Pets changes as soon as the next update is
    // heard.
    const std::uint16_t hunger = anna.Pets[ram].Hunger;
    EXPECT_LT(hunger, rules::HungryBelow);
    anna.Say("!give 61453 1");
    ASSERT_TRUE(anna.Until([&] { return anna.Item(61453) != nullptr; }));
    anna.Use(61453, ram);
    ASSERT_TRUE(anna.Until([&] { return anna.Pets[ram].Hunger > hunger; }));
    EXPECT_EQ(std::ranges::count(anna.Updates, Change::Warning, &net::PetUpdated::Kind), 1);

    // It falls and is brought back; a remedy helps it a little.
    anna.Session.Send(net::SelectEntity{ram});
    anna.Say("!strike 99999");
    ASSERT_TRUE(anna.Until([&] { return anna.Pets[ram].Hp == 0; }));
    for (const std::uint32_t thing : {Remedy, Revival}) {
      anna.Say("!give " + std::to_string(thing));
      ASSERT_TRUE(anna.Until([&] { return anna.Item(thing) != nullptr; }));
    }
    anna.Use(Revival, ram);
    ASSERT_TRUE(anna.Until([&] { return anna.Pets[ram].Hp > 0; }));
    anna.Say("!strike 100");
    anna.Session.Send(net::Unsummon{ram});
    // The pet's leaving and the scroll's release are two changes. Call may only follow when both
    // have arrived, or it would find the old ram still out.
    ASSERT_TRUE(
        anna.Until([&] { return anna.Pets.empty() && anna.Item(RamScroll)->LinkedPetId == 0; }));
    // The ram is out again when the connection ends, so its state has to survive a break and not
    // only an orderly unsummoning.
    ASSERT_TRUE(anna.Call(RamScroll, Ram));
    anna.Session.Close();
  }
  Master anna;
  // Enter is tried until it succeeds, as the server may still be busy with the connection that was
  // just closed.
  ASSERT_TRUE(anna.Until([&] { return anna.Enter(server, "anna", "Aldis"); }));
  ASSERT_TRUE(anna.Call(RamScroll, Ram));
  const net::PetRecord ram = anna.Pets.begin()->second;
  EXPECT_EQ(ram.Name, "Bramble");
  EXPECT_EQ(ram.Level, level);
  EXPECT_GT(ram.Hp, 0u);
  // The wound is still there: neither putting the ram away nor the new login healed it.
  EXPECT_LT(ram.Hp, ram.MaxHp);
}

TEST(PetsTest, ServantsDefendTheirMasterAndNeverFightTheirOwnSide) {
  PracticeServer server(Quiet());
  Master anna, ben;
  // Set before anybody can invite him, so that the party forms without a further step in the test.
  ben.Hear<net::Invited>([&](const auto&) { ben.Session.Send(net::AnswerInvitation{true, 0}); });
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  anna.Session.Send(net::FormParty{ben.Own().UniqueId, 1});
  ASSERT_TRUE(ben.Until([&] { return ben.Own().Party->InParty; }));
  anna.Say("!soldier");
  ASSERT_TRUE(anna.Call(RamScroll, Ram) && anna.Until([&] { return anna.See(1937) != 0; }));
  const std::uint32_t ram = anna.Out(Ram), soldier = anna.See(1937);
  anna.Session.Send(net::PetAttack{ram, soldier});
  anna.Session.Send(net::PetAttack{ram, anna.Own().UniqueId});
  anna.Session.Send(net::PetAttack{ram, ben.Own().UniqueId});
  ASSERT_TRUE(anna.Until([&] { return anna.Commands.size() == 3; }));
  // Answers come in the order of the commands: 0 is for her own soldier, 1 for herself and 2 for
  // ben. Neither of the first two may succeed; for the third the exact code matters.
  EXPECT_FALSE(anna.Commands[0].Done() || anna.Commands[1].Done());
  EXPECT_EQ(anna.Commands[2].Code, 0x3022) << "of the party";
  int refused = 0;
  ben.Hear<net::RequestRefused>([&](const net::RequestRefused& told) { refused = told.Code; });
  // A client can't tell the soldier from an enemy, so the request does get sent and the server has
  // to refuse it.
  ben.Session.Send(net::Attack{soldier});
  ASSERT_TRUE(ben.Until([&] { return refused != 0; }));
  EXPECT_EQ(refused, 0x3023) << "it looks like any monster";
  // Nobody has been sent: they see who strikes him, when he is alone.
  ben.Session.Close();
  ASSERT_TRUE(anna.Until([&] { return !anna.Seen.contains(ben.Own().UniqueId); }));
  anna.Say("!monster 1933 60 0");
  // None of the three commands was carried out, so these blows can only come from the defence
  // against the new monster.
  ASSERT_TRUE(anna.Until([&] { return anna.Blows[ram] > 0 && anna.Blows[soldier] > 0; }));
  // She struck nobody herself, which shows that the servants didn't merely join a fight of hers.
  EXPECT_EQ(anna.Blows[anna.Own().UniqueId], 0);
}

TEST(PetsTest, ARiderIsCarriedThroughGatesAndThrownOffWhenHisHorseFalls) {
  PracticeServer server(Quiet());
  Master anna, ben;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  // More than one scroll, because one calls the horse and another must be there for the attempt
  // that is refused.
  anna.Say("!give " + std::to_string(HorseScroll) + " 2");
  ASSERT_TRUE(anna.Call(HorseScroll, Horse));
  const std::uint32_t horse = anna.Out(Horse), own = anna.Own().UniqueId;
  // One at a time; the scroll stays then.
  int refused = 0;
  anna.Hear<net::ItemUsed>([&](const net::ItemUsed& used) { refused = used.Result.Code; });
  anna.Use(HorseScroll);
  ASSERT_TRUE(anna.Until([&] { return refused != 0; }));
  EXPECT_EQ(refused, rules::OneIsHired);
  EXPECT_TRUE(anna.Item(HorseScroll));

  anna.Session.Send(net::Ride{true, horse});
  ASSERT_TRUE(anna.Until([&] { return !anna.Rides.empty() && anna.Rides.back() == "mounted"; }));
  // Steps from before the ride would spoil the sum below, which must be 0 for the rider in both
  // clients.
  anna.Walked.clear();
  ben.Walked.clear();
  net::RideWalk gallop;
  gallop.RideId = horse;
  // Starts from her own position: 60 further along X for the gallop, and later 60 back, which is
  // where she began.
  gallop.Way.Destination = anna.Own().Position;
  gallop.Way.Destination->X += 60;
  anna.Session.Send(gallop);
  ASSERT_TRUE(anna.Until([&] { return anna.Walked[horse] > 0; }));
  ASSERT_TRUE(ben.Until([&] { return ben.Walked[horse] > 0; }));
  EXPECT_EQ(ben.Walked[own] + anna.Walked[own], 0) << "it is the horse that moves";
  int pace = 0;
  ben.Hear<net::EntityStateChanged>([&](const net::EntityStateChanged& change) {
    if (change.UniqueId == horse && change.Kind == net::EntityStateChanged::Change::Motion)
      pace = change.Value;
  });
  // Sent before the second ride, so that the order to move already finds the new pace. Ben must
  // hear of it for the horse, not for the rider.
  anna.Session.Send(net::SetWalkMode{net::WalkMode::Walk});
  gallop.Way.Destination->X -= 60;
  anna.Session.Send(gallop);
  ASSERT_TRUE(ben.Until([&] { return pace != 0; }));
  EXPECT_EQ(pace, 2) << "at a walk";

  // Fighting from its back is refused; this horse can't do it either.
  anna.Say("!monster 1935 40 0");
  ASSERT_TRUE(anna.Until([&] { return anna.See(1935) != 0; }));
  anna.Session.Send(net::PetAttack{horse, anna.See(1935)});
  ASSERT_TRUE(anna.Until([&] { return !anna.Commands.empty(); }));
  EXPECT_EQ(anna.Commands[0].Code, 0x3021);

  // Cleared so that the list holds the journey alone. The horse has to appear before the rider is
  // put on it, and it keeps its unique id.
  anna.Rides.clear();
  anna.Say("!go 6400 1020");
  ASSERT_TRUE(anna.Until([&] { return anna.Rides.size() == 2; }));
  EXPECT_THAT(anna.Rides, testing::ElementsAre("comes", "mounted"));
  EXPECT_EQ(anna.Out(Horse), horse);

  anna.Session.Send(net::SelectEntity{horse});
  anna.Say("!strike 99999");
  ASSERT_TRUE(anna.Until([&] { return anna.Rides.back() == "on foot"; }));
  // The rider is thrown off at once, but the fallen horse only leaves after a while, so time is
  // moved on.
  anna.Say("!later 5");
  ASSERT_TRUE(anna.Until([&] { return anna.Pets.empty(); }));
}

TEST(PetsTest, AHareGathersUntilItsBagIsFullAndItsTimeEnds) {
  PracticeServer server(Quiet());
  Master anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(anna.Call(HareScroll, 7493));
  const std::uint32_t hare = anna.Out(7493);
  bool off = false;
  // Nobody has changed the settings at this point, so a cleared PicksUp bit means that the server
  // itself stopped the gathering.
  anna.Hear<net::PetSettingsAnswer>([&](const net::PetSettingsAnswer& answer) {
    off = (answer.Value & net::PetRecord::PicksUp) == 0;
  });
  // Looks the bag up anew at each call. It must exist by then, because at() throws for a missing
  // key.
  const auto carried = [&]() -> const std::vector<net::InventoryItem>& {
    return anna.Own().Bags.at({net::BagKind::Pet, hare}).Items;
  };
  // Rings don't stack.
  for (int i = 0; i < 30; ++i) anna.Say("!drop 1805");
  ASSERT_TRUE(anna.Until([&] { return off && !anna.Commands.empty(); }));
  EXPECT_EQ(carried().size(), 28u);
  EXPECT_EQ(anna.Commands.back().Code, rules::PetBagFull);
  std::set<int> slots;
  for (const net::InventoryItem& item : carried()) slots.insert(item.Slot);
  // A set drops duplicates, so 28 different slots prove that no two rings were put in the same
  // place.
  EXPECT_EQ(slots.size(), 28u);

  anna.Say("!lease 60");
  ASSERT_TRUE(anna.Until([&] { return anna.Item(HareScroll)->RemainingSeconds <= 60; }));
  // 70 seconds against a lease of at most 60, so the time has surely run out.
  anna.Say("!later 70");
  ASSERT_TRUE(anna.Until([&] { return !anna.Homeward.empty(); }));
  EXPECT_TRUE(anna.Pets.empty());
  int refused = 0;
  anna.Hear<net::ItemUsed>([&](const net::ItemUsed& used) { refused = used.Result.Code; });
  anna.Use(HareScroll);
  ASSERT_TRUE(anna.Until([&] { return refused != 0; }));
  EXPECT_EQ(refused, rules::PetTimeIsOver);
  // More time brings it back, with all that it carried.
  anna.Say("!give 61613");
  ASSERT_TRUE(anna.Until([&] { return anna.Item(61613) != nullptr; }));
  anna.Use(61613);
  // More than the 60 of the lease shows that time was really added, not just that the scroll can
  // be used again.
  ASSERT_TRUE(anna.Until([&] { return anna.Item(HareScroll)->RemainingSeconds > 60; }));
  ASSERT_TRUE(anna.Call(HareScroll, 7493));
  const std::uint32_t back = anna.Out(7493);
  // Read from the record that came with the summoning, so the load is told together with the pet.
  EXPECT_EQ(anna.Pets[back].BagItems.size(), 28u);

  // What its master throws away stays there.
  const auto& bag = anna.Own().Bags.at({net::BagKind::Pet, back}).Items;
  // Gathering was switched off when the bag filled. It must be on again, or a ring left lying
  // would prove nothing.
  anna.Session.Send(net::SetPetOptions{back, net::PetRecord::PicksUp});
  anna.Session.Send(net::ItemMove{.Kind = net::MoveKind::DropFromPet, .Source = 0, .PetId = back});
  ASSERT_TRUE(anna.Until([&] { return bag.size() == 27; }));
  anna.Say("!drop 1877");
  ASSERT_TRUE(anna.Until([&] { return bag.size() == 28; }));
  // Throwing away slot 0 leaves 27, and the new item makes 28 again in the freed slot. Had the
  // hare fetched its ring back, the ring would be lying there instead.
  EXPECT_EQ(net::ItemIn(bag, 0)->RefId, 1877u);
}

TEST(PetsTest, AStableSaysWhyItDoesntBuyAndPaysWhatTheScrollIsWorth) {
  Scenario scenario = Quiet();
  // The stable is one of the people, so the quiet scenario needs them switched on.
  scenario.People = true;
  PracticeServer server(scenario);
  Master anna;
  bool talks = false;
  anna.Hear<net::NpcSelectAnswered>([&](const net::NpcSelectAnswered& answer) {
    talks =
        std::ranges::find(answer.TalkOptions, net::TalkOption::PetSale) != answer.TalkOptions.end();
  });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(anna.Until([&] { return anna.See(2005) != 0; }));
  const std::uint32_t stable = anna.See(2005);
  anna.Session.Send(net::SelectEntity{stable});
  ASSERT_TRUE(anna.Until([&] { return talks; }));

  // Counts the refusals before asking, so that an earlier one can't pass for the answer. Gives 0
  // when none comes in time.
  const auto refusal = [&] {
    const std::size_t before = anna.Refusals.size();
    anna.Session.Send(net::SellPet{stable});
    if (!anna.Until([&] { return anna.Refusals.size() > before; })) return 0;
    return static_cast<int>(anna.Refusals.back().Code);
  };
  EXPECT_EQ(refusal(), rules::PetUnknown);
  anna.Say("!pet " + std::to_string(Heron));
  // The heron is both ridden and not for sale. Being ridden is told first, and the other reason
  // only appears once she has dismounted.
  EXPECT_EQ(refusal(), rules::PetRidden);
  anna.Session.Send(net::Ride{false, 0});
  EXPECT_EQ(refusal(), rules::NotForSale);
  anna.Say("!cart");
  ASSERT_TRUE(anna.Until([&] { return anna.Out(Cart) != 0; }));
  const std::uint32_t cart = anna.Out(Cart);
  anna.Session.Send(net::ItemMove{
      .Kind = net::MoveKind::BagToPet, .Source = net::FirstBagSlot, .Target = 3, .PetId = cart});
  // The item put into slot 3 of the cart blocks the sale, and it is taken out again before the
  // real one.
  EXPECT_EQ(refusal(), rules::PetLoaded);
  anna.Session.Send(net::ItemMove{
      .Kind = net::MoveKind::PetToBag, .Source = 3, .Target = net::FirstBagSlot, .PetId = cart});
  const std::uint64_t purse = anna.Own().Gold;
  // Sent directly and not through refusal, which would wait in vain for a refusal when the sale
  // succeeds.
  anna.Session.Send(net::SellPet{stable});
  ASSERT_TRUE(anna.Until([&] { return anna.Own().Gold != purse; }));
  const GameTables& tables = GameTables::Get();
  EXPECT_EQ(anna.Own().Gold - purse,
            static_cast<std::uint64_t>(rules::SellPriceOfPet(*tables.Items().Find(Cart), tables)));
  EXPECT_TRUE(anna.Pets.empty());
}

TEST(PetsTest, TradeGoodsOnTheGroundBelongIntoACart) {
  constexpr std::uint32_t Wool = 2147;
  PracticeServer server(Quiet());
  Master anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  int refused = 0;
  // Answers a failed pick-up too, since picking up counts as moving an item.
  anna.Hear<net::ItemMoved>([&](const net::ItemMoved& moved) { refused = moved.Result.Code; });
  anna.Say("!drop " + std::to_string(Wool));
  ASSERT_TRUE(anna.Until([&] { return anna.See(Wool) != 0; }));
  anna.Session.Send(net::PickUp{anna.See(Wool)});
  ASSERT_TRUE(anna.Until([&] { return refused != 0; }));
  EXPECT_EQ(refused, rules::NotHere);
  anna.Say("!cart");
  ASSERT_TRUE(anna.Until([&] { return anna.Out(Cart) != 0; }));
  // The same request as before; only the cart has been added, so the cart alone makes the
  // difference.
  anna.Session.Send(net::PickUp{anna.See(Wool)});
  ASSERT_TRUE(anna.Until([&] { return anna.See(Wool) == 0; }));
  const auto& carried = anna.Own().Bags.at({net::BagKind::Pet, anna.Out(Cart)}).Items;
  // The goods vanish from the ground and appear in the cart by separate messages, so the second
  // needs its own wait.
  ASSERT_TRUE(anna.Until([&] { return carried.size() == 1; }));
  EXPECT_EQ(carried[0].RefId, Wool);
}

}  // namespace
}  // namespace sample
