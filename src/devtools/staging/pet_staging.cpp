/*
 * Stages made-up servants of the own character, with their bags, mounts and sale, and ties each
 * scene to a command switch in AddPetStaging. A pet usually has two halves under one UniqueId: a
 * body that is brought for the client and a record that the realm's Servants keep. StagePet joins
 * the two, and the larger scenes are put together from it. What a scene adds is undone by the
 * TakeBack it returns, and AllOf makes one out of several. These closures keep a reference to the
 * Stage, so it has to outlive them, while ids are copied into them.
 */
#include "devtools/staging/pet_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "devtools/staging/pet_tours.h"
#include "devtools/staging/staged_run.h"
#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/npc/npc_talk.h"
#include "features/npc/pet_sale.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/windows/pets/cos_page_window.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/movement.h"
#include "realm/pets/riding.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "rules/pets.h"
#include "rules/things.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

namespace {

// Hare only stands in when the row isn't found by its code name; Ram, Cart and Soldier are used
// without a lookup.
constexpr std::uint32_t Ram = 6106, Hare = 7493, Horse = 2191, Cart = 2183, Soldier = 1937;

// An unknown code name still gives an item, with nothing but its slot set. Gatherer and
// AddFakeSummonScroll know it by its RefId of 0 and leave it out.
net::InventoryItem Thing(const Stage& stage, std::string_view code, std::uint8_t slot,
                         std::uint16_t count) {
  const gamedata::ObjectRow* row = stage.Data().ObjectByCodeName(code);
  return row ? rules::NewItem(*row, slot, count) : net::InventoryItem{.Slot = slot};
}

// The staged pets have fixed UniqueIds, and each needs its own: StageServants has several out at
// once, and Dismiss finds the one to remove by its id alone.
net::PetSummoned Fighter() {
  net::PetSummoned pet;
  pet.UniqueId = 0xFFFF0001;
  pet.RefId = Ram;
  pet.Hp = 60;
  pet.MaxHp = 100;
  pet.Level = 24;
  pet.Hunger = 7000;
  pet.Name = "Bramble";
  pet.Options = net::PetRecord::Aggressive;
  return pet;
}

net::PetSummoned Gatherer(const Stage& stage) {
  net::PetSummoned pet;
  pet.UniqueId = 0xFFFF0003;
  const auto* row = stage.Data().ObjectByCodeName("COS_P_SPOT_RABBIT");
  pet.RefId = row ? row->Id : Hare;
  pet.Hp = pet.MaxHp = 100;
  pet.HasInventory = true;
  pet.BagSize = 28;
  pet.Options = net::PetRecord::PicksUp;
  // Slots 2, 5, 7 and 8 are left empty between the things, and the HP potions lie in three stacks
  // of 20, 30 and 15, so that there are gaps and split stacks for the tidying to work on.
  pet.BagItems = {
      Thing(stage, "ITEM_CH_SWORD_01_A", 1, 1), Thing(stage, "ITEM_ETC_HP_POTION_01", 3, 20),
      Thing(stage, "ITEM_ETC_MP_POTION_01", 4, 7), Thing(stage, "ITEM_ETC_HP_POTION_01", 6, 30),
      Thing(stage, "ITEM_ETC_HP_POTION_01", 9, 15)};
  // Drops what the loaded data has no row for, so the bag can hold fewer than five things.
  std::erase_if(pet.BagItems, [](const net::InventoryItem& item) { return item.RefId == 0; });
  return pet;
}

// What has called the pet lies in the bag, with the time that is left.
TakeBack AddFakeSummonScroll(const Stage& stage, const net::PetRecord& pet) {
  const net::OwnCharacterState& own = stage.Own();
  const auto free = net::FirstFreeSlot(own);
  // A pet item whose PetState isn't 0 counts as a scroll in use; with one of those in the bag no
  // second is added.
  const bool there = std::ranges::any_of(own.Inventory, [](const net::InventoryItem& item) {
    return item.Class == net::ItemClass::Pet && item.PetState != 0;
  });
  net::InventoryItem scroll = Thing(stage, "ITEM_COS_P_SPOT_RABBIT_SCROLL", free.value_or(0), 1);
  // Slot 0 from value_or never gets into the bag: without a free slot it ends here.
  if (!free || there || scroll.RefId == 0) return [] {};
  scroll.RentKind = 1;
  // Half a minute less than 28 days: 28 x 86400 is 2419200, less 30.
  scroll.RemainingSeconds = 2'419'170;
  scroll.PetState = 1;
  scroll.LinkedPetId = pet.UniqueId;
  scroll.LinkedPetRef = pet.RefId;
  stage.Change([&scroll](net::OwnCharacterState& his) { his.Inventory.push_back(scroll); });
  // Looks for the link to the pet and not for the slot, so the scroll is found even after it was
  // moved in the bag.
  return [&stage, id = pet.UniqueId] {
    stage.Change([id](net::OwnCharacterState& his) {
      std::erase_if(his.Inventory,
                    [id](const net::InventoryItem& item) { return item.LinkedPetId == id; });
    });
  };
}

// "3,4": so many pages in the bags of pets, in the own one, in storages.
TakeBack GrantPages(const Stage& stage, const std::string& list) {
  using enum net::GuardFeature;
  // The order gives the numbers in the list their meaning: "3,4" orders 3 for PetPages and 4 for
  // InventoryPages, and leaves both storages alone.
  static constexpr net::GuardFeature Bags[] = {PetPages, InventoryPages, StoragePages,
                                               GuildStoragePages};
  const auto grant = [&stage](net::GuardFeature bag, int pages) {
    stage.Order(fmt::format("!grant {} {}", static_cast<std::uint32_t>(bag), pages));
  };
  const auto pages = engine::Split(list, ',');
  // Numbers after the fourth are ignored, and one that can't be read counts as 0.
  for (std::size_t bag = 0; bag < std::min(pages.size(), std::size(Bags)); ++bag)
    grant(Bags[bag], engine::ParseInteger<int>(pages[bag]).value_or(0));
  // Orders 0 for all four, also for those that the list didn't name.
  return [grant] {
    for (const net::GuardFeature bag : Bags) grant(bag, 0);
  };
}

}  // namespace

// Sorts a copy by slot, so that texts from before and after a tidying can be compared whatever
// order the items have in the vector. An empty bag gives an empty text.
std::string DescribePetBag(const std::vector<net::InventoryItem>& items) {
  std::vector<net::InventoryItem> sorted = items;
  std::ranges::sort(sorted, {}, &net::InventoryItem::Slot);
  std::vector<std::string> words;
  for (const net::InventoryItem& item : sorted)
    words.push_back(fmt::format("{}:{}x{}", item.Slot, item.RefId, item.Count));
  return fmt::format("{}", fmt::join(words, " "));
}

namespace {

// Where the client alone sees it: the realm gives its pets bodies of their own.
TakeBack BringBody(const Stage& stage, const net::PetRecord& pet, engine::Vec2 aside) {
  if (!stage.Session().IsOnline()) return [] {};
  net::SpawnRecord shown;
  shown.Kind = net::EntityKind::Pet;
  shown.RefId = pet.RefId;
  shown.UniqueId = pet.UniqueId;
  // The second number of `aside` goes along z, not up: {12, 8} is 12 along x and 8 along z, at the
  // player's own height.
  shown.Position =
      stage.Land().ToRegion(stage.Player().Position + engine::Vec3(aside.x, 0, aside.y));
  shown.Hp = pet.Hp;
  shown.MaxHp = pet.MaxHp;
  shown.Name = pet.Name;
  shown.HasOwner = true;
  shown.OwnerId = stage.Own().UniqueId;
  shown.OwnerName = stage.Own().Name;
  return stage.Bring(shown);
}

// `come` and `gone` are the messages that go with the two changes. They are template parameters
// because pets and soldiers are announced by different types: PetSummoned and PetGone for the one,
// GuildSoldier both times for the other.
template <class Come, class Gone>
TakeBack BringServant(const Stage& stage, const net::PetSummoned& pet, const Come& come,
                      const Gone& gone) {
  stage.Change([&pet](realm::Realm& realm,
                      realm::Client& player) { realm.Use<realm::Servants>().Bring(player, pet); },
               come);
  // Copies the id and the message, since `pet` is often a local or a temporary of the caller that
  // is gone by the time of the take-back.
  return [&stage, id = pet.UniqueId, gone] {
    stage.Change([id](realm::Realm& realm,
                      realm::Client& player) { realm.Use<realm::Servants>().Dismiss(player, id); },
                 gone);
  };
}

}  // namespace

// A RefId of 0 means that no kind was found; then neither half is staged.
TakeBack StagePet(const Stage& stage, const net::PetSummoned& pet, engine::Vec2 aside) {
  if (pet.RefId == 0) return [] {};
  return AllOf(
      {BringBody(stage, pet, aside), BringServant(stage, pet, pet, net::PetGone{pet.UniqueId})});
}

void OpenPetPage(const Stage& stage, int page) {
  // Does nothing while the HUD has no such window, so callers needn't ask first.
  if (!stage.Hud().CosPage) return;
  stage.Hud().CosPage->Open = true;
  stage.Hud().CosPage->SetPage(page);
}

TakeBack StageGatherer(const Stage& stage) {
  const net::PetSummoned pet = Gatherer(stage);
  // Braces are evaluated from left to right, so the pet is there before the scroll that is linked
  // to it.
  std::vector<TakeBack> back{StagePet(stage, pet, {-12, 8}), AddFakeSummonScroll(stage, pet)};
  engine::LogGame(fmt::format("FAKEPET pick pet {} ref {} bag {}", pet.UniqueId, pet.RefId,
                              DescribePetBag(pet.BagItems)));
  return AllOf(std::move(back));
}

// Getting off needs no particular `ride`: Dismount takes the player alone.
void StageMount(const Stage& stage, std::uint32_t ride, bool mounts) {
  stage.Ask([=](realm::Realm& realm, realm::Client& player) {
    auto& riding = realm.Use<realm::Riding>();
    mounts ? riding.Mount(player, ride) : riding.Dismount(player);
  });
}

TakeBack StageRide(const Stage& stage, std::uint32_t refId) {
  net::PetSummoned horse;
  horse.UniqueId = 0xFFFF0004;
  // A kind that the data doesn't know becomes 0, which ends the scene below with a line in the
  // log.
  horse.RefId = stage.Data().ObjectById(refId) ? refId : 0;
  horse.Hp = horse.MaxHp = 950;
  horse.SecondKind = 1;
  if (horse.RefId == 0) {
    engine::LogGame("FAKERIDE no horse");
    return [] {};
  }
  // Mount names the horse by its UniqueId, so it has to be summoned first. It stands on the
  // player's own spot.
  TakeBack back = StagePet(stage, horse, {0, 0});
  StageMount(stage, horse.UniqueId, true);
  engine::LogGame("FAKERIDE mounted");
  return back;
}

TakeBack StageCart(const Stage& stage) {
  net::PetSummoned cart;
  cart.UniqueId = 0xFFFF0007;
  cart.RefId = Cart;
  cart.Hp = cart.MaxHp = 4000;
  cart.SecondKind = 1;
  cart.HasInventory = true;
  cart.BagSize = 60;
  cart.BagItems = {Thing(stage, "ITEM_ETC_TRADE_CH_01", 0, 40),
                   Thing(stage, "ITEM_ETC_TRADE_CH_02", 1, 12)};
  return StagePet(stage, cart, {-24, -10});
}

TakeBack StageServants(const Stage& stage) {
  net::PetSummoned lent, horse;
  lent.UniqueId = 0xFFFF0005;
  lent.RefId = Soldier;
  lent.Hp = lent.MaxHp = 500;
  horse.UniqueId = 0xFFFF0006;
  horse.RefId = Horse;
  horse.Hp = 700;
  horse.MaxHp = 950;
  horse.SecondKind = 1;
  // The soldier goes through BringServant alone and so gets no body here. His leaving is told by
  // the same GuildSoldier message with 0 as the kind.
  return AllOf({StagePet(stage, Fighter(), {12, 8}), StageGatherer(stage),
                StagePet(stage, horse, {0, -16}),
                BringServant(stage, lent, net::GuildSoldier{lent.UniqueId, lent.RefId},
                             net::GuildSoldier{lent.UniqueId, 0})});
}

namespace {

// Talking takes time, so the sale waits until the keeper offers PetSale; without that offer
// SellCos isn't reached. The ids are taken by value because the routine goes on after its caller
// has returned.
engine::Routine SellTo(const Stage& stage, std::uint32_t keeper, std::uint32_t pet) {
  auto& talk = stage.Get<features::NpcTalk>();
  talk.TalkTo(keeper);
  co_await engine::Until([&talk] { return talk.Offers(net::TalkOption::PetSale); });
  stage.Get<features::PetSale>().SellCos(pet);
}

// Only who keeps a stable buys it: one comes, and is talked to.
TakeBack OfferPet(Stage& stage, std::uint32_t pet) {
  const gamedata::ObjectRow* keeper = stage.Data().ObjectByCodeName("NPC_CH_HORSE");
  if (!keeper) return {};
  net::SpawnRecord shown;
  shown.Kind = net::EntityKind::Npc;
  shown.RefId = keeper->Id;
  shown.UniqueId = stage.NewId();
  shown.Position = stage.Land().ToRegion(stage.Player().Position + engine::Vec3(16, 0, 16));
  // The keeper is brought before the routine that talks to him is started; the braces keep that
  // order.
  return AllOf({stage.Bring(shown), stage.Run(SellTo(stage, shown.UniqueId, pet))});
}

// Whoever is out, or one of that kind.
TakeBack StagePetSale(Stage& stage, std::uint32_t refId) {
  const std::uint32_t out = stage.Get<features::OwnServants>().Current();
  // Nothing is staged for a pet that is already out, so the take-back concerns only the keeper and
  // the talk, and the pet stays.
  if (refId == 0 && out != 0) return OfferPet(stage, out);
  constexpr std::uint32_t Usual = 2184;
  // 0 gets here only when no servant is out, and then means the usual kind. A number that was
  // given is taken even while another pet is out.
  const gamedata::ObjectRow* row = stage.Data().ObjectById(refId != 0 ? refId : Usual);
  if (!row || !row->AsCreature()) {
    engine::LogGame(fmt::format("FAKECOSSELL no characterdata row {}", refId));
    return {};
  }
  net::PetSummoned pet;
  pet.UniqueId = 0xFFFF00C7;
  pet.RefId = row->Id;
  pet.Hp = pet.MaxHp = 100;
  pet.HasInventory = true;
  pet.BagSize = 14;
  pet.SecondKind = 1;
  engine::LogGame(fmt::format("FAKECOSSELL {} CanSell {}", row->CodeName, row->CanSell));
  // Summoned in a statement of its own, ahead of OfferPet, which starts the talk about this id.
  TakeBack back = StagePet(stage, pet, {0, -16});
  return AllOf({std::move(back), OfferPet(stage, pet.UniqueId)});
}

}  // namespace

void AddPetStaging(Stage& stage) {
  using enum app::SwitchMoment;
  // Makes handlers that only open a page. They bring no pet of their own, unlike -fakepetbag
  // below, and have nothing to take back.
  const auto withPage = [&stage](int page) { return [&stage, page] { OpenPetPage(stage, page); }; };
  stage.Scene("-fakepet", SpawnsPlaced, [&stage] { return StagePet(stage, Fighter(), {12, 8}); });
  stage.Scene("-fakepets", SpawnsPlaced, [&stage] { return StageServants(stage); });
  stage.Scene("-fakecart", SpawnsPlaced, [&stage] { return StageCart(stage); });
  stage.Scene("-fakepetitems", SpawnsPlaced, [&stage] { return StageGatherer(stage); });
  stage.Scene("-fakepetbag", SpawnsPlaced, [&stage] {
    TakeBack gatherer = StageGatherer(stage);
    OpenPetPage(stage, hud::CosPageWindow::Bag);
    return gatherer;
  });
  stage.Scene("-fakepetwindow", SpawnsPlaced, withPage(hud::CosPageWindow::Info), 1);
  stage.Scene("-fakepetsetup", SpawnsPlaced, withPage(hud::CosPageWindow::Settings), 1);
  stage.Scene(
      "-fakepetauto", SpawnsPlaced,
      [&stage](const Words& words) { return TidyPetBag(stage, words.Value()); }, 2);
  stage.Scene("-fakepetmenu", SpawnsPlaced, [&stage] {
    TakeBack gatherer = StageGatherer(stage);
    stage.Hud().Windows.OpenWindow("Menu");
    return gatherer;
  });
  stage.Scene(
      "-fakepetfilter", SpawnsPlaced,
      [&stage](const Words& words) {
        // A gatherer that is already out is used as it is, and the empty TakeBack leaves it there
        // afterwards. Otherwise one is staged before the filter is shown.
        const bool there = stage.Get<features::PetList>().FirstOf(rules::PetKind::Gatherer);
        return AllOf({there ? TakeBack() : StageGatherer(stage),
                      stage.Run(ShowPetFilter(stage, words.Value()))});
      },
      4);
  // Has no scene of its own: TourBagPages reads it as the size of the pet's bag.
  stage.Details({"-fakepetsize"});
  AddRun(stage, "-bagpagestour", 2,
         [&stage](const Words& words) { return TourBagPages(stage, words); });
  AddRun(stage, "-fakepettour", 2,
         [&stage](const Words& words) { return TourPets(stage, words.Value()); });
  // Runs at HudBuilt and not at SpawnsPlaced like the rest: it only sends orders and places
  // nothing beside the player.
  stage.Scene("-fakebagpages", HudBuilt,
              [&stage](const Words& words) { return GrantPages(stage, words.Value()); });
  stage.Scene("-fakeride", SpawnsPlaced, [&stage](const Words& words) {
    // No number and 0 both mean the usual horse.
    const auto wanted = words.ValueOr(std::uint32_t{0});
    return StageRide(stage, wanted != 0 ? wanted : Horse);
  });
  stage.Scene(
      "-fakesit", SpawnsPlaced,
      [&stage] {
        engine::LogGame("FAKESIT");
        // SitOrStand toggles, so the same call undoes it, provided that nothing else has toggled
        // him in between. Outside the world the take-back leaves him alone.
        stage.Player().SitOrStand();
        return [&stage] {
          if (stage.InWorld()) stage.Player().SitOrStand();
        };
      },
      3);
  stage.Scene(
      "-fakecossell", SpawnsPlaced,
      [&stage](const Words& words) { return StagePetSale(stage, words.ValueOr(0u)); }, 6);
}

}  // namespace devtools
