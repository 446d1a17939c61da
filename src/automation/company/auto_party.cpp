/*
 * Answers party invitations and sends them, following the player's list of names. Tick drives
 * both: the answer is considered at each tick, the search for somebody to invite every five
 * seconds. The two share the clock in now_ and the settings, and an invitation leaves a rest time
 * by name that the server's answer can lengthen.
 */
#include "automation/company/auto_party.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>
#include <utility>

#include "automation/hunt/hunt_settings.h"
#include "engine/platform/texts.h"
#include "features/own/own_character.h"
#include "features/players/own_party.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "net/records/own_groups.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "rules/parties.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace automation {

namespace {

constexpr double Moment = 1, LooksEvery = 5, AsksAgain = 60, RestsFor = 600;  // seconds
constexpr auto Party = net::InvitationKind::Party;

}  // namespace

void AutoParty::OnSession(net::GameSession& session) {
  heard_.clear();
  // Nobody sees who is in another party: those who say so are left alone for longer.
  heard_.push_back(
      session.On<net::PartyRequestAnswer>([this](const net::PartyRequestAnswer& answer) {
        // The answer carries no name here, so invited_ tells whom it concerns; empty means that no
        // invitation of ours is waiting. Invited at 100 he rests until 160; if this answer comes
        // at 103, until 703.
        if (!answer.Result.Done() && answer.Result.Code == net::InAnotherParty && !invited_.empty())
          rests_[invited_] = now_ + RestsFor;
        invited_.clear();
      }));
}

void AutoParty::OnOtherCharacter() {
  rests_.clear();
  invited_.clear();
  asker_ = 0;
}

bool AutoParty::IsListed(const std::string& name) const {
  return std::ranges::any_of(
      services_.Settings.AutoParty().Names,
      [&name](const std::string& listed) { return engine::EqualIgnoringCase(listed, name); });
}

bool AutoParty::Accepts(const std::string& asker) const {
  enum From { Nobody, Names, Everybody };
  const AutoPartySettings& settings = services_.Settings.AutoParty();
  // An asker whose name is not known is refused. A set leader narrows the choice but does not
  // replace the list: with Names chosen, the leader must be listed as well.
  if (asker.empty() ||
      (!settings.Leader.empty() && !engine::EqualIgnoringCase(asker, settings.Leader)))
    return false;
  return settings.AcceptFrom == Everybody || (settings.AcceptFrom == Names && IsListed(asker));
}

// After a moment, and only as long as it is still he who asks: the answer is for whoever did last.
void AutoParty::Answer() {
  const std::uint32_t asker = services_.Questions.AskerOf(Party);
  // A new asker restarts the wait. If 7 asks at 10.0 and 9 takes his place at 10.5, nothing is
  // accepted before 11.5.
  if (std::exchange(asker_, asker) != asker) asked_ = now_;
  if (asker == 0 || now_ - asked_ < Moment || !Accepts(services_.People.NameOf(asker))) return;
  services_.Questions.Accept(Party);
}

void AutoParty::Invite() {
  const AutoPartySettings& settings = services_.Settings.AutoParty();
  // Tick has made sure that the character and the surroundings exist; do not call this from
  // elsewhere without the same checks.
  const net::OwnCharacterState& own = *services_.Own.OwnCharacter();
  const bool leads = !own.Party->InParty || rules::IsOwnPartyLeader(own);
  // If somebody else is set as leader, gathering the party is left to him.
  if (!settings.InviteNames || !leads || rules::WhyNoInvitation(own) != 0 ||
      (!settings.Leader.empty() && !engine::EqualIgnoringCase(settings.Leader, own.Name)))
    return;
  const world::EntityRecord* nearest = nullptr;
  float least = std::numeric_limits<float>::infinity();
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() != net::EntityKind::Character || !IsListed(one.Spawn.Name) ||
        net::IsInOwnParty(own, one.Spawn.Name))
      return;
    const auto rest = rests_.find(one.Spawn.Name);
    const float away = glm::distance(one.Position, around_.Player->Position);
    // Rest times that have run out stay in the map and simply stop counting.
    if (away >= least || (rest != rests_.end() && now_ < rest->second)) return;
    nearest = &one;
    least = away;
  });
  if (!nearest) return;
  invited_ = nearest->Spawn.Name;
  // Set before any answer, so that silence or a refusal does not bring another invitation five
  // seconds later.
  rests_[invited_] = now_ + AsksAgain;
  services_.Party.InviteToParty(nearest->UniqueId());
}

void AutoParty::Tick(double now) {
  now_ = now;
  // Asked before the other conditions, so the permit also hears when the feature is switched off.
  const bool on = permit_.Ask(services_.Settings.AutoParty().On);
  if (!on || !around_.Entities || !around_.Player || !services_.Own.OwnCharacter()) return;
  Answer();
  if (now - looked_ < LooksEvery) return;
  looked_ = now;
  Invite();
}

}  // namespace automation
