/*
 * Gathers cursor pictures by their number and turns them into textures on demand. Read fills the
 * map from the program file, or from the client's own files if the plain pointer isn't found
 * there; TextureOf then makes each texture at its first use.
 */
#include "hud/overlay/pointer_pictures.h"

#include <exception>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/platform/files.h"

namespace hud {

namespace {

struct OwnPicture {
  int Shape;
  engine::Vec2 Hotspot;
};
// The hotspot is the point of the picture, from its upper left corner, that lies on the spot
// pointed at.
constexpr OwnPicture OwnPictures[] = {{149, {2, 1}}, {150, {11, 10}}, {152, {2, 26}}, {161, {0, 0}},
                                      {166, {0, 0}}, {174, {3, 22}},  {175, {2, 1}}};

}  // namespace

void PointerPictures::Read(const std::filesystem::path& program) {
  // Set before anything can fail, so AnyRead is true after a failed try as well.
  read_ = true;
  try {
    if (const auto bytes = engine::ReadFileIfThere(program))
      images_ = gamedata::ParseClientCursors(*bytes);
    else
      engine::LogGame(
          fmt::format("Cursor: no {}, the embedded cursors are used", program.string()));
  } catch (const std::exception& error) {
    // Only logged: the client's own pictures are still tried below.
    engine::LogGame(fmt::format("Cursor: {}", error.what()));
  }
  if (images_.contains(pointer_shape::Plain)) return;
  for (const OwnPicture& one : OwnPictures) {
    const auto file = engine::ReadFileIfThere(own_ / fmt::format("Cursors/{}.png", one.Shape));
    auto picture = file ? engine::DecodePicture(*file) : std::nullopt;
    // Leaves a picture already read from the program as it is, and passes over files that are
    // missing or can't be decoded.
    if (picture) images_.try_emplace(one.Shape, std::move(*picture), one.Hotspot);
  }
}

const gamedata::CursorImage* PointerPictures::Find(int shape) const {
  const auto found = images_.find(shape);
  return found == images_.end() ? nullptr : &found->second;
}

engine::Handle<engine::Texture> PointerPictures::TextureOf(int shape) {
  const gamedata::CursorImage* image = Find(shape);
  if (!image) return {};
  std::unique_ptr<engine::Texture>& texture = textures_[shape];
  // Made again when the texture is no longer valid; the picture stays in memory for that.
  if (!texture || !texture->StillValid())
    texture = engine::Texture::FromPicture(image->Picture,
                                           {.Name = fmt::format("phone cursor 0x{:x}", shape)});
  return *texture;
}

}  // namespace hud
