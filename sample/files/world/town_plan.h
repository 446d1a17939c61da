#pragma once

namespace sample {

// Where one comes into the vale, in units from the corner of the town's region: on the quay, with
// the river to the left when one looks west.
inline constexpr double EntryX = 1010, EntryZ = 592;

}  // namespace sample
