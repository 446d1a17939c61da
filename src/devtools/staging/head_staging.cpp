#include "devtools/staging/head_staging.h"

#include <array>

#include "devtools/staging/entity_staging.h"
#include "hud/game_hud.h"
#include "hud/windows/free_pvp/free_pvp_window.h"
#include "net/records/capes.h"
#include "net/records/own_character.h"
#include "world/entities/entity_manager.h"

namespace devtools {

using net::EntityKind;

namespace {

template <class Visit>
void EachPlayer(const Stage& stage, const Visit& visit) {
  stage.Entities().Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() == EntityKind::Character) visit(one.Spawn);
  });
}

}  // namespace

void StageCapes(const Stage& stage) {
  stage.Hear(net::CapeChanged{stage.Own().UniqueId, 1});
  std::uint8_t cape = 1;
  EachPlayer(stage, [&](const net::SpawnRecord& player) {
    stage.Hear(net::CapeChanged{player.UniqueId, cape});
    cape = cape == 1 ? 2 : 1;
  });
}

void StageFlags(const Stage& stage) {
  constexpr std::array Codes{"de", "tr", "es", "vn", "eg", "kr"};
  net::FlagsTold told;
  const auto tell = [&](const std::string& name) {
    told.Flags.push_back({name, Codes[told.Flags.size() % Codes.size()]});
  };
  tell(stage.Own().Name);
  EachPlayer(stage, [&](const net::SpawnRecord& player) { tell(player.Name); });
  stage.Hear(told);
}

void StageParty(Stage& stage) {
  constexpr std::uint32_t Pet = 10369;
  const auto* mate = stage.Entities().Entities.First(
      [](const world::EntityRecord& one) { return one.Kind() == EntityKind::Character; });
  if (!mate) return;
  const net::SpawnRecord& player = mate->Spawn;
  net::SpawnRecord pet;
  pet.Kind = EntityKind::Pet;
  pet.RefId = Pet;
  pet.UniqueId = stage.NewId();
  pet.Position = player.Position;
  pet.Position.X += 12;
  pet.HasOwner = true;
  pet.OwnerId = player.UniqueId;
  pet.OwnerName = player.Name;
  net::PartyReceived party;
  party.InParty = true;
  party.Members = {
      {.MemberId = 1,
       .UniqueId = stage.Own().UniqueId,
       .Name = stage.Own().Name,
       .Hp = 10,
       .Mp = 10},
      {.MemberId = 2, .UniqueId = player.UniqueId, .Name = player.Name, .Hp = 7, .Mp = 4}};
  party.OwnMemberId = party.LeaderId = 1;
  stage.Hear(party);
  stage.Entities().SpawnOrQueue(pet);
  StageTarget(stage, "monster");
}

void AddHeadStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Flag("-fakepk", SpawnsPlaced, [&stage] {
    stage.Own().PvpState = 3;
    stage.Own().PkToday = 2;
    stage.Own().PkPenalty = 120;
    stage.Hud().FreePvp->Open = true;
  });
  stage.Flag(
      "-fakepk", SpawnsPlaced, [&stage] { StageCapes(stage); }, 3);
  stage.Flag("-fakeflags", SpawnsPlaced, [&stage] { StageFlags(stage); });
  stage.Flag(
      "-fakeplates", SpawnsPlaced, [&stage] { StageParty(stage); }, 1);
}

}  // namespace devtools
