#include "net/connection/held_packets.h"

#include <fmt/format.h>
#include <utility>

namespace net {
namespace {

constexpr std::size_t MostHeld = 1'024;

}  // namespace

HeldPackets::HeldPackets(std::string owner, std::size_t perSecond,
                         std::function<void(std::string)> log)
    : owner_(std::move(owner)), perSecond_(perSecond), log_(std::move(log)), window_(perSecond) {}

void HeldPackets::Add(Packet packet) {
  if (perSecond_ > 0 && packets_.size() >= MostHeld) {
    log_(fmt::format("{}: more than {} packets held, 0x{:04X} dropped", owner_, MostHeld,
                     packet.Opcode()));
    return;
  }
  packets_.push_back(std::move(packet));
}

std::optional<Packet> HeldPackets::Next(Time now) {
  if (packets_.empty()) {
    limited_ = false;
    return {};
  }
  if (!window_.TryTake(now)) {
    if (!std::exchange(limited_, true))
      log_(fmt::format("{}: over {} packets in one second, holding from 0x{:04X}", owner_,
                       perSecond_, packets_.front().Opcode()));
    return {};
  }
  std::optional<Packet> next = std::move(packets_.front());
  packets_.pop_front();
  return next;
}

std::optional<HeldPackets::Time> HeldPackets::NextFree() const {
  return limited_ ? std::optional(window_.NextFree()) : std::nullopt;
}

}  // namespace net
