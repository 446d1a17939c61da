/*
 * Checks the way of a log line from the call that logs it to its receivers, to a file and to the
 * listeners for errors. Direct receivers run within the logging call, those of the main thread
 * wait for DeliverLog, and those for errors run on another thread that FlushLog waits for.
 */
#include "engine/log/log.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <iterator>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

#include "engine/log/hidden_texts.h"
#include "engine/log/logged_errors.h"
#include "engine/log/type_name.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A receiver doesn't hear what it logs itself, or both of these would call themselves without end.
// The others do hear it.
TEST(Log, ReachesTheReceiversOfEachThread) {
  std::vector<std::string> here, main;
  auto direct = ReceiveLog(LogThread::Logging, [&](const LogLine& line) {
    here.push_back(std::string(NameOf(line.Level)) + ": " + line.Text);
    if (line.Text == "first") LogWarning("caused here");  // not heard by itself
  });
  const auto later = ReceiveLog(LogThread::Main, [&](const LogLine& line) {
    main.push_back(line.Text);
    Log("caused by " + line.Text);
  });
  Log("first");
  std::thread([] { LogError("second"); }).join();
  EXPECT_THAT(here, ElementsAre("Log: first", "Error: second"));
  EXPECT_THAT(main, IsEmpty());
  DeliverLog();
  // "caused here" comes before "first" because the direct receiver logs it while "first" is still
  // on its way to the main queue.
  EXPECT_THAT(main, ElementsAre("caused here", "first", "second"));
  DeliverLog();
  // The lines logged by the main receiver during delivery don't come back to it, so the count
  // stays at three.
  EXPECT_EQ(main.size(), 3u);
  // The direct receiver has also heard the three "caused by" lines, which must go before the check
  // below.
  here.clear();
  direct.End();
  Log("third");
  EXPECT_THAT(here, IsEmpty());
}

TEST(Log, WritesLinesWithTheStacksOfErrors) {
  const std::string file = testing::TempDir() + "log-test.log";
  std::filesystem::remove(file);
  WriteLogTo(file);
  Log("plain");
  LogAssert(true, "holds");
  LogAssert(false, "a gate is open");
  // The text stays hidden while this value lives, so it has to outlast the LogError below.
  const auto password = HideText("open sesame");
  LogError("he said open sesame");
  try {
    throw std::domain_error("no road");
  } catch (...) {
    LogException();
  }
  WriteLogTo("");
  std::ifstream in(file);
  const std::string text{std::istreambuf_iterator<char>(in), {}};
  EXPECT_THAT(text, testing::StartsWith("plain\nAssert: a gate is open\nat "));
  EXPECT_THAT(text, HasSubstr("\nError: he said ***\nat "));
  EXPECT_THAT(text, HasSubstr("\nException: domain_error: no road\nat "));
  EXPECT_THAT(text, HasSubstr("tests/engine/log/log_test.cpp:"));
  EXPECT_THAT(text, testing::Not(HasSubstr("holds")));
  std::filesystem::remove(file);
}

// Plain lines and warnings are left out, and so is the error the listener logs itself.
TEST(Log, TellsErrorsWhereReadingTheirStacksHoldsNobodyUp) {
  std::vector<std::string> heard;
  std::thread::id where;
  const Subscription errors = ReceiveLoggedErrors([&](const LogLine& line) {
    heard.push_back(line.Text);
    where = std::this_thread::get_id();
    LogError("caused here");
  });
  Log("plain");
  LogWarning("late");
  LogError("broken");
  LogException(std::make_exception_ptr(std::runtime_error("thrown nowhere")));
  // The listener writes heard and where on its own thread, so they may be read only after this.
  FlushLog();
  EXPECT_THAT(heard, ElementsAre("broken", "runtime_error: thrown nowhere"));
  EXPECT_NE(where, std::this_thread::get_id());
}

// Standard exceptions give their type and message, other values just their type, without
// namespaces. The check looks at the beginning because the arguments of vector< are spelled
// differently by different libraries.
TEST(Log, NamesWhatWasThrown) {
  struct Odd {};
  const std::pair<std::exception_ptr, const char*> thrown[] = {
      {std::make_exception_ptr(std::runtime_error("x: y")), "runtime_error: x: y"},
      {std::make_exception_ptr(7), "int"},
      {std::make_exception_ptr(std::vector<std::string>()), "vector<"},
      {std::make_exception_ptr(Odd()), "Odd"},
  };
  for (const auto& [error, text] : thrown) EXPECT_THAT(TextOf(error), testing::StartsWith(text));
}

}  // namespace
}  // namespace engine
