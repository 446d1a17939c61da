#include "hud/overlay/plate_room.h"

#include <algorithm>
#include <ranges>

#include "hud/layout/rects.h"
#include "hud/overlay/plate_painter.h"

namespace hud {

using engine::Rect;

namespace {

constexpr double Fade = 0.25, Remembered = 2;  // seconds

// A little of a line may lie on another one; beside each other they keep apart.
Rect TakenBy(const Plate& plate) {
  Rect all;
  for (const Rect* part : {&plate.Main.At, &plate.Second.At, &plate.Below.At, &plate.GaugesAt,
                           &plate.FortressMarkAt, &plate.CountdownAt})
    if (part->width > 0) all = all.width > 0 ? UnionRect(all, *part) : *part;
  const float line = plate.Main.At.height, spare = line * 0.12f, apart = line * 0.15f;
  const int before = !plate.Flag.empty() + (plate.Job != 0) + plate.PartyMark;
  const float left = apart + static_cast<float>(before) * line * 1.2f;
  const float right = apart + (plate.State != 0 ? line : 0);
  return {all.x - left, all.y + spare, all.width + left + right,
          std::max(0.0f, all.height - 2 * spare)};
}

}  // namespace

void PlateRoom::Share(std::vector<Plate>& plates, double now) {
  taken_.clear();
  for (const Plate& plate : plates)
    if (plate.Keeps) taken_.push_back(TakenBy(plate));
  for (Plate& plate : plates | std::views::reverse) {
    if (plate.Keeps) continue;
    const Rect wanted = TakenBy(plate);
    const bool free =
        std::ranges::none_of(taken_, [&](const Rect& taken) { return Overlap(wanted, taken); });
    if (free) taken_.push_back(wanted);
    const auto [found, isNew] = places_.try_emplace(plate.UniqueId);
    Place& place = found->second;
    const auto step = static_cast<float>((now - place.At) / Fade);
    if (isNew || now - place.At > Remembered)
      place.Shown = free ? 1 : 0;
    else
      place.Shown = std::clamp(place.Shown + (free ? step : -step), 0.0f, 1.0f);
    place.At = now;
    plate.Shown *= place.Shown;
  }
  std::erase_if(plates, [](const Plate& plate) { return plate.Shown < 0.02f; });
  Forget(now);
}

void PlateRoom::Forget(double now) {
  if (now - forgotAt_ < Remembered) return;
  forgotAt_ = now;
  std::erase_if(places_, [now](const auto& one) { return now - one.second.At > Remembered; });
}

}  // namespace hud
