#pragma once

#include <string>
#include <string_view>

#include "hud/kit/list_view.h"
#include "hud/kit/page_view.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/guild/union_page.h"
#include "hud/windows/guild/war_page.h"
#include "net/records/guild.h"

namespace hud {

// What the own post allows.
struct GuildRights {
  bool Invite = false, Notice = false, Nicknames = false, Posts = false, PassMaster = false;
  bool Unions = false, Wars = false;
};

// The own guild: who is in it, what it has, and what is done for it; whom it stands with, and
// against whom.
class GuildWindow final : public FramedWindow {
 public:
  explicit GuildWindow(HudKit& kit);

  engine::Callback<const net::GuildInfo*()> Guild{*this, "Guild"};  // null: he is in none
  engine::Callback<int(int level)> MostMembers{*this, "MostMembers"};
  engine::Callback<GuildRights()> Rights{*this, "Rights"};
  engine::Callback<bool(std::uint32_t member)> MayExpel{*this, "MayExpel"};
  engine::Callback<bool()> FacesSomebody{*this, "FacesSomebody"};  // who could be invited

  // Each asks before it does it.
  engine::Callback<void()> Invite{*this, "Invite"}, Donate{*this, "Donate"},
      WriteNotice{*this, "WriteNotice"}, Leave{*this, "Leave"};
  engine::Callback<void(std::uint32_t member)> Expel{*this, "Expel"},
      GiveNickname{*this, "GiveNickname"}, GivePost{*this, "GivePost"}, Elect{*this, "Elect"};
  // For whoever wants to give a nickname without having the window open.
  engine::Callback<bool()> MayGrantName{*this, "MayGrantName"};
  engine::Callback<void()> GrantName{*this, "GrantName"};

  std::uint32_t Chosen() const { return chosen_; }  // a member's number; 0: nobody

  enum Pages : int { People, Union, War };  // as `Page` has them
  UnionPage United{*this, skin_};
  WarPage Wars{*this, kit_, form_};

  void Members(MemberTable& table) override;
  bool Turn(std::string_view page) override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  const net::GuildInfo* Shown() const;
  void FillRow(int row, ListRow& made) const;
  void DrawHead(engine::Gui& gui, engine::Rect at);
  void DrawPeople(engine::Gui& gui, engine::Rect at, const net::GuildInfo& guild);
  void DrawButtons(engine::Gui& gui, engine::Rect at);
  void RunDialog(std::string_view key);
  void ShowFriends();

  TabRow tabs_;
  ListView list_;
  PageView notice_;
  std::uint64_t revision_ = 0;
  std::string name_, count_, wealth_, level_, noticeShown_;
  GuildRights rights_;
  std::uint32_t chosen_ = 0;
  bool mayExpel_ = false;
};

}  // namespace hud
