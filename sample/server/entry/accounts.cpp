/*
 * Makes the practice accounts and the characters in them. MakeCharacter builds one at level 1, and
 * Grown sets what depends on the level, so SampleAccounts passes its characters through Grown a
 * second time with a higher one. Guild and academy are added after that, and the finished
 * characters are then copied into the accounts.
 */
#include "sample/server/entry/accounts.h"

#include "gamedata/tables/mastery_table.h"
#include "net/records/academy.h"
#include "net/records/bag_rules.h"
#include "net/records/guild.h"
#include "sample/server/entry/belongings.h"
#include "sample/server/game_tables.h"
#include "sample/server/places.h"

namespace sample {

using realm::Account, realm::PracticeCharacter;

namespace {

constexpr std::uint32_t FirstMan = 1907, FirstWoman = 1920;
constexpr std::uint8_t AverageScale = 0x22;
using net::FirstBagSlot;
constexpr std::uint8_t BagSize = 45;

// A whole set of clothes: head, shoulders, chest, legs, hands and feet lie 36 or 72 rows apart.
std::vector<net::WornItem> Dressed(std::uint32_t set, std::uint32_t weapon, std::uint8_t plus) {
  std::vector<net::WornItem> worn;
  // Set 287 gives 287, 359, 395, 431, 467 and 503, all with the same plus.
  for (std::uint32_t part : {0, 72, 108, 144, 180, 216}) worn.push_back({set + part, plus});
  worn.push_back({weapon, plus});
  return worn;
}

// Entry and State repeat level, health, mana and experience, so both are set together here. Level
// 42 gives 2,720 health, 2,300 mana, 42,000 skill points and 72,324 experience.
PracticeCharacter Grown(PracticeCharacter character, std::uint8_t level, std::uint64_t gold) {
  character.Entry.Level = character.State.Level = character.State.HighestLevel = level;
  character.Entry.Hp = character.State.Hp = character.State.MaxHp = 200u + level * 60u;
  character.Entry.Mp = character.State.Mp = character.State.MaxMp = 200u + level * 50u;
  character.State.Gold = gold;
  character.State.GuildPointBalance = level * 50u;
  constexpr std::uint32_t AtFirst = 3;  // for the beginning of one way
  character.State.SkillPoints = level > 1 ? level * 1'000u : AtFirst;
  if (level > 1) {
    character.Entry.StatPoints = character.State.StatPoints = 6;
    character.Entry.Exp = character.State.Exp = 41u * level * level;
    // Drops the masteries that MakeCharacter listed at level 0, before FillPockets gets the state.
    // At level 1 they stay.
    character.State.Masteries.clear();
    FillPockets(character.State);
  }
  ShowClothes(character);
  return character;
}

}  // namespace

PracticeCharacter MakeCharacter(const std::string& name, std::uint32_t model, std::uint8_t scale,
                                const std::vector<net::WornItem>& worn) {
  PracticeCharacter made;
  auto& entry = made.Entry;
  entry.ModelId = model;
  entry.Name = name;
  entry.Scale = scale;
  entry.Strength = entry.Intelligence = 20;
  auto& state = made.State;
  state.RefObjId = model;
  state.Name = name;
  state.Scale = scale;
  // The size counts the slots before the bag too, so the 45 are added to the first bag slot.
  state.BagSize = FirstBagSlot + BagSize;
  state.Inventory = FirstBelongings(worn);
  // Each mastery in the game's table is listed, at level 0.
  for (const gamedata::MasteryRow& mastery : GameTables::Get().Data().Masteries->All())
    state.Masteries.push_back({mastery.Id, 0});
  state.Position = Arrival;
  state.Angle = West;
  return Grown(std::move(made), 1, 0);
}

std::vector<Account> SampleAccounts() {
  net::GuildInfo guild;
  guild.InGuild = true;
  guild.Name = "Weavers";
  auto aldis =
      Grown(MakeCharacter("Aldis", FirstMan, AverageScale, Dressed(287, 71, 3)), 42, 1'250'000);
  auto mirelle = Grown(MakeCharacter("Mirelle", FirstWoman + 2, AverageScale, Dressed(1069, 80, 5)),
                       67, 8'400'000);
  auto corvin =
      Grown(MakeCharacter("Corvin", FirstMan + 4, AverageScale, Dressed(287, 80, 0)), 12, 30'000);
  auto tamsin = Grown(MakeCharacter("Tamsin", FirstWoman + 5, AverageScale, Dressed(1301, 71, 7)),
                      80, 42'000'000);
  // The first one leads it. Mirelle is in none.
  for (PracticeCharacter* member : {&aldis, &corvin, &tamsin}) *member->State.Guild = guild;
  // Has to follow the loop, which replaces the whole guild and would wipe the members.
  tamsin.State.Guild->Members = {{.Authority = net::GuildPost::Deputy}};
  // Tamsin teaches Corvin, and Aldis helps her.
  constexpr std::pair<std::uint8_t, std::uint32_t> Grades[] = {{net::AcademyGrade::Assistant, 0},
                                                               {net::AcademyGrade::Student, 11},
                                                               {net::AcademyGrade::Guardian, 60}};
  // Grades are matched to the members by order alone: Aldis Assistant, Corvin Student with 11
  // points, Tamsin Guardian with 60. The pointer is not checked against the end, so both lists
  // must have the same length and order.
  const auto* grade = Grades;
  for (PracticeCharacter* member : {&aldis, &corvin, &tamsin}) {
    net::AcademyInfo& academy = *member->State.Academy;
    academy.InAcademy = true;
    academy.Guardian = tamsin.State.Name;
    academy.Members = {{.Name = {}, .Grade = grade->first, .Points = grade->second}};
    ++grade;
  }
  std::vector<Account> accounts;
  // The characters are copied into the account, so a change to aldis or the others after this
  // point would not reach it.
  const auto add = [&](const char* user, std::deque<PracticeCharacter> characters) {
    accounts.push_back({.User = user, .Password = user, .Characters = std::move(characters)});
  };
  add("anna", {aldis, mirelle});
  add("ben", {corvin});
  add("cleo", {tamsin});
  // An account without characters, for the empty list.
  add("dora", {});
  return accounts;
}

}  // namespace sample
