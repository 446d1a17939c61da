/*
 * Declares the functions that each add one feature to a Realm, and gathers them in the table
 * Features, so that they can be run in a loop without being named again.
 */
#pragma once

namespace sample {

class Realm;

void AddLogin(Realm& realm);
void AddCharacters(Realm& realm);
void AddWorldEntry(Realm& realm);
void AddPlayers(Realm& realm);
void AddCrowd(Realm& realm);
void AddChat(Realm& realm);
void AddGroups(Realm& realm);
void AddJourneys(Realm& realm);
void AddCrests(Realm& realm);
void AddGuard(Realm& realm);
void AddGrowth(Realm& realm);
void AddItems(Realm& realm);
void AddFights(Realm& realm);
void AddServants(Realm& realm);
void AddStates(Realm& realm);
void AddFollowers(Realm& realm);
void AddNews(Realm& realm);
void AddSigns(Realm& realm);

// A new feature needs a declaration above and a place here; the declaration alone does not put it
// in the table.
inline constexpr void (*Features[])(Realm&) = {
    AddLogin,    AddCharacters, AddWorldEntry, AddPlayers,  AddCrowd,     AddChat,
    AddJourneys, AddCrests,     AddGuard,      AddGrowth,   AddItems,     AddGroups,
    AddFights,   AddStates,     AddSigns,      AddServants, AddFollowers, AddNews,
};

}  // namespace sample
