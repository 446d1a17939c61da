/*
 * Finds the place of each figure's head on the screen once a frame and keeps it under the figure's
 * id. The first call of `All` or `Of` in a frame runs `Look`, which goes through the entities and
 * the own figure, refreshes their heads and sorts those in view by depth. `seen_` and `order_`
 * point into `heads_`, whose entries stay put while the map grows, so a head must leave both lists
 * before it is erased.
 */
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

// A head this far outside still counts, as its name may reach into the picture.
constexpr Vec2 Beside(260, 120);  // pixels; names are wider than heads
constexpr float AboveThings = 5;  // world units
constexpr std::size_t Turns = 8;  // frames

}  // namespace

const std::vector<HeadsOnScreen::Head*>& HeadsOnScreen::All(const engine::Gui& gui) {
  const std::int64_t frame = hud_.OwnEngine().Time().Frame();
  if (frame != frame_) {
    frame_ = frame;
    Look(gui.ScreenSize());
  }
  return seen_;
}

// Heads stay in the map after they leave the picture, so being found is not enough: the depth
// tells whether the last look saw him.
const HeadsOnScreen::Head* HeadsOnScreen::Of(const engine::Gui& gui, std::uint32_t uniqueId) {
  All(gui);
  const auto found = heads_.find(uniqueId);
  return found != heads_.end() && found->second.Depth > 0 ? &found->second : nullptr;
}

void HeadsOnScreen::Forget(std::uint32_t uniqueId) {
  const auto found = heads_.find(uniqueId);
  if (found == heads_.end()) return;
  std::erase(seen_, &found->second);
  // Cleared as a whole, because `HeadOf` reads through these pointers and one to an erased head
  // would dangle. The next look fills it again by id.
  order_.clear();
  heads_.erase(found);
}

void HeadsOnScreen::ForgetAll() {
  seen_.clear();
  order_.clear();
  heads_.clear();
  // Makes the next call look again even within the same frame.
  frame_ = -1;
}

// Whole pixels, and no others for less than one: else a name trembles while its bearer walks with
// the camera.
Vec2 HeadsOnScreen::Settle(Vec2 before, Vec2 now, bool known) {
  // `before` is already whole: from 100, a move to 100.7 stays at 100 and one to 100.9 gives 101.
  // For somebody not known the old place is stale and does not count.
  constexpr float Slack = 0.8f;
  const auto settle = [known](float was, float is) {
    return known && std::fabs(is - was) < Slack ? was : std::round(is);
  };
  return {settle(before.x, now.x), settle(before.y, now.y)};
}

HeadsOnScreen::Head& HeadsOnScreen::HeadOf(const world::Figure& figure, std::size_t place) {
  constexpr std::size_t Ahead = 4;  // the way to the memory takes longer than the work
  if (place + Ahead >= order_.size()) order_.resize(place + Ahead + 1);
  if (const Head* next = order_[place + Ahead]) {
    __builtin_prefetch(next);
    __builtin_prefetch(&next->Plate.Watched);
  }
  // Taken only after the resize above, which may move the storage. If another figure now has this
  // place, the map finds the right head by id and the slot is corrected for the next look.
  Head*& head = order_[place];
  if (!head || head->Of != &figure) {
    head = &heads_[figure.UniqueId()];
    head->Of = &figure;
  }
  return *head;
}

void HeadsOnScreen::Look(Vec2 screen) {
  // Counted even if the look ends early, so that afterwards nobody was in the previous look and
  // all are due.
  ++looks_;
  const engine::Camera* camera = engine::MainCamera();
  const world::EntityManager* registry = hud_.World().Entities.Get();
  if (!camera || !registry || hud_.UiHidden) {
    for (Head* head : seen_) head->Depth = 0;
    return seen_.clear();
  }
  engine::Lens lens(*camera);
  lens.Size = screen;
  // In pixels from the upper left corner, and the depth.
  const auto see = [&](Vec3 point) {
    const Vec3 seen = lens.ToScreen(point);
    return Vec3(seen.x, screen.y - seen.y, seen.z);
  };
  const world::Figure* own = registry->OwnFigure();
  const Vec3 viewer = own ? own->Position : camera->Owner().Position();

  std::size_t count = 0;
  const auto look = [&](const world::Figure& figure) {
    // Counted before anybody is sorted out, so that one who leaves the picture does not shift the
    // places of those after him.
    const std::size_t place = count++;
    const bool thing = figure.Kind() == net::EntityKind::Item;
    const Vec3 at = see(thing ? figure.Position + Vec3(0, AboveThings, 0) : figure.Head());
    const bool inPicture = at.x > -Beside.x && at.y > -Beside.y && at.x < screen.x + Beside.x &&
                           at.y < screen.y + Beside.y;
    if (at.z <= 0 || !inPicture) return;
    Head& head = HeadOf(figure, place);
    // Place 3 has its turn in look 5, as 3 + 5 is divisible by 8, and again in look 13.
    head.Due = head.Look != looks_ - 1 || (place + static_cast<std::size_t>(looks_)) % Turns == 0;
    head.Look = looks_;
    // A body in the middle of fading is read in each look to keep the fade smooth; one at 0 or 1
    // waits for its turn.
    if (head.Due || (head.Shown > 0 && head.Shown < 1))
      head.Shown = figure.Body ? figure.Body->Alpha() : 0;
    if (head.Due && &figure != own && registry->IsEntityHidden(figure.Spawn)) head.Shown = 0;
    if (head.Shown <= 0) return;
    // Must be read before `Depth` is set below. It also keeps a head from entering `seen_` twice.
    const bool known = head.Depth > 0;
    head.At = Settle(head.At, Vec2(at), known);
    head.Feet = Vec2(see(figure.Position));
    head.Depth = at.z;
    head.Distance = glm::distance(figure.Position, viewer);
    if (known) return;
    head.Due = true;
    head.Free = -1;
    seen_.push_back(&head);
  };
  registry->Entities.Each(look);
  if (own) look(*own);
  // A depth of 0 marks those who dropped out, so that they count as new when they return.
  std::erase_if(seen_, [this](Head* head) {
    const bool seen = head->Look == looks_ && head->Shown > 0;
    if (!seen) head->Depth = 0;
    return !seen;
  });
  // Hardly anybody has overtaken another since the last time.
  std::ranges::sort(seen_, std::greater(), [](const Head* head) { return head->Depth; });
}

}  // namespace hud
