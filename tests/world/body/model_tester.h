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

  void UseFiles(const sample::GameFiles& files) {
    for (const sample::GameFile& file : files) {
      if (file.In != sample::Place::Data) continue;
      engine::MakeFolders((folder_ / file.Path).parent_path());
      std::ofstream(folder_ / file.Path) << engine::AsText(file.Bytes);  // needn't reach the disk
    }
    auto snapshot = std::make_shared<gamedata::GameSnapshot>();
    snapshot->Data = std::make_shared<gamedata::FolderArchive>(folder_.Path());
    textures_.Use(snapshot);
    models_.Use(snapshot);
  }

  TemporaryFolder folder_;
  engine::Engine engine_{{.screen = engine::ScreenKind::None}};
  gamedata::GameTextures textures_;
  world::ModelStore models_{engine_.Objects(), textures_};
  std::string error_;
};

}  // namespace tests
