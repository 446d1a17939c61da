#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "hud/registry/framed_window.h"

namespace hud {

// The events of the day: what runs, and what comes next.
class SchedulesWindow final : public FramedWindow {
 public:
  struct Event {
    std::int32_t Id = 0;
    std::string Name, Where;
    bool Running = false;
    double At = 0;       // real time: when it begins, or ends if it runs; 0: unknown
    bool Takes = false;  // players join by a button
  };
  explicit SchedulesWindow(HudKit& kit) : FramedWindow("Schedules", kit) {}

  engine::Callback<std::vector<Event>()> Events{*this, "Events"};  // in the order of their time
  engine::Callback<void()> RequestScheduleList{*this, "RequestScheduleList"};
  engine::Callback<void(std::int32_t event)> Join{*this, "Join"}, Remind{*this, "Remind"};

  void OnOpened() override { RequestScheduleList(); }
  void ForgetCharacter() override {
    FramedWindow::ForgetCharacter();
    events_.clear();
  }

 protected:
  void AskRows() override { events_ = Events(); }
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  std::vector<Event> events_;
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
