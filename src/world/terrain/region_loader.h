#pragma once

#include <deque>
#include <memory>
#include <optional>

#include "engine/platform/worker.h"
#include "world/terrain/region_parts.h"

namespace world {

// Reads regions on a thread of its own, in the order of asking. Its end waits for nothing: what is
// still being read then is thrown away. One thread only.
class RegionLoader {
 public:
  explicit RegionLoader(RegionSource source);
  ~RegionLoader();

  void Request(RegionPlace place);
  void CallOff(RegionPlace place);         // unless it is being read already
  std::optional<RegionParts> TakeReady();  // without waiting
  // Now and here, or from the thread that is just reading it.
  RegionParts Get(RegionPlace place);
  bool Idle() const;       // nothing asked for, nothing to take
  bool IsReading() const;  // or about to
  const RegionSource& Source() const;

 private:
  struct Desk;
  std::shared_ptr<Desk> desk_;
  engine::Worker worker_;
};

}  // namespace world
