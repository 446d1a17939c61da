#include "features/players/party_kind.h"

#include "net/guard/guard_values.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {

// The party comes before the guard's values when one enters the world, and again with each member.
void PartyKind::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::PartyReceived>([this](const net::PartyReceived& party) {
    told_ = party.Kind;
    Decide();
  }));
  heard_.push_back(session.On<net::GuardValue>([this](const net::GuardValue& value) {
    if (value.Key == static_cast<std::uint32_t>(net::GuardFeature::PartyKind)) Decide();
  }));
}

void PartyKind::Decide() {
  net::PartyInfo& party = *session_->ChangeOwn({net::OwnPart::Party}).Party;
  if (party.InParty) party.Kind = DecidedOr(told_);
}

std::uint8_t PartyKind::DecidedOr(std::uint8_t otherwise) const {
  constexpr std::int32_t Known = net::SharesExperience | net::SharesItems | net::AnyoneInvites;
  const auto decided = values_.GuardValueOf(net::GuardFeature::PartyKind);
  return decided && *decided >= 0 ? static_cast<std::uint8_t>(*decided & Known) : otherwise;
}

std::uint8_t PartyKind::OfNewParty() const {
  return DecidedOr(net::SharesExperience | net::AnyoneInvites);
}

}  // namespace features
