/*
 * Picks the picture of the mouse pointer from what lies under it, and remembers what the mouse
 * rested on last. Tick drives this: it takes the time, lets the player give a forced shape back,
 * sees to the pictures, finds the entity under the mouse and shows the shape for it. On a phone
 * Tick stops before looking, and the talk bubble asks for shapes instead, through the same
 * PointerShapeFor. Times are those handed to Tick, so RestsOn answers as of the last one.
 */
#include "features/heads/pointer.h"

#include <charconv>
#include <fmt/format.h>

#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/held_keys.h"
#include "engine/input/keys.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "hud/game_hud.h"
#include "hud/overlay/talk_bubble.h"
#include "world/entities/entity_manager.h"

namespace features {

using engine::Key;
using net::EntityKind;
namespace pointer_shape = hud::pointer_shape;

namespace {

constexpr double RestLasts = 0.25;  // seconds after the mouse has gone on
constexpr double LookAgain = 0.1;   // seconds: who walks below a resting mouse is found soon enough

bool IsOn(const engine::Display& screen, engine::Vec2 point) {
  return point.x >= 0 && point.y >= 0 && point.x <= static_cast<float>(screen.Width()) &&
         point.y <= static_cast<float>(screen.Height());
}

}  // namespace

int PointerShapeFor(const world::EntityManager& registry, std::uint32_t uniqueId, bool force) {
  const world::EntityRecord* entity = registry.Entities.Find(uniqueId);
  // An id of nobody, or of an entity that has gone, ends here, so callers may pass on whatever
  // picking gave them.
  if (!entity || registry.IsOwn(uniqueId)) return pointer_shape::Plain;
  switch (entity->Kind()) {
    case EntityKind::Npc:
    case EntityKind::Gate:
      return pointer_shape::Talk;
    case EntityKind::Item:
      return pointer_shape::PickUp;
    case EntityKind::Character:
      // An open stall wins over force: the shape stays Talk. A character without one is judged
      // like a monster, by whether it may be attacked.
      if (!entity->Spawn.StallTitle.empty()) return pointer_shape::Talk;
      [[fallthrough]];
    default:
      return registry.Targets.IsOpenTo(uniqueId, force) ? pointer_shape::Attack
                                                        : pointer_shape::Plain;
  }
}

Pointer::Pointer(engine::Engine& engine, std::function<std::filesystem::path()> gameFolder)
    : engine_(engine),
      gameFolder_(std::move(gameFolder)),
      pictures_(engine.Phone().Folders().AppData / "art") {}

// Takes the text as a whole or not at all: "1f" and "0x1f" both force 31, while "1fz", a bare "0x"
// or a number too large for an int leave the forced shape as it was. The prefix is skipped by hand
// because from_chars doesn't accept it.
void Pointer::Force(const std::string& hexadecimal) {
  const char* from = hexadecimal.data();
  const char* end = from + hexadecimal.size();
  if (hexadecimal.starts_with("0x") || hexadecimal.starts_with("0X")) from += 2;
  int shape = 0;
  const auto [rest, error] = std::from_chars(from, end, shape, 16);
  if (error == std::errc() && rest == end) Force(shape);
}

void Pointer::OnRegistry(world::EntityManager& registry) {
  registry_ = &registry;
}

hud::TalkBubble& Pointer::AddTalkBubble(hud::GameHud& hud) {
  auto& bubble = hud.Owner().Add<hud::TalkBubble>(hud, pictures_);
  // This callback and the next hold the Pointer itself, so it has to outlive the bubble's use of
  // them.
  bubble.ShapeAt = [this](engine::Vec2 point) {
    if (!registry_) return pointer_shape::Talk;
    return PointerShapeFor(*registry_, registry_->Taps.PickEntityAtScreenPoint(point, false),
                           false);
  };
  // Off the phone Tick shows the forced shape on the mouse pointer, so the bubble gets none.
  bubble.ForcedShape = [this] { return engine_.Phone().Identity().OnPhone ? forced_ : 0; };
  return bubble;
}

bool Pointer::RestsOn(std::uint32_t uniqueId) const {
  // Drops and everything else are remembered apart, so going from a drop to a monster doesn't wipe
  // out the drop at once. Unused records hold id 0, which is why 0 is refused. What was last seen
  // at 10.0 still counts at 10.2, but not at 10.25.
  for (const Rest& rest : {drop_, other_})
    if (uniqueId != 0 && rest.UniqueId == uniqueId) return now_ - rest.At < RestLasts;
  return false;
}

void Pointer::Tick(double now) {
  // Comes first: the waits in ReadPictures and UnderMouse are measured against it.
  now_ = now;
  ReleaseOnWish();
  if (!ReadPictures() || !engine_.HasScreen() || engine_.Phone().Identity().OnPhone) return;
  const std::uint32_t under = UnderMouse();
  const world::EntityRecord* entity = registry_ ? registry_->Entities.Find(under) : nullptr;
  // Recorded before the return below, so RestsOn works with the system's pointer too.
  if (entity) (entity->Kind() == EntityKind::Item ? drop_ : other_) = {under, now};
  if (KeepsSystemLook || pictures_.Count() == 0) return;
  if (forced_ != 0)
    Show(forced_);
  else
    Show(entity ? PointerShapeFor(*registry_, under, engine::HoldsAlt(engine_.Inputs()))
                : pointer_shape::Plain);
}

bool Pointer::ReadPictures() {
  if (pictures_.AnyRead()) return true;
  constexpr double Patience = 1;  // seconds: without game files each question goes to the disk
  if (now_ < asksAgain_) return false;
  asksAgain_ = now_ + Patience;
  const std::filesystem::path folder = gameFolder_();
  if (folder.empty()) return false;
  const std::filesystem::path program =
      Program.empty() ? folder / "viz_client.exe" : std::filesystem::path(Program);
  // The answer is true even if no picture came of this; Tick looks at the count before it shows
  // one.
  pictures_.Read(program);
  if (Logs)
    engine::LogGame(fmt::format("Cursor: {} cursors from {}", pictures_.Count(), program.string()));
  return true;
}

std::uint32_t Pointer::UnderMouse() {
  const engine::Input& input = engine_.Inputs();
  const engine::Vec2 point = input.Pointer().Point;
  if (!registry_ || !input.Touches().empty() || !IsOn(engine_.Screen(), point) ||
      engine_.Interface().IsClaimed(point))
    return 0;
  // A moved mouse is looked at anew at once, a resting one every tenth of a second. In between the
  // last id serves, and Tick looks it up again, so an entity that has gone since counts as nobody.
  if (point != lookedAt_ || now_ >= looked_ + LookAgain) {
    under_ = registry_->Taps.PickEntityAtScreenPoint(point, false);
    lookedAt_ = point;
    looked_ = now_;
  }
  return under_;
}

void Pointer::ReleaseOnWish() {
  if (forced_ == 0) return;
  const engine::Input& input = engine_.Inputs();
  const bool escape = input.WentDown(Key::Escape);
  if (!escape && !input.Pointer().WentDown[1]) return;
  forced_ = 0;
  if (Logs)
    engine::LogGame(
        fmt::format("Cursor: {} gave the forced one back", escape ? "Esc" : "right press"));
}

void Pointer::Show(int shape) {
  // Tick calls this each time, so the pointer is touched only when the shape changes. What is
  // remembered is the shape wished for, even where the plain picture or the system's pointer has
  // to stand in for it.
  if (shape == shown_) return;
  shown_ = shape;
  const gamedata::CursorImage* image = pictures_.Find(shape);
  if (!image) image = pictures_.Find(pointer_shape::Plain);
  if (image)
    engine_.Inputs().PointerLook().Show(image->Picture, image->Hotspot);
  else
    engine_.Inputs().PointerLook().UseSystemPointer();
  if (Logs) engine::LogGame(fmt::format("Cursor 0x{:x}", shape));
}

}  // namespace features
