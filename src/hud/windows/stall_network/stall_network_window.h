#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/list_view.h"
#include "hud/kit/silk_price.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/market/goods_card.h"
#include "hud/windows/stall_network/stall_network_results.h"

namespace hud {

// The goods of all stalls of the town: found by class, type and degree, and bought from here.
class StallNetworkWindow final : public FramedWindow {
 public:
  explicit StallNetworkWindow(HudKit& kit);

  engine::Callback<void()> OpenStallNetwork{*this, "OpenStallNetwork"};  // from anywhere; or closes
  engine::Callback<bool()> MayOpen{*this, "MayOpen"};                    // false, and he reads why

  // What has been found, and whether more is to come that he waits for.
  StallNetworkResults Results;
  engine::Callback<bool()> Waits{*this, "Waits"};
  engine::Callback<SilkPrice(const net::StallNetworkOffer&)> SilkOf{*this, "SilkOf"};

  // What the player wants.
  engine::Callback<void(std::uint32_t type, std::uint8_t degree)> Search{*this, "Search"};
  engine::Callback<void()> EndSearch{*this, "EndSearch"};  // he has gone
  // Asks him first, and answers in words for scripts what about.
  engine::Callback<std::string(const ShownOffer&)> Buy{*this, "Buy"};
  engine::Callback<void(const std::string& seller)> Whisper{*this, "Whisper"};

  // As a finger does, for scripts; false: there is no such choice.
  bool ChooseClass(int index);
  bool ChooseType(int index);
  bool ChooseDegree(int degree);
  bool SelectRow(int row);  // of the page, from 0
  bool SortBy(std::string_view field);
  bool TurnTo(int page);  // from 0
  void PressSearch();
  const ShownOffer* Chosen() const { return Results.Find(chosen_); }  // null: none
  std::vector<std::string> StateLines();

  void OnOpened() override;
  void OnClosed() override;
  void ForgetCharacter() override;
  void Members(MemberTable& table) override;
  void Sample(std::string_view text) override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  std::uint32_t Type() const;
  void FillClasses();
  void FillTypes();
  void FillRow(int row, ListRow& made) const;
  void ShowCard();
  void DrawChoices(engine::Gui& gui, engine::Rect at);
  void DrawOffers(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);

  ListView list_;
  GoodsCard card_;
  std::vector<std::string_view> classes_, types_, degrees_;  // words of the drop-downs
  int class_ = 0, type_ = 0, degree_ = 0;                    // 0: all
  int page_ = 0;
  std::uint64_t chosen_ = 0;  // serial of an offer; 0: none
  std::uint64_t revision_ = 0;
  bool sampled_ = false;  // what it shows was made up
};

}  // namespace hud
