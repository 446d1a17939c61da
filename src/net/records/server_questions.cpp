/*
 * Adds to the opcode table the rows for questions the server puts to the player and for his
 * answers: events arrive, requests are sent, and each is bound to InWorld.
 */
#include "net/records/server_questions.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddServerQuestionRows(OpcodeTable& table) {
  table.Event<InstanceQuestion>({0x4483, "InstanceQuestion", InWorld});
  table.Request<AnswerInstance>({0x840F, "AnswerInstance", InWorld});
  table.Event<RecallAsked>({0x488B, "RecallAsked", InWorld});
  table.Request<AnswerRecall>({0x8830, "AnswerRecall", InWorld});
  table.Event<RecallStarted>({0x488C, "RecallStarted", InWorld});
  table.Event<RecallEnded>({0x488D, "RecallEnded", InWorld});
  table.Event<RecallFailed>({0x488E, "RecallFailed", InWorld});
}

}  // namespace net
