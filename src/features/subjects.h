#pragma once

namespace features {

class FeatureTable;
struct Basics;

// One function a subject, in its folder: it makes the subject's features, joins them to each other
// and to those before them, and adds what belongs into the registry of entities.
void AddSkills(FeatureTable& table, const Basics& basics);
void AddOwn(FeatureTable& table, const Basics& basics);
void AddItems(FeatureTable& table, const Basics& basics);
void AddActions(FeatureTable& table, const Basics& basics);
void AddSlots(FeatureTable& table, const Basics& basics);
void AddSpirits(FeatureTable& table, const Basics& basics);
void AddPets(FeatureTable& table, const Basics& basics);
void AddTargets(FeatureTable& table, const Basics& basics);
void AddFights(FeatureTable& table, const Basics& basics);
void AddDeath(FeatureTable& table, const Basics& basics);
void AddScrolls(FeatureTable& table, const Basics& basics);
void AddHeads(FeatureTable& table, const Basics& basics);
void AddChat(FeatureTable& table, const Basics& basics);
void AddTrade(FeatureTable& table, const Basics& basics);
void AddPlayers(FeatureTable& table, const Basics& basics);
void AddNpcs(FeatureTable& table, const Basics& basics);
void AddGuild(FeatureTable& table, const Basics& basics);
void AddAcademy(FeatureTable& table, const Basics& basics);
void AddGrowth(FeatureTable& table, const Basics& basics);
void AddMap(FeatureTable& table, const Basics& basics);
void AddMenu(FeatureTable& table, const Basics& basics);
void AddKeys(FeatureTable& table, const Basics& basics);
void AddAlerts(FeatureTable& table, const Basics& basics);
void AddNotices(FeatureTable& table, const Basics& basics);
void AddQuests(FeatureTable& table, const Basics& basics);

// In the order of making, and so of each call and each frame.
inline constexpr void (*Subjects[])(FeatureTable&, const Basics&) = {
    AddSkills, AddOwn,    AddItems,   AddActions, AddSlots,   AddPets,    AddTargets,
    AddFights, AddDeath,  AddHeads,   AddChat,    AddTrade,   AddPlayers, AddNotices,
    AddNpcs,   AddGuild,  AddAcademy, AddGrowth,  AddScrolls, AddMap,     AddMenu,
    AddKeys,   AddQuests, AddSpirits, AddAlerts,
};

}  // namespace features
