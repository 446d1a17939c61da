#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/item_grid.h"
#include "hud/kit/log_panel.h"
#include "hud/registry/framed_window.h"

namespace hud {

// A player's own stall, or that of somebody whom he visits: its goods, and the talk around it.
class StallWindow final : public FramedWindow {
 public:
  explicit StallWindow(HudKit& kit);

  struct Contents {
    bool Own = false, Operating = false;
    std::string Keeper;  // whose it is; empty: his own, or nobody whom he sees
    std::string Title, Greeting, Visitors;
    std::vector<ItemGrid::Item> Goods;  // by their places
  };
  engine::Callback<std::optional<Contents>()> Laid{*this, "Laid"};  // none: he is in no stall
  engine::Callback<bool()> ShowOfflineStallButton{*this, "ShowOfflineStallButton"};

  // What the player wants; the first one from anywhere, the others here.
  engine::Callback<void()> StallOpen{*this, "StallOpen"};
  engine::Callback<void()> AskStallName{*this, "AskStallName"};
  engine::Callback<void()> AskStallOwnerMessage{*this, "AskStallOwnerMessage"};
  engine::Callback<void()> ToggleStallOperating{*this, "ToggleStallOperating"};
  engine::Callback<void()> AskOfflineStall{*this, "AskOfflineStall"};
  engine::Callback<void()> CloseOrLeaveStall{*this, "CloseOrLeaveStall"};
  engine::Callback<void(const net::InventoryItem& item, int place)> RegisterStallItem{
      *this, "RegisterStallItem"};
  engine::Callback<void(int place)> EditStallEntry{*this, "EditStallEntry"};
  engine::Callback<void(int place)> RemoveGoods{*this, "RemoveGoods"};
  engine::Callback<void(int place)> BuyStallSlot{*this, "BuyStallSlot"};
  engine::Callback<void(const std::string& text)> SendStallChat{*this, "SendStallChat"};

  void Begin();  // opens, with an empty log
  void AddLine(std::string text, engine::Color ink);
  std::size_t CountLines() const { return log_.Count(); }

  void Close() override { CloseOrLeaveStall(); }
  void OnClosed() override;
  void ForgetCharacter() override;
  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;

 protected:
  std::string_view Title() const override;
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void Show(Contents contents);
  void DrawHead(engine::Gui& gui, engine::Rect at) const;
  void DrawGoods(engine::Gui& gui, engine::Rect at);
  void DrawDeeds(engine::Gui& gui, engine::Rect at);
  void DrawTalk(engine::Gui& gui, engine::Rect log, engine::Rect line);
  void Say();

  ItemGrid goods_;
  Contents contents_;
  LogPanel log_;
  std::string typed_;
};

}  // namespace hud
