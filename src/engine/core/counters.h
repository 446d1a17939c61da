#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Subscription;

// One number that the layer keeps about its own work, such as textures alive or triangles drawn. A
// constant of the file that counts:
//   Counter triangles("triangles", Counter::Kind::EachFrame);
// Any thread.
class Counter {
 public:
  enum class Kind : std::uint8_t {
    Now,        // how many there are
    EachFrame,  // how many since the frame began; reads as the last whole frame's
  };
  Counter(std::string_view name, Kind kind);
  Counter(const Counter&) = delete;
  Counter& operator=(const Counter&) = delete;

  void Add(std::int64_t amount = 1) { value_.fetch_add(amount, std::memory_order_relaxed); }
  void operator++() { Add(1); }
  void operator--() { Add(-1); }
  std::int64_t Value() const;

 private:
  friend class Counters;
  std::string_view name_;
  Kind kind_;
  std::atomic<std::int64_t> value_{0};
  std::atomic<std::int64_t> lastFrame_{0};
};

// One more in a counter of `Kind::Now` for as long as it lives.
class Counted {
 public:
  explicit Counted(Counter& in) : in_(in) { ++in_; }
  ~Counted() { --in_; }
  Counted(const Counted&) = delete;
  Counted& operator=(const Counted&) = delete;

 private:
  Counter& in_;
};

// All of them by name, for overlays, reports and tests. Times are in seconds. Main thread only.
class Counters {
 public:
  struct Entry {
    std::string_view Name;
    std::optional<double> Value;  // none: not available here
  };
  static std::optional<double> Read(std::string_view name);
  static std::vector<Entry> All();  // by name

  // A number that is worked out when somebody reads it; it ends with the returned object.
  [[nodiscard]] static Subscription Provide(std::string name,
                                            std::function<std::optional<double>()> value);
  static void EndFrame();  // by the frame loop
};

}  // namespace engine
