/*
 * Leads the pet, filter and storage windows through their pages, one wait after another, and
 * records what is seen as pictures or log lines. The routines act on the windows of the one HUD,
 * so the tours close everything between their parts. Each tour holds what it stages in a local of
 * its coroutine, which lasts across the waits. Bags are altered in the character's state or, for
 * storages, on the realm's side, and are then looked at through the windows. Whatever is needed
 * after a wait is kept as an id and not as a pointer to a pet's record.
 */
#include "devtools/staging/pet_tours.h"

#include <algorithm>
#include <fmt/format.h>

#include "devtools/capture/tour.h"
#include "devtools/staging/pet_staging.h"
#include "devtools/staging/town_staging.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_pick_up.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/panels/pets/pet_frame.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/pets/cos_page_window.h"
#include "hud/windows/pets/pet_filter_window.h"
#include "hud/windows/storage/storage_window.h"
#include "net/records/bag_rules.h"
#include "net/records/storages.h"
#include "realm/realm.h"
#include "rules/things.h"

namespace devtools {

namespace {

using Way = hud::CosPageWindow::Tidying;
using Kind = features::PetFilter::Kind;

constexpr double Settles = 1.5;  // seconds before a picture
// Indexed with the same number that is cast to Way, so the order has to follow that enum.
constexpr std::string_view WayNames[] = {"move", "order", "sort"};

// Null: none is out.
const net::PetRecord* PickPet(const Stage& stage) {
  return stage.Get<features::PetList>().FirstOf(rules::PetKind::Gatherer);
}

// A pet without a bag and one with an empty bag both give an empty text.
std::string BagOf(const Stage& stage, std::uint32_t pet) {
  const auto* items = net::FindItems(stage.Own(), {net::BagKind::Pet, pet});
  return items ? DescribePetBag(*items) : std::string();
}

void CloseAll(const Stage& stage) {
  stage.Hud().Windows.CloseAll();
}

// Starts from 0, with everything off, so just the kinds that are named are on.
features::PetFilter FilterOf(std::initializer_list<Kind> kinds) {
  features::PetFilter filter(0);
  for (const Kind kind : kinds) filter.Set(kind, true);
  return filter;
}

// Leaves the bag as it is when the code name is unknown, the slot lies outside the bag or
// something is in it already. Size therefore has to be set before: in a bag of 50, slots 30 and 41
// are filled and 60 is skipped.
void Put(const Stage& stage, net::Bag& bag, std::uint8_t slot, std::string_view code,
         std::uint16_t count) {
  const gamedata::ObjectRow* row = stage.Data().ObjectByCodeName(code);
  if (row && slot < bag.Size && !net::ItemIn(bag.Items, slot))
    bag.Items.push_back(rules::NewItem(*row, slot, count));
}

// Rounds up, so that a page which is only partly used counts: 70 slots by 28 are (70 + 27) / 28 =
// 3 pages. No slots give no pages.
int PagesOf(int slots, int onOne) {
  return (slots + onOne - 1) / onOne;
}

}  // namespace

engine::Routine TidyPetBag(const Stage& stage, std::string way) {
  const net::PetRecord* pet = PickPet(stage);
  if (!pet) {
    engine::LogGame("PETAUTO dev: no pick pet");
    co_return;
  }
  // The id is copied before the first wait, because the record behind the pointer may be gone when
  // the routine goes on.
  const std::uint32_t id = pet->UniqueId;
  // The page shows the chosen servant, so this one is chosen before it opens.
  stage.Get<features::OwnServants>().Choose(id);
  OpenPetPage(stage, hud::CosPageWindow::Bag);
  co_await engine::Seconds(1);
  engine::LogGame(fmt::format("PETAUTO dev before: {}", BagOf(stage, id)));
  hud::CosPageWindow& window = *stage.Hud().CosPage;
  // Anything but "move" and "sort", an empty word included, means Order. Tidy only starts the
  // work; the loop asks every 0.2 seconds whether it still goes on, so the second log line shows
  // the finished bag.
  window.Tidy(way == "move" ? Way::Move : way == "sort" ? Way::Sort : Way::Order);
  while (window.Tidies()) co_await engine::Seconds(0.2);
  engine::LogGame(fmt::format("PETAUTO dev after: {}", BagOf(stage, id)));
}

engine::Routine ShowPetFilter(const Stage& stage, std::string tab) {
  hud::PetFilterWindow& window = *stage.Hud().PetFilter;
  window.Open = true;
  // A word that is no number leaves the window on the page it had.
  if (const auto page = engine::ParseInteger<int>(tab)) window.Page = *page;
  // Lets a frame pass, so that the log tells whether the window is still open after it.
  co_await engine::NextFrame();
  engine::LogGame(
      fmt::format("FAKEPET filter window {} tab {}", window.Open ? "open" : "closed", tab));
}

engine::Routine TourPets(Stage& stage, std::string folder) {
  Tour tour(stage, "PETTOUR", std::move(folder));
  auto& gathering = stage.Get<features::PetPickUp>();
  // The filter is replaced several times below, so the one in force is kept here and set again
  // before the tour finishes.
  const features::PetFilter before = gathering.Filter();
  const Staged servants(StageServants(stage));
  stage.Hud().PetFrame->OpenPetDetails();
  co_await engine::Seconds(Settles);
  co_await tour.Photograph("01_hud_cos_row");
  const std::uint32_t hare = PickPet(stage)->UniqueId;
  // Several servants are out, so the one whose pages follow has to be picked by its id.
  stage.Get<features::OwnServants>().Choose(hare);
  // The place in this list is the page number for OpenPetPage, so the names have to stay in the
  // order of the window's pages. The same goes for the tabs further down.
  constexpr std::string_view Pages[] = {"02_pet_basic_info", "03_pet_inventory_auto_buttons",
                                        "03_pet_settings"};
  for (int page = 0; page < 3; ++page) {
    OpenPetPage(stage, page);
    co_await engine::Seconds(Settles);
    co_await tour.Photograph(std::string(Pages[page]));
  }
  CloseAll(stage);
  // Turns on some kinds and leaves others off, so that the pictures of the tabs show both.
  gathering.SetFilter(FilterOf({Kind::PicksUp, Kind::Gold, Kind::Potions, Kind::Weapons, Kind::Rare,
                                Kind::Elixirs, Kind::QuestItems}));
  stage.Hud().PetFilter->Open = true;
  constexpr std::string_view Tabs[] = {"04_filter_general", "05_filter_equipment",
                                       "06_filter_alchemy", "07_filter_others"};
  for (int tab = 0; tab < 4; ++tab) {
    stage.Hud().PetFilter->Page = tab;
    co_await engine::Seconds(Settles);
    co_await tour.Photograph(std::string(Tabs[tab]));
  }
  CloseAll(stage);
  OpenPetPage(stage, hud::CosPageWindow::Bag);
  co_await engine::Seconds(0.5);
  hud::CosPageWindow& window = *stage.Hud().CosPage;
  // Order, sort, then move. The bag isn't filled anew in between, so each way starts from what the
  // one before has left.
  for (const int way : {1, 2, 0}) {
    window.Tidy(static_cast<Way>(way));
    while (window.Tidies()) co_await engine::Seconds(0.2);
    co_await engine::Seconds(Settles);
    co_await tour.Photograph(fmt::format("08_after_auto_{}", WayNames[way]));
  }
  CloseAll(stage);
  stage.Hud().Windows.OpenWindow("Menu");
  co_await engine::Seconds(Settles);
  co_await tour.Photograph("10_menu_pet_filter_row");
  CloseAll(stage);

  const struct {
    features::PetFilter Filter;
    std::string_view Says;
    double Seconds;
  } picks[] = {{FilterOf({Kind::PicksUp, Kind::Gold}), "Auto-pickup + Gold", 6},
               {FilterOf({Kind::PicksUp, Kind::Gold, Kind::Weapons, Kind::Armour, Kind::Rare,
                          Kind::QuestItems, Kind::Others}),
                "Equipment + Seal + Others/Quest items too", 8},
               {features::PetFilter(0), "everything off", 3}};
  // The drops are laid out once for all three filters: the second finds only what the first left
  // lying. The rounds last 6, 8 and 3 seconds, and the last shows that nothing is gathered with
  // everything off.
  StageDrops(stage);
  for (const auto& pick : picks) {
    gathering.SetFilter(pick.Filter);
    engine::LogGame(fmt::format("PETTOUR picks with {}", pick.Says));
    co_await engine::Seconds(pick.Seconds);
  }
  gathering.SetFilter(before);
  tour.Finish("done");
}

engine::Routine TourBagPages(Stage& stage, Words words) {
  // Greatest is seven full pages of 28 and still fits the std::uint8_t that a bag's size is stored
  // in.
  constexpr int Greatest = 196, OnPetPage = 28, OnShelf = 30;
  constexpr std::uint8_t OwnSlots = 119, StorageSlots = 150, GuildSlots = 90;
  constexpr std::string_view Red = "ITEM_ETC_HP_POTION_01", Blue = "ITEM_ETC_MP_POTION_01";
  Tour tour(stage, "BAGTOUR", words.Value());
  // A gatherer that was out before the tour is used and stays afterwards; only one that is staged
  // here is taken back.
  const Staged gatherer(PickPet(stage) ? TakeBack() : StageGatherer(stage));
  co_await engine::Seconds(Settles);
  const std::uint32_t hare = PickPet(stage)->UniqueId;
  // The clamp has to come before the cast to std::uint8_t below, where a greater number would wrap
  // around. Without the switch it is 70 slots, which makes three pages.
  const int size = std::clamp(words.NumberOr("-fakepetsize", 70), 1, Greatest);
  stage.Change([&](net::OwnCharacterState& own) {
    net::Bag& saddlebags = own.Bags[{net::BagKind::Pet, hare}];
    saddlebags.Size = static_cast<std::uint8_t>(size);
    // With 28 slots to a page, 30 and 41 lie on the second page and 60 on the third, so the later
    // pages aren't bare. In a smaller bag Put skips what doesn't fit.
    Put(stage, saddlebags, 30, Red, 12);
    Put(stage, saddlebags, 41, Blue, 5);
    Put(stage, saddlebags, 60, Red, 12);
  });
  engine::LogGame(fmt::format("BAGTOUR pet size {} pages {} bag {}", size, PagesOf(size, OnPetPage),
                              BagOf(stage, hare)));
  stage.Get<features::OwnServants>().Choose(hare);
  OpenPetPage(stage, hud::CosPageWindow::Bag);
  hud::CosPageWindow& pet = *stage.Hud().CosPage;
  pet.Changed();
  for (int page = 0; page < PagesOf(size, OnPetPage); ++page) {
    pet.TurnTo(page);
    co_await engine::Seconds(Settles);
    co_await tour.Photograph(fmt::format("pet_page{}", page + 1));
  }
  // Sort, order, then move, each on the result of the one before. The log has the bag on both
  // sides of each step, and all pages are photographed again because things may have changed
  // pages.
  for (const int way : {2, 1, 0}) {
    engine::LogGame(fmt::format("BAGTOUR {} before: {}", WayNames[way], BagOf(stage, hare)));
    pet.Tidy(static_cast<Way>(way));
    while (pet.Tidies()) co_await engine::Seconds(0.2);
    engine::LogGame(fmt::format("BAGTOUR {} after: {}", WayNames[way], BagOf(stage, hare)));
    for (int page = 0; page < PagesOf(size, OnPetPage); ++page) {
      pet.TurnTo(page);
      co_await engine::Seconds(Settles);
      co_await tour.Photograph(fmt::format("pet_after_{}_page{}", WayNames[way], page + 1));
    }
  }
  CloseAll(stage);

  stage.Change([&](net::OwnCharacterState& own) {
    own.BagSize = OwnSlots;
    const gamedata::ObjectRow* red = stage.Data().ObjectByCodeName(Red);
    // Slot 112 is near the end of the 119, and is filled only if nothing lies there.
    if (red && !net::ItemIn(own.Inventory, 112))
      own.Inventory.push_back(rules::NewItem(*red, 112, 50));
  });
  hud::InventoryWindow& own = *stage.Hud().Inventory;
  own.Open = true;
  // The slots before FirstBagSlot are not part of the bag, so they don't count towards its pages.
  const int ownPages = PagesOf(OwnSlots - net::FirstBagSlot, hud::InventoryWindow::PageSize);
  engine::LogGame(fmt::format("BAGTOUR inventory size {} pages {}", OwnSlots, ownPages));
  for (int page = 0; page < ownPages; ++page) {
    own.Page = page;
    co_await engine::Seconds(Settles);
    co_await tour.Photograph(fmt::format("inventory_page{}", page + 1));
  }

  hud::StorageWindow& shelves = *stage.Hud().Storage;
  for (const bool guild : {false, true}) {
    const std::string_view name = guild ? "guildstorage" : "storage";
    const std::uint8_t slots = guild ? GuildSlots : StorageSlots;
    // Works on the character that the realm holds and then sends the contents to the player, as an
    // opened storage is told. The window is shown only after that.
    stage.Ask([&](realm::Realm&, realm::Client& player) {
      net::Bag& store = player.Character->State
                            .Bags[{guild ? net::BagKind::GuildStorage : net::BagKind::Storage}];
      store.Size = slots;
      // Fills a storage only when it is empty, so things that are kept there stay untouched. With
      // 30 to a page, slot 2 is on the first page and slot 64 on the third, which the guild's 90
      // slots just include.
      if (store.Items.empty()) {
        Put(stage, store, 2, Red, 30);
        Put(stage, store, 64, Blue, 9);
      }
      // Put together last, so that it carries the new size and the things just added.
      const net::StoreContents told{{}, store.Gold, store.Size, store.Items};
      guild ? player.Send(net::GuildStorageOpened{told}) : player.Send(net::StorageOpened{told});
    });
    shelves.ShowStorage(guild);
    const int pages = PagesOf(slots, OnShelf);
    engine::LogGame(fmt::format("BAGTOUR {} size {} pages {}", guild ? "guild storage" : "storage",
                                slots, pages));
    for (int page = 0; page < pages; ++page) {
      shelves.Page = page;
      co_await engine::Seconds(Settles);
      co_await tour.Photograph(fmt::format("{}_page{}", name, page + 1));
    }
  }
  CloseAll(stage);
  tour.Finish("done");
}

}  // namespace devtools
