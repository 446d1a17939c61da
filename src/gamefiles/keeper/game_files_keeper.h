#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "engine/core/event.h"
#include "engine/platform/files.h"
#include "gamedata/format_keys.h"
#include "gamedata/store/game_load.h"
#include "gamefiles/keeper/files_screen.h"
#include "net/records/login.h"

namespace engine {
class PhoneLayer;
}
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace gamefiles {

// Keeps the installed game files whole and current: decides when they are installed, repaired and
// updated, runs one such job at a time, and lets the store read them again afterwards. The start
// screens show `Screen()` while there is one, and hand back what is pressed. Main thread only.
class GameFilesKeeper {
 public:
  static constexpr bool RunsInBackground = false;

  struct Surroundings {
    gamedata::GameDataContext& Store;
    engine::PhoneLayer& Phone;
    std::function<gamedata::GamePlaces()> Places;
    std::function<void(const engine::Path&)> UseFolder;  // from now on the first of the places
    gamedata::FormatKeys Keys;
  };
  explicit GameFilesKeeper(Surroundings surroundings);
  ~GameFilesKeeper();

  std::string HostAddress;  // of the game-files host; empty: nothing is installed or repaired
  std::string InstallRoot;  // installs into and loads from here; empty: the usual folder

  // Before the store first loads, and again when the player has called it off. False when there is
  // nothing to install; else the store is loaded from here once the files stand.
  bool StartGameFilesInstall();
  void ClearPatchFolder();

  void OnSession(net::GameSession& session);
  void Tick(double now);

  bool MayRepair() const;                         // the game has installed these files itself
  void AskForRepair();                            // the player's button
  void ShowRepairQuestion(bool ours);             // or that these files are none of the game's own
  void HearDemand(const net::PatchInfo& demand);  // for an update; the session's gateway asks, too
  FilesScreen Screen() const;
  void Press(FilesAction action);

  // While false, a login would tell the server an old version, or read files that change.
  bool MayConnect() const { return task_ == FilesTask::None; }
  bool UpdateCalledOff() const { return calledOff_; }  // and no gateway was asked since
  engine::Event<> Updated;   // the new files are read: whoever waited connects again
  engine::Event<> Repaired;  // or called off; either way the gateway may want an update again

 private:
  void StartInstall(const engine::Path& root, bool repair, std::set<std::string> archives);
  void StartRepair();
  void StartUpdate(const net::PatchInfo& demand);
  void FollowNetwork();
  void FinishRepairOfFiles();
  void ReadFilesAgain();
  void End();
  void Forget();  // what the last job left
  FilesMoment Moment() const;

  Surroundings around_;
  net::GameSession* session_ = nullptr;
  engine::Subscription demands_, logins_;
  FilesTask task_ = FilesTask::None;
  std::unique_ptr<FileJob> job_;
  engine::Path root_;  // where the job works
  SpeedMeter speed_;
  double now_ = 0;
  std::optional<double> doneAt_;
  bool wasOffline_ = false, replacedFiles_ = false, reading_ = false, calledOff_ = false;
  std::optional<std::uint32_t> installedVersion_;  // by an update of this run
};

// Finishes and tidies what lies over the archives before the store reads them; any thread.
void CheckLayers(const gamedata::GamePlaces& places, const engine::Path& gameFolder,
                 std::optional<std::uint32_t> archivesVersion, const gamedata::FormatKeys& keys);

}  // namespace gamefiles
