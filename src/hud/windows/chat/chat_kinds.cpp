/*
 * Gives chat channels their looks and their shortcuts: a colour for the lines, an English name, a
 * label between speaker and words, and a first letter that chooses the channel. The functions keep
 * no state, and those that take a kind answer for one they don't list with a default: white, "All"
 * or a bare colon. Only `LabelOf` reads the skin's texts; `NameOf` stays English, so a caller that
 * shows the name has to translate it.
 */
#include "hud/windows/chat/chat_kinds.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "hud/kit/skin_painter.h"

namespace hud {

using net::ChatKind;

namespace {

constexpr std::array<std::pair<char, ChatKind>, 5> Prefixes{{{'#', ChatKind::Party},
                                                             {'@', ChatKind::Guild},
                                                             {'%', ChatKind::Union},
                                                             {'&', ChatKind::Academy},
                                                             {'$', ChatKind::Whisper}}};

}  // namespace

engine::Color ColorOf(ChatKind kind) {
  // By the number, from 2 on; some belong to channels that this client never opens.
  constexpr std::array<std::uint32_t, 22> Colors{
      0x9FFFFE, 0xFFAEC3, 0x9AFFD0, 0xFFB541, 0xFFFF00, 0xFFAEC3, 0xFFFFFF, 0xFFFFFF,
      0x9FFFFE, 0xC2F573, 0xFFFFFF, 0xDBADF8, 0xFFFFFF, 0xFFFFFF, 0x64C7FF, 0xFFFFFF,
      0xFFFFFF, 0xFFFFFF, 0xFF9A3C, 0xBDFF6A, 0x41CDFF, 0xC583FF};
  // Number 2 takes row 0 and number 23 the last, row 21. Numbers 0 and 1 wrap around to huge
  // unsigned values, so the single check below catches them along with those from 24 on, and all
  // of these turn white.
  const auto row = static_cast<std::size_t>(kind) - 2;
  return engine::Color::Rgb(row < Colors.size() ? Colors[row] : 0xFFFFFF);
}

std::string_view NameOf(ChatKind kind) {
  switch (kind) {
    case ChatKind::Whisper:
      return "Whisper";
    case ChatKind::Party:
      return "Party";
    case ChatKind::Guild:
      return "Guild";
    case ChatKind::Union:
      return "Union";
    case ChatKind::Academy:
      return "Academy";
    case ChatKind::Global:
      return "Global";
    default:
      return "All";
  }
}

std::string LabelOf(ChatKind kind, bool sent, const SkinPainter& texts) {
  const auto in = [&](std::string_view key, std::string_view otherwise) {
    return fmt::format("({}):", texts.TextOr(key, otherwise));
  };
  switch (kind) {
    case ChatKind::Whisper:
      // Only a whisper has a direction; the other labels ignore `sent`.
      return sent ? in("UIIT_CHATERR_WHISPER_TO_MESSAGE", "to")
                  : in("UIIT_CHATERR_WHISPER_FROM_MESSAGE", "from");
    case ChatKind::Party:
      return in("UIIT_CTL_PARTY", "Party");
    case ChatKind::Guild:
      return in("UIIT_CTL_GUILD", "Guild");
    case ChatKind::Notice:
      return in("UIIT_MSG_NOTIFY", "Notice");
    case ChatKind::Union:
      return in("UIIT_STT_GUILD_RESPECT_ALLY", "Union");
    case ChatKind::Academy:
      return in("UIIT_CTL_TC_TRAININGCAMP", "Academy");
    default:
      return ":";
  }
}

std::optional<ChatKind> KindOfPrefix(std::string_view line) {
  if (line.empty()) return std::nullopt;
  const auto found = std::ranges::find(Prefixes, line[0], &std::pair<char, ChatKind>::first);
  return found == Prefixes.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace hud
