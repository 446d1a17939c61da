#include "world/terrain/region_loader.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <vector>

namespace world {

// Shared by the thread and the loader, and kept by whichever ends last.
struct RegionLoader::Desk {
  explicit Desk(RegionSource from) : source(std::move(from)) {}

  const RegionSource source;
  std::mutex mutex;
  std::condition_variable_any changed;
  std::deque<RegionPlace> asked;
  std::optional<RegionPlace> reading;
  std::deque<RegionParts> ready;

  void Work(const std::stop_token& stop) {
    std::unique_lock lock(mutex);
    while (changed.wait(lock, stop, [&] { return !asked.empty(); }) && !stop.stop_requested()) {
      const RegionPlace place = asked.front();
      asked.pop_front();
      reading = place;
      lock.unlock();
      RegionParts parts = source.Read(place);
      lock.lock();
      ready.push_back(std::move(parts));
      reading.reset();
      changed.notify_all();
    }
  }
};

namespace {

// Threads of loaders that have ended, each until its last region is read.
std::vector<engine::Worker>& Ending() {
  static std::vector<engine::Worker> ending;
  std::erase_if(ending, [](const engine::Worker& worker) { return !worker.Running(); });
  return ending;
}

}  // namespace

RegionLoader::RegionLoader(RegionSource source)
    : desk_(std::make_shared<Desk>(std::move(source))),
      worker_("Regions", [desk = desk_](const std::stop_token& stop) { desk->Work(stop); }) {
  Ending();  // must outlive every loader
}

RegionLoader::~RegionLoader() {
  worker_.Cancel();
  Ending().push_back(std::move(worker_));
}

void RegionLoader::Request(RegionPlace place) {
  const std::lock_guard lock(desk_->mutex);
  desk_->asked.push_back(place);
  desk_->changed.notify_all();
}

void RegionLoader::CallOff(RegionPlace place) {
  const std::lock_guard lock(desk_->mutex);
  std::erase(desk_->asked, place);
}

std::optional<RegionParts> RegionLoader::TakeReady() {
  const std::lock_guard lock(desk_->mutex);
  if (desk_->ready.empty()) return {};
  std::optional<RegionParts> parts(std::move(desk_->ready.front()));
  desk_->ready.pop_front();
  return parts;
}

RegionParts RegionLoader::Get(RegionPlace place) {
  std::unique_lock lock(desk_->mutex);
  std::erase(desk_->asked, place);
  desk_->changed.wait(lock, [&] { return desk_->reading != place; });
  const auto found = std::ranges::find_if(
      desk_->ready, [&](const RegionParts& parts) { return parts.Region.Place == place; });
  if (found == desk_->ready.end()) {
    lock.unlock();
    return desk_->source.Read(place);
  }
  RegionParts parts = std::move(*found);
  desk_->ready.erase(found);
  return parts;
}

bool RegionLoader::Idle() const {
  const std::lock_guard lock(desk_->mutex);
  return desk_->asked.empty() && !desk_->reading && desk_->ready.empty();
}

}  // namespace world
