#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "devtools/staging/stage.h"
#include "engine/core/geometry.h"
#include "engine/core/routine.h"
#include "net/records/spawn_record.h"

namespace devtools {

// Somebody or something around the own character, as if a server had announced it.
TakeBack StageEntity(Stage& stage, net::EntityKind kind, std::uint32_t refId, engine::Vec2 aside,
                     std::string name = "");
TakeBack StageWanderer(Stage& stage);  // a player, in fine clothes
TakeBack StageMonsters(Stage& stage);
TakeBack StageRarities(Stage& stage, std::uint32_t monster);  // one of each
// "MOB_CH_MANGNYANG@6420,1030;1947@6425,1030"
TakeBack StageMonstersAt(Stage& stage, const std::string& list);

// The first one of that kind is selected, by the kind's name: "monster"; 0: nobody is there.
std::uint32_t StageTarget(const Stage& stage, std::string_view kind);
TakeBack StageBuffOn(const Stage& stage, std::uint32_t uniqueId, std::uint32_t skill);
TakeBack StagePlayerMenu(const Stage& stage, std::uint32_t uniqueId);
// A game for a flag: it follows the own character, for as long as he is there.
engine::Routine StageFlagGame(Stage& stage);
// Somebody too far away to talk to is tapped: the character has to go there first.
TakeBack StageFarTalk(Stage& stage);

void AddEntityStaging(Stage& stage);

}  // namespace devtools
