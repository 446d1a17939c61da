#include "automation/window/hunt_windows.h"

#include "automation/hunt/auto_hunt.h"
#include "hud/game_hud.h"
#include "hud/panels/touch/touch_buttons.h"
#include "hud/windows/server_menu/ombrelis_menu_panel.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace automation {

HuntWindows::HuntWindows(const Services& services)
    : draft_(services.Settings),
      skills_(services.Skills),
      window_({.Kit = services.Kit,
               .Draft = draft_,
               .Skills = skills_,
               .Rights = services.Rights,
               .Settings = services.Settings,
               .Engine = services.Hunt.Engine(),
               .Gathering = services.Gathering,
               .Trips = services.Trips}),
      potions_(services.Kit, draft_, skills_, services.Rights) {
  services.Kit.Show(window_);
  services.Kit.Show(potions_);
}

void HuntWindows::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    using enum net::OwnPart;
    if (!changed.HasAny({Bag, Party, Skills})) return;
    window_.Changed();
    potions_.Changed();
  }));
}

void HuntWindows::OnHud(hud::GameHud& hud) {
  const auto open = [this] { window_.OpenOnPage(window_.Page); };
  hud.TouchButtons->OpenHuntOptions = open;
  hud.ObMenu->Hunt.OpenOptions = open;
}

}  // namespace automation
