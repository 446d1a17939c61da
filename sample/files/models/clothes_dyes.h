#pragma once

#include <string_view>

#include "sample/files/models/people_paint.h"

namespace sample {

enum class Cut { Clothes, Light, Heavy };
enum class WornSlot { Head, Chest, Shoulders, Hands, Legs, Feet };

// What a piece is cut from, so that its picture shows what is worn. There are three degrees, from
// 0.
Cloth ClothOf(Cut cut, WornSlot slot, int degree, bool woman);
std::string_view NameOf(Cloth cloth);

}  // namespace sample
