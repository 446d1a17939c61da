/*
 * Sends the server a question at intervals and times the answer. The handlers set in OnSession
 * only note when the matching answer came. Tick turns that moment into a figure, sends the next
 * question and hands the figure to the kit. At most one question is pending, told from older ones
 * by its stamp.
 */
#include "features/menu/ping_watch.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "hud/hud_kit.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/packet_taken.h"

namespace features {

void PingWatch::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::PacketTaken>(
      [this](const net::PacketTaken& packet) { lay_ = packet.Waited.count(); }));
  heard_.push_back(session.On<net::PingAnswer>([this](const net::PingAnswer& answer) {
    if (answered_ || !waits_ || answer.Stamp != stamp_) return;
    answered_ = true;
    // Takes off the time that the packet lay waiting, which PacketTaken must have reported before
    // this answer is raised.
    cameAt_ = time_.Present() - lay_;
  }));
}

void PingWatch::Tick(double now) {
  // An answer that came behind another app says nothing of the line.
  if (now - std::exchange(tickedAt_, now) > Pause) waits_ = answered_ = false;
  if (!session_ || !session_->IsOnline()) {
    waits_ = answered_ = false;
    askedAt_ = ping_ = -1;
  } else {
    constexpr int Hangs = 1000;
    const auto since = [this](double moment) {
      return std::max(0, static_cast<int>(std::lround((moment - askedAt_) * 1000)));
    };
    if (std::exchange(answered_, false)) {
      ping_ = since(cameAt_);
      waits_ = false;
    } else if (waits_ && ping_ >= 0 && since(now) >= Hangs) {
      // With 80 ms known, 1.2 s of silence shows 1200; with nothing known yet it stays -1.
      ping_ = std::max(ping_, since(now));  // a line that hangs is seen to hang
    }
    if (!waits_ && (askedAt_ < 0 || now >= askedAt_ + Pause)) {
      // If Send yields false, waits_ stays off but askedAt_ still moves on, so the next try comes
      // after Pause.
      waits_ = session_->Send(net::Ping{++stamp_});
      askedAt_ = time_.Present();
    }
  }
  kit_.PingMs = ping_;
}

}  // namespace features
