/*
 * Draws the head of a second body, kept far below the world, into a small square picture.
 * BuildPortraitScene may be called often: it compares numbers first, then the keys of the look,
 * and loads a body only when both differ. Render draws when the interval is over or the picture is
 * missing, and makes camera and picture as needed. Unlike the body, the camera stays through
 * changes of look and is only aimed anew.
 */
#include "hud/body/portrait.h"

#include <algorithm>

#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/log/app_log.h"
#include "gamedata/tables/object_row.h"
#include "render/scene/portrait_light.h"
#include "world/body/figure_size.h"
#include "world/entities/worn_look.h"

namespace hud {

using engine::Vec3;

namespace {

// Far below any world, and away from the bodies that windows show.
constexpr Vec3 Place{2'000, -20'000, 0};

}  // namespace

Portrait::~Portrait() {
  Release();
}

// The camera goes first: it never outlives what it draws into.
void Portrait::Release() {
  if (camera_) camera_->Owner().Destroy();
  camera_ = nullptr;
  picture_.reset();
  body_.reset();
  shown_.clear();
  known_.clear();
  shownBody_ = 0;
  drawnAt_.reset();
}

// Two sieves, the cheap one first. A new buff changes asked_, but if it adds no key to the look,
// the second comparison ends the call and the body stays. asked_ is a member so that its memory
// serves again in the next call.
void Portrait::BuildPortraitScene(const net::SpawnRecord& look) {
  asked_.assign(1, look.RefId);
  for (const net::WornItem& item : look.WornItems) asked_.push_back(item.RefId);
  for (const net::SpawnBuff& buff : look.Buffs) asked_.push_back(buff.SkillId);
  if (asked_ == known_) return;
  known_ = asked_;
  // What shines on better clothes would give each picture another colour.
  net::SpawnRecord plain = look;
  for (net::WornItem& item : plain.WornItems) item.Plus = 0;
  std::vector<std::string> keys = world::LookKeysOf(plain, models_);
  // Sorted, so that the same parts named in another order don't count as a new look.
  std::ranges::sort(keys);
  if (look.RefId == shownBody_ && keys == shown_) return;
  // Kept before loading, so a body that fails is reported once and not tried again with every
  // call.
  shown_ = std::move(keys);
  shownBody_ = look.RefId;
  drawnAt_.reset();
  body_.reset();
  const gamedata::ObjectRow* row = world::FindObject(models_, look.RefId);
  std::string error = "unknown body";
  if (row) body_ = world::BodyModel::LoadBody(models_, world::ModelPathOf(*row), error);
  if (!body_) return engine::LogGameWarning("No portrait: " + error);
  world::Dress(*body_, plain);
  body_->PlayClip(world::ClipId::Stand);
  body_->Root().SetPosition(Place);
  body_->Root().SetLayer(Layer, true);
  // The new body may be taller or shorter than the last. Without a camera there is nothing to aim
  // yet; MakeCamera does it later.
  if (camera_) Aim();
}

// Needs a body, because Aim measures it; Render has made sure of that.
void Portrait::MakeCamera() {
  camera_ = models_.Objects().Create("PortraitCamera").Add<engine::Camera>();
  camera_->Owner().Add<render::PortraitLight>();
  camera_->SetEnabled(false);  // draws when it is told to
  camera_->Layers = 1u << Layer;
  camera_->Background = {0.05f, 0.05f, 0.06f, 1};
  camera_->FieldOfView = 25;
  camera_->Near = 0.5f;
  camera_->Far = 100;
  Aim();
}

void Portrait::Aim() const {
  // A body 20 units high has its head taken at 18; the camera stands 10 units before it and 0.4
  // above. The limits keep the distance between 2.5 and 20 units, inside Near and Far, even for
  // odd shapes.
  const float height = std::clamp(body_->Shape()->RestBounds().Greatest.y, 5.0f, 40.0f);
  const Vec3 head = Place + Vec3(0, 0.9f * height, 0);
  camera_->Owner().SetPosition(head + Vec3(0, 0.02f * height, -0.5f * height));
  camera_->Owner().LookAt(head);
}

void Portrait::Render(double now) {
  if (!body_) return;
  // True before the first picture and after the graphics device was lost; both cases skip the
  // wait.
  const bool lost = !picture_ || !picture_->StillValid();
  if (drawnAt_ && now - *drawnAt_ < Every && !lost) return;
  drawnAt_ = now;
  if (!camera_) MakeCamera();
  if (lost) {
    picture_ = engine::RenderTarget::Make(Side, Side, {.Samples = 4, .Name = "portrait"});
    // The old picture went with the assignment above, so the camera must get the new one before it
    // draws.
    camera_->Target = picture_.get();
  }
  // Keeps the body's layer out of the main camera, whichever that is by now.
  if (engine::Camera* main = engine::MainCamera()) main->Layers &= ~(1u << Layer);
  camera_->Render();
  ++renders_;
}

// Also null from the loss of the picture until the next Render, so nobody is handed a dead
// texture.
engine::Handle<engine::Texture> Portrait::PortraitTexture() const {
  return picture_ && picture_->StillValid() ? picture_.get() : nullptr;
}

}  // namespace hud
