#pragma once

#include <string_view>

#include "net/records/guild.h"

namespace hud {

// In English, for `SkinPainter::Word`; empty: he has none.
constexpr std::string_view NameOfPost(net::GuildPost post) {
  switch (post) {
    case net::GuildPost::Master:
      return "Master";
    case net::GuildPost::Deputy:
      return "Deputy";
    case net::GuildPost::Commander:
      return "Commander";
    case net::GuildPost::Smith:
      return "Smith";
    case net::GuildPost::Trainer:
      return "Trainer";
    default:
      return {};
  }
}

}  // namespace hud
