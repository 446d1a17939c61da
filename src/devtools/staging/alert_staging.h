#pragma once

#include <string>
#include <string_view>

#include "devtools/staging/stage.h"

namespace devtools {

// What the player is warned of befalls him, one after the other: "unique", "gm", "attack",
// "whisper", "bag" and "hp", joined by commas; empty: all. `deed`: what each warning does, from 0
// to 3.
TakeBack StageAlerts(const Stage& stage, std::string_view words, int deed);
// Somebody else is first at one of two monsters, and he leaves that to him.
TakeBack StageKillSteal(const Stage& stage);
// By name or code, joined by commas.
TakeBack StageFakeAvoidList(const Stage& stage, std::string_view names);

// What the options alert to: uniques that he has chosen appear far away, by their ids with commas;
// one stands beside him; somebody strikes him.
TakeBack StageUniquesSpawned(const Stage& stage, std::string_view ids);
TakeBack StageUniqueInRange(const Stage& stage, std::string_view id);
TakeBack StagePlayerAttack(const Stage& stage);

void AddAlertStaging(Stage& stage);

}  // namespace devtools
