#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <deque>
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
  void Add(Entry entry) {
    kept_.push_front(std::move(entry));
    if (kept_.size() > Most) kept_.pop_back();
    ++added_;
  }
  void Clear() {
    kept_.clear();
    ++cleared_;
  }
  std::size_t Count() const { return kept_.size(); }
  const Entry& operator[](std::size_t index) const { return kept_[index]; }
  auto begin() const { return kept_.begin(); }
  auto end() const { return kept_.end(); }
  // So many were ever added. Another pair of numbers: other entries.
  std::uint32_t Added() const { return added_; }
  std::uint64_t Revision() const { return std::uint64_t{cleared_} << 32 | added_; }

 private:
  std::deque<Entry> kept_;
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
  std::uint32_t Thing = 0;  // an object, by its name
  std::optional<std::uint16_t> Region = {};
  std::optional<double> Seconds = {};
  std::int64_t Number = 0;
  std::optional<net::UniqueMonsterNotice> Unique = {};  // in place of a text
};

struct SleepEventLog {
  NewestFirst<SleepEvent, 1000> Entries;
  int OwnDeaths = 0;
  std::map<std::string, int, std::less<>> MemberDeaths;  // by name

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
