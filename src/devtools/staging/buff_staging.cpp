/*
 * Shows premium tickets and devil spirits on the own character for a while. The tickets are
 * ordered from the practice realm, and the same orders with a zero end them. A spirit is written
 * straight into the character's avatar items instead: WearSpirit does that for both switches, and
 * StageSpirit only reads the text and checks the row before it calls it. The undoing closures keep
 * copies of what they need, as they run long after the staging has returned.
 */
#include "devtools/staging/buff_staging.h"

#include <chrono>
#include <fmt/format.h>

#include "devtools/staging/frames_staging.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/skills/premium_tickets.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/entities.h"
#include "net/records/own_character.h"
#include "realm/realm.h"
#include "rules/influences.h"
#include "rules/things.h"

namespace devtools {

namespace {

// What "-fakedevil" falls back on when the row with the code name is missing or is no spirit.
constexpr std::uint32_t AnySpirit = 24409;

// Whole seconds since 1970, the scale in which WearSpirit writes EndTime.
std::int64_t UnixNow() {
  using namespace std::chrono;
  return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}

// Without seconds his time isn't set at all.
TakeBack WearSpirit(const Stage& stage, const gamedata::ObjectRow& row, std::uint8_t plus,
                    std::optional<std::int64_t> seconds) {
  net::InventoryItem spirit = rules::NewItem(row, rules::SpiritSlot);
  spirit.PlusLevel = plus;
  if (seconds) {
    spirit.RentKind = 1;
    // A time below zero stages a spirit that has run out: with -60 the remaining seconds are 0 and
    // the end lies a minute back. The remaining seconds are unsigned, so without the limit -60
    // would become a huge number.
    spirit.RemainingSeconds = static_cast<std::uint32_t>(std::max<std::int64_t>(0, *seconds));
    spirit.EndTime = UnixNow() + *seconds;
  }
  std::vector<net::InventoryItem> before;
  stage.Change([&](net::OwnCharacterState& own) {
    // The whole list is kept, not just the spirit, so that taking back also returns the one he
    // wore before.
    before = own.AvatarItems;
    // One item to a slot: whatever spirit he wears has to go before the new one is added.
    std::erase_if(own.AvatarItems, [](const auto& item) { return item.Slot == rules::SpiritSlot; });
    own.AvatarItems.push_back(spirit);
  });
  return [&stage, before] {
    // He may have left the world by then, and in that case there is nothing to put back.
    if (stage.InWorld())
      stage.Change([&before](net::OwnCharacterState& own) { own.AvatarItems = before; });
  };
}

}  // namespace

TakeBack StagePremiumBuffs(const Stage& stage, bool paused) {
  constexpr std::uint32_t GoldenHours = 5412;
  // `paused` decides about this ticket alone; the second gets a 1 either way.
  stage.Order(fmt::format("!premium 9278 2179020 {}", paused ? 1 : 0));
  stage.Order("!premium 22928 259200 1");
  return AllOf({StageBuff(stage, GoldenHours, std::chrono::seconds(2'415'600)), [&stage] {
                  for (const char* order : {"!premium 9278 0", "!premium 22928 0"})
                    stage.Order(order);
                }});
}

TakeBack StageSpirit(const Stage& stage, std::string_view which) {
  // "24409+3@600" is cut at the '@' first, then "24409+3" at the '+', which gives id 24409, plus 3
  // and 600 seconds. Where a sign is missing, find returns npos and substr takes the whole text.
  const auto at = which.find('@');
  const std::string_view form = which.substr(0, at);
  const auto plusAt = form.find('+');
  const auto id = engine::ParseInteger<std::uint32_t>(form.substr(0, plusAt));
  if (!id) return [] {};
  const gamedata::ObjectRow* row = stage.Data().ObjectById(*id);
  if (!row || !rules::IsSpirit(*row)) {
    engine::LogGame(fmt::format("-fakespirit {} is no devil spirit", *id));
    return [] {};
  }
  // A plus that can't be read counts as 0.
  const auto plus = plusAt == std::string_view::npos
                        ? std::uint8_t{0}
                        : engine::ParseInteger<std::uint8_t>(form.substr(plusAt + 1)).value_or(0);
  // Stays empty without '@' or when no number follows it, and then no time is set. That differs
  // from "@0", a spirit whose time is up, although the log shows 0 for both.
  std::optional<std::int64_t> seconds;
  if (at != std::string_view::npos)
    seconds = engine::ParseInteger<std::int64_t>(which.substr(at + 1));
  engine::LogGame(fmt::format("FAKESPIRIT {} +{} worn in avatar slot {}, {} s left", row->CodeName,
                              plus, rules::SpiritSlot, seconds.value_or(0)));
  return WearSpirit(stage, *row, plus, seconds);
}

void AddBuffStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Scene("-fakepremiumbuffs", SpawnsPlaced, [&stage](const Words& words) {
    const std::string how = words.Value();
    // Looks for the word anywhere in the value, so several can be joined, as in "paused,battle".
    const auto says = [&how](const char* word) { return how.find(word) != std::string::npos; };
    const auto battle = [&stage](bool begins) {
      stage.Ask([begins](realm::Realm& realm, realm::Client& player) {
        using Change = net::EntityStateChanged::Change;
        realm.Entities.Tell(*player.Body, net::EntityStateChanged{player.UniqueId(), Change::Battle,
                                                                  std::uint8_t{begins}});
      });
    };
    std::vector<TakeBack> staged{StagePremiumBuffs(stage, says("paused"))};
    if (says("battle")) {
      battle(true);
      // Copies `battle`, which is a local of this scene and gone when the closure runs.
      staged.push_back([battle] { battle(false); });
    }
    if (says("box")) stage.Get<features::PremiumTickets>().ShowPremiumBox();
    return AllOf(std::move(staged));
  });
  stage.Scene("-fakedevil", SpawnsPlaced, [&stage](const Words& words) -> TakeBack {
    // A week has 604,800 seconds; this is 30 short of it.
    constexpr std::int64_t NearlyAWeek = 604'770;
    const std::int64_t left = words.ValueOr(NearlyAWeek);
    // The first row that exists and is a spirit is worn, and the loop ends there.
    for (const auto* row : {stage.Data().ObjectByCodeName("ITEM_MALL_AVATAR_M_NASRUN"),
                            stage.Data().ObjectById(AnySpirit)}) {
      if (!row || !rules::IsSpirit(*row)) continue;
      engine::LogGame(fmt::format("FAKEDEVIL {} worn in avatar slot {}, {} s left", row->CodeName,
                                  rules::SpiritSlot, left));
      return WearSpirit(stage, *row, 0, left);
    }
    engine::LogGame("FAKEDEVIL: no devil spirit row");
    return {};
  });
  stage.Scene("-fakespirit", SpawnsPlaced,
              [&stage](const Words& words) { return StageSpirit(stage, words.Value()); });
}

}  // namespace devtools
