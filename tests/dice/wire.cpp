/*
 * Holds packets back in two queues, one for each direction, until each is due. There is no timer:
 * Flow moves them, and it runs only within Send and TryTakeReceived, so the client must keep
 * calling these. Once line_ is null nothing more is sent or fetched, but what has already been
 * queued for the client can still be taken.
 */
#include "dice/wire.h"

#include <algorithm>
#include <utility>

namespace dice {

Wire::Wire(std::shared_ptr<net::Line> line, std::function<double()> now, Network& network,
           Leave leave)
    : line_(std::move(line)), now_(std::move(now)), network_(network), leave_(std::move(leave)) {}

void Wire::Cut(std::string why) {
  line_.reset();
  why_ = std::move(why);
}

double Wire::DueAfter(const std::deque<Way>& way) const {
  // Never due before its predecessor, or a shorter Delay would change the order: sent at 10 with a
  // delay of 2, due at 12; sent at 11 with 0.5, due at 12 as well, not at 11.5.
  const double due = std::max(now_(), network_.DeadUntil) + network_.Delay;
  return way.empty() ? due : std::max(due, way.back().Due);
}

void Wire::Flow() {
  if (!line_) return;
  const double now = now_();
  while (auto packet = line_->TryTakeReceived())
    coming_.push_back({now, DueAfter(coming_), std::move(*packet)});
  if (now < network_.DeadUntil) {
    // As long as a connection waits for a word that its bytes have come.
    constexpr double Patience = 25;
    if (deadSince_ < 0) deadSince_ = now;
    // Patience counts from the first Flow that finds the network dead, not from when it died.
    // Until then whatever is due in sent_ waits, too.
    if (now - deadSince_ < Patience) return;
    leave_(std::exchange(line_, nullptr));
    why_ = "Nobody confirms what is sent";
    return;
  }
  deadSince_ = -1;
  for (; !sent_.empty() && sent_.front().Due <= now; sent_.pop_front())
    line_->Send(std::move(sent_.front().Message));
}

void Wire::Send(net::Packet packet) {
  if (!line_) return;
  sent_.push_back({now_(), DueAfter(sent_), std::move(packet)});
  Flow();
}

std::optional<net::Packet> Wire::TryTakeReceived() {
  Flow();
  if (coming_.empty() || coming_.front().Due > now_()) return std::nullopt;
  std::optional<net::Packet> first(std::move(coming_.front().Message));
  network_.Late = std::max(network_.Late, now_() - coming_.front().Sent);
  coming_.pop_front();
  ++network_.Heard;
  return first;
}

std::size_t Wire::PendingCount() const {
  const double now = now_();
  return static_cast<std::size_t>(
      std::ranges::count_if(coming_, [now](const Way& one) { return one.Due <= now; }));
}

std::optional<std::string> Wire::CloseReason() const {
  if (!line_) return why_;
  // While the line stands, its end is told only after the last packet has been taken; after a cut
  // why_ is told at once.
  return coming_.empty() ? line_->CloseReason() : std::nullopt;
}

std::vector<std::uint16_t> Wire::TakeSentOpcodes() {
  return line_ ? line_->TakeSentOpcodes() : std::vector<std::uint16_t>();
}

}  // namespace dice
