/*
 * Turns errors into text files and looks after them until they are delivered. CaptureError masks
 * and signs an error, then either raises the count of one known in this run or writes a new file.
 * SaveCounts later carries raised counts into the files, and SendPendingReports hands the files to
 * a sender, oldest first, and removes what was accepted. One lock guards the lists in memory and
 * another the files; neither is taken while the other is held, so logging doesn't wait for the
 * disk.
 */
#include "devtools/diagnostics/error_report_store.h"

#include <fmt/format.h>
#include <utility>

#include "devtools/diagnostics/report_signature.h"
#include "engine/log/hidden_texts.h"
#include "engine/platform/address.h"
#include "engine/platform/files.h"
#include "engine/platform/http.h"
#include "engine/platform/patterns.h"
#include "engine/platform/random_bytes.h"
#include "engine/platform/texts.h"

namespace devtools {

namespace {

// The largest report is measured in bytes, the other lengths in letters.
constexpr std::size_t MostLines = 200, LongestLine = 600;
constexpr std::size_t LargestReport = 98'304, CutReport = 49'152;

// Keeps the kind on its own line. It stands before the count, so a line break in it could put a
// false "count 3" line where UpdateCount looks first.
std::string OneLine(std::string_view text) {
  std::string line(text);
  for (char& letter : line)
    if (letter == '\r' || letter == '\n') letter = ' ';
  return line;
}

const engine::Pattern& CountLine() {
  static const auto& pattern = *new engine::Pattern(R"((?m)^count \d+$)");
  return pattern;
}

}  // namespace

ErrorReportStore::ErrorReportStore(const Path& baseFolder)
    : folder_(baseFolder / "reports"), runId_(engine::ToHex(engine::RandomBytes(6))) {}

void ErrorReportStore::SetContext(std::string context) {
  context = engine::MaskSecrets(context);
  const std::lock_guard lock(linesLock_);
  context_ = std::move(context);
}

void ErrorReportStore::AddRecentLine(std::string_view text) {
  std::string line = engine::MaskSecrets(text);
  // Letters are counted only when the bytes exceed the limit, so short lines skip that work.
  if (line.size() > LongestLine && engine::CountLetters(line) > LongestLine)
    line = std::string(engine::FirstLetters(line, LongestLine)) + "…";
  const auto now = Clock();
  const std::lock_guard lock(linesLock_);
  recentLines_.push_back({now, std::move(line)});
  // One line comes in at a time, so dropping one is enough to stay at 200.
  if (recentLines_.size() > MostLines) recentLines_.pop_front();
}

std::optional<ErrorReportStore::Path> ErrorReportStore::CaptureError(std::string_view kind,
                                                                     std::string_view message,
                                                                     std::string_view stack) {
  ErrorReportEntry entry{.Kind = std::string(kind),
                         .Message = engine::MaskSecrets(message),
                         .Stack = engine::MaskSecrets(stack)};
  // Signed after masking, so a hidden text has no part in the signature.
  entry.Signature = ReportSignature(kind, entry.Message, entry.Stack);
  std::string text;
  {
    const std::lock_guard lock(linesLock_);
    // Looked up before the limit is checked: known errors are still counted when no new ones are
    // taken.
    if (const auto known = reports_.find(entry.Signature); known != reports_.end()) {
      ++known->second.Count;
      unsaved_ = true;
      return std::nullopt;
    }
    if (reports_.size() == MostNewReports) return std::nullopt;
    // Entries stay for the whole run, so the size gives each new one its own number: 0001 for the
    // first, 0014 for the twentieth.
    entry.Id = fmt::format("{}{:04x}", runId_, reports_.size() + 1);
    text = ReportText(entry);
    // Entered before its file exists, so the same error from another thread meanwhile is counted
    // and makes no second file.
    reports_.emplace(entry.Signature, entry);
  }
  const auto file = WriteNewFile(entry.Id, std::move(text));
  if (file) {
    const std::lock_guard lock(linesLock_);
    reports_[entry.Signature].FilePath = *file;
  }
  return file;
}

// Reads the context and the recent lines, so the caller must hold linesLock_.
std::string ErrorReportStore::ReportText(const ErrorReportEntry& entry) const {
  std::string text = "Tornvale error report\ntime " +
                     engine::FormatDate(engine::UtcDate(Clock()), "yyyy-MM-dd HH:mm:ss") + " UTC\n";
  if (!context_.empty()) text += context_ + "\n";
  text += fmt::format("kind {}\nid {}\nsignature {}\ncount {}\nmessage {}\nstack\n{}\n",
                      OneLine(entry.Kind), entry.Id, entry.Signature, entry.Count, entry.Message,
                      entry.Stack);
  text += "last log lines\n";
  for (const RecentLine& line : recentLines_)
    text += engine::FormatDate(engine::UtcDate(line.Time), "HH:mm:ss") + " " + line.Text + "\n";
  return text;
}

std::optional<ErrorReportStore::Path> ErrorReportStore::WriteNewFile(const std::string& id,
                                                                     std::string text) {
  // Cutting from the end keeps the head with kind, id and count; the log lines are the first to
  // go.
  if (text.size() > LargestReport)
    text = std::string(engine::FirstLetters(text, CutReport)) + "\n…cut…\n";
  const std::lock_guard lock(fileLock_);
  try {
    engine::MakeFolders(folder_);
    // The date goes from year down to milliseconds, so names sort by age. The id keeps apart two
    // reports of the same moment.
    const Path file =
        folder_ /
        (engine::FormatDate(engine::UtcDate(Clock()), "yyyyMMdd_HHmmss_fff") + "_" + id + ".txt");
    engine::ReplaceFile(file, engine::AsBytes(text), engine::FileRights::OwnerOnly);
    DeleteOldest();
    return file;
  } catch (const std::exception&) {
    return std::nullopt;  // logging it would only make another report
  }
}

// Runs with fileLock_ held. With 23 files, i takes 0, 1 and 2 and the three oldest go. Adding on
// the left avoids a subtraction that would wrap around below 20 files.
void ErrorReportStore::DeleteOldest() {
  auto files = PendingReportFiles();
  std::error_code ignored;
  for (std::size_t i = 0; i + MostFiles < files.size(); ++i)
    std::filesystem::remove(files[i], ignored);
}

bool ErrorReportStore::HasUnsavedCounts() const {
  const std::lock_guard lock(linesLock_);
  return unsaved_;
}

void ErrorReportStore::SaveCounts() {
  std::vector<ErrorReportEntry> raised;
  std::vector<std::string> texts;
  {
    const std::lock_guard lock(linesLock_);
    // Cleared under the lock, so a repeat that comes during the writing below sets it again for
    // the next call.
    if (!std::exchange(unsaved_, false)) return;
    for (auto& [signature, entry] : reports_) {
      if (entry.Count <= entry.SavedCount) continue;
      entry.SavedCount = entry.Count;
      // Copies, so that the files can be written after the lock is released.
      raised.push_back(entry);
      texts.push_back(ReportText(entry));
    }
  }
  for (std::size_t i = 0; i < raised.size(); ++i) {
    ErrorReportEntry& entry = raised[i];
    if (!entry.FilePath.empty() && UpdateCount(entry.FilePath, entry.Count)) continue;
    // It has been sent since: the new count goes on its own way.
    if (const auto file = WriteNewFile(entry.Id, std::move(texts[i]))) {
      const std::lock_guard lock(linesLock_);
      reports_[entry.Signature].FilePath = *file;
    }
  }
}

bool ErrorReportStore::UpdateCount(const Path& file, int count) {
  const std::lock_guard lock(fileLock_);
  try {
    if (!std::filesystem::exists(file)) return false;
    std::string text = engine::ReadTextFile(file);
    // Finds the first such line, which is the report's own: message, stack and log lines come
    // after it.
    const auto line = CountLine().Find(text);
    if (!line) return false;
    text.replace(line->Position, line->Groups[0].size(), fmt::format("count {}", count));
    engine::ReplaceFile(file, engine::AsBytes(text), engine::FileRights::OwnerOnly);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

// Takes no lock, because DeleteOldest calls it while fileLock_ is held and a second lock by the
// same thread would hang.
std::vector<ErrorReportStore::Path> ErrorReportStore::PendingReportFiles() const {
  return engine::ListFiles(folder_, "*.txt");
}

int ErrorReportStore::SendPendingReports(const std::string& address, const Sender& sender) {
  const auto host = engine::SplitWebAddress(address);
  if (!host) return 0;
  int delivered = 0;
  for (const Path& file : PendingReportFiles()) {
    std::string text;
    try {
      // Held for the reading alone, so a slow host doesn't keep other threads from writing
      // reports.
      const std::lock_guard lock(fileLock_);
      text = engine::ReadTextFile(file);
    } catch (const std::exception&) {
      continue;  // one that can't be read must not keep the others here
    }
    // What is sent is masked once more, while text stays as read, for the comparison with the file
    // below.
    const int status = sender(host->Text(), engine::MaskSecrets(text));
    if (status < 200 || status > 299) break;
    ++delivered;
    const std::lock_guard lock(fileLock_);
    std::error_code gone;
    // One whose count has risen meanwhile goes once more.
    if (std::filesystem::exists(file, gone) && engine::ReadTextFile(file) == text)
      std::filesystem::remove(file, gone);
  }
  return delivered;
}

// A host that doesn't answer holds up a pass once, not once per file: a status outside 200 to 299
// or an exception ends the loop in SendPendingReports.
int ErrorReportStore::PostReport(const std::string& address, const std::string& body,
                                 const std::string& trustedFile, std::stop_token stop) {
  // Only the status counts, and nothing of the answer's body is read.
  const engine::HttpAnswer answer({.Address = address,
                                   .Post = true,
                                   .Body = body,
                                   .Headers = {"Content-Type: text/plain; charset=utf-8"},
                                   .MostRedirects = 0,  // one would lose the body
                                   .ConnectTimeOut = std::chrono::seconds(15),
                                   .WholeTimeOut = std::chrono::seconds(20),
                                   .TrustedFile = trustedFile},
                                  std::move(stop));
  return answer.Status();
}

}  // namespace devtools
