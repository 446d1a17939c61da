/*
 * Puts together what keeps the game going behind other apps and adds it to the features. HostOf
 * wraps the session, the hunt, the HUD and the clock in functions, through which BackgroundPlay
 * reaches them. StepInBackground does the work of a frame without drawing, and CatchUp handles
 * what has piled up before drawing goes on. Beside them, one small feature carries the battery
 * question from place to place, and another wakes the power save screen when the session is lost.
 * AddBackground makes them in an order in which each finds what it fetches.
 */
#include "app/background/add_background.h"

#include <chrono>
#include <cstddef>
#include <thread>
#include <utility>

#include "app/background/app_life.h"
#include "app/background/background_play.h"
#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/unseen_world.h"
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "automation/quest/auto_quest.h"
#include "automation/walk/map_walker.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/phone/scripted_phone.h"
#include "engine/platform/worker.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/windows/ask/battery_ask_box.h"
#include "login/connection/reconnection.h"
#include "login/world_loading.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "world/player/player_controller.h"
#include "world/player/surroundings.h"
#include "world/terrain/view_state.h"

namespace app {

namespace {

// Shows again in the next place when the player has left one without an answer.
class BatteryQuestion {
 public:
  explicit BatteryQuestion(hud::HudKit& kit) : Box(kit) {}
  hud::BatteryAskBox Box;

  void OnHud(hud::GameHud& hud) { hud.BatteryAsk = Box; }
  void OnWorld(const world::Surroundings&) { Box.Open = std::exchange(again_, false); }
  static constexpr bool RunsInBackground = false;
  void Tick() { open_ = Box.Open; }
  void OnLeaveWorld() { again_ = again_ || open_; }  // the windows are closed already

 private:
  // open_ is the box as the last tick saw it, because on leaving it no longer tells. again_ stays
  // set until OnWorld uses it up, so leaving twice in a row doesn't lose the question, and one
  // left open comes back once.
  bool open_ = false, again_ = false;
};

// Nobody sleeps on once his line has gone for good; until then he may.
class SleepWatch {
 public:
  SleepWatch(automation::PowerSaveScreen& screen, automation::SleepJournal& journal,
             SessionOwner& session, const login::Reconnection& reconnection,
             const login::WorldLoading& loading)
      : screen_(screen),
        journal_(journal),
        session_(session),
        reconnection_(reconnection),
        loading_(loading) {}

  static constexpr bool RunsInBackground = true;
  void Tick() {
    const bool lost = reconnection_.IsReconnecting();
    const net::GameSession& session = session_.Session();
    // The journal is told on each tick and not just on a change. With neither a reconnection nor a
    // world it hears nothing.
    if (lost)
      journal_.LogNetworkDown();
    else if (session.IsInWorld())
      journal_.LogNetworkBack();
    // A reconnection under way, a session in the world or a place being loaded each let the sleep
    // go on. Only when none of them holds is the line taken as gone.
    const bool gone =
        !lost && !session.IsInWorld() && session.State() != net::SessionState::LoadingWorld;
    // A place that doesn't open: the loading screen says why.
    if (gone || !loading_.Failure.empty()) screen_.WakePowerSave();
  }

 private:
  automation::PowerSaveScreen& screen_;
  automation::SleepJournal& journal_;
  SessionOwner& session_;
  const login::Reconnection& reconnection_;
  const login::WorldLoading& loading_;
};

// In the order of a frame, without what only shows.
void StepInBackground(engine::Engine& engine, features::FeatureTable& all) {
  // Set before the engine and the features run, so that they find it in this very step.
  all.Get<world::ViewState>().Away = true;
  engine.BackgroundStep();
  engine::TakeWorkerLines();
  all.TickInBackground(engine.Time().RealTime());
  all.Get<UnseenWorld>().Step();
}

void CatchUp(engine::Engine& engine, features::FeatureTable& all, bool frozen) {
  net::GameSession& session = all.Get<SessionOwner>().Session();
  // The budget is 0 for the whole of the catch-up and is given back after the loop. A return added
  // in between would leave it at 0 for the frames that follow.
  const int budget = std::exchange(session.PacketBudgetMs, 0);
  StepInBackground(engine, all);
  // The threads of a frozen app have read nothing either: they get a moment, and another one for as
  // long as something comes.
  constexpr std::chrono::milliseconds Moment{5};
  std::size_t known = session.PendingPackets();
  // quiet counts the waits that brought nothing. If nothing comes at all, it ends after 4 waits of
  // 5 ms, 20 ms together. A change in the number of packets runs a step and starts the count over;
  // the loop then makes it 1, so three more quiet waits end it. An app that wasn't frozen skips
  // all this.
  for (int quiet = 0; frozen && !engine::WorksAtOnce() && quiet < 4; ++quiet) {
    std::this_thread::sleep_for(Moment);
    if (session.PendingPackets() == known) continue;
    StepInBackground(engine, all);
    // Read again after the step, so that the next wait is compared with what the step has left.
    known = session.PendingPackets();
    quiet = 0;
  }
  session.PacketBudgetMs = budget;
  const hud::GameHud* hud = all.Get<WorldHud>().Hud();
  // Comes last, so that it covers the notices which the steps above have raised too.
  if (hud && hud->Notices) hud->Notices->ForgetUnseen();
}

// What the voice call answers is joined here once it exists.
BackgroundHost HostOf(TornvaleApp& app) {
  // The functions below keep references into the app and its features. What is fetched here must
  // exist already and must outlive the host.
  engine::Engine& engine = app.OwnEngine();
  features::FeatureTable& all = app.Features;
  return {
      .State =
          [&options = all.Get<options::OptionsStore>(), &session = all.Get<SessionOwner>(),
           &entry = all.Get<WorldEntry>(), &reconnection = all.Get<login::Reconnection>(),
           &walker = all.Get<automation::MapWalker>(),
           &hunt = all.Get<automation::AutoHunt>().Engine()] {
            // A change of place or a lost line must not end what brings the player back.
            const bool returns = session.Session().State() == net::SessionState::LoadingWorld ||
                                 reconnection.IsReconnecting();
            PlayState state{.InWorld = session.Session().IsOnline() || returns,
                            .Hunts = hunt.IsHunting(),
                            .BackgroundPlay = options.Current().BackgroundPlay,
                            .PictureInPicture = options.Current().PictureInPicture};
            if (state.InWorld) state.Character = session.Session().OwnCharacter().Name;
            // On the way back the name comes from the login and not from the record of the own
            // character. It is written second and therefore wins.
            if (returns) state.Character = session.Session().LoggedInAs().Character;
            const world::PlayerController* player = entry.Player();
            // Without a player this stays false, even while the map walker is at work. It sets the
            // pace of the background steps.
            state.OnTheWay =
                player && (player->HasOrder() || player->IsWalking() || walker.IsWalking());
            return state;
          },
      .Now = [&engine] { return engine.Time().RealTime(); },
      .Frame = [&engine] { return engine.Time().Frame(); },
      .Text = [&data = all.Get<gamedata::GameDataContext>()](
                  std::string_view key) { return std::string(data.LookUpText(key)); },
      .Step = [&engine, &all] { StepInBackground(engine, all); },
      .CatchUp = [&engine, &all](bool frozen) { CatchUp(engine, all, frozen); },
      .Gather = [&session = all.Get<SessionOwner>()](
                    std::chrono::milliseconds time) { session.Session().GatherFor(time); },
      .Pause = [&all](bool paused) { all.Get<AppLife>().AppPaused(paused); },
      .StagePause =
          [&engine](double at, bool paused, std::function<void()> tell) {
            // The script runs this long after StagePause has returned, so `tell` is moved in and
            // not referred to.
            engine.PhoneScript().At(at, [paused, tell = std::move(tell)](auto& phone) {
              tell();
              phone.Pause(paused);
            });
          },
      .StopHunt =
          [&hunt = all.Get<automation::AutoHunt>().Engine()] {
            // The call is a toggle: without the question it would start a hunt where none is on.
            if (hunt.IsHunting()) hunt.ToggleAutoHunt();
          },
      .Ask =
          [&hud = all.Get<WorldHud>(), &box = all.Get<BatteryQuestion>().Box](
              const std::string& question, std::function<void(bool)> answered) {
            // A false lets BackgroundPlay ask again at a later check, until there is a HUD to
            // carry the box.
            if (!hud.Hud()) return false;
            box.Ask(question, std::move(answered));
            return true;
          },
  };
}

}  // namespace

void AddBackground(TornvaleApp& app) {
  engine::Engine& engine = app.OwnEngine();
  // Must be made before the call of HostOf below, which fetches its box.
  app.Features.Make<BatteryQuestion>("battery question", app.Features.Get<WorldHud>().Kit());
  auto& background = app.Features.Make<BackgroundPlay>("background play", engine.Phone(),
                                                       engine.Stored(), HostOf(app));
  // Whoever can't be brought back begins anew, when he likes.
  app.Features.Make<engine::Subscription>(
      "end of the hunt", app.Features.Get<login::Reconnection>().Finished.Subscribe(
                             [&hunt = app.Features.Get<automation::AutoHunt>().Engine(),
                              &quest = app.Features.Get<automation::AutoQuest>()](bool succeeded) {
                               // After a reconnection that worked, the hunt and the quest are left
                               // as they are. One that failed resets both as a change of character
                               // does.
                               if (succeeded) return;
                               hunt.OnOtherCharacter();
                               quest.OnOtherCharacter();
                             }));
  app.Features.Make<SleepWatch>(
      "sleep watch", app.Features.Get<automation::PowerSaveScreen>(),
      app.Features.Get<automation::SleepJournal>(), app.Features.Get<SessionOwner>(),
      app.Features.Get<login::Reconnection>(), app.Features.Get<login::WorldLoading>());
  // Needs the background play made above, while the host in there needs AppLife for its Pause.
  // That circle is open because Pause fetches AppLife only when it is called; fetched in HostOf,
  // it wouldn't exist yet.
  app.Features.Make<AppLife>("life", engine.Time(), engine.Stored(), engine.Sounds(),
                             app.Features.Get<SessionOwner>(), background);
}

}  // namespace app
