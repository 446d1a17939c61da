#pragma once

#include <cstdint>

namespace world {

struct ClothSettings {
  bool Moves = true;            // by the player's choice; else garments are stiff
  bool Frozen = false;          // stands as it hangs, but for steps by hand
  std::uint32_t FixedSeed = 0;  // of all gusts; 0: each garment has its own
  bool Log = false;
};

// How bodies are drawn and what they log. Launch switches set them before the first body stands;
// the app owns them.
struct BodySettings {
  float Cutoff = 0.03f;    // less opaque pixels are left out where things are blended
  bool SphereMap = false;  // everything shines a little, not only what asks for it
  float Culling = 2;       // of backs, for materials that want it
  bool NoCulling = false;  // bodies are posed and drawn though nobody sees them
  ClothSettings Cloth;
  bool LogVisualRows = false;  // rows that change how clothes show
  bool NoFullSet = false;      // without the looks of whole sets
  bool NoWornRows = false;     // without any such row
  bool LogEquipment = false;   // each row kept or dropped
};

}  // namespace world
