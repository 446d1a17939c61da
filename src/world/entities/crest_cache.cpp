/*
 * Keeps two things apart: who carries which crest, in `crests_`, and the pictures, in `pictures_`,
 * which carriers of the same crest share. Drawing drives the loading: DrawCrest looks up the
 * carrier's entry, and Find takes the picture from memory, then from the folder, and asks the
 * server if its stamp is not the wanted one. Receive later replaces the picture and writes it to
 * the folder for another run.
 */
#include "world/entities/crest_cache.h"

#include <algorithm>
#include <filesystem>
#include <fmt/format.h>
#include <functional>
#include <vector>

#include "engine/graphics/picture.h"
#include "engine/gui/gui.h"
#include "engine/log/log.h"
#include "net/records/guild.h"

namespace world {

namespace {

constexpr std::uint64_t MostPixels = 256 * 256;  // small files can hold huge pictures
constexpr float Gap = 0.12f;                     // between crest and text, of the height
constexpr std::size_t MostPictures = 128, MostFiles = 400;

// Some more than needed, so that not each new one deletes.
void DeleteOldest(const engine::Path& folder) {
  std::vector<engine::Path> files = engine::ListFiles(folder, "*.crest");
  // With 401 files the newest 300 stay and 101 go, so about a hundred more can come before the
  // next sorting.
  if (files.size() <= MostFiles) return;
  std::error_code gone;
  // Newest first. The error code keeps a file that vanishes meanwhile from throwing; its time then
  // counts as the earliest, which puts it at the end.
  std::ranges::sort(files, std::greater(), [&](const engine::Path& file) {
    return std::filesystem::last_write_time(file, gone);
  });
  for (std::size_t i = MostFiles * 3 / 4; i < files.size(); ++i)
    std::filesystem::remove(files[i], gone);
}

// By oneself or somebody in view.
bool IsCarried(const std::unordered_map<std::uint32_t, CrestEntry>& carriers,
               const std::pair<std::uint32_t, net::CrestKind>& crest) {
  const bool ofGuild = crest.second == net::CrestKind::Guild;
  return std::ranges::any_of(carriers, [&](const auto& one) {
    return (ofGuild ? one.second.GuildId : one.second.UnionId) == crest.first;
  });
}

}  // namespace

void CrestCache::ApplyCrestList(std::span<const Carrier> carriers, const CrestEntry* own) {
  for (const Carrier& one : carriers) Remember(one.UniqueId, one.Crests);
  if (own && scope_.OwnUniqueId != 0) Remember(scope_.OwnUniqueId, *own);
}

void CrestCache::Remember(std::uint32_t uniqueId, const CrestEntry& crests) {
  // Without a guild name nothing is stored, and an entry already there stays as it is.
  if (crests.GuildName.empty()) return;
  if (scope_.IsOwn(uniqueId) || scope_.Entities.Find(uniqueId)) crests_[uniqueId] = crests;
}

void CrestCache::Came(EntityRecord& entity) {
  // Called for its side effect: it makes the entry from the spawn record, so that a crest of this
  // entity counts as carried before it is first drawn.
  EntryOf(entity.UniqueId());
}

const CrestEntry* CrestCache::EntryOf(std::uint32_t uniqueId) {
  auto known = crests_.find(uniqueId);
  if (const Figure* carrier = scope_.FigureOf(uniqueId)) {
    const net::SpawnRecord& look = carrier->Spawn;
    const bool isUnited = !look.UnionName.empty();
    // The spawn record names the union but has no id for it, so only being in one or not can be
    // compared. On a difference the old entry and its stamps go, and the new one starts with
    // stamps of 0. The guild's own id then serves as the union's, since any guild in it will do.
    if (known == crests_.end() || known->second.GuildId != look.GuildId ||
        (known->second.UnionId != 0) != isUnited) {
      crests_.erase(uniqueId);
      if (look.GuildId != 0)
        Remember(uniqueId, {.GuildName = look.GuildName,
                            .GuildId = look.GuildId,
                            .UnionId = isUnited ? look.GuildId : 0});
      known = crests_.find(uniqueId);
    }
  }
  return known == crests_.end() ? nullptr : &known->second;
}

engine::Path CrestCache::FileOf(Key key) const {
  const engine::Path folder = Folder();
  if (folder.empty()) return {};
  // The kind is part of the name because a guild's id can stand for its union as well.
  return folder / fmt::format("{}-{}.crest", key.first, static_cast<int>(key.second));
}

void CrestCache::Put(Picture& picture, std::uint32_t stamp, engine::ByteView bytes) {
  const auto decoded = engine::DecodePicture(bytes, MostPixels);
  // A picture that can't be decoded shows nothing but keeps its stamp, so the same broken one
  // isn't asked for again under that stamp.
  picture.Shown = decoded ? engine::Texture::FromPicture(*decoded, {.Name = "crest"}) : nullptr;
  picture.Stamp = stamp;
}

// A new stamp of theirs comes unasked.
void CrestCache::Receive(const net::CrestReceived& crest) {
  const Key key{crest.GuildId, crest.Kind};
  if (!IsCarried(crests_, key)) return;
  Picture& picture = pictures_[key];
  // Counts as read, or the next Find would put the older file over what has just come.
  picture.Read = true;
  Put(picture, crest.Stamp, crest.Picture);
  const engine::Path file = FileOf(key);
  if (file.empty()) return;
  try {
    // The file is the stamp in little-endian order, then the picture as received. Find reads it
    // back in the same way.
    engine::Bytes kept(sizeof crest.Stamp);
    engine::StoreLittle(kept.data(), crest.Stamp);
    kept.insert(kept.end(), crest.Picture.begin(), crest.Picture.end());
    engine::MakeFolders(file.parent_path());
    engine::WriteFile(file, kept);  // half a picture reads as none
    DeleteOldest(file.parent_path());
  } catch (const std::exception&) {
    // A full or locked disk costs only the file; the picture is already in memory and shows.
    engine::LogException();
  }
}

void CrestCache::DropPictures() {
  pictures_.clear();
}

engine::Handle<engine::Texture> CrestCache::Find(Key key, std::uint32_t stamp) {
  if (key.first == 0) return {};
  // Makes room only when a new key comes, and drops just what nobody carries. If all are carried
  // the map grows past the limit.
  if (pictures_.size() >= MostPictures && !pictures_.contains(key))
    std::erase_if(pictures_, [this](const auto& one) { return !IsCarried(crests_, one.first); });
  Picture& picture = pictures_[key];
  // A texture that is no longer valid resets the whole record, so that the file is read and the
  // server asked again.
  if (picture.Shown && !picture.Shown->StillValid()) picture = {};
  // The folder is tried once for each record, whether or not it has the file. A file with no more
  // than a stamp is ignored.
  if (!std::exchange(picture.Read, true))
    if (const auto kept = engine::ReadFileIfThere(FileOf(key)); kept && kept->size() > sizeof stamp)
      Put(picture, engine::LoadLittle<std::uint32_t>(kept->data()),
          engine::ByteView(*kept).subspan(sizeof stamp));
  // A stamp of 0 never matches, so it asks once for whatever there is. AskedFor is set only if the
  // question could be sent; otherwise the next drawing tries again. Meanwhile the older picture is
  // returned.
  const bool isNewest = stamp != 0 && stamp == picture.Stamp;
  if (!isNewest && picture.AskedFor != stamp && Ask({key.first, key.second}))
    picture.AskedFor = stamp;
  return picture.Shown ? engine::Handle(*picture.Shown) : engine::Handle<engine::Texture>();
}

void CrestCache::DrawCrest(engine::Gui& gui, std::uint32_t uniqueId, engine::Rect line) {
  const CrestEntry* entry = EntryOf(uniqueId);
  if (!entry) return;
  const CrestEntry& crests = *entry;
  float left = line.x;
  const auto draw = [&](const engine::Handle<engine::Texture>& crest) {
    if (!crest) return;
    // Each crest that exists moves further left: with a line at x 100 and 20 high, the guild's
    // stands at 77.6 and the union's at 55.2. Without a guild picture the union's takes the first
    // place.
    left -= line.height * (1 + Gap);
    gui.Draw(crest, {left, line.y, line.height, line.height}, {.KeepAspect = true});
  };
  draw(Find({crests.GuildId, net::CrestKind::Guild}, crests.GuildStamp));
  draw(Find({crests.UnionId, net::CrestKind::Union}, crests.UnionStamp));
}

}  // namespace world
