#include "features/basics.h"
#include "features/feature_table.h"
#include "features/npc/npc_talk.h"
#include "features/subjects.h"

namespace features {

void AddNpcs(FeatureTable& table, const Basics& basics) {
  table.Make<NpcTalk>("talks", basics.Kit);
}

}  // namespace features
