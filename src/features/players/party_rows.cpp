#include "features/players/party_rows.h"

#include "features/messages/game_messages.h"
#include "features/messages/message_catalog.h"
#include "features/own/own_character.h"
#include "hud/game_hud.h"
#include "hud/layout/rects.h"
#include "hud/panels/pets/pet_frame.h"
#include "hud/panels/player/player_frame.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace features {

PartyRows::PartyRows(hud::HudKit& kit, OwnCharacterSource& own, GameMessages& messages)
    : own_(own), messages_(messages), panel_(kit) {
  panel_.InParty = [this] {
    const net::OwnCharacterState* own = own_.OwnCharacter();
    return own && own->Party->InParty && around_.Entities;
  };
  panel_.Mates = [this] { return Mates(); };
  panel_.Choose = [this](std::string_view name) { Choose(name); };
}

void PartyRows::OnHud(hud::GameHud& hud) {
  // The pet that fights hangs there too, and so do the own figures while they are open.
  panel_.Above = [&hud] {
    const engine::Rect own = hud.PlayerFrame ? hud.PlayerFrame->DrawnAt : engine::Rect();
    const engine::Rect pet = hud.PetFrame ? hud.PetFrame->DrawnAt : engine::Rect();
    return own.width > 0 && pet.width > 0 ? hud::UnionRect(own, pet) : own;
  };
  hud.PartyQuick = panel_;
}

std::span<const hud::PartyQuickPanel::Mate> PartyRows::Mates() {
  mates_.clear();
  const net::OwnCharacterState* own = own_.OwnCharacter();
  const world::EntityManager* registry = around_.Entities.Get();
  if (!own || !registry || !own->Party->InParty) return mates_;
  constexpr float Full = 10;  // of the gauges
  const world::EntityRecord* chosen = registry->Entities.Find(registry->Selected);
  for (const net::PartyMember& member : own->Party->Members) {
    if (member.Name == own->Name) continue;
    mates_.push_back({.Name = member.Name,
                      .Level = member.Level,
                      .Health = static_cast<float>(member.Hp) / Full,
                      .Mana = static_cast<float>(member.Mp) / Full,
                      .Leads = member.MemberId == own->Party->LeaderId,
                      .Dead = member.Dead != 0,
                      .Chosen = chosen && chosen->Spawn.Name == member.Name});
  }
  return mates_;
}

void PartyRows::Choose(std::string_view name) const {
  world::EntityManager* registry = around_.Entities.Get();
  if (!registry) return;
  if (const auto* seen = world::FindPlayerByName(*registry, name))
    return registry->Taps.SelectEntity(seen->UniqueId());
  messages_.AddSystemLogLine(messages_.ServerTextOf(NobodyThere));
}

}  // namespace features
