#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/guild/guild_window.h"
#include "rules/guilds.h"

namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
struct Invited;
}  // namespace net

namespace features {

class GameMessages;
class PeopleInView;
class PlayerQuestions;

// The own guild, its window, and what its members do for it. Menu, chat, actions and the scribe's
// page call it. Owned by the app; main thread only.
class OwnGuild {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    const PeopleInView& People;
    PlayerQuestions& Questions;
  };
  explicit OwnGuild(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnOtherCharacter() { post_.reset(); }
  void Check() const;  // nobody is in it twice, and one at most leads it

  const net::GuildInfo& CurrentGuild() const;
  const net::GuildMember* Self() const;  // null: he is in none
  bool May(rules::GuildDeed deed) const;
  bool Allows(rules::GuildDeed deed);  // the same; else he reads why not
  void Refuse(std::uint16_t why);

  hud::GuildWindow& Window() { return window_; }
  void InviteToGuild(std::uint32_t id);  // the player, or whose pet it is; 0: nobody is there
  void ConfirmGuildLeave(std::uint32_t npc = 0);

 private:
  void SetUpGuildWindow();
  const net::GuildMember* Find(std::uint32_t member) const;
  // Once more behind a question: he may have gone meanwhile.
  void AboutMember(std::uint32_t member, std::string question, std::string note,
                   std::function<void(const net::GuildMember&)> yes);
  void AskExpulsion(std::uint32_t member);
  void AskNickname(std::uint32_t member);
  void AskGuildNameGrant(std::uint32_t member, const std::string& nickname);
  void GrantName();
  void AskPost(std::uint32_t member);
  void AskElection(std::uint32_t member);
  void AskDonation();
  void EditNotice();

  void HearResult(const net::GuildResult& result);
  void HearFailed(const net::GuildFailed& failed);
  void HearNickname(const net::NicknameGranted& granted);
  void OnGuildLeavePenalty(std::uint32_t seconds);
  void FollowPost();
  void Announce(std::string text);  // in a box that nobody has waited for

  const Services services_;
  net::GameSession* session_ = nullptr;
  hud::GameHud* hud_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::GuildWindow window_;
  std::optional<net::GuildPost> post_;  // as he knows it; none: he was in no guild
};

}  // namespace features
