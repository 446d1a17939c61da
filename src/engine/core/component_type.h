#pragma once

#include <memory>
#include <type_traits>

#include "engine/core/component.h"

namespace engine {

// What the scene knows of a component's class: which steps do anything (the others are never
// called), when they run, and how a clone is made.
struct ComponentType {
  bool Frame, Late, Gui;
  bool Drawn;  // hears before it is drawn
  int FrameOrder, LateOrder;
  std::unique_ptr<Component> (*Copy)(const Component& original);  // null: can't be cloned

  template <class T>
  static const ComponentType& Of() {
    static constexpr ComponentType type = {
        !std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>,
        !std::is_same_v<decltype(&T::OnLateStep), void (Component::*)()>,
        !std::is_same_v<decltype(&T::OnGui), void (Component::*)(engine::Gui&)>,
        !std::is_same_v<decltype(&T::OnBeforeDrawn), void (Component::*)(Camera&)>,
        T::FrameOrder,
        T::LateOrder,
        CopyOf<T>(),
    };
    return type;
  }

 private:
  using Copier = std::unique_ptr<Component> (*)(const Component&);
  template <class T>
  static constexpr Copier CopyOf() {
    if constexpr (std::is_default_constructible_v<T>) {
      return [](const Component& original) -> std::unique_ptr<Component> {
        auto made = std::make_unique<T>();
        if constexpr (requires(const T& from) { made->CopyFields(from); })
          made->CopyFields(static_cast<const T&>(original));
        return made;
      };
    } else {
      return nullptr;
    }
  }
};

}  // namespace engine
