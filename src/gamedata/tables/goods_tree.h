#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

// How goods are sorted where many are for sale: classes with types in them. File
// "fmncategorytreedata.txt"; which type a thing belongs to stands in the `MarketGroupRow`s.
class GoodsTree {
 public:
  struct Type {
    std::string_view Code, NameKey;
    std::uint32_t Id = 0;
  };
  struct Class : Type {
    std::vector<Type> Types;
  };

  GoodsTree() = default;
  explicit GoodsTree(TextTableReader& table);

  std::span<const Class> Classes() const { return classes_; }  // in the order of the game
  // Whether a type is the group, or one of it; 0 is all there is.
  bool Holds(std::uint32_t group, std::uint32_t type) const;

 private:
  TextArena texts_;
  std::vector<Class> classes_;
};

}  // namespace gamedata
