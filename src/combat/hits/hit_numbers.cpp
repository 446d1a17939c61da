#include "combat/hits/hit_numbers.h"

namespace combat {

using Way = net::HitRecord::Way;

NumberKind ClassifyFloatingText(const net::HitRecord& hit) {
  using enum NumberKind;
  if ((hit.Flags & net::HitRecord::Resisted) != 0 && hit.Second == 0) return Resisted;
  const bool struck = hit.Kind == Way::Plain || hit.Kind == Way::KnockedDown;
  if (struck && (hit.Flags & net::HitRecord::Critical) != 0) return Critical;
  return hit.Kind == Way::Blocked ? Blocked : Plain;
}

void HitNumbers::Step(double now) {
  std::erase_if(
      texts_, [now](const FloatingText& text) { return now - text.Start >= FloatingText::Lasts; });
}

void HitNumbers::Forget(std::uint32_t uniqueId) {
  std::erase_if(texts_, [uniqueId](const FloatingText& text) { return text.UniqueId == uniqueId; });
}

}  // namespace combat
