/*
 * Lets a player bet on a duel with another and answer such a challenge. A bet goes from the target
 * frame through a text box to CheckBetText and then to the server; a challenge that arrives
 * becomes a timed question whose answer is sent back. Offer, currency and limit are read from the
 * guard values when they are needed. OnSession has to come before a bet or an answer, as both are
 * sent through the session it stores.
 */
#include "features/players/duels.h"

#include <algorithm>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "hud/game_hud.h"
#include "hud/kit/short_text.h"
#include "hud/panels/target/target_frame.h"
#include "net/guard/duels.h"
#include "net/guard/guard_values.h"
#include "net/session/game_session.h"

namespace features {
namespace {

using enum net::GuardFeature;
using Kind = net::InvitationKind;

constexpr std::int32_t Premium = 1, Gift = 2;  // currencies

}  // namespace

void Duels::OnSession(net::GameSession& session) {
  session_ = &session;
  // Drops the subscriptions of the session before, so that only the new one is listened to.
  heard_.clear();
  heard_.push_back(session.On<net::BountyChallengeRecord>(
      [this](const net::BountyChallengeRecord& challenge) { AskBountyChallenge(challenge); }));
  heard_.push_back(session.On<net::BountyMessage>(
      [this](const auto&) { services_.Questions.CallOff(Kind::Duel); }));
}

void Duels::OnHud(hud::GameHud& hud) {
  hud.TargetFrame->BountyOn = [this] { return IsBountyOffered(); };
  hud.TargetFrame->BountyChallenge = [this](std::uint32_t player) { AskBountyBet(player); };
}

bool Duels::IsBountyOffered() const {
  // An absent value doesn't equal 1 either, so it counts as not offered. The full name is needed
  // because a bare Duels means this class here.
  return services_.Guard.GuardValueOf(net::GuardFeature::Duels) == 1;
}

std::string Duels::BountyCurrencyName(std::int32_t currency) const {
  // Any number other than Premium is called a gift, even an unknown one.
  return services_.Messages.TextOf(currency == Premium ? "TVM_BOUNTY_PREMIUM" : "TVM_BOUNTY_GIFT");
}

void Duels::AskBountyBet(std::uint32_t player) {
  constexpr std::size_t Digits = 12;
  const std::string name = services_.People.NameOf(player);
  if (name.empty()) return;
  const std::string currency =
      BountyCurrencyName(services_.Guard.GuardValueOf(DuelCurrency).value_or(Gift));
  // The name goes along with the question, so the player needn't be looked up again once the text
  // is typed.
  services_.Kit.Questions.AskText(
      services_.Messages.TextOf("TVM_BOUNTY_BET", {services_.People.ShownNameOf(player), currency}),
      {}, Digits, hud::QuestionBoxes::TextMode::Plain,
      [this, name](const std::string& text) { OnBountyBetTyped(name, text); });
}

std::optional<std::int32_t> Duels::CheckBetText(std::string_view text, std::int32_t most) {
  const auto amount = engine::ParseInteger<std::int32_t>(engine::Trim(text));
  // With 1000 as the most, "500" is a bet while "0" and "1500" are none; with 0 as the most,
  // "1500" is one too.
  return amount && *amount > 0 && (most <= 0 || *amount <= most) ? amount : std::nullopt;
}

void Duels::OnBountyBetTyped(const std::string& name, std::string_view text) {
  const auto bet = CheckBetText(text, services_.Guard.GuardValueOf(DuelMost).value_or(0));
  if (bet)
    session_->Send(net::BountyChallenge{name, *bet});
  else
    services_.Messages.AddNoticeLine(services_.Messages.TextOf("TVM_BOUNTY_BAD_AMOUNT"));
}

// A challenge that gives 0 seconds is still asked for 1; 30 stay 30.
void Duels::AskBountyChallenge(const net::BountyChallengeRecord& challenge) {
  const std::string amount(std::string_view(hud::GroupedNumber(challenge.Amount)));
  services_.Questions.Ask(
      Kind::Duel,
      {{services_.Messages.TextOf("TVM_BOUNTY_ASKED", {challenge.Challenger, amount,
                                                       BountyCurrencyName(challenge.Currency)}),
        {}},
       [this](bool accepts) { session_->Send(net::BountyAnswer{accepts}); },
       std::max(1.0, static_cast<double>(challenge.Seconds))});
}

}  // namespace features
