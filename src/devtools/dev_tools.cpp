/*
 * Joins the developer tools to the app: error reports, the console, captures, the model viewer and
 * the staging of scenes. JoinDevTools is the one way in, and it makes each tool a feature, a
 * component or a command line switch. The order matters where one tool is handed to the next: the
 * stage comes before all that take it, and the console before the command groups that add verbs to
 * it. Most handlers hold references to features, so those must outlive the handlers.
 */
#include "devtools/dev_tools.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/world_entry.h"
#include "app/world/world_owner.h"
#include "devtools/capture/dev_shot.h"
#include "devtools/capture/perf_stats.h"
#include "devtools/capture/ride_sweep.h"
#include "devtools/capture/window_tours.h"
#include "devtools/console/command_source.h"
#include "devtools/console/dev_console.h"
#include "devtools/console/hud_commands.h"
#include "devtools/console/hunt_commands.h"
#include "devtools/console/match_commands.h"
#include "devtools/console/own_commands.h"
#include "devtools/console/pointer_commands.h"
#include "devtools/console/quest_commands.h"
#include "devtools/console/scene_commands.h"
#include "devtools/console/stall_commands.h"
#include "devtools/console/stallnet_commands.h"
#include "devtools/console/state_commands.h"
#include "devtools/console/town_commands.h"
#include "devtools/console/walk_commands.h"
#include "devtools/console/world_commands.h"
#include "devtools/diagnostics/error_reports.h"
#include "devtools/smoke/item_check.h"
#include "devtools/smoke/smoke_run.h"
#include "devtools/staging/academy_staging.h"
#include "devtools/staging/alert_staging.h"
#include "devtools/staging/buff_staging.h"
#include "devtools/staging/chat_staging.h"
#include "devtools/staging/effect_staging.h"
#include "devtools/staging/entity_staging.h"
#include "devtools/staging/exchange_staging.h"
#include "devtools/staging/files_staging.h"
#include "devtools/staging/frames_staging.h"
#include "devtools/staging/friend_staging.h"
#include "devtools/staging/growth_staging.h"
#include "devtools/staging/guild_staging.h"
#include "devtools/staging/head_staging.h"
#include "devtools/staging/hud_staging.h"
#include "devtools/staging/key_staging.h"
#include "devtools/staging/login_staging.h"
#include "devtools/staging/message_staging.h"
#include "devtools/staging/own_state_staging.h"
#include "devtools/staging/own_things_staging.h"
#include "devtools/staging/party_staging.h"
#include "devtools/staging/passcode_staging.h"
#include "devtools/staging/pet_staging.h"
#include "devtools/staging/plan_staging.h"
#include "devtools/staging/quest_staging.h"
#include "devtools/staging/quick_slot_staging.h"
#include "devtools/staging/shop_staging.h"
#include "devtools/staging/sleep_staging.h"
#include "devtools/staging/stage.h"
#include "devtools/staging/stall_staging.h"
#include "devtools/staging/town_staging.h"
#include "devtools/staging/trade_staging.h"
#include "devtools/staging/walk_staging.h"
#include "devtools/staging/world_staging.h"
#include "devtools/viewer/model_viewer.h"
#include "devtools/viewer/view_header.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/phone/scripted_phone.h"
#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "features/menu/guard_features.h"
#include "gamedata/store/game_data_context.h"
#include "login/connection/passcode_flow.h"
#include "login/server_address.h"
#include "net/records/chat.h"
#include "net/session/game_session.h"
#include "world/viewer/viewer_requests.h"

namespace devtools {

namespace {

// Makes the reporter and links it to the guard, which supplies the address to report to, and to a
// switch that sets off its fake crash.
void AddErrorReports(app::TornvaleApp& app) {
  auto& reports = app.Features.Make<ErrorReports>("error reports", app.OwnEngine(),
                                                  app.Features.Get<login::ServerAddress>());
  // The guard is asked each time the address is needed, so a value that it learns after the start
  // is still used.
  reports.Address = [&guard = app.Features.Get<features::GuardFeatures>()] {
    return guard.ErrorReportAddress();
  };
  app.Switches.AddFlag("-fakecrash", reports.FakeCrash);
}

// Builds the console first, then the sources and command groups that register with it. Groups that
// others depend on are kept in local references and passed along.
void AddConsole(app::TornvaleApp& app, Stage& stage) {
  const auto& owner = app.Features.Get<app::SessionOwner>();
  auto& console = app.Features.Make<DevConsole>(
      "console", [&owner, &entry = app.Features.Get<app::WorldEntry>()] {
        // Both conditions are needed, since the session and the player are kept by different
        // owners and one can be ready without the other. The session is fetched on each call and
        // not held, so a replaced one is no problem.
        return owner.Session().IsInWorld() && entry.Player();
      });
  auto& commands = app.Features.Make<CommandSource>("console source", console);
  app.Switches.AddText("-devcmd", commands.Path);

  auto& passcode = app.Features.Get<login::PasscodeFlow>();
  // Capturing by reference is fine after this function returns, because the names refer to
  // features and not to local objects.
  console.Add("changepin", [&](const DevCommandLine& command) {
    passcode.OpenPasscodeChange();
    console.ReplyDevCommand(command, "ok");
  });

  // "say !hurt 500", "phone pause true": behind a dark screen and another app, too.
  console.Add("say", [&console, &owner](const DevCommandLine& command) {
    // The answer "ok" means that the text was handed to the session; it doesn't wait for the
    // server to accept it.
    owner.Session().Send(net::SendChat{.Text = command.Rest(0)});
    console.ReplyDevCommand(command, "ok");
  });
  console.Add(
      "phone",
      [&console, &phone = app.OwnEngine().PhoneScript()](const DevCommandLine& command) {
        // "phone pause true" loads the one-line script "0 pause true". Without arguments nothing
        // is loaded and the answer just lists the requests.
        if (!command.Args.empty()) phone.LoadScript("0 " + command.Rest(0));
        console.ReplyDevCommand(command, "ok " + phone.Requests().Text());
      },
      true);

  // Has to exist before the groups below, which take it to add their own lines to the state text.
  auto& state = app.Features.Make<StateCommands>("console state", console);
  using Line = StateCommands::Line;
  state.AddLine(Line::Client, [&owner, &console] {
    const net::GameSession& session = owner.Session();
    return fmt::format("client {}, online {}, in world {}", NameOf(session.State()),
                       engine::TruthText(session.IsOnline()),
                       engine::TruthText(console.IsInWorld()));
  });
  AddHudCommands(console, state, app);
  AddSceneCommands(console, stage);
  AddPointerCommands(console, stage, app);
  AddMatchCommands(console, stage);
  // Made ahead of the stall and hunt commands because both are given it.
  const auto& own = app.Features.Make<OwnCommands>("console: own things", console, state, stage);
  AddStallCommands(console, stage, own);
  AddStallNetCommands(console, stage);
  app.Features.Make<HuntCommands>("console: the hunt", console, state, own, stage);
  app.Features.Make<WorldCommands>("console: others", console, state, stage);
  app.Features.Make<WalkCommands>("console: walks", console, state, stage);
  // Kept by reference for the quest commands, which are handed the town commands on the next line.
  auto& town = app.Features.Make<TownCommands>("console: the town", console, state, stage);
  app.Features.Make<QuestCommands>("console: quests", console, town, stage);
}

// Adds the switches for performance figures and screenshots. They are only registered here; the
// work starts when the app reaches the moment of each switch.
void AddCaptures(app::TornvaleApp& app) {
  engine::Engine& engine = app.OwnEngine();
  app.Switches.Add({.Name = "-perfstats",
                    .Takes = app::SwitchRow::Kind::Flag,
                    .Act = [&engine](auto&) { PerfStats::Install(engine); }});

  // A staged world is photographed once it stands, everything else from the first frame on.
  const auto shoot = [&engine](const std::string& list) {
    DevShot::DevShotInstance(engine).TakeDevShots(list);
  };
  // The choice has to wait until the features are wired, since only then can the pending viewer
  // requests be asked. With none pending the shots start right there. Otherwise the switch is
  // added again under the same name for SpawnsPlaced, so the same list is taken up when the staged
  // world stands.
  app.Switches.Add({.Name = "-devshots",
                    .At = app::SwitchMoment::FeaturesWired,
                    .Act = [&app, shoot](const std::string& list) {
                      if (!app.Features.Get<world::ViewerRequests>().AnyPending())
                        return shoot(list);
                      app.Switches.Add({.Name = "-devshots",
                                        .At = app::SwitchMoment::SpawnsPlaced,
                                        .Act = shoot});
                    }});
}

// Creates the viewer in a scene object under the app's owner and connects it both ways with the
// viewer requests: they open models in it, and it tells them whether it is showing.
void AddModelViewer(app::TornvaleApp& app) {
  // The row has no action. It is there so that the value can be read by name a few lines below,
  // where a missing switch becomes an empty text.
  app.Switches.Add({.Name = "-anim"});
  auto& viewer = app.OwnScene()
                     .Create("ModelViewer", &app.Owner())
                     .Add<ModelViewer>(app.Features.Get<gamedata::GameDataContext>(),
                                       app.Features.Get<world::ModelStore>(),
                                       app.Switches.SwitchValue("-anim").value_or(""));
  auto& requests = app.Features.Get<world::ViewerRequests>();
  viewer.OnChange = [&app, &requests](bool shows) {
    // Set before the moment is announced, so that whatever runs on it already finds the viewer
    // marked as showing.
    requests.Showing = shows;
    // A model on show stands in for placed spawns: reaching the moment here sets off the
    // screenshots that were put off until then.
    if (shows) app.Switches.Reach(app::SwitchMoment::SpawnsPlaced);
  };
  requests.OpenModel = [&viewer, &requests](std::uint32_t objectId) {
    // The equipment is taken from the requests at the time of opening, so it has to be set before
    // OpenModel is called.
    viewer.DescribeModel(objectId, requests.TakeEquip());
  };
}

// Adds the header component to the app's owner and hands it the features it reads, all of which
// must have been made before this runs.
void AddViewHeader(app::TornvaleApp& app) {
  const features::FeatureTable& all = app.Features;
  app.Owner().Add<ViewHeader>(ViewHeader::Services{.Data = all.Get<gamedata::GameDataContext>(),
                                                   .Worlds = all.Get<app::WorldOwner>(),
                                                   .Session = all.Get<app::SessionOwner>(),
                                                   .Pose = all.Get<world::PoseSettings>(),
                                                   .Login = all.Get<login::LoginFlow>()});
}

// Says once which messages of the servers reach nobody.
struct StartCheck {
  static constexpr bool RunsInBackground = false;
  net::GameSession* Session = nullptr;
  // Only notes the session. Other features may still be subscribing during this round of calls, so
  // asking now could name messages that are about to get a listener. A second session before the
  // next tick replaces the first.
  void OnSession(net::GameSession& session) { Session = &session; }
  void Tick() {
    if (!Session) return;
    // The pointer is cleared as it is read, which gives one report for each noted session and
    // makes later ticks return at once. The session must still be alive at this tick.
    const auto unheard = std::exchange(Session, nullptr)->Unheard();
    engine::LogGame(fmt::format("Start check: nobody hears {}", fmt::join(unheard, ", ")));
  }
};

}  // namespace

// Expects an app whose own features exist already, since the helpers fetch the session owner, the
// game data, the login flow and others by type.
void JoinDevTools(app::TornvaleApp& app) {
  app.Features.Make<StartCheck>("start check");
  AddErrorReports(app);
  // One stage is shared by the console and nearly all of the staging below, so it is made before
  // them.
  auto& stage = app.Features.Make<Stage>("stage", app);
  AddConsole(app, stage);
  AddCaptures(app);
  AddModelViewer(app);
  AddViewHeader(app);
  AddWorldStaging(stage);
  AddLoginStaging(stage);
  // Takes the app itself and not the stage, as the passcode staging further down does.
  FilesStaging::Join(app);
  AddWalkStaging(stage);
  AddEntityStaging(stage);
  AddHeadStaging(stage);
  AddOwnStateStaging(stage);
  AddEffectStaging(stage);
  AddHudStaging(stage);
  AddFramesStaging(stage);
  AddBuffStaging(stage);
  AddChatStaging(stage);
  PasscodeStaging::Join(app);
  AddOwnThingsStaging(stage);
  AddQuickSlotStaging(stage);
  AddKeyStaging(stage);
  AddTownStaging(stage);
  AddShopStaging(stage);
  AddPetStaging(stage);
  AddRideSweep(stage);
  AddPartyStaging(stage);
  AddExchangeStaging(stage);
  AddStallStaging(stage);
  AddTradeStaging(stage);
  AddGuildStaging(stage);
  AddAcademyStaging(stage);
  AddFriendStaging(stage);
  AddQuestStaging(stage);
  AddMessageStaging(stage);
  AddGrowthStaging(stage);
  AddPlanStaging(stage);
  AddSleepStaging(stage);
  AddAlertStaging(stage);
  AddSmokeCheck(stage);
  AddItemCheck(stage);
  AddWindowTours(stage);
  // Loads a whole file into the same scripted phone that the "phone" command feeds line by line.
  app.Switches.Add({.Name = "-phonescript", .Act = [&app](const std::string& file) {
                      app.OwnEngine().PhoneScript().LoadScript(engine::ReadTextFile(file));
                    }});
}

}  // namespace devtools
