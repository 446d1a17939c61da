#pragma once

#include <cstdint>

#include "gamedata/store/game_data_context.h"

namespace gamedata {

// Hands each new load of the game data to somebody who keeps something made from it, such as
// models. Owned by the app.
template <class Reader>
class GameDataFeed {
 public:
  static constexpr bool RunsInBackground = false;

  GameDataFeed(const GameDataContext& data, Reader& reader) : data_(data), reader_(reader) {}
  void Tick() {
    if (data_.Generation() == generation_) return;
    generation_ = data_.Generation();
    reader_.Use(data_.Snapshot());
  }

 private:
  const GameDataContext& data_;
  Reader& reader_;
  std::uint32_t generation_ = 0;
};

}  // namespace gamedata
