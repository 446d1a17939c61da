/*
 * Plays a scene in which he hunts together with his companion, and fails it when he loses her.
 * SetOut brings him step by step from the invitation to a hunt that goes on while the phone is
 * paused; other deeds send her about or do him harm through chat commands. Watch compares each
 * call with the ones before and throws a Finding when he was away from her too long or stood apart
 * too long without a reason.
 */
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "automation/company/hunt_follow.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/finding.h"
#include "dice/scene.h"
#include "engine/phone/scripted_phone.h"
#include "features/players/player_questions.h"
#include "net/records/party.h"

// He hunts beside Isolde with his phone in the pocket, whatever befalls him and wherever she goes.
namespace dice {
namespace {

constexpr auto Invitation = net::InvitationKind::Party;

void Order(Player& player, const std::string& deed) {
  player.With = deed;
  player.Say(fmt::format("!as {} {}", Player::CompanionsName, deed));
}

engine::ScriptedPhone& PhoneOf(Player& player) {
  return player.Engine().PhoneScript();
}

// One step at a time, until he is on his way with her.
bool SetOut(Player& player) {
  // Each call takes only the first step that is still missing, so one that failed or was undone is
  // taken again by a later call. At a phone already paused it returns false, as nothing is left to
  // do.
  auto& hunt = player.Get<automation::AutoHunt>().Engine();
  auto& settings = player.Get<automation::HuntSettings>();
  auto& questions = player.Get<features::PlayerQuestions>();
  // A phone that lets him go on.
  PhoneOf(player).Answers.Identity.OnPhone = PhoneOf(player).Answers.ServiceStarts = true;
  if (player.Companion() == 0 && !player.Own().Party->InParty) return true;
  // This comes before the next line, or she would be told to invite him again while her invitation
  // still waits for his answer.
  if (questions.IsAsked(Invitation)) return questions.Accept(Invitation), true;
  if (!player.Own().Party->InParty) return Order(player, "party " + player.Own().Name), true;
  if (!player.Get<automation::HuntFollow>().Marks.Running) {
    automation::TownLoopSettings town = settings.Town();
    town.On = true;
    settings.Adopt(std::move(town));
    hunt.SetAutoHuntFeature(automation::HuntFeature::Follow, true);
    return true;
  }
  if (!hunt.IsHunting()) return hunt.StartAutoHunt();
  if (PhoneOf(player).IsPaused()) return false;
  // Without it nothing would go on in his pocket, and it starts only while he looks.
  if (!PhoneOf(player).Requests().Service) return true;
  PhoneOf(player).Pause(true);
  return true;
}

bool Walk(Player& player) {
  Order(player, fmt::format("walk {} {}", player.Dice.Integer(-1500, 1500),
                            player.Dice.Integer(-1500, 1500)));
  return true;
}

bool Travel(Player& player) {
  constexpr const char* Places[] = {"6421 840",  "6500 830",  "6392 966", "6255 1040",
                                    "6170 1080", "6610 1052", "6437 1019"};
  Order(player, fmt::format("travel {}", *player.Any(Places)));
  return true;
}

bool Act(Player& player) {
  // What stands in the list more than once takes up more of its places: "fight" has three of four.
  constexpr const char* Deeds[] = {"fight", "fight", "fight", "saddle"};
  Order(player, *player.Any(Deeds));
  return true;
}

bool Suffer(Player& player) {
  constexpr const char* Deeds[] = {"!hurt 2000", "!hurt 2000", "!die", "!ride"};
  player.Say(*player.Any(Deeds));
  return true;
}

constexpr Deed Rows[] = {{"he sets out", 0, SetOut}, {"she walks", 20, Walk},
                         {"she travels", 4, Travel}, {"she acts", 30, Act},
                         {"he suffers", 4, Suffer},  {"his draughts are gone", 1, RunDry}};

class Company final : public Scene {
 public:
  std::span<const Deed> Deeds() const override { return Rows; }

  void Watch(Player& player, double now, bool harmed) override {
    constexpr float Near = 35, Apart = 12;                 // m
    constexpr double LongestAway = 900, LongestRest = 30;  // seconds
    // The first call finds now_ at 0, so once the time is past 10 s it counts as an absence, and
    // both clocks are set to now instead of failing him for time nobody watched.
    const double passed = now - std::exchange(now_, now);
    harmed |= passed > 10;  // he was away
    auto& company = player.Get<automation::AutoHunt>();
    const auto self = company.World().Self();
    if (!self) return;
    const auto she = company.World().FindLeader(Player::CompanionsName);
    const bool follows = player.Get<automation::HuntFollow>().Marks.Running;
    // If her place isn't known, 36 m are taken, just beyond Near, so he doesn't count as beside
    // her. The message of a failure shows that number too.
    const float away = she.Place ? automation::DistanceBetween(self->Place, *she.Place) : Near + 1;
    const bool beside = she.Id != 0 && away <= Near;
    if (!follows || harmed || beside) beside_ = now;
    const auto& hunt = company.Engine();
    using Mode = automation::AutoHuntEngine::Mode;
    // At 10 m he may stand as long as he likes. At 20 m he still counts as beside her, but has to
    // move or have one of the other reasons within 30 s.
    const bool mayRest = !follows || harmed || self->Dead || self->Reads || self->Busy ||
                         hunt.Target() != 0 || hunt.Now() == Mode::Town || away <= Apart;
    // stood_ stays where it is until he is more than 1 m from it: treading on the spot isn't
    // moving, while small steps in one direction add up.
    if (mayRest || automation::DistanceBetween(self->Place, stood_) > 1) {
      stood_ = self->Place;
      stands_ = now;
    }
    if (!harmed)
      Seen[!follows ? "= alone"
           : beside ? "= beside her"
                    : fmt::format("= apart: {}", hunt.ModeName())] += passed;
    const auto fail = [&](std::string_view what, double since) {
      throw Finding(fmt::format("{} for {:.0f} s; {:.0f} m away, he {}", what, now - since, away,
                                hunt.StateText()));
    };
    if (now - beside_ > LongestAway) fail("He wasn't beside his friend", beside_);
    if (now - stands_ > LongestRest) fail("He has stood apart from his friend", stands_);
  }

 private:
  double now_ = 0, beside_ = 0, stands_ = 0;
  automation::HuntPlace stood_;
};

}  // namespace

// The only way to the class from outside, as it lies in the unnamed namespace.
std::unique_ptr<Scene> MakeCompany() {
  return std::make_unique<Company>();
}

}  // namespace dice
