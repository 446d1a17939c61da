// What a `BodyModel` does: the choice of clips by their number and the weapon in hand.

#include <algorithm>
#include <fmt/format.h>

#include "world/body/body_model.h"

namespace world {
namespace {

// Parts of a clip's name, the best first, for bodies whose clips have no known numbers.
constexpr std::string_view IdleNames[] = {"_stand.ban", "_stand", "standcity", "stand",
                                          "_wait",      "idle",   "skill"};

}  // namespace

// Goes through the rows once: a row made for the weapon in hand wins at once, and the first row of
// kind 0 is kept for when there is none. With stance 4 and rows of kinds 0, 2 and 4 the last is
// taken; with kinds 0 and 2 only, the first. `ClipRows()` and `Clips()` go by the same place, and
// a row whose clip is null counts as missing.
int BodyModel::FindClip(ClipId id) const {
  if (!model_) return -1;
  constexpr int InSaddle = 255;  // in place of a weapon's kind
  const int held = rides_ ? InSaddle : stance_;
  int any = -1;
  const auto& clips = model_->ClipRows();
  for (std::size_t i = 0; i < clips.size(); ++i) {
    if (clips[i].Id != static_cast<std::int32_t>(id) || !model_->Clips()[i]) continue;
    if (clips[i].WeaponKind == held) return static_cast<int>(i);
    if (clips[i].WeaponKind == 0 && any < 0) any = static_cast<int>(i);
  }
  // A body without a run walks instead. The second call asks for `Walk`, so it can't call itself
  // again.
  return any >= 0 || id != ClipId::Run ? any : FindClip(ClipId::Walk);
}

// The names are the outer loop, so a better name late in the list beats a poorer one early in it.
// Needs `model_`, which `Build` sets before it asks.
int BodyModel::FindIdleClip() const {
  const auto& clips = model_->ClipRows();
  for (const std::string_view name : IdleNames)
    for (std::size_t i = 0; i < clips.size(); ++i)
      if (model_->Clips()[i] && (clips[i].Name.find(name) != std::string::npos ||
                                 clips[i].Animation.find(name) != std::string::npos))
        return static_cast<int>(i);
  return -1;
}

// A new body that doesn't hear steps yet isn't frozen even at speed 0, so that its first clip
// still gives it a pose.
bool BodyModel::IsFrozen() const {
  return poser_ && poser_->Clips.Speed <= 0 && poser_->HearsSteps();
}

// Needs a poser and a place whose clip isn't null; callers get it from `FindClip` or
// `FindIdleClip`, or test it themselves. While frozen only the last wish is kept, and `SetSpeed`
// plays it on the thaw.
void BodyModel::PlayAt(int clip, float fade) {
  if (IsFrozen()) {
    afterFrost_ = {clip, fade};
    return;
  }
  const auto place = static_cast<std::size_t>(clip);
  const auto& motion = model_->Clips()[place];
  const auto* current = poser_->Clips.Current();
  endless_ = motion->Loops();
  // A loop that already plays goes on where it is; without this, each repeated call would start it
  // anew. A clip that ends is played again.
  if (current && current->Clip == motion && current->Loops) return;
  // Steps begin with the next frame; until then a new body has nothing to fade from.
  const bool isNew = !poser_->HearsSteps();
  poser_->Clips.Play(motion, isNew ? 0 : fade).Speed = model_->ClipRows()[place].Speed;
  if (isNew) poser_->SampleNow();
}

// `playing_` changes even while the body is frozen and the clip itself still waits in
// `afterFrost_`.
bool BodyModel::PlayClipWithFade(ClipId id, float seconds) {
  const int clip = FindClip(id);
  if (clip < 0) return false;
  PlayAt(clip, seconds);
  playing_ = id;
  return true;
}

bool BodyModel::IsPlaying(ClipId id) const {
  // A loop never ends, so the id alone decides; a clip played once must also still be running.
  if (playing_ != id || endless_) return playing_ == id;
  const auto* current = poser_ ? poser_->Clips.Current() : nullptr;
  return current && !current->Ended();
}

// Seconds on the game clock, not in the clip: 2 seconds of motion at a row speed of 1.25 last 1.6.
// The floor of 0.01 keeps a row with speed 0 from dividing by zero.
float BodyModel::ClipLength(ClipId id, ClipId otherwise) const {
  for (const ClipId one : {id, otherwise})
    if (const int clip = FindClip(one); clip >= 0) {
      const auto place = static_cast<std::size_t>(clip);
      return model_->Clips()[place]->Length() / std::max(0.01f, model_->ClipRows()[place].Speed);
    }
  return 0;
}

// Hit times are divided by the row's speed just as the length is, so the two can be compared. Hits
// beyond `MostHits` are left out.
ClipTimes BodyModel::TimesOf(ClipId id) const {
  ClipTimes times;
  const int clip = FindClip(id);
  if (clip < 0) return times;
  const auto& row = model_->ClipRows()[static_cast<std::size_t>(clip)];
  times.Length = ClipLength(id, id);
  for (const auto& event : row.Events)
    if (event.What == gamedata::ModelFile::Event::Kind::Hit && times.HitCount < ClipTimes::MostHits)
      times.Hits[static_cast<std::size_t>(times.HitCount++)] =
          event.Time / std::max(0.01f, row.Speed);
  return times;
}

void BodyModel::SkipTo(float seconds) {
  // Turns game seconds into the clip's own time: 0.5 at speed 2 is 1.0 within the clip. The common
  // `Clips.Speed` is not counted.
  if (auto* playing = poser_ ? poser_->Clips.Current() : nullptr)
    playing->Time = seconds * playing->Speed;
}

void BodyModel::SkipToEnd() {
  if (auto* playing = poser_ ? poser_->Clips.Current() : nullptr)
    playing->Time = playing->Clip->Length();
}

std::string BodyModel::CurrentClipName() const {
  std::string text;
  if (poser_)
    for (const auto& playing : poser_->Clips.All())
      text += fmt::format("{}{} {:.2f} x{:.2f}", text.empty() ? "" : ", ", playing.Clip->Name(),
                          playing.Weight, playing.Speed * poser_->Clips.Speed);
  return text.empty() ? "(none)" : text;
}

bool BodyModel::SelectClip(int place) {
  const int count = model_ && poser_ ? static_cast<int>(model_->Clips().size()) : 0;
  if (count == 0) return false;
  // Brings any number into the list, also a negative one: of 5 clips, -1 gives 4 and 5 gives 0.
  // The test for an empty list above also keeps this from dividing by zero.
  place = (place % count + count) % count;
  if (!model_->Clips()[static_cast<std::size_t>(place)]) return false;
  PlayAt(place, NormalFade);
  playing_ = static_cast<ClipId>(model_->ClipRows()[static_cast<std::size_t>(place)].Id);
  return true;
}

int BodyModel::SelectedClip() const {
  const auto* current = poser_ ? poser_->Clips.Current() : nullptr;
  if (!current) return -1;
  const auto& clips = model_->Clips();
  // Compares the clips themselves, not their names; one that isn't in the model's list, as its own
  // motion may be, gives -1.
  const auto found = std::ranges::find(clips, current->Clip);
  return found == clips.end() ? -1 : static_cast<int>(found - clips.begin());
}

void BodyModel::SetSpeed(float speed) {
  if (!poser_) return;
  // Set before `IsFrozen` is asked, which reads it. The exchange then empties `afterFrost_`, so a
  // clip that waited is played only once.
  poser_->Clips.Speed = speed;
  if (const auto next = IsFrozen() ? std::nullopt : std::exchange(afterFrost_, std::nullopt))
    PlayAt(next->first, next->second);
}

// Changing the stance alone plays nothing; `rebuild` looks the last clip up again, now for the new
// weapon kind.
void BodyModel::SetStance(int weaponKind, bool rebuild) {
  stance_ = weaponKind;
  if (!rebuild || !playing_) return;
  const auto* before = poser_ ? poser_->Clips.Current() : nullptr;
  // Only a clip played once keeps its time; a loop may start from its beginning.
  const double time = before && !before->Loops ? before->Time : 0;
  PlayClip(*playing_);
  if (time > 0) poser_->Clips.Current()->Time = time;  // in the middle of a stroke
}

// At once: between the two he would sink into the ground, or into the horse.
void BodyModel::SetRiding(bool rides) {
  // `exchange` hands back the old value, so a call that changes nothing doesn't start the clip
  // again.
  if (std::exchange(rides_, rides) == rides || !playing_) return;
  PlayClipWithFade(*playing_, 0);
  if (poser_) poser_->SampleNow();
}

void BodyModel::Hear(const engine::AnimationClip& clip, const engine::AnimationClip::Event& event) {
  if (!OnClipEvent) return;
  const auto& clips = model_->Clips();
  // The event carries only its number; the row at the same place as the clip holds what it means.
  // Clips from outside the list are passed over.
  const auto found = std::ranges::find(clips, &clip, [](const auto& one) { return one.get(); });
  if (found != clips.end())
    OnClipEvent(model_->ClipRows()[static_cast<std::size_t>(found - clips.begin())]
                    .Events[static_cast<std::size_t>(event.Number)]);
}

}  // namespace world
