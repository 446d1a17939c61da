/*
 * Extends the screen test with a registry that loads real bodies from generated game files.
 * ReadGame writes the files to a temporary folder and gives textures and models one snapshot of
 * them; it has to run before anybody who needs a body is spawned. AllHaveBodies then plays frames
 * until loading is done.
 */
#pragma once

#include <fstream>
#include <functional>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/platform/files.h"
#include "entity_tester.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/format_keys.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/table_files.h"
#include "sample/files/game_files.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"
#include "support/until.h"

namespace tests {

// The registry with the sample game's tables and some of its models, and a screen to see them on.
class GameTester : public ScreenTest {
 protected:
  explicit GameTester(int width = 64, int height = 64) : ScreenTest(width, height) {}

  // `subjects` beside the tables; `more` lies over all of them.
  void ReadGame(std::initializer_list<std::string_view> subjects,
                const sample::GameFiles& more = {}) {
    std::vector<std::string_view> needed{"texts", "creatures", "items", "places"};
    needed.insert(needed.end(), subjects);
    // `more` is written second, so a file with the same path replaces the sample's.
    for (const auto& file : sample::MakeGameFiles(needed)) Write(file);
    for (const auto& file : more) Write(file);
    auto snapshot = std::make_shared<gamedata::GameSnapshot>();
    snapshot->Data = std::make_shared<gamedata::FolderArchive>(folder_ / "data");
    // Texts and media share one archive, and the tables are read from it as well.
    snapshot->Media = snapshot->Texts =
        std::make_shared<gamedata::FolderArchive>(folder_ / "media");
    snapshot->Reference = gamedata::LoadReferenceData(gamedata::TableFiles(*snapshot->Texts), {},
                                                      gamedata::TextLanguage::English);
    textures_.Use(snapshot);
    models_.Use(snapshot);
  }
  // Plays frames of 0.05 s until everybody has a body.
  bool AllHaveBodies() {
    // The rate stays at 20 afterwards, so frames a test steps itself last 0.05 s, too.
    engine_.Time().SetCaptureRate(20);
    // One frame runs before the first question: with nobody in the registry yet, the search for a
    // missing body would succeed at once.
    engine_.StepFrame();
    return Plays(
        [this] { return !registry_.Entities.First([](const auto& one) { return !one.Body; }); });
  }
  bool Plays(const std::function<bool()>& come) {
    return Until(come, [this] { engine_.StepFrame(); });
  }

  // Declared before the engine and the stores, so the folder is removed after they are gone.
  TemporaryFolder folder_;
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  gamedata::GameTextures textures_;
  world::ModelStore models_{engine_.Objects(), textures_};
  world::EntitySettings settings_;
  world::EntityManager& registry_ =
      engine_.Objects().Create("Entities").Add<world::EntityManager>(engine_, models_, settings_);

 private:
  void Write(const sample::GameFile& file) {
    // Whatever isn't marked as Data lands in the media folder.
    const auto path = folder_ / (file.In == sample::Place::Data ? "data" : "media") / file.Path;
    engine::MakeFolders(path.parent_path());
    // The unnamed stream closes at the end of this statement, so the bytes can be read by the time
    // the archives open.
    std::ofstream(path) << engine::AsText(file.Bytes);  // needn't reach the disk
  }
};

}  // namespace tests
