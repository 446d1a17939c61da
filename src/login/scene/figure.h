#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "net/records/characters.h"
#include "net/records/spawn_record.h"
#include "world/body/body_model.h"

namespace login {

// What a player's character looks like.
struct FigureLook {
  std::uint32_t ModelId = 0;
  std::uint8_t Size = 0x22;  // volume x 16 + height
  std::vector<net::WornItem> Worn;

  static FigureLook Of(const net::CharacterEntry& character);
};

// As others see it in the world.
net::SpawnRecord SpawnOf(const FigureLook& look);
bool IsWoman(const world::ModelStore& models, std::uint32_t modelId);
// Reads its files beside the frames; true once `MakeFigure` needn't wait for them.
bool PrepareFigure(world::ModelStore& models, const FigureLook& look);
// Dressed, as tall and broad as it is, in its first pose. None when the game has no such body; why
// goes to the log.
std::unique_ptr<world::BodyModel> MakeFigure(world::ModelStore& models, const FigureLook& look);

}  // namespace login
