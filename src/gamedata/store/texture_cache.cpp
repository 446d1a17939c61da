/*
 * Makes textures from one archive's pictures and keeps them by path. Reading and decoding run
 * either at once in `Get` or in the pool after `Begin`; the texture itself is made in `Finish`, on
 * the main thread. An entry goes from unknown over pending to known, and may be pending again
 * while its texture still shows, for another detail or a restored device. `asked_` lists the
 * entries with work under way, which `Pump` and `Restore` collect.
 */
#include "gamedata/store/texture_cache.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "engine/graphics/display.h"
#include "engine/graphics/picture_counters.h"
#include "engine/graphics/render_world.h"
#include "engine/log/app_log.h"
#include "gamedata/archives/archive_path.h"
#include "gamedata/archives/game_archive.h"

namespace gamedata {
namespace {

template <class Value>
bool HasValue(const std::future<Value>& future) {
  // `wait_for` needs a valid future, so that is checked first. A job that failed counts as ready
  // too; its exception comes out of `get`.
  return future.valid() && future.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace

TextureCache::TextureCache(std::string kind, engine::TextureSettings settings,
                           engine::ThreadPool& pool)
    : kind_(std::move(kind)), settings_(std::move(settings)), pool_(pool) {
  if (engine::Display* display = engine::Display::Current())
    restored_ = display->DeviceRestored.Subscribe([this] { Restore(); });
}

void TextureCache::Use(std::shared_ptr<const GameArchive> archive) {
  // The same archive again keeps all textures.
  if (archive == archive_) return;
  archive_ = std::move(archive);
  Clear();
}

void TextureCache::Clear() {
  // `last_` points into `entries_`, so it must not outlive them. Jobs still running hold their own
  // archive, and their results are dropped.
  last_ = nullptr;
  entries_.clear();
  asked_.clear();
}

// Each frame asks for the same pictures in the same order, so the next one is mostly known.
TextureCache::Entry& TextureCache::Find(std::string_view path) {
  // `Next` and `last_` may be plain pointers, as the map's nodes stay where they are when it grows
  // and are removed only by `Clear`.
  const Spelled* found = last_ ? last_->second->Next : nullptr;
  if (!found || found->first != path) {
    if (last_ && last_->first == path) return *last_->second;
    found = &LookUp(path);
    // Corrects the guess, so the next round in this order needs no lookup here.
    if (last_) last_->second->Next = found;
  }
  last_ = found;
  return *found->second;
}

const TextureCache::Spelled& TextureCache::LookUp(std::string_view path) {
  const auto spelled = entries_.find(path);
  if (spelled != entries_.end()) return *spelled;
  std::string normalized = NormalizePath(path);
  // The entry is kept under its normalized path, then under the spelling asked for. If both are
  // the same, `emplace` changes nothing and gives the existing node.
  auto& entry = entries_[normalized];
  if (!entry) entry = std::make_shared<Entry>(Entry{.Path = std::move(normalized)});
  return *entries_.emplace(path, entry).first;
}

TextureCache::Way TextureCache::WayNow() const {
  const engine::Display& display = *engine::Display::Current();
  // Collected on the main thread and handed to the job by value, so `Load` needn't look at the
  // display or `detail_`.
  return {display.Abilities().BlockTextures, settings_.Mipmaps && !display.IsBlind(), detail_};
}

TextureCache::Loaded TextureCache::Load(const GameArchive& archive, const std::string& path,
                                        const Way& way) {
  const auto file = archive.TryReadFile(path);
  if (!file) return {};
  auto picture = engine::DevicePicture::OfGamePicture(*file, way.AsBlocks, way.Mipmaps);
  const auto& [most, halvings] = way.Detail;
  // With a limit of 256 and 2 halvings, a side of 2048 ends at 512, one of 512 at 256, and one of
  // 256 stays.
  for (int i = 0; i < halvings && std::max(picture.width, picture.height) > most; ++i)
    picture.Halve();
  return picture;
}

void TextureCache::SetDetail(const Detail& detail) {
  // The new detail is stored either way; only a real change starts work.
  if (std::exchange(detail_, detail) == detail) return;
  // Comparing with the normalized path takes each entry once, however many spellings it has.
  // Pictures known to be missing are not read again.
  for (const auto& [path, entry] : entries_)
    if (path == entry->Path && (entry->Texture || entry->Pending.valid())) Begin(entry);
}

bool TextureCache::IsRefining() const {
  return std::ranges::any_of(
      asked_, [](const auto& entry) { return entry->Texture && entry->Pending.valid(); });
}

void TextureCache::Finish(Entry& entry, const std::function<Loaded()>& load) {
  // Set before loading, so a failure is remembered and not tried again at each request.
  entry.Known = true;
  engine::TextureSettings settings = settings_;
  settings.Name = entry.Path;
  try {
    const Loaded picture = load();
    auto made = picture ? engine::Texture::FromDevicePicture(*picture, settings) : nullptr;
    // An existing texture takes over the new content and stays the same object, so handles to it
    // still hold. If loading throws, the old texture is left as it was.
    if (made && entry.Texture)
      entry.Texture->Become(std::move(made));
    else
      entry.Texture = std::move(made);
  } catch (const std::exception& error) {
    engine::LogGameWarning("" + kind_ + " " + entry.Path + ": " + error.what());
  }
}

engine::Handle<engine::Texture> TextureCache::Get(std::string_view path) {
  Entry& entry = Find(path);
  // Comes before the check for `Pending`, so a texture being refined is given as it is, without
  // waiting.
  if (entry.Texture) return entry.Texture.get();
  if (entry.Pending.valid())
    Finish(entry, [&] { return entry.Pending.get(); });
  else if (!entry.Known && archive_)
    Finish(entry, [&] { return Load(*archive_, entry.Path, WayNow()); });
  return entry.Texture.get();
}

engine::Handle<engine::Texture> TextureCache::GetWhenReady(std::string_view path) {
  Entry& entry = Find(path);
  if (entry.Known) return entry.Texture.get();
  if (!IsReady(path)) return {};
  // Reached with nothing pending only when there is no archive, and then `Get` answers none.
  return !entry.Pending.valid() || MayUpload() ? Get(path) : engine::Handle<engine::Texture>();
}

// Many pictures may be ready at once, as when the interface comes: a frame takes some of them.
bool TextureCache::MayUpload() {
  // The limit is 2 MiB a frame, checked before each upload. With pictures of 1.5 MiB, two pass and
  // the third waits. The first one asked for in a frame passes whatever its size, so large
  // pictures can't get stuck.
  constexpr std::size_t MostBytes = 2 << 20;
  const std::int64_t frame = engine::renderWorld.Frame();
  if (std::exchange(uploadFrame_, frame) != frame) bytesBefore_ = engine::Texture::LiveBytes();
  return engine::Texture::LiveBytes() < bytesBefore_ + MostBytes;
}

bool TextureCache::IsReady(std::string_view path) {
  Request(path);
  const Entry& entry = Find(path);
  return entry.Texture || !entry.Pending.valid() || HasValue(entry.Pending);
}

void TextureCache::Request(std::string_view path) {
  Entry& entry = Find(path);
  if (entry.Known || entry.Pending.valid() || !archive_) return;
  // `Get` takes results without touching `asked_`, so entries that are done are dropped here.
  std::erase_if(asked_, [](const auto& one) { return !one->Pending.valid(); });
  // `Find` has put this spelling into the map, so the search succeeds.
  Begin(entries_.find(path)->second);
}

void TextureCache::Begin(const std::shared_ptr<Entry>& entry) {
  asked_.push_back(entry);
  // Counts no longer than it takes to read: whoever asked may never come back for it.
  entry->Pending =
      pool_.Run([archive = archive_, name = entry->Path, way = WayNow(),
                 waiting = std::make_unique<engine::Counted>(engine::picturesWaitedFor)]() mutable {
        const auto counted = std::move(waiting);
        return Load(*archive, name, way);
      });
}

void TextureCache::Forget(Entry& entry) {
  // The entry itself stays in the map, because `last_` and `Next` may point to its node.
  entry.Texture = nullptr;
  entry.Known = false;
  entry.Pending = {};
}

// All at once: the player comes back to a complete picture.
void TextureCache::Restore() {
  // Entries with several spellings are begun once, as the second visit finds them pending.
  for (const auto& [path, entry] : entries_)
    if (entry->Texture && !entry->Pending.valid()) Begin(entry);
  // Waits for each job. The list is emptied first, and an entry that stands in it twice is
  // finished once.
  for (const auto& entry : std::exchange(asked_, {}))
    if (entry->Pending.valid()) Finish(*entry, [&] { return entry->Pending.get(); });
}

void TextureCache::Forget(std::string_view path) {
  Forget(Find(path));
}

void TextureCache::ForgetFolder(std::string_view folder) {
  // Compares normalized paths, so `folder` has to be spelled that way too.
  for (const auto& [path, entry] : entries_)
    if (entry->Path.starts_with(folder)) Forget(*entry);
}

int TextureCache::Pump(int atMost) {
  int made = 0;
  std::erase_if(asked_, [&](const std::shared_ptr<Entry>& entry) {
    // Keeps what is still being decoded and what goes beyond `atMost`. Pictures that turn out
    // damaged count as made.
    if (entry->Pending.valid() && (made >= atMost || !HasValue(entry->Pending))) return false;
    if (!entry->Pending.valid()) return true;  // somebody has got it meanwhile
    Finish(*entry, [&] { return entry->Pending.get(); });
    ++made;
    return true;
  });
  return made;
}

}  // namespace gamedata
