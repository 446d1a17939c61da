/*
 * Converts between C++ values and JSON by choosing a branch from the value's type at compile time
 * and going down into fields, elements and optional contents. `FromJson` writes over a value that
 * already holds its defaults, so a plain field that does not fit simply leaves them; containers go
 * on to `ReadJsonGroup`. `ToJson` goes the other way and builds new JSON. `ReadRecord`,
 * `RecordText` and `RecordTextOver` add the step from and to text.
 */
#pragma once

#include <concepts>
#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/platform/json.h"
#include "engine/platform/numbers.h"

// Structures as JSON objects. One lists its fields once, in the order in which they are written:
//
//   struct Slot {
//     int Kind = 0;
//     std::string Name;
//     static void Fields(auto& slot, auto&& field) {
//       field("kind", slot.Kind);
//       field("name", slot.Name);
//     }
//   };
//
// A field that is missing or of another kind keeps its default. Numbers outside a field's range are
// clamped.
namespace engine {

// Takes a field of whatever type and does nothing; it serves only to test whether `Fields` can be
// called.
struct AnyJsonField {
  void operator()(const char*, const auto&) const {}
};
template <class Value>
concept JsonRecord = requires(Value& value) { Value::Fields(value, AnyJsonField()); };

// Declared ahead, since `FromJson` and these call each other.
template <class Value>
void ReadJsonGroup(const Json& json, std::vector<Value>& values);
template <class Value>
void ReadJsonGroup(const Json& json, std::map<std::string, Value>& values);
template <class Value>
void ReadJsonGroup(const Json& json, std::optional<Value>& value);

template <class Value>
void FromJson(const Json& json, Value& value) {
  if constexpr (JsonRecord<Value>) {
    if (!json.is_object()) return;
    Value::Fields(value, [&](const char* name, auto& field) {
      if (const auto found = json.find(name); found != json.end()) FromJson(*found, field);
    });
  } else if constexpr (std::is_same_v<Value, bool>) {
    if (json.is_boolean()) value = json.get<bool>();
  } else if constexpr (std::is_enum_v<Value>) {
    // Starts from the present value, so JSON of another kind changes nothing. A number without a
    // named enumerator is kept as it is.
    auto number = static_cast<std::underlying_type_t<Value>>(value);
    FromJson(json, number);
    value = static_cast<Value>(number);
  } else if constexpr (std::integral<Value>) {
    // Parsed whole numbers without a minus arrive here, so one out of range is too great: 300
    // becomes 255 in a `std::uint8_t`.
    if (json.is_number_unsigned()) {
      const auto number = json.get<std::uint64_t>();
      value = std::in_range<Value>(number) ? static_cast<Value>(number)
                                           : std::numeric_limits<Value>::max();
    } else if (json.is_number_integer()) {
      // Parsed negative numbers arrive here: -5 becomes 0 in a `std::uint8_t`.
      const auto number = json.get<std::int64_t>();
      value = std::in_range<Value>(number) ? static_cast<Value>(number)
                                           : std::numeric_limits<Value>::min();
    } else if (json.is_number()) {
      value = ToInteger<Value>(json.get<double>());
    }
  } else if constexpr (std::floating_point<Value>) {
    if (json.is_number()) value = json.get<Value>();
  } else if constexpr (std::is_same_v<Value, std::string>) {
    if (json.is_string()) value = json.get<std::string>();
  } else {
    ReadJsonGroup(json, value);
  }
}

template <class Value>
void ReadJsonGroup(const Json& json, std::vector<Value>& values) {
  if (!json.is_array()) return;
  values.clear();
  for (const Json& each : json) {
    // An element of another kind keeps its place with a default: [1, "x", 3] read as `int` gives
    // 1, 0, 3.
    Value value{};
    FromJson(each, value);
    values.push_back(std::move(value));
  }
}

template <class Value>
void ReadJsonGroup(const Json& json, std::map<std::string, Value>& values) {
  if (!json.is_object()) return;
  values.clear();
  for (const auto& [name, each] : json.items()) FromJson(each, values[name]);
}

template <class Value>
void ReadJsonGroup(const Json& json, std::optional<Value>& value) {
  // Null means none. Something of another kind still makes a value, so "x" for an optional `int`
  // gives 0.
  value.reset();
  if (!json.is_null()) FromJson(json, value.emplace());
}

// The order of the branches matters: a map also has `begin`, so it must be caught before the lists
// or it would become an array.
template <class Value>
Json ToJson(const Value& value) {
  if constexpr (JsonRecord<const Value>) {
    Json json = Json::object();
    Value::Fields(value, [&](const char* name, const auto& field) { json[name] = ToJson(field); });
    return json;
  } else if constexpr (std::is_enum_v<Value>) {
    return static_cast<std::underlying_type_t<Value>>(value);
  } else if constexpr (std::is_same_v<Value, float>) {
    // As a double it would show digits that the float never had.
    return ParseNumber(ShortestText(value)).value_or(0);
  } else if constexpr (requires { typename Value::mapped_type; }) {
    Json json = Json::object();
    for (const auto& [name, each] : value) json[name] = ToJson(each);
    return json;
  } else if constexpr (requires { value.has_value(); }) {
    return value ? ToJson(*value) : Json();
  } else if constexpr (requires { value.push_back(value.front()); } ||
                       (requires { value.begin(); } && !std::is_same_v<Value, std::string>)) {
    Json json = Json::array();
    for (const auto& each : value) json.push_back(ToJson(each));
    return json;
  } else {
    return value;
  }
}

// The defaults of `Record`, overlaid with what the text holds.
template <JsonRecord Record>
Record ReadRecord(std::string_view text) {
  Record record;
  FromJson(ParseJson(text), record);
  return record;
}

template <JsonRecord Record>
std::string RecordText(const Record& record, bool lines = false) {
  return JsonText(ToJson(record), lines);
}

// The same, with whatever else an older text says, which another build may know.
template <JsonRecord Record>
std::string RecordTextOver(std::string_view older, const Record& record) {
  Json json = Json::object();
  try {
    if (Json known = ParseJson(older); known.is_object()) json = std::move(known);
  } catch (const std::exception&) {
  }
  // Merges nested objects too: {"a":1,"b":{"c":2,"d":3}} with {"b":{"c":5}} keeps a and d and sets
  // c to 5. Arrays are replaced as a whole, and a map key gone from the record stays if the older
  // text has it.
  json.update(ToJson(record), true);
  return JsonText(json);
}

}  // namespace engine
