#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "hud/registry/framed_window.h"
#include "hud/windows/board/board_list.h"
#include "net/records/party_match.h"

namespace hud {

// The board of parties that look for people: found, asked and joined from here; and the listing of
// the own party.
class PartyMatchWindow final : public FramedWindow {
 public:
  explicit PartyMatchWindow(HudKit& kit);

  // What he looks for.
  struct Wish {
    net::MatchPurpose Purpose = net::MatchPurpose::All;
    std::string Name;  // a part of the leader's or of the title; empty: any
  };
  struct Board {
    std::vector<net::PartyMatchEntry> Listings;
    int Page = 0, Pages = 1;  // from 0
    bool Waiting = false;
    std::optional<net::PartyMatchEntry> Own;  // none: his party isn't listed
    bool MayList = false;                     // he leads, or hunts alone
    bool InParty = false;                     // he can join nobody
  };
  engine::Callback<Board()> Shown{*this, "Shown"};
  engine::Callback<bool(const net::PartyMatchEntry&)> Fits{*this, "Fits"};  // he could join it
  engine::Callback<std::optional<BoardWait>()> Waits{*this, "Waits"};
  engine::Callback<std::string(std::uint8_t kind)> TermsOf{*this, "TermsOf"};  // in words

  engine::Callback<void(const Wish&)> Search{*this, "Search"};
  engine::Callback<void(int page)> TurnTo{*this, "TurnTo"};
  engine::Callback<void(std::uint32_t number)> Join{*this, "Join"};
  engine::Callback<void(const std::string& leader)> Whisper{*this, "Whisper"};
  engine::Callback<void(const Wish&)> JoinAny{*this, "JoinAny"};  // of all that fit, in turn
  engine::Callback<void(const net::MatchTerms&)> Register{*this, "Register"};  // or changes it
  engine::Callback<void()> Delete{*this, "Delete"};
  // Of whoever asks the leader now; false: nobody does.
  engine::Callback<bool(bool accepts)> AnswerJoin{*this, "AnswerJoin"};

  // One press, by its word, as scripts have it: "select 2", "join", "purpose 1". Answers "ok ..."
  // or "fail: ...".
  std::string PartyMatchCommand(std::string_view word, std::span<const std::string> arguments);
  std::vector<std::string> StateLines();

  void OnOpened() override;
  void ForgetCharacter() override;
  void Members(MemberTable& table) override;
  bool Turn(std::string_view page) override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  const net::PartyMatchEntry* Find(std::uint32_t number) const;
  ListRow RowOf(const net::PartyMatchEntry& listing) const;
  void DrawSearch(engine::Gui& gui, engine::Rect at);
  void DrawForm(engine::Gui& gui, engine::Rect at);
  void DrawOwn(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);
  void DrawFormFooter(engine::Gui& gui, engine::Rect at);
  void OpenForm();
  void SendForm();
  void ShowDetails(std::uint32_t number);
  const net::PartyMatchEntry* ChosenOther() const;  // null: none is chosen, or the own one
  void AskToJoinAny();

  BoardList list_;
  Board board_;
  Wish wish_;
  bool writes_ = false;  // the form of the own listing is open
  net::MatchTerms terms_;
};

}  // namespace hud
