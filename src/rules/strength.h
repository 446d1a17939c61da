#pragma once

#include "net/records/own_character.h"
#include "net/records/world.h"

namespace gamedata {
struct SkillRow;
}

// How hard somebody strikes, and how much of a blow his clothes keep off. The character window
// shows the numbers by which blows count.
namespace rules {

class Tables;

// By free points, beyond what his level gives.
struct RaisedStats {
  int Strength = 0, Intelligence = 0;
};
// Broken things count for nothing.
net::OwnStats StatsOf(const net::OwnCharacterState& own, const Tables& tables,
                      const RaisedStats& raised);

struct Attack {
  int Least = 0, Most = 0;
};
bool IsOfForce(const gamedata::SkillRow& skill, const Tables& tables);  // strikes by wit
Attack AttackOf(const net::CharacterStats& stats, bool force);
int DefenceOf(const net::CharacterStats& stats, bool force);
// Whom nobody plays strikes and defends himself by his level; servants are the stronger ones.
Attack AttackOfLevel(int level, bool serves);
int DefenceOfLevel(int level);

// What is left of a blow behind such a defence: never nothing.
int DamageOf(int attack, int defence);

}  // namespace rules
