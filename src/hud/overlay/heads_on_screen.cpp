#include "hud/overlay/heads_on_screen.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/lens.h"
#include "engine/gui/gui.h"
#include "hud/game_hud.h"
#include "world/entities/entity_manager.h"

namespace hud {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr Vec2 Beside(260, 120);                           // pixels; names are wider than heads
constexpr float AboveThings = 5;                           // world units
constexpr std::int64_t SweepEvery = 512, Remembered = 64;  // frames

}  // namespace

const std::vector<HeadsOnScreen::Head>& HeadsOnScreen::All(const engine::Gui& gui) {
  const std::int64_t frame = hud_.OwnEngine().Time().Frame();
  if (frame != frame_) {
    frame_ = frame;
    Look(gui.ScreenSize());
  }
  return heads_;
}

const HeadsOnScreen::Head* HeadsOnScreen::Of(const engine::Gui& gui, std::uint32_t uniqueId) {
  All(gui);
  const auto found = places_.find(uniqueId);
  return found != places_.end() && found->second.Frame == frame_ ? &heads_[found->second.Index]
                                                                 : nullptr;
}

void HeadsOnScreen::PutAbove(std::uint32_t uniqueId, float pixels) {
  const auto found = places_.find(uniqueId);
  if (found == places_.end() || found->second.Frame != frame_) return;
  found->second.Above = heads_[found->second.Index].Above = pixels;
}

// Whole pixels, and no others for less than one: else a name trembles while its bearer walks with
// the camera.
Vec2 HeadsOnScreen::Settle(Vec2 before, Vec2 now, bool known) {
  constexpr float Slack = 0.8f;
  const auto settle = [known](float was, float is) {
    return known && std::fabs(is - was) < Slack ? was : std::round(is);
  };
  return {settle(before.x, now.x), settle(before.y, now.y)};
}

void HeadsOnScreen::Look(Vec2 screen) {
  heads_.clear();
  const engine::Camera* camera = engine::MainCamera();
  const world::EntityManager* registry = hud_.World().Entities.Get();
  if (!camera || !registry || hud_.UiHidden) return;
  engine::Lens lens(*camera);
  lens.Size = screen;
  // In pixels from the upper left corner, and the depth.
  const auto see = [&](Vec3 point) {
    const Vec3 seen = lens.ToScreen(point);
    return Vec3(seen.x, screen.y - seen.y, seen.z);
  };
  const world::Figure* own = registry->OwnFigure();
  const Vec3 viewer = own ? own->Position : camera->Owner().Position();

  const auto look = [&](const world::Figure& figure) {
    const bool thing = figure.Kind() == net::EntityKind::Item;
    const Vec3 head = see(thing ? figure.Position + Vec3(0, AboveThings, 0) : figure.Head());
    const bool inPicture = head.x > -Beside.x && head.y > -Beside.y &&
                           head.x < screen.x + Beside.x && head.y < screen.y + Beside.y;
    if (head.z <= 0 || !inPicture) return;
    const float shown = figure.Body ? figure.Body->Alpha() : 0;
    if (shown <= 0 || (&figure != own && registry->IsEntityHidden(figure.Spawn))) return;
    Place& place = places_[figure.UniqueId()];
    const bool known = place.Frame >= frame_ - 1;
    place.At = Settle(place.At, Vec2(head), known);
    place.Frame = frame_;
    heads_.push_back({.Of = &figure,
                      .At = place.At,
                      .Feet = Vec2(see(figure.Position)),
                      .Depth = head.z,
                      .Distance = glm::distance(figure.Position, viewer),
                      .Shown = shown,
                      .Above = place.Above});
  };
  registry->Entities.Each(look);
  if (own) look(*own);
  std::ranges::sort(heads_, std::greater(), &Head::Depth);
  for (std::size_t i = 0; i < heads_.size(); ++i) places_[heads_[i].Of->UniqueId()].Index = i;
  if (frame_ % SweepEvery == 0)
    std::erase_if(places_,
                  [this](const auto& place) { return place.second.Frame < frame_ - Remembered; });
}

}  // namespace hud
