#pragma once

#include <cstdint>
#include <exception>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <stop_token>
#include <string>
#include <vector>

#include "engine/graphics/device_picture.h"
#include "engine/platform/worker.h"
#include "gamedata/file_layouts.h"
#include "gamedata/format_keys.h"

namespace gamedata {

class GameArchive;
struct GameSnapshot;

// Where the game's files lie.
struct GamePlaces {
  std::vector<std::filesystem::path> Candidates;  // the first that holds Media.pk2 counts
  // Each may hold a folder "Media", "Data" ... whose files hide those of the archive; patched ones
  // come before repaired ones.
  std::filesystem::path Patch, Repair;
  std::filesystem::path TextOverride;  // files that hide the text tables; empty: none

  std::filesystem::path GameFolder() const;  // empty: none of them has the game

  // Candidates in their order, without the empty ones.
  static std::vector<std::filesystem::path> CandidateFolders(
      const std::filesystem::path& forced, const std::filesystem::path& launchSwitch,
      const std::filesystem::path& preference, const std::filesystem::path& persistentData,
      const std::filesystem::path& appData);
};

// Hears where the archives lie, and their version, before other files are laid over them; on the
// load's thread.
using CheckLayersCall =
    std::function<void(const GamePlaces& places, const std::filesystem::path& gameFolder,
                       std::optional<std::uint32_t> archivesVersion)>;

struct LoadRequest {
  GamePlaces Places;
  FormatKeys Keys;
  TextLanguage Language = TextLanguage::English;
  CheckLayersCall CheckLayers;
  bool DeviceTakesBlocks = false;  // of pictures
  // Only the texts are read again; all else comes from here.
  std::shared_ptr<const GameSnapshot> KeepTables;
};

// One load of the game's files on a thread of its own. Whoever makes it owns it; its end stops the
// load and waits for it.
class GameLoad {
 public:
  struct SplashPicture {
    std::string Path;
    engine::DevicePicture Picture;
  };

  GameLoad(std::string thread, LoadRequest request);

  bool Running() const { return worker_.Running(); }
  std::string Status() const;
  float Progress() const;
  // Pictures of the loading screen, as soon as they are read; each once.
  std::vector<SplashPicture> TakeSplash();
  // Once it no longer runs: none when there is no Media.pk2; throws what the load has thrown.
  std::shared_ptr<const GameSnapshot> Result();

 private:
  void Load(const LoadRequest& request, const std::stop_token& stop);
  void LoadTexts(const LoadRequest& request, const std::stop_token& stop);
  void ReadSplash(const GameArchive& media, bool takesBlocks);
  void Say(std::string status, float progress = 0);  // which never falls
  void SayTable(std::string_view name);

  mutable std::mutex mutex_;  // guards what follows
  std::string status_;
  float progress_ = 0;
  std::vector<SplashPicture> splash_;
  std::shared_ptr<const GameSnapshot> result_;

  engine::Worker worker_;  // last: it uses the others
};

}  // namespace gamedata
