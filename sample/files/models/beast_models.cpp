/*
 * Builds the meshes and model files of a ram, a horse, a hare and three birds, together with the
 * skeletons and motions they move by. Each animal starts as a set of measures that yields a rig,
 * and a builder function then lays tubes, quads and triangles around that rig's joints. Inside a
 * builder, a Bind or BindTo call picks the bones for the geometry after it, so the order of these
 * calls matters. BeastModels first adds the files that models share by name, then one model per
 * outfit, putting saddles and a cart on finished shapes. The animals face -z, with y up and the
 * ground at 0.
 */
#include <cmath>

#include "sample/files/models/beast_rig.h"
#include "sample/files/models/model_files.h"
#include "sample/files/models/people_models.h"
#include "sample/files/models/people_paint.h"

namespace sample {
namespace {

// Takes the second list by value, so a temporary result is used up and its entries can be moved
// instead of copied. The order within both lists is kept.
void Append(GameFiles& files, GameFiles more) {
  for (GameFile& file : more) files.push_back(std::move(file));
}

// With " Upper" or " Lower" added, these must spell the bone names that FourLegs::Bones gives the
// legs, since AddLegs looks them up by text.
constexpr const char* LegNames[] = {"Front R", "Front L", "Back R", "Back L"};

// Runs one tube down each leg through the rig's own joints, so the legs follow the measures of
// whichever beast is passed in. The first ring lies thick above the joint, which sinks the top of
// the leg into the trunk and hides the seam.
void AddLegs(Shape& shape, const Rig& rig, const Patch& patch, float thick, float hoof) {
  for (const std::string leg : LegNames) {
    const Rig::Bone &upper = rig.Get(leg + " Upper"), &lower = rig.Get(leg + " Lower");
    shape.Bind(rig.Near({upper.Name, lower.Name}));
    const Vec3 top = upper.Place + Vec3(0, thick, 0), foot = lower.Tip;
    // The rig puts the foot joint 0.3 above the ground, so the last ring, 0.3 lower, brings the
    // hoof down to y = 0.
    shape.Tube(patch,
               {{top, thick * 1.3f},
                {upper.Tip, thick * 0.8f},
                {foot + Vec3(0, 1, 0), thick * 0.55f},
                {foot + Vec3(0, -0.3f, -0.1f), hoof}},
               {.Sides = 5});
  }
}

// The caller has to pass the head's half width at that spot as wide: a smaller value sinks the
// eyes into the skin, a larger one leaves them floating. All three corners of an eye share one x,
// so it is a flat triangle whose normal points straight out to its side.
void AddEyes(Shape& shape, Vec3 at, float wide, float size) {
  for (const float side : {-1.0f, 1.0f}) {
    const Vec3 eye = at + Vec3(side * wide, 0, 0);
    shape.FlatTriangle(InkPatch(Ink::Eye),
                       {eye + Vec3(0, size, 0), eye + Vec3(0, -size * 0.6f, -size * 1.4f),
                        eye + Vec3(0, -size * 0.6f, size * 1.2f)},
                       {Vec2(0), Vec2(0), Vec2(0)}, {side, 0, 0});
  }
}

// Expects the beast's saddle point, on top of the back. The cloth is a band centred 0.9 * wide
// below that point with a radius of 1.08 * wide, so it rises about 0.18 * wide above it: for the
// ram's 4.2 that is roughly 0.76.
void AddSaddle(Shape& shape, Vec3 at, float wide, Cloth cloth) {
  shape.BindTo("Bip01");
  shape.Tube(ClothPatch(cloth),
             {{at + Vec3(0, -wide * 0.9f, -2), wide * 1.08f},
              {at + Vec3(0, -wide * 0.9f, 2), wide * 1.08f}},
             {.Sides = 8, .Front = {0, 1, 0}});
  // The seat dips in the middle because the second radius is the height here: the ring tops lie
  // 1.1, 0.4 and 1.3 above the saddle point, from front to back.
  shape.Tube(ClothPatch(Cloth::Leather).Plain(),
             {{at + Vec3(0, 0.2f, -1.8f), 1.2f, 0.9f},
              {at + Vec3(0, 0, 0), 1.3f, 0.4f},
              {at + Vec3(0, 0.2f, 1.8f), 1.4f, 1.1f}},
             {.Sides = 6, .Front = {0, 1, 0}, .Capped = true});
}

// Barrel, a fringe of wool and coiled horns.
Shape Ram(const Rig& rig, Fur fur) {
  Shape shape("ram");
  const Patch wool = FurPatch(fur), skin = InkPatch(Ink::Dark);
  // Each ring is x, y, z, then the radius sideways and the radius upwards. The rings must run from
  // the rump to the chest with z strictly falling, because bodyAt searches them in that order and
  // divides by the gap between neighbours.
  const std::vector<Ring> barrel = {{0, 9.4f, 9.6f, 1.6f, 1.8f},   {0, 9.8f, 7.4f, 3.9f, 4.0f},
                                    {0, 9.9f, 2.5f, 4.3f, 4.4f},   {0, 10.4f, -3, 4.4f, 4.9f},
                                    {0, 11.6f, -6.4f, 3.2f, 3.6f}, {0, 12.4f, -8.2f, 1.9f, 2.2f}};
  // A strip a fifth as high as the wool patch, starting a tenth of the way in. The barrel uses
  // this part, while the fringe below spreads over the full height of the patch.
  const Patch plain{wool.Material, wool.U, wool.V + wool.Height * 0.1f, wool.Width,
                    wool.Height * 0.2f};
  shape.BindTo("Bip01");
  shape.Tube(plain, barrel, {.Sides = 8, .Front = {0, 1, 0}});
  // Gives the trunk's cross-section at any z by blending the two rings around it, so that the
  // fringe can follow the barrel. At z = 8.6 the rings at 9.6 and 7.4 are mixed with part = 1 /
  // 2.2 = 0.45, which makes the side radius about 2.65. Beyond either end, the clamp returns the
  // end ring itself.
  const auto bodyAt = [&](float z) {
    std::size_t i = 0;
    while (i + 2 < barrel.size() && barrel[i + 1].Middle.z > z) ++i;
    const Ring &a = barrel[i], &b = barrel[i + 1];
    const float part = std::clamp((a.Middle.z - z) / (a.Middle.z - b.Middle.z), 0.0f, 1.0f);
    return Ring(a.Middle + (b.Middle - a.Middle) * part, a.Side + (b.Side - a.Side) * part,
                a.Front + (b.Front - a.Front) * part);
  };
  // Two rows of wool hang on each side, one starting high on the back at 0.95 radians and one near
  // the widest point at 0.12. The upper row has to reach past the top of the lower one to leave no
  // gap: where the upward radius is 4.4, it ends 0.02 below the barrel's middle, while the lower
  // row starts 0.53 above it.
  for (const float side : {-1.0f, 1.0f})
    for (const auto& [turn, length] : {std::pair{0.95f, 3.6f}, std::pair{0.12f, 4.4f}})
      for (int i = 0; i < 4; ++i) {
        const auto point = [&](int step, bool low) {
          const Ring body = bodyAt(8.6f - static_cast<float>(step) * 3.7f);
          float x = std::cos(turn) * body.Side * 1.03f;
          // The high row swings out to 1.1 times the side radius, which keeps its lower edge
          // outside the top of the low row at about 1.02 times. The low row only flares by 0.25.
          if (low) x += turn > 0.5f ? body.Side * 1.1f - x : 0.25f;
          return Vec3(side * x, body.Middle.y + std::sin(turn) * body.Front - (low ? length : 0),
                      8.6f - static_cast<float>(step) * 3.7f);
        };
        // The four panels of a row share one run of the patch from u = 0 to 1, so their edges
        // match where they meet.
        const float u = static_cast<float>(i) / 4, next = u + 0.25f;
        const Vec3 out(side * 0.75f, turn > 0.5f ? 0.75f : 0.3f, 0);
        const Vec3 a = point(i, false), b = point(i + 1, false), c = point(i + 1, true),
                   d = point(i, true);
        shape.Triangle(wool, {a, b, c}, {Vec2(u, 0), Vec2(next, 0), Vec2(next, 1)},
                       {out, out, out});
        shape.Triangle(wool, {a, c, d}, {Vec2(u, 0), Vec2(next, 1), Vec2(u, 1)}, {out, out, out});
      }
  AddLegs(shape, rig, skin, 1.2f, 1.0f);
  const Vec3 head = rig.Get("Head").Place;
  shape.Bind(rig.Near({"Neck", "Head"}));
  // The first ring lies behind the end of the barrel at z = -8.2, so the open end of the neck is
  // hidden inside the trunk. The other rings hang on the head joint and move along if its place
  // changes.
  shape.Tube(skin,
             {{0, 12.4f, -7.6f, 1.9f, 2.0f},
              {head + Vec3(0, 0.9f, 0.6f), 1.75f, 1.9f},
              {head + Vec3(0, -0.2f, -1.7f), 1.35f, 1.45f},
              {head + Vec3(0, -1.6f, -3.4f), 0.85f, 0.8f}},
             {.Sides = 6, .Front = {0, 1, 0}, .Capped = true});
  shape.BindTo("Head");
  for (const float side : {-1.0f, 1.0f}) {
    std::vector<Ring> horn;
    // Nine rings wind the horn through 5.4 radians, a little less than a full circle. Along the
    // way the coil tightens from 3 to 1.74, the horn thins from 1.12 to about 0.16, and it drifts
    // from 1.3 to 3.9 away from the middle, which keeps the end clear of the start.
    for (int i = 0; i <= 8; ++i) {
      const float t = static_cast<float>(i) / 8, turn = 1.2f - t * 5.4f,
                  radius = 3 * (1 - t * 0.42f);
      horn.push_back({head + Vec3(side * (1.3f + t * 2.6f), std::sin(turn) * radius - 0.3f,
                                  2.2f - std::cos(turn) * radius * 0.9f),
                      1.12f * (1 - t * 0.86f)});
    }
    // The coil turns in the y-z plane, so x stays across its path all the way round and serves as
    // a steady Front.
    shape.Tube(HornPatch(), horn, {.Sides = 5, .Front = {1, 0, 0}});
    shape.Tube(skin,
               {{head + Vec3(side * 1.4f, 1.2f, 0.8f), 0.5f, 0.25f},
                {head + Vec3(side * 3.6f, 0.4f, 1.2f), 0}},
               {.Sides = 4});
  }
  AddEyes(shape, head + Vec3(0, 0.5f, -1), 1.46f, 0.36f);
  return shape;
}

// Works like Ram, but the mane and tail have a colour of their own. The trunk and neck rings are
// fixed numbers that fit the horse's measures in BeastModels, so a change to one needs a matching
// change to the other.
Shape Horse(const Rig& rig, Cloth coat, Cloth mane) {
  Shape shape("horse");
  const Patch skin = ClothPatch(coat).Plain(), hair = ClothPatch(mane).Plain();
  shape.BindTo("Bip01");
  shape.Tube(skin,
             {{0, 12, 8, 0.6f, 0.8f},
              {0, 12, 6.8f, 2.5f, 2.7f},
              {0, 11.6f, 2.5f, 2.7f, 2.7f},
              {0, 11.8f, -3.5f, 2.6f, 2.9f},
              {0, 12.6f, -6.4f, 1.7f, 2.4f},
              {0, 13, -7.6f, 0.6f, 0.8f}},
             {.Sides = 8, .Front = {0, 1, 0}});
  AddLegs(shape, rig, skin, 1.05f, 0.75f);
  const Vec3 head = rig.Get("Head").Place;
  shape.Bind(rig.Near({"Bip01", "Neck", "Head"}));
  shape.Tube(skin,
             {{0, 12.4f, -5.2f, 1.7f, 2.6f},
              {0, 15.6f, -7.8f, 1.2f, 1.6f},
              {head + Vec3(0, 0.5f, 0.2f), 1.0f, 1.3f}},
             {.Sides = 7});
  // The skull hangs on the head bone alone and so stays rigid while the neck tube bends. It starts
  // behind the last neck ring, covering that open end.
  shape.BindTo("Head");
  shape.Tube(skin,
             {{head + Vec3(0, 0.9f, 0.9f), 0.8f, 0.9f},
              {head + Vec3(0, 0.2f, -1), 1.1f, 1.35f},
              {head + Vec3(0, -1.6f, -3.2f), 0.75f, 0.85f},
              {head + Vec3(0, -2.6f, -4.4f), 0.68f, 0.7f}},
             {.Sides = 6, .Front = {0, 1, 0}, .Capped = true});
  for (const float side : {-1.0f, 1.0f})
    shape.Tube(
        skin,
        {{head + Vec3(side * 0.6f, 1.2f, 0.6f), 0.38f}, {head + Vec3(side * 0.8f, 2.7f, 0.5f), 0}},
        {.Sides = 4});
  AddEyes(shape, head + Vec3(0, 0.4f, -1.1f), 1.12f, 0.3f);
  shape.Bind(rig.Near({"Neck", "Head"}));
  // Each half of the mane leans from one side of the neck to the crest, where both halves meet at
  // x = 0.
  for (const float side : {-1.0f, 1.0f})
    shape.Quad(hair,
               {Vec3(side * 1.3f, 11.6f, -4.6f), Vec3(side * 1.1f, 15.8f, -9.0f),
                Vec3(0, head.y + 1.9f, head.z + 0.6f), Vec3(0, 15.4f, -4.4f)},
               {side, 0.3f, 0.3f});
  shape.BindTo("Tail");
  const Vec3 tail = rig.Get("Tail").Place;
  shape.Tube(
      hair,
      {{tail, 0.5f}, {tail + Vec3(0, -2.4f, 1.4f), 0.9f}, {tail + Vec3(0, -7.4f, 1.5f), 0.2f}},
      {.Sides = 5});
  return shape;
}

// Needs no saddle or fringe; the ears are tubes that flatten halfway up and close in a point,
// because their last ring has radius 0.
Shape Hare(const Rig& rig, Cloth coat) {
  Shape shape("hare");
  const Patch skin = ClothPatch(coat).Plain();
  shape.BindTo("Bip01");
  shape.Tube(skin,
             {{0, 2.6f, 2.9f, 0.3f, 0.3f},
              {0, 2.8f, 2.2f, 1.35f, 1.6f},
              {0, 2.8f, 0.4f, 1.4f, 1.7f},
              {0, 3, -1.5f, 0.9f, 1.1f}},
             {.Sides = 7, .Front = {0, 1, 0}});
  AddLegs(shape, rig, skin, 0.42f, 0.45f);
  const Vec3 head = rig.Get("Head").Place;
  shape.Bind(rig.Near({"Neck", "Head"}));
  shape.Tube(skin,
             {{0, 3.1f, -1.2f, 0.8f, 0.9f},
              {head, 0.95f, 1.0f},
              {head + Vec3(0, -0.3f, -1.1f), 0.7f, 0.7f},
              {head + Vec3(0, -0.5f, -1.7f), 0.25f, 0.25f}},
             {.Sides = 6, .Front = {0, 1, 0}, .Capped = true});
  shape.BindTo("Head");
  for (const float side : {-1.0f, 1.0f})
    shape.Tube(skin,
               {{head + Vec3(side * 0.4f, 0.6f, 0.2f), 0.22f},
                {head + Vec3(side * 0.7f, 2.0f, 0.7f), 0.42f, 0.2f},
                {head + Vec3(side * 0.8f, 3.2f, 1.2f), 0}},
               {.Sides = 4});
  AddEyes(shape, head + Vec3(0, 0.25f, -0.6f), 0.86f, 0.2f);
  shape.BindTo("Tail");
  shape.Tube(InkPatch(Ink::Linen),
             {{{0, 3, 2.6f}, 0.2f}, {{0, 3.4f, 3.1f}, 0.55f}, {{0, 3.6f, 3.6f}, 0}}, {.Sides = 5});
  return shape;
}

// Makes its own rig from the bird's measures, unlike the four-legged builders. The joints come
// unscaled from the bird, and size scales only the flesh around them, so it must suit those
// measures: the tall heron needs 2.1 where the crow takes 1.
Shape Winged(const Bird& bird, Cloth coat, float size) {
  const Rig rig = bird.Bones();
  Shape shape("bird");
  const Patch skin = ClothPatch(coat).Plain(), wing = FurPatch(Fur::Feathers);
  const Vec3 body = bird.Body;
  shape.BindTo("Bip01");
  shape.Tube(skin,
             {{body + Vec3(0, 0.6f, 4) * size, 0.1f},
              {body + Vec3(0, 0.2f, 1.8f) * size, 1.1f * size},
              {body + Vec3(0, 0, -0.6f) * size, 1.5f * size},
              {body + Vec3(0, 0.6f, -2.2f) * size, 0.8f * size}},
             {.Sides = 7, .Front = {0, 1, 0}});
  shape.Bind(rig.Near({"Bip01", "Neck", "Head"}));
  shape.Tube(skin,
             {{body + Vec3(0, 0.4f, -1.6f) * size, 0.9f * size},
              {bird.Neck, 0.6f * size},
              {bird.Head, 0.5f * size}},
             {.Sides = 6});
  shape.BindTo("Head");
  shape.Tube(skin,
             {{bird.Head + Vec3(0, 0, 0.7f) * size, 0.35f * size},
              {bird.Head, 0.75f * size},
              {bird.Head + (bird.Beak - bird.Head) * 0.35f, 0.45f * size}},
             {.Sides = 6, .Front = {0, 1, 0}});
  // Starts at 0.3 of the way from head to beak tip, just inside the head tube that ends at 0.35,
  // so no gap shows between them.
  shape.Tube(InkPatch(Ink::Beak),
             {{bird.Head + (bird.Beak - bird.Head) * 0.3f, 0.34f * size}, {bird.Beak, 0}},
             {.Sides = 4, .Front = {0, 1, 0}});
  // At 0.76 * size the eyes lie just outside the head's widest ring of 0.75 * size.
  AddEyes(shape, bird.Head + Vec3(0, 0.15f, -0.2f) * size, 0.76f * size, 0.18f * size);
  for (const float side : {-1.0f, 1.0f}) {
    const std::string mark = side < 0 ? "R" : "L";
    const Vec3 root = rig.Get("Wing " + mark).Place, middle = rig.Get("Wing " + mark).Tip,
               tip = rig.Get("Wing Tip " + mark).Tip;
    const float deep = 3.4f * size;
    shape.BindTo(BoneName("Wing " + mark));
    // Lays one flat panel of wing between two joints, with its front edge 0.8 * size ahead of them
    // and its back edge near and far behind them. Each panel covers half the patch in u, starting
    // at the given u.
    const auto sail = [&](Vec3 from, Vec3 to, float near, float far, float u) {
      const Vec3 up(0, 1, 0), a = from + Vec3(0, 0, -0.8f * size),
                              b = to + Vec3(0, 0, -0.8f * size);
      const Vec3 c = to + Vec3(0, 0, far), d = from + Vec3(0, 0, near);
      shape.Triangle(wing, {a, b, c}, {Vec2(u, 0), Vec2(u + 0.5f, 0), Vec2(u + 0.5f, 1)},
                     {up, up, up});
      shape.Triangle(wing, {a, c, d}, {Vec2(u, 0), Vec2(u + 0.5f, 1), Vec2(u, 1)}, {up, up, up});
    };
    sail(root, middle, deep, deep * 1.1f, 0);
    shape.BindTo(BoneName("Wing Tip " + mark));
    // Its depth at the middle joint and its starting u must equal where the inner panel stopped,
    // deep * 1.1 and 0.5, or the wing would show a step at the joint.
    sail(middle, tip, deep * 1.1f, deep * 0.4f, 0.5f);
    const Rig::Bone& leg = rig.Get("Leg " + mark);
    shape.BindTo(leg.Name);
    shape.Tube(InkPatch(Ink::Beak), {{leg.Place, 0.3f * size}, {leg.Tip, 0.16f * size}},
               {.Sides = 4});
    shape.Tube(InkPatch(Ink::Beak),
               {{leg.Tip + Vec3(0, 0.1f, 0.4f * size), 0.1f},
                {leg.Tip + Vec3(0, 0.1f, -1.2f * size), 0.3f * size, 0.08f}},
               {.Sides = 4, .Front = {0, 1, 0}});
  }
  return shape;
}

// Hangs on the trunk bone of the horse in the same model, so the cart follows the trunk's movement
// and its wheels have no bone to turn on.
void AddCart(Shape& shape) {
  shape.BindTo("Bip01");
  const Patch wood = ClothPatch(Cloth::Wood).Plain();
  shape.Box(wood, {-4.5f, 5, 12}, {4.5f, 6, 27});
  for (const float side : {-1.0f, 1.0f}) {
    // The corners are chosen per side so that the smaller x comes first on both; multiplying by
    // side would swap them on one.
    shape.Box(wood, {side > 0 ? 4.1f : -4.7f, 6, 12}, {side > 0 ? 4.7f : -4.1f, 9, 27});
    shape.Box(wood, {side * 3.2f - 0.3f, 7, -3}, {side * 3.2f + 0.3f, 7.6f, 13});
    // The hub is as high as the wheel's radius of 4, so the rim touches the ground.
    const Vec3 hub(side * 5.4f, 4, 20);
    shape.Tube(ClothPatch(Cloth::Leather).Plain(), {{hub, 4}, {hub + Vec3(side * 0.8f, 0, 0), 4}},
               {.Sides = 10, .Front = {0, 1, 0}, .Capped = true});
    shape.Tube(InkPatch(Ink::Gold),
               {{hub + Vec3(side * 0.8f, 0, 0), 0.9f}, {hub + Vec3(side * 1.2f, 0, 0), 0.7f}},
               {.Sides = 6, .Front = {0, 1, 0}, .Capped = true});
  }
  // Three rolls lie across the cart, the middle one in another cloth. Comparing with 19 is exact,
  // since z comes straight from this list.
  for (const float z : {14.0f, 19.0f, 24.0f})
    shape.Tube(ClothPatch(z == 19 ? Cloth::Saffron : Cloth::Linen).Plain(),
               {{{-3, 7.6f, z}, 1.9f}, {{3, 7.6f, z}, 1.9f}},
               {.Sides = 6, .Front = {0, 1, 0}, .Capped = true});
}

}  // namespace

GameFiles BeastModels() {
  GameFiles files;
  // These measures set only the bones and motions. The trunk rings in Ram are separate numbers, so
  // the two must be kept in step by hand.
  const FourLegs ram{.Name = "ram",
                     .Hips = 6.4f,
                     .Shoulders = -4.6f,
                     .Top = 7.4f,
                     .Wide = 2.55f,
                     .Neck = {0, 12, -6.6f},
                     .Head = {0, 12.6f, -10.4f},
                     .Muzzle = {0, 11, -13.8f},
                     .Tail = {0, 10.4f, 9},
                     .TailTip = {0, 8, 10},
                     .Saddle = {0, 14.6f, 0},
                     .Step = 3.2f};
  const FourLegs horse{.Name = "horse",
                       .Hips = 5.8f,
                       .Shoulders = -4.8f,
                       .Top = 9.6f,
                       .Wide = 1.6f,
                       .Neck = {0, 13.4f, -5.6f},
                       .Head = {0, 18, -9.6f},
                       .Muzzle = {0, 15, -14},
                       .Tail = {0, 13, 7.8f},
                       .TailTip = {0, 6, 9.6f},
                       .Saddle = {0, 14.7f, -0.5f},
                       .Step = 4.4f};
  const FourLegs hare{.Name = "hare",
                      .Hips = 1.6f,
                      .Shoulders = -1.2f,
                      .Top = 2.1f,
                      .Wide = 0.75f,
                      .Neck = {0, 3.2f, -1.4f},
                      .Head = {0, 4.2f, -2.3f},
                      .Muzzle = {0, 3.7f, -4},
                      .Tail = {0, 3, 2.7f},
                      .TailTip = {0, 3.5f, 3.4f},
                      .Step = 1.5f,
                      .Seconds = 0.5f,
                      .Hops = true};
  // Done once per beast, not per model: the models below name the same skeleton and motions
  // through the beast's Name.
  for (const FourLegs& beast : {ram, horse, hare}) Append(files, FourLegsFiles(beast));
  const Rig ramBones = ram.Bones(), horseBones = horse.Bones(), hareBones = hare.Bones();
  const auto add = [&](const char* name, const auto& model, const std::vector<Shape>& shapes) {
    Append(files, ModelFiles(name, model, shapes));
  };
  add("mob/china/mangnyang", FourLegsModel(ram), {Ram(ramBones, Fur::Gray)});
  // Ram returns a fresh shape, so adding the saddle here leaves the wild ram above bare.
  Shape riding = Ram(ramBones, Fur::Brown);
  AddSaddle(riding, ram.Saddle, 4.2f, Cloth::Indigo);
  add("cos/ram", FourLegsModel(ram), {riding});
  Shape steed = Horse(horseBones, Cloth::BrownHair, Cloth::BlackHair);
  AddSaddle(steed, horse.Saddle, 2.8f, Cloth::Madder);
  add("cos/horse", FourLegsModel(horse), {steed});
  // Horse and cart stay two shapes in one model, both moved by the horse's bones.
  Shape drawn = Horse(horseBones, Cloth::WhiteHair, Cloth::Walnut), cart("cart");
  AddCart(cart);
  add("cos/cart", FourLegsModel(horse), {drawn, cart});
  add("mob/china/rabbit", FourLegsModel(hare), {Hare(hareBones, Cloth::Straw)});
  add("cos/rabbit", FourLegsModel(hare), {Hare(hareBones, Cloth::Leather)});

  const Bird crow{.Name = "crow",
                  .Body = {0, 3.2f, 0},
                  .Neck = {0, 4.4f, -2.2f},
                  .Head = {0, 5, -2.9f},
                  .Beak = {0, 4.7f, -4.8f},
                  .WingSpan = 7,
                  .Flies = true};
  const Bird heron{.Name = "heron",
                   .Body = {0, 10, 0},
                   .Neck = {0, 14, -4},
                   .Head = {0, 18, -4.4f},
                   .Beak = {0, 17.4f, -8.6f},
                   .LegWide = 1.6f,
                   .WingSpan = 13,
                   .Saddle = {0, 13.4f, 0.4f}};
  const Bird hawk{.Name = "hawk",
                  .Body = {0, 2.6f, 0},
                  .Neck = {0, 3.3f, -1.5f},
                  .Head = {0, 3.8f, -2},
                  .Beak = {0, 3.5f, -3.1f},
                  .LegWide = 0.6f,
                  .WingSpan = 6.4f,
                  .Flies = true};
  // The bird's files likewise depend on Name alone, so two birds must not share one.
  for (const Bird& bird : {crow, heron, hawk}) Append(files, BirdFiles(bird));
  add("skill/hawk", BirdModel(hawk), {Winged(hawk, Cloth::Leather, 0.8f)});
  add("mob/china/crow", BirdModel(crow), {Winged(crow, Cloth::Night, 1)});
  // The saddle goes on after Winged returns, at the same point that the heron's rig offers as
  // "saddle".
  Shape stilts = Winged(heron, Cloth::Steel, 2.1f);
  AddSaddle(stilts, heron.Saddle, 3.1f, Cloth::Moss);
  add("cos/bird", BirdModel(heron), {stilts});
  return files;
}

}  // namespace sample
