/*
 * Loads one object's model, dresses it, and shows it through a camera of its own that circles it.
 * DescribeModel drops the former model, builds the body, measures it and makes the camera; each
 * frame then changes yaw and pitch and places the camera anew from the measured centre and radius.
 * The interface draws title, report and buttons, which act on the same body. Layout is shared by
 * the buttons and the camera, so the picture stays clear of the controls. OnChange tells the owner
 * when the viewer starts and ends.
 */
#include "devtools/viewer/model_viewer.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "engine/log/log.h"
#include "engine/platform/maths.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"

namespace devtools {

namespace {

using engine::Vec3;
using world::ClipId;

// Body and camera share this layer and the camera draws no other, so nothing else gets into the
// picture.
constexpr int ViewerLayer = 31;
constexpr float LeastPitch = -30, MostPitch = 60;
constexpr float TurnSpeed = 25;  // degrees a second, while nobody drags
constexpr engine::Color Tint{0.45f, 0.7f, 1, 1};
constexpr float Faded = 0.3f;

struct Shape {
  int Parts = 0;
  std::size_t Triangles = 0;
  engine::Bounds Box;
};

// Goes through the whole tree below the object. A hidden renderer adds nothing itself, but its
// children are still visited. Three indices make one triangle.
void CountShown(const engine::Object& object, Shape& shape) {
  if (const auto* renderer = object.Find<engine::Renderer>();
      renderer && renderer->Enabled() && !renderer->Hidden && renderer->ShownMesh()) {
    ++shape.Parts;
    shape.Box.Add(renderer->WorldBounds());
    for (int part = 0; part < renderer->ShownMesh()->PartCount(); ++part)
      shape.Triangles += renderer->ShownMesh()->Indices(part).size() / 3;
  }
  for (const engine::Object* child : object.Children()) CountShown(*child, shape);
}

// Where everything stands, in units of the interface. The body gets what the buttons leave: the
// right side of a broad screen, the middle of a high one.
struct Layout {
  static constexpr float Margin = 20, Gap = 10, High = 70, Header = 90, Label = 34;
  float Unit;
  engine::Vec2 Size;
  engine::Rect Buttons, Body;

  // A screen of 1366 by 768 is broad and has unit 1: the controls are 284 high and start at y 484,
  // and the body gets 946 by 658 from x 420, y 90. A square screen is laid out like a high one.
  explicit Layout(engine::Vec2 screen) {
    constexpr float Column = 420, Controls = Label + 3 * High + 2 * Gap + Margin;
    const bool broad = screen.x > screen.y;
    Unit = broad ? screen.y / 768 : screen.x / 900;
    Size = screen / Unit;
    Buttons = {Margin, Size.y - Controls, (broad ? Column : Size.x) - 2 * Margin, Controls};
    const float left = broad ? Column : 0, below = broad ? Margin : Controls;
    Body = {left, Header, Size.x - left, Size.y - Header - below};
  }
};

}  // namespace

void ModelViewer::ReleaseViewerModel() {
  body_.reset();
  if (camera_) camera_->Owner().Destroy();
  // The flag falls before the call, so the listener already finds Shows() false, and a second
  // release stays silent.
  if (std::exchange(active_, false) && OnChange) OnChange(false);
}

void ModelViewer::DescribeModel(std::uint32_t refId, const std::vector<net::WornItem>& worn) {
  // With a model on show this reports false through OnChange before the true at the end.
  ReleaseViewerModel();
  active_ = true;
  tinted_ = faded_ = bare_ = false;
  gear_ = worn;
  const gamedata::ReferenceData& data = data_.Data();
  const gamedata::ObjectRow* row = data.ObjectById(refId);
  // An unknown id still gets a title, "#" and the number. The camera is made without a body as
  // well, so the report and the Back button can be seen.
  title_ = row ? std::string(data_.LookUpTextOr(row->NameKey, row->CodeName))
               : "#" + std::to_string(refId);
  const std::string path = row ? world::ModelPathOf(*row) : "";
  const engine::Stopwatch time;
  report_.clear();
  if (path.empty())
    report_ = "This object has no 3D model.";
  else
    body_ = world::BodyModel::LoadBody(models_, path, report_);
  if (body_) {
    // Worn things go on before the counting and the layer, so both take them in. The time reported
    // includes the dressing.
    const int taken = Wear(worn);
    ChooseAnimation();
    report_ = Describe(taken, time.Seconds());
    Shape shape;
    CountShown(body_->Root(), shape);
    // A body that shows nothing gets a box at the origin, and the radius below has a floor, so the
    // camera distance never becomes 0.
    if (shape.Box.Empty()) shape.Box.Add(Vec3(0));
    centre_ = {0, shape.Box.Center().y, 0};  // it turns about its own axis
    radius_ = std::max(0.1f, glm::length(shape.Box.Extent()));
    body_->Root().SetLayer(ViewerLayer, true);
    engine::Log(fmt::format("Model {}: {}", row->CodeName, report_));
  }
  camera_ = OwnScene().Create("Model viewer").Add<engine::Camera>();
  // Layers is a mask with one bit for each layer.
  camera_->Layers = 1u << ViewerLayer;
  camera_->Depth = 100;  // over whatever the start screens show
  camera_->Background = engine::Color::Rgb(0x2E2A26);
  PlaceCamera();
  if (OnChange) OnChange(true);
}

// Needs a loaded body. Unknown ids and objects that are no items are logged and left out of the
// returned count.
int ModelViewer::Wear(const std::vector<net::WornItem>& worn) {
  int taken = 0;
  for (const net::WornItem& item : worn) {
    const gamedata::ObjectRow* row = data_.Data().ObjectById(item.RefId);
    const gamedata::ItemDetails* details = row ? row->AsItem() : nullptr;
    const bool fits = details && body_->WearItem(*row, details->Slot, item.Plus);
    taken += fits;
    engine::Log(fmt::format("Equip {} +{}: {}", row ? row->CodeName : "unknown object", item.Plus,
                            fits ? "worn" : "nothing to show"));
  }
  return taken;
}

std::string ModelViewer::Describe(int worn, double seconds) const {
  Shape shape;
  CountShown(body_->Root(), shape);
  const world::Model* model = body_->Shape();
  const std::size_t bones = model && model->Skeleton() ? model->Skeleton()->Nodes().size() : 0;
  return fmt::format(
      "{} parts, {} triangles, {} bones, {} animations, {}{} ms", shape.Parts,
      engine::FormatNumber(shape.Triangles, "N0"), bones, model ? model->Clips().size() : 0,
      worn > 0 ? fmt::format("{} items worn, ", worn) : "", std::lround(seconds * 1000));
}

void ModelViewer::ChooseAnimation() {
  // The three fixed words come first, so "run" never searches the clip names. Any other text picks
  // the first clip whose name contains it, in either case; with no match the body keeps what it
  // does.
  if (animation_.empty()) return;
  if (animation_ == "stand") return void(body_->PlayClip(ClipId::ViewerStand));
  if (animation_ == "run") return void(body_->PlayClip(ClipId::Walk));
  if (animation_ == "attack") return void(body_->PlayClip(ClipId::Attack));
  if (!body_->Shape()) return;
  const auto& clips = body_->Shape()->ClipRows();
  const std::string wanted = engine::ToLower(animation_);
  const auto found = std::ranges::find_if(clips, [&](const auto& clip) {
    return engine::ToLower(clip.Name).find(wanted) != std::string::npos;
  });
  if (found != clips.end()) body_->SelectClip(static_cast<int>(found - clips.begin()));
}

void ModelViewer::RotateViewerByDrag() {
  if (!active_ || !body_ || !camera_) return;
  engine::Input& input = OwnEngine().Inputs();
  const auto touches = input.Touches();
  const engine::Mouse& mouse = input.Pointer();
  // One moving finger goes before the mouse. A finger that rests falls through to the branches
  // below.
  if (touches.size() == 1 && touches[0].Movement != engine::Vec2(0)) {
    yaw_ += touches[0].Movement.x * 0.3f;
    pitch_ -= touches[0].Movement.y * 0.2f;
  } else if (mouse.Held[0] && mouse.Point.y < camera_->TargetSize().y * 0.8f) {
    yaw_ += mouse.Axes.x * 6;
    pitch_ -= mouse.Axes.y * 4;
  } else {
    // Scaled by the frame time, so the speed does not hang on the frame rate: a full turn takes
    // 14.4 seconds.
    yaw_ += TurnSpeed * static_cast<float>(OwnEngine().Time().FrameTime());
  }
  yaw_ = engine::WrapAngle(yaw_);
  pitch_ = std::clamp(pitch_, LeastPitch, MostPitch);
  PlaceCamera();
}

// At yaw 0 it looks the body in the face.
void ModelViewer::PlaceCamera() {
  // The distance at which the radius fills half the view's height, less a tenth: radius 1 at 60
  // degrees gives about 1.56.
  const float distance = radius_ / std::tan(glm::radians(camera_->FieldOfView) / 2) * 0.9f;
  // Pitch is applied first and yaw after it, so the camera always circles about the upright axis.
  const engine::Quat turn = glm::angleAxis(glm::radians(yaw_), Vec3(0, 1, 0)) *
                            glm::angleAxis(glm::radians(pitch_), Vec3(1, 0, 0));
  engine::Object& camera = camera_->Owner();
  camera.SetPosition(centre_ + turn * Vec3(0, 0, -distance));
  camera.LookAt(centre_);
  // The clip planes follow the distance, so tiny and huge models both fit between them: distance 2
  // gives 0.02 and 20.
  camera_->Near = std::max(0.01f, distance * 0.01f);
  camera_->Far = distance * 10;

  // The whole picture, made smaller and moved to the body's place on the screen.
  const Layout layout(camera_->TargetSize());
  // From 0..1 to -1..1. On 1366 by 768 the body's middle, 893,419, becomes about 0.31,0.09; y is
  // negated below because the interface counts downwards.
  const engine::Vec2 middle = layout.Body.Center() / layout.Size * 2.0f - 1.0f;
  engine::Mat4 place(1);
  // One factor for both axes keeps the proportions: 658 of 768 is about 0.86.
  place[0][0] = place[1][1] = layout.Body.height / layout.Size.y;
  place[3] = {middle.x, -middle.y, 0, 1};
  // Without the reset, each frame would shrink and shift the projection of the frame before.
  camera_->ResetProjection();
  camera_->SetProjection(place * camera_->Projection());
}

void ModelViewer::OnGui(engine::Gui& gui) {
  if (active_) DrawAnimationPicker(gui);
}

void ModelViewer::DrawAnimationPicker(engine::Gui& gui) {
  const Layout layout(gui.ScreenSize());
  const auto scaled = gui.Scale(layout.Unit);
  engine::GuiStyle words = gui.Skin().Label, buttons = gui.Skin().Button;
  buttons.Text.Size = 26;
  const auto text = [&](engine::Rect at, float height, std::string_view what) {
    words.Text.Size = height;
    gui.Text(at, what, words);
  };
  constexpr float Margin = Layout::Margin, Gap = Layout::Gap, Back = 200;
  const float besideBack = Margin + Back + Gap, broad = layout.Size.x - besideBack - Margin;
  text({besideBack, Margin, broad, 38}, 30, title_);
  text({besideBack, Margin + 36, broad, 26}, 19, report_);
  // Leaves at once, as the body used below is gone after the release.
  if (gui.Button("back", {Margin, Margin, Back, 60}, "Back", &buttons)) return ReleaseViewerModel();
  if (!body_ || !body_->Shape() || body_->Shape()->Clips().empty()) return;

  engine::Rect row = layout.Buttons;
  const auto& clips = body_->Shape()->ClipRows();
  // Below 0 when no clip is selected; the label then shows 0 and no name.
  const int current = body_->SelectedClip();
  text({row.x, row.y, row.width, Layout::Label}, 20,
       fmt::format("Animation {}/{}:  {}", current + 1, clips.size(),
                   current < 0 ? "" : clips[static_cast<std::size_t>(current)].Name));
  row.y += Layout::Label;
  const auto button = [&](std::string_view id, int place, int of, std::string_view label) {
    // Three buttons in a row 380 wide are 120 each, with a gap of 10 between.
    const float width = (row.width - static_cast<float>(of - 1) * Gap) / static_cast<float>(of);
    return gui.Button(
        id, {row.x + static_cast<float>(place) * (width + Gap), row.y, width, Layout::High}, label,
        &buttons);
  };
  if (button("stand", 0, 3, "Stand")) body_->PlayClip(ClipId::ViewerStand);
  if (button("run", 1, 3, "Run")) body_->PlayClip(ClipId::Walk);
  // Pressed again and again, it alternates between the two attacks.
  if (button("attack", 2, 3, "Attack"))
    body_->PlayClip(body_->LastPlayed() == ClipId::Attack ? ClipId::SecondAttack : ClipId::Attack);
  row.y += Layout::High + Gap;
  if (button("previous", 0, 2, "◀")) body_->SelectClip(current - 1);
  if (button("next", 1, 2, "▶")) body_->SelectClip(current + 1);
  row.y += Layout::High + Gap;
  // The exchange flips the flag and returns the old one, so a tinted body gets the plain colour
  // back. Fade and gear work alike.
  if (button("tint", 0, 3, "Tint"))
    body_->SetTint(std::exchange(tinted_, !tinted_) ? engine::Color() : Tint);
  if (button("fade", 1, 3, "Fade"))
    body_->FadeSight(world::BodyModel::Sight::Scene, std::exchange(faded_, !faded_) ? 1 : Faded);
  if (!gear_.empty() && button("gear", 2, 3, "Gear")) {
    world::LookChange change;
    if (std::exchange(bare_, !bare_))
      Wear(gear_);
    else
      body_->ApplyLookInPlace({}, change);
  }
}

}  // namespace devtools
