/*
 * Builds bodies, hair and clothes from tubes, sheets and single triangles added to the caller's
 * Shape. A part first chooses the bones it follows, with Bind or BindTo, and what it adds next
 * takes that binding until another is set. The parts do this themselves, so they don't depend on
 * the order of the calls, but the last binding stays in the Shape. Limbs are measured from the
 * joints of the rig, while head and trunk have fixed heights here, with y upwards and the face
 * towards negative z. Where parts meet they mostly overlap, so that no gap opens in motion.
 */
#include "sample/files/models/people_parts.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "sample/files/models/people_rig.h"

namespace sample {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

Vec3 Between(Vec3 from, Vec3 to, float part) {
  return from + (to - from) * part;
}
// Sleeves, hands, trousers, boots and pads start from these joints and so follow a change of the
// rig; the heights written out for head and trunk would have to be adapted by hand.
Vec3 PlaceOf(Side side, std::string_view part) {
  return PeopleRig().Get(Limb(side, part)).Place;
}

const Shape::Binding& Trunk() {
  // Made at the first call and shared from then on by bodice, belt, hood and cloak.
  static const Shape::Binding binding = PeopleRig().Near({"Bip01", "Spine_Base", "Bip01 Spine1"});
  return binding;
}

// A skirt follows both thighs, more so towards its hem.
Shape::Binding Skirt(float hem, float follows = 0.72f, float between = 2.6f) {
  // The binding is used after this function has returned, so it holds copies of the names and
  // numbers.
  return [=, left = BoneName(Limb(Left, "Thigh")), right = BoneName(Limb(Right, "Thigh")),
          hips = BoneName("Bip01")](Vec3 place) {
    // The thighs' share grows from 0 at height 9.6 to follows at the hem, which therefore must lie
    // below 9.6. With the hem at 6.2, a point at 7.9 is halfway and gets 0.5 * 0.72 = 0.36.
    const float low = std::clamp((9.6f - place.y) / (9.6f - hem), 0.0f, 1.0f) * follows;
    // Splits that share between the legs, evenly at x 0. At x 0.65 side is 0.75, so the point
    // above gets 0.27 from the left thigh, 0.09 from the right and 0.64 from the hips; the three
    // add up to 1.
    const float side = std::clamp(0.5f + place.x / between, 0.0f, 1.0f);
    return Shape::Shares{Shape::Share{hips, 1 - low}, Shape::Share{left, low * side},
                         Shape::Share{right, low * (1 - side)}};
  };
}

}  // namespace

void AddFace(Shape& shape, Face face) {
  // The neck bends between trunk and head, and the head alone moves the rest. The tube ends at
  // 15.3, inside the head that begins at 14.75, so the two stay joined when the head turns.
  shape.Bind(PeopleRig().Near({"Bip01 Spine1", "Bip01 Head"}));
  const Ink skin = face == Face::DarkWoman ? Ink::DarkSkin : Ink::FairSkin;
  shape.Tube(InkPatch(skin), {{{0, 14.2f, 0}, 0.62f}, {{0, 15.3f, 0}, 0.6f}}, {.Sides = 5});
  shape.BindTo("Bip01 Head");
  // V places the picture ring by ring, with 1 at the chin. The eyes, painted 60 pixels down, come
  // to v 0.47 and so to a height of about 16.35, just below the bridge of the nose; changing a
  // ring's height without its V shifts the features.
  shape.Tube(FacePatch(face),
             {{0, 14.75f, -0.25f, 0.5f, 0.45f},
              {0, 15.25f, -0.1f, 0.98f, 1.0f},
              {0, 16.2f, 0, 1.22f, 1.28f},
              {0, 17.3f, 0, 1.1f, 1.16f}},  // hair or hat lies on it
             {.Sides = 7, .V = {1, 0.86f, 0.52f, 0.14f}});
  // A fold of paper for the nose.
  const Vec3 bridge(0, 16.5f, -1.24f), tip(0, 15.98f, -1.56f);
  for (const float side : SideSigns) {
    const Vec3 wing(side * 0.2f, 15.92f, -1.2f);
    const Vec3 out(side * 0.35f, 0.1f, -1);
    // The patch of an ink is a single spot, so the texture coordinates can all be 0.
    shape.Triangle(InkPatch(skin), {bridge, tip, wing}, {Vec2(0), Vec2(0), Vec2(0)},
                   {out, out, out});
    const Vec3 below(0, -0.25f, -1);
    shape.Triangle(InkPatch(skin), {tip, wing, Vec3(0, 15.9f, -1.2f)}, {Vec2(0), Vec2(0), Vec2(0)},
                   {below, below, below});
  }
}

namespace {

// Open towards the face: rounds of points from one temple over the back to the other.
void AddScalp(Shape& shape, const Patch& patch, float low, float lowRadius, float wider) {
  constexpr int Count = 6;
  const auto round = [&](float y, float radius) {
    std::vector<Vec3> points;
    for (int i = 0; i <= Count; ++i) {
      // The face looks along -Pi / 2. The points run from 0.21 to 1.79 half turns past it, which
      // leaves 0.42 * 180, about 76 degrees, open in front; point 3 stands exactly at the back.
      const float turn = -Pi / 2 + Pi * (0.21f + 1.58f * static_cast<float>(i) / Count);
      points.push_back(
          {std::cos(turn) * (radius + wider), y, std::sin(turn) * (radius + wider) * 1.05f});
    }
    return points;
  };
  const std::vector<Vec3> rounds[] = {round(low, lowRadius), round(16.6f, 1.44f),
                                      round(17.6f, 1.2f)};
  const Vec3 top(0, 18.2f + wider, 0.1f + 2 * wider), brow(0, 17.0f, -1.42f - wider);
  // Normals lead away from the middle of the head at 16.2 and not from the single triangle, so
  // neighbours agree at a shared corner and the few faces look round.
  const auto out = [](Vec3 p) { return Vec3(p.x, (p.y - 16.2f) * 0.8f, p.z); };
  const auto add = [&](Vec3 a, Vec3 b, Vec3 c, Vec2 ua, Vec2 ub, Vec2 uc) {
    shape.Triangle(patch, {a, b, c}, {ua, ub, uc}, {out(a), out(b), out(c)});
  };
  for (std::size_t i = 0; i < Count; ++i) {
    for (int row = 0; row < 2; ++row) {
      const Vec3 &a = rounds[row][i], &b = rounds[row][i + 1], &c = rounds[row + 1][i + 1],
                 &d = rounds[row + 1][i];
      add(a, b, c, {0, 1}, {1, 1}, {1, 0});
      add(a, c, d, {0, 1}, {1, 0}, {0, 0});
    }
    add(rounds[2][i], rounds[2][i + 1], top, {0, 1}, {1, 1}, {0.5f, 0});
  }
  // Beside the face its inner side shows too.
  const auto addInside = [&](std::size_t i, int row) {
    const Vec3 &a = rounds[row][i], &b = rounds[row][i + 1], &c = rounds[row + 1][i + 1],
               &d = rounds[row + 1][i];
    shape.FlatTriangle(patch, {a, b, c}, {Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}, -a);
    shape.FlatTriangle(patch, {a, c, d}, {Vec2(0, 1), Vec2(1, 0), Vec2(0, 0)}, -a);
  };
  // Columns 0 and 5 border on the opening. The lower row needs two columns at each temple; in the
  // upper one, where the forehead is closed, one is enough.
  for (const std::size_t i : {0, 1, Count - 2, Count - 1}) addInside(i, 0);
  for (const std::size_t i : {0, Count - 1}) addInside(i, 1);
  const Vec3 first = rounds[2][0], last = rounds[2][Count];
  add(last, first, top, {0, 1}, {1, 1}, {0.5f, 0});
  // Three triangles from the brow to the ends of the two upper rounds close the forehead. Between
  // the two lower rounds nothing is added in front, and that is the opening for the face.
  add(rounds[1][Count], brow, last, {0, 1}, {1, 1}, {1, 0});
  add(brow, rounds[1][0], first, {0, 1}, {1, 1}, {1, 0});
  add(brow, first, last, {0, 1}, {1, 1}, {1, 0});
}

}  // namespace

void AddHair(Shape& shape, const Hair& hair) {
  // Plain, because the pale hem of the cloth would otherwise run along the lower edge of the hair.
  const Patch patch = ClothPatch(hair.Ink).Plain();
  shape.BindTo("Bip01 Head");
  const auto tube = [&](const std::vector<Ring>& rings, int sides = 5) {
    shape.Tube(patch, rings, {.Sides = sides, .Capped = true});
  };
  switch (hair.Cut) {
    case HairCut::Bald:
      // Skin drawn in by 0.16 for the bare crown; the band that follows, low and set back by 0.5,
      // is the hair that is left.
      AddScalp(shape, InkPatch(Ink::FairSkin), 15.4f, 1.16f, -0.16f);
      return tube({{0, 15.2f, 0.5f, 1.34f, 0.95f}, {0, 16.3f, 0.5f, 1.4f, 1.02f}}, 7);
    case HairCut::Cropped:
      return AddScalp(shape, patch, 16.0f, 1.3f, -0.1f);
    case HairCut::Short:
      return AddScalp(shape, patch, 15.0f, 1.26f, 0);
    case HairCut::Long:
      return AddScalp(shape, patch, 12.6f, 1.7f, 0.06f);
    case HairCut::Tail:
      AddScalp(shape, patch, 15.3f, 1.26f, -0.02f);
      return tube({{{0, 17.2f, 1.2f}, 0.35f},
                   {{0, 17.3f, 2.1f}, 0.55f},
                   {{0, 15.2f, 2.7f}, 0.6f},
                   {{0, 12.6f, 2.3f}, 0.1f}});
    case HairCut::Braid:
      AddScalp(shape, patch, 14.0f, 1.42f, 0);
      return tube({{{0, 15.6f, 1.3f}, 0.7f},
                   {{0.2f, 13.4f, 1.9f}, 0.6f},
                   {{0.5f, 11, 1.9f}, 0.42f},
                   {{0.5f, 10, 1.7f}, 0}});
    case HairCut::Bun:
      AddScalp(shape, patch, 15.3f, 1.3f, 0);
      return tube({{{0, 17.2f, 1.2f}, 0.5f}, {{0, 17.5f, 1.8f}, 1}, {{0, 17.8f, 2.6f}, 0.5f}}, 6);
    case HairCut::Knot:
      AddScalp(shape, patch, 15.2f, 1.26f, -0.03f);
      return tube({{{0, 17.8f, 0.2f}, 0.4f}, {{0, 18.8f, 0.3f}, 0.75f}, {{0, 19.9f, 0.4f}, 0.25f}},
                  6);
    case HairCut::Wild:
      AddScalp(shape, patch, 14.4f, 1.5f, 0.12f);
      for (int i = 0; i < 7; ++i) {
        // Seven tufts evenly around the head, rising by 0.5 and 0.8 in turn. Each starts one
        // length of way from a point inside the head, where the scalp hides its open end, and runs
        // out to a point at 2.1.
        const float turn = static_cast<float>(i) * 2 * Pi / 7 + 0.3f;
        const Vec3 way(std::cos(turn), 0.5f + 0.3f * static_cast<float>(i % 2),
                       std::sin(turn) + 0.3f);
        const Vec3 from = Vec3(0, 17.0f, 0.15f) + way * 1.0f;
        shape.Tube(patch, {{from, 0.62f}, {from + way * 1.1f, 0}}, {.Sides = 4});
      }
  }
}

void AddBeard(Shape& shape, const Hair& hair) {
  const Patch patch = ClothPatch(hair.Ink).Plain();
  shape.BindTo("Bip01 Head");
  switch (hair.Chin) {
    case Beard::None:
      return;
    case Beard::Chin:
      return shape.Tube(patch, {{0, 15.25f, -0.92f, 0.5f, 0.3f}, {0, 14.1f, -1.1f, 0, 0}},
                        {.Sides = 5});
    case Beard::Moustache:
      // Both halves start at x 0 and so join under the nose. They run sideways, which is why Front
      // is given as up.
      for (const float side : SideSigns)
        shape.Tube(patch,
                   {{{0, 15.78f, -1.3f}, 0.2f},
                    {{side * 0.7f, 15.62f, -1.18f}, 0.16f},
                    {{side * 1.15f, 15.3f, -0.95f}, 0}},
                   {.Sides = 4, .Front = {0, 1, 0}});
      return;
    case Beard::Full:
    case Beard::Long: {
      // The two differ in the height of the tip alone: 13.9 lies before the neck, 12.0 down on the
      // chest.
      const float end = hair.Chin == Beard::Long ? 12.0f : 13.9f;
      return shape.Tube(patch,
                        {{0, 15.5f, -0.42f, 1.2f, 1.02f},
                         {0, 14.9f, -0.52f, 1.05f, 0.9f},
                         {0, end, -1.0f, 0.12f, 0.1f}},
                        {.Sides = 5, .Capped = true});
    }
  }
}

// Cut around the face, hemmed there, with a soft point behind and a cape over the shoulders.
void AddHood(Shape& shape, Cloth cloth) {
  const Patch patch = ClothPatch(cloth);
  constexpr int Sides = 8;
  struct Round {
    float Y, Z, Wide, High;
  };
  const auto at = [](const Round& round, int side) {
    // Half a step of turn puts a flat side at the top instead of a corner: sides 1 and 2 stand at
    // 67.5 and 112.5 degrees, equally high. Side 8 falls on side 0 again, so the loop below can
    // use i + 1 without wrapping.
    const float turn = (static_cast<float>(side) + 0.5f) / Sides * 2 * Pi;
    return Vec3(std::cos(turn) * round.Wide, round.Y + std::sin(turn) * round.High, round.Z);
  };
  // From the cheeks over the edge to the back of the head.
  constexpr Round face{16.0f, -0.75f, 1.06f, 1.34f}, edge{16.1f, -1.55f, 1.5f, 1.9f},
      crown{16.45f, 0.5f, 1.9f, 2.2f}, point{17.0f, 2.9f, 0, 0};
  shape.BindTo("Bip01 Head");
  const auto join = [&](const Patch& ink, const Round& from, const Round& to, Vec3 forwards) {
    for (int i = 0; i < Sides; ++i) {
      const Vec3 a = at(from, i), b = at(from, i + 1), c = at(to, i + 1), d = at(to, i);
      const auto out = [&](Vec3 corner) {
        // A zero vector asks for normals that lead away from the head; the front funnel passes one
        // fixed direction instead.
        return forwards != Vec3(0) ? forwards : Vec3(corner.x, corner.y - 16.3f, corner.z * 0.4f);
      };
      // The round given as from lies at v 1, the end of the patch with the hem. Swapping the two
      // rounds in a call would move the hem to the back of the head.
      shape.Triangle(ink, {a, b, c}, {Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)},
                     {out(a), out(b), out(c)});
      // Comparing exactly works because a round of no width and height puts its corners on the
      // very same place, here 0, 17, 2.9. The second triangle would have no area.
      if (c == d) continue;  // they meet in a point
      shape.Triangle(ink, {a, c, d}, {Vec2(0, 1), Vec2(1, 0), Vec2(0, 0)},
                     {out(a), out(c), out(d)});
    }
  };
  join(patch.Plain(), face, edge, {0, 0, -1});
  join(patch, edge, crown, Vec3(0));  // with its hem in front
  join(patch.Plain(), crown, point, Vec3(0));
  // The cape goes with the trunk, so a turning head doesn't drag it over the shoulders.
  shape.Bind(Trunk());
  shape.Tube(patch, {{0, 12.7f, 0, 3.4f, 2.3f}, {0, 14.9f, 0, 1.5f, 1.45f}},
             {.Sides = 4, .Twist = 0.5f, .V = {1, 0}});
}

void AddHelm(Shape& shape, const Patch& patch, bool horns) {
  shape.BindTo("Bip01 Head");
  // Widened by 0.22, more than the 0.12 of the widest hair, so the helm lies outside the scalp:
  // 1.66 against 1.56 at height 16.6.
  AddScalp(shape, patch.Plain(), 15.2f, 1.45f, 0.22f);
  shape.Tube(InkPatch(Ink::Gold), {{0, 16.9f, 0, 1.84f, 1.92f}, {0, 17.35f, 0, 1.7f, 1.78f}},
             {.Sides = 6});
  if (!horns) return;
  for (const float side : SideSigns)
    shape.Tube(HornPatch(),
               {{{side * 1.4f, 17.2f, 0}, 0.42f},
                {{side * 2.6f, 17.8f, 0}, 0.32f},
                {{side * 3, 19.4f, -0.2f}, 0}},
               {.Sides = 3});
}

void AddHat(Shape& shape, Cloth cloth) {
  shape.BindTo("Bip01 Head");
  const Patch patch = ClothPatch(cloth);
  // The brim runs from v 1 to 0.86. The hem in the picture begins near v 0.91, so it falls on the
  // outer part of the brim and the crown stays plain.
  shape.Tube(patch,
             {{0, 17.1f, 0, 2.9f, 2.9f},
              {0, 17.5f, 0, 1.6f, 1.65f},
              {0, 18.9f, 0.2f, 1.1f, 1.1f},
              {0, 19.1f, 0.2f, 0, 0}},
             {.Sides = 7, .V = {1, 0.86f, 0.2f, 0}});
  // The underside of the brim, 0.05 below it. Its rings go from the crown outwards, opposite to
  // those above, so that it faces down.
  shape.Tube(patch.Plain(), {{0, 17.45f, 0, 1.5f, 1.5f}, {0, 17.05f, 0, 2.85f, 2.85f}},
             {.Sides = 7});
}

// A palm, fingers bent together, and a thumb that looks forwards.
void AddHands(Shape& shape, const Patch& patch, const Build& build) {
  for (const Side side : {Right, Left}) {
    const Vec3 elbow = PlaceOf(side, "Forearm"), wrist = PlaceOf(side, "Hand");
    const Vec3 way = glm::normalize(wrist - elbow);
    const float w = build.Bulk;
    shape.BindTo(Limb(side, "Forearm"));  // the bone of the hand turns with what it holds
    // Starts at 0.84 of the forearm, while a sleeve reaches to 0.86, so the wrist disappears into
    // the cuff.
    shape.Tube(patch,
               {{Between(elbow, wrist, 0.84f), 0.46f + w},
                {wrist + way * 0.1f, 0.42f + w, 0.56f + w},
                {wrist + way * 0.85f, 0.32f + w, 0.5f + w}},
               {.Sides = 4, .Capped = true});
    const Vec3 thumb = wrist + way * 0.05f + Vec3(0, 0, -0.42f);
    shape.Tube(patch, {{thumb, 0.2f + w}, {thumb + way * 0.75f + Vec3(0, 0, -0.34f), 0}},
               {.Sides = 3});
  }
}

namespace {

void AddBodice(Shape& shape, const Patch& patch, const Build& build) {
  const float w = build.Bulk;
  const bool f = build.Woman;
  shape.Bind(Trunk());
  // Bulk widens the lower three rings but neither the top one nor the collar, so the opening fits
  // the same neck, 0.6 thick, on broad and slim figures alike.
  shape.Tube(patch.Plain(),
             {{0, 10.1f, 0, (f ? 1.28f : 1.55f) + w, (f ? 0.95f : 1.08f) + w},
              {0, 12.6f, 0, (f ? 1.72f : 2.08f) + w, (f ? 1.3f : 1.35f) + w},
              {0, 13.9f, 0, (f ? 1.6f : 1.9f) + w, 1.05f + w},
              {0, 14.6f, 0, 0.85f, 0.75f}},
             {.Sides = 7});
  // A collar, closed around the neck and hemmed above.
  shape.Tube(patch, {{0, 14.1f, 0, 1.25f, 1.0f}, {0, 14.95f, 0, 0.82f, 0.8f}},
             {.Sides = 7, .V = {0.5f, 1}});
}

}  // namespace

void AddTunic(Shape& shape, Cloth cloth, const Build& build, float skirt) {
  const float w = build.Bulk;
  const bool f = build.Woman;
  AddBodice(shape, ClothPatch(cloth), build);
  // The middle ring of the skirt is fixed at 8.1, so skirt has to exceed 2.1 for the rings to go
  // on downwards. The first one, at 10.15, reaches slightly above the lower edge of the bodice at
  // 10.1.
  const float hem = 10.2f - skirt;
  shape.Bind(Skirt(hem));
  shape.Tube(ClothPatch(cloth),
             {{0, 10.15f, 0, (f ? 1.2f : 1.5f) + w, (f ? 0.9f : 1.05f) + w},
              {0, 8.1f, 0, 2.2f + w, 1.95f + w},
              {0, hem, 0, (f ? 3.0f : 2.7f) + w, (f ? 2.75f : 2.4f) + w}},
             {.Sides = 7});
}

void AddGown(Shape& shape, Cloth cloth, const Build& build, float skirt) {
  constexpr int Columns = 10, Rows = 4;
  constexpr float Waist = 10.2f, Hips = 0.3f;  // of the way down
  AddBodice(shape, ClothPatch(cloth), build);
  // Passing half the length as the hem gives the thighs their full 0.97 from the middle of the
  // gown downwards. With 1.8 instead of 2.6 a point belongs wholly to one leg from x 0.9 on, where
  // the tunic needs 1.3.
  shape.Bind(Skirt(Waist - skirt * 0.5f, 0.97f, 1.8f));
  // Holds what lies above 9.7. The rows are a quarter of the skirt apart, so from a length of 2 on
  // this is just the row at the waist, and the others hang from it.
  shape.Hang({{.Held = [](Vec3 place) { return place.y > Waist - 0.5f; }}});
  shape.Sheet(SheetPatch(cloth), Columns, Rows, [&](float u, float v) {
    const float turn = u * 2 * Pi;
    // At column i the cosine is that of i * Pi, so columns stand out and in by turns, up to 7
    // percent at the hem and not at all at the waist. This needs an even number of columns, or the
    // folds would not meet at the seam.
    const float folds = 1 + 0.07f * v * std::cos(turn * Columns / 2);
    const float low = std::max(0.0f, v - Hips) / (1 - Hips);
    // Widens quickly over the hips and slowly after them: 1.2 at the waist, 2.25 at v 0.3 and 3.1
    // at the hem.
    const float wide = 1.2f + 1.05f * std::min(v / Hips, 1.0f) + 0.85f * low;
    return Vec3(std::cos(turn) * (wide * folds + build.Bulk), Waist - skirt * v,
                std::sin(turn) * (wide * 0.88f * folds + build.Bulk));
  });
  // Ends the hanging, or whatever is added to the shape next would be treated as loose cloth too.
  shape.Hang({});
}

void AddSleeves(Shape& shape, Cloth cloth, const Build& build) {
  const Patch patch = ClothPatch(cloth);
  const float w = build.Bulk + (build.Woman ? -0.08f : 0);
  for (const Side side : {Right, Left}) {
    const Vec3 shoulder = PlaceOf(side, "UpperArm"), elbow = PlaceOf(side, "Forearm"),
               wrist = PlaceOf(side, "Hand");
    shape.Bind(PeopleRig().Near({Limb(side, "UpperArm"), Limb(side, "Forearm")}));
    // Points towards the body. The first ring lies 0.75 that way and 0.35 up, within the bodice,
    // so the shoulder stays closed when the arm moves.
    const Vec3 in(-SideSigns[side], 0, 0);
    shape.Tube(patch,
               {{shoulder + in * 0.75f + Vec3(0, 0.35f, 0), 0.5f + w},
                {shoulder + in * 0.05f, 0.9f + w},
                {elbow, 0.68f + w},
                {Between(elbow, wrist, 0.86f), 0.74f + w}},
               {.Sides = 4, .Capped = true, .V = {0, 0.1f, 0.55f, 1}});
  }
}

void AddBelt(Shape& shape, const Build& build) {
  const float w = build.Bulk;
  const bool f = build.Woman;
  // The bodice follows the trunk and a skirt the thighs. From 9.7 to 10.6 the belt covers the seam
  // between them, at about 10.1, and moves with the bodice.
  shape.Bind(Trunk());
  shape.Tube(InkPatch(Ink::Strap),
             {{0, 9.7f, 0, (f ? 1.72f : 2.0f) + w, (f ? 1.42f : 1.56f) + w},
              {0, 10.6f, 0, (f ? 1.52f : 1.82f) + w, (f ? 1.22f : 1.4f) + w}},
             {.Sides = 7});
  // As deep as the lowest ring of the belt or a little deeper. The belt narrows upwards and the
  // buckle begins above that ring, so it stands clear of the strap.
  const float z = -(f ? 1.42f : 1.58f) - w;
  shape.Quad(
      InkPatch(Ink::Gold),
      {Vec3(-0.42f, 9.8f, z), Vec3(0.42f, 9.8f, z), Vec3(0.42f, 10.6f, z), Vec3(-0.42f, 10.6f, z)},
      {0, 0, -1});
}

void AddTrousers(Shape& shape, Cloth cloth, const Build& build) {
  for (const Side side : {Right, Left}) {
    const Vec3 hip = PlaceOf(side, "Thigh"), knee = PlaceOf(side, "Calf"),
               ankle = PlaceOf(side, "Foot");
    shape.Bind(PeopleRig().Near({Limb(side, "Thigh"), Limb(side, "Calf")}));
    // Ends at 0.9 of the shin with 0.5, inside the shaft of a boot, which is still about 0.6 wide
    // there.
    shape.Tube(ClothPatch(cloth).Plain(),
               {{hip, 1.0f + build.Bulk},
                {knee, 0.76f + build.Bulk},
                {Between(knee, ankle, 0.9f), 0.5f + build.Bulk}},
               {.Sides = 4});
  }
}

void AddBoots(Shape& shape, Cloth cloth, const Build& build) {
  const float w = build.Bulk;
  for (const Side side : {Right, Left}) {
    const Vec3 knee = PlaceOf(side, "Calf"), ankle = PlaceOf(side, "Foot");
    shape.BindTo(Limb(side, "Calf"));
    // The first ring is the upper one, so V from 1 to 0 puts the hem at the top of the shaft.
    shape.Tube(ClothPatch(cloth), {{Between(knee, ankle, 0.12f), 0.92f + w}, {ankle, 0.56f + w}},
               {.Sides = 5, .V = {1, 0}});
    // The foot has its own bone, so it can bend at the ankle while the shaft stays with the shin.
    shape.BindTo(Limb(side, "Foot"));
    const float y = ankle.y - 0.25f;
    // Runs from heel to toe along z, so Front is up and the last two numbers of a ring are width
    // and height. The first ring has no size and closes the heel. Only x and y come from the
    // ankle; the places along z are fixed.
    shape.Tube(ClothPatch(cloth).Plain(),
               {{ankle.x, y, 0.75f, 0, 0},
                {ankle.x, y, 0.7f, 0.54f + w, 0.6f},
                {ankle.x, y - 0.06f, -0.9f, 0.74f + w, 0.54f},
                {ankle.x, y - 0.2f, -1.75f, 0.5f + w, 0.34f}},
               {.Sides = 4, .Front = {0, 1, 0}, .Capped = true, .Twist = 0.5f});
  }
}

void AddPads(Shape& shape, const Patch& patch, const Build& build) {
  for (const Side side : {Right, Left}) {
    const float s = SideSigns[side];
    const Vec3 at = PlaceOf(side, "UpperArm");
    // Between chest and upper arm, so that a pad gives way to a raised arm but doesn't swing all
    // the way with it.
    shape.Bind(PeopleRig().Near({"Bip01 Spine1", Limb(side, "UpperArm")}, 2));
    shape.Tube(patch,
               {{at + Vec3(-s * 0.55f, 1.02f, 0), 0.3f + build.Bulk},
                {at + Vec3(s * 0.12f, 0.62f, 0), 1.02f + build.Bulk},
                {at + Vec3(s * 0.62f, -0.7f, 0), 1.22f + build.Bulk}},
               {.Sides = 4});
  }
}

void AddCloak(Shape& shape, Cloth cloth) {
  constexpr int Columns = 4, Rows = 6;
  constexpr float Shoulders = 14.35f;
  shape.Bind(PeopleRig().Near({"Bip01 Spine1", "Cloak1", "Cloak2"}));
  // Rows lie about 2 apart, so just the top one, at 14.35, is above the limit of 13.75 and stays
  // fixed to the shoulders.
  shape.Hang({{.Held = [](Vec3 place) { return place.y > Shoulders - 0.6f; }}});
  shape.Sheet(SheetPatch(cloth), Columns, Rows, [](float u, float v) {
    const float side = 1 - 2 * u;
    // The corners hang 0.5 higher than the middle. At the five columns side is 1, 0.5, 0, -0.5 and
    // -1, so the cosine changes between 1 and -1 and makes a fold per column, deepest at the hem.
    const float hem = 2.4f + std::abs(side) * 0.5f, fold = 0.35f * v * std::cos(side * 2 * Pi);
    return Vec3(side * (1.85f + 1.45f * std::pow(v, 0.8f)), Shoulders + (hem - Shoulders) * v,
                0.8f + 0.7f * v + (1 - side * side) * (0.7f + 0.5f * v) + fold);
  });
  // Has to come before the piece over the shoulders, which is meant to sit firmly on the trunk.
  shape.Hang({});
  shape.Bind(Trunk());
  shape.Tube(ClothPatch(cloth).Plain(), {{0, 13.6f, 0, 2.2f, 1.6f}, {0, 14.7f, 0, 1.2f, 1.1f}},
             {.Sides = 5});
}

// Folded they hang between the elbows; each is one bent sheet, painted on both sides.
void AddWings(Shape& shape) {
  constexpr int Columns = 2, Rows = 3;
  const Patch patch = WingPatch();
  for (const Side arm : {Right, Left}) {
    const float s = SideSigns[arm];
    shape.BindTo(Limb(arm, "Wing"));
    // point reads this by reference, so it must be set before the corners of a side are computed.
    // The two sides end up 0.16 apart.
    float out = 1;  // the side that is being made, a little before the other
    const auto point = [&](int column, int row) {
      const float u = static_cast<float>(column) / Columns, v = static_cast<float>(row) / Rows;
      // u runs outwards on both arms, so the one picture is mirrored and its longest feathers are
      // at the outside. The term with u * (1 - u) bows the sheet backwards, by 0.55 in the middle
      // and nothing at the edges.
      return Vec3(s * (-0.25f + 3.1f * u + 0.25f * v), 15.6f - 9.8f * v,
                  1.75f + 1.5f * v + 1.1f * u * (1 - u) * 2 - 0.5f * u + 0.08f * out);
    };
    const auto uv = [](int column, int row) {
      return Vec2(static_cast<float>(column) / Columns, static_cast<float>(row) / Rows);
    };
    for (const float side : {1.0f, -1.0f}) {
      out = side;
      for (int row = 0; row < Rows; ++row)
        for (int i = 0; i < Columns; ++i) {
          const Vec3 a = point(i, row), b = point(i + 1, row), c = point(i + 1, row + 1),
                     d = point(i, row + 1);
          shape.FlatTriangle(patch, {a, b, c}, {uv(i, row), uv(i + 1, row), uv(i + 1, row + 1)},
                             {0, 0, out});
          shape.FlatTriangle(patch, {a, c, d}, {uv(i, row), uv(i + 1, row + 1), uv(i, row + 1)},
                             {0, 0, out});
        }
    }
  }
}

}  // namespace sample
