/*
 * Registers the invitations, their withdrawal and the answers, which have one opcode for exchange
 * and party together and one for each kind of group.
 */
#include "net/records/invitations.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddInvitationRows(OpcodeTable& table) {
  table.Event<Invited>({0x3080, "Invited", InWorld});
  table.Event<InvitationVoid>({0x4785, "InvitationVoid", InWorld});
  // Invited has this opcode too; only the direction, event or request, tells them apart.
  table.Request<AnswerInvitation>({0x3080, "AnswerInvitation", InWorld});
  table.Request<AnswerGuildInvitation>({0x8806, "AnswerGuildInvitation", InWorld});
  table.Request<AnswerUnionInvitation>({0x8808, "AnswerUnionInvitation", InWorld});
  table.Request<AnswerAcademyInvitation>({0x8916, "AnswerAcademyInvitation", InWorld});
}

}  // namespace net
