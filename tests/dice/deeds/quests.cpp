/*
 * Plays what a random player does with his quests: a deed draws a quest, acts through the quest
 * window, the quest desk or the auto quest, and reports through player.Sees when nothing comes of
 * it. It returns false where the state gives it nothing to act on. The usual check takes a reading
 * before the act, most simply the count of log lines, and compares it afterwards. What is answered
 * by the server is set as an expectation before the button is pressed. The deeds keep no state of
 * their own between calls; Rows lists them for whoever draws the next one.
 */
#include "rules/quests/quests.h"

#include <algorithm>
#include <fmt/format.h>

#include "automation/quest/auto_quest.h"
#include "automation/quest/quest_desk.h"
#include "dice/deeds.h"
#include "features/quests/quest_book.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/map/world_map_window.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/quest/quest_window.h"
#include "net/records/quest_talks.h"

namespace dice {
namespace {

using automation::QuestDesk;

// As the window's foot has it.
bool LeaveToThemselves(Player& player) {
  // May be null, as he can also change his mind with no quest at hand. Choose then gets quest id
  // 0, and the check below doesn't ask that anything begins.
  const net::QuestEntry* held = player.Any(player.Own().Quests);
  const auto choice = static_cast<QuestDesk::Choice>(player.Dice.Integer(0, 3));
  const bool on = !player.OneIn(4);
  player.With = fmt::format("{} {}", static_cast<int>(choice), on ? "on" : "off");
  const auto lines = player.Hud().SystemLog->Lines().Added();
  player.Get<QuestDesk>().Choose(choice, on, held ? held->QuestId : 0);
  const bool runs = player.Get<automation::AutoQuest>().IsAutoQuestRunning();
  const bool told = player.Hud().SystemLog->Lines().Added() != lines;
  // Only Auto has an effect that shows at once. Switched on, it may stay idle if he holds no quest
  // or the log said something; switched off, nothing may run any more, whatever was told.
  if (choice == QuestDesk::Choice::Auto && (on ? held && !runs && !told : runs))
    player.Sees.Fail(on ? "He leaves it to itself, and nothing begins: " + player.With
                        : "He wants to do it himself again, and it still does itself");
  if (player.Get<QuestDesk>().Has(choice) != on)
    player.Sees.Fail("What he says about his quests isn't kept: " + player.With);
  return true;
}

// Draws from the whole table without asking whether he may take the quest. A refusal is therefore
// no failure: TryStartAutoQuest answers with a text, and only an empty one counts as the deed
// done.
bool DoQuest(Player& player) {
  const auto quests = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Quests().All();
  const gamedata::QuestRow* quest = player.Any(quests);
  if (!quest) return false;
  player.With = quest->CodeName;
  return player.Get<automation::AutoQuest>().TryStartAutoQuest(quest->Id, player.OneIn(2)).empty();
}

bool WalkForQuest(Player& player) {
  const net::QuestEntry* held = player.Any(player.Own().Quests);
  if (!held) return false;
  player.With = fmt::format("{}", held->QuestId);
  const auto lines = player.Hud().SystemLog->Lines().Added();
  player.Get<QuestDesk>().QuestWalkAction(held->QuestId);
  // Either a new line in the log or an open question is an answer. This has to be looked at before
  // SayYes, which would answer the question and so take away the proof.
  const bool told = player.Hud().SystemLog->Lines().Added() != lines;
  if (!told && !player.Hud().Questions.IsOpen())
    player.Sees.Fail("He wants to be led there, and isn't asked: " + player.With);
  player.SayYes();
  return true;
}

// Only those that he may take are told as new.
bool GoToGiver(Player& player) {
  const auto quests = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Quests().All();
  const gamedata::QuestRow* quest = player.Any(quests);
  if (!quest || !rules::CanTakeQuest(player.Own(), *quest)) return false;
  player.With = quest->CodeName;
  const auto lines = player.Hud().SystemLog->Lines().Added();
  player.Get<QuestDesk>().DrawQuestInfoGo(quest->Id,
                                          static_cast<QuestDesk::Way>(player.Dice.Integer(0, 3)));
  // Three things count as an answer: a line in the log, a question, or a walk that is already
  // under way for this very quest. A walk for another quest doesn't.
  if (player.Hud().SystemLog->Lines().Added() == lines && !player.Hud().Questions.IsOpen() &&
      player.Get<automation::AutoQuest>().WalksFor() != quest->Id)
    player.Sees.Fail("He wants to go to who gives it, and stays: " + player.With);
  return true;
}

// Track is a switch, so the check doesn't care which way it goes, only that the state after it
// differs from the one before. A quest that was followed has to be unfollowed, and the other way
// round.
bool Follow(Player& player) {
  const net::QuestEntry* held = player.Any(player.Own().Quests);
  if (!held || !player.Hud().Quest) return false;
  player.With = fmt::format("{}", held->QuestId);
  const auto& book = player.Get<features::QuestBook>();
  const bool before = book.IsTracked(held->QuestId);
  player.Hud().Quest->Track(held->QuestId);
  if (book.IsTracked(held->QuestId) == before)
    player.Sees.Fail(fmt::format("Quest {} is {} followed, whatever he presses", held->QuestId,
                                 before ? "still" : "not"));
  return true;
}

// The expectation is set before the request, so that a message sent within the call falls under it
// already. Needs an existing quest window; PressPage and TalkAboutQuest both use it after showing
// the quest's paper.
void AskAbout(Player& player, std::uint32_t quest) {
  player.Sees.ExpectAsk<net::TalkAboutQuest>(
      "He asks about it: " + player.With,
      [quest](const net::TalkAboutQuest& ask) { return ask.QuestId == quest; });
  player.Hud().Quest->RequestQuestTalk(quest);
}

// By the buttons of its page.
bool PressPage(Player& player) {
  const net::QuestEntry* held = player.Any(player.Own().Quests);
  if (!held || !player.Hud().Quest) return false;
  player.With = fmt::format("{}", held->QuestId);
  player.Hud().Quest->ShowQuestPaper(held->QuestId);
  // The id is copied, since the checks outlive this call while held points into his list of
  // quests, which changes once one is given up.
  const std::uint32_t quest = held->QuestId;
  // The second draw is made only when the first fails: a quarter of the calls give up, a third of
  // the other three quarters (again a quarter) show the map, and half ask about it.
  if (player.OneIn(4)) {
    player.Sees.ExpectAsk<net::GiveUpQuest>(
        "He gives it up: " + player.With,
        [quest](const net::GiveUpQuest& ask) { return ask.QuestId == quest; },
        Witness::Comes::Maybe);
    player.Hud().Quest->GiveUpQuest(quest);
    player.SayYes();
  } else if (player.OneIn(3)) {
    const auto lines = player.Hud().SystemLog->Lines().Added();
    player.Hud().Quest->ShowQuestOnMap(quest);
    if (!player.Hud().WorldMap->IsOpen() && player.Hud().SystemLog->Lines().Added() == lines)
      player.Sees.Fail("He wants to see where it goes on, and nothing shows it: " + player.With);
  } else {
    AskAbout(player, quest);
  }
  return true;
}

// Who gives one or takes it back; one step of the way there each time. What is to be done for it
// has been done already.
bool TalkAboutQuest(Player& player) {
  constexpr double Lasts = 60;  // seconds
  const auto quests = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Quests().All();
  // The steps only add up to a finished talk if the following calls land on the same quest. That
  // is why the pick goes through Fancy with a span and not through Any.
  const gamedata::QuestRow& quest = quests[player.Fancy(quests.size(), Lasts)];
  const net::OwnCharacterState& own = player.Own();
  const net::QuestEntry* held = rules::HeldQuest(own, quest.Id);
  // He goes to a giver only with a quest he doesn't hold and may take. In all other cases takes is
  // false and the takers are meant, even if he doesn't hold it yet.
  const bool takes = !held && player.Fancy(2, Lasts) == 0 && rules::CanTakeQuest(own, quest);
  const auto& people = takes ? quest.Givers : quest.Takers;
  player.With = quest.CodeName;
  if (people.empty() || !player.Hud().Chat) return false;
  // To hand a quest back it has to be held and finished. Until then he sends one chat command,
  // "off" for a quest he holds and "99" for one he doesn't, and leaves it there; a later call
  // looks at the list again.
  if (!takes && !(held && rules::IsFinished(*held))) {
    player.Say(fmt::format("!task {} {}", quest.Id, held ? "off" : "99"));
    return true;
  }
  // On the way there he reads once more what it was about.
  if (!takes && player.OneIn(4)) {
    player.Hud().Quest->ShowQuestPaper(quest.Id);
    AskAbout(player, quest.Id);
    return true;
  }
  if (!player.TalkTo(people.front())) return true;
  hud::NpcWindow& window = *player.Hud().Npc;
  // The order decides: accepting comes before the quest's own line, and that before the start of a
  // talk, so he presses the line that is furthest along. One line is pressed in a call. With the
  // window closed each key gives -1, and the deed counts as not done.
  for (const std::string_view key : {std::string_view("SN_TALK_COMMON_ACCEPT"), quest.NameKey,
                                     std::string_view("UIIT_STT_NPC_CHATTING_WND_TALKSTART")})
    if (const int line = window.IsOpen() ? window.FindNpcLine(key) : -1; line >= 0) {
      player.With = fmt::format("{} {}", quest.CodeName, key);
      if (key == quest.NameKey && !window.Waits)
        player.Sees.ExpectAsk<net::AnswerTalkPage>(
            "He speaks about " + player.With, [line](const net::AnswerTalkPage& ask) {
              return ask.Answer == net::AnswerTalkPage::FirstOfList + line;
            });
      return window.PressOptionAt(line);
    }
  return false;
}

bool TakeReward(Player& player) {
  hud::QuestWindow& page = *player.Hud().Quest;
  if (!page.IsRewardOpen() || page.Waits) return false;
  const std::uint32_t quest = page.RewardFor();
  const auto all = page.Quests();
  const auto paid = std::ranges::find(all, quest, &hud::QuestWindow::Quest::Id);
  // Stays null if the quest isn't on the page or has nothing to choose from. He then confirms
  // without a choice.
  if (const auto* thing = paid == all.end() ? nullptr : player.Any(paid->Choices)) {
    // Place of the thing in the list, by distance from its start: the third choice gives 2. This
    // holds because thing points into paid->Choices itself and not into a copy.
    page.ChooseThing(static_cast<int>(thing - paid->Choices.data()));
    player.With = thing->Name;
    player.Sees.ExpectAsk<net::ChooseQuestReward>(
        "He takes what he has chosen: " + thing->Name,
        [wanted = thing->Item.RefId](const net::ChooseQuestReward& ask) {
          return std::ranges::find(ask.Items, wanted) != ask.Items.end();
        },
        Witness::Comes::Maybe, 0.1);
  }
  const auto lines = player.Hud().SystemLog->Lines().Added();
  page.ConfirmQuestReward();
  // Waits is read again after the confirmation: only if it has become true is something under way
  // that can be answered. Either the quest leaves his list or the log gets a new line.
  if (page.Waits)
    player.Sees.Expect(fmt::format("He is paid for quest {}, or told why not", quest),
                       [&hud = player.Hud(), &own = player.Own(), quest, lines] {
                         return !rules::HeldQuest(own, quest) ||
                                hud.SystemLog->Lines().Added() != lines;
                       });
  return true;
}

constexpr Deed Rows[] = {{"leave quests to themselves", 4, LeaveToThemselves},
                         {"do a quest", 6, DoQuest},
                         {"walk for a quest", 4, WalkForQuest},
                         {"go to who gives a quest", 6, GoToGiver},
                         {"follow a quest or not", 4, Follow},
                         {"read about a quest", 3, PressPage},
                         {"talk about a quest", 12, TalkAboutQuest},
                         {"take a reward", 30, TakeReward}};

}  // namespace

// The rows are constants with static storage, so the span stays valid for as long as the program
// runs.
std::span<const Deed> QuestDeeds() {
  return Rows;
}

}  // namespace dice
