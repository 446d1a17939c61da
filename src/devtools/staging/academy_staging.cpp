/*
 * Sets up made-up academies in the practice realm: one led by the own character, or a board full
 * of others. Each staging function works inside stage.Ask, where it brings characters in, writes
 * their academy record and enlists them in the hall. The closures that undo it keep nothing but
 * the stage and find everybody again by name, so both sides must use the same names. The scene at
 * the end picks one of the two by its word, then opens a window or gives further orders.
 */
#include "devtools/staging/academy_staging.h"

#include <fmt/format.h>

#include "hud/game_hud.h"
#include "realm/groups/academy_hall.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"

namespace devtools {
namespace {

using enum net::AcademyGrade;

struct Pupil {
  const char* Name;
  std::uint8_t Level, Grade;
  std::uint32_t Points;
  bool Here = true;  // else not in the game now
};
constexpr Pupil Pupils[] = {{"Isolde", 48, Assistant, 28},
                            {"Edda", 21, Student, 14},
                            {"Alric", 12, Student, 11},
                            {"Hereward", 40, Graduated, 8, false}};

// The guardian's record is made here too, with his own name as the guardian. The single member
// entry holds the grade and points of the character himself, and its name stays empty.
net::AcademyInfo Belonging(const std::string& guardian, std::uint8_t grade, std::uint32_t points) {
  net::AcademyInfo academy;
  academy.InAcademy = true;
  academy.Guardian = guardian;
  academy.Members = {{.Name = {}, .Grade = grade, .Points = points}};
  return academy;
}

// Needs player.Body, which both callers check first. The place is reckoned from where his walk has
// him now, then set on the ground.
realm::PracticeCharacter& Come(realm::Realm& realm, const realm::Client& player,
                               const std::string& name, std::uint8_t level) {
  net::SpawnRecord shown = realm::MadeUpPlayer(name);
  shown.Level = level;
  shown.Position = realm.Ground.OnGround(realm::Aside(player.Body->Walk.At(realm.Now()), 30, 40));
  return realm.Use<realm::StandIns>().Come(shown);
}

// A name that isn't found is passed over, so the undoing copes with somebody who never came or has
// already gone.
void Go(realm::Realm& realm, std::string_view name) {
  if (realm::PracticeCharacter* one = realm.Use<realm::StandIns>().Find(name))
    realm.Use<realm::StandIns>().Go(*one);
}

std::string NameOfGuardian(int number) {
  return "Guardian" + std::to_string(number);
}

constexpr int Guardians = 14;

}  // namespace

TakeBack StageAcademy(const Stage& stage) {
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    auto& hall = realm.Use<realm::AcademyHall>();
    realm::PracticeCharacter& own = *player.Character;
    // Come needs the body to find a place, and an academy that he already belongs to isn't
    // overwritten.
    if (!player.Body || hall.Of(own)) return;
    constexpr std::uint32_t OwnPoints = 60;
    *own.State.Academy = Belonging(own.State.Name, Guardian, OwnPoints);
    hall.Enlist(own);
    hall.WriteNotice(own, {"Lessons", "We meet at the mill when the sun is low."});
    for (const Pupil& pupil : Pupils) {
      if (realm.Characters.Find(pupil.Name)) continue;
      realm::PracticeCharacter& one = Come(realm, player, pupil.Name, pupil.Level);
      // This takes the body out of the world, but the character stays and is enlisted below: a
      // member who isn't there.
      if (!pupil.Here) realm.Entities.Remove(one.Body->Id());
      *one.State.Academy = Belonging(own.State.Name, pupil.Grade, pupil.Points);
      hall.Enlist(one);
    }
  });
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client& player) {
      realm.Use<realm::AcademyHall>().Dissolve(*player.Character);
      for (const Pupil& pupil : Pupils) Go(realm, pupil.Name);
    });
  };
}

TakeBack StageAcademyBoard(const Stage& stage) {
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    if (!player.Body) return;
    auto& hall = realm.Use<realm::AcademyHall>();
    for (int number = 1; number <= Guardians; ++number) {
      const std::string name = NameOfGuardian(number);
      if (realm.Characters.Find(name)) continue;
      // Levels run from 61 for number 1 to 74 for number 14.
      constexpr int Youngest = 60;
      realm::PracticeCharacter& one =
          Come(realm, player, name, static_cast<std::uint8_t>(Youngest + number));
      realm.Entities.Remove(one.Body->Id());  // somewhere else in the world
      *one.State.Academy = Belonging(name, Guardian, 0);
      hall.Enlist(one);
      hall.Register(one, {.Title = fmt::format("Academy {} is looking for students", number)});
    }
  });
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client&) {
      for (int number = 1; number <= Guardians; ++number) Go(realm, NameOfGuardian(number));
    });
  };
}

void AddAcademyStaging(Stage& stage) {
  // "open" shows his academy, "buffs" leaves him with its blessing to pass on; "join": somebody has
  // found it on the board; "list" is the board of many, "register" what he writes there.
  stage.Scene("-fakeacademy", app::SwitchMoment::SpawnsPlaced, [&stage](const Words& words) {
    const std::string how = words.Value();
    // Words other than "list", and no word at all, stage his own academy.
    TakeBack back = how == "list" ? StageAcademyBoard(stage) : StageAcademy(stage);
    if (how == "list") stage.Hud().OpenWindowByName("Guardian");
    if (how == "open") stage.Hud().OpenWindowByName("Academy");
    if (how == "join") {
      // Piers has to come before an order can be given in his name.
      stage.Order("!academy list Come and learn");
      stage.Order("!person Piers 30");
      stage.Order("!as Piers academy joins " + stage.Own().Name);
    }
    if (how == "register") stage.Hud().OpenWindowByName("Guardian register");
    return back;
  });
}

}  // namespace devtools
