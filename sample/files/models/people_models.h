#pragma once

#include "sample/files/game_files.h"

namespace sample {

GameFiles PeopleModels();   // 26 figures to play, and the people of the town
GameFiles ClothesModels();  // by cut and degree, for men and women; costumes
GameFiles WeaponModels();
GameFiles ShinePaint();   // what polished and enchanted things show
GameFiles BeastModels();  // foes, rides and pets
GameFiles ThingModels();  // structures, stalls, chests, what lies on the ground
GameFiles IdolModels();   // what stands for the homelands

}  // namespace sample
