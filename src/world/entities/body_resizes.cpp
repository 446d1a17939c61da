/*
 * Scales figures relative to their natural size, gradually. A request sets up a blend in `sizes_`,
 * Step moves it on and writes the result to the body and its plate height, and BodyCame gives a
 * new body the present size. One entry holds both the lasting size and a passing one, which hides
 * the lasting one until it ends. `changes_` lets Step return at once while nothing blends.
 */
#include "world/entities/body_resizes.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/platform/maths.h"

namespace world {

void BodyResizes::Measure(const Figure& figure, Size& size) {
  if (figure.Body) size.Natural = figure.Body->Root().LocalScale();
  size.PlateHeight = figure.PlateHeight;
}

void BodyResizes::Apply(Figure& figure, const Size& size) {
  if (!figure.Body) return;
  figure.Body->Root().SetLocalScale(size.Natural * size.Now);
  figure.PlateHeight = size.PlateHeight * size.Now;
}

BodyResizes::Size* BodyResizes::Find(std::uint32_t uniqueId, float scale) {
  const Figure* figure = scope_.FigureOf(uniqueId);
  if (!figure || !std::isfinite(scale) || scale <= 0) return nullptr;
  // Only a new entry measures the figure: later the body's scale already contains Now, and
  // measuring again would count it twice. The checks come first, so that a bad scale leaves no
  // entry behind.
  const auto [found, isNew] = sizes_.try_emplace(uniqueId);
  if (isNew) Measure(*figure, found->second);
  return &found->second;
}

void BodyResizes::Begin(Size& size, float scale, float seconds) {
  constexpr float Least = 0.05f, Most = 20;  // beyond these nobody would see who it is
  size.From = size.Now;
  size.To = std::clamp(scale, Least, Most);
  size.Elapsed = 0;
  size.Seconds = seconds;
  changes_ = true;
}

void BodyResizes::Resize(std::uint32_t uniqueId, float scale, float seconds) {
  Size* size = Find(uniqueId, scale);
  if (!size) return;
  // While a passing size lasts only Own changes, and EndBodyResize blends to it later.
  size->Own = scale;
  if (!size->ForAWhile) Begin(*size, scale, seconds);
}

void BodyResizes::StartBodyResize(std::uint32_t uniqueId, float scale, float seconds) {
  Size* size = Find(uniqueId, scale);
  if (!size) return;
  size->ForAWhile = true;
  Begin(*size, scale, seconds);
}

void BodyResizes::EndBodyResize(std::uint32_t uniqueId, float seconds) {
  const auto found = sizes_.find(uniqueId);
  if (found == sizes_.end() || !std::exchange(found->second.ForAWhile, false)) return;
  Begin(found->second, found->second.Own, seconds);
}

float BodyResizes::SizeOf(std::uint32_t uniqueId) const {
  const auto found = sizes_.find(uniqueId);
  return found == sizes_.end() ? 1 : found->second.Now;
}

void BodyResizes::Step(double, float seconds) {
  if (!std::exchange(changes_, false)) return;
  for (auto entry = sizes_.begin(); entry != sizes_.end();) {
    Size& size = entry->second;
    // Back at its natural size an entry can go, but not during a passing size of 1, as Own would
    // be lost with it.
    if (size.Now == size.To && size.To == 1 && !size.ForAWhile) {
      entry = sizes_.erase(entry);
      continue;
    }
    if (size.Now != size.To) {
      // Set on the arriving step too, so that one more step comes and can drop the entry.
      changes_ = true;
      size.Elapsed += seconds;
      // From 1 to 2 in 4 s, after 1 s: part is 0.25 and Now 1.25. With 0 seconds it arrives at
      // once. The end copies To itself, because the tests above compare for equality.
      const float part = size.Seconds > 0 ? std::min(1.0f, size.Elapsed / size.Seconds) : 1;
      size.Now = part < 1 ? engine::Lerp(size.From, size.To, part) : size.To;
      if (Figure* figure = scope_.FigureOf(entry->first)) Apply(*figure, size);
    }
    ++entry;
  }
}

// Must get the figure with its natural scale and plate height: it measures first, then applies the
// size reached so far.
void BodyResizes::BodyCame(Figure& figure) {
  const auto found = sizes_.find(figure.UniqueId());
  if (found == sizes_.end()) return;
  Measure(figure, found->second);
  Apply(figure, found->second);
}

}  // namespace world
