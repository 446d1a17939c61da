#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/bodies/body.h"
#include "engine/core/object.h"
#include "engine/graphics/renderer.h"
#include "world/body/body_dress.h"
#include "world/body/clip_id.h"
#include "world/body/joined_skin.h"
#include "world/body/model_store.h"

namespace gamedata {
struct ObjectRow;
struct VisualChangeRow;
}  // namespace gamedata

namespace world {

// The drawn body of one entity, or anything else made from a model file: an object in the scene
// with its nodes, clips, clothes and look. Whoever loads it owns it, and its object ends with it.
// Main thread only.
class BodyModel : public engine::Mortal {
 public:
  // Null with what is wrong. A compound (`.cpd`) becomes one body that wears all its models.
  static std::unique_ptr<BodyModel> LoadBody(ModelStore& store, std::string_view path,
                                             std::string& error, std::uint32_t uniqueId = 0);
  static std::unique_ptr<BodyModel> LoadCompoundBody(ModelStore& store, std::string_view path,
                                                     std::string& error,
                                                     std::uint32_t uniqueId = 0);
  static std::unique_ptr<BodyModel> NewEmptyBody(ModelStore& store, std::string_view name);
  ~BodyModel();
  void Dispose();  // what the end does, earlier

  engine::Object& Root() const { return *root_; }
  const std::string& Path() const { return path_; }
  std::uint32_t UniqueId() const { return uniqueId_; }
  ModelStore& Store() const { return models_; }
  const Model* Shape() const { return model_.get(); }   // none: an empty body
  engine::Body* Poser() const { return poser_.Get(); }  // none: it stands still
  // All bodies of one group move alike; empty: it has none.
  std::string_view MotionGroup() const {
    return model_ ? std::string_view(model_->File().AnimationGroup) : std::string_view();
  }

  // --- Nodes. An object that goes with the node, or null. Weapons and the like are asked too.
  engine::Object* FindBone(std::string_view name) const;
  engine::Object& BodyRoot() const;  // the first node

  // --- What it wears.
  // Puts an item's model on, in place of what the slot held. False when the item has none.
  bool WearItem(const gamedata::ObjectRow& item, int slot, int plus = 0);
  void TakeOff(int slot);
  // All worn things at once; what stays is not touched. False, with nothing changed, when one of
  // them is a body of its own: then it takes a new body.
  bool ApplyLookInPlace(std::span<const WornItem> items, LookChange& change);
  // A row that changes how clothes show. Where several hide the same slots, only the one of the
  // highest priority is drawn. `replace` forgets the others.
  void ApplyVisualRow(const gamedata::VisualChangeRow& row, bool replace);
  void ClearVisualRows();
  std::string LookGroup() const;  // code of the whole set that it looks like; empty: none
  // Shapes of the body that its model offers; 0: none of them.
  void SetLook(std::uint8_t look);
  // Bits: 1 what the right hand holds isn't seen, 2 what the left one does.
  void EmptyHands(int hands);

  // --- Clips.
  // How the weapon is held; `rebuild` goes on in the new way at once.
  void SetStance(int weaponKind, bool rebuild);
  // Sits on a mount, whatever it holds.
  void SetRiding(bool rides);
  bool HasClip(ClipId id) const { return FindClip(id) >= 0; }
  // False when the body has no such clip. One that loops and plays already goes on.
  bool PlayClip(ClipId id) { return PlayClipWithFade(id, NormalFade); }
  bool PlayClipWithFade(ClipId id, float seconds);
  bool IsPlaying(ClipId id) const;
  std::optional<ClipId> LastPlayed() const { return playing_; }  // may have ended
  // Seconds; that of `otherwise` for a body without the clip, 0 without both.
  float ClipLength(ClipId id, ClipId otherwise) const;
  ClipTimes TimesOf(ClipId id) const;  // nothing for a body without the clip
  void SkipTo(float seconds);          // of the clip that plays, by the game clock
  void SkipToEnd();
  std::string CurrentClipName() const;
  // By the place in the model's list, going round at its ends; -1: none plays.
  bool SelectClip(int place);
  int SelectedClip() const;
  // Of all clips. 0 freezes: whatever is played meanwhile shows afterwards.
  void SetSpeed(float speed);
  // Told what happens within the clips: hits, steps, sounds, effects.
  std::function<void(const gamedata::ModelFile::Event&)> OnClipEvent;

  // --- Look.
  void SetTint(engine::Color tint);
  void ClearTint() { SetTint({1, 1, 1, 1}); }
  // Whether and how strongly it shows: as much as all causes together leave of it. Each has its one
  // master, who says how much that is: 1 all, 0 nothing.
  enum class Sight {
    Presence,  // it comes and goes
    Camera,    // stands too near
    Option,    // the player does without it
    State,     // it hides itself
    Look,      // a skill makes it so
    Scene,     // a told one hides it
  };
  void SetSight(Sight cause, float part);   // at once
  void FadeSight(Sight cause, float part);  // evenly, at `FadeSpeed`
  float Alpha() const { return alpha_; }    // of all
  bool IsShown() const { return alpha_ > 0; }

  static constexpr float NormalFade = 0.15f;  // seconds between two clips
  static constexpr float FadeSpeed = 1.8f;    // of the alpha, a second

  // No camera looks at it: its clips go on, but nothing is posed or drawn. Who comes back into view
  // stands in its new pose at once.
  void SetCulled(bool culled);
  bool IsCulled() const { return group_.Hidden(); }
  // The smallest move in the world that a camera still shows, so far away as it stands; and how
  // many seconds a pose lasts at least, while it does nothing special.
  void SetPatience(float leastMove, float leastWait);

  // --- Links to other bodies, kept by the registry.
  engine::Handle<BodyModel> AttachedTo;  // a rider's ride
  engine::Handle<BodyModel> Companion;   // goes out of view with this one
  std::vector<engine::Handle<BodyModel>> Attached;
  static BodyModel* OutermostBody(BodyModel* body);
  engine::Handle<BodyModel> Rider;
  std::uint8_t RiderSeat = 0;
  bool OwnedByRegistry = false;
  bool IsPlayerBody = false;
  std::string ActionClip;

 private:
  class Fader;
  struct Worn {
    std::string Code;  // of the item
    int Slot;
    int Plus;
    std::vector<ShownModel> Models;
  };
  struct VisualRow {
    std::string Code, Model, FullSet;
    int Priority;
    std::uint16_t HiddenSlots;
    bool Drawn = false;
  };
  BodyModel(ModelStore& store, std::string_view path, std::uint32_t uniqueId);
  void Build(std::shared_ptr<const Model> model);
  int FindClip(ClipId id) const;  // its place in the file; -1: none
  int FindIdleClip() const;
  void PlayAt(int clip, float fade);
  bool IsFrozen() const;
  void Hear(const engine::AnimationClip& clip, const engine::AnimationClip::Event& event);
  void PutOn(int slot, std::string code, int plus,
             const std::vector<std::shared_ptr<const Model>>& models);
  bool Remove(int slot);
  bool IsWoman() const;
  void ChooseVisualRows();
  bool IsReplaced(const Worn& worn) const;  // by the model of a row
  bool IsPutAway(const ShownModel& held) const;
  void RefreshParts();  // shows all but what is covered
  void RefreshColor();  // tint, and how strongly it shows
  void RefreshSight();
  bool Fade(float seconds);  // false: it has come to its end
  template <class Visit>
  void VisitModels(const Visit& visit) const;
  template <class Visit>
  void VisitRenderers(const Visit& visit) const;

  ModelStore& models_;
  std::string path_;
  std::uint32_t uniqueId_;
  std::shared_ptr<const Model> model_;
  engine::Handle<engine::Object> root_;
  engine::Handle<engine::Body> poser_;
  std::unique_ptr<ShownModel> bare_;
  std::vector<Worn> worn_;
  std::vector<VisualRow> visualRows_;
  JoinedSkin skin_, clothes_;
  engine::RendererGroup group_;  // all that it shows
  std::uint8_t look_ = 0;
  int emptyHands_ = 0;
  int stance_ = 0;
  bool rides_ = false;
  std::optional<ClipId> playing_;
  bool endless_ = false;                             // what plays goes round and round
  std::optional<std::pair<int, float>> afterFrost_;  // clip and fade
  engine::Color tint_{1, 1, 1, 1};
  struct SightPart {
    float Now = 1, Goal = 1;
  };
  std::array<SightPart, 6> sight_;
  engine::Handle<engine::Component> fader_;  // while it fades
  float alpha_ = 1;
  float leastMove_ = 0, leastWait_ = 0;
};

}  // namespace world
