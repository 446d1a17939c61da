/*
 * Carries a talk about quests between the server and the talk window. Two ids hold its state:
 * asked_ is whoever owes a page, speaker_ whoever has said the page that can be answered now.
 * Asking or answering sets asked_ and clears speaker_; a page that arrives does the reverse, fills
 * answers_ and raises Heard. A row that is clicked sends its number and the round begins again.
 * OnSession must come before any answer is sent, since session_ is null until then.
 */
#include "features/quests/quest_talks.h"

#include <algorithm>
#include <utility>

#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "features/quests/quest_texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/withdrawal.h"
#include "net/session/game_session.h"
#include "rules/quests/quests.h"

namespace features {

using Answer = net::AnswerTalkPage;
using Shape = net::TalkPage::Shape;
using net::TalkOption;

QuestTalks::QuestTalks(const gamedata::GameDataContext& data, OwnCharacterSource& own,
                       NpcTalk& talk, NpcMenu& menu)
    : data_(data), own_(own), talk_(talk), menu_(menu) {
  menu_.Offer(TalkOption::Quests,
              {.Pick = [this] { AskFirstPage(); }, .Open = [this] { AwaitPage(); }});
  // Whoever offers nothing else begins with them.
  menu_.Pages.emplace_back([this](const net::NpcSelectAnswer& answer) {
    // The whole list is compared, so {Quests} alone is taken here, while Quests beside another
    // option returns false and leaves the answer to others.
    if (answer.TalkOptions != std::vector{TalkOption::Quests}) return false;
    menu_.ShowPage({"…", {}}, {});
    AskFirstPage();
    return true;
  });
}

void QuestTalks::OnSession(net::GameSession& session) {
  session_ = &session;
  // A page owed in an earlier session must not be matched with a talk of this one.
  asked_ = 0;
  heard_.clear();
  heard_.push_back(
      session.On<net::TalkPage>([this](const net::TalkPage& page) { ShowNpcTalkPage(page); }));
  // What comes in place of a page.
  heard_.push_back(session.On<net::QuestTalk>([this](const net::QuestTalk&) { Hear(); }));
  heard_.push_back(session.On<net::TalkBroken>([this](const net::TalkBroken&) { Hear(); }));
  heard_.push_back(
      session.On<net::TalkOptionAnswered>([this](const net::TalkOptionAnswered& answer) {
        // An option that was refused brings no page, so nobody owes one any more.
        if (!answer.Result.Done()) asked_ = 0;
      }));
  // An answer may lead to the skills in place of another page.
  heard_.push_back(session.On<net::WithdrawalOffered>(
      [this](const net::WithdrawalOffered&) { menu_.Window().Close(); }));
}

// An answer that is late is none any more when the talk has been over for a while.
void QuestTalks::Tick(double now) {
  constexpr double Latest = 10;
  now_ = now;
  // The time moves on only while the talk with the one who was asked lasts; afterwards it stands
  // still and the wait below runs out.
  if (asked_ == talk_.NpcId()) talkedAt_ = now;
  // If the talk with 7 ends at 100, asked_ stays 7 until just after 110. A page that comes before
  // then is dropped as late; after that it counts as sent by the server itself.
  if (now - talkedAt_ > Latest) asked_ = 0;
}

void QuestTalks::Hear() {
  // Both are cleared before Heard is raised, so listeners already find Page() null and IsAsked()
  // false.
  asked_ = speaker_ = 0;
  Heard.Raise();
}

const QuestTalks::Answers* QuestTalks::Page() const {
  // The test for 0 keeps "no speaker" from matching "no talk". The second test hides the answers
  // once the talk is with somebody else.
  return speaker_ != 0 && speaker_ == talk_.NpcId() ? &answers_ : nullptr;
}

void QuestTalks::AwaitAnswer() {
  asked_ = talk_.NpcId();
  speaker_ = 0;
  talkedAt_ = now_;  // the talk may be over before the next tick
}

void QuestTalks::AskFirstPage() {
  // The debt is noted before the option is picked, so asked_ is set by the time anything comes in
  // reply.
  AwaitAnswer();
  menu_.PickNpcTalkOption(TalkOption::Quests);
}

void QuestTalks::AwaitPage() {
  menu_.ShowPage({"…", {}}, {});
  menu_.Wait();
}

hud::NpcWindow::Row QuestTalks::RowFor(std::string_view key, std::uint8_t answer) {
  // Keys and Numbers grow together, so one index fits both. Whoever builds a page must empty
  // answers_ first.
  answers_.Keys.emplace_back(key);
  answers_.Numbers.push_back(answer);
  return {QuestText(data_, key), std::string(key), [this, answer] { AnswerNpcTalkPage(answer); }};
}

// What was asked in a talk that has ended isn't shown; what the server sends by itself is.
void QuestTalks::ShowNpcTalkPage(const net::TalkPage& page) {
  // The debt is settled even if the page is then dropped. With asked 7 and a talk with 9 it is
  // dropped; with asked 0 it is shown.
  const std::uint32_t asked = std::exchange(asked_, 0);
  if (talk_.IsEnding() || (asked != 0 && asked != talk_.NpcId())) return;
  NpcMenu::Rows rows;
  // Emptied only after the test above, so a page that is dropped leaves the earlier answers as
  // they were.
  answers_ = {};
  if (page.Kind == Shape::Question) {
    rows = {RowFor("SN_TALK_COMMON_ACCEPT", Answer::Accept),
            RowFor("SN_TALK_COMMON_DENY", Answer::Refuse)};
  } else if (page.Kind == Shape::List) {
    const net::OwnCharacterState* own = own_.OwnCharacter();
    // The keys of a list are compared with the name keys of quests. A key that is no quest's, a
    // quest not held or a missing own character all count as not complete.
    const auto isComplete = [&](std::string_view key) {
      const auto quests = data_.Data().QuestWalks->Quests().All();
      const auto quest = std::ranges::find(quests, key, &gamedata::QuestRow::NameKey);
      const auto* held = own && quest != quests.end() ? rules::HeldQuest(*own, quest->Id) : nullptr;
      return held && rules::IsFinished(*held);
    };
    // The answer number follows from the position: the third key gets FirstOfList + 2.
    for (std::size_t i = 0; i < page.AnswerKeys.size(); ++i) {
      rows.push_back(
          RowFor(page.AnswerKeys[i], static_cast<std::uint8_t>(Answer::FirstOfList + i)));
      if (isComplete(page.AnswerKeys[i])) rows.back().Ink = hud::ink::Saffron;
    }
    // With a single option there is no menu to go back to.
    const net::NpcSelectAnswer* talk = talk_.Current();
    if (talk && talk->TalkOptions.size() > 1) rows.push_back(menu_.Back());
  }
  // A page needs at least one row to be answered; this also serves an empty list to which no way
  // back was added.
  if (rows.empty()) rows.push_back(RowFor("SN_TALK_COMMON_OK", Answer::Ok));
  menu_.ShowPage(QuestWords(data_, page.TextKey), std::move(rows));
  // Set before Heard is raised, so listeners can read this page through Page().
  speaker_ = talk_.NpcId();
  Heard.Raise();
}

void QuestTalks::AnswerNpcTalkPage(std::uint8_t answer) {
  // If sending fails nothing changes, and the page can still be answered.
  if (!session_->Send(Answer{answer})) return;
  AwaitAnswer();
  menu_.Wait();
}

}  // namespace features
