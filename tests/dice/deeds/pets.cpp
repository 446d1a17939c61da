/*
 * Calls pets, looks after them, commands them and lets them gather, and checks that each order
 * shows its effect. PetList is the state they share: the deeds draw a pet from it, and the
 * expectations look into it again later by id, as the record may be gone by then. Command asks
 * PetOrders first, lets Expect state the outcome and then carries the order out. Teach goes
 * through the pet's page, and through the filter window once that is open.
 */
#include "rules/pets.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "app/session/session_owner.h"
#include "dice/deeds.h"
#include "features/messages/game_messages.h"
#include "features/pets/pet_bar.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "features/pets/pet_pick_up.h"
#include "gamedata/tables/object_table.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/pets/cos_page_window.h"
#include "hud/windows/pets/pet_filter_window.h"
#include "net/records/item_use.h"
#include "net/records/pet_orders.h"
#include "net/session/opcode_table.h"
#include "rules/tables.h"
#include "world/entities/entity_manager.h"

namespace dice {
namespace {

// One that fights, one that gathers, one to ride.
bool Call(Player& player) {
  constexpr std::uint32_t Scrolls[] = {61617, 61617, 61614, 61615, 61618};
  constexpr std::size_t Enough = 3;
  // Three pets are enough; with that many out he uses no further scroll.
  if (!player.Hud().Chat || player.Get<features::PetList>().All().size() >= Enough) return false;
  player.UseThing(*player.Any(Scrolls));
  return true;
}

// Of all of them together, with how full they are.
std::uint64_t Health(const features::PetList& pets) {
  std::uint64_t all = 0;
  for (const net::PetRecord& pet : pets.All()) all += pet.Hp + pet.Hunger;
  return all;
}

// Whoever reads that nobody needs it has nobody who does.
void GiveTo(Player& player, const net::PetRecord& pet, std::uint32_t aid) {
  const auto& tables = dynamic_cast<const rules::Tables&>(*player.Sees.Client.Session().Tables);
  const gamedata::ObjectRow* row = tables.Items().Find(aid);
  // Worked out before the thing is used, because using it may change the pet. An id without a row
  // in the tables counts as no help, and so can't lead to a failure.
  const bool helps = row && rules::Helps(rules::PetAidOf(*row), pet, tables);
  const std::string refusal =
      player.Get<features::GameMessages>().TextOf("TVM_PETERR_NOBODY_NEEDS_IT");
  const hud::LogPanel& log = player.Hud().SystemLog->Lines();
  const std::uint64_t lines = log.Added();
  player.UseThing(aid);
  // The last line counts only if one has been added since, or an old refusal would be taken for a
  // new one. That also makes sure there is a line to read.
  if (helps && log.Added() != lines && log.At(log.Count() - 1).Text == refusal)
    player.Sees.Fail(fmt::format("His pet needs {}, and he reads that nobody does", aid));
}

// Hurt or hungry, and helped; whoever sees it sees that, too.
bool Tend(Player& player) {
  const net::PetRecord* pet = player.Any(player.Get<features::PetList>().All());
  if (!player.Hud().Chat || !pet) return false;
  constexpr std::uint32_t Food = 61453, Remedy = 61454, Revival = 61455;
  constexpr std::uint32_t Aids[] = {Food, Remedy, Remedy, Revival};
  const std::uint32_t id = pet->UniqueId;
  if (!player.OneIn(3)) {
    const bool dead = pet->Hp == 0, hurt = pet->Hp < pet->MaxHp;
    // Death is asked first, since a pet with 0 of 500 is hurt as well. So 0 of 500 calls for
    // Revival, 120 of 500 for Remedy, and 500 of 500 for Food.
    const std::uint32_t aid = dead ? Revival : hurt ? Remedy : Food;
    const bool has =
        std::ranges::count(player.Own().Inventory, aid, &net::InventoryItem::RefId) > 0;
    // One in four takes any of the aids without regard to need, and nothing is expected of it.
    if (player.OneIn(4)) {
      player.UseThing(*player.Any(Aids));
      return true;
    }
    // Unless an open window takes it.
    if (has)
      player.Sees.Expect("What helps his pet helps, or he reads why not",
                         [&see = player.Sees, words = player.Sees.Words(), at = player.Sees.Now(),
                          health = Health(player.Get<features::PetList>())] {
                           const double since = see.Now() - at;
                           const bool isUsed = see.Since<net::UseItem>() <= since + 0.1;
                           return see.Words() != words || (!isUsed && since > 1) ||
                                  Health(see.Client.Get<features::PetList>()) > health;
                         });
    GiveTo(player, *pet, aid);
  } else if (player.OneIn(3)) {
    player.Say("!hunger 900");
  } else if (player.Registry().Entities.Find(id)) {
    player.Registry().Taps.SelectEntity(id);
    // The blow makes a pet hurt, so that later calls find one that needs a remedy.
    player.Say(fmt::format("!strike {} nobody", player.Dice.Integer(50, 900)));
  }
  return true;
}

// What it is told, and what comes of it: he sees it, or reads why not.
template <class Message>
void ExpectOrder(Player& player, std::uint32_t pet, const char* what,
                 std::function<bool(const features::PetList&, const world::EntityManager&)> came) {
  // Two things are expected: that the message goes out for this very pet, and that the world then
  // shows its effect. The second is also met by anything new to read, or when there is no longer a
  // world to look at. Both must be stated before the order is given, since the words are counted
  // from here.
  player.Sees.ExpectAsk<Message>(what, [pet](const Message& ask) { return ask.PetId == pet; });
  player.Sees.Expect(std::string(what) + ", and it does so",
                     [&see = player.Sees, words = player.Sees.Words(), came = std::move(came)] {
                       const auto* registry = see.Client.Get<app::SessionOwner>().Registry();
                       return !registry || see.Words() != words ||
                              came(see.Client.Get<features::PetList>(), *registry);
                     });
}

void Expect(Player& player, hud::PetCommand command, std::uint32_t pet) {
  using enum hud::PetCommand;
  // Makes the check for either mode. A pet that has gone satisfies both, as it has no mode left to
  // show. The inner lambda copies its values, for it outlives this call.
  const auto isAngry = [pet](bool angry) {
    return [pet, angry](const features::PetList& pets, const world::EntityManager&) {
      const net::PetRecord* one = pets.Find(pet);
      return !one || (one->Options == net::PetRecord::Aggressive) == angry;
    };
  };
  // Mounting and getting off send the same message; they differ in what OwnMount must become, the
  // pet's id or 0. Page, SetFree and Attack have no branch here, so nothing is foreseen for them.
  if (command == Mount)
    ExpectOrder<net::Ride>(player, pet, "He mounts his horse",
                           [pet](auto&, auto& registry) { return registry.OwnMount == pet; });
  if (command == GetOff)
    ExpectOrder<net::Ride>(player, pet, "He gets off his horse",
                           [](auto&, auto& registry) { return registry.OwnMount == 0; });
  if (command == SendAway)
    ExpectOrder<net::Unsummon>(player, pet, "He sends his pet away",
                               [pet](auto& pets, auto&) { return !pets.Find(pet); });
  if (command == Follow)
    ExpectOrder<net::PetFollow>(player, pet, "His pet is to follow", [pet](auto& pets, auto&) {
      return !pets.Find(pet) || pets.Find(pet)->TargetId == 0;
    });
  if (command == Aggressive)
    ExpectOrder<net::SetPetMode>(player, pet, "His wolf is to defend him", isAngry(true));
  if (command == Defensive)
    ExpectOrder<net::SetPetMode>(player, pet, "His wolf is to keep still", isAngry(false));
}

bool Command(Player& player) {
  using enum hud::PetCommand;
  constexpr hud::PetCommand Commands[] = {Page,   Mount,      Mount,     GetOff,  SendAway,
                                          Follow, Aggressive, Defensive, SetFree, Attack};
  const net::PetRecord* pet = player.Any(player.Get<features::PetList>().All());
  if (!pet) return false;
  const hud::PetCommand command = *player.Any(Commands);
  auto& orders = player.Get<features::PetOrders>();
  // What may not be done now is no occasion, or the expectations would wait for something that
  // can't happen.
  if (!orders.MayDo(command, *pet)) return false;
  player.With = fmt::format("{} {}", pet->RefId, static_cast<int>(command));
  Expect(player, command, pet->UniqueId);
  orders.Carry(command, pet->UniqueId);
  // Setting free puts a question first. Half the time he confirms it, otherwise he leaves it open.
  if (command == SetFree && player.Hud().Questions.IsOpen() && player.OneIn(2))
    player.Hud().Questions.Confirm();
  return true;
}

// Whom his buttons mean from now on.
bool Choose(Player& player) {
  const auto& pets = player.Get<features::PetList>().All();
  const net::PetRecord* pet = player.Any(pets);
  // With fewer than two pets there is no choice to make.
  if (!pet || pets.size() < 2) return false;
  player.With = fmt::format("{}", pet->RefId);
  player.Get<features::PetBar>().SelectPetBarEntry(pet->UniqueId);
  return true;
}

// What it does by itself, and what it is called; on its page.
bool Teach(Player& player) {
  auto& page = player.Hud().CosPage;
  const net::PetRecord* pet = player.Any(player.Get<features::PetList>().All());
  if (!page || !pet) return false;
  // While the filter is open he works in it and leaves the page alone. One kind is switched over
  // and read back at once, so a switch without effect fails here.
  if (hud::PetFilterWindow& filter = *player.Hud().PetFilter; filter.IsOpen()) {
    const int kind = player.Dice.Integer(0, hud::PetFilterWindow::Kinds);
    player.With = fmt::format("what it gathers, {}", kind);
    const bool on = !filter.IsOn(kind);
    filter.Switch(kind, on);
    if (filter.IsOn(kind) != on) player.Sees.Fail("He chooses what his pet gathers in vain");
    return true;
  }
  page->ShowPet(pet->UniqueId);
  // The page is asked what it shows, for the pet chosen is not taken on trust: the ids have to
  // match. If it shows none, the deed ends without an occasion.
  const auto* shown = page->Pet();
  if (!shown) return false;
  if (shown->Pet.Id != pet->UniqueId) player.Sees.Fail("He looks at one pet, and sees another");
  if (shown->MayRename && player.OneIn(4)) {
    page->Rename();
    // Behind the name that it has; one of twelve letters stays as it is.
    player.Write(player.OneIn(2) ? "a" : "o");
  } else if (shown->Gathers && player.OneIn(3)) {
    // Only opens the filter; a later call finds it open and switches a kind in it.
    page->OpenFilter();
  } else {
    page->Set(player.OneIn(2), !player.OneIn(3));
  }
  return true;
}

// What lies about is what one has such a pet for. Now and then its bag is full for a while.
bool LetItGather(Player& player) {
  const net::PetRecord* pet = player.Get<features::PetList>().FirstOf(rules::PetKind::Gatherer);
  if (!player.Hud().Chat || !pet) return false;
  constexpr const char* Falls[] = {"61401", "71", "61453"};
  if (player.OneIn(8)) {
    // Builds the answer that tells of a full bag and has it sent back as hex. Two digits for each
    // byte keep them apart without a separator: 2 and 10 become "020A", where single digits would
    // run together.
    const net::Packet full = net::OpcodeTable::Game().Build(
        net::PetCommandAnswer{.Result = 2, .Code = rules::PetBagFull, .PetId = pet->UniqueId});
    player.Say(fmt::format("!send {} {:02X}", full.Opcode(), fmt::join(full.GetBytes(), "")));
  } else if (player.OneIn(8)) {
    player.Get<features::PetPickUp>().ToggleGathering();
  } else {
    // The order names nobody, so he selects himself before the drop.
    player.Registry().Taps.SelectEntity(player.Own().UniqueId);
    player.Say(fmt::format("!drop {} owned", *player.Any(Falls)));
  }
  return true;
}

constexpr Deed Rows[] = {{"call a pet", 6, Call},     {"let it gather", 10, LetItGather},
                         {"tend a pet", 12, Tend},    {"teach a pet", 6, Teach},
                         {"choose a pet", 3, Choose}, {"command a pet", 8, Command}};

}  // namespace

std::span<const Deed> PetDeeds() {
  return Rows;
}

}  // namespace dice
