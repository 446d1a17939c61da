#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/bodies/clip_player.h"
#include "engine/bodies/skeleton.h"
#include "engine/core/component.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderer.h"

namespace engine {

class Clocks;

// The skeleton of one object, posed by the clips it plays and followed by skins and by what hangs
// on its nodes. Poses itself once a frame, before all other late steps, and whenever told to.
class Body : public Component {
 public:
  static constexpr int LateOrder = -1000;

  explicit Body(std::shared_ptr<const Skeleton> skeleton);

  ClipPlayer Clips;
  // Told each clip event that is passed.
  ClipPlayer::Hear OnClipEvent;
  // Time and events go on, but nothing is posed: for whoever knows that no camera looks.
  bool Culled = false;
  // Nobody sees a smaller move than this, in units of its own: its pose waits until it would be so
  // far off. 0: a new one in each frame.
  float LeastMove = 0;
  // Seconds from one pose to the next, while nothing else begins to play. Whoever isn't posed hears
  // of the events of a clip that goes round and round a moment late.
  float LeastWait = 0;

  const Skeleton& Nodes() const { return *skeleton_; }
  int FindNode(std::string_view name) const { return skeleton_->Find(name); }
  // Where a node is now, in the space of this object; nodes are posed where needed.
  const NodePose& Pose(int node) const { return placed_[static_cast<std::size_t>(node)]; }
  // An object that goes with the node from now on, to hang things on or to ask for its place.
  Object& ObjectOf(int node);

  // Laid on a node and all that hangs on it after each pose, about the axes of this object.
  void SetTurn(int node, Quat turn);
  void ClearTurns() { turns_.clear(), posed_ = -1; }

  // The mesh's bones are the nodes of these numbers. The renderer stands on this object, or on one
  // below it that hasn't moved from it.
  void Bind(Renderer& skin, std::vector<int> nodes);

  // Whether the present pose is good enough for now.
  bool PoseWaits() const;
  // Nodes, skins and their bounds are new at once, as often as wanted.
  void SampleNow();

  void OnCreated() override;
  void OnLateStep() override;

 private:
  struct Skin {
    Handle<engine::Renderer> Renderer;
    std::vector<int> Nodes;
  };
  struct Hook {
    int Node;
    Handle<engine::Object> Object;
  };
  struct Turn {
    int Node;
    Quat Turn;
  };
  void Place(const Hook& hook);
  void Place(const Skin& skin);
  void GoOn(const ClipPlayer::Hear& hear);

  std::shared_ptr<const Skeleton> skeleton_;
  std::vector<NodePose> placed_;
  std::vector<Skin> skins_;
  std::vector<Hook> hooks_;
  std::vector<Turn> turns_;
  const Clocks* time_ = nullptr;
  float mostWait_;   // seconds
  double owed_ = 0;  // seconds that the clips have still to go on
  // `Starts` of the clips when only one was left; else none.
  int alone_ = -1;
  bool endless_ = false;  // which goes round and round
  // Of its last pose:
  int posed_ = -1;   // `Starts` of the clips; none: it must not wait
  float since_ = 0;  // seconds
  float speed_ = 0;  // of the fastest node, a second
};

// The mesh as the renderer shows it now, bent by its bones and scaled like its object, into a mesh
// that needs neither.
void BakePose(const Renderer& skin, Mesh& into);

}  // namespace engine
