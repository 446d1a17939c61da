#pragma once

#include <functional>
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class Callback;

// A question or a request that somebody else may have taken over. Nobody: it does nothing and
// answers neutrally, with false, 0 or none.
template <class Result, class... Values>
class Callback<Result(Values...)> {
 public:
  Callback() = default;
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
