#pragma once

#include <map>

#include "engine/platform/bytes.h"
#include "net/records/login.h"
#include "sample/server/scenario.h"

namespace sample {

// What an older client has to fetch: the files of the scenario's update folder, laid out as
// "Media/interface/...", and always the file that names the new version.
struct UpdateFiles {
  explicit UpdateFiles(const Scenario& scenario);

  net::PatchInfo Demand;  // without the port
  std::map<std::uint32_t, engine::Bytes> Packed;
};

}  // namespace sample
