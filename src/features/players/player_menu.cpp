#include "features/players/player_menu.h"

#include "features/chat/chat.h"
#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "hud/game_hud.h"
#include "net/records/movement.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"

namespace features {

PlayerMenu::PlayerMenu(const Services& services) : services_(services), menu_(services.Kit) {
  menu_.Whisper = [this](std::uint32_t id) {
    if (const std::string name = services_.People.NameOf(id); !name.empty())
      services_.Talks.WhisperTo(name, services_.People.ShownNameOf(id));
  };
  menu_.Trace = [this](std::uint32_t id) { Trace(id); };
}

void PlayerMenu::OnRegistry(world::EntityManager& registry) {
  registry_ = &registry;
  registry.Taps.PlayerMenu = [this](std::uint32_t id, engine::Vec2 point) { Open(id, point); };
  registry.Taps.PlayerMenuClose = [this] { menu_.Open = false; };
}

void PlayerMenu::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.PlayerMenu = menu_;
}

// `point` counts from the lower left corner, as fingers do.
void PlayerMenu::Open(std::uint32_t id, engine::Vec2 point) {
  if (hud_ && services_.Options.Current().ActionShortcut)
    menu_.Show(id, services_.People.ShownNameOf(id), {point.x, hud_->Screen().Size.y - point.y});
}

// The player's own step, like a tap on the ground: whatever else leads him lets go first.
void PlayerMenu::Trace(std::uint32_t id) {
  constexpr int Requests = 5;  // in the system log
  registry_->Taps.TakesOver.Raise();
  if (session_->Send(net::Trace{id}))
    services_.Messages.AddSystemLogLine(
        services_.Messages.TextOf("TVM_FOLLOWING", {services_.People.ShownNameOf(id)}), Requests);
}

}  // namespace features
