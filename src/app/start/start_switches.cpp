/*
 * Fills the app's table of launch switches, so that words given at launch end up in the settings
 * of the features they belong to. Plain rows tie a name to a field of a feature, which the table
 * writes through a reference; rows with an action run a lambda on the value instead. The features
 * are looked up while the rows are added, so they have to be in the feature table before
 * AddStartSwitches runs, and they have to outlive the switches. TornvaleApp::OnCreated keeps that
 * order: it makes the features, adds the rows, and then lets the switches reach their moments.
 */
#include "app/background/background_play.h"
#include "app/features.h"
#include "app/start/client_identity.h"
#include "app/start/connection_start.h"
#include "app/start/game_folders.h"
#include "app/start/login_start.h"
#include "app/tornvale_app.h"
#include "automation/powersave/power_save_screen.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/chat/speech.h"
#include "features/heads/plates.h"
#include "features/heads/pointer.h"
#include "features/menu/main_menu.h"
#include "gamedata/texts/app_texts.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "options/options_store.h"
#include "render/effects/effect_store.h"
#include "render/scene/render_scale.h"
#include "world/body/body_settings.h"
#include "world/entities/entity_settings.h"
#include "world/terrain/world_settings.h"
#include "world/viewer/viewer_requests.h"

namespace app {

namespace {

void AddFileSwitches(TornvaleApp& app) {
  LaunchSwitches& all = app.Switches;
  auto& folders = app.Features.Get<GameFolders>();
  all.AddText("-pk2dir", folders.LaunchFolder, SwitchFor::Players);
  all.AddText("-textoverride", folders.TextOverride);
  // A second row under the same name: the one above stores the folder, this one reads the words
  // from it. With "-textoverride /tmp/t" the words come from /tmp/t/words.
  all.Add({.Name = "-textoverride", .Act = [](const std::string& folder) {
             gamedata::ReadWords(std::filesystem::path(folder) / "words");
           }});
  // Has no field and no action. The row makes the name known, and TornvaleApp::OnCreated asks for
  // its value once the options are loaded, because the stored language is weighed together with
  // it.
  all.Add({.Name = "-lang", .For = SwitchFor::Players});
  all.AddText("-clientversion", app.Features.Get<ClientVersion>().Launched);

  auto& files = app.Features.Get<gamefiles::GameFilesKeeper>();
  all.AddText("-gamefilesurl", files.HostAddress);
  all.AddText("-installroot", files.InstallRoot);
  // A flag that acts instead of setting a field, so the lambda ignores the text it is handed. It
  // holds the keeper by reference, which stays valid because the keeper lives in the feature
  // table.
  all.Add({.Name = "-clearpatch",
           .Takes = SwitchRow::Kind::Flag,
           .Act = [&files](const std::string&) { files.ClearPatchFolder(); }});

  all.AddFlag("-classicmenu", app.Features.Get<features::MainMenu>().Window().Classic,
              SwitchFor::Players);
  all.AddFlag("-classicguardwindows", app.Features.Get<automation::PowerSaveScreen>().Classic,
              SwitchFor::Players);
  all.AddFlag("-talkbubble", app.Features.Get<features::Speech>().TalkBubbles);
  auto& options = app.Features.Get<options::OptionsStore>();
  all.AddText("-setoption", options.SetOptions);
  all.AddText("-bloom", options.Bloom);
}

void AddWorldSwitches(TornvaleApp& app) {
  LaunchSwitches& all = app.Switches;
  auto& world = app.Features.Get<world::WorldSettings>();
  all.AddNumber("-tilecells", world.TileCells);
  all.AddNumber("-yawsign", world.YawSign);
  all.AddNumber("-shadow", world.ShadowMode);
  all.AddNumber("-shadowflip", world.ShadowFlip);
  all.AddNumber("-shadowamt", world.ShadowAmount);
  all.AddNumber("-lightpow", world.LightPower);
  all.AddNumber("-lightgain", world.LightGain);
  all.AddNumber("-time", world.TimeOfDay);
  // The same name again, now as a flag: the row above takes the hour, this one notes that a time
  // was given at all. After "-time 13" TimeOfDay is 13 and TimeFixedLocally is true.
  all.AddFlag("-time", world.TimeFixedLocally);
  all.AddNumber("-reflect", world.Reflection);
  all.AddNumber("-reflamount", world.ReflectionAmount);
  // May stand alone or with a number behind it. Text that is no number falls back to 6, so
  // "-glowlog 2.5" gives 2.5 and "-glowlog soon" gives 6.
  all.Add({.Name = "-glowlog",
           .Takes = SwitchRow::Kind::Either,
           .Act = [&world](const std::string& seconds) {
             constexpr double Usual = 6;
             world.GlowLog = static_cast<float>(engine::ParseNumber(seconds).value_or(Usual));
           }});

  // Writes a static member of RenderScale, not a feature's field, so the forced percentage holds
  // for the whole process and needs no lookup in the table.
  all.Add({.Name = "-renderscale", .Act = [](const std::string& value) {
             render::RenderScale::ForcedPercent = render::RenderScale::ParseRenderPercent(value);
           }});

  all.AddFlag("-noimpact", app.Features.Get<render::EffectStore>().NoImpact);
  auto& bodies = app.Features.Get<world::BodySettings>();
  all.AddNumber("-cutoff", bodies.Cutoff);
  all.AddFlag("-spheremap", bodies.SphereMap);
  all.AddNumber("-cull", bodies.Culling);
  all.AddFlag("-nobodycull", bodies.NoCulling);
  all.AddFlag("-clothlog", bodies.Cloth.Log);
  all.AddFlag("-visuallog", bodies.LogVisualRows);
  all.AddFlag("-nofullset", bodies.NoFullSet);
  all.AddFlag("-nowornrows", bodies.NoWornRows);
  all.AddFlag("-equiplog", bodies.LogEquipment);

  auto& entities = app.Features.Get<world::EntitySettings>();
  all.AddFlag("-notilt", entities.NoTilt);
  all.AddFlag("-tiltlog", entities.TiltLog);
  all.AddFlag("-logclicks", entities.LogClicks);
  all.AddFlag("-phonedropnames", entities.PhoneDropNames);
  all.AddFlag("-walklog", entities.WalkLog);
  all.AddNumber("-walkmodel", entities.WalkModel);
  all.AddFlag("-hideothers", entities.HideOthers);
  all.AddFlag("-autotarget", entities.AutoTarget);
  all.AddNumber("-platetitle", entities.ForcedPlateTitle);
  // Adds a text row that is applied only when the world has been entered, the moment that
  // AddWorldEntry's Opened handler reaches. The lambda outlives this function; that works because
  // set refers to a field of the entity settings and not to a local string.
  const auto fakeText = [&all](const char* name, std::string& set) {
    all.Add({.Name = name,
             .At = SwitchMoment::WorldEntered,
             .Act = [&set](const std::string& value) { set = value; }});
  };
  fakeText("-fakeguard", entities.ForcedGuildName);
  fakeText("-fakestatus", entities.FakeStatus);
  fakeText("-faketargetrarity", entities.FakeRarity);
}

void AddHeadSwitches(TornvaleApp& app) {
  LaunchSwitches& all = app.Switches;
  auto& pointer = app.Features.Get<features::Pointer>();
  all.AddFlag("-nocursor", pointer.KeepsSystemLook);
  all.AddFlag("-cursorlog", pointer.Logs);
  all.AddText("-cursorexe", pointer.Program);
  // The parameter is auto& and not std::string&, because the value arrives as a const string;
  // auto& deduces the const by itself and makes no copy.
  all.Add({.Name = "-forcecursor", .Act = [&pointer](auto& value) { pointer.Force(value); }});
  all.AddFlag("-fakedropnames", app.Features.Get<features::Plates>().ShowsAllDrops);
}

void AddViewerSwitches(TornvaleApp& app) {
  LaunchSwitches& all = app.Switches;
  auto& viewer = app.Features.Get<world::ViewerRequests>();
  auto& pose = app.Features.Get<world::PoseSettings>();
  all.AddNumber("-posepitchsign", pose.PitchSign);
  all.AddNumber("-poseyawsign", pose.YawSign);
  // Read parses the text into the pose settings first; only if a pose stands there afterwards is
  // its map position passed on as the world to open. Swapping the two steps would pass on the
  // position from before the switch was read.
  all.Add({.Name = "-pose", .Act = [&](const std::string& value) {
             pose.Read(value);
             if (pose.Pose) viewer.PendingWorldPos = pose.MapPosition();
           }});
  all.Add({.Name = "-world", .Act = [&](auto& value) { viewer.AskForWorld(value); }});
  all.AddText("-dungeon", viewer.PendingDungeon);
  // Names without field or action, registered so that they can be asked for later; Words throws
  // for a name without a row. The three camera values are read in AddWorldEntry when a world
  // opens, since the camera they set belongs to a player who doesn't exist yet.
  for (const char* name : {"-radius", "-camyaw", "-campitch", "-camdist"}) all.Add({.Name = name});
  all.AddFlag("-freecam", pose.FreeCamera);
  all.Add({.Name = "-fakelightning", .Takes = SwitchRow::Kind::Flag});
  all.Add({.Name = "-model", .Act = [&](auto& value) { viewer.AskForModel(value); }});
  all.Add({.Name = "-equip", .Act = [&](auto& value) { viewer.AskForEquip(value); }});
}

}  // namespace

void AddStartSwitches(TornvaleApp& app) {
  // The lambdas below capture by reference, yet they don't dangle when this function returns:
  // background is itself a reference, to the feature in the table.
  auto& background = app.Features.Get<BackgroundPlay>();
  app.Switches.Add({.Name = "-fakebackground",
                    .Act = [&](auto& value) { background.Steps().ReadFakeBackground(value); }});
  app.Switches.Add(
      {.Name = "-fakepip", .Act = [&](auto& value) { background.Window().ReadFakePip(value); }});
  AddFileSwitches(app);
  AddWorldSwitches(app);
  AddHeadSwitches(app);
  AddViewerSwitches(app);
  AddLoginSwitches(app);
  AddConnectionSwitches(app);
}

}  // namespace app
