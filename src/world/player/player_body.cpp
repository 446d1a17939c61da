/*
 * Builds the own character: MakeBody chooses and loads a model for a spawn record, Create puts it
 * on a new object together with the controller, and Wear exchanges it later. A body is hung under
 * the object before Figure takes it over. Failure comes back as null with the reason in `error`.
 */
#include <utility>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "world/entities/body_choice.h"
#include "world/entities/worn_look.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

// How the own character comes by its body.
namespace world {

using engine::Vec3;

std::unique_ptr<BodyModel> PlayerController::MakeBody(ModelStore& models, engine::Object& owner,
                                                      const net::SpawnRecord& look,
                                                      std::string& error) {
  const gamedata::ObjectRow* row = FindObject(models, look.RefId);
  if (!row || !models.Data()) {
    error = "No model";
    return nullptr;
  }
  BodyChoice choice(owner.OwnScene().OwnEngine().Dice());
  const auto shape = choice.Of(look, row, *models.Data());
  auto body = BodyModel::LoadBody(models, shape.Model, error, look.UniqueId);
  if (!body) return nullptr;
  body->IsPlayerBody = true;
  body->Root().SetParent(&owner, engine::Object::Keep::LocalValues);
  body->Root().SetLocalScale(shape.Scale);
  return body;
}

PlayerController* PlayerController::Create(engine::Scene& scene, const Surroundings& around,
                                           const net::SpawnRecord& look, Vec3 place,
                                           std::string& error) {
  engine::Object& object = scene.Create("Player");
  auto body = MakeBody(around.Models, object, look, error);
  if (!body) {
    // Without a body the new object has to go too, or an empty "Player" would stay in the scene.
    object.Destroy();
    return nullptr;
  }
  // Set before the controller is added, because its OnCreated begins from the object's position.
  object.SetPosition(place);
  auto& player = object.Add<PlayerController>(around, std::move(body));
  player.Spawn = look;
  return &player;
}

PlayerController::PlayerController(const Surroundings& around, std::unique_ptr<BodyModel> body)
    : Figure(around.Models.Objects().OwnEngine().Time()),
      world_(around.World),
      options_(around.Options) {
  // MakeBody has already given this body its parent, so the base version is enough here.
  Figure::Wear(std::move(body));
}

void PlayerController::Wear(std::unique_ptr<BodyModel> body) {
  body->Root().SetParent(&Owner(), engine::Object::Keep::LocalValues);
  Figure::Wear(std::move(body));
}

}  // namespace world
