/*
 * Replaces the renderers of a body's parts by fewer joined ones, made as child objects of the body
 * and bound to its bones. `Show` may be called again and again: with an unchanged list it only
 * sets the parts' own renderers on or off.
 */
#include "world/body/joined_skin.h"

#include "engine/core/scene.h"

namespace world {

bool JoinedSkin::Takes(const ShownModel& model, const ShownModel::Drawn& part) {
  // `Show` carries over just two materials, the part's own and the glow at place 1; a third would
  // be lost.
  return part.Renderer->DrawnAs == engine::Renderer::Kind::Skinned && !model.OwnNodes() &&
         part.Renderer->Materials().size() <= 2 && JoinedParts::Takes(*part.Part);
}

void JoinedSkin::Show(const std::vector<ShownModel::Drawn>& parts, engine::Body& poser,
                      JoinedPartsStore& store) {
  std::vector<JoinedParts::Part> wanted;
  for (const ShownModel::Drawn& part : parts) {
    const auto materials = part.Renderer->Materials();
    wanted.push_back({part.Part, materials.size() > 1 ? materials[1] : nullptr});
  }
  if (!joined_ || joined_->Parts != wanted) {
    Clear();
    joined_ = store.Get(std::move(wanted));
  }
  // Five parts that give five skins gain nothing, so they keep their own renderers. `joined_` is
  // kept even then, which spares the store an equal question next time.
  const bool joins = joined_->Skins.size() < parts.size();
  for (const ShownModel::Drawn& part : parts) part.Renderer->SetEnabled(!joins);
  if (!joins || !renderers_.empty()) return;
  engine::Object& body = poser.Owner();
  for (const JoinedParts::Skin& skin : joined_->Skins) {
    engine::Object& object = body.OwnScene().Create(skin.Mesh->Name(), &body);
    object.SetLayer(body.Layer());
    renderers_.emplace_back(object.Add<engine::Renderer>(*skin.Mesh, skin.Material));
    if (skin.Glow) renderers_.back()->SetMaterial(skin.Glow, 1);
    BindSkin(poser, *renderers_.back(), skin.Bones);
  }
}

void JoinedSkin::Clear() {
  // The body may have taken its child objects with it already, so a handle can be empty here.
  for (const auto& renderer : renderers_)
    if (renderer) renderer->Owner().Destroy();
  renderers_.clear();
  joined_.reset();
}

}  // namespace world
