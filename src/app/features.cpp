#include "app/features.h"

#include "app/action_links.h"
#include "app/app_life.h"
#include "app/area_sounds.h"
#include "app/background/background_play.h"
#include "app/client_identity.h"
#include "app/connection_features.h"
#include "app/frame_features.h"
#include "app/game_folders.h"
#include "app/hud/world_hud.h"
#include "app/item_cues_links.h"
#include "app/login_features.h"
#include "app/own_speeds.h"
#include "app/record_tables.h"
#include "app/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world_entry.h"
#include "app/world_owner.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "features/actions/action_command_set.h"
#include "features/chat/chat.h"
#include "features/chat/chat_orders.h"
#include "features/chat/speech.h"
#include "features/items/bag.h"
#include "features/items/item_look.h"
#include "features/items/item_use.h"
#include "features/keys/key_actions.h"
#include "features/map/world_map.h"
#include "features/menu/guard_features.h"
#include "features/menu/logout.h"
#include "features/menu/main_menu.h"
#include "features/menu/ping_watch.h"
#include "features/menu/player_layout.h"
#include "features/menu/player_news.h"
#include "features/menu/player_options.h"
#include "features/menu/system_menu.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_talk.h"
#include "features/own/berserk_time.h"
#include "features/own/character_sheet.h"
#include "features/own/own_character.h"
#include "features/own/own_look.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "features/players/player_menu.h"
#include "features/skills/skill_info.h"
#include "features/slots/quick_slots.h"
#include "features/targets/own_side.h"
#include "features/targets/target_mode.h"
#include "features/targets/targeting.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_data_feed.h"
#include "gamedata/store/game_load.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "login/connection/passcode_flow.h"
#include "login/login_flow.h"
#include "login/world_loading.h"
#include "net/guard/guard_values.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "render/effects/effect_store.h"
#include "render/effects/item_effects.h"
#include "render/sound/music_player.h"
#include "render/sound/sound_player.h"
#include "world/body/body_settings.h"
#include "world/body/model_store.h"
#include "world/entities/entity_settings.h"
#include "world/entities/entity_visibility.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_clock.h"
#include "world/terrain/world_settings.h"
#include "world/viewer/viewer_requests.h"

namespace app {

namespace {

void MakeGameData(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  engine::Engine& engine = app.OwnEngine();
  auto& folders = all.Make<GameFolders>("game folders", engine);
  const gamedata::FormatKeys keys;
  auto& data = all.Make<gamedata::GameDataContext>(
      "game data",
      gamedata::GameDataContext::Settings{
          .Places = [&folders] { return folders.Places(); },
          .Keys = keys,
          .CheckLayers =
              [keys](const auto& places, const auto& gameFolder, auto version) {
                gamefiles::CheckLayers(places, gameFolder, version, keys);
              }},
      engine.Texts());
  all.Make<ClientVersion>("client version", data, keys);
  // After it, so that an update connects with the new version.
  auto& files = all.Make<gamefiles::GameFilesKeeper>(
      "game files", gamefiles::GameFilesKeeper::Surroundings{
                        .Store = data,
                        .Phone = engine.Phone(),
                        .Places = [&folders] { return folders.Places(); },
                        .UseFolder = [&folders](const auto& path) { folders.Override = path; },
                        .Keys = keys});
  files.HostAddress = TORNVALE_FILES_HOST;
}

void MakeWorldViews(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& worlds =
      all.Make<WorldOwner>("worlds",
                           render::WorldViewer::Services{.Objects = app.OwnEngine().Objects(),
                                                         .Data = data,
                                                         .Pose = all.Get<world::PoseSettings>(),
                                                         .Scenery = SceneryOf(all)},
                           all, app.Switches);

  auto& requests = all.Make<world::ViewerRequests>("viewer requests", data);
  const auto entered = [&app, &worlds] {
    if (worlds.Viewer()) app.Switches.Reach(SwitchMoment::WorldEntered);
  };
  worlds.Stands = [&app] { app.Switches.Reach(SwitchMoment::SpawnsPlaced); };
  // The start screens make room.
  worlds.ViewChanged = [&requests](bool shows) { requests.Showing = shows; };
  requests.OpenWorld = [&worlds, entered](engine::Vec2 place) {
    worlds.LoadWorld(place.x, place.y);
    entered();
  };
  requests.OpenDungeon = [&worlds, entered](const std::string& place) {
    worlds.StartWorldViewerFromText(place);
    entered();
  };
}

// What the hunt, the voice call and the HUD's questions answer is joined here once they exist.
BackgroundHost HostOf(TornvaleApp& app) {
  engine::Engine& engine = app.OwnEngine();
  features::FeatureTable& all = app.Features;
  return {
      .State =
          [&options = all.Get<options::OptionsStore>(), &session = all.Get<SessionOwner>()] {
            PlayState state{.InWorld = session.Session().IsInWorld(),
                            .BackgroundPlay = options.Current().BackgroundPlay,
                            .PictureInPicture = options.Current().PictureInPicture};
            if (state.InWorld) state.Character = session.Session().OwnCharacter().Name;
            return state;
          },
      .Now = [&engine] { return engine.Time().RealTime(); },
      .Frame = [&engine] { return engine.Time().Frame(); },
      .Text = [&data = all.Get<gamedata::GameDataContext>()](
                  std::string_view key) { return std::string(data.LookUpText(key)); },
      .Step =
          [&engine, &all] {
            engine.BackgroundStep();
            engine::TakeWorkerLines();
            all.TickInBackground(engine.Time().RealTime());
          },
      .Pause = [&all](bool paused) { all.Get<AppLife>().AppPaused(paused); },
  };
}

// What fills the windows of the HUD, which must stand before the session.
void MakeGameFeatures(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& messages = all.Make<features::GameMessages>("game messages", data);
  all.Get<login::PasscodeFlow>().TellInGame = [&messages](const auto& text) {
    messages.Tell(text);
  };
  auto& logout = all.Make<features::Logout>(
      "logout", messages,
      features::Logout::Host{.Leave = [&flow = all.Get<login::LoginFlow>()] { flow.Close(); },
                             .Quit = [&engine = app.OwnEngine()] { engine.Quit(); }});
  all.Make<features::SystemMenu>("system menu", all.Get<login::PasscodeFlow>(), logout);
  engine::Engine& engine = app.OwnEngine();
  auto& guard = all.Make<features::GuardFeatures>(
      "guard features",
      features::GuardFeatures::Host{
          .GameFolder = [&all] { return all.Get<GameFolders>().Places().GameFolder(); },
          .OpenLink = [&engine](const auto& address) { return engine.Phone().OpenLink(address); }});
  auto& options = all.Get<options::OptionsStore>();
  all.Make<features::PlayerOptions>("player options", options, engine.Stored(), engine.Phone());
  auto& news = all.Make<features::PlayerNews>("player's news", data);
  all.Make<features::MainMenu>("main menu", engine, options, guard, news);
  all.Make<features::PingWatch>("ping");
  all.Make<features::WorldMap>("world map");
  auto& own = all.Make<features::OwnCharacterSource>("own character");
  auto& skills = all.Make<features::SkillInfo>("skill information", data);
  auto& use = all.Make<features::ItemUse>("use of things", data, own);
  auto& bag = all.Make<features::Bag>(
      "bag", features::Bag::Services{.Data = data,
                                     .Own = own,
                                     .Use = use,
                                     .Models = all.Get<world::ModelStore>(),
                                     .Tables = all.Get<GameRecordTables>()});
  const auto& values = all.Make<net::GuardValueTable>("guard values");
  bag.Pages = [&values] {
    return values.GuardValueOf(net::GuardFeature::InventoryPages).value_or(0);
  };
  all.Make<features::BerserkTime>("berserk time", values, own);
  MakeItemCues(app);
  all.Make<features::CharacterSheet>("character sheet", data, own, skills);
  all.Make<features::OwnLook>("own look", own);
  MakeFrameFeatures(app);
  auto& actions = all.Make<features::ActionCommandSet>("actions", data, own);
  all.Make<features::QuickSlots>("quick slots",
                                 features::QuickSlots::Services{.Data = data,
                                                                .Own = own,
                                                                .Things = bag,
                                                                .Use = use,
                                                                .Skills = skills,
                                                                .Actions = actions,
                                                                .Time = engine.Time()});
  all.Make<features::TargetMode>("target mode", data, engine.Stored());

  // After whoever says who the own character is.
  auto& chat = all.Make<features::Chat>("chat", options, engine.Phone());
  bag.Link = [&chat](const net::InventoryItem& item) { chat.LinkItemToChat(item); };
  auto& speech = all.Make<features::Speech>(
      "speech", chat,
      features::Speech::Host{
          .Pictures = [&engine] { return engine.Phone().Folders().AppData / "art"; },
          .OnPhone = [&engine] { return engine.Phone().Identity().OnPhone; }});
  app.Switches.AddFlag("-talkbubble", speech.TalkBubbles);
  auto& others = all.Make<features::PlayerMenu>("player menu", chat, messages, options);
  all.Make<features::ChatOrders>(
      "chat commands",
      features::ChatOrders::Services{
          .Data = data, .Options = options, .Talk = chat, .Others = others, .Use = use});
  all.Make<features::NpcTalk>("talks");
  auto& pets = all.Make<features::PetList>("pet list");
  all.Make<features::OwnSide>("own side", pets);
  all.Make<features::ItemLookShow>("looks of items", all.Get<render::EffectStore>());
  all.Make<features::OwnServants>("own servants", data, pets);
  all.Make<features::Targeting>(
      "targeting", features::Targeting::Host{
                       .Pictures = [&engine] { return engine.Phone().Folders().AppData / "art"; },
                       .OthersHidden =
                           [&all] {
                             const auto* sight = all.Get<SessionOwner>().Sight();
                             return sight && sight->HideOthers;
                           },
                       .ToggleHideOthers =
                           [&all] {
                             if (auto* sight = all.Get<SessionOwner>().Sight())
                               sight->HideOthers = !sight->HideOthers;
                           }});
  JoinActions(all);
  all.Make<features::PlayerLayout>("player layout", engine.Stored());
  all.Make<features::KeyActions>("key actions", engine, all.Get<options::OptionsStore>(),
                                 [&all] { return all.Get<SessionOwner>().Sight(); });
}

// After the session: a world opens in the frame in which its entry has arrived.
void MakeWorldEntry(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& hud = all.Make<WorldHud>("HUD", WorldHud::Services{.Objects = app.OwnEngine().Objects(),
                                                           .Features = all,
                                                           .Switches = app.Switches,
                                                           .Data = data,
                                                           .Session = all.Get<SessionOwner>(),
                                                           .Worlds = all.Get<WorldOwner>(),
                                                           .Sounds = all.Get<render::SoundPlayer>(),
                                                           .View = all.Get<world::ViewState>()});
  auto& entry = all.Make<WorldEntry>(
      "world entry", WorldEntry::Services{.Session = all.Get<SessionOwner>(),
                                          .Worlds = all.Get<WorldOwner>(),
                                          .Hud = hud,
                                          .Data = data,
                                          .Models = all.Get<world::ModelStore>(),
                                          .Options = all.Get<options::OptionsStore>(),
                                          .Loading = all.Get<login::WorldLoading>(),
                                          .Viewer = all.Get<world::ViewerRequests>(),
                                          .Settings = all.Get<world::EntitySettings>()});
  entry.Opened = [&app] {
    app.Switches.Reach(SwitchMoment::WorldEntered);
    app.Switches.Reach(SwitchMoment::SpawnsPlaced);
  };
  all.Make<OwnSpeeds>("own speeds", all.Get<SessionOwner>(), entry);
  auto& sounds = all.Make<AreaSounds>(
      "area sounds", AreaSounds::Services{.Engine = app.OwnEngine(),
                                          .Data = data,
                                          .Options = all.Get<options::OptionsStore>(),
                                          .Settings = all.Get<world::WorldSettings>(),
                                          .Worlds = all.Get<WorldOwner>(),
                                          .Entry = entry,
                                          .Sounds = all.Get<render::SoundPlayer>()});
  sounds.PlayMusic = [&music = all.Get<render::MusicPlayer>()](std::string_view name) {
    music.PlayMusic(name);
  };
}

}  // namespace

void MakeFeatures(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  engine::Engine& engine = app.OwnEngine();
  all.Make<options::OptionsStore>("options", engine.Stored(), engine.Pacing(), engine.Phone());
  auto& world = all.Make<world::WorldSettings>("world settings");
  auto& view = all.Make<world::ViewState>("view state");
  all.Make<world::WorldClock>("world clock", world, view);
  all.Make<world::BodySettings>("body settings");
  all.Make<world::PoseSettings>("pose settings");
  MakeGameData(app);
  all.Make<world::EntitySettings>("entity settings");
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& models = all.Make<world::ModelStore>("models", engine.Objects(), data.Textures(),
                                             all.Get<world::BodySettings>());
  all.Make<gamedata::GameDataFeed<world::ModelStore>>("model feed", data, models);
  auto& effects = all.Make<render::EffectStore>("effects", data.Textures());
  all.Make<gamedata::GameDataFeed<render::EffectStore>>("effect feed", data, effects);
  all.Make<render::ItemEffects>(
      "item effects", models, effects,
      [&options = all.Get<options::OptionsStore>()] { return !options.Current().NoItemEffects; });
  MakeWorldViews(app);
  MakeLoginFeatures(app);
  MakeConnectionFeatures(app);
  MakeGameFeatures(app);

  auto& session = all.Make<SessionOwner>("session", engine, all);
  app.Switches.IsSessionLive = [&session] { return session.IsLive(); };
  MakeWorldEntry(app);
  auto& background =
      all.Make<BackgroundPlay>("background play", engine.Phone(), engine.Stored(), HostOf(app));
  all.Make<AppLife>("life", engine.Stored(), session, background);
}

}  // namespace app
