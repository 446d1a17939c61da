/*
 * Works out the colours of sky, fog and light for a time of day and writes them to the values that
 * shaders share. HourOf blends the two neighbouring hours of an environment; Daylight does so for
 * the present environment and, during a change, for the one before, then lays the weather over the
 * result. Follow starts such a change, Advance moves it on, and Now only reads, so its answer can
 * go straight to WriteLight.
 */
#include "render/scene/daylight.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/global_values.h"
#include "engine/platform/maths.h"
#include "world/terrain/world_settings.h"

namespace render {
namespace {

using engine::Vec3;
using engine::Vec4;

constexpr float Passing = 3;  // seconds from one environment to the next

Vec4 Grey(float value) {
  return {value, value, value, 1};
}

// Day is the strength on a clear noon. Ambient marks the values that WriteLight also scales by the
// hour's ambient share, and that WriteRoomLight sets to the room's light unscaled.
struct Value {
  const char* Name;
  float Day;
  bool Ambient;
};
constexpr Value Values[] = {
    {"_ExObjAmbient", 0.25f, true},  {"_ExObjAmbientFull", 0.4f, true},
    {"_ExTerAmbient", 0.45f, true},  {"_ExObjDiffuse", 0.5f, false},
    {"_ExCharDiffuse", 0.8f, false}, {"_ExTerDiffuse", 1, false},
};

}  // namespace

const gamedata::DayEnvironment& UsualDay() {
  static const gamedata::DayEnvironment day = [] {
    const DayHour night{
        0, {.04f, .06f, .16f}, {.10f, .15f, .27f}, {.44f, .57f, .98f}, .85f, 900, 3000, .3f};
    const DayHour morning{0,  {.25f, .35f, .55f}, {.85f, .6f, .45f}, {1, .8f, .65f}, .8f, 900, 3500,
                          .4f};
    const DayHour noon{0, {.25f, .48f, .8f}, {.7f, .75f, .8f}, {1, 1, 1}, 1, 1500, 5500, .4f};
    const DayHour evening{0,  {.22f, .25f, .45f}, {.8f, .45f, .3f}, {1, .7f, .55f}, .8f, 900, 3500,
                          .4f};
    gamedata::DayEnvironment made{"day", {night, morning, noon, noon, evening, night}};
    // Ascending, as the search in HourOf needs. Noon stands twice, so the light holds from 8 to
    // 17; night stands at both ends, so it holds from 20.5 to 5.
    constexpr float times[] = {5, 6.5f, 8, 17, 19, 20.5f};
    for (std::size_t i = 0; i < made.Hours.size(); ++i) made.Hours[i].At = times[i];
    return made;
  }();
  return day;
}

DayHour Blended(const DayHour& from, const DayHour& to, float part) {
  const auto mix = [&](const auto& a, const auto& b) { return a + (b - a) * part; };
  return {mix(from.At, to.At),           mix(from.SkyTop, to.SkyTop),
          mix(from.Horizon, to.Horizon), mix(from.Tint, to.Tint),
          mix(from.Ambient, to.Ambient), mix(from.FogStart, to.FogStart),
          mix(from.FogEnd, to.FogEnd),   mix(from.Clouds, to.Clouds)};
}

DayHour HourOf(const gamedata::DayEnvironment& day, float time) {
  const auto& hours = day.Hours;
  const float hour = (time - std::floor(time)) * 24;
  const auto next = std::ranges::upper_bound(hours, hour, {}, &DayHour::At);
  // Before the first hour or after the last, the neighbours are the last and the first. The list
  // must not be empty.
  const DayHour& to = next == hours.end() ? hours.front() : *next;
  const DayHour& from = next == hours.begin() ? hours.back() : *std::prev(next);
  // Hours from one time forward to the other. At 23 between 20.5 and 5, 2.5 of 8.5 hours have
  // passed, a part of about 0.29.
  const auto after = [](float from, float to) { return to >= from ? to - from : to - from + 24; };
  const float whole = after(from.At, to.At);
  DayHour now = Blended(from, to, whole > 0 ? after(from.At, hour) / whole : 0);
  // Across midnight the blended At would be a time in between by number only, so the real hour
  // replaces it.
  now.At = hour;
  return now;
}

float LampShine(float time) {
  constexpr float Evening = 18, Lighting = 2;  // hours
  // Counting from noon covers morning and evening alike: 19 and 5 are both 7 hours away and give
  // 0.5.
  const float fromNoon = std::abs((time - std::floor(time)) * 24 - 12);
  return std::clamp((fromNoon - (Evening - 12)) / Lighting, 0.0f, 1.0f);
}

void Daylight::Follow(const gamedata::DayEnvironment& day, bool atOnce) {
  // Environments are told apart by name alone, so calling this again with the same one doesn't
  // restart the change.
  if (day.Name == day_.Name && !atOnce) return;
  before_ = std::exchange(day_, day);
  passed_ = atOnce ? 1 : 0;
}

void Daylight::Advance(float seconds) {
  passed_ = std::min(1.0f, passed_ + seconds / Passing);
}

DayHour Daylight::Now(float time) const {
  DayHour now = HourOf(day_, time);
  // before_ is read only during a change, when Follow has filled it.
  if (passed_ < 1) now = Blended(HourOf(before_, time), now, passed_);
  now.Tint *= 1 - 0.35f * weather_;
  // In full weather a fog from 1500 to 5500 moves in to 600 and 3300.
  now.FogStart *= 1 - 0.6f * weather_;
  now.FogEnd *= 1 - 0.4f * weather_;
  const float grey = glm::dot(now.SkyTop, Vec3(0.3f, 0.6f, 0.1f));
  now.SkyTop = glm::mix(now.SkyTop, Vec3(grey * 0.85f), weather_);
  const float pale = glm::dot(now.Horizon, Vec3(0.3f, 0.6f, 0.1f));
  now.Horizon = glm::mix(now.Horizon, Vec3(pale), weather_ * 0.6f) * (1 - 0.3f * weather_);
  now.Clouds += (1 - now.Clouds) * weather_;
  return now;
}

// Also sets the light's direction, gain, power and shadow amount, which WriteLight and
// WriteRoomLight leave alone.
void ApplySceneLightGlobals(const world::WorldSettings& settings) {
  const Vec4 toSun(0.3995f, 0.7990f, -0.4494f, 0), fog(0.7f, 0.75f, 0.8f, 1);
  for (const Value& value : Values) engine::globals.Set(value.Name, Grey(value.Day));
  engine::globals.Set("_ExObjLightDir", toSun);
  engine::globals.Set("_ExLightDir", toSun);
  engine::globals.Set("_ExEnvTint", Grey(1));
  engine::globals.Set("_ExObjFog", fog);
  engine::globals.Set("_ExWaterFog", fog);
  engine::globals.Set("_ExLightGain", settings.LightGain);
  engine::globals.Set("_ExLightPower", settings.LightPower);
  engine::globals.Set("_ExShadowAmount", settings.ShadowAmount);
}

void WriteLight(const DayHour& now) {
  for (const Value& value : Values)
    engine::globals.Set(value.Name,
                        Vec4(now.Tint * value.Day * (value.Ambient ? now.Ambient : 1), 1));
  engine::globals.Set("_ExEnvTint", Vec4(now.Tint, 1));
  engine::globals.Set("_ExGrade", 1.0f);
  engine::globals.Set("_ExObjFog", Vec4(now.Horizon, 1));
  engine::globals.Set("_ExWaterFog", Vec4(now.Horizon, 1));
}

void WriteRoomLight(engine::Color ambient, engine::Color fog) {
  const Vec3 light(ambient.r, ambient.g, ambient.b);
  for (const Value& value : Values)
    engine::globals.Set(value.Name, Vec4(value.Ambient ? light : light * value.Day, 1));
  engine::globals.Set("_ExEnvTint", Vec4(light, 1));
  engine::globals.Set("_ExObjFog", fog);
  engine::globals.Set("_ExWaterFog", fog);
  engine::globals.Set("_ExGrade", 1.0f);
}

}  // namespace render
