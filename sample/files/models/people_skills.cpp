/*
 * Makes the clips for skills used with free hands, a sword, a pole or a bow. Each key stance is
 * built once, as a changed copy of a standing stance or of another key stance. ActList strings
 * them into clips, with moments, hits and sounds given as parts of the clip's length. A motion
 * before the blows ends in the stance that its waiting clip holds and its strike starts from, so
 * these must keep sharing one stance to join without a jump.
 */
#include <cmath>
#include <initializer_list>

#include "sample/files/models/people_acts.h"

// How people cast and strike with their skills. Each has a motion before the blows, one that waits
// and one that strikes, or only the last.
namespace sample {
namespace {

using Event = gamedata::ModelFile::Event;

// The whole stance, turned where it stands.
Stance Turned(Stance stance, float degrees) {
  // Turns about the upright axis through the origin, not through the hips. Knees are left out
  // because PoseOf turns them by HipTurn already; elbows, grips and edges it takes as they stand,
  // so they must turn here.
  const Quat turn = Degrees(0, degrees);
  stance.Hips = turn * stance.Hips;
  stance.HipTurn = turn * stance.HipTurn;
  for (const Side side : {Right, Left}) {
    stance.Feet[side] = turn * stance.Feet[side];
    stance.Hands[side] = turn * stance.Hands[side];
    stance.Elbows[side] = turn * stance.Elbows[side];
    stance.Grips[side] = turn * stance.Grips[side];
    stance.Edges[side] = turn * stance.Edges[side];
  }
  return stance;
}

// Sets the hips and both feet outright, so callers change those only afterwards. The hips go
// forward by `far` and sink while the feet spread: 1.6 puts the hips at height 7.24 and z -1.6,
// the right foot at z 1.76 and the left at -3.2.
void Lunge(Stance& s, float far) {
  s.Hips = {0, 7.4f - 0.1f * far, -far};
  s.Feet = {Vec3(-1.4f, 0.72f, 2.4f - 0.4f * far), Vec3(1.3f, 0.72f, -1.6f - far)};
  s.Toes[Right] = 20;
}

// The blade behind the right shoulder, the body turned away.
const Stance& DrawnBack() {
  static const Stance stance = Changed(Standing(Hold::Sword), [](Stance& s) {
    s.Hips = {0, 8.2f, 0.7f};
    s.Chest = Degrees(-4, 50);
    s.Head = Degrees(2, -45);
    s.Feet = {Vec3(-1.7f, 0.72f, 1.6f), Vec3(1.4f, 0.72f, -1.2f)};
    s.Hands = {Vec3(-4.2f, 14.2f, 2.6f), Vec3(0.6f, 12, -3.6f)};
    s.Grips[Right] = {-0.3f, 0.45f, 0.85f};
    s.Edges[Right] = {-1, 0, -0.3f};
  });
  return stance;
}

// Half way round: where the blade meets what stands there.
const Stance& Sweeping() {
  // Replaces everything that DrawnBack sets, so what is left of the base is the standing stance
  // with the sword.
  static const Stance stance = Changed(DrawnBack(), [](Stance& s) {
    Lunge(s, 1.6f);
    s.Chest = Degrees(10, -12);
    s.Head = Degrees(-4, 8);
    s.Hands = {Vec3(-1.6f, 12, -6), Vec3(3.4f, 11, 0.6f)};
    s.Grips[Right] = {-0.35f, 0.05f, -0.95f};
    s.Edges[Right] = {1, 0, -0.2f};
  });
  return stance;
}

const Stance& SweptLeft() {
  static const Stance stance = Changed(Sweeping(), [](Stance& s) {
    s.Chest = Degrees(14, -52);
    s.Head = Degrees(-6, 42);
    s.Hands = {Vec3(3.2f, 10.6f, -4.4f), Vec3(3.8f, 10, 2.4f)};
    s.Grips[Right] = {0.95f, -0.05f, -0.2f};
    s.Edges[Right] = {0.2f, 0, 1};
  });
  return stance;
}

const Stance& SweptRight() {  // back again
  // The grip points almost opposite to that of SweptLeft. A straight Blend between the two would
  // pass close to a zero vector, (0, 0.025, 0) at half way; the clips below go through Sweeping in
  // between.
  static const Stance stance = Changed(Sweeping(), [](Stance& s) {
    s.Chest = Degrees(8, 45);
    s.Head = Degrees(-2, -38);
    s.Hands = {Vec3(-5.6f, 11.4f, -1.6f), Vec3(2.2f, 11, -3.4f)};
    s.Grips[Right] = {-0.95f, 0.1f, 0.2f};
    s.Edges[Right] = {-0.2f, 0, 1};
  });
  return stance;
}

// With both hands over the head, off the ground.
const Stance& LeapingUp() {
  // The ankles rise to 4.6 and 5.8, from 0.72 on the ground, and the hips rise with them to keep
  // the legs in reach.
  static const Stance stance = Changed(Standing(Hold::Sword), [](Stance& s) {
    s.Hips = {0, 12.4f, -1};
    s.Chest = Degrees(-16, 0);
    s.Head = Degrees(14, 0);
    s.Feet = {Vec3(-1.5f, 4.6f, 2.6f), Vec3(1.5f, 5.8f, 0.4f)};
    s.Toes = {55, 30};
    s.Hands = {Vec3(-0.7f, 22, 0.8f), Vec3(0.7f, 21, 0.8f)};
    s.Elbows = {Vec3(-1, 0.3f, -0.2f), Vec3(1, 0.3f, -0.2f)};
    s.Grips[Right] = {0, 0.25f, 1};
    s.Edges[Right] = {0, 1, -0.25f};
    s.Cloak = 30;
  });
  return stance;
}

const Stance& Crouched() {
  static const Stance stance = Changed(Standing(Hold::Sword), [](Stance& s) {
    s.Hips = {0, 6.6f, 0.4f};
    s.Chest = Degrees(22, 18);
    s.Head = Degrees(-16, -14);
    s.Hands = {Vec3(-3.4f, 8.6f, 1.2f), Vec3(-1.4f, 8.8f, 0.2f)};
    s.Grips[Right] = {-0.2f, 0.3f, 0.95f};
    s.Edges[Right] = {0, 1, -0.3f};
  });
  return stance;
}

const Stance& Slammed() {
  static const Stance stance = Changed(Standing(Hold::Sword), [](Stance& s) {
    Lunge(s, 2.2f);
    // Must follow Lunge, which would set the height to 7.18 again; its z of -2.2 stays.
    s.Hips.y = 5.6f;
    s.Chest = Degrees(42, 0);
    s.Head = Degrees(-30, 0);
    s.Hands = {Vec3(-0.6f, 4.6f, -7), Vec3(0.6f, 5, -6.6f)};
    s.Grips[Right] = {0, -0.28f, -1};
    s.Edges[Right] = {0, -1, 0.28f};
    s.Cloak = 26;
  });
  return stance;
}

const Stance& PoleBack() {
  static const Stance stance = Changed(Standing(Hold::Pole), [](Stance& s) {
    s.Hips = {0, 8, 1.4f};
    s.Chest = Degrees(0, 55);
    s.Head = Degrees(0, -50);
    s.Feet = {Vec3(-1.6f, 0.72f, 2.6f), Vec3(1.3f, 0.72f, -1.2f)};
    s.Hands = {Vec3(-2.6f, 11, 4), Vec3(-0.6f, 11.6f, -2.2f)};
    s.Grips[Right] = {0.25f, 0.06f, -1};
    s.Edges[Right] = {0, 1, 0};
  });
  return stance;
}

const Stance& PoleOut() {
  // The right hand goes from z 4 to -8.6. Of these 12.6 units the hips cover 4.8, from 1.4 to
  // -3.4.
  static const Stance stance = Changed(PoleBack(), [](Stance& s) {
    Lunge(s, 3.4f);
    s.Chest = Degrees(14, -30);
    s.Head = Degrees(-8, 24);
    s.Hands = {Vec3(-1, 12.2f, -8.6f), Vec3(0.8f, 12, -4.4f)};
    s.Grips[Right] = {0.06f, -0.02f, -1};
  });
  return stance;
}

// The pole lies level over the shoulders and goes round with the body.
const Stance& PoleLevel() {
  static const Stance stance = Changed(Standing(Hold::Pole), [](Stance& s) {
    s.Hips = {0, 7.8f, 0};
    s.Chest = Degrees(8, 0);
    s.Feet = {Vec3(-1.9f, 0.72f, 0.8f), Vec3(1.9f, 0.72f, -0.8f)};
    s.Hands = {Vec3(-4.4f, 12.6f, -3.2f), Vec3(0.6f, 12.6f, -3.6f)};
    s.Grips[Right] = {-1, 0.03f, -0.1f};
    s.Edges[Right] = {0, 0, -1};
  });
  return stance;
}

// Hands come together before the chest, then go out, or up.
const Stance& Gathering() {
  static const Stance stance = Changed(Standing(Hold::Free), [](Stance& s) {
    s.Hips = {0, 8, 0.3f};
    s.Chest = Degrees(10, 0);
    s.Head = Degrees(10, 0);
    s.Hands = {Vec3(-1.3f, 11.4f, -3.4f), Vec3(1.3f, 11.4f, -3.4f)};
    s.Elbows = {Vec3(-1, -0.2f, 0.2f), Vec3(1, -0.2f, 0.2f)};
    s.Grips[Right] = {-0.25f, -0.9f, -0.3f};
  });
  return stance;
}

const Stance& Throwing() {
  static const Stance stance = Changed(Gathering(), [](Stance& s) {
    Lunge(s, 1.6f);
    s.Chest = Degrees(14, 0);
    s.Head = Degrees(-10, 0);
    s.Hands = {Vec3(-1.2f, 12.8f, -7), Vec3(1.2f, 12.8f, -7)};
    s.Grips[Right] = {-0.2f, -0.7f, -0.7f};
  });
  return stance;
}

const Stance& Calling() {
  static const Stance stance = Changed(Standing(Hold::Free), [](Stance& s) {
    s.Hands = {Vec3(-2.6f, 17.4f, -2.8f), Vec3(2.6f, 17.4f, -2.8f)};
    s.Chest = Degrees(-10, 0);
    s.Head = Degrees(-14, 0);
    s.Grips[Right] = {0, 1, -0.2f};
  });
  return stance;
}

const Stance& BowDrawn() {
  // Hips and chest together turn 65 degrees sideways and the head 60 back, so the face stays
  // nearly ahead. The left hand is held out and the right one drawn back to z -0.4.
  static const Stance stance = Changed(Standing(Hold::Bow), [](Stance& s) {
    s.HipTurn = Degrees(0, 35);
    s.Chest = Degrees(0, 30);
    s.Head = Degrees(0, -60);
    s.Feet = {Vec3(-1, 0.72f, 1.8f), Vec3(1.2f, 0.72f, -1.8f)};
    s.Hands = {Vec3(-0.6f, 14.2f, -0.4f), Vec3(0.6f, 13.6f, -5.6f)};
    s.Elbows[Right] = {-1, 0.2f, 0.6f};
    s.Grips[Left] = {0, 1, 0};
  });
  return stance;
}

class ActList {
 public:
  using Parts = std::initializer_list<float>;  // of the whole time

  void Add(int id, const char* name, float seconds, const std::vector<Moment>& moments,
           Parts hits = {}, Parts swings = {}, float turns = 0) {
    // `moments` is copied into the function, which is stored and outlives the caller's list.
    const auto at = [moments, turns](float part) {
      const Stance stance = Along(moments, part);
      // The turn eases in and out: with 2 turns, a quarter of the time gives 0.15625 * 720 = 112.5
      // degrees and half of it 360. A whole number of turns ends the clip facing as it began.
      return turns == 0 ? stance : Turned(stance, 360 * turns * part * part * (3 - 2 * part));
    };
    std::vector<Event> events;
    for (const float part : swings)
      events.push_back({part * seconds, Event::Kind::Sound, "snd_swing1", ""});
    for (const float part : hits) events.push_back({part * seconds, Event::Kind::Hit, "", ""});
    // A turning clip needs closer keys: 720 degrees over 32 keys are about 22.5 for each, over 18
    // they would be 40.
    const int keys = turns == 0 ? 18 : 32;
    acts_.push_back({id, name, seconds, false, {0}, at, std::move(events), keys});
  }
  // Stays so, trembling a little.
  void AddWaiting(int id, const char* name, const Stance& held) {
    const Stance lower = Changed(held, [](Stance& s) {
      s.Hips.y -= 0.15f;
      for (Vec3& hand : s.Hands) hand.y -= 0.2f;
    });
    // Begins and ends in the same stance, so that it can repeat without a jump.
    const std::vector<Moment> moments{{0, held}, {0.5f, lower}, {1, held}};
    acts_.push_back(
        {id, name, 0.6f, true, {0}, [moments](float part) { return Along(moments, part); }});
  }
  // Moves the clips out, so it is called last.
  std::vector<Act> Take() { return std::move(acts_); }

 private:
  std::vector<Act> acts_;
};

}  // namespace

std::vector<Act> SkillActs() {
  const Stance free = Standing(Hold::Free), sword = Standing(Hold::Sword),
               pole = Standing(Hold::Pole), bow = Standing(Hold::Bow);
  ActList list;
  list.Add(100, "people_call", 1.2f,
           {{0, Gathering()}, {0.3f, Calling()}, {0.7f, Calling()}, {1, free}}, {0.3f});
  list.Add(101, "people_gather", 0.4f, {{0, free}, {1, Gathering()}});
  list.AddWaiting(102, "people_gathered", Gathering());
  list.Add(103, "people_throw", 0.8f,
           {{0, Gathering()}, {0.25f, Throwing()}, {0.55f, Throwing()}, {1, free}}, {0.25f});

  list.Add(110, "people_draw_back", 0.25f, {{0, sword}, {1, DrawnBack()}});
  list.AddWaiting(111, "people_drawn_back", DrawnBack());
  // The hit comes at 0.21 * 0.85 = 0.18 seconds, just after the blade reaches Sweeping; the sound
  // leads it by 0.11.
  list.Add(
      112, "people_crescent", 0.85f,
      {{0, DrawnBack()}, {0.2f, Sweeping()}, {0.3f, SweptLeft()}, {0.55f, SweptLeft()}, {1, sword}},
      {0.21f}, {0.08f});
  // Both steps of a chain are one movement.
  list.Add(113, "people_two_steps", 1.6f,
           {{0, DrawnBack()},
            {0.12f, Sweeping()},
            {0.18f, SweptLeft()},
            {0.3f, Sweeping()},
            {0.36f, SweptRight()},
            {0.5f, DrawnBack()},
            {0.6f, Sweeping()},
            {0.66f, SweptLeft()},
            {0.74f, Crouched()},
            {0.84f, Slammed()},
            {0.9f, Slammed()},
            {1, sword}},
           {0.12f, 0.3f, 0.6f, 0.83f}, {0.05f, 0.24f, 0.54f, 0.76f});
  list.Add(114, "people_crouch", 0.3f, {{0, sword}, {1, Crouched()}});
  list.AddWaiting(115, "people_crouched", Crouched());
  // The leap hangs from 0.25 to 0.34, then drops in 0.12 * 1.1 = 0.13 seconds. The hit comes just
  // before Slammed is reached.
  list.Add(116, "people_millstone", 1.1f,
           {{0, Crouched()},
            {0.25f, LeapingUp()},
            {0.34f, LeapingUp()},
            {0.46f, Slammed()},
            {0.75f, Slammed()},
            {1, sword}},
           {0.45f}, {0.34f});
  // Starts from standing, so it needs no motion before it. Both hits fall where the blade passes
  // Sweeping, once each way.
  list.Add(117, "people_twin_strokes", 0.9f,
           {{0, sword},
            {0.18f, DrawnBack()},
            {0.32f, Sweeping()},
            {0.4f, SweptLeft()},
            {0.58f, Sweeping()},
            {0.66f, SweptRight()},
            {1, sword}},
           {0.32f, 0.58f}, {0.22f, 0.46f});

  list.Add(120, "people_pole_back", 0.25f, {{0, pole}, {1, PoleBack()}});
  list.AddWaiting(121, "people_pole_ready", PoleBack());
  list.Add(122, "people_long_thrust", 0.9f,
           {{0, PoleBack()}, {0.22f, PoleOut()}, {0.5f, PoleOut()}, {1, pole}}, {0.22f}, {0.1f});
  // The stance stays level from 0.15 to 0.85 while the body goes round twice. The four hits lie
  // 0.15 * 1.3 = 0.195 seconds apart, each 0.13 after its swing.
  list.Add(123, "people_windmill", 1.3f,
           {{0, PoleBack()}, {0.15f, PoleLevel()}, {0.85f, PoleLevel()}, {1, pole}},
           {0.3f, 0.45f, 0.6f, 0.75f}, {0.2f, 0.35f, 0.5f, 0.65f}, 2);

  // The right hand is about 1.2 units from the left here; BowDrawn then pulls it back.
  const Stance nocked = Changed(BowDrawn(), [](Stance& s) {
    s.Hands[Right] = {0.4f, 13.4f, -4.4f};
  });
  const Stance loosed = Changed(BowDrawn(), [](Stance& s) {
    s.Hands[Right] = {-2.2f, 14.3f, 1.4f};
  });
  list.Add(130, "people_draw_bow", 0.5f, {{0, bow}, {0.45f, nocked}, {1, BowDrawn()}});
  list.AddWaiting(131, "people_bow_drawn", BowDrawn());
  // The hit at 0.06 * 0.7 = 0.042 seconds comes while the hand still springs back, before `loosed`
  // at 0.07.
  list.Add(132, "people_loose", 0.7f, {{0, BowDrawn()}, {0.1f, loosed}, {0.4f, loosed}, {1, bow}},
           {0.06f});
  return list.Take();
}

}  // namespace sample
