/*
 * Wraps the library's parser and writer: parsing turns its errors into `std::runtime_error` with a
 * shorter message, writing gives one line or an indent of 2.
 */
#include "engine/platform/json.h"

#include <stdexcept>

namespace engine {

Json ParseJson(std::string_view text) {
  constexpr int deepest = 200;
  const auto limit = [](int depth, Json::parse_event_t, const Json&) {
    if (depth > deepest) throw std::runtime_error("no valid JSON: nested too deeply");
    return true;
  };
  try {
    return Json::parse(text, limit);
  } catch (const Json::exception& error) {
    // The library puts its own name and number in brackets first.
    const std::string_view what = error.what();
    // Skips the bracket and the blank behind it: "[x] parse error" leaves "parse error".
    throw std::runtime_error("no valid JSON: " + std::string(what.substr(what.find(']') + 2)));
  }
}

std::string JsonText(const Json& value, bool lines) {
  return value.dump(lines ? 2 : -1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace engine
