#pragma once

#include <array>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/platform/bytes.h"

namespace render {

// One sound of an area: a bed that plays on and on, or, with seconds, one that comes back.
struct AmbientEntry {
  std::string File;  // below "env/"
  int Least = 0, Most = 0;
};

// What each named area sounds like by day and by night.
class AmbientTable {
 public:
  static AmbientTable ParseAmbientSets(engine::ByteView file);  // "effectenvsnd.txt"

  // Null for an area that has none.
  const std::vector<AmbientEntry>* AmbientEntries(std::string_view area, bool night) const;
  static bool IsNight(float dayFraction);

 private:
  using Lists = std::array<std::vector<AmbientEntry>, 2>;
  std::unordered_map<std::string, Lists> areas_;  // in small letters
};

}  // namespace render
