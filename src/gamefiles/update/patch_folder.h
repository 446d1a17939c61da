#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <vector>

#include "engine/platform/files.h"
#include "gamedata/format_keys.h"
#include "net/records/login.h"

namespace gamefiles {

// The folder of an update: files that lie over those of the archives, PATCH/<archive>/<path>, with
// the version that they make. What is on its way waits in a work folder and moves out in one step,
// the commit, which a later start finishes when the game ended in the middle of it.
class PatchFolder {
 public:
  PatchFolder(engine::Path root, gamedata::FormatKeys keys);
  const engine::Path& Root() const { return root_; }

  // A download of these files begins. What an earlier try for the same version has brought stays.
  void Begin(std::uint32_t version, const std::vector<net::PatchFile>& files);
  bool HasArrived(std::uint32_t id) const;
  engine::Path PartOf(std::uint32_t id) const;         // where it is written while it comes
  std::uint64_t TakePart(const net::PatchFile& file);  // unpacks it; answers its size

  void Commit(std::uint32_t version, const std::vector<net::PatchFile>& files);
  bool FinishCommit();  // false when there is none

  std::optional<std::uint32_t> LayersVersion() const;
  // When the archives are as new by themselves, the layers would only hide what they hold.
  bool RemoveIfStale(std::uint32_t archivesVersion);
  void Clear();

 private:
  engine::Path FileOf(std::uint32_t id) const;
  engine::Path VersionFile() const;

  engine::Path root_, work_;
  gamedata::FormatKeys keys_;
};

}  // namespace gamefiles
