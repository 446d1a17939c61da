#pragma once

#include <array>
#include <memory>

#include "engine/core/handle.h"

namespace engine {
class Font;
class TextEngine;
}  // namespace engine

namespace gamedata {

class GameArchive;

// The fonts that the game brings: 0 basic, 1 English texts, 2 chat. Owned by the `GameDataContext`;
// main thread only.
class GameFonts {
 public:
  explicit GameFonts(engine::TextEngine& texts);
  ~GameFonts();

  // The built-in font for any other number, and where the game's is missing or damaged.
  engine::Handle<engine::Font> GameFont(int number);

  void Use(std::shared_ptr<const GameArchive> media);  // by the store

 private:
  struct Slot {
    std::unique_ptr<engine::Font> Font;
    bool Known = false;
  };
  std::unique_ptr<engine::Font> Load(int number) const;

  engine::TextEngine& texts_;
  std::shared_ptr<const GameArchive> media_;
  std::array<Slot, 3> slots_;
};

}  // namespace gamedata
