/*
 * Watches what the client does by itself for its character (following, inviting, spending points,
 * learning, luring) and reports what his settings don't bear out. Each rule is a function that
 * takes a Witness and hangs callbacks on it: Asks for requests that go out, Hears for messages
 * that come in, EachFrame for comparing the state as time passes. What has to be remembered
 * between callbacks lives in a mutable capture or behind a shared_ptr that they hold together.
 * Requests made shortly after the hands were used aren't held against him, since they may be his
 * own. CompanyRules hands the rules out.
 */
#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <set>

#include "app/session/session_owner.h"
#include "automation/company/hunt_follow.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_rules.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/rules.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/texts.h"
#include "features/own/own_character.h"
#include "features/players/player_stall.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/actions.h"
#include "net/records/growth.h"
#include "net/records/invitations.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "rules/parties.h"
#include "rules/revival.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

// With whom he goes by himself, and what he makes of himself.
namespace dice {
namespace {

using automation::HuntFeature;

const automation::HuntSettings& WishesOf(Witness& see) {
  return see.Client.Get<automation::HuntSettings>();
}
const net::OwnCharacterState& OwnOf(Witness& see) {
  return see.Client.Session().OwnCharacter();
}
bool May(Witness& see, HuntFeature kind) {
  return see.Client.Get<automation::HuntRights>().CheckAutoHuntAllowed(kind) ==
         automation::AutoHuntBlock::None;
}
// Without a figure of his own the distance is 1e9 m, so a test such as "< Beside" fails and one
// such as "> Lost" succeeds. Ten units make a metre: 200 units apart are 20 m.
float AwayOf(const world::EntityManager& entities, const world::EntityRecord& one) {
  constexpr float UnitsOfMetre = 10;
  return entities.OwnFigure()
             ? glm::distance(one.Position, entities.OwnFigure()->Position) / UnitsOfMetre
             : 1e9f;
}

// He doesn't lose whoever stands beside him, unless he keeps a stall, and can't go after her.
void StaysWithFriend(Witness& see) {
  // The callback keeps two things between frames: whether he was following, and whom. The name is
  // written only while he follows, so in the frame in which that stops it still holds the one he
  // has just left.
  see.EachFrame([&see, followed = false, name = std::string()]() mutable {
    constexpr double Own = 3;
    constexpr float Beside = 20;  // m
    const auto& entities = *see.Client.Get<app::SessionOwner>().Registry();
    const bool follows = see.Client.Get<automation::HuntFollow>().Marks.Running;
    // True only in the frame in which Running goes from true to false. The exchange has to run
    // every frame to keep followed current.
    const bool ended = std::exchange(followed, follows) && !follows;
    const auto& part = WishesOf(see).Extras().Follow;
    // An empty name, as when the party's leader isn't among its members, finds nobody and so
    // excuses the stop.
    const auto* she = name.empty() ? nullptr : world::FindPlayerByName(entities, name);
    if (ended && see.IsQuiet() && see.HandsIdle() > Own && she && AwayOf(entities, *she) < Beside &&
        May(see, HuntFeature::Follow) &&
        !see.Client.Get<features::PlayerStall>().GetStallState().Open)
      see.Fail(fmt::format("He follows {} no more, who stands {:.0f} m away", name,
                           AwayOf(entities, *she)));
    if (!follows) return;
    const net::PartyInfo& party = *OwnOf(see).Party;
    const auto leader =
        std::ranges::find(party.Members, party.LeaderId, &net::PartyMember::MemberId);
    name = part.ByName ? part.Name : leader == party.Members.end() ? "" : leader->Name;
  });
}

// Upper and lower case count as the same, so "Wolf" on the list also covers "WOLF".
bool IsListed(const automation::AutoPartySettings& wish, const std::string& name) {
  return std::ranges::any_of(
      wish.Names, [&name](const std::string& one) { return engine::EqualIgnoringCase(one, name); });
}

// Parties by themselves: those whom he has listed are asked, each now and then, and nobody else.
class PartyJudge {
 public:
  explicit PartyJudge(Witness& see) : see_(see) {}

  void HearInvitation(std::uint32_t whom) {
    constexpr double Pause = 59, Own = 3;
    RememberOwn();
    const auto* one = Entities().Entities.Find(whom);
    // Whoever isn't known as an entity has no name to judge by, and the invitation is passed over.
    if (!one) return;
    const std::string& name = one->Spawn.Name;
    // Set before the hands are looked at: an invitation made by hand isn't judged, yet it restarts
    // the wait in Look.
    last_ = see_.Now();
    if (see_.HandsIdle() < Own || !see_.IsQuiet()) return;
    // A name not asked before is created with 0, which the check below takes for "never". Asked at
    // 100 and again at 150, he fails after 50 s; at 160 the pause of 59 s is over.
    const double before = std::exchange(asked_[name], see_.Now());
    const auto& wish = WishesOf(see_).AutoParty();
    if (!wish.On || !wish.InviteNames || !IsListed(wish, name))
      see_.Fail(fmt::format("{} is asked into the party, and nobody has wanted it", name));
    else if (before > 0 && see_.Now() - before < Pause)
      see_.Fail(fmt::format("{} is asked into the party again after {:.0f} s", name,
                            see_.Now() - before));
  }

  // Whoever is with others is left alone for a while.
  void HearAnswer(const net::PartyRequestAnswer& answer) {
    constexpr double Rests = 600;
    // The rest holds for everybody on the list, not just for the one who answered: until taken_
    // has passed, Look counts nobody as near.
    if (answer.Result.Code == net::InAnotherParty) taken_ = see_.Now() + Rests;
  }

  // Whoever is listed and near is asked.
  void Look() {
    constexpr double Longest = 80;
    RememberOwn();
    const auto& wish = WishesOf(see_).AutoParty();
    const net::OwnCharacterState& own = OwnOf(see_);
    // With no leader named, any character has to ask; otherwise only the one of that name does.
    const bool leads = wish.Leader.empty() || engine::EqualIgnoringCase(wish.Leader, own.Name);
    const bool asks = wish.On && wish.InviteNames && leads && !own.Party->InParty &&
                      May(see_, HuntFeature::AutoParty) && !rules::IsDead(own) &&
                      rules::WhyNoInvitation(own) == 0 && see_.IsQuiet() &&
                      !see_.Client.Engine().Phone().IsPaused();
    // Built anew each frame, so whoever has gone drops out. When he has no reason to ask it stays
    // empty, and all waiting starts afresh.
    std::map<std::string, double> near;
    if (asks)
      Entities().Entities.Each([&](const world::EntityRecord& one) {
        // Near means known to the entity manager as a character; no distance is measured here.
        if (one.Kind() != net::EntityKind::Character || !IsListed(wish, one.Spawn.Name) ||
            see_.Now() < taken_)
          return;
        // Whoever was there in the frame before keeps the time of first sight.
        const auto known = near_.find(one.Spawn.Name);
        near[one.Spawn.Name] = known == near_.end() ? see_.Now() : known->second;
      });
    near_ = std::move(near);
    if (near_.empty()) return;
    // The wait runs from the last invitation or the newest arrival, whichever is later. With an
    // invitation at 30 and arrivals at 10 and 50 it runs from 50, and fails once 130 has passed.
    double last = last_;
    for (const auto& [name, since] : near_) last = std::max(last, since);
    if (see_.Now() - last > Longest)
      see_.Fail(fmt::format("{} is listed and near, and isn't asked into the party",
                            near_.begin()->first));
  }

 private:
  const world::EntityManager& Entities() const {
    return *see_.Client.Get<app::SessionOwner>().Registry();
  }
  // Another character of his has asked nobody yet.
  void RememberOwn() {
    const std::string& name = OwnOf(see_).Name;
    // HearInvitation and Look call this before they touch the times, so that those of one
    // character aren't held against the next.
    if (name == own_) return;
    own_ = name;
    asked_.clear();
    near_.clear();
    taken_ = last_ = 0;
  }
  Witness& see_;
  std::string own_;
  std::map<std::string, double> asked_, near_;  // by name
  double taken_ = 0, last_ = 0;                 // until then all rest; when anybody was asked
};

void FormsParties(Witness& see) {
  // The callbacks share one judge, and the shared_ptr keeps it alive after this function has
  // returned. The judge refers to see, which has to outlive them.
  const auto judge = std::make_shared<PartyJudge>(see);
  see.Asks<net::FormParty>([judge](const auto& ask) { judge->HearInvitation(ask.UniqueId); });
  see.Asks<net::InviteToParty>([judge](const auto& ask) { judge->HearInvitation(ask.UniqueId); });
  see.Hears<net::PartyRequestAnswer>([judge](const auto& answer) { judge->HearAnswer(answer); });
  see.EachFrame([judge] { judge->Look(); });
}

// Free points are spent as he has planned, and only if he has.
void GrowsAsPlanned(Witness& see) {
  const auto asked = std::make_shared<double>(0);
  see.Asks<net::RaiseStat>([&see, asked](const net::RaiseStat& ask) {
    constexpr double Own = 3;
    *asked = see.Now();
    // The time is noted before this return, so points spent by hand also put off the complaint
    // that none are spent.
    if (see.HandsIdle() < Own) return;
    enum { ByStrength, ByIntellect, Ratio };
    const auto& plan = WishesOf(see).Extras().Stats;
    const net::CharacterStats* stats = see.Client.Get<features::OwnCharacterSource>().Stats();
    const bool strong = ask.Stat == net::RaisedStat::Strength;
    // Tells whether he raises the stat that lags behind the planned ratio, multiplied crosswise to
    // avoid a division. For a plan of 2 to 1, strength 50 and intellect 30 give 50 * 1 against 30
    // * 2: strength lags, and only raising it is right. When both sides are equal, either will do.
    const auto lags = [&] {
      const int ours = stats->Strength * plan.Intellect,
                theirs = stats->Intelligence * plan.Strength;
      return ours < theirs ? strong : ours > theirs ? !strong : true;
    };
    // A side planned as 0 is settled before the ratio: 3 to 0 allows strength only, 0 to 3
    // intellect only, 0 to 0 nothing. Without known stats the ratio can't be judged, and the
    // request passes.
    const bool right = plan.Plan == ByStrength    ? strong
                       : plan.Plan == ByIntellect ? !strong
                       : plan.Intellect == 0      ? strong && plan.Strength > 0
                       : plan.Strength == 0       ? !strong
                                                  : !stats || lags();
    if (!plan.On || !right)
      see.Fail(fmt::format(
          "He grows {} by himself, and has planned {}", strong ? "stronger" : "wiser",
          !plan.On ? "nothing"
                   : fmt::format("{}, {} to {}", plan.Plan, plan.Strength, plan.Intellect)));
  });
  see.EachFrame([&see, asked, since = see.Now()]() mutable {
    constexpr double Longest = 70;
    const auto& plan = WishesOf(see).Extras().Stats;
    // Plan 2 is Ratio, and a ratio of 0 to 0 gives him nothing to spend points on.
    const bool any = plan.Plan != 2 || plan.Strength + plan.Intellect > 0;
    // While anything excuses him, since moves along with the clock. The 70 s run from the last
    // such frame or the last request, whichever is later.
    if (!plan.On || !any || OwnOf(see).StatPoints == 0 || !see.IsQuiet() ||
        !May(see, HuntFeature::Stats))
      since = see.Now();
    if (see.Now() - std::max(since, *asked) > Longest)
      see.Fail(
          fmt::format("He has {} free points and a plan, and spends none", OwnOf(see).StatPoints));
  });
}

// The same of what he learns.
void LearnsAsPlanned(Witness& see) {
  const auto judge = [&see](bool mastery, std::uint32_t id) {
    constexpr double Own = 3;
    if (see.HandsIdle() < Own) return;
    const auto& data = see.Client.Get<gamedata::GameDataContext>().Data();
    const auto groupOf = [&data](std::uint32_t skill) {
      const auto* row = data.SkillById(skill);
      return row ? row->Group : 0;
    };
    const auto& plan = WishesOf(see).Extras().SkillUp;
    // Masteries and skills have ids of their own, so the kind is compared first. A skill is also
    // planned when it shares its group with a goal; the ids needn't be equal then.
    const bool planned = std::ranges::any_of(plan.Goals, [&](const auto& goal) {
      return goal.Mastery == mastery &&
             (goal.Id == id || (!mastery && groupOf(goal.Id) == groupOf(id)));
    });
    if (!plan.On || !planned)
      see.Fail(fmt::format("He learns {} {} by himself, and hasn't planned it",
                           mastery ? "mastery" : "skill", id));
  };
  see.Asks<net::LearnSkill>([judge](const auto& ask) { judge(false, ask.Skill); });
  see.Asks<net::RaiseMastery>([judge](const auto& ask) { judge(true, ask.Mastery); });
}

// Whom he has gathered he brings to his place before he fights them.
class LureJudge {
 public:
  explicit LureJudge(Witness& see) : see_(see) {}

  // Only his own successful actions count, and the set holds a target once however often it is
  // struck.
  void HearBlow(const net::ActionRecord& action) {
    if (action.Success && action.CasterId == OwnOf(see_).UniqueId)
      for (const net::HitRecord& hit : action.Hits) struck_.insert(hit.TargetId);
  }

  // Follows one round of luring from frame to frame: enough are struck, he comes home, he fights.
  // A condition that fails ends the round through Forget, and the next has to build up from
  // nothing.
  void Look() {
    constexpr double Settled = 15, Turns = 8, GivesUp = 36;
    constexpr float Home = 6, Far = 15, Lost = 45;  // m
    using Mode = automation::AutoHuntEngine::Mode;
    const automation::AutoHuntEngine& hunt = see_.Client.Get<automation::AutoHunt>().Engine();
    const auto& entities = *see_.Client.Get<app::SessionOwner>().Registry();
    const net::OwnCharacterState& own = OwnOf(see_);
    const auto& lure = WishesOf(see_).Extras().Lure;
    const auto self = see_.Client.Get<automation::AutoHunt>().World().Self();
    // More than 60 % of his health, in whole numbers: 600 of 1000 gives 6000 > 6000, which isn't
    // enough.
    const bool well = own.Hp * 10 > own.MaxHp * 6;
    if (!lure.On || !self || !hunt.IsHunting() || hunt.Now() != Mode::Fight || !well ||
        std::min(see_.HandsIdle(), see_.Quiet()) < Settled)
      return Forget();
    std::erase_if(struck_, [&](std::uint32_t id) {
      const auto* one = entities.Entities.Find(id);
      return !one || one->Dead || AwayOf(entities, *one) > Lost;
    });
    if (struck_.empty()) return Forget();
    const float away = automation::DistanceBetween(self->Place, hunt.Ground().Centre);
    // Stays set for the rest of the round: once he has been within 6 m of the centre, he may fight
    // elsewhere.
    if (away <= Home) cameHome_ = true;
    // Set once, when the count is reached, and kept even if some of them die afterwards.
    if (full_ < 0 && struck_.size() >= static_cast<std::size_t>(lure.Count)) full_ = see_.Now();
    // Taken over every frame, so that a target counts as new only in the frame in which it
    // changes.
    const std::uint32_t before = std::exchange(target_, hunt.Target());
    const double since = see_.Now() - full_;
    // He has 8 s to turn back, and after 36 s nothing is held against him. With enough struck at
    // 100, a new target taken 20 m away fails between 108 and 136; from 6 to 15 m he is neither
    // home nor far.
    if (full_ >= 0 && !cameHome_ && away > Far && since > Turns && since < GivesUp &&
        target_ != 0 && target_ != before)
      see_.Fail(fmt::format("He has gathered {} monsters, and fights them {:.0f} m from his place",
                            struck_.size(), away));
  }

 private:
  void Forget() {
    struck_.clear();
    full_ = -1;
    cameHome_ = false;
    target_ = 0;
  }
  Witness& see_;
  std::set<std::uint32_t> struck_;
  double full_ = -1;  // when there were enough; below 0: not yet
  bool cameHome_ = false;
  std::uint32_t target_ = 0;
};

void BringsPreyHome(Witness& see) {
  const auto judge = std::make_shared<LureJudge>(see);
  see.Hears<net::ActionStarted>([judge](const auto& begun) { judge->HearBlow(begun); });
  see.EachFrame([judge] { judge->Look(); });
}

constexpr Rule Rows[] = {StaysWithFriend, FormsParties, GrowsAsPlanned, LearnsAsPlanned,
                         BringsPreyHome};

}  // namespace

// The span points into Rows, which lives as long as the program, so it may be kept.
std::span<const Rule> CompanyRules() {
  return Rows;
}

}  // namespace dice
