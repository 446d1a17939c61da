/*
 * Fills the feature table with what the app is made of, in order of dependence. Each step puts
 * features in with Make, and later steps fetch them by type with Get, so a feature must be made
 * before the first one that asks for it. Features hold references to each other and live as long
 * as the table. Where a value can change during the run, such as the folders or an option, a
 * callback is passed instead of the value.
 */
#include "app/features.h"

#include "app/background/add_background.h"
#include "app/session/lone_realm.h"
#include "app/session/record_tables.h"
#include "app/session/session_owner.h"
#include "app/start/client_identity.h"
#include "app/start/connection_start.h"
#include "app/start/game_folders.h"
#include "app/start/login_start.h"
#include "app/tornvale_app.h"
#include "app/world/add_world.h"
#include "app/world/world_hud.h"
#include "automation/company/add_company.h"
#include "automation/hunt/add_hunt.h"
#include "automation/powersave/add_power_save.h"
#include "automation/quest/add_quest.h"
#include "automation/walk/add_walk.h"
#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "features/basics.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/subjects.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_data_feed.h"
#include "gamedata/store/game_load.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "hud/hud_kit.h"
#include "options/options_store.h"
#include "render/effects/effect_store.h"
#include "render/effects/item_effects.h"
#include "render/sound/sound_player.h"
#include "world/body/body_settings.h"
#include "world/body/model_store.h"
#include "world/entities/entity_settings.h"
#include "world/terrain/land_ahead.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_clock.h"
#include "world/terrain/world_settings.h"

namespace app {

namespace {

void AddSettings(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  engine::Engine& engine = app.OwnEngine();
  all.Make<options::OptionsStore>("options", engine.Stored(), engine.Pacing(), engine.Phone());
  auto& world = all.Make<world::WorldSettings>("world settings");
  auto& view = all.Make<world::ViewState>("view state");
  // Takes both the world settings and the view state, so it has to follow them.
  all.Make<world::WorldClock>("world clock", world, view);
  all.Make<world::BodySettings>("body settings");
  all.Make<world::PoseSettings>("pose settings");
  all.Make<world::EntitySettings>("entity settings");
  all.Make<world::LandAhead>("land ahead");
}

// As the build was told them: those of the sample game, or the operator's own.
gamedata::FormatKeys OperatorKeys() {
  using enum gamedata::FormatKeys::Operation;
  // The using declaration above lets the build name the key operation by its bare enumerator.
  return {.ArchiveKey = TORNVALE_ARCHIVE_KEY,
          .ArchiveBaseKey = TORNVALE_ARCHIVE_BASE_KEY,
          .KeyOperation = TORNVALE_KEY_OPERATION,
          .VersionFileKey = TORNVALE_VERSION_KEY,
          .SkillDataCipher = TORNVALE_SKILL_CIPHER};
}

void AddGameData(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  engine::Engine& engine = app.OwnEngine();
  // Made first, because the data context and the files keeper below both ask it for the places
  // through callbacks.
  auto& folders = all.Make<GameFolders>("game folders", engine);
  // One set of keys serves the data context, the layer check, the client version and the files
  // keeper, so that all of them read the same format.
  const gamedata::FormatKeys keys = OperatorKeys();
  auto& data = all.Make<gamedata::GameDataContext>(
      "game data",
      gamedata::GameDataContext::Settings{
          .Places = [&folders] { return folders.Places(); },
          .Keys = keys,
          .CheckLayers =
              [keys](const auto& places, const auto& gameFolder, auto version) {
                // The keys are captured by value, since this callback outlives the local variable
                // they come from. The folders above can be captured by reference, because the
                // table owns them.
                gamefiles::CheckLayers(places, gameFolder, version, keys);
              }},
      engine.Texts());
  // The screen is asked for its window only once the engine is known to have one; a run without a
  // screen passes false.
  data.Textures().DecodeAside(engine.HasScreen() && engine.Screen().HasWindow());
  all.Make<ClientVersion>("client version", data, keys);
  // After it, so that an update connects with the new version.
  auto& files = all.Make<gamefiles::GameFilesKeeper>(
      "game files", gamefiles::GameFilesKeeper::Surroundings{
                        .Store = data,
                        .Phone = engine.Phone(),
                        .Places = [&folders] { return folders.Places(); },
                        .UseFolder = [&folders](const auto& path) { folders.Override = path; },
                        .Keys = keys});
  // Comes from the build and is set once the keeper exists, as it is not among its surroundings.
  files.HostAddress = TORNVALE_FILES_HOST;
}

// What is made from the game data, and kept for whoever shows it.
void AddModels(TornvaleApp& app) {
  // Needs the body settings and the game data from the two steps before.
  features::FeatureTable& all = app.Features;
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& models = all.Make<world::ModelStore>("models", app.OwnEngine().Objects(), data.Textures(),
                                             all.Get<world::BodySettings>());
  // A feed joins the data context to one store, so it is made after both. The effect feed below
  // follows the same pattern.
  all.Make<gamedata::GameDataFeed<world::ModelStore>>("model feed", data, models);
  auto& effects = all.Make<render::EffectStore>("effects", data.Textures());
  all.Make<gamedata::GameDataFeed<render::EffectStore>>("effect feed", data, effects);
  // The option is read at each call, so a change in the settings counts at once without making the
  // effects anew. The answer is reversed: NoItemEffects set gives false.
  all.Make<render::ItemEffects>(
      "item effects", models, effects,
      [&options = all.Get<options::OptionsStore>()] { return !options.Current().NoItemEffects; });
}

void AddSubjects(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& data = all.Get<gamedata::GameDataContext>();
  // The kit belongs to the world HUD, so that must be in the table by now, as must the sounds and
  // the record tables fetched below.
  hud::HudKit& kit = all.Get<WorldHud>().Kit();
  // The bundle that every subject and automation receives. The messages and the own character's
  // source are made right here, the rest is fetched. The bundle itself ends with this function, so
  // a feature may keep the references in it, but not a reference to the bundle.
  const features::Basics basics{
      .Engine = app.OwnEngine(),
      .Data = data,
      .Options = all.Get<options::OptionsStore>(),
      .Models = all.Get<world::ModelStore>(),
      .Sounds = all.Get<render::SoundPlayer>(),
      .Kit = kit,
      .Messages = all.Make<features::GameMessages>("game messages", data, kit),
      .Own = all.Make<features::OwnCharacterSource>("own character"),
      .Tables = all.Get<GameRecordTables>(),
      .GameFolder = [&folders = all.Get<GameFolders>()] { return folders.Places().GameFolder(); }};
  // The capture binds to the sound player itself, so the callback stays valid after the bundle is
  // gone.
  kit.PlaySound = [&sounds = basics.Sounds](std::string_view event) { sounds.PlayUiSound(event); };
  // The subjects come before the automations, which can therefore fetch what the subjects have
  // made.
  for (const auto add : features::Subjects) add(all, basics);
  automation::AddWalk(all, basics);
  automation::AddHunt(all, basics);
  automation::AddQuest(all, basics);
  automation::AddPowerSave(all, basics);
  automation::AddSleepMode(all, basics);
}

}  // namespace

// The order matters here: models need settings and game data, and the subjects need the world HUD
// and the record tables. Moving a step up can leave one of its Get calls without the feature it
// asks for.
void MakeFeatures(TornvaleApp& app) {
  AddSettings(app);
  AddGameData(app);
  AddModels(app);
  AddWorldViews(app);
  AddLogin(app);
  AddConnection(app);
  AddSubjects(app);
  // Made before the session, so it also ticks first: what the realm sends in a frame can be read
  // by the session in that same frame.
  app.Features.Make<LoneRealm>("lone realm", app.OwnEngine().Time(),
                               app.Features.Get<gamedata::GameDataContext>());
  auto& session = app.Features.Make<SessionOwner>("session", app.OwnEngine(), app.Features);
  // Asked at each use, as the session goes live and ends many times in a run. The reference holds
  // as long as the table does.
  app.Switches.IsSessionLive = [&session] { return session.IsLive(); };
  AddWorldEntry(app);
  AddBackground(app);
}

}  // namespace app
