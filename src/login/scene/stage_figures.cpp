/*
 * Puts the account's characters on their slots, keeps their poses in step with the list, and finds
 * the one under a point of the screen. Show builds all_ in the order of the entries, and an index
 * into it is the character's number everywhere else. Same takes over changed entries and starts a
 * passing pose, which Step later ends.
 */
#include "login/scene/stage_figures.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/platform/texts.h"
#include "world/terrain/world_terrain.h"

namespace login {
namespace {

using engine::Vec3;
using world::ClipId;

constexpr float OutOfSight = 1000;
constexpr float AboveSlot = 10, BelowIt = 20;  // where the ground is looked for
constexpr float LeastHeight = 10, GreatestHeight = 40;
constexpr double PoseChange = 1;  // seconds
constexpr float Breadth = 0.3f;   // of a figure's height on the screen, to each side

ClipId RestingPose(const net::CharacterEntry& entry) {
  return entry.Deleting ? ClipId::Seated : ClipId::Stand;
}

// The first clip whose name contains the given text wins, in any case of letters; with no match
// the other pose is played.
void Animate(world::BodyModel& body, const std::string& name, ClipId otherwise) {
  if (!name.empty() && body.Shape()) {
    const auto& clips = body.Shape()->ClipRows();
    for (std::size_t i = 0; i < clips.size(); ++i)
      if (engine::ContainsIgnoringCase(clips[i].Name, name))
        return void(body.SelectClip(static_cast<int>(i)));
  }
  body.PlayClipWithFade(otherwise, 0);
}

}  // namespace

void StageFigures::Show(std::span<const net::CharacterEntry> entries,
                        const world::WorldTerrain& world, const Look& look) {
  Clear();
  const Vec3 origin = world.RegionOrigin(StageRegion.Column, StageRegion.Row);
  std::vector<StageSlot> slots;
  ComputeSelectSlots(entries.size(), look.Wide, slots);
  for (std::size_t i = 0; i < entries.size(); ++i) {
    StageCharacter& one = all_.emplace_back();
    one.Entry = entries[i];
    one.SlotYaw = slots[i].Yaw;
    one.Position = origin + slots[i].Position;
    // Without ground in reach the slot's own height stays.
    if (const auto ground = world.GroundHeightBelow(one.Position + Vec3(0, AboveSlot, 0), BelowIt))
      one.Position.y = *ground;
    // Lowered instead of left out, so the numbers still match the entries. It has to follow the
    // ground's height, which would undo it.
    if (!look.Wide && i >= SlotsInSight) one.Position.y -= OutOfSight;
    one.Woman = IsWoman(models_, one.Entry.ModelId);
    FigureLook figure = FigureLook::Of(one.Entry);
    // Only items without a plus of their own get the stage's.
    for (net::WornItem& item : figure.Worn)
      if (item.Plus == 0) item.Plus = static_cast<std::uint8_t>(look.Plus);
    one.Model = MakeFigure(models_, figure);
    if (!one.Model) continue;
    Animate(*one.Model, look.Animation, RestingPose(one.Entry));
    engine::Object& root = one.Model->Root();
    root.SetPosition(one.Position);
    root.SetRotation(glm::angleAxis(look.YawSign * one.SlotYaw, Vec3(0, 1, 0)));
    const engine::Bounds box = engine::ShownBounds(root);
    // Extent is half the box, hence the doubling. At uses the height for picking, so a figure of 8
    // counts as 10 and one of 50 as 40.
    one.Height = std::clamp(2 * box.Extent().y, LeastHeight, GreatestHeight);
  }
}

bool StageFigures::Same(std::span<const net::CharacterEntry> entries, double now) {
  if (!std::ranges::equal(
          all_, entries, {}, [](const auto& one) { return one.Entry.Name; },
          &net::CharacterEntry::Name))
    return false;
  for (std::size_t i = 0; i < entries.size(); ++i) {
    StageCharacter& one = all_[i];
    // Compared before the entry is overwritten, or no change would ever be seen.
    const bool changed = one.Entry.Deleting != entries[i].Deleting;
    one.Entry = entries[i];
    if (!changed || !one.Model) continue;
    one.Model->PlayClip(one.Entry.Deleting ? ClipId::SitDown : ClipId::StandUp);
    one.PoseEndsAt = now + PoseChange;
  }
  return true;
}

void StageFigures::Step(double now) {
  for (StageCharacter& one : all_) {
    // Same sets an end only for a character with a model, so the model needs no check below.
    if (one.PoseEndsAt <= 0 || now < one.PoseEndsAt) continue;
    one.PoseEndsAt = 0;
    one.Model->PlayClip(RestingPose(one.Entry));
  }
}

int StageFigures::At(const engine::Camera& camera, engine::Vec2 point) const {
  const float row = camera.TargetSize().y - point.y;
  int found = -1;
  float nearest = INFINITY;
  for (std::size_t i = 0; i < all_.size(); ++i) {
    const Vec3 feet = camera.WorldToScreen(all_[i].Position);
    const Vec3 head = camera.WorldToScreen(all_[i].Position + Vec3(0, all_[i].Height, 0));
    if (feet.z <= 0 || row < feet.y || row > head.y) continue;
    const float away = std::fabs(point.x - feet.x);
    // Feet at 100 and head at 300 give 60 to each side. Where figures overlap, the one whose
    // middle is nearest wins, and the earlier one on a tie.
    if (away > Breadth * (head.y - feet.y) || away >= nearest) continue;
    nearest = away;
    found = static_cast<int>(i);
  }
  return found;
}

}  // namespace login
