/*
 * Enters choosing somebody, talking with NPCs, quests and revival points in the opcode table.
 * Unlike the rows of pets and parties, these give only opcode and name and leave the other columns
 * at their defaults.
 */
#include "net/records/selection.h"

#include "net/records/quest_talks.h"
#include "net/session/opcode_rows.h"

namespace net {

void AddSelectionRows(OpcodeTable& table) {
  table.Request<SelectEntity>({0x7045, "SelectEntity"});
  table.Request<ChooseTalkOption>({0x7046, "ChooseTalkOption"});
  table.Request<EndTalk>({0x704B, "EndTalk"});
  // The same opcode also brings the answer, `AssistAnswered`, so only the direction tells the two
  // records apart.
  table.Request<AssistTarget>({0x30C4, "AssistTarget"});

  table.Event<NpcSelectAnswered>({0xB045, "NpcSelectAnswered"});
  table.Event<TalkOptionAnswered>({0xB046, "TalkOptionAnswered"});
  table.Event<NpcTalkEnded>({0xB04B, "NpcTalkEnded"});
  table.Event<AssistAnswered>({0x30C4, "AssistAnswered"});

  // Shared by both directions as well: the page comes in under 0x30D4 and the player's answer goes
  // out under it.
  table.Event<TalkPage>({0x30D4, "TalkPage"});
  table.Request<AnswerTalkPage>({0x30D4, "AnswerTalkPage"});
  table.Event<QuestChanged>({0x30D5, "QuestChanged"});
  table.Request<ChooseQuestReward>({0x7515, "ChooseQuestReward"});
  table.Request<GiveUpQuest>({0x8411, "GiveUpQuest"});
  table.Request<TalkAboutQuest>({0x8412, "TalkAboutQuest"});
  table.Event<QuestText>({0x4487, "QuestText"});
  table.Event<QuestSound>({0x4488, "QuestSound"});
  table.Event<QuestTalk>({0x448A, "QuestTalk"});

  table.Request<SetRevivalPoint>({0x8401, "SetRevivalPoint"});
  table.Event<RevivalPointSet>({0x4401, "RevivalPointSet"});
  table.Request<TeleportService>({0x8402, "TeleportService"});
}

}  // namespace net
