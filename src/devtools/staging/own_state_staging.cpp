/*
 * Puts the own character into conditions that are otherwise hard to reach: low bars, a full gauge,
 * a change of job suit, a new level, a zone banner. What is simply set comes back as a TakeBack,
 * and AllOf joins several into one; the job suit runs over time as a routine. AddOwnStateStaging
 * ties each of them to a switch.
 */
#include "devtools/staging/own_state_staging.h"

#include <algorithm>
#include <fmt/format.h>

#include "devtools/staging/head_staging.h"
#include "engine/core/object.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "features/map/zone_banner.h"
#include "hud/game_hud.h"
#include "net/records/entities.h"
#include "net/records/own_character.h"
#include "options/option_values.h"
#include "realm/groups/changes.h"
#include "realm/realm.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

namespace {

constexpr std::uint8_t FullBerserk = 5;

}  // namespace

// The two warnings are options of the player, so they are put on as well; otherwise low values
// alone might raise no alarm.
TakeBack StageLowBars(const Stage& stage) {
  using Own = net::OwnCharacterState;
  using Options = options::OptionValues;
  return AllOf({PutOwn(stage, &Own::Hp, 40), PutOwn(stage, &Own::Mp, 30),
                PutOption(stage, &Options::HpWarning, true),
                PutOption(stage, &Options::MpWarning, true)});
}

// The gauge is passed on as given; the switch below holds it to FullBerserk before it calls this.
TakeBack StageBerserkGauge(const Stage& stage, std::uint8_t gauge) {
  return PutOwn(stage, &net::OwnCharacterState::BerserkGauge, gauge);
}

TakeBack StageBerserk(const Stage& stage) {
  stage.Hud().BerserkOn = true;
  // BerserkOn belongs to the HUD and not to the own state, so PutOwn can't return it and it needs
  // a step of its own.
  return AllOf({StageBerserkGauge(stage, FullBerserk), [&stage] {
                  if (stage.InWorld()) stage.Hud().BerserkOn = false;
                }});
}

// `choice` is taken by value because the routine goes on after its caller has returned; `stage` is
// only referred to and must outlive it. Anything but "equip" starts with the suit on.
engine::Routine StageJobSuit(const Stage& stage, std::string choice) {
  constexpr std::uint8_t Trader = 1, NoJob = 4, Seconds = 10;
  constexpr std::string_view Name = "-fakejobunequip: ";
  const bool puts = choice == "equip", cancels = choice == "cancel";
  // The entity is looked up by id at the moment of the call, and nothing begins if it is gone. The
  // function given to Begin is empty: the routine itself sets JobKind when the time is over.
  const auto begin = [&stage](std::uint32_t id) {
    stage.Ask([id](realm::Realm& realm, realm::Client&) {
      if (realm::Entity* one = realm.Entities.Find(id))
        realm.Use<realm::Changes>().Begin(*one, realm::Changes::What::JobSuit,
                                          [](realm::Entity&) {});
    });
  };
  // He starts from the opposite of the outcome: "equip" goes from NoJob to Trader, taking off from
  // Trader to NoJob.
  PutOwn(stage, &net::OwnCharacterState::JobKind, puts ? NoJob : Trader);
  engine::LogGame(
      fmt::format("{}0x3041 sub 2, {} s{}", Name, Seconds, cancels ? ", cancelled after 4 s" : ""));
  begin(stage.Own().UniqueId);
  co_await engine::Seconds(1);
  if (const auto other = world::FirstUniqueIdOfKind(stage.Entities(), net::EntityKind::Character))
    begin(other);
  if (cancels) {
    // With the second already waited this makes the 4 s that the log announces. JobKind then stays
    // as it was at the start.
    co_await engine::Seconds(3);
    CallOffChange(stage);
    co_return engine::LogGame(fmt::format("{}0x3042 kind 0", Name));
  }
  // One second has passed since his own change began, so 9 more make the 10.
  co_await engine::Seconds(Seconds - 1);
  PutOwn(stage, &net::OwnCharacterState::JobKind, puts ? Trader : NoJob);
  engine::LogGame(fmt::format("{}the wait is over, JobMode {}", Name, puts ? "trader" : "none"));
}

void StageLevelUp(const Stage& stage) {
  stage.Order("!level");
}

void StageZoneBanner(const Stage& stage) {
  if (auto* banner = stage.Player().Owner().Find<features::ZoneBanner>())
    banner->ShowZoneBanner("RN_CH_JANGAN");
}

void AddOwnStateStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Scene("-fakeberserk", WorldEntered, [&stage](const Words& words) {
    // A number above 5 becomes 5, and no number means 5 too.
    return AllOf({StageBerserkGauge(stage, std::min(words.ValueOr(FullBerserk), FullBerserk)),
                  PutOwn(stage, &net::OwnCharacterState::StatPoints, 3)});
  });
  stage.Scene("-fakeberserkcount", WorldEntered, [&stage] { return StageBerserkGauge(stage, 3); });
  stage.Scene(
      "-fakeberserkon", WorldEntered, [&stage] { return StageBerserk(stage); }, 1);
  stage.Scene(
      "-fakejobunequip", HudBuilt,
      [&stage](const Words& words) {
        // CallOffChange is wrapped, so it runs only when the scene is taken back, while Run is
        // called at once. The change begun in the realm is called off separately from the routine.
        return AllOf(
            {[&stage] { CallOffChange(stage); }, stage.Run(StageJobSuit(stage, words.Value()))});
      },
      4);
  stage.Scene("-fakelow", WorldEntered, [&stage] { return StageLowBars(stage); });
  stage.Scene(
      "-fakelevelup", WorldEntered, [&stage] { StageLevelUp(stage); }, 3);
  stage.Scene(
      "-fakezone", WorldEntered, [&stage] { StageZoneBanner(stage); }, 3);
}

}  // namespace devtools
