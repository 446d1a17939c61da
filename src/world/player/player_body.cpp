#include <utility>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/log.h"
#include "gamedata/formats/model_file.h"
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
  Dress(*body, look);
  return body;
}

PlayerController* PlayerController::Create(engine::Scene& scene, const Surroundings& around,
                                           const net::SpawnRecord& look, Vec3 place,
                                           std::string& error) {
  engine::Object& object = scene.Create("Player");
  auto body = MakeBody(around.Models, object, look, error);
  if (!body) {
    object.Destroy();
    return nullptr;
  }
  object.SetPosition(place);
  return &object.Add<PlayerController>(around, std::move(body));
}

PlayerController::PlayerController(const Surroundings& around, std::unique_ptr<BodyModel> body)
    : world_(around.World), models_(around.Models), options_(around.Options), stance_(*body) {
  Wear(std::move(body));
}

void PlayerController::Wear(std::unique_ptr<BodyModel> body) {
  stance_.Use(*body);
  body->OnClipEvent = [this](const gamedata::ModelFile::Event& event) {
    using enum gamedata::ModelFile::Event::Kind;
    if (event.What == Sound || event.What == LeftStep || event.What == RightStep)
      ClipSound(event.Value);
  };
  body_ = std::move(body);
}

bool PlayerController::BuildOwnBody(const net::SpawnRecord& look) {
  std::string error;
  auto body = MakeBody(models_, Owner(), look, error);
  if (!body) {
    engine::LogError("[Tornvale] The own body stays as it is: " + error);
    return false;
  }
  Wear(std::move(body));
  return true;
}

}  // namespace world
