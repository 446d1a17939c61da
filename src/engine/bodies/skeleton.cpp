/*
 * Builds the node list, where a number is an index and parents come first, so one pass forward can
 * pose it.
 */
#include "engine/bodies/skeleton.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

int Skeleton::Add(std::string name, int parent, const NodePose& rest) {
  const int number = static_cast<int>(nodes_.size());
  if (parent >= number) throw std::invalid_argument("A node comes before its parent: " + name);
  NodePose unbind = rest.Inverse();
  // Undoes the parents' places first, then its own: the inverse of the whole chain.
  if (parent >= 0) unbind = unbind * nodes_[static_cast<std::size_t>(parent)].Unbind;
  nodes_.push_back({std::move(name), parent, unbind});
  rest_.push_back(rest);
  return number;
}

int Skeleton::Find(std::string_view name) const {
  const auto found = std::ranges::find(nodes_, name, &Node::Name);
  return found == nodes_.end() ? -1 : static_cast<int>(found - nodes_.begin());
}

}  // namespace engine
