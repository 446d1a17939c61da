/*
 * Advances the pieces of one effect by whole ticks. A tick first ages and moves what lives, then
 * lets the root and living emitters bear new pieces, then counts the run on and at last drops the
 * dead. Plans point to what each element says, and the lists beside them to pieces kept in a deque
 * and reused through a free list. Since a dead piece is dropped only at the end of the tick, those
 * it emitted can still read its last place.
 */
#include "render/effects/effect_simulation.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace render {

using engine::Vec3;
using gamedata::EffectCommand;
using gamedata::EffectProgram;
using Run = EffectProgram::Kind;

namespace {

constexpr std::size_t Ahead = 3, MovedLines = 5;

// Every piece has one in each tick, so two of its four parts are mixed at a time.
std::uint32_t Between(std::uint32_t a, std::uint32_t b, float share) {
  constexpr std::uint64_t Whole = 1 << 16, Halves = Whole / 2 << 32 | Whole / 2;
  // Two channels lie 32 bits apart, so each product of at most 255 * 65536 stays in its own half.
  // The added halves round: from 0 to 255 at share 0.5 gives 128. The share must lie from 0 to 1.
  const std::uint64_t weight = static_cast<std::uint32_t>(static_cast<int>(share * Whole));
  const auto mix = [&](std::uint32_t from, std::uint32_t to) {
    const auto apart = [](std::uint64_t color) {
      return (color & 0xFF) | (color & 0xFF0000) << 16;
    };
    const std::uint64_t mixed = apart(from) * (Whole - weight) + apart(to) * weight + Halves;
    return static_cast<std::uint32_t>((mixed >> 16 & 0xFF) | (mixed >> 32 & 0xFF0000));
  };
  return mix(a, b) | mix(a >> 8, b >> 8) << 8;
}
Vec3 Between(Vec3 a, Vec3 b, float share) {
  return a + (b - a) * share;
}

template <class Key, class Value>
Value ValueAt(const std::vector<Key>& keys, Value Key::*value, float time) {
  // Before the first key its value holds, after the last one the last. Between keys at 0.2 and
  // 0.6, a time of 0.3 gives a share of 0.25. The list must not be empty.
  const auto after = std::ranges::find_if(keys, [&](const Key& key) { return key.Time > time; });
  if (after == keys.begin()) return (*after).*value;
  const Key& before = *std::prev(after);
  if (after == keys.end()) return before.*value;
  return Between(before.*value, (*after).*value,
                 (time - before.Time) / (after->Time - before.Time));
}

// How far its graphs are, from 0 to 1.
float GraphTime(const EffectProgram& rule, const EffectInstance& piece) {
  switch (rule.Is) {
    case Run::NormalTimeLoop:
      return static_cast<float>(piece.Age % piece.Life) * piece.LifeShare;
    case Run::NormalTimeLoopLife: {
      const int period = std::max(rule.Numbers[EffectProgram::Period], 1);
      return static_cast<float>(piece.Age % period) / static_cast<float>(period);
    }
    default:
      return std::min(static_cast<float>(piece.Age) * piece.LifeShare, 1.0f);
  }
}

}  // namespace

EffectSimulation::Plan::Plan(const gamedata::EffectElement& element)
    : Element(&element),
      Emits(&element.Emission()),
      Lives(&element.LifeRule()),
      Birth(element.Find(Run::Program)),
      Update(element.Find(Run::ProgramUpdate)),
      Endless(element.IsEndless()),
      BlendsColors(element.Find(Run::BlendDiffuseGraph)),
      BlendsSizes(element.Find(Run::BlendScaleGraph)) {
  if (!Update || Update->Commands.size() != 1) return;
  const EffectCommand& only = Update->Commands.front();
  const auto& by = only.Numbers;
  if (only.Does == EffectCommand::Kind::Force &&
      std::ranges::all_of(by, [](const auto& number) { return number.Spread == 0; }))
    Pull = {by[0].Base, by[1].Base, by[2].Base};
}

// The plans are built from the member, as the argument has been moved from by then, and point into
// the file, which the shared pointer keeps alive.
EffectSimulation::EffectSimulation(std::shared_ptr<const gamedata::EffectFile> file,
                                   EffectRandomTable& chance)
    : file_(std::move(file)),
      chance_(chance),
      plans_(file_->Elements.begin(), file_->Elements.end()),
      live_(plans_.size()) {}

bool EffectSimulation::Tick() {
  if (over_) return false;
  FollowReleased();
  // Moving comes before emitting, so a new piece is seen at age 0 for a tick.
  for (std::size_t i = 0; i < plans_.size(); ++i)
    for (std::size_t at = 0; at < live_[i].size(); ++at) {
      if (at + Ahead < live_[i].size()) live_[i][at + Ahead]->Fetch(MovedLines);
      Advance(plans_[i], *live_[i][at]);
    }

  if (!Released) {
    for (std::size_t i = 0; i < plans_.size(); ++i) {
      const int parent = plans_[i].Element->Parent;
      if (parent >= 0) {
        const Instances& emitters = live_[static_cast<std::size_t>(parent)];
        for (std::size_t at = 0; at < emitters.size(); ++at)
          if (emitters[at]->Alive) Emit(i, emitters[at], emitters[at]->Age);
      } else if (!runPast_ && (firstRun_ || !plans_[i].Endless)) {
        // Endless pieces of the root come in the first run only, else each turn of the loop would
        // add another set.
        Emit(i, nullptr, run_);
      }
    }
  }
  if (!runPast_ && ++run_ >= file_->RootLife) EndRun();
  DropDead();
  over_ = runPast_ && count_ == 0;
  return !over_;
}

// Pieces go back to the free list, so their memory serves the next run. Loop stays as set, and the
// cursor in the table of chance is not put back here.
void EffectSimulation::BeginAgain() {
  for (Instances& pieces : live_) {
    free_.insert(free_.end(), pieces.begin(), pieces.end());
    pieces.clear();
  }
  count_ = 0;
  root_ = {};
  nextOrder_ = run_ = 0;
  firstRun_ = true;
  runPast_ = over_ = Released = wasReleased_ = false;
  Alpha = 255;
}

void EffectSimulation::FollowReleased() {
  if (Released) {
    // Endless pieces have no age to die of, so they are ended here; the others live out their
    // time.
    for (std::size_t i = 0; i < plans_.size(); ++i)
      if (plans_[i].Endless)
        for (EffectInstance* piece : live_[i]) piece->Alive = false;
  } else if (wasReleased_) {
    run_ = 0;
    firstRun_ = true;
    runPast_ = !Loop;
  }
  wasReleased_ = Released;
}

void EffectSimulation::EndRun() {
  run_ = 0;
  firstRun_ = false;
  if (Loop) return;
  runPast_ = true;
  for (std::size_t i = 0; i < plans_.size(); ++i)
    if (plans_[i].Endless && plans_[i].Element->Parent < 0)
      for (EffectInstance* piece : live_[i]) piece->Alive = false;
}

void EffectSimulation::Advance(const Plan& plan, EffectInstance& piece) {
  if (piece.EmitterGone()) LeaveEmitter(plan, piece);
  ++piece.Age;
  // A piece of life 3 lives at ages 0, 1 and 2 and dies on reaching 3.
  if (!plan.Endless && piece.Age >= piece.Life) piece.Alive = false;
  if (!piece.Alive) return;
  if (plan.Pull)
    piece.Velocity += *plan.Pull;
  else if (plan.Update)
    for (const EffectCommand& command : plan.Update->Commands) piece.Do(command, chance_);
  piece.Move();
  Show(plan, piece);
}

void EffectSimulation::Emit(std::size_t element, const EffectInstance* emitter, int age) {
  const auto& numbers = plans_[element].Emits->Numbers;
  // With a start of 4, every 5 and 2 bursts, it emits at ages 4 and 9; at 14, 10 / 5 is no longer
  // below 2. Zero bursts mean no limit.
  const int since = age - numbers[EffectProgram::Start];
  const int every = std::max(numbers[EffectProgram::Every], 1);
  if (since < 0 || since % every != 0) return;
  if (numbers[EffectProgram::Bursts] > 0 && since / every >= numbers[EffectProgram::Bursts]) return;
  const int most = numbers[EffectProgram::Most];
  for (int i = 0; i < numbers[EffectProgram::Count]; ++i) {
    if (count_ >= MostLive) return;
    // Counts the pieces of all emitters together, and those that died in this tick, which are
    // dropped only afterwards.
    if (most > 0 && live_[element].size() >= static_cast<std::size_t>(most)) return;
    Bear(element, emitter);
  }
}

void EffectSimulation::Bear(std::size_t element, const EffectInstance* emitter) {
  const Plan& plan = plans_[element];
  // A deque doesn't move its elements when it grows at the end, so pointers to pieces in the
  // lists, links and emitters stay good.
  if (free_.empty()) free_.push_back(&memory_.emplace_back());
  EffectInstance& piece = *free_.back();
  free_.pop_back();
  piece = {};
  piece.Order = nextOrder_++;
  piece.Emitter = emitter;
  piece.EmitterOrder = emitter ? emitter->Order : 0;
  piece.Follows = true;  // until it has been put where it begins
  piece.UvOffset = plan.Element->UvOffset;
  piece.UvScale = plan.Element->UvScale;
  piece.NoDepthWrite = plan.Element->NoDepthWrite;
  const auto& life = plan.Lives->Numbers;
  const bool varies = !plan.Endless;
  const gamedata::VaryingNumber ticks{
      static_cast<float>(life[EffectProgram::Life]),
      varies ? static_cast<float>(life[EffectProgram::Spread]) : 0.0f};
  // At least one tick, so neither the share below nor the remainder in GraphTime divides by zero.
  piece.Life = std::max(static_cast<int>(std::lround(Vary(ticks, chance_))), 1);
  piece.LifeShare = 1 / static_cast<float>(piece.Life);
  if (plan.Birth)
    for (const EffectCommand& command : plan.Birth->Commands) piece.Do(command, chance_);
  if (!plan.Element->Follow) piece.StayBehind(FrameOf(emitter));
  Show(plan, piece);

  Instances& others = live_[element];
  if (plan.Element->IsLinked()) {
    // Searched from the newest, so the strip goes on from its latest living piece. The order is
    // compared too, as a reused piece can have the address of an earlier emitter.
    const auto last = std::find_if(others.rbegin(), others.rend(), [&](const EffectInstance* one) {
      return one->Alive && one->Emitter == emitter && one->EmitterOrder == piece.EmitterOrder;
    });
    if (last != others.rend()) {
      piece.Previous = *last;
      (*last)->Next = &piece;
    }
  }
  others.push_back(&piece);
  ++count_;
}

EffectFrame EffectSimulation::FrameOf(const EffectInstance* emitter) const {
  return emitter ? EffectFrame{emitter->Position, emitter->Orientation} : root_;
}

void EffectSimulation::Show(const Plan& plan, EffectInstance& piece) const {
  if (piece.Follows)
    piece.Follow(FrameOf(piece.Emitter));
  else
    piece.Stay();
  const float time = GraphTime(*plan.Lives, piece);
  piece.Color = !piece.Colors ? 0xFFFFFFFF
                : plan.BlendsColors
                    ? ValueAt(piece.Colors->Colors, &gamedata::EffectColorKey::Color, time)
                    : piece.Colors->Colors.front().Color;
  if (Alpha < 255) {
    // Adding 127 rounds to the nearest: an alpha of 200 under 128 gives 25727 / 255, so 100.
    const std::uint32_t alpha = ((piece.Color >> 24) * Alpha + 127) / 255;
    piece.Color = (piece.Color & 0xFFFFFF) | alpha << 24;
  }
  if (piece.Sizes)
    piece.Size =
        piece.SizeFactor * (plan.BlendsSizes
                                ? ValueAt(piece.Sizes->Sizes, &gamedata::EffectSizeKey::Size, time)
                                : piece.Sizes->Sizes.front().Size);
}

// Its emitter ends in this tick, and still says where it was.
void EffectSimulation::LeaveEmitter(const Plan& plan, EffectInstance& piece) const {
  if (plan.Endless) piece.Alive = false;
  if (piece.Follows) piece.StayBehind(FrameOf(piece.Emitter));
  piece.Emitter = nullptr;
  piece.EmitterOrder = -1;  // it belongs to nothing that emits
}

void EffectSimulation::DropDead() {
  // A pass of its own before any piece is freed: afterwards an emitter may be reused, and its last
  // place would be lost.
  for (std::size_t i = 0; i < plans_.size(); ++i)
    for (EffectInstance* piece : live_[i])
      if (piece->EmitterGone()) LeaveEmitter(plans_[i], *piece);
  for (Instances& pieces : live_) {
    // Keeps the order of birth, which ListLive relies on. A strip that loses a piece in the middle
    // becomes two, as its neighbours aren't joined.
    std::erase_if(pieces, [&](EffectInstance* piece) {
      if (piece->Alive) return false;
      if (piece->Previous) piece->Previous->Next = nullptr;
      if (piece->Next) piece->Next->Previous = nullptr;
      free_.push_back(piece);
      --count_;
      return true;
    });
  }
}

void EffectSimulation::RefreshPose() {
  for (const Instances& pieces : live_)
    for (EffectInstance* piece : pieces)
      if (piece->Follows) piece->Follow(FrameOf(piece->Emitter));
}

void EffectSimulation::Carry(Vec3 way) {
  for (const Instances& pieces : live_)
    for (EffectInstance* piece : pieces) {
      // Those that follow get their place from their frame, so the way would count twice.
      if (piece->Follows) continue;
      piece->Place += way;
      piece->TrackPlace += way;
    }
}

void EffectSimulation::ListLive(int element, std::vector<const EffectParticle*>& list) const {
  if (element < 0 || static_cast<std::size_t>(element) >= live_.size()) return;
  const Instances& pieces = live_[static_cast<std::size_t>(element)];
  list.insert(list.end(), pieces.begin(), pieces.end());
}

}  // namespace render
