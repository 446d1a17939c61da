#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "world/body/model.h"

namespace world {

// Skinned parts that are worn together, as few meshes as their materials allow: so a dressed body
// takes one draw for its clothes, not six.
struct JoinedParts {
  struct Part {
    std::shared_ptr<const Model::Part> Shape;
    engine::Handle<engine::Material> Glow;  // drawn once more over it; none for most
    bool operator==(const Part&) const = default;
  };
  struct Skin {
    std::shared_ptr<engine::Mesh> Mesh;
    engine::Handle<engine::Material> Material, Glow;
    std::vector<std::string> Bones;
  };

  explicit JoinedParts(std::vector<Part> parts);
  // What has cloth, is blended or is lit by a picture stays alone.
  static bool Takes(const Model::Part& shape);

  std::vector<Part> Parts;
  std::vector<Skin> Skins;
};

// Joins equal sets once for all bodies; each lives as long as one shows it. Main thread only.
class JoinedPartsStore {
 public:
  std::shared_ptr<const JoinedParts> Get(std::vector<JoinedParts::Part> parts);

 private:
  using Key = std::vector<std::pair<const Model::Part*, std::uint64_t>>;
  std::map<Key, std::weak_ptr<const JoinedParts>> made_;
};

}  // namespace world
