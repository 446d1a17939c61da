#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/handle.h"
#include "engine/graphics/texture.h"

namespace hud {

// Pictures that came with the client, for the time before the game's files are there: PNG files in
// one folder. Main thread only.
class BuiltInArt {
 public:
  explicit BuiltInArt(std::filesystem::path folder) : folder_(std::move(folder)) {}

  // "Install/loading_default". None when it is missing or damaged, which is logged once.
  engine::Handle<engine::Texture> Find(std::string_view name);

 private:
  std::unique_ptr<engine::Texture> Load(const std::string& name) const;

  std::filesystem::path folder_;
  std::map<std::string, std::unique_ptr<engine::Texture>, std::less<>> found_;
};

}  // namespace hud
