#include "engine/graphics/draw_list.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/material.h"
#include "engine/graphics/material_binder.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderer_values.h"

namespace engine {
namespace {

constexpr int FirstTransparent = 2500;
constexpr int FadedQueue = 3000;
constexpr std::size_t InstancesBlock = InstancesPerDraw * InstanceVectors * sizeof(Vec4);
constexpr std::size_t BonesBlock = GreatestBones * 3 * sizeof(Vec4);

std::uint64_t QueueBits(int queue) {
  return static_cast<std::uint64_t>(std::clamp(queue, 0, 4095)) << 52;
}

// Things of one program, material and mesh stand together.
std::uint64_t OpaqueKey(int queue, const Material& material, const Mesh& mesh, int part) {
  return QueueBits(queue) | static_cast<std::uint64_t>(material.OwnShader().Number() & 63) << 46 |
         static_cast<std::uint64_t>(material.PlaceInList() & 0xFFFF) << 30 |
         static_cast<std::uint64_t>(mesh.PlaceInList() & 0xFFFF) << 14 |
         static_cast<std::uint64_t>(part & 0x3FFF);
}

// The farthest come first.
std::uint64_t TransparentKey(int queue, float depth) {
  const auto bits = std::bit_cast<std::uint32_t>(depth);
  const std::uint32_t rising = bits & 0x80000000u ? ~bits : bits | 0x80000000u;
  return QueueBits(queue) | static_cast<std::uint64_t>(~rising) << 20;
}

}  // namespace

void DrawList::Clear() {
  placed_.clear();
  items_.clear();
}

std::uint32_t DrawList::Place(const PlacedMesh& placed) {
  placed_.push_back({placed, Nowhere});
  return static_cast<std::uint32_t>(placed_.size() - 1);
}

void DrawList::Add(std::uint32_t placed, const Material& material, int part) {
  const Placed& where = placed_[placed];
  const bool faded = where.Values && where.Values->Tint().w < 1;
  int queue = material.RenderQueue();
  if (faded && queue < FirstTransparent) queue = FadedQueue;
  const std::uint64_t key = queue < FirstTransparent ? OpaqueKey(queue, material, *where.Mesh, part)
                                                     : TransparentKey(queue, where.Depth);
  items_.push_back({key, &material, placed, static_cast<std::uint16_t>(part), faded});
}

void DrawList::Sort() {
  order_.resize(items_.size());
  for (std::uint32_t i = 0; i < items_.size(); ++i) order_[i] = {items_[i].Key, i};
  std::ranges::sort(order_, [](const Order& a, const Order& b) {
    return a.Key != b.Key ? a.Key < b.Key : a.Item < b.Item;
  });
}

Vec4* DrawList::Reserve(std::size_t vectors) {
  if (used_ + vectors > data_.size()) data_.resize((used_ + vectors) * 2);
  Vec4* reserved = &data_[used_];
  used_ += vectors;
  return reserved;
}

std::uint32_t DrawList::AlignedEnd() {
  const auto step = Display::Current()->Abilities().BlockAlignment / sizeof(Vec4);
  used_ = (used_ + step - 1) / step * step;
  return static_cast<std::uint32_t>(used_ * sizeof(Vec4));
}

void DrawList::WriteInstance(const Placed& placed, const Mat4& place) {
  Vec4* to = Reserve(InstanceVectors);
  for (int row = 0; row < 3; ++row)
    to[row] = {place[0][row], place[1][row], place[2][row], place[3][row]};
  to[3] = placed.Values ? placed.Values->Tint() : Vec4(1);
  to[4] = placed.Lights;
}

bool DrawList::Joins(const Item& item, const Item& batch) const {
  if (item.Material != batch.Material || item.Part != batch.Part || item.Faded != batch.Faded ||
      !item.Material->Instancing())
    return false;
  const Placed &a = placed_[item.Placed], &b = placed_[batch.Placed];
  return a.Mesh == b.Mesh && a.BoneRows.empty() && b.BoneRows.empty() &&
         (!a.Values || a.Values->Others().empty()) && (!b.Values || b.Values->Others().empty());
}

void DrawList::BuildBatches() {
  batches_.clear();
  used_ = 0;
  const auto start = [&](const Item& item, std::uint32_t bonesAt) {
    batches_.push_back({&item, 0, AlignedEnd(), bonesAt});
  };
  for (const Order& next : order_) {
    const Item& item = items_[next.Item];
    Placed& placed = placed_[item.Placed];
    if (!placed.BoneRows.empty() && placed.BonesAt == Nowhere) {
      placed.BonesAt = AlignedEnd();
      const std::size_t count = std::min(placed.BoneRows.size(), std::size_t{GreatestBones} * 3);
      std::memcpy(Reserve(count), placed.BoneRows.data(), count * sizeof(Vec4));
    }
    if (batches_.empty() || !Joins(item, *batches_.back().Item)) start(item, placed.BonesAt);
    for (const Mat4& place : placed.Places) {
      if (batches_.back().Instances == InstancesPerDraw) start(item, placed.BonesAt);
      WriteInstance(placed, place);
      ++batches_.back().Instances;
    }
  }
}

void DrawList::Submit(const SceneBlock& scene) {
  if (items_.empty()) return;
  Sort();
  BuildBatches();
  // Each drawing binds whole blocks, the last one too.
  Reserve(std::max(InstancesBlock, BonesBlock) / sizeof(Vec4));
  sceneBuffer_.Fill(&scene, sizeof scene);
  gl.BindBufferBase(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Scene),
                    sceneBuffer_.DeviceName());
  dataBuffer_.Fill(data_.data(), used_ * sizeof(Vec4));
  DrawBatches();
}

void DrawList::DrawBatches() {
  const GLuint buffer = dataBuffer_.DeviceName();
  const Item* bound = nullptr;
  bool boundSkinned = false, boundValues = false;
  const Mesh* boundMesh = nullptr;
  bool bindable = false, drawable = false;
  std::uint32_t bonesAt = Nowhere;
  for (const Batch& batch : batches_) {
    const Item& item = *batch.Item;
    const Placed& placed = placed_[item.Placed];
    const bool skinned = !placed.BoneRows.empty();
    const bool own = placed.Values && !placed.Values->Others().empty();
    if (!bound || item.Material != bound->Material || item.Faded != bound->Faded ||
        skinned != boundSkinned || own || boundValues) {
      bindable = MaterialBinder::Bind(
          *item.Material, skinned ? Shader::Vertices::Skinned : Shader::Vertices::Placed,
          own ? placed.Values : nullptr, item.Faded);
      bound = &item;
      boundSkinned = skinned;
      boundValues = own;
    }
    if (placed.Mesh != boundMesh) drawable = placed.Mesh->Prepare();
    boundMesh = placed.Mesh;
    if (!bindable || !drawable) continue;
    gl.BindBufferRange(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Instances), buffer,
                       batch.InstancesAt, InstancesBlock);
    if (skinned && batch.BonesAt != bonesAt) {
      bonesAt = batch.BonesAt;
      gl.BindBufferRange(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Bones), buffer,
                         bonesAt, BonesBlock);
    }
    placed.Mesh->DrawPart(item.Part, static_cast<int>(batch.Instances));
  }
}

}  // namespace engine
