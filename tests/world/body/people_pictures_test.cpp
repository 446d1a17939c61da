#include <array>

#include "engine/core/clock.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/texture.h"
#include "gamedata/tables/object_row.h"
#include "model_tester.h"
#include "sample/files/models/people_models.h"

namespace world {
namespace {

using engine::Vec3;

// The sample game's bodies on a meadow. The pictures are there to be looked at; the checks catch
// what must not happen.
class PeoplePictures : public tests::ModelTester {
 protected:
  PeoplePictures() : ModelTester(1280, 720) {
    engine::globals = {};
    for (const auto make : {sample::PeopleModels, sample::ClothesModels, sample::WeaponModels})
      UseFiles(make());
    auto& scene = engine_.Objects();
    camera_ = &scene.Create("Camera").Add<engine::Camera>();
    camera_->FieldOfView = 30;
    camera_->Background = {0.62f, 0.75f, 0.86f, 1};
    meadow_ = engine::Material::Make("Unlit/Texture");
    meadow_->Set("_Color", engine::Color::Rgb(0x8C9A52));
    engine::Object& ground = scene.Create("Ground");
    ground.SetLocalScale(Vec3(400));
    ground.SetRotation(engine::Quat(Vec3(glm::radians(90.0f), 0, 0)));
    ground.Add<engine::Renderer>(engine::Mesh::Square(), *meadow_);
  }
  ~PeoplePictures() override { engine::globals = {}; }

  BodyModel& Show(const std::string& path, Vec3 place, float yaw = 0) {
    auto body = BodyModel::LoadBody(models_, path, error_);
    EXPECT_NE(body, nullptr) << path << ": " << error_;
    body->Root().SetPosition(place);
    body->Root().SetRotation(engine::Quat(Vec3(0, glm::radians(yaw), 0)));
    return *bodies_.emplace_back(std::move(body));
  }
  void Dress(BodyModel& body, std::string_view set, std::string_view weapon, int kind,
             bool shield = false, int plus = 0) {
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

  engine::Camera* camera_;
  std::unique_ptr<engine::Material> meadow_;
  std::vector<std::unique_ptr<BodyModel>> bodies_;
};

TEST_F(PeoplePictures, Dressed) {
  Show("res/char/man_01.bsr", {-27, 0, 0});
  Show("res/char/woman_01.bsr", {-18, 0, 0});
  Dress(Show("res/char/man_02.bsr", {-9, 0, 0}), "heavy_*_08", "sword", 2, true);
  Dress(Show("res/char/woman_02.bsr", {0, 0, 0}), "clothes_*_08", "spear", 4);
  Dress(Show("res/char/woman_04.bsr", {9, 0, 0}), "light_*_03", "bow", 6);
  Show("res/npc/smith.bsr", {18, 0, 0});
  Show("res/npc/weaver.bsr", {27, 0, 0});
  Show("res/mob/china/rider.bsr", {36, 0, 0});
  LookFrom({4, 14, -85}, {4, 9, 0});
  Take("people-front");
  LookFrom({4, 14, 85}, {4, 9, 0});
  Take("people-back");
  for (auto& body : bodies_)
    body->Root().SetRotation(engine::Quat(Vec3(0, glm::radians(90.0f), 0)));
  LookFrom({4, 14, -85}, {4, 9, 0});
  Take("people-side");
}

TEST_F(PeoplePictures, Acting) {
  struct Row {
    ClipId Clip;
    const char* Name;
  };
  engine_.Time().SetCaptureRate(20);
  const auto line = [&](std::string_view weapon, int kind, float z) {
    for (int i = 0; i < 8; ++i) {
      const bool woman = kind == 6 || kind == 4;
      BodyModel& body =
          Show(woman ? "res/char/woman_04.bsr" : "res/char/man_01.bsr", {i * 10.0f - 35, 0, z}, 90);
      Dress(body, woman ? "light_*_03" : "heavy_*_08", weapon, kind);
    }
  };
  line("sword", 2, 0);
  line("bow", 6, 18);
  line("spear", 4, 36);
  LookFrom({0, 42, -120}, {0, 8, 16});
  for (const Row& row : {Row{ClipId::Walk, "walk"}, Row{ClipId::Run, "run"},
                         Row{ClipId::Attack, "attack"}, Row{ClipId::Death, "death"}}) {
    for (std::size_t i = 0; i < bodies_.size(); ++i) {
      ASSERT_TRUE(bodies_[i]->PlayClipWithFade(row.Clip, 0));
      auto& playing = *bodies_[i]->Poser()->Clips.Current();
      playing.time = playing.clip->Length() * static_cast<float>(i % 8) / 8;
      bodies_[i]->Poser()->SampleNow();
    }
    Take(std::string("people-") + row.Name);
  }
}

}  // namespace
}  // namespace world
