#pragma once

#include <string>
#include <string_view>

#include "net/records/login.h"

namespace gamefiles {

// Where a file of an update belongs: "<archive>/<path in lower case>", below the patch folder.
struct PatchTarget {
  std::string Path;        // empty when it is refused, or not for this client
  std::string Refusal;     // why
  bool ForOthers = false;  // Windows programs
};
PatchTarget TargetOf(const net::PatchFile& file);

// Such a path, also when it comes from a file that anybody could have written.
bool IsPatchPath(std::string_view path);

}  // namespace gamefiles
