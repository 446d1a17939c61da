#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "features/players/board_pages.h"
#include "hud/windows/party_match/party_match_window.h"

namespace net {
class GameSession;
}

namespace features {

class Chat;
class GameMessages;
class OwnParty;
class PartyKind;
class PlayerQuestions;

// The board where parties look for people: what is on it, whom the player has asked there, and the
// listing of his own party. Owned by the app; main thread only.
class PartyMatching {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    Chat& Talks;
    const PartyKind& Kind;
    const OwnParty& Party;
    PlayerQuestions& Questions;
  };
  explicit PartyMatching(const Services& services);

  void OnSession(net::GameSession& session);
  void OnOtherCharacter() { Forget(); }
  static constexpr bool RunsInBackground = true;  // whoever was asked answers there too
  void Tick(double now);
  void Check() const;

  void OpenWindow();

 private:
  using Listing = net::PartyMatchEntry;
  void FillWindow();
  hud::PartyMatchWindow::Board Shown() const;
  bool IsOwn(std::uint32_t number) const { return own_ && own_->Number == number; }
  void Search(const hud::PartyMatchWindow::Wish& wish);
  void Join(const Listing& listing);
  void JoinNext();  // of those that fit
  void EndWaiting(std::string_view why);
  void Register(net::MatchTerms terms);
  bool AnswerJoin(bool accepts);  // in place of the box; false: nobody asks
  void SendAnswer(bool accepts);
  void Hear(const net::MatchRegistered& answer, std::string_view news);
  void Hear(const net::MatchDeleted& deleted);
  void Hear(const net::MatchJoinAnswer& answer);
  void Hear(const net::PartyMatchJoinRequest& request);
  void FollowParty();
  void Tell(std::string_view key);
  void Forget();

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  BoardPages<Listing> pages_;
  std::optional<Listing> own_;
  std::uint32_t withdrawn_ = 0;  // the own one that the player, or a full party, has taken back
  struct Waiting {
    std::string Leader;
    double Until;  // real time since the start
  };
  std::optional<Waiting> asked_;
  struct Round {
    bool Searches;
    std::vector<Listing> Left;  // the next one last
  };
  std::optional<Round> round_;                         // he asks one after another
  std::optional<net::PartyMatchJoinRequest> request_;  // to the own party
  std::size_t members_ = 0;  // of the own party, as the page before him has them
  double now_ = 0;
  hud::PartyMatchWindow window_;
};

}  // namespace features
