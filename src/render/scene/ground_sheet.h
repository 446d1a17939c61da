#pragma once

#include <bitset>
#include <memory>
#include <optional>

#include "engine/graphics/material.h"
#include "engine/graphics/texture_array.h"

namespace engine {
struct Picture;
}

namespace render {

// What shaders read of the ground of several regions, as layers of the same textures: so one call
// draws the ground of all, and one their water. Main thread only.
class GroundSheet {
 public:
  explicit GroundSheet(float tileCells);

  std::optional<int> Take();  // a free layer; each needs a `Release`
  void Release(int layer) { taken_.reset(static_cast<std::size_t>(layer)); }
  void Fill(int layer, const engine::Picture& heights, const engine::Picture& ground);
  void Shine(int layer, const engine::Picture& lamps);
  void Restore();  // after a lost graphics device: all layers are to be filled anew

  void SetTiles(const engine::Handle<engine::Texture>& tiles);
  // Holes keep the device from hiding early what lies behind, so most ground does without.
  const engine::Material& Paper(bool holes) const { return holes ? *holed_ : *whole_; }
  engine::Handle<engine::Texture> Heights() const { return heights_.get(); }

 private:
  static constexpr std::size_t Layers = 16;
  std::bitset<Layers> taken_;
  std::unique_ptr<engine::TextureArray> heights_, ground_, lamps_;  // the last once one burns
  std::unique_ptr<engine::Material> whole_, holed_;
};

}  // namespace render
