#pragma once

namespace dice {

// What `./check` always plays: some seeds, and the short runs of faults that were mended.
inline constexpr const char* FixedRuns[] = {
    "1 2", "2 2", "3 2", "4 2", "5 2", "6 2", "7 2", "8 2", "9 2", "10 2", "11 2", "12 2",
};

}  // namespace dice
