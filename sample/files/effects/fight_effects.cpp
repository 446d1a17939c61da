/*
 * Composes the effects of a fight from one to three pieces each. A piece is a picture with its
 * number, life, place, motion, colours and sizes, set by chained calls; the keys of colours and
 * sizes run from 0, its start, to 1, its end. Streaks and Scraps return pieces that still lack
 * number and life, and the effects add these. Pieces that follow move along with whatever carries
 * the effect, the others stay where they appeared.
 */
#include "sample/files/effects/fight_effects.h"

#include "sample/files/effects/piece.h"

namespace sample {
namespace {

using gamedata::EffectElement;
using gamedata::EffectFile;

Piece Swept(const Dyes& dyes, const Sweep& sweep) {
  // Radius is meant for the blade's arc, which lies inside the rim of its picture, so the plate is
  // made larger: a radius of 13 gives 13 * 2 / 0.86, about 30.2. It grows from 0.9 to 1.06 of
  // that, 27.2 to 32. A negative width mirrors the picture, so only the width takes the sign.
  const float size = sweep.Radius * 2 / 0.86f, way = sweep.ToRight ? -1.0f : 1.0f;
  return Piece("sweep")
      .Flat()
      .Follows()
      .Comes(1, sweep.Every, sweep.Times)
      .Lives(6)
      .At({0, sweep.Height, -1})
      .Turned({90, 0, sweep.Roll})
      .Spun(60)
      .Spinning(14)
      .Colors({{0, Tint(dyes.Bright, 1)}, {0.5f, Tint(dyes.Full, 0.9)}, {1, Tint(dyes.Deep, 0)}})
      .Sizes({{0, way * size * 0.9f, size * 0.9f}, {1, way * size * 1.06f, size * 1.06f}});
}

Piece Streaks(const Dyes& dyes, float length) {
  // These lie along their motion, so the caller has to give them one. A length of 16 starts at
  // 9.6, stretches to 16 and shrinks to 6.4 while the streak thins.
  return Piece("streak")
      .AlongMotion()
      .Colors({{0, Tint(dyes.Bright, 1)}, {0.5f, Tint(dyes.Full, 0.9)}, {1, Tint(dyes.Deep, 0)}})
      .Sizes({{0, 0.8f, length * 0.6f}, {0.4f, 0.6f, length}, {1, 0.2f, length * 0.4f}}, 0.7f,
             1.3f);
}

// Scraps of its paper. They hide what is behind them, as paper does.
Piece Scraps(const Dyes& dyes, float size) {
  // The picture comes from the dyes. Scraps stay opaque for half their life and end at 0.1 by 0.2
  // whatever their size, so small and large ones vanish alike.
  return Piece(dyes.Scrap)
      .Covers()
      .Spun(0, 180)
      .Colors({{0, Tint(dyes.Bright, 1)}, {0.5f, Tint(dyes.Full, 1)}, {1, Tint(dyes.Deep, 0)}})
      .Sizes({{0, size * 0.5f, size}, {0.6f, size * 0.45f, size * 0.9f}, {1, 0.1f, 0.2f}}, 0.7f,
             1.3f);
}

}  // namespace

EffectFile Crescent(const Dyes& dyes, const Sweep& sweep) {
  // The length grows with the number of sweeps: 6 of them, one every 3, would give 20.
  return Effect(sweep.Every * sweep.Times + 2, {Swept(dyes, sweep)});
}

EffectFile Whirl(const Dyes& dyes) {
  // Sweeps and dust both come for 18, as 6 * 3 and 9 * 2, and the rest of the 26 lets them fade.
  // The dust keeps its own brown whatever the dyes: only the alpha in the top byte falls, from
  // 0x60 to 0, so that the colour doesn't shift on the way.
  return Effect(26,
                {Swept(dyes, {.Radius = 15, .Height = 12.5f, .Times = 6, .Every = 3}).Spinning(40),
                 Piece("puff")
                     .Covers()
                     .Comes(2, 2, 9)
                     .Lives(14, 4)
                     .At({0, 1, 0})
                     .FliesUp(0.7f, 0.2f, 100)
                     .Spun(0, 180)
                     .Colors({{0, 0x60C8B898}, {1, 0x00C8B898}})
                     .Sizes({{0, 3}, {1, 8}}, 0.8f, 1.2f)});
}

EffectFile Lance(const Dyes& dyes) {
  // The streaks start at -12 and fly towards -z; the ring waits at -19 on their way, so that they
  // pass through it as it widens.
  return Effect(10, {Streaks(dyes, 16)
                         .Comes(5)
                         .Lives(5, 1)
                         .At({0, 12, -12}, {0.8f, 0.8f, 2})
                         .Flies({0, 0, -2.6f}, {0.05f, 0.05f, 0.6f}),
                     Piece("ring")
                         .Follows()
                         .Lives(6)
                         .At({0, 12, -19})
                         .Colors({{0, Tint(dyes.Bright, 0.9)}, {1, Tint(dyes.Deep, 0)}})
                         .Sizes({{0, 2}, {1, 9}})});
}

EffectFile Quake(const Dyes& dyes) {
  // Streaks are pulled down sixteen times as hard as the dust, 0.16 against 0.01, so they drop
  // back while the dust hangs. The length of 24 outlasts even the longest dust, 16 + 5 = 21.
  return Effect(24, {Piece("ring")
                         .Flat()
                         .Comes(1, 3, 2)
                         .Lives(9)
                         .At({0, 0.5f, 0})
                         .Colors({{0, Tint(dyes.Bright, 0.9)},
                                  {0.5f, Tint(dyes.Full, 0.6)},
                                  {1, Tint(dyes.Deep, 0)}})
                         .Sizes({{0, 6}, {0.4f, 24}, {1, 34}}),
                     Streaks(dyes, 7)
                         .Comes(14)
                         .Lives(9, 3)
                         .At({0, 0.5f, 0})
                         .FliesUp(1.6f, 0.5f, 75)
                         .Pulled({0, -0.16f, 0}),
                     Piece("puff")
                         .Covers()
                         .Comes(14)
                         .Lives(16, 5)
                         .At({0, 1, 0}, {2, 0.5f, 2})
                         .FliesUp(0.9f, 0.3f, 95)
                         .Pulled({0, -0.01f, 0})
                         .Spun(0, 180)
                         .Colors({{0, 0xA0C0AE8E}, {0.5f, 0x70C0AE8E}, {1, 0x00C0AE8E}})
                         .Sizes({{0, 4}, {0.4f, 8}, {1, 12}}, 0.8f, 1.2f)});
}

EffectFile Gathered(const Dyes& dyes) {
  // Both layers share this point, so they stay around the same spot: large scraps close in, within
  // 1.2, and small ones loosely, within 5.
  constexpr engine::Vec3 Hands(0, 11.4f, -4.4f);
  return Effect(20, {Scraps(dyes, 3)
                         .Follows()
                         .Comes(1, 2, 0)
                         .Lives(12, 3)
                         .At(Hands, {1.2f, 1.2f, 1.2f})
                         .Spinning(0, 14),
                     Scraps(dyes, 1.6f)
                         .Follows()
                         .Comes(1, 1, 0)
                         .Lives(8, 2)
                         .At(Hands, {5, 5, 5})
                         .Spinning(0, 14)});
}

// A few scraps whirl along, and smaller ones stay behind.
EffectFile Bolt(const Dyes& dyes, float size) {
  // The leading scraps don't use Scraps, because they must neither fade nor shrink away while the
  // bolt flies. The second layer doesn't follow and so becomes the trail. Everything scales with
  // size: at 7 the leading scraps start at 2.8 by 5.6 and those of the trail are 3.15 long.
  return Effect(
      20, {Piece(dyes.Scrap)
               .Covers()
               .Follows()
               .Comes(2, 2, 0)
               .Lives(6, 1)
               .At({0, 0, 0}, {size * 0.12f, size * 0.12f, size * 0.12f})
               .Spun(0, 180)
               .Spinning(9, 12)
               .Colors({{0, Tint(dyes.Bright, 1)}, {1, Tint(dyes.Full, 1)}})
               .Sizes({{0, size * 0.4f, size * 0.8f}, {1, size * 0.3f, size * 0.6f}}, 0.8f, 1.2f),
           Scraps(dyes, size * 0.45f)
               .Comes(1, 1, 0)
               .Lives(10, 3)
               .At({0, 0, 0}, {size * 0.2f, size * 0.2f, size * 0.2f})
               .Flies({0, 0, 0}, {0.12f, 0.12f, 0.12f})
               .Pulled({0, -0.008f, 0})
               .Spinning(0, 16)});
}

EffectFile TrapInGrass(const Dyes& dyes) {
  // The seal lasts as long as the effect, 40, and its colours end as they began, so that it can
  // repeat without a jump. The sparks start clear and fade in for the same calm look.
  return Effect(
      40,
      {Piece("seal")
           .Flat()
           .Follows()
           .Endless(40)
           .At({0, 0.5f, 0})
           .Spinning(2)
           .Colors(
               {{0, Tint(dyes.Full, 0.7)}, {0.5f, Tint(dyes.Bright, 1)}, {1, Tint(dyes.Full, 0.7)}})
           .Sizes({{0, 15}}),
       Piece("spark")
           .Follows()
           .Comes(1, 2, 0)
           .Lives(18, 6)
           .At({0, 0.5f, 0}, {5, 0, 5})
           .Flies({0, 0.25f, 0}, {0, 0.1f, 0})
           .Colors(
               {{0, Tint(dyes.Bright, 0)}, {0.3f, Tint(dyes.Bright, 1)}, {1, Tint(dyes.Deep, 0)}})
           .Sizes({{0, 1.2f}, {1, 0.3f}}, 0.6f, 1.3f)});
}

EffectFile Tail(const Dyes& dyes) {
  // Without following, the scraps are left along the path. They spread 3 lengthwise but only 0.3
  // across, which keeps the tail thin.
  return Effect(20, {Scraps(dyes, 1.8f)
                         .Comes(1, 1, 0)
                         .Lives(6, 2)
                         .At({0, 0, 2}, {0.3f, 0.3f, 3})
                         .Spinning(0, 16)});
}

EffectFile Cut(const Dyes& dyes, float degrees) {
  // The line shoots from 10 to 24 in the first 0.3 of its life, then hardly grows and thins from
  // 1.6 to 0.2.
  return Effect(
      12,
      {Piece("streak")  // one long line, where the blade went
           .Follows()
           .Lives(5)
           .Spun(degrees)
           .Colors(
               {{0, Tint(dyes.Bright, 1)}, {0.5f, Tint(dyes.Full, 0.9)}, {1, Tint(dyes.Deep, 0)}})
           .Sizes({{0, 2.4f, 10}, {0.3f, 1.6f, 24}, {1, 0.2f, 26}}),
       Streaks(dyes, 5).Comes(18).Lives(8, 3).FliesUp(1.3f, 0.6f, 150).Pulled({0, -0.08f, 0})});
}

EffectFile Struck(std::uint32_t tint, float size, float degrees) {
  // The sickle is painted in colours of its own, so it takes one tint and not a set of dyes, and
  // only its alpha changes. At a size of 19 it opens at 14.25, is full at 0.35 of its life and
  // ends at 20.5. The scraps keep their linen and orange whatever the tint, but their speed and
  // size grow with the blow.
  return Effect(12, {Piece("sickle")
                         .Covers()
                         .Follows()
                         .Lives(5)
                         .Spun(degrees, 14)
                         .Spinning(-8)
                         .Colors({{0, Tint(tint, 1)}, {0.7f, Tint(tint, 1)}, {1, Tint(tint, 0)}})
                         .Sizes({{0, size * 0.75f}, {0.35f, size}, {1, size * 1.08f}}),
                     Piece("leaf")  // scraps that come off
                         .Covers()
                         .Comes(7)
                         .Lives(8, 2)
                         .FliesUp(size * 0.06f, size * 0.03f, 150)
                         .Pulled({0, -0.08f, 0})
                         .Spun(0, 180)
                         .Spinning(0, 24)
                         .Colors({{0, Tint(0xFFF4DC, 1)}, {0.7f, Tint(0xF2B060, 1)}, {1, 0}})
                         .Sizes({{0, size * 0.1f}, {1, size * 0.05f}}, 0.7f, 1.4f)});
}

EffectFile Burst(const Dyes& dyes) {
  // Two plates of rays, each turned at random so that they don't cover each other; they open from
  // 8 to 24 early and then slow down.
  return Effect(20, {Piece("rays")
                         .Follows()
                         .Comes(2)
                         .Lives(8, 2)
                         .Spun(0, 180)
                         .Colors({{0, Tint(dyes.Bright, 1)},
                                  {0.5f, Tint(dyes.Full, 0.6)},
                                  {1, Tint(dyes.Deep, 0)}})
                         .Sizes({{0, 8}, {0.4f, 24}, {1, 28}}, 0.8f, 1.2f),
                     Scraps(dyes, 3.4f)
                         .Comes(16)
                         .Lives(12, 4)
                         .InBall(1, 5)
                         .FliesUp(0.8f, 0.5f, 160)
                         .Pulled({0, -0.03f, 0})
                         .Spinning(0, 12)});
}

EffectFile Indraft(const Dyes& dyes) {
  // Runs the other way from a burst: the ring starts wide and clear and closes from 18 to 2,
  // brightest at its end.
  return Effect(16, {Piece("ring")
                         .Follows()
                         .Comes(1)
                         .Lives(10, 0)
                         .Colors({{0, Tint(dyes.Full, 0)},
                                  {0.4f, Tint(dyes.Full, 0.8)},
                                  {1, Tint(dyes.Bright, 1)}})
                         .Sizes({{0, 18}, {1, 2}}),
                     Scraps(dyes, 2.4f)
                         .Comes(10)
                         .Lives(10, 3)
                         .InBall(3, 6)
                         .FliesUp(0.2f, 0.2f, 160)
                         .Spinning(0, 12)});
}

EffectFile Furrow(const Dyes& dyes) {
  // The rays move along while the dust stays where it rose, which marks the way. Its longest life,
  // 13 + 4 = 17, fits into the 18.
  return Effect(18, {Piece("rays")
                         .Follows()
                         .Lives(9)
                         .Spun(0, 180)
                         .At({0, 3, 0})
                         .Colors({{0, Tint(dyes.Bright, 0.9)}, {1, Tint(dyes.Deep, 0)}})
                         .Sizes({{0, 6}, {0.3f, 13}, {1, 15}}),
                     Piece("puff")
                         .Covers()
                         .Comes(4)
                         .Lives(13, 4)
                         .At({0, 1, 0}, {2, 0, 2})
                         .FliesUp(0.35f, 0.2f, 50)
                         .Spinning(2, 2)
                         .Colors({{0, 0x90C8B48C}, {1, 0x00C8B48C}})
                         .Sizes({{0, 3}, {1, 9}}, 0.7f, 1.3f)});
}

}  // namespace sample
