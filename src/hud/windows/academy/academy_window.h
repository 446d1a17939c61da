#pragma once

#include <string>
#include <string_view>

#include "hud/kit/list_view.h"
#include "hud/kit/page_view.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/framed_window.h"
#include "net/records/academy.h"

namespace hud {

// The own academy: who is in it, who has brought it honour, and what its guardian has to say.
class AcademyWindow final : public FramedWindow {
 public:
  explicit AcademyWindow(HudKit& kit);

  engine::Callback<const net::AcademyInfo*()> Academy{*this, "Academy"};  // null: nobody plays
  engine::Callback<std::string()> OwnName{*this, "OwnName"};
  engine::Callback<bool()> FacesSomebody{*this, "FacesSomebody"};  // who could be invited

  // Those that can't be taken back ask first.
  engine::Callback<void()> OpenMatching{*this, "OpenMatching"}, Invite{*this, "Invite"},
      Leave{*this, "Leave"}, Dissolve{*this, "Dissolve"};
  engine::Callback<void(const std::string& member)> Expel{*this, "Expel"},
      Graduate{*this, "Graduate"};
  engine::Callback<void(std::uint8_t grade)> SetGrade{*this, "SetGrade"};  // the own one
  engine::Callback<void(const std::string& title, const std::string& text)> SetNotice{*this,
                                                                                      "SetNotice"};

  void Members(MemberTable& table) override;
  bool Turn(std::string_view page) override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  enum Page : int { People, Honour, Notice };
  const net::AcademyInfo* Shown() const;
  const net::AcademyMember* Find(std::uint32_t number) const;  // null: he isn't in it
  void FillRow(int row, ListRow& made) const;
  void DrawNobody(engine::Gui& gui, engine::Rect at);
  void DrawHead(engine::Gui& gui, engine::Rect at) const;
  void DrawButtons(engine::Gui& gui, engine::Rect at);
  void EditNotice();

  TabRow tabs_;
  ListView list_;
  PageView notice_;
  int page_ = People;
  std::uint64_t revision_ = 0;
  std::string name_, count_, noticeShown_;
  std::vector<std::size_t> order_;  // of the members, by their honour on that page
  std::uint32_t chosen_ = 0;
  bool leads_ = false;
  std::uint8_t own_ = 0;  // grade
};

}  // namespace hud
