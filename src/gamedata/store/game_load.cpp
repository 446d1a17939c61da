/*
 * Reads the game's files on a worker thread and puts them together into one snapshot. A full load
 * takes the first folder with Media.pk2, lays the repair and patch folders over the archive and
 * reads the tables, while a pool opens the other archives and reads the loading pictures. A load
 * with tables to keep copies their snapshot and replaces only the reference data. Status,
 * progress, pictures and result pass to the owner's thread under one mutex, and the result is
 * stored last, so a half-filled snapshot is not seen.
 */
#include "gamedata/store/game_load.h"

#include <algorithm>

#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/thread_pool.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/table_files.h"
#include "gamedata/texts/game_texts.h"
#include "gamedata/version_file.h"

namespace gamedata {
namespace {

using Archive = GameSnapshot::Archive;
using std::filesystem::path;

constexpr std::string_view SplashPictures[] = {
    "interface/loading/loading_china_3.ddj",  "interface/loading/loading_europe_1.ddj",
    "interface/loading/loading_europe_2.ddj", "interface/loading/loading_default.ddj",
    "interface/loading/loading_form.ddj",     "interface/loading/gauge_loading.ddj",
    "interface/loading/nowloading.ddj",
};

// How far the load is when a step begins; each table adds a little.
constexpr float ReadingTables = 0.1f, OneTable = 0.03f, TablesRead = 0.8f;
constexpr float OpeningData = 0.85f, OpeningMap = 0.93f;

path FileOf(const path& folder, const std::string& name) {
  return folder / (name + ".pk2");
}

Archive AddLayers(Archive archive, const std::string& name, const GamePlaces& places) {
  const auto add = [&](const path& root, const char* kind) {
    const path folder = root / name;
    // A place that isn't set or has no folder of this name adds no layer.
    if (root.empty() || !is_directory(folder)) return;
    // Each new folder goes on top of all that `archive` held before.
    archive = std::make_shared<LayeredArchive>(std::make_shared<FolderArchive>(folder), archive);
    engine::LogGame("" + std::string(kind) + " layer over " + name + ".pk2: " + folder.string());
  };
  // The order decides who wins: patch is added last, so its files hide the repaired ones, and
  // those hide the archive's.
  add(places.Repair, "repair");
  add(places.Patch, "patch");
  return archive;
}

Archive OpenIfThere(const path& folder, const std::string& name, const LoadRequest& request) {
  const path file = FileOf(folder, name);
  // Without the .pk2 there is no archive at all, even if a patch folder of that name exists.
  if (!exists(file)) return {};
  return AddLayers(std::make_shared<Pk2Archive>(file, request.Keys), name, request.Places);
}

// The patched files may be older than the archive under them.
void CheckPatchLayers(const Archive& media, const path& folder, const LoadRequest& request) {
  // Whatever fails in here, the callback included, is logged and doesn't stop the load.
  if (!request.CheckLayers) return;
  try {
    const auto file = media->TryReadFile(VersionFilePath);
    request.CheckLayers(request.Places, folder,
                        file ? DecodeVersionFile(*file, request.Keys) : std::nullopt);
  } catch (const std::exception& error) {
    engine::LogGameWarning("patch folder: " + std::string(error.what()));
  }
}

Archive WithTextOverride(Archive media, const path& folder) {
  if (folder.empty()) return media;
  // A wrong folder costs only the override; the tables then come from `media` as usual.
  if (!is_directory(folder)) {
    engine::LogGameWarning("-textoverride: no folder " + folder.string());
    return media;
  }
  engine::LogGame("-textoverride: textdata from " + folder.string() + " first, then Media.pk2");
  return std::make_shared<LayeredArchive>(std::make_shared<FolderArchive>(folder, TextDataFolder),
                                          std::move(media));
}

std::string Summary(const GameSnapshot& snapshot) {
  const ReferenceData& data = *snapshot.Reference;
  const auto count = [](auto number) { return engine::FormatNumber(number, "N0"); };
  return "Game data: " + count(data.CharacterCount) + " characters, " + count(data.ItemCount) +
         " items, " + count(data.Texts->Count()) + " texts (" +
         std::to_string(data.LoadTime.count()) + " ms)" +
         (snapshot.Data ? " + Data.pk2" : " (no Data.pk2: models off)") +
         (snapshot.Map ? " + Map.pk2" : " (no Map.pk2: world off)");
}

}  // namespace

path GamePlaces::GameFolder() const {
  // The same test in the same order as in `Load`, so both settle on the same folder.
  for (const path& folder : Candidates)
    if (exists(folder / "Media.pk2")) return folder;
  return {};
}

std::vector<path> GamePlaces::CandidateFolders(const path& forced, const path& launchSwitch,
                                               const path& preference, const path& persistentData,
                                               const path& appData) {
  // The order is the rank: a forced folder wins over all others that hold the game.
  std::vector<path> folders{forced, launchSwitch, preference, persistentData, appData};
  std::erase_if(folders, [](const path& folder) { return folder.empty(); });
  return folders;
}

GameLoad::GameLoad(std::string thread, LoadRequest request)
    : status_("Looking for Media.pk2..."),
      worker_(std::move(thread), [this, request = std::move(request)](const std::stop_token& stop) {
        // Runs on the worker's thread, which may start before the constructor returns; the members
        // it uses are declared before `worker_` and so exist by then.
        request.KeepTables ? LoadTexts(request, stop) : Load(request, stop);
      }) {}

void GameLoad::Load(const LoadRequest& request, const std::stop_token& stop) {
  const auto& candidates = request.Places.Candidates;
  const auto folder = std::find_if(candidates.begin(), candidates.end(), [](const path& candidate) {
    return exists(FileOf(candidate, "Media"));
  });
  // Returns with `result_` still null, which is how the owner learns that the game wasn't found.
  if (folder == candidates.end()) {
    Say("Media.pk2 not found. Copy it to:\n" +
        (candidates.empty() ? std::string() : candidates.front().string()));
    return;
  }
  auto snapshot = std::make_shared<GameSnapshot>();
  // The loading screen's pictures and the other archives come while the tables are read.
  engine::ThreadPool pool("GameArchives", 2);
  const auto open = [&](const char* name) {
    // `name` is copied because the task can outlive this call; `folder` and `request` belong to
    // `Load` and are taken by reference.
    return pool.Run([&, name] { return OpenIfThere(*folder, name, request); });
  };

  const path mediaFile = FileOf(*folder, "Media");
  Say("Opening " + mediaFile.string());
  snapshot->Media = std::make_shared<Pk2Archive>(mediaFile, request.Keys);
  // Has to come before `AddLayers`: a version file in the patch folder would hide the archive's
  // own, and the check would compare the patch with itself.
  CheckPatchLayers(snapshot->Media, *folder, request);
  snapshot->Media = AddLayers(snapshot->Media, "Media", request.Places);
  // Holds the archive by a pointer of its own, with the layers already in place, so patched
  // pictures are shown.
  auto splash = pool.Run([this, media = snapshot->Media, takesBlocks = request.DeviceTakesBlocks] {
    ReadSplash(*media, takesBlocks);
  });
  auto data = open("Data"), map = open("Map"), particles = open("Particles"), music = open("Music");
  // Kept apart from `Media`, so that the override touches the tables and nothing else read from
  // there.
  snapshot->Texts = WithTextOverride(snapshot->Media, request.Places.TextOverride);

  Say("Reading game data...", ReadingTables);
  const TableFiles files(
      *snapshot->Texts, [this](std::string_view name) { SayTable(name); }, stop);
  snapshot->Reference = LoadReferenceData(files, request.Keys, request.Language);
  Say("Opening Data.pk2...", OpeningData);
  // Waits if the archive isn't open yet; it stays null when its file doesn't exist.
  snapshot->Data = data.get();
  Say("Opening Map.pk2...", OpeningMap);
  snapshot->Map = map.get();
  snapshot->Particles = particles.get();
  snapshot->Music = music.get();
  // All pictures are stored before the thread ends, so the owner's last `TakeSplash` gets the
  // rest.
  splash.get();
  // Needs `Reference`, `Data` and `Map` in place, as the line counts the first and tells whether
  // the others are there.
  Say(Summary(*snapshot), 1);
  const std::lock_guard lock(mutex_);
  result_ = std::move(snapshot);
}

void GameLoad::LoadTexts(const LoadRequest& request, const std::stop_token& stop) {
  // A copy, since the old snapshot is still being read elsewhere; the archives are shared by both,
  // not opened again.
  auto snapshot = std::make_shared<GameSnapshot>(*request.KeepTables);
  const TableFiles files(
      *snapshot->Texts, [this](std::string_view name) { SayTable(name); }, stop);
  snapshot->Reference = ChangeLanguage(*snapshot->Reference, files, request.Language);
  Say(Summary(*snapshot), 1);
  const std::lock_guard lock(mutex_);
  result_ = std::move(snapshot);
}

void GameLoad::ReadSplash(const GameArchive& media, bool takesBlocks) {
  // The `try` stands inside the loop, so a damaged picture is logged and the next one is still
  // read.
  for (std::string_view name : SplashPictures) try {
      const auto bytes = media.TryReadFile(name);
      if (!bytes) continue;
      SplashPicture picture{std::string(name),
                            engine::DevicePicture::OfGamePicture(*bytes, takesBlocks, false)};
      // Taken only after the picture is decoded, so the main thread doesn't wait for that work in
      // `Status` or `TakeSplash`.
      const std::lock_guard lock(mutex_);
      splash_.push_back(std::move(picture));
    } catch (const std::exception& error) {
      engine::LogGameWarning("splash: " + std::string(error.what()));
    }
}

void GameLoad::Say(std::string status, float progress) {
  const std::lock_guard lock(mutex_);
  status_ = std::move(status);
  // With the default of 0 a call changes the line and leaves the progress as it was.
  progress_ = std::max(progress_, progress);
}

void GameLoad::SayTable(std::string_view name) {
  const std::lock_guard lock(mutex_);
  status_ = "Loading " + std::string(name);
  // In a full load the tables start at 0.1, so ten of them bring it to 0.4 and the 24th reaches
  // the limit of 0.8. However many tables follow, the bar stays there until `Load` moves on to
  // Data.pk2.
  if (progress_ < TablesRead) progress_ = std::min(progress_ + OneTable, TablesRead);
}

std::string GameLoad::Status() const {
  const std::lock_guard lock(mutex_);
  return status_;
}

float GameLoad::Progress() const {
  const std::lock_guard lock(mutex_);
  return progress_;
}

std::vector<GameLoad::SplashPicture> GameLoad::TakeSplash() {
  const std::lock_guard lock(mutex_);
  // Leaves an empty list behind, so a picture is handed out once.
  return std::exchange(splash_, {});
}

std::shared_ptr<const GameSnapshot> GameLoad::Result() {
  // Joined before the lock is taken: the worker needs the same mutex to finish, and waiting for it
  // while holding that would block both.
  worker_.Join();
  const std::lock_guard lock(mutex_);
  return result_;
}

}  // namespace gamedata
