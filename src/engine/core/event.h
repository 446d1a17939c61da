#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

// Ends a subscription when it is destroyed. May outlive the event.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> end) : end_(std::move(end)) { live_ += !!end_; }
  Subscription(Subscription&& other) noexcept : end_(std::exchange(other.end_, nullptr)) {}
  Subscription& operator=(Subscription&& other) noexcept {
    if (this != &other) {
      End();
      end_ = std::exchange(other.end_, nullptr);
    }
    return *this;
  }
  ~Subscription() { End(); }
  void End() {
    if (auto end = std::exchange(end_, nullptr)) {
      --live_;
      end();
    }
  }
  static std::int64_t LiveCount() { return live_; }

 private:
  inline static std::atomic<std::int64_t> live_{0};
  std::function<void()> end_;
};

// Calls its subscribers in the order in which they came. Subscribing and ending are legal while it
// is being raised: a newcomer hears the next raise, one that ended hears nothing more.
template <class... Values>
class Event {
 public:
  using Listener = std::function<void(const Values&...)>;

  [[nodiscard]] Subscription Subscribe(Listener listener) {
    auto entry = std::make_shared<Entry>(Entry{std::move(listener), true});
    list_->Entries.push_back(entry);
    return Subscription([list = std::weak_ptr(list_), entry] {
      entry->Live = false;
      if (auto alive = list.lock()) alive->Sweep();
    });
  }

  void Raise(const Values&... values) const {
    auto list = list_;
    Raising raising(*list);
    for (std::size_t i = 0, count = list->Entries.size(); i < count; ++i) {
      auto entry = list->Entries[i];
      if (entry->Live) entry->Listener(values...);
    }
  }

  std::size_t Listeners() const {
    std::size_t live = 0;
    for (const auto& entry : list_->Entries) live += entry->Live;
    return live;
  }

 private:
  struct Entry {
    Event::Listener Listener;
    bool Live;
  };
  struct List {
    std::vector<std::shared_ptr<Entry>> Entries;
    int Raising = 0;
    void Sweep() {
      if (Raising == 0) std::erase_if(Entries, [](const auto& entry) { return !entry->Live; });
    }
  };
  struct Raising {
    explicit Raising(List& of) : List(of) { ++List.Raising; }
    ~Raising() {
      --List.Raising;
      List.Sweep();
    }
    Event::List& List;
  };
  std::shared_ptr<List> list_ = std::make_shared<List>();
};

}  // namespace engine
