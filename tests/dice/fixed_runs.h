#pragma once

namespace dice {

// What `./check` always plays: some seeds, and the short runs of faults that were mended.
inline constexpr const char* FixedRuns[] = {
    "1 0.6",
    "2 0.6",
    "3 0.6",
    "4 0.6",
    "5 0.6",
    "6 0.6",
    "7 0.6",
    "8 0.6",
    "9 0.6",
    "10 0.6",
    "11 0.6",
    "12 0.6",
    "102 0.4 players=1 luck=data",
    "10 0.5 players=1 about=company",
    "70 0.5 players=1 about=company",
    "251 0.5 players=1 about=company",
    "269 0.5 players=1 about=company",
};

}  // namespace dice
