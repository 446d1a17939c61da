#pragma once

namespace engine {

// How far a point may lie from its origin, and the greatest number of any such measure. The map has
// 256 regions of 1,920 units along each side: twice that. Readers of bytes refuse the rest, so that
// nobody behind them meets a place that no whole number can name.
inline constexpr float Farthest = 1 << 20;

}  // namespace engine
