#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "net/records/chat.h"

namespace hud {

class SkinPainter;

// What the channels of the chat look like.
engine::Color ColorOf(net::ChatKind kind);
std::string_view NameOf(net::ChatKind kind);  // English
// Between the speaker and the words: "(Party):"
std::string LabelOf(net::ChatKind kind, bool sent, const SkinPainter& texts);

// A channel is chosen by the first letter of a line: "#" party, "@" guild, "%" union, "&" academy,
// "$" whisper.
std::optional<net::ChatKind> KindOfPrefix(std::string_view line);

}  // namespace hud
