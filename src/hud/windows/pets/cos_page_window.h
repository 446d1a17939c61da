#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/tab_row.h"
#include "hud/panels/pets/pet_entry.h"
#include "hud/registry/bag_window.h"

namespace hud {

// One of those who serve the own character: how it fares, what it carries, and what it does by
// itself. Without any it closes.
class CosPageWindow final : public BagWindow {
 public:
  explicit CosPageWindow(HudKit& kit);

  enum Pages : int { Info = 0, Bag = 1, Settings = 2 };
  struct Service {
    std::string_view Name;
    double SecondsLeft = 0;
  };
  // As it is now; asked in every pass.
  struct View {
    PetEntryView Pet;
    std::string_view Kind;  // "Crag Ram"
    std::uint32_t Hp = 0, MaxHp = 0;
    double Experience = -1;  // share of the level; negative: it doesn't grow
    bool HasBag = false, Fights = false, Gathers = false, CarriesGoods = false;
    bool Aggressive = false, PicksUp = false;
    bool MayRename = false;
    std::vector<Service> Services;
  };
  engine::Callback<const View*()> Pet{*this, "Pet"};  // null: nobody is out
  engine::Callback<engine::Handle<engine::Texture>()> Picture{*this, "Picture"};

  // What it carries; asked after each `Changed`.
  struct Contents {
    net::BagId Id;
    std::vector<ItemGrid::Item> Items;
    int Slots = 0;
  };
  engine::Callback<Contents()> Carried{*this, "Carried"};
  engine::Callback<int()> BagPages{*this, "BagPages"};  // at least

  // What the player wants.
  engine::Callback<void(PetCommand)> Command{*this, "Command"};
  engine::Callback<void()> Rename{*this, "Rename"};
  engine::Callback<void(bool aggressive, bool picksUp)> Set{*this, "Set"};
  engine::Callback<void(const net::InventoryItem&)> DropToGround{*this, "DropToGround"};

  engine::Callback<void()> OpenFilter{*this, "OpenFilter"};  // of what it gathers

  // All trade goods at once; only where somebody buys them.
  engine::Callback<bool()> MaySellAll{*this, "MaySellAll"};
  engine::Callback<void()> SellAll{*this, "SellAll"};

  // Puts the bag in order by itself: into the own one, by kinds, or stack upon stack.
  enum class Tidying : std::uint8_t { Move = 0, Order = 1, Sort = 2 };
  engine::Callback<bool(Tidying)> MayTidy{*this, "MayTidy"};
  engine::Callback<bool()> HasToMove{*this, "HasToMove"};  // anything for the own bag
  engine::Callback<void(Tidying)> Tidy{*this, "Tidy"};
  engine::Callback<bool()> Tidies{*this, "Tidies"};
  engine::Callback<void()> StopTidying{*this, "StopTidying"};

  std::uint32_t PetId = 0;  // that was asked for; 0: the current one
  void ShowPet(std::uint32_t id);
  void SetPage(int page);  // the nearest that this pet has

  bool Turn(std::string_view page) override;
  void Members(MemberTable& table) override;
  void OnOpened() override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void AddDeeds(const net::InventoryItem& thing,
                std::vector<TooltipWindow::Button>& deeds) override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void ListPages(const View& pet);
  void DrawInfo(engine::Gui& gui, engine::Rect at, const View& pet);
  void DrawBag(engine::Gui& gui, engine::Rect at, bool carriesGoods);
  void DrawTidying(engine::Gui& gui, engine::Rect at, bool carriesGoods);
  void DrawSettings(engine::Gui& gui, engine::Rect at, const View& pet);

  TabRow row_;
  std::vector<std::string_view> labels_;
  std::vector<int> pages_;  // that this pet has
};

}  // namespace hud
