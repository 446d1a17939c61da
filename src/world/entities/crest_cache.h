#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <unordered_map>
#include <utility>

#include "engine/core/callback.h"
#include "engine/core/geometry.h"
#include "engine/graphics/texture.h"
#include "engine/platform/files.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace engine {
class Gui;
}
namespace net {
struct AskCrest;
enum class CrestKind : std::uint32_t;
struct CrestReceived;
}  // namespace net

namespace world {

// Whose crests somebody carries. With a stamp of 0 whichever the server has.
struct CrestEntry {
  std::string GuildName;
  std::uint32_t GuildId = 0, GuildStamp = 0;
  std::uint32_t UnionId = 0, UnionStamp = 0;  // of any guild in that union; 0: none
};

// The guild and union crests of those in view. Each is asked of the server when it is first drawn;
// until the answer comes the one of an earlier run shows.
class CrestCache final : public EntityService {
 public:
  explicit CrestCache(const EntityScope& scope) : scope_(scope) {}

  engine::Callback<bool(const net::AskCrest&)> Ask;  // whether it could be sent
  engine::Callback<engine::Path()> Folder;           // of this server's crests; empty: keeps none

  struct Carrier {
    std::uint32_t UniqueId;
    CrestEntry Crests;
  };
  // `own`: of the own character, if it is in a guild.
  void ApplyCrestList(std::span<const Carrier> carriers, const CrestEntry* own);
  // Only of somebody in view, or of oneself.
  void Remember(std::uint32_t uniqueId, const CrestEntry& crests);
  void Receive(const net::CrestReceived& crest);
  void DropPictures();  // other servers have others

  // Left of the line that names the guild, as high as that.
  void DrawCrest(engine::Gui& gui, std::uint32_t uniqueId, engine::Rect line);

  void Came(EntityRecord& entity) override;
  void Forget(std::uint32_t uniqueId) override { crests_.erase(uniqueId); }

 private:
  using Key = std::pair<std::uint32_t, net::CrestKind>;
  struct Picture {
    std::unique_ptr<engine::Texture> Shown;  // none: without a crest, or not known yet
    std::uint32_t Stamp = 0;
    bool Read = false;                      // from the folder
    std::optional<std::uint32_t> AskedFor;  // a stamp
  };
  engine::Handle<engine::Texture> Find(Key key, std::uint32_t stamp);
  // By what he shows now: whoever has changed his guild carries another one.
  const CrestEntry* EntryOf(std::uint32_t uniqueId);  // null: he is in none
  void Put(Picture& picture, std::uint32_t stamp, engine::ByteView bytes);
  engine::Path FileOf(Key key) const;  // empty: none

  const EntityScope& scope_;
  std::unordered_map<std::uint32_t, CrestEntry> crests_;  // by whoever carries them
  std::map<Key, Picture> pictures_;
};

}  // namespace world
