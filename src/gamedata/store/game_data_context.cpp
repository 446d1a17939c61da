/*
 * Keeps the snapshot of game data in use and replaces it after a load, a patch or a change of
 * language. Requests go through `Start`, `Tick` looks after the running load, and `Finish` hands
 * its result to `Publish`, which swaps the snapshot and raises the generation. One load runs at a
 * time; `Finish` starts what has to follow it.
 */
#include "gamedata/store/game_data_context.h"

#include "engine/graphics/display.h"
#include "engine/log/app_log.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/texts/app_texts.h"
#include "gamedata/texts/game_texts.h"

namespace gamedata {

GameDataContext::GameDataContext(Settings settings, engine::TextEngine& texts)
    : settings_(std::move(settings)), textures_(settings_.AllMipmaps), fonts_(texts) {}

GameDataContext::~GameDataContext() = default;

void GameDataContext::Start(const std::string& thread,
                            std::shared_ptr<const GameSnapshot> keepTables) {
  // Has to be read before `keepTables` is moved into the request below.
  readsTexts_ = keepTables != nullptr;
  const engine::Display* display = engine::Display::Current();
  load_ = std::make_unique<GameLoad>(
      thread, LoadRequest{.Places = settings_.Places(),
                          .Keys = settings_.Keys,
                          .Language = language_,
                          .CheckLayers = settings_.CheckLayers,
                          .DeviceTakesBlocks = display && display->Abilities().BlockTextures,
                          .KeepTables = std::move(keepTables)});
}

void GameDataContext::BeginLoad(TextLanguage language) {
  if (load_) return;
  language_ = language;
  if (snapshot_) Publish({});
  state_ = StoreState::Loading;
  Start("GameAssets");
}

void GameDataContext::ReloadAfterPatch(TextLanguage language) {
  if (state_ != StoreState::Ready) return BeginLoad(language);
  if (load_) {
    // A load of texts keeps the old archives, so a full one must follow it.
    reloadNext_ = readsTexts_;
    return;
  }
  language_ = language;
  engine::LogGame("reading the game files again after the patch (" +
                  settings_.Places().Patch.string() + ")");
  Start("GameAssets-reload");
}

void GameDataContext::ChangeLanguage(TextLanguage language) {
  language_ = language;  // a running load is followed up when it's done
  if (!load_ && snapshot_ && snapshot_->Reference->Texts->Language() != language)
    Start("GameTexts", snapshot_);
}

bool GameDataContext::Unload() {
  if (load_) return false;
  Publish({});
  state_ = StoreState::NotLoaded;
  return true;
}

void GameDataContext::Tick() {
  if (!load_) return;
  // Asked after `TakeSplash`, a picture stored in between would be lost with the load in `Finish`.
  const bool isDone = !load_->Running();  // asked first: nothing comes after it
  for (const auto& picture : load_->TakeSplash())
    textures_.PutSplash(picture.Path, picture.Picture);
  if (isDone) Finish();
}

void GameDataContext::Finish() {
  // Empties `load_`, so that the calls below can start the next load.
  const auto load = std::move(load_);
  // When a reload fails, the old snapshot stays in use and the state stays `Ready`.
  const bool isReload = state_ == StoreState::Ready;
  try {
    auto snapshot = load->Result();
    status_ = load->Status();
    if (snapshot) {
      Publish(std::move(snapshot));
      state_ = StoreState::Ready;
      // Compares the language wished for last with the one just loaded, and starts a load of texts
      // if they differ.
      ChangeLanguage(language_);
    } else if (!isReload) {
      state_ = StoreState::MediaMissing;
    }
  } catch (const std::exception& error) {
    status_ = "Could not load game files: " + std::string(error.what());
    engine::LogGameWarning("" + status_);
    if (!isReload) state_ = StoreState::Failed;
  }
  // If `ChangeLanguage` has just started a load, this sets `reloadNext_` again and the reload
  // waits for that one too.
  if (std::exchange(reloadNext_, false)) ReloadAfterPatch(language_);
}

void GameDataContext::Publish(std::shared_ptr<const GameSnapshot> snapshot) {
  textures_.Use(snapshot);
  fonts_.Use(snapshot ? snapshot->Media : nullptr);
  {
    const std::lock_guard lock(mutex_);
    std::swap(snapshot_, snapshot);
  }
  // Counts on from the highest number given out, not from `generation_`, which `Outdated` sets
  // back: 5 becomes 6, then 5 again, and the next data get 7.
  generation_ = ++lastGeneration_;
  // After the swap this is the old snapshot.
  if (snapshot)
    disposal_ = engine::Worker("GameAssets-old", [old = std::move(snapshot)](const auto&) {});
}

std::string GameDataContext::Status() const {
  return load_ ? load_->Status() : status_;
}

float GameDataContext::Progress() const {
  // So a reload shows as complete while `Status` already tells of the running load.
  if (state_ == StoreState::Ready) return 1;
  return load_ ? load_->Progress() : 0;
}

std::shared_ptr<const GameSnapshot> GameDataContext::Snapshot() const {
  const std::lock_guard lock(mutex_);
  return snapshot_;
}

std::string_view GameDataContext::LookUpTextOr(std::string_view key,
                                               std::string_view otherwise) const {
  const std::string_view text =
      snapshot_ ? snapshot_->Reference->Text(key) : BuiltInText(key, language_);
  return text.empty() ? otherwise : text;
}

std::string_view GameDataContext::LookUpText(std::string_view key) const {
  return LookUpTextOr(key, key);
}

std::string_view GameDataContext::LookUpError(std::string_view text) const {
  const std::size_t bar = text.find('|');
  if (!text.starts_with('@') || bar == std::string_view::npos) return text;
  // "@A|Hello" looks up "A" and falls back to "Hello".
  return LookUpTextOr(text.substr(1, bar - 1), text.substr(bar + 1));
}

}  // namespace gamedata
