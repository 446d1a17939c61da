#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/platform/bytes.h"

namespace sample {

// Who may come into which room, and until when: seconds since 1970.
struct RoomToken {
  std::string Room, Identity, Name;
  std::int64_t Expiry = 0;
  static void Fields(auto& token, auto&& field) {
    field("room", token.Room);
    field("identity", token.Identity);
    field("name", token.Name);
    field("expiry", token.Expiry);
  }
};

// One word without blanks.
std::string SignToken(const RoomToken& token, engine::ByteView key);
std::optional<RoomToken> ReadToken(std::string_view text, engine::ByteView key);  // none: not ours

}  // namespace sample
