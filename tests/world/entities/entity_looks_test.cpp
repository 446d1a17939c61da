/*
 * Changes what players wear, through messages for others and through the own character's state,
 * and checks whether the body is altered in place or exchanged. Clothes and weapons change on the
 * existing body, while another model brings a new one that still has the weapon. A change
 * completes some frames after it is applied, so the tests step the engine until a log line, a bone
 * or a path shows it.
 */
#include "world/entities/entity_looks.h"

#include <gmock/gmock.h>

#include "engine/log/log.h"
#include "game_tester.h"
#include "net/records/own_character.h"
#include "world/entities/own_look.h"

namespace world {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

using EntityLooksTest = tests::GameTester;

TEST_F(EntityLooksTest, PlayersChangeClothesWhereTheyStand) {
  ReadGame({"people", "clothes", "weapons"});
  tests::MadeGround ground;
  registry_.World = &ground;
  net::SpawnRecord spawn = tests::Somebody(1, net::EntityKind::Character);
  spawn.RefId = 1909;
  spawn.WornItems = {{4866, 0}, {4038, 7}};  // coat and sword
  registry_.SpawnOrQueue(spawn);
  ASSERT_TRUE(AllHaveBodies());
  EntityRecord& player = *registry_.Entities.Find(1);
  // Kept as a bare address for comparison: if it is still the same after a change, the body was
  // not rebuilt. It must not be used once the model changes below.
  const BodyModel* body = player.Body.get();
  EXPECT_NE(body->FindBone("ai_end"), nullptr) << "the sword's point";

  std::vector<std::string> lines;
  const auto hears = engine::ReceiveLog(engine::LogThread::Logging, [&](const auto& line) {
    // The space after the 1 keeps out ids that merely begin with 1, such as 10.
    if (line.Text.find("LOOKCHANGE 1 ") != std::string::npos) lines.push_back(line.Text);
  });
  // Lines are emptied first, so what comes back belongs to this message alone.
  const auto after = [&](const auto& message) {
    lines.clear();
    registry_.Looks.Apply(message);
    Plays([&] { return !lines.empty(); });
    return lines;
  };
  EXPECT_THAT(
      after(net::WornItemChanged{1, {4038, 7}, false}),
      ElementsAre(StartsWith("[Tornvale] LOOKCHANGE 1 in place [ITEM_CH_M_HEAVY_08_BA]: ")));
  EXPECT_EQ(player.Body.get(), body);
  EXPECT_EQ(body->FindBone("ai_end"), nullptr);
  net::EntityLookRecord look;
  look.UniqueId = 1;
  look.Items = {{{4902, 0}, {4110, 3}}};
  EXPECT_THAT(after(look), ElementsAre(StartsWith("[Tornvale] LOOKCHANGE 1 in place "
                                                  "[ITEM_CH_M_HEAVY_08_LA,ITEM_CH_")));
  EXPECT_EQ(player.Body.get(), body);

  look.Model = 1920;
  // With no item list the record says nothing about clothes, so those already worn carry over to
  // the new model.
  look.Items.reset();
  registry_.Looks.Apply(look);
  EXPECT_TRUE(Plays([&] { return player.Body->Path() == "res/char/woman_01.bsr"; }));
  EXPECT_NE(player.Body->FindBone("ai_end"), nullptr) << "she has kept the weapon";
}

TEST_F(EntityLooksTest, TheOwnBodyTakesWhatItsOwnerWearsNow) {
  ReadGame({"people", "clothes", "weapons"});
  struct Witness : EntityService {
    std::vector<const BodyModel*> Bodies;
    void BodyCame(Figure& figure) override { Bodies.push_back(figure.Body.get()); }
  };
  auto& witness = registry_.AddService<Witness>();
  net::OwnCharacterState state;
  state.UniqueId = 7;
  state.RefObjId = 1909;
  // The registry keeps a pointer to this local state, so later edits to it are seen without any
  // message.
  registry_.OwnState = &state;
  EntityRecord own(engine_.Time());
  // Taken while the inventory is still empty, so the figure starts without a weapon.
  own.Spawn = OwnLookOf(state);
  std::string error;
  own.Body = BodyModel::LoadBody(models_, "res/char/man_03.bsr", error, 7);
  ASSERT_TRUE(own.Body) << error;
  registry_.SetOwnFigure(own);
  net::InventoryItem sword;
  sword.RefId = 4038;
  sword.Slot = WeaponSlot;
  // This assignment is all that happens: the figure has to notice the sword by itself in a later
  // frame.
  state.Inventory = {sword};
  EXPECT_TRUE(Plays([&] { return own.Body->FindBone("ai_end") != nullptr; })) << "no sword";
  EXPECT_EQ(own.Spawn.WornItems.size(), 1u);

  net::EntityLookRecord skin;
  skin.UniqueId = 7;
  skin.Model = 1920;
  registry_.Looks.Apply(skin);
  EXPECT_TRUE(Plays([&] { return own.Body->Path() == "res/char/woman_01.bsr"; }));
  EXPECT_NE(own.Body->FindBone("ai_end"), nullptr) << "she has kept the weapon";
  ASSERT_EQ(witness.Bodies.size(), 2u);
  // Services have to be told of the exchanged body, or they would go on holding the one it
  // replaced.
  EXPECT_EQ(witness.Bodies.back(), own.Body.get());
}

TEST_F(EntityLooksTest, WhatIsPutOnTakesThePlaceOfWhatWasThere) {
  ReadGame({"people", "clothes", "weapons"});
  tests::MadeGround ground;
  registry_.World = &ground;
  net::SpawnRecord spawn = tests::Somebody(1, net::EntityKind::Character);
  spawn.RefId = 1909;
  spawn.WornItems = {{4866, 0}, {4038, 7}};
  registry_.SpawnOrQueue(spawn);
  registry_.Looks.Apply(net::WornItemChanged{1, {4110, 2}, true});  // a spear for the sword
  // Read without a frame in between: the list changes at once, whether or not a body has come. The
  // coat keeps its place and the spear fills the sword's.
  const auto& worn = registry_.Entities.Find(1)->Spawn.WornItems;
  ASSERT_EQ(worn.size(), 2u);
  EXPECT_EQ(worn[0].RefId, 4866u);
  EXPECT_EQ(worn[1].RefId, 4110u);
}

TEST_F(EntityLooksTest, ABowForASwordIsOneChange) {
  ReadGame({"people", "clothes", "weapons"});
  tests::MadeGround ground;
  registry_.World = &ground;
  net::SpawnRecord spawn = tests::Somebody(1, net::EntityKind::Character);
  spawn.RefId = 1909;
  spawn.WornItems = {{4038, 7}};
  registry_.SpawnOrQueue(spawn);
  ASSERT_TRUE(AllHaveBodies());
  int changes = 0;
  const auto hears = engine::ReceiveLog(engine::LogThread::Logging, [&](const auto& line) {
    changes += line.Text.find("LOOKCHANGE 1 ") != std::string::npos ? 1 : 0;
  });
  registry_.Looks.Apply(net::WornItemChanged{1, {4038, 7}, false});
  // Bare hands are not shown right away. Had the removal been carried out now, the bow would make
  // a second change.
  engine_.StepFrame();
  EXPECT_EQ(changes, 0) << "his hands are bare";
  registry_.Looks.Apply(net::WornItemChanged{1, {4182, 0}, true});
  // The short sleeps give loading real time to finish, and the limit of 5000 frames ends the wait
  // if no change ever comes.
  for (int frame = 0; frame < 5000 && changes == 0; ++frame) {
    engine_.StepFrame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // Twenty further frames would bring a late second change to light.
  for (int frame = 0; frame < 20; ++frame) engine_.StepFrame();
  EXPECT_EQ(changes, 1);
}

}  // namespace
}  // namespace world
