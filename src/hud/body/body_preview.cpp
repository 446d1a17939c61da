/*
 * Keeps one dressed body far below the world and draws it into a picture of its own, at most 15
 * times a second. Both forms of Show reduce the wanted look to one sum; only when that sum is new
 * does Begin load a body, which is then dressed and put in its place. Render makes the camera and
 * the picture when they are first needed. Body and picture live apart: a new look keeps the
 * camera, and a lost picture keeps the body.
 */
#include "hud/body/body_preview.h"

#include <algorithm>

#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/log/app_log.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "render/scene/portrait_light.h"
#include "world/entities/worn_look.h"

namespace hud {

using engine::Vec3;

namespace {

constexpr int AvatarSlots = 100;  // costumes lie over what protects

// Body and camera both reckon from this point. The camera looks along z and no farther than 400
// units, so bodies 1000 apart in x stay out of each other's pictures.
Vec3 PlaceOf(const BodyPreview::Frame& frame) {
  return {frame.Aside, -20'000, 0};  // far below any world
}

// Start of each sum. Mixing is an xor and then a multiplication that wraps at 64 bits, so the
// order of the values counts too: the same rings on swapped fingers give another sum.
constexpr std::uint64_t NoSum = 14695981039346656037u;
std::uint64_t Mixed(std::uint64_t sum, std::uint64_t value) {
  return (sum ^ value) * 1099511628211u;
}

}  // namespace

BodyPreview::BodyPreview(world::ModelStore& models, std::string name, const Frame& frame)
    : models_(models), name_(std::move(name)), frame_(frame) {}
BodyPreview::BodyPreview(world::ModelStore& models, std::string name)
    : BodyPreview(models, std::move(name), Frame()) {}

BodyPreview::~BodyPreview() {
  Release();
}

// With the sum back at 0, the next Show builds the body again even for the look it had before.
void BodyPreview::Release() {
  ReleasePicture();
  body_.reset();
  shown_ = 0;
  drawnAt_ = -1;
}

// The camera goes first: it never outlives what it draws into.
void BodyPreview::ReleasePicture() {
  if (camera_) camera_->Owner().Destroy();
  camera_ = nullptr;
  picture_.reset();
}

void BodyPreview::Show(std::uint32_t body, std::span<const net::InventoryItem> worn,
                       std::span<const net::InventoryItem> avatar) {
  std::uint64_t sum = Mixed(NoSum, body);
  // Slot, kind and plus all count, so a sword that goes from +4 to +5 brings a new body, while
  // something moved within the bag changes nothing.
  for (const net::InventoryItem& item : worn)
    if (item.Slot < net::FirstBagSlot)
      sum = Mixed(Mixed(Mixed(sum, item.Slot), item.RefId), item.PlusLevel);
  for (const net::InventoryItem& item : avatar) sum = Mixed(sum, item.RefId);
  if (!Begin(body, sum)) return;
  Dress(worn, false);
  Dress(avatar, true);
  Stand();
}

void BodyPreview::Show(const net::SpawnRecord& player) {
  std::uint64_t sum = Mixed(NoSum, player.RefId);
  for (const net::WornItem& item : player.WornItems) sum = Mixed(Mixed(sum, item.RefId), item.Plus);
  if (!Begin(player.RefId, sum)) return;
  // A spawn record is dressed by the world's own function, not by the Dress of this class, which
  // reads inventory items.
  world::Dress(*body_, player);
  Stand();
}

// The sum is kept before anything is loaded. A body that can't be loaded is therefore reported
// once and not tried again until the look changes or Release is called; meanwhile body_ is null
// and Render does nothing.
bool BodyPreview::Begin(std::uint32_t body, std::uint64_t sum) {
  if (sum == shown_) return false;
  shown_ = sum;
  drawnAt_ = -1;
  body_.reset();
  const gamedata::GameSnapshot* data = models_.Data();
  const gamedata::ObjectRow* row = data ? data->Reference->ObjectById(body) : nullptr;
  std::string error = "unknown body";
  if (row) body_ = world::BodyModel::LoadBody(models_, world::ModelPathOf(*row), error);
  if (!body_) engine::LogGameWarning(name_ + ": " + error);
  return body_ != nullptr;
}

// Needs a body, so it is called only after Begin has returned true.
void BodyPreview::Stand() {
  const world::Model* shape = body_->Shape();
  if (frame_.Fills > 0 && shape && !shape->RestBounds().Empty()) {
    const Vec3 size = shape->RestBounds().Greatest - shape->RestBounds().Least;
    // Scales by the longest edge: with Fills 18, a creature of 4 by 9 by 6 units grows by 18 / 9 =
    // 2. The 1.0 keeps the divisor from nearing zero for very small or flat shapes.
    body_->Root().SetLocalScale(Vec3(frame_.Fills / std::max({size.x, size.y, size.z, 1.0f})));
  }
  body_->PlayClip(world::ClipId::Stand);
  body_->Root().SetPosition(PlaceOf(frame_));
  body_->Root().SetLayer(Layer, true);
}

void BodyPreview::Dress(std::span<const net::InventoryItem> items, bool avatar) {
  for (const net::InventoryItem& item : items) {
    // Data() needs no check here, since Begin returns true only when it has found the body's row
    // in that data.
    const gamedata::ObjectRow* row = models_.Data()->Reference->ObjectById(item.RefId);
    if (!row || !row->AsItem() || (!avatar && item.Slot >= net::FirstBagSlot)) continue;
    // Avatar slot 2 becomes 102, so a costume doesn't take the place of the armour in slot 2.
    body_->WearItem(*row, avatar ? AvatarSlots + item.Slot : item.Slot, item.PlusLevel);
  }
}

void BodyPreview::MakeCamera() {
  picture_ = engine::RenderTarget::Make(Width, Height, {.Samples = 4, .Name = name_});
  camera_ = models_.Objects().Create(name_).Add<engine::Camera>();
  camera_->Owner().Add<render::PortraitLight>();
  camera_->SetEnabled(false);  // drawn when it is time
  camera_->Layers = 1u << Layer;
  camera_->Background = {0, 0, 0, 0};
  camera_->Target = picture_.get();
  camera_->FieldOfView = 20;
  camera_->Near = 1;
  camera_->Far = 400;
  const Vec3 place = PlaceOf(frame_);
  // Half the height over the tangent of half the angle: for Tall 22 that is 11 / tan 10°, about 62
  // units, well between Near and Far. The camera stands 2 units above the middle and so looks
  // slightly down.
  const float distance = frame_.Tall / 2 / std::tan(glm::radians(camera_->FieldOfView / 2));
  camera_->Owner().SetPosition(place + Vec3(0, frame_.Middle + 2, -distance));
  camera_->Owner().LookAt(place + Vec3(0, frame_.Middle, 0));
}

void BodyPreview::Render(double now) {
  // A negative drawnAt_ means that this body has no picture yet, so the first one doesn't wait.
  if (!body_ || (drawnAt_ >= 0 && now - drawnAt_ < Every)) return;
  drawnAt_ = now;
  if (picture_ && !picture_->StillValid()) ReleasePicture();  // the graphics device was lost
  if (!camera_) MakeCamera();
  // Done for each picture, because another camera may have become the main one since the last.
  if (engine::Camera* main = engine::MainCamera()) main->Layers &= ~(1u << Layer);
  // Yaw is read only here, so a turn shows with the next picture, not at once.
  body_->Root().SetRotation(glm::angleAxis(glm::radians(Yaw), Vec3(0, 1, 0)));
  camera_->Render();
}

}  // namespace hud
