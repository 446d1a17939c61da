#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/renderer.h"
#include "render/effects/effect_geometry.h"
#include "render/effects/effect_simulation.h"
#include "render/effects/effect_store.h"

namespace world {
class BodyModel;
}

namespace render {

// Plays one effect file on an object of its own, below whatever it belongs to. It runs at 20 ticks
// a second, however many frames there are, and goes with that object. Out of view it rests, and is
// seen again as if it had gone on. It ends by itself when it is played once, else with `EndEffect`,
// and at the latest with its parent. Main thread only.
class EffectPlayer final : public engine::Component {
 public:
  static constexpr int LateOrder = 100;  // bodies and the camera stand

  // Again and again, until it is ended. Null when there is nothing to see. Cameras farther away
  // than `viewDistance` don't draw it; 0: all do.
  static EffectPlayer* PlayEffect(EffectStore& store, std::string_view name, engine::Object& parent,
                                  float scale = 1, engine::Vec3 offset = engine::Vec3(0),
                                  float viewDistance = 0);
  // Once, and then it is nobody's: keep no handle to it.
  static EffectPlayer* PlayEffectOneShot(EffectStore& store, std::string_view name,
                                         engine::Object& parent, float scale = 1,
                                         engine::Vec3 offset = engine::Vec3(0),
                                         float viewDistance = 0);
  // Fades out as the effect was told to, else at once. Let go of it then: it is played again
  // somewhere else.
  static void EndEffect(engine::Object* effect);
  void Rest();  // the same, always at once

  EffectPlayer(EffectStore& store, std::shared_ptr<const gamedata::EffectFile> file, float scale,
               float viewDistance);

  void EndEffectAfter(float seconds);  // its fading included
  void SetEffectFades(float fadeIn, float fadeOut);
  void SetEffectGlow(bool on, float alpha);  // over everything, whatever stands before it
  void MakeEffectOneShot();                  // ends after this run, and is nobody's any more
  void ResumeEffectLoop();
  void ReleaseEffectLoop();  // nothing new comes until it is resumed
  void SetEffectSeed(int seed);

  engine::Handle<world::BodyModel> Of;        // hidden and faded with this body
  bool OnlyWithBody = false;                  // so close to it that nobody sees one alone
  bool Coarse = false;                        // one of many: two ticks at a time
  bool Driven = false;                        // its owner calls `StepIfSeen`
  engine::Handle<engine::Object> UnscaledBy;  // whose size it doesn't take on
  void StepEffect();
  void StepIfSeen();
  float EffectScale();
  float Reach() { return extent_.Reach * EffectScale(); }  // of its pieces, in the world
  void FreezeEffectScale();                                // from now on it stays as it is

  double EffectClock() const;
  int TicksDone() const { return ticksDone_; }  // or left out, as nobody saw them
  int TicksWorked() const { return ticksWorked_; }
  bool Finished() const { return finished_; }
  // What there is to be drawn of it now; the alpha as bytes, of all pieces.
  struct Live {
    std::size_t Pieces = 0;
    double Alpha = 0;
  };
  Live CountLive();

  void OnCreated() override;
  void OnLateStep() override;
  void OnBeforeDrawn(engine::Camera& camera) override;

 private:
  struct Element {
    EffectRenderPart Part;
    std::shared_ptr<const EffectMesh> Mesh;
    engine::Handle<engine::Material> Materials[2];  // without and with depth write
    EffectInk Ink = {};
    int InkFrom = -1;  // that edition of the sheet
  };
  void BeginAgain(float scale, float viewDistance);
  double Elapsed() const;
  int TicksDue() const;  // since it began
  void Begin();
  void Wait();
  std::uint8_t EffectFadeAlpha() const;
  void SetPose();
  void RefreshEffectPose();
  void BuildEffectGeometry(const engine::Camera& camera);
  const EffectInk& InkOf(Element& element);
  engine::Handle<engine::Material> GetCachedEffectMaterial(const EffectRenderPart& part,
                                                           bool depthWrite);

  // In a crowd most are asked in each frame only whether they rest, so what that takes stands
  // first.
  engine::Handle<engine::Renderer> renderer_;
  std::optional<double> endsAt_;  // by the game's clock
  double startTime_ = 0;
  std::int64_t startFrame_ = 0;
  int ticksDone_ = 0, ticksWorked_ = 0;
  int endsAfter_ = 0;     // ticks, at the latest, when it plays once
  int leftOut_ = 0;       // ticks of a loop that nobody saw, since the last one worked out
  bool farOff_ = false;   // beyond its view distance, when it was last looked at
  bool tooLate_ = false;  // to be seen in this frame
  bool oneShot_ = false, finished_ = false;
  bool rests_ = true;  // once it has played, to be played again
  bool resting_ = false;
  std::optional<engine::Vec3> origin_;  // where it began

  EffectStore& effects_;
  std::shared_ptr<const gamedata::EffectFile> file_;
  const EffectStore::Extent extent_;
  EffectSimulation simulation_;
  std::vector<Element> elements_;
  EffectGeometry geometry_;
  std::vector<const EffectParticle*> pieces_;

  float scale_, viewDistance_;
  float frozenScale_ = 0, lastUnscale_ = 1;
  engine::Vec3 place_{0};  // as last told the simulation
  engine::Quat turned_{1, 0, 0, 0};
  std::optional<EffectRandomCursor> chance_;

  float fadeIn_ = 0, fadeOut_ = 0;
  double fadeInStart_ = 0;
  std::optional<double> fadeOutStart_;
  bool glow_ = false;
  float glowAlpha_ = 1;
};

}  // namespace render
