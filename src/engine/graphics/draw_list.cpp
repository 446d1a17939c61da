/*
 * Turns what one camera sees into draw calls: places and the parts drawn there are gathered,
 * sorted by a 64-bit key, packed into streams of vectors and drawn batch by batch. `Clear` begins
 * a round, `Place` gives the number that `Add` needs, and `Submit` sorts, builds the batches,
 * fills the buffers and draws, in that order. Opaque things are ordered by program, material and
 * mesh, transparent ones by depth. Batches point into `items_` and items at their materials, so
 * these have to stay put until `Submit` returns.
 */
#include "engine/graphics/draw_list.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <limits>

#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/material.h"
#include "engine/graphics/material_binder.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderer_values.h"

namespace engine {
namespace {

// Queues below this sort by what saves changes of state, the rest by depth.
constexpr int FirstTransparent = 2500;
constexpr int FadedQueue = 3000, FadedDepthQueue = FadedQueue - 1;
constexpr std::size_t InstancesBlock = InstancesPerDraw * InstanceVectors * sizeof(Vec4);
constexpr std::size_t BonesBlock = BonesVectors * sizeof(Vec4);

// Of the bones that a draw hands over for each instance.
std::size_t RowsOf(const PlacedMesh& placed) {
  // Three rows a bone. What goes beyond the greatest number of bones is cut off, here for the
  // header, the copy and the limit of a batch alike.
  return std::min(placed.BoneRows.size(), std::size_t{GreatestBones} * 3);
}

// Without bones of its own a mesh follows the second one here.
constexpr Vec4 Unbent[] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0},
                           {1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};

// Values besides the tint: it is drawn by itself.
bool HasOwnValues(const PlacedMesh& placed) {
  return placed.Values && !placed.Values->Others().empty();
}

Vec4 TintOf(const PlacedMesh& placed) {
  return placed.Values ? placed.Values->Tint() : Vec4(1);
}

// The queue takes the top 12 bits, so it outweighs all else in the key. Without the clamp a
// negative or larger one would lose bits and land among others.
std::uint64_t QueueBits(int queue) {
  return static_cast<std::uint64_t>(std::clamp(queue, 0, 4095)) << 52;
}

// Things of one program, material and mesh stand together.
std::uint64_t OpaqueKey(int queue, const Material& material, const Mesh* mesh, int part) {
  // From the top: 12 bits queue, 6 program, 16 material, 16 mesh, 14 part. Numbers too large for
  // their bits wrap and may coincide; that only costs some grouping, as `ShareDraw` compares the
  // pointers themselves.
  const int place = mesh ? mesh->PlaceInList() : 0;
  return QueueBits(queue) | static_cast<std::uint64_t>(material.OwnShader().Number() & 63) << 46 |
         static_cast<std::uint64_t>(material.PlaceInList() & 0xFFFF) << 30 |
         static_cast<std::uint64_t>(place & 0xFFFF) << 14 |
         static_cast<std::uint64_t>(part & 0x3FFF);
}

// The farthest come first.
std::uint64_t TransparentKey(int queue, float depth) {
  // Turns the float into an integer that rises with it: a negative one has all its bits flipped,
  // another gets the top bit set. The complement then puts the farthest first: depth 1 gives
  // 0x407FFFFF and depth 2 gives 0x3FFFFFFF, which is smaller.
  const auto bits = std::bit_cast<std::uint32_t>(depth);
  const std::uint32_t rising = bits & 0x80000000u ? ~bits : bits | 0x80000000u;
  return QueueBits(queue) | static_cast<std::uint64_t>(~rising) << 20;
}

}  // namespace

void DrawList::Clear() {
  placed_.clear();
  looseAt_.clear();
  items_.clear();
  loose_.Clear();
}

std::uint32_t DrawList::Place(const PlacedMesh& placed) {
  placed_.push_back(placed);
  PlacedMesh& kept = placed_.back();
  // Either there is one way for each corner of the mesh or none are used, and it is drawn stiff.
  if (!kept.Mesh || kept.Ways.size() != kept.Mesh->Positions().size()) kept.Ways = {};
  // Ways reach the shader through the header before the bone rows, which `Start` writes only where
  // there are rows. So a mesh that has ways but no bones gets these resting ones.
  if (!kept.Ways.empty() && kept.BoneRows.empty()) kept.BoneRows = Unbent;
  // Runs in step with `placed_`: one number finds both.
  looseAt_.push_back(NotLoose);
  return static_cast<std::uint32_t>(placed_.size() - 1);
}

void DrawList::Add(std::uint32_t placed, const Material& material, int part) {
  const PlacedMesh& where = placed_[placed];
  const bool faded = where.Values && where.Values->Tint().w < 1;
  int queue = material.RenderQueue();
  const auto number = static_cast<std::uint16_t>(part);
  // What has no mesh must be loose, so later code may use `Mesh` of all that isn't. Loose things
  // share one instance, which is why several places or values of their own rule it out.
  const bool loose = !where.Mesh || (where.Places.size() == 1 && !HasOwnValues(where) &&
                                     LooseTriangles::Takes(*where.Mesh));
  // A solid thing that fades is added twice: with queue 2000 and a tint of 0.5 it gets a depth
  // item at 2999 and a color item at 3000. One that is transparent anyway keeps its queue and gets
  // the color item alone.
  if (faded && queue < FirstTransparent) {
    // Its front alone shows, not what lies under it: so a body fades as one.
    items_.push_back({TransparentKey(FadedDepthQueue, where.Depth), &material, placed, number,
                      Fading::Depth, loose});
    queue = FadedQueue;
  }
  const std::uint64_t key = queue < FirstTransparent ? OpaqueKey(queue, material, where.Mesh, part)
                                                     : TransparentKey(queue, where.Depth);
  items_.push_back({key, &material, placed, number, faded ? Fading::Color : Fading::None, loose});
}

// Two things that both only add light don't count as touching, for either order gives the same
// sum. An empty cover, with `Least` above `Greatest`, touches nothing.
bool DrawList::Cover::Touches(const Cover& other) const {
  constexpr float Apart = 1e-3f;  // less than a pixel, more than what rounding does
  return !(OnlyAdds && other.OnlyAdds) && Least.x < other.Greatest.x + Apart &&
         other.Least.x < Greatest.x + Apart && Least.y < other.Greatest.y + Apart &&
         other.Least.y < Greatest.y + Apart;
}

void DrawList::Cover::Add(const Cover& other) {
  Least = glm::min(Least, other.Least);
  Greatest = glm::max(Greatest, other.Greatest);
  OnlyAdds = OnlyAdds && other.OnlyAdds;
}

void DrawList::Sort(const Mat4& toClip) {
  order_.resize(items_.size());
  for (std::uint32_t i = 0; i < items_.size(); ++i) order_[i] = {items_[i].Key, i};
  // Equal keys fall back on the order of adding. The sort isn't stable by itself, and things of
  // equal depth could otherwise change places from frame to frame.
  std::ranges::sort(order_, [](const Order& a, const Order& b) {
    return a.Key != b.Key ? a.Key < b.Key : a.Item < b.Item;
  });
  GatherTransparent(toClip);
}

DrawList::Cover DrawList::CoverOf(const Item& item, const Mat4& toClip) const {
  constexpr float AtCamera = 1e-3f;
  const PlacedMesh& placed = placed_[item.Placed];
  // Begins as the whole picture, the careful answer when the corners can't be projected.
  Cover cover{Vec2(-1), Vec2(1), item.Faded == Fading::None && item.Material->OnlyAdds()};
  // What is new in each frame is often much smaller than the room it was given.
  const Bounds box = placed.Shape ? placed.Shape->Box
                     : item.Loose ? placed.Mesh->LocalBounds().Moved(placed.Places.front())
                                  : *placed.Box;
  // The middle and the three half edges of the box in clip space; each corner is the middle plus
  // or minus each edge. So `w` of the corners stays within `deep` of that of the middle.
  const Vec4 middle = toClip * Vec4(box.Center(), 1);
  const Vec3 half = box.Extent();
  const Vec4 x = toClip[0] * half.x, y = toClip[1] * half.y, z = toClip[2] * half.z;
  const float deep = std::abs(x.w) + std::abs(y.w) + std::abs(z.w);
  const float nearest = middle.w - deep, farthest = middle.w + deep;
  // The box reaches through the plane of the camera. Dividing by a `w` near zero or below it would
  // give a wrong area, so it counts as covering everything.
  if (nearest <= AtCamera && farthest >= AtCamera) return cover;
  cover.Least = Vec2(std::numeric_limits<float>::max());
  cover.Greatest = -cover.Least;
  // This cover is still empty, so `GatherTransparent` drops the item.
  if (farthest < AtCamera) return cover;  // all of it lies behind
  for (const Vec4& side : {middle - x, middle + x})
    for (const Vec4& edge : {side - y, side + y})
      for (const Vec4& corner : {edge - z, edge + z}) {
        const Vec2 at = Vec2(corner) / corner.w;
        cover.Least = glm::min(cover.Least, at);
        cover.Greatest = glm::max(cover.Greatest, at);
      }
  return cover;
}

// From the back, but with those together that one call can draw, and without those beside the
// picture.
void DrawList::GatherTransparent(const Mat4& toClip) {
  // Keys with a queue of 2500 or more begin here; the opaque ones before them stay as they are.
  const auto first = std::ranges::lower_bound(order_, QueueBits(FirstTransparent), {}, &Order::Key);
  sorted_.clear();
  groups_.Clear();
  for (auto next = first; next != order_.end(); ++next) {
    const Item& item = items_[next->Item];
    const Cover cover = CoverOf(item, toClip);
    // The picture is passed as not only adding, so that glowing things are tested by their area
    // too.
    if (!cover.Touches({Vec2(-1), Vec2(1), false})) continue;
    // Must go together with `Add`: the groups number their things as they come, and those numbers
    // are places in `sorted_`.
    sorted_.push_back(*next);
    groups_.Add(cover, [&](std::size_t group) {
      return ShareDraw(item, items_[sorted_[groups_.FirstOf(group)].Item]);
    });
  }
  order_.erase(first, order_.end());
  // Group after group: of A, B and C, where A and C can share a draw, the order becomes A, C, B if
  // C doesn't touch B, and stays A, B, C if it does.
  for (std::size_t group = 0; group < groups_.Count(); ++group)
    groups_.VisitGroup(group, [&](std::size_t number) { order_.push_back(sorted_[number]); });
}

// The pointer holds only until the next call, which may move the data. The memory isn't cleared
// and can still hold values of an earlier frame. Ask for at least one vector.
Vec4* DrawList::Stream::Reserve(std::size_t vectors) {
  if (used_ + vectors > data_.size()) data_.resize((used_ + vectors) * 2);
  Vec4* reserved = &data_[used_];
  used_ += vectors;
  return reserved;
}

// Moves the end up to the next place where the device lets a block begin. With an alignment of 256
// bytes the step is 16 vectors: 20 used become 32, and the answer is 512.
std::uint32_t DrawList::Stream::AlignedEnd() {
  const auto step = Display::Current()->Abilities().BlockAlignment / sizeof(Vec4);
  used_ = (used_ + step - 1) / step * step;
  return static_cast<std::uint32_t>(used_ * sizeof(Vec4));
}

void DrawList::WriteInstance(const PlacedMesh& placed, const Mat4& place) {
  Vec4* to = instances_.Reserve(InstanceVectors);
  // The matrix is stored by columns; this writes its upper three rows, with the shift in `w`. The
  // last row is left out.
  for (int row = 0; row < 3; ++row)
    to[row] = {place[0][row], place[1][row], place[2][row], place[3][row]};
  to[3] = TintOf(placed);
  to[4] = placed.Lights;
  // Rows and ways are added once for each instance, in the same order as the instances, so that
  // both can be found by the number of the instance.
  if (const std::size_t rows = RowsOf(placed))
    std::memcpy(bones_.Reserve(rows), placed.BoneRows.data(), rows * sizeof(Vec4));
  if (!placed.Ways.empty()) std::ranges::copy(placed.Ways, ways_.Reserve(placed.Ways.size()));
  ++batches_.back().Instances;
}

bool DrawList::ShareDraw(const Item& a, const Item& b) const {
  if (a.Material != b.Material || a.Faded != b.Faded || a.Loose != b.Loose) return false;
  const PlacedMesh &one = placed_[a.Placed], &other = placed_[b.Placed];
  // One instance serves the whole batch, so tint and lights must agree, while meshes and places
  // may differ.
  if (a.Loose)
    return one.Lights == other.Lights && TintOf(one) == TintOf(other) && !HasOwnValues(one) &&
           !HasOwnValues(other);
  // Tint and lights are written for each instance and may differ. The header holds one count of
  // rows and one of ways for the batch, so these must agree.
  return a.Part == b.Part && one.Mesh == other.Mesh && a.Material->Instancing() &&
         one.BoneRows.size() == other.BoneRows.size() && one.Ways.size() == other.Ways.size() &&
         !HasOwnValues(one) && !HasOwnValues(other);
}

void DrawList::Start(const Item& item) {
  batches_.push_back({&item, 0, instances_.AlignedEnd(), bones_.AlignedEnd()});
  const PlacedMesh& placed = placed_[item.Placed];
  // The header of the block of bones: rows for each instance, where the ways of the first one
  // begin, and how many each has. It must be written before the rows of the first instance.
  if (const std::size_t rows = RowsOf(placed))
    *bones_.Reserve(1) = Vec4(rows, ways_.Used(), placed.Ways.size(), 0);
}

// Joins the batch before it, or starts one.
void DrawList::AddLoose(const Item& item) {
  const PlacedMesh& placed = placed_[item.Placed];
  if (batches_.empty() || !ShareDraw(item, *batches_.back().Item)) {
    Start(item);
    // The place of each mesh goes into `AddCorners`, as one draw holds things from several places;
    // the shared instance therefore moves nothing.
    WriteInstance(placed, Mat4(1));
    batches_.back().FirstIndex = loose_.Indices();
  }
  if (placed.Shape) {
    loose_.AddPart(loose_.Shapes.PartsOf(*placed.Shape)[item.Part]);
  } else {
    std::uint32_t& corners = looseAt_[item.Placed];
    // Corners are added with the first part that comes; further parts of the same placing only add
    // indices to them.
    if (corners == NotLoose) corners = loose_.AddCorners(*placed.Mesh, placed.Places.front());
    loose_.AddPart(corners, *placed.Mesh, item.Part);
  }
  batches_.back().Indices = loose_.Indices() - batches_.back().FirstIndex;
}

void DrawList::BuildBatches() {
  batches_.clear();
  instances_.Clear();
  bones_.Clear();
  ways_.Clear();
  for (const Order& next : order_) {
    const Item& item = items_[next.Item];
    const PlacedMesh& placed = placed_[item.Placed];
    if (item.Loose) {
      AddLoose(item);
      continue;
    }
    const std::size_t rows = RowsOf(placed);
    // All the rows of a batch must fit in one block, after the vector of its header.
    const std::size_t most =
        rows > 0 ? std::min<std::size_t>(InstancesPerDraw, (BonesVectors - 1) / rows)
                 : InstancesPerDraw;
    if (batches_.empty() || !ShareDraw(item, *batches_.back().Item)) Start(item);
    for (const Mat4& place : placed.Places) {
      // A full batch is followed by another for the same item, with a header of its own.
      if (batches_.back().Instances == most) Start(item);
      WriteInstance(placed, place);
    }
  }
}

void DrawList::Submit(const SceneBlock& scene) {
  if (items_.empty()) return;
  Sort(scene.ViewProjection);
  BuildBatches();
  // Each drawing binds whole blocks, the last one too.
  instances_.Reserve(InstancesBlock / sizeof(Vec4));
  // Without this the range bound for the last batch would reach past the end of its buffer.
  bones_.Reserve(BonesVectors);
  sceneBuffer_.Fill(&scene, sizeof scene);
  gl.BindBufferBase(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Scene),
                    sceneBuffer_.DeviceName());
  instances_.Fill(instancesBuffer_);
  bones_.Fill(bonesBuffer_);
  loose_.Fill();
  // With no ways at all, each header counts zero of them, so the texture may stay as it was.
  if (ways_.Used() > 0) {
    ways_.Fill(waysTexture_);
    device.BindTexture(WaysUnit, waysTexture_.DeviceName());
  }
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
    // Own values are bound along with the material, so it is bound anew both for a thing that has
    // them and for the one after it.
    if (!bound || item.Material != bound->Material || item.Faded != bound->Faded ||
        skinned != boundSkinned || own || boundValues) {
      bindable = MaterialBinder::Bind(
          *item.Material, skinned ? Shader::Vertices::Skinned : Shader::Vertices::Placed,
          own ? placed.Values : nullptr, item.Faded);
      bound = &item;
      boundSkinned = skinned;
      boundValues = own;
    }
    // Asked only when the mesh changes; the answer holds for the batches that follow with the same
    // one.
    if (!item.Loose && placed.Mesh != boundMesh) drawable = placed.Mesh->Prepare();
    // Forgotten after loose triangles, so that the next mesh is prepared again even if it was the
    // last one before them.
    boundMesh = item.Loose ? nullptr : placed.Mesh;
    // What can't be bound or prepared is left out, and the rest is still drawn.
    if (!bindable || (!item.Loose && !drawable)) continue;
    gl.BindBufferRange(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Instances),
                       instancesBuffer_.DeviceName(), batch.InstancesAt, InstancesBlock);
    if (skinned)
      gl.BindBufferRange(GL_UNIFORM_BUFFER, static_cast<GLuint>(ShaderBlock::Bones),
                         bonesBuffer_.DeviceName(), batch.BonesAt, BonesBlock);
    if (item.Loose)
      loose_.Draw(batch.FirstIndex, batch.Indices);
    else
      placed.Mesh->DrawPart(item.Part, static_cast<int>(batch.Instances));
  }
}

}  // namespace engine
