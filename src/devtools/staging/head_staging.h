#pragma once

#include <string>

#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

namespace devtools {

// Of the own character's cape, or of his job's suit.
void CallOffChange(const Stage& stage);
// Every player in view wears a cape, and the own character too.
TakeBack StageCapes(const Stage& stage);
// Of their countries; "Aldis=tr,Corvin=de" tells some of them.
TakeBack StageFlags(const Stage& stage, const std::string& told);
// The own character changes his cape, and then an opponent: a player in the picture, or one made up
// where others are out of it. `choice`: the colour, or "cancel".
engine::Routine StagePkCape(Stage& stage, std::string choice, std::string othersChoice);
// The first player in view is in the party, with a pet beside him, and a monster is selected.
void StageParty(Stage& stage);
// The same as soon as both are in view, and numbers rise from whoever is selected.
engine::Routine StagePlates(Stage& stage);

void AddHeadStaging(Stage& stage);

}  // namespace devtools
