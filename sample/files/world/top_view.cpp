/*
 * Paints a land from straight above into a square of spots. Add takes the triangles of a thing
 * from a cache, turns them into the land and covers spots with them twice: as they stand, for
 * colour and height, and laid flat along the sun's way, for shade. The highest surface wins at
 * each spot, so things can be added in nearly any order. LookFrom moves the view and empties the
 * spots but keeps the cache, so one TopView can serve many pieces of a land cheaply.
 */
#include "sample/files/world/top_view.h"

#include <algorithm>
#include <cmath>

#include "sample/files/paint/canvas.h"
#include "sample/files/world/plant_paint.h"
#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

namespace sample {
namespace {

using engine::Vec2;
using engine::Vec3;

// A picture so small that each pixel is the mean of what one sees from far above.
class Means {
 public:
  // One pixel stands for 16 by 16 of the picture; a side of 1000 gives 63, rounded up so that
  // nothing is cut off.
  explicit Means(const Canvas& picture)
      : small_(std::ceil(picture.PixelWidth() / Side), std::ceil(picture.PixelHeight() / Side), 1) {
    small_.Draw(picture, 0, 0, small_.Width(), small_.Height());
    // Cairo may still hold back drawing; the bytes may only be read after a flush.
    cairo_surface_flush(small_.Surface());
  }
  Colour At(Vec2 uv) const {
    const auto place = [](float share, int size) {
      // A share of exactly 1 would give the pixel after the last, so it is pulled back, as are
      // shares outside 0 to 1.
      return std::clamp(static_cast<int>(share * static_cast<float>(size)), 0, size - 1);
    };
    const std::uint8_t* pixel =
        small_.Pixels() +
        static_cast<std::size_t>(place(uv.y, small_.PixelHeight())) * small_.RowBytes() +
        static_cast<std::size_t>(place(uv.x, small_.PixelWidth())) * 4;
    // Cairo stores colours already multiplied by alpha. Dividing by it undoes that and brings them
    // to 0 to 1 at once: 100 at alpha 200 gives 0.5. At least 1, so that an empty pixel doesn't
    // divide by zero.
    const double alpha = std::max<int>(pixel[3], 1);
    return {pixel[2] / alpha, pixel[1] / alpha, pixel[0] / alpha};
  }

 private:
  static constexpr double Side = 16;
  Canvas small_;
};

Colour Lit(Colour ink, double light) {
  return {std::min(1.0, ink.R * light), std::min(1.0, ink.G * light), std::min(1.0, ink.B * light)};
}

}  // namespace

// A model in its own coordinates, reduced to what the view needs: one upward normal and one colour
// for each triangle.
struct TopView::Solid {
  struct Triangle {
    Vec3 Corners[3];
    Vec3 Normal;
    Colour Ink;
  };
  std::vector<Triangle> Triangles;
};

TopView::TopView(int side, float spot)
    : side_(side),
      size_(spot),
      spots_(static_cast<std::size_t>(side) * static_cast<std::size_t>(side)) {}
// Defined here because the map of solids can only be destroyed where Solid is complete.
TopView::~TopView() = default;

void TopView::LookFrom(Vec2 least) {
  least_ = least;
  std::ranges::fill(spots_, Spot());
}

const TopView::Solid& TopView::SolidOf(std::uint32_t object) {
  static const Means town(TownPicture()), plants(PlantPicture());
  // The entry is made before the row is looked up, so an unknown object stays in the cache as an
  // empty solid that draws nothing. References into a map stay valid when others are added.
  const auto [found, isNew] = solids_.try_emplace(object);
  if (!isNew) return found->second;
  const auto row = std::ranges::find(Scenery(), object, &SceneryRow::Id);
  if (row == Scenery().end()) return found->second;
  for (const auto& mesh : row->Make("from above").Look.Meshes()) {
    const Means& picture = mesh.Material == plants::Material ? plants : town;
    for (std::size_t i = 0; i + 2 < mesh.Indices.size(); i += 3) {
      Solid::Triangle triangle;
      Vec2 uv{0};
      for (std::size_t corner = 0; corner < 3; ++corner) {
        triangle.Corners[corner] = mesh.Positions[mesh.Indices[i + corner]];
        // The middle of the three corners in the picture; its colour serves the whole triangle.
        uv += mesh.Uvs[mesh.Indices[i + corner]] / 3.0f;
      }
      const Vec3 across = glm::cross(triangle.Corners[1] - triangle.Corners[0],
                                     triangle.Corners[2] - triangle.Corners[0]);
      // Without an area there is no direction, and normalizing would divide by nearly zero.
      if (glm::length(across) < 1e-4f) continue;
      // Seen from above the upper side counts, whichever way round the corners run.
      triangle.Normal = glm::normalize(across.y < 0 ? -across : across);
      triangle.Ink = picture.At(uv);
      found->second.Triangles.push_back(triangle);
    }
  }
  return found->second;
}

template <class Visit>
void TopView::Cover(const Vec3 (&corners)[3], const Visit& visit) {
  Vec2 flat[3];
  // Half a spot is taken off so that whole numbers are the middles of spots: with a size of 4, a
  // corner 10 from the edge becomes 10 / 4 - 0.5 = 2, the middle of the spot from 8 to 12.
  for (int i = 0; i < 3; ++i) flat[i] = (Vec2(corners[i].x, corners[i].z) - least_) / size_ - 0.5f;
  const auto side = [](Vec2 a, Vec2 b, Vec2 p) {
    return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x);
  };
  const float area = side(flat[0], flat[1], flat[2]);
  // An upright wall has no area from above and is left out here; its shade, laid flat, usually has
  // one.
  if (std::fabs(area) < 1e-4f) return;
  const auto [left, right] = std::minmax({flat[0].x, flat[1].x, flat[2].x});
  const auto [low, high] = std::minmax({flat[0].y, flat[1].y, flat[2].y});
  for (int y = std::max(0, static_cast<int>(std::ceil(low)));
       y <= std::min(side_ - 1, static_cast<int>(high)); ++y)
    for (int x = std::max(0, static_cast<int>(std::ceil(left)));
         x <= std::min(side_ - 1, static_cast<int>(right)); ++x) {
      const Vec2 point(x, y);
      // The weights of the first and second corner; the third gets the rest. Dividing by the
      // signed area makes them positive inside for both directions of the corners.
      const float a = side(flat[1], flat[2], point) / area,
                  b = side(flat[2], flat[0], point) / area;
      if (a < 0 || b < 0 || a + b > 1) continue;
      visit(spots_[IndexOf(x, y)],
            a * corners[0].y + b * corners[1].y + (1 - a - b) * corners[2].y);
    }
}

void TopView::Add(const Placement& thing, float below) {
  // As the client turns them.
  const engine::Quat turn = glm::angleAxis(-thing.Heading, Vec3(0, 1, 0));
  const Vec3 at(thing.X, thing.Height, thing.Z);
  for (const Solid::Triangle& triangle : SolidOf(thing.ObjectId).Triangles) {
    Vec3 corners[3], shade[3];
    for (int i = 0; i < 3; ++i) {
      corners[i] = at + turn * triangle.Corners[i] * thing.Scale;
      // Slides the corner against the sun's way down to the foot of the thing, as if the ground
      // were level there. Were SunWay (0.6, 0.8, 0), a corner 8 up would move by 8 / 0.8 = 10
      // steps of it: 6 sideways and 8 down.
      shade[i] = corners[i] - SunWay * ((corners[i].y - at.y) / SunWay.y);
    }
    // From 0.5 on the side away from the sun to 1.15 facing it, which is why Lit caps each colour
    // at 1.
    const double light = 0.5 + 0.65 * std::max(0.0f, glm::dot(turn * triangle.Normal, SunWay));
    Cover(corners, [&](Spot& spot, float height) {
      if (height <= spot.Height || height > below) return;
      spot.Height = height;
      spot.Ink = Lit(triangle.Ink, light);
    });
    Cover(shade, [](Spot& spot, float) { spot.Shaded = true; });
  }
}

}  // namespace sample
