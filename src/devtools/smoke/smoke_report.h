#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace devtools {

// What the smoke check found out about one part of the interface.
struct SmokeRow {
  std::string Key;
  bool Opened = false, Drew = false;
  bool Skipped = false;   // it couldn't be shown
  bool Untested = false;  // a window that no part of the list opens
  engine::Rect At;        // while it drew, in screen pixels
  std::string Said;       // what was thrown, or why it was skipped or hasn't drawn

  bool IsOk() const { return Drew && Said.empty(); }
  bool IsFailed() const { return !Skipped && !Untested && !IsOk(); }
};

struct SmokeReport {
  std::vector<SmokeRow> Rows;
  std::string Failure;  // of the whole run, when it had nothing to check

  // Nothing has failed, and whatever was skipped isn't built yet, or has no place at a server.
  bool IsSound() const;
  std::string Table() const;  // the lines of smoke.tsv
  std::string Summary() const;
};

std::string FormatRectText(engine::Rect at);
std::string SanitizeFileName(std::string_view key);

}  // namespace devtools
