/*
 * Turns what the player does into requests for advice and keeps the answers until he reads them.
 * Session events and the comparisons in Watch both end in TriggerEventGuide, which picks a table
 * row and sends its number to the server. The answer comes back as GuideFired; Show then puts the
 * text key into unread_, and ReadNext takes the oldest one out. The table is read lazily by Load,
 * so whatever looks into guides_ calls Load first.
 */
#include "features/quests/event_guides.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/table_files.h"
#include "hud/game_hud.h"
#include "hud/panels/notices/side_notices.h"
#include "net/records/academy.h"
#include "net/records/entities.h"
#include "net/records/game_events.h"
#include "net/records/item_use.h"
#include "net/records/movement.h"
#include "net/records/party.h"
#include "net/records/quest_talks.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {

// Least and Most stay 0 here; Load fills them, because a quest or object code can only be turned
// into a number with the reference data.
EventGuides::Row EventGuides::Row::Read(const gamedata::TextTableReader& table,
                                        gamedata::TextArena& texts) {
  return {.Guide = table.UintField(1),
          .Kind = table.IntField(2),
          .From = texts.Keep(table.TextField(3)),
          .To = texts.Keep(table.TextField(4)),
          .Region = static_cast<std::uint16_t>(table.UintField(5)),
          .TextKey = texts.Keep(table.TextField(6))};
}

// Tries a plain number first, then a quest code, then an object code. On failure it leaves number
// as it was, so a caller has to look at the result.
bool EventGuides::NumberOf(std::string_view text, std::uint32_t& number) const {
  if (const auto plain = engine::ParseInteger<std::uint32_t>(text)) {
    number = *plain;
  } else if (const auto* quest = data_.Data().QuestWalks->Quests().FindByCode(text)) {
    number = quest->Id;
  } else if (const gamedata::ObjectRow* object = data_.Data().ObjectByCodeName(text)) {
    number = object->Id;
  } else {
    return false;
  }
  return true;
}

// Rows that speak of what the game doesn't have are left out.
void EventGuides::Load() {
  // The generation is noted before anything is read. If there is no media or no table, the next
  // attempt therefore waits for the data to change, and is not made at every trigger.
  if (std::exchange(generation_, data_.Generation()) == data_.Generation()) return;
  guides_.clear();
  // The unread keys are views of texts kept with the table, so they have to go before the table is
  // replaced.
  unread_.clear();
  rows_ = {};
  if (!data_.Media()) return;
  if (auto table = gamedata::TableFiles(*data_.Media()).Open("eventguidedata.txt"))
    rows_ = gamedata::RowTable<Row>(*table);
  // Each row is copied, so that its range can be filled in without changing the table.
  for (Row row : rows_.All()) {
    // Numbers up to First are left out because First is subtracted from them later, in unsigned
    // arithmetic.
    if (row.Guide <= net::EventGuide::First || !NumberOf(row.From, row.Least)) continue;
    // An empty or unknown upper end makes the range a single value: From "5" with an empty To
    // matches 5 alone.
    if (row.To.empty() || !NumberOf(row.To, row.Most)) row.Most = row.Least;
    guides_.push_back(row);
  }
}

void EventGuides::OnHud(hud::GameHud& hud) {
  // Shows 1 however many texts are waiting; each tap reads one of them.
  hud.SideNotices->GameGuide.Count = [this] { return unread_.empty() ? 0 : 1; };
  hud.SideNotices->GuideTrigger = [this](int kind, std::uint32_t value) {
    TriggerEventGuide(kind, value);
  };
  hud.SideNotices->GameGuide.Tapped = [this](int) { ReadNext(); };
}

void EventGuides::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  const auto isOwn = [this](std::uint32_t id) {
    const net::OwnCharacterState* own = own_.OwnCharacter();
    return own && own->UniqueId == id;
  };
  heard_.push_back(session.On<net::GuideFired>([this](const net::GuideFired& fired) {
    std::vector<std::uint32_t>& had = session_->ChangeOwn({}).FiredGuides;
    // Has to be worked out before the number is added below, or the list would never be empty.
    const bool isFirst = had.empty() && session_->OwnCharacter().Level == 1;
    if (std::ranges::find(had, fired.Number) == had.end()) had.push_back(fired.Number);
    // The server counts guides from First, the table does not, so First is added back to find the
    // row.
    Show(fired.Number + net::EventGuide::First);
    if (isFirst) ReadNext();  // he doesn't know the hat yet
  }));
  // A server that heard nothing of it is asked again.
  heard_.push_back(session.On<net::OwnCharacterReceived>(
      [this](const net::OwnCharacterReceived&) { asked_.clear(); }));
  heard_.push_back(session.On<net::QuestChanged>([this](const net::QuestChanged& change) {
    if (change.Change == net::QuestChanged::What::Added)
      TriggerEventGuide(Quest, change.Quest.QuestId);
  }));
  heard_.push_back(session.On<net::ItemGained>([this](const net::ItemGained& gained) {
    if (const gamedata::ObjectRow* row = data_.Data().ObjectById(gained.RefId))
      TriggerEventGuide(Thing, row->TypeId3);
  }));
  heard_.push_back(
      session.On<net::EntityStateChanged>([this, isOwn](const net::EntityStateChanged& change) {
        if (change.Kind == net::EntityStateChanged::Change::Life && isOwn(change.UniqueId))
          TriggerEventGuide(Life, change.Value);
      }));
  heard_.push_back(session.On<net::EntityMoved>([this, isOwn](const net::EntityMoved& moved) {
    if (!moved.Destination || !isOwn(moved.UniqueId)) return;
    // The first trigger is matched against the region he stands in, the second against the one he
    // is heading for.
    TriggerEventGuide(Step, Walks);
    TriggerEventGuide(Step, WalksIn, moved.Destination->Region);
  }));
}

void EventGuides::OnOtherCharacter() {
  unread_.clear();
  // Makes the next Watch take the new character's state as its starting point instead of comparing
  // it with the last one's.
  level_ = 0;
}

void EventGuides::Tick() {
  if (!session_ || !session_->IsInWorld()) return;
  if (const net::OwnCharacterState* own = own_.OwnCharacter()) Watch(*own);
}

// Compares the character with what was seen at the last Tick. Each std::exchange stores the new
// value while it tests the old one, so one change triggers once.
void EventGuides::Watch(const net::OwnCharacterState& own) {
  constexpr std::uint32_t OfParty = 72, OfAcademy = 77;
  const std::array<std::uint32_t, 4> growth{own.StatPoints, own.SkillPoints,
                                            static_cast<std::uint32_t>(own.Masteries.size()),
                                            static_cast<std::uint32_t>(own.Skills.size())};
  // On the first look the present state is only noted, so points, skills, party and academy that
  // he already has don't count as news.
  if (const int before = std::exchange(level_, own.Level); before == 0) {
    growth_ = growth;
    inParty_ = own.Party->InParty;
    inAcademy_ = own.Academy->InAcademy;
    for (const std::uint32_t step : {Enters, SeesWorld, Plays}) TriggerEventGuide(Step, step);
    TriggerEventGuide(Level, own.Level);
  } else {
    // Goes through each level gained since the last look: from 4 to 6 it triggers 5 and 6. When
    // the level is unchanged or lower, the loop doesn't run.
    for (int level = before + 1; level <= own.Level; ++level)
      TriggerEventGuide(Level, static_cast<std::uint32_t>(level));
  }
  if (const std::uint32_t somebody = talk_.NpcRef(); std::exchange(talksTo_, somebody) != somebody)
    TriggerEventGuide(Somebody, somebody);
  // Any difference counts, also a decrease, and several at once give one trigger.
  if (std::exchange(growth_, growth) != growth) TriggerEventGuide(Growth, 0);
  // Leaving triggers it just as joining does; the same holds for the academy below.
  if (std::exchange(inParty_, own.Party->InParty) != own.Party->InParty)
    TriggerEventGuide(Group, OfParty);
  if (std::exchange(inAcademy_, own.Academy->InAcademy) != own.Academy->InAcademy)
    TriggerEventGuide(Group, OfAcademy);
}

void EventGuides::TriggerEventGuide(int kind, std::uint32_t value, std::uint16_t region) {
  if (!own_.OwnCharacter() || !session_) return;
  Load();
  const auto here = region != 0 ? region : own_.OwnCharacter()->Position.Region;
  // The first matching row decides. If its guide was had or asked for already, no later row is
  // tried.
  const auto guide = std::ranges::find_if(guides_, [&](const Row& row) {
    return row.Kind == kind && value >= row.Least && value <= row.Most &&
           (row.Region == 0 || row.Region == here);
  });
  if (guide == guides_.end()) return;
  const std::vector<std::uint32_t>& had = own_.OwnCharacter()->FiredGuides;
  // The insertion comes second on purpose: a guide goes into asked_ only if he hasn't had it, and
  // a failed insertion means that it was already asked for since the character was last received.
  if (std::ranges::find(had, guide->Guide - net::EventGuide::First) != had.end() ||
      !asked_.insert(guide->Guide).second)
    return;
  engine::AppendLogLine(fmt::format("Event guide {},{} -> {}", kind, value, guide->Guide));
  session_->Send(net::EventGuide{guide->Guide});
}

void EventGuides::Show(std::uint32_t guide) {
  Load();
  const auto row = std::ranges::find(guides_, guide, &Row::Guide);
  // Compares by text, so two guides that share a text wait only once.
  if (row == guides_.end() || std::ranges::find(unread_, row->TextKey) != unread_.end()) return;
  unread_.push_back(row->TextKey);
  kit_.PlaySound("SND_QUEST");
}

void EventGuides::ReadNext() {
  if (unread_.empty()) return;
  // The view is taken out before the entry is erased; it points to the table's text and not into
  // the vector, so it stays good.
  const std::string_view key = unread_.front();
  unread_.erase(unread_.begin());
  kit_.Questions.ShowMessageBox("UIIT_STT_GAMEEVENTGUIDE", messages_.TextOf(key));
}

}  // namespace features
