#include <gmock/gmock.h>

#include "features/npc/npc_talk.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_sale.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/pets/cos_bar_panel.h"
#include "hud/panels/pets/pet_frame.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/store/store_window.h"
#include "net/records/bag_rules.h"
#include "net/records/item_moves.h"
#include "net/records/pet_orders.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

using rules::PetKind;

// All servants beside one another, in the whole client over the practice server.
class ServantsTest : public WorldRoad {
 protected:
  const std::vector<net::PetRecord>& Pets() { return app_->Get<features::PetList>().All(); }
  const net::PetRecord* FirstOf(PetKind kind) {
    return app_->Get<features::PetList>().FirstOf(kind);
  }
  int CountLines(std::string_view text) {
    const hud::LogPanel& lines = Hud().SystemLog->Lines();
    int count = 0;
    for (std::size_t i = 0; i < lines.Count(); ++i)
      count += lines.At(i).Text.find(text) != std::string::npos;
    return count;
  }
  bool Says(std::string_view text) {
    return app_->Until([&] { return CountLines(text) > 0; });
  }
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
  void Shoot(const char* name) {
    Frames(std::getenv("TORNVALE_PICTURES") ? 60 : 3);
    SavePicture(name, app_->Engine().Screen().Read());
  }
};

TEST_F(ServantsTest, AllOfThemAreChosenFoldedAndStayFolded) {
  Begin();
  Enter();
  for (const char* one : {"!pet", "!hare", "!cart", "!soldier"}) Say(one);
  auto& servants = app_->Get<features::OwnServants>();
  ASSERT_TRUE(app_->Until([&] { return servants.Ids().size() == 4; }));
  Say("!monster 1935 40 20");
  Registry().Taps.SelectEntity(Find(1935));
  Settle();
  ShowOnEveryScreen("servants");

  const std::uint32_t hare = FirstOf(PetKind::Gatherer)->UniqueId;
  PressControl(engine::GuiId("servant", hare).In("CosBar"));
  EXPECT_EQ(servants.Current(), hare);
  EXPECT_TRUE(servants.SelectNextPet());
  EXPECT_NE(servants.Current(), hare);
  PressControl(engine::GuiId("servant", hare).In("CosBar"));
  PressControl(engine::GuiId("fold").In("CosBar"));
  EXPECT_FALSE(Hud().CosBar->CommandsShown);
  Shoot("servants-folded");

  // Another character has others, or none; the first one's go home meanwhile.
  app_->Start();
  Frames(3);
  Enter("anna", "Aldis");
  EXPECT_FALSE(Hud().CosBar->CommandsShown);
  // The cart has waited.
  EXPECT_TRUE(app_->Until([&] { return Pets().size() == 1; }));
  EXPECT_TRUE(FirstOf(PetKind::Transport));
}

TEST_F(ServantsTest, AHareGathersInTheBackgroundAndSaysOnceThatItsBagIsFull) {
  Begin();
  Enter();
  Say("!hare");
  ASSERT_TRUE(app_->Until([&] { return FirstOf(PetKind::Gatherer) != nullptr; }));
  const net::BagId bag{net::BagKind::Pet, FirstOf(PetKind::Gatherer)->UniqueId};
  for (int i = 0; i < 29; ++i) Say("!drop 1805");
  ASSERT_TRUE(Says("Your pet's bag is full."));
  EXPECT_EQ(net::FindItems(Own(), bag)->size(), 28u);
  EXPECT_EQ(FirstOf(PetKind::Gatherer)->Options & net::PetRecord::PicksUp, 0u);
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
  EXPECT_TRUE(Hud().Npc->PressOptionAt(Hud().Npc->FindNpcLine("Buy and sell")));
  ASSERT_TRUE(app_->Until([&] { return Hud().Store->Open; }));

  auto& sale = app_->Get<features::PetSale>();
  sale.SellCos(0);
  EXPECT_TRUE(Says("You have no such pet."));
  Say("!pet 23249");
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
  const auto load = [&](net::MoveKind way) {
    const bool in = way == net::MoveKind::BagToPet;
    const std::uint8_t own = net::FirstBagSlot, there = 2;
    app_->Session().Send(net::ItemMove{
        .Kind = way, .Source = in ? own : there, .Target = in ? there : own, .PetId = cart});
    return app_->Until([&] {
      return net::FindItems(Own(), {net::BagKind::Pet, cart})->empty() != in;
    });
  };
  ASSERT_TRUE(load(net::MoveKind::BagToPet));
  sale.SellCos(cart);
  EXPECT_TRUE(Says("Empty its bag first."));
  ASSERT_TRUE(load(net::MoveKind::PetToBag));

  // What was agreed to has to be true still.
  sale.SellCos(cart);
  ASSERT_TRUE(Hud().StoreBox->Open);
  Shoot("servants-sale");
  app_->Session().Send(net::Ride{true, cart});
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount == cart; }));
  Hud().StoreBox->ConfirmAmount();
  EXPECT_TRUE(app_->Until([&] { return CountLines("Get off first.") == 2; }));
  app_->Session().Send(net::Ride{false, cart});
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount == 0; }));
  const std::uint64_t purse = Own().Gold;
  sale.SellCos(cart);
  Hud().StoreBox->ConfirmAmount();
  EXPECT_TRUE(app_->Until([&] { return Own().Gold == purse + 1'600; }));
  EXPECT_TRUE(Pets().empty());
}

}  // namespace
}  // namespace tests
