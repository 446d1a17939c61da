#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "features/quests/quest_scene.h"

namespace engine {
class Scene;
}
namespace net {
class GameSession;
}

namespace features {

// The scenes of the game's quests, told whenever a server says so. Owned by the app; main thread
// only.
class QuestScenes {
 public:
  QuestScenes(engine::Scene& objects, const render::QuestSceneHost::Services& services)
      : objects_(objects), services_(services) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud) { hud_ = &hud; }
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld();

  // One that is being told ends. False: the game has none of that name, which is logged.
  bool RunQuestScript(std::string_view name);
  void TellScene(std::string name, render::QuestSceneFile file);  // in an open world
  void EndScene();

 private:
  engine::Scene& objects_;
  render::QuestSceneHost::Services services_;
  world::Surroundings around_;
  hud::GameHud* hud_ = nullptr;
  std::vector<engine::Subscription> heard_;
  engine::Handle<QuestScene> scene_;
};

}  // namespace features
