/*
 * Checks that listeners may come and go while an event is being raised, and that a subscription
 * can be ended after its event is gone.
 */
#include "engine/core/event.h"

#include <gmock/gmock.h>
#include <string>
#include <vector>

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Event, CallsInOrderWhileListenersComeAndGo) {
  Event<int> event;
  std::vector<std::string> heard;
  Subscription last, late;
  auto first = event.Subscribe([&](int value) {
    heard.push_back("first " + std::to_string(value));
    last.End();
    // True only in the first raise, once `last` has ended. The new listener isn't called until the
    // second.
    if (event.Listeners() == 1) late = event.Subscribe([&](int) { heard.push_back("late"); });
  });
  last = event.Subscribe([&](int) { heard.push_back("last"); });

  event.Raise(1);
  EXPECT_THAT(heard, ElementsAre("first 1"));
  event.Raise(2);
  EXPECT_THAT(heard, ElementsAre("first 1", "first 2", "late"));
}

TEST(Event, SubscriptionMayOutliveIt) {
  Subscription left;
  {
    Event<> event;
    left = event.Subscribe([] {});
  }
  left.End();
}

}  // namespace
}  // namespace engine
