/*
 * Builds and runs the landscape behind the login screens, and moves the main camera through it.
 * One terrain at a time is held in world_; LoadSceneRegion replaces it together with the sky,
 * shadows and looks that depend on it. The public calls only switch state: creation_, the idols'
 * progress and onStage_ decide which step function OnLateStep uses for the camera in a frame.
 * After that step the same frame streams the land, and draws shadows, ring and portrait from the
 * new view. Release undoes everything, and may run twice.
 */
#include "login/scene/login_scene.h"

#include <array>
#include <filesystem>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/point_light.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/option_file.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_textures.h"
#include "login/login_settings.h"
#include "options/options_store.h"
#include "render/scene/shadow_sphere.h"
#include "render/scene/sky_renderer.h"
#include "render/scene/water_reflection.h"
#include "world/body/model_store.h"
#include "world/terrain/land_ahead.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace login {
namespace {

using engine::Vec3;

constexpr float FormAfter = 0.75f;  // seconds of the flight
// How far before the camera the sky is centred during the flight; the other views centre it on a
// fixed place.
constexpr float SkyAhead = 200;
constexpr int Radius = 1;  // regions around the first one
// The radius around the stage's centre within which colliders are prepared and then counted for
// the log.
constexpr float Hidden = 200;

// The land is at its best in slanting light, the last of these with its lamps lit.
constexpr std::array Hours = {6.75f, 7.0f, 7.25f, 18.5f};

// On the stage it is dusk: the lamps burn, and the last sun falls on the faces.
constexpr float StageHour = 18.75f / 24;
// Given at unit length, about (-0.46, 0.52, 0.72), with a fourth component of zero.
const engine::Vec4 StageSun(glm::normalize(Vec3(-0.45f, 0.5f, 0.7f)), 0);
constexpr float ShadowSize = 1.9f, ShadowDepth = 2.2f;
// Within StageRegion; the region's origin is added whenever the stage is shown.
constexpr Vec3 LightPlace{60, 6, 704};
constexpr engine::Color Light{1, 0.84f, 0.66f, 1};
constexpr float LightRange = 130, LightPower = 0.2f;

// Within CreationRegion, as LightPlace is within the stage's.
constexpr Vec3 CreationView{960.419f, 50, 458.26f};
// At 30 seconds for a radian, a full turn takes about 188 seconds.
constexpr float CreationYaw = 0.390955f, Panning = 30;  // seconds for each radian

// A man is looked at 16 - 28.7792 = -12.7792 from the region's origin, a woman one unit lower.
constexpr float BelowHead = 28.7792f;  // the height at which one looks, from that of a head
constexpr float MansHead = 16, WomansHead = 15;
constexpr float ChosenYaw = 0.3925f, ChosenDistance = 8;

// The settings' own file on disk comes first, then the name the archive's options give, then the
// default name. Only absence leads on to the next: a script that is found but can't be read
// throws. The own file is read under the wanted name.
std::vector<IntroCameraKey> FindIntroScript(const gamedata::GameDataContext& data,
                                            const std::string& ownFile) {
  const gamedata::GameArchive* media = data.Media();
  const std::string wanted = gamedata::OptionFile::Of(media).IntroName;
  if (!ownFile.empty() && std::filesystem::exists(ownFile))
    return ReadIntroScript(engine::ReadFile(ownFile), wanted);
  const std::string usual = gamedata::OptionFile().IntroName;
  for (const std::string& path : {wanted, usual})
    if (const auto file = media ? media->TryReadFile(path) : std::nullopt)
      return ReadIntroScript(*file, path);
  throw std::runtime_error("Missing " + usual);
}

// A fixed IntroTime, zero or more, keeps the flight even with the option off, since one moment of
// it is then to be seen.
bool SkipsFlight(const LoginScene::Services& services) {
  return !services.Scenery.Options.Current().HighIntro && services.Settings.IntroTime < 0;
}

void Place(engine::Camera& camera, const CameraPose& pose) {
  camera.Owner().SetPosition(pose.Position);
  camera.Owner().SetRotation(pose.Rotation);
}

CameraPose PoseOf(const engine::Camera& camera) {
  return {camera.Owner().Position(), camera.Owner().Rotation()};
}

}  // namespace

// The script is read before the object exists, so a bad script has nothing to undo. When the
// constructor throws, for want of a map for example, the object is destroyed and the error goes on
// to the caller.
LoginScene& LoginScene::CreateLoginScene(const Services& services) {
  IntroFlight flight(FindIntroScript(services.Data, services.Settings.IntroFile));
  engine::Object& object = services.Objects.Create("LoginScene");
  object.SurviveClear(true);
  try {
    return object.Add<LoginScene>(services, std::move(flight));
  } catch (...) {
    object.Destroy();
    throw;
  }
}

// Meant to be asked again until it is true; each call reads the script anew. Without reading
// ahead, or without textures decoded aside, there is nothing to wait for, and the answer is true
// at once.
bool LoginScene::IsLandReady(const Services& services) {
  const render::SceneryServices& scenery = services.Scenery;
  if (!scenery.Ahead || !scenery.Models.Textures().DecodesAside()) return true;
  try {
    const IntroFlight flight(FindIntroScript(services.Data, services.Settings.IntroFile));
    const auto& keys = flight.Keys();
    // Has to name the region that the constructor will load through FlightRegion: the last key's
    // when the flight is skipped, else the first's. Otherwise the wrong land would be read ahead.
    return scenery.Ahead->IsReady(services.Data.Snapshot(),
                                  (SkipsFlight(services) ? keys.back() : keys.front()).Region,
                                  services.World.YawSign);
  } catch (const std::exception&) {
    return true;  // whoever makes the scene says why it can't be
  }
}

LoginScene::LoginScene(const Services& services, IntroFlight flight)
    : services_(services),
      flight_(std::move(flight)),
      hourBefore_(services.World.TimeOfDay),
      hour_(hourBefore_),
      characters_(services.Scenery.Models),
      idols_(services.Scenery.Models),
      face_(services.Scenery.Models) {
  RefreshLook();
  // The clock is put at the end before FlightRegion is asked, so the last key's region is loaded,
  // and StepIntro holds the last pose.
  if (SkipsFlight(services_)) {
    introClock_ = flight_.IntroDuration();
    formShown_ = true;
  }
  LoadSceneRegion(FlightRegion());
  for (const std::string& line : world_->LoadLog) engine::LogGame("Login scene: " + line);
  services_.Scenery.View.Backdrop = true;
}

LoginScene::~LoginScene() = default;

std::string LoginScene::Describe() const {
  return fmt::format("{} camera keys, {} objects", flight_.Keys().size(), world_->ObjectCount());
}

// Releases now instead of waiting for the object's end; the later OnDestroyed then finds world_
// empty and does nothing.
void LoginScene::DestroyLoginScene() {
  Release();
  Owner().Destroy();
}

void LoginScene::OnDestroyed() {
  Release();
}

// At once, for a world may open in the same frame.
void LoginScene::Release() {
  // An empty world_ marks a scene already released. Without this a second call could overwrite the
  // hour and the backdrop flag that a newly opened world has set.
  if (!world_) return;
  creation_.reset();
  idols_.RemoveRaceIdols();
  characters_.Clear();
  shadows_.reset();
  // Sky and shadows were made from *world_, so they go before it.
  sky_.reset();
  render::SkyRenderer::ReleaseSharedSky();
  world_.reset();
  services_.Scenery.View.Backdrop = false;
  if (!services_.World.TimeFixedLocally) services_.World.TimeOfDay = hourBefore_;
}

// Picks one of Hours as a fraction of the day: 18.5 becomes about 0.771. It only sets hour_;
// OnLateStep hands that to the world settings. A locally fixed time is left alone.
void LoginScene::RefreshLook() {
  if (services_.World.TimeFixedLocally) return;
  const int dice = services_.Objects.OwnEngine().Dice().Integer(0, Hours.size());
  hour_ = Hours[static_cast<std::size_t>(dice)] / 24;
}

void LoginScene::LoadSceneRegion(world::RegionPlace region) {
  // The same region keeps its terrain, sky and shadows, so showing the stage again costs no
  // loading.
  if (world_ && world_->BaseRegion() == region) return;
  shadows_.reset();
  sky_.reset();
  // The old land is freed before the new one is made, so that two are never held at once.
  world_.reset();
  world_ =
      std::make_unique<world::WorldTerrain>(services_.Objects, services_.Data, services_.World,
                                            region.Column, region.Row, services_.Scenery.Ahead);
  world_->LoadRegionsAround(Radius);
  // A plain pointer that belongs with this terrain, so it has to be fetched again for each new
  // one, before the sky is made from it.
  looks_ = &render::SceneryLooks::Show(*world_, services_.Scenery);
  sky_ = std::make_unique<render::SkyRenderer>(*world_, *looks_, services_.Scenery.View);
  // The reflection is told of the new terrain here; without a main camera at this moment that step
  // is left out.
  if (engine::Camera* camera = engine::MainCamera())
    render::WaterReflection::Of(*camera, services_.Scenery).World = *world_;
}

// Where it stays, once it is over.
world::RegionPlace LoginScene::FlightRegion() const {
  // Only the two ends count, not the keys between them. With a flight of 20 seconds, a clock at 12
  // gives the first region and one at 20 the last. The clock stands still while the camera is on
  // the stage.
  const auto& keys = flight_.Keys();
  return (introClock_ < flight_.IntroDuration() ? keys.front() : keys.back()).Region;
}

// Needs a loaded world_, in whose frame the result lies; it has to be asked again after a change
// of region.
Vec3 LoginScene::Origin(world::RegionPlace region) const {
  return world_->RegionOrigin(region.Column, region.Row);
}

// Judged from where the camera stood at the end of the last late step, which is the zero point
// before the first one.
bool LoginScene::IsBuilding() const {
  return looks_->IsAwaited(eye_);
}

// ---- The account's characters

bool LoginScene::PrepareCharacters(std::span<const net::CharacterEntry> characters) {
  const render::SceneryServices& scenery = services_.Scenery;
  bool ready =
      world_->BaseRegion() == StageRegion || !scenery.Ahead ||
      scenery.Ahead->IsReady(services_.Data.Snapshot(), StageRegion, services_.World.YawSign);
  // The &= doesn't stop at the first figure that isn't ready, so each one is asked for in every
  // call and they can load side by side.
  for (const net::CharacterEntry& character : characters)
    ready &= PrepareFigure(scenery.Models, FigureLook::Of(character));
  return ready;
}

// Replaces whatever was shown, also when the stage is already there. The old figures go and the
// choice is cleared before the land may change, and the new ones are set up only once the stage's
// terrain exists.
void LoginScene::ShowCharacterSelect(std::span<const net::CharacterEntry> characters) {
  const LoginSettings& settings = services_.Settings;
  idols_.RemoveRaceIdols();
  characters_.Clear();
  selected_ = -1;
  LoadSceneRegion(StageRegion);
  engine::globals.Set("_ExObjLightDir", StageSun);  // until another land is shown
  hour_ = StageHour;
  onStage_ = true;
  const Vec3 origin = Origin(StageRegion), centre = origin + StageCentre();
  // Has to come before Show, which asks this terrain for the ground below each slot.
  world_->PrepareColliders(centre, Hidden);
  characters_.Show(characters, *world_,
                   {.YawSign = services_.World.YawSign,
                    .Wide = settings.WideStage,
                    .Animation = settings.StageAnimation,
                    .Plus = settings.StagePlus});
  // A light left from an earlier showing is used again; its place is set anew below, as the origin
  // may have moved with the terrain.
  if (!light_) {
    light_ = services_.Objects.Create("Stage light", &Owner()).Add<engine::PointLight>();
    light_->Color = Light;
    light_->Range = LightRange;
    light_->Intensity = LightPower;
  }
  light_->Owner().SetPosition(origin + LightPlace);
  // Starts with nobody chosen, in agreement with selected_ above. The wide stage is seen from 46
  // units away, the other from 30.
  selectCamera_.Begin(origin, {settings.StageGlideTime, settings.WideStage ? 46.0f : 30.0f});
  engine::AppendLogLine(fmt::format("Character select: {} characters, colliders {}, ground {:.1f}",
                                    characters.size(), world_->CountCollidersNear(centre, Hidden),
                                    world_->GroundHeightAt(centre)));
}

// Figures and light go in any case, but hour and land change only when the camera was on the
// stage. Creation counts as that too, so this also leads from there back to the flight.
void LoginScene::LeaveCharacterSelect() {
  creation_.reset();
  idols_.RemoveRaceIdols();
  characters_.Clear();
  selected_ = -1;
  if (light_) light_->Owner().Destroy();
  if (!onStage_) return;
  onStage_ = false;
  RefreshLook();
  LoadSceneRegion(FlightRegion());
}

bool LoginScene::SameCharacterList(std::span<const net::CharacterEntry> characters) {
  // The order matters: Same changes the figures it compares, so it must not be reached off the
  // stage. onStage_ stays true during creation, hence the second test.
  return onStage_ && !creation_ && characters_.Same(characters, OwnEngine().Time().RealTime());
}

void LoginScene::SelectCharacter(int index) {
  // Anything outside the list becomes -1: of three characters, 0 to 2 are taken and 3 is not.
  // StepSelect and ShowRing index the list without a check of their own, so whoever empties it
  // while the scene goes on has to reset selected_ too.
  selected_ = index >= 0 && static_cast<std::size_t>(index) < characters_.All().size() ? index : -1;
}

// Only notes whom to draw; the picture is made in the next OnLateStep, and again in each one until
// null is passed.
void LoginScene::ShowFace(const net::CharacterEntry* of) {
  faceOf_ = of ? std::optional(SpawnOf(FigureLook::Of(*of))) : std::nullopt;
}

engine::Handle<engine::Texture> LoginScene::Face() const {
  return faceOf_ ? face_.PortraitTexture() : engine::Handle<engine::Texture>();
}

int LoginScene::CharacterAt(engine::Vec2 point) const {
  const engine::Camera* camera = engine::MainCamera();
  return camera ? characters_.At(*camera, point) : -1;
}

// ---- Making a new one

void LoginScene::ShowRaceIdols() {
  const engine::Camera* camera = engine::MainCamera();
  if (!onStage_ || !camera) return;
  // Needed because StepIdols breaks off the move as soon as someone is chosen.
  SelectCharacter(-1);
  idols_.ShowRaceIdols(Origin(StageRegion), services_.Settings.ModelYawSign, PoseOf(*camera));
}

// Only turns the camera round. The idols stay until StepIdols sees that the way back is over.
void LoginScene::HideRaceIdols() {
  idols_.HideRaceIdols();
}

std::optional<engine::Vec2> LoginScene::IdolScreenPoint(std::size_t idol) const {
  const engine::Camera* camera = engine::MainCamera();
  return camera ? idols_.ScreenPoint(*camera, idol) : std::nullopt;
}

void LoginScene::BeginCharacterCreation() {
  idols_.RemoveRaceIdols();
  characters_.Clear();
  selected_ = -1;
  if (light_) light_->Owner().Destroy();
  // Stays true here so that LeaveCharacterSelect knows there is a way back to make; creation_ is
  // what gives this view precedence over the stage.
  onStage_ = true;
  RefreshLook();
  LoadSceneRegion(CreationRegion);
  pan_ = 0;
  creation_ =
      std::make_unique<CreationPreview>(services_.Scenery.Models, services_.Settings.CreationYaw);
}

void LoginScene::EndCharacterCreation(std::span<const net::CharacterEntry> characters) {
  // Has to be gone first: while it exists, OnLateStep keeps the creation camera and
  // SameCharacterList answers no.
  creation_.reset();
  ShowCharacterSelect(characters);
}

// ---- The camera

void LoginScene::OnLateStep() {
  engine::Camera* camera = engine::MainCamera();
  if (!camera || !world_) return;
  // Written in every frame, so a change of hour_ shows at once and other writers don't last.
  if (!services_.World.TimeFixedLocally) services_.World.TimeOfDay = hour_;
  const auto seconds = static_cast<float>(OwnEngine().Time().FrameTime());
  // From the most special to the most general: onStage_ is also true during creation and the
  // idols' move, so it would hide both if it were asked earlier.
  if (creation_)
    StepCreation(*camera, seconds);
  else if (idols_.IdolMoveActive())
    StepIdols(*camera, seconds);
  else if (onStage_)
    StepSelect(*camera, seconds);
  else
    StepIntro(*camera, seconds);
  // Taken after the step, so that land, shadows and ring follow this frame's view and not the last
  // one's.
  eye_ = camera->Owner().Position();
  world_->SetStreamingCentre(eye_);
  world_->UpdateForCamera(*camera);
  ShowShadows();
  ShowRing();
  if (!faceOf_) return;
  face_.BuildPortraitScene(*faceOf_);
  face_.Render(OwnEngine().Time().RealTime());
}

void LoginScene::StepIntro(engine::Camera& camera, float seconds) {
  const LoginSettings& settings = services_.Settings;
  introClock_ += seconds;
  if (introClock_ >= FormAfter) formShown_ = true;
  // A fixed IntroTime holds the picture still, but the clock runs on and the form still appears.
  // Otherwise the time stops at the end: with 20 seconds of flight, a clock at 23 gives 20.
  const float time =
      settings.IntroTime >= 0 ? settings.IntroTime : std::min(introClock_, flight_.IntroDuration());
  const IntroFlight::Pose pose = flight_.SampleIntroPath(world_->Frame(), time);
  Place(camera, {pose.Position,
                 ViewRotation(settings.PitchSign * pose.Pitch,
                              settings.YawSign * pose.Yaw + glm::radians(settings.YawOffset))});
  // Asked in each frame, so the field of view follows a change of the window's shape.
  const engine::Vec2 size = camera.TargetSize();
  camera.FieldOfView = FovForAspect(size.x / size.y, settings.FieldOfView);
  // Uses the direction the camera has just been given, so it has to come after Place.
  sky_->FollowPoint(pose.Position + camera.Owner().Forward() * SkyAhead, true);
}

void LoginScene::StepSelect(engine::Camera& camera, float seconds) {
  characters_.Step(OwnEngine().Time().RealTime());
  // Set before the choice is worked out, since the shift below depends on it.
  camera.FieldOfView = services_.Settings.StageFieldOfView;
  std::optional<SelectCamera::Chosen> chosen;
  const Vec3 origin = Origin(StageRegion);
  if (selected_ >= 0) {
    const StageCharacter& one = characters_.All()[static_cast<std::size_t>(selected_)];
    const float head = one.Woman ? WomansHead : MansHead;
    const Vec3 focus(one.Position.x, origin.y + head - BelowHead, one.Position.z);
    CameraPose pose = OrbitPose(focus, 0, ChosenYaw - one.SlotYaw, ChosenDistance);
    const engine::Vec2 size = camera.TargetSize();
    // Half the height that the picture covers at the figure's distance. With 40 degrees that is
    // tan(20) * 8, about 2.91 units.
    const float half = std::tan(glm::radians(camera.FieldOfView) / 2) * ChosenDistance;
    // Moves the camera the opposite way along its own axes, so the figure lands on FreeMiddle.
    // With 0.25 across, 16:9 and the 2.91 above, it moves by about 1.29 units.
    pose.Position -= pose.Rotation * Vec3(FreeMiddle.x * size.x / size.y, FreeMiddle.y, 0) * half;
    chosen = {selected_, pose};
  }
  Place(camera, selectCamera_.Step(chosen, seconds));
  sky_->FollowPoint(origin + StageCentre(), true);
}

void LoginScene::StepIdols(engine::Camera& camera, float seconds) {
  const Vec3 origin = Origin(StageRegion);
  characters_.Step(OwnEngine().Time().RealTime());
  // On the way back, whoever is chosen calls the camera away.
  if (selected_ < 0) Place(camera, idols_.Step(origin, selectCamera_.Distance(), seconds));
  // Either someone was chosen or the way back has ended. SelectCamera goes on from the camera's
  // actual pose, so the picture doesn't jump.
  if (selected_ >= 0 || !idols_.IdolMoveActive()) {
    idols_.RemoveRaceIdols();
    selectCamera_.TakeOver(PoseOf(camera));
  }
  camera.FieldOfView = services_.Settings.StageFieldOfView;
  sky_->FollowPoint(origin + StageCentre(), true);
}

void LoginScene::StepCreation(engine::Camera& camera, float seconds) {
  pan_ += seconds;
  const Vec3 view = Origin(CreationRegion) + CreationView;
  // The yaw grows evenly with time: after 30 seconds it is 1.390955.
  Place(camera, {view, ViewRotation(0, CreationYaw + pan_ / Panning)});
  camera.FieldOfView = services_.Settings.StageFieldOfView;
  sky_->FollowPoint(view, true);
  creation_->Step(camera, seconds);
}

void LoginScene::ShowShadows() {
  if (!services_.Scenery.Options.Current().HasShadows() || characters_.All().empty())
    return shadows_.reset();
  // When none could be made, shadows_ stays empty and the next frame tries again.
  if (!shadows_) {
    shadows_ = render::ShadowSphere::Make(*world_, *looks_);
    if (!shadows_) return;
  }
  // Gathered anew in each frame; a character whose model failed to load casts none.
  std::vector<render::ShadowSphere::Body> bodies;
  for (const StageCharacter& one : characters_.All())
    if (one.Model) bodies.push_back({one.Position, ShadowSize, ShadowDepth});
  shadows_->Update(1, bodies);  // round ones: the long ones fall from the noon sun
}

void LoginScene::ShowRing() {
  if (selected_ < 0) return;
  const StageCharacter& one = characters_.All()[static_cast<std::size_t>(selected_)];
  // The ring takes its height from the point itself and asks no terrain, so it lies level with the
  // figure's feet.
  const auto flat = [](Vec3 point) { return point.y; };
  if (one.Model)
    ring_.Draw(services_.Scenery.Models.Textures(), "effect/select_02.ddj", one.Position, flat,
               OwnEngine().Time().RealTime());
}

}  // namespace login
