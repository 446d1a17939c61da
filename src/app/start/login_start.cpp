#include "app/start/login_start.h"

#include "app/session/record_tables.h"
#include "app/session/session_owner.h"
#include "app/start/client_identity.h"
#include "app/tornvale_app.h"
#include "app/world/world_owner.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "engine/platform/text_format.h"
#include "gamedata/option_file.h"
#include "gamedata/store/game_data_context.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "login/account_lists.h"
#include "login/characters/character_creation.h"
#include "login/characters/character_flow.h"
#include "login/connection/app_update_check.h"
#include "login/connection/reconnection.h"
#include "login/connection/start_check.h"
#include "login/error_line.h"
#include "login/files/files_screens.h"
#include "login/login_backdrop.h"
#include "login/login_flow.h"
#include "login/login_settings.h"
#include "login/scene/login_scene.h"
#include "login/server_address.h"
#include "login/start_screens.h"
#include "login/world_loading.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "render/sound/music_player.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"
#include "world/viewer/viewer_requests.h"

namespace app {
namespace {

using enum SwitchRow::Kind;

// The player's loudness reaches the sounds in the same frame.
struct SoundVolumes {
  static constexpr bool RunsInBackground = false;
  options::OptionsStore& Options;
  render::SoundPlayer& Sounds;
  render::MusicPlayer& Music;
  void Tick() {
    const options::GameOptions& now = Options.Current();
    Sounds.Volume = options::GameOptions::VolumeGain(now.Effects, now.MuteEffects);
    Music.Volume = options::GameOptions::VolumeGain(now.Bgm, now.MuteBgm);
  }
};

// The game's theme until somebody plays. On the way from one place to another his track goes on.
struct IntroMusic {
  static constexpr bool RunsInBackground = false;
  const gamedata::GameDataContext& Data;
  const WorldOwner& Worlds;
  render::MusicPlayer& Music;
  std::uint32_t Generation = 0;
  std::string Name;
  const net::GameSession* Session = nullptr;
  bool Plays = false;  // somebody
  void OnSession(net::GameSession& session) { Session = &session; }
  void Tick() {
    const bool travels = Session && (Session->State() == net::SessionState::LoadingWorld ||
                                     Session->State() == net::SessionState::InGame);
    Plays = Worlds.Viewer() || (Plays && travels);
    if (Data.State() != gamedata::StoreState::Ready || Plays) return;
    if (Generation != Data.Generation()) {
      Generation = Data.Generation();
      Name = gamedata::OptionFile::Of(Data.Media()).IntroMusic;
    }
    Music.PlayMusic(Name);
  }
};

}  // namespace

void AddLogin(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  engine::Engine& engine = app.OwnEngine();
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& settings = all.Make<login::LoginSettings>("login settings");
  auto& server = all.Make<login::ServerAddress>("server address", engine.Stored());
  auto& errors = all.Make<login::ErrorLine>("error line", data);
  auto& lists = all.Make<login::AccountLists>("account lists", engine.Time());
  auto& flow =
      all.Make<login::LoginFlow>("login", server, errors, lists, settings, engine.Stored());
  auto& backdrop = all.Make<login::LoginBackdrop>("login backdrop");
  auto& characters =
      all.Make<login::CharacterFlow>("characters", data, lists, flow, backdrop, errors);
  all.Make<login::CharacterCreation>("character creation", data, characters, backdrop, errors);
  all.Make<login::WorldLoading>("world loading");
  all.Make<GameRecordTables>("record tables", data);
  auto& sounds = all.Make<render::SoundPlayer>("sounds", data, engine.Sounds(), engine.Dice());
  sounds.View = &all.Get<world::ViewState>();
  // One hears what is near the own character, however far the camera has gone.
  sounds.FindListener = [&all, session = static_cast<const SessionOwner*>(nullptr)]() mutable
      -> std::optional<render::SoundPlayer::Listener> {
    const engine::Camera* camera = engine::MainCamera();
    if (!camera) return std::nullopt;
    if (!session) session = all.Find<SessionOwner>();  // each step of everybody near asks here
    const world::EntityManager* registry = session ? session->Registry() : nullptr;
    const world::Figure* own = registry ? registry->OwnFigure() : nullptr;
    return render::SoundPlayer::Listener{own ? own->Head() : camera->Owner().Position(),
                                         camera->Owner().Right()};
  };
  auto& music = all.Make<render::MusicPlayer>("music", data, engine.Sounds(), engine.Time(),
                                              engine.Phone().Folders().Cache);
  all.Make<IntroMusic>("intro music", data, all.Get<WorldOwner>(), music);
  all.Make<SoundVolumes>("sound volumes", all.Get<options::OptionsStore>(), sounds, music);

  const login::LoginScene::Services scene{.Objects = engine.Objects(),
                                          .Data = data,
                                          .Settings = settings,
                                          .World = all.Get<world::WorldSettings>(),
                                          .Scenery = SceneryOf(all)};
  backdrop.CreateLoginScene = [scene]() -> login::LoginScene& {
    return login::LoginScene::CreateLoginScene(scene);
  };
  backdrop.IsLandReady = [scene] { return login::LoginScene::IsLandReady(scene); };
}

void AddLoginSwitches(TornvaleApp& app) {
  LaunchSwitches& all = app.Switches;
  auto& login = app.Features.Get<login::LoginSettings>();
  all.AddNumber("-logintime", login.IntroTime);
  all.AddNumber("-loginyawsign", login.YawSign);
  all.AddNumber("-loginpitchsign", login.PitchSign);
  all.AddNumber("-loginyawoffset", login.YawOffset);
  all.AddNumber("-loginfov", login.FieldOfView);
  all.AddNumber("-charfov", login.StageFieldOfView);
  all.AddNumber("-customyaw", login.CreationYaw);
  all.AddNumber("-regionyaw", login.ModelYawSign);
  all.AddNumber("-charglide", login.StageGlideTime);
  all.AddText("-introfile", login.IntroFile);
  all.AddText("-selanim", login.StageAnimation);
  all.Add({.Name = "-plus", .Act = [&](auto& value) {
             login.StagePlus = engine::ParseInteger<int>(value).value_or(0);
           }});
  all.Add({.Name = "-create", .Act = [&](auto& value) {
             login.OpensCreation = engine::ParseInteger<int>(value).value_or(0) >= 1;
           }});
  all.AddFlag("-idolshow", login.TapsIdols);
  all.AddText("-charselect", login.StagedCharacters);
  all.Add(
      {.Name = "-charselect", .Act = [&](auto& value) { login.WideStage = value == "weapons"; }});
  all.AddFlag("-fakedelete", login.StagedDeletion);
  all.AddFlag("-fakedelpress", login.PressesDelete);
  all.Add({.Name = "-selpick", .Act = [&](auto& value) {
             login.PickedCharacter = engine::ParseInteger<int>(value).value_or(-1);
           }});
  all.AddFlag("-autolist", login.AutoShardList);
  all.Add(
      {.Name = "-autolist", .Act = [&](auto& value) { login.PreviewShards = value == "fake"; }});
  all.AddFlag("-fakecaptcha", login.PreviewImageCode);
  all.Add({.Name = "-loginstatus", .Takes = Flag, .Act = [&](auto&) {
             login.LoginStatusText = "Connected to the server. You may login now.";
           }});
  all.Add({.Name = "-loginstatus", .Act = [&](auto& value) {
             if (!value.empty() && !value.starts_with('-')) login.LoginStatusText = value;
           }});
  all.Add({.Name = "-browse", .Act = [&](auto& value) {
             login.DataBrowserOpen = true;
             login.BrowseText = value;
           }});
  all.Add({.Name = "-globallogin", .Act = [&](auto& value) {
             if (value == "on" || value == "1") login.SecondLayout = true;
             if (value == "off" || value == "0") login.SecondLayout = false;
           }});
  all.Add({.Name = "-gamefont", .Takes = Flag, .Act = [&](auto&) { login.Font = 2; }});
  all.Add({.Name = "-gamefont",
           .Act = [&](auto& value) { login.Font = engine::ParseInteger<int>(value).value_or(2); }});
  all.Add({.Name = "-fakeloading", .Takes = Flag, .Act = [&](auto&) {
             login.FixedProgress = 0.62f;
             login.FixedProgressText = "Loading game data";
           }});
  all.Add({.Name = "-fakestartload", .Takes = Flag, .Act = [&](auto&) {
             login.FixedProgress = 0.45f;
           }});
  all.AddFlag("-plainlogin", login.PlainScreensOnly);
  for (const char* other : {"-efpview", "-efpbatch", "-noui"}) all.AddFlag(other, login.NoScreens);
  all.AddFlag("-soundlog", app.Features.Get<render::SoundPlayer>().LogsSounds);
  all.AddFlag("-soundlog", app.Features.Get<render::MusicPlayer>().LogsMusic);
}

void ShowStartScreens(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& files = all.Get<gamefiles::GameFilesKeeper>();
  app.Owner().Add<login::StartScreens>(login::LoginServices{
      .Data = data,
      .Settings = all.Get<login::LoginSettings>(),
      .Server = all.Get<login::ServerAddress>(),
      .Errors = all.Get<login::ErrorLine>(),
      .Lists = all.Get<login::AccountLists>(),
      .Flow = all.Get<login::LoginFlow>(),
      .OfflineStall = all.Get<login::OfflineStallLogin>(),
      .Characters = all.Get<login::CharacterFlow>(),
      .Creation = all.Get<login::CharacterCreation>(),
      .Backdrop = all.Get<login::LoginBackdrop>(),
      .Loading = all.Get<login::WorldLoading>(),
      .Viewer = all.Get<world::ViewerRequests>(),
      .View = all.Get<world::ViewState>(),
      .Sounds = all.Get<render::SoundPlayer>(),
      .ReloadData =
          [&app, &data, &files] {
            if (files.StartGameFilesInstall()) return;  // the player had called it off
            const int option = app.Features.Get<options::OptionsStore>().Current().Language;
            data.BeginLoad(ChosenLanguage(app.Switches.SwitchValue("-lang").value_or(""), option));
          },
      .Repair = [&files] { files.AskForRepair(); },
      .MayRepair = [&files] { return files.MayRepair(); },
      .Covered =
          [&files, &check = all.Get<login::StartCheck>(),
           &update = all.Get<login::AppUpdateCheck>(),
           &reconnection = all.Get<login::Reconnection>()] {
            return !files.MayConnect() || check.IsChecking() || update.UpdateBoxShown() ||
                   reconnection.IsReconnecting();
          },
      .OpenGuardSite =
          [&phone = app.OwnEngine().Phone(), &data, &errors = all.Get<login::ErrorLine>()] {
            const std::string site = TORNVALE_GUARD_SITE;
            if (!phone.OpenLink(site))
              errors.ErrorText = engine::FillText(data.LookUpText("TVM_LINK_FAILED"), {site});
          },
  });
  app.Owner().Add<login::FilesScreens>(
      files, data,
      login::FilesScreens::Ends{
          .Updated =
              [&flow = all.Get<login::LoginFlow>()] {
                // A made-up update was asked for by no server.
                if (flow.State() != net::SessionState::Disconnected) flow.ConnectToServer();
              },
          .Repaired = [&check = all.Get<login::StartCheck>()] { check.RestartStartCheck(); }});
}

}  // namespace app
