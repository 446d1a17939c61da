#include "devtools/staging/party_staging.h"

#include <algorithm>

#include "engine/platform/numbers.h"
#include "net/records/own_character.h"
#include "net/records/party.h"

namespace devtools {

TakeBack StageParty(const Stage& stage, int others) {
  constexpr struct {
    const char* Name;
    std::uint8_t Level, Hp, Mp;
  } Mates[] = {{"Isolde", 33, 9, 7}, {"Corvin", 35, 8, 3}, {"Tamsin", 34, 5, 6},
               {"Edda", 31, 10, 10}, {"Piers", 36, 3, 8},  {"Anwen", 30, 0, 0},
               {"Joss", 34, 7, 2}};
  const net::OwnCharacterState& own = stage.Own();
  const net::PartyReceived before{*own.Party};
  net::PartyReceived party;
  party.InParty = true;
  party.OwnMemberId = 1;
  party.LeaderId = std::min(others, 2) + 1;
  party.MaxMembers = 8;
  party.Members.push_back({.MemberId = 1,
                           .UniqueId = own.UniqueId,
                           .Name = own.Name,
                           .Level = own.Level,
                           .Hp = 10,
                           .Mp = 10});
  for (const auto& mate : Mates) {
    if (static_cast<int>(party.Members.size()) > others) break;
    party.Members.push_back({.MemberId = static_cast<std::uint32_t>(party.Members.size() + 1),
                             .Name = mate.Name,
                             .Level = mate.Level,
                             .Hp = mate.Hp,
                             .Mp = mate.Mp,
                             .Dead = mate.Hp == 0});
  }
  const auto join = [&stage](const net::PartyReceived& which) {
    stage.Change([&which](net::OwnCharacterState& his) { *his.Party = which; });
  };
  join(party);
  return [join, before] { join(before); };
}

void AddPartyStaging(Stage& stage) {
  stage.Value("-fakeparty", app::SwitchMoment::HudBuilt, [&stage](const std::string& others) {
    constexpr int Many = 7;
    StageParty(stage, others == "many" ? Many : engine::ParseInteger<int>(others).value_or(3));
  });
}

}  // namespace devtools
