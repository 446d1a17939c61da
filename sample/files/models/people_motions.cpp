#include "sample/files/models/people_motions.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "sample/files/models/model_files.h"
#include "sample/files/models/people_rig.h"

namespace sample {
namespace {

using Event = gamedata::ModelFile::Event;
constexpr float Turn = 2 * std::numbers::pi_v<float>;

enum class Hold { Free, Sword, Pole, Bow };

// At ease, with the weapon as it is carried.
Stance Standing(Hold hold) {
  Stance stance;
  switch (hold) {
    case Hold::Free:  // what is in the hand all the same hangs down
      stance.Grips[Right] = {-0.2f, -0.45f, -0.85f};
      break;
    case Hold::Sword:
      stance.Hands = {Vec3(-3.3f, 8.6f, -1.6f), Vec3(3.1f, 9.2f, -1.5f)};
      stance.Grips = {Vec3(-0.3f, -0.9f, -0.45f), Vec3(0, 1, 0)};
      stance.Edges = {Vec3(0, -0.4f, -1), Vec3(0.4f, 0, -1)};
      break;
    case Hold::Pole:
      stance.Hands = {Vec3(-3.4f, 10.4f, -1.4f), Vec3(2.8f, 8.7f, -0.9f)};
      break;
    case Hold::Bow:
      stance.Hands = {Vec3(-2.9f, 8.5f, -0.6f), Vec3(3.3f, 9.4f, -1.7f)};
      stance.Grips[Left] = {0.1f, 1, -0.15f};
      break;
  }
  return stance;
}

Stance Breathing(Hold hold, float part) {
  Stance stance = Standing(hold);
  const float breath = std::sin(part * Turn);
  stance.Hips.y += 0.05f * breath - 0.05f;
  stance.Chest = Degrees(1.5f * breath, 0);
  stance.Head = Degrees(-1.2f * breath, 0);
  for (Vec3& hand : stance.Hands) hand.y += 0.12f * breath;
  stance.Cloak += 1.5f * std::sin(part * Turn + 1);
  return stance;
}

struct Gait {
  float Reach, Lift, OnGround;  // half a step; how high; which part of the time a foot stands
  float Lean, Sway, HandSwing, HandHeight, Hips, Cloak;
};
constexpr Gait Walk{3.9f, 1.1f, 0.5f, 4, 7, 2.2f, 8.9f, 8.25f, 7};
constexpr Gait Run{5.2f, 3.2f, 0.36f, 15, 12, 3.1f, 10.6f, 8.2f, 24};

Stance Going(const Gait& gait, Hold hold, float part) {
  Stance stance = Standing(hold);
  stance.Hips = {0, gait.Hips + 0.28f * std::cos(part * 2 * Turn), 0};
  for (const Side side : {Right, Left}) {
    const float own = std::fmod(part + (side == Left ? 0.5f : 0.0f), 1.0f);
    Vec3& foot = stance.Feet[side];
    foot.x = SideSigns[side] * 0.85f;
    if (own < gait.OnGround) {
      const float gone = own / gait.OnGround;
      foot.z = gait.Reach * (2 * gone - 1);
      stance.Toes[side] = gone > 0.6f ? (gone - 0.6f) * 70 : -12 * (1 - gone / 0.6f);
      foot.y += gone > 0.6f ? (gone - 0.6f) * 1.4f : 0;
    } else {
      const float gone = (own - gait.OnGround) / (1 - gait.OnGround);
      foot.z = gait.Reach * std::cos(gone * Turn / 2);
      foot.y += gait.Lift * std::sin(gone * Turn / 2) + 0.56f * (1 - gone);
      stance.Toes[side] = 45 * (1 - gone) - 12 * gone;
    }
    const float swing = std::cos((own - gait.OnGround / 2) * Turn);
    const bool carries =
        (hold == Hold::Pole && side == Right) || (hold == Hold::Bow && side == Left);
    Vec3& hand = stance.Hands[side];
    if (carries)
      hand.z += swing * 0.7f;
    else
      hand = {SideSigns[side] * 2.8f, gait.HandHeight + 0.7f * std::abs(swing) - 0.3f,
              -0.6f + gait.HandSwing * std::cos(own * Turn + 0.6f)};
  }
  if (hold == Hold::Sword) stance.Grips[Right] = {-0.35f, -0.35f, 0.85f};
  if (hold == Hold::Pole) stance.Grips[Right] = {0, 0.92f, -0.4f};
  const float sway = gait.Sway * std::cos(part * Turn + 0.6f);
  stance.HipTurn = Degrees(gait.Lean * 0.3f, sway);
  stance.Chest = Degrees(gait.Lean * 0.7f, -2 * sway);
  stance.Head = Degrees(-gait.Lean * 0.8f, sway);
  stance.Cloak = gait.Cloak + 5 * std::sin(part * 2 * Turn);
  return stance;
}

// Stances at their moments, gently joined.
struct Moment {
  float Part;
  Stance At;
};
Stance Along(const std::vector<Moment>& moments, float part) {
  std::size_t next = 0;
  while (next < moments.size() && moments[next].Part <= part) ++next;
  if (next == 0) return moments.front().At;
  if (next == moments.size()) return moments.back().At;
  const Moment &from = moments[next - 1], &to = moments[next];
  const float gone = (part - from.Part) / (to.Part - from.Part);
  return Blend(from.At, to.At, gone * gone * (3 - 2 * gone));
}

Stance Changed(Stance stance, const std::function<void(Stance&)>& change) {
  change(stance);
  return stance;
}

void StepForward(Stance& stance) {
  stance.Hips = {0, 7.7f, -1};
  stance.Feet = {Vec3(-1.3f, 0.72f, 2.6f), Vec3(1.3f, 0.72f, -3.2f)};
}

std::vector<Moment> Striking(Hold hold, bool second) {
  const Stance ease = Standing(hold);
  if (hold == Hold::Bow) {
    const Stance drawn = Changed(ease, [](Stance& s) {
      s.HipTurn = Degrees(0, 35);
      s.Chest = Degrees(0, 30);
      s.Head = Degrees(0, -60);
      s.Feet = {Vec3(-1, 0.72f, 1.8f), Vec3(1.2f, 0.72f, -1.8f)};
      s.Hands = {Vec3(-0.6f, 14.2f, -0.4f), Vec3(0.6f, 13.6f, -5.6f)};
      s.Elbows[Right] = {-1, 0.2f, 0.6f};
      s.Grips[Left] = {0, 1, 0};
    });
    const Stance nocked = Changed(drawn, [](Stance& s) { s.Hands[Right] = {0.4f, 13.4f, -4.4f}; });
    const Stance loosed = Changed(drawn, [](Stance& s) { s.Hands[Right] = {-2.2f, 14.3f, 1.4f}; });
    return {{0, ease}, {0.25f, nocked}, {0.5f, drawn}, {0.62f, drawn}, {0.68f, loosed}, {1, ease}};
  }
  if (hold == Hold::Pole) {
    const Stance back = Changed(ease, [](Stance& s) {
      s.Chest = Degrees(0, 35);
      s.Hands = {Vec3(-2.8f, 11, 1.6f), Vec3(0.4f, 11.4f, -3)};
      s.Grips[Right] = {0.35f, 0.05f, -1};
      s.Edges[Right] = {0, 1, 0};
    });
    const Stance out = Changed(back, [&](Stance& s) {
      StepForward(s);
      s.Chest = Degrees(12, -20);
      s.Hands = second ? std::array{Vec3(-1.2f, 9.4f, -4.6f), Vec3(1.4f, 10, -4.4f)}
                       : std::array{Vec3(-1.4f, 12, -4.8f), Vec3(1.2f, 12, -4.8f)};
      s.Grips[Right] = {0.15f, second ? -0.25f : 0.05f, -1};
    });
    return {{0, ease}, {0.3f, back}, {0.48f, out}, {0.62f, out}, {1, ease}};
  }
  const Stance raised = Changed(ease, [&](Stance& s) {
    s.Chest = Degrees(-6, second ? -35 : 35);
    s.Head = Degrees(4, second ? 25 : -25);
    s.Hands[Right] = second ? Vec3(2.2f, 13.5f, -2.6f) : Vec3(-3.2f, 16.2f, 0.8f);
    s.Grips[Right] = second ? Vec3(0.8f, 0.5f, 0.6f) : Vec3(0.2f, 0.75f, 0.75f);
    s.Edges[Right] = {0, 0.5f, -1};
  });
  const Stance struck = Changed(ease, [&](Stance& s) {
    StepForward(s);
    s.Chest = Degrees(16, second ? 35 : -35);
    s.Head = Degrees(-8, second ? -25 : 25);
    s.Hands[Right] = second ? Vec3(-4.2f, 11, -3.2f) : Vec3(0.8f, 10, -5.2f);
    s.Grips[Right] = second ? Vec3(-0.9f, 0, -0.5f) : Vec3(0.5f, -0.25f, -0.85f);
    s.Edges[Right] = second ? Vec3(-0.5f, 0, 1) : Vec3(0.3f, -1, 0);
  });
  return {{0, ease}, {0.32f, raised}, {0.5f, struck}, {0.64f, struck}, {1, ease}};
}

const Stance& Sitting() {
  static const Stance stance = Changed({}, [](Stance& s) {
    s.Hips = {0, 1.5f, 0.8f};
    s.HipTurn = Degrees(-8, 0);
    s.Chest = Degrees(14, 0);
    s.Feet = {Vec3(-1.8f, 0.75f, -3.6f), Vec3(1.8f, 0.75f, -3.6f)};
    s.Knees = {Vec3(-0.9f, 1, -0.3f), Vec3(0.9f, 1, -0.3f)};
    s.Hands = {Vec3(-2, 4.6f, -3), Vec3(2, 4.6f, -3)};
    s.Cloak = 18;
  });
  return stance;
}

const Stance& Lying() {
  static const Stance stance = Changed({}, [](Stance& s) {
    s.Hips = {0, 1.35f, 0};
    s.HipTurn = Degrees(-88, 0);
    s.Feet = {Vec3(-1.6f, 0.9f, -7.6f), Vec3(1.7f, 0.9f, -7.3f)};
    s.Knees = {Vec3(-0.3f, 0, -1), Vec3(0.3f, 0, -1)};
    s.Toes = {-10, -10};
    s.Hands = {Vec3(-5, 0.8f, 1.8f), Vec3(5.6f, 0.8f, 4)};
    s.Elbows = {Vec3(-1, 0, 0.3f), Vec3(1, 0, 0.3f)};
    s.Grips = {Vec3(-0.8f, 0, -0.6f), Vec3(0.9f, 0, 0.5f)};
    s.Edges = {Vec3(0, 1, 0), Vec3(0, 1, 0)};
    s.Head = Degrees(0, 20);
    s.Cloak = 0;
  });
  return stance;
}

Stance Kneeling(Hold hold) {
  return Changed(Standing(hold), [](Stance& s) {
    s.Hips = {0, 4.6f, 0.6f};
    s.Chest = Degrees(-14, 12);
    s.Feet = {Vec3(-1.2f, 0.8f, 3), Vec3(1.3f, 0.72f, -1.6f)};
    s.Toes[Right] = 60;
  });
}

Stance Staggered(Hold hold, float strength) {
  return Changed(Standing(hold), [&](Stance& s) {
    s.Hips.z += 1.2f * strength;
    s.Hips.y -= 0.5f * strength;
    s.Chest = Degrees(-20 * strength, 14 * strength);
    s.Head = Degrees(-10 * strength, 0);
    s.Feet[Right].z += 2 * strength;
    for (Vec3& hand : s.Hands) hand += Vec3(0, 1.2f, -1) * strength;
  });
}

// In the order of their numbers on the wire; the hand without a weapon does the talking.
struct Gesture {
  int Clip;
  const char* Name;
  float Seconds;
  std::vector<Moment> Moments;
};
std::vector<Gesture> Gestures() {
  const Stance ease = Standing(Hold::Free);
  const auto waving = [&](float aside) {
    return Changed(ease, [aside](Stance& s) {
      s.Hands[Left] = {4.4f + aside, 17.6f, -2.2f};
      s.Elbows[Left] = {1, -0.6f, 0.2f};
      s.Grips[Left] = {0.4f * aside, 1, -0.2f};
      s.Head = Degrees(-4, -6);
      s.Chest = Degrees(-2, -4 * aside);
    });
  };
  const Stance bent = Changed(ease, [](Stance& s) {
    s.Hips = {0, 8.3f, 0.9f};
    s.Chest = Degrees(42, 0);
    s.Head = Degrees(14, 0);
    s.Hands[Left] = {0.6f, 10.2f, -5.2f};
    s.Cloak = 4;
  });
  const auto looking = [&](float down, float aside) {
    return Changed(ease, [=](Stance& s) { s.Head = Degrees(down, aside); });
  };
  const auto refusing = [&](float aside) {
    return Changed(looking(4, 24 * aside), [aside](Stance& s) {
      s.Hands[Left] = {3 + 1.4f * aside, 12.4f, -4.4f};
      s.Grips[Left] = {0.3f * aside, 1, 0};
    });
  };
  const auto charging = [&](float lift) {
    return Changed(ease, [lift](Stance& s) {
      StepForward(s);
      s.Chest = Degrees(10, 22);
      s.Head = Degrees(-8, -18);
      s.Hands[Left] = {1.8f, 16 + lift, -5.4f - lift / 2};
      s.Grips[Left] = {0, 0.5f, -1};
    });
  };
  const auto laughing = [&](float shake) {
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

struct Act {
  std::int32_t Id;
  std::string Name;
  float Seconds;
  bool Loops;
  std::vector<std::uint8_t> Weapons;  // 0: any
  std::function<Stance(float)> At;
  std::vector<Event> Events = {};
  int Keys = 10;
};

std::vector<Act> Acts() {
  std::vector<Act> acts;
  const struct {
    Hold How;
    std::string Name;
    std::vector<std::uint8_t> Weapons;
  } holds[] = {{Hold::Free, "", {0}},
               {Hold::Sword, "_sword", {2, 3, 7, 9, 10, 13, 15}},
               {Hold::Pole, "_pole", {4, 5, 8, 11}},
               {Hold::Bow, "_bow", {6, 12, 14}}};
  const auto still = [](const std::vector<Moment>& moments) {
    return [moments](float part) { return Along(moments, part); };
  };
  const std::vector<Event> steps = {{0.0f, Event::Kind::RightStep, "snd_walk1", "Bip01 R Foot"},
                                    {0.5f, Event::Kind::LeftStep, "snd_walk2", "Bip01 L Foot"}};
  const auto stepsIn = [&](float seconds) {
    std::vector<Event> timed = steps;
    for (Event& step : timed) step.Time *= seconds;
    return timed;
  };
  // With the weapon as it is carried: else it would turn over the head when a run begins.
  const auto idling = [](const Stance& ease) -> std::vector<Moment> {
    const Stance looking = Changed(ease, [](Stance& s) {
      s.Head = Degrees(0, 40);
      s.Chest = Degrees(0, 12);
    });
    const Stance scratching = Changed(ease, [](Stance& s) {
      s.Hands[Left] = {1.4f, 15.6f, -2};
      s.Head = Degrees(10, -15);
    });
    return {{0, ease},          {0.2f, looking},    {0.4f, looking},
            {0.6f, scratching}, {0.8f, scratching}, {1, ease}};
  };
  for (const auto& hold : holds) {
    const Hold how = hold.How;
    const auto add = [&](int id, const char* name, float seconds, bool loops, auto at,
                         std::vector<Event> events = {}, int keys = 10) {
      acts.push_back({id, name + hold.Name, seconds, loops, hold.Weapons, at, events, keys});
    };
    add(0, "people_stand", 3, true, [how](float part) { return Breathing(how, part); });
    add(1, "people_idle", 4, false, still(idling(Standing(how))));
    add(
        7, "people_walk", 0.98f, true, [how](float part) { return Going(Walk, how, part); },
        stepsIn(0.98f), 16);
    add(
        8, "people_run", 0.56f, true, [how](float part) { return Going(Run, how, part); },
        stepsIn(0.56f), 16);
    const float hit = how == Hold::Bow ? 0.66f : 0.5f;
    for (const bool second : {false, true})
      add(second ? 5 : 2, second ? "people_attack2" : "people_attack", 0.9f, false,
          still(Striking(how, second)),
          {{0.3f, Event::Kind::Sound, "snd_swing", ""}, {0.9f * hit, Event::Kind::Hit, "", ""}},
          18);
  }
  const Stance ease = Standing(Hold::Free);
  const auto add = [&](int id, const char* name, float seconds, bool loops,
                       const std::vector<Moment>& moments, int keys = 10) {
    acts.push_back({id, name, seconds, loops, {0}, still(moments), {}, keys});
  };
  add(6, "people_viewer_stand", 3, true,
      {{0, ease}, {0.5f, Breathing(Hold::Free, 0.25f)}, {1, ease}});
  add(3, "people_hit", 0.45f, false, {{0, ease}, {0.3f, Staggered(Hold::Free, 1)}, {1, ease}});
  add(4, "people_death", 1.5f, false,
      {{0, ease},
       {0.15f, Staggered(Hold::Free, 1)},
       {0.5f, Kneeling(Hold::Free)},
       {0.85f, Lying()},
       {1, Lying()}});
  add(13, "people_sit_down", 0.9f, false, {{0, ease}, {1, Sitting()}});
  add(14, "people_seated", 3, true, {{0, Sitting()}, {1, Sitting()}});
  add(15, "people_stand_up", 0.9f, false, {{0, Sitting()}, {1, ease}});
  add(80, "people_stall", 3, true, {{0, Sitting()}, {1, Sitting()}});
  add(62, "people_fall", 0.7f, false,
      {{0, ease}, {0.3f, Staggered(Hold::Free, 1.6f)}, {1, Lying()}});
  for (const int id : {63, 79}) add(id, "people_lie", 2, true, {{0, Lying()}, {1, Lying()}});
  add(64, "people_knocked_back", 0.5f, false,
      {{0, ease}, {0.4f, Staggered(Hold::Free, 1.8f)}, {1, Staggered(Hold::Free, 0.8f)}});
  add(65, "people_get_up", 1.1f, false, {{0, Lying()}, {0.5f, Kneeling(Hold::Free)}, {1, ease}});
  const Stance calling = Changed(ease, [](Stance& s) {
    s.Hands = {Vec3(-2.6f, 16.4f, -2.8f), Vec3(2.6f, 16.4f, -2.8f)};
    s.Chest = Degrees(-10, 0);
    s.Grips[Right] = {0, 1, -0.2f};
  });
  for (const Gesture& gesture : Gestures())
    add(gesture.Clip, gesture.Name, gesture.Seconds, false, gesture.Moments, 24);
  add(100, "people_cast", 1.2f, false, {{0, ease}, {0.4f, calling}, {0.75f, calling}, {1, ease}});
  return acts;
}

std::string FileOf(const Act& act) {
  return "prim/ani/people/" + act.Name + ".ban";
}

}  // namespace

std::vector<gamedata::ModelFile::Clip> PeopleClips() {
  std::vector<gamedata::ModelFile::Clip> clips;
  for (const Act& act : Acts())
    for (const std::uint8_t weapon : act.Weapons)
      clips.push_back({act.Id, act.Name, FileOf(act), 1, weapon, act.Events});
  return clips;
}

GameFiles PeopleAnimations() {
  GameFiles files = {DataFile(std::string(PeopleSkeleton), PeopleRig().File())};
  for (const Act& act : Acts()) {
    if (std::ranges::find(files, FileOf(act), &GameFile::Path) != files.end()) continue;
    Motion motion(act.Name, act.Seconds, act.Loops);
    motion.Fill(act.Keys, [&](float part) { return PoseOf(act.At(part)); });
    files.push_back(DataFile(FileOf(act), motion.File()));
  }
  return files;
}

}  // namespace sample
