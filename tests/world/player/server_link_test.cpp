/*
 * Checks how a player's own walks are sent to a server and squared with its answers. A ServerBody
 * plays back timed orders and is asked where it is at a given moment; a ServerLink is driven with
 * walks, stops and frame steps, and what it sends lands in a Sent that the test then reads. LinkTo
 * joins those two through the link's callbacks. Times are plain numbers handed in by the tests, so
 * nothing waits for a clock.
 */
#include "world/player/server_link.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>
#include <vector>

namespace tests {
namespace {

using engine::Vec2;
using engine::Vec3;
using world::CorrectionKind;
using world::ServerBody;
using world::ServerLink;
using world::Yaw;

TEST(ServerBody, DoesWhatItIsAskedOnceThatHasArrived) {
  ServerBody body;
  body.Place({0, 0}, 0);
  body.WalkTo({100, 0}, 50, 1);
  // Orders are given ahead of their time and each takes over at its own: one second at speed 50
  // leads to (50, 0), the next second turns off to (50, 50), and the stop at 3 ends it there.
  body.WalkTo({50, 1000}, 50, 2);
  body.Stop(3);
  EXPECT_EQ(body.At(1), Vec2(0, 0));
  EXPECT_EQ(body.At(1.5), Vec2(25, 0));
  EXPECT_EQ(body.At(2.5), Vec2(50, 25));
  EXPECT_TRUE(body.Walks(2.5));
  EXPECT_EQ(body.At(9), Vec2(50, 50));
  EXPECT_FALSE(body.Walks(9));

  // The reported place replaces where the body was at 2, and the later orders are played again
  // from it: half a second at 50 towards (50, 1000) from (60, 0) gives about (59.75, 25).
  body.Report({60, 0}, 2);  // where it really was; the rest still comes
  EXPECT_LT(glm::distance(body.At(2.5), Vec2(59.75f, 25)), 0.1f);

  body.Place({0, 0}, 10);
  body.WalkTo({1000, 0}, 50, 11);
  // The new speed counts from 12 on, not from the start of the walk: one second at 50 and one at
  // 100 make 150.
  body.ChangeSpeed(100, 12);
  EXPECT_EQ(body.At(13), Vec2(150, 0)) << "in the middle of its way";
}

struct Sent {
  std::vector<Vec3> Walks;
  std::vector<float> Ahead, Turns, Stops;
};

// The callbacks hold a reference to the caller's Sent, so it has to be declared before the link
// and outlive it.
ServerLink LinkTo(Sent& sent) {
  ServerLink link;
  link.Requests.WalkTo = [&](Vec3 goal) { sent.Walks.push_back(goal); };
  link.Requests.WalkAhead = [&](world::Heading way) { sent.Ahead.push_back(way.Degrees); };
  link.Requests.Turn = [&](world::Heading way) { sent.Turns.push_back(way.Degrees); };
  link.Requests.Stop = [&](world::Heading way) { sent.Stops.push_back(way.Degrees); };
  link.Begin({0, 0, 0}, 0);
  return link;
}

TEST(ServerLink, SendsTheHeadingOfAWalkAndSeldomATurn) {
  Sent sent;
  ServerLink link = LinkTo(sent);
  Vec3 at{0, 0, 0};
  float yaw = 0;  // north
  // One second of turning by 1.5 degrees a frame gives 121 calls, of which between 5 and 12 may be
  // sent.
  for (int frame = 0; frame <= 120; ++frame) {
    const double now = frame / 120.0;
    link.WalkAhead({yaw}, at, 50, now);
    link.Step(at, now);
    at += Yaw{yaw}.Direction() * (50 / 120.0f);
    yaw += 1.5f;
  }
  // Headings are sent as 90 minus the yaw: north, yaw 0, becomes 90, and the stop at yaw 180 below
  // becomes -90.
  EXPECT_FLOAT_EQ(sent.Ahead.front(), 90);
  EXPECT_LE(sent.Ahead.size(), 12u);
  EXPECT_GE(sent.Ahead.size(), 5u);

  // A stop right after a walk is held back, not lost.
  link.Stop({180});
  link.Step(at, 1.01);
  link.Step(at, 1.5);
  ASSERT_EQ(sent.Stops.size(), 1u);
  EXPECT_FLOAT_EQ(sent.Stops.front(), -90);

  // Twelve turns within a tenth of a second shrink to two messages; the later step at 3 lets the
  // held one out, with the newest yaw, 11.
  for (int frame = 0; frame < 12; ++frame) {
    link.Turn({static_cast<float>(frame)});
    link.Step(at, 2 + frame / 120.0);
  }
  link.Step(at, 3);
  EXPECT_EQ(sent.Turns.size(), 2u);
  EXPECT_FLOAT_EQ(sent.Turns.back(), 90 - 11) << "the last one always";
}

TEST(ServerLink, SnapsOnlyToAPlaceThatWeNeverWere) {
  Sent sent;
  ServerLink link = LinkTo(sent);
  const struct {
    float Gap;
    ServerLink::Correction Answer;
  } cases[] = {{19.9f, ServerLink::Correction::Keep}, {20, ServerLink::Correction::Snap}};
  link.Step({0, 0, 0}, 10);
  for (const auto& [gap, answer] : cases)
    EXPECT_EQ(link.Correct({gap, 0, 0}, CorrectionKind::Placed, 10), answer);

  // Running, with an answer that is as old as the way there and back.
  for (int frame = 0; frame <= 60; ++frame)
    link.Step({static_cast<float>(frame) * 50 / 60, 0, 0}, 11 + frame / 60.0);
  // The runner passed x = 27 about half a second earlier, so an old answer naming that place is no
  // reason to jump, though the runner is at 50 by now. The next case lies 30 to the side of the
  // path.
  EXPECT_EQ(link.Correct({27, 0, 0}, CorrectionKind::Moved, 12), ServerLink::Correction::Keep);
  EXPECT_EQ(link.Correct({27, 0, 30}, CorrectionKind::Moved, 12), ServerLink::Correction::Snap);
}

TEST(ServerLink, TellsItsOwnWalksFromTheServersOrders) {
  Sent sent;
  ServerLink link = LinkTo(sent);
  link.WalkTo({100.4f, 0, 50.6f}, 50, 1);
  // Beginning anew must not forget the walk asked for before it, or its late echo would be taken
  // for an order.
  link.Begin({0, 0, 0}, 2);
  EXPECT_FALSE(link.IsOrder({100, 3, 51}, 50, 9)) << "in whole units, and however late";
  EXPECT_TRUE(link.IsOrder({100, 3, 51}, 50, 9)) << "a second time it is an order";

  link.Stop({0});
  link.Step({0, 0, 0}, 10);
  link.WalkTo({200, 0, 0}, 50, 10.1);
  // This answer belongs to the stop asked before the walk at 10.1. The walk survives it and has
  // reached 200 by then, since 4.9 seconds at 50 would cover 245. A second such answer has no stop
  // of our own left to match and ends the walk.
  link.Correct({0, 0, 0}, CorrectionKind::Stopped, 15);
  EXPECT_TRUE(link.GoesOn());
  EXPECT_TRUE(link.BodyThen(15).x > 190) << "what was asked since then goes on";
  link.Correct({0, 0, 0}, CorrectionKind::Stopped, 15);
  EXPECT_FALSE(link.GoesOn());
}

TEST(ServerLink, AsksAgainWhileNobodyAnswersTheWalkThatEndedHere) {
  Sent sent;
  ServerLink link = LinkTo(sent);
  const Vec3 goal{100, 0, 0};
  link.WalkTo(goal, 50, 0);
  const auto stand = [&](int from, int to) {
    for (int now = from; now < to; ++now) link.Step(goal, now);
  };
  // Standing at the goal unanswered brings three repeats on top of the first request. The echo
  // taken by IsOrder then ends the repeats, so the next 65 steps add none.
  stand(2, 35);
  EXPECT_EQ(sent.Walks.size(), 4u);
  EXPECT_FALSE(link.IsOrder(goal, 50, 35));
  stand(35, 100);
  EXPECT_EQ(sent.Walks.size(), 4u);
  link.WalkTo(goal, 50, 100);
  stand(101, 1000);
  EXPECT_LT(sent.Walks.size(), 20u) << "it may have a reason";
}

TEST(ServerLink, WaitsForABodyThatIsLateAndRunsAfterOneAhead) {
  Sent sent;
  ServerLink link = LinkTo(sent);
  link.WalkTo({1000, 0, 0}, 50, 1);
  const Yaw east{90};
  const float then = link.BodyThen(2).x;
  EXPECT_FLOAT_EQ(link.SpeedFactor({then, 0, 0}, east, 50, 2), 1);
  // The factor grows with the gap and is bounded: 5 behind gives 1.2, while 500 behind or ahead
  // stays at 1.3 or 0.7.
  EXPECT_FLOAT_EQ(link.SpeedFactor({then - 5, 0, 0}, east, 50, 2), 1.2f);
  EXPECT_FLOAT_EQ(link.SpeedFactor({then - 500, 0, 0}, east, 50, 2), 1.3f);
  EXPECT_FLOAT_EQ(link.SpeedFactor({then + 500, 0, 0}, east, 50, 2), 0.7f);
  // The walk of 1000 at speed 50 ended at 21, so by 60 there is no moving body left to catch up
  // with.
  EXPECT_FLOAT_EQ(link.SpeedFactor({500, 0, 0}, east, 50, 60), 1) << "it has arrived";
}

}  // namespace
}  // namespace tests
