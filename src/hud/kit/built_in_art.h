#pragma once

#include <filesystem>
#include <future>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/handle.h"
#include "engine/graphics/device_picture.h"
#include "engine/graphics/texture.h"

namespace hud {

// Pictures that came with the client, for the time before the game's files are there: PNG files in
// one folder. Main thread only.
class BuiltInArt {
 public:
  explicit BuiltInArt(std::filesystem::path folder) : folder_(std::move(folder)) {}

  // "Install/loading_default". None when it is missing or damaged, which is logged once; without
  // `wait` also while it is being read beside the frames.
  engine::Handle<engine::Texture> Find(std::string_view name, bool wait = true);
  bool IsReady(std::string_view name);  // that is done; the first call begins it
  // Whoever shows none of them any more gives their memory back. They are read anew when asked for.
  void Forget() { found_.clear(); }

 private:
  struct Entry {
    bool Known = false;
    std::unique_ptr<engine::Texture> Texture;
    std::future<engine::DevicePicture> Pending;
  };
  Entry& Ask(std::string_view name);

  std::filesystem::path folder_;
  std::map<std::string, Entry, std::less<>> found_;
};

}  // namespace hud
