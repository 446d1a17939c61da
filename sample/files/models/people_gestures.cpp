/*
 * Describes the gestures people can make and turns them into acts. Every gesture is a list of
 * moments that starts and ends in the free standing stance, so that it joins the ordinary standing
 * without a jump. Small functions build the stances in between from one number, such as how far
 * the hand is aside, and a gesture repeats them with other numbers to wave, nod or shake.
 * GestureActs then hands each list to Along, which blends between the moments.
 */
#include "sample/files/models/people_acts.h"

namespace sample {
namespace {

struct Gesture {
  int Clip;
  const char* Name;
  float Seconds;
  std::vector<Moment> Moments;
};
std::vector<Gesture> Gestures() {
  const Stance ease = Standing(Hold::Free);
  // The left hand swings around 5.2: aside 1 takes it out to 6.2, and -0.6 back to 4.6, with the
  // chest turning the other way.
  const auto waving = [&](float aside) {
    return Changed(ease, [aside](Stance& s) {
      s.Hands[Left] = {5.2f + aside, 18.2f, -1.6f};
      s.Elbows[Left] = {1, -0.6f, 0.2f};
      s.Grips[Left] = {0.4f * aside, 1, -0.2f};
      s.Head = Degrees(-4, -6);
      s.Chest = Degrees(-2, -4 * aside);
    });
  };
  const Stance bent = Changed(ease, [](Stance& s) {
    s.Hips = {0, 8.4f, 0.8f};
    s.HipTurn = Degrees(14, 0);
    s.Chest = Degrees(16, 0);
    s.Head = Degrees(18, 0);
    s.Hands[Left] = {-0.4f, 11, -4.4f};
    s.Cloak = -12;
  });
  const auto looking = [&](float down, float aside) {
    return Changed(ease, [=](Stance& s) { s.Head = Degrees(down, aside); });
  };
  const auto refusing = [&](float aside) {
    // Built on the turned head, so head and hand go to the same side together: the hand lies at
    // 4.4 for 1 and at 1.6 for -1.
    return Changed(looking(4, 24 * aside), [aside](Stance& s) {
      s.Hands[Left] = {3 + 1.4f * aside, 12.4f, -4.4f};
      s.Grips[Left] = {0.3f * aside, 1, 0};
    });
  };
  const auto charging = [&](float lift) {
    return Changed(ease, [lift](Stance& s) {
      // Comes first, for it sets hips and feet; the rest poses the upper body over them.
      StepForward(s);
      s.Chest = Degrees(10, 22);
      s.Head = Degrees(-8, -18);
      s.Hands[Left] = {1.8f, 16 + lift, -5.4f - lift / 2};
      s.Grips[Left] = {0, 0.5f, -1};
    });
  };
  const auto laughing = [&](float shake) {
    // From 0 to 1: the hips sink from 0.3 to 0.6 below ease, and the chest comes forward from -12
    // to -2 degrees.
    return Changed(ease, [shake](Stance& s) {
      s.Hips.y -= 0.3f + 0.3f * shake;
      s.Chest = Degrees(-12 + 10 * shake, 0);
      s.Head = Degrees(-20 + 12 * shake, 0);
      s.Hands[Left] = {1.2f, 10.6f - 0.4f * shake, -2.6f};
    });
  };
  return {
      {20,
       "people_greet",
       1.8f,
       {{0, ease},
        {0.2f, waving(0)},
        {0.35f, waving(1)},
        {0.5f, waving(-0.6f)},
        {0.65f, waving(1)},
        {0.78f, waving(0)},
        {1, ease}}},
      {21, "people_bow", 2, {{0, ease}, {0.35f, bent}, {0.6f, bent}, {1, ease}}},
      {22,
       "people_yes",
       1.3f,
       {{0, ease},
        {0.2f, looking(24, 0)},
        {0.4f, looking(-6, 0)},
        {0.6f, looking(24, 0)},
        {0.8f, looking(-4, 0)},
        {1, ease}}},
      {23,
       "people_no",
       1.6f,
       {{0, ease},
        {0.2f, refusing(1)},
        {0.4f, refusing(-1)},
        {0.6f, refusing(1)},
        {0.8f, refusing(-1)},
        {1, ease}}},
      {25,
       "people_rush",
       1.8f,
       {{0, ease},
        {0.25f, charging(0)},
        {0.4f, charging(1.6f)},
        {0.55f, charging(0)},
        {0.7f, charging(1.6f)},
        {0.82f, charging(0)},
        {1, ease}}},
      {26,
       "people_laugh",
       2.2f,
       {{0, ease},
        {0.15f, laughing(0)},
        {0.27f, laughing(1)},
        {0.39f, laughing(0)},
        {0.51f, laughing(1)},
        {0.63f, laughing(0)},
        {0.75f, laughing(1)},
        {1, ease}}},
  };
}

}  // namespace

std::vector<Act> GestureActs() {
  // The moments of the laugh are 0.12 apart. The usual ten keys would lie nearly as far from each
  // other and flatten the shaking.
  constexpr int Keys = 24;
  std::vector<Act> acts;
  // The closure takes the moments over, since the list of gestures is gone once this returns.
  for (Gesture& gesture : Gestures())
    acts.push_back({gesture.Clip,
                    gesture.Name,
                    gesture.Seconds,
                    false,
                    {0},
                    [moments = std::move(gesture.Moments)](float part) { return Along(moments, part); },
                    {},
                    Keys});
  return acts;
}

}  // namespace sample
