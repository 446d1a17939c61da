#pragma once

#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/shapes.h"

namespace engine {

class TriangleTree;

// Lets the rays of `ray_casts.h` hit its object, from the moment it is added until it, or its
// object, is off or gone. The app's own shapes, such as the ground, derive from it and answer in
// world coordinates. Main thread only.
class Collider : public Component {
 public:
  struct Hit {
    float Distance = 0;
    Vec3 Normal{0};  // of length 1, against the ray
  };

  Collider();
  ~Collider() override;

  bool Trigger = false;  // notices, but stops nobody: queries can leave it out

  // A box around the shape.
  virtual Bounds Box() const = 0;
  virtual std::optional<Hit> Nearest(const Ray& ray, float length) const = 0;
  // Adds every hit up to `length`, in any order.
  virtual void All(const Ray& ray, float length, std::vector<Hit>& hits) const = 0;
  virtual bool Touches(Vec3 center, float radius) const = 0;

  // All there are, also those that are off, or gone until the frame ends.
  static std::span<Collider* const> Every();

 private:
  std::size_t number_;  // among all
};

// A shape in the coordinates of its object, with which it moves, turns and grows.
class PlacedCollider : public Collider {
 public:
  Bounds Box() const final { return At().Box; }

 protected:
  struct Place {
    Mat4 ToWorld{0}, ToLocal{0};
    Bounds LocalBox, Box;
  };
  virtual Bounds LocalBox() const = 0;
  const Place& At() const;            // computed anew when something has changed
  Ray ToLocal(const Ray& ray) const;  // distances along it stay those of the world
  Vec3 NormalToWorld(Vec3 normal) const;

 private:
  mutable Place place_;
};

class MeshCollider final : public PlacedCollider {
 public:
  std::shared_ptr<const TriangleTree> Tree;  // shared by all copies of a body; none: hits nothing

  void CopyFields(const MeshCollider& from);
  std::optional<Hit> Nearest(const Ray& ray, float length) const override;
  void All(const Ray& ray, float length, std::vector<Hit>& hits) const override;
  bool Touches(Vec3 center, float radius) const override;

 private:
  Bounds LocalBox() const override;
};

// A ray that begins inside does not hit it.
class BoxCollider final : public PlacedCollider {
 public:
  Bounds Sides{Vec3(-0.5f), Vec3(0.5f)};

  void CopyFields(const BoxCollider& from);
  std::optional<Hit> Nearest(const Ray& ray, float length) const override;
  void All(const Ray& ray, float length, std::vector<Hit>& hits) const override;
  bool Touches(Vec3 center, float radius) const override;

 private:
  Bounds LocalBox() const override { return Sides; }
};

}  // namespace engine
