#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/npc/npc_window.h"
#include "net/records/selection.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
struct NpcEventAnswer;
struct Result;
}  // namespace net

namespace features {

class NpcTalk;
class OwnCharacterSource;

// Whoever offers it takes people to where they return after a fall.
inline constexpr net::TalkOption ToReturnPoint{7};

// What somebody of the town offers, as rows of his window. Each service is a class of its own that
// joins its options here; a row that nobody has joined is grey. Owned by the app; main thread only.
class NpcMenu {
 public:
  static constexpr bool RunsInBackground = true;

  struct Service {
    std::function<void()> Pick;  // none: the server is asked for the option
    std::function<void()> Open;  // once it has agreed
  };
  using Rows = std::vector<hud::NpcWindow::Row>;

  NpcMenu(hud::HudKit& kit, const gamedata::GameDataContext& data, OwnCharacterSource& own,
          NpcTalk& talk);

  void Offer(net::TalkOption option, Service service);
  // More rows than the options have, below them.
  void AddRows(std::function<void(Rows&)> add) { more_.push_back(std::move(add)); }
  // A gate or a quest may show something else in place of the menu: the first that answers has it.
  std::vector<std::function<bool(const net::NpcSelectAnswer&)>> Pages;
  std::vector<std::function<std::string()>> Notes;  // under the name; an empty one isn't shown

  void OnSession(net::GameSession& session);
  void Tick(double now);
  void Check() const;

  void ShowMenu();
  void Refresh();  // what he offers has changed: the menu, or a page that says how it is made anew
  // Something else that he says, under his name.
  void ShowPage(gamedata::ParsedText words, Rows rows, std::function<void()> anew = {});
  hud::NpcWindow::Row Back();  // to the menu
  std::string_view Word(std::string_view key, std::string_view otherwise) const;
  hud::NpcWindow& Window() { return window_; }

  void Choose(net::TalkOption option);  // as its row does
  void PickNpcTalkOption(net::TalkOption option);
  // For what services ask by messages of their own: rows are deaf until the answer comes. A refusal
  // is said and ends the talk; else the menu has closed, and the service opens its window.
  void Wait();
  void CallOff();  // nobody waits any more: what was asked for won't open
  bool IsGranted(const net::Result& result, std::uint8_t category);

 private:
  void Open(const net::NpcSelectAnswer& answer);
  hud::NpcWindow::Talk NewTalk() const;
  Rows OptionRows();
  bool HasQuestMark() const;  // whom one talks to
  void HearOption(const net::TalkOptionAnswered& answer);
  void ShowNpcServerText(const net::NpcEventAnswer& answer);

  hud::HudKit& kit_;
  const gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  NpcTalk& talk_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::map<net::TalkOption, Service> services_;
  std::vector<std::function<void(Rows&)>> more_;
  hud::NpcWindow window_;
  std::optional<double> asked_;  // when; none: nothing is awaited
  double now_ = 0;
  std::function<void()> anew_;  // makes what shows once more
};

}  // namespace features
