/*
 * Turns the measures of a beast or bird into a skeleton and a list of acts, and those into
 * animation files and a model description. An act holds a function from the share of time passed,
 * 0 to 1, to a pose; FilesOf samples these functions into motions, while ModelOf lists the same
 * acts as clips with their events. Both build their paths with AnimationOf and SkeletonOf, which
 * is what ties a model to its files. Four-legged beasts plant their feet after the trunk is posed;
 * birds only turn their bones.
 */
#include "sample/files/models/beast_rig.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "sample/files/models/model_files.h"
#include "sample/files/models/people_paint.h"

namespace sample {
namespace {

// A full circle in radians, so sin(part * Turn) ends a looping act where it began.
constexpr float Turn = 2 * std::numbers::pi_v<float>;
using Event = gamedata::ModelFile::Event;

// At takes a share of the act from 0 to 1, but the times in Events are seconds. Name becomes part
// of the file path, so two acts of one beast must not have the same name.
struct Act {
  std::int32_t Id;
  const char* Name;
  float Seconds;
  bool Loops;
  std::function<RigPose(float)> At;
  std::vector<Event> Events = {};
};

std::string AnimationOf(const std::string& beast, const Act& act) {
  return "prim/ani/" + beast + "/" + act.Name + ".ban";
}
std::string SkeletonOf(const std::string& beast) {
  return "prim/skel/" + beast + ".bsk";
}

GameFiles FilesOf(const std::string& name, const Rig& rig, const std::vector<Act>& acts) {
  GameFiles files = {DataFile(SkeletonOf(name), rig.File())};
  for (const Act& act : acts)
    files.push_back(DataFile(AnimationOf(name, act),
                             Motion(act.Name, act.Seconds, act.Loops).Fill(12, act.At).File()));
  return files;
}

// Events go into the model and not into the animation files, so a change of timing in an act
// touches both outputs.
gamedata::ModelFile ModelOf(const std::string& name, const std::vector<Act>& acts) {
  gamedata::ModelFile model{.Use = gamedata::ModelFile::Purpose::Body,
                            .Skeleton = SkeletonOf(name),
                            .AnimationGroup = name,
                            .Materials = {std::string(PeopleMaterials)}};
  for (const Act& act : acts)
    model.Clips.push_back({act.Id, act.Name, AnimationOf(name, act), 1, 0, act.Events});
  return model;
}

// Up, then held, then down again.
float Pulse(float part, float up, float down) {
  // Needs up above 0 and down below 1, or it divides by zero. With up = 0.25 and down = 0.75, a
  // part of 0.125 gives sin(45 degrees) = 0.71, the middle gives 1, 0.875 gives 1 - 0.25 = 0.75,
  // and the end gives 0.
  const float rise = std::clamp(part / up, 0.0f, 1.0f);
  const float fall = std::clamp((part - down) / (1 - down), 0.0f, 1.0f);
  return std::sin(rise * Turn / 4) * (1 - fall * fall);
}

struct Leg {
  const char *Upper, *Lower;
  float Side;
  bool Front;
  float Phase;  // of a trot
};
// Diagonal legs share a phase, which makes the trot: front right moves with back left, and the
// other pair follows half a round later.
constexpr Leg Legs[] = {{"Front R Upper", "Front R Lower", -1, true, 0},
                        {"Front L Upper", "Front L Lower", 1, true, 0.5f},
                        {"Back R Upper", "Back R Lower", -1, false, 0.5f},
                        {"Back L Upper", "Back L Lower", 1, false, 0}};

// The lambdas capture copies of the beast and its rig, because the acts outlive this call;
// capturing by reference would leave them dangling.
std::vector<Act> ActsOf(const FourLegs& beast) {
  const Rig rig = beast.Bones();
  // Feet keep to the ground while the trunk moves, unless a step says otherwise.
  struct Step {
    // With these defaults, place puts each foot exactly where it rests, which is how the standing
    // acts use it.
    float Reach = 0, Lift = 0, Part = 0, OnGround = 0.5f;
    bool Together = false;
  };
  const auto place = [beast, rig](RigPose& pose, const Step& step) {
    for (const Leg& leg : Legs) {
      // The target comes from the rig at rest, not from the pose, so the foot stays put however
      // the trunk has moved. Callers therefore pose the trunk first and call place last.
      Vec3 foot = rig.Get(leg.Lower).Tip;
      const float phase = step.Together ? (leg.Front ? 0.15f : 0.0f) : leg.Phase;
      const float own = std::fmod(step.Part + phase, 1.0f);
      if (own < step.OnGround) {
        // On the ground the foot slides back from -Reach to +Reach, and in the air it swings
        // forward again in an arc. Both branches agree where they meet, so the foot never jumps.
        // For the horse's walk, with 0.55 on the ground, own = 0.775 is the middle of the swing:
        // the foot is at its resting z and 1.32 up.
        foot.z += step.Reach * (2 * own / step.OnGround - 1);
      } else {
        const float gone = (own - step.OnGround) / (1 - step.OnGround);
        foot.z += step.Reach * std::cos(gone * Turn / 2);
        foot.y += step.Lift * std::sin(gone * Turn / 2);
      }
      pose.Reach(leg.Upper, leg.Lower, foot, {0, 0, leg.Front ? -1.0f : 1.0f});
    }
  };
  const auto standing = [=](float part, float bow, float lean) {
    RigPose pose(rig);
    const float breath = std::sin(part * Turn);
    // Breathing moves the trunk between 0.02 and 0.18 below its resting height, so it never pulls
    // upwards on the planted legs.
    pose.Move("Bip01", rig.Get("Bip01").Place + Vec3(0, 0.08f * breath - 0.1f, 0));
    pose.Turn("Bip01", Degrees(lean, 0));
    pose.Turn("Neck", Degrees(bow + breath, 0));
    pose.Turn("Head", Degrees(-bow * 0.3f, 4 * breath));
    pose.Turn("Tail", Degrees(0, 14 * std::sin(part * 2 * Turn)));
    return pose;
  };
  const auto going = [=](float reach, float lift, float onGround) {
    return [=](float part) {
      RigPose pose(rig);
      // A trot bobs twice a round, once for each diagonal pair, while a hop rises once.
      const float beat = std::sin(part * (beast.Hops ? 1.0f : 2.0f) * Turn);
      pose.Move("Bip01", rig.Get("Bip01").Place +
                             Vec3(0, (beast.Hops ? 0.9f : 0.25f) * beat * lift / 2 - 0.3f, 0));
      pose.Turn("Bip01", Degrees(beast.Hops ? -9 * std::cos(part * Turn) : 1.5f * beat, 0));
      pose.Turn("Neck", Degrees(5 + 5 * beat, 0));
      pose.Turn("Tail", Degrees(20, 8 * beat));
      place(pose, {reach, lift, part, onGround, beast.Hops});
      return pose;
    };
  };
  const auto still = [=](float bow, float lean, float part) {
    RigPose pose = standing(part, bow, lean);
    place(pose, {});
    return pose;
  };
  // Falls on its side.
  const auto fallen = [=](float part) {
    RigPose pose(rig);
    // Eases in and out: 0, 0.5 and 1 map to themselves, with no speed at either end. The legs are
    // not placed here, so they tip over stiffly with the trunk.
    const float gone = part * part * (3 - 2 * part);
    pose.Move("Bip01", rig.Get("Bip01").Place * (1 - gone) +
                           Vec3(0, beast.Wide * 1.5f, rig.Get("Bip01").Place.z) * gone);
    pose.Turn("Bip01", Degrees(0, 0, 88 * gone));
    pose.Turn("Neck", Degrees(14 * gone, 0));
    return pose;
  };
  // A round of running takes 0.55 of a walking one, so 0.9 seconds become 0.495. The second
  // footstep sound is set from this value to stay at half a round.
  const float run = beast.Seconds * 0.55f;
  return {
      {0, "stand", 3, true, [=](float part) { return still(0, 0, part); }},
      {1, "idle", 4, false,
       [=](float part) { return still(62 * Pulse(part, 0.25f, 0.75f), 0, part); }},
      {7,
       "walk",
       beast.Seconds,
       true,
       going(beast.Step, beast.Step * 0.3f, 0.55f),
       {{0, Event::Kind::RightStep, "snd_walk1", ""},
        {beast.Seconds / 2, Event::Kind::LeftStep, "snd_walk2", ""}}},
      {8,
       "run",
       run,
       true,
       going(beast.Step * 1.35f, beast.Step * 0.6f, 0.4f),
       {{0, Event::Kind::RightStep, "snd_walk1", ""},
        {run / 2, Event::Kind::LeftStep, "snd_walk2", ""}}},
      {2,
       "attack",
       0.8f,
       false,
       [=](float part) {
         // Draws back first, then butts from 0.3 of the act on. The factor 1 - butt fades out the
         // drawing back as the blow lands. The butt is full from about 0.38 to 0.46 seconds, and
         // the Hit event at 0.4 falls inside that span.
         const float back = Pulse(part, 0.25f, 0.3f),
                     butt = Pulse(std::max(0.0f, part - 0.3f) / 0.7f, 0.25f, 0.4f);
         return still(-22 * back * (1 - butt) + 48 * butt, 7 * butt - 7 * back * (1 - butt), 0);
       },
       {{0.1f, Event::Kind::Sound, "voc_shout1", ""}, {0.4f, Event::Kind::Hit, "", ""}}},
      {3, "hit", 0.4f, false,
       [=](float part) {  // thrown back on its hind legs
         const float blow = Pulse(part, 0.2f, 0.45f);
         RigPose pose = standing(0, -36 * blow, -10 * blow);
         // Replaces the trunk position set by standing, and must come before place so that the
         // feet stay planted while the body is thrown back.
         pose.Move("Bip01", rig.Get("Bip01").Place + Vec3(0, 0.4f, beast.Step * 0.45f) * blow);
         place(pose, {});
         return pose;
       }},
      {4, "death", 1, false, fallen},
      {62, "fall", 0.6f, false, fallen},
      {63, "lie", 1, true, [=](float) { return fallen(1); }},
      {79, "down", 1, true, [=](float) { return fallen(1); }},
      {64, "knocked_back", 0.6f, false,
       [=](float part) {
         return still(-38 * Pulse(part, 0.2f, 0.5f), -13 * Pulse(part, 0.2f, 0.5f), 0);
       }},
      {65, "get_up", 0.9f, false, [=](float part) { return fallen(1 - part); }},
  };
}

}  // namespace

Rig FourLegs::Bones() const {
  Rig rig;
  const Vec3 middle(0, Top + 1.5f, (Hips + Shoulders) / 2);
  rig.Add("Bip01", "", middle, middle + Vec3(0, 0, -1));
  rig.Add("Neck", "Bip01", Neck, Head);
  rig.Add("Head", "Neck", Head, Muzzle);
  rig.Add("Tail", "Bip01", Tail, TailTip);
  for (const Leg& leg : Legs) {
    // The knee is set slightly off the line from hip to foot, forwards in front and backwards
    // behind. This is the same direction that place gives to Reach.
    const float z = leg.Front ? Shoulders : Hips, bend = leg.Front ? -0.4f : 0.5f;
    const Vec3 top(leg.Side * Wide, Top, z), knee(leg.Side * Wide, Top * 0.52f, z + bend),
        foot(leg.Side * Wide, 0.3f, z);
    rig.Add(leg.Upper, "Bip01", top, knee);
    rig.Add(leg.Lower, leg.Upper, knee, foot);
  }
  // A saddle at the origin means none, so the hare gets no such point.
  if (Saddle != Vec3(0)) rig.AddPoint("saddle", "Bip01", Saddle);
  return rig;
}

GameFiles FourLegsFiles(const FourLegs& beast) {
  return FilesOf(beast.Name, beast.Bones(), ActsOf(beast));
}
gamedata::ModelFile FourLegsModel(const FourLegs& beast) {
  return ModelOf(beast.Name, ActsOf(beast));
}

namespace {

std::vector<Act> ActsOf(const Bird& bird) {
  const Rig rig = bird.Bones();
  const auto at = [=](float part, float height, float flap, float spread, float step, float bow) {
    RigPose pose(rig);
    const float beat = std::sin(part * Turn);
    // The body bobs against the wing beat, by 0.35 at a flap of 40 degrees and not at all at 0.
    pose.Move("Bip01", rig.Get("Bip01").Place + Vec3(0, height + 0.35f * flap / 40 * -beat, 0));
    pose.Turn("Bip01", Degrees(bow * 0.4f, 0));
    pose.Turn("Neck", Degrees(bow + 3 * beat, 0));
    for (const float side : {-1.0f, 1.0f}) {
      const std::string mark = side < 0 ? "R" : "L";
      // Folded wings hang along the body.
      pose.Turn("Wing " + mark,
                Degrees(0, -side * (1 - spread) * 70, side * (flap * beat - (1 - spread) * 40)));
      // The tip trails the inner wing by one radian, which makes the wing bend as it beats.
      pose.Turn("Wing Tip " + mark, Degrees(0, 0, side * flap * 0.7f * std::sin(part * Turn - 1)));
      const float own = std::sin(part * Turn + (side < 0 ? 0 : Turn / 2));
      // Any height above 0 counts as flying and holds both legs at 65 degrees; otherwise they
      // swing in opposite phase.
      pose.Turn("Leg " + mark, Degrees(height > 0 ? 65 : -step * own, 0));
    }
    return pose;
  };
  const float height = bird.Flies ? 5.0f : 0.0f;
  const auto fallen = [=](float part) {
    RigPose pose = at(0, height * (1 - part * part), 0, 1, 0, 30 * part);
    const Vec3 rest = rig.Get("Bip01").Place;
    // Overrides the height set by at. The square makes the fall speed up: the crow starts at 8.2,
    // is at about 6.5 halfway, and ends with its body at 1.3.
    pose.Move("Bip01", {0, (rest.y + height) * (1 - part * part) + 1.3f * part * part, rest.z});
    return pose;
  };
  return {
      {0, "stand", 2.4f, true,
       [=](float part) {
         return bird.Flies ? at(part, height, 28, 1, 0, 0) : at(part, 0, 0, 0, 0, 0);
       }},
      {1, "idle", 3, false,
       [=](float part) {
         return at(0, height, 20, bird.Flies ? 1.0f : 0.0f, 0, 55 * Pulse(part, 0.3f, 0.7f));
       }},
      {7, "walk", 0.7f, true,
       [=](float part) {
         return at(part, height, bird.Flies ? 42 : 4, bird.Flies ? 1.0f : 0.05f, 30, 6);
       }},
      {8, "run", 0.45f, true,
       [=](float part) {
         return at(part, height, bird.Flies ? 50 : 10, bird.Flies ? 1.0f : 0.25f, 46, 16);
       }},
      {2,
       "attack",
       0.7f,
       false,
       [=](float part) {
         // A flying bird swoops to half its height, 2.5, and is there with its head fully down at
         // 0.35 seconds, when the Hit event comes.
         return at(part, height * (1 - 0.5f * Pulse(part, 0.4f, 0.55f)), 30, 1, 0,
                   60 * Pulse(part, 0.45f, 0.6f));
       },
       {{0.1f, Event::Kind::Sound, "voc_shout1", ""}, {0.35f, Event::Kind::Hit, "", ""}}},
      {3, "hit", 0.4f, false,
       [=](float part) { return at(part, height, 30, 0.7f, 0, -35 * Pulse(part, 0.3f, 0.5f)); }},
      {4, "death", 0.9f, false, fallen},
      {62, "fall", 0.5f, false, fallen},
      {63, "lie", 1, true, [=](float) { return fallen(1); }},
      {79, "down", 1, true, [=](float) { return fallen(1); }},
      {64, "knocked_back", 0.5f, false,
       [=](float part) { return at(part, height, 46, 0.9f, 0, -45 * Pulse(part, 0.3f, 0.6f)); }},
      {65, "get_up", 0.7f, false, [=](float part) { return fallen(1 - part); }},
  };
}

}  // namespace

// WingSpan is the length of one wing, split 0.45 to 0.55 between its two bones, not the distance
// from tip to tip. Each leg is a single bone straight down to y = 0.
Rig Bird::Bones() const {
  Rig rig;
  rig.Add("Bip01", "", Body, Body + Vec3(0, 0, 2));
  rig.Add("Neck", "Bip01", Neck, Head);
  rig.Add("Head", "Neck", Head, Beak);
  for (const float side : {-1.0f, 1.0f}) {
    const std::string mark = side < 0 ? "R" : "L";
    const Vec3 root = Body + Vec3(side * 1.2f, 0.8f, 0);
    const Vec3 middle = root + Vec3(side * WingSpan * 0.45f, 0, 0);
    rig.Add("Wing " + mark, "Bip01", root, middle);
    rig.Add("Wing Tip " + mark, "Wing " + mark, middle,
            middle + Vec3(side * WingSpan * 0.55f, 0, 0));
    const Vec3 hip(side * LegWide, Body.y - 0.6f, Body.z + 0.3f);
    rig.Add("Leg " + mark, "Bip01", hip, {hip.x, 0, hip.z});
  }
  rig.AddPoint("Bone01", "Bip01", Body);
  if (Saddle != Vec3(0)) rig.AddPoint("saddle", "Bip01", Saddle);
  return rig;
}

GameFiles BirdFiles(const Bird& bird) {
  return FilesOf(bird.Name, bird.Bones(), ActsOf(bird));
}
gamedata::ModelFile BirdModel(const Bird& bird) {
  return ModelOf(bird.Name, ActsOf(bird));
}

}  // namespace sample
