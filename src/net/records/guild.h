#pragma once

#include <cstdint>

#include "engine/platform/bytes.h"

namespace net {

enum class CrestKind : std::uint32_t { Guild = 1, Union = 2 };

struct AskCrest {
  std::uint32_t GuildId = 0;
  CrestKind Kind = CrestKind::Guild;
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Kind", Kind);
  }
};

struct CrestReceived {
  std::uint32_t GuildId = 0;
  CrestKind Kind = CrestKind::Guild;
  std::uint32_t Stamp = 0;  // another one with each new picture
  engine::Bytes Picture;    // empty: the guild has no crest
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Kind", Kind);
    f("Stamp", Stamp);
    if (Picture.size() > 0xFFFF) f.Fail("a crest of more than 65,535 bytes");
    auto size = static_cast<std::uint16_t>(Picture.size());
    f("Size", size);
    f.Rest("Picture", Picture);
    if (Picture.size() < size) f.Fail("the body ends");
    Picture.resize(size);
  }
};

}  // namespace net
