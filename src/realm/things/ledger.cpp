/*
 * Keeps books on how the gold and items of each character change, and why. Book compares the
 * character with the snapshot of the last booking, and files the difference under one kind. An
 * Entry does so around a piece of work: what came before goes under Otherwise, what happens within
 * it under its own kind. Kills and deaths come in by events. Pages last until Close hands them
 * out, while Life goes on counting.
 */
#include "realm/things/ledger.h"

#include <algorithm>
#include <fmt/format.h>

#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "realm/fights/blows.h"
#include "realm/life/health.h"
#include "realm/realm.h"

namespace realm {
namespace {

struct Books {
  // Open: there is a snapshot to compare with. Changing: an Entry is at work on this character.
  bool Open = false, Changing = false;
  Ledger::Life Life;
  std::int64_t Gold = 0;
  std::map<std::uint32_t, int> Things;
  Ledger::Pages Pages;
};

// Adds up the bag and the avatar items, so moving something between slots or between the two
// changes nothing. A count of 0 stands for one piece.
std::map<std::uint32_t, int> ThingsOf(const net::OwnCharacterState& own) {
  std::map<std::uint32_t, int> things;
  for (const auto* items : {&own.Inventory, &own.AvatarItems})
    for (const net::InventoryItem& item : *items)
      things[item.RefId] += std::max<int>(1, item.Count);
  return things;
}

// All that has changed since anything was booked.
void Book(PracticeCharacter& character, Ledger::Kind kind) {
  Books& books = character.Kept.Of<Books>();
  const auto gold = static_cast<std::int64_t>(character.State.Gold);
  auto things = ThingsOf(character.State);
  // The first booking only takes the snapshot: what a character brings along is no gain.
  if (std::exchange(books.Open, true)) {
    Ledger::Change& change = books.Pages.Changes[kind];
    change.Gold += gold - books.Gold;
    std::map<std::uint32_t, int> more = things;
    // Subtracting from a copy also catches what is gone altogether. With 10 before and 7 now it
    // leaves -3; with none now, the entry starts at 0 and ends at -10.
    for (const auto& [what, count] : books.Things) more[what] -= count;
    for (const auto& [what, count] : more) {
      // Changes that cancel out are erased, so that Describe can tell an empty page by its empty
      // map.
      if (count != 0 && (change.Things[what] += count) == 0) change.Things.erase(what);
      (kind == Ledger::Found ? books.Life.Finds : books.Life.Gains) += std::max(0, count);
    }
  }
  books.Gold = gold;
  books.Things = std::move(things);
}

struct Beaten {
  bool Booked = false;
};

// It is his who was told first to end it, though he may have left before the blow lands; else his
// by whom it dies, if he is there to see it.
void BookKill(Entity& monster, Entity* by) {
  // The mark is set before `by` is looked at. The first call thus settles the monster, even if it
  // books the kill for nobody, and a later one changes nothing.
  if (std::exchange(monster.Kept.Of<Beaten>().Booked, true) || !by || !by->Player) return;
  Books& books = by->Character->Kept.Of<Books>();
  ++books.Life.Kills;
  ++books.Pages.Killed[monster.Shown.RefId];
}

}  // namespace

Ledger::Entry::Entry(PracticeCharacter& character, Kind kind)
    : character_(character),
      kind_(kind),
      first_(!std::exchange(character.Kept.Of<Books>().Changing, true)) {
  // Clears the table first. If the snapshot has 100 gold, the character 130 now and 180 at the
  // end, then 30 go under Otherwise and 50 under this entry's kind.
  if (first_) Book(character_, Otherwise);
}

Ledger::Entry::~Entry() {
  if (!first_) return;
  Book(character_, kind_);
  character_.Kept.Of<Books>().Changing = false;
}

Ledger::Ledger(Realm& realm) : realm_(realm) {
  // Takes the snapshot as soon as a character joins. If he joins again, whatever has changed since
  // the last booking goes under Otherwise.
  realm.Keep(realm.Joined.Subscribe([](Client& client) { Book(*client.Character, Otherwise); }));
  realm.Keep(realm.Use<Blows>().Doomed.Subscribe(
      [&realm](Entity* one, Entity* by) { BookKill(*one, realm.Entities.DoerOf(by)); }));
  realm.Keep(realm.Use<Health>().Died.Subscribe([](Entity* one, Entity* by) {
    if (one->Player) ++one->Character->Kept.Of<Books>().Life.Deaths;
    if (one->Kind() != net::EntityKind::Monster) return;
    const bool seen = by && by->Player && by->Player->Sees.contains(one->Id());
    BookKill(*one, seen ? by : nullptr);
  }));
  // "!ledger"
  realm.OnOrder("ledger", [this](Client& client, const Order&) {
    net::ChatLineReceived line;
    line.Kind = net::ChatKind::Notice;
    line.Text = Describe(Close(client));
    client.Send(line);
  });
}

// Books what is still open, then leaves empty pages behind: a second "!ledger" shows only what
// came after the first. The snapshot and Life stay.
Ledger::Pages Ledger::Close(PracticeCharacter& one) {
  Book(one, Otherwise);
  return std::exchange(one.Kept.Of<Books>().Pages, Pages());
}

const Ledger::Life& Ledger::LifeOf(PracticeCharacter& one) {
  return one.Kept.Of<Books>().Life;
}

// Adds to Life alone. Book sees only the bag and the avatar items, so goods that are loaded
// elsewhere don't show up there.
void Ledger::Loads(PracticeCharacter& one, const net::InventoryItem& item) {
  one.Kept.Of<Books>().Life.Finds += std::max<int>(1, item.Count);
}

void Ledger::Sells(PracticeCharacter& one, std::uint64_t gold) {
  Life& life = one.Kept.Of<Books>().Life;
  ++life.Sales;
  life.SoldFor += gold;
}

void Ledger::Appears(const net::InventoryItem& item, std::uint64_t gold) {
  nobodys_.Gold += static_cast<std::int64_t>(gold);
  if (item.RefId != 0) nobodys_.Things[item.RefId] += std::max<int>(1, item.Count);
}

// Counts by the same rule as Appears, at least one piece, so that a thing that appears and
// dissolves comes to 0.
void Ledger::Vanishes(const net::InventoryItem& item, std::uint64_t gold) {
  nobodys_.Gold -= static_cast<std::int64_t>(gold);
  if (item.RefId != 0) nobodys_.Things[item.RefId] -= std::max<int>(1, item.Count);
}

void Ledger::Learnt(PracticeCharacter& one, std::int64_t experience, int levels) {
  Pages& pages = one.Kept.Of<Books>().Pages;
  pages.Experience += experience;
  pages.Levels += levels;
}

std::string Ledger::Describe(const Pages& pages) const {
  // Indexed by Ledger::Kind, so the names must keep the order of its values.
  constexpr std::string_view Names[Kinds] = {"found",     "given",    "bought", "bought back",
                                             "sold",      "stored",   "used",   "lost",
                                             "exchanged", "otherwise"};
  const auto list = [this](const std::map<std::uint32_t, int>& things) {
    std::string text;
    for (const auto& [what, count] : things) {
      // Searches all objects and not just the items, since the list of kills holds monsters.
      const gamedata::ObjectRow* row = realm_.Tables.Data().ObjectById(what);
      text += fmt::format(" {:+} {}", count, row ? row->CodeName : "?");
    }
    return text;
  };
  std::string text = fmt::format("gained {} experience, {} levels", pages.Experience, pages.Levels);
  if (!pages.Killed.empty()) text += "; killed" + list(pages.Killed);
  for (std::size_t kind = 0; kind < Kinds; ++kind) {
    const Change& change = pages.Changes[kind];
    if (change.Gold == 0 && change.Things.empty()) continue;
    // Reads like "; found +50 gold +2 " and the code name. Gold is written even at +0 if things
    // have changed.
    text += fmt::format("; {} {:+} gold{}", Names[kind], change.Gold, list(change.Things));
  }
  constexpr std::size_t Longest = 900;
  return text.substr(0, Longest);
}

}  // namespace realm
