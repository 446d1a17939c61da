#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/log_panel.h"
#include "hud/kit/skin_painter.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/hud_window.h"
#include "net/records/chat.h"

namespace hud {

// What the players say. Always there: a few lines at the lower edge, which a tap unfolds into the
// whole log with its input line. Its drawers are a part of their own, `ChatDrawers`.
class ChatWindow final : public HudWindow {
 public:
  explicit ChatWindow(HudKit& kit);

  struct Line {
    net::ChatKind Kind = net::ChatKind::All;
    std::string Text;  // with the speaker and the label
    engine::Color Ink;
    // A thing or a place in the text that can be tapped; link 0: none.
    std::uint32_t LinkBegin = 0, LinkEnd = 0;
    std::int64_t Link = 0;
  };
  void AddLine(Line line);
  void AddWhisperPartner(const std::string& name);  // the newest one first
  void WhisperTo(const std::string& name);          // and opens the input line
  // For the lines that follow; everybody hears only the next one, which costs a thing of the bag.
  void SpeakTo(net::ChatKind kind);
  void SetInput(std::string line);  // in place of whatever is there, without sending it
  void OpenInput();
  void SendInput();
  const std::string& Input() const { return input_; }
  // At most one in a line: false when there is one already.
  bool LinkItem(std::int64_t link, const std::string& name);
  void Restrict(int seconds);
  void Clear();
  void ClearKind(net::ChatKind kind);
  bool Shows(std::string_view text) const;  // a line with that in it
  const LogPanel& Lines() const { return log_; }

  struct Message {
    net::ChatKind Kind = net::ChatKind::All;
    std::string Receiver, Text;
    std::int64_t Link = 0;
  };
  engine::Callback<void(const Message&)> Send{*this, "Send"};
  engine::Callback<void(std::string_view line)> Command{*this, "Command"};
  engine::Callback<bool(net::ChatKind)> IsMember{
      *this, "IsMember"};  // of that party or guild, or has what it takes
  engine::Callback<bool(std::string_view text)> IsRefused{*this,
                                                          "IsRefused"};  // by the word filter
  engine::Callback<void(std::int64_t link)> OpenLink{*this, "OpenLink"};
  engine::Callback<void()> ShareLocation{*this, "ShareLocation"};
  engine::Callback<bool()> MayShareLocation{*this, "MayShareLocation"};  // the server has that

  enum class Drawer : std::uint8_t { None, Channels, Phrases };
  Drawer Drawn = Drawer::None;
  bool Unfolded = false;
  int Page = 0;  // tab
  net::ChatKind Channel = net::ChatKind::All;
  std::string Partner;  // of a whisper
  std::string ReplyTo;  // who whispered last; empty: nobody
  const std::vector<std::string>& Partners() const { return partners_; }
  bool MayUse(net::ChatKind kind) const;

  bool IsOpen() const override { return true; }
  bool IsBusy() const override { return Unfolded || Open; }
  void Close() override;
  void MakeRoom();  // another window has opened
  void ForgetCharacter() override;
  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void Members(MemberTable& table) override;
  void Sample(std::string_view text) override;

 private:
  float GroundAlpha(const engine::Gui& gui);
  void DrawTabs(engine::Gui& gui, engine::Rect at);
  void DrawInput(engine::Gui& gui, engine::Rect at);
  void DrawLog(engine::Gui& gui, engine::Rect at);
  void TakePrefix();
  void HearWipedOut();
  void Say(std::string_view text);  // to the player alone

  LogPanel log_{1000};
  TabRow tabs_;
  std::string input_;
  bool addressed_ = false;  // its beginning has said to whom it goes: the rest is text
  bool refused_ = false;    // it has no channel, and the player has read so
  net::ChatKind before_ = net::ChatKind::All;  // the channel to go back to from `Global`
  std::vector<std::string> partners_;
  std::int64_t link_ = 0;
  std::string linkName_;
  int restrictFor_ = 0;  // seconds, from the next pass on
  bool spoken_ = true;   // since the last drawing
  double spokenAt_ = 0;
  double restrictedUntil_ = 0, now_ = 0;
  bool focus_ = false;       // wanted by the next pass
  bool foldsAfter_ = false;  // the line that is being written
};

}  // namespace hud
