#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "net/records/quests.h"
#include "world/entities/entity_scope.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}
namespace render {
class EffectStore;
}
namespace world {
class EntityManager;
class ModelStore;
}  // namespace world

namespace features {

// What an NPC or a monster shows for quests, by its id: the mark with the lowest key.
std::unordered_map<std::uint32_t, std::uint8_t> QuestSignsOf(
    const std::vector<net::QuestMapMark>& marks);

enum class HeadSign : std::uint8_t { None, Helper, GuildWar, Captured = 10 };
struct HeadSignFacts {
  std::uint8_t Flags = 0;  // as `SpawnRecord::HeadMark` has them
  bool GuildAtWar = false;
  bool JobSuit = false;      // nobody knows his guild
  bool FortressWar = false;  // here
  bool StateFlag = false;    // of the lowest bit of his state
  bool CapturedKind = false;
};
HeadSign HeadSignOf(const HeadSignFacts& facts);

// The lights and stands by which one tells people from afar: quests, the capes of free fights,
// helpers, guilds at war, captured beasts and stalls. Owned by the app; main thread only.
class HeadMarks {
 public:
  HeadMarks(render::EffectStore& effects, world::ModelStore& models)
      : effects_(effects), models_(models) {}

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnHud(hud::GameHud& hud) { hud_ = &hud; }

 private:
  void AddQuestSigns(world::EntityManager& registry);
  void AddCapes(world::EntityManager& registry);
  void AddHeadSigns(world::EntityManager& registry);

  render::EffectStore& effects_;
  world::ModelStore& models_;
  hud::GameHud* hud_ = nullptr;
  std::unordered_map<std::uint32_t, std::uint8_t> quests_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
