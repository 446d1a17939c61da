/*
 * Plays one quest scene over the running game and puts back what it took. The constructor ends a
 * scene that is still told, then hides the interface and notes the state of the player's camera.
 * Each frame advances host and script, the late step applies what the script says about body and
 * camera, and OnGui draws pictures, bars and captions in that order. Every way out goes through
 * End, which also destroys the object.
 */
#include "features/quests/quest_scene.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/camera.h"
#include "engine/gui/gui.h"
#include "engine/log/app_log.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {
namespace {

using engine::Vec3;
using render::QuestSceneScript;

constexpr float ScreenUnits = 768;  // a scene's screen is so high
constexpr float FieldOfView = 60;

// Set by the constructor and emptied by End, which OnDestroyed calls too, so it doesn't outlive
// its scene.
QuestScene* current = nullptr;

// In milliseconds, like the script's clock. A file that says 30 seconds gets 35,000; one that says
// 0 gets 605,000.
double LongestOf(std::uint32_t seconds) {
  constexpr std::uint32_t Usual = 600, Grace = 5;
  return 1'000.0 * ((seconds == 0 ? Usual : seconds) + Grace);
}

}  // namespace

QuestScene* QuestScene::Current() {
  return current;
}

bool QuestScene::SceneFlagQuery(bool mode, bool told, bool bodiless) {
  const int concerned = current ? current->Concerned() : 0;
  // One shared bit is enough. A mode with OnlyTold and a visible body gives 1 | 2 = 3, so asking
  // for told alone is true. Without a scene all is false.
  return (concerned & (mode * 1 | told * 2 | bodiless * 4)) != 0;
}

float QuestScene::SceneFontSize(std::uint8_t code) {
  constexpr float Sizes[] = {12, 11, 16, 15, 20};
  return Sizes[code < std::size(Sizes) ? code : 0];
}

// The name is moved into its member first, and the script's number is hashed from that member,
// which therefore has to stay declared before the script. The callbacks hold this object's
// address.
QuestScene::QuestScene(std::string name, render::QuestSceneFile file,
                       const render::QuestSceneHost::Services& services,
                       const world::Surroundings& around, hud::GameHud* hud)
    : name_(std::move(name)),
      services_(services),
      around_(around),
      host_(services, around),
      script_(std::move(file.Commands), static_cast<std::uint32_t>(engine::StableHash(name_))),
      longest_(LongestOf(file.Seconds)) {
  if (hud) hud_ = *hud;
  script_.FindText = [this](std::string_view key) {
    return std::string(services_.Data.LookUpText(key));
  };
  script_.Host = [this](const render::SceneCommand& command) { return host_.Do(command); };
  script_.Log = [this](const std::string& text) {
    engine::AppendLogLine(fmt::format("Quest script {}: {}", name_, text));
  };
  // Before Begin, since the old scene still hides the interface: otherwise Begin would note that
  // as the state to return to, and it would stay hidden.
  if (current) current->End();
  current = this;
  Begin();
}

void QuestScene::Begin() {
  if (hud_) {
    hudWasHidden_ = std::exchange(hud_->UiHidden, true);
    hud_->SceneShows = true;
  }
  if (around_.Player) {
    distance_ = around_.Player->Camera.Distance;
    cameraRested_ = around_.Player->Camera.Resting;
  }
}

std::uint8_t QuestScene::Concerned() const {
  // The bits have to match those in SceneFlagQuery: 1 for mode, 2 for told, 4 for bodiless.
  return static_cast<std::uint8_t>((script_.Mode() != 0) |
                                   ((script_.Mode() & QuestSceneScript::OnlyTold) != 0) << 1 |
                                   script_.HidesBody() << 2);
}

void QuestScene::OnFrame() {
  if (ended_) return;
  const double seconds = OwnEngine().Time().FrameTime();
  host_.Advance(static_cast<float>(seconds));
  script_.Advance(seconds);
  // After the script has advanced, so that a mode it has just changed counts in this same frame.
  host_.HideOthers((script_.Mode() & QuestSceneScript::HidesOthers) != 0, Concerned());
  for (const std::string& line : script_.NotPlayed())
    if (reported_.insert(line).second)
      engine::AppendLogLine(fmt::format("Quest script {}: {} not played yet", name_, line));
  // The time limit also ends a script that doesn't come to its end by itself.
  if (script_.Ended() || script_.Clock() > longest_) End();
}

void QuestScene::OnLateStep() {
  if (ended_) return;
  // Asked anew in each late step, because the player's body can be exchanged during the scene.
  HidePlayerBody(script_.HidesBody());
  if (script_.ControlsCamera() && around_.World)
    PlaceCamera();
  else
    GiveCameraBack();
}

// Another body that he has meanwhile is hidden in its place. One whose player has gone isn't shown
// anywhere any more.
void QuestScene::HidePlayerBody(bool hide) {
  using Sight = world::BodyModel::Sight;
  if (!around_.Player) hiddenBody_ = {};
  world::BodyModel* body = around_.Player ? around_.Player->Body.get() : nullptr;
  // The old body is shown again before another one is hidden; there is one handle, and overwriting
  // it would leave the old one unseen.
  if (hiddenBody_ && (!hide || hiddenBody_.Get() != body)) {
    hiddenBody_->SetSight(Sight::Scene, 1);
    if (hiddenBody_->AttachedTo) hiddenBody_->AttachedTo->SetSight(Sight::Scene, 1);
    hiddenBody_ = {};
  }
  if (!hide || !body) return;
  hiddenBody_ = *body;
  body->SetSight(Sight::Scene, 0);
  if (body->AttachedTo) body->AttachedTo->SetSight(Sight::Scene, 0);
}

void QuestScene::PlaceCamera() {
  engine::Camera* camera = engine::MainCamera();
  if (!camera) return;
  engine::Object& eye = camera->Owner();
  // Noted just when the camera is taken. In later steps the eye already stands where the scene put
  // it.
  if (!pose_) pose_ = Pose{eye.Position(), eye.Rotation(), camera->FieldOfView};
  if (around_.Player) around_.Player->Camera.Resting = true;
  const QuestSceneScript::CameraRecord& record = script_.Camera();
  // Region 0 means that the place is counted from the world's zero point, not from a region's
  // origin.
  const Vec3 origin = record.Region == 0
                          ? Vec3(0)
                          : around_.World->Frame().OriginOf(world::RegionPlace::Of(record.Region));
  const engine::Vec2 shift = script_.Shift();
  const Vec3 target = origin + record.Place + Vec3(shift.x, shift.y, 0);
  // Applied from right to left: first about z, then x, then y. The angles are radians.
  const engine::Quat turned = glm::angleAxis(record.Angles.y, Vec3(0, 1, 0)) *
                              glm::angleAxis(record.Angles.x, Vec3(1, 0, 0)) *
                              glm::angleAxis(record.Angles.z, Vec3(0, 0, 1));
  eye.SetRotation(turned);
  // The eye stands back from the target along its own z axis. With a distance of 10 and a quarter
  // turn about y it is at (-10, 0, 0) from there.
  eye.SetPosition(target + turned * Vec3(0, 0, -record.Distance));
  camera->FieldOfView = FieldOfView;
}

void QuestScene::GiveCameraBack() {
  // Called in each late step without camera control, so it does nothing unless the camera was
  // taken. Emptying the pose lets the next taking note a fresh one.
  if (!pose_) return;
  if (engine::Camera* camera = engine::MainCamera()) {
    camera->Owner().SetPosition(pose_->Position);
    camera->Owner().SetRotation(pose_->Rotation);
    camera->FieldOfView = pose_->FieldOfView;
  }
  if (around_.Player) around_.Player->Camera.Resting = cameraRested_;
  pose_.reset();
}

void QuestScene::End() {
  // Marked first, because destroying the owner leads back here through OnDestroyed.
  if (std::exchange(ended_, true)) return;
  GiveCameraBack();
  HidePlayerBody(false);
  if (around_.Player) {
    constexpr float Nearest = 10, Farthest = 110;
    // The script's wish goes before the distance noted at the start, and both are held to 10 to
    // 110: a wish for 150 becomes 110.
    around_.Player->Camera.Distance =
        std::clamp(script_.AsksForDistance() ? script_.Distance() : distance_, Nearest, Farthest);
  }
  if (hud_) {
    hud_->UiHidden = hudWasHidden_;
    hud_->SceneShows = false;
  }
  host_.Clean();
  if (current == this) current = nullptr;
  engine::AppendLogLine(fmt::format("Quest script {} ended at {:.0f} ms", name_, script_.Clock()));
  Owner().Destroy();
}

// Whatever else is on the screen lies behind it, and hears nothing.
void QuestScene::OnGui(engine::Gui& gui) {
  constexpr int Front = -900;
  if (ended_) return;
  const auto front = gui.Depth(Front);
  const engine::Vec2 screen = gui.ScreenSize();
  gui.ClearFocus();
  gui.Block({0, 0, screen.x, screen.y});
  // Input events are used up here; only the repaint goes on to draw.
  if (!gui.Repainting()) return gui.Use();
  const float unit = screen.y / ScreenUnits;
  // The width in scene units follows the screen's shape: 1920 by 1080 has a unit of 1.40625 pixels
  // and is 1365 units wide.
  const float width = std::round(screen.x / unit);
  {
    const auto units = gui.Scale(unit);
    DrawPictures(gui, width);
  }
  // The bar height is in scene units too: 96 are 135 pixels on a screen 1080 high. Drawn after the
  // pictures, the bars cover their edges.
  if (const float bar = script_.BarHeight() * unit; bar > 0) {
    gui.Fill({0, 0, screen.x, bar}, {0, 0, 0, 1});
    gui.Fill({0, screen.y - bar, screen.x, bar}, {0, 0, 0, 1});
    if (hud_)
      hud_->DrawLog.Drew("hud", "QuestSceneBars", {0, 0, screen.x, screen.y},
                         OwnEngine().Time().Frame());
  }
  DrawCaptions(gui, unit, width);
}

void QuestScene::DrawPictures(engine::Gui& gui, float width) {
  // The textures come through the interface's skin, so without it there are no pictures. Bars and
  // captions still appear.
  if (!hud_) return;
  for (const QuestSceneScript::Picture& picture : script_.Pictures())
    if (const auto texture = hud_->Skin().Data().Textures().InterfaceTexture(picture.Path))
      gui.Draw(texture, picture.On(width), {.Color = {1, 1, 1, picture.Alpha.Now / 255}});
}

void QuestScene::DrawCaptions(engine::Gui& gui, float unit, float width) {
  // The style is copied from the skin again when the screen height changes. The height starts at
  // -1, so the first call makes it.
  if (const float height = gui.ScreenSize().y; std::exchange(captionHeight_, height) != height) {
    caption_ = gui.Skin().Label;
    caption_.Text.Align = engine::Align::MiddleCenter;
    caption_.Text.Wrap = true;
    caption_.Effect = engine::GuiStyle::TextEffect::Shadow;
  }
  for (const QuestSceneScript::Caption& caption : script_.Captions()) {
    const auto part = [&caption](int shift) {
      // Red is in bits 16 to 23, green in 8 to 15, blue in 0 to 7: 0xFF8000 gives 1, about 0.5 and
      // 0. Higher bits are ignored.
      return static_cast<float>(caption.Color >> shift & 0xFF) / 255;
    };
    // Scaled by hand instead of through the gui, so that letters get a whole number of pixels:
    // size 12 at 1.40625 is 16.875 and becomes 17.
    caption_.Text.Size = std::max(1.0f, std::round(unit * SceneFontSize(caption.Size)));
    caption_.Normal.Text = {part(16), part(8), part(0), 1};
    const engine::Rect at = caption.On(width);
    gui.Text({at.x * unit, at.y * unit, at.width * unit, at.height * unit}, caption.Text, caption_);
  }
}

}  // namespace features
