#include "devtools/staging/party_staging.h"

#include <memory>
#include <utility>

#include "hud/game_hud.h"
#include "hud/windows/party/party_window.h"
#include "hud/windows/party_match/party_match_window.h"
#include "net/records/party.h"
#include "realm/groups/parties.h"
#include "realm/groups/party_board.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"

namespace devtools {
namespace {

TakeBack StageOwnListing(const Stage& stage) {
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    realm.Use<realm::PartyBoard>().Register(
        *player.Character,
        {.PartyKind = net::SharesExperience, .Title = "Rams behind the mill, no hurry"});
  });
  // The listing is sought by its owner at the time of taking back; it may have been withdrawn by
  // then, and nothing is deleted.
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client& player) {
      auto& board = realm.Use<realm::PartyBoard>();
      if (const auto* listing = board.Of(*player.Character)) board.Delete(listing->Number);
    });
  };
}

// Others who look for company.
TakeBack StageBoard(const Stage& stage) {
  // Static, so that the lambdas can read it without capturing it, also after this function has
  // returned.
  static constexpr struct {
    const char* Name;
    std::uint8_t Level;
    net::MatchPurpose Purpose;
    const char* Title;
  } Leaders[] = {{"Aldous", 34, net::MatchPurpose::Hunting, "Rams behind the mill"},
                 {"Rowena", 31, net::MatchPurpose::Quests, "강가에서 사냥"},
                 {"Cuthbert", 37, net::MatchPurpose::All, "To the marsh with three carts"}};
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    constexpr float Far = 400;
    for (const auto& leader : Leaders) {
      // A name that is already in the realm is passed over, so staging this twice doesn't double
      // anybody.
      if (realm.Characters.Find(leader.Name)) continue;
      net::SpawnRecord shown = realm::MadeUpPlayer(leader.Name);
      shown.Level = leader.Level;
      shown.Position =
          realm.Ground.OnGround(realm::Aside(player.Body->Walk.At(realm.Now()), Far, Far));
      realm.Use<realm::PartyBoard>().Register(
          realm.Use<realm::StandIns>().Come(shown),
          {.Purpose = leader.Purpose, .PartyKind = net::SharesExperience, .Title = leader.Title});
    }
  });
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client&) {
      auto& people = realm.Use<realm::StandIns>();
      for (const auto& leader : Leaders)
        if (realm::PracticeCharacter* one = people.Find(leader.Name)) people.Go(*one);
    });
  };
}

}  // namespace

TakeBack StageParty(const Stage& stage, int others) {
  constexpr std::uint8_t AllTerms = net::SharesExperience | net::SharesItems | net::AnyoneInvites;
  constexpr struct {
    const char* Name;
    bool Woman;
    std::uint8_t Level, Hp, Mp;  // the last two in tenths
    float East, North;
  } Mates[] = {{"Isolde", true, 33, 9, 7, 30, 45},  {"Corvin", false, 35, 8, 3, -35, 50},
               {"Tamsin", true, 34, 5, 6, 50, -20}, {"Edda", true, 31, 10, 10, -60, -25},
               {"Piers", false, 36, 3, 8, 90, 70},  {"Anwen", true, 30, 0, 0, -80, 80},
               {"Joss", false, 34, 7, 2, 400, 900}};
  // Shared because the TakeBack reads it long after this function has ended. Numbers are kept
  // instead of pointers, as a mate may be gone by then.
  const auto come = std::make_shared<std::vector<std::uint32_t>>();  // by their numbers
  stage.Ask([&](realm::Realm& realm, realm::Client& player) {
    for (const auto& mate : Mates) {
      // Counts who has come, not who was looked at: asked for 3 while a Corvin is already there,
      // it brings Isolde, Tamsin and Edda. Zero or less brings nobody, and more than seven ends
      // with the table.
      if (std::ssize(*come) >= others) break;
      if (realm.Characters.Find(mate.Name)) continue;  // he plays himself
      net::SpawnRecord shown = realm::MadeUpPlayer(mate.Name, mate.Woman);
      shown.Level = mate.Level;
      shown.Position = realm.Ground.OnGround(
          realm::Aside(player.Body->Walk.At(realm.Now()), mate.East, mate.North));
      realm::PracticeCharacter& one = realm.Use<realm::StandIns>().Come(shown);
      one.Kept.Of<realm::Manner>().Accepts = true;  // whoever was expelled comes back when asked
      // Multiplied before it is divided, as 5 / 10 alone would be 0 in whole numbers: with a MaxHp
      // of 300, 5 tenths make 150.
      one.State.Hp = one.State.MaxHp * mate.Hp / 10;
      one.State.Mp = one.State.MaxMp * mate.Mp / 10;
      // Anwen has 0 tenths and is killed through Health, not merely left without hit points; she
      // joins the party already dead.
      if (mate.Hp == 0) realm.Use<realm::Health>().Kill(*one.Body);
      realm.Use<realm::Parties>().Join(*player.Character, one, AllTerms);
      come->push_back(one.Number);
    }
  });
  return [&stage, come] {
    stage.Ask([&](realm::Realm& realm, realm::Client&) {
      for (const std::uint32_t number : *come)
        if (realm::PracticeCharacter* one = realm.Characters.Find(number))
          realm.Use<realm::StandIns>().Go(*one);
    });
  };
}

void AddPartyStaging(Stage& stage) {
  // "many" fills it; "open" and "settings" show its window, "invite" a question of somebody else.
  stage.Scene("-fakeparty", app::SwitchMoment::SpawnsPlaced, [&stage](const Words& words) {
    const std::string how = words.Value();
    if (how == "invite") {
      // The person has to exist before the second order can speak for her.
      stage.Order("!person Isolde 33");
      stage.Order("!as Isolde party " + stage.Own().Name);
      return TakeBack();
    }
    constexpr int Many = 7, Usual = 3;
    // A number wins over the words: "5" brings five, "many" seven, and any other word or none
    // brings three.
    TakeBack party = StageParty(stage, words.ValueOr(how == "many" ? Many : Usual));
    if (how == "open" || how == "settings" || how == "list") stage.Hud().OpenWindowByName("Party");
    if (how == "settings") stage.Hud().Party->Settings();
    return party;
  });
  // "list" shows the board, "register" the form of the own listing, "auto" the question before many
  // are asked; "request": somebody would like to join the own party.
  stage.Scene("-fakematch", app::SwitchMoment::SpawnsPlaced, [&stage](const Words& words) {
    const std::string how = words.Value();
    TakeBack board = StageBoard(stage);
    stage.Hud().OpenWindowByName("PartyMatch");
    if (how == "register") stage.Hud().PartyMatch->PartyMatchCommand("form", {});
    if (how == "auto") stage.Hud().PartyMatch->PartyMatchCommand("auto", {});
    if (how != "request") return board;
    // Registered before Isolde asks to join, so that there is a listing for her to answer.
    TakeBack listing = StageOwnListing(stage);
    stage.Order("!person Isolde 40");
    stage.Order("!as Isolde joins " + stage.Own().Name);
    return AllOf({std::move(board), std::move(listing)});
  });
  // His listing is withdrawn as soon as his party is full.
  stage.Scene("-fakematchfull", app::SwitchMoment::SpawnsPlaced, [&stage] {
    constexpr int Others = 7;
    // A braced list is evaluated from left to right, so his listing is on the board before the
    // party fills up. Seven others and he himself make eight.
    return AllOf({StageOwnListing(stage), StageParty(stage, Others)});
  });
}

}  // namespace devtools
