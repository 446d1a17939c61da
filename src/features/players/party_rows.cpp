/*
 * Keeps one row for each member of the own party and feeds them to the quick panel. Follow
 * rewrites the rows from the party record whenever party or guild change; Tick then adds what the
 * client sees for itself, such as distance, buffs and who is chosen, and puts live figures in the
 * player's own row. Row i belongs to member i, which both rely on and Check verifies. Without a
 * world around, Tick and Choose do nothing and the panel counts as out of a party.
 */
#include "features/players/party_rows.h"

#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <stdexcept>

#include "features/heads/player_flags.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "hud/game_hud.h"
#include "hud/layout/rects.h"
#include "hud/panels/pets/pet_frame.h"
#include "hud/panels/player/player_frame.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/world_terrain.h"

namespace features {
namespace {

// A member's health and mana come in tenths: 7 becomes 0.7, on the same scale as ShareOf.
constexpr float Tenth = 0.1f;

float ShareOf(std::uint32_t now, std::uint32_t most) {
  // With a maximum of 0 the bar is full, which also avoids dividing by zero. 50 of 200 gives 0.25.
  return most == 0 ? 1 : static_cast<float>(now) / static_cast<float>(most);
}

}  // namespace

PartyRows::PartyRows(const Services& services) : services_(services), panel_(services.Kit) {
  panel_.InParty = [this] { return !mates_.empty() && around_.Entities; };
  panel_.Mates = [this] { return Mates(); };
  panel_.BuffsShown = [this] { return services_.Options.Current().QuickPartyBuff; };
  panel_.Choose = [this](std::uint32_t number) { Choose(number); };
}

void PartyRows::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.Has(net::OwnPart::Party) || changed.Has(net::OwnPart::Guild)) Follow();
  }));
}

void PartyRows::OnHud(hud::GameHud& hud) {
  // The pet that fights hangs there too, and so do the own figures while they are open.
  panel_.Above = [&hud] {
    // A frame that is missing or has no width counts as not drawn. Both are joined only when both
    // are there; otherwise the player's own rectangle is used, even an empty one.
    const engine::Rect own = hud.PlayerFrame ? hud.PlayerFrame->DrawnAt : engine::Rect();
    const engine::Rect pet = hud.PetFrame ? hud.PetFrame->DrawnAt : engine::Rect();
    return own.width > 0 && pet.width > 0 ? hud::UnionRect(own, pet) : own;
  };
  hud.PartyQuick = panel_;
}

// Texts go where others of the same place were: nothing is made anew with each blow.
void PartyRows::Follow() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const net::PartyInfo* party = own && own->Party->InParty ? &*own->Party : nullptr;
  // Out of a party this drops every row. Otherwise the rows stay where they are, and what isn't
  // set below, such as Buffs and Distance, is left for Tick to fill.
  mates_.resize(party ? party->Members.size() : 0);
  for (std::size_t i = 0; i < mates_.size(); ++i) {
    const net::PartyMember& member = party->Members[i];
    hud::PartyMate& mate = mates_[i];
    mate.Number = member.MemberId;
    mate.Name = member.Name;
    mate.Level = member.Level;
    mate.Health = member.Hp * Tenth;
    mate.Mana = member.Mp * Tenth;
    // The player is recognized by name, and Tick and Check go by this mark.
    mate.Own = member.Name == own->Name;
    // Nobody is told in his party that he has joined one.
    mate.Guild = mate.Own ? own->Guild->Name : member.GuildName;
    mate.Leads = member.MemberId == party->LeaderId;
    mate.Dead = member.Dead;
    // Region 0 means that there is no position for him. The own row is exempt, whatever its record
    // says.
    mate.Lost = !mate.Own && member.Position.Region == 0;
  }
}

// Distances are within one dungeon, or under the open sky.
bool PartyRows::IsInThisPlace(const net::PartyMember& member) const {
  const net::Place& place = member.Position;
  // Needs an own character; Tick has made sure of one before it comes here.
  if (member.WorldId != services_.Own.OwnCharacter()->WorldId) return false;
  return around_.World->IsDungeon() ? place.Region == around_.World->DungeonId()
                                    : !place.InDungeon();
}

void PartyRows::Look(hud::PartyMate& mate, const net::PartyMember& member) const {
  constexpr float Meter = 10;
  const world::EntityManager& registry = *around_.Entities;
  // Somebody in view is measured by his entity, and only then are his buffs known. Otherwise the
  // position in the party record serves, if it is in the same place.
  const world::EntityRecord* seen = registry.Entities.Find(member.UniqueId);
  mate.Buffs.clear();
  if (seen)
    for (const net::SpawnBuff& buff : seen->Spawn.Buffs) mate.Buffs.push_back(buff.SkillId);
  const world::Figure* own = registry.OwnFigure();
  const auto at = seen                    ? std::optional(seen->Position)
                  : IsInThisPlace(member) ? registry.RegionToWorld(member.Position)
                                          : std::nullopt;
  // Ten units make a meter, so 250 units show as 25. -1 means that the distance can't be told.
  mate.Distance = own && at ? glm::distance(own->Position, *at) / Meter : -1;
}

void PartyRows::Tick(double now) {
  constexpr double BetweenLooks = 0.25;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own || !around_.Entities) return;
  const auto& members = own->Party->Members;
  // Distances, buffs and flags are looked up about four times a second; the choice and the own
  // figures follow each tick.
  const bool looks = now - lookedAt_ > BetweenLooks;
  if (looks) lookedAt_ = now;
  // The members are read directly while the rows wait for the change to be announced, so the
  // shorter of the two sets the bound.
  for (std::size_t i = 0; i < std::min(mates_.size(), members.size()); ++i) {
    hud::PartyMate& mate = mates_[i];
    if (mate.Own) {
      // Replaces the tenths that Follow wrote with the exact share, so his own bar moves finely.
      mate.Health = ShareOf(own->Hp, own->MaxHp);
      mate.Mana = ShareOf(own->Mp, own->MaxMp);
      mate.Level = own->Level;
      mate.Dead = own->LifeState == 2;
      mate.Chosen = around_.Entities->IsOwn(around_.Entities->Selected);
    } else {
      const std::uint32_t id = members[i].UniqueId;
      // Without the test for 0, a member who has no id would look chosen whenever nothing is
      // selected.
      mate.Chosen = id != 0 && around_.Entities->Selected == id;
      if (looks) Look(mate, members[i]);
    }
    if (looks) mate.Country = services_.Flags.Of(mate.Name);
  }
}

// The rows are the party, and he is one of it.
void PartyRows::Check() const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return;
  const std::size_t members = own->Party->InParty ? own->Party->Members.size() : 0;
  // In a party exactly one row must be his own, outside of one none.
  const auto himself = std::ranges::count(mates_, true, &hud::PartyMate::Own);
  if (mates_.size() != members || himself != (members > 0 ? 1 : 0))
    throw std::logic_error(fmt::format("{} rows, {} of them his own, for a party of {}",
                                       mates_.size(), himself, members));
  for (std::size_t i = 0; i < members; ++i) {
    const net::PartyMember& member = own->Party->Members[i];
    const hud::PartyMate& mate = mates_[i];
    // His own row is left out because Tick overwrites it with live figures. The others can be
    // compared exactly, as Follow computed their health by the same product.
    const bool asHeIs = mate.Own || (mate.Level == member.Level && mate.Dead == member.Dead &&
                                     mate.Health == member.Hp * Tenth);
    if (mate.Number != member.MemberId || mate.Name != member.Name || !asHeIs ||
        mate.Leads != (member.MemberId == own->Party->LeaderId))
      throw std::logic_error(fmt::format("The row of {} shows {} of level {} with {} of health",
                                         member.Name, mate.Name, mate.Level, mate.Health));
  }
}

void PartyRows::Choose(std::uint32_t number) const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own || !around_.Entities) return;
  const auto& members = own->Party->Members;
  // The panel passes the member's number in the party, while selecting needs the id of his entity.
  const auto member = std::ranges::find(members, number, &net::PartyMember::MemberId);
  if (member == members.end()) return;
  world::EntityManager& registry = *around_.Entities;
  // Only the player himself or somebody in view can be selected; for others a line in the party
  // log says so. A number that is no longer in the party is passed over silently.
  if (registry.IsOwn(member->UniqueId) || registry.Entities.Find(member->UniqueId))
    return registry.Taps.SelectEntity(member->UniqueId);
  GameMessages& messages = services_.Messages;
  messages.AddSystemLogLine(messages.TextOf("TVM_PARTY_TOO_FAR", {member->Name}),
                            hud::SystemLogPanel::Party);
}

}  // namespace features
