#pragma once

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "net/records/invitations.h"

namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class PeopleInView;

// Whatever other players ask the own one, or the server for them, each in a box over the game. It
// runs out, the server calls it off, a newer one of its kind takes its place; a gate changes
// nothing, a lost connection ends it. Who knows what is asked says how: `On` for an `Invited`,
// `Ask` for a message of its own. Owned by the app; main thread only.
class PlayerQuestions {
 public:
  static constexpr bool RunsInBackground = true;  // they run out there too
  using Kind = net::InvitationKind;

  struct Words {
    std::string Text, Note;
  };
  struct Question : Words {
    std::function<void(bool accepts)> Answer;  // by the player; not called when it ends otherwise
    double Seconds = 30;                       // as long as the server waits
    std::string Title = {};
    bool TakesOver = true;  // the windows that are open make room
  };

  PlayerQuestions(hud::HudKit& kit, GameMessages& messages, const PeopleInView& people);

  // None: he doesn't want to be asked that, and it is refused without a word.
  void On(Kind kind, std::function<std::optional<Words>(const net::Invited&)> words);
  void Ask(Kind kind, Question question);
  void CallOff(Kind kind);
  bool IsAsked(Kind kind) const { return asked_.contains(net::AnsweredAs(kind)); }
  // Whose invitation of that kind an answer would be for now; 0: nobody's.
  std::uint32_t AskerOf(Kind kind) const;
  void Accept(Kind kind);  // as the player does in its box

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud) { hud_ = &hud; }
  void OnOtherCharacter();
  void Tick(double now);

 private:
  void Hear(const net::Invited& invited);
  void Send(Kind kind, bool accepts);
  const void* KeyOf(Kind kind) const { return &boxes_[static_cast<std::size_t>(kind)]; }

  hud::HudKit& kit_;
  GameMessages& messages_;
  const PeopleInView& people_;
  net::GameSession* session_ = nullptr;
  hud::GameHud* hud_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::map<Kind, std::function<std::optional<Words>(const net::Invited&)>> words_;
  struct Open {
    double Until = 0;  // real seconds since the start
    std::function<void(bool)> Answer = {};
    Kind Is = {};  // two kinds share an answer
    std::uint32_t Asker = 0;
  };
  std::map<Kind, Open> asked_;
  std::array<char, 16> boxes_{};  // known by their addresses
  double now_ = 0;
};

}  // namespace features
