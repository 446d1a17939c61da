/*
 * Fills records from a packet's bytes, front to back. A field list hands over a name and a
 * variable; Begin notes name and offset for a possible error, and the Get overload for the type
 * takes the bytes, checks them and walks nested records in turn. All of them move one shared
 * position, so a field that is left out or swapped shifts whatever follows. ReadRecord throws at
 * the first fault, while ReadKnown answers a stop by trying guessed item shapes on the whole body.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <concepts>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/farthest.h"
#include "engine/platform/bytes.h"
#include "net/records/fields.h"
#include "net/records/item_guesses.h"

namespace net {

// Fills a record from a packet's body and checks every field on the way. What is wrong throws a
// FieldError that names the field and its offset. Bytes left over are ignored.
struct FieldError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
// The rest has a shape that the client's tables don't know; what was read before counts.
struct ReadingStopped : FieldError {
  using FieldError::FieldError;
};

class FieldReader {
 public:
  // The reader keeps a view of the body and a pointer to the tables, so both must outlive it.
  explicit FieldReader(engine::ByteView body, const RecordTables* tables = nullptr)
      : body_(body), tables_(tables) {}

  template <class Value>
  void operator()(const char* name, Value& value, UpTo limit = {}) {
    Begin(name);
    Get(value, limit);
  }
  template <class Value>
  void Byte(const char* name, Value& value, UpTo limit = {}) {
    Begin(name);
    value = static_cast<Value>(Checked(Take<std::uint8_t>(), limit));
  }
  void Whole(const char* name, float& value, bool wide) {
    Begin(name);
    value = wide ? static_cast<float>(Take<std::int32_t>()) : Take<std::int16_t>();
    CheckReach(value);
  }
  template <class Entry>
  void Many(const char* name, std::vector<Entry>& values, UpTo limit = {}) {
    Begin(name);
    Entries(values, Take<std::uint16_t>(), limit);
  }
  void Utf8(const char* name, std::string& text, UpTo limit = {});
  void Chat(const char* name, std::string& text, UpTo limit = {});
  void Note(const char* name, std::string& text);
  template <class Value>
  void Secret(const char* name, Value& value, UpTo limit = {}) {
    (*this)(name, value, limit);
  }
  template <class Number>
  void Constant(Number) {
    Begin("constant");
    // The value is dropped, but its width matters: the position has to move past it.
    Take<Number>();
  }
  void Rest(const char* name, engine::Bytes& bytes);
  bool More(bool) const { return at_ < body_.size(); }
  const RecordTables* Tables() const;

  [[noreturn]] void Fail(const std::string& problem) const;
  [[noreturn]] void Stop(const std::string& problem) const;

 private:
  struct Step {
    const char* Name;
    int Index;  // in a list, else -1
  };

  void Begin(const char* name) {
    // Noted before any byte is taken, so an error gives the start of the field even when the fault
    // shows later.
    name_ = name;
    start_ = at_;
  }

  template <class Number>
  Number Take() {
    if (body_.size() - at_ < sizeof(Number)) Fail("the body ends");
    Number value = engine::LoadLittle<Number>(body_.data() + at_);
    at_ += sizeof(Number);
    return value;
  }
  template <class Number>
  Number Checked(Number value, UpTo limit) const {
    // A negative number becomes a huge one in the cast, so -1 breaks any limit but the default
    // one, which lets everything through.
    if (static_cast<std::uint64_t>(value) > limit.Most) FailAbove(std::to_string(value), limit);
    return value;
  }

  // As a plain function this wins over the integral template below. Any byte but 0 counts as true.
  void Get(bool& value, UpTo) { value = Take<std::uint8_t>() != 0; }
  template <std::integral Number>
  void Get(Number& value, UpTo limit) {
    value = Checked(Take<Number>(), limit);
  }
  template <std::floating_point Number>
  void Get(Number& value, UpTo) {
    value = Take<Number>();
    // This has to be asked apart from the reach: comparing with NaN is false, so CheckReach would
    // let it pass.
    if (!std::isfinite(value)) Fail("not a finite number");
    CheckReach(value);
  }
  template <class Enum>
    requires std::is_enum_v<Enum>
  void Get(Enum& value, UpTo limit) {
    // Without a limit, a number that no enumerator has is accepted too, so code that switches on
    // the value must expect it.
    value = static_cast<Enum>(Checked(Take<std::underlying_type_t<Enum>>(), limit));
  }
  void Get(std::string& text, UpTo limit);
  template <std::size_t Count>
  void Get(std::array<std::byte, Count>& bytes, UpTo) {
    auto taken = TakeBytes(Count);
    std::copy(taken.begin(), taken.end(), bytes.begin());
  }
  template <class Entry>
  void Get(std::vector<Entry>& values, UpTo limit) {
    Entries(values, Take<std::uint8_t>(), limit);
  }
  template <class Value>
  void Get(std::optional<Value>& value, UpTo limit) {
    // An absent value also clears what the record held before.
    if (Take<std::uint8_t>() == 0) return value.reset();
    Get(value.emplace(), limit);
  }
  template <class Record>
    requires requires(Record record, FieldReader& reader) { record.Fields(reader); }
  void Get(Record& record, UpTo) {
    // Keeps the record's own name on the path, since its fields overwrite name_. After a throw the
    // depth stays raised, so a reader that has failed can't be used for more fields.
    Enter(-1);
    record.Fields(*this);
    --depth_;
  }

  template <class Entry>
  void Entries(std::vector<Entry>& values, std::size_t count, UpTo limit) {
    if (count > limit.Most) FailAbove(std::to_string(count) + " entries", limit);
    values.clear();
    // A count is only a promise: what the body can't hold is not reserved.
    values.reserve(std::min(count, body_.size() - at_));
    Enter(0);
    for (std::size_t i = 0; i < count; ++i) {
      // Set before the entry is read, so a fault in the third one is reported as [2].
      path_[depth_ - 1].Index = static_cast<int>(i);
      Begin("");
      Entry entry{};
      // A record's list is walked directly, without another Enter: the list's step on the path
      // already stands for the entry, and going through Get would use up a second level.
      if constexpr (requires { entry.Fields(*this); }) {
        entry.Fields(*this);
      } else {
        Get(entry, {});
      }
      values.push_back(std::move(entry));
    }
    --depth_;
  }

  void CheckReach(double value) const {
    // This binds all floating-point fields, not just coordinates, because their Get calls it as
    // well.
    if (std::abs(value) > engine::Farthest) Fail("outside of the world");
  }
  void Enter(int index) {
    // The path has room for 8 steps, and each list and each nested record takes one.
    if (depth_ == path_.size()) Fail("records lie too deep in each other");
    path_[depth_++] = {name_, index};
  }
  engine::ByteView TakeBytes(std::size_t count);
  std::string Where() const;
  [[noreturn]] void FailAbove(const std::string& found, UpTo limit) const;

  engine::ByteView body_;
  std::size_t at_ = 0, start_ = 0;
  const char* name_ = "";
  std::array<Step, 8> path_{};
  std::size_t depth_ = 0;
  const RecordTables* tables_;
};

// Also with items that the tables lack; answers what they lacked. When no shape fits those, only
// what came before them is read.
template <class Record>
std::optional<ReadingStopped> ReadKnown(Record& record, engine::ByteView body,
                                        const RecordTables* tables = nullptr) {
  FieldReader reader(body, tables);
  try {
    // The caller's record is filled directly, so after a stop it holds the fields read until then.
    // A FieldError that isn't a stop goes through to the caller.
    record.Fields(reader);
    return {};
  } catch (const ReadingStopped& stopped) {
    // The guesses take the place of the tables. Each round reads the body again from its first
    // byte, as another shape for an unknown item moves all that lies behind it.
    ItemGuesses guesses(*reader.Tables(), body.size());
    do {
      // A new record for each round keeps the leavings of a failed guess out of the next one.
      Record whole;
      FieldReader again(body, &guesses);
      try {
        whole.Fields(again);
        // A guess counts only when it uses up the body to the last byte. In a do loop, continue
        // goes to the condition, so TryNext is still called.
        if (again.More(false)) continue;
        // Replaced only now; when no guess fits, the record keeps what the first reading got.
        record = std::move(whole);
        break;
      } catch (const FieldError&) {
        // Not of this shape.
      }
    } while (guesses.TryNext());
    return stopped;
  }
}

// A whole body as one record.
template <class Record>
Record ReadRecord(engine::ByteView body, const RecordTables* tables = nullptr) {
  Record record;
  FieldReader reader(body, tables);
  // A ReadingStopped passes through as well, and the half-filled record is lost with it.
  record.Fields(reader);
  return record;
}

}  // namespace net
