/*
 * Brings guilds together and apart: founding, joining, unions, wars and points. Govern and
 * DealWithGuilds work through the guild window's callbacks instead of taps, while the companion is
 * led by orders in the chat that begin with "!as" and her name. No deed waits for an answer; each
 * looks at the guild as it stands now and takes a step from there, so a course such as founding
 * two guilds and then setting them against each other takes several calls.
 */
#include "dice/asking.h"
#include "dice/deeds.h"
#include "hud/windows/guild/guild_window.h"
#include "net/records/guild.h"
#include "net/records/guild_relations.h"
#include "net/records/own_groups.h"
#include "world/entities/entity_manager.h"

namespace dice {
namespace {

// Each asks first, so that whoever answers questions decides.
bool Govern(Player& player) {
  const auto* member = player.Any(player.Own().Guild->Members);
  if (!player.Hud().Guild || !member) return false;
  player.With = member->Name;
  hud::GuildWindow& window = *player.Hud().Guild;
  // Pointers to the window's own callbacks, split by what they take: these want a member's number,
  // those below want nothing. Any then gives a pointer to such a pointer, hence the two stars at
  // the call.
  const engine::Callback<void(std::uint32_t)>* const withHim[] = {
      &window.GivePost, &window.Elect, &window.Expel, &window.GiveNickname};
  const engine::Callback<void()>* const alone[] = {&window.WriteNotice, &window.Donate,
                                                   &window.Leave};
  if (player.OneIn(2))
    (**player.Any(withHim))(member->Number);
  else
    (**player.Any(alone))();
  return true;
}

// She joins the own guild, or founds one and asks him into it.
bool Join(Player& player) {
  // Her orders go through the chat, so without one she counts as absent.
  const std::uint32_t she = player.Hud().Chat ? player.Companion() : 0;
  if (she == 0) return false;
  const std::string orders = std::string("!as ") + Player::CompanionsName + " guild ";
  if (player.Own().Guild->InGuild && player.OneIn(2)) {
    // Invite takes no argument, so she has to be selected before it is called.
    player.Registry().Taps.SelectEntity(she);
    player.Hud().Guild->Invite();
  } else if (!player.Own().Guild->InGuild && player.OneIn(2)) {
    // Founded first, for she needs a guild before she can ask him into it.
    player.Say(orders + "found Larks");
    player.Say(orders + "invite " + player.Own().Name);
  } else {
    // Drawn without regard to how things stand, so an order may well make no sense, such as
    // leaving when she has no guild.
    const std::string deeds[] = {"found Larks", "invite " + player.Own().Name, "leave", "disband",
                                 "expel " + player.Own().Name};
    player.Say(orders + *player.Any(deeds));
  }
  return true;
}

// One of those that somebody in view belongs to, by his number; 0: none of another guild.
std::uint32_t OtherMaster(Player& player) {
  const std::uint32_t own = player.Own().Guild->GuildId;
  return player.Anybody([own](const world::EntityRecord& one) {
    // GuildId 0 means no guild; his own is left out as well.
    return one.Spawn.GuildId != 0 && one.Spawn.GuildId != own &&
           one.Spawn.GuildGrade == static_cast<std::uint8_t>(net::GuildPost::Master);
  });
}

// Any other guild will do: the master of that one answers, by his own dice or by his nature.
bool DealWithGuilds(Player& player) {
  const net::GuildInfo& guild = *player.Own().Guild;
  if (!player.Hud().Guild || !guild.InGuild) return false;
  hud::GuildWindow& window = *player.Hud().Guild;
  const auto* united = player.Any(guild.UnionGuilds);
  if (united && player.OneIn(6)) {
    player.With = united->Name;
    player.OneIn(2) ? window.United.Leave() : window.United.Expel(united->GuildId);
    return true;
  }
  if (const auto* war = player.Any(guild.WarOpponents); war && player.OneIn(6)) {
    player.With = war->Name;
    window.Wars.GiveUp(war->GuildId);
    return true;
  }
  const std::uint32_t master = OtherMaster(player);
  if (master == 0) return false;
  // A copy of the name, since it is used by checks that run later, when the entity may be gone.
  const std::string other = player.Registry().Entities.Find(master)->Spawn.GuildName;
  const net::GuildMember* self = net::OwnMembership(player.Own());
  const bool leads = self && self->Authority == net::GuildPost::Master;
  player.With = other;
  if (player.OneIn(3)) {
    player.Registry().Taps.SelectEntity(master);
    // The window is asked in any case, but a request is expected only if he leads his guild.
    if (leads)
      player.Sees.ExpectAsk<net::InviteToUnion>(
          other + " is asked into a union",
          [master](const net::InviteToUnion& ask) { return ask.UniqueId == master; });
    window.United.Invite();
  } else {
    const int hours = player.Dice.Integer(1, 4), stake = player.Dice.Integer(0, 3) * 10'000;
    // Read before Declare, which may open a question itself; afterwards it couldn't be told
    // whether one had been there before.
    const bool alone = !player.Hud().Questions.IsOpen();
    window.Wars.Declare({other, hours, stake});
    // Half the time he says yes at once. Otherwise the question is left open for whichever deed
    // answers it.
    if (leads && alone && player.OneIn(2))
      SayYesAndAsk<net::DeclareWar>(
          player, "He declares war on " + other,
          [=](const net::DeclareWar& ask) {
            return ask.Guild == other && ask.Hours == static_cast<std::uint32_t>(hours) &&
                   ask.Stake == static_cast<std::uint64_t>(stake);
          },
          [](Player& then) { return then.Own().Guild->InGuild; });
  }
  return true;
}

// He and she each lead a guild, as soon as they don't; then she deals with his. What a war has left
// for his comes by his word, too: the scribe is far.
bool MeetAnotherGuild(Player& player) {
  const std::uint32_t who = player.Hud().Chat ? player.Companion() : 0;
  if (who == 0) return false;
  // Says the lines in their order and notes the first one, so at least one must be given. It
  // returns true, which lets the deed end with it.
  const auto say = [&player](std::initializer_list<std::string> lines) {
    for (const std::string& line : lines) player.Say(line);
    player.With = *lines.begin();
    return true;
  };
  const std::string& own = player.Own().Name;
  const net::GuildMember* self = net::OwnMembership(player.Own());
  // The gold comes first, then the guild, which gets his own name.
  if (!self) return say({"!gold 500000", "!guild found " + own});
  // As a plain member he leaves one time in four; otherwise the deed is refused and he stays.
  if (self->Authority != net::GuildPost::Master) return player.OneIn(4) && say({"!leave"});
  const std::string& guild = player.Own().Guild->Name;
  const std::string she = std::string("!as ") + Player::CompanionsName + " ";
  const std::string& hers = player.Registry().Entities.Find(who)->Spawn.GuildName;
  if (hers.empty()) return say({she + "guild found Ravens", she + "gold 100000"});
  // In the same guild she can't be the other side, so she leaves; a later call finds her without
  // one and has her found Ravens.
  if (hers == guild) return say({she + "guild leave"});
  const std::string deeds[] = {
      she + "union invite " + own, she + "union leave",   she + "guildwar declare 1 5000 " + guild,
      she + "guildwar end",        she + "guildwar gold", "!guildwar gold"};
  return say({*player.Any(deeds)});
}

bool EarnPoints(Player& player) {
  if (!player.Hud().Chat) return false;
  player.Say("!guild points 1000");
  return true;
}

constexpr Deed Rows[] = {{"govern the guild", 12, Govern},
                         {"join a guild", 8, Join},
                         {"deal with other guilds", 16, DealWithGuilds},
                         {"meet another guild", 12, MeetAnotherGuild},
                         {"earn guild points", 1, EarnPoints}};

}  // namespace

std::span<const Deed> GuildDeeds() {
  return Rows;
}

}  // namespace dice
