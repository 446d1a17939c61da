/*
 * Gives the own character made-up friends in the realm and plays the sharing of a location with
 * them. The Friends table drives both their coming and their going. StageSharedLocation calls
 * StageFriends first, because Piers has to exist before he can be ordered to share where the
 * player is asked to go.
 */
#include "devtools/staging/friend_staging.h"

#include "engine/core/routine.h"
#include "features/players/location_sharing.h"
#include "hud/game_hud.h"
#include "net/guard/shared_locations.h"
#include "realm/groups/friendships.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"

namespace devtools {
namespace {

constexpr struct {
  const char* Name;
  bool Woman, Here;
} Friends[] = {{"Isolde", true, false},
               {"Piers", false, true},
               {"Gisela", true, true},
               {"Gunnar", false, false}};

}  // namespace

TakeBack StageFriends(const Stage& stage) {
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    for (const auto& made : Friends) {
      // Needs the player's body for a place to stand. A name already taken is passed over, so
      // staging twice makes no doubles.
      if (!player.Body || realm.Characters.Find(made.Name)) continue;
      net::SpawnRecord shown = realm::MadeUpPlayer(made.Name, made.Woman);
      shown.Position =
          realm.Ground.OnGround(realm::Aside(player.Body->Walk.At(realm.Now()), 30, 40));
      realm::PracticeCharacter& one = realm.Use<realm::StandIns>().Come(shown);
      // Friends who are not here lose only their body in the world; the character stays, and the
      // friendship is joined with it.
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

namespace {

engine::Routine TapLocation(const Stage& stage, double seconds) {
  // The seconds are a plain number, so the routine keeps nothing of the caller's word.
  co_await engine::Seconds(seconds);
  stage.Get<features::LocationSharing>().UseNewest();
}

}  // namespace

TakeBack StageSharedLocation(const Stage& stage, std::string_view how) {
  constexpr double ReadsIt = 2;  // seconds
  std::vector<TakeBack> back{StageFriends(stage)};
  if (how == "pick") {
    stage.Get<features::LocationSharing>().ShareLocationTargets();
  } else if (how == "refuse") {
    stage.Ask([](realm::Realm&, realm::Client& player) {
      player.Send(net::ShareLocationRefusal{.Code = net::ShareLocationRefusal::Gone});
    });
  } else {
    stage.Order("!as Piers location " + stage.Own().Name);
    // "box" uses the location at once; other words, or none, leave two seconds to read the message
    // first.
    back.push_back(stage.Run(TapLocation(stage, how == "box" ? 0 : ReadsIt)));
  }
  return AllOf(std::move(back));
}

void AddFriendStaging(Stage& stage) {
  stage.Scene("-fakesharelocation", app::SwitchMoment::SpawnsPlaced,
              [&stage](const Words& words) { return StageSharedLocation(stage, words.Value()); });
  stage.Scene("-fakefriends", app::SwitchMoment::SpawnsPlaced, [&stage] {
    // The friends come before the window opens, so that it has somebody to list.
    TakeBack friends = StageFriends(stage);
    stage.Hud().OpenWindowByName("Community");
    return friends;
  });
}

}  // namespace devtools
