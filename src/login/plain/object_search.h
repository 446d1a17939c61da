#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata

namespace login {

// Finds objects of the game by id, or by a part of their code or name in any case. Keeps all codes
// and names in one long text, so that each typed letter costs one pass over it.
class ObjectSearch {
 public:
  static constexpr std::size_t MostResults = 40;

  explicit ObjectSearch(const gamedata::GameDataContext& data) : data_(data) {}

  void Prepare();  // once the player may begin to type
  // In the order of the game's tables; valid until new game data come.
  std::vector<const gamedata::ObjectRow*> Find(std::string_view text);

 private:
  const gamedata::GameDataContext& data_;
  std::uint32_t generation_ = 0;
  std::string texts_;                    // in lower case, a line for each code and name
  std::vector<std::size_t> beginnings_;  // of each object's lines
};

}  // namespace login
