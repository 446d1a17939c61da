#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/object.h"

namespace engine {

class Engine;

// Every object there is. Runs the steps of their components in the order of the frame.
class Scene {
 public:
  explicit Scene(Engine& engine);
  ~Scene();

  Object& Create(std::string name, Object* parent = nullptr);
  // Objects and renderers are copied, components made anew with their public fields.
  Object& Clone(const Object& original, Object* parent = nullptr);
  void Clear();  // all but the objects marked to survive
  Object* Find(std::string_view name) const;

  // Active ones, in the order in which they were added.
  template <class T>
  std::vector<T*> FindAll() const {
    std::vector<T*> found;
    VisitActive([&](Component& component) {
      if (T* match = dynamic_cast<T*>(&component)) found.push_back(match);
    });
    return found;
  }

  Engine& OwnEngine() const { return engine_; }
  std::size_t LiveObjects() const;
  std::size_t LiveComponents() const;

 private:
  friend class Object;
  friend class Component;
  friend class Engine;
  struct Steps;
  void VisitActive(const std::function<void(Component&)>& visit) const;

  Engine& engine_;
  std::unique_ptr<Steps> steps_;
};

}  // namespace engine
