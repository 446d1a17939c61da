/*
 * Keeps the rows that the server sends for an NPC and adds them to the menu when that NPC is
 * talked to. A picked row goes back to the server as its line number, and what follows is left to
 * the server.
 */
#include "features/npc/custom_lines.h"

#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "features/npc/npc_talk.h"
#include "net/session/game_session.h"

namespace features {

NpcCustomLines::NpcCustomLines(NpcTalk& talk, NpcMenu& menu) : talk_(talk), menu_(menu) {
  menu_.AddRows([this](NpcMenu::Rows& rows) { AddTo(rows); });
}

void NpcCustomLines::OnSession(net::GameSession& session) {
  session_ = &session;
  lines_.clear();
  heard_.clear();
  heard_.push_back(session.On<net::NpcLines>([this](const net::NpcLines& told) {
    // Replaces what was known of this NPC; an empty list takes the rows away.
    lines_[told.NpcRef] = told.Lines;
    // The lines may arrive while the menu is already open, so it is drawn up again, but for this
    // NPC alone.
    if (told.NpcRef == talk_.NpcRef()) menu_.Refresh();
  }));
  heard_.push_back(
      session.On<net::SessionRestarted>([this](const net::SessionRestarted&) { lines_.clear(); }));
}

void NpcCustomLines::AddTo(NpcMenu::Rows& rows) {
  const auto found = lines_.find(talk_.NpcRef());
  if (found == lines_.end()) return;
  // The line number is copied into the action, since the list may be replaced before the pick. The
  // mask drops the top byte of the colour: 0x80FF0000 becomes 0xFF0000.
  for (const net::CustomMenuEntry& entry : found->second)
    rows.push_back({.Text = entry.Label,
                    .Act = [this, line = entry.Line] { PickNpcCustomLine(line); },
                    .Ink = engine::Color::Rgb(entry.Color & 0xFFFFFF)});
}

void NpcCustomLines::PickNpcCustomLine(std::uint8_t line) {
  engine::LogGame(fmt::format("NPC custom line {} picked on {}", line, talk_.NpcId()));
  session_->Send(net::PickNpcLine{talk_.NpcId(), line});
}

}  // namespace features
