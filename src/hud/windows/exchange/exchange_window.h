#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/body_view.h"
#include "hud/kit/item_grid.h"
#include "hud/kit/log_panel.h"
#include "hud/registry/framed_window.h"

namespace hud {

// What two players lay before each other: the partner's side above, the own one below. The server
// closes it; whoever wants to leave calls the exchange off.
class ExchangeWindow final : public FramedWindow {
 public:
  explicit ExchangeWindow(HudKit& kit);

  struct Side {
    std::vector<ItemGrid::Item> Things;  // by their places; a framed one isn't what lay there first
    std::uint64_t Gold = 0;
    bool Confirmed = false;
    bool Changed = false;  // something was taken back
  };
  struct Offers {
    Side Own, Partners;
  };
  // None: there is no exchange, and what it showed stays.
  engine::Callback<std::optional<Offers>()> Laid{*this, "Laid"};
  struct Step {
    std::string_view Label;
    bool Enabled = false;
  };
  engine::Callback<Step()> NextStep{*this, "NextStep"};  // of the main button

  engine::Callback<engine::Handle<engine::Texture>(float yaw)> PartnerPicture{*this,
                                                                              "PartnerPicture"};

  // What the player wants.
  engine::Callback<void()> TakeStep{*this, "TakeStep"};
  engine::Callback<void()> Cancel{*this, "Cancel"};
  engine::Callback<void(int place)> RemoveItem{*this, "RemoveItem"};
  engine::Callback<void(const ItemDragState::Cargo&)> DropItem{*this, "DropItem"};
  engine::Callback<void()> AskGold{*this, "AskGold"};

  void Begin(std::string partner, std::string guild);  // opens, with an empty log
  const std::string& Partner() const { return partner_; }
  void AddLine(std::string text, engine::Color ink);
  std::size_t CountLines() const { return log_.Count(); }
  void PressExchangeAction();

  void Close() override { Cancel(); }
  void OnClosed() override;
  void ForgetCharacter() override;
  void Members(MemberTable& table) override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void Show(Offers offers);
  void DrawHead(engine::Gui& gui, engine::Rect at, std::string_view name, std::string_view guild,
                const Side& side) const;
  void DrawPartner(engine::Gui& gui, engine::Rect at);
  void DrawOwn(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);
  void ShowTip(const engine::Gui& gui, const ItemGrid::Touch& touch, bool own);

  ItemGrid own_, partners_;
  BodyView body_;
  float yaw_ = 0;  // of the partner's body
  Offers offers_;
  std::string partner_, guild_;
  LogPanel log_;
};

}  // namespace hud
