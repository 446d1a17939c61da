#include "devtools/staging/friend_staging.h"

#include "hud/game_hud.h"
#include "realm/groups/friendships.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"

namespace devtools {
namespace {

constexpr struct {
  const char* Name;
  bool Woman, Here;
} Friends[] = {{"Isolde", true, false}, {"Piers", false, true}};

}  // namespace

TakeBack StageFriends(const Stage& stage) {
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    for (const auto& made : Friends) {
      if (!player.Body || realm.Characters.Find(made.Name)) continue;
      net::SpawnRecord shown = realm::MadeUpPlayer(made.Name, made.Woman);
      shown.Position =
          realm.Ground.OnGround(realm::Aside(player.Body->Walk.At(realm.Now()), 30, 40));
      realm::PracticeCharacter& one = realm.Use<realm::StandIns>().Come(shown);
      if (!made.Here) realm.Entities.Remove(one.Body->Id());
      realm.Use<realm::Friendships>().Join(*player.Character, one);
    }
  });
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client&) {
      for (const auto& made : Friends)
        if (realm::PracticeCharacter* one = realm.Use<realm::StandIns>().Find(made.Name))
          realm.Use<realm::StandIns>().Go(*one);
    });
  };
}

void AddFriendStaging(Stage& stage) {
  stage.Flag("-fakefriends", app::SwitchMoment::SpawnsPlaced, [&stage] {
    StageFriends(stage);
    stage.Hud().OpenWindowByName("Community");
  });
}

}  // namespace devtools
