#pragma once

#include <ctime>
#include <filesystem>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/routine.h"
#include "engine/graphics/picture_writer.h"

namespace features {

// A picture of the screen whenever the Print key goes down. On an object of its own; main thread
// only.
class Screenshots : public engine::Component {
 public:
  // The first folder that lets itself be written to has them.
  explicit Screenshots(std::vector<std::filesystem::path> folders) : folders_(std::move(folders)) {}

  void OnFrame() override;

  // An empty file with a name that nobody else has. Throws when there can't be one.
  static std::filesystem::path Reserve(const std::filesystem::path& folder, const std::tm& now);

 private:
  engine::Routine Take();

  std::vector<std::filesystem::path> folders_;
  engine::PictureWriter writer_;
};

}  // namespace features
