#pragma once

#include <map>
#include <string>
#include <string_view>

namespace dice {

// How often one thing has come of another, over many runs; or a number's mean at that moment, such
// as his mana when he drinks. What happens in one run hangs together, so it is the difference
// between runs that tells how far two series may lie apart by chance.
class CustomTable {
 public:
  // What the players of one run have counted, "341 hears Repaired" and below it "  339 sound ...".
  void AddRun(std::string_view counted);
  // The same for "tests/dice/customs.txt": how often, and below it the mean and the variance of one
  // occasion.
  std::string Learnt() const;
  // What comes more or less often than it has been learnt, the surest first; empty: nothing.
  std::string Broken(std::string_view learnt) const;

 private:
  struct Effect {
    double Came = 0, Squares = 0, WithTimes = 0;  // sums over runs
  };
  struct Cause {
    double Times = 0, Squares = 0;
    std::map<std::string, Effect, std::less<>> Effects;
  };
  struct Custom {
    double Mean = 0, Variance = 0;
  };
  static Custom Of(const Cause& cause, const Effect& effect);
  static double RunsOf(const Cause& cause);
  static bool IsOfPictures(const Cause& cause);
  using Means = std::map<std::string, double, std::less<>>;
  Means Anyway() const;

  std::map<std::string, Cause, std::less<>> causes_;
};

}  // namespace dice
