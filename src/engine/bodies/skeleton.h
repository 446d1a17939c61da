#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace engine {

// Where a node is: turned, then moved. Nodes have no scale.
struct NodePose {
  Quat Rotation{1, 0, 0, 0};
  Vec3 Position{0};

  NodePose operator*(const NodePose& below) const {
    return {Rotation * below.Rotation, Position + Rotation * below.Position};
  }
  NodePose Inverse() const {
    const Quat back = glm::conjugate(Rotation);
    return {back, back * -Position};
  }
  Mat4 Matrix() const {
    Mat4 matrix = glm::mat4_cast(Rotation);
    matrix[3] = Vec4(Position, 1);
    return matrix;
  }
};

// The nodes that bodies of one kind share: bones, and points to attach things to. Parents come
// before their children. Never changes once bodies use it; any thread may read it.
class Skeleton {
 public:
  struct Node {
    std::string Name;
    int Parent;       // -1: a root
    NodePose Unbind;  // from the space of the body at rest to that of the node
  };

  // Its number. The parent must have been added.
  int Add(std::string name, int parent, const NodePose& rest);
  int Find(std::string_view name) const;  // -1: none; the first of equal names
  const std::vector<Node>& Nodes() const { return nodes_; }
  const std::vector<NodePose>& Rest() const { return rest_; }  // in the space of the parents

 private:
  std::vector<Node> nodes_;
  std::vector<NodePose> rest_;
};

}  // namespace engine
