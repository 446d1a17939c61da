/*
 * Chains calls on `Piece` and hands the results to `Effect`, which wraps them with a life in
 * ticks. Two of the three effects last, through looping pieces and pieces with 0 bursts; the third
 * is a single burst.
 */
#include "sample/files/effects/fire_effects.h"

#include "sample/files/effects/piece.h"

namespace sample {

using gamedata::EffectFile;

// Lengths and speeds grow with `size` while the times stay, so a flame of 2 is twice as big and
// rises twice as fast.
EffectFile Flame(const Dyes& dyes, float size) {
  return Effect(
      40,
      {Piece("glow")
           .Follows()
           .Endless(16)
           .At({0, size, 0})
           .Colors(
               {{0, Tint(dyes.Deep, 0.5)}, {0.5f, Tint(dyes.Full, 0.6)}, {1, Tint(dyes.Deep, 0.5)}})
           .Sizes({{0, 8 * size}, {0.4f, 9 * size}, {1, 8 * size}}),
       Piece("streak")  // tongues of paper
           .Covers()
           .Follows()
           .Comes(2, 1, 0)
           .Lives(9, 4)
           .At({0, 0, 0}, {0.5f * size, 0, 0.5f * size})
           .Flies({0, 0.32f * size, 0}, {0.03f * size, 0.12f * size, 0.03f * size})
           .Colors({{0, Tint(0xFFE08A, 1)}, {0.35f, Tint(dyes.Full, 1)}, {1, Tint(dyes.Deep, 0)}})
           .Sizes({{0, 1.8f * size, 2.6f * size}, {1, 0.5f * size, 2 * size}}, 0.7f, 1.3f),
       Piece("spark")
           .Comes(1, 5, 0)
           .Lives(22, 8)
           .Flies({0, 0.4f * size, 0}, {0.1f * size, 0.2f * size, 0.1f * size})
           .Colors({{0, Tint(dyes.Bright, 1)}, {1, Tint(dyes.Full, 0)}})
           .Sizes({{0, 0.5f * size}, {1, 0.2f * size}})});
}

EffectFile Halo(const Dyes& dyes, float size) {
  // The first and last keys are equal, so one round joins the next without a jump; a size of 10
  // swells to 10.6 halfway.
  return Effect(60, {Piece("glow")
                         .Follows()
                         .Endless(60)
                         .Colors({{0, Tint(dyes.Full, 0.4)},
                                  {0.5f, Tint(dyes.Full, 0.5)},
                                  {1, Tint(dyes.Full, 0.4)}})
                         .Sizes({{0, size}, {0.5f, size * 1.06f}, {1, size}})});
}

EffectFile Firework(const Dyes& dyes) {
  // 180 degrees from straight up lets the sparks leave in all directions. The pull adds up: 44
  // ticks of 0.022 make 0.97, close to the mean speed of 1.1, so rising sparks nearly halt and the
  // others sink.
  return Effect(
      70,
      {Piece("glow")
           .Follows()
           .Lives(10)
           .Colors(
               {{0, Tint(dyes.Bright, 0.9)}, {0.4f, Tint(dyes.Full, 0.6)}, {1, Tint(dyes.Deep, 0)}})
           .Sizes({{0, 20}, {0.3f, 40}, {1, 44}}),
       Piece("spark")
           .Comes(90)
           .Lives(44, 18)
           .InBall(1, 3)
           .FliesUp(1.1f, 0.5f, 180)
           .Pulled({0, -0.022f, 0})
           .Colors(
               {{0, Tint(dyes.Bright, 1)}, {0.6f, Tint(dyes.Full, 0.95)}, {1, Tint(dyes.Deep, 0)}})
           .Sizes({{0, 3.2f}, {1, 0.6f}}, 0.7f, 1.5f)});
}

}  // namespace sample
