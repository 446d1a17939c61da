/*
 * Lets child processes die and checks in the parent what they have left behind: a report file for
 * the next start, and the text a listener printed on the way down.
 */
#include "engine/log/crash_report.h"

#include <csignal>
#include <cstdio>
#include <gmock/gmock.h>
#include <stdexcept>
#include <string>
#include <thread>

namespace engine {
namespace {

using testing::HasSubstr;

class CrashReportTest : public testing::Test {
 protected:
  // The dying process starts anew, so its code lies elsewhere than this one's.
  CrashReportTest() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }
  // Parent and child each build the fixture, so the path must come out the same in both.
  const std::string file_ = testing::TempDir() + "crash-report-test";
};

// Kept out of line so that the stack has a frame with this name.
[[gnu::noinline]] void WalkIntoTheAbyss() {
  std::raise(SIGSEGV);
  // With a call after it, raise can't become a tail call that would drop this frame.
  std::puts("still here");
}

TEST_F(CrashReportTest, TellsTheNextStartWhereAFatalSignalCame) {
  EXPECT_EXIT(
      {
        WatchForCrashes(file_);
        WalkIntoTheAbyss();
      },
      testing::KilledBySignal(SIGSEGV), "");
  const auto report = TakeCrashReport(file_);
  ASSERT_TRUE(report);
  EXPECT_EQ(report->Title, "SIGSEGV");
  EXPECT_THAT(report->Stack, HasSubstr("at engine::WalkIntoTheAbyss () in tests/engine/log/"));
  // Taking the report uses it up.
  EXPECT_FALSE(TakeCrashReport(file_));
}

// An exception that leaves a thread ends in std::terminate and so in SIGABRT. The final 1 in the
// pattern says that the stack named this test's file.
TEST_F(CrashReportTest, HearsOfExceptionsThatNobodyCatches) {
  EXPECT_EXIT(
      {
        WatchForCrashes(file_);
        const auto hearing = OnUnhandledException([](const UnhandledException& error) {
          std::fprintf(stderr, "%s|%s|%d\n", error.Type.c_str(), error.Message.c_str(),
                       error.Stack.find("crash_report_test") != std::string::npos);
        });
        std::thread([] { throw std::length_error("too long"); }).join();
      },
      testing::KilledBySignal(SIGABRT), "length_error\\|too long\\|1");
  EXPECT_EQ(TakeCrashReport(file_)->Title, "SIGABRT");
}

}  // namespace
}  // namespace engine
