#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"
#include "engine/graphics/device_picture.h"
#include "engine/graphics/texture.h"
#include "engine/platform/thread_pool.h"

namespace gamedata {

class GameArchive;

// Textures made from the pictures of one archive, each path's once. What is missing or damaged is
// remembered as well, and logged once. After a lost graphics device they are filled again. Main
// thread only.
class TextureCache {
 public:
  // `kind` begins the log line of a damaged picture.
  TextureCache(std::string kind, engine::TextureSettings settings, engine::ThreadPool& pool);

  // From another archive on everything is new: textures end, and handles to them read as none.
  void Use(std::shared_ptr<const GameArchive> archive);
  void Clear();

  // None when it's missing or damaged.
  engine::Handle<engine::Texture> Get(std::string_view path);
  // The same, but none too while it's being decoded aside.
  engine::Handle<engine::Texture> GetWhenReady(std::string_view path);
  void Request(std::string_view path);  // reads and decodes it aside
  bool IsReady(std::string_view path);  // the same; true: `Get` won't wait for that
  bool IsPending(std::string_view path) { return Find(path).Pending.valid(); }
  void Forget(std::string_view path);  // its texture ends; asked for again, it is made anew
  void ForgetFolder(std::string_view folder);
  int Pump(int atMost);  // makes textures of what is ready; answers how many
  // From now on pictures wider or higher than this lose their finest mipmap, and those twice as
  // large the next as well, at most `halvings` of them: a sheet that many things share stays
  // readable. Those that are there already follow as they are pumped, and show as before meanwhile.
  struct Detail {
    int MostSide = 0;  // 0: all are whole
    int Halvings = 0;
    bool operator==(const Detail&) const = default;
  };
  void SetDetail(const Detail& detail);
  bool IsRefining() const;  // some of those are still to follow

 private:
  using Loaded = std::optional<engine::DevicePicture>;
  struct Entry;
  using Spelled = std::pair<const std::string, std::shared_ptr<Entry>>;
  struct Entry {
    std::string Path;
    const Spelled* Next = nullptr;  // what was asked for after it
    bool Known = false;             // found out, be it that there is none
    std::unique_ptr<engine::Texture> Texture;
    std::future<Loaded> Pending;
  };
  struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const {
      return std::hash<std::string_view>()(text);
    }
  };

  Entry& Find(std::string_view path);
  const Spelled& LookUp(std::string_view path);
  void Begin(const std::shared_ptr<Entry>& entry);  // reads and decodes it aside
  void Restore();
  static void Forget(Entry& entry);
  bool MayUpload();
  void Finish(Entry& entry, const std::function<Loaded()>& load);
  struct Way {  // from a file to what the device takes
    bool AsBlocks, Mipmaps;
    TextureCache::Detail Detail;
  };
  TextureCache::Way WayNow() const;
  static Loaded Load(const GameArchive& archive, const std::string& path, const Way& way);

  std::string kind_;
  engine::TextureSettings settings_;
  engine::ThreadPool& pool_;
  Detail detail_;
  std::shared_ptr<const GameArchive> archive_;
  // All spellings of a path share one entry.
  std::unordered_map<std::string, std::shared_ptr<Entry>, Hash, std::equal_to<>> entries_;
  const Spelled* last_ = nullptr;              // that was asked for
  std::vector<std::shared_ptr<Entry>> asked_;  // holds all that are `Pending`
  std::int64_t uploadFrame_ = -1;
  std::size_t bytesBefore_ = 0;  // of all textures, when that frame began to upload
  engine::Subscription restored_;
};

}  // namespace gamedata
