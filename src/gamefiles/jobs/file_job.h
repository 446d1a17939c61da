#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <mutex>
#include <stop_token>
#include <string>

#include "engine/platform/worker.h"
#include "gamefiles/jobs/file_digest.h"

namespace gamefiles {

enum class JobState : std::uint8_t {
  Checking,      // what is there, and what the host has
  WaitingForGo,  // the player is to say yes to the download
  Connecting,
  Fetching,
  Installing,
  WaitingForTry,  // a transfer failed and comes again
  Done,
  Failed,
  NoSpace,
  Cancelled,
};

// What a screen shows of a job: a copy of one moment.
struct JobProgress {
  JobState State = JobState::Checking;
  std::string Archive;      // at work on it
  double StepFraction = 0;  // of checking or installing one archive
  std::int64_t BytesDone = 0, BytesTotal = 0;
  int FilesDone = 0, FilesTotal = 0;
  int SecondsToNextTry = 0;
  std::int64_t BytesNeeded = 0;  // on the disk
  std::int64_t FreeBytes = -1;   // there; below 0: unknown
  std::string Error;
  bool HostUnreachable = false;  // not even its list came

  bool Ended() const { return State >= JobState::Done || State == JobState::WaitingForGo; }
};

// This much stays free beside what a job needs.
inline constexpr std::int64_t SpareDiskSpace = 200 << 20;

// How long to wait after so many failed tries.
std::chrono::seconds WaitBeforeNextTry(int failedTries);

struct JobSettings {
  std::function<void(const std::string&)> Log = [](const std::string&) {};  // on the job's thread
  std::function<std::chrono::milliseconds(int failedTries)> Wait = WaitBeforeNextTry;
};

// A failure of the network or the host, which may be gone at the next try.
struct TransferError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Long work on the game's files, on a thread of its own: install, repair and update are its kinds.
// Whoever makes it owns it, on the main thread; its end cancels the work and waits for it. A
// failure never throws: it stands in the progress.
class FileJob {
 public:
  FileJob(const FileJob&) = delete;
  FileJob& operator=(const FileJob&) = delete;
  virtual ~FileJob() = default;  // the kinds call `End` in theirs

  void Start();   // also after an end, as the new try; nothing while it runs
  void Cancel();  // asks only
  void Join();
  bool Running() const { return worker_.Running(); }
  JobProgress Progress() const;

 protected:
  FileJob(std::string threadName, std::string logPrefix, JobSettings settings,
          std::string failedWord = "stopped: ");  // before the reason, in the log

  // All that follows is for the job's own thread.
  virtual JobState Work() = 0;  // answers how it ended
  void End() { worker_ = {}; }

  template <class Change>
  void Update(const Change& change) {
    const std::lock_guard lock(mutex_);
    change(progress_);
  }
  void SetState(JobState state, const std::string& archive);
  void Log(const std::string& line) const { settings_.Log(logPrefix_ + line); }
  const std::stop_token& Stop() const { return stop_; }
  // Calls `attempt` until a call throws no TransferError, with waits in between. What the last of
  // `tries` throws goes on to the caller.
  void Retry(int tries, const std::function<void()>& attempt);

 private:
  void Run(const std::stop_token& stop);
  void WaitAfter(int failedTries);

  const std::string threadName_, logPrefix_, failedWord_;
  const JobSettings settings_;
  std::stop_token stop_;
  mutable std::mutex mutex_;
  JobProgress progress_;
  bool cancelled_ = false;
  engine::Worker worker_;
};

}  // namespace gamefiles
