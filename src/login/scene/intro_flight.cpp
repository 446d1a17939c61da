/*
 * Reads the camera keys of the intro from a script and works out the camera's pose at a given
 * time. `ReadIntroScript` decodes the text, keeps the camera lines and sorts them by time;
 * `SampleIntroPath` relies on that order and on there being at least two keys. Places and angles
 * run along Catmull-Rom curves through the keys. A malformed number throws and ends the reading of
 * the whole script.
 */
#include "login/scene/intro_flight.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/maths.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "engine/platform/words.h"

namespace login {
namespace {

using engine::Vec3;

constexpr std::size_t WordsOfLine = 11;
constexpr float Broad = 13.0f / 6;
constexpr float FarthestRegion = 1'000'000;

std::string Decode(engine::ByteView file) {
  const bool marked = file.size() >= 2 && file[0] == std::byte{0xFF} && file[1] == std::byte{0xFE};
  // Without a byte order mark, a first byte that is set and a second that is zero mean UTF-16, as
  // for a Latin letter in little-endian order.
  const bool wide = file.size() >= 2 && file[0] != std::byte{0} && file[1] == std::byte{0};
  return marked || wide ? engine::FromUtf16Le(file) : std::string(engine::AsText(file));
}

// "12.5f" as well as "12.5".
float Number(std::string_view word) {
  // For a word made of nothing but "f", the search finds no place, and adding 1 to `npos` gives 0.
  // The empty rest is then no number and is refused below.
  const std::size_t last = word.find_last_not_of("fF");
  const auto number = engine::ParseNumber(word.substr(0, last + 1));
  const auto value = static_cast<float>(number.value_or(INFINITY));
  if (!std::isfinite(value))
    throw std::runtime_error(fmt::format("Not a number in a camera key: {}", word));
  return value;
}

// No map is as large as what a float can hold, and an integer can't hold that either.
int Region(std::string_view word) {
  // Checked before the cast, because converting a float outside an integer's range is undefined. A
  // fraction is cut off: "25.7" gives 25.
  const float number = Number(word);
  if (std::fabs(number) > FarthestRegion)
    throw std::runtime_error(fmt::format("Not a region in a camera key: {}", word));
  return static_cast<int>(number);
}

float Curve(float a, float b, float c, float d, float part) {
  return engine::CatmullRom(Vec3(a), Vec3(b), Vec3(c), Vec3(d), part).x;
}

}  // namespace

std::vector<IntroCameraKey> ReadIntroScript(engine::ByteView file, std::string_view path) {
  std::vector<IntroCameraKey> keys;
  const std::string text = Decode(file);
  for (const std::string_view line : engine::Split(text, '\n')) {
    const auto words = engine::WordsOf(line);
    if (words.size() < WordsOfLine || words[1] != "S_CameraInsert") continue;
    keys.push_back({.Time = Number(words[2]),
                    .Region = {Region(words[3]), Region(words[4])},
                    .Local = {Number(words[5]), Number(words[6]), Number(words[7])},
                    .Pitch = Number(words[8]),
                    .Yaw = Number(words[9]),
                    .Extra = Number(words[10])});
  }
  if (keys.size() < 2) throw std::runtime_error(fmt::format("No camera keys in {}", path));
  // Stable, so keys with the same time keep the order of the script.
  std::ranges::stable_sort(keys, {}, &IntroCameraKey::Time);
  return keys;
}

IntroFlight::Pose IntroFlight::SampleIntroPath(const world::MapFrame& frame, float time) const {
  // Finds the stretch that holds the time, and stops at the last one. With keys at 0, 2 and 5,
  // time 3 gives `at` 1 and a part of 1/3. At both ends a missing neighbour is replaced by the end
  // key itself.
  std::size_t at = 0;
  while (at + 2 < keys_.size() && time >= keys_[at + 1].Time) ++at;
  const IntroCameraKey& a = keys_[at > 0 ? at - 1 : 0];
  const IntroCameraKey &b = keys_[at], &c = keys_[at + 1];
  const IntroCameraKey& d = keys_[std::min(at + 2, keys_.size() - 1)];
  const float length = c.Time - b.Time;
  // Two keys at the same time have no length to divide by. Times before the first key or after the
  // last are held at the ends.
  const float part = length > 0 ? engine::Clamp01((time - b.Time) / length) : 0;
  const auto place = [&](const IntroCameraKey& key) {
    // The region's origin is added before the curve is drawn, so a flight can cross from one
    // region into another without a jump.
    return frame.OriginOf(key.Region) + key.Local;
  };
  return {engine::CatmullRom(place(a), place(b), place(c), place(d), part),
          Curve(a.Pitch, b.Pitch, c.Pitch, d.Pitch, part), Curve(a.Yaw, b.Yaw, c.Yaw, d.Yaw, part)};
}

float FovForAspect(float aspect, float wide) {
  // Written with `!` so that a NaN is caught along with zero and negative values.
  if (!(aspect > 0) || aspect >= Broad) return wide;
  // Keeps the tangent of the half angle times the aspect constant, so a narrower screen shows as
  // much from side to side as one of 13:6. At half that aspect, 60 degrees become about 98.
  const float half = std::tan(glm::radians(wide) / 2) * Broad / aspect;
  return glm::degrees(2 * std::atan(half));
}

}  // namespace login
