/*
 * Checks what a BodyModel shows and does: loading, moving parts, clothes, clips, riding and
 * fading. The models are built from shapes or taken from the sample game, written to a folder and
 * loaded through models_. Most checks then look at the renderers and bones in the scene, so they
 * see what a player would. Time passes through StepFrame, and a capture rate gives the frames a
 * fixed length, so tests count frames instead of waiting.
 */
#include "world/body/body_model.h"

#include <set>

#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "model_tester.h"
#include "sample/files/models/model_files.h"
#include "world/body/shared_motions.h"

namespace world {
namespace {

using sample::GameFiles;
using sample::Shape;

// A box two units wide that stands on the origin. The bounds and the cut mesh in the tests below
// rely on its size and on the mesh being the first of the returned files.
GameFiles Crate() {
  Shape crate("crate");
  crate.Box({"wood"}, {-1, 0, -1}, {1, 2, 1});
  return sample::ModelFiles("scenery/crate", {}, {crate});
}

class BodyModelTest : public tests::ModelTester {
 protected:
  // The old text is cleared first, so that the message of an earlier failure can't pass for this
  // one.
  std::string FaultOf(std::string_view path) {
    error_.clear();
    EXPECT_EQ(BodyModel::LoadBody(models_, path, error_), nullptr);
    return error_;
  }
};

TEST_F(BodyModelTest, AStillModelStandsInTheSceneUntilItsOwnerLetsGo) {
  UseFiles(Crate());
  const std::size_t before = engine_.Objects().LiveObjects();
  // Capitals and both kinds of slash are mixed here: the file was written as scenery/crate, and
  // the lookup has to find it all the same.
  auto crate = BodyModel::LoadBody(models_, "res/Scenery\\crate.bsr", error_);
  ASSERT_NE(crate, nullptr) << error_;
  // Without a skeleton there is nothing to pose, so clips are refused rather than played to no
  // effect.
  EXPECT_EQ(crate->Poser(), nullptr);
  EXPECT_FALSE(crate->PlayClip(ClipId::Walk));
  crate->Root().SetPosition({10, 0, 0});
  const auto* renderer = crate->Root().FindInChildren<engine::Renderer>();
  // The box reaches from -1 to 1 in x; moved by 10 that makes 9 to 11.
  EXPECT_EQ(renderer->WorldBounds().Least, engine::Vec3(9, 0, -1));
  EXPECT_EQ(renderer->WorldBounds().Greatest, engine::Vec3(11, 2, 1));
  crate.reset();
  // The objects have to be gone after the next frame, not necessarily at the reset itself.
  engine_.StepFrame();
  EXPECT_EQ(engine_.Objects().LiveObjects(), before);
}

TEST_F(BodyModelTest, SaysWhatIsWrongWithAModel) {
  // Asked before any files are in use, so there is no archive to look in.
  EXPECT_EQ(FaultOf("res/scenery/crate.bsr"), "Data.pk2 not loaded");
  GameFiles files = Crate();
  // Cut short, the mesh can't be read, and the model is refused for having no parts left.
  files.front().Bytes.resize(60);  // the mesh
  files.push_back(sample::DataFile("res/empty.cpd", gamedata::CompoundFile()));
  // A file that exists but holds no bytes; its message differs from that of a missing one.
  files.push_back({"res/broken.bsr", {}, sample::Place::Data});
  UseFiles(files);
  EXPECT_EQ(FaultOf("res/scenery/crate.bsr"), "No mesh parts");
  EXPECT_EQ(FaultOf("res/nothing.bsr"), "Missing res/nothing.bsr");
  EXPECT_EQ(FaultOf("res/broken.bsr"), "Not a BSR: it ends too early");
  EXPECT_EQ(FaultOf("res/empty.cpd"), "CPD without resources");
}

TEST_F(BodyModelTest, PartsMoveByTheirOwnCurves) {
  using Curve = gamedata::ModelFile::Curve;
  // The sail lies along x, 10 long, and the mill reaches from -9 up to 0. After a quarter turn
  // about z the sail points upwards, so its top is at 10.
  Shape sail("sail"), mill("mill");
  sail.Box({"wood"}, {0, -1, 0}, {10, 1, 1});
  mill.Box({"wood"}, {-1, -9, 1}, {1, 0, 3});
  // A full turn in four seconds.
  const Curve turning{"sail", Curve::Way::TurnZ, {{0, 0}, {4, 6.2831853f}}};
  UseFiles(sample::ModelFiles("scenery/mill", {.Curves = {turning}}, {sail, mill}));
  const auto body = BodyModel::LoadBody(models_, "res/scenery/mill.bsr", error_);
  ASSERT_NE(body, nullptr) << error_;
  engine_.Time().SetCaptureRate(10);
  // Eleven frames of a tenth of a second are 1.1 seconds, or 1.0 if the first one takes no time.
  // That is a turn of 99 or 90 degrees, with the sail's top at 10.03 or 10, both within the
  // tolerance.
  for (int frame = 0; frame < 11; ++frame) engine_.StepFrame();
  for (const engine::Renderer* part : engine_.Objects().FindAll<engine::Renderer>()) {
    const engine::Bounds box = part->WorldBounds();
    // Only the part named in the curve turns; the mill keeps its top at 0.
    const float top = part->ShownMesh()->Name() == "sail" ? 10.0f : 0.0f;
    EXPECT_NEAR(box.Greatest.y, top, 0.2);
  }
}

TEST_F(BodyModelTest, TheOutermostBodyIsFoundThroughSixtyFourLinks) {
  std::vector<std::unique_ptr<BodyModel>> chain;
  // Seventy bodies make 69 links, a few more than are followed.
  for (int i = 0; i < 70; ++i) chain.push_back(BodyModel::NewEmptyBody(models_, "link"));
  EXPECT_EQ(BodyModel::OutermostBody(chain[0].get()), chain[0].get());
  for (std::size_t i = 0; i + 1 < chain.size(); ++i) chain[i]->AttachedTo = *chain[i + 1];
  // The walk stops after 64 links although the chain goes on, so links that form a ring couldn't
  // hold it for ever. From body 60 only nine links remain, and the true end is found.
  EXPECT_EQ(BodyModel::OutermostBody(chain[0].get()), chain[64].get());
  EXPECT_EQ(BodyModel::OutermostBody(chain[60].get()), chain[69].get());
}

TEST_F(BodyModelTest, BetterItemsStayVisibleWithoutTheirGlow) {
  // An archive without files, so there is no glow to be found; the answer has to be a plain false.
  UseFiles({});
  EXPECT_FALSE(models_.OptionGlow(9));
}

// A man of the sample game with what he can wear.
class DressedBodyTest : public BodyModelTest {
 protected:
  DressedBodyTest() {
    UseSampleGame();
    man_ = BodyModel::LoadBody(models_, "res/char/man_01.bsr", error_);
  }
  // The path also serves as the code name, so items differ just when their models do. Kind 0
  // stands for things that aren't weapons.
  static gamedata::ObjectRow Item(std::string_view model, int weaponKind = 0) {
    gamedata::ObjectRow item{.CodeName = model, .Model = model};
    item.Details = gamedata::ItemDetails{.WeaponKind = weaponKind};
    return item;
  }
  // Names of the meshes that show, also of those that are joined into one.
  std::multiset<std::string> Shown() {
    // Joined meshes carry their names with a '+' between them: "face+hands" counts as two. A
    // multiset keeps equal names apart, as the cloak has two meshes called the same.
    std::multiset<std::string> names;
    for (const engine::Renderer* part : engine_.Objects().FindAll<engine::Renderer>())
      if (part->Enabled() && !part->Hidden)
        for (const std::string_view name : engine::Split(part->ShownMesh()->Name(), '+'))
          names.emplace(name);
    return names;
  }

  // A member of the derived fixture, so it is destroyed before the engine and the store of the
  // base class, in which it lives.
  std::unique_ptr<BodyModel> man_;
};

TEST_F(DressedBodyTest, AnimationsAreReadOnceForAllWhoMoveAlike) {
  SharedMotions motions(models_.Data()->Data);
  const gamedata::ModelFile& file = man_->Shape()->File();
  const auto skeleton = motions.SkeletonOf(file.Skeleton);
  // The second request has to return the same object, not an equal one.
  EXPECT_EQ(motions.SkeletonOf(file.Skeleton), skeleton);
  const auto& rows = man_->Shape()->ClipRows();
  auto animation = motions.AnimationOf(rows[0].Animation, skeleton);
  EXPECT_EQ(motions.AnimationOf(rows[0].Animation, skeleton), animation);
  // Once the test lets go of its own pointer the animation must be gone, so SharedMotions may only
  // watch it and not own it.
  const std::weak_ptr left = animation;
  animation.reset();
  EXPECT_TRUE(left.expired()) << "nobody has it any more";
  // A missing skeleton throws here, whereas LoadBody answers with null and a text.
  EXPECT_THROW(motions.SkeletonOf("none.bsk"), std::runtime_error);

  const auto clips = motions.ClipsOf(rows, skeleton);
  EXPECT_EQ(motions.ClipsOf(rows, skeleton), clips);
  auto others = rows;
  // One changed speed is enough for a different set of clips; if rows were compared by their
  // animations alone, two kinds of bodies would share a wrong speed.
  others.back().Speed *= 2;
  EXPECT_NE(motions.ClipsOf(others, skeleton), clips);
}

TEST_F(DressedBodyTest, ClothesCoverWhatLiesBelow) {
  using Names = std::multiset<std::string>;
  const Names bare = {"chest", "face", "feet", "hands", "head", "legs"};
  EXPECT_EQ(Shown(), bare);
  const auto helm = Item("item/heavy_helm_01.bsr"), coat = Item("item/heavy_chest_01.bsr"),
             sword = Item("item/weapon/sword.bsr", 2), cloak = Item("item/suit_thief.bsr");
  // The helm takes the place of the bare head, so the number of meshes stays the same.
  EXPECT_TRUE(man_->WearItem(helm, 0));
  EXPECT_EQ(Shown(), Names({"chest", "face", "feet", "hands", "helm", "legs"}));
  EXPECT_TRUE(man_->WearItem(cloak, 8));  // its hood covers the helm
  EXPECT_EQ(Shown(), Names({"chest", "cloak", "cloak", "face", "feet", "hands", "legs"}))
      << "a hood, and what swings";
  // An item without a model can't be worn.
  EXPECT_FALSE(man_->WearItem(Item(""), 9));

  // The list is the whole look and not an addition to it: the cloak isn't in it and goes, which
  // brings the helm back to sight.
  const WornItem next[] = {{&helm, 0}, {&coat, 1}, {&sword, WeaponSlot, 3}};
  LookChange change;
  EXPECT_TRUE(man_->ApplyLookInPlace(next, change));
  EXPECT_EQ(Shown(), Names({"chest", "face", "feet", "hands", "helm", "legs", "sword"}));
  // The cloak goes off, the coat and the sword come on. The helm is in both looks and counts for
  // neither.
  EXPECT_EQ(change.RowsOff, 1);
  EXPECT_EQ(change.RowsOn, 2);
  // The hand was empty before and now holds a weapon of kind 2.
  EXPECT_TRUE(change.StanceSwapped);
  EXPECT_NE(man_->FindBone("ai_end"), nullptr);  // of the sword

  const auto another = Item("char/man_02.bsr");
  const WornItem body[] = {{&another, 1}};
  // Another body can't be put on in place. The call says no and leaves the look as it was, so the
  // sword still shows.
  EXPECT_FALSE(man_->ApplyLookInPlace(body, change));
  EXPECT_TRUE(Shown().contains("sword"));
  // An empty list takes everything off, together with the bones that the sword had brought.
  EXPECT_TRUE(man_->ApplyLookInPlace({}, change));
  EXPECT_EQ(Shown(), bare);
  EXPECT_EQ(man_->FindBone("ai_end"), nullptr);
}

TEST_F(DressedBodyTest, WhatIsWornTogetherIsDrawnAsOneAndMovesAsBefore) {
  // The bounds of all enabled parts together, so one garment that fails to follow the body would
  // show in the result.
  const auto box = [this] {
    engine::Bounds all;
    for (const engine::Renderer* part : engine_.Objects().FindAll<engine::Renderer>())
      if (part->Enabled()) all.Add(part->WorldBounds());
    return all;
  };
  const auto count = [this] {
    return std::ranges::count_if(engine_.Objects().FindAll<engine::Renderer>(),
                                 [](const engine::Renderer* part) { return part->Enabled(); });
  };
  const auto pads = Item("item/heavy_shoulder_01.bsr"), coat = Item("item/heavy_chest_01.bsr");
  // The six parts of the bare body are joined into a single renderer.
  EXPECT_EQ(count(), 1) << "of six bare parts";
  EXPECT_TRUE(man_->WearItem(coat, 1));
  EXPECT_TRUE(man_->WearItem(pads, 2));
  // Two garments add one renderer, not two.
  EXPECT_EQ(count(), 2);
  const engine::Bounds stands = box();
  // Without a fade the lying pose counts fully at once; after the jump to the end of the clip one
  // frame puts it onto the meshes.
  ASSERT_TRUE(man_->PlayClipWithFade(ClipId::Death, 0));
  man_->SkipToEnd();
  engine_.StepFrame();
  EXPECT_LT(box().Greatest.y, stands.Greatest.y / 2) << "they lie with him";
  man_->TakeOff(2);  // now the coat draws itself again, as he lies
  // No frame has passed since the pads came off, so the coat has to take over the lying pose at
  // once. Drawn as it stands, it would reach above half the height.
  EXPECT_LT(box().Greatest.y, stands.Greatest.y / 2);
}

TEST_F(DressedBodyTest, OfRowsThatHideTheSameClothesOnlyTheFirstIsDrawn) {
  using Names = std::multiset<std::string>;
  const auto coat = Item("item/heavy_chest_01.bsr"), robe = Item("item/avatar_2.bsr");
  man_->WearItem(coat, 1);
  man_->WearItem(robe, 100);
  // Bit n hides slot n: the coat is worn in slot 1 and the pads in slot 2.
  constexpr std::uint16_t Coat = 1 << 1, Pads = 1 << 2;
  const gamedata::VisualChangeRow rows[] = {
      {.Code = "suit", .Priority = 3, .HiddenSlots = Coat, .Model = "item/suit_thief.bsr"},
      {.Code = "wings", .Priority = 1, .Model = "item/avatar_3.bsr"},
      {.Code = robe.CodeName, .Priority = 5, .HiddenSlots = Coat | Pads, .Model = robe.Model}};
  // The first and the last row both hide slot 1. Of these two only the robe shows, as "coat"; the
  // suit's two "cloak" meshes don't. The wings hide nothing and show beside it. The last row has
  // the code name of the robe already worn, and still "coat" appears just once.
  for (const auto& row : rows) man_->ApplyVisualRow(row, false);
  EXPECT_EQ(Shown(), Names({"coat", "face", "feet", "hands", "head", "legs", "wings"}));
  man_->ApplyVisualRow(rows[1], true);
  man_->TakeOff(100);
  // Without the robe a chest shows again, while the wings don't depend on it and stay.
  EXPECT_EQ(Shown(), Names({"chest", "face", "feet", "hands", "head", "legs", "wings"}));
}

TEST_F(DressedBodyTest, ActsByItsWeaponAndTellsWhen) {
  engine_.Time().SetCaptureRate(20);
  std::string heard;
  // Writes down the events in the order in which they come: "hit " for a hit, otherwise the
  // event's own value.
  man_->OnClipEvent = [&](const gamedata::ModelFile::Event& event) {
    heard += event.What == gamedata::ModelFile::Event::Kind::Hit ? "hit " : event.Value + " ";
  };
  // Kind 6 makes the body choose the attack with a bow.
  man_->WearItem(Item("item/weapon/bow.bsr", 6), WeaponSlot);
  ASSERT_TRUE(man_->PlayClipWithFade(ClipId::Attack, 0.2f));
  EXPECT_EQ(man_->CurrentClipName(), "people_attack_bow 1.00 x1.00");
  EXPECT_NEAR(man_->TimesOf(ClipId::Attack).Hits[0], 0.594, 1e-3);
  // Twenty frames of 0.05 seconds make one second, enough to pass the hit at 0.594 and to reach
  // the end of the clip.
  for (int frame = 0; frame < 20; ++frame) engine_.StepFrame();
  EXPECT_EQ(heard, "snd_swing1 hit ");
  EXPECT_FALSE(man_->IsPlaying(ClipId::Attack));
  man_->TakeOff(WeaponSlot);
  EXPECT_TRUE(man_->PlayClip(ClipId::Walk));
  EXPECT_TRUE(man_->CurrentClipName().ends_with("people_walk 0.00 x1.00"));
  EXPECT_FALSE(man_->PlayClip(static_cast<ClipId>(999)));
  // For a clip that isn't there the length of the second one, StandUp, is given.
  EXPECT_EQ(man_->ClipLength(static_cast<ClipId>(999), ClipId::StandUp), 0.9f);
}

// Those who mount or get off are put elsewhere in the same frame.
TEST_F(DressedBodyTest, SitsInASaddleAtOnceAndStandsAtOnce) {
  // Lets the standing pose settle before its height is measured.
  for (int frame = 0; frame < 3; ++frame) engine_.StepFrame();
  const engine::Object& hips = *man_->FindBone("Bip01");
  const float standing = hips.Position().y;
  man_->SetRiding(true);
  // Read without a frame in between; a pose that came one frame late would show the rider standing
  // in the saddle.
  EXPECT_LT(hips.Position().y, standing / 2);
  engine_.StepFrame();
  man_->SetRiding(false);
  // A little room is left, as the standing clip needn't be at the same moment as before.
  EXPECT_NEAR(hips.Position().y, standing, 0.5);
}

TEST_F(DressedBodyTest, FadesEvenlyWithAllItWears) {
  engine_.Time().SetCaptureRate(10);
  man_->WearItem(Item("item/weapon/sword.bsr", 2), WeaponSlot, 5);
  engine_.StepFrame();
  // The bone belongs to the sword, so the renderer below its parent is the sword's and not the
  // man's.
  const auto& sword = *man_->FindBone("ai_end")->Parent()->FindInChildren<engine::Renderer>();
  EXPECT_EQ(sword.Materials().size(), 2u);  // with its glow
  using enum BodyModel::Sight;
  man_->FadeSight(Presence, 0);
  for (int frame = 0; frame < 2; ++frame) engine_.StepFrame();
  // Two frames of a tenth of a second: the alpha has fallen by 0.2 times FadeSpeed, on the sword
  // as on its wearer.
  EXPECT_NEAR(sword.Values.Float("_ExAlpha"), 1 - 0.2f * BodyModel::FadeSpeed, 1e-4);
  for (int frame = 0; frame < 9; ++frame) engine_.StepFrame();
  EXPECT_EQ(man_->Alpha(), 0);
  man_->SetTint({1, 0, 0, 1});
  // Ends the fade and sets the value at once, so the tint can be read without a further frame.
  man_->SetSight(Presence, 1);
  EXPECT_EQ(sword.Values.Tint(), engine::Vec4(1, 0, 0, 1));

  man_->SetSight(Look, 0.5f);  // each cause takes its part, whichever comes first
  man_->SetSight(Camera, 0.5f);
  // The causes are multiplied: 0.5 * 0.5.
  EXPECT_EQ(man_->Alpha(), 0.25f);
  man_->SetSight(Option, 0);
  man_->SetSight(Camera, 1);
  // A single cause at 0 hides the body whatever the others say.
  EXPECT_FALSE(man_->IsShown());
  man_->SetSight(Option, 1);
  // Option and Camera are back at 1, so what remains is the 0.5 of Look, which hasn't been set
  // since.
  EXPECT_EQ(sword.Values.Float("_ExAlpha"), 0.5f);
}

}  // namespace
}  // namespace world
