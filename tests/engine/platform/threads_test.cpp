/*
 * Exercises the classes that carry work across threads: Worker, held work, ThreadPool,
 * MessageQueue and Timers. Results come back through atomics, futures or a queue, so the checks
 * wait for an event rather than sleep for a guessed time. Much of it concerns endings: who waits
 * for whom, and what happens to work not yet done.
 */
#include <atomic>
#include <condition_variable>
#include <gmock/gmock.h>
#include <mutex>
#include <stdexcept>

#include "engine/platform/held_work.h"
#include "engine/platform/message_queue.h"
#include "engine/platform/thread_pool.h"
#include "engine/platform/timers.h"
#include "engine/platform/worker.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Worker, EndCancelsAndWaits) {
  std::atomic<bool> ended = false;
  {
    Worker worker("a name of more than fifteen letters", [&](std::stop_token stop) {
      std::mutex mutex;
      std::condition_variable_any never;
      std::unique_lock lock(mutex);
      // The condition is never true, so a stop request alone ends this wait. The Worker's
      // destructor has to send it and then wait, or ended would still be false below.
      never.wait(lock, stop, [] { return false; });
      ended = true;
    });
    EXPECT_TRUE(worker.Running());
  }
  EXPECT_TRUE(ended);
}

TEST(Worker, JoinHandsOnTheError) {
  Worker worker("fails", [](std::stop_token) { throw std::runtime_error("no disk"); });
  EXPECT_THROW(worker.Join(), std::runtime_error);
  EXPECT_FALSE(worker.Running());
  // The error was handed over by the first Join, so a second one returns quietly.
  worker.Join();
}

// Counts who has run: "other" at once in its constructor, which makes 1, then "awaited" at its
// Join, which makes 2. The job of "ended" is destroyed while held and never runs, so the release
// adds just "slow" and makes 3.
TEST(Worker, HeldJobsWaitForTheirRelease) {
  WorkAtOnce();
  HoldWork("slow");
  int done = 0;
  const auto job = [&done](const std::stop_token&) { ++done; };
  const Worker other("other", job);
  EXPECT_EQ(done, 1);
  const Worker slow("slow", job);
  Worker awaited("slow", job);
  { const Worker ended("slow", job); }
  EXPECT_TRUE(slow.Running());
  awaited.Join();
  EXPECT_EQ(done, 2);
  ReleaseWork();
  EXPECT_FALSE(slow.Running());
  EXPECT_EQ(done, 3);
  // The switch outlives this test, so it is put back for the tests that follow.
  WorkAtOnce(false);
}

TEST(ThreadPool, RunsAllAndReportsErrors) {
  ThreadPool pool("pool", 3);
  std::vector<std::future<int>> results;
  for (int i = 0; i < 100; ++i) results.push_back(pool.Run([i] { return i * i; }));
  for (int i = 0; i < 100; ++i) EXPECT_EQ(results[i].get(), i * i);
  EXPECT_THROW(pool.Run([] { throw std::runtime_error("broken"); }).get(), std::runtime_error);
}

TEST(MessageQueue, KeepsOrderOfEachWriter) {
  MessageQueue<std::pair<int, int>> queue;
  std::vector<Worker> writers;
  for (int w = 0; w < 4; ++w)
    writers.emplace_back("writer", [&queue, w](std::stop_token) {
      for (int i = 0; i < 500; ++i) queue.Push({w, i});
    });
  // next holds the number expected from each writer. Messages of different writers may mix freely,
  // but those of one writer must come in the order pushed.
  int next[4] = {}, count = 0;
  while (count < 2000)
    for (auto [writer, number] : queue.WaitForAll(std::chrono::seconds(10))) {
      EXPECT_EQ(number, next[writer]++);
      ++count;
    }
  queue.Push({9, 9});
  // After Close, messages pushed earlier are still handed out and later ones are dropped. A wait
  // on the empty closed queue returns at once instead of after the hour.
  queue.Close();
  queue.Push({8, 8});
  EXPECT_THAT(queue.WaitForAll(std::chrono::hours(1)), ElementsAre(std::pair(9, 9)));
  EXPECT_TRUE(queue.WaitForAll(std::chrono::hours(1)).empty());
}

TEST(Timers, CallInTimeOrderUntilEnded) {
  using std::chrono::milliseconds;
  MessageQueue<std::string> heard;
  Timers timers;
  const auto later = timers.After(milliseconds(30), [&] { heard.Push("later"); });
  const auto sooner = timers.After(milliseconds(1), [&] { heard.Push("sooner"); });
  // It is due between the other two, so if End failed to stop it, it would be the second text
  // heard.
  auto never = timers.After(milliseconds(15), [&] { heard.Push("never"); });
  never.End();
  std::vector<std::string> all;
  while (all.size() < 2)
    for (auto& each : heard.WaitForAll(std::chrono::seconds(10))) all.push_back(std::move(each));
  EXPECT_THAT(all, ElementsAre("sooner", "later"));
}

TEST(Timers, EndingFromInsideAndOutlivingTheOwner) {
  std::promise<void> thrice;
  Subscription repeated;
  {
    Timers timers;
    std::promise<void> ready;
    // The first call can come on the timer's thread before repeated has been assigned. Each call
    // therefore waits for go, which is released after the assignment.
    repeated = timers.Every(std::chrono::milliseconds(1),
                            [&, go = ready.get_future().share(), count = 0]() mutable {
                              go.wait();
                              if (++count < 3) return;
                              // This runs inside the timer's own call, so End mustn't wait for
                              // that call to finish, or it would wait for itself.
                              repeated.End();
                              thrice.set_value();  // a fourth call would throw
                            });
    ready.set_value();
    thrice.get_future().wait();
  }
  // The subscription has outlived its Timers, and ending it again must do no harm.
  repeated.End();
}

}  // namespace
}  // namespace engine
