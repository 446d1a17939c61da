/*
 * Keeps the rising texts over each figure from overlapping: Add pushes the older ones up to make
 * room for a new one, RisenAt turns their age and pushes into a height, and Step drops those whose
 * second is over. Heights share the unit of Rises.
 */
#include "combat/hits/hit_numbers.h"

#include <algorithm>
#include <ranges>
#include <utility>

namespace combat {

using Way = net::HitRecord::Way;

NumberKind ClassifyFloatingText(const net::HitRecord& hit) {
  using enum NumberKind;
  // Resisted goes before the other kinds, so a resisted hit that is also critical or blocked is
  // still Resisted.
  if ((hit.Flags & net::HitRecord::Resisted) != 0 && hit.Second == 0) return Resisted;
  const bool struck = hit.Kind == Way::Plain || hit.Kind == Way::KnockedDown;
  if (struck && (hit.Flags & net::HitRecord::Critical) != 0) return Critical;
  return hit.Kind == Way::Blocked ? Blocked : Plain;
}

float FloatingText::RisenAt(double now) const {
  constexpr double PushLasts = 0.12;
  // Falls from 1 to 0 within 0.12 seconds of the push, so the text glides into its new place.
  // Halfway, at 0.06, half of LastPush is still missing.
  const double toCome = std::clamp(1 - (now - PushedAt) / PushLasts, 0.0, 1.0);
  return static_cast<float>((now - Start) / Lasts) * Rises + Pushed -
         LastPush * static_cast<float>(toCome);
}

namespace {

// Above and below its middle, with the word that stands there.
struct Reach {
  float Up, Down;
};
Reach ReachOf(NumberKind kind) {
  if (kind == NumberKind::Critical) return {32, 60};
  return kind == NumberKind::Plain ? Reach{22, 22} : Reach{14, 14};
}

}  // namespace

void HitNumbers::Add(FloatingText text) {
  float free = ReachOf(text.Kind).Up;  // from there on up
  // Goes from the newest to the oldest, carrying the lowest free height. A new Plain text starts
  // with 22 free; a Plain one of the same moment stands at 0 and is pushed by 22 + 22 - 0 = 44,
  // which leaves 44 + 22 = 66 for the next.
  for (FloatingText& older : std::views::reverse(texts_)) {
    if (older.UniqueId != text.UniqueId) continue;
    const Reach reach = ReachOf(older.Kind);
    const float at =
        static_cast<float>((text.Start - older.Start) / FloatingText::Lasts) * FloatingText::Rises +
        older.Pushed;
    const float push = free + reach.Down - at;
    if (push <= 0) break;  // and so do those above it
    older.LastPush = push;
    older.PushedAt = text.Start;
    older.Pushed += push;
    free = at + push + reach.Up;
  }
  texts_.push_back(std::move(text));
}

void HitNumbers::Step(double now) {
  std::erase_if(
      texts_, [now](const FloatingText& text) { return now - text.Start >= FloatingText::Lasts; });
}

void HitNumbers::Forget(std::uint32_t uniqueId) {
  std::erase_if(texts_, [uniqueId](const FloatingText& text) { return text.UniqueId == uniqueId; });
}

}  // namespace combat
