/*
 * Derives the pictures, effects and named sets of the states from two tables. StateEffects and
 * StatePictures walk the same StateSigns, and the second piece of an effect asks for `state_` plus
 * the path, the name under which StatePictures files its drawing. StateEffectSets walks
 * world::AbnormalStates instead, so a row leads to an effect made here where the state's Name
 * equals a sign's Path.
 */
#include "sample/files/effects/state_effects.h"

#include <fmt/format.h>

#include "sample/files/effects/light_effects.h"
#include "sample/files/effects/piece.h"
#include "sample/files/icons/state_signs.h"
#include "world/entities/abnormal_states.h"

namespace sample {

std::vector<MarkEffect> StateEffects() {
  std::vector<MarkEffect> all;
  for (const Deed& state : StateSigns) {
    // Rounds to the nearest byte: 0.5 gives 127.5 + 0.5 = 128, and 1 gives 255. A channel above 1
    // would spill into its neighbour in `dye`.
    const auto part = [](double value) { return static_cast<std::uint32_t>(value * 255 + 0.5); };
    const std::uint32_t dye = part(state.Dye.R) << 16 | part(state.Dye.G) << 8 | part(state.Dye.B);
    all.push_back(
        {"state/" + std::string(state.Path),
         Effect(
             40,
             {Piece("glow")
                  .Follows()
                  .Endless(40)
                  .At({0, 9, 0})
                  .Colors({{0, Tint(dye, 0.35)}, {0.5f, Tint(dye, 0.6)}, {1, Tint(dye, 0.35)}})
                  .Sizes({{0, 18, 26}, {0.5f, 20, 30}, {1, 18, 26}}),
              Piece("state_" + std::string(state.Path))
                  .Covers()
                  .Follows()
                  .Comes(1, 5, 0)
                  .Lives(24, 4)
                  .At({0, 8, 0}, {5, 4, 5})
                  .Flies({0, 0.25f, 0}, {0, 0.1f, 0})
                  .Colors(
                      {{0, 0x00FFFFFF}, {0.25f, 0xFFFFFFFF}, {0.7f, 0xFFFFFFFF}, {1, 0x00FFFFFF}})
                  .Sizes({{0, 2.4f}, {0.3f, 4.4f}, {1, 4}}, 0.8f, 1.1f)})});
  }
  return all;
}

Paintings StatePictures() {
  constexpr double Side = 32;
  Paintings all;
  for (const Deed& state : StateSigns) {
    Canvas canvas(Side, Side, 1);
    // The dark sign goes first and is larger, 26 against 24, so it stays visible as an edge around
    // the pale one.
    DrawSign(canvas, state.Sign, 3, 4, 26, Rgb(0x140D09));
    DrawSign(canvas, state.Sign, 4, 3, 24, Rgb(0xFFF3D8));
    all.push_back({"textures/state_" + std::string(state.Path), std::move(canvas)});
  }
  return all;
}

std::string StateEffectSets() {
  std::string rows;
  // States without a name have no effect to point to and get no row.
  for (const world::AbnormalState& state : world::AbnormalStates)
    if (!state.Name.empty())
      rows += fmt::format("PARAM_{} | ACT_L | AT_LOOP | state/{}.efp\n", state.Code, state.Name);
  return rows;
}

}  // namespace sample
