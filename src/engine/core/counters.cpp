#include "engine/core/counters.h"

#include <algorithm>
#include <list>
#include <mutex>

#include "engine/core/event.h"

namespace engine {

namespace {

struct Provided {
  std::string name;
  std::function<std::optional<double>()> value;
};

// Counters are constants of many files, so this is made by whichever comes first.
struct Registry {
  std::mutex mutex;
  std::vector<Counter*> counters;
  std::list<Provided> provided;
};

Registry& All() {
  static auto& registry = *new Registry;
  return registry;
}

}  // namespace

Counter::Counter(std::string_view name, Kind kind) : name_(name), kind_(kind) {
  std::lock_guard lock(engine::All().mutex);
  engine::All().counters.push_back(this);
}

std::int64_t Counter::Value() const {
  return (kind_ == Kind::Now ? value_ : lastFrame_).load(std::memory_order_relaxed);
}

std::optional<double> Counters::Read(std::string_view name) {
  for (const Entry& entry : All())
    if (entry.name == name) return entry.value;
  return std::nullopt;
}

std::vector<Counters::Entry> Counters::All() {
  Registry& registry = engine::All();
  std::vector<Entry> entries;
  {
    std::lock_guard lock(registry.mutex);
    for (const Counter* counter : registry.counters)
      entries.push_back({counter->name_, static_cast<double>(counter->Value())});
  }
  for (const Provided& provided : registry.provided)
    entries.push_back({provided.name, provided.value()});
  std::ranges::sort(entries, {}, &Entry::name);
  return entries;
}

Subscription Counters::Provide(std::string name, std::function<std::optional<double>()> value) {
  auto& provided = engine::All().provided;
  const auto at = provided.insert(provided.end(), {std::move(name), std::move(value)});
  return Subscription([at, &provided] { provided.erase(at); });
}

void Counters::EndFrame() {
  Registry& registry = engine::All();
  std::lock_guard lock(registry.mutex);
  for (Counter* counter : registry.counters)
    if (counter->kind_ == Counter::Kind::EachFrame)
      counter->lastFrame_ = counter->value_.exchange(0, std::memory_order_relaxed);
}

}  // namespace engine
