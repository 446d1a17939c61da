/*
 * Turns an object's number into the shape one walks on and the triangles that rays meet. Walking
 * and Collider both go through Get, which looks in their own table first and reads without the
 * lock. Colliders are gathered from the object's model by Triangles, mesh by mesh, into one list
 * of points and indices.
 */
#include "world/terrain/object_shapes.h"

#include <exception>
#include <fmt/format.h>
#include <stdexcept>
#include <vector>

#include "engine/log/app_log.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/formats/mesh_file.h"
#include "gamedata/formats/model_file.h"
#include "gamedata/store/game_snapshot.h"
#include "world/terrain/map_tables.h"

namespace world {
namespace {

// Throws when the file is missing, which ends in the catch of Get.
template <class File>
File ReadFrom(const gamedata::GameArchive& archive, std::string_view path) {
  const auto bytes = archive.TryReadFile(path);
  if (!bytes) throw std::runtime_error(fmt::format("Missing {}", path));
  return gamedata::ReadFormat<File>(*bytes);
}

struct Triangles {
  std::vector<engine::Vec3> Points;
  std::vector<std::uint32_t> Indices;

  void Add(const gamedata::GameArchive& data, std::string_view path) {
    if (path.ends_with(".cpd")) {
      // A compound file names models. Compounds within it are passed over, so the calls go no
      // deeper than one level and can't run in a circle.
      for (const auto& part : ReadFrom<gamedata::CompoundFile>(data, path).Models)
        if (!part.ends_with(".cpd")) Add(data, part);
      return;
    }
    for (const auto& part : ReadFrom<gamedata::ModelFile>(data, path).Meshes) {
      const auto mesh = ReadFrom<gamedata::MeshFile>(data, part.Path);
      // Indices count from the start of their own mesh. After a mesh of 100 points, index 3 of the
      // next one becomes 103.
      const auto first = static_cast<std::uint32_t>(Points.size());
      Points.insert(Points.end(), mesh.Positions.begin(), mesh.Positions.end());
      for (const std::uint16_t index : mesh.Indices) Indices.push_back(first + index);
    }
  }
};

}  // namespace

ObjectShapes::ObjectShapes(std::shared_ptr<const gamedata::GameSnapshot> files,
                           std::shared_ptr<const MapTables> tables)
    : files_(std::move(files)), tables_(std::move(tables)) {}

template <class Shape, class Read>
std::shared_ptr<const Shape> ObjectShapes::Get(Known<Shape>& known, std::uint32_t object,
                                               Read read) {
  {
    const std::lock_guard lock(mutex_);
    if (const auto found = known.find(object); found != known.end()) return found->second;
  }
  // Stays null when reading fails. Null is stored like a shape, so a broken or missing file isn't
  // tried again at each question.
  std::shared_ptr<const Shape> shape;
  try {
    shape = read();
  } catch (const std::exception& error) {
    engine::LogGame(fmt::format("object {}: {}", object, error.what()));
  }
  // Two threads may have read the same object meanwhile. try_emplace keeps the first result, and
  // both return that one.
  const std::lock_guard lock(mutex_);
  return known.try_emplace(object, std::move(shape)).first->second;
}

std::shared_ptr<const gamedata::WalkingFile> ObjectShapes::Walking(std::uint32_t object) {
  return Get(walking_, object, [&]() -> std::shared_ptr<const gamedata::WalkingFile> {
    const auto bytes = files_->Map->TryReadFile(fmt::format("navmesh/object/{}.cel", object));
    if (!bytes) return {};
    return std::make_shared<gamedata::WalkingFile>(
        gamedata::ReadFormat<gamedata::WalkingFile>(*bytes));
  });
}

std::shared_ptr<const engine::TriangleTree> ObjectShapes::Collider(std::uint32_t object) {
  return Get(colliders_, object, [&] { return ReadCollider(object); });
}

std::shared_ptr<const engine::TriangleTree> ObjectShapes::ReadCollider(std::uint32_t object) const {
  const auto row = tables_->Objects.find(object);
  // An object that is unknown or doesn't collide costs no reading of its model.
  if (row == tables_->Objects.end() || !row->second.Collides() || !files_->Data) return {};
  Triangles triangles;
  triangles.Add(*files_->Data, row->second.Model);
  if (triangles.Indices.empty()) return {};
  return std::make_shared<engine::TriangleTree>(triangles.Points, triangles.Indices);
}

}  // namespace world
