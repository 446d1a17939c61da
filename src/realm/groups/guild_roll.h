#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "net/records/bags.h"
#include "net/records/guild.h"

namespace net {
struct SpawnRecord;
}

namespace realm {

struct PracticeCharacter;

struct Guild {
  static constexpr std::uint8_t StorageSlots = 150;

  net::GuildInfo Info;  // its members by their characters' numbers, online or not
  net::Bag Storage{.Items = {}, .Size = StorageSlots};
  std::uint32_t StorageWith = 0;  // the number of the member who has it open; 0: nobody
  std::uint64_t WarGold = 0;      // what a war has left, at the scribe's

  net::GuildMember* Find(std::uint32_t member);  // null: he isn't in it
  net::GuildMember* Find(std::string_view name);
  const net::GuildMember* Master() const;     // null: nobody is in it
  std::uint16_t WhyNotAtPeace() const;        // a war and its gold hold it; 0: it is free
  void Show(net::SpawnRecord& person) const;  // who is somebody of it
};

// All guilds, by numbers that no later one gets. Part of the `Realm`; what becomes of them is the
// business of the `GuildHall`.
class GuildRoll {
 public:
  GuildRoll();  // with those that the people about belong to

  Guild* Find(std::uint32_t number);  // null: there is none, or no more
  Guild* Find(std::string_view name);
  Guild* Of(const PracticeCharacter& one);  // null: he is in none
  Guild& Add(std::string name);
  void Remove(const Guild& guild);
  template <class Do>
  void Each(Do what) {
    for (auto& [number, guild] : all_) what(guild);
  }

 private:
  std::map<std::uint32_t, Guild> all_;
  std::uint32_t last_ = 0;
};

}  // namespace realm
