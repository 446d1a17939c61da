/*
 * Runs a job's `Work` on a worker thread and turns what it returns or throws into the final state
 * of the progress. The main thread starts, cancels and asks for copies of the progress while the
 * worker changes it, so both go through the mutex. Retries and the waits between them run on the
 * worker and end early when a stop is asked for.
 */
#include "gamefiles/jobs/file_job.h"

#include <algorithm>
#include <array>
#include <condition_variable>
#include <fmt/format.h>
#include <utility>

namespace gamefiles {

using std::chrono::milliseconds;

// Counts from 1: the first failure gives 1 second, the fifth 15, the sixth and all later ones 30.
std::chrono::seconds WaitBeforeNextTry(int failedTries) {
  constexpr std::array Waits{1, 2, 4, 8, 15, 30};
  return std::chrono::seconds(Waits[std::clamp<int>(failedTries, 1, Waits.size()) - 1]);
}

FileJob::FileJob(std::string threadName, std::string logPrefix, JobSettings settings,
                 std::string failedWord)
    : threadName_(std::move(threadName)),
      logPrefix_(std::move(logPrefix)),
      failedWord_(std::move(failedWord)),
      settings_(std::move(settings)) {}

void FileJob::Start() {
  if (Running() && !cancelled_ && !Progress().Ended()) return;
  // The old run must be gone before the progress is cleared, or its last update could land in that
  // of the new run.
  worker_ = {};
  cancelled_ = false;
  Update([](JobProgress& progress) { progress = {}; });
  worker_ = engine::Worker(threadName_, [this](const std::stop_token& stop) { Run(stop); });
}

void FileJob::Cancel() {
  cancelled_ = true;
  worker_.Cancel();
}

void FileJob::Join() {
  worker_.Join();
}

JobProgress FileJob::Progress() const {
  const std::lock_guard lock(mutex_);
  return progress_;
}

void FileJob::Run(const std::stop_token& stop) {
  stop_ = stop;
  JobState end = JobState::Failed;
  std::string error;
  try {
    end = Work();
  } catch (const Cancelled&) {
    end = JobState::Cancelled;
  } catch (const std::exception& failure) {
    error = failure.what();
    // A failure that comes after a stop was asked for counts as the stop, though its reason is
    // still kept.
    if (stop.stop_requested()) end = JobState::Cancelled;
    Log(failedWord_ + error);
  }
  Update([&](JobProgress& progress) {
    progress.State = end;
    if (!error.empty()) progress.Error = error;
  });
}

void FileJob::SetState(JobState state, const std::string& archive) {
  Update([&](JobProgress& progress) {
    progress.State = state;
    progress.Archive = archive;
    progress.StepFraction = 0;
  });
}

void FileJob::Retry(int tries, const std::function<void()>& attempt) {
  for (int number = 1;; ++number) try {
      return attempt();
    } catch (const TransferError& failure) {
      ThrowIfStopped(stop_);
      Log(fmt::format("{} (try {} of {})", failure.what(), number, tries));
      Update([&](JobProgress& progress) { progress.Error = failure.what(); });
      if (number == tries) throw;
      WaitAfter(number);
    }
}

void FileJob::WaitAfter(int failedTries) {
  const auto until = std::chrono::steady_clock::now() + settings_.Wait(failedTries);
  // Kept so that the screen shows the earlier state again when the next try begins.
  const auto before = Progress();
  std::mutex mutex;
  std::condition_variable_any never;
  std::unique_lock lock(mutex);
  while (true) {
    const auto left = until - std::chrono::steady_clock::now();
    if (left <= left.zero()) break;
    Update([&](JobProgress& progress) {
      progress.State = JobState::WaitingForTry;
      // Rounded up, so 1.2 seconds left show as 2, and 0 does not show while the wait lasts.
      progress.SecondsToNextTry =
          static_cast<int>(std::chrono::ceil<std::chrono::seconds>(left).count());
    });
    // Nothing notifies this. It wakes after at most 100 ms to renew the countdown, or at once on a
    // stop.
    never.wait_for(lock, stop_, std::min<std::chrono::nanoseconds>(left, milliseconds(100)),
                   [] { return false; });
    ThrowIfStopped(stop_);
  }
  Update([&](JobProgress& progress) {
    progress.State = before.State;
    progress.SecondsToNextTry = 0;
  });
}

}  // namespace gamefiles
