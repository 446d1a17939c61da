/*
 * Turns HUD layouts into JSON text and back, one at a time or as a player's whole document.
 * Reading goes from the parsed text through `ReadProfile` to `ReadChange`, where `NumberIn` checks
 * each value of an element; `ProfileJson` and `ChangeJson` write the same keys. What is absent
 * from an element takes the value of an untouched one, but a value of the wrong kind or out of
 * range throws, so a caller gets a complete layout or none.
 */
#include "hud/layout/layout_profile.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/platform/json.h"

namespace hud {

using engine::Json;

namespace {

constexpr int Version = 1;
constexpr std::size_t MostProfiles = 32;

// A value that is no number becomes NAN, which fails both comparisons. The test is therefore put
// as "not inside": asked as "below or above", it would let NAN through.
float NumberIn(const Json& record, const char* key, float otherwise, float least, float greatest) {
  const auto found = record.find(key);
  if (found == record.end()) return otherwise;
  const float number = found->is_number() ? found->get<float>() : NAN;
  if (!(number >= least && number <= greatest))
    throw std::runtime_error(std::string("The layout has a wrong \"") + key + "\"");
  return number;
}
// Takes numbers only: a JSON `true` throws here, which is why `ChangeJson` writes its flags as 1
// and 0.
bool FlagIn(const Json& record, const char* key) {
  return NumberIn(record, key, 0, 0, 1) != 0;
}
std::string TextIn(const Json& record, const char* key) {
  const auto found = record.find(key);
  return found != record.end() && found->is_string() ? found->get<std::string>() : "";
}

// At most four decimals, and whole numbers without any.
Json Rounded(float number) {
  // Widened before rounding, so that the float nearest to 0.1 is stored as a plain 0.1 and not
  // with its long tail; 0.123456 becomes 0.1235.
  const double rounded = std::round(static_cast<double>(number) * 10000) / 10000;
  if (rounded == std::floor(rounded)) return static_cast<std::int64_t>(rounded);
  return rounded;
}

// The limits keep a shared text from moving an element more than four reference heights or
// shrinking it to nothing. The number is compared as a float, hence `0.1f`: a stored 0.1 just
// passes.
ElementChange ReadChange(const Json& entry) {
  if (!entry.is_object()) throw std::runtime_error("The layout has an element without values");
  return {.Offset = {NumberIn(entry, "x", 0, -4, 4), NumberIn(entry, "y", 0, -4, 4)},
          .Scale = NumberIn(entry, "s", 1, 0.1f, 10),
          .Opacity = NumberIn(entry, "o", 1, 0, 1),
          .Turn = NumberIn(entry, "r", 0, -360, 360),
          .Hidden = FlagIn(entry, "h"),
          .Locked = FlagIn(entry, "l"),
          .Marked = FlagIn(entry, "a")};
}

// Turn, mark and hiding are left out while they have their defaults, which `ReadChange` puts back.
// A new default there would change the meaning of texts already stored.
Json ChangeJson(const ElementChange& change) {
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

LayoutProfile ReadProfile(const Json& json) {
  const auto elements = json.is_object() ? json.find("el") : json.end();
  if (elements == json.end() || !elements->is_object())
    throw std::runtime_error("The layout has no elements");
  // Each of the three switches is on for its one word and off for any other, the stick too,
  // although a new profile starts with it floating.
  LayoutProfile profile{.Name = TextIn(json, "name"),
                        .FloatingStick = TextIn(json, "joy") == "float",
                        .GridOfSlots = TextIn(json, "preset") == "grid",
                        .SquareSlots = TextIn(json, "slot") == "square"};
  for (const auto& [element, entry] : elements->items())
    profile.Elements[element] = ReadChange(entry);
  return profile;
}

Json ProfileJson(const LayoutProfile& profile) {
  Json json{
      {"v", Version}, {"name", profile.Name}, {"joy", profile.FloatingStick ? "float" : "fixed"}};
  if (profile.GridOfSlots) json["preset"] = "grid";
  if (profile.SquareSlots) json["slot"] = "square";
  // Written even when nothing was changed, since `ReadProfile` refuses a layout without "el".
  json["el"] = Json::object();
  for (const auto& [element, change] : profile.Elements) json["el"][element] = ChangeJson(change);
  return json;
}

}  // namespace

LayoutProfile LayoutProfile::FromText(std::string_view text) {
  return ReadProfile(engine::ParseJson(text));
}
std::string LayoutProfile::Text() const {
  return engine::JsonText(ProfileJson(*this));
}

// The two words of a pair share one flag, so either undoes the other. An unknown word leaves the
// profile as it was.
bool LayoutProfile::TakeStyle(std::string_view word) {
  if (word == "fresh")
    *this = {};
  else if (word == "round" || word == "square")
    SquareSlots = word == "square";
  else if (word == "arc" || word == "grid")
    GridOfSlots = word == "grid";
  else if (word == "float" || word == "fixed")
    FloatingStick = word == "float";
  else
    return false;
  return true;
}

// One bad profile refuses the whole document. A time or an active index of the wrong kind is
// passed over instead and keeps its default.
LayoutDocument LayoutDocument::FromText(std::string_view text) {
  const Json json = engine::ParseJson(text);
  const auto profiles = json.is_object() ? json.find("profiles") : json.end();
  if (profiles == json.end() || !profiles->is_array() || profiles->size() > MostProfiles)
    throw std::runtime_error("The layouts have no profiles");
  LayoutDocument document;
  for (const Json& profile : *profiles) document.Profiles.push_back(ReadProfile(profile));
  const auto time = json.find("t"), sync = json.find("sync"), active = json.find("active");
  if (time != json.end() && time->is_number_integer()) document.SavedAt = time->get<std::int64_t>();
  if (sync != json.end()) document.KeptOnAccount = *sync == true || *sync == 1;
  if (active != json.end() && active->is_number_unsigned())
    document.Active = active->get<std::size_t>();
  // The least bound of 1 lets a document without profiles keep `Active` at 0; with three profiles,
  // 2 passes and 3 throws.
  if (document.Active >= std::max<std::size_t>(document.Profiles.size(), 1))
    throw std::runtime_error("The layouts have a wrong \"active\"");
  return document;
}

std::string LayoutDocument::Text() const {
  Json json{{"v", Version}, {"t", SavedAt}, {"active", Active}, {"sync", KeptOnAccount}};
  json["profiles"] = Json::array();
  for (const LayoutProfile& profile : Profiles) json["profiles"].push_back(ProfileJson(profile));
  return engine::JsonText(json);
}

}  // namespace hud
