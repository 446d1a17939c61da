/*
 * Holds the records for choosing an entity and for opening, using and ending a talk.
 * `SelectEntity` is answered by `NpcSelectAnswered`, whose talk options are the values that
 * `ChooseTalkOption` can name; `EndTalk` closes the talk. Each `Fields` hands the members to a
 * visitor in order, and where a result leads, the rest follows only when it is done.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "net/records/result.h"
#include "net/records/spawn_record.h"

// Whom the player has chosen, and how talks with NPCs begin and end.
namespace net {

// What somebody of the town does for whoever talks to him.
enum class TalkOption : std::uint8_t {
  // The numbers have gaps, so a new option needs its value written out.
  Shop = 1,
  Quests = 2,
  Storage = 3,
  CloseWithStore = 4,
  Destinations = 8,
  RevivalPoint = 9,
  SkillWithdrawal = 10,
  PetSale = 11,
  TradeGoods = 12,
  SpecialTrade = 13,
  Guild = 15,
  Gacha = 17,
  AttributeGrant = 32,
  OpenMarket = 35,
  ScrollSummon = 41,
  Reputation = 42,
  TeamGames = 43,
  PartySummon = 44,
};

struct SelectEntity {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

struct TalkValue {
  std::uint32_t Id = 0, Value = 0;
  void Fields(auto& f) {
    f("Id", Id);
    f("Value", Value);
  }
};

struct NpcSelectAnswer {
  // Qualified because the member's own name hides the type within this struct.
  net::Result Result;
  std::uint32_t UniqueId = 0;
  EntityKind Kind = EntityKind::Monster;
  std::uint32_t Hp = 0, MaxHp = 0;  // of whatever fights

  // Of all others.
  std::optional<std::uint32_t> SecondId;
  std::vector<TalkOption> TalkOptions;
  std::uint16_t FirstTab = 0, ShopFlags = 0;
  std::vector<std::uint8_t> TitleBytes;
  std::uint8_t Option = 0;
  std::uint32_t FortressId = 0;  // 0: none
  std::int16_t Tax = 0;          // %
  std::uint8_t SafeTrade = 0, SafeTradeClosed = 0, SafeTradeDone = 0, SafeTradeGoal = 0;
  std::vector<TalkValue> Extra;

  // Chooses between the two layouts in `Fields`, so adding a kind here changes how its whole
  // answer is taken apart.
  bool Fights() const {
    return Kind == EntityKind::Character || Kind == EntityKind::Monster || Kind == EntityKind::Pet;
  }
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("UniqueId", UniqueId);
    // Has to come before `Fights()` is asked, since that reads `Kind`.
    f.Byte("Kind", Kind, UpTo(7));
    if (Fights()) {
      f("Hp", Hp);
      f("MaxHp", MaxHp);
      // For a monster the answer ends with its health; talk options, shop and fortress fields keep
      // their defaults.
      return;
    }
    f("SecondId", SecondId);
    f("TalkOptions", TalkOptions);
    f("FirstTab", FirstTab);
    f("ShopFlags", ShopFlags);
    f("TitleBytes", TitleBytes);
    f("Option", Option);
    f("FortressId", FortressId);
    f("Tax", Tax);
    f("SafeTrade", SafeTrade);
    f("SafeTradeClosed", SafeTradeClosed);
    f("SafeTradeDone", SafeTradeDone);
    f("SafeTradeGoal", SafeTradeGoal);
    f("Extra", Extra);
  }
};

struct NpcSelectAnswered : NpcSelectAnswer {};

struct ChooseTalkOption {
  std::uint32_t NpcId = 0;
  TalkOption Option = TalkOption::Shop;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Option", Option);
  }
};
struct TalkOptionAnswered {
  net::Result Result;
  TalkOption Option = TalkOption::Shop;
  void Fields(auto& f) {
    f("Result", Result);
    // After a refusal `Option` still says `Shop`, its default, so `Result` must be checked first.
    if (Result.Done()) f("Option", Option);
  }
};

struct EndTalk {
  std::uint32_t NpcId = 0;
  void Fields(auto& f) { f("NpcId", NpcId); }
};

// Doesn't name the NPC, so whoever hears it must know which talk was open.
struct NpcTalkEnded : Empty {};

// Whom another player has selected; 0: nobody.
struct AssistTarget {
  std::uint32_t PlayerId = 0;
  void Fields(auto& f) { f("PlayerId", PlayerId); }
};
// Carries no result, only the id.
struct AssistAnswered {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

}  // namespace net
