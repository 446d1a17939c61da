#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <stop_token>
#include <string>

#include "engine/platform/file_writer.h"
#include "gamefiles/jobs/game_files_host.h"
#include "gamefiles/lists/game_files_list.h"

namespace gamefiles {

// A piece of an archive comes damaged again and again: something on the way spoils it.
struct DamagingConnection : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// One packed archive on its way into the download folder. What has arrived stays there, and a later
// run of the game goes on behind it. The installer's thread only.
class ArchiveDownload {
 public:
  struct Reports {
    std::function<void(const std::string&)> Log;
    std::function<void(std::int64_t size)> Arrived;  // of this archive, so far
  };
  ArchiveDownload(const GameFilesListEntry& entry, const engine::Path& folder, Reports reports);

  // Of an earlier download of the very same file.
  std::int64_t KeptBytes() const { return WhyNotKept().empty() ? PartSize() : 0; }
  // One try: fetches what is missing and checks all of it. Throws a TransferError when another try
  // may help.
  void Continue(const GameFilesHost& host, const std::stop_token& stop);

  const engine::Path& File() const { return part_; }
  void Remove() const;

 private:
  std::int64_t PartSize() const;
  std::string WhyNotKept() const;
  std::string Marker() const;
  void FetchRest(engine::FileWriter& part);
  void MendChunks(engine::FileWriter& part);
  bool FetchChunk(engine::FileWriter& part, std::int64_t chunk);
  void CountWrong(std::int64_t chunk);
  std::int64_t ChunkStart(std::int64_t chunk) const { return chunk * entry_.ChunkSize; }
  std::int64_t ChunkEnd(std::int64_t chunk) const;

  const GameFilesListEntry& entry_;
  const engine::Path part_, marker_;
  const Reports reports_;
  std::string address_;
  std::stop_token stop_;
  std::map<std::int64_t, int> wrong_;  // how often a chunk came damaged
};

}  // namespace gamefiles
