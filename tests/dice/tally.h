#pragma once

#include <map>
#include <string>

namespace automation {
class SleepJournal;
}
namespace gamedata {
struct ReferenceData;
}
namespace realm {
struct PracticeCharacter;
}

namespace dice {

// What the journal of the dark screen has counted of somebody's night, or the realm of his life, by
// name. Each begins at a moment of its own.
using Tally = std::map<std::string, double, std::less<>>;
Tally TallyOf(const automation::SleepJournal& journal);
Tally TallyOf(realm::PracticeCharacter& one, const gamedata::ReferenceData& data);

// Whether both go on by as much.
class Tallies {
 public:
  struct Look {
    double Session = -1;  // when the journal began
    int Cuts = 0;         // so many lines were cut until now
    Tally Ours, Theirs;
  };
  // What has just happened may not be told yet: only what has settled since the last look is held
  // against what had settled before.
  void Compare(Look now);
  void Forget() { agreed_.clear(); }  // from where he may hear less than there is

 private:
  struct Amounts {
    int Cuts;
    double Gains, Ours, Theirs;
  };
  Look last_;
  std::map<std::string, Amounts, std::less<>> agreed_;
};

}  // namespace dice
