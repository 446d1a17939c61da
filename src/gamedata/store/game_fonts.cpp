/*
 * Loads the game's fonts from the media archive when they are first asked for, and gives the
 * built-in one where that fails.
 */
#include "gamedata/store/game_fonts.h"

#include "engine/log/app_log.h"
#include "engine/text/font.h"
#include "engine/text/text_engine.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/file_layouts.h"

namespace gamedata {
namespace {

constexpr std::string_view BuiltIn = "Fonts/TornvaleGdi12";

}  // namespace

GameFonts::GameFonts(engine::TextEngine& texts) : texts_(texts) {}
GameFonts::~GameFonts() = default;

void GameFonts::Use(std::shared_ptr<const GameArchive> media) {
  // A change of language publishes the same archive again; the fonts already loaded then stay.
  if (media == media_) return;
  media_ = std::move(media);
  slots_ = {};
}

std::unique_ptr<engine::Font> GameFonts::Load(int number) const {
  try {
    if (auto bytes = media_->TryReadFile(FontPaths[number]))
      return texts_.Load(std::move(*bytes), "GameFont" + std::to_string(number));
    engine::LogGameWarning("Font not found: " + std::to_string(number));
  } catch (const std::exception& error) {
    engine::LogGameWarning("Font " + std::to_string(number) + ": " + error.what());
  }
  return {};
}

engine::Handle<engine::Font> GameFonts::GameFont(int number) {
  if (number >= 0 && number < static_cast<int>(slots_.size()) && media_) {
    Slot& slot = slots_[number];
    // Marked as known before loading, so a missing or damaged font is read and logged once for
    // each archive, not at every call.
    if (!std::exchange(slot.Known, true)) slot.Font = Load(number);
    if (slot.Font) return slot.Font.get();
  }
  return texts_.BuiltIn(BuiltIn);
}

}  // namespace gamedata
