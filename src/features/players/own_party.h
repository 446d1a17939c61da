#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/party/party_window.h"

namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
struct PartyInfo;
struct PartyItemRecord;
struct PartyMemberChanged;
}  // namespace net
namespace options {
class OptionsStore;
}

namespace features {

class GameMessages;
class PartyKind;
class PartyRows;
class PeopleInView;
class PlayerQuestions;

// The own party: who is asked along, who leaves, and what becomes of it. Menu, chat, actions and
// windows call it. Owned by the app; main thread only.
class OwnParty {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    options::OptionsStore& Options;
    PartyKind& Kind;
    const PartyRows& Rows;
    const PeopleInView& People;
    PlayerQuestions& Questions;
  };
  explicit OwnParty(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);

  const net::PartyInfo& CurrentParty() const;
  void InviteToParty(std::uint32_t id);  // the player, or whose pet it is; 0: nobody is there
  void InviteSelectedToParty();
  void LeaveParty();
  void ExpelFromParty(std::uint32_t member);
  std::uint32_t MemberOf(const std::string& name) const;  // 0: he isn't in it
  std::string TermsOf(std::uint8_t kind) const;           // in words

 private:
  void SetUpPartyWindow();
  void OnPartyItemGain(const net::PartyItemRecord& found);
  void TellFall(const net::PartyMemberChanged& change) const;
  void AskTerms();

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::PartyWindow window_;
};

}  // namespace features
