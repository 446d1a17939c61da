#pragma once

#include <span>
#include <string>

#include "hud/registry/framed_window.h"
#include "hud/windows/party/party_mate.h"

namespace hud {

class PartyMatchWindow;

// The own party: how its members are, who comes along, and by which terms.
class PartyWindow final : public FramedWindow {
 public:
  explicit PartyWindow(HudKit& kit) : FramedWindow("Party", kit) {}

  engine::Callback<std::span<const PartyMate>()> Mates{*this, "Mates"};  // none: he hunts alone
  engine::Callback<std::string()> Terms{*this, "Terms"};  // of this party, or of the next one
  engine::Callback<std::string()> InviteLabel{*this, "InviteLabel"};  // who is faced; empty: nobody
  engine::Callback<bool()> Leads{*this, "Leads"};
  engine::Callback<bool()> MayChangeTerms{*this, "MayChangeTerms"};

  engine::Callback<void(std::uint32_t number)> Choose{*this, "Choose"}, Expel{*this, "Expel"};
  engine::Callback<void()> Invite{*this, "Invite"}, Leave{*this, "Leave"},
      Settings{*this, "Settings"};

  void Members(MemberTable& table) override;
  void ForgetCharacter() override {
    FramedWindow::ForgetCharacter();
    chosen_ = 0;
  }

 protected:
  void AskRows() override { terms_ = Terms(); }
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void DrawTerms(engine::Gui& gui, engine::Rect at, bool together) const;
  void DrawAlone(engine::Gui& gui, engine::Rect at) const;
  void DrawMate(engine::Gui& gui, engine::Rect row, const PartyMate& mate, bool chosen) const;
  void DrawButtons(engine::Gui& gui, engine::Rect at, std::span<const PartyMate> mates);

  std::string terms_;
  std::uint32_t chosen_ = 0;  // whom a press on "Expel" means; 0: nobody
};

}  // namespace hud
