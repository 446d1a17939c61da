/*
 * Answers what the player sends by raising records on the same session: a plain line comes back at
 * once, while one to everybody first has to use up its item.
 */
#include "features/chat/offline_answers.h"

#include "net/records/chat.h"
#include "net/session/game_session.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace features {

void ChatAnswers::OnSession(net::GameSession& session) const {
  session.Answer<net::SendChat>([&session](const net::SendChat& said) {
    session.Raise(net::ChatSent{{}, said.Kind, said.Receiver, said.Text});
  });
  session.Answer<net::SendWholeChat>([this, &session](const net::SendWholeChat& said) {
    const net::OwnCharacterState& own = session.OwnCharacter();
    const net::ItemUsed rung = rules::PlanRing(own, tables_, said.Slot);
    session.Raise(rung);
    // The result is raised even when it is a refusal; the line follows only on success.
    if (!rung.Result.Done()) return;
    net::ChatLineReceived line;
    line.Kind = net::ChatKind::Global;
    line.Sender = own.Name;
    line.Text = said.Text;
    line.Item = said.Item;
    session.Raise(line);
  });
}

}  // namespace features
