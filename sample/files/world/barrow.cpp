/*
 * Builds the models of a barrow: a hall, a niche, a pillar, a flight of stairs, a stone mouth and
 * a fire. The public functions work alike: they make a fresh SceneryModel, fill it with faces,
 * blocks and tubes and, where needed, floors and fences, and return it by value. Hall is the
 * largest; it lays paving and ceiling in slabs, then puts up four walls and hands those with a
 * door to AddDoorway. Ground plans are Vec2, whose y is the model's z.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

namespace sample {
namespace {

// Heights of a hall's raised middle and of the lower ceiling around it, then half the width of an
// opening and its height: a doorway is 40 wide and 34 high.
constexpr float High = 70, Aisle = 48, Door = 20, DoorHigh = 34;

// A place on a wall: along it, up, and into the room.
struct OnWall {
  // Way and In must have length one and stand at right angles, or offsets would not come out in
  // the model's units.
  Vec2 Middle, Way, In;

  Vec2 At(float along, float in = 0) const { return Middle + Way * along + In * in; }
  void Block(SceneryModel& model, const Patch& patch, Vec3 least, Vec3 greatest) const {
    // Way or In may point towards lesser coordinates, so the corners are sorted before they become
    // a box. On wall 'e', with Way (0, -1), a box from 20 to 25 along runs from z = -20 to -25 and
    // is turned into -25 to -20. Heights are not sorted: least.y must be the lower one. The box
    // follows the axes, so the wall has to as well.
    const Vec2 a = At(least.x, least.z), b = At(greatest.x, greatest.z);
    const Vec2 from = glm::min(a, b), to = glm::max(a, b);
    model.Block(patch, {from.x, least.y, from.y}, {to.x, greatest.y, to.y}, 30);
  }
};

// A reveal of pale stone through the wall, with a frame around it.
void AddDoorway(SceneryModel& model, const OnWall& on) {
  constexpr float Frame = 5, Out = 1.8f;
  for (const float side : {-1.0f, 1.0f}) {
    const Vec2 near = on.At(side * Door), far = on.At(side * Door, -WallOfHall),
               inwards = on.Way * -side;
    model.Face(town::PaleStone(), {near.x, 0, near.y}, {far.x, 0, far.y}, {far.x, DoorHigh, far.y},
               {near.x, DoorHigh, near.y}, {inwards.x, 0, inwards.y}, {0, 0, 0.15f, 1});
    // Hall leaves a gap in the wall's own fence here; without these two one could step sideways
    // into the thickness of the wall.
    model.Fence(near, far, -5, High);
    on.Block(model, town::PaleStone(), {side * Door, 0, 0}, {side * (Door + Frame), DoorHigh, Out});
  }
  const Vec2 a = on.At(-Door), b = on.At(Door), c = on.At(Door, -WallOfHall),
             d = on.At(-Door, -WallOfHall);
  model.Face(town::PaleStone(), {a.x, DoorHigh, a.y}, {b.x, DoorHigh, b.y}, {c.x, DoorHigh, c.y},
             {d.x, DoorHigh, d.y}, {0, -1, 0}, {0, 0, 1, 0.15f});
  on.Block(model, town::PaleStone(), {-Door - Frame - 2, DoorHigh, 0},
           {Door + Frame + 2, DoorHigh + Frame, Out + 0.8f});
}

}  // namespace

// Centred on the origin. Width and depth reach to the outside; the walls' inner faces stand
// WallOfHall further in, and doorways bridge that strip. `doors` holds the letters of the walls to
// open: 'n' at +z, 'e' at +x, 's' at -z, 'w' at -x; other letters do nothing. A wall with a door
// must be longer than 40, or the parts beside the opening would run backwards.
SceneryModel Hall(std::string name, float width, float depth, std::string_view doors) {
  SceneryModel model(std::move(name));
  const float x = width / 2, z = depth / 2;
  constexpr float Slab = 60;
  // Every other slab is turned over, so that no seam shows.
  const auto slabs = [&](Vec2 least, Vec2 greatest, float height, const Patch& patch, float up) {
    // Takes distances from the hall's corner, which are not negative, so the cast rounds down.
    // From 60 to 120 the middle is 90, slab 1, an odd one: shares 0 and 1 become 1 and 0, and it
    // begins with the edge of the picture on which slab 0 ended.
    const auto cut = [](float from, float to) {
      const int slab = static_cast<int>((from + to) / 2 / Slab);
      const auto at = [slab](float place) {
        const float share = place / Slab - static_cast<float>(slab);
        return slab % 2 == 1 ? 1 - share : share;
      };
      return Vec2(at(from), at(to));
    };
    // The grid starts at the hall's corner whichever area is asked for, so all areas of the
    // ceiling share it. Slabs are trimmed to the area, and those outside it come out empty and are
    // skipped.
    for (float left = -x; left < x; left += Slab)
      for (float near = -z; near < z; near += Slab) {
        const Vec2 from = glm::max(Vec2(left, near), least),
                   to = glm::min(glm::min(Vec2(left, near) + Slab, Vec2(x, z)), greatest);
        if (from.x >= to.x || from.y >= to.y) continue;
        const Vec2 u = cut(from.x + x, to.x + x), v = cut(from.y + z, to.y + z);
        model.Face(patch, {from.x, height, from.y}, {to.x, height, from.y}, {to.x, height, to.y},
                   {from.x, height, to.y}, {0, up, 0}, {u.x, v.x, u.y, v.y});
      }
  };
  slabs({-x, -z}, {x, z}, 0, town::Paving(), 1);
  model.Floor({-x, 0, -z}, {x, 0, -z}, {x, 0, z}, {-x, 0, z}, "STONE");
  // Over the middle of a hall the roof is higher; pillars stand below its edge.
  const bool hall = IsHall(width, depth);
  // Half the size of the higher middle. When it is zero, the next two strips meet at z = 0 and
  // cover the whole ceiling; otherwise they leave a band between them, which the side strips and
  // the raised part fill.
  const Vec2 raised = hall ? PillarsOf(width, depth) : Vec2(0);
  slabs({-x, -z}, {x, -raised.y}, Aisle, town::DarkWood(), -1);
  slabs({-x, raised.y}, {x, z}, Aisle, town::DarkWood(), -1);
  if (hall) {
    slabs({-x, -raised.y}, {-raised.x, raised.y}, Aisle, town::DarkWood(), -1);
    slabs({raised.x, -raised.y}, {x, raised.y}, Aisle, town::DarkWood(), -1);
    slabs(-raised, raised, High, town::DarkWood(), -1);
    // The first corner is repeated so that four pairs close the ring of upright faces between the
    // two ceilings.
    const Vec2 corners[] = {-raised, {raised.x, -raised.y}, raised, {-raised.x, raised.y}, -raised};
    for (int i = 0; i < 4; ++i) {
      const Vec2 a = corners[i], b = corners[i + 1];
      model.Face(town::Stone(), {a.x, Aisle, a.y}, {b.x, Aisle, b.y}, {b.x, High, b.y},
                 {a.x, High, a.y}, {-(a + b).x, 0, -(a + b).y}, {0, 0, 1, 0.3f});
    }
  }

  const auto wall = [&](Vec2 from, Vec2 to, char side) {
    const Vec2 middle = (from + to) * 0.5f;
    // The way into the room is the way to the origin, which holds because the hall is centred
    // there.
    const OnWall on{middle, glm::normalize(to - from), -glm::normalize(middle)};
    const Vec3 inwards(on.In.x, 0, on.In.y);
    const auto part = [&](Vec2 a, Vec2 b, float low, float high) {
      constexpr float Wide = 55;  // half of the picture
      // Pieces are fitted, not cut off: a length of 200 gives 200 / 55 + 0.5 = 4.1, so four pieces
      // of 50.
      const int pieces = std::max(1, static_cast<int>(glm::distance(a, b) / Wide + 0.5f));
      const float half = Aisle / 2;
      for (int i = 0; i < pieces; ++i)
        for (const float row : {0.0f, half}) {
          // Over a door low is 34, so the row from 0 to 24 is empty and skipped, and the other
          // runs from 34 to 48. The picture is cut by height as well, here from 0 to 0.29, and so
          // stays level with the wall beside it.
          const float bottom = std::max(low, row), top = std::min(high, row + half);
          if (bottom >= top) continue;
          const Vec2 p = glm::mix(a, b, static_cast<float>(i) / static_cast<float>(pieces)),
                     q = glm::mix(a, b, static_cast<float>(i + 1) / static_cast<float>(pieces));
          const float u = i % 2 == 0 ? 0 : 0.5f;
          model.Face(town::Layers(), {p.x, bottom, p.y}, {q.x, bottom, q.y}, {q.x, top, q.y},
                     {p.x, top, p.y}, inwards,
                     {u, 1 - top / Aisle, u + std::min(0.5f, glm::distance(p, q) / Wide / 2),
                      1 - bottom / Aisle});
        }
      // The part over a door gets no fence, since it would reach down to -5 and bar the way
      // through.
      if (low <= 0) model.Fence(a, b, -5, High);
    };
    const bool open = doors.find(side) != std::string_view::npos;
    if (open) {
      part(from, on.At(-Door), 0, Aisle);
      part(on.At(Door), to, 0, Aisle);
      part(on.At(-Door), on.At(Door), DoorHigh, Aisle);
      AddDoorway(model, on);
    } else {
      part(from, to, 0, Aisle);
    }
  };
  const float wx = x - WallOfHall, wz = z - WallOfHall;
  wall({-wx, wz}, {wx, wz}, 'n');
  wall({wx, wz}, {wx, -wz}, 'e');
  wall({wx, -wz}, {-wx, -wz}, 's');
  wall({-wx, -wz}, {-wx, wz}, 'w');
  return model;
}

// In a wall behind it; where the dead keep what they were given.
SceneryModel Niche(std::string name) {
  // Nothing is hollowed out: a dark face lies 0.3 before z = 0, and the stone frame comes forward
  // by 4, the sill by 5, which gives the look of depth.
  SceneryModel model(std::move(name));
  constexpr float Half = 7, Sill = 9, Top = 27, Deep = 4, Edge = 2;
  model.Face(town::Plain(town::Dye::Dark), {-Half, Sill, 0.3f}, {Half, Sill, 0.3f},
             {Half, Top, 0.3f}, {-Half, Top, 0.3f}, {0, 0, 1});
  const auto block = [&](const Patch& patch, Vec3 least, Vec3 greatest) {
    model.Block(patch, least, greatest, 30);
  };
  block(town::PaleStone(), {-Half - Edge, Sill - Edge, 0}, {Half + Edge, Sill, Deep + 1});
  block(town::PaleStone(), {-Half - Edge, Top, 0}, {Half + Edge, Top + Edge, Deep});
  block(town::Stone(), {-Half - Edge, Sill, 0}, {-Half, Top, Deep});
  block(town::Stone(), {Half, Sill, 0}, {Half + Edge, Top, Deep});
  const auto urn = [&](float x, float size, town::Dye dye) {
    const auto at = [&](float y) { return Vec3(x, Sill + y * size, 2.4f); };
    model.Look.Tube(
        town::Plain(dye),
        {{at(0), 1.2f * size}, {at(3.4f), 2.2f * size}, {at(6), size}, {at(7), 1.5f * size}},
        {.Sides = 6, .Capped = true});
  };
  urn(-2.2f, 1, town::Dye::Madder);
  urn(3.4f, 0.6f, town::Dye::Linen);
  return model;
}

// Carries the edge of the high roof.
SceneryModel Pillar(std::string name) {
  // The shaft ends at 44 and the head at 48, the height of Hall's lower ceiling; both follow
  // Aisle.
  SceneryModel model(std::move(name));
  model.Block(town::PaleStone(), {-5.4f, 0, -5.4f}, {5.4f, 3, 5.4f}, 30);
  model.Look.Tube(town::Stone(), {{{0, 3, 0}, 4.2f}, {{0, Aisle - 4, 0}, 3.6f}},
                  {.Sides = 8, .Times = 1});
  model.Block(town::PaleStone(), {-5.4f, Aisle - 4, -5.4f}, {5.4f, Aisle, 5.4f}, 30);
  model.FenceAround({-5, -5}, {5, 5}, -2, Aisle);
  return model;
}

// Down along +z, from the origin to 80 lower.
SceneryModel Stairs(std::string name) {
  SceneryModel model(std::move(name));
  constexpr int Steps = 20;
  constexpr float Deep = 8, Low = 4, Half = 20;
  for (int i = 0; i < Steps; ++i) {
    const float near = static_cast<float>(i) * Deep, top = -static_cast<float>(i + 1) * Low;
    model.Face(town::Paving(), {-Half, top, near}, {Half, top, near}, {Half, top, near + Deep},
               {-Half, top, near + Deep}, {0, 1, 0}, {0, 0, 0.7f, 0.15f});
    model.Face(town::PaleStone(), {-Half, top, near}, {Half, top, near}, {Half, top + Low, near},
               {-Half, top + Low, near}, {0, 0, 1}, {0, 0, 0.7f, 0.08f});
  }
  constexpr float Long = Steps * Deep, Fall = Steps * Low;
  // One walks on a smooth slope instead of the steps. It falls as they do, 4 on every 8, and meets
  // the far edge of each tread: the first lies at -4, and the slope gets there at z = 8.
  model.Floor({-Half, 0, 0}, {Half, 0, 0}, {Half, -Fall, Long}, {-Half, -Fall, Long}, "STONE");
  for (const float side : {-Half, Half}) {
    for (int i = 0; i < 2; ++i) {
      const float near = static_cast<float>(i) * Long / 2, far = near + Long / 2;
      model.Face(town::Layers(), {side, -Fall, near}, {side, -Fall, far}, {side, High, far},
                 {side, High, near}, {-side, 0, 0});
    }
    model.Fence({side, 0}, {side, Long}, -Fall - 5, High);
  }
  // Runs parallel to the slope, which keeps the headroom at 34 all the way down.
  model.Face(town::DarkWood(), {-Half, DoorHigh, 0}, {Half, DoorHigh, 0},
             {Half, DoorHigh - Fall, Long}, {-Half, DoorHigh - Fall, Long}, {0, -1, 0});
  return model;
}

SceneryModel BarrowMouth(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float Half = 10.5f, Thick = 7, Top = 27, Front = -1, Deep = -34;
  for (const float side : {-1.0f, 1.0f}) {
    const float inner = side * Half, outer = side * (Half + Thick);
    model.Block(town::PaleStone(), {std::min(inner, outer), -12, Deep},
                {std::max(inner, outer), Top - 5, Front}, 40);
    // Stones that hold the slope back, lower and lower.
    for (int i = 1; i <= 3; ++i) {
      // The tops lie at 14.5, 9 and 3.5 and the fronts at -3, -5 and -7. On the negative side the
      // two ends swap, so that the lesser x still comes first.
      const float from = Half + Thick + static_cast<float>(i - 1) * 8, low = 20 - 5.5f * i;
      model.Block(town::Stone(), {side > 0 ? from : -from - 8, -12, Deep + 8},
                  {side > 0 ? from + 8 : -from, low, Front - 2.0f * i}, 40);
    }
  }
  model.Block(town::PaleStone(), {-Half - Thick - 2, Top - 5, Deep}, {Half + Thick + 2, Top, Front},
              60);
  model.Face(town::Plain(town::Dye::Moss), {-Half - Thick - 2, Top + 0.3f, Front - 3},
             {Half + Thick + 2, Top + 0.3f, Front - 3}, {Half + Thick + 2, Top + 4, Deep},
             {-Half - Thick - 2, Top + 4, Deep}, {0, 1, 0.2f});
  // Its name, where one sees it from the road.
  constexpr float Wide = 15, Low = Top + 0.4f, Ends = Top + 10.4f, Before = 3.6f;
  model.Block(town::PaleStone(), {-Wide - 1, Top - 1, Front}, {Wide + 1, Ends + 1, Before}, 60);
  // Begins at +x, which is on the left for one who looks from +z, so that the name reads the right
  // way.
  model.Face(town::BarrowName(), {Wide, Low, Before + 0.2f}, {-Wide, Low, Before + 0.2f},
             {-Wide, Ends, Before + 0.2f}, {Wide, Ends, Before + 0.2f}, {0, 0, 1});
  model.Lights.push_back({.Position = {0, 22, 12}, .Color = {1, 0.75f, 0.4f, 1}, .Range = 90});
  model.FenceAround({-Half - Thick, Deep}, {Half + Thick, Front}, -14, Top);
  return model;
}

SceneryModel Fire(std::string name) {
  SceneryModel model(std::move(name));
  model.Look.Tube(town::Stone(), {{{0, 0, 0}, 7}, {{0, 5, 0}, 8}}, {.Sides = 8});
  // Ragged tongues around a bright one, and the logs that they lick at.
  constexpr int Tongues = 7;
  for (int i = 0; i < Tongues; ++i) {
    // The first tongue stands in the middle, 13 high; the others stand 3.2 out and are 8.2, 10.4
    // or 6 high in turn. Steps of 2.4 radians, about 137 degrees, scatter them around the bowl.
    const float turn = static_cast<float>(i) * 2.4f, far = i == 0 ? 0 : 3.2f,
                high = i == 0 ? 13.0f : 6 + static_cast<float>(i % 3) * 2.2f;
    const Vec3 out(std::cos(turn), 0, std::sin(turn)), side(-out.z, 0, out.x);
    // Each tongue swells outwards at half its height, then its tip leans back and aside. The foot
    // at 4.4 is hidden below the bowl's rim at 5.
    const Vec3 foot = out * far + Vec3(0, 4.4f, 0), bend = foot + out * 0.9f + Vec3(0, high / 2, 0),
               tip = foot - out * 0.8f + side + Vec3(0, high, 0);
    const Patch ink = town::Shining(i == 0 ? town::Dye::Glow : town::Dye::Saffron);
    const std::array uvs = {Vec2(0, 1), Vec2(1, 1), Vec2(0.5f, 0)};
    model.Look.FlatTriangle(ink, {foot - side * 2.0f, foot + side * 2.0f, bend + side * 1.5f}, uvs,
                            out);
    model.Look.FlatTriangle(ink, {foot - side * 2.0f, bend + side * 1.5f, bend - side * 1.7f}, uvs,
                            out);
    model.Look.FlatTriangle(ink, {bend - side * 1.7f, bend + side * 1.5f, tip}, uvs, out);
  }
  for (int i = 0; i < 3; ++i) {
    const float turn = static_cast<float>(i) * 2.1f;
    // From the rim, 7 out and 5 up, to a little past the middle at 7.5, where the three logs
    // cross.
    const Vec3 end(std::cos(turn) * 7, 5, std::sin(turn) * 7);
    model.Look.Tube(town::DarkWood(), {{end, 1.1f}, {Vec3(0, 8, 0) - end * 0.1f, 0.9f}},
                    {.Sides = 4});
  }
  model.Effects.push_back({.File = "map/fire.efp", .Position = {0, 6, 0}, .GlowLevel = 9});
  model.Lights.push_back({.Position = {0, 18, 0}, .Color = {1.25f, 0.78f, 0.38f, 1}, .Range = 150});
  model.FenceAround({-7, -7}, {7, 7}, -2, 6);
  return model;
}

}  // namespace sample
