#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "engine/platform/worker.h"
#include "gamedata/file_layouts.h"
#include "gamedata/format_keys.h"
#include "gamedata/store/game_fonts.h"
#include "gamedata/store/game_load.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"

namespace gamedata {

enum class StoreState : std::uint8_t { NotLoaded, Loading, Ready, MediaMissing, Failed };

// The one store of the game's data: loads it beside the frames, and replaces it as a whole when it
// changes. The app makes it at start and keeps it. Main thread, where nothing else is said.
//
// Rows, texts and archives got from here live until a `Tick` puts new ones in their place: whoever
// keeps something built from them compares `Generation`, and who works on another thread holds a
// `Snapshot`.
class GameDataContext {
 public:
  static constexpr bool RunsInBackground = false;

  struct Settings {
    std::function<GamePlaces()> Places;  // asked before each load
    FormatKeys Keys;
    CheckLayersCall CheckLayers;
    bool AllMipmaps = false;
  };
  GameDataContext(Settings settings, engine::TextEngine& texts);
  ~GameDataContext();  // stops a running load

  void BeginLoad(TextLanguage language);  // nothing while one runs
  // After the files have changed; the old data stay in use until the new ones are complete.
  void ReloadAfterPatch(TextLanguage language);
  // Nothing but the texts are read again.
  void ChangeLanguage(TextLanguage language);
  // Lets go of the files, so that they can be replaced; false while a load runs.
  bool Unload();
  // Once a frame, before anything asks for data: publishes what has been loaded.
  void Tick();

  StoreState State() const { return state_; }
  std::string Status() const;  // a line to show
  float Progress() const;      // 0 to 1
  bool IsReloading() const { return load_ && state_ == StoreState::Ready; }
  TextLanguage Language() const { return language_; }
  std::uint32_t Generation() const { return generation_; }  // rises with each new data

  // While it lives, whatever was built from the data counts as outdated. For checks.
  class Outdated {
   public:
    explicit Outdated(GameDataContext& data) : data_(data), before_(data.generation_) {
      data_.generation_ = ++data_.lastGeneration_;
    }
    Outdated(const Outdated&) = delete;
    Outdated& operator=(const Outdated&) = delete;
    ~Outdated() { data_.generation_ = before_; }

   private:
    GameDataContext& data_;
    std::uint32_t before_;
  };

  // Empty until the first have been read.
  const ReferenceData& Data() const {
    return snapshot_ ? *snapshot_->Reference : *EmptyReferenceData();
  }
  // Null unless ready.
  const GameArchive* Media() const { return snapshot_ ? snapshot_->Media.get() : nullptr; }
  const GameArchive* DataArchive() const { return snapshot_ ? snapshot_->Data.get() : nullptr; }
  const GameArchive* Map() const { return snapshot_ ? snapshot_->Map.get() : nullptr; }
  const GameArchive* Particles() const { return snapshot_ ? snapshot_->Particles.get() : nullptr; }
  const GameArchive* Music() const { return snapshot_ ? snapshot_->Music.get() : nullptr; }
  std::shared_ptr<const GameSnapshot> Snapshot() const;  // any thread

  // The game's words, else the client's own, else the key. Works before anything is loaded.
  std::string_view LookUpText(std::string_view key) const;
  std::string_view LookUpTextOr(std::string_view key, std::string_view otherwise) const;
  // Errors come as "@key|English"; any other text stays as it is.
  std::string_view LookUpError(std::string_view text) const;

  GameTextures& Textures() { return textures_; }
  GameFonts& Fonts() { return fonts_; }

 private:
  void Start(const std::string& thread, std::shared_ptr<const GameSnapshot> keepTables = {});
  void Finish();
  void Publish(std::shared_ptr<const GameSnapshot> snapshot);

  Settings settings_;
  TextLanguage language_ = TextLanguage::English;
  std::atomic<StoreState> state_ = StoreState::NotLoaded;
  std::atomic<std::uint32_t> generation_ = 0;
  std::uint32_t lastGeneration_ = 0;  // no two data have had the same number
  std::string status_;
  mutable std::mutex mutex_;  // guards the pointer for other threads
  std::shared_ptr<const GameSnapshot> snapshot_;
  GameTextures textures_;
  GameFonts fonts_;
  engine::Worker disposal_;  // of old data, which takes longer than a frame has
  std::unique_ptr<GameLoad> load_;
  bool readsTexts_ = false;  // and nothing else, the running load
  bool reloadNext_ = false;  // the files have changed meanwhile
};

}  // namespace gamedata
