#pragma once

#include <initializer_list>
#include <string_view>

#include "gamedata/formats/effect_file.h"

namespace sample {

// One kind of pieces of an effect: each call says one thing about them, and answers the same again.
// A person is 18 units high and stands at 0, 0, 0; a tick is 0.05 s. What isn't said otherwise is
// added light that faces the camera.
class Piece {
 public:
  using Vec3 = engine::Vec3;
  using Do = gamedata::EffectCommand::Kind;

  explicit Piece(std::string_view picture);  // of `EffectPictures`
  static Piece Unseen();                     // only emits others
  operator gamedata::EffectElement() const { return element_; }

  // When and how many.
  Piece& Comes(int count, int every = 1, int bursts = 1, int start = 0);  // 0 bursts: no end
  Piece& Lives(int ticks, int spread = 0);
  Piece& Endless(int period);
  Piece& From(int parent);  // what emits them, by its place in the file

  // How they are drawn.
  Piece& Follows();      // the body
  Piece& Flat();         // lie on the ground
  Piece& AlongMotion();  // stand in the direction in which they fly
  Piece& Strip();        // are points of one ribbon
  Piece& Covers();       // hide what is behind them

  // How they begin and move; a spread reaches to both sides.
  Piece& At(Vec3 place, Vec3 spread = Vec3(0));
  Piece& InBall(float least, float most);
  Piece& Flies(Vec3 velocity, Vec3 spread = Vec3(0));
  Piece& FliesUp(float speed, float spread, float degrees);  // so far from straight up
  Piece& Pulled(Vec3 force);                                 // more with each tick
  Piece& Turned(Vec3 degrees, Vec3 spread = Vec3(0));
  Piece& Turning(Vec3 degrees);
  Piece& Spun(float degrees, float spread = 0);  // in their own plane
  Piece& Spinning(float degrees, float spread = 0);

  // From 0 to 1 through their life.
  Piece& Colors(std::initializer_list<gamedata::EffectColorKey> keys);
  struct SizeAt {
    float Time, Width, Height = 0;  // 0: as wide
  };
  Piece& Sizes(std::initializer_list<SizeAt> keys, float least = 1, float most = 1);

 private:
  Piece() = default;
  gamedata::EffectProgram& Program(gamedata::EffectProgram::Kind kind);
  gamedata::EffectCommand& Command(gamedata::EffectProgram::Kind program, Do kind);
  Piece& Numbers(gamedata::EffectProgram::Kind program, Do kind,
                 std::initializer_list<gamedata::VaryingNumber> numbers);
  Piece& Vector(gamedata::EffectProgram::Kind program, Do kind, Vec3 base, Vec3 spread);

  gamedata::EffectElement element_;
};

// The pieces of one effect, which lives so many ticks.
gamedata::EffectFile Effect(int ticks, std::vector<gamedata::EffectElement> elements);

}  // namespace sample
