#include <cmath>
#include <stdexcept>

#include "engine/platform/json.h"
#include "hud/layout/hud_layout.h"

namespace hud {

using engine::Json;

namespace {

constexpr int Version = 1;

float NumberIn(const Json& record, const char* key, float otherwise, float least, float greatest) {
  const auto found = record.find(key);
  if (found == record.end()) return otherwise;
  const float number = found->is_number() ? found->get<float>() : NAN;
  if (!(number >= least && number <= greatest))
    throw std::runtime_error(std::string("The layout has a wrong \"") + key + "\"");
  return number;
}
bool FlagIn(const Json& record, const char* key) {
  return NumberIn(record, key, 0, 0, 1) != 0;
}
std::string TextIn(const Json& record, const char* key) {
  const auto found = record.find(key);
  return found != record.end() && found->is_string() ? found->get<std::string>() : "";
}

// At most four decimals, and whole numbers without any.
Json Rounded(float number) {
  const double rounded = std::round(static_cast<double>(number) * 10000) / 10000;
  if (rounded == std::floor(rounded)) return static_cast<std::int64_t>(rounded);
  return rounded;
}

HudLayout::Change ReadChange(const Json& entry) {
  if (!entry.is_object()) throw std::runtime_error("The layout has an element without values");
  return {.Offset = {NumberIn(entry, "x", 0, -4, 4), NumberIn(entry, "y", 0, -4, 4)},
          .Scale = NumberIn(entry, "s", 1, 0.1f, 10),
          .Opacity = NumberIn(entry, "o", 1, 0, 1),
          .Turn = NumberIn(entry, "r", 0, -360, 360),
          .Hidden = FlagIn(entry, "h"),
          .Locked = FlagIn(entry, "l"),
          .Marked = FlagIn(entry, "a")};
}

Json ChangeJson(const HudLayout::Change& change) {
  Json entry{{"x", Rounded(change.Offset.x)},
             {"y", Rounded(change.Offset.y)},
             {"s", Rounded(change.Scale)},
             {"o", Rounded(change.Opacity)},
             {"l", change.Locked ? 1 : 0}};
  if (change.Turn != 0) entry["r"] = Rounded(change.Turn);
  if (change.Marked) entry["a"] = 1;
  if (change.Hidden) entry["h"] = 1;
  return entry;
}

}  // namespace

void HudLayout::ReadProfile(std::string_view text) {
  const Json profile = engine::ParseJson(text);
  const auto elements = profile.is_object() ? profile.find("el") : profile.end();
  if (elements == profile.end() || !elements->is_object())
    throw std::runtime_error("The layout has no elements");
  std::map<std::string, Change, std::less<>> changes;
  for (const auto& [element, entry] : elements->items()) changes[element] = ReadChange(entry);
  changes_ = std::move(changes);
  ProfileName = TextIn(profile, "name");
  FloatingStick = TextIn(profile, "joy") == "float";
  GridOfSlots = TextIn(profile, "preset") == "grid";
  SquareSlots = TextIn(profile, "slot") == "square";
}

std::string HudLayout::ProfileText() const {
  Json profile{{"v", Version}, {"name", ProfileName}, {"joy", FloatingStick ? "float" : "fixed"}};
  if (GridOfSlots) profile["preset"] = "grid";
  if (SquareSlots) profile["slot"] = "square";
  profile["el"] = Json::object();
  for (const auto& [element, change] : changes_) profile["el"][element] = ChangeJson(change);
  return engine::JsonText(profile);
}

}  // namespace hud
