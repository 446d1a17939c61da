#include "devtools/staging/stall_staging.h"

#include "engine/core/routine.h"
#include "engine/platform/texts.h"
#include "features/players/player_stall.h"
#include "realm/realm.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

engine::Routine Play(const Stage& stage, std::string scene) {
  constexpr const char* Goods[] = {"offer 61401 40 180", "offer 80 1 2500000 4"};
  co_await engine::Seconds(2);
  if (!stage.Session().IsAlone() || !stage.InWorld()) co_return;
  stage.Order("!person Isolde 33 yes");
  const std::string keeper = scene == "own" ? "!" : "!as Isolde ";
  stage.Order(keeper + "stall Cheap potions");
  for (const char* goods : Goods) stage.Order(keeper + goods);
  if (scene == "own") {
    stage.Order("!as Isolde visit " + stage.Own().Name);
    co_return;
  }
  stage.Order(keeper + "trade");
  if (scene == "world") co_return;
  std::uint32_t id = 0;
  stage.Ask([&id](realm::Realm& realm, realm::Client&) {
    if (const realm::PracticeCharacter* one = realm.Characters.Find("Isolde"))
      id = one->State.UniqueId;
  });
  stage.Get<features::PlayerStall>().EnterStall(id);
}

}  // namespace

void AddStallStaging(Stage& stage) {
  stage.Value("-fakestall", app::SwitchMoment::SpawnsPlaced, [&stage](const std::string& value) {
    stage.Player().Start(Play(stage, engine::ToLower(value)));
  });
}

}  // namespace devtools
