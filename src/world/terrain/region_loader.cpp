/*
 * Reads regions on a worker thread and hands them over in the order of asking. Request puts a
 * place into Asked, the worker moves it to Reading and its parts to Ready, and TakeReady or Get
 * fetches them. These three are guarded by the Mutex of the Desk, which the thread shares with the
 * loader. Where work is done at once there is no thread, and Request reads by itself.
 */
#include "world/terrain/region_loader.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <vector>

namespace world {

// Shared by the thread and the loader, and kept by whichever ends last.
struct RegionLoader::Desk {
  explicit Desk(RegionSource from) : Source(std::move(from)) {}

  const RegionSource Source;
  std::mutex Mutex;
  std::condition_variable_any Changed;
  std::deque<RegionPlace> Asked;
  std::optional<RegionPlace> Reading;
  std::deque<RegionParts> Ready;

  void Work(const std::stop_token& stop) {
    std::unique_lock lock(Mutex);
    // The wait also ends on a stop, and answers true then if places are still asked for, so the
    // stop is checked again.
    while (Changed.wait(lock, stop, [&] { return !Asked.empty(); }) && !stop.stop_requested())
      ReadFirst(lock);
  }
  // Called with the lock held and Asked not empty; the lock is held again at the end.
  void ReadFirst(std::unique_lock<std::mutex>& lock) {
    const RegionPlace place = Asked.front();
    Asked.pop_front();
    Reading = place;
    // Open while reading, so the loader's owner can go on asking and taking.
    lock.unlock();
    RegionParts parts = Source.Read(place);
    lock.lock();
    Ready.push_back(std::move(parts));
    // Under the same lock as the push: nobody finds the place neither in Reading nor in Ready.
    Reading.reset();
    Changed.notify_all();
  }
};

namespace {

// Threads of loaders that have ended, each until its last region is read. Any thread.
class Ending {
 public:
  static Ending& All() {
    static Ending all;
    return all;
  }
  // Workers that have finished are cleared out here, so the list doesn't grow with each loader.
  void Keep(engine::Worker worker) {
    const std::lock_guard lock(mutex_);
    std::erase_if(workers_, [](const engine::Worker& one) { return !one.Running(); });
    workers_.push_back(std::move(worker));
  }

 private:
  std::mutex mutex_;
  std::vector<engine::Worker> workers_;
};

}  // namespace

RegionLoader::RegionLoader(RegionSource source) : desk_(std::make_shared<Desk>(std::move(source))) {
  if (!engine::WorksAtOnce())
    worker_ = engine::Worker("Regions",
                             [desk = desk_](const std::stop_token& stop) { desk->Work(stop); });
  // A static made before the loader is complete is destroyed after it, even when the loader is
  // static itself.
  Ending::All();  // must outlive every loader
}

RegionLoader::~RegionLoader() {
  worker_.Cancel();
  Ending::All().Keep(std::move(worker_));
}

void RegionLoader::Request(RegionPlace place) {
  std::unique_lock lock(desk_->Mutex);
  desk_->Asked.push_back(place);
  desk_->Changed.notify_all();
  // Earlier requests were read at once too, so the first in Asked is this place.
  if (engine::WorksAtOnce()) desk_->ReadFirst(lock);
}

void RegionLoader::CallOff(RegionPlace place) {
  const std::lock_guard lock(desk_->Mutex);
  std::erase(desk_->Asked, place);
}

std::optional<RegionParts> RegionLoader::TakeReady() {
  const std::lock_guard lock(desk_->Mutex);
  if (desk_->Ready.empty()) return {};
  std::optional<RegionParts> parts(std::move(desk_->Ready.front()));
  desk_->Ready.pop_front();
  return parts;
}

RegionParts RegionLoader::Get(RegionPlace place) {
  std::unique_lock lock(desk_->Mutex);
  // Taken from the queue first, so the worker doesn't begin it while it is read here.
  std::erase(desk_->Asked, place);
  // Waits just for this place: while the worker reads another one, Get goes on and reads its own.
  desk_->Changed.wait(lock, [&] { return desk_->Reading != place; });
  const auto found = std::ranges::find_if(
      desk_->Ready, [&](const RegionParts& parts) { return parts.Region.Place == place; });
  if (found == desk_->Ready.end()) {
    lock.unlock();
    return desk_->Source.Read(place);
  }
  RegionParts parts = std::move(*found);
  desk_->Ready.erase(found);
  return parts;
}

bool RegionLoader::IsReading() const {
  const std::lock_guard lock(desk_->Mutex);
  return !desk_->Asked.empty() || desk_->Reading;
}

const RegionSource& RegionLoader::Source() const {
  return desk_->Source;
}

bool RegionLoader::Idle() const {
  const std::lock_guard lock(desk_->Mutex);
  return desk_->Asked.empty() && !desk_->Reading && desk_->Ready.empty();
}

}  // namespace world
