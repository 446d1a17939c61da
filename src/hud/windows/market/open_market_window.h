#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "hud/kit/item_grid.h"
#include "hud/kit/list_view.h"
#include "hud/kit/silk_price.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/framed_window.h"
#include "net/records/market.h"

namespace hud {

// The market: what others have left there, what the player looks for, and his own goods. Away from
// its keeper those are all that shows, to be taken back or collected.
class OpenMarketWindow final : public FramedWindow {
 public:
  explicit OpenMarketWindow(HudKit& kit);

  enum Tab : int { Buying, Ordering, OwnGoods };  // `Page`

  struct Listing {
    net::MarketListing Is;
    std::string Name;
    SilkPrice Silk;
    bool Own = false, Usable = true;
  };
  struct Wanted {
    net::MarketOrder Is;
    std::string Name;
  };
  struct Contents {
    std::vector<Listing> Listings;
    std::vector<Wanted> Orders;
    int Page = 0, Pages = 1;  // from 0
    bool Waiting = false;
    net::OpenMarketState State;
  };
  engine::Callback<Contents()> Laid{*this, "Laid"};
  engine::Callback<bool()> Trades{*this, "Trades"};  // he stands before its keeper
  engine::Callback<std::vector<ItemGrid::Item>()> Things{*this, "Things"};  // of the own bag

  // What the player wants. Each of the first three asks for the rows of one tab.
  engine::Callback<void(std::uint32_t group, const std::string& text)> Search{*this, "Search"};
  engine::Callback<void()> AskOrders{*this, "AskOrders"};
  engine::Callback<void()> AskOwn{*this, "AskOwn"};
  engine::Callback<void(int page)> TurnTo{*this, "TurnTo"};
  engine::Callback<void(const Listing&)> Buy{*this, "Buy"};
  engine::Callback<void(std::uint32_t refId)> Order{*this, "Order"};
  engine::Callback<void(const std::string& name)> OrderByName{*this, "OrderByName"};
  engine::Callback<void(const net::InventoryItem&)> SendListing{*this, "SendListing"};
  engine::Callback<void(std::uint64_t id)> Withdraw{*this, "Withdraw"};  // a listing or an order
  engine::Callback<void()> Collect{*this, "Collect"};

  void ShowTab(int tab);

  void OnOpened() override;
  void OnClosed() override;
  void ForgetCharacter() override;
  void Members(MemberTable& table) override;
  void Sample(std::string_view text) override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  struct Branch {
    std::string_view Name;
    std::uint32_t Group = 0;
    int Class = -1;  // -1: all goods
    bool HasTypes = false;
  };
  void Ask();  // for the rows of this tab
  bool MayTrade() const { return sample_ || Trades(); }
  void FillTree();
  void PickGroup(int row);
  void FillRow(int row, ListRow& made) const;
  int CountRows() const;
  std::uint64_t IdOf(int row) const;
  const Listing* Chosen() const;  // null: none, or an order
  std::string PriceOf(const Listing& listing) const;
  std::string EndOf(const Listing& listing) const;
  void DrawBuying(engine::Gui& gui, engine::Rect at);
  void DrawOrdering(engine::Gui& gui, engine::Rect at);
  void DrawOwnGoods(engine::Gui& gui, engine::Rect at);
  void DrawRows(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);
  bool DrawSearch(engine::Gui& gui, engine::Rect at, std::string_view word, std::string& text,
                  std::string_view hint);

  TabRow tabs_;
  ListView tree_, list_;
  ItemGrid bag_;
  std::vector<Branch> branches_;
  Contents contents_;
  std::optional<Contents> sample_;
  int unfolded_ = -1;  // class of goods
  std::uint32_t group_ = 0;
  std::string text_, wanted_;  // what he searches, and what he would order
  std::uint64_t chosen_ = 0;   // id; 0: none
  std::uint64_t revision_ = 0;
};

}  // namespace hud
