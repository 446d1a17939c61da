#include "features/feature_table.h"
#include "features/npc/npc_talk.h"
#include "features/subjects.h"

namespace features {

void AddNpcs(FeatureTable& table, const Basics&) {
  table.Make<NpcTalk>("talks");
}

}  // namespace features
