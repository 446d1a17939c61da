#include <algorithm>
#include <fstream>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/renderer.h"
#include "engine/platform/files.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_tuning.h"
#include "sample/files/game_files.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"
#include "world/body/body_model.h"

namespace render {
namespace {

using engine::Vec3;

// Every effect of the sample game at several ages, each around somebody. The pictures are there to
// be looked at; the checks catch what must not happen.
class EffectPictures : public tests::ScreenTest {
 protected:
  static constexpr int Width = 240, Height = 300;
  static constexpr int Ages[] = {2, 5, 9, 15, 24, 36};  // ticks

  EffectPictures() : ScreenTest(Width, Height) {
    engine::globals = {};
    constexpr std::string_view Subjects[] = {"people", "effect pictures", "effects"};
    auto snapshot = std::make_shared<gamedata::GameSnapshot>();
    for (const sample::GameFile& file : sample::MakeGameFiles(Subjects)) {
      const auto path = folder_ / (file.In == sample::Place::Particles ? "p" : "d") / file.Path;
      engine::MakeFolders(path.parent_path());
      std::ofstream(path) << engine::AsText(file.Bytes);
      if (file.Path.ends_with(".efp")) names_.push_back(file.Path);
    }
    snapshot->Data = std::make_shared<gamedata::FolderArchive>(folder_ / "d");
    snapshot->Particles = std::make_shared<gamedata::FolderArchive>(folder_ / "p");
    textures_.Use(snapshot);
    models_.Use(snapshot);
    store_.Use(snapshot);
    engine_.Time().SetCaptureRate(EffectTicksPerSecond);

    ground_ = engine::Material::Make("Unlit/Texture");
    ground_->Set("_Color", engine::Color::Rgb(0x3A4430));
    engine::Object& meadow = engine_.Objects().Create("Meadow");
    meadow.SetLocalScale(Vec3(4000));
    meadow.SetRotation(engine::Quat(Vec3(glm::radians(90.0f), 0, 0)));
    meadow.Add<engine::Renderer>(engine::Mesh::Square(), *ground_);
  }
  ~EffectPictures() override { engine::globals = {}; }

  // A row of the sheet: the ages side by side. The most light that it adds, from 0 to 1.
  double Take(const std::string& effect, int row, engine::Picture& sheet) {
    std::string error;
    const auto body = world::BodyModel::LoadBody(models_, "res/char/man_02.bsr", error);
    EXPECT_NE(body, nullptr) << error;
    engine::Object& eye = engine_.Objects().Create("Eye");
    auto& camera = eye.Add<engine::Camera>();
    camera.FieldOfView = 34;
    camera.Background = {0.16f, 0.2f, 0.3f, 1};
    eye.SetPosition({22, 34, -78});
    eye.LookAt({0, 13, 0});
    camera.Render();
    const double dark = LightIn(screen_.Read());
    const Vec3 chest(0, 12, -4);
    EffectPlayer* player = EffectPlayer::PlayEffect(store_, effect, body->Root(), 1,
                                                    effect.starts_with("hit") ? chest : Vec3(0));
    if (!player) return 0;

    double light = 0;
    int column = 0;
    for (const int age : Ages) {
      while (player->TicksDone() < age) engine_.StepFrame();
      camera.Render();
      const engine::Picture one = screen_.Read();
      light = std::max(light, LightIn(one) - dark);
      for (int y = 0; y < Height; ++y)
        std::copy_n(one.At(0, y), Width * 4, sheet.At(Width * column, Height * row + y));
      ++column;
    }
    eye.Destroy();
    return light;
  }
  static double LightIn(const engine::Picture& picture) {
    double sum = 0;
    for (std::size_t i = 0; i < picture.rgba.size(); ++i)
      if (i % 4 != 3) sum += picture.rgba[i];
    return sum / (255.0 * 3 / 4 * static_cast<double>(picture.rgba.size()));
  }

  tests::TemporaryFolder folder_;
  engine::Engine engine_{{.screen = engine::ScreenKind::None}};
  gamedata::GameTextures textures_;
  world::ModelStore models_{engine_.Objects(), textures_};
  EffectStore store_{textures_};
  std::vector<std::string> names_;
  std::unique_ptr<engine::Material> ground_;
};

TEST_F(EffectPictures, EveryEffectShows) {
  engine::Picture sheet{.width = Width * static_cast<int>(std::size(Ages)),
                        .height = Height * static_cast<int>(names_.size())};
  sheet.rgba.resize(static_cast<std::size_t>(sheet.width) * sheet.height * 4);
  int row = 0;
  for (const std::string& name : names_) {
    const double light = Take(name, row++, sheet);
    EXPECT_GT(light, 0.0005) << name;
    EXPECT_LT(light, 0.5) << name;
  }
  tests::SavePicture("effects", sheet);
}

}  // namespace
}  // namespace render
