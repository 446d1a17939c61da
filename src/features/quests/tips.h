#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "gamedata/tables/row_table.h"

namespace engine {
class Random;
}
namespace gamedata {
class GameDataContext;
}
namespace options {
class OptionsStore;
}

namespace features {

class GameMessages;
class OwnCharacterSource;

// A word of advice in the system log once a minute, for those who want it. Owned by the app; main
// thread only.
class Tips {
 public:
  static constexpr bool RunsInBackground = false;

  Tips(const gamedata::GameDataContext& data, options::OptionsStore& options,
       OwnCharacterSource& own, GameMessages& messages, engine::Random& dice)
      : data_(data), options_(options), own_(own), messages_(messages), dice_(dice) {}

  void Tick(double now);
  void OnOtherCharacter() { since_ = 0; }

  double Interval = 60;  // seconds

 private:
  struct Tip {
    std::string_view TextKey;
    int LevelFrom = 0, LevelTo = 0, InParty = -1;  // -1: any
    int Key() const { return LevelFrom; }
    static Tip Read(const gamedata::TextTableReader& table, gamedata::TextArena& texts);
  };
  void Load();
  void Show();

  const gamedata::GameDataContext& data_;
  options::OptionsStore& options_;
  OwnCharacterSource& own_;
  GameMessages& messages_;
  engine::Random& dice_;
  gamedata::RowTable<Tip> tips_;
  std::uint32_t generation_ = 0;  // of the data that they were read from
  double since_ = 0;              // the last one came, or the wait for the first began
};

}  // namespace features
