#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "gamedata/formats/mesh_file.h"

namespace sample {

using engine::Vec2;
using engine::Vec3;

// Where triangles get their colours: a picture that repeats, or a part of one. u and v run from 0
// to 1, from its upper left corner.
struct Patch {
  std::string Material;
  float U = 0, V = 0, Width = 1, Height = 1;
  bool Shines = false;      // by itself, day and night
  bool LitByNight = false;  // so does this, but only while lamps burn

  Vec2 At(Vec2 uv) const { return {U + Width * uv.x, V + Height * uv.y}; }
  // Without its lowest tenth, where cloth has its pale hem.
  Patch Plain() const { return {Material, U, V, Width, Height * 0.86f}; }
};

// One round of a tube: the middle, and how wide it is to the side and to the front.
struct Ring {
  Vec3 Middle;
  float Side = 0, Front = 0;

  Ring(Vec3 middle, float round) : Middle(middle), Side(round), Front(round) {}
  Ring(Vec3 middle, float side, float front) : Middle(middle), Side(side), Front(front) {}
  Ring(float x, float y, float z, float side, float front) : Ring({x, y, z}, side, front) {}
};

struct TubeLook {
  int Sides = 6;
  Vec3 Front{0, 0, -1};  // which way u = 1/4 lies
  float Times = 1;       // the picture around it
  bool Capped = false;   // closed at the end
  float Twist = 0;       // of the corners, in sides
  std::vector<float> V;  // for each ring; else by the length
};

// The same text for as long as the program runs. Any thread.
std::string_view BoneName(std::string_view name);

// Triangles being cut and folded, to become the meshes of a model. Fronts turn themselves to where
// their normals point. Looks along -z, as all bodies do.
class Shape {
 public:
  explicit Shape(std::string name) : name_(std::move(name)) {}

  void Triangle(const Patch& patch, const std::array<Vec3, 3>& corners,
                const std::array<Vec2, 3>& uvs, const std::array<Vec3, 3>& normals);
  void FlatTriangle(const Patch& patch, const std::array<Vec3, 3>& corners,
                    const std::array<Vec2, 3>& uvs, Vec3 outwards);
  // Corners in a round, from the lower left of the picture; flat, seen from where `outwards`
  // points.
  void Quad(const Patch& patch, const std::array<Vec3, 4>& corners, Vec3 outwards);
  void Tube(const Patch& patch, const std::vector<Ring>& rings, const TubeLook& look = {});
  void Box(const Patch& patch, Vec3 least, Vec3 greatest);
  // A bent sheet of so many pieces. `place` has its corners: u to the right and v down, each from 0
  // to 1, as one sees it from where it looks.
  void Sheet(const Patch& patch, int columns, int rows,
             const std::function<Vec3(float u, float v)>& place);

  // What is added from now on hangs on these bones, by place; without it the model is stiff.
  struct Share {
    std::string_view Bone;  // from `BoneName`; empty: none
    float Weight = 0;
    friend auto operator<=>(const Share&, const Share&) = default;
  };
  using Shares = std::array<Share, 3>;  // the largest first
  using Binding = std::function<Shares(Vec3 place)>;
  void Bind(Binding binding) { binding_ = std::move(binding); }
  void BindTo(std::string_view bone);
  void Stiffen();  // all so far hangs on no bones any more, and none of it swings
  // What is added from now on is cloth.
  struct Drape {
    std::function<bool(Vec3 place)> Held;  // there it follows the body, or hangs on its nail
    float Heavy = 105;
    float Light = 0.15f;  // how much more than its share of the wind it catches
    int Gusts = 3;        // one in so many steps reaches a corner
    Vec3 Wind{0};         // 0: the one of whoever wears it
  };
  void Hang(std::optional<Drape> drape) { drape_ = std::move(drape); }
  // All so far, turned about the upright through the origin, made larger, moved.
  void Move(Vec3 by, float degrees = 0, float times = 1);

  const std::string& Name() const { return name_; }
  int Triangles() const;
  // One for each material.
  std::vector<gamedata::MeshFile> Meshes() const;

 private:
  struct Corner {
    Vec3 Place, Normal;
    Vec2 Uv;
    Shares Bones;
  };
  struct Group {
    std::string Material;
    std::optional<Drape> Cloth;
    std::vector<Corner> Corners;  // three a triangle
  };
  static gamedata::MeshFile Mesh(const std::string& name, const Group& group);
  static void Weave(gamedata::MeshFile& mesh, const Drape& drape);

  std::string name_;
  std::vector<Group> groups_;
  Binding binding_;
  std::optional<Drape> drape_;
};

}  // namespace sample
