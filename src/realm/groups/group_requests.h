#pragma once

#include <string>

#include "net/records/guild.h"
#include "net/records/selection.h"
#include "realm/groups/invitations.h"
#include "realm/realm.h"
#include "realm/world/talks.h"

// How guilds and academies answer their members, and whoever orders made-up people about.
namespace realm {

// `deed` says why not, or 0; whoever has asked then hears of it in a `Failed`.
template <class Wish, class Failed, class Deed>
void AnswerOrRefuse(Realm& realm, Deed deed) {
  realm.On<Wish>([deed](Client& client, const Wish& wish) {
    if (const std::uint16_t code = deed(client, wish))
      client.Send(Failed{net::OpcodeTable::Game().RowOf<Wish>().Opcode, code});
  });
}

// Who keeps the books of guilds and academies, if he talks to the player now.
inline bool IsAtScribe(Realm& realm, const Client& client, std::uint32_t npc) {
  auto& talks = realm.Use<Talks>();
  const Entity* scribe = talks.PartnerOf(client, npc);
  return scribe && talks.IsOffered(*scribe, net::TalkOption::Guild);
}

template <class Wish>
void TellGuildRefusal(const PracticeCharacter& one, std::uint16_t code) {
  one.Send(net::GuildFailed{net::OpcodeTable::Game().RowOf<Wish>().Opcode, code});
}

// What has come of a guild's invitation. `join` says why not, or 0; then the guest reads it too,
// who has agreed and would wait.
template <class Wish, class Join>
void HearGuildReply(const PracticeCharacter& host, const PracticeCharacter& guest,
                    Invitations::Reply reply, Join join) {
  using enum Invitations::Reply;
  const std::uint16_t code = reply == Yes    ? join()
                             : reply == No   ? std::uint16_t{net::GuildInvitationRefused}
                             : reply == Over ? net::GroupAnswer::Over
                                             : std::uint16_t{net::GuildInvitationUnanswered};
  if (code == 0) return;
  TellGuildRefusal<Wish>(host, code);
  if (reply == Yes || reply == Over) TellGuildRefusal<Wish>(guest, code);
}

// All behind the first word: a name may have several.
inline std::string BehindFirstWord(const Order& order) {
  if (order.Words.size() < 2) return {};
  return std::string(order.Text.substr(order.Words[1].data() - order.Text.data()));
}

}  // namespace realm
