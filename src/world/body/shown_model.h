#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/bodies/body.h"
#include "engine/core/object.h"
#include "world/body/model.h"

namespace world {

// An object that goes with the node; null without nodes, or without this one.
engine::Object* FindNodeObject(engine::Body* nodes, std::string_view name);
// The body's nodes of these names bend the skin.
void BindSkin(engine::Body& poser, engine::Renderer& skin, const std::vector<std::string>& bones);

// A model in the scene: its meshes on an object, or bent by the bones of a body. What it has put
// there goes when it ends.
class ShownModel {
 public:
  struct Drawn {
    std::shared_ptr<const Model::Part> Part;  // keeps its model
    engine::Handle<engine::Renderer> Renderer;
  };

  // On an object of its own below `parent`; `poser`, if any, has the bones that its meshes name.
  ShownModel(std::shared_ptr<const Model> model, engine::Object& parent, engine::Body* poser);
  ShownModel(ShownModel&&) = default;
  ShownModel& operator=(ShownModel&&) = delete;
  ~ShownModel();

  const Model& Shape() const { return *model_; }
  engine::Object& Base() const { return *base_; }
  // For weapons and the like, whose own nodes things hang on; none for most.
  engine::Body* OwnNodes() const { return ownNodes_.Get(); }
  engine::Object* FindOwnNode(std::string_view name) const {
    return FindNodeObject(ownNodes_.Get(), name);
  }
  const std::vector<Drawn>& Parts() const { return parts_; }

 private:
  void Show(const Model::Part& part, engine::Body* poser);
  engine::Object& NewObject(engine::Object& parent);

  std::shared_ptr<const Model> model_;
  std::vector<engine::Handle<engine::Object>> made_;
  engine::Handle<engine::Object> base_;
  engine::Handle<engine::Body> ownNodes_;
  std::vector<Drawn> parts_;
};

}  // namespace world
