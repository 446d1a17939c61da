/*
 * Finds quests that have just become possible and tells of them in the log, as a notice and in a
 * small window. Tick looks for them after a change of level, and the QuestChanged handler looks
 * for those that follow a finished quest; both hand their finds to Tell. Only ids are kept, in
 * news_, and Rows builds the window's lines from them when asked. ForgetTaken removes what can't
 * be taken any more at each quest change.
 */
#include "features/quests/new_quests.h"

#include <algorithm>
#include <utility>

#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/region_rows.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/notices/side_notices.h"
#include "net/session/game_session.h"
#include "rules/quests/quests.h"

namespace features {

namespace {

constexpr std::size_t MostNews = 5;

// The first giver stands for all of them. Without a giver, or with a code that no object has, the
// result is empty.
std::string GiverOf(const gamedata::GameDataContext& data, const gamedata::QuestRow& quest) {
  const gamedata::ObjectRow* row =
      quest.Givers.empty() ? nullptr : data.Data().ObjectByCodeName(quest.Givers.front());
  return row ? std::string(data.LookUpText(row->NameKey)) : std::string();
}

// The land where he stands; empty: nobody knows.
std::string_view LandOf(const gamedata::GameDataContext& data, const gamedata::QuestRow& quest) {
  // Goes from giver to place to region to name, and any missing step ends in an empty view.
  const gamedata::NpcPlace* place =
      quest.Givers.empty() ? nullptr : data.Data().QuestWalks->PlaceOf(quest.Givers.front());
  const gamedata::RegionRow* region = place ? data.Data().Regions->Find(place->Region) : nullptr;
  return region ? data.LookUpText(region->ZoneKey) : std::string_view();
}

}  // namespace

NewQuests::NewQuests(hud::HudKit& kit, const gamedata::GameDataContext& data,
                     OwnCharacterSource& own, GameMessages& messages, QuestBook& book)
    : data_(data), own_(own), messages_(messages), window_(kit) {
  window_.News = [this] { return Rows(); };
  // Holds the book by reference, so the book has to outlive this window.
  window_.ShowGiver = [&book](std::uint32_t quest) { book.ShowQuestOnMap(quest); };
}

void NewQuests::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.QuestInfo = window_;
  hud.SideNotices->QuestInfo.Count = [this] { return news_.empty() ? 0 : 1; };
  hud.SideNotices->QuestInfo.Tapped = [this](int) { window_.Open = true; };
}

void NewQuests::OnSession(net::GameSession& session) {
  heard_ = session.On<net::QuestChanged>([this](const net::QuestChanged& change) {
    // Runs for every kind of change, so that a quest just taken leaves the list; the search below
    // is only for finished ones.
    ForgetTaken();
    if (change.Change != net::QuestChanged::What::Finished) return;
    const net::OwnCharacterState* own = own_.OwnCharacter();
    std::vector<const gamedata::QuestRow*> next;
    // A quest names the one before it by id. Without a character nothing is collected, and Tell
    // gets an empty list.
    for (const gamedata::QuestRow& quest : data_.Data().QuestWalks->Quests().All())
      if (own && quest.Before == change.Quest.QuestId && rules::CanTakeQuest(*own, quest))
        next.push_back(&quest);
    Tell(next);
  });
}

void NewQuests::OnOtherCharacter() {
  news_.clear();
  // The next Tick then only notes the new character's level and announces nothing.
  level_ = 0;
}

void NewQuests::Tick() {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || own->Level == level_) return;
  const int before = std::exchange(level_, own->Level);
  // At the first look there is no earlier level to compare with; going on would announce
  // everything he could have taken long ago.
  if (before == 0) return;
  std::vector<const gamedata::QuestRow*> next;
  // Leaves out quests that were already within his level before. From 9 to 11, one that begins at
  // 9 is passed over, while those from 10 and 11 go on to CanTakeQuest.
  for (const gamedata::QuestRow& quest : data_.Data().QuestWalks->Quests().All())
    if (quest.LevelFrom > before && rules::CanTakeQuest(*own, quest)) next.push_back(&quest);
  Tell(next);
}

// Goes by the level alone and doesn't ask whether he can take them; what he can't take stays
// listed until ForgetTaken next runs.
void NewQuests::ShowQuestInfoForLevel(int level) {
  std::vector<const gamedata::QuestRow*> quests;
  for (const gamedata::QuestRow& quest : data_.Data().QuestWalks->Quests().All())
    if (quest.LevelFrom == level) quests.push_back(&quest);
  Tell(quests);
}

void NewQuests::Tell(const std::vector<const gamedata::QuestRow*>& quests) {
  for (const gamedata::QuestRow* quest : quests) {
    // A quest that is still in the list is not announced again.
    if (std::ranges::find(news_, quest->Id) != news_.end()) continue;
    // The oldest makes room. If seven new ones come at once, the first two drop out of the list
    // again, but all seven get their line in the log.
    if (news_.size() >= MostNews) news_.erase(news_.begin());
    news_.push_back(quest->Id);
    std::string text = messages_.TextOf("TVM_QUEST_NEW",
                                        {GiverOf(data_, *quest), QuestText(data_, quest->NameKey)});
    // The log line has to come first, because the notice below moves the text away.
    messages_.AddSystemLogLine(text);
    if (hud_) hud_->Notices->Add(std::move(text), hud::NoticesPanel::QuestNote);
  }
  window_.Changed();
}

void NewQuests::ForgetTaken() {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // Also drops ids that the present data doesn't know, and empties the list when there is no
  // character.
  std::erase_if(news_, [&](std::uint32_t id) {
    const gamedata::QuestRow* quest = data_.Data().QuestWalks->Quests().Find(id);
    return !own || !quest || !rules::CanTakeQuest(*own, *quest);
  });
  window_.Changed();
}

std::vector<hud::QuestInfoPanel::Row> NewQuests::Rows() const {
  std::vector<hud::QuestInfoPanel::Row> rows;
  // An id without a row is passed over, so the window may show fewer lines than news_ holds.
  for (const std::uint32_t id : news_)
    if (const gamedata::QuestRow* quest = data_.Data().QuestWalks->Quests().Find(id)) {
      std::string giver = GiverOf(data_, *quest);
      if (const std::string_view land = LandOf(data_, *quest); !land.empty())
        giver.append(", ").append(land);
      rows.push_back({id, QuestText(data_, quest->NameKey), std::move(giver)});
    }
  return rows;
}

}  // namespace features
