#pragma once

#include <cstdint>
#include <string>

#include "automation/powersave/message_tab.h"
#include "automation/powersave/sales_tab.h"
#include "automation/powersave/sleep_list.h"
#include "automation/powersave/status_tab.h"

namespace automation {

// What the dark screen tells of the night, in four tabs. Part of the `PowerSaveScreen`.
class SleepTabs {
 public:
  enum Tab : std::uint8_t { Status, Messages, Sales, Events, Tabs };

  SleepTabs(const hud::HudKit& kit, const ReplyBox::Services& services);

  Tab SelectedTab = Status;
  ReplyBox& Reply() { return messages_.Reply; }
  bool ShowsReply() const { return SelectedTab == Messages && messages_.Reply.IsOpen(); }

  void DrawSleepTabs(const SleepPainter& paint);
  std::string_view MessagesTabTitle();  // with how many are unread
  bool Moves() const;                   // a finger holds a list, or it rolls on

 private:
  void DrawBar(const SleepPainter& paint);
  void DrawEventList(const SleepPainter& paint);

  const hud::HudKit& kit_;
  const gamedata::GameDataContext& data_;
  SleepJournal& journal_;
  StatusTab status_;
  MessageTab messages_;
  SalesTab sales_;
  SleepList events_;
  std::string title_;
  int titleUnread_ = -1;
  std::uint32_t titleLanguage_ = 0;
};

}  // namespace automation
