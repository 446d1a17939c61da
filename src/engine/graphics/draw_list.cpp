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
constexpr int FadedQueue = 3000, FadedDepthQueue = FadedQueue - 1;
constexpr std::size_t InstancesBlock = InstancesPerDraw * InstanceVectors * sizeof(Vec4);
constexpr std::size_t BonesBlock = BonesVectors * sizeof(Vec4);

// Of the bones that a draw hands over for each instance.
std::size_t RowsOf(const PlacedMesh& placed) {
  return std::min(placed.BoneRows.size(), std::size_t{GreatestBones} * 3);
}

// Values besides the tint: it is drawn by itself.
bool HasOwnValues(const PlacedMesh& placed) {
  return placed.Values && !placed.Values->Others().empty();
}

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
  looseAt_.clear();
  items_.clear();
}

std::uint32_t DrawList::Place(const PlacedMesh& placed) {
  placed_.push_back(placed);
  looseAt_.push_back(NotLoose);
  return static_cast<std::uint32_t>(placed_.size() - 1);
}

void DrawList::Add(std::uint32_t placed, const Material& material, int part) {
  const PlacedMesh& where = placed_[placed];
  const bool faded = where.Values && where.Values->Tint().w < 1;
  int queue = material.RenderQueue();
  const auto number = static_cast<std::uint16_t>(part);
  if (faded && queue < FirstTransparent) {
    // Its front alone shows, not what lies under it: so a body fades as one.
    items_.push_back(
        {TransparentKey(FadedDepthQueue, where.Depth), &material, placed, number, Fading::Depth});
    queue = FadedQueue;
  }
  const std::uint64_t key = queue < FirstTransparent ? OpaqueKey(queue, material, *where.Mesh, part)
                                                     : TransparentKey(queue, where.Depth);
  items_.push_back({key, &material, placed, number, faded ? Fading::Color : Fading::None});
}

void DrawList::Sort() {
  order_.resize(items_.size());
  for (std::uint32_t i = 0; i < items_.size(); ++i) order_[i] = {items_[i].Key, i};
  std::ranges::sort(order_, [](const Order& a, const Order& b) {
    return a.Key != b.Key ? a.Key < b.Key : a.Item < b.Item;
  });
  GatherAdded();
}

// Things that only add to the picture may change places with each other: so those of one material
// are drawn together, however they stand.
void DrawList::GatherAdded() {
  const auto adds = [&](const Order& next) {
    const Item& item = items_[next.Item];
    return item.Faded == Fading::None && item.Material->OnlyAdds();
  };
  for (auto from = order_.begin(); from != order_.end();) {
    from = std::find_if(from, order_.end(), adds);
    const auto to = std::find_if_not(from, order_.end(), adds);
    std::sort(from, to, [&](const Order& a, const Order& b) {
      const int one = items_[a.Item].Material->PlaceInList();
      const int other = items_[b.Item].Material->PlaceInList();
      return one != other ? one < other : a.Item < b.Item;
    });
    from = to;
  }
}

Vec4* DrawList::Stream::Reserve(std::size_t vectors) {
  if (used_ + vectors > data_.size()) data_.resize((used_ + vectors) * 2);
  Vec4* reserved = &data_[used_];
  used_ += vectors;
  return reserved;
}

std::uint32_t DrawList::Stream::AlignedEnd() {
  const auto step = Display::Current()->Abilities().BlockAlignment / sizeof(Vec4);
  used_ = (used_ + step - 1) / step * step;
  return static_cast<std::uint32_t>(used_ * sizeof(Vec4));
}

void DrawList::WriteInstance(const PlacedMesh& placed, const Mat4& place) {
  Vec4* to = instances_.Reserve(InstanceVectors);
  for (int row = 0; row < 3; ++row)
    to[row] = {place[0][row], place[1][row], place[2][row], place[3][row]};
  to[3] = placed.Values ? placed.Values->Tint() : Vec4(1);
  to[4] = placed.Lights;
  if (const std::size_t rows = RowsOf(placed))
    std::memcpy(bones_.Reserve(rows), placed.BoneRows.data(), rows * sizeof(Vec4));
  ++batches_.back().Instances;
}

bool DrawList::Joins(const Item& item, const Batch& batch) const {
  const Item& first = *batch.Item;
  if (item.Material != first.Material || item.Part != first.Part || item.Faded != first.Faded ||
      !item.Material->Instancing())
    return false;
  const PlacedMesh &a = placed_[item.Placed], &b = placed_[first.Placed];
  return a.Mesh == b.Mesh && a.BoneRows.size() == b.BoneRows.size() && !HasOwnValues(a) &&
         !HasOwnValues(b);
}

void DrawList::Start(const Item& item) {
  batches_.push_back({&item, 0, instances_.AlignedEnd(), bones_.AlignedEnd()});
  if (const std::size_t rows = RowsOf(placed_[item.Placed]))
    *bones_.Reserve(1) = Vec4(rows, 0, 0, 0);
}

// Joins the batch before it, or starts one.
void DrawList::AddLoose(const Item& item) {
  const PlacedMesh& placed = placed_[item.Placed];
  const auto joins = [&] {
    if (batches_.empty() || !batches_.back().Loose) return false;
    const Item& first = *batches_.back().Item;
    const PlacedMesh& other = placed_[first.Placed];
    const auto tint = [](const PlacedMesh& one) {
      return one.Values ? one.Values->Tint() : Vec4(1);
    };
    return item.Material == first.Material && item.Faded == first.Faded &&
           placed.Lights == other.Lights && tint(placed) == tint(other);
  };
  if (!joins()) {
    Start(item);
    WriteInstance(placed, Mat4(1));
    batches_.back().Loose = true;
    batches_.back().FirstIndex = loose_.Indices();
  }
  std::uint32_t& corners = looseAt_[item.Placed];
  if (corners == NotLoose) corners = loose_.AddCorners(*placed.Mesh, placed.Places.front());
  loose_.AddPart(corners, *placed.Mesh, item.Part);
  batches_.back().Indices = loose_.Indices() - batches_.back().FirstIndex;
}

void DrawList::BuildBatches() {
  batches_.clear();
  loose_.Clear();
  instances_.Clear();
  bones_.Clear();
  for (const Order& next : order_) {
    const Item& item = items_[next.Item];
    const PlacedMesh& placed = placed_[item.Placed];
    if (placed.Places.size() == 1 && !HasOwnValues(placed) && LooseTriangles::Takes(*placed.Mesh)) {
      AddLoose(item);
      continue;
    }
    const std::size_t rows = RowsOf(placed);
    const std::size_t most =
        rows > 0 ? std::min<std::size_t>(InstancesPerDraw, (BonesVectors - 1) / rows)
                 : InstancesPerDraw;
    if (batches_.empty() || !Joins(item, batches_.back())) Start(item);
    for (const Mat4& place : placed.Places) {
      if (batches_.back().Instances == most) Start(item);
      WriteInstance(placed, place);
    }
  }
}

void DrawList::Submit(const SceneBlock& scene) {
  if (items_.empty()) return;
  Sort();
  BuildBatches();
  // Each drawing binds whole blocks, the last one too.
  instances_.Reserve(InstancesBlock / sizeof(Vec4));
  bones_.Reserve(BonesVectors);
  sceneBuffer_.Fill(&scene, sizeof scene);
  gl.BindBufferBase(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Scene),
                    sceneBuffer_.DeviceName());
  instances_.Fill(instancesBuffer_);
  bones_.Fill(bonesBuffer_);
  loose_.Fill();
  DrawBatches();
}

void DrawList::DrawBatches() {
  const Item* bound = nullptr;
  bool boundSkinned = false, boundValues = false;
  const Mesh* boundMesh = nullptr;
  bool bindable = false, drawable = false;
  for (const Batch& batch : batches_) {
    const Item& item = *batch.Item;
    const PlacedMesh& placed = placed_[item.Placed];
    const bool skinned = !placed.BoneRows.empty();
    const bool own = HasOwnValues(placed);
    if (!bound || item.Material != bound->Material || item.Faded != bound->Faded ||
        skinned != boundSkinned || own || boundValues) {
      bindable = MaterialBinder::Bind(
          *item.Material, skinned ? Shader::Vertices::Skinned : Shader::Vertices::Placed,
          own ? placed.Values : nullptr, item.Faded);
      bound = &item;
      boundSkinned = skinned;
      boundValues = own;
    }
    if (!batch.Loose && placed.Mesh != boundMesh) drawable = placed.Mesh->Prepare();
    boundMesh = batch.Loose ? nullptr : placed.Mesh;
    if (!bindable || (!batch.Loose && !drawable)) continue;
    gl.BindBufferRange(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Instances),
                       instancesBuffer_.DeviceName(), batch.InstancesAt, InstancesBlock);
    if (skinned)
      gl.BindBufferRange(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Bones),
                         bonesBuffer_.DeviceName(), batch.BonesAt, BonesBlock);
    if (batch.Loose)
      loose_.Draw(batch.FirstIndex, batch.Indices);
    else
      placed.Mesh->DrawPart(item.Part, static_cast<int>(batch.Instances));
  }
}

}  // namespace engine
