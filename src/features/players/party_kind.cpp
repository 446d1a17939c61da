#include "features/players/party_kind.h"

#include <utility>

#include "net/guard/guard_values.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace features {

void PartyKind::OnSession(net::GameSession& session) {
  heard_ = session.On<net::PartyReceived>([this, &session](const net::PartyReceived& party) {
    constexpr std::int32_t Known = net::SharesExperience | net::SharesItems | net::AnyoneInvites;
    const bool isNew = !std::exchange(inParty_, party.InParty) && party.InParty;
    const auto decided = values_.GuardValueOf(net::GuardFeature::PartyKind);
    if (isNew && decided && *decided >= 0)
      session.OwnCharacter().Party.Kind = static_cast<std::uint8_t>(*decided & Known);
  });
}

}  // namespace features
