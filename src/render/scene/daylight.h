#pragma once

#include "engine/core/geometry.h"
#include "gamedata/formats/map_lists.h"

namespace world {
struct WorldSettings;
}

namespace render {

using DayHour = gamedata::DayEnvironment::Hour;

// What holds for regions without an environment of their own.
const gamedata::DayEnvironment& UsualDay();
// Between the hours of `day`, across midnight too. `time` is a fraction of the day.
DayHour HourOf(const gamedata::DayEnvironment& day, float time);
DayHour Blended(const DayHour& from, const DayHour& to, float part);
// Lamps burn from dusk to dawn: 0 out, 1 fully.
float LampShine(float time);

// The light that shines in the world at one moment, passing gently from one environment to the
// next.
class Daylight {
 public:
  void Follow(const gamedata::DayEnvironment& day, bool atOnce);
  void Advance(float seconds);
  void SetWeather(float amount) { weather_ = amount; }  // of rain or snow, 0 to 1
  float Weather() const { return weather_; }
  DayHour Now(float time) const;
  const std::string& Name() const { return day_.Name; }

 private:
  gamedata::DayEnvironment day_ = UsualDay(), before_;
  float passed_ = 1;  // of the way from the one before
  float weather_ = 0;
};

// The values that all shaders share, as on a clear day at noon.
void ApplySceneLightGlobals(const world::WorldSettings& settings);
// The same as the hour has them; all but the light's direction, which the baked shade fixes.
void WriteLight(const DayHour& now);
// The same below ground, where no sun shines.
void WriteRoomLight(engine::Color ambient, engine::Color fog);

}  // namespace render
