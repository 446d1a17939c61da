#pragma once

#include <string_view>

#include "devtools/staging/stage.h"

namespace devtools {

// One of each kind: a hunt, finds for the bag, a message.
TakeBack StageQuests(Stage& stage);
TakeBack StageNewQuests(Stage& stage, int level);
TakeBack StageSchedule(Stage& stage);  // the events of a day
// On the map and over heads, beside those that are there.
TakeBack StageQuestSigns(const Stage& stage, const std::vector<net::QuestMapMark>& signs);
// A told scene, by its name; taken back, it ends.
TakeBack StageScene(Stage& stage, std::string_view name);

void AddQuestStaging(Stage& stage);

}  // namespace devtools
