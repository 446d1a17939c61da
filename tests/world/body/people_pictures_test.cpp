/*
 * Places bodies of the sample game in a scene and takes pictures of them. Show loads a body and
 * keeps it, Dress puts clothes and weapons on it, LookFrom moves the camera, and Take draws and
 * saves the picture. No frames are stepped: a test sets the moment of a clip itself and then has
 * the pose worked out with SampleNow. The checks cover models that don't load, items and clips
 * that are refused, skills without a hit and bodies with too many triangles.
 */
#include <tuple>

#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/texture.h"
#include "gamedata/tables/object_row.h"
#include "model_tester.h"

namespace world {
namespace {

using engine::Vec3;

// The sample game's bodies on a meadow. The pictures are there to be looked at; the checks catch
// what must not happen.
class PeoplePictures : public tests::ModelTester {
 protected:
  PeoplePictures() : ModelTester(1280, 720) {
    // These values are shared by the whole program. They are reset here and again in the
    // destructor, so no test sees what another has left.
    engine::globals = {};
    UseSampleGame();
    auto& scene = engine_.Objects();
    camera_ = &scene.Create("Camera").Add<engine::Camera>();
    camera_->FieldOfView = 30;
    camera_->Background = {0.62f, 0.75f, 0.86f, 1};
    meadow_ = engine::Material::Make("Unlit/Texture");
    meadow_->Set("_Color", engine::Color::Rgb(0x8C9A52));
    engine::Object& ground = scene.Create("Ground");
    // The square stands upright, one unit wide; it is made 400 wide and laid flat by a quarter
    // turn about x.
    ground.SetLocalScale(Vec3(400));
    ground.SetRotation(engine::Quat(Vec3(glm::radians(90.0f), 0, 0)));
    ground.Add<engine::Renderer>(engine::Mesh::Square(), *meadow_);
  }
  ~PeoplePictures() override { engine::globals = {}; }

  // The body belongs to bodies_, and the reference holds until that is cleared. Adding further
  // bodies doesn't move it, as the vector only holds pointers.
  BodyModel& Show(const std::string& path, Vec3 place, float yaw = 0) {
    auto body = BodyModel::LoadBody(models_, path, error_);
    EXPECT_NE(body, nullptr) << path << ": " << error_;
    body->Root().SetPosition(place);
    body->Root().SetRotation(engine::Quat(Vec3(0, glm::radians(yaw), 0)));
    return *bodies_.emplace_back(std::move(body));
  }
  void Dress(BodyModel& body, std::string_view set, std::string_view weapon, int kind,
             bool shield = false, int plus = 0) {
    // Ordered by slot number, so the index is also the slot in which the piece is worn.
    static constexpr std::string_view Slots[] = {"helm",  "chest", "shoulder",
                                                 "hands", "legs",  "feet"};
    const auto wear = [&](const std::string& model, int slot, int weaponKind, int better) {
      gamedata::ObjectRow item{.CodeName = model, .Model = model};
      item.Details = gamedata::ItemDetails{.WeaponKind = weaponKind};
      EXPECT_TRUE(body.WearItem(item, slot, better)) << model;
    };
    if (!set.empty())
      for (int slot = 0; slot < 6; ++slot) {
        std::string model = "item/" + std::string(set) + ".bsr";
        // Puts the name of the slot in place of the star: "heavy_*_08" becomes
        // "item/heavy_chest_08.bsr" for slot 1. A set without a star would throw here.
        model.replace(model.find('*'), 1, Slots[slot]);
        wear(model, slot, 0, 0);
      }
    if (shield) wear("item/weapon/shield.bsr", ShieldSlot, 0, 0);
    if (!weapon.empty())
      wear("item/weapon/" + std::string(weapon) + ".bsr", WeaponSlot, kind, plus);
  }
  void LookFrom(Vec3 from, Vec3 at) {
    camera_->Owner().SetPosition(from);
    camera_->Owner().LookAt(at);
  }
  void Take(const std::string& name) {
    camera_->Render();
    Photograph(name);
  }

  // Weapons apart.
  static std::size_t ShownTriangles(const engine::Object& under) {
    // Counts the joined and shown meshes of one body only, though the scene holds others. Weapons
    // are told by their having no bones. Three indices make a triangle.
    std::size_t corners = 0;
    for (const engine::Renderer* part : under.OwnScene().FindAll<engine::Renderer>())
      if (part->Enabled() && !part->Hidden && part->Owner().IsBelow(under) &&
          !part->ShownMesh()->Bones().empty())
        corners += part->ShownMesh()->Indices().size();
    return corners / 3;
  }
  static constexpr std::size_t MostTriangles = 550;

  engine::Camera* camera_;
  std::unique_ptr<engine::Material> meadow_;
  std::vector<std::unique_ptr<BodyModel>> bodies_;
};

TEST_F(PeoplePictures, StandWalkRunAndFight) {
  Show("res/char/man_01.bsr", {-27, 0, 0});
  Show("res/char/woman_01.bsr", {-18, 0, 0});
  Dress(Show("res/char/man_02.bsr", {-9, 0, 0}), "heavy_*_08", "sword", 2, true);
  Dress(Show("res/char/woman_02.bsr", {0, 0, 0}), "clothes_*_08", "spear", 4);
  Dress(Show("res/char/woman_04.bsr", {9, 0, 0}), "light_*_03", "bow", 6);
  Show("res/npc/smith.bsr", {18, 0, 0});
  Show("res/npc/weaver.bsr", {27, 0, 0});
  Show("res/mob/china/rider.bsr", {36, 0, 0});
  // Counted while everybody still stands there; the bodies are cleared before the next pictures.
  for (const auto& body : bodies_) EXPECT_LE(ShownTriangles(body->Root()), MostTriangles);
  LookFrom({4, 14, -68}, {4, 9, 0});
  Take("people-front");
  LookFrom({4, 70, 30}, {4, 4, 0});
  Take("people-above");

  // Ends the references from Show and empties the meadow for the next group.
  bodies_.clear();
  const std::tuple<const char*, int, float> lines[] = {
      {"sword", 2, 0.0f}, {"bow", 6, 20.0f}, {"spear", 4, 40.0f}};
  // Five bodies for each weapon, from -30 to 30 in x and turned sideways to the camera, each
  // weapon in a row of its own.
  for (const auto& [weapon, kind, z] : lines)
    for (int i = 0; i < 5; ++i) {
      BodyModel& body = Show(kind == 2 ? "res/char/man_01.bsr" : "res/char/woman_04.bsr",
                             {i * 15 - 30, 0, z}, 90);
      Dress(body, kind == 2 ? "heavy_*_08" : "light_*_03", weapon, kind);
    }
  LookFrom({0, 50, -100}, {0, 6, 12});
  const std::pair<ClipId, const char*> acts[] = {{ClipId::Walk, "walk"},
                                                 {ClipId::Run, "run"},
                                                 {ClipId::Attack, "attack"},
                                                 {ClipId::Death, "death"}};
  for (const auto& [clip, name] : acts) {
    for (std::size_t i = 0; i < bodies_.size(); ++i) {
      ASSERT_TRUE(bodies_[i]->PlayClip(clip));
      auto& playing = *bodies_[i]->Poser()->Clips.Current();
      // Within a row the bodies show the clip at 0, 1/5, 2/5, 3/5 and 4/5 of its length, so one
      // picture tells the whole movement.
      playing.Time = playing.Clip->Length() * static_cast<float>(i % 5) / 5;
      // Without a frame the new time wouldn't reach the bones by itself.
      bodies_[i]->Poser()->SampleNow();
    }
    Take(std::string("people-") + name);
  }
}

// A line for each skill: one movement from left to right.
TEST_F(PeoplePictures, Skills) {
  const struct {
    int Clip;
    const char* Weapon;
    int Kind;
  } lines[] = {{112, "sword", 2}, {113, "sword", 2}, {116, "sword", 2},
               {122, "spear", 4}, {123, "spear", 4}, {103, "", 0}};
  constexpr int Moments = 9;
  float z = 0;
  for (const auto& line : lines) {
    for (int i = 0; i < Moments; ++i) {
      BodyModel& body = Show("res/char/man_01.bsr", {i * 22 - 88, 0, z}, 90);
      Dress(body, "heavy_*_08", line.Weapon, line.Kind);
      const auto clip = static_cast<ClipId>(line.Clip);
      ASSERT_TRUE(body.PlayClip(clip));
      // A skill whose clip has no hit would never strike, so each needs at least one.
      EXPECT_GT(body.TimesOf(clip).HitCount, 0);
      // Divided by one less than the number of bodies, so the first shows the start and the ninth
      // the very end.
      body.SkipTo(body.TimesOf(clip).Length * static_cast<float>(i) / (Moments - 1));
      body.Poser()->SampleNow();
    }
    // Six lines, 32 apart, reach from 0 to 160; the camera looks at about their middle.
    z += 32;
  }
  LookFrom({0, 150, -180}, {0, 2, 74});
  Take("people-skills");
}

TEST_F(PeoplePictures, GlowTintAndFade) {
  // Four men dressed alike for comparison: the first plain, the second with a glaive at +12, the
  // third tinted and the fourth faded to 0.4.
  for (int i = 0; i < 4; ++i)
    Dress(Show("res/char/man_05.bsr", {i * 13 - 19, 0, 0}, 20), "heavy_*_03", "glaive", 5, false,
          i == 1 ? 12 : 0);
  bodies_[2]->SetTint({0.45f, 0.7f, 1, 1});
  bodies_[3]->SetSight(BodyModel::Sight::Look, 0.4f);
  LookFrom({0, 16, -60}, {0, 10, 0});
  Take("people-looks");
}

TEST_F(PeoplePictures, BeastsAndThings) {
  const char* beasts[] = {
      "mob/china/mangnyang", "mob/china/rabbit", "mob/china/crow", "mob/china/scarecrow",
      "cos/horse",           "cos/bird",         "cos/cart"};
  float x = -54;
  for (const char* name : beasts) {
    Show(std::string("res/") + name + ".bsr", {x, 0, 0}, 50);
    // The same beast again, farther back and seen from the side as it runs.
    BodyModel& running = Show(std::string("res/") + name + ".bsr", {x, 0, 34}, 90);
    ASSERT_TRUE(running.PlayClip(ClipId::Run));
    // A tenth of a second into the run, so the legs are seen in motion and not at the start of the
    // clip.
    running.Poser()->Clips.Current()->Time = 0.1;
    running.Poser()->SampleNow();
    x += 18;
  }
  LookFrom({0, 45, -140}, {0, 6, 12});
  Take("beasts");

  bodies_.clear();
  const char* things[] = {"structure/flag",  "structure/barricade", "structure/tower",
                          "structure/gate",  "structure/heart",     "structure/barrow_door",
                          "structure/ferry", "structure/chest",     "item/china/item/cj_store"};
  // Nine things, 32 apart, reach from -130 to 126, which puts them about the middle of the
  // picture.
  x = -130;
  for (const char* name : things) {
    Show(std::string("res/") + name + ".bsr", {x, 0, 0}, 20);
    x += 32;
  }
  LookFrom({0, 60, -330}, {0, 18, 0});
  Take("things");
}

}  // namespace
}  // namespace world
