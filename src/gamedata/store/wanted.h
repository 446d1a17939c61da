#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace gamedata {

class GameDataContext;

// What a script or a player names: by its number, by its whole code, or by a part of its name as
// the game shows it. Case doesn't matter, and an empty text names nothing.
class Wanted {
 public:
  Wanted(const GameDataContext& data, std::string_view text);

  const std::optional<std::uint32_t> Number;  // then no name counts

  template <class Row>  // an object, a skill, a quest
  bool Is(const Row& row) const {
    return Number ? row.Id == *Number : HasCode(row.CodeName) || IsCalled(NameBehind(row.NameKey));
  }
  bool IsCalled(std::string_view name) const;

 private:
  bool HasCode(std::string_view code) const;
  std::string_view NameBehind(std::string_view key) const;

  const GameDataContext& data_;
  std::string_view text_;  // whoever asks keeps it
};

}  // namespace gamedata
