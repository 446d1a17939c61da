#pragma once

#include <cstdint>
#include <string>

#include "engine/core/callback.h"
#include "hud/kit/list_view.h"
#include "net/records/guild.h"

namespace hud {

// The guilds that the own one stands together with. Part of the `GuildWindow`, which owns it.
class UnionPage {
 public:
  UnionPage(engine::CallbackOwner& window, const SkinPainter& skin);

  // Each asks before it does it.
  engine::Callback<void()> Invite, Leave;
  engine::Callback<void(std::uint32_t guild)> Expel;

  void Show(const net::GuildInfo& guild);  // after each change of it
  void Draw(engine::Gui& gui, engine::Rect at);
  // `master`: the own character leads his guild; `faces`: somebody who could be invited.
  void DrawButtons(engine::Gui& gui, engine::Rect at, Dye dye, std::size_t places, bool master,
                   bool faces);

 private:
  const SkinPainter& skin_;
  ListView list_;
  std::uint64_t revision_ = 0;
  net::GuildInfo guild_;  // without its members
  std::string head_;
  std::uint32_t chosen_ = 0;  // a guild's number; 0: none
};

}  // namespace hud
