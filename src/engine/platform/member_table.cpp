#include "engine/platform/member_table.h"

#include <stdexcept>

#include "engine/log/type_name.h"

namespace engine {

std::string MemberTable::ClassName() const {
  return TypeName(type_);
}

void MemberTable::Miss(std::string_view name) const {
  throw std::runtime_error("no member " + std::string(name) + " on " + ClassName());
}

std::string NamedObject::Read(std::string_view name) const {
  return class_->Find(name, &MemberTable::Member::Read)(object_);
}

void NamedObject::Write(std::string_view name, std::string_view text) const {
  class_->Find(name, &MemberTable::Member::Write)(object_, text);
}

std::optional<NamedObject> NamedObject::Inner(std::string_view name) const {
  return class_->Find(name, &MemberTable::Member::Inner)(object_);
}

void NamedObject::Call(std::string_view name, std::optional<std::string_view> value) const {
  for (const MemberTable::Member& member : class_->All())
    if (member.Name == name && member.Call && member.TakesValue == value.has_value())
      return member.Call(object_, value.value_or(""));
  throw std::runtime_error("no method " + std::string(name) + "(" +
                           std::string(value.value_or("")) + ")");
}

}  // namespace engine
