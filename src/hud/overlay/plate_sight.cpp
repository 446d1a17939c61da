/*
 * Works out how clearly each plate shows, fading it behind walls and the banner. Begin sets the
 * eye and the step of the fade, which ClearOf then uses for each head.
 */
#include "hud/overlay/plate_sight.h"

#include <utility>

#include "engine/platform/maths.h"
#include "engine/space/ray_casts.h"
#include "hud/layout/rects.h"
#include "world/entities/figure.h"
#include "world/terrain/world_object.h"

namespace hud {

void PlateSight::Begin(engine::Vec3 eye, double now) {
  constexpr double Fade = 0.2, Forgotten = 5;  // seconds
  eye_ = eye;
  step_ = static_cast<float>((now - std::exchange(now_, now)) / Fade);
  // The banner must be told again for each repaint, or it is gone in the next.
  banner_ = std::exchange(next_, {});
  std::erase_if(all_, [now](const auto& one) { return now - one.second.At > Forgotten; });
}

// Whoever is due for a new plate is due for a new look, too: walls don't run.
float PlateSight::ClearOf(const HeadsOnScreen::Head& head) {
  constexpr float Hidden = 0.2f, WatchedHidden = 0.4f;
  // A head not met before gets an entry here with Clear at -1, which forces a ray cast and skips
  // the fade.
  Seen& seen = all_[head.Of->UniqueId()];
  if (head.Due || seen.Clear < 0)
    seen.Behind = engine::IsBlocked(eye_, head.Of->Head(), world::WorldObject::Walls);
  seen.At = now_;
  const bool faint =
      seen.Behind || (banner_.width > 0 && Overlap(Moved(head.Plate.Room, head.At), banner_));
  const float goal = !faint ? 1 : head.Plate.Keeps ? WatchedHidden : Hidden;
  // After 0.05 seconds the step is 0.25, so a plate going from 1 to 0.2 passes 0.75, 0.5 and 0.25.
  seen.Clear = seen.Clear < 0 ? goal : engine::MoveToward(seen.Clear, goal, step_);
  return seen.Clear;
}

}  // namespace hud
