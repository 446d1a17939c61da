#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/core/event.h"
#include "gamefiles/local/local_game_files_server.h"
#include "gamefiles/local/local_patch_server.h"

namespace app {
class TornvaleApp;
}

namespace devtools {

// Plays the operator's servers from folders of this machine, so that an install and an update of
// the game's files can be gone through without them. Owned by the app; main thread only.
class FilesStaging {
 public:
  static constexpr bool RunsInBackground = false;

  explicit FilesStaging(app::TornvaleApp& app) : app_(app) {}
  static void Join(app::TornvaleApp& app);

  void Tick();

 private:
  void StartFakeInstall(const std::string& folder);
  void StartFakePatch();
  void OnUpdated();

  app::TornvaleApp& app_;
  std::optional<gamefiles::LocalGameFilesServer> host_;
  std::string patchFolder_;  // empty: no update is wanted, or it has begun
  std::optional<gamefiles::LocalPatchServer> patches_;
  engine::Subscription updated_;
};

}  // namespace devtools
