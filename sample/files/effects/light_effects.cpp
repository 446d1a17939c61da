/*
 * Builds the effects that play around a body. Small helpers make what several of them share: some
 * answer a `Piece` that the caller goes on chaining, others append a pair of elements to a list,
 * an unseen carrier and what it emits. The second of a pair names its carrier by its place in that
 * list, so the lists grow at their end and reach `Effect` in the same order. Effects meant to last
 * use loops or 0 bursts.
 */
#include "sample/files/effects/light_effects.h"

#include "sample/files/effects/piece.h"

namespace sample {
namespace {

using gamedata::EffectElement;
using gamedata::EffectFile;

// Something turns about the body and rises, and pulls a ribbon behind it. Two elements, of which
// the first stands at `place` in the file.
void AddRibbon(std::vector<EffectElement>& to, const Dyes& dyes, float from, float radius,
               float rise, int ticks) {
  // Taken before anything is pushed, so it is the place that the carrier is about to get: with 3
  // elements in `to`, the carrier becomes 3 and the ribbon names 3 as its parent. An element put
  // in front later would make the ribbon hang on the wrong one.
  const auto place = static_cast<int>(to.size());
  // The carrier turns about the upright axis and starts at `from`, so callers space several
  // ribbons evenly by their angles, such as 0, 120 and 240.
  to.push_back(Piece::Unseen()
                   .Comes(1)
                   .Lives(ticks)
                   .Follows()
                   .At({0, 1, 0})
                   .Flies({0, rise, 0})
                   .Turned({0, from, 0})
                   .Turning({0, 17, 0}));
  // One point each tick, `radius` away from the carrier's axis; turning and rising of the carrier
  // spread the points into a helix. A point lives 13 ticks, so the ribbon is about 13 points long,
  // bright at its newest end and faded at its oldest.
  to.push_back(
      Piece("ribbon")
          .From(place)
          .Strip()
          .Comes(1, 1, 0)
          .Lives(13)
          .At({radius, 0, 0})
          .Colors(
              {{0, Tint(dyes.Bright, 1)}, {0.3f, Tint(dyes.Full, 0.8)}, {1, Tint(dyes.Deep, 0)}})
          .Sizes({{0, 0.1f}, {0.2f, 2.2f}, {1, 0.3f}}));
}

Piece Sparks(const Dyes& dyes) {
  // Picture and colours are set here; time, place and size are left to the caller. The chain
  // answers a reference to a temporary, so the function has to return a copy. Alpha begins at 0 so
  // that a spark doesn't pop into view.
  return Piece("spark").Colors({{0, Tint(dyes.Bright, 0)},
                                {0.15f, Tint(dyes.Bright, 1)},
                                {0.6f, Tint(dyes.Full, 0.9)},
                                {1, Tint(dyes.Deep, 0)}});
}

// `size` is the width at the end of its life: 40 grows from 6 through 28 to 40. It doesn't follow
// the body. Callers that want several rings chain `Comes`, as in (1, 9, 2) for two of them, 9
// ticks apart.
Piece GroundRing(const Dyes& dyes, float size, int ticks) {
  // Raised by 0.5, while a seal lies at 0.4, so the two flat pictures don't share a plane with
  // each other or with the ground at 0.
  return Piece("ring")
      .Flat()
      .Lives(ticks)
      .At({0, 0.5f, 0})
      .Colors({{0, Tint(dyes.Bright, 0.9)}, {0.5f, Tint(dyes.Full, 0.6)}, {1, Tint(dyes.Deep, 0)}})
      .Sizes({{0, size * 0.15f}, {0.35f, size * 0.7f}, {1, size}});
}

// Opens quickly, holds its width from 15 to 80 percent of its life, then widens a little while it
// fades: a size of 24 goes through 9.6, 24, 24 and 27.6.
Piece Seal(const Dyes& dyes, float size, int ticks) {
  return Piece("seal")
      .Flat()
      .Follows()
      .Lives(ticks)
      .At({0, 0.4f, 0})
      .Spinning(2.5f)
      .Colors({{0, Tint(dyes.Bright, 0)},
               {0.12f, Tint(dyes.Bright, 1)},
               {0.7f, Tint(dyes.Full, 0.85)},
               {1, Tint(dyes.Deep, 0)}})
      .Sizes({{0, size * 0.4f}, {0.15f, size}, {0.8f, size}, {1, size * 1.15f}});
}

// Beams that stand on a circle, each from its own place.
void AddBeams(std::vector<EffectElement>& to, const Dyes& dyes, float radius, float height,
              int count, int start) {
  // The same rule as for ribbons: the place of the carrier, noted before it is pushed.
  const auto place = static_cast<int>(to.size());
  // `count` goes in as the number of bursts, with one carrier in each, so 12 from tick 3 come at
  // ticks 3 to 14. A spread of 180 degrees to both sides lets each stand anywhere on the circle.
  // Two ticks of life are enough, since a carrier emits a single beam.
  to.push_back(
      Piece::Unseen().Comes(1, 1, count, start).Lives(2).Follows().Turned({0, 0, 0}, {0, 180, 0}));
  // Placed at half its height, 13 for a height of 26, so that it stands on the ground. The tiny
  // speed upwards matters: `AlongMotion` takes the direction of the picture from the flight, and a
  // beam at rest would have none.
  to.push_back(
      Piece("beam")
          .From(place)
          .Comes(1)
          .Lives(16, 4)
          .AlongMotion()
          .At({radius, height / 2, 0}, {1.5f, 0, 0})
          .Flies({0, 0.02f, 0})
          .Colors({{0, Tint(dyes.Bright, 0)},
                   {0.25f, Tint(dyes.Full, 0.75)},
                   {0.6f, Tint(dyes.Full, 0.5)},
                   {1, Tint(dyes.Deep, 0)}})
          .Sizes({{0, 3, height * 0.9f}, {0.4f, 2.2f, height}, {1, 0.8f, height}}, 0.8f, 1.1f));
}

}  // namespace

EffectFile RisingGlory(const Dyes& dyes) {
  // The column of light has a speed of just 0.001 for the same reason as the beams: it gives
  // `AlongMotion` a direction without visibly moving it.
  std::vector<EffectElement> all{
      GroundRing(dyes, 58, 16).Comes(1, 9, 2),
      Seal(dyes, 27, 50),
      Piece("beam")  // a column of light around the body
          .Follows()
          .AlongMotion()
          .Comes(1, 4, 4)
          .Lives(30, 4)
          .At({0, 21, 0})
          .Flies({0, 0.001f, 0})
          .Colors({{0, Tint(dyes.Full, 0)},
                   {0.25f, Tint(dyes.Full, 0.38)},
                   {0.6f, Tint(dyes.Full, 0.25)},
                   {1, Tint(dyes.Deep, 0)}})
          .Sizes({{0, 8, 38}, {0.3f, 17, 42}, {1, 10, 42}}, 0.8f, 1.2f),
  };
  AddBeams(all, dyes, 9, 26, 12, 3);
  // Half a round apart, so the two ribbons wind about the body opposite each other. Each call adds
  // two elements.
  for (const float from : {0.0f, 180.0f}) AddRibbon(all, dyes, from, 7, 0.72f, 34);
  all.push_back(
      Piece("rays")
          .Follows()
          .Comes(1, 1, 2)
          .Lives(24, 3)
          .At({0, 11, 0})
          .Spun(0, 180)
          .Spinning(0, 1.5f)
          .Colors(
              {{0, Tint(dyes.Bright, 0)}, {0.2f, Tint(dyes.Bright, 0.6)}, {1, Tint(dyes.Deep, 0)}})
          .Sizes({{0, 12}, {0.3f, 40}, {1, 52}}));
  // 3 sparks in each of 32 bursts make 96, strewn up to 8 units to each side.
  all.push_back(Sparks(dyes)
                    .Comes(3, 1, 32)
                    .Lives(24, 8)
                    .At({0, 2, 0}, {8, 2, 8})
                    .Flies({0, 0.55f, 0}, {0.08f, 0.3f, 0.08f})
                    .Spinning(0, 12)
                    .Sizes({{0, 0.6f}, {0.3f, 2.2f}, {1, 0.5f}}, 0.6f, 1.3f));
  return Effect(60, std::move(all));
}

EffectFile SmallGlory(const Dyes& dyes) {
  // Built like `RisingGlory` at about half the size, with a ring of 30 instead of 58 and one
  // ribbon instead of two, and without beams, column or rays.
  std::vector<EffectElement> all{GroundRing(dyes, 30, 14), Seal(dyes, 15, 36)};
  AddRibbon(all, dyes, 0, 5, 0.45f, 26);
  all.push_back(Sparks(dyes)
                    .Comes(2, 1, 22)
                    .Lives(18, 5)
                    .At({0, 1, 0}, {5, 1, 5})
                    .Flies({0, 0.4f, 0}, {0.05f, 0.2f, 0.05f})
                    .Sizes({{0, 0.5f}, {0.3f, 1.7f}, {1, 0.4f}}, 0.6f, 1.2f));
  return Effect(44, std::move(all));
}

EffectFile Appearing(const Dyes& dyes) {
  // No piece follows, so the smoke stays at the spot even if the body walks off. The puffs are
  // pulled slightly upwards and the sparks down, which parts the two soon after the burst.
  return Effect(36, {Piece("puff")
                         .Covers()
                         .Comes(14)
                         .Lives(22, 6)
                         .At({0, 3, 0}, {2, 2, 2})
                         .FliesUp(0.45f, 0.2f, 95)
                         .Pulled({0, 0.005f, 0})
                         .Spun(0, 180)
                         .Spinning(0, 3)
                         .Colors({{0, Tint(dyes.Bright, 0.75)},
                                  {0.4f, Tint(dyes.Full, 0.5)},
                                  {1, Tint(dyes.Full, 0)}})
                         .Sizes({{0, 4}, {0.3f, 9}, {1, 14}}, 0.8f, 1.2f),
                     GroundRing(dyes, 26, 12),
                     Sparks(dyes)
                         .Comes(18)
                         .Lives(18, 6)
                         .At({0, 4, 0})
                         .FliesUp(0.9f, 0.4f, 80)
                         .Pulled({0, -0.045f, 0})
                         .Sizes({{0, 1}, {0.3f, 2}, {1, 0.4f}}, 0.6f, 1.3f)});
}

EffectFile Gleam(const Dyes& dyes) {
  // The body may move while this plays, so both pieces follow it. `Scrap` is used as the name of a
  // picture, so it needs a texture of that name; its sizes give both width and height because the
  // scrap is twice as high as wide.
  return Effect(
      26,
      {Piece("ring")  // runs up the body
           .Flat()
           .Follows()
           .Comes(1, 3, 3)
           .Lives(14)
           .At({0, 1, 0})
           .Flies({0, 1.25f, 0})
           .Colors({{0, Tint(dyes.Full, 0)},
                    {0.25f, Tint(dyes.Bright, 0.75)},
                    {0.75f, Tint(dyes.Full, 0.5)},
                    {1, Tint(dyes.Deep, 0)}})
           .Sizes({{0, 13}, {0.5f, 12}, {1, 8}}),
       Piece(dyes.Scrap)
           .Covers()
           .Follows()
           .Comes(1, 1, 14)
           .Lives(10, 4)
           .At({0, 10, 0}, {5, 8, 5})
           .Flies({0, 0.2f, 0})
           .Spun(0, 180)
           .Spinning(0, 12)
           .Colors({{0, Tint(dyes.Bright, 1)}, {0.6f, Tint(dyes.Full, 1)}, {1, Tint(dyes.Deep, 0)}})
           .Sizes({{0, 0.4f, 0.8f}, {0.3f, 1.5f, 3}, {1, 0.4f, 0.8f}}, 0.6f, 1.2f)});
}

EffectFile Healing(const Dyes& dyes) {
  std::vector<EffectElement> all{
      GroundRing(dyes, 22, 18).Comes(1, 8, 2),
  };
  // This ribbon and the next start at 0 and 180 degrees and are otherwise alike, which keeps them
  // on opposite sides.
  AddRibbon(all, dyes, 0, 5, 0.7f, 24);
  AddRibbon(all, dyes, 180, 5, 0.7f, 24);
  // The spread of the speed is upright only, so scraps rise straight at 0.5 to 1 and don't drift
  // away from the body.
  all.push_back(Piece(dyes.Scrap)
                    .Covers()
                    .Follows()
                    .Comes(1, 1, 18)
                    .Lives(16, 4)
                    .At({0, 2, 0}, {5, 1, 5})
                    .Flies({0, 0.75f, 0}, {0, 0.25f, 0})
                    .Spun(0, 60)
                    .Spinning(0, 9)
                    .Colors({{0, Tint(dyes.Bright, 0)},
                             {0.2f, Tint(dyes.Bright, 1)},
                             {0.7f, Tint(dyes.Full, 1)},
                             {1, Tint(dyes.Deep, 0)}})
                    .Sizes({{0, 0.8f, 1.6f}, {0.3f, 1.4f, 2.8f}, {1, 0.8f, 1.6f}}, 0.7f, 1.3f));
  return Effect(36, std::move(all));
}

EffectFile Warp(const Dyes& dyes) {
  std::vector<EffectElement> all{Seal(dyes, 24, 44), GroundRing(dyes, 40, 16).Comes(1, 12, 3)};
  AddBeams(all, dyes, 8, 34, 22, 6);
  // Thirds of a round, so three ribbons keep even gaps.
  for (const float from : {0.0f, 120.0f, 240.0f}) AddRibbon(all, dyes, from, 6.5f, 0.9f, 32);
  // The pull upwards adds to the speed with each tick: 0.4 at the start becomes about 0.4 + 14 *
  // 0.14 = 2.36 at the end of 14 ticks. The streak grows from 3 to 9 in height meanwhile, which
  // fits the rising speed.
  all.push_back(
      Piece("streak")  // drawn upwards
          .AlongMotion()
          .Comes(4, 1, 30, 4)
          .Lives(14, 4)
          .At({0, 1, 0}, {7, 1, 7})
          .Flies({0, 0.4f, 0})
          .Pulled({0, 0.14f, 0})
          .Colors(
              {{0, Tint(dyes.Bright, 0)}, {0.3f, Tint(dyes.Bright, 0.9)}, {1, Tint(dyes.Deep, 0)}})
          .Sizes({{0, 0.6f, 3}, {1, 0.5f, 9}}, 0.7f, 1.3f));
  return Effect(54, std::move(all));
}

EffectFile Shimmer(const Dyes& dyes) {
  // One spark every 2 ticks that lives about 26 leaves around 13 in view at a time. A smaller
  // interval or a longer life makes it denser.
  return Effect(40, {Piece("spark")
                         .Follows()
                         .Comes(1, 2, 0)
                         .Lives(26, 6)
                         .At({0, 3, 0}, {5, 3, 5})
                         .Flies({0, 0.4f, 0}, {0, 0.12f, 0})
                         .Colors({{0, Tint(dyes.Full, 0)},
                                  {0.3f, Tint(dyes.Bright, 0.9)},
                                  {1, Tint(dyes.Full, 0)}})
                         .Sizes({{0, 3.2f}, {1, 1.4f}}, 0.7f, 1.3f)});
}

EffectFile Leaves(const Dyes& dyes) {
  // Without `Follows`, a leaf keeps to the place where it came loose, so a walking body leaves a
  // trail. One each tick with a life of about 46 means some 46 leaves at once.
  return Effect(40, {Piece("leaf")
                         .Covers()
                         .Comes(1, 1, 0)
                         .Lives(46, 12)
                         .At({0, 9, 0}, {4, 5, 4})
                         .Flies({0, -0.12f, 0}, {0.09f, 0.05f, 0.09f})
                         .Spun(0, 180)
                         .Spinning(5, 7)
                         .Colors({{0, Tint(dyes.Full, 0)},
                                  {0.1f, Tint(dyes.Full, 1)},
                                  {0.7f, Tint(dyes.Deep, 1)},
                                  {1, Tint(dyes.Deep, 0)}})
                         .Sizes({{0, 1.6f, 3.2f}, {1, 1.4f, 2.8f}}, 0.7f, 1.3f)});
}

EffectFile Aura(const Dyes& dyes, float height) {
  // `height` changes just the speed of the streaks: 18 gives 0.576 with a spread of 0.216. As
  // their life stays the same, they climb the same share of a tall body as of a short one. The
  // seal closes its loop with equal first and last colours, and its single size key holds
  // throughout.
  std::vector<EffectElement> all{
      Piece("seal")
          .Flat()
          .Follows()
          .Endless(40)
          .At({0, 0.4f, 0})
          .Spinning(1.2f)
          .Colors({{0, Tint(dyes.Full, 0.45)},
                   {0.5f, Tint(dyes.Full, 0.75)},
                   {1, Tint(dyes.Full, 0.45)}})
          .Sizes({{0, 19}}),
      Piece("streak")
          .Follows()
          .AlongMotion()
          .Comes(1, 1, 0)
          .Lives(20, 5)
          .At({0, 1, 0}, {6, 0, 6})
          .Flies({0, height * 0.032f, 0}, {0, height * 0.012f, 0})
          .Colors(
              {{0, Tint(dyes.Bright, 0)}, {0.3f, Tint(dyes.Full, 0.8)}, {1, Tint(dyes.Deep, 0)}})
          .Sizes({{0, 0.8f, 3}, {1, 0.4f, 5}}, 0.7f, 1.3f),
  };
  return Effect(40, std::move(all));
}

EffectFile Shockwave(const Dyes& dyes) {
  // The dust has a fixed colour and takes nothing from `dyes`. Its top byte is the alpha: 0x80 is
  // what `Tint` makes of 0.5, since 0.5 * 255 + 0.5 is 128. The colour below stays the same while
  // it fades.
  return Effect(
      18, {GroundRing(dyes, 42, 10).Comes(1, 3, 2), Piece("puff")
                                                        .Covers()
                                                        .Comes(10)
                                                        .Lives(14, 4)
                                                        .At({0, 1.5f, 0})
                                                        .FliesUp(0.8f, 0.2f, 100)
                                                        .Spun(0, 180)
                                                        .Colors({{0, 0x80C8B898}, {1, 0x00C8B898}})
                                                        .Sizes({{0, 3}, {1, 9}}, 0.8f, 1.2f)});
}

EffectFile BladeLight(const Dyes& dyes, float length) {
  // Half the length serves as both middle and spread: a blade of 12 gets lights at 6 with 6 to
  // each side, which covers it from 0 to 12.
  const float half = length / 2;
  return Effect(40, {Piece("glow")
                         .Follows()
                         .Comes(1, 1, 0)
                         .Lives(14, 3)
                         .At({0, half, 0}, {0, half, 0})
                         .Colors({{0, Tint(dyes.Full, 0)},
                                  {0.4f, Tint(dyes.Full, 0.45)},
                                  {1, Tint(dyes.Deep, 0)}})
                         .Sizes({{0, 2.5f}, {0.5f, 3.6f}, {1, 3}}),
                     Sparks(dyes)
                         .Comes(1, 4, 0)
                         .Lives(12, 3)
                         .At({0, half, 0}, {0.3f, half, 0.3f})
                         .Spun(0, 45)
                         .Sizes({{0, 0.2f}, {0.4f, 2.4f}, {1, 0.1f}}, 0.6f, 1.2f)});
}

EffectFile Capture(const Dyes& dyes) {
  std::vector<EffectElement> all{Seal(dyes, 24, 40)};
  // Quarters of a round. With the seal at place 0, the four carriers get places 1, 3, 5 and 7,
  // each with its ribbon right behind it.
  for (const float from : {0.0f, 90.0f, 180.0f, 270.0f}) AddRibbon(all, dyes, from, 8, 0.5f, 30);
  return Effect(44, std::move(all));
}

}  // namespace sample
