#pragma once

#include <atomic>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/platform/worker.h"
#include "login/connection/region_list.h"

namespace login {

// Measures how long each gateway of a list takes to answer, each on a thread of its own and within
// a few seconds. Its end stops what still runs.
class RegionTest {
 public:
  explicit RegionTest(RegionList regions);

  struct Result {
    Ping Best;
    std::string Probes;  // "31, -, 28"
  };
  const RegionList& Regions() const { return regions_; }
  // None while it runs.
  const std::vector<Result>* Results() const;

 private:
  struct Shared;
  RegionList regions_;
  std::shared_ptr<Shared> shared_;
  std::vector<engine::Worker> workers_;
};

}  // namespace login
