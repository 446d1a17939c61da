#include <fmt/format.h>
#include <memory>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "hud/game_hud.h"
#include "hud/windows/free_pvp/free_pvp_window.h"
#include "net/records/capes.h"
#include "net/records/invitations.h"
#include "net/records/own_character.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"

namespace dice {
namespace {

// Whoever would exchange things is answered: by himself, once he has read the question, or at once
// by what he has chosen for all.
void HearsWhoAsks(Witness& see) {
  const auto answered = std::make_shared<double>(-1);
  see.Asks<net::AnswerInvitation>([&see, answered](const auto&) { *answered = see.Now(); });
  see.Hears<net::Invited>([&see, answered](const net::Invited& invited) {
    hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (invited.Kind != net::InvitationKind::Exchange || !hud || !see.IsQuiet()) return;
    const bool may = see.Client.Get<options::OptionsStore>().Current().ExchangeRequests;
    const bool refused = *answered == see.Now();
    if (may == refused)
      see.Fail(may ? "Somebody would exchange things, and is refused without a question"
                   : "He wants no exchanges, and is asked about one");
    if (may && !hud->Questions.IsOpen())
      see.Fail("Somebody would exchange things, and he isn't asked");
  });
}

// A change of capes takes its time, which he can read.
void WaitsForHisCape(Witness& see) {
  see.Hears<net::ChangeStarted>([&see](const net::ChangeStarted& change) {
    hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (!hud || !hud->FreePvp || change.Seconds == 0 ||
        change.UniqueId != see.Client.Session().OwnCharacter().UniqueId)
      return;
    const int left = hud->FreePvp->SecondsLeft();
    if (left < change.Seconds - 1 || left > change.Seconds)
      see.Fail(fmt::format("His change takes {} s, and {} are told", change.Seconds, left));
  });
}

constexpr Rule Rows[] = {HearsWhoAsks, WaitsForHisCape};

}  // namespace

std::span<const Rule> PeopleRules() {
  return Rows;
}

}  // namespace dice
