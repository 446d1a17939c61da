#pragma once

#include "automation/powersave/reply_box.h"
#include "automation/powersave/sleep_list.h"

namespace automation {

class SleepJournal;

// Who has written while it was dark. A tap on a whisper answers it. Part of the `SleepTabs`.
class MessageTab {
 public:
  explicit MessageTab(const ReplyBox::Services& services)
      : Reply(services), data_(services.Data), journal_(services.Journal) {}

  ReplyBox Reply;

  void DrawMessagesTab(const SleepPainter& paint);
  bool Moves() const { return list_.Moves(); }
  void ScrollToTop() { list_.ScrollToTop(); }

 private:
  std::string_view ChannelLabel(net::ChatKind channel) const;
  SleepList::Line LineOf(const SleepMessage& message) const;

  const gamedata::GameDataContext& data_;
  SleepJournal& journal_;
  SleepList list_;
};

}  // namespace automation
