#pragma once

#include <filesystem>
#include <map>
#include <memory>

#include "engine/core/handle.h"
#include "engine/graphics/texture.h"
#include "gamedata/formats/client_cursors.h"

namespace hud {

// What the pointer says of whatever it rests on, by the game's numbers.
namespace pointer_shape {
inline constexpr int None = -1, Plain = 149, Attack = 150, Talk = 152, PickUp = 174;
}

// The pictures of the pointer: those of the game's program for Windows, else the client's own. Read
// when they are first needed; main thread only.
class PointerPictures {
 public:
  // `own`: the folder with the client's.
  explicit PointerPictures(std::filesystem::path own) : own_(std::move(own)) {}

  void Read(const std::filesystem::path& program);  // tells the log what is wrong with it
  bool AnyRead() const { return read_; }
  std::size_t Count() const { return images_.size(); }

  const gamedata::CursorImage* Find(int shape) const;  // null: there is none
  engine::Handle<engine::Texture> TextureOf(int shape);

 private:
  std::filesystem::path own_;
  bool read_ = false;
  std::map<int, gamedata::CursorImage> images_;
  std::map<int, std::unique_ptr<engine::Texture>> textures_;
};

}  // namespace hud
