#pragma once

#include <cstdint>

#include "gamedata/store/game_data_context.h"
#include "world/body/model_store.h"

namespace world {

// Hands each new load of the game data to the models. Owned by the app.
class ModelFeed {
 public:
  ModelFeed(const gamedata::GameDataContext& data, ModelStore& models)
      : data_(data), models_(models) {}
  void Tick() {
    if (data_.Generation() == generation_) return;
    generation_ = data_.Generation();
    models_.Use(data_.Snapshot());
  }

 private:
  const gamedata::GameDataContext& data_;
  ModelStore& models_;
  std::uint32_t generation_ = 0;
};

}  // namespace world
