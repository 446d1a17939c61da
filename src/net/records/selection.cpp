#include "net/records/selection.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddSelectionRows(OpcodeTable& table) {
  table.Request<SelectEntity>({0x7045, "SelectEntity"});
  table.Request<ChooseTalkOption>({0x7046, "ChooseTalkOption"});
  table.Request<EndTalk>({0x704B, "EndTalk"});
  table.Request<AssistTarget>({0x30C4, "AssistTarget"});

  table.Event<NpcSelectAnswered>({0xB045, "NpcSelectAnswered"});
  table.Event<TalkOptionAnswered>({0xB046, "TalkOptionAnswered"});
  table.Event<NpcTalkEnded>({0xB04B, "NpcTalkEnded"});
  table.Event<AssistAnswered>({0x30C4, "AssistAnswered"});
}

}  // namespace net
