/*
 * Answers a whisper from the dark screen and follows the line until the server has replied.
 * `SendReply` hands the draft to the chat and notes it in `sent_`; `Hear` matches each server
 * answer to a noted line, and only a line that was heard goes into the journal. `waitsFor_`
 * belongs to the open box alone, while `sent_` outlives it, so an answer that comes after closing
 * still counts.
 */
#include "automation/powersave/reply_box.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "automation/powersave/sleep_journal.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/input/keys.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/texts.h"
#include "features/chat/chat.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "net/records/chat.h"
#include "net/session/game_session.h"

namespace automation {

using engine::Rect;

namespace {

constexpr engine::GuiId Field = "SleepReply";

}  // namespace

void ReplyBox::OnSession(net::GameSession& session) {
  // Lines of the former session get no answer in this one; left here, they would be blamed for its
  // first refusal.
  sent_.clear();
  heard_ = session.On<net::ChatSent>([this](const net::ChatSent& answer) { Hear(answer); });
}

void ReplyBox::OpenReplyBox(std::string_view name) {
  if (name.empty()) return;
  // Opening the box again for the same person keeps the draft; for another it is dropped, so that
  // a line can't go to the wrong one.
  if (target_ != name) CloseReplyBox();
  target_ = name;
  placeholder_ =
      gamedata::FormatGameText(services_.Data.LookUpText("TVM_SLEEP_REPLY_TO"), {target_});
  // Focus can only be set during a GUI pass, so the wish waits for `DrawField`.
  focusPending_ = true;
}

// Leaves `sent_` alone, so that lines under way can still reach the journal.
void ReplyBox::CloseReplyBox() {
  target_.clear();
  draft_.clear();
  waitsFor_.clear();
  refusal_.clear();
  focusPending_ = false;
}

// Whether somebody has heard it only the server knows.
void ReplyBox::SendReply() {
  constexpr double Lost = 30;  // seconds: no answer comes any more
  const std::string text(engine::Trim(draft_));
  // One line at a time: while an answer is awaited, a second press sends nothing. A draft of
  // blanks counts as empty.
  if (!IsOpen() || text.empty() || Waits()) return;
  // A reason that isn't empty means that the chat has refused the line itself. The draft stays in
  // either case, ready for another try.
  if (const std::string why = services_.Talks.Whisper(target_, text); !why.empty())
    return Refused(why);
  waitsFor_ = text;
  sentAt_ = services_.Engine.Time().RealTime();
  // Lines without an answer for over 30 seconds go first, or a later refusal would be pinned on
  // them.
  std::erase_if(sent_, [this](const Sent& one) { return sentAt_ - one.At > Lost; });
  sent_.push_back({target_, text, sentAt_});
}

void ReplyBox::Refused(std::string_view why) {
  // Ends the wait, so that he can send again.
  waitsFor_.clear();
  refusal_ = why;
  engine::AppendLogLine("Power save reply to " + target_ + " refused by the chat");
}

// A refusal doesn't say of which line: of the oldest.
void ReplyBox::Hear(const net::ChatSent& answer) {
  const bool heard = answer.Result.Done();
  if (heard && answer.Kind != net::ChatKind::Whisper) return;
  // A success is matched by its text, the oldest first if two are alike. With nothing under way
  // both ways give `end()`.
  const auto sent = heard ? std::ranges::find(sent_, answer.Text, &Sent::Text) : sent_.begin();
  if (sent == sent_.end()) return;
  // Copied, because erasing ends the life of the element.
  const Sent line = *sent;
  sent_.erase(sent);
  // False if he has closed the box, turned to somebody else or run out of patience; the journal
  // has the line by then, but the box is left as it is.
  const bool awaited = IsOpen() && target_ == line.To && waitsFor_ == line.Text;
  if (heard) {
    services_.Journal.AddOwnReply(line.To, line.Text);
    engine::AppendLogLine("Power save reply to " + line.To + " sent");
  }
  if (!awaited) return;
  if (!heard) return Refused(services_.Talks.ReasonOf(answer));
  // He may have gone on writing.
  if (engine::Trim(draft_) == line.Text) draft_.clear();
  waitsFor_.clear();
}

void ReplyBox::DrawField(const SleepPainter& paint, Rect at) {
  constexpr float Size = 0.022f;
  constexpr std::size_t MostLetters = 100;
  engine::Gui& gui = paint.Gui;
  if (std::exchange(focusPending_, false)) gui.SetFocus(Field);
  const engine::Color ink = refusal_.empty() ? night::Button : night::Alarm;
  // Rounded to whole pixels and never below 8: a height of 1080 gives 23.76, so 24.
  engine::GuiStyle style = hud::StyleOf({.Size = std::max(8.0f, std::round(Size * paint.Size().y)),
                                         .Ink = paint.Shade(ink),
                                         .At = engine::Align::MiddleLeft});
  const float inset = 0.004f * paint.Size().x;
  style.Padding = {inset, 0, inset, 0};
  if (gui.TextField(Field, at, draft_,
                    {.GreatestLength = MostLetters, .Placeholder = placeholder_, .Style = &style}))
    refusal_.clear();
}

// Right above what he has written, over the end of the list.
void ReplyBox::DrawRefusal(const SleepPainter& paint, Rect field) const {
  constexpr float High = 0.036f;
  if (refusal_.empty() || !paint.Gui.Repainting()) return;
  const float height = High * paint.Size().y;
  const Rect line{field.x, field.y - height, field.width, height};
  // Blanks the full width, as the list's last lines would show through the text.
  paint.Gui.Fill({0, line.y, paint.Size().x, height}, {0, 0, 0, 1});
  paint.Text(line, refusal_, 0.022f, {night::Alarm, false, engine::Align::MiddleLeft});
}

void ReplyBox::Draw(const SleepPainter& paint, float top) {
  constexpr float Gap = 0.004f, SendWidth = 0.08f;
  constexpr double Patience = 5;  // seconds
  engine::Gui& gui = paint.Gui;
  // Gives up waiting after 5 seconds, but the line stays in `sent_`, so a later answer still puts
  // it into the journal.
  if (Waits() && services_.Engine.Time().RealTime() > sentAt_ + Patience)
    Refused(services_.Data.LookUpText("TVM_W_NO_ANSWER_YET._TRY_AGAIN."));
  const Rect all = paint.ScreenRect(night::Left, 0, night::Width, Height);
  // The phone's keyboard lies over all that is below.
  const float keyboard = services_.Engine.Phone().KeyboardHeight();
  // The highest `y` that clears the keyboard, with 0.3 of the box's height to spare. On a screen
  // of 1080 with a keyboard of 480 and a box of 54 that is 529.8, which wins over a `top` of
  // 0.797, or 860.8.
  const float free = paint.Size().y - keyboard - 1.3f * all.height;
  const float y = keyboard > 0 ? std::min(top * paint.Size().y, free) : top * paint.Size().y;
  const float gap = Gap * paint.Size().x, send = SendWidth * paint.Size().x;
  // Laid out from the right: a square to close, then send, and the field takes what is left.
  const Rect close{all.Right() - all.height, y, all.height, all.height};
  const Rect sends{close.x - gap - send, y, send, all.height};
  const Rect field{all.x, y, sends.x - gap - all.x, all.height};
  const auto front = gui.Depth(-1);
  gui.Block({0, y, paint.Size().x, all.height});
  if (gui.Repainting()) gui.Fill({0, y - gap, paint.Size().x, all.height + 2 * gap}, {0, 0, 0, 1});
  paint.DrawFramedBox(field);
  DrawField(paint, field);
  DrawRefusal(paint, field);
  const engine::GuiEvent& event = gui.Event();
  if (event.Kind == engine::GuiEventKind::KeyDown && event.Key == engine::Key::Escape) {
    // Uses up the key, so that Escape closes the box and does nothing else.
    gui.Use();
    return CloseReplyBox();
  }
  if (paint.FramedButton("send", sends, services_.Data.LookUpText("TVM_CHAT_SEND"),
                         night::Button) ||
      hud::SendsForm(gui))
    SendReply();
  if (paint.FramedButton("close", close, "x", night::Dim)) CloseReplyBox();
}

}  // namespace automation
