#include "app/start/connection_start.h"

#include "app/start/client_identity.h"
#include "app/tornvale_app.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "gamedata/store/game_data_context.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "login/connection/app_update_check.h"
#include "login/connection/connection_screens.h"
#include "login/connection/gateway_regions.h"
#include "login/connection/offline_stall_login.h"
#include "login/connection/passcode_device_key.h"
#include "login/connection/passcode_flow.h"
#include "login/connection/reconnection.h"
#include "login/connection/start_check.h"
#include "login/error_line.h"
#include "login/login_backdrop.h"
#include "login/login_flow.h"
#include "login/login_settings.h"
#include "login/scene/login_scene.h"
#include "login/server_address.h"
#include "login/start_screens.h"
#include "net/guard/guard_identity.h"
#include "net/guard/guard_values.h"

namespace app {
namespace {

using enum SwitchRow::Kind;

}  // namespace

bool LoginFormShown(const features::FeatureTable& all) {
  const login::LoginScene* scene = all.Get<login::LoginBackdrop>().Scene();
  const auto& flow = all.Get<login::LoginFlow>();
  return scene && scene->FormShown() && net::LoginPanelStates.Has(flow.State()) &&
         !flow.ServerScreenWanted;
}

void AddConnection(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  engine::Engine& engine = app.OwnEngine();
  engine::PhoneLayer& phone = engine.Phone();
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& files = all.Get<gamefiles::GameFilesKeeper>();
  auto& flow = all.Get<login::LoginFlow>();
  auto& errors = all.Get<login::ErrorLine>();
  auto& server = all.Get<login::ServerAddress>();
  errors.HasNetwork = [&phone] { return phone.Network() != engine::NetworkKind::None; };
  const auto filesBusy = [&files] { return !files.MayConnect(); };
  const auto filesAddress = [&files] { return files.HostAddress; };
  flow.MayConnect = [&files] { return files.MayConnect(); };

  all.Make<net::GuardIdentity>("guard identity", phone.Identity().DeviceId);
  all.Make<net::GuardValueTable>("guard values");
  auto& passcode = all.Make<login::PasscodeFlow>(
      "passcode",
      login::PasscodeDeviceKey(phone.Folders().Persistent / "device.key", engine.Stored()), errors,
      [&flow] { flow.Close(); });
  auto& reconnect = all.Make<login::Reconnection>(
      "reconnection",
      login::Reconnection::Host{.Connect = [&flow] { flow.ConnectAgain(); },
                                .FilesBusy = filesBusy,
                                .PinAsked = [&passcode] { return passcode.IsAsked(); },
                                .Password = [&flow] { return flow.Password; },
                                .ForgetPassword =
                                    [&app, &flow] {
                                      flow.Password.clear();
                                      if (auto* form = app.Owner().Find<login::StartScreens>())
                                        form->Panel().ForgetPassword();
                                    }},
      errors);
  all.Make<login::OfflineStallLogin>("offline stall at login", data, flow,
                                     all.Get<login::LoginSettings>());
  const auto loginRuns = [&flow, &reconnect] {
    return flow.LoginRuns() || reconnect.IsReconnecting();
  };
  auto& update = all.Make<login::AppUpdateCheck>(
      "app update",
      login::AppUpdateCheck::Host{
          .FilesAddress = filesAddress,
          .Version = [&phone] { return phone.Identity().AppVersion; },
          .OnPhone = [&phone] { return phone.Identity().OnPhone; },
          .FilesOpen = [&data] { return data.Media() != nullptr; },
          .AtLogin = [&flow] { return net::LoginPanelStates.Has(flow.State()); },
          .Stop =
              [&reconnect, &flow] {
                reconnect.Drop();
                flow.Close();
              },
          .OpenLink = [&phone](const std::string& link) { return phone.OpenLink(link); }});
  auto& regions = all.Make<login::GatewayRegions>(
      "regions",
      login::GatewayRegions::Host{.FilesAddress = filesAddress,
                                  .LoginRuns = loginRuns,
                                  .AddressChanged = [&flow] { flow.ForgetServer(); }},
      server, engine.Stored(), data);
  all.Make<login::StartCheck>(
      "version check",
      login::StartCheck::Host{
          .State = [&flow] { return flow.State(); },
          .Connect = [&flow] { flow.ConnectToServer(); },
          .Version = [&version = all.Get<ClientVersion>()] { return version.ReadClientVersion(); },
          .Ready =
              [&data, &update] {
                return data.State() == gamedata::StoreState::Ready && !data.IsReloading() &&
                       !update.UpdateBoxShown();
              },
          .FilesBusy = filesBusy,
          .UpdateCalledOff = [&files] { return files.UpdateCalledOff(); },
          .ListsRead = [&update] { return update.AppJsonTaken(); },
          .FormShown = [&all] { return LoginFormShown(all); },
          .LoginRuns = loginRuns},
      regions, server, errors);
}

void AddConnectionSwitches(TornvaleApp& app) {
  LaunchSwitches& all = app.Switches;
  auto& regions = app.Features.Get<login::GatewayRegions>().Staged;
  all.Add({.Name = "-fakeregions", .Act = [&](auto& value) { regions.Regions = value; }});
  all.Add({.Name = "-fakeregionping", .Act = [&](auto& value) { regions.Pings = value; }});
  all.Add({.Name = "-fakeregionbusy", .Act = [&](auto& value) {
             regions.Busy = engine::ParseInteger<int>(value).value_or(-1);
           }});
  all.Add({.Name = "-fakeregionsopen", .Takes = Flag});
  all.Add({.Name = "-fakereconnect", .Takes = Flag});

  auto& update = app.Features.Get<login::AppUpdateCheck>();
  all.Add({.Name = "-fakeappupdate", .Takes = Flag, .Act = [&](auto&) {
             update.FakeAppUpdate(app.Switches.SwitchValue("-fakeappupdate").value_or(""));
           }});

  auto& check = app.Features.Get<login::StartCheck>();
  for (const char* mode : {"-startcheck", "-nostartcheck"}) all.Add({.Name = mode, .Takes = Flag});
  all.Add({.Name = "-fakestartwait",
           .Act = [&](auto& value) { check.FakeWait = engine::ParseNumber(value).value_or(0); }});
}

void ShowConnectionScreens(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& check = all.Get<login::StartCheck>();
  const bool developer = LaunchSwitches::BuildKnows() == SwitchFor::Developers;
  check.BeginStartCheck(developer ? login::StartCheck::StartCheckMode(app.OwnEngine().Launch())
                                  : login::StartCheck::Choice{});
  auto& screens = app.Owner().Add<login::ConnectionScreens>(login::ConnectionScreens::Services{
      .Data = all.Get<gamedata::GameDataContext>(),
      .Update = all.Get<login::AppUpdateCheck>(),
      .Reconnect = all.Get<login::Reconnection>(),
      .Check = check,
      .Regions = all.Get<login::GatewayRegions>(),
      .Passcode = all.Get<login::PasscodeFlow>(),
      .FormShown =
          [&app, &all] {
            return LoginFormShown(all) && all.Get<gamefiles::GameFilesKeeper>().MayConnect() &&
                   !app.Owner().Find<login::StartScreens>()->AsksSomething();
          },
      .FakeReconnect = app.Switches.HasSwitch("-fakereconnect")});
  screens.Regions().Shown = app.Switches.HasSwitch("-fakeregionsopen");
}

}  // namespace app
