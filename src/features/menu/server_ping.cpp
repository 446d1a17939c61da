/*
 * Sends the time of asking as the stamp of a ping and, when the same stamp comes back, gives the
 * HUD the difference.
 */
#include "features/menu/server_ping.h"

#include "engine/core/clock.h"
#include "hud/game_hud.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace features {

std::uint32_t ServerPing::Now() const {
  // Wraps at 2^32, which the unsigned difference survives: asked at 4294967290 and answered at 10
  // gives 16.
  return static_cast<std::uint32_t>(static_cast<std::uint64_t>(time_.RealTime() * 1000));
}

void ServerPing::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_ = session.On<net::PingAnswer>([this](const net::PingAnswer& answer) {
    if (hud_ && answer.Stamp == asked_) hud_->PingMs = static_cast<std::int32_t>(Now() - asked_);
  });
}

void ServerPing::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  // Lets a new HUD get its first figure without sitting out the pause.
  nextAt_ = 0;
}

void ServerPing::Tick(double now) {
  constexpr double Pause = 5;
  if (!hud_ || now < nextAt_ || !session_->IsInWorld()) return;
  nextAt_ = now + Pause;
  asked_ = Now();
  session_->Send(net::Ping{asked_});
}

void ServerPing::OnLeaveWorld() {
  hud_ = nullptr;
}

}  // namespace features
