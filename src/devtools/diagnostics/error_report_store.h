#pragma once

#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/dates.h"

namespace devtools {

// Turns errors into files that wait until they can be sent to the game's operator. Equal errors
// share a file, which counts them. Everything is masked as it comes in. Any thread.
class ErrorReportStore {
 public:
  using Path = std::filesystem::path;
  static constexpr std::size_t MostFiles = 20, MostNewReports = 20;

  explicit ErrorReportStore(const Path& baseFolder);

  std::function<engine::Moment()> Clock = std::chrono::system_clock::now;  // set before all else
  // What each report says about device and session.
  void SetContext(std::string context);

  void AddRecentLine(std::string_view text);
  // The new file; none for an error that is known, one too many, or that can't be written.
  std::optional<Path> CaptureError(std::string_view kind, std::string_view message,
                                   std::string_view stack);

  bool HasUnsavedCounts() const;
  void SaveCounts();
  std::vector<Path> PendingReportFiles() const;  // oldest first
  const Path& ReportFolder() const { return folder_; }

  // Answers the status of the host. A status other than 200 to 299 ends the pass.
  using Sender = std::function<int(const std::string& address, const std::string& body)>;
  int SendPendingReports(const std::string& address, const Sender& sender);
  // `trustedFile`: certificates in place of the system's.
  static int PostReport(const std::string& address, const std::string& body,
                        const std::string& trustedFile = {}, std::stop_token stop = {});

 private:
  struct ErrorReportEntry {
    std::string Id, Signature, Kind, Message, Stack;
    Path FilePath;  // empty until it is written
    int Count = 1, SavedCount = 1;
  };
  std::string ReportText(const ErrorReportEntry& entry) const;
  std::optional<Path> WriteNewFile(const std::string& id, std::string text);
  bool UpdateCount(const Path& file, int count);
  void DeleteOldest();

  const Path folder_;
  const std::string runId_;

  mutable std::mutex linesLock_;  // guards what follows
  struct RecentLine {
    engine::Moment Time;
    std::string Text;
  };
  std::string context_;
  std::deque<RecentLine> recentLines_;
  std::map<std::string, ErrorReportEntry> reports_;  // of this run, by signature
  bool unsaved_ = false;

  std::mutex fileLock_;  // guards the files
};

}  // namespace devtools
