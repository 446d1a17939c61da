#include "net/records/growth.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddGrowthRows(OpcodeTable& table) {
  table.Request<RaiseStat>({0x8220, "RaiseStat", InWorld});
  table.Request<LearnSkill>({0x8221, "LearnSkill", InWorld});
  table.Event<SkillLearned>({0x4221, "SkillLearned", InWorld});
  table.Request<RaiseMastery>({0x8222, "RaiseMastery", InWorld});
  table.Event<MasteryRaised>({0x4222, "MasteryRaised", InWorld});
}

}  // namespace net
