/*
 * Gives a test a scene and stores for models and textures, fed from game files that it writes to a
 * temporary folder. Written makes a snapshot that reads from that folder, and Use hands the
 * snapshot to both stores. The engine and the textures are declared before the models, which are
 * built on them and so are destroyed first.
 */
#pragma once

#include <fstream>
#include <memory>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/platform/files.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "sample/files/game_files.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"
#include "world/body/body_model.h"

namespace tests {

// A scene with the models of a few game files, and a screen to see them on.
class ModelTester : public ScreenTest {
 protected:
  explicit ModelTester(int width = 64, int height = 64) : ScreenTest(width, height) {}

  // Both stores have to get the same snapshot, as the models take their pictures from textures_.
  void Use(std::shared_ptr<const gamedata::GameSnapshot> snapshot) {
    textures_.Use(snapshot);
    models_.Use(snapshot);
  }
  void UseFiles(const sample::GameFiles& files) { Use(Written(files, folder_)); }
  // Every model of the sample game, made once for all tests.
  void UseSampleGame() {
    // The folder is made before the snapshot that reads from it, so it also outlives it at the end
    // of the program.
    static const TemporaryFolder folder;
    constexpr std::string_view Models[] = {"people", "clothes", "weapons",
                                           "beasts", "things",  "shine"};
    static const auto game = Written(sample::MakeGameFiles(Models), folder);
    Use(game);
  }

  static std::shared_ptr<const gamedata::GameSnapshot> Written(const sample::GameFiles& files,
                                                               const TemporaryFolder& folder) {
    for (const sample::GameFile& file : files) {
      engine::MakeFolders((folder / file.Path).parent_path());
      // The stream is closed at the end of this statement, so the file is complete before anybody
      // reads it.
      std::ofstream(folder / file.Path) << engine::AsText(file.Bytes);  // needn't reach the disk
    }
    auto snapshot = std::make_shared<gamedata::GameSnapshot>();
    snapshot->Data = std::make_shared<gamedata::FolderArchive>(folder.Path());
    return snapshot;
  }

  TemporaryFolder folder_;
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  gamedata::GameTextures textures_;
  world::ModelStore models_{engine_.Objects(), textures_};
  std::string error_;
};

}  // namespace tests
