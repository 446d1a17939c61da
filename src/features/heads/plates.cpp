/*
 * Sets up the name plates of the hud and gives them their sources: options, pointer, flags and
 * held keys. A service in the entity registry drops what the hud keeps of a head once its entity
 * is forgotten. OnHud has to come before OnRegistry, since the service takes hud_ as it is at that
 * time.
 */
#include "features/heads/plates.h"

#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/gui/gui_system.h"
#include "features/heads/player_flags.h"
#include "features/heads/pointer.h"
#include "hud/game_hud.h"
#include "hud/overlay/name_plates.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

// Whoever leaves view takes along what is kept of his head.
class HeadsLeave final : public world::EntityService {
 public:
  explicit HeadsLeave(engine::Handle<hud::GameHud> hud) : hud_(std::move(hud)) {}
  void Forget(std::uint32_t uniqueId) override {
    if (hud_) hud_->Heads.Forget(uniqueId);
  }

 private:
  engine::Handle<hud::GameHud> hud_;
};

}  // namespace

void Plates::OnRegistry(world::EntityManager& registry) {
  registry.AddService<HeadsLeave>(hud_);
}

void Plates::OnHud(hud::GameHud& hud) {
  hud_ = hud;
  auto& plates = hud.Owner().Add<hud::NamePlates>(hud);
  plates.Options = [this] { return &options_.Current(); };
  plates.IsHovered = [this](std::uint32_t id) { return pointer_.RestsOn(id); };
  plates.DropNamesHeld = [this, &hud] {
    // ShowsAllDrops and the option win outright. The held key counts only while the hud takes keys
    // and nothing in the interface has the keyboard, so typing does not bring up the names.
    return ShowsAllDrops || options_.Current().DropNames ||
           (!hud.KeysOff() && !hud.OwnEngine().Interface().HasKeyboard() &&
            hud::IsHeld(hud.OwnEngine().Inputs(), hud.Keys.KeyOf(hud::KeyAction::DropNames)));
  };
  plates.OnPhone = onPhone_;
  plates.FlagOf = [this](std::string_view name) { return flags_.Of(name); };
}

}  // namespace features
