/*
 * Checks pets and carts from summoning to sale: what they carry, what survives a restart or a
 * change of place, how a pet's bag is tidied, and when the stable refuses. Orders reach the server
 * as chat commands or item moves, its answers fill the PetList and the bags, and the tests read
 * those together with the lines of the system log. The log keeps its older lines, so a text
 * expected a second time has to be counted and not just found. The last test watches another
 * player's horse through a second session.
 */
#include <gmock/gmock.h>

#include "features/npc/npc_talk.h"
#include "features/npc/pet_sale.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/pets/cos_bar_panel.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/pets/cos_page_window.h"
#include "hud/windows/store/store_window.h"
#include "net/records/bag_rules.h"
#include "net/records/item_moves.h"
#include "net/records/movement.h"
#include "net/records/pet_orders.h"
#include "support/player.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

using rules::PetKind;

// What the servants carry, and what becomes of the hired ones, in the whole client over the
// practice server.
class ServantsTest : public WorldRoad {
 protected:
  const std::vector<net::PetRecord>& Pets() { return app_->Get<features::PetList>().All(); }
  const net::PetRecord* FirstOf(PetKind kind) {
    return app_->Get<features::PetList>().FirstOf(kind);
  }
  int CountLines(std::string_view text) {
    const hud::LogPanel& lines = Hud().SystemLog->Lines();
    int count = 0;
    // Each line adds 0 or 1, so a text that stands twice in one line still counts once.
    for (std::size_t i = 0; i < lines.Count(); ++i)
      count += lines.At(i).Text.find(text) != std::string::npos;
    return count;
  }
  // An earlier line with the same text satisfies this at once; for a repeated message compare
  // CountLines with the number expected.
  bool Says(std::string_view text) {
    return app_->Until([&] { return CountLines(text) > 0; });
  }
  // Waits for the first entity with this RefId and gives its unique id. If none comes, the failure
  // names the RefId and the result is 0.
  std::uint32_t Find(std::uint32_t refId) {
    std::uint32_t found = 0;
    EXPECT_TRUE(app_->Until([&] {
      const auto* one = Registry().Entities.First(
          [&](const world::EntityRecord& entity) { return entity.Spawn.RefId == refId; });
      found = one ? one->UniqueId() : 0;
      return found != 0;
    })) << refId;
    return found;
  }
  const std::vector<net::InventoryItem>& Carried(std::uint32_t pet) {
    // FindItems is dereferenced unchecked, so the pet's bag has to be known to the client already.
    return *net::FindItems(Own(), {net::BagKind::Pet, pet});
  }
  // The first thing of the own bag into that of a pet, or back.
  bool Shift(net::MoveKind way, std::uint32_t pet) {
    // The direction decides both slots: into the pet from the first bag slot to slot 2, back the
    // other way round.
    const bool in = way == net::MoveKind::BagToPet;
    const std::uint8_t own = net::FirstBagSlot, there = 2;
    app_->Session().Send(net::ItemMove{
        .Kind = way, .Source = in ? own : there, .Target = in ? there : own, .PetId = pet});
    // Success is read from the pet's bag alone: filled after the way in, empty after the way back.
    // So the bag must start empty for the way in, and hold just that one thing for the way back.
    return app_->Until([&] { return Carried(pet).empty() != in; });
  }
  void Shoot(const char* name) {
    // With TORNVALE_PICTURES set the scene gets 60 frames to settle before the picture, otherwise
    // 3.
    Frames(std::getenv("TORNVALE_PICTURES") ? 60 : 3);
    SavePicture(name, app_->Engine().Screen().Read());
  }
};

TEST_F(ServantsTest, ACartWaitsWithItsLoadAndTheBarStaysFoldedAfterARestart) {
  Begin();
  Enter();
  Say("!pet");
  Say("!cart");
  ASSERT_TRUE(app_->Until([&] { return Pets().size() == 2; }));
  const std::uint32_t cart = FirstOf(PetKind::Transport)->UniqueId;
  ASSERT_TRUE(Shift(net::MoveKind::BagToPet, cart));
  app_->Get<features::OwnServants>().Choose(cart);
  PressControl(engine::GuiId("fold").In("CosBar"));
  EXPECT_FALSE(Hud().CosBar->CommandsShown);

  // The client starts over and enters again, so the folded bar and the loaded cart must both have
  // outlasted the first run.
  app_->Start();
  Frames(3);
  Enter();
  EXPECT_FALSE(Hud().CosBar->CommandsShown);
  ASSERT_TRUE(app_->Until([&] { return FirstOf(PetKind::Transport) != nullptr; }));
  EXPECT_EQ(Pets().size(), 1u) << "the ram has gone home with its scroll";
  // The cart's id is asked for anew rather than taken from before the restart.
  EXPECT_EQ(Carried(FirstOf(PetKind::Transport)->UniqueId).size(), 1u);
}

TEST_F(ServantsTest, WhoeverIsNotToldAnewInAnotherPlaceHasStayedBehind) {
  Begin();
  Enter();
  Say("!pet");
  ASSERT_TRUE(app_->Until([&] { return Pets().size() == 1; }));
  // A pet that the server knows nothing of: a copy of the real one with its id raised by 1000,
  // handed straight to the client's session. It is in the list at once, without a wait.
  net::PetSummoned lost{Pets().front()};
  lost.UniqueId += 1'000;
  app_->Session().Raise(lost);
  ASSERT_EQ(Pets().size(), 2u);
  const std::uint32_t ram = Pets().front().UniqueId;
  Say("!go 6437 1019");
  // The list has to be seen empty first; the ram then comes back because it is told again, while
  // the made-up pet is not.
  ASSERT_TRUE(app_->Until([&] { return Pets().empty(); }));
  ASSERT_TRUE(app_->Until([&] { return Pets().size() == 1; }));
  // Time for a wrong second entry to turn up before the count is taken again.
  Settle();
  EXPECT_EQ(Pets().size(), 1u);
  EXPECT_EQ(Pets().front().UniqueId, ram);
}

TEST_F(ServantsTest, ABagIsEmptiedAndMergedThroughLateAnswersRefusalsAndWantOfRoom) {
  Begin();
  Enter();
  Say("!hare");
  ASSERT_TRUE(app_->Until([&] { return FirstOf(PetKind::Gatherer) != nullptr; }));
  const std::uint32_t hare = FirstOf(PetKind::Gatherer)->UniqueId;
  using Way = hud::CosPageWindow::Tidying;
  Hud().CosPage->ShowPet(hare);
  Hud().CosPage->Open = true;
  Shoot("servants-hare");
  Hud().CosPage->SetPage(hud::CosPageWindow::Bag);
  // Three stacks of one kind, with gaps between them.
  app_->Session().Send(net::ItemMove{
      .Kind = net::MoveKind::BagToPet, .Source = net::FirstBagSlot, .Target = 4, .PetId = hare});
  // Two parts of 20 leave slot 4 for 9 and 17 and the rest stays, so the first stack must hold
  // more than 40.
  for (const std::uint8_t to : {9, 17})
    app_->Session().Send(net::ItemMove{
        .Kind = net::MoveKind::InPetBag, .Source = 4, .Target = to, .Count = 20, .PetId = hare});
  ASSERT_TRUE(app_->Until([&] { return Carried(hare).size() == 3; })) << "a part of a stack";

  // The answer to one move is held back, and the run has to wait for it. Three stacks become one
  // in two moves, which is the count the message gives.
  Say("!next ItemMove late 900");
  Hud().CosPage->Tidy(Way::Sort);
  EXPECT_TRUE(Says("The pet inventory is sorted (2 moves)."));
  EXPECT_EQ(Carried(hare).size(), 1u);
  Say("!next ItemMove refuse 6151");
  Hud().CosPage->Tidy(Way::Order);
  // The slot is 4 both while the move is pending and after its refusal, so the end of the run is
  // read from Tidies.
  EXPECT_TRUE(app_->Until([&] { return !Hud().CosPage->Tidies(); }));
  EXPECT_EQ(Carried(hare)[0].Slot, 4) << "a refusal ends it";
  // The refusal was for one move, so the same run now succeeds: one move, from slot 4 to slot 0.
  Hud().CosPage->Tidy(Way::Order);
  EXPECT_TRUE(Says("The pet inventory is in order (1 moves)."));
  EXPECT_EQ(Carried(hare)[0].Slot, 0);

  Say("!give 1805 99");
  // The own bag must be seen full before the run starts, or the stack would find room and the
  // count would not be 0.
  ASSERT_TRUE(app_->Until([&] { return !net::FirstFreeSlot(Own()); }));
  Hud().CosPage->Tidy(Way::Move);
  EXPECT_TRUE(Says("The inventory is full (0 moves)."));
  EXPECT_EQ(Carried(hare).size(), 1u);
  Shoot("servants-bag");
}

TEST_F(ServantsTest, AHareGathersInTheBackgroundAndSaysOnceThatItsBagIsFull) {
  Begin();
  Enter();
  Say("!hare");
  ASSERT_TRUE(app_->Until([&] { return FirstOf(PetKind::Gatherer) != nullptr; }));
  const std::uint32_t hare = FirstOf(PetKind::Gatherer)->UniqueId;
  // One more than the 28 the bag ends up with, so that the last one finds no room and brings the
  // message.
  for (int i = 0; i < 29; ++i) Say("!drop 1805");
  ASSERT_TRUE(Says("Your pet's bag is full."));
  EXPECT_EQ(Carried(hare).size(), 28u);
  // Other options may stay set; just the bit for picking up has to be cleared once the bag is
  // full.
  EXPECT_EQ(FirstOf(PetKind::Gatherer)->Options & net::PetRecord::PicksUp, 0u);
  // A repeated message would come in during this time, and the count below would then be more than
  // 1.
  Settle();
  EXPECT_EQ(CountLines("Your pet's bag is full."), 1);
  Shoot("servants-full-hare");
  Say("!lease 2");
  EXPECT_TRUE(Says("Your pet's time is over."));
  EXPECT_TRUE(app_->Until([&] { return Pets().empty(); }));
}

TEST_F(ServantsTest, TheStableSaysWhyItDoesntBuyACartAndPaysWhatItHasNamed) {
  crowd_ = 1;
  Begin();
  Enter();
  Say("!speed 400");
  const std::uint32_t joss = Find(2005);
  Registry().Taps.SelectEntity(joss);
  Registry().Taps.NpcClicked(joss, {});
  ASSERT_TRUE(app_->Until([&] { return Hud().Npc->Open; }));
  Shoot("servants-stable");
  EXPECT_TRUE(Hud().Npc->PressOptionAt(Hud().Npc->FindNpcLine("Buy and sell")));
  ASSERT_TRUE(app_->Until([&] { return Hud().Store->Open; }));

  auto& sale = app_->Get<features::PetSale>();
  sale.SellCos(0);
  EXPECT_TRUE(Says("You have no such pet."));
  Say("!pet 23249");
  // This pet takes him into the saddle without a net::Ride being sent, so the sale is refused for
  // riding first. Once he is off, the same pet is refused for what it is.
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount != 0; }));
  sale.SellCos(Pets()[0].UniqueId);
  EXPECT_TRUE(Says("Get off first."));
  app_->Session().Send(net::Ride{false, Pets()[0].UniqueId});
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount == 0; }));
  sale.SellCos(Pets()[0].UniqueId);
  EXPECT_TRUE(Says("This one is not for sale."));

  Say("!cart");
  ASSERT_TRUE(app_->Until([&] { return FirstOf(PetKind::Transport) != nullptr; }));
  const std::uint32_t cart = FirstOf(PetKind::Transport)->UniqueId;
  // The cart is loaded just to meet the refusal, then emptied again so that the offers below can
  // go through.
  ASSERT_TRUE(Shift(net::MoveKind::BagToPet, cart));
  sale.SellCos(cart);
  EXPECT_TRUE(Says("Empty its bag first."));
  ASSERT_TRUE(Shift(net::MoveKind::PetToBag, cart));

  // What was agreed to has to be true still.
  sale.SellCos(cart);
  // SellCos has only opened the box here; the sale itself waits for ConfirmAmount. Mounting in
  // between makes the offer untrue, and the confirmation has to notice it.
  ASSERT_TRUE(Hud().StoreBox->Open);
  Shoot("servants-sale");
  app_->Session().Send(net::Ride{true, cart});
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount == cart; }));
  Hud().StoreBox->ConfirmAmount();
  // The first such line is still in the log from the ridden pet above, so the new one makes two.
  EXPECT_TRUE(app_->Until([&] { return CountLines("Get off first.") == 2; }));
  app_->Session().Send(net::Ride{false, cart});
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount == 0; }));
  // Read right before the sale, so that the difference is exactly the 1600 paid for the cart.
  const std::uint64_t purse = Own().Gold;
  sale.SellCos(cart);
  Hud().StoreBox->ConfirmAmount();
  EXPECT_TRUE(app_->Until([&] { return Own().Gold == purse + 1'600; }));
  EXPECT_TRUE(Pets().empty());
}

TEST_F(ServantsTest, OthersSeeARiderOnHisHorseWhereverItGoes) {
  Begin();
  Enter();
  sample::Player ben;
  ASSERT_TRUE(ben.Enter(*server_, "ben", "Corvin"));
  const std::uint32_t id = ben.Session.OwnCharacter().UniqueId;
  const auto both = [&](const std::function<bool()>& come) {
    return app_->Until([&] {
      ben.Session.Pump();
      return come();
    });
  };
  // Looked up at every use, because his record goes and comes again when he changes place; it may
  // be null in between.
  const auto rider = [&] { return Registry().Entities.Find(id); };
  const auto sits = [&] {
    const world::EntityRecord* one = rider();
    // RideId 0 means that he has no horse. Otherwise the horse must be in the registry too, as the
    // two are separate records that need not arrive together.
    const world::EntityRecord* horse =
        one && one->Spawn.RideId != 0 ? Registry().Entities.Find(one->Spawn.RideId) : nullptr;
    return one && one->Body && horse && one->Body->AttachedTo &&
           glm::distance(one->Position, horse->Position) < 0.1f;
  };
  ben.Say("!ride");
  ASSERT_TRUE(both(sits));
  const engine::Vec3 from = rider()->Position;
  net::RideWalk gallop;
  gallop.RideId = rider()->Spawn.RideId;
  gallop.Way.Destination = ben.Session.OwnCharacter().Position;
  gallop.Way.Destination->X -= 140;
  ben.Session.Send(gallop);
  ASSERT_TRUE(both([&] { return rider() && glm::distance(rider()->Position, from) > 50; }));
  EXPECT_TRUE(sits());
  Shoot("servants-others-horse");
  // Away and back: both come anew, and he still sits there.
  ben.States.clear();
  ben.Say("!go 6421 840");
  // That he is gone from here doesn't yet mean that he is there. The states were cleared before
  // the order, so two new ones mark the arrival, and the next order waits for them.
  ASSERT_TRUE(both([&] { return !rider() && ben.States.size() == 2; })) << "he has arrived";
  ben.Say("!go 6430 1019");
  EXPECT_TRUE(both(sits));
  ben.Say("!ride");
  EXPECT_TRUE(
      both([&] { return rider() && rider()->Spawn.RideId == 0 && !rider()->Body->AttachedTo; }));
}

}  // namespace
}  // namespace tests
