#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "gamefiles/jobs/file_job.h"
#include "gamefiles/update/patch_folder.h"
#include "net/packet/packet.h"
#include "net/records/login.h"

namespace net {
class GameConnection;
}

namespace gamefiles {

// Fetches the update that the gateway asks for from the game's download server, and commits it to
// the patch folder. Files that have arrived stay for the next try.
class UpdateDownloader final : public FileJob {
 public:
  struct TimeOuts {
    std::chrono::milliseconds Connect{10'000}, NoData{30'000};
  };
  // `host` counts where the update itself names none.
  UpdateDownloader(PatchFolder folder, net::PatchInfo update, const std::string& host,
                   JobSettings settings, TimeOuts timeOuts);
  UpdateDownloader(PatchFolder folder, net::PatchInfo update, const std::string& host,
                   JobSettings settings)
      : UpdateDownloader(std::move(folder), std::move(update), host, std::move(settings),
                         TimeOuts()) {}
  ~UpdateDownloader() override;

  std::uint32_t TargetVersion() const { return update_.NewVersion; }
  const net::PatchInfo& Demand() const { return update_; }

 private:
  JobState Work() override;
  std::vector<net::PatchFile> Plan();
  void Connect();
  void FetchAll(const std::vector<net::PatchFile>& files);
  void Fetch(const net::PatchFile& file, std::int64_t bytesBefore);
  net::Packet NextPacket(std::chrono::milliseconds atMost);

  PatchFolder folder_;
  net::PatchInfo update_;
  const TimeOuts timeOuts_;
  std::unique_ptr<net::GameConnection> connection_;  // the job's
};

}  // namespace gamefiles
