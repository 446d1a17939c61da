#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "automation/powersave/sleep_painter.h"
#include "engine/core/event.h"

namespace engine {
class Engine;
}
namespace features {
class Chat;
}
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
struct ChatSent;
}  // namespace net

namespace automation {

class SleepJournal;

// Answers a whisper without waking the game. What nobody has heard stays written. Part of the
// `PowerSaveScreen`.
class ReplyBox {
 public:
  struct Services {
    engine::Engine& Engine;
    const gamedata::GameDataContext& Data;
    features::Chat& Talks;
    SleepJournal& Journal;
  };
  explicit ReplyBox(const Services& services) : services_(services) {}

  static constexpr float Height = 0.045f;  // of the screen

  void OnSession(net::GameSession& session);
  void OpenReplyBox(std::string_view name);
  void CloseReplyBox();
  bool IsOpen() const { return !target_.empty(); }
  const std::string& Target() const { return target_; }
  const std::string& Draft() const { return draft_; }
  const std::string& Refusal() const { return refusal_; }  // why nobody has heard that
  void SetDraft(std::string text) { draft_ = std::move(text); }
  void SendReply();

  void Draw(const SleepPainter& paint, float top);

 private:
  void Hear(const net::ChatSent& answer);
  bool Waits() const { return !waitsFor_.empty(); }
  void Refused(std::string_view why);
  void DrawField(const SleepPainter& paint, engine::Rect at);
  void DrawRefusal(const SleepPainter& paint, engine::Rect field) const;

  Services services_;
  engine::Subscription heard_;
  std::string target_, draft_;
  std::string placeholder_;  // "Reply to ..."
  std::string waitsFor_;     // the answer to this line; empty: to none
  double sentAt_ = 0;
  // No answer yet. What was heard is listed, however late that is told, and with the box closed.
  struct Sent {
    std::string To, Text;
    double At;
  };
  std::vector<Sent> sent_;
  std::string refusal_;  // empty once the draft changes
  bool focusPending_ = false;
};

}  // namespace automation
