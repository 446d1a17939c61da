/*
 * Keeps the guilds in a map under numbers that only rise, and finds them by number, by name or by
 * a member. Who belongs to a guild is a plain list in its Info, searched from the front for a
 * number, a name or a post. Nothing here asks whether a change is allowed or tells anybody of it.
 */
#include "realm/groups/guild_roll.h"

#include <algorithm>
#include <utility>

#include "engine/platform/texts.h"
#include "net/records/spawn_record.h"
#include "realm/entry/accounts.h"

namespace realm {

net::GuildMember* Guild::Find(std::uint32_t member) {
  const auto found = std::ranges::find(Info.Members, member, &net::GuildMember::Number);
  return found == Info.Members.end() ? nullptr : &*found;
}

// A member's name must match to the letter, while the roll below finds a guild whatever the case
// of its name.
net::GuildMember* Guild::Find(std::string_view name) {
  const auto found = std::ranges::find(Info.Members, name, &net::GuildMember::Name);
  return found == Info.Members.end() ? nullptr : &*found;
}

const net::GuildMember* Guild::Master() const {
  const auto found =
      std::ranges::find(Info.Members, net::GuildPost::Master, &net::GuildMember::Authority);
  return found == Info.Members.end() ? nullptr : &*found;
}

// A war that goes on is named before gold that waits, so a guild with both answers GuildIsAtWar.
std::uint16_t Guild::WhyNotAtPeace() const {
  if (!Info.WarOpponents.empty()) return net::GuildIsAtWar;
  return WarGold > 0 ? net::WarGoldWaits : std::uint16_t{0};
}

void Guild::Show(net::SpawnRecord& person) const {
  person.GuildId = Info.GuildId;
  person.GuildName = Info.Name;
  person.UnionName = Info.UnionName;
}

GuildRoll::GuildRoll() {
  constexpr struct {
    const char *Name, *Union;
    std::uint8_t Level;
  } OfTheVale[] = {
      {"Night Watch", "", 2}, {"Weavers", "Loom", 3}, {"Salt Road", "Loom", 2}, {"Millers", "", 4}};
  for (const auto& known : OfTheVale) {
    net::GuildInfo& guild = Add(known.Name).Info;
    guild.UnionName = known.Union;
    guild.Level = known.Level;
  }
}

Guild* GuildRoll::Find(std::uint32_t number) {
  const auto found = all_.find(number);
  return found == all_.end() ? nullptr : &found->second;
}

Guild* GuildRoll::Find(std::string_view name) {
  const auto found = std::ranges::find_if(all_, [name](const auto& one) {
    return engine::EqualIgnoringCase(one.second.Info.Name, name);
  });
  return found == all_.end() ? nullptr : &found->second;
}

Guild* GuildRoll::Of(const PracticeCharacter& one) {
  const auto found = std::ranges::find_if(
      all_, [&one](auto& guild) { return guild.second.Find(one.Number) != nullptr; });
  return found == all_.end() ? nullptr : &found->second;
}

Guild& GuildRoll::Add(std::string name) {
  // The count rises first, so the constructor's four guilds get 1 to 4, and 0 stays free to mean
  // no guild, as GuildWars::End takes it.
  Guild& guild = all_[++last_];
  guild.Info.InGuild = true;
  guild.Info.GuildId = last_;
  guild.Info.Name = std::move(name);
  guild.Info.Level = 1;
  return guild;
}

void GuildRoll::Remove(const Guild& guild) {
  // A reference to the guild in the map is dead after this; those to the other guilds stay good.
  all_.erase(guild.Info.GuildId);
}

}  // namespace realm
