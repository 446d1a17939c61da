#include "features/menu/ping_watch.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "hud/hud_kit.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace features {

void PingWatch::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::PingAnswer>([this](const net::PingAnswer& answer) {
    answered_ = answered_ || (waits_ && answer.Stamp == stamp_);
  }));
}

void PingWatch::Tick(double now) {
  // An answer that came behind another app says nothing of the line.
  if (now - std::exchange(tickedAt_, now) > Pause) waits_ = answered_ = false;
  if (!session_ || !session_->IsOnline()) {
    waits_ = answered_ = false;
    askedAt_ = ping_ = -1;
  } else {
    const int passed = static_cast<int>(std::lround((now - askedAt_) * 1000));
    if (std::exchange(answered_, false)) {
      ping_ = passed;
      waits_ = false;
    } else if (waits_ && ping_ >= 0) {
      ping_ = std::max(ping_, passed);  // a line that hangs is seen to hang
    }
    if (!waits_ && (askedAt_ < 0 || now >= askedAt_ + Pause)) {
      waits_ = session_->Send(net::Ping{++stamp_});
      askedAt_ = now;
    }
  }
  kit_.PingMs = ping_;
}

}  // namespace features
