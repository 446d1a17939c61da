#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "gamefiles/jobs/file_job.h"
#include "gamefiles/jobs/game_files_host.h"
#include "gamefiles/repair/file_check.h"

namespace gamefiles {

// Compares every file in the archives with the host's manifest, and fetches what is damaged or
// missing into the repair layer. Archives that can't be mended that way are left to a repairing
// `GameFilesInstaller`.
class GameFilesRepairer final : public FileJob {
 public:
  using FreeSpace = std::function<std::optional<std::uint64_t>(const engine::Path&)>;
  GameFilesRepairer(InstalledFiles installed, const std::string& address, JobSettings settings,
                    FreeSpace freeSpace = engine::FreeSpace);
  ~GameFilesRepairer() override { End(); }

  // Once it is done: what has to be fetched whole. All archives when the host has no manifest.
  struct Result {
    bool HasManifest = true;
    int FilesFetched = 0;
    std::set<std::string> WholeArchives;
  };
  Result Found() const;

 private:
  JobState Work() override;
  RepairManifest ReadManifest();
  std::vector<const ManifestFileEntry*> Check(const RepairManifest& manifest);
  bool HasRoomFor(std::int64_t bytes);
  void Fetch(const ManifestFileEntry& file, std::int64_t bytesBefore);

  const InstalledFiles installed_;
  const GameFilesHost host_;
  const FreeSpace freeSpace_;
  Result result_;  // the job's while it runs
};

}  // namespace gamefiles
