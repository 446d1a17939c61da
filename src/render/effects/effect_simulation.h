#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "gamedata/formats/effect_file.h"
#include "render/effects/effect_instance.h"

namespace render {

// Runs one effect file, a tick of 0.05 s at a time: pieces come, move and go. Knows neither clocks
// nor the scene. The same place in the table of chance gives the same pieces. Once as many live as
// ever will, ticks ask for no memory.
class EffectSimulation {
 public:
  static constexpr std::size_t MostLive = 4096;  // further ones aren't emitted

  EffectSimulation(std::shared_ptr<const gamedata::EffectFile> file, EffectRandomTable& chance);
  EffectSimulation(const EffectSimulation&) = delete;
  EffectSimulation& operator=(const EffectSimulation&) = delete;

  bool Loop = true;       // else it ends after this run
  bool Released = false;  // nothing new comes, but what lives may finish; cleared, it begins anew
  std::uint8_t Alpha = 255;  // of everything, from the next tick on

  // The place of the effect from where it began, in its own unit of length.
  void SetEmitterPose(engine::Vec3 place, const Axes& turned) { root_ = {place, turned}; }
  bool Tick();                   // false once it is over
  void BeginAgain();             // as if it were new
  void RefreshPose();            // what follows goes with the new pose, without a tick
  void Carry(engine::Vec3 way);  // what doesn't follow, too
  // Adds those alive, the oldest first. They are valid until the next tick.
  void ListLive(int element, std::vector<const EffectParticle*>& list) const;
  std::size_t LiveCount() const { return count_; }

 private:
  // What is looked up in an element once.
  struct Plan {
    explicit Plan(const gamedata::EffectElement& element);
    const gamedata::EffectElement* Element;
    const gamedata::EffectProgram *Emits, *Lives, *Birth, *Update;  // the last two may be missing
    bool Endless, BlendsColors, BlendsSizes;
    std::optional<engine::Vec3> Pull;  // all that `Update` does, where it is always the same
  };
  using Instances = std::vector<EffectInstance*>;

  void FollowReleased();
  void Advance(const Plan& plan, EffectInstance& piece);
  void Emit(std::size_t element, const EffectInstance* emitter, int age);
  void Bear(std::size_t element, const EffectInstance* emitter);
  void Show(const Plan& plan, EffectInstance& piece) const;  // its place, colour and size now
  void LeaveEmitter(const Plan& plan, EffectInstance& piece) const;
  EffectFrame FrameOf(const EffectInstance* emitter) const;
  void EndRun();
  void DropDead();

  std::shared_ptr<const gamedata::EffectFile> file_;
  EffectRandomTable& chance_;
  std::vector<Plan> plans_;      // one for each element,
  std::vector<Instances> live_;  // and its pieces
  std::deque<EffectInstance> memory_;
  Instances free_;
  std::size_t count_ = 0;
  EffectFrame root_;
  int nextOrder_ = 0;
  int run_ = 0;  // ticks since this run began
  bool firstRun_ = true, runPast_ = false, over_ = false, wasReleased_ = false;
};

}  // namespace render
