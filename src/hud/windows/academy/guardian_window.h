#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "hud/registry/framed_window.h"
#include "hud/windows/board/board_list.h"
#include "net/records/academy.h"

namespace hud {

// The board where academies look for students and for those who help to teach them.
class GuardianWindow final : public FramedWindow {
 public:
  explicit GuardianWindow(HudKit& kit);

  struct Board {
    std::vector<net::AcademyMatchEntry> Listings;
    int Page = 0, Pages = 1;  // from 0
    bool Waiting = false;
    std::uint32_t Own = 0;  // the number of the own listing; 0: none
    bool MayList = false;   // he is a guardian
  };
  engine::Callback<Board()> Shown{*this, "Shown"};
  engine::Callback<bool(const net::AcademyMatchEntry&)> Fits{*this, "Fits"};  // he could join it
  engine::Callback<std::optional<BoardWait>()> Waits{*this, "Waits"};

  engine::Callback<void(int page)> TurnTo{*this, "TurnTo"};
  engine::Callback<void(std::uint32_t number)> Join{*this, "Join"}, Delete{*this, "Delete"};
  engine::Callback<void(const std::string& guardian)> Whisper{*this, "Whisper"};
  engine::Callback<void(const net::AcademyTerms&)> Register{*this, "Register"};
  engine::Callback<void(std::uint32_t number, const net::AcademyTerms&)> Modify{*this, "Modify"};

  void OnOpened() override { TurnTo(0); }
  void ForgetCharacter() override;
  void Members(MemberTable& table) override;
  bool Turn(std::string_view page) override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  const net::AcademyMatchEntry* Find(std::uint32_t number) const;  // null: not on this page
  ListRow RowOf(const net::AcademyMatchEntry& listing) const;
  void OpenForm();
  void DrawForm(engine::Gui& gui, engine::Rect at);
  void DrawFormFooter(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);

  BoardList list_;
  Board board_;
  bool writes_ = false;  // the form of the own listing is open
  net::AcademyTerms terms_;
};

}  // namespace hud
