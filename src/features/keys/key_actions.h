#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace engine {
class Engine;
}
namespace hud {
class GameHud;
struct KeyAction;
enum class PetCommand : std::uint8_t;
}  // namespace hud
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}
namespace world {
class EntityManager;
class EntityVisibility;
}  // namespace world

namespace features {

class GameMessages;
class PetOrders;

// What the keys of a keyboard do besides opening windows: choose a target, turn to it, hide others.
// Owned by the app; main thread only.
class KeyActions {
 public:
  static constexpr bool RunsInBackground = false;

  KeyActions(engine::Engine& engine, options::OptionsStore& options, GameMessages& messages,
             PetOrders& pets)
      : engine_(engine), options_(options), messages_(messages), pets_(pets) {}

  engine::Callback<std::uint32_t()> NextPet;  // becomes the current one; 0: there is no other
  engine::Callback<void()> TogglePetGathering;
  engine::Callback<bool()> TypesPin;  // the account's

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld();
  void OnOtherCharacter();  // sees everybody again

  void Run(const hud::KeyAction& action);

 private:
  void OrderPet(std::initializer_list<hud::PetCommand> commands) const;  // the first that it can do
  void UseBerserk() const;
  void ReplyToWhisper() const;
  void AssistTarget();
  void HearAssistAnswer(std::uint32_t id);
  void FaceTarget() const;
  void ChangeCameraMode() const;
  void Select(std::uint32_t id, std::string_view who) const;  // 0: nobody is there
  void HideObjects(bool hide) const;
  bool ArrowsBlocked() const;  // a window needs them, or whoever walks off would break it off
  void Log(const std::string& what) const;  // for developers who asked for it
  world::EntityManager* Entities() const;
  world::EntityVisibility* Sight() const;

  engine::Engine& engine_;
  options::OptionsStore& options_;
  GameMessages& messages_;
  PetOrders& pets_;
  world::Surroundings around_;
  hud::GameHud* hud_ = nullptr;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::optional<double> assistAskedAt_;  // real seconds
};

}  // namespace features
