#pragma once

#include <memory>

namespace engine {

// A value that lies apart from its owner and is copied with it. Who reads the owner's header
// needn't know the type: only where the owner is made, copied and ended it must be known.
template <class Value>
class Apart {
 public:
  Apart() : value_(std::make_unique<Value>()) {}
  Apart(const Apart& other) : value_(std::make_unique<Value>(*other)) {}
  Apart& operator=(const Apart& other) {
    *value_ = *other;
    return *this;
  }

  Value& operator*() { return *value_; }
  const Value& operator*() const { return *value_; }
  Value* operator->() { return value_.get(); }
  const Value* operator->() const { return value_.get(); }

 private:
  std::unique_ptr<Value> value_;  // never null
};

}  // namespace engine
