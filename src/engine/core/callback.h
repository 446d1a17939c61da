#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

template <class Signature>
class Callback;

// Base of what has callbacks for others to fill. They name themselves where they are declared, so
// nobody's is forgotten when the wiring is checked:
//
//   engine::Callback<void()> DropGold{*this, "DropGold"};
class CallbackOwner {
 public:
  CallbackOwner() = default;
  CallbackOwner(const CallbackOwner&) = delete;
  CallbackOwner& operator=(const CallbackOwner&) = delete;

  std::vector<std::string_view> Unfilled() const {  // by their names, as declared
    std::vector<std::string_view> names;
    for (const NamedCallback& one : callbacks_)
      if (!one.IsFilled(one.Callback)) names.push_back(one.Name);
    return names;
  }

 private:
  template <class Signature>
  friend class Callback;
  struct NamedCallback {
    std::string Name;
    const void* Callback;
    bool (*IsFilled)(const void*);
  };
  std::vector<NamedCallback> callbacks_;
};

// A question or a request that somebody else may have taken over. Nobody: it does nothing and
// answers neutrally, with false, 0 or none.
template <class Result, class... Values>
class Callback<Result(Values...)> {
 public:
  Callback() = default;
  Callback(CallbackOwner& owner, std::string_view name) {
    owner.callbacks_.push_back({std::string(name), this, [](const void* callback) {
                                  return static_cast<bool>(*static_cast<const Callback*>(callback));
                                }});
  }
  template <class Call>
    requires std::is_invocable_r_v<Result, Call&, Values...>
  Callback& operator=(Call call) {
    call_ = std::move(call);
    return *this;
  }
  void Clear() { call_ = nullptr; }
  explicit operator bool() const { return static_cast<bool>(call_); }

  Result operator()(Values... values) const {
    return call_ ? call_(std::forward<Values>(values)...) : Result();
  }

 private:
  std::function<Result(Values...)> call_;
};

}  // namespace engine
