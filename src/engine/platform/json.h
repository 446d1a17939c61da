#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

namespace engine {

// A JSON value that keeps the order of its members. Heavy: include it in sources, not in headers.
using Json = nlohmann::ordered_json;

// Throws `std::runtime_error` with a plain message, also for numbers that are too great and for
// nesting deeper than 200 levels.
Json ParseJson(std::string_view text);
std::string JsonText(const Json& value, bool lines = false);  // UTF-8; broken letters are mended

}  // namespace engine
