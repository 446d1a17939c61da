#pragma once

#include <string>
#include <string_view>

#include "sample/files/game_files.h"
#include "sample/files/table_writer.h"

namespace sample {

// Creatures, items or buildings, gathered row by row with the texts of their names.
class ObjectTable {
 public:
  // Plain data whose first row names the columns: "Id", "Code", "English", "Korean", "Types" (such
  // as 3.1.6.2), "About" for a description, and columns of `gamedata::ObjectColumn`.
  void Add(std::string_view rows);

  GameFile File(std::string_view name) const;
  GameFile Names(std::string_view name) const;

 private:
  TableWriter objects_;
  std::string names_;
};

}  // namespace sample
