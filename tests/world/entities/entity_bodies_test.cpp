/*
 * Checks which model a spawned entity gets, what happens when the model is damaged, and that
 * leaving entities release their objects. The fixture supplies small box models as game files, so
 * a path, scale or plate height can be traced to one of them. Entities are spawned under their
 * reference id and their bodies are waited for before anything is read.
 */
#include "world/entities/entity_bodies.h"

#include <gmock/gmock.h>

#include "engine/log/log.h"
#include "game_tester.h"
#include "sample/files/models/model_files.h"

namespace world {
namespace {

using testing::ElementsAre;
using tests::Somebody;

sample::GameFiles Box(const std::string& name, float height) {
  sample::Shape box("box");
  box.Box({"wood"}, {-1, 0, -1}, {1, height, 1});
  return sample::ModelFiles(name, {}, {box});
}

class EntityBodiesTest : public tests::GameTester {
 protected:
  EntityBodiesTest() {
    sample::GameFiles files = Box("mob/china/mangnyang", 9);
    for (const auto& more : {Box("npc/weaver_feast", 12), Box("item/etc/drop_ch_money_ing", 1)})
      files.insert(files.end(), more.begin(), more.end());
    // Twenty blank bytes have no valid tag, so the file is found but its loading fails.
    files.push_back({"res/mob/china/scarecrow.bsr", engine::Bytes(20), sample::Place::Data});
    ReadGame({}, files);
    registry_.World = &ground_;
  }
  EntityRecord& Show(std::uint32_t refId, net::EntityKind kind) {
    net::SpawnRecord spawn = Somebody(refId, kind);
    // The reference id serves as the unique id too, so showing the same one twice would replace
    // the first.
    spawn.RefId = refId;
    registry_.SpawnOrQueue(spawn);
    EXPECT_TRUE(AllHaveBodies());
    return *registry_.Entities.Find(refId);
  }
  tests::MadeGround ground_;
};

TEST_F(EntityBodiesTest, EveryoneGetsTheModelOfItsKind) {
  const EntityRecord& ram = Show(1933, net::EntityKind::Monster);
  EXPECT_EQ(ram.Body->Path(), "res/mob/china/mangnyang.bsr");
  // The box is 9 high, so 13 can't have been measured from the model.
  EXPECT_EQ(ram.PlateHeight, 13);                                // of its row
  const EntityRecord& wheel = Show(9251, net::EntityKind::Npc);  // there's a feast
  EXPECT_EQ(wheel.Body->Path(), "res/npc/weaver_feast.bsr");
  EXPECT_FLOAT_EQ(wheel.Body->Root().LocalScale().y, 1.2f);
  // Forward has become almost entirely negative x, which is about a quarter turn.
  EXPECT_LT((wheel.Body->Root().Rotation() * engine::Vec3(0, 0, -1)).x, -0.9f);  // and it's turned
  const EntityRecord& gold = Show(61441, net::EntityKind::Item);
  EXPECT_EQ(gold.Body->Path(), "res/item/etc/drop_ch_money_ing.bsr");
  EXPECT_EQ(gold.PlateHeight, 3);  // never lower
}

TEST_F(EntityBodiesTest, ADamagedModelGivesWayToTheStandIn) {
  std::vector<std::string> lines;
  // The listener is held in a variable so that it still receives lines while the body loads.
  const auto hears = engine::ReceiveLog(engine::LogThread::Logging,
                                        [&](const auto& line) { lines.push_back(line.Text); });
  EXPECT_EQ(Show(1947, net::EntityKind::Monster).Body->Path(), "res/mob/china/mangnyang.bsr");
  EXPECT_THAT(lines, ElementsAre("[Tornvale] Body MOB_CH_SCARECROW model "
                                 "res/mob/china/scarecrow.bsr failed: Not a BSR: its tag is "
                                 "another; using the mangnyang stand-in"));
}

TEST_F(EntityBodiesTest, NothingRemainsOfThoseWhoLeave) {
  Show(1933, net::EntityKind::Monster);
  registry_.DespawnEntity(1933, true);
  EXPECT_EQ(registry_.Bodies.Fading(), 1u);  // still to be seen
  for (int frame = 0; frame < 40; ++frame) engine_.StepFrame();
  EXPECT_EQ(registry_.Bodies.Fading(), 0u);
  // Counted after the first body has come and faded, so that whatever stays loaded for later use
  // is in the baseline.
  const std::size_t before = engine_.Objects().LiveObjects();
  for (std::uint32_t id = 1; id <= 10'000; ++id) {
    net::SpawnRecord spawn = Somebody(id);
    spawn.RefId = 1933;
    registry_.SpawnOrQueue(spawn);
    registry_.DespawnEntity(id, true);
    // A frame comes once in a hundred rounds, so many entities come and go between two frames,
    // before a body could be put on them.
    if (id % 100 == 0) engine_.StepFrame();
  }
  for (int frame = 0; frame < 40; ++frame) engine_.StepFrame();
  EXPECT_EQ(engine_.Objects().LiveObjects(), before);
}

}  // namespace
}  // namespace world
