/*
 * Makes every motion of people as a list of acts: an act has a clip number, a name, a length, the
 * weapons it is for, and a function that gives the stance at any part of it from 0 to 1. Some
 * stances are calculated, such as breathing, walking and riding; the others are blended by Along
 * from a few fixed moments. The same lists serve twice. ClipsOf turns them into the clips a model
 * names, and PeopleAnimations samples each function into keys and writes the files those clips
 * point to, so the paths of both sides must come from FileOf.
 */
#include "sample/files/models/people_motions.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "sample/files/models/model_files.h"
#include "sample/files/models/people_acts.h"
#include "sample/files/models/people_rig.h"

namespace sample {
namespace {

using Event = gamedata::ModelFile::Event;
constexpr float Turn = 2 * std::numbers::pi_v<float>;

}  // namespace

Stance Standing(Hold hold) {
  // Only what differs from the default stance is set. Pairs are given with the right side first,
  // which lies at negative x; the front is at negative z.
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

Stance Along(const std::vector<Moment>& moments, float part) {
  // The moments must be in rising order and at least one. This finds the first one that lies after
  // `part`; before the first and from the last on, the stance simply stays.
  std::size_t next = 0;
  while (next < moments.size() && moments[next].Part <= part) ++next;
  if (next == 0) return moments.front().At;
  if (next == moments.size()) return moments.back().At;
  const Moment &from = moments[next - 1], &to = moments[next];
  // The search passes moments equal to `part`, so `to` is later than `from` and the divisor is
  // above zero, even if two moments share a time.
  const float gone = (part - from.Part) / (to.Part - from.Part);
  // Starts and ends each stretch at rest, so there is no jerk at a moment. From 0.25 to 0.5, a
  // part of 0.3 has gone 0.2 of the way and is blended by 0.104.
  return Blend(from.At, to.At, gone * gone * (3 - 2 * gone));
}

Stance Changed(Stance stance, const std::function<void(Stance&)>& change) {
  // Works on the copy taken by value, so one stance can be the base of several others.
  change(stance);
  return stance;
}

namespace {

Stance Breathing(Hold hold, float part) {
  Stance stance = Standing(hold);
  // One full wave over the clip, so its end meets its beginning and it can loop.
  const float breath = std::sin(part * Turn);
  // Moves between 0 and 0.1 below the standing height, never above it.
  stance.Hips.y += 0.05f * breath - 0.05f;
  stance.Chest = Degrees(1.5f * breath, 0);
  // Tips against the chest, so the gaze stays nearly level.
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
  // Twice as fast as the feet, so the hips rise and fall once for each step.
  stance.Hips = {0, gait.Hips + 0.28f * std::cos(part * 2 * Turn), 0};
  for (const Side side : {Right, Left}) {
    // Each foot runs through the same cycle, the left one half of it later. At 0 the foot comes
    // down in front.
    const float own = std::fmod(part + (side == Left ? 0.5f : 0.0f), 1.0f);
    Vec3& foot = stance.Feet[side];
    foot.x = SideSigns[side] * 0.85f;
    if (own < gait.OnGround) {
      const float gone = own / gait.OnGround;
      // Slides back at an even speed, from -Reach to Reach, as the ground does under somebody who
      // moves on. A walking foot is at -3.9, 0 and 3.9 for own 0, 0.25 and 0.5.
      foot.z = gait.Reach * (2 * gone - 1);
      stance.Toes[side] = gone > 0.6f ? (gone - 0.6f) * 70 : -12 * (1 - gone / 0.6f);
      // The heel lifts in the last 0.4 of the stand, up to 0.56.
      foot.y += gone > 0.6f ? (gone - 0.6f) * 1.4f : 0;
    } else {
      const float gone = (own - gait.OnGround) / (1 - gait.OnGround);
      foot.z = gait.Reach * std::cos(gone * Turn / 2);
      // The 0.56 takes over the height at which the foot left the ground and fades out until it
      // lands; without it the foot would drop at that moment.
      foot.y += gait.Lift * std::sin(gone * Turn / 2) + 0.56f * (1 - gone);
      stance.Toes[side] = 45 * (1 - gone) - 12 * gone;
    }
    const float swing = std::cos((own - gait.OnGround / 2) * Turn);
    // The hand on a pole or a bow keeps its place from Standing and just rocks a little, else the
    // weapon would swing about with the arm.
    const bool carries =
        (hold == Hold::Pole && side == Right) || (hold == Hold::Bow && side == Left);
    Vec3& hand = stance.Hands[side];
    if (carries)
      hand.z += swing * 0.7f;
    else
      hand = {SideSigns[side] * 2.8f, gait.HandHeight + 0.7f * std::abs(swing) - 0.3f,
              -0.6f + gait.HandSwing * std::cos(own * Turn + 0.6f)};
  }
  // The sword hand swings freely, so the blade is turned to trail down and behind.
  if (hold == Hold::Sword) stance.Grips[Right] = {-0.35f, -0.35f, 0.85f};
  if (hold == Hold::Pole) stance.Grips[Right] = {0, 0.92f, -0.4f};
  const float sway = gait.Sway * std::cos(part * Turn + 0.6f);
  stance.HipTurn = Degrees(gait.Lean * 0.3f, sway);
  // The side turns of hips, chest and head add up to nothing, so the face keeps looking where he
  // goes. The leans leave a fifth: for a run 4.5 + 10.5 - 12, which is 3 degrees.
  stance.Chest = Degrees(gait.Lean * 0.7f, -2 * sway);
  stance.Head = Degrees(-gait.Lean * 0.8f, sway);
  stance.Cloak = gait.Cloak + 5 * std::sin(part * 2 * Turn);
  return stance;
}

}  // namespace

void StepForward(Stance& stance) {
  // Sets hips and both feet outright, with the left foot in front, and leaves the rest alone.
  // Callers use it first and then pose the upper body.
  stance.Hips = {0, 7.7f, -1};
  stance.Feet = {Vec3(-1.3f, 0.72f, 2.6f), Vec3(1.3f, 0.72f, -3.2f)};
}

namespace {

std::vector<Moment> Striking(Hold hold, bool second) {
  const Stance ease = Standing(hold);
  if (hold == Hold::Bow) {
    // Hips and chest turn 65 degrees aside together, and the head turns 60 back, so he looks along
    // the arrow. The next two differ from this in the right hand alone, so the bow does not move
    // during the shot.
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
    // `second` plays no part with a bow. The draw is held from 0.5 to 0.62, and the string is let
    // go by 0.68.
    return {{0, ease}, {0.25f, nocked}, {0.5f, drawn}, {0.62f, drawn}, {0.68f, loosed}, {1, ease}};
  }
  if (hold == Hold::Pole) {
    const Stance back = Changed(ease, [](Stance& s) {
      s.Chest = Degrees(0, 35);
      s.Hands = {Vec3(-2.8f, 11, 1.6f), Vec3(0.4f, 11.4f, -3)};
      s.Grips[Right] = {0.35f, 0.05f, -1};
      s.Edges[Right] = {0, 1, 0};
    });
    // Built on the drawn-back stance and not on ease, so the edge keeps its turn during the
    // thrust. The second one goes in lower, with hands near 9.4 and the point downwards.
    const Stance out = Changed(back, [&](Stance& s) {
      StepForward(s);
      s.Chest = Degrees(12, -20);
      s.Hands = second ? std::array{Vec3(-1.2f, 9.4f, -4.6f), Vec3(1.4f, 10, -4.4f)}
                       : std::array{Vec3(-1.4f, 12, -4.8f), Vec3(1.2f, 12, -4.8f)};
      s.Grips[Right] = {0.15f, second ? -0.25f : 0.05f, -1};
    });
    return {{0, ease}, {0.3f, back}, {0.48f, out}, {0.62f, out}, {1, ease}};
  }
  // The first blow comes from the right shoulder down across the body; the second swings back from
  // the left, so chest and head turn with opposite signs.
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
  // Made once and shared, as it does not depend on a weapon. It starts from the default stance,
  // not from Standing.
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

// Astride, with the saddle at 0, 0, 0.
Stance Riding(bool goes, float part) {
  return Changed({}, [&](Stance& s) {
    const float wave = std::sin(part * Turn);
    // The absolute value makes two bounces of one wave, each up to 0.45; waiting, the hips move
    // just 0.05 either way.
    s.Hips = {0, 0.9f + (goes ? 0.45f * std::abs(wave) : 0.05f * wave), 0.3f};
    s.HipTurn = Degrees(goes ? 6 : 2, 0);
    s.Chest = Degrees((goes ? 5 : 2) + wave, 0);
    s.Head = Degrees(-6, 0);
    s.Feet = {Vec3(-3.4f, -5.6f, -0.6f), Vec3(3.4f, -5.6f, -0.6f)};
    s.Knees = {Vec3(-0.8f, 0.4f, -1), Vec3(0.8f, 0.4f, -1)};
    s.Hands = {Vec3(-1, 4.2f, -3.6f), Vec3(1, 4.2f, -3.6f)};
    s.Grips[Right] = {0.2f, 0.6f, -0.7f};
    s.Cloak = goes ? 22 : 8;
  });
}

// Whatever somebody astride does, as high as his saddle.
Stance Lifted(Stance stance, const Vec3& saddle) {
  // Hips, feet and hands are places and have to be moved together, or the limbs would stretch.
  // Knees, elbows, grips and edges are directions, which a lift does not change.
  stance.Hips += saddle;
  for (Vec3& foot : stance.Feet) foot += saddle;
  for (Vec3& hand : stance.Hands) hand += saddle;
  return stance;
}

const Stance& Lying() {
  static const Stance stance = Changed({}, [](Stance& s) {
    s.Hips = {0, 1.35f, 0};
    // Nearly a quarter turn backwards, so he lies on his back with the feet to the front.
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
    // The right foot is far behind with its toes bent, the left one stands in front; the hips come
    // down to 4.6 over them.
    s.Feet = {Vec3(-1.2f, 0.8f, 3), Vec3(1.3f, 0.72f, -1.6f)};
    s.Toes[Right] = 60;
  });
}

Stance Staggered(Hold hold, float strength) {
  return Changed(Standing(hold), [&](Stance& s) {
    // Everything grows with the strength, backwards being positive z. At 1 the hips go back 1.2
    // and the chest tips 20 degrees; at 1.8 it is 2.16 and 36.
    s.Hips.z += 1.2f * strength;
    s.Hips.y -= 0.5f * strength;
    s.Chest = Degrees(-20 * strength, 14 * strength);
    s.Head = Degrees(-10 * strength, 0);
    s.Feet[Right].z += 2 * strength;
    for (Vec3& hand : s.Hands) hand += Vec3(0, 1.2f, -1) * strength;
  });
}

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
    // The act outlives the list it was made from, so the moments are copied into it.
    return [moments](float part) { return Along(moments, part); };
  };
  // Times are parts of the cycle here: in Going the right foot lands at 0 and the left one at 0.5.
  const std::vector<Event> steps = {{0.0f, Event::Kind::RightStep, "snd_walk1", "Bip01 R Foot"},
                                    {0.5f, Event::Kind::LeftStep, "snd_walk2", "Bip01 L Foot"}};
  const auto stepsIn = [&](float seconds) {
    std::vector<Event> timed = steps;
    // Events are timed in seconds, so a run of 0.56 has its left step at 0.28. The length given
    // here must be the one of the act.
    for (Event& step : timed) step.Time *= seconds;
    return timed;
  };
  // With the weapon as it is carried: else it would turn over the head when a run begins.
  const auto idling = [](Hold hold) -> std::vector<Moment> {
    const Stance ease = Standing(hold);
    const Stance looking = Changed(ease, [](Stance& s) {
      s.Head = Degrees(0, 40);
      s.Chest = Degrees(0, 12);
    });
    // The same as looking but for the wings, so they open and fold while the head stays turned.
    const Stance spread = Changed(looking, [](Stance& s) { s.Wings = 138; });
    // A shield or a bow stays down: he scratches his head with the other hand, or looks along his
    // blade.
    const Stance scratching = Changed(ease, [hold](Stance& s) {
      if (hold == Hold::Sword) {
        s.Hands[Right] = {-2.6f, 11, -3.4f};
        s.Grips[Right] = {0.5f, 0.8f, -0.25f};
        s.Head = Degrees(8, 14);
      } else {
        // The left hand with a pole, else the right one, as the left holds the bow.
        const Side free = hold == Hold::Pole ? Left : Right;
        s.Hands[free] = {SideSigns[free] * 1.4f, 15.6f, -2};
        s.Head = Degrees(10, SideSigns[free] * -15);
      }
    });
    return {{0, ease},       {0.12f, looking},   {0.2f, spread},     {0.28f, looking},
            {0.4f, looking}, {0.6f, scratching}, {0.8f, scratching}, {1, ease}};
  };
  for (const auto& hold : holds) {
    const Hold how = hold.How;
    const auto add = [&](int id, const char* name, float seconds, bool loops, auto at,
                         std::vector<Event> events = {}, int keys = 10) {
      acts.push_back({id, name + hold.Name, seconds, loops, hold.Weapons, at, events, keys});
    };
    add(0, "people_stand", 3, true, [how](float part) { return Breathing(how, part); });
    add(1, "people_idle", 4, false, still(idling(how)));
    add(
        7, "people_walk", 0.98f, true, [how](float part) { return Going(Walk, how, part); },
        stepsIn(0.98f), 16);
    add(
        8, "people_run", 0.56f, true, [how](float part) { return Going(Run, how, part); },
        stepsIn(0.56f), 16);
    // The moment the blow lands in Striking: 0.5 falls into the held strike of blade and pole,
    // 0.66 between the drawn and the loosed string. With 0.9 seconds that makes 0.45 and 0.594.
    const float hit = how == Hold::Bow ? 0.66f : 0.5f;
    for (const bool second : {false, true})
      add(second ? 5 : 2, second ? "people_attack2" : "people_attack", 0.9f, false,
          still(Striking(how, second)),
          {{0.3f, Event::Kind::Sound, "snd_swing1", ""}, {0.9f * hit, Event::Kind::Hit, "", ""}},
          18);
  }
  const Stance ease = Standing(Hold::Free);
  const auto add = [&](int id, const char* name, float seconds, bool loops,
                       const std::vector<Moment>& moments) {
    acts.push_back({id, name, seconds, loops, {0}, still(moments)});
  };
  // A quarter of the wave is the fullest breath. Ease at both ends lets it loop.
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
  // Two equal moments hold the stance still for the whole clip.
  add(14, "people_seated", 3, true, {{0, Sitting()}, {1, Sitting()}});
  add(15, "people_stand_up", 0.9f, false, {{0, Sitting()}, {1, ease}});
  add(80, "people_stall", 3, true, {{0, Sitting()}, {1, Sitting()}});
  // Whatever they hold, the reins are in front. Those in the saddle have a weapon's kind of their
  // own.
  constexpr std::uint8_t InSaddle = 255;
  for (const int id : {0, 1, 7, 8}) {
    // 0 and 1 are standing and idling, 7 and 8 walking and running, as above. Each pair shares a
    // name and so one file.
    const bool goes = id > 1;
    acts.push_back({id,
                    goes ? "people_ride" : "people_saddled",
                    goes ? 0.8f : 3.0f,
                    true,
                    {InSaddle},
                    [goes](float part) { return Riding(goes, part); }});
  }
  add(62, "people_fall", 0.7f, false,
      {{0, ease}, {0.3f, Staggered(Hold::Free, 1.6f)}, {1, Lying()}});
  // Two numbers for one motion; the file is written once.
  for (const int id : {63, 79}) add(id, "people_lie", 2, true, {{0, Lying()}, {1, Lying()}});
  add(64, "people_knocked_back", 0.5f, false,
      {{0, ease}, {0.4f, Staggered(Hold::Free, 1.8f)}, {1, Staggered(Hold::Free, 0.8f)}});
  add(65, "people_get_up", 1.1f, false, {{0, Lying()}, {0.5f, Kneeling(Hold::Free)}, {1, ease}});
  for (Act& act : SkillActs()) acts.push_back(std::move(act));
  for (Act& act : GestureActs()) acts.push_back(std::move(act));
  return acts;
}

// One hand has the reins, the other one the blade.
std::vector<Act> HorsemanActs(bool held) {
  // A held rider is posed around the saddle itself, the other one at the height of the saddle
  // above the ground.
  const Vec3 Height(0, 14.7f, -0.5f), saddle = held ? Vec3(0) : Height;
  const std::string name = held ? "outrider" : "horseman";
  // The changes are given as seen from the saddle and lifted afterwards, so the same numbers serve
  // both kinds of rider.
  const auto at = [saddle](const std::function<void(Stance&)>& change) {
    return Lifted(Changed(Riding(false, 0), change), saddle);
  };
  const Stance ease = at([](Stance& s) { s.Hands[Right] = {-3.2f, 3.4f, -1.6f}; });
  const Stance raised = at([](Stance& s) {
    s.Chest = Degrees(-4, 22);
    s.Hands[Right] = {-3.2f, 10.5f, 1.2f};
    s.Grips[Right] = {0, 0.7f, 0.7f};
  });
  const Stance struck = at([](Stance& s) {
    s.Chest = Degrees(20, -18);
    s.Hands[Right] = {-4.6f, 2.6f, -3.4f};
    s.Grips[Right] = {-0.4f, -0.2f, -1};
  });
  const Stance shaken = at([](Stance& s) { s.Chest = Degrees(-18, 10); });
  const auto still = [](const std::vector<Moment>& moments) {
    return [moments](float part) { return Along(moments, part); };
  };
  std::vector<Act> acts;
  const auto add = [&](int id, const char* what, float seconds, bool loops, auto moments,
                       std::vector<Event> events = {}) {
    acts.push_back({id, name + what, seconds, loops, {0}, std::move(moments), std::move(events)});
  };
  for (const int id : {0, 1, 7, 8}) {
    const bool goes = id > 1;
    // Both values are captured by copy, for the function is called long after this loop has ended.
    add(id, goes ? "_rides" : "_waits", goes ? 0.8f : 3.0f, true, [goes, saddle](float part) {
      return Lifted(Changed(Riding(goes, part),
                            [](Stance& s) {
                              s.Hands[Right] = {-3.2f, 3.4f, -1.6f};
                            }),
                    saddle);
    });
  }
  for (const int id : {2, 5})
    add(id, "_strikes", 0.9f, false,
        still({{0, ease}, {0.3f, raised}, {0.5f, struck}, {0.65f, struck}, {1, ease}}),
        {{0.3f, Event::Kind::Sound, "snd_swing1", ""}, {0.45f, Event::Kind::Hit, "", ""}});
  add(3, "_shaken", 0.45f, false, still({{0, ease}, {0.3f, shaken}, {1, ease}}));
  // His mount is gone then: he comes down from where he sat.
  const auto high = [&](const Stance& stance) { return held ? Lifted(stance, Height) : stance; };
  add(4, "_falls", 1.2f, false,
      still({{0, high(ease)}, {0.25f, high(shaken)}, {0.7f, Lying()}, {1, Lying()}}));
  return acts;
}

std::string FileOf(const Act& act) {
  // Made from the name alone, so acts with the same name share a file and have to move alike.
  return "prim/ani/people/" + act.Name + ".ban";
}

std::vector<gamedata::ModelFile::Clip> ClipsOf(const std::vector<Act>& acts) {
  std::vector<gamedata::ModelFile::Clip> clips;
  for (const Act& act : acts)
    for (const std::uint8_t weapon : act.Weapons)
      clips.push_back({act.Id, act.Name, FileOf(act), 1, weapon, act.Events});
  return clips;
}

}  // namespace

std::vector<gamedata::ModelFile::Clip> PeopleClips() {
  return ClipsOf(Acts());
}

std::vector<gamedata::ModelFile::Clip> HorsemanClips(bool held) {
  return ClipsOf(HorsemanActs(held));
}

GameFiles PeopleAnimations() {
  // The skeleton goes first, then one file for each motion.
  GameFiles files = {DataFile(std::string(PeopleSkeleton), PeopleRig().File())};
  std::vector<Act> all = Acts();
  for (const bool held : {false, true})
    for (Act& act : HorsemanActs(held)) all.push_back(std::move(act));
  for (const Act& act : all) {
    // The first act of a name is written and later ones are passed over, such as number 79, which
    // lies just like 63.
    if (std::ranges::find(files, FileOf(act), &GameFile::Path) != files.end()) continue;
    Motion motion(act.Name, act.Seconds, act.Loops);
    // The act's function is asked for its stance at each key, and the rig turns that into a pose;
    // Keys sets how finely a quick motion is caught.
    motion.Fill(act.Keys, [&](float part) { return PoseOf(act.At(part)); });
    files.push_back(DataFile(FileOf(act), motion.File()));
  }
  return files;
}

}  // namespace sample
