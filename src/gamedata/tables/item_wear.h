#pragma once

#include <cstdint>

namespace gamedata {

struct ObjectRow;

// How far a worn thing is from being useless. Jewellery never wears out.
enum class ItemWear : std::uint8_t { Fine, NearBreaking, Broken };
ItemWear WearOf(int slot, const ObjectRow* item, std::uint32_t durability);

}  // namespace gamedata
