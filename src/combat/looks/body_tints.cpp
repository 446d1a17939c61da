/*
 * Supplies the colours that bodies pulse in, either from a fixed table by state bit or parsed from
 * the text of an effect row. Both ways give a PulsingTint, whose At mixes its two colours for a
 * given time.
 */
#include "combat/looks/body_tints.h"

#include <array>
#include <cmath>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace combat {

using engine::Color;

namespace {

struct StateTint {
  int Bit;
  PulsingTint Tint;
};
// Bits 2, 13 and 14 share one pair of colours. None sets HalfSeconds, so each takes one second
// from the first colour to the second.
constexpr StateTint StateTints[] = {{1, {Color::Rgb(0x788CFF), Color::Rgb(0x5062FF)}},
                                    {2, {Color::Rgb(0xFFFF40), Color::Rgb(0xA0FF00)}},
                                    {3, {Color::Rgb(0xFF5050), Color::Rgb(0xFF9020)}},
                                    {4, {Color::Rgb(0x1C3210), Color::Rgb(0x405B2D)}},
                                    {5, {Color::Rgb(0x6850FF), Color::Rgb(0x50309A)}},
                                    {13, {Color::Rgb(0xFFFF40), Color::Rgb(0xA0FF00)}},
                                    {14, {Color::Rgb(0xFFFF40), Color::Rgb(0xA0FF00)}}};

}  // namespace

Color PulsingTint::At(double seconds) const {
  // Time runs from 0 to 2 and starts again; the second half is mirrored, so the colour goes back
  // without a jump. With HalfSeconds 0.5, 0.75 seconds give 1.5, mirrored to 0.5: halfway.
  // Negative time counts as 0 and gives From.
  const double part = std::fmod(std::max(0.0, seconds) / HalfSeconds, 2.0);
  const auto there = static_cast<float>(part > 1 ? 2 - part : part);
  const auto mix = [there](float from, float to) { return from + (to - from) * there; };
  return {mix(From.r, To.r), mix(From.g, To.g), mix(From.b, To.b), 1};
}

const PulsingTint* TintOfState(int bit) {
  // Goes by reference because the address is handed out: it must lead into the table, which lives
  // as long as the program.
  for (const StateTint& one : StateTints)
    if (one.Bit == bit) return &one.Tint;
  return nullptr;
}

std::optional<PulsingTint> TintOfControl(std::string_view control) {
  constexpr std::string_view Begins = "SCT_MAT,";
  constexpr std::size_t Numbers = 7;
  if (!control.starts_with(Begins)) return std::nullopt;
  std::array<float, Numbers> values{};
  std::size_t count = 0;
  for (const std::string_view text : engine::Split(control.substr(Begins.size()), ',')) {
    const auto number = engine::ParseNumber(text);
    // Reading stops at the first text that is no number, and whatever follows the seventh is
    // ignored. Fewer than seven give no tint at all.
    if (!number || count == Numbers) break;
    values[count++] = static_cast<float>(*number);
  }
  if (count < Numbers) return std::nullopt;
  const auto color = [&](std::size_t from) {
    return Color{values[from] / 255, values[from + 1] / 255, values[from + 2] / 255, 1};
  };
  // The colours are scaled from 0..255 to 0..1 and the time from milliseconds: a last value of 500
  // gives 0.5 seconds. One of 0 or less becomes 1, as At divides by it.
  return PulsingTint{color(0), color(3), values[6] > 0 ? values[6] / 1000 : 1};
}

}  // namespace combat
