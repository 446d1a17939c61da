/*
 * Checks that orders with lasting consequences follow a question that named the right person or
 * guild. A look at the HUD each frame remembers the question that is open and when it was last
 * seen. When such an order goes out, its handler turns the order's number into a name where needed
 * and hands it to one common check, which compares both the time and the text.
 */
#include <fmt/format.h>
#include <memory>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "hud/game_hud.h"
#include "net/records/academy.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/guild_relations.h"
#include "net/records/own_character.h"

namespace dice {
namespace {

template <class List>
std::string NameIn(const List& list, auto number, auto field) {
  // A number that isn't in the list gives an empty name. The check below then asks only for a
  // recent question, since an empty text is found in any other.
  const auto found = std::ranges::find(list, number, field);
  return found == list.end() ? std::string() : found->Name;
}

// What can't be taken back asks first, and is done to whomever the question was about.
void IsAskedFirst(Witness& see) {
  // The time starts at -1 so that an order sent before any question fails: at 0.1 the limit is
  // -0.2, which is still later.
  struct Question {
    std::string Text;
    double At = -1;
  };
  const auto last = std::make_shared<Question>();
  see.EachFrame([&see, last] {
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    // The time is renewed while the question stays open, so after it closes it tells when it was
    // last seen, however long he thought about it.
    if (hud && hud->Questions.IsOpen()) *last = {hud->Questions.Shown().Text, see.Now()};
  });
  const auto about = [&see, last](std::string_view what, const std::string& whom) {
    constexpr double Frame = 0.3;
    // The order may go out just after the box has closed. Seen last at 10.0, a question still
    // counts for an order at 10.2, but not for one at 10.4.
    if (last->At < see.Now() - Frame)
      see.Fail(fmt::format("He {} {}, and wasn't asked whether he wants that", what, whom));
    else if (last->Text.find(whom) == std::string::npos)
      see.Fail(fmt::format("He {} {}, and was asked: {}", what, whom, last->Text));
  };
  // Looks the guild up at each order, so the names come from the list as it stands then. It needs
  // a character who is in a guild.
  const auto guild = [&see]() -> const net::GuildInfo& {
    return *see.Client.Session().OwnCharacter().Guild;
  };
  see.Asks<net::ExpelFromGuild>(
      [about](const net::ExpelFromGuild& ask) { about("expels", ask.Name); });
  see.Asks<net::PassMaster>([=](const net::PassMaster& ask) {
    about("elects", NameIn(guild().Members, ask.Member, &net::GuildMember::Number));
  });
  // One question has to contain both the member's name and the new nickname, as both checks read
  // the same remembered text.
  see.Asks<net::GrantNickname>([=](const net::GrantNickname& ask) {
    about("names", NameIn(guild().Members, ask.Member, &net::GuildMember::Number));
    about("names him", ask.Nickname);
  });
  // Several members can get posts by one order, and the one question must name each of them.
  see.Asks<net::SetPositions>([=](const net::SetPositions& ask) {
    for (const net::GuildPosition& one : ask.Positions)
      about("gives a post to", NameIn(guild().Members, one.Member, &net::GuildMember::Number));
  });
  see.Asks<net::DisbandGuild>(
      [about](const net::DisbandGuild&) { about("disbands his guild", ""); });
  see.Asks<net::LeaveGuild>([about](const net::LeaveGuild&) { about("leaves his guild", ""); });
  see.Asks<net::DeclareWar>([about](const net::DeclareWar& ask) { about("attacks", ask.Guild); });
  see.Asks<net::GuildService>([=](const net::GuildService& ask) {
    about("gives up", NameIn(guild().WarOpponents, ask.Number, &net::GuildWar::GuildId));
  });
  see.Asks<net::ExpelUnionGuild>([=](const net::ExpelUnionGuild& ask) {
    about("expels", NameIn(guild().UnionGuilds, ask.GuildId, &net::UnionGuild::GuildId));
  });
  see.Asks<net::LeaveUnion>([=](const net::LeaveUnion&) { about("leaves", guild().UnionName); });
  see.Asks<net::ExpelFromAcademy>(
      [about](const net::ExpelFromAcademy& ask) { about("expels", ask.Name); });
  see.Asks<net::Graduate>([about](const net::Graduate& ask) { about("sends away", ask.Name); });
  see.Asks<net::LeaveAcademy>(
      [about](const net::LeaveAcademy&) { about("leaves his academy", ""); });
  see.Asks<net::DissolveAcademy>(
      [about](const net::DissolveAcademy&) { about("dissolves his academy", ""); });
  see.Asks<net::PassAcademyBuff>(
      [about](const net::PassAcademyBuff&) { about("passes a blessing on", ""); });
  see.Asks<net::DeleteFriend>([=, &see](const net::DeleteFriend& ask) {
    about("parts from", NameIn(see.Client.Session().OwnCharacter().Friends->Friends, ask.Number,
                               &net::FriendEntry::Number));
  });
}

constexpr Rule Rows[] = {IsAskedFirst};

}  // namespace

std::span<const Rule> SecondThoughtRules() {
  return Rows;
}

}  // namespace dice
