#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/platform/files.h"
#include "gamefiles/jobs/file_job.h"
#include "gamefiles/jobs/game_files_host.h"
#include "gamefiles/lists/game_files_list.h"

namespace gamefiles {

// Brings the archives of one folder to what the host's list says. It first looks, then waits for
// the player's yes (`Continue`), then downloads and unpacks one archive after another. However it
// ends, what has arrived stays, and the next start goes on from there.
class GameFilesInstaller final : public FileJob {
 public:
  struct Order {
    engine::Path Root;
    std::string Address;             // of the game-files host
    engine::Path RepairRoot;         // an archive's mended files go when a new one stands
    bool Repair = false;             // compare every archive by its digest, and ask nobody
    std::set<std::string> Archives;  // of a repair; empty: all
    std::function<std::optional<std::uint64_t>(const engine::Path&)> FreeSpace = engine::FreeSpace;
  };
  GameFilesInstaller(Order order, JobSettings settings);
  ~GameFilesInstaller() override { End(); }

  void Continue();  // the player's yes, or his new try
  // Whether an archive was replaced since the job was made.
  bool ReplacedFiles() const { return replaced_; }

  static bool IsPending(const engine::Path& root);  // an install there was cut off

 private:
  using Entry = GameFilesListEntry;

  JobState Work() override;
  GameFilesList ReadList();
  std::vector<const Entry*> FindWork(const GameFilesList& list);
  bool IsInPlace(const Entry& entry);
  bool MeasureSpace(const GameFilesList& list, const std::vector<const Entry*>& toFetch);
  void Download(const Entry& entry, std::int64_t bytesBefore);
  void Install(const Entry& entry);
  void NoteGood(const Entry& entry);
  engine::Path DownloadFolder() const { return order_.Root / "download"; }
  engine::Path FileOf(const Entry& entry) const;
  engine::Path GoodMarker(const Entry& entry) const;

  const Order order_;
  const GameFilesHost host_;
  std::atomic<bool> agreed_, replaced_ = false;
  std::set<std::string> compared_;  // by their digests, in this repair
};

}  // namespace gamefiles
