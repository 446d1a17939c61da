#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "dice/client.h"
#include "engine/gui/gui_system.h"
#include "hud/registry/hud_window.h"

namespace dice {

// How often each thing has happened, and how often another one has come of it at once.
struct CustomTable {
  struct Pair {
    int Followed = 0, Twice = 0;
  };
  std::map<std::string, int> Times;
  std::map<std::pair<std::string, std::string>, Pair> Pairs;  // first what it came of

  void Add(const CustomTable& other);
  std::string Text() const;
  static CustomTable Read(std::string_view text);
  // What happens often enough for a long series to miss it.
  CustomTable Lasting() const;
};

// What a player sees, hears and sends, and what it follows: a line after a message, a window after
// a press, a picture while he has a pet. No run knows by itself what is missing; many runs know
// what has always come.
class Customs {
 public:
  void Join(Client& client);              // after each of its starts
  void Step(Client& client, double now);  // after each frame
  void Look(Client& client, const std::vector<engine::GuiShown>& picture);
  CustomTable Table() const;

 private:
  using Id = std::uint32_t;
  struct Cause {
    Id What;
    double At;
    std::vector<std::pair<Id, int>> Followed;
  };
  using Pair = CustomTable::Pair;
  Id IdOf(std::string_view name);
  void Tell(std::string_view what, bool isCause);
  void HearPacket(Client& client, const net::Packet& packet, bool sent);
  void HearPress(Client& client);
  void HearWindows(Client& client);
  void HearLines(Client& client);
  bool MayCount(Id cause);
  void Count(Id cause, Id effect, int times);
  void EndHour();

  std::unordered_map<std::string, Id> ids_;
  std::vector<const std::string*> names_;
  std::vector<int> times_, lately_;            // of each cause; `lately_`: in this hour
  std::map<const net::OpcodeRow*, int> read_;  // messages of this hour
  std::unordered_map<std::uint64_t, Pair> pairs_;
  std::vector<std::pair<Id, bool>> now_;  // what has happened in this frame; true: a cause
  std::deque<Cause> causes_;              // of the last moment
  std::vector<bool> inHour_;
  double hour_ = 0;
  std::uint64_t logLines_ = 0, chatLines_ = 0;
  std::string notices_[3], question_;
  std::vector<std::pair<hud::HudWindow*, std::string_view>> windows_;
  std::vector<bool> open_;
};

// What doesn't come any more, or comes twice, a line each; empty: all is as it used to be.
std::string BrokenCustoms(const CustomTable& known, const CustomTable& now);

}  // namespace dice
