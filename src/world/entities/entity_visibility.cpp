/*
 * Decides four times a second who is drawn, and drops a selection that has become hidden. Each
 * look first rebuilds the id lists of mounts and surplus players, then sets the sight of the
 * bodies by them. Between looks IsEntityHidden answers from the same lists, while options and the
 * fields of the record are read as they are at the call. A body that arrives in between gets its
 * sight at once through BodyCame.
 */
#include "world/entities/entity_visibility.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <tuple>

#include "net/records/own_character.h"
#include "options/game_options.h"

namespace world {

using net::EntityKind;
using net::SpawnRecord;

namespace {

constexpr double Interval = 0.25;
// Kinds of pets.
constexpr int Transport = 2, GrowthPet = 3, PickPet = 4;

}  // namespace

// Has searches by halves, so the ids must stay sorted; one already there isn't added twice.
void EntityVisibility::Ids::Add(std::uint32_t id) {
  const auto place = std::ranges::lower_bound(sorted_, id);
  if (place == sorted_.end() || *place != id) sorted_.insert(place, id);
}

bool EntityVisibility::Ids::Has(std::uint32_t id) const {
  return std::ranges::binary_search(sorted_, id);
}

void EntityVisibility::Step(double now, float) {
  if (now < next_) return;
  // Counted from now, so a long frame brings one look and not several to catch up.
  next_ = now + Interval;
  SnapshotEntities();
}

void EntityVisibility::BodyCame(Figure& figure) {
  // Only the player's options decide here; IsEntityHidden also counts Unseen, ShowLevel and hidden
  // riders.
  if (figure.Body)
    figure.Body->SetSight(BodyModel::Sight::Option, IsUnwanted(figure.Spawn) ? 0 : 1);
}

void EntityVisibility::SnapshotEntities() {
  // Both must run before the bodies are gone through, since IsUnwanted reads their lists.
  FindRides();
  ChooseShownPlayers();
  scope_.Entities.Each([this](EntityRecord& entity) { BodyCame(entity); });
  const EntityRecord* selected = scope_.Entities.Find(scope_.Selected);
  if (selected && IsEntityHidden(selected->Spawn) && !StaysSelected(selected->UniqueId()))
    scope_.Selected = 0;
}

void EntityVisibility::FindRides() {
  ridden_.Clear();
  partyRides_.Clear();
  hiddenRides_.Clear();
  scope_.Entities.Each([this](const EntityRecord& entity) {
    const SpawnRecord& rider = entity.Spawn;
    // The own mount isn't listed for its own rider, so IsOwnEntity can still take it for a servant
    // of one's own.
    if (rider.Kind != EntityKind::Character || rider.RideId == 0 || scope_.IsOwn(rider.UniqueId))
      return;
    ridden_.Add(rider.RideId);
    if (rider.Unseen || entity.Hidden()) hiddenRides_.Add(rider.RideId);
    if (scope_.IsInParty(rider.Name)) partyRides_.Add(rider.RideId);
  });
}

// The nearest ones; party, selected and those with a title of their own don't count.
void EntityVisibility::ChooseShownPlayers() {
  hiddenPlayers_.Clear();
  const int most = options_().MaxPlayers;
  // Below 1 means no limit, and nobody is hidden for their number.
  if (most < 1) return;
  candidates_.clear();
  const Figure* own = scope_.OwnFigure();
  const engine::Vec3 self = own ? own->Position : engine::Vec3(0);
  scope_.Entities.Each([&](const EntityRecord& entity) {
    const SpawnRecord& player = entity.Spawn;
    if (player.Kind == EntityKind::Character && !scope_.IsOwn(player.UniqueId) &&
        player.UniqueId != scope_.Selected && !player.Name.empty() && player.LabelText.empty() &&
        !scope_.IsInParty(player.Name))
      candidates_.push_back({glm::distance(entity.Position, self), candidates_.size(), &entity});
  });
  if (candidates_.size() <= static_cast<std::size_t>(most)) return;
  // With 20 allowed and 23 candidates, the 20 nearest move to the front in no set order and the
  // last 3 are hidden. Arrival settles equal distances, so the choice doesn't hang on how the
  // elements are shuffled.
  std::ranges::nth_element(
      candidates_, candidates_.begin() + most, [](const Candidate& a, const Candidate& b) {
        return std::tie(a.Distance, a.Arrival) < std::tie(b.Distance, b.Arrival);
      });
  for (std::size_t i = static_cast<std::size_t>(most); i < candidates_.size(); ++i) {
    const SpawnRecord& player = candidates_[i].Player->Spawn;
    hiddenPlayers_.Add(player.UniqueId);
    // A mount goes with its rider, or it would be seen running about alone.
    if (player.RideId != 0) hiddenPlayers_.Add(player.RideId);
  }
}

bool EntityVisibility::IsOwnEntity(const SpawnRecord& entity) const {
  if (ridden_.Has(entity.UniqueId)) return false;
  return scope_.IsOwnServant(entity);
}

bool EntityVisibility::IsPetHidden(const SpawnRecord& pet) const {
  const options::GameOptions& now = options_();
  // Spares asking for the kind of each pet while none of the options is set.
  if (!now.HideTradePets && !now.HideAbilityPets && !now.HidePickPets) return false;
  const int kind = CosKindOf(pet.RefId);
  const bool unwanted = (kind == Transport && now.HideTradePets) ||
                        (kind == GrowthPet && now.HideAbilityPets) ||
                        (kind == PickPet && now.HidePickPets);
  return unwanted && !ridden_.Has(pet.UniqueId) && !IsOwnEntity(pet);
}

bool EntityVisibility::IsOther(const SpawnRecord& entity) const {
  switch (entity.Kind) {
    case EntityKind::Character:
      return !scope_.IsOwn(entity.UniqueId) && !scope_.IsInParty(entity.Name);
    case EntityKind::Pet:
      return !IsOwnEntity(entity) && !partyRides_.Has(entity.UniqueId);
    default:
      return entity.Kind == EntityKind::Monster;
  }
}

bool EntityVisibility::IsOnHiddenSide(const SpawnRecord& entity) const {
  if (!HideAllies && !HideEnemies) return false;
  const SpawnRecord* player = &entity;
  if (entity.Kind == EntityKind::Pet) {
    const EntityRecord* owner = scope_.Entities.Find(entity.OwnerId);
    // A pet takes the side of its owner; without him in the registry it isn't hidden for its side.
    if (!owner || IsOwnEntity(entity)) return false;
    player = &owner->Spawn;
  }
  if (player->Kind != EntityKind::Character || scope_.IsOwn(player->UniqueId)) return false;
  return IsEnemy(*player) ? HideEnemies : HideAllies;
}

bool EntityVisibility::IsUnwanted(const SpawnRecord& entity) const {
  return hiddenPlayers_.Has(entity.UniqueId) ||
         (entity.Kind == EntityKind::Pet && IsPetHidden(entity)) ||
         ((HideOthers || HideObjects) && IsOther(entity)) || IsOnHiddenSide(entity);
}

bool EntityVisibility::IsEntityHidden(const SpawnRecord& entity) const {
  // These levels hide somebody from others only, so the own character is excepted.
  const bool hidesItself = entity.ShowLevel == 4 || entity.ShowLevel == 6 || entity.ShowLevel == 7;
  return entity.Unseen || (hidesItself && !scope_.IsOwn(entity.UniqueId)) ||
         hiddenRides_.Has(entity.UniqueId) || IsUnwanted(entity);
}

}  // namespace world
