#include "devtools/staging/own_state_staging.h"

#include "engine/core/object.h"
#include "features/map/zone_banner.h"
#include "hud/game_hud.h"
#include "net/records/entities.h"
#include "net/records/own_character.h"
#include "options/option_values.h"
#include "world/player/player_controller.h"

namespace devtools {

namespace {

constexpr std::uint8_t FullBerserk = 5;

}  // namespace

TakeBack StageLowBars(const Stage& stage) {
  net::OwnCharacterState& own = stage.Own();
  using Options = options::OptionValues;
  return AllOf({Put(own.Hp, 40), Put(own.Mp, 30), PutOption(stage, &Options::HpWarning, true),
                PutOption(stage, &Options::MpWarning, true)});
}

TakeBack StageBerserkGauge(const Stage& stage, std::uint8_t gauge) {
  return Put(stage.Own().BerserkGauge, gauge);
}

TakeBack StageBerserk(const Stage& stage) {
  stage.Hud().BerserkOn = true;
  return AllOf({StageBerserkGauge(stage, FullBerserk), [&stage] {
                  if (stage.InWorld()) stage.Hud().BerserkOn = false;
                }});
}

// As if the server had said so.
void StageLevelUp(const Stage& stage) {
  stage.Session().Raise(net::LevelUp{stage.Own().UniqueId});
}

void StageZoneBanner(const Stage& stage) {
  if (auto* banner = stage.Player().Owner().Find<features::ZoneBanner>())
    banner->ShowZoneBanner("RN_CH_JANGAN");
}

void AddOwnStateStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Flag("-fakeberserk", WorldEntered, [&stage] {
    StageBerserkGauge(stage, FullBerserk);
    stage.Own().StatPoints = 3;
  });
  stage.Flag("-fakeberserkcount", WorldEntered, [&stage] { StageBerserkGauge(stage, 3); });
  stage.Flag(
      "-fakeberserkon", WorldEntered, [&stage] { StageBerserk(stage); }, 1);
  stage.Flag("-fakelow", WorldEntered, [&stage] { StageLowBars(stage); });
  stage.Flag(
      "-fakelevelup", WorldEntered, [&stage] { StageLevelUp(stage); }, 3);
  stage.Flag(
      "-fakezone", WorldEntered, [&stage] { StageZoneBanner(stage); }, 3);
}

}  // namespace devtools
