/*
 * Keeps two lists of named numbers, counters that code adds to and values worked out on demand,
 * and answers reads from both. The lock guards only the list of counters, which any thread may
 * extend; provided values belong to the main thread. `EndFrame` moves each per-frame count aside,
 * and readers get that finished figure.
 */
#include "engine/core/counters.h"

#include <algorithm>
#include <list>
#include <mutex>

#include "engine/core/event.h"

namespace engine {

namespace {

struct ProvidedValue {
  std::string Name;
  std::function<std::optional<double>()> Value;
};

// Counters are constants of many files, so this is made by whichever comes first.
struct Registry {
  std::mutex Mutex;
  std::vector<Counter*> Counters;
  std::list<ProvidedValue> Provided;
};

Registry& All() {
  static auto& registry = *new Registry;
  return registry;
}

}  // namespace

// The registry keeps this address for good, and the name is only a view, so both must outlive the
// last read.
Counter::Counter(std::string_view name, Kind kind) : name_(name), kind_(kind) {
  std::lock_guard lock(engine::All().Mutex);
  engine::All().Counters.push_back(this);
}

std::int64_t Counter::Value() const {
  return (kind_ == Kind::Now ? value_ : lastFrame_).load(std::memory_order_relaxed);
}

// A provided value wins over a counter of the same name. An empty result means an unknown name or
// a value that isn't available.
std::optional<double> Counters::Read(std::string_view name) {
  Registry& registry = engine::All();
  // The others may take long to work out.
  for (const ProvidedValue& provided : registry.Provided)
    if (provided.Name == name) return provided.Value();
  std::lock_guard lock(registry.Mutex);
  for (const Counter* counter : registry.Counters)
    if (counter->name_ == name) return static_cast<double>(counter->Value());
  return std::nullopt;
}

std::vector<Counters::Entry> Counters::All() {
  Registry& registry = engine::All();
  std::vector<Entry> entries;
  {
    // The lock ends with this block, so a provided function that makes a counter can't deadlock on
    // it.
    std::lock_guard lock(registry.Mutex);
    for (const Counter* counter : registry.Counters)
      entries.push_back({counter->name_, static_cast<double>(counter->Value())});
  }
  for (const ProvidedValue& provided : registry.Provided)
    entries.push_back({provided.Name, provided.Value()});
  std::ranges::sort(entries, {}, &Entry::Name);
  return entries;
}

Subscription Counters::Provide(std::string name, std::function<std::optional<double>()> value) {
  auto& provided = engine::All().Provided;
  // List iterators stay valid while other entries come and go, so each subscription can erase just
  // its own.
  const auto at = provided.insert(provided.end(), {std::move(name), std::move(value)});
  return Subscription([at, &provided] { provided.erase(at); });
}

void Counters::EndFrame() {
  Registry& registry = engine::All();
  std::lock_guard lock(registry.Mutex);
  // The exchange reads and clears in one step, so an `Add` from another thread falls into this
  // frame or the next and isn't lost.
  for (Counter* counter : registry.Counters)
    if (counter->kind_ == Counter::Kind::EachFrame)
      counter->lastFrame_ = counter->value_.exchange(0, std::memory_order_relaxed);
}

}  // namespace engine
