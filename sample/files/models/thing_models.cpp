/*
 * Builds things that stand or lie about and packs them as model files. `ThingModels` walks a table
 * of names and makers; each maker gets an empty `Shape` and fills it with boxes, tubes and quads
 * in fixed measures, with y upwards and the ground at 0. None of them binds bones or hangs cloth,
 * so even banners and sails are stiff. The order of parts matters only around `Shape::Move`, which
 * shifts what was added before it.
 */
#include "sample/files/models/model_files.h"
#include "sample/files/models/people_models.h"
#include "sample/files/models/people_paint.h"

// What stands about by itself: structures, gates, stalls, chests.
namespace sample {
namespace {

// Made at the first call and kept, so the reference stays good for the whole run.
const Patch& Wood() {
  static const Patch patch = ClothPatch(Cloth::Wood).Plain();
  return patch;
}
const Patch& Stone() {
  static const Patch patch = ClothPatch(Cloth::Steel).Plain();
  return patch;
}

void Post(Shape& shape, Vec3 foot, float height, float thick) {
  shape.Tube(Wood(), {{foot, thick}, {foot + Vec3(0, height, 0), thick * 0.9f}},
             {.Sides = 5, .Capped = true});
}

void Banner(Shape& shape) {
  Post(shape, {0, 0, 0}, 34, 0.5f);
  shape.Box(Stone(), {-1.8f, 0, -1.8f}, {1.8f, 1.4f, 1.8f});
  // The same corners twice, one quad facing each way; the picture is mirrored on one of them.
  for (const Vec3 out : {Vec3(0, 0, 1), Vec3(0, 0, -1)})
    shape.Quad(ClothPatch(Cloth::Madder),
               {Vec3(0.5f, 18, 0), Vec3(9, 17, 0.6f), Vec3(9.5f, 32, 0.6f), Vec3(0.5f, 33, 0)},
               out);
}

void Barricade(Shape& shape) {
  for (int i = -3; i <= 3; ++i) {
    const auto at = static_cast<float>(i) * 4;
    // Seven stakes from x -12 to 12, leaning towards -z. The last ring has no width and makes the
    // point.
    shape.Tube(Wood(), {{{at, 0, 3}, 0.9f}, {{at, 11, -3}, 0.8f}, {{at, 13, -4}, 0}}, {.Sides = 5});
  }
  shape.Tube(Wood(), {{{-15, 5, 0.6f}, 0.8f}, {{15, 5, 0.6f}, 0.8f}}, {.Sides = 5, .Capped = true});
}

void Tower(Shape& shape) {
  for (const float x : {-6.0f, 6.0f})
    for (const float z : {-6.0f, 6.0f}) Post(shape, {x, 0, z}, 40, 1);
  shape.Box(Wood(), {-8, 28, -8}, {8, 29, 8});
  for (const float side : {-1.0f, 1.0f}) {
    shape.Box(Wood(), {-8, 29, side * 7.6f - 0.4f}, {8, 33, side * 7.6f + 0.4f});
    shape.Box(Wood(), {side * 7.6f - 0.4f, 29, -8}, {side * 7.6f + 0.4f, 33, 8});
  }
  // Half a side of twist sets the roof square to the walls: its corners lie 12 * 0.707 = 8.5 out
  // on x and z, just beyond the floor's 8. Without `V`, the length would put the top of the
  // picture at the eaves.
  shape.Tube(ClothPatch(Cloth::Madder), {{{0, 40, 0}, 12}, {{0, 50, 0}, 0}},
             {.Sides = 4, .Twist = 0.5f, .V = {1, 0}});
}

void Gate(Shape& shape) {
  for (const float side : {-1.0f, 1.0f}) {
    shape.Box(Stone(), {side * 17 - 4, 0, -5}, {side * 17 + 4, 40, 5});
    // `Box` wants the lesser corner first, so the bounds swap with the side. Between the leaves a
    // gap of 0.4 remains.
    shape.Box(Wood(), {side > 0 ? 0.2f : -13, 0, -1}, {side > 0 ? 13 : -0.2f, 30, 1});
  }
  shape.Box(Stone(), {-21, 32, -5}, {21, 42, 5});
  shape.Box(InkPatch(Ink::Bone), {-22, 42, -6}, {22, 43.4f, 6});
}

void Heart(Shape& shape) {
  shape.Tube(Stone(), {{{0, 0, 0}, 7}, {{0, 3, 0}, 5.4f}, {{0, 9, 0}, 3}},
             {.Sides = 8, .Capped = true});
  // Having no width at either end closes it without a cap. It floats 2 above the stone.
  shape.Tube(InkPatch(Ink::Jade), {{{0, 11, 0}, 0}, {{0, 18, 0}, 4}, {{0, 28, 0}, 0}},
             {.Sides = 6});
}

void Barrow(Shape& shape) {
  for (const float side : {-1.0f, 1.0f})
    shape.Box(Stone(), {side * 8 - 2.5f, 0, -2.5f}, {side * 8 + 2.5f, 22, 2.5f});
  shape.Box(Stone(), {-13, 22, -3.4f}, {13, 27, 3.4f});
  shape.Box(InkPatch(Ink::Dark), {-5.5f, 0, 0.5f}, {5.5f, 22, 1.5f});
}

void Sail(Shape& shape, Vec3 at, Vec3 along, float size) {
  const auto place = [&](float out, float up) {
    return at + size * (out * along + Vec3(0, up, 0));
  };
  // Level and square to `along`, which has to be level itself.
  const Vec3 beside{along.z, 0, -along.x};
  for (const Vec3 out : {beside, -beside})
    shape.Quad(ClothPatch(Cloth::Saffron),
               {place(11, 7), place(-9, 7), place(-1, 25), place(1, 26)}, out);
}

void Boat(Shape& shape, Vec3 at, Vec3 bow, float size) {
  const auto place = [&](float along, float up) {
    return at + size * (along * bow + Vec3(0, up, 0));
  };
  const auto ring = [&](float along, float up, float side, float front) {
    return Ring(place(along, up), size * side, size * front);
  };
  // With `Front` upwards, a ring's first width lies across the boat and its second is its height.
  // The hull is a whole tube, so its upper half serves as the deck.
  shape.Tube(Wood(),
             {ring(17, 3, 0.6f, 0.6f), ring(11, 1.6f, 5, 2.2f), ring(0, 1.2f, 6, 2.2f),
              ring(-11, 1.6f, 5, 2.2f), ring(-18, 3.4f, 0.4f, 0.6f)},
             {.Sides = 8, .Front = {0, 1, 0}});
  // `Post` takes plain measures, so they are scaled here. The foot is hidden inside the hull.
  Post(shape, place(0, 2), size * 26, size * 0.5f);
  Sail(shape, at, bow, size);
}

void Ferry(Shape& shape) {
  Boat(shape, {0, 0, 0}, {0, 0, 1}, 1);
  // It lies on the water before the quay, where a post with a bell marks it. Its sign is a small
  // boat with two sails, so that one of them shows from wherever somebody comes.
  shape.Move({0, -12.6f, -30}, 90);
  // Comes after `Move`, which would have turned and shifted the post and its sign as well.
  Post(shape, {0, 0, 0}, 20, 0.8f);
  const Vec3 sign{0, 19.4f, 0};
  Boat(shape, sign, {0.7071f, 0, 0.7071f}, 0.45f);
  Sail(shape, sign, {-0.7071f, 0, 0.7071f}, 0.45f);
  shape.Box(Wood(), {-0.5f, 15, -4}, {0.5f, 16, 0});
  shape.Tube(InkPatch(Ink::Gold), {{{0, 12, -3.4f}, 1.5f}, {{0, 15, -3.4f}, 0.5f}}, {.Sides = 6});
}

void Chest(Shape& shape) {
  shape.Box(Wood(), {-4, 0, -2.6f}, {4, 3.6f, 2.6f});
  // A whole tube with its middle at the rim of the box, so the lower half is hidden inside.
  shape.Tube(ClothPatch(Cloth::Leather).Plain(),
             {{{-4.1f, 3.6f, 0}, 2.7f}, {{4.1f, 3.6f, 0}, 2.7f}},
             {.Sides = 8, .Front = {0, 1, 0}, .Capped = true});
  for (const float x : {-3.0f, 3.0f})
    shape.Box(InkPatch(Ink::Gold), {x - 0.4f, 0, -2.9f}, {x + 0.4f, 4.6f, 2.9f});
  // Reaches to -3.1, past the bands at -2.9 and the box at -2.6, so it stands out in front of
  // both.
  shape.Box(InkPatch(Ink::Gold), {-0.8f, 2.6f, -3.1f}, {0.8f, 4.4f, -2.5f});
}

void Table(Shape& shape) {
  // Posts end just under the awning, which rises 4.4 over 12 of z: it is at 15.1 where z is -4 and
  // at 18.03 where z is 4.
  for (const float x : {-8.0f, 8.0f})
    for (const float z : {-4.0f, 4.0f}) Post(shape, {x, 0, z}, z < 0 ? 15.0f : 18.0f, 0.4f);
  shape.Box(Wood(), {-8, 5, -4.4f}, {8, 6, 0});
}

void Awning(Shape& shape, const Patch& cloth, float from, float to) {
  // One quad for each side of the cloth. `outwards` is upright rather than square to the slope,
  // which is enough to choose the side.
  for (const float out : {1.0f, -1.0f})
    shape.Quad(cloth,
               {Vec3(from, 14, -7), Vec3(to, 14, -7), Vec3(to, 18.4f, 5), Vec3(from, 18.4f, 5)},
               {0, out, 0});
}

void Stall(Shape& shape) {
  Table(shape);
  Awning(shape, ClothPatch(Cloth::Indigo), -9, 9);
}

void StripedStall(Shape& shape) {
  constexpr float Stripe = 3;
  Table(shape);
  bool red = true;
  // Strips start at -10.5, -7.5 and so on up to 7.5: seven of them, so both outer ones are red.
  for (float at = -10.5f; at < 10; at += Stripe, red = !red)
    Awning(shape, red ? ClothPatch(Cloth::Madder).Plain() : InkPatch(Ink::Bone), at, at + Stripe);
}

// What lies on the ground after a fight: gold, and a pouch for everything else.
void Gold(Shape& shape) {
  const Patch gold = InkPatch(Ink::Gold);
  const auto bar = [&](Vec3 at, float turn) {
    const Vec3 along(std::cos(turn) * 1.7f, 0, std::sin(turn) * 1.7f);
    const Vec3 over(0, 0.5f, 0);
    // Four sides with half a side of twist lie flat, 0.8 * 0.707 = 0.57 from the middle. At a
    // height of 0.5 the bar sinks in by 0.07, and the one raised by 1 rests on the other two.
    shape.Tube(gold, {{at + over - along, 0}, {at + over - along, 0.8f}, {at + over + along, 0.8f}},
               {.Sides = 4, .Front = {0, 1, 0}, .Capped = true, .Twist = 0.5f});
  };
  bar({-1, 0, 0.9f}, 0.2f);
  bar({0.7f, 0, -0.8f}, -0.1f);
  bar({-0.1f, 1, 0}, 1.2f);
  for (const Vec3 coin : {Vec3(2.6f, 0, 0.8f), Vec3(-2.3f, 0, -1.2f), Vec3(1.4f, 0, 1.9f)})
    shape.Tube(gold, {{coin, 0.6f}, {coin + Vec3(0, 0.2f, 0), 0.6f}}, {.Capped = true});
}

void Pouch(Shape& shape) {
  shape.Tube(ClothPatch(Cloth::Leather).Plain(),
             {{{0, 0, 0}, 1.3f}, {{0, 0.6f, 0}, 1.8f}, {{0, 1.7f, 0}, 1.3f}, {{0, 2.3f, 0}, 0.5f}},
             {.Sides = 8});
  shape.Tube(ClothPatch(Cloth::Leather).Plain(), {{{0, 2.3f, 0}, 0.5f}, {{0, 3, 0}, 1}},
             {.Sides = 8, .Capped = true});
  // Covers the narrowest place, where the two leather tubes meet.
  shape.Tube(InkPatch(Ink::Strap), {{{0, 2.15f, 0}, 0.65f}, {{0, 2.45f, 0}, 0.65f}}, {.Sides = 8});
}

}  // namespace

GameFiles ThingModels() {
  const struct {
    const char* Name;
    void (*Make)(Shape&);
    gamedata::ModelFile::Purpose Use;
  } things[] = {
      {"structure/flag", Banner, gamedata::ModelFile::Purpose::Structure},
      {"structure/barricade", Barricade, gamedata::ModelFile::Purpose::Structure},
      {"structure/tower", Tower, gamedata::ModelFile::Purpose::Structure},
      {"structure/gate", Gate, gamedata::ModelFile::Purpose::Structure},
      {"structure/heart", Heart, gamedata::ModelFile::Purpose::Structure},
      {"structure/barrow_door", Barrow, gamedata::ModelFile::Purpose::Structure},
      {"structure/ferry", Ferry, gamedata::ModelFile::Purpose::Structure},
      {"item/etc/drop_ch_money_ing", Gold, gamedata::ModelFile::Purpose::Scenery},
      {"item/etc/drop_pouch", Pouch, gamedata::ModelFile::Purpose::Scenery},
      {"structure/chest", Chest, gamedata::ModelFile::Purpose::Scenery},
      {"item/china/item/cj_store", Stall, gamedata::ModelFile::Purpose::Scenery},
      {"item/china/item/cj_store_striped", StripedStall, gamedata::ModelFile::Purpose::Scenery},
      {"item/europe/item/euro_streetstall01", Stall, gamedata::ModelFile::Purpose::Scenery}};
  GameFiles files;
  // A fresh shape for each row, so nothing carries over from one maker to the next.
  for (const auto& thing : things) {
    Shape shape("thing");
    thing.Make(shape);
    for (GameFile& file : ModelFiles(
             thing.Name, {.Use = thing.Use, .Materials = {std::string(PeopleMaterials)}}, {shape}))
      files.push_back(std::move(file));
  }
  return files;
}

}  // namespace sample
