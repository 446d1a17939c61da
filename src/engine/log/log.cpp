/*
 * Collects lines from any thread and leaves the writing to a single one. `Send` calls the
 * receivers of the logging thread at once, queues the line for those of the main thread, and
 * appends it to a buffer; `WriteAll` swaps that buffer out, writes it, and calls the receivers of
 * errors. Two counters, `sent_` and `done_`, let `Flush` wait for the writer. Each line carries
 * the receivers that led to it, also across threads, so that none hears the echo of its own work.
 */
#include "engine/log/log.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <fcntl.h>
#include <mutex>
#include <optional>
#include <thread>
#include <unistd.h>
#include <utility>
#include <vector>

#include "engine/log/hidden_texts.h"
#include "engine/log/logged_errors.h"
#include "engine/log/stack_trace.h"
#include "engine/log/type_name.h"
#include "engine/platform/signals.h"

namespace engine {

namespace {

// Started without one, the first file or connection that is opened gets its number.
const bool HasOutput = fcntl(STDOUT_FILENO, F_GETFD) >= 0;

struct Receiver {
  std::optional<LogThread> Thread;  // none: that of the log, for errors
  LogReceiver Hear;
  // Taking a receiver off the list isn't enough: another thread may be going through an older copy
  // of that list.
  std::atomic<bool> Live{true};
};
using Receivers = std::vector<std::shared_ptr<Receiver>>;

// A line with the receivers whose own work has caused it: these don't hear it.
struct Sent {
  LogLine Line;
  std::vector<const Receiver*> Causes;
};

thread_local std::vector<const Receiver*> activeReceivers;

// Whatever the receiver logs meanwhile gets the line's causes and the receiver itself as causes.
// If A's line makes B log, that line has A and B as causes and neither hears it, so two receivers
// can't keep each other going. An exception from the receiver is logged in the same scope, and
// doesn't come back to it either.
void Hand(const Sent& sent, Receiver& receiver) {
  if (!receiver.Live || std::ranges::find(sent.Causes, &receiver) != sent.Causes.end()) return;
  const auto before = activeReceivers;
  activeReceivers = sent.Causes;
  activeReceivers.push_back(&receiver);
  Guarded([&] { receiver.Hear(sent.Line); });
  activeReceivers = before;
}

// Lives as long as the process; its thread ends with the last line.
class Center {
 public:
  static Center& Get() {
    static Center* const center = [] {
      auto* made = new Center;
      // The writer is detached and would end with the process, so the exit waits for the lines
      // that are still on their way.
      std::atexit([] { Get().Flush(); });
      return made;
    }();
    return *center;
  }

  void Send(LogLine line) {
    const auto receivers = receivers_.load(std::memory_order_acquire);
    if (!receivers || receivers->empty()) return Write({std::move(line), {}});
    const Sent sent{std::move(line), activeReceivers};
    bool forMain = false;
    for (const auto& receiver : *receivers) {
      if (receiver->Thread == LogThread::Logging) Hand(sent, *receiver);
      forMain |= receiver->Thread == LogThread::Main;
    }
    if (forMain) {
      std::lock_guard lock(mainMutex_);
      // Queued once, however many receivers the main thread has.
      forMain_.push_back(sent);
    }
    Write(sent);
  }

  void DeliverToMain() {
    std::vector<Sent> due;
    {
      std::lock_guard lock(mainMutex_);
      // The lock is released before the receivers run: one that logs comes back into `Send`, which
      // takes the same mutex. Its line then waits for the next call.
      due.swap(forMain_);
    }
    if (due.empty()) return;
    // Never null here: a line is queued only when there is a list, and `Change` always stores one.
    const auto receivers = receivers_.load();
    for (const Sent& sent : due)
      for (const auto& receiver : *receivers)
        if (receiver->Thread == LogThread::Main) Hand(sent, *receiver);
  }

  Subscription Receive(std::optional<LogThread> thread, LogReceiver hear) {
    auto receiver = std::make_shared<Receiver>(thread, std::move(hear));
    Change([&](Receivers& all) { all.push_back(receiver); });
    return Subscription([this, receiver] {
      receiver->Live = false;
      Change([&](Receivers& all) { std::erase(all, receiver); });
    });
  }

  void SetFile(const std::string& path) {
    // The lines so far still belong into the old file.
    Flush();
    std::lock_guard lock(fileMutex_);
    if (file_ >= 0) close(file_);
    file_ = path.empty() ? -1 : open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  }
  void SetEcho(bool on) { echo_ = on; }

  void Flush() {
    std::unique_lock lock(mutex_);
    // Fixed at the start, so lines that other threads add meanwhile don't prolong the wait. A
    // receiver of errors shouldn't flush: it runs on the writer's thread, which can't advance
    // `done_` until it returns, so the full time would pass.
    const auto upTo = sent_;
    // Not for ever: a forked process has no writer.
    written_.wait_for(lock, std::chrono::seconds(5), [&] { return done_ >= upTo; });
  }

 private:
  Center() {
    std::thread([this] { WriteAll(); }).detach();
  }

  template <class Edit>
  void Change(const Edit& edit) {
    // Keeps two changes from starting at the same list, where the later store would undo the
    // other.
    std::lock_guard lock(changing_);
    const auto now = receivers_.load();
    auto next = std::make_shared<Receivers>(now ? *now : Receivers());
    edit(*next);
    receivers_.store(std::move(next));
  }

  // The text is copied into one long one, so nothing is freed on another thread than it came from.
  void Write(const Sent& sent) {
    const LogLine& line = sent.Line;
    bool idle;
    {
      std::lock_guard lock(mutex_);
      if (line.Level != LogLevel::Log) waiting_.Text.append(NameOf(line.Level)).append(": ");
      waiting_.Text.append(line.Text).push_back('\n');
      // Notes where the error's text ends, so its stack can be put there later. The comparison
      // relies on `LogLevel` listing errors, asserts and exceptions last.
      if (line.Level >= LogLevel::Error) waiting_.Errors.emplace_back(waiting_.Text.size(), sent);
      ++sent_;
      // Only the first line after the writer fell asleep has to wake it. The flag changes under
      // the mutex, so no wake-up is lost.
      idle = std::exchange(asleep_, false);
    }
    if (idle) wake_.notify_one();
  }

  void WriteAll() {
    // Whoever reads the output may go: that must not end the game.
    IgnoreBrokenPipes();
    Lines lines;
    for (std::size_t taken = 0;;) {
      {
        std::unique_lock lock(mutex_);
        // The batch counts as written only now, after its receivers have been called too.
        done_ = taken;
        written_.notify_all();
        while (waiting_.Text.empty()) {
          asleep_ = true;
          wake_.wait(lock);
        }
        asleep_ = false;
        // The two buffers change places, and clearing them below keeps their memory for the next
        // batch.
        std::swap(lines, waiting_);
        // Read under the same lock as the swap, so it covers exactly the lines that were taken.
        taken = sent_;
      }
      std::size_t from = 0;
      // With "a\nError: b\nc\n" the error ends at 11: the first 11 bytes are written, then the
      // stack, and "c" follows after the loop.
      for (const auto& [end, error] : lines.Errors) {
        Put(std::string_view(lines.Text).substr(from, end - from));
        // The symbols are read here, so the thread that logged the error doesn't wait for them.
        Put(error.Line.Stack());
        from = end;
        if (const auto receivers = receivers_.load())
          for (const auto& receiver : *receivers)
            if (!receiver->Thread) Hand(error, *receiver);
      }
      Put(std::string_view(lines.Text).substr(from));
      lines.Text.clear();
      lines.Errors.clear();
    }
  }

  void Put(std::string_view text) {
    if (echo_ && HasOutput) Put(STDOUT_FILENO, text);
    // Keeps `SetFile` from closing the file during a write.
    std::lock_guard lock(fileMutex_);
    if (file_ >= 0) Put(file_, text);
  }

  // A full disk or a closed terminal ends no game.
  static void Put(int file, std::string_view text) {
    while (!text.empty()) {
      const auto size = write(file, text.data(), text.size());
      if (size <= 0) return;
      text.remove_prefix(static_cast<std::size_t>(size));
    }
  }

  std::mutex mutex_;  // the lines on their way to the writer
  std::condition_variable wake_, written_;
  struct Lines {
    std::string Text;
    std::vector<std::pair<std::size_t, Sent>> Errors;  // behind which their stacks go
  } waiting_;
  // Counts of lines, both guarded by `mutex_`; `done_` never gets ahead of `sent_`.
  std::size_t sent_ = 0, done_ = 0;
  bool asleep_ = false;

  std::mutex fileMutex_;
  int file_ = -1;
  std::atomic<bool> echo_{true};

  std::mutex changing_;
  std::atomic<std::shared_ptr<const Receivers>> receivers_;
  std::mutex mainMutex_;
  std::vector<Sent> forMain_;
};

}  // namespace

std::string_view NameOf(LogLevel level) {
  // In the order of `LogLevel`, whose value is the index.
  constexpr std::string_view Names[] = {"Log", "Warning", "Error", "Assert", "Exception"};
  return Names[static_cast<int>(level)];
}

std::string LogLine::Stack() const {
  return Trace ? Trace->Text() : std::string();
}

void Log(std::string text) {
  Center::Get().Send({LogLevel::Log, std::move(text), nullptr});
}

void LogWarning(std::string text) {
  Center::Get().Send({LogLevel::Warning, std::move(text), nullptr});
}

void LogError(std::string text) {
  // The 1 leaves out the frame of `LogError` itself, so the stack begins at its caller. Texts are
  // masked from this level up; plain lines and warnings go out as they are.
  Center::Get().Send({LogLevel::Error, MaskSecrets(text), StackTrace::Here(1)});
}

void LogAssert(bool holds, std::string text) {
  if (!holds) Center::Get().Send({LogLevel::Assert, MaskSecrets(text), StackTrace::Here(1)});
}

void LogException(std::exception_ptr error) {
  // Nothing is being handled when this is called outside of a `catch` without an argument.
  if (!error) return;
  Center::Get().Send({LogLevel::Exception, MaskSecrets(TextOf(error)), StackTrace::Of(error)});
}

Subscription ReceiveLog(LogThread thread, LogReceiver receiver) {
  return Center::Get().Receive(thread, std::move(receiver));
}

Subscription ReceiveLoggedErrors(LogReceiver receiver) {
  return Center::Get().Receive(std::nullopt, std::move(receiver));
}

void DeliverLog() {
  Center::Get().DeliverToMain();
}
void WriteLogTo(const std::string& path) {
  Center::Get().SetFile(path);
}
void SetLogEcho(bool on) {
  Center::Get().SetEcho(on);
}
void FlushLog() {
  Center::Get().Flush();
}

}  // namespace engine
