#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

#include "engine/core/handle.h"
#include "hud/overlay/pointer_pictures.h"

namespace engine {
class Engine;
}
namespace hud {
class GameHud;
class TalkBubble;
}  // namespace hud
namespace world {
class EntityManager;
}

namespace features {

// What a press would do to it, as a picture of the pointer. `force`: attack whoever it is.
int PointerShapeFor(const world::EntityManager& registry, std::uint32_t uniqueId, bool force);

// Lets the mouse say what a click would do, and knows on whom it rests. Owned by the app; main
// thread only.
class Pointer {
 public:
  static constexpr bool RunsInBackground = false;

  // `gameFolder`: empty while there are no game files.
  Pointer(engine::Engine& engine, std::function<std::filesystem::path()> gameFolder);

  // Of the launch.
  bool KeepsSystemLook = false, Logs = false;
  std::string Program;  // whose pictures serve, in place of the game's own

  void Force(int shape) { forced_ = shape; }  // until the player gives it back; 0: none
  void Force(const std::string& hexadecimal);

  bool RestsOn(std::uint32_t uniqueId) const;  // now, or a moment ago
  // The same for fingers.
  hud::TalkBubble& AddTalkBubble(hud::GameHud& hud);

  void OnRegistry(world::EntityManager& registry);
  void Tick(double now);

 private:
  struct Rest {
    std::uint32_t UniqueId = 0;
    double At = 0;
  };
  bool ReadPictures();
  std::uint32_t UnderMouse();  // 0: nobody
  void ReleaseOnWish();
  void Show(int shape);

  engine::Engine& engine_;
  std::function<std::filesystem::path()> gameFolder_;
  hud::PointerPictures pictures_;
  engine::Handle<world::EntityManager> registry_;
  Rest drop_, other_;
  double now_ = 0;
  std::uint32_t under_ = 0;  // when it was last looked, and where
  double looked_ = 0;
  double asksAgain_ = 0;  // for the pictures
  engine::Vec2 lookedAt_{-1};
  int forced_ = 0;
  int shown_ = hud::pointer_shape::None;
};

}  // namespace features
