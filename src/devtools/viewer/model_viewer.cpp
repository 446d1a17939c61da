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

constexpr int ViewerLayer = 31;
constexpr float LeastPitch = -30, MostPitch = 60;
constexpr float TurnSpeed = 25;  // degrees a second, while nobody drags

struct Shape {
  int Parts = 0;
  std::size_t Triangles = 0;
};

void CountShown(const engine::Object& object, Shape& shape) {
  if (const auto* renderer = object.Find<engine::Renderer>();
      renderer && !renderer->Hidden && renderer->ShownMesh()) {
    ++shape.Parts;
    for (int part = 0; part < renderer->ShownMesh()->PartCount(); ++part)
      shape.Triangles += renderer->ShownMesh()->Indices(part).size() / 3;
  }
  for (const engine::Object* child : object.Children()) CountShown(*child, shape);
}

}  // namespace

void ModelViewer::ReleaseViewerModel() {
  body_.reset();
  if (camera_) camera_->Owner().Destroy();
  if (std::exchange(active_, false) && OnChange) OnChange(false);
}

void ModelViewer::DescribeModel(std::uint32_t refId, const std::vector<net::WornItem>& worn) {
  ReleaseViewerModel();
  active_ = true;
  const gamedata::ReferenceData* data = data_.Data();
  const gamedata::ObjectRow* row = data ? data->ObjectById(refId) : nullptr;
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
    const int taken = Wear(worn);
    ChooseAnimation();
    report_ = Describe(taken, time.Seconds());
    engine::Bounds bounds = body_->Shape() ? body_->Shape()->RestBounds() : engine::Bounds();
    if (bounds.Empty()) bounds.Add(Vec3(0));
    centre_ = bounds.Center();
    radius_ = std::max(0.1f, glm::length(bounds.Extent()));
    body_->Root().SetLayer(ViewerLayer, true);
    engine::Log(fmt::format("Model {}: {}", row->CodeName, report_));
  }
  camera_ = OwnScene().Create("Model viewer").Add<engine::Camera>();
  camera_->Layers = 1u << ViewerLayer;
  camera_->Depth = 100;  // over whatever the start screens show
  camera_->Background = engine::Color::Rgb(0x2E2A26);
  PlaceCamera();
  if (OnChange) OnChange(true);
}

int ModelViewer::Wear(const std::vector<net::WornItem>& worn) {
  int taken = 0;
  for (const net::WornItem& item : worn) {
    const gamedata::ObjectRow* row = data_.Data()->ObjectById(item.RefId);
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
  if (animation_.empty()) return;
  if (animation_ == "stand") return void(body_->PlayClip(ClipId::ViewerStand));
  if (animation_ == "run") return void(body_->PlayClip(ClipId::Walk));
  if (animation_ == "attack") return void(body_->PlayClip(ClipId::Attack));
  if (!body_->Shape()) return;
  const auto& clips = body_->Shape()->File().Clips;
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
  if (touches.size() == 1 && touches[0].movement != engine::Vec2(0)) {
    yaw_ += touches[0].movement.x * 0.3f;
    pitch_ -= touches[0].movement.y * 0.2f;
  } else if (mouse.held[0] && mouse.point.y < camera_->TargetSize().y * 0.8f) {
    yaw_ += mouse.axes.x * 6;
    pitch_ -= mouse.axes.y * 4;
  } else {
    yaw_ += TurnSpeed * static_cast<float>(OwnEngine().Time().FrameTime());
  }
  yaw_ = engine::WrapAngle(yaw_);
  pitch_ = std::clamp(pitch_, LeastPitch, MostPitch);
  PlaceCamera();
}

// At yaw 0 it looks the body in the face.
void ModelViewer::PlaceCamera() {
  const float distance = radius_ / std::tan(glm::radians(camera_->FieldOfView) / 2) * 0.9f;
  const engine::Quat turn = glm::angleAxis(glm::radians(yaw_), Vec3(0, 1, 0)) *
                            glm::angleAxis(glm::radians(pitch_), Vec3(1, 0, 0));
  engine::Object& camera = camera_->Owner();
  camera.SetPosition(centre_ + turn * Vec3(0, 0, -distance));
  camera.LookAt(centre_);
  camera_->Near = std::max(0.01f, distance * 0.01f);
  camera_->Far = distance * 10;
}

void ModelViewer::OnGui(engine::Gui& gui) {
  if (active_) DrawAnimationPicker(gui);
}

void ModelViewer::DrawAnimationPicker(engine::Gui& gui) {
  constexpr float Width = 900, Margin = 20, Gap = 10, High = 70;
  const float unit = std::min(gui.ScreenSize().x / Width, gui.ScreenSize().y / 768);
  const auto scaled = gui.Scale(unit);
  const engine::Vec2 size = gui.ScreenSize() / unit;
  engine::GuiStyle words = gui.Skin().label, buttons = gui.Skin().button;
  buttons.text.size = 26;
  const auto text = [&](engine::Rect at, float height, std::string_view what) {
    words.text.size = height;
    gui.Text(at, what, words);
  };
  text({Margin + 210, Margin, size.x - 230 - Margin, 40}, 32, title_);
  text({Margin + 210, Margin + 40, size.x - 230 - Margin, 30}, 19, report_);
  if (gui.Button("back", {Margin, Margin, 200, 60}, "Back", &buttons)) return ReleaseViewerModel();
  if (!body_ || !body_->Shape() || body_->Shape()->Clips().empty()) return;

  // Below the body, so that it stays in sight.
  float y = size.y - Margin - 2 * High - Gap - 34;
  const auto& clips = body_->Shape()->File().Clips;
  const int current = body_->SelectedClip();
  text({Margin, y, size.x - 2 * Margin, 30}, 22,
       fmt::format("Animation {}/{}:  {}", current + 1, clips.size(),
                   current < 0 ? "" : clips[static_cast<std::size_t>(current)].Name));
  y += 34;
  const auto button = [&](std::string_view id, int place, int of, std::string_view label) {
    const float width = (Width - 2 * Margin - static_cast<float>(of - 1) * Gap) / of;
    return gui.Button(id, {Margin + static_cast<float>(place) * (width + Gap), y, width, High},
                      label, &buttons);
  };
  if (button("stand", 0, 3, "Stand")) body_->PlayClip(ClipId::ViewerStand);
  if (button("run", 1, 3, "Run")) body_->PlayClip(ClipId::Walk);
  if (button("attack", 2, 3, "Attack"))
    body_->PlayClip(body_->IsPlaying(ClipId::Attack) ? ClipId::SecondAttack : ClipId::Attack);
  y += High + Gap;
  if (button("previous", 0, 2, "◀")) body_->SelectClip(current - 1);
  if (button("next", 1, 2, "▶")) body_->SelectClip(current + 1);
}

}  // namespace devtools
