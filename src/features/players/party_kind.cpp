/*
 * Settles the terms of a party: a guard value that isn't negative wins, else it is what the server
 * told of the present party, or what is stored for the next one this character forms. OnSession
 * has to come first, since Decide and Key go through session_.
 */
#include "features/players/party_kind.h"

#include "engine/preferences/preferences.h"
#include "net/guard/guard_values.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {
namespace {

constexpr std::uint8_t Known = net::SharesExperience | net::SharesItems | net::AnyoneInvites;

}  // namespace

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
  // told_ keeps the server's word untouched, so the party gets those terms back once the guard's
  // value turns negative.
  if (party.InParty) party.Kind = DecidedOr(told_);
}

bool PartyKind::IsDecided() const {
  // A missing value counts as -1 and so as undecided; 0 is a decision too, with none of the bits
  // set.
  return values_.GuardValueOf(net::GuardFeature::PartyKind).value_or(-1) >= 0;
}

std::uint8_t PartyKind::DecidedOr(std::uint8_t otherwise) const {
  if (!IsDecided()) return otherwise;
  return static_cast<std::uint8_t>(*values_.GuardValueOf(net::GuardFeature::PartyKind)) & Known;
}

std::string PartyKind::Key() const {
  return "tornvale.partyterms." + session_->OwnCharacter().Name;
}

std::uint8_t PartyKind::OfNewParty() const {
  constexpr std::uint8_t Usual = net::SharesExperience | net::AnyoneInvites;
  // Masked on reading as well as on writing: a stored number with other bits in it can't bring
  // them into a new party.
  return DecidedOr(static_cast<std::uint8_t>(stored_.Number(Key(), Usual)) & Known);
}

void PartyKind::SetOfNewParty(std::uint8_t kind) {
  stored_.SetNumber(Key(), kind & Known);
  stored_.Save();
}

}  // namespace features
