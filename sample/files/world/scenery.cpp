/*
 * Gives the makers of map models their drawing and walking helpers, and lists those makers in one
 * table. What is seen goes into `Look`, what carries or stops a walker into `Walking`; neither
 * follows from the other, so a Block that should stand in the way needs its own Fence. The helpers
 * only add to the model, except that Banner switches the hanging of `Look` on and off again. Other
 * code finds a maker through Scenery() by its id and calls it with a name of its own choice, so
 * one model may be made several times.
 */
#include "sample/files/world/scenery.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "sample/files/world/town_paint.h"

namespace sample {

void SceneryModel::Face(const Patch& patch, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 outwards) {
  // The empty braces give the default Piece, from 0 to 1 both ways: the whole patch.
  Face(patch, a, b, c, d, outwards, {});
}

void SceneryModel::Face(const Patch& patch, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 outwards,
                        const Piece& piece) {
  // V grows downwards in the picture, so the lower corners a and b take V1 and the upper ones c
  // and d take V0.
  const Vec2 low(piece.U0, piece.V1), right(piece.U1, piece.V1), high(piece.U1, piece.V0),
      left(piece.U0, piece.V0);
  // Both triangles share the edge from a to c. Corners that don't lie in one plane are folded
  // along it.
  Look.FlatTriangle(patch, {a, b, c}, {low, right, high}, outwards);
  Look.FlatTriangle(patch, {a, c, d}, {low, high, left}, outwards);
}

void SceneryModel::Cloth(const Patch& patch, Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
  // All normals point up instead of out of the cloth, so the light doesn't depend on which side
  // one sees.
  const std::array normals = {Vec3(0, 1, 0), Vec3(0, 1, 0), Vec3(0, 1, 0)};
  Look.Triangle(patch, {a, b, c}, {Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}, normals);
  Look.Triangle(patch, {a, c, d}, {Vec2(0, 1), Vec2(1, 0), Vec2(0, 0)}, normals);
}

void SceneryModel::Banner(const Hanging& cloth, Vec3 wind) {
  constexpr int Columns = 4, Rows = 7, Heron = 4, Hem = 1;
  // Just below the lower end of the beam: the top edge of the cloth lies above this height and
  // stays fast, the rest may swing.
  const float held = std::min(cloth.From.y, cloth.To.y) - 0.1f;
  // Holds for what is added to `Look` from here on, so it must come before the sheets.
  Look.Hang({{.Held = [held](Vec3 place) { return place.y > held; },
              .Heavy = 60,
              .Light = 40,
              .Gusts = 60,
              .Wind = wind}});
  // Rows are counted from the top. With Long = 70 a row is 10 high: the first part hangs from 0 to
  // 40 below the beam, the second from 40 to 60 and the hem from 60 to 70. Neighbours end and
  // begin on the same row with the same columns, so their edges meet.
  const auto piece = [&](const Patch& patch, int from, int to) {
    const float high = static_cast<float>(from) / Rows, low = static_cast<float>(to) / Rows;
    Look.Sheet(patch, Columns, to - from, [&](float u, float v) {
      return glm::mix(cloth.From, cloth.To, u) - Vec3(0, cloth.Long * glm::mix(high, low, v), 0);
    });
  };
  piece(town::BannerPart(0), 0, Heron);
  piece(town::BannerPart(1), Heron, Rows - Hem);
  piece(town::Plain(town::Dye::Linen), Rows - Hem, Rows);
  // Ends the hanging; without this, whatever a maker adds after the banner would be treated as
  // cloth too.
  Look.Hang({});
}

void SceneryModel::Block(const Patch& patch, Vec3 least, Vec3 greatest, float repeat) {
  const auto side = [&](Vec3 from, Vec3 to, Vec3 up, Vec3 outwards) {
    const float length = glm::distance(from, to), height = glm::length(up);
    // The 0.2 lets a side run a fifth of `repeat` too long before it gets another piece. With
    // repeat = 60, a length of 70 stays one stretched piece, while 130 becomes two of 65. A very
    // short side still gets one.
    const int pieces = std::max(1, static_cast<int>(std::ceil(length / repeat - 0.2f)));
    for (int i = 0; i < pieces; ++i) {
      const Vec3 a = glm::mix(from, to, static_cast<float>(i) / static_cast<float>(pieces)),
                 b = glm::mix(from, to, static_cast<float>(i + 1) / static_cast<float>(pieces));
      // A side shorter than `repeat` shows only a share of the patch, so that its grain keeps its
      // size: 30 of 60 shows the left half. Height works alike from the top of the patch down, but
      // a side higher than `repeat` stretches the patch, as there is only one row of pieces.
      const Piece piece{0, 0, std::min(1.0f, length / repeat), std::min(1.0f, height / repeat)};
      Face(patch, a, b, b + up, a + up, outwards, piece);
    }
  };
  const Vec3 up(0, greatest.y - least.y, 0);
  // The four lower corners in a round, so that each side begins where the last one ended.
  const Vec3 a = least, b(greatest.x, least.y, least.z), c(greatest.x, least.y, greatest.z),
             d(least.x, least.y, greatest.z);
  side(a, b, up, {0, 0, -1});
  side(b, c, up, {1, 0, 0});
  side(c, d, up, {0, 0, 1});
  side(d, a, up, {-1, 0, 0});
  // The top is a side lying down: its "up" is the way from a to d, the depth of the box.
  side(a + up, b + up, d - a, {0, 1, 0});
}

void SceneryModel::Floor(Vec3 a, Vec3 b, Vec3 c, Vec3 d, std::string_view kind) {
  // Clearing first and copying one byte less than fits keeps a zero at the end; a longer name is
  // cut. There is one kind for the whole model, so the last call decides it for all floors.
  Walking.GroundKind.fill(0);
  kind.copy(Walking.GroundKind.data(), Walking.GroundKind.size() - 1);
  Walking.Triangles.push_back({a, b, c});
  Walking.Triangles.push_back({a, c, d});
}

void SceneryModel::Fence(Vec2 from, Vec2 to, float low, float high) {
  Walking.Walls.push_back({from, to, low, high});
}

void SceneryModel::FenceAround(Vec2 least, Vec2 greatest, float low, float high) {
  // The y of these points is the z of the model. Each wall starts where the one before ended and
  // the last returns to `least`, so the ring has no gap.
  Fence(least, {greatest.x, least.y}, low, high);
  Fence({greatest.x, least.y}, greatest, low, high);
  Fence(greatest, {least.x, greatest.y}, low, high);
  Fence({least.x, greatest.y}, least, low, high);
}

std::span<const SceneryRow> Scenery() {
  using Name = std::string;
  // Ids must be unique: Shadows keys its solids by them and TopView takes the first row that
  // matches. Gaps between them do no harm. The array is static, so the returned span stays valid.
  // Lambdas bind the kind or the size of a room; without captures they still fit the plain
  // function pointer `Make`.
  static constexpr SceneryRow Rows[] = {
      {1, "town/house_1", [](Name name) { return House(std::move(name), 0); }},
      {2, "town/house_2", [](Name name) { return House(std::move(name), 1); }},
      {3, "town/house_3", [](Name name) { return House(std::move(name), 2); }},
      {4, "town/house_4", [](Name name) { return House(std::move(name), 3); }},
      {5, "town/house_5", [](Name name) { return House(std::move(name), 4); }},
      {6, "town/house_6", [](Name name) { return House(std::move(name), 5); }},
      {7, "town/house_7", [](Name name) { return House(std::move(name), 6); }},
      {8, "town/hall", [](Name name) { return House(std::move(name), 7); }},
      {10, "town/tower", Tower},
      {11, "town/bridge", Bridge},
      {12, "town/wall", TownWall},
      {13, "town/gate", Gate},
      {14, "town/quay", Quay},
      {15, "town/lantern", Lantern, true},
      {16, "town/fortress_flag", Flag, true},
      {17, "town/boat", Boat},
      {18, "town/stall", Stall, true},
      {19, "town/barrel", Barrel},
      {20, "town/stone_table", StoneTable},
      {21, "land/cliff", Cliff},
      {22, "town/forge", Forge},
      {23, "town/chests", Chests},
      {24, "town/bales", Bales},
      {25, "town/paddock", Paddock},
      {26, "land/rails", Rails},
      {30, "nature/fir_1", [](Name name) { return Fir(std::move(name), 0); }},
      {31, "nature/fir_2", [](Name name) { return Fir(std::move(name), 1); }},
      {32, "nature/tree_1", [](Name name) { return Tree(std::move(name), 0); }},
      {33, "nature/tree_2", [](Name name) { return Tree(std::move(name), 1); }},
      {34, "nature/tree_3", [](Name name) { return Tree(std::move(name), 2); }},
      {35, "nature/tree_4", [](Name name) { return Tree(std::move(name), 3); }},
      {36, "nature/bush", Bush},
      {37, "nature/grass", [](Name name) { return Tuft(std::move(name), 0); }, true},
      {38, "nature/flowers", [](Name name) { return Tuft(std::move(name), 1); }, true},
      {39, "nature/reeds", [](Name name) { return Tuft(std::move(name), 2); }, true},
      {40, "town/signs", Signs, true},
      {50, "barrow/entrance", [](Name name) { return Hall(std::move(name), 240, 240, "n"); }},
      {51, "barrow/passage", [](Name name) { return Hall(std::move(name), 80, 200, "ns"); }},
      {52, "barrow/great_hall", [](Name name) { return Hall(std::move(name), 400, 360, "sen"); }},
      {53, "barrow/tomb", [](Name name) { return Hall(std::move(name), 220, 220, "w"); }},
      {54, "barrow/deep_hall", [](Name name) { return Hall(std::move(name), 360, 360, "s"); }},
      {55, "barrow/stairs", Stairs},
      {56, "barrow/fire", Fire},
      {57, "barrow/pillar", Pillar},
      {58, "barrow/niche", Niche, true},
      {60, "town/well", Well},
      {61, "town/bench", Bench},
      {62, "town/cart", Cart},
      {63, "town/washing", Washing, true},
      {64, "town/crates", Crates},
      {65, "land/stones", Stones, true},
      {66, "barrow/mouth", BarrowMouth},
  };
  return Rows;
}

}  // namespace sample
