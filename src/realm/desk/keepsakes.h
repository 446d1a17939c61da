#pragma once

#include <any>
#include <typeindex>
#include <unordered_map>

namespace realm {

// What features remember of somebody: one value of each type, there as soon as it is asked for.
class Keepsakes {
 public:
  template <class Value>
  Value& Of() {
    std::any& value = values_[typeid(Value)];
    if (!value.has_value()) value.emplace<Value>();
    return *std::any_cast<Value>(&value);
  }

 private:
  std::unordered_map<std::type_index, std::any> values_;
};

}  // namespace realm
