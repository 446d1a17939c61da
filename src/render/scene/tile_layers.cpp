/*
 * Hands out layers of one texture array to paths and counts their users. `Take` finds or claims a
 * layer and starts a job in the pool that reads and decodes the picture; `FillNext`, called on the
 * main thread, puts one finished picture into its layer. When the layers run out, `MakeRoom`
 * replaces the array by one twice as large and reads all pictures in use again. Layer 0 keeps a
 * plain colour and stands for "no layer".
 */
#include "render/scene/tile_layers.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <exception>
#include <fmt/format.h>

#include "engine/log/log.h"
#include "gamedata/archives/game_archive.h"

namespace render {
namespace {

engine::DevicePicture Plain(int size, std::array<std::uint8_t, 3> color) {
  engine::DevicePicture picture{.width = size, .height = size};
  const std::array pixel{std::byte{color[0]}, std::byte{color[1]}, std::byte{color[2]},
                         std::byte{120}};
  // Fills all the smaller levels too, down to one pixel: 256 gives nine of them.
  for (int side = size; side > 0; side /= 2) {
    std::vector<std::byte>& level = picture.Levels.emplace_back(side * side * pixel.size());
    for (auto at = level.begin(); at != level.end(); at += pixel.size())
      std::ranges::copy(pixel, at);
  }
  return picture;
}

}  // namespace

TileLayers::TileLayers(std::shared_ptr<const gamedata::GameArchive> map, engine::ThreadPool& pool)
    : map_(std::move(map)), pool_(pool) {
  MakeRoom(First);
}

// The new array starts empty, so each layer in use is read anew. The loads under way are dropped
// first, as these reads take their place.
void TileLayers::MakeRoom(int layers) {
  pictures_ = engine::TextureArray::Make(
      Size, Size, layers,
      {.Wrap = engine::Wrap::Repeat, .Mipmaps = true, .Name = "ground pictures"});
  pictures_->Fill(0, Plain(Size, {0x8C, 0x9A, 0x52}));
  layers_.resize(static_cast<std::size_t>(layers));
  loading_.clear();
  for (std::size_t i = 1; i < layers_.size(); ++i)
    if (layers_[i].Users > 0) Read(static_cast<std::uint8_t>(i));
}

void TileLayers::Read(std::uint8_t layer) {
  const std::string& path = layers_[layer].Path;
  static const engine::DevicePicture waiting = Plain(Size, {0x9A, 0x94, 0x68});
  pictures_->Fill(layer, waiting);
  // The job holds its own copies of archive pointer and path and doesn't touch this object, whose
  // layers may change or move meanwhile.
  loading_.push_back({layer, path, pool_.Run([map = map_, path] {
                        std::optional<engine::DevicePicture> picture;
                        if (map)
                          if (const auto bytes = map->TryReadFile(path))
                            picture = engine::DevicePicture::OfGamePicture(*bytes, false, true);
                        return picture;
                      })});
}

// Waits for all the loads, so that `FillNext` finds each one ready and the pictures are back on
// return.
void TileLayers::Restore() {
  MakeRoom(static_cast<int>(layers_.size()));
  for (const Load& load : loading_) load.Picture.wait();
  while (FillNext()) {
  }
}

std::uint8_t TileLayers::Take(const std::string& path) {
  if (path.empty()) return 0;
  // The search skips layer 0, so 0 can mean that nothing was found.
  const auto find = [&](auto fits) {
    const auto found = std::find_if(layers_.begin() + 1, layers_.end(), fits);
    return found == layers_.end() ? 0 : static_cast<std::uint8_t>(found - layers_.begin());
  };
  const auto isFree = [](const Layer& layer) { return layer.Users == 0; };
  std::uint8_t layer = find([&](const Layer& each) { return each.Users > 0 && each.Path == path; });
  if (layer == 0) {
    // Grows from 16 over 32 and 64 to 128, which still fits the byte that names a layer. With all
    // of them in use the answer is 0, which `Release` ignores.
    if (find(isFree) == 0 && layers_.size() < Most) MakeRoom(static_cast<int>(layers_.size()) * 2);
    layer = find(isFree);
    if (layer == 0) return 0;
    layers_[layer].Path = path;
    Read(layer);
  }
  ++layers_[layer].Users;
  return layer;
}

// The path stays, but a layer without users isn't found by it: the next `Take` reads the picture
// again.
void TileLayers::Release(std::uint8_t layer) {
  if (layer > 0) --layers_[layer].Users;
}

bool TileLayers::FillNext() {
  const auto ready = std::ranges::find_if(loading_, [](const Load& load) {
    return load.Picture.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  if (ready == loading_.end()) return false;
  // Taken out of the list before `get`, which may throw what went wrong in the job. A failed load
  // is thus gone as well, its layer keeps the waiting colour, and the answer is still true, as one
  // load was dealt with.
  Load load = std::move(*ready);
  loading_.erase(ready);
  const Layer& layer = layers_[load.Layer];
  try {
    const auto picture = load.Picture.get();
    if (!picture) throw std::runtime_error("it is missing");
    // The layer may be another picture's by now.
    if (layer.Users > 0 && layer.Path == load.Path) pictures_->Fill(load.Layer, *picture);
  } catch (const std::exception& error) {
    engine::LogWarning(fmt::format("Picture of the ground {}: {}", load.Path, error.what()));
  }
  return true;
}

}  // namespace render
