#include "combat/hits/hit_numbers.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

namespace combat {

using Way = net::HitRecord::Way;

NumberKind ClassifyFloatingText(const net::HitRecord& hit) {
  using enum NumberKind;
  if ((hit.Flags & net::HitRecord::Resisted) != 0 && hit.Second == 0) return Resisted;
  const bool struck = hit.Kind == Way::Plain || hit.Kind == Way::KnockedDown;
  if (struck && (hit.Flags & net::HitRecord::Critical) != 0) return Critical;
  return hit.Kind == Way::Blocked ? Blocked : Plain;
}

float FloatingText::RisenAt(double now) const {
  return static_cast<float>((now - Start) / Lasts) * Rises;
}

float FloatingText::AsideAt(double now) const {
  constexpr double StepLasts = 0.12;
  const double toCome = std::clamp(1 - (now - SteppedAt) / StepLasts, 0.0, 1.0);
  return Aside - LastStep * static_cast<float>(toCome);
}

namespace {

// Above and below its middle, with the word that stands there, and to either side.
struct Reach {
  float Up, Down, Wide;
};
Reach ReachOf(const FloatingText& text) {
  constexpr float Digit = 11, LargeDigit = 17, Word = 36, Letter = 8, Gap = 3;
  if (!text.Words.empty()) return {18, 18, Letter * static_cast<float>(text.Words.size()) + Gap};
  const auto digits = static_cast<float>(text.Digits.size());
  if (text.Kind == NumberKind::Critical) return {32, 60, std::max(LargeDigit * digits, Word) + Gap};
  if (text.Kind == NumberKind::Plain) return {22, 22, Digit * digits + Gap};
  return {14, 14, Word + Gap};
}

}  // namespace

void HitNumbers::Add(FloatingText text) {
  constexpr float Farthest = 200;  // who would go beyond has been seen
  const Reach own = ReachOf(text);
  float left = own.Wide, right = own.Wide;  // taken so far
  bool last = true;
  for (FloatingText& older : std::views::reverse(texts_)) {
    if (older.UniqueId != text.UniqueId) continue;
    if (std::exchange(last, false)) text.Left = !older.Left;
    const Reach reach = ReachOf(older);
    if (older.RisenAt(text.Start) >= own.Up + reach.Down) break;  // and so are those before it
    float& taken = older.Left ? left : right;
    const float aside = (taken + reach.Wide) * (older.Left ? -1.0f : 1.0f);
    taken += 2 * reach.Wide;
    if (std::abs(aside) <= std::abs(older.Aside)) continue;
    older.LastStep = aside - older.AsideAt(text.Start);
    older.SteppedAt = text.Start;
    older.Aside = aside;
    if (std::abs(aside) > Farthest) older.Start = text.Start - FloatingText::Lasts;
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
