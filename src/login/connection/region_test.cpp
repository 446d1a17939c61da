/*
 * Times TCP connections to each gateway, with one worker per region. A worker measures its
 * gateway, writes its own slot in Shared and counts Left down; Results hands the slots out once
 * Left is 0. The owner can therefore ask again and again without a lock or a wait.
 */
#include "login/connection/region_test.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>

#include "engine/platform/tcp.h"

namespace login {
namespace {

using std::chrono::milliseconds;

constexpr int Probes = 3;
// With three probes that all time out, a gateway takes 3 x 2000 + 2 x 120 = 6240 milliseconds.
constexpr milliseconds PauseTime{120}, ProbeTimeOut{2000};

Ping Probe(const GatewayRegion& region, const std::stop_token& stop) {
  const auto start = std::chrono::steady_clock::now();
  try {
    engine::TcpConnection::Connect(region.Host, region.Port, ProbeTimeOut, stop);
  } catch (const std::exception&) {
    return std::nullopt;
  }
  const auto took =
      std::chrono::duration_cast<milliseconds>(std::chrono::steady_clock::now() - start);
  // An answer within the first millisecond counts as 1, not 0.
  return std::max(1, static_cast<int>(took.count()));
}

void Pause(const std::stop_token& stop) {
  std::mutex mutex;
  std::condition_variable_any ended;
  std::unique_lock lock(mutex);
  // Nothing notifies and the condition stays false, so the wait ends by time or by a stop; a plain
  // sleep would hold up the stop.
  ended.wait_for(lock, stop, PauseTime, [] { return false; });
}

RegionTest::Result Measure(const GatewayRegion& region, const std::stop_token& stop) {
  RegionTest::Result result;
  for (int i = 0; i < Probes && !stop.stop_requested(); ++i) {
    if (i > 0) Pause(stop);
    const Ping ping = Probe(region, stop);
    if (ping && (!result.Best || *ping < *result.Best)) result.Best = ping;
    if (i > 0) result.Probes += ", ";
    result.Probes += ping ? std::to_string(*ping) : "-";
  }
  return result;
}

}  // namespace

struct RegionTest::Shared {
  explicit Shared(std::size_t count) : Results(count), Left(count) {}
  std::vector<Result> Results;  // each its thread's own until none is left
  std::atomic<std::size_t> Left;
};

RegionTest::RegionTest(RegionList regions)
    : regions_(std::move(regions)), shared_(std::make_shared<Shared>(regions_.size())) {
  // The worker gets copies of the region and the pointer and doesn't touch the RegionTest itself.
  for (std::size_t i = 0; i < regions_.size(); ++i)
    workers_.emplace_back("RegionPing",
                          [shared = shared_, i, region = regions_[i]](const std::stop_token& stop) {
                            shared->Results[i] = Measure(region, stop);
                            // Counted down after the write, so whoever reads 0 also sees the
                            // finished results.
                            --shared->Left;
                          });
}

// The pointer is good as long as this RegionTest lives. An empty list has its empty results at
// once.
const std::vector<RegionTest::Result>* RegionTest::Results() const {
  return shared_->Left == 0 ? &shared_->Results : nullptr;
}

}  // namespace login
