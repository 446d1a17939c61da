#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "world/body/body_model.h"
#include "world/entities/directions.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata

namespace render {

class EffectStore;
struct SceneCommand;
class SoundPlayer;

// What a told scene does in the world: its actors, their effects and sounds, and who is out of
// sight while it lasts. Goes with its scene; main thread only.
class QuestSceneHost {
 public:
  struct Services {
    const gamedata::GameDataContext& Data;
    world::ModelStore& Models;
    EffectStore& Effects;
    SoundPlayer& Sounds;
  };
  QuestSceneHost(const Services& services, const world::Surroundings& around)
      : services_(services), around_(around) {}
  ~QuestSceneHost() { Clean(); }

  bool Do(const SceneCommand& command);  // false: it can't
  void Advance(float seconds);
  // Players, their pets and monsters; and whoever's own row says that such a scene concerns him.
  void HideOthers(bool all, std::uint8_t concerned);
  void Clean();  // actors go, and everybody shows again

 private:
  struct Actor {
    std::string Name;
    std::uint16_t Region = 0;
    engine::Vec3 Place{0};
    std::unique_ptr<world::BodyModel> Body;
    engine::Vec3 From{0}, To{0};
    float Walked = 0, Length = 0;  // seconds; 0: it stands
  };
  Actor* Find(std::string_view name);
  bool Enter(const SceneCommand& command);
  void Send(Actor& actor, float seconds, engine::Vec2 to);
  void Put(Actor& actor, engine::Vec3 place);
  engine::Vec3 PlaceIn(std::uint16_t region, engine::Vec3 local) const;

  Services services_;
  world::Surroundings around_;
  std::vector<Actor> actors_;
  bool hides_ = false;
};

}  // namespace render
