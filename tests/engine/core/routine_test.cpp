/*
 * Checks when routines go on, how they end and where their errors go. Start runs a body at once up
 * to its first wait; after that StepFrame drives it, one frame of fixed length at a time. Most
 * tests let routines add words to `seen` and compare the order. Others count frames, live routines
 * or references to a local.
 */
#include "engine/core/routine.h"

#include <gmock/gmock.h>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/operation.h"
#include "engine/core/scene.h"
#include "engine/log/log.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Frames last exactly 0.1 game seconds.
class RoutineTest : public testing::Test {
 protected:
  struct Plain : Component {};

  RoutineTest() { engine.Time().SetCaptureRate(10); }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) engine.StepFrame();
  }
  // In which frame, counted from the start, each wait was over.
  int FramesUntil(Routine (*body)()) {
    const RoutineHandle handle = owner.Start(body());
    int frames = 0;
    // An empty body has ended before the first frame and gives 0. The limit keeps a wait that
    // never ends from hanging the test.
    while (handle && frames < 50) {
      engine.StepFrame();
      ++frames;
    }
    return frames;
  }

  // Declared before the references below, which are initialised from it in this order.
  Engine engine{{.Screen = ScreenKind::None}};
  Object& object = engine.Objects().Create("owner");
  Plain& owner = object.Add<Plain>();
  std::vector<std::string> seen;
};

TEST_F(RoutineTest, EachWaitLastsAsLongAsItSays) {
  EXPECT_EQ(FramesUntil([]() -> Routine { co_return; }), 0);
  EXPECT_EQ(FramesUntil([]() -> Routine { co_await NextFrame(); }), 1);
  EXPECT_EQ(FramesUntil([]() -> Routine { co_await engine::Frames(3); }), 3);
  // A wait for nothing still lasts until the next frame.
  EXPECT_EQ(FramesUntil([]() -> Routine { co_await engine::Frames(0); }), 1);
  EXPECT_EQ(FramesUntil([]() -> Routine { co_await Seconds(0); }), 1);
  EXPECT_EQ(FramesUntil([]() -> Routine { co_await Seconds(0.5); }), 5);
  EXPECT_EQ(FramesUntil([]() -> Routine { co_await RealSeconds(0); }), 1);
  EXPECT_EQ(FramesUntil([]() -> Routine { co_await EndOfFrame(); }), 1);
  EXPECT_EQ(FramesUntil([]() -> Routine {
              int asked = 0;
              // The condition is asked once a frame, first in the frame after the wait began, so
              // the fourth answer comes in frame 4.
              co_await Until([&] { return ++asked == 4; });
            }),
            4);
  EXPECT_EQ(FramesUntil([]() -> Routine {
              co_await Seconds(0.2);
              co_await NextFrame();
            }),
            3);
}

TEST_F(RoutineTest, RunsInTheOrderOfTheFrameAndAtMostTwiceInOne) {
  struct Stepped : Component {
    std::vector<std::string>* Seen = nullptr;
    void OnFrame() override {
      // Starts in the first frame only, while nothing has been noted. The body's first step runs
      // inside this call, hence "first step" before "frame".
      if (Seen->empty()) Start([this] { return Body(); });
      Seen->push_back("frame");
    }
    void OnLateStep() override { Seen->push_back("late"); }
    Routine Body() {
      Seen->push_back("first step");
      for (;;) {
        co_await NextFrame();
        Seen->push_back("due");
        co_await EndOfFrame();
        Seen->push_back("end");
      }
    }
  };
  object.Add<Stepped>().Seen = &seen;
  // In the second frame the body goes on twice, after OnFrame and again at the end. Its next wait
  // for a frame then holds until the third.
  Frames(2);
  EXPECT_THAT(seen, ElementsAre("first step", "frame", "late", "frame", "due", "late", "end"));
}

TEST_F(RoutineTest, EndsWithItsOwnerAndDestroysItsLocals) {
  const auto local = std::make_shared<int>(0);
  const auto hold = [local]() -> Routine {
    const auto held = local;
    for (;;) co_await NextFrame();
  };
  const auto destroyItself = [this, local]() -> Routine {
    const auto held = local;
    co_await NextFrame();
    // The routine isn't cut off here: it runs on to its next wait and is destroyed there, along
    // with `held`.
    owner.Owner().Destroy();
    seen.push_back("runs on to its next wait");
    co_await NextFrame();
    seen.push_back("never");
  };
  owner.Start(hold);
  const RoutineHandle stopped = owner.Start(hold);
  const RoutineHandle last = owner.Start(destroyItself);
  EXPECT_EQ(owner.LiveRoutines(), 3);
  // Stopping takes effect at once: the handle turns false and the count falls before another
  // frame.
  stopped.Stop();
  EXPECT_FALSE(stopped);
  EXPECT_EQ(owner.LiveRoutines(), 2);
  Frames(3);
  EXPECT_FALSE(last);
  EXPECT_THAT(seen, ElementsAre("runs on to its next wait"));
  // Any more would mean that a routine's frame, with its copy in `held`, still lives.
  EXPECT_EQ(local.use_count(), 3);  // this test's own: `local` and the two lambdas
}

TEST_F(RoutineTest, AnErrorReachesWhoeverWaitsElseTheLog) {
  std::vector<std::string> logged;
  const auto hearing = ReceiveLog(LogThread::Logging, [&](const LogLine& line) {
    logged.push_back(std::string(NameOf(line.Level)) + " " + line.Text);
  });
  const auto fail = [](int frames) -> Routine {
    // With 0 there is no wait at all, so the error is thrown while Start is still running.
    if (frames > 0) co_await engine::Frames(frames);
    throw std::runtime_error("no bridge after " + std::to_string(frames));
  };
  const auto wait = [&](int frames) -> Routine {
    try {
      // Waiting for a started routine and waiting for a bare one as a part both throw here, in the
      // one who waits.
      co_await owner.Start(fail(frames));
    } catch (const std::exception& error) {
      seen.push_back(std::string("heard: ") + error.what());
    }
    try {
      co_await fail(frames);
    } catch (const std::exception& error) {
      seen.push_back(std::string("part: ") + error.what());
    }
  };
  owner.Start(wait(0));
  EXPECT_THAT(seen, ElementsAre("heard: no bridge after 0", "part: no bridge after 0"));
  seen.clear();
  owner.Start(wait(2));
  // Two frames for the started routine and two more for the part, since they run one after the
  // other.
  Frames(4);
  EXPECT_THAT(seen, ElementsAre("heard: no bridge after 2", "part: no bridge after 2"));
  EXPECT_THAT(logged, ElementsAre());
  // Nobody waits for this one, so its error goes to the log.
  owner.Start(fail(1));
  Frames(1);
  EXPECT_THAT(logged, ElementsAre("Exception runtime_error: no bridge after 1"));
}

TEST_F(RoutineTest, WaitsForOthersStartedInside) {
  // The name is taken by value, because the routine needs it after its first wait, when the
  // caller's temporary is gone.
  const auto inner = [this](std::string name, int frames) -> Routine {
    co_await engine::Frames(frames);
    seen.push_back(name);
  };
  owner.Start([&]() -> Routine {
    const RoutineHandle slow = owner.Start(inner("slow", 3));
    const RoutineHandle quick = owner.Start(inner("quick", 1));
    co_await slow;  // goes on in the frame in which it ends
    seen.push_back("outer in frame " + std::to_string(engine.Time().Frame()));
    co_await quick;  // ended long ago
    const RoutineHandle never = owner.Start(inner("never", 100));
    // The handle goes in as a parameter, which the routine keeps in its own frame; a capture would
    // die with this temporary lambda.
    owner.Start([](RoutineHandle other) -> Routine {
      co_await NextFrame();
      other.Stop();
    }(never));
    // Stopping a routine also frees whoever waits for it, without an error.
    co_await never;
    seen.push_back("after the stopped one");
  });
  Frames(5);
  EXPECT_THAT(seen, ElementsAre("quick", "slow", "outer in frame 3", "after the stopped one"));
}

TEST_F(RoutineTest, RestsWhileItsObjectIsInactive) {
  object.SetActive(false);
  const auto body = [this]() -> Routine {
    seen.push_back("first step at once");
    co_await NextFrame();
    seen.push_back("second");
    co_await EndOfFrame();
    seen.push_back("third");
  };
  // Even on an inactive object the first step runs at once; only the waits rest.
  owner.Start(body);
  Frames(3);
  EXPECT_THAT(seen, ElementsAre("first step at once"));
  object.SetActive(true);
  // Both waits are over within this one frame, as the end of the frame still lies ahead when the
  // first is done.
  Frames(1);
  EXPECT_THAT(seen, ElementsAre("first step at once", "second", "third"));
}

TEST_F(RoutineTest, WaitsForWorkElsewhere) {
  const Operation good, bad;
  owner.Start([&]() -> Routine {
    seen.push_back((co_await good) ? "good worked" : "good failed");
    seen.push_back((co_await bad) ? "bad worked" : "bad failed: " + bad.Error());
  });
  Frames(2);
  EXPECT_TRUE(seen.empty());
  good.Succeed();
  bad.Fail("no route");
  // The first outcome stands, so this changes nothing.
  bad.Succeed();
  // One frame is enough for both, since a wait for something already settled takes no frame of its
  // own.
  Frames(1);
  EXPECT_THAT(seen, ElementsAre("good worked", "bad failed: no route"));
}

TEST_F(RoutineTest, CanBeSteppedByAnotherThatHandsOnItsWaits) {
  const auto inner = [this]() -> Routine {
    co_await engine::Frames(2);
    co_await [](std::vector<std::string>& into) -> Routine {
      co_await Seconds(0.2);
      into.push_back("part");
    }(seen);
    throw std::runtime_error("over");
  };
  int steps = 0;
  const RoutineHandle outer = owner.Start([&]() -> Routine {
    RoutineSteps stepped(inner());
    try {
      // Each Next runs the inner routine to its next wait, and Pause hands that wait to the outer
      // one. The waits are two frames and then 0.2 seconds, the latter from the nested part: two
      // steps in four frames. The third Next throws the inner error.
      for (; stepped.Next(); ++steps) co_await stepped.Pause();
    } catch (const std::exception& error) {
      seen.push_back(error.what());
    }
  });
  Frames(4);
  EXPECT_FALSE(outer);
  EXPECT_EQ(steps, 2);
  EXPECT_THAT(seen, ElementsAre("part", "over"));
}

}  // namespace
}  // namespace engine
