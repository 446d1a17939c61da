#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/form.h"
#include "hud/kit/list_view.h"
#include "net/records/guild.h"

namespace hud {

class HudKit;

// The wars of the own guild, and what its master writes to begin another one. Part of the
// `GuildWindow`, which owns it.
class WarPage {
 public:
  // The form is the window's, which draws its open lists.
  WarPage(engine::CallbackOwner& window, HudKit& kit, Form& form);

  struct Terms {
    std::string Guild;
    int Hours = 1;
    std::int64_t Stake = 0;  // gold
  };
  // Both ask before they do it.
  engine::Callback<void(const Terms&)> Declare;
  engine::Callback<void(std::uint32_t guild)> GiveUp;
  engine::Callback<double()> Now;  // Unix seconds, as the server counts them

  void Show(const net::GuildInfo& guild);  // after each change of it
  void Forget() { terms_ = {}; }
  void Draw(engine::Gui& gui, engine::Rect at, bool master);
  void DrawButtons(engine::Gui& gui, engine::Rect at, Dye dye, std::size_t places, bool master);

 private:
  void DrawForm(engine::Gui& gui, engine::Rect at);
  void AskStake();

  HudKit& kit_;
  const SkinPainter& skin_;
  Form& form_;
  ListView list_;
  std::uint64_t revision_ = 0;
  std::vector<net::GuildWar> wars_;
  std::uint32_t chosen_ = 0;  // a guild's number; 0: none
  Terms terms_;               // as he has written them so far
};

}  // namespace hud
