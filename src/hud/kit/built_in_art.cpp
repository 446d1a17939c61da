/*
 * Loads pictures by name from a folder, reading and decoding on another thread. `Ask` starts a
 * read, `IsReady` looks whether it is over, and `Find` makes the texture on the caller's thread.
 */
#include "hud/kit/built_in_art.h"

#include <chrono>
#include <stdexcept>

#include "engine/graphics/picture.h"
#include "engine/log/app_log.h"
#include "engine/platform/files.h"
#include "engine/platform/thread_pool.h"

namespace hud {
namespace {

engine::DevicePicture Read(const std::filesystem::path& file) {
  const auto picture = engine::DecodePicture(engine::ReadFile(file));
  if (!picture) throw std::runtime_error("no picture");
  return engine::DevicePicture::Of(*picture, false);
}

}  // namespace

BuiltInArt::Entry& BuiltInArt::Ask(std::string_view name) {
  // One thread shared by all objects of this class, so files are read one after another.
  static engine::ThreadPool readers("Built-in art", 1);
  auto found = found_.find(name);
  if (found == found_.end()) found = found_.emplace(name, Entry()).first;
  Entry& entry = found->second;
  // A texture that is no longer valid is read again. A failed read leaves none, so it isn't
  // repeated at every call.
  const bool lost = entry.Texture && !entry.Texture->StillValid();
  if (lost || !entry.Known) {
    entry.Known = true;
    entry.Texture = nullptr;
    entry.Pending = readers.Run([file = folder_ / (found->first + ".png")] { return Read(file); });
  }
  return entry;
}

// Asking also starts the read. A picture that failed counts as ready, since nothing is left to
// wait for.
bool BuiltInArt::IsReady(std::string_view name) {
  const Entry& entry = Ask(name);
  return !entry.Pending.valid() ||
         entry.Pending.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

engine::Handle<engine::Texture> BuiltInArt::Find(std::string_view name, bool wait) {
  if (!wait && !IsReady(name)) return {};
  Entry& entry = Ask(name);
  if (!entry.Pending.valid()) return entry.Texture.get();
  try {
    // With `wait` this blocks until the read is over. An exception from `Read` comes out here too
    // and becomes a warning and an empty handle.
    entry.Texture =
        engine::Texture::FromDevicePicture(entry.Pending.get(), {.Name = std::string(name)});
  } catch (const std::exception& error) {
    engine::LogGameWarning("built-in art " + std::string(name) + ": " + error.what());
  }
  return entry.Texture.get();
}

}  // namespace hud
