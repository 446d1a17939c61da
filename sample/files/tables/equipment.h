#pragma once

#include <string>

namespace sample {

// What a character wears or holds, as rows for an `ObjectTable`.
std::string EquipmentRows();

}  // namespace sample
