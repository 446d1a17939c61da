/*
 * Keeps the quest window and the tracker in step with the character's quests, and carries the
 * player's wishes to the server. What may alter the display sets changed_, and the next Tick calls
 * Refresh once, which rebuilds the tracker's lines and tells the window. The followed quests live
 * in tracked_ and are stored under the character's name, so whose_ has to be set before they are
 * read or saved. Wishes are sent through session_; talkedAbout_ and the window's Waits remember
 * which of them are still open.
 */
#include "features/quests/quest_book.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/text_format.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"
#include "features/check_wait.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_menu.h"
#include "features/own/own_character.h"
#include "features/quests/quest_texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_reward_rows.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "hud/kit/short_text.h"
#include "hud/overlay/townsfolk.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/quests/quest_tracker.h"
#include "hud/windows/map/world_map_window.h"
#include "net/records/item_moves.h"
#include "net/session/game_session.h"
#include "rules/quests/quests.h"
#include "rules/things.h"

namespace features {

using Change = net::QuestChanged::What;

namespace {

constexpr double Patience = 5;  // seconds; then the reward may be asked for once more

std::string Grouped(std::int64_t number) {
  // Copies the text out, since the grouped number it belongs to is gone after this line.
  return std::string(std::string_view(hud::GroupedNumber(number)));
}

}  // namespace

QuestBook::QuestBook(const Services& services)
    : services_(services), window_(services.Kit), tracker_(services.Kit.Skin()) {
  FillWindow();
  tracker_.Tapped = [this](std::uint32_t quest) { window_.ShowQuestPaper(quest); };
}

void QuestBook::FillWindow() {
  window_.Quests = [this] { return List(); };
  window_.Track = [this](std::uint32_t quest) { Track(quest, !IsTracked(quest)); };
  window_.ShowQuestOnMap = [this](std::uint32_t quest) { ShowQuestOnMap(quest); };
  window_.GiveUpQuest = [this](std::uint32_t quest) { AskGiveUp(quest); };
  window_.RequestQuestTalk = [this](std::uint32_t quest) {
    // Remembered only if the request went out; HearTalk uses it to tell an answer to this question
    // from a talk with somebody.
    if (session_->Send(net::TalkAboutQuest{quest})) talkedAbout_ = quest;
  };
  window_.ChooseQuestReward = [this](std::uint32_t quest, std::vector<std::uint32_t> things) {
    // Takes the time of the last Tick, from which Patience is counted. If the request couldn't be
    // sent, the window doesn't wait at all.
    asked_ = now_;
    window_.Waits = session_->Send(net::ChooseQuestReward{quest, std::move(things)});
  };
}

void QuestBook::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.Quest = window_;
  tracker_.Sight.HidesSomebody = hud::FindsTownsfolk(hud);
  hud.QuestTracker->DrawQuests = [this](engine::Gui& gui, engine::Rect room) {
    return tracker_.Draw(gui, room);
  };
}

void QuestBook::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  // Lets the player choose a reward again. Any refused request does this, whatever it was about,
  // and so does an item move that failed; a move that succeeded leaves the wait as it is.
  const auto mayTakeAgain = [this] { window_.Waits = false; };
  heard_.push_back(session.On<net::QuestChanged>(
      [this](const net::QuestChanged& change) { HearChange(change); }));
  heard_.push_back(session.On<net::OwnCharacterReceived>(
      [this](const net::OwnCharacterReceived&) { changed_ = true; }));
  heard_.push_back(session.On<net::SessionStateChanged>(
      [this](const net::SessionStateChanged&) { changed_ = true; }));
  // What was asked on the line before it is never answered.
  heard_.push_back(session.On<net::SessionRestarted>(
      [this](const net::SessionRestarted&) { talkedAbout_ = 0; }));
  heard_.push_back(
      session.On<net::QuestTalk>([this](const net::QuestTalk& talk) { HearTalk(talk); }));
  heard_.push_back(
      session.On<net::QuestText>([this](const net::QuestText& text) { HearText(text); }));
  heard_.push_back(session.On<net::QuestSound>(
      [this](const net::QuestSound&) { services_.Kit.PlaySound("SND_QUEST"); }));
  heard_.push_back(session.On<net::RequestRefused>(
      [mayTakeAgain](const net::RequestRefused&) { mayTakeAgain(); }));
  heard_.push_back(session.On<net::ItemMoved>([mayTakeAgain](const net::ItemMoved& moved) {
    if (!moved.Result.Done()) mayTakeAgain();
  }));
}

void QuestBook::OnOtherCharacter() {
  // With the name gone, the next Refresh sees a different owner and reads his list. tracked_ is
  // emptied without saving, so what was stored for the last character stays.
  whose_.clear();
  tracked_.clear();
  tracker_.Show({});
  talkedAbout_ = onMap_ = 0;
  changed_ = true;
}

void QuestBook::Tick(double now) {
  now_ = now;
  // Asked for at 100, the reward may be asked for again from 105 on, even if nothing was heard.
  if (window_.Waits && now - asked_ >= Patience) window_.Waits = false;
  const std::uint32_t generation = services_.Data.Generation();
  if (std::exchange(generation_, generation) != generation) changed_ = true;
  // The flag is taken down before the work, so several changes between two ticks cost one Refresh,
  // and one that comes during it isn't lost.
  if (std::exchange(changed_, false)) Refresh();
}

// What he follows he has, and reads as it stands.
void QuestBook::Check() const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // While a Refresh is still due, the tracker may lag behind, so nothing is compared.
  if (!own || whose_ != own->Name || changed_) return;
  for (const std::uint32_t quest : tracked_)
    if (!rules::HeldQuest(*own, quest))
      throw std::logic_error(fmt::format("Quest {} is followed, and nobody is at it", quest));
  if (tracker_.Shown().size() != tracked_.size())
    throw std::logic_error(
        fmt::format("{} quests are followed, {} show", tracked_.size(), tracker_.Shown().size()));
  for (const hud::QuestLines& lines : tracker_.Shown()) {
    const net::QuestEntry* held = rules::HeldQuest(*own, lines.Id);
    // A line is done exactly when its goal isn't open, so the undone lines must be as many as the
    // open goals.
    const auto open = std::ranges::count(lines.Goals, false, &hud::QuestLines::Goal::Done);
    if (!held || lines.Complete != rules::IsFinished(*held) ||
        open != std::ranges::count(held->Goals, true, &net::QuestGoal::Open))
      throw std::logic_error(fmt::format("Quest {} shows as it was", lines.Id));
  }
  if (window_.Waits) CheckWait("The wait for a reward", asked_ + Patience, now_);
}

void QuestBook::Refresh() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // The name is stored before ReadTracked, which builds its key from it. Reading only at a change
  // of name keeps later changes to tracked_ from being overwritten.
  if (own && std::exchange(whose_, own->Name) != own->Name) ReadTracked();
  // One may have ended while no line told of it.
  if (own && std::erase_if(tracked_, [own](std::uint32_t quest) {
               return !rules::HeldQuest(*own, quest);
             }) > 0)
    SaveTracked();
  std::vector<hud::QuestLines> lines;
  if (own)
    for (const net::QuestEntry& entry : own->Quests)
      if (IsTracked(entry.QuestId))
        lines.push_back(
            LinesOf(entry, services_.Data.Data().QuestWalks->Quests().Find(entry.QuestId)));
  tracker_.Show(std::move(lines));
  window_.Changed();
}

// ---- what the server says

void QuestBook::HearChange(const net::QuestChanged& change) {
  changed_ = true;
  // A new quest is followed without being asked for; the player can turn that off in the window.
  if (change.Change == Change::Added) Track(change.Quest.QuestId, true);
  if (!change.IsGone()) return;
  Track(change.Quest.QuestId, false);
  if (onMap_ == change.Quest.QuestId) onMap_ = 0;
  if (talkedAbout_ == change.Quest.QuestId) talkedAbout_ = 0;  // nobody speaks of it any more
}

// Decides between the plain paper and the choice of a reward. The reward opens only if the quest
// is held and finished and the talk wasn't asked for from the window.
void QuestBook::HearTalk(const net::QuestTalk& talk) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const net::QuestEntry* held = own ? rules::HeldQuest(*own, talk.QuestId) : nullptr;
  gamedata::ParsedText said = QuestWords(services_.Data, talk.TextKey);
  // The exchange stands first so that it runs in every case: any talk, also one about another
  // quest, ends the wait for an answer.
  if (std::exchange(talkedAbout_, 0) == talk.QuestId || !held || !rules::IsFinished(*held))
    return window_.ShowQuestPaper(talk.QuestId, std::move(said));
  services_.Menu.Window().Close();
  window_.OpenQuestReward(talk.QuestId, std::move(said));
}

void QuestBook::HearText(const net::QuestText& text) {
  // The kinds go separate ways: notices to the system log, everything else but scenes to the
  // notices panel.
  if (text.Kind == net::QuestText::What::Scene) return;  // whoever plays scenes hears that
  std::string words = QuestText(services_.Data, text.TextKey);
  if (text.Kind == net::QuestText::What::Notice)
    return services_.Messages.AddSystemLogLine(std::move(words));
  if (hud_) hud_->Notices->Add(std::move(words), hud::NoticesPanel::QuestNote);
  if (text.TextKey == "SN_TALK_COMMON_END") services_.Kit.PlaySound("SND_QUEST_END");
}

// ---- what the player wants

void QuestBook::ShowQuestOnMap(std::uint32_t quest) {
  if (!hud_ || !hud_->WorldMap) return;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const auto* row = services_.Data.Data().QuestWalks->Quests().Find(quest);
  // A quest that isn't held is allowed too, since new quests are shown on the map before they are
  // taken; QuestPlace then gets a null entry.
  const auto place =
      own && row ? QuestPlace(services_.Data, *row, rules::HeldQuest(*own, quest)) : std::nullopt;
  onMap_ = place ? quest : 0;
  if (place)
    hud_->WorldMap->ShowPlace(*place, QuestText(services_.Data, row->NameKey));
  else
    services_.Messages.AddSystemLogLine(services_.Messages.TextOf("UIIT_MSG_MAP_ERR"));
}

void QuestBook::AskGiveUp(std::uint32_t quest) {
  const auto* row = services_.Data.Data().QuestWalks->Quests().Find(quest);
  // The request goes out from the callback, some time after this method has returned, so the
  // number is captured by value.
  services_.Kit.Questions.AskYesNo(services_.Messages.TextOf("UIIT_MSG_QUEST_GIVEUP_WINDOW_1"),
                                   row ? QuestText(services_.Data, row->NameKey) : std::string(),
                                   [this, quest] { session_->Send(net::GiveUpQuest{quest}); });
}

bool QuestBook::IsTracked(std::uint32_t quest) const {
  return std::ranges::find(tracked_, quest) != tracked_.end();
}

void QuestBook::Track(std::uint32_t quest, bool on) {
  // Returning early when nothing changes also spares a save and a Refresh.
  if (IsTracked(quest) == on) return;
  if (on)
    tracked_.push_back(quest);
  else
    std::erase(tracked_, quest);
  changed_ = true;
  SaveTracked();
}

std::string QuestBook::StoredUnder() const {
  return "tornvale.quests.tracked." + whose_;
}

void QuestBook::ReadTracked() {
  tracked_.clear();
  const std::string stored = services_.Stored.Text(StoredUnder());
  // Reads what SaveTracked wrote, so both must keep the same separator. Parts that aren't numbers
  // are skipped: "12;x;40" gives 12 and 40.
  for (const std::string_view quest : engine::Split(stored, ';'))
    if (const auto id = engine::ParseInteger<std::uint32_t>(quest)) tracked_.push_back(*id);
}

void QuestBook::SaveTracked() const {
  // Without a name the list would land under a key that belongs to nobody.
  if (whose_.empty()) return;
  // An empty list removes the entry instead of storing an empty text.
  if (tracked_.empty())
    services_.Stored.Delete(StoredUnder());
  else
    services_.Stored.SetText(StoredUnder(), fmt::format("{}", fmt::join(tracked_, ";")));
  services_.Stored.Save();
}

// ---- as it is shown

std::vector<hud::QuestWindow::Quest> QuestBook::List() const {
  std::vector<hud::QuestWindow::Quest> pages;
  if (const net::OwnCharacterState* own = services_.Own.OwnCharacter())
    for (const net::QuestEntry& entry : own->Quests) pages.push_back(PageOf(entry));
  return pages;
}

// Works without a row as well: the quest then goes by its number, such as "812", and its goals
// have neither place nor count.
hud::QuestLines QuestBook::LinesOf(const net::QuestEntry& entry,
                                   const gamedata::QuestRow* row) const {
  hud::QuestLines lines;
  lines.Id = entry.QuestId;
  lines.Name = row ? QuestText(services_.Data, row->NameKey) : fmt::format("{}", entry.QuestId);
  lines.Complete = rules::IsFinished(entry);
  if (row) lines.TurnIn = QuestText(services_.Data, row->TurnInKey);
  for (const net::QuestGoal& goal : entry.Goals) {
    const gamedata::QuestGoalRow* wanted = row ? row->Goal(goal.Step) : nullptr;
    hud::QuestLines::Goal& line = lines.Goals.emplace_back();
    line.Text = QuestText(services_.Data, goal.TextKey);
    line.Done = !goal.Open;
    line.Step = goal.Step;
    line.HasPlace = wanted && GoalPlace(services_.Data, *wanted);
    // A count is shown only where more than one is wanted: "3 / 10", or "0 / 10" while the entry
    // has no counts yet.
    if (wanted && wanted->Wanted() > 1)
      line.Count =
          fmt::format("{} / {}", goal.Counts.empty() ? 0 : goal.Counts[0], wanted->Wanted());
  }
  return lines;
}

hud::QuestWindow::Quest QuestBook::PageOf(const net::QuestEntry& entry) const {
  const auto* row = services_.Data.Data().QuestWalks->Quests().Find(entry.QuestId);
  hud::QuestWindow::Quest page;
  // Fills the part that the page shares with the tracker, so both show the same goals; what only
  // the window has is added after it.
  static_cast<hud::QuestLines&>(page) = LinesOf(entry, row);
  page.Tracked = IsTracked(entry.QuestId);
  // Level, words and rewards come from the row, so without one the page ends here.
  if (!row) return page;
  page.Level = engine::FillText(services_.Data.LookUpTextOr("UIIT_STT_LV_LEVEL", "Lv %d"),
                                {std::to_string(row->LevelFrom)});
  page.Words = QuestWords(services_.Data, row->OfferKey);
  AddRewards(*row, page);
  return page;
}

void QuestBook::AddRewards(const gamedata::QuestRow& row, hud::QuestWindow::Quest& page) const {
  const gamedata::ReferenceData& data = services_.Data.Data();
  // Amounts of 0 or less are left out, and the comma goes only between entries: 50 gold, no
  // experience and 3 skill points give "50 Gold, 3 SP".
  const auto add = [&page](std::int64_t amount, std::string_view what) {
    if (amount <= 0) return;
    if (!page.Money.empty()) page.Money += ", ";
    page.Money += fmt::format("{} {}", Grouped(amount), what);
  };
  if (const gamedata::QuestRewardRow* reward = data.QuestRewards->Find(row.Id)) {
    add(reward->Gold, services_.Data.LookUpTextOr("UIIT_STT_GOLD", "Gold"));
    add(reward->Experience, services_.Kit.Skin().Word("experience"));
    add(reward->SkillPoints, "SP");
    // A negative number would become a huge one in the unsigned type, so it is raised to 0 first.
    page.Take = static_cast<std::size_t>(std::max(0, reward->Choices));
  }
  // Sorts the items into those to choose from and those given anyway; codes that are unknown or no
  // item are skipped. The count is clamped before it is narrowed to 16 bits: 70,000 becomes
  // 65,535, where a bare cast would leave 4,464.
  for (const gamedata::QuestRewardItemRow& item : data.QuestRewardItems->Of(row.Id)) {
    const gamedata::ObjectRow* thing = data.ObjectByCodeName(item.Item);
    if (!thing || !thing->AsItem()) continue;
    (item.Optional ? page.Choices : page.Things)
        .push_back({rules::NewItem(*thing, 0,
                                   static_cast<std::uint16_t>(std::clamp(item.Count, 1, 65'535))),
                    std::string(services_.Data.LookUpText(thing->NameKey))});
  }
}

}  // namespace features
