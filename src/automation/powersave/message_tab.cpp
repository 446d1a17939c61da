/*
 * Draws the journal's chat log as a list of coloured lines, with the reply box or a hint beneath
 * it. A tap on a line that opens hands its sender's name to `Reply`, which then keeps the foot of
 * the tab until it is closed. The journal owns the log; this tab only reads it, except for the
 * unread count, which it clears.
 */
#include "automation/powersave/message_tab.h"

#include <fmt/format.h>

#include "automation/powersave/sleep_journal.h"
#include "gamedata/store/game_data_context.h"
#include "hud/windows/chat/chat_kinds.h"

namespace automation {

using engine::Align;

std::string_view MessageTab::ChannelLabel(net::ChatKind channel) const {
  using enum net::ChatKind;
  switch (channel) {
    case Whisper:
      return data_.LookUpText("TVM_SLEEP_CH_PM");
    case GameMaster:
      return "GM";
    case Party:
      return data_.LookUpText("TVM_SLEEP_PARTY");
    case Guild:
      return data_.LookUpText("TVM_SLEEP_CH_GUILD");
    case Union:
      return data_.LookUpText("TVM_SLEEP_CH_UNION");
    case Academy:
      return data_.LookUpText("TVM_SLEEP_CH_ACADEMY");
    default:
      return data_.LookUpText("TVM_CHAT_GLOBAL");
  }
}

SleepList::Line MessageTab::LineOf(const SleepMessage& message) const {
  if (message.Outgoing)
    return {.Text = fmt::format("→ {}: {}", message.Name, message.Text), .Ink = night::Dim};
  const bool whispered = message.Channel == net::ChatKind::Whisper;
  // Only a whisper with a sender's name opens, since `OpenReplyBox` ignores an empty one.
  return {
      .Text = fmt::format("[{}] {}: {}", ChannelLabel(message.Channel), message.Name, message.Text),
      .Ink = hud::ColorOf(message.Channel),
      .Bold = whispered,
      .Opens = whispered && !message.Name.empty()};
}

void MessageTab::DrawMessagesTab(const SleepPainter& paint) {
  constexpr float Foot = 0.797f;
  const SleepMessageLog& log = journal_.MessageLog;
  if (log.Entries.Count() == 0)
    paint.Text(paint.ScreenRect(night::Left, night::Top, night::Width, 0.04f),
               data_.LookUpText("TVM_SLEEP_NO_EVENTS"), 0.025f,
               {night::Dim, false, Align::MiddleLeft});
  // The list ends at 0.797 - 0.006 = 0.791 of the screen's height, just above the reply box or the
  // hint.
  const auto tapped =
      list_.Draw(paint, {night::Top, Foot - 0.006f, data_.Generation()}, log.Entries,
                 [this](const SleepMessage& message) { return LineOf(message); });
  // Comes before the check of `IsOpen`, so the box already shows in the pass of the tap.
  if (tapped) Reply.OpenReplyBox(log.Entries[*tapped].Name);
  if (Reply.IsOpen())
    Reply.Draw(paint, Foot);
  else if (!log.LastPmSender().empty())
    paint.Text(paint.ScreenRect(night::Left, Foot + 0.004f, night::Width, 0.036f),
               data_.LookUpText("TVM_SLEEP_REPLY_HINT"), 0.02f,
               {night::Dim, false, Align::MiddleLeft});
  // Goes through `journal_` because `log` is const.
  if (paint.Gui.Repainting()) journal_.MessageLog.UnreadCount = 0;  // he sees them
}

}  // namespace automation
