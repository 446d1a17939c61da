#pragma once

#include <algorithm>
#include <chrono>
#include <cstddef>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "net/records/chat.h"
#include "net/records/messages.h"

// What the sleep journal keeps: what has happened, not its words, so that it reads in any language.
namespace automation {

// The newest entries, the last one first.
template <class Entry, std::size_t Most>
class NewestFirst {
 public:
  // When there are too many, the oldest goes; the oldest of the lesser ones before all others.
  void Add(Entry entry, bool (*isLesser)(const Entry&) = nullptr) {
    kept_.push_front(std::move(entry));
    numbers_.push_front(++added_);
    if (kept_.size() <= Most) return;
    auto last = kept_.end() - 1;
    if (isLesser) {
      const auto lesser = std::find_if(kept_.rbegin(), kept_.rend() - 1, isLesser);
      if (lesser != kept_.rend() - 1) last = lesser.base() - 1;
    }
    numbers_.erase(numbers_.begin() + (last - kept_.begin()));
    kept_.erase(last);
  }
  void Clear() {
    kept_.clear();
    numbers_.clear();
    ++cleared_;
  }
  std::size_t Count() const { return kept_.size(); }
  const Entry& operator[](std::size_t index) const { return kept_[index]; }
  auto begin() const { return kept_.begin(); }
  auto end() const { return kept_.end(); }
  // Each has a number of its own, greater than those before; 0: there is no such entry.
  std::uint32_t NumberOf(std::size_t index) const {
    return index < numbers_.size() ? numbers_[index] : 0;
  }
  // Where it lies now, or the next older one that is left.
  std::size_t PlaceOf(std::uint32_t number) const {
    return static_cast<std::size_t>(
        std::ranges::lower_bound(numbers_, number, std::ranges::greater()) - numbers_.begin());
  }
  // So many were ever added. Another pair of numbers: other entries.
  std::uint32_t Added() const { return added_; }
  std::uint64_t Revision() const { return std::uint64_t{cleared_} << 32 | added_; }

 private:
  std::deque<Entry> kept_;
  std::deque<std::uint32_t> numbers_;
  std::uint32_t added_ = 0, cleared_ = 0;
};

using NightTime = std::chrono::system_clock::time_point;

struct SleepMessage {
  NightTime Time;
  net::ChatKind Channel = net::ChatKind::Whisper;
  std::string Name;  // who has said it; of an own answer, to whom
  std::string Text;
  bool Outgoing = false;  // an own answer
};

struct SleepMessageLog {
  NewestFirst<SleepMessage, 1000> Entries;
  int UnreadCount = 0, ReceivedCount = 0;

  static bool IsLoggedChannel(net::ChatKind channel);
  void Add(SleepMessage message);
  std::string_view LastPmSender() const;  // empty: nobody has whispered
  void Clear();
};

struct SleepSale {
  NightTime Time;
  std::uint32_t Thing = 0;  // its object
  std::string Buyer;
  int Count = 1;
  std::uint64_t Gold = 0;
  std::uint32_t Silk = 0;
};

struct SleepSalesLog {
  NewestFirst<SleepSale, 12> Entries;
  std::uint64_t GoldTotal = 0;
  std::int64_t SilkTotal = 0;
  int SaleCount = 0;

  void Add(SleepSale sale);
  void Clear();
};

enum class SleepEventKind : std::uint8_t {
  Status,
  Death,
  Town,
  LevelUp,
  Social,
  Pick,
  RarePick,
  Whisper,
  Unique,
  Alert,
  Connection,
  Trade,
};

struct SleepEvent {
  NightTime Time;
  SleepEventKind Kind = SleepEventKind::Status;
  // A text and what fills its marks, in this order, as far as there is any of it.
  std::string_view Key = {};
  std::string Name = {};
  std::string_view Value = {};  // a text of its own, with the name in it
  std::uint32_t Thing = 0;      // an object, by its name
  std::optional<std::uint16_t> Region = {};
  std::optional<double> Seconds = {};
  std::int64_t Number = 0;
  std::optional<net::UniqueMonsterNotice> Unique = {};  // in place of a text
};

struct SleepEventLog {
  NewestFirst<SleepEvent, 1000> Entries;
  int OwnDeaths = 0;
  std::map<std::string, int, std::less<>> MemberDeaths;  // by name

  void Add(SleepEvent event);  // a long night's finds push nothing else out
  int DeathsOf(std::string_view member) const;
  void Clear();
};

// When the line was lost. Seconds of the real clock.
class NetworkOutageTracker {
 public:
  bool MarkDown(double now);                 // false: it was already
  std::optional<double> MarkUp(double now);  // for how long it was; none: it wasn't
  bool IsDown() const { return since_.has_value(); }

 private:
  std::optional<double> since_;
};

}  // namespace automation
