/*
 * Lights up the place of a blow with point lights that fade to black. SpawnHitLight picks or makes
 * a lamp and moves it to the back of the list, so the front is the one lit longest ago. Step dims
 * the burning lamps by game time and switches them off when their seconds are over, which frees
 * them for another blow.
 */
#include "combat/effects/hit_lights.h"

#include <algorithm>

#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/point_light.h"

namespace combat {

void HitLights::SpawnHitLight(engine::Scene& scene, std::uint32_t on, engine::Vec3 at,
                              const HitLightSpec& spec, double now) {
  constexpr float Reference = 10;
  if (spec.Off != 0 || spec.Seconds <= 0) return;
  // Lamps whose object is gone must go first, because the lines below use Shown without asking.
  std::erase_if(lamps_, [](const Lamp& lamp) { return !lamp.Shown; });
  // His own lamp is preferred, then one that is out, and the front one only when the list is full.
  auto taken = std::ranges::find(lamps_, on, &Lamp::On);
  if (taken == lamps_.end())
    taken = std::ranges::find_if(lamps_, [](const Lamp& lamp) { return !lamp.Shown->Active(); });
  if (taken == lamps_.end() && lamps_.size() >= MaxHitLights) taken = lamps_.begin();
  if (taken == lamps_.end()) {
    engine::Object& made = scene.Create("HitLight");
    made.Add<engine::PointLight>();
    lamps_.push_back({.Shown = made});
  } else {
    // Moves the lamp to the back, so that back() is the right one in both branches.
    std::rotate(taken, taken + 1, lamps_.end());
  }
  Lamp& lamp = lamps_.back();
  lamp.On = on;
  lamp.Spec = spec;
  lamp.Start = now;
  lamp.Shown->SetPosition(at);
  lamp.Shown->SetActive(true);
  // With Range 30 and RangeRef 0.5 the limit is 10 / 0.5 = 20, so 20 is used.
  lamp.Shown->Find<engine::PointLight>()->Range =
      spec.RangeRef > 0 ? std::min(spec.Range, Reference / spec.RangeRef) : spec.Range;
  Fade(lamp, now);
}

void HitLights::Fade(const Lamp& lamp, double now) {
  const HitLightSpec& spec = lamp.Spec;
  // Half a second into a light of 2 seconds leaves 0.75, so a Red of 255 gives 0.75.
  const auto left = static_cast<float>(std::clamp(1 - (now - lamp.Start) / spec.Seconds, 0.0, 1.0));
  const auto part = [left](std::int32_t value) { return static_cast<float>(value) / 255 * left; };
  lamp.Shown->Find<engine::PointLight>()->Color = {part(spec.Red), part(spec.Green),
                                                   part(spec.Blue), 1};
}

void HitLights::Step(double now) {
  for (const Lamp& lamp : lamps_) {
    if (!lamp.Shown || !lamp.Shown->Active()) continue;
    if (now < lamp.Start + lamp.Spec.Seconds)
      Fade(lamp, now);
    else
      lamp.Shown->SetActive(false);
  }
}

void HitLights::Clear() {
  for (const Lamp& lamp : lamps_)
    if (lamp.Shown) lamp.Shown->Destroy();
  lamps_.clear();
}

std::size_t HitLights::Burning() const {
  return static_cast<std::size_t>(std::ranges::count_if(
      lamps_, [](const Lamp& lamp) { return lamp.Shown && lamp.Shown->Active(); }));
}

}  // namespace combat
