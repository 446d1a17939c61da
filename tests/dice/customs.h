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
#include "login/screen_choice.h"
#include "net/session/session_state.h"

namespace dice {

// What a player sees, hears and sends, and what it follows: a line after a message, a window after
// a press, a picture while he has a pet. No run knows by itself what is missing; many runs know
// how often it comes, which is for `CustomTable` to tell.
class Customs {
 public:
  void Join(Client& client);              // after each of its starts
  void Step(Client& client, double now);  // after each frame
  void Look(Client& client, const std::vector<engine::GuiShown>& picture);
  // Something has happened; `isCause`: others may come of it.
  void Tell(std::string_view what, bool isCause);
  std::string Counted() const;  // as a `CustomTable` takes it

 private:
  using Id = std::uint32_t;
  struct Cause {
    Id What;
    double At;
    std::vector<std::pair<Id, int>> Followed;
  };
  Id IdOf(std::string_view name);
  void HearPacket(Client& client, const net::Packet& packet, bool sent);
  void HearSession(Client& client);
  void HearPress(Client& client);
  void HearWindows(Client& client);
  void HearLines(Client& client);
  bool MayCount(Id cause);
  void Count(Id cause, Id effect, double came);
  void CountState(Client& client, Id cause);
  void EndMinute(Client& client);

  std::unordered_map<std::string, Id> ids_;
  std::vector<const std::string*> names_;
  std::vector<int> times_, lately_;            // of each cause; `lately_`: in this hour
  std::map<const net::OpcodeRow*, int> read_;  // messages of this hour
  std::unordered_map<std::uint64_t, double> came_;
  std::vector<std::pair<Id, bool>> now_;  // what has happened in this frame; true: a cause
  std::deque<Cause> causes_;              // of the last moment
  struct Asked {
    std::string Fields;
    double At = 0;
  };
  std::map<const net::OpcodeRow*, Asked> asked_;  // the last of each kind
  std::vector<bool> isEffect_, inMinute_;
  double minute_ = 0;
  int minutes_ = 0;
  net::SessionState session_ = {};
  login::StartScreen start_ = {};
  std::uint64_t logLines_ = 0, chatLines_ = 0;
  std::string notices_[3], question_;
  std::vector<std::pair<hud::HudWindow*, std::string_view>> windows_;
  std::vector<bool> open_;
};

}  // namespace dice
