/*
 * Enters the messages for choosing a character, joining and logging out in the opcode table, and
 * formats a character entry as text.
 */
#include "net/records/characters.h"

#include <fmt/format.h>

#include "net/session/opcode_rows.h"

namespace net {

std::string CharacterEntry::ToString() const {
  // Gives, for example, "Name Lv.20 (RefObj 5) [deleting]"; the last part only while Deleting is
  // set.
  return fmt::format("{} Lv.{} (RefObj {}){}", Name, Level, ModelId, Deleting ? " [deleting]" : "");
}

void AddCharacterRows(OpcodeTable& table) {
  using enum SessionState;
  constexpr StateSet choosing{Authenticating, CharacterListAsked, CharacterSelection, JoiningGame};
  constexpr std::uint8_t logoutCategory = 15;

  table.Request<CharacterOp>({0x7007, "CharacterOp", choosing});
  table.Event<CharacterAnswer>({0xB007, "CharacterAnswer", choosing});
  table.Request<JoinGame>({0x7001, "JoinGame", {CharacterSelection}});
  // Also taken in JoiningGame, while the request may go out only in CharacterSelection.
  table.Event<JoinAnswer>({0xB001, "JoinAnswer", {CharacterSelection, JoiningGame}});
  // The category comes last in the row, so the server and mark before it must be written out.
  table.Request<Logout>(
      {0x7005, "Logout", InWorld, ServerKind::Agent, RowMark::None, logoutCategory});
  table.Event<LogoutCountdown>({0xB005, "LogoutCountdown", InWorld});
  table.Request<CancelLogout>(
      {0x7006, "CancelLogout", InWorld, ServerKind::Agent, RowMark::None, logoutCategory});
  table.Event<LogoutCancelled>({0xB006, "LogoutCancelled", InWorld});
  table.Event<LogoutDone>({0x4081, "LogoutDone", InWorld});
}

}  // namespace net
