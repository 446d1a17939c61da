/*
 * Turns the look of a character into a dressed body model. `SpawnOf` puts the look into the record
 * used for characters in the world, and both `PrepareFigure` and `MakeFigure` go through it, so
 * the check for readiness and the dressing work from the same items.
 */
#include "login/scene/figure.h"

#include "engine/log/app_log.h"
#include "gamedata/tables/object_row.h"
#include "world/body/figure_size.h"
#include "world/entities/worn_look.h"

namespace login {

net::SpawnRecord SpawnOf(const FigureLook& look) {
  net::SpawnRecord spawn;
  spawn.Kind = net::EntityKind::Character;
  spawn.RefId = look.ModelId;
  spawn.WornItems = look.Worn;
  return spawn;
}

namespace {

std::string BodyPath(const world::ModelStore& models, std::uint32_t modelId) {
  const gamedata::ObjectRow* row = world::FindObject(models, modelId);
  return row ? world::ModelPathOf(*row) : std::string();
}

}  // namespace

// Avatar pieces are added behind the ordinary equipment, so the combined list keeps the order
// within both.
FigureLook FigureLook::Of(const net::CharacterEntry& character) {
  FigureLook look{character.ModelId, character.Scale, character.Worn};
  look.Worn.insert(look.Worn.end(), character.Avatar.begin(), character.Avatar.end());
  return look;
}

// Goes by the code's text; an id that isn't in the tables counts as not a woman.
bool IsWoman(const world::ModelStore& models, std::uint32_t modelId) {
  const gamedata::ObjectRow* row = world::FindObject(models, modelId);
  return row && row->CodeName.find("WOMAN") != row->CodeName.npos;
}

bool PrepareFigure(world::ModelStore& models, const FigureLook& look) {
  return world::IsFigureReady(SpawnOf(look), models);
}

std::unique_ptr<world::BodyModel> MakeFigure(world::ModelStore& models, const FigureLook& look) {
  const std::string path = BodyPath(models, look.ModelId);
  if (path.empty()) return nullptr;
  std::string error;
  auto body = world::BodyModel::LoadBody(models, path, error);
  // A body that can't be loaded leaves its path and the reason in the log, and the caller gets
  // null.
  if (!body) {
    engine::AppendLogLine(path + ": " + error);
    return nullptr;
  }
  for (const world::WornItem& item : world::WornItemsOf(SpawnOf(look), models))
    body->WearItem(*item.Item, item.Slot, item.Plus);
  // The size byte becomes the scale of the root. `CreationPreview` reads the height of that scale
  // to find the head.
  body->Root().SetLocalScale(world::FigureSize(look.Size));
  return body;
}

}  // namespace login
