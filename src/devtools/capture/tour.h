#pragma once

#include <array>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "devtools/staging/moment.h"
#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

namespace devtools {

// Where a tour or a check stops: what it is called there, and the lines of the console that lead to
// it. What no line can say is a function, which comes before them.
struct Stop {
  std::string_view Name;
  std::array<std::string_view, 3> Lines = {};
  TakeBack (*Show)(Stage&) = nullptr;
};

// Goes from stop to stop, and leaves each as it came there. What goes wrong is told in the log, and
// costs that picture only. A local of the routine that walks it, behind its `StagedRun`.
class Tour {
 public:
  // The word begins all that it logs; the pictures go into the folder.
  Tour(Stage& stage, std::string_view word, std::filesystem::path folder);

  // Those with these names ("guild,mall"; none: all) are photographed as soon as they have settled.
  engine::Routine Visit(std::span<const Stop> stops, std::string only, double settles,
                        std::string prefix = {});

  // Each step of it, for whoever does more at a stop. `Open` and `Say` throw why it can't be shown.
  engine::Routine Open(const Stop stop);
  engine::Routine Say(std::vector<std::string> lines);
  engine::Routine Photograph(std::string name);  // as the finished frame shows it
  void Leave();

  void Log(std::string_view text) const;
  void Failed(std::string_view text);
  void Finish(std::string_view marker);    // with "done.txt" behind all pictures
  bool IsWhole() const { return whole_; }  // nothing has failed

 private:
  Stage& stage_;
  const std::string_view word_;
  const std::filesystem::path folder_;
  std::optional<Moment> before_;
  TakeBack shown_;
  bool whole_ = true;
};

void CloseWindows(const Stage& stage);  // and questions; the interface shows

}  // namespace devtools
