/*
 * Fills the fields with made-up parties and enters them on the party board. Come walks the table
 * Known from where it last stopped, up to the number in the settings, lets the people of each
 * company come near one field, joins them to the first as leader and registers him. The counter
 * come_ outlives the call, so a later call adds only what is still wanted.
 */
#include "realm/groups/companies.h"

#include <algorithm>
#include <array>
#include <optional>

#include "gamedata/tables/quest_walk_table.h"
#include "net/records/party.h"
#include "realm/groups/parties.h"
#include "realm/groups/party_board.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"

namespace realm {
namespace {

using enum net::MatchPurpose;

constexpr std::uint8_t Together = net::SharesExperience,
                       Sharing = net::SharesExperience | net::SharesItems | net::AnyoneInvites;

struct Company {
  // Places left over are null, as with Hollis, who is alone; Come skips them.
  std::array<const char*, 3> People;  // who leads it comes first
  std::uint8_t Level, Least, Greatest;
  net::MatchPurpose Purpose;
  std::uint8_t Kind;
  std::optional<bool> Accepts;  // none: he doesn't answer
  const char* Title;
};
constexpr Company Known[] = {
    {{"Wilmot", "Sabra"}, 12, 1, 60, Hunting, Together, true, "Rams and crows, no hurry"},
    {{"Hollis"}, 8, 1, 20, Quests, Sharing, true, "First errands of the ford"},
    {{"Orla", "Perrin", "Maud"}, 24, 15, 40, Hunting, Sharing, false, "Barrow, until sundown"},
    {{"Bram"}, 31, 1, 120, Hunting, Together, {}, "Anything that moves"},
    {{"Teague", "Nessa"}, 18, 1, 45, Quests, Together, true, "Letters to Snowgate"},
    {{"Rolf"}, 40, 30, 60, Hunting, Together, true, "Old Thornback, if he shows"},
    {{"Ilsa", "Garrick", "Wenna"}, 16, 5, 30, Hunting, Sharing, true, "Reed hoppers for beginners"},
    {{"Odo"}, 22, 1, 80, All, Together, false, "Whatever comes along"},
    {{"Mabyn", "Hew"}, 34, 20, 70, Quests, Sharing, {}, "The lamps of the long road"},
    {{"Sibley"}, 11, 1, 35, Hunting, Together, true, "Scarecrows behind the mill"},
    {{"Corben", "Elowen"}, 28, 10, 90, Hunting, Sharing, true, "Two blades look for a healer"},
};

}  // namespace

void Companies::Come() {
  // No more than the table holds: 20 wanted of 11 rows gives 11.
  const int wanted = std::min<int>(realm_.Settings.Companies, std::size(Known));
  if (come_ >= wanted) return;
  const auto fields = realm_.Tables.Data().QuestWalks->Areas();
  // come_ stays as it is, so a later call tries again.
  if (fields.empty()) return;
  auto& people = realm_.Use<StandIns>();
  for (; come_ < wanted; ++come_) {
    // The row also picks the field, in steps of five: with 12 fields, rows 0 to 3 get fields 0, 5,
    // 10 and 3.
    const Company& company = Known[come_];
    // From one end of the vale to the other.
    const gamedata::HuntingArea& field =
        fields[static_cast<std::size_t>(come_) * 5 % fields.size()];
    PracticeCharacter* leader = nullptr;
    float aside = 0;
    for (const char* name : company.People) {
      // A name that is taken is passed over and leaves no gap, since aside grows only for those
      // who come.
      if (!name || realm_.Characters.Find(name)) continue;
      net::SpawnRecord shown = MadeUpPlayer(name);
      shown.Level = company.Level;
      const net::Place middle = field.Dungeon != 0 ? net::Place{field.Dungeon, field.X, 0, field.Y}
                                                   : PlaceOnMap(field.X, field.Y);
      // Three people are moved aside by 25, 50 and 75.
      shown.Position = realm_.Ground.OnGround(Aside(middle, aside += 25, 0));
      PracticeCharacter& one = people.Come(shown);
      one.Kept.Of<Manner>().Accepts = company.Accepts;
      if (leader)
        realm_.Use<Parties>().Join(*leader, one, company.Kind);
      else
        leader = &one;
    }
    // Null if every name was taken: then nothing is registered.
    if (leader)
      realm_.Use<PartyBoard>().Register(*leader, {.Purpose = company.Purpose,
                                                  .PartyKind = company.Kind,
                                                  .MinLevel = company.Least,
                                                  .MaxLevel = company.Greatest,
                                                  .Title = company.Title});
  }
}

}  // namespace realm
