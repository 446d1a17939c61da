/*
 * Runs the chosen rows under the fuzzing library, each in a forked child, and counts the children
 * that didn't end with status 0. The library calls Read with bytes but not with a row, so Run sets
 * the global current before it starts the driver. With one row's name and a file, nothing is
 * forked: the file is read once in this process and its time printed. Half of the processors, and
 * at least one, are kept busy, and the time given is shared out among the rows.
 */
#include <algorithm>
#include <charconv>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fmt/format.h>
#include <map>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "fuzz/rows.h"
#include "support/temporary_folder.h"

// By the fuzzing library, with a `main` of its own.
extern "C" int LLVMFuzzerRunDriver(int* count, char*** arguments,
                                   int (*read)(const std::uint8_t* data, std::size_t size));

namespace {

using fuzz::Row;

constexpr const char* Usage =
    "fuzz [SECONDS] [NAME...]\n"
    "Feeds every reader of bytes with damaged ones, side by side, for about so long in all; "
    "without\n"
    "a time each has a second. With names, those only. What breaks one is left in the folder\n"
    "fuzz-findings: mend it, and keep the file in tests/fuzz/seeds/NAME.\n"
    "fuzz NAME FILE\n"
    "Reads that file once and tells how long it took.\n";

// Of the processor: other programs of a busy machine don't count. The library's own limit, by the
// clock, is for what never ends.
constexpr double LongestRead = 5, LongestWait = 100;

// Has to be set before the first SecondsOfRead. A fork copies it, so the children, each with a row
// of its own, don't disturb one another.
const Row* current = nullptr;

// An exception derived from std::exception counts as a normal end and its time is measured too.
// Anything else that is thrown passes through and ends the process.
double SecondsOfRead(engine::ByteView bytes) {
  const std::clock_t start = std::clock();
  try {
    current->Read(bytes);
  } catch (const std::exception&) {
    // Refused, as it should be.
  }
  return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
}

int Read(const std::uint8_t* data, std::size_t size) {
  const double took = SecondsOfRead({reinterpret_cast<const std::byte*>(data), size});
  // Checked after the read has returned, so a read that never ends is left to the library's
  // -timeout. The abort makes the library keep the input under the artifact prefix, as it does for
  // a crash.
  if (took > LongestRead) {
    fmt::print("{} took {:.1f} s for {} bytes\n", current->Name, took, size);
    std::abort();
  }
  return 0;
}

// Never returns: the library ends the process.
[[noreturn]] void Run(const Row& row, int seconds) {
  current = &row;
  engine::SetLogEcho(false);
  const tests::TemporaryFolder corpus;
  // A row without Seeds, such as image-code, starts from an empty folder, and from its kept seeds
  // if it has some.
  if (row.Seeds) {
    int number = 0;
    for (const auto& seed : row.Seeds()) engine::WriteFile(corpus / std::to_string(number++), seed);
  }
  std::vector<std::string> arguments{"fuzz",
                                     fmt::format("-max_total_time={}", seconds),
                                     fmt::format("-timeout={}", LongestWait),
                                     fmt::format("-report_slow_units={}", LongestWait),
                                     "-rss_limit_mb=3000",
                                     "-max_len=200000",
                                     "-detect_leaks=0",
                                     "-verbosity=0",
                                     fmt::format("-artifact_prefix=fuzz-findings/{}-", row.Name),
                                     corpus.Path().string()};
  const auto kept = std::filesystem::path(TORNVALE_FUZZ_SEEDS) / row.Name;
  // Comes after the temporary folder because the library writes new inputs into the first folder
  // it is given; the kept seeds are just read.
  if (is_directory(kept)) arguments.push_back(kept.string());
  // These point into the strings of arguments, which must not change from here on. The count is
  // taken before the closing null is added, as for the arguments of a main.
  std::vector<char*> pointers;
  for (auto& argument : arguments) pointers.push_back(argument.data());
  int count = static_cast<int>(pointers.size());
  pointers.push_back(nullptr);
  char** all = pointers.data();
  const int result = LLVMFuzzerRunDriver(&count, &all, Read);
  // Where the driver does return, _Exit runs no destructors, so the folder is removed by hand
  // first.
  std::filesystem::remove_all(corpus.Path());
  std::_Exit(result);
}

}  // namespace

int main(int count, char** arguments) {
  int seconds = 0;
  std::vector<std::string_view> names(arguments + 1, arguments + count);
  if (!names.empty()) {
    const std::string_view first = names[0];
    // For "30" this sets seconds and the word is dropped from the names; for "regions" it reports
    // an error, seconds stays 0 and the word stays a name.
    const auto [end, error] = std::from_chars(first.data(), first.data() + first.size(), seconds);
    if (first.starts_with("-")) {
      std::fputs(Usage, stdout);
      return 0;
    }
    if (error == std::errc()) names.erase(names.begin());
  }
  std::vector<const Row*> rows;
  for (const auto& list :
       {fuzz::FileRows(), fuzz::TableRows(), fuzz::MessageRows(), fuzz::ListRows()})
    for (const Row& row : list)
      if (names.empty() || std::ranges::find(names, row.Name) != names.end()) rows.push_back(&row);

  // The file's path is among the names too but picks no row, so two names with one row found mean
  // NAME FILE.
  if (rows.size() == 1 && names.size() == 2 && std::filesystem::is_regular_file(names[1])) {
    current = rows[0];
    fmt::print("{:.3f} s\n", SecondsOfRead(engine::ReadFile(names[1])));
    return 0;
  }

  // With 8 processors 4 children run at once, so 60 seconds for 20 rows give 60 * 4 / 20 = 12
  // seconds each. Without a time the product is 0 and the lower bound makes it 1. The bound of
  // sideBySide covers a single processor, where the half is 0, and an unknown count, reported as
  // -1.
  const std::size_t sideBySide = std::max(1L, sysconf(_SC_NPROCESSORS_ONLN) / 2);
  const int each = std::max<int>(
      1, seconds * static_cast<int>(sideBySide) / std::max<int>(1, static_cast<int>(rows.size())));
  std::filesystem::create_directories("fuzz-findings");
  std::map<pid_t, const Row*> running;
  int broken = 0;
  for (std::size_t next = 0; next < rows.size() || !running.empty();) {
    // Children are started while there is room; otherwise the loop waits for one to end, which
    // makes room for the next.
    if (next < rows.size() && running.size() < sideBySide) {
      const Row* row = rows[next++];
      // Unwritten output would be copied into the child by the fork and could appear twice.
      std::fflush(stdout);
      const pid_t child = fork();
      if (child == 0) Run(*row, each);
      running[child] = row;
      continue;
    }
    int status = 0;
    const pid_t ended = wait(&status);
    if (ended < 0) break;
    const Row& row = *running.extract(ended).mapped();
    // The raw status is 0 just for an exit with code 0; another code or a signal counts as broken.
    if (status == 0) continue;
    ++broken;
    fmt::print("{} is broken: see fuzz-findings\n", row.Name);
  }
  fmt::print("{} readers, {} s each, {} broken\n", rows.size(), each, broken);
  return broken > 0;
}
