#pragma once

#include <functional>
#include <span>

#include "engine/gui/gui_internals.h"

namespace engine {

// Makes the `OnGui` calls of one pass: who hears an event, and in which order.
class GuiCalls {
 public:
  GuiCalls(GuiInternals& internals, const std::function<void(Component&)>& failed)
      : in_(internals), failed_(failed) {}

  void TakeParts(std::span<Component* const> components);
  void Send(const GuiEvent& event);
  void Repaint();

 private:
  void SendFrontToBack(const GuiEvent& event, std::uint64_t firstPart);
  void SendKey(const GuiEvent& event);
  void Call(GuiPart& part, const GuiEvent& event);
  void RepaintPart(GuiPart& part);
  // False when it threw.
  bool Run(GuiPart& part, const GuiEvent& event);
  GuiPart* PartOf(std::uint64_t component);
  void SortParts();

  GuiInternals& in_;
  const std::function<void(Component&)>& failed_;
};

}  // namespace engine
