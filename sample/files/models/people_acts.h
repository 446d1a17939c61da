#pragma once

#include <functional>
#include <string>
#include <vector>

#include "gamedata/formats/model_file.h"
#include "sample/files/models/people_rig.h"

// What the motions of people are put together from.
namespace sample {

// One motion, by the number of its clip.
struct Act {
  std::int32_t Id;
  std::string Name;
  float Seconds;
  bool Loops;
  std::vector<std::uint8_t> Weapons;  // 0: any
  std::function<Stance(float part)> At;
  std::vector<gamedata::ModelFile::Event> Events = {};
  int Keys = 10;
};

enum class Hold { Free, Sword, Pole, Bow };
Stance Standing(Hold hold);  // at ease, with the weapon as it is carried
Stance Changed(Stance stance, const std::function<void(Stance&)>& change);

void StepForward(Stance& stance);

// Stances at their moments, from 0 to 1, gently joined.
struct Moment {
  float Part;
  Stance At;
};
Stance Along(const std::vector<Moment>& moments, float part);

// Of skills, from 100 on; `skilleffect.txt` says which one belongs to what.
std::vector<Act> SkillActs();
std::vector<Act> GestureActs();

}  // namespace sample
