/*
 * Puts a model's meshes and lights into the scene as objects and remembers each in made_, so that
 * the destructor can take them away. Parts with bones are bent by the given body, or by one made
 * here from the model's own skeleton; the others hang on the node of their name, or on the base
 * object.
 */
#include "world/body/shown_model.h"

#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/point_light.h"
#include "world/body/cloth/tornvale_cloth.h"

namespace world {

engine::Object* FindNodeObject(engine::Body* nodes, std::string_view name) {
  const int node = nodes ? nodes->FindNode(name) : -1;
  return node < 0 ? nullptr : &nodes->ObjectOf(node);
}

void BindSkin(engine::Body& poser, engine::Renderer& skin, const std::vector<std::string>& bones) {
  std::vector<int> nodes;
  // A bone that this body lacks leaves its corners at the root.
  for (const std::string& bone : bones) nodes.push_back(std::max(0, poser.FindNode(bone)));
  poser.Bind(skin, std::move(nodes));
}

// NewObject reads model_ and adds to made_, so both must stay declared before base_.
ShownModel::ShownModel(std::shared_ptr<const Model> model, engine::Object& parent,
                       engine::Body* poser)
    : model_(std::move(model)), base_(NewObject(parent)) {
  if (!poser && model_->Skeleton()) {
    ownNodes_ = base_->Add<engine::Body>(model_->Skeleton());
    poser = ownNodes_.Get();
  }
  for (const Model::Part& part : model_->Parts()) Show(part, poser);
  for (const gamedata::ModelFile::Light& light : model_->File().Lights) {
    // A lamp whose bone isn't found hangs on the base object, with the same local position.
    const int node = poser ? poser->FindNode(light.Bone) : -1;
    engine::Object& lamp = NewObject(node < 0 ? *base_ : poser->ObjectOf(node));
    lamp.SetLocalPosition(light.Position);
    auto& shining = lamp.Add<engine::PointLight>();
    shining.Color = light.Color;
    shining.Range = light.Range;
  }
}

ShownModel::~ShownModel() {
  // After a move the list is empty and nothing is destroyed. A handle may also have outlived its
  // object, hence the question.
  for (const auto& object : made_)
    if (object) object->Destroy();
}

engine::Object& ShownModel::NewObject(engine::Object& parent) {
  engine::Object& object = parent.OwnScene().Create(model_->File().Name, &parent);
  object.SetLayer(parent.Layer());
  made_.push_back(object);
  return object;
}

void ShownModel::Show(const Model::Part& part, engine::Body* poser) {
  // Only a part without bones looks for a node of its own name; a bent one stays on the base.
  const int node = poser && part.Bones.empty() ? poser->FindNode(part.Name) : -1;
  engine::Object& on = node < 0 ? *base_ : NewObject(poser->ObjectOf(node));
  auto& renderer = on.Add<engine::Renderer>(*part.Mesh, part.Material);
  // The pointer to the part shares ownership of the whole model.
  parts_.push_back({{model_, &part}, renderer});
  if (part.Cloth) on.Add<TornvaleCloth>(renderer, part.Cloth, model_->Settings().Cloth);
  if (part.Bones.empty() || !poser) return;
  BindSkin(*poser, renderer, part.Bones);
}

}  // namespace world
