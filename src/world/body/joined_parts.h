#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "world/body/model.h"

namespace world {

// Skinned parts that are worn together, as few meshes as their materials allow: so a dressed body
// takes one draw for its clothes, not six.
struct JoinedParts {
  using Part = std::shared_ptr<const Model::Part>;
  struct Skin {
    std::shared_ptr<engine::Mesh> Mesh;
    engine::Handle<engine::Material> Material;
    std::vector<std::string> Bones;
  };

  explicit JoinedParts(std::vector<Part> parts);
  // What has cloth, is blended or is lit by a picture stays alone.
  static bool Takes(const Model::Part& part);

  std::vector<Part> Parts;
  std::vector<Skin> Skins;
};

// Joins equal sets once for all bodies; each lives as long as one shows it. Main thread only.
class JoinedPartsStore {
 public:
  std::shared_ptr<const JoinedParts> Get(std::vector<JoinedParts::Part> parts);

 private:
  std::map<std::vector<const Model::Part*>, std::weak_ptr<const JoinedParts>> made_;
};

}  // namespace world
