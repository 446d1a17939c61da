#pragma once

#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "net/session/opcode_table.h"
#include "realm/client.h"
#include "realm/groups/guild_roll.h"
#include "realm/groups/invitations.h"
#include "rules/guilds.h"

namespace realm {

class Realm;

// Guilds are founded, filled, governed and ended here. Each deed answers with a refusal, or 0 when
// it is done; then whoever is concerned has heard of it, and who is away finds it at his next
// login.
class GuildHall {
 public:
  static constexpr std::chrono::days WaitsAfterLeaving{3};

  explicit GuildHall(Realm& realm);

  // Somebody comes into the realm who says by his state that he belongs to one.
  void Enlist(PracticeCharacter& one);
  void Strike(PracticeCharacter& one);  // he is out of it, whatever his post was

  std::uint16_t Found(PracticeCharacter& founder, const std::string& name);
  std::uint16_t Disband(PracticeCharacter& master);
  void End(const Guild& guild);  // whatever it still has
  std::uint16_t LevelUp(PracticeCharacter& master);

  std::uint16_t Invite(PracticeCharacter& asker, const PracticeCharacter* asked);
  std::uint16_t Join(PracticeCharacter& host, PracticeCharacter& guest);
  std::uint16_t Leave(PracticeCharacter& member);
  std::uint16_t Expel(PracticeCharacter& by, std::string_view member);

  std::uint16_t Nickname(PracticeCharacter& by, const net::GrantNickname& wish);
  std::uint16_t Donate(PracticeCharacter& member, std::uint32_t points);
  std::uint16_t WriteNotice(PracticeCharacter& by, const net::SetGuildNotice& notice);
  std::uint16_t GivePosts(PracticeCharacter& by, const std::vector<net::GuildPosition>& posts);
  std::uint16_t PassMaster(PracticeCharacter& master, std::uint32_t member);

  // For what guilds have with each other.
  // Whoever may do that in his guild; else why not.
  struct Agent {
    Guild* Of = nullptr;
    net::GuildMember* Self = nullptr;
    std::uint16_t Refusal = 0;
  };
  Agent AgentFor(const PracticeCharacter& one, rules::GuildDeed deed);
  PracticeCharacter* MasterOf(const Guild& guild);  // null: he isn't here
  void TellHead(const Guild& guild);                // all of it, to all
  void TellNews(const Guild& guild, std::string_view key, std::string argument,
                const PracticeCharacter* except = nullptr);
  void TellMaster(const Guild& guild, std::string_view key, std::string argument);  // also later
  void ShowNames(const Guild& guild);  // over the heads of its people
  engine::Event<const Guild&> Ending;
  engine::Event<const Guild&, const PracticeCharacter&> Parted;  // he is in it no more

 private:
  using Change = net::GuildMemberChanged::Change;
  std::uint16_t WhyNoNewcomer(const Guild* guild, PracticeCharacter& guest);

  net::GuildMember& Add(Guild& guild, PracticeCharacter& one);
  void Remove(Guild& guild, PracticeCharacter& one, Change how);
  void Appoint(Guild& guild, net::GuildMember& member, net::GuildPost post);
  void Fill(PracticeCharacter& one);            // what his state and his account know of it
  void ShowOver(const PracticeCharacter& one);  // his head, to whoever sees it
  void TellAll(const Guild& guild, const net::GuildMember& changed);
  void TellOne(PracticeCharacter& one, std::string_view key, std::string argument);
  template <class Message>
  void Tell(const Guild& guild, const Message& message, const PracticeCharacter* except = nullptr);

  void Come(PracticeCharacter& one);
  void SetOnline(PracticeCharacter& one, bool online);
  void FollowLevels();

  Realm& realm_;
};

}  // namespace realm
