#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/platform/member_text.h"

// Objects whose members a script reaches by name. A class lists them once:
//
//   struct QuestWindow {
//     bool Open = false;
//     std::unique_ptr<QuestList> List;  // of a class that lists its members as well
//     void SetPage(int page);
//
//     static void Members(auto&& list) {
//       list("Open", &QuestWindow::Open);
//       list("List", &QuestWindow::List);
//       list("SetPage", &QuestWindow::SetPage);
//     }
//   };
//
// An operation takes nothing or one value. One with defaults is listed as a lambda that takes the
// object first.
namespace engine {

class MemberTable;

// An object together with the table of its class. Refers to the object, and holds no longer.
class NamedObject {
 public:
  template <class T>
  explicit NamedObject(T& object);

  void* Address() const { return object_; }
  const MemberTable& Class() const { return *class_; }

  // All throw "no member X on Class" where there is none, and what texts can't be read as.
  std::string Read(std::string_view name) const;
  void Write(std::string_view name, std::string_view text) const;
  std::optional<NamedObject> Inner(std::string_view name) const;  // none: it holds nothing now
  // The first of that name that takes a value, or none. Throws "no method X(...)" without one.
  void Call(std::string_view name, std::optional<std::string_view> value = {}) const;

 private:
  void* object_;
  const MemberTable* class_;
};

class MemberTable {
 public:
  struct Member {
    std::string_view Name;
    std::function<std::string(void*)> Read;
    std::function<void(void*, std::string_view)> Write;
    std::function<std::optional<NamedObject>(void*)> Inner;
    std::function<void(void*, std::string_view)> Call;
    bool TakesValue = false;  // of `call`
  };

  template <class T>
  static const MemberTable& Of() {
    static const MemberTable table = Listed<T>();
    return table;
  }

  std::string ClassName() const;                            // without its namespace
  std::span<const Member> All() const { return members_; }  // in the order of the list
  // The first of that name that has `part`; throws "no member X on Class".
  template <class Part>
  const Part& Find(std::string_view name, Part Member::*part) const {
    for (const Member& member : members_)
      if (member.Name == name && member.*part) return member.*part;
    Miss(name);
  }

 private:
  explicit MemberTable(std::type_index type) : type_(type) {}
  template <class T>
  static MemberTable Listed() {
    MemberTable table(typeid(T));
    T::Members([&](std::string_view name, auto member) {
      table.members_.push_back({.Name = name});
      table.Fill<T>(table.members_.back(), member);
    });
    return table;
  }
  template <class T, class Class, class Value>
  void Fill(Member& member, Value Class::*field) {
    if constexpr (std::is_function_v<Value>)
      FillCall<T>(member, field);
    else
      FillField<T>(member, field);
  }
  template <class T, class Class, class Value>
  void FillField(Member& member, Value Class::*field) {
    if constexpr (ReadableText<Value>) {
      member.Read = [field](void* object) { return TextOfValue(static_cast<T*>(object)->*field); };
      if constexpr (!std::is_const_v<Value>)
        member.Write = [field](void* object, std::string_view text) {
          static_cast<T*>(object)->*field = ValueOfText<Value>(text);
        };
    } else {
      member.Inner = [field](void* object) -> std::optional<NamedObject> {
        auto& held = static_cast<T*>(object)->*field;
        if constexpr (requires { NamedObject(*held); }) {
          if (!held) return std::nullopt;
          return NamedObject(*held);
        } else {
          return NamedObject(held);
        }
      };
    }
  }
  template <class T, class Result, class Class>
  void FillCall(Member& member, Result (Class::*operation)()) {
    member.Call = [operation](void* object, std::string_view) {
      (static_cast<T*>(object)->*operation)();
    };
  }
  template <class T, class Result, class Class, class Value>
  void FillCall(Member& member, Result (Class::*operation)(Value)) {
    member.TakesValue = true;
    member.Call = [operation](void* object, std::string_view text) {
      (static_cast<T*>(object)->*operation)(ValueOfText<std::remove_cvref_t<Value>>(text));
    };
  }
  template <class T, class Operation>
  void Fill(Member& member, Operation operation) {
    FillLambda<T>(member, operation, &Operation::operator());
  }
  template <class T, class Operation, class Result>
  void FillLambda(Member& member, Operation operation, Result (Operation::*)(T&) const) {
    member.Call = [operation](void* object, std::string_view) {
      operation(*static_cast<T*>(object));
    };
  }
  template <class T, class Operation, class Result, class Value>
  void FillLambda(Member& member, Operation operation, Result (Operation::*)(T&, Value) const) {
    member.TakesValue = true;
    member.Call = [operation](void* object, std::string_view text) {
      operation(*static_cast<T*>(object), ValueOfText<std::remove_cvref_t<Value>>(text));
    };
  }
  [[noreturn]] void Miss(std::string_view name) const;

  std::type_index type_;
  std::vector<Member> members_;
};

template <class T>
NamedObject::NamedObject(T& object) : object_(&object), class_(&MemberTable::Of<T>()) {}

}  // namespace engine
