#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "engine/core/fresh_list.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/core/shapes.h"
#include "engine/graphics/material.h"

namespace engine {

// What looks different in each picture, such as an effect, needs no mesh: it is written here when
// its component hears `OnBeforeDrawn`, already in the world, and goes to the graphics device as it
// stands. `renderWorld.Shapes()` are those of the picture under way. Keeps its memory between uses.
class LooseShapes {
 public:
  struct Corner {
    Vec3 Place;
    Vec2 Uv;
    std::array<std::uint8_t, 4> Color;
  };
  struct Part {
    Handle<engine::Material> Material;
    std::uint32_t FirstIndex = 0, Count = 0;
  };
  // All that one component has written for the picture.
  struct Shape {
    Bounds Box;
    std::size_t FirstPart = 0, Parts = 0;
  };

  void Clear();

  std::uint32_t Corners() const { return static_cast<std::uint32_t>(corners_.Size()); }
  std::uint32_t Indices() const { return static_cast<std::uint32_t>(indices_.Size()); }
  // So many more, to be written at once. Indices are numbers of corners, three a triangle.
  Corner* AddCorners(std::size_t count) { return corners_.Grow(count); }
  std::uint32_t* AddIndices(std::size_t count) { return indices_.Grow(count); }
  void AddPart(Part part) { parts_.push_back(std::move(part)); }  // drawn over those before it
  void EndShape(const Bounds& box);  // which has all parts since the last one

  // The one that has been ended since the last question.
  std::optional<Shape> TakeShape() { return std::exchange(ended_, {}); }
  std::span<const Part> PartsOf(const Shape& shape) const {
    return std::span(parts_).subspan(shape.FirstPart, shape.Parts);
  }
  std::span<const std::uint32_t> IndicesOf(const Part& part) const {
    return indices_.All().subspan(part.FirstIndex, part.Count);
  }
  std::span<const Corner> AllCorners() const { return corners_.All(); }

 private:
  FreshList<Corner> corners_;
  FreshList<std::uint32_t> indices_;
  std::vector<Part> parts_;
  std::size_t partsEnded_ = 0;
  std::optional<Shape> ended_;
};

inline void LooseShapes::Clear() {
  corners_.Clear();
  indices_.Clear();
  parts_.clear();
  partsEnded_ = 0;
  ended_.reset();
}

inline void LooseShapes::EndShape(const Bounds& box) {
  ended_ = Shape{box, partsEnded_, parts_.size() - partsEnded_};
  partsEnded_ = parts_.size();
}

}  // namespace engine
