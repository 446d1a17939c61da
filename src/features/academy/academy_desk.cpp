/*
 * Adds academy rows to the guild scribe's menu: one to found an academy, one that opens the window
 * of the own one. The rows are built by a callback given to the scribe in the constructor, yet
 * they need the session, so `OnSession` has to come before the scribe asks for them.
 */
#include "features/academy/academy_desk.h"

#include "features/guild/guild_desk.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/windows/academy/academy_window.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/academies.h"

namespace features {

AcademyDesk::AcademyDesk(const Services& services) : services_(services) {
  services_.Scribe.AddRows([this](auto& rows) { AddRows(rows); });
}

void AcademyDesk::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_ = session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    // Whether he may still found one can depend on this part, so the rows are asked for anew.
    if (changed.Has(net::OwnPart::Academy)) services_.Menu.Refresh();
  });
}

void AcademyDesk::AddRows(std::vector<hud::NpcWindow::Row>& rows) {
  // Gold is asked for later, when he knows how much it is.
  if (rules::WhyNoAcademyFounder(session_->OwnCharacter(), 0) == 0)
    rows.push_back({services_.Messages.TextOf("TVM_ACADEMY_FOUND"), "TVM_ACADEMY_FOUND",
                    [this] { AskToFound(); }});
  rows.push_back({services_.Messages.TextOf("TVM_ACADEMY_SERVICE"), "TVM_ACADEMY_SERVICE", [this] {
                    session_->Send(net::AcademyService{services_.Talk.NpcId()});
                    services_.Kit.Open<hud::AcademyWindow>();
                  }});
}

void AcademyDesk::AskToFound() {
  // The answer captures this cost, so the sum named in the question is also the one compared and
  // sent.
  const auto cost =
      static_cast<std::uint32_t>(services_.Guard.GuardValueOf(net::AcademyCost).value_or(0));
  services_.Talk.AskYesNo(
      services_.Messages.TextOf("UIIT_MSG_TC_TRAININGCAMP_OPEN",
                                {std::string(std::string_view(hud::GroupedNumber(cost)))}),
      {}, [this, cost] {
        // Gold can change while the question is open, so it is read again here; exactly the cost
        // is enough.
        if (session_->OwnCharacter().Gold < cost)
          services_.Messages.AddSystemLogLine(
              services_.Messages.TextOf("UIIT_MSG_TC_ERROR_OPEN_GOLD"));
        else
          session_->Send(net::FoundAcademy{services_.Talk.NpcId(), cost});
      });
}

}  // namespace features
