#include "hud/kit/built_in_art.h"

#include <stdexcept>

#include "engine/graphics/picture.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"

namespace hud {

std::unique_ptr<engine::Texture> BuiltInArt::Load(const std::string& name) const {
  try {
    const auto picture = engine::DecodePicture(engine::ReadFile(folder_ / (name + ".png")));
    if (!picture) throw std::runtime_error("no picture");
    return engine::Texture::FromPicture(*picture, {.Name = name});
  } catch (const std::exception& error) {
    engine::LogWarning("[Tornvale] built-in art " + name + ": " + error.what());
    return nullptr;
  }
}

engine::Handle<engine::Texture> BuiltInArt::Find(std::string_view name) {
  auto found = found_.find(name);
  const bool lost = found != found_.end() && found->second && !found->second->StillValid();
  if (found == found_.end()) found = found_.emplace(name, Load(std::string(name))).first;
  if (lost) found->second = Load(found->first);
  return found->second.get();
}

}  // namespace hud
