#pragma once

#include <memory>
#include <vector>

#include "world/body/joined_parts.h"
#include "world/body/shown_model.h"

namespace world {

// Draws several parts of one body together, in place of their own renderers. Owned by the body;
// main thread only.
class JoinedSkin {
 public:
  JoinedSkin() = default;
  JoinedSkin(const JoinedSkin&) = delete;
  JoinedSkin& operator=(const JoinedSkin&) = delete;
  ~JoinedSkin() { Clear(); }

  static bool Takes(const ShownModel& model, const ShownModel::Drawn& part);
  // These and no others from now on.
  void Show(const std::vector<ShownModel::Drawn>& parts, engine::Body& poser,
            JoinedPartsStore& store);
  void Clear();
  const std::vector<engine::Handle<engine::Renderer>>& Renderers() const { return renderers_; }

 private:
  std::shared_ptr<const JoinedParts> joined_;
  std::vector<engine::Handle<engine::Renderer>> renderers_;
};

}  // namespace world
