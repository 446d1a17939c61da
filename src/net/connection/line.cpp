#include "net/connection/line.h"

#include <array>
#include <deque>

namespace net {
namespace {

struct Side {
  std::deque<Packet> Coming;
  bool Listens = true;
};
using Sides = std::array<Side, 2>;

class LineEnd final : public Line {
 public:
  LineEnd(std::shared_ptr<Sides> sides, std::size_t own)
      : sides_(std::move(sides)), own_((*sides_)[own]), other_((*sides_)[1 - own]) {}
  LineEnd(const LineEnd&) = delete;
  LineEnd& operator=(const LineEnd&) = delete;
  ~LineEnd() override {
    own_.Listens = false;
    own_.Coming.clear();
  }

  void Send(Packet packet) override {
    if (!other_.Listens) return;
    sent_.push_back(packet.Opcode());
    packet.Lock();
    other_.Coming.push_back(std::move(packet));
  }
  std::optional<Packet> TryTakeReceived() override {
    if (own_.Coming.empty()) return std::nullopt;
    std::optional<Packet> first(std::move(own_.Coming.front()));
    own_.Coming.pop_front();
    return first;
  }
  std::size_t PendingCount() const override { return own_.Coming.size(); }
  std::optional<std::string> CloseReason() const override {
    if (other_.Listens) return std::nullopt;
    return "The other side has left";
  }
  std::vector<std::uint16_t> TakeSentOpcodes() override { return std::exchange(sent_, {}); }

 private:
  std::shared_ptr<Sides> sides_;
  Side &own_, &other_;
  std::vector<std::uint16_t> sent_;
};

}  // namespace

std::pair<std::shared_ptr<Line>, std::shared_ptr<Line>> JoinedLines() {
  const auto sides = std::make_shared<Sides>();
  return {std::make_shared<LineEnd>(sides, 0), std::make_shared<LineEnd>(sides, 1)};
}

}  // namespace net
