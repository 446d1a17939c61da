#include "voice/sound/voice_buffer.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace voice {
namespace {

constexpr double Memory = 10;        // seconds of arrivals that count
constexpr std::size_t Enough = 25;   // arrivals that say something
constexpr int BetweenMeasures = 10;  // packets
constexpr double Late = 0.98;        // of them all come in time
constexpr double Margin = 0.006, LongestDelay = 0.4;
constexpr double Step = 0.015;     // a quiet moment is left out, or lasts longer, beyond that
constexpr double FarBehind = 0.1;  // then speech is left out, too
constexpr int LongestGap = 25;     // frames: a pause is told of more often
constexpr std::size_t MostHeld = 100;

}  // namespace

void VoiceBuffer::Put(const VoicePacket& packet, double now) {
  const std::int64_t place = count_.Add(packet.Sequence);
  // Samples are counted in 32 bits, frames in 64.
  const auto time = static_cast<std::int32_t>(
      packet.Time - static_cast<std::uint32_t>(lastFrame_ * FrameSamples));
  const std::int64_t frame = lastFrame_ + time / FrameSamples;
  const double transit = now - static_cast<double>(frame) * FrameSeconds;
  if (!std::exchange(began_, true)) lastTransit_ = transit;
  jitter_ += (std::abs(transit - lastTransit_) - jitter_) / 16;
  lastTransit_ = transit;
  lastFrame_ = std::max(lastFrame_, frame);
  Measure(transit, now);
  if (plays_ && frame < next_) return;  // too late
  held_.try_emplace(frame, Held{place, {packet.Sound.begin(), packet.Sound.end()}});
  if (held_.size() > MostHeld) held_.erase(held_.begin());
}

void VoiceBuffer::Measure(double transit, double now) {
  while (!arrivals_.empty() && arrivals_.front().At < now - Memory) arrivals_.pop_front();
  const bool anew = arrivals_.empty();
  arrivals_.push_back({now, transit});
  soonest_ = anew ? transit : std::min(soonest_, transit);
  if (--untilMeasured_ > 0 || arrivals_.size() < Enough) return;
  untilMeasured_ = BetweenMeasures;
  std::vector<double> all;
  all.reserve(arrivals_.size());
  for (const Arrival& arrival : arrivals_) all.push_back(arrival.Transit);
  soonest_ = *std::ranges::min_element(all);
  const auto late =
      all.begin() + static_cast<std::ptrdiff_t>(Late * static_cast<double>(all.size() - 1));
  std::ranges::nth_element(all, late);
  delay_ = std::min(*late - soonest_ + Margin, LongestDelay);
}

double VoiceBuffer::Behind(double heard) const {
  return heard - (static_cast<double>(next_) * FrameSeconds + soonest_ + delay_ + Ahead);
}

void VoiceBuffer::LeaveOut() {
  if (const auto left = held_.find(next_++); left != held_.end()) {
    lastPlace_ = left->second.Place;
    held_.erase(left);
  }
}

VoiceBuffer::Piece VoiceBuffer::Next(double heard, bool quiet) {
  using enum Piece::Kind;
  if (!plays_) {
    if (held_.empty()) return {};
    next_ = held_.begin()->first;
    if (Behind(heard) < 0) return {};
    plays_ = true;
    lastPlace_ = held_.begin()->second.Place - 1;
  }
  while (Behind(heard) > FarBehind || (quiet && Behind(heard) > Step)) {
    LeaveOut();
    quiet = false;
  }
  const auto first = held_.begin();
  const bool here = first != held_.end() && first->first == next_;
  // The next one may still come, or a quiet moment may last a little longer.
  if ((quiet || !here) && Behind(heard) < -Step) return {.What = Gap};
  ++next_;
  if (here) {
    gaps_ = 0;
    lastPlace_ = first->second.Place;
    Piece piece{Sound, std::move(first->second.Sound)};
    held_.erase(first);
    return piece;
  }
  if (++gaps_ > LongestGap && held_.empty()) {
    plays_ = false;
    gaps_ = 0;
    return {};
  }
  const bool lost = first != held_.end() && first->second.Place > lastPlace_ + 1;
  if (lost && first->first == next_) return {Gap, first->second.Sound};
  return {.What = Gap};
}

}  // namespace voice
