/*
 * Wires up a realm by handing it to one setup function after another. Each of these functions is
 * only declared here and defined elsewhere; the table below fixes which are called and in what
 * order, and AddFeatures walks it from front to back. The realm is the only thing passed along, so
 * whatever one feature shares with another goes through it.
 */
#include "realm/features.h"

// Each stands in the file of its subject.
namespace realm {

void AddMishaps(Realm& realm);

void AddWorldEntry(Realm& realm);

void AddPlayers(Realm& realm);
void AddJourneys(Realm& realm);
void AddFollowers(Realm& realm);
void AddSelection(Realm& realm);
void AddCrowd(Realm& realm);
void AddTalks(Realm& realm);
void AddPeople(Realm& realm);
void AddLineUp(Realm& realm);
void AddStandIns(Realm& realm);
void AddCompanions(Realm& realm);

void AddHealth(Realm& realm);
void AddBuffs(Realm& realm);
void AddStates(Realm& realm);
void AddBerserk(Realm& realm);
void AddBlessings(Realm& realm);
void AddRevival(Realm& realm);
void AddGrowth(Realm& realm);
void AddRest(Realm& realm);
void AddRights(Realm& realm);

void AddPossessions(Realm& realm);
void AddItemMoves(Realm& realm);
void AddStorages(Realm& realm);
void AddItemUses(Realm& realm);
void AddScrolls(Realm& realm);
void AddDrops(Realm& realm);
void AddWear(Realm& realm);

void AddFortresses(Realm& realm);
void AddMerchants(Realm& realm);
void AddTraders(Realm& realm);
void AddInstanceGates(Realm& realm);
void AddExtraLines(Realm& realm);
void AddQuests(Realm& realm);

// Defined in fight_requests.cpp, next to the handlers it registers, and not in fights.cpp.
void AddFights(Realm& realm);
void AddMonsters(Realm& realm);
void AddTraps(Realm& realm);
void AddHawks(Realm& realm);

void AddChat(Realm& realm);
void AddInvitations(Realm& realm);
void AddParties(Realm& realm);
void AddPartyBoard(Realm& realm);
void AddExchanges(Realm& realm);
void AddStalls(Realm& realm);
void AddOfflineStalls(Realm& realm);
void AddSilk(Realm& realm);
void AddStallNetwork(Realm& realm);
void AddMarket(Realm& realm);
void AddGuilds(Realm& realm);
void AddUnions(Realm& realm);
void AddGuildWars(Realm& realm);
void AddFriends(Realm& realm);
void AddAcademies(Realm& realm);
void AddCapes(Realm& realm);
void AddDuels(Realm& realm);
void AddRecalls(Realm& realm);
void AddMapPings(Realm& realm);
void AddSharedLocations(Realm& realm);

void AddServants(Realm& realm);
void AddPetOrders(Realm& realm);
void AddPetCare(Realm& realm);
void AddRiding(Realm& realm);
void AddStable(Realm& realm);
void AddNews(Realm& realm);
void AddSigns(Realm& realm);

namespace {

// A new feature needs both a declaration above and an entry here. With the declaration alone the
// program still builds, but the feature stays silent. The order is that of the calls and differs
// from that of the declarations: AddHealth, for one, runs well before AddFights, which subscribes
// to an event of Health.
constexpr void (*Features[])(Realm&) = {
    AddMishaps,    AddWorldEntry,    AddPlayers,     AddJourneys,     AddFollowers,
    AddSelection,  AddTalks,         AddHealth,      AddBuffs,        AddStates,
    AddBerserk,    AddGrowth,        AddPossessions, AddItemMoves,    AddStorages,
    AddItemUses,   AddDrops,         AddFortresses,  AddMerchants,    AddInstanceGates,
    AddExtraLines, AddCrowd,         AddPeople,      AddMonsters,     AddTraps,
    AddFights,     AddChat,          AddInvitations, AddParties,      AddExchanges,
    AddFriends,    AddCapes,         AddLineUp,      AddServants,     AddNews,
    AddSigns,      AddGuilds,        AddRevival,     AddScrolls,      AddQuests,
    AddBlessings,  AddHawks,         AddPetOrders,   AddPetCare,      AddRiding,
    AddStable,     AddTraders,       AddWear,        AddRest,         AddStandIns,
    AddAcademies,  AddRights,        AddPartyBoard,  AddDuels,        AddRecalls,
    AddStalls,     AddOfflineStalls, AddSilk,        AddStallNetwork, AddMarket,
    AddUnions,     AddGuildWars,     AddCompanions,  AddMapPings,     AddSharedLocations,
};

}  // namespace

// To be called once for a realm: AddFights, for one, subscribes to Died each time it runs.
void AddFeatures(Realm& realm) {
  // An exception from one of them would leave the loop, and those behind it would not be added.
  for (const auto add : Features) add(realm);
}

}  // namespace realm
