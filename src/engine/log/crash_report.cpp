/*
 * Writes a raw report while a fatal signal is being handled, and makes a readable stack of it in a
 * later run. `WatchForCrashes` fills static buffers beforehand, because `Report` may not allocate.
 * `TakeCrashReport` reads the parts in the order in which `Report` wrote them, and moves the
 * addresses from the old run's load map to that of this run. An exception that nobody catches is
 * logged and raised as an event first; the `abort` behind it then arrives at the same signal
 * handler.
 */
#include "engine/log/crash_report.h"

#include <array>
#include <charconv>
#include <csignal>
#include <cstring>
#include <ctime>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <sstream>
#include <string_view>
#include <sys/stat.h>
#include <unistd.h>
#include <unwind.h>
#include <vector>

#include "engine/log/log.h"
#include "engine/log/stack_trace.h"
#include "engine/log/type_name.h"

namespace engine {

namespace {

// The file: a line with the program's build, one with the signal's number, the addresses, a line
// "maps", and the system's list of what was loaded where.
constexpr std::string_view MapsMark = "maps";
constexpr const char* LoadedParts = "/proc/self/maps";

struct FatalSignal {
  int Number;
  std::string_view Name;
};
constexpr FatalSignal FatalSignals[] = {
    {SIGSEGV, "SIGSEGV"}, {SIGABRT, "SIGABRT"}, {SIGBUS, "SIGBUS"},
    {SIGFPE, "SIGFPE"},   {SIGILL, "SIGILL"},
};

std::array<char, 1024> crashFile;
std::array<char, 64> build;
std::array<char, 64 * 1024> signalStack;  // a thread whose own stack is full can report too

// Size and time of the program file: addresses mean nothing in another one.
std::string BuildOfThis() {
  struct stat about {};
  if (stat("/proc/self/exe", &about) != 0) return "?";
  return std::to_string(about.st_size) + "-" + std::to_string(about.st_mtime);
}

// Only what a signal handler may do from here on: no memory, no locks.
void Put(int file, std::string_view text) {
  // `write` may take only a part, so the rest is tried again; an error ends the attempt silently.
  while (!text.empty()) {
    const auto size = write(file, text.data(), text.size());
    if (size <= 0) return;
    text.remove_prefix(static_cast<std::size_t>(size));
  }
}

void PutNumber(int file, std::uint64_t number, int base) {
  // Room enough for 64 bits: at most 20 digits in decimal or 16 in hex, and the line break.
  std::array<char, 24> digits;
  const auto end = std::to_chars(digits.data(), digits.data() + digits.size(), number, base).ptr;
  *end = '\n';
  Put(file, {digits.data(), static_cast<std::size_t>(end + 1 - digits.data())});
}

void Report(int signal) {
  const int file = open(crashFile.data(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return;
  Put(file, build.data());
  Put(file, "\n");
  PutNumber(file, static_cast<std::uint64_t>(signal), 10);
  struct Walk {
    int File;
    bool Begun = false;  // at the function that the signal has interrupted
  } walk{file};
  _Unwind_Backtrace(
      [](_Unwind_Context* context, void* argument) {
        auto& [into, begun] = *static_cast<Walk*>(argument);
        int interrupted = 0;
        const auto address = _Unwind_GetIPInfo(context, &interrupted);
        if (address == 0) return _URC_END_OF_STACK;
        begun |= interrupted != 0;
        // The walk starts within the handler, so frames are left out until the interrupted one.
        // The callers above it are known by return addresses, which may belong to the next line
        // already: 0x1005 is written as 1004, but stays 1005 for the interrupted function.
        if (begun) PutNumber(into, address - (interrupted ? 0 : 1), 16);
        return _URC_NO_REASON;
      },
      &walk);
  Put(file, MapsMark);
  Put(file, "\n");
  // The map is copied along because the next run may load the same files at other addresses.
  if (const int maps = open(LoadedParts, O_RDONLY | O_CLOEXEC); maps >= 0) {
    std::array<char, 4096> part;
    for (ssize_t size; (size = read(maps, part.data(), part.size())) > 0;)
      Put(file, {part.data(), static_cast<std::size_t>(size)});
    close(maps);
  }
  close(file);
}

// The signal is blocked while its own handler runs, so `raise` leaves it pending, and the process
// ends when this function returns. `SA_RESETHAND` has restored the default action by then; without
// it the handler would be entered again and again.
extern "C" void HandleFatalSignal(int signal) {
  Report(signal);
  constexpr timespec ForTheLastLines{.tv_sec = 0, .tv_nsec = 100'000'000};
  nanosleep(&ForTheLastLines, nullptr);  // the log's own thread is still writing
  raise(signal);                         // the old way of ending is back in force
}

// A part of a file that is loaded somewhere.
struct LoadedPart {
  std::uintptr_t Begin = 0, End = 0, Offset = 0;
  std::string File;
};

// Reads lines such as "5000-7000 r-xp 00001000 08:01 42 /usr/lib/a.so", with the numbers in hex.
// The path is the rest of the line, so it may hold spaces. Memory that has no path is left out, as
// there is nothing to find it by in another run.
std::vector<LoadedPart> ReadParts(std::istream& from) {
  std::vector<LoadedPart> parts;
  for (std::string line; std::getline(from, line);) {
    std::istringstream words(line);
    LoadedPart part;
    char dash = 0;
    std::string rights, device, node;
    words >> std::hex >> part.Begin >> dash >> part.End >> rights >> part.Offset >> device >> node;
    std::getline(words >> std::ws, part.File);
    if (words && !part.File.empty()) parts.push_back(std::move(part));
  }
  return parts;
}

// Where the code of that address stands in this run; none when it isn't loaded.
void* Here(std::uintptr_t address, const std::vector<LoadedPart>& then,
           const std::vector<LoadedPart>& now) {
  for (const LoadedPart& old : then) {
    if (address < old.Begin || address >= old.End) continue;
    // The offset in the file is what both runs share. With an old part at 0x5000 and offset
    // 0x1000, address 0x5234 is 0x1234 in the file; if that part now begins at 0x9000, the result
    // is 0x9234.
    const auto offset = address - old.Begin + old.Offset;
    for (const LoadedPart& part : now)
      if (part.File == old.File && offset >= part.Offset &&
          offset < part.Offset + (part.End - part.Begin))
        return reinterpret_cast<void*>(part.Begin + (offset - part.Offset));
  }
  return nullptr;
}

Event<UnhandledException>& Unhandled() {
  // Never destroyed, so that a thread which fails during the process's exit still finds it.
  static auto& event = *new Event<UnhandledException>;
  return event;
}

[[noreturn]] void EndUnhandled() {
  // There is no exception when `std::terminate` was called for another reason, such as destroying
  // a thread that is still joinable; then only the abort is left.
  if (const auto error = std::current_exception()) {
    const auto trace = StackTrace::Of(error);
    const std::string text = TextOf(error);
    // The first ": " divides type and message: "std::runtime_error: a: b" gives
    // "std::runtime_error" and "a: b". Without one the whole text is the type.
    const auto colon = text.find(": ");
    LogException(error);
    // A listener that throws must not keep the flush and the abort from happening.
    Guarded([&] {
      Unhandled().Raise({text.substr(0, colon),
                         colon == std::string::npos ? std::string() : text.substr(colon + 2),
                         trace ? trace->Text() : std::string()});
    });
    // Another thread writes the log, and `abort` would stop it before the last lines are out.
    FlushLog();
  }
  std::abort();
}

}  // namespace

void WatchForCrashes(const std::string& file) {
  // The zero byte at the end needs room too, so 1023 bytes is the longest path.
  if (file.size() >= crashFile.size()) throw std::invalid_argument("the path is too long: " + file);
  std::memcpy(crashFile.data(), file.c_str(), file.size() + 1);
  const std::string thisBuild = BuildOfThis();
  // At most 63 bytes are copied, so the last byte of the static array stays zero and `Report` can
  // read it as a C string.
  std::memcpy(build.data(), thisBuild.c_str(), std::min(thisBuild.size() + 1, build.size() - 1));
  StackTrace::Here();  // loads the unwinder, which a signal handler couldn't

  const stack_t stack{.ss_sp = signalStack.data(), .ss_flags = 0, .ss_size = signalStack.size()};
  // This holds for the calling thread only; handlers on threads without such a stack run on the
  // thread's own.
  sigaltstack(&stack, nullptr);
  struct sigaction action {};
  action.sa_handler = HandleFatalSignal;
  action.sa_flags = SA_ONSTACK | SA_RESETHAND;
  for (const FatalSignal& signal : FatalSignals) sigaction(signal.Number, &action, nullptr);
  std::set_terminate(EndUnhandled);
}

std::optional<CrashReport> TakeCrashReport(const std::string& file) {
  std::ifstream in(file);
  std::string thatBuild, line;
  int number = 0;
  if (!std::getline(in, thatBuild) || !(in >> number)) return std::nullopt;
  std::vector<std::uintptr_t> addresses;
  // The marker ends the addresses. If the report breaks off before it, the loop stops at the end
  // of the file, the old map is empty and no frame is found.
  while (in >> line && line != MapsMark) {
    std::uintptr_t address = 0;
    std::from_chars(line.data(), line.data() + line.size(), address, 16);
    addresses.push_back(address);
  }
  std::getline(in, line);
  const auto then = ReadParts(in);
  in.close();
  // Removed before the build is compared, so a report from another build is told once as well.
  std::filesystem::remove(file);

  CrashReport report{"signal " + std::to_string(number), {}};
  for (const FatalSignal& signal : FatalSignals)
    if (signal.Number == number) report.Title = signal.Name;
  if (thatBuild != BuildOfThis()) {
    report.Stack = "at ? () in another build\n";
    return report;
  }
  std::ifstream maps(LoadedParts);
  const auto now = ReadParts(maps);
  std::vector<void*> frames;
  for (const auto address : addresses)
    if (void* here = Here(address, then, now)) frames.push_back(here);
  report.Stack = StackTrace(std::move(frames)).Text();
  return report;
}

Subscription OnUnhandledException(std::function<void(const UnhandledException&)> listener) {
  return Unhandled().Subscribe(std::move(listener));
}

}  // namespace engine
