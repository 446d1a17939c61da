/*
 * Reads the files that make up one model: the model file, its skeleton, meshes, materials and
 * clips. A fault in the model file itself is thrown, as is a model left without a single mesh; a
 * skeleton, mesh or material file that fails is logged and skipped. Curves in the model file are
 * turned into a looping clip of evenly spaced keys, for which a skeleton is made up from the mesh
 * names if there is none.
 */
#include "world/body/model_parts.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <set>
#include <stdexcept>
#include <utility>

#include "engine/log/app_log.h"
#include "gamedata/archives/game_archive.h"
#include "world/body/read_file.h"
#include "world/body/shared_motions.h"

namespace world {
namespace {

using gamedata::MaterialFile;
using gamedata::MeshFile;
using gamedata::ModelFile;

// Reads one part; a fault is logged by the kind and name of its file, and the model goes on.
template <class Read>
void Attempt(std::string_view kind, std::string_view path, const Read& read) {
  try {
    read();
  } catch (const std::exception& error) {
    engine::LogGame(fmt::format("{} {}: {}", kind, path, error.what()));
  }
}

// A model that has no skeleton turns and moves its meshes, each by its name.
std::shared_ptr<const engine::Skeleton> MeshNodes(const std::vector<MeshFile>& meshes) {
  auto skeleton = std::make_shared<engine::Skeleton>();
  // Meshes of the same name share one node, and no node has a parent.
  for (const MeshFile& mesh : meshes)
    if (skeleton->Find(mesh.Name) < 0) skeleton->Add(mesh.Name, -1, {});
  return skeleton;
}

// Repeats the curve beyond its last key. Between keys it goes in a straight line: from 0 at time 0
// to 10 at 1000, time 250 gives 2.5. Before the first key its value holds, and an empty curve
// gives 0. Keys must be sorted by time.
float ValueAt(const ModelFile::Curve& curve, float time) {
  const auto& keys = curve.Keys;
  if (keys.empty()) return 0;
  // The tiny surplus lets the end itself count as the end: with a last key at 1000, time 1000
  // stays 1000 instead of falling back to 0.
  if (keys.back().Time > 0) time = std::fmod(time, keys.back().Time * 1.00001f);
  const auto next = std::ranges::upper_bound(keys, time, {}, &ModelFile::Curve::Key::Time);
  if (next == keys.begin()) return next->Value;
  if (next == keys.end()) return keys.back().Value;
  const auto& from = *(next - 1);
  return from.Value + (next->Value - from.Value) * (time - from.Time) / (next->Time - from.Time);
}

// The longest curve sets the length of the clip, and shorter ones repeat within it. Gives null
// when no curve turns or moves a node, or none lasts any time.
std::shared_ptr<const engine::AnimationClip> Build(const std::vector<ModelFile::Curve>& curves,
                                                   const engine::Skeleton& skeleton) {
  using Way = ModelFile::Curve::Way;
  constexpr int Keys = 48;  // fine enough for a full turn
  float length = 0;
  std::set<std::string_view> nodes;
  for (const ModelFile::Curve& curve : curves) {
    if (!curve.Keys.empty()) length = std::max(length, curve.Keys.back().Time);
    if (curve.Channel <= Way::MoveZ) nodes.insert(curve.Node);
  }
  if (length <= 0 || nodes.empty()) return nullptr;
  auto clip = std::make_shared<engine::AnimationClip>("own motion", length, true);
  for (const std::string_view name : nodes) {
    const int node = skeleton.Find(name);
    if (node < 0) continue;
    std::vector<engine::AnimationClip::Key> keys;
    // 49 keys, the first at 0 and the last at the full length; a full turn goes 7.5 degrees from
    // key to key.
    for (int i = 0; i <= Keys; ++i) {
      const float time = length * static_cast<float>(i) / Keys;
      // Three turns, then three moves, filled by the channel's number. What has no curve stays 0,
      // and of two curves for one channel the later wins.
      float by[6] = {};
      for (const ModelFile::Curve& curve : curves)
        if (curve.Node == name && curve.Channel <= Way::MoveZ)
          by[static_cast<int>(curve.Channel)] = ValueAt(curve, time);
      const engine::NodePose moved{engine::Quat(engine::Vec3(by[0], by[1], by[2])),
                                   {by[3], by[4], by[5]}};
      // The curves tell the change from the rest pose, not the pose itself.
      keys.push_back({time, skeleton.Rest()[static_cast<std::size_t>(node)] * moved});
    }
    clip->SetTrack(node, keys);
  }
  return clip;
}

}  // namespace

ModelParts ReadModelParts(SharedMotions& motions, std::string_view path) {
  const gamedata::GameArchive& data = motions.Data();
  ModelParts parts;
  parts.Path = path;
  parts.File = ReadFrom<ModelFile>(data, path);
  const ModelFile& file = parts.File;
  // Comes first because both the curves and the clips below are fitted to the skeleton. If it
  // can't be read it stays null.
  if (!file.Skeleton.empty())
    Attempt("BSK", file.Skeleton, [&] { parts.Skeleton = motions.SkeletonOf(file.Skeleton); });
  for (const ModelFile::Mesh& mesh : file.Meshes)
    Attempt("BMS", mesh.Path, [&] {
      // If reading throws, neither list grows, so each look keeps the index of its mesh.
      parts.Meshes.push_back(ReadFrom<MeshFile>(data, mesh.Path));
      parts.Looks.push_back(mesh.Look);
    });
  if (parts.Meshes.empty()) throw std::runtime_error("No mesh parts");
  if (!file.Curves.empty()) {
    if (!parts.Skeleton) parts.Skeleton = MeshNodes(parts.Meshes);
    parts.OwnMotion = Build(file.Curves, *parts.Skeleton);
  }
  for (const std::string& materials : file.Materials)
    Attempt("BMT", materials, [&] {
      for (auto& material : ReadFrom<MaterialFile>(data, materials).Materials)
        parts.Materials.push_back(std::move(material));
    });
  // `file` refers to `parts.File`, so its clips are gone from here on; the shared motions hold
  // them.
  parts.Motions = motions.ClipsOf(std::move(parts.File.Clips), parts.Skeleton);
  parts.File.Clips.clear();
  return parts;
}

}  // namespace world
