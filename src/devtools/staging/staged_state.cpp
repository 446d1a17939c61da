/*
 * Puts the own character into states that are otherwise slow to reach, each behind a flag that
 * acts when the world is entered. The changes are made to the client's own state, to the HUD or by
 * raising an event in the session. One helper registers the flags and, where a delay is given,
 * runs the action later as a HUD routine.
 */
#include "devtools/staging/staged_state.h"

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "features/map/zone_banner.h"
#include "features/own/own_character.h"
#include "hud/game_hud.h"
#include "net/records/entities.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "world/player/player_controller.h"

namespace devtools {

namespace {

constexpr std::uint8_t FullBerserk = 5;

void LowerBars(app::TornvaleApp& app) {
  // Without changeable character data the bars stay as they are, but the warnings below are
  // switched on all the same.
  if (auto* own = app.Features.Get<features::OwnCharacterSource>().Changeable()) {
    own->Hp = 40;
    own->Mp = 30;
  }
  auto& store = app.Features.Get<options::OptionsStore>();
  // The options are copied, changed and set as a whole, so the other settings keep their values.
  options::GameOptions options = store.Current();
  options.HpWarning = options.MpWarning = true;
  store.SetCurrentOptions(options, false);
}

}  // namespace

void AddOwnStateStaging(app::TornvaleApp& app) {
  const auto flag = [&app](const char* name, std::function<void()> act, double seconds = 0) {
    app.Switches.Add({.Name = name,
                      .Takes = app::SwitchRow::Kind::Flag,
                      .At = app::SwitchMoment::WorldEntered,
                      .Act = [&app, act = std::move(act), seconds](const std::string&) {
                        hud::GameHud* hud = app.Features.Get<app::WorldHud>().Hud();
                        // Acts at once when no delay is asked for, and also when there is no HUD
                        // to wait on.
                        if (!hud || seconds == 0) return act();
                        // The action is captured by copy, so it can still be called after the
                        // wait, when the switch callback is long over.
                        hud->Start([act, seconds]() -> engine::Routine {
                          co_await engine::Seconds(seconds);
                          act();
                        });
                      }});
  };
  const auto fill = [&app](std::uint8_t gauge) {
    if (auto* own = app.Features.Get<features::OwnCharacterSource>().Changeable())
      own->BerserkGauge = gauge;
  };
  flag("-fakeberserk", [&app, fill] {
    fill(FullBerserk);
    if (auto* own = app.Features.Get<features::OwnCharacterSource>().Changeable())
      own->StatPoints = 3;
  });
  // Fills three of the five steps, so the gauge is seen partly full.
  flag("-fakeberserkcount", [fill] { fill(3); });
  flag(
      "-fakeberserkon",
      [&app, fill] {
        fill(FullBerserk);
        // The HUD is looked up when the action runs, not when the flag is registered, and may be
        // missing then.
        if (hud::GameHud* hud = app.Features.Get<app::WorldHud>().Hud()) hud->BerserkOn = true;
      },
      1);
  flag("-fakelow", [&app] { LowerBars(app); });
  // As if the server had said so.
  flag(
      "-fakelevelup",
      [&app] {
        net::GameSession& session = app.Features.Get<app::SessionOwner>().Session();
        // Raises only the event, with the own id in it, for whoever listens; the character's level
        // is not changed here.
        session.Raise(net::LevelUp{session.OwnCharacter().UniqueId});
      },
      3);
  flag(
      "-fakezone",
      [&app] {
        world::PlayerController* player = app.Features.Get<app::WorldEntry>().Player();
        // The banner is searched for on the player's object; without a player or a banner nothing
        // is shown.
        if (auto* banner = player ? player->Owner().Find<features::ZoneBanner>() : nullptr)
          banner->ShowZoneBanner("RN_CH_JANGAN");
      },
      3);
}

}  // namespace devtools
