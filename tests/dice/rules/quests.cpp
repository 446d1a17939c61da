/*
 * Checks that the quest window, the notice of new quests, the talk window and the system log tell
 * the player what his quest records say, and that automatic quests and walks don't stop without a
 * word. HudOf, OwnOf and PageOf fetch the state to compare. Several rules compare a before with an
 * after: a look at every frame stores the former state, and a later message or frame is held
 * against it. Such a look must therefore store its values even when it judges nothing.
 */
#include "rules/quests/quests.h"

#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <memory>

#include "app/world/world_hud.h"
#include "automation/quest/auto_quest.h"
#include "automation/walk/map_walker.h"
#include "dice/rules.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/npc/npc_talk.h"
#include "features/quests/quest_book.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "hud/kit/short_text.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/quest/quest_info_panel.h"
#include "hud/windows/quest/quest_window.h"
#include "net/records/own_character.h"
#include "net/records/quest_talks.h"

namespace dice {
namespace {

hud::GameHud* HudOf(const Witness& see) {
  return see.Client.Get<app::WorldHud>().Hud();
}
const net::OwnCharacterState& OwnOf(const Witness& see) {
  return see.Client.Session().OwnCharacter();
}

// Gives a page with Id 0 when there is no hud, no quest window or no such quest, so callers must
// allow for an empty page. The move empties the element it is taken from, so it needs Quests() to
// hand out a list of its own.
hud::QuestWindow::Quest PageOf(const Witness& see, std::uint32_t id) {
  const hud::GameHud* hud = HudOf(see);
  if (hud && hud->Quest)
    for (hud::QuestWindow::Quest& page : hud->Quest->Quests())
      if (page.Id == id) return std::move(page);
  return {};
}

// Whoever hands in what he has done is offered the reward; whoever only asks reads what to do.
void IsPaid(Witness& see) {
  // Tells the two ways into a quest's talk apart: set when he asks from the page, cleared when he
  // answers a talk page, and read when the server's reply comes.
  const auto asked = std::make_shared<bool>(false);  // by the button of the quest's page
  see.Asks<net::TalkAboutQuest>([asked](const auto&) { *asked = true; });
  see.Asks<net::AnswerTalkPage>([asked](const auto&) { *asked = false; });
  see.Hears<net::QuestTalk>([&see, asked](const net::QuestTalk& talk) {
    const net::QuestEntry* held = rules::HeldQuest(OwnOf(see), talk.QuestId);
    hud::GameHud* hud = HudOf(see);
    if (!held || !hud || !hud->Quest || !see.IsQuiet()) return;
    // When he hands in, the offer must match the record: a finished quest offers its reward, an
    // unfinished one doesn't. When he only asks, an offered reward fails even if the quest is
    // done. The window must be open either way.
    const bool pays = hud->Quest->RewardFor() == talk.QuestId, should = rules::IsFinished(*held);
    if (!hud->Quest->IsOpen() || (!*asked && pays != should) || (*asked && pays))
      see.Fail(fmt::format("He {} quest {}, which is {}, and {}",
                           *asked ? "asks about" : "hands in", talk.QuestId,
                           should ? "done" : "not done",
                           pays ? "is offered the reward" : "isn't offered the reward"));
  });
  see.Asks<net::ChooseQuestReward>([&see](const net::ChooseQuestReward& ask) {
    const hud::QuestWindow::Quest quest = PageOf(see, ask.QuestId);
    if (quest.Id == 0) return see.Fail("He takes a reward for a quest that he hasn't");
    // A page that lets him take 2 but lists 1 choice gives min(2, 1) = 1. Without choices he must
    // ask for nothing, and an empty list then passes.
    const std::size_t wanted = std::min(quest.Take, quest.Choices.size());
    const auto offered = [&](std::uint32_t thing) {
      return std::ranges::any_of(quest.Choices, [thing](const hud::QuestWindow::Thing& one) {
        return one.Item.RefId == thing;
      });
    };
    if (ask.Items.size() != wanted || !std::ranges::all_of(ask.Items, offered))
      see.Fail(fmt::format("He asks for {} things, and may have {}", ask.Items.size(), wanted));
  });
}

// A new quest is followed. From then on only he says whether it is.
void FollowsWhatHeWants(Witness& see) {
  const auto followed = [&see](std::uint32_t quest) {
    return see.Client.Get<features::QuestBook>().IsTracked(quest);
  };
  const auto before = std::make_shared<std::map<std::uint32_t, bool>>();
  see.EachFrame([&see, before, followed] {
    // Built anew at every frame, so quests that he no longer holds don't linger with an old state.
    before->clear();
    for (const net::QuestEntry& held : OwnOf(see).Quests)
      (*before)[held.QuestId] = followed(held.QuestId);
  });
  see.Hears<net::QuestChanged>([&see, before, followed](const net::QuestChanged& change) {
    const std::uint32_t quest = change.Quest.QuestId;
    const bool now = followed(quest);
    using enum net::QuestChanged::What;
    if (change.Change == Added && !now)
      see.Fail(fmt::format("Quest {} is new, and isn't followed", quest));
    // A quest that wasn't held at the last look has no former state, and an update to it is not
    // judged.
    const auto was = before->find(quest);
    // What he has pressed counts from this frame on.
    if (change.Change == Updated && was != before->end() && was->second != now &&
        see.HandsIdle() > 0.5)
      see.Fail(fmt::format("Quest {} is {} followed since something was done for it", quest,
                           now ? "" : "not"));
  });
}

// The notice names only what he may take, and whatever his last deed has opened.
void HearsOfNewQuests(Witness& see) {
  const auto news = [&see] {
    hud::GameHud* hud = HudOf(see);
    return hud && hud->QuestInfo ? hud->QuestInfo->News() : std::vector<hud::QuestInfoPanel::Row>();
  };
  see.EachFrame([&see, news, next = 0.0]() mutable {
    constexpr double Every = 5;
    if (see.Now() < next || !see.IsQuiet()) return;
    // Looks again after 5 seconds, so a notice that stays wrong is reported at that pace and not
    // at every frame.
    next = see.Now() + Every;
    for (const auto& row : news())
      if (rules::HeldQuest(OwnOf(see), row.Quest))
        see.Fail(fmt::format("Quest {} is still told as new, and he has it", row.Quest));
  });
  // Of those that have just become possible.
  const auto expect = [&see, news](const auto& isNew) {
    constexpr std::size_t Most = 5;  // that are told at once
    const auto& data = see.Client.Get<gamedata::GameDataContext>().Data();
    const auto told = news();
    // A full notice has no room for another quest, so nothing can be expected of it; the condition
    // below lets the expectation go for the same reason if it fills up later.
    if (!see.IsQuiet() || told.size() >= Most) return;
    for (const gamedata::QuestRow& quest : data.QuestWalks->Quests().All())
      if (isNew(quest) && rules::CanTakeQuest(OwnOf(see), quest) &&
          std::ranges::find(told, quest.Id, &hud::QuestInfoPanel::Row::Quest) == told.end())
        see.Expect(
            fmt::format("He is told that he may take quest {} now", quest.Id),
            [&see, news, id = quest.Id] {
              // Everything is fetched again, because the notice and his records may have changed
              // since the expectation was set. It also ends well if he can't take the quest any
              // more, for instance because he has taken it meanwhile.
              const auto now = news();
              const auto* row =
                  see.Client.Get<gamedata::GameDataContext>().Data().QuestWalks->Quests().Find(id);
              return !row || !rules::CanTakeQuest(OwnOf(see), *row) || now.size() >= Most ||
                     std::ranges::find(now, id, &hud::QuestInfoPanel::Row::Quest) != now.end();
            });
  };
  see.Hears<net::QuestChanged>([expect](const net::QuestChanged& change) {
    // Finishing a quest opens those that name it as the one before them.
    if (change.Change == net::QuestChanged::What::Finished)
      expect([&](const auto& quest) { return quest.Before == change.Quest.QuestId; });
  });
  see.EachFrame([&see, expect, name = std::string(), level = 0]() mutable {
    if (see.Client.Engine().Phone().IsPaused()) return;  // he hears of it once he looks
    const net::OwnCharacterState& own = OwnOf(see);
    // A former level of 0 means that this is the first look, and a changed name that another
    // character is played; neither is a rise. From 19 to 20, a quest with LevelFrom 20 is new, as
    // 20 > 19, and one with LevelFrom 19 isn't. Whether he may take it is left to CanTakeQuest.
    const int before = std::exchange(level, own.Level);
    if (std::exchange(name, own.Name) == own.Name && before != 0 && own.Level > before)
      expect([before](const auto& quest) { return quest.LevelFrom > before; });
  });
}

// What he has done for a quest, and what he gets for it, is as it stands on its page.
void ReadsWhatIsSo(Witness& see) {
  const auto gold = std::make_shared<std::uint64_t>(0);
  // Copied when he asks for the reward, because the page may be gone by the time the quest is
  // reported as finished.
  const auto page = std::make_shared<hud::QuestWindow::Quest>();  // whose reward he takes
  see.EachFrame([&see, gold] { *gold = OwnOf(see).Gold; });
  see.Asks<net::ChooseQuestReward>(
      [&see, page](const net::ChooseQuestReward& ask) { *page = PageOf(see, ask.QuestId); });
  see.Hears<net::QuestChanged>([&see, gold, page](const net::QuestChanged& change) {
    const std::uint32_t id = change.Quest.QuestId;
    if (change.Change == net::QuestChanged::What::Finished && page->Id == id) {
      const std::uint64_t gained = OwnOf(see).Gold - *gold;
      const std::string text(
          std::string_view(hud::GroupedNumber(static_cast<std::int64_t>(gained))));
      // The space after the number keeps a shorter one from matching the head of a longer one:
      // \"50 \" isn't found in \"500 gold\", where \"50\" alone would be. A quest that brought no
      // gold isn't judged.
      if (see.IsQuiet() && gained != 0 && page->Money.find(text + " ") == page->Money.npos)
        see.Fail(fmt::format("Quest {} has brought {} gold, and was to bring {}", id, text,
                             page->Money));
    }
    if (change.IsGone()) return;
    const hud::QuestWindow::Quest now = PageOf(see, id);
    for (std::size_t i = 0; i < change.Quest.Goals.size(); ++i) {
      const net::QuestGoal& goal = change.Quest.Goals[i];
      const std::uint32_t count = goal.Counts.empty() ? 0 : goal.Counts[0];
      // A goal fails if the page has no row for it, if Done and Open agree, as they must be
      // opposites, or if its text doesn't begin with the count. For a count of 3 the text must
      // start with \"3 \", so \"30 \" fails. A row without a count text passes.
      if (i >= now.Goals.size() || now.Goals[i].Done == goal.Open ||
          (!now.Goals[i].Count.empty() &&
           !now.Goals[i].Count.starts_with(fmt::format("{} ", count))))
        see.Fail(fmt::format("Goal {} of quest {} stands at {}, and reads \"{}\"", i, id, count,
                             i < now.Goals.size() ? now.Goals[i].Count : "nothing"));
    }
  });
}

// Whatever somebody of the town answers is shown, with all that can be said to it.
void ReadsWhatIsSaid(Witness& see) {
  see.Hears<net::TalkPage>([&see](const net::TalkPage& page) {
    const auto& talk = see.Client.Get<features::NpcTalk>();
    const hud::GameHud* hud = HudOf(see);
    if (!talk.Current() || talk.IsEnding() || !hud || !hud->Npc || !see.IsQuiet()) return;
    const auto keys = hud->Npc->IsOpen() ? hud->Npc->NpcOptionKeys() : std::vector<std::string>();
    // Even a page without answers must show one option, hence the 1. The page's answers must come
    // first and in their order, while more may follow: with 2 answers and 3 options, the first 2
    // are compared. The size must be tested before std::equal, which is given no end for the shown
    // keys and would read past them if they were fewer.
    if (keys.size() < std::max<std::size_t>(1, page.AnswerKeys.size()) ||
        !std::equal(page.AnswerKeys.begin(), page.AnswerKeys.end(), keys.begin()))
      see.Fail(fmt::format("Somebody asks \"{}\" with {} answers, and {} are shown", page.TextKey,
                           page.AnswerKeys.size(), keys.size()));
    if (hud->Npc->Waits) see.Fail("Somebody has answered, and he can't go on");
  });
}

// Quests that do themselves end with the quest, by his hand, or with a reason.
void IsToldWhyItEnds(Witness& see) {
  see.EachFrame([&see, quest = 0u, lines = std::uint64_t{0}]() mutable {
    const auto& run = see.Client.Get<automation::AutoQuest>();
    const hud::GameHud* hud = HudOf(see);
    if (!hud || !hud->SystemLog) return;
    // Keeps the quest of the run, or 0 when none runs. A former value that isn't 0 next to a
    // present 0 marks the one frame in which the run ended.
    const std::uint32_t before =
        std::exchange(quest, run.IsAutoQuestRunning() ? run.Quest() : std::uint32_t{0});
    const std::uint64_t told = std::exchange(lines, hud->SystemLog->Lines().Added());
    // A run that goes straight on to another quest hasn't ended. A line added to the log since the
    // last look counts as the reason, whatever it says, and a hand that moved within the last
    // second counts as his own doing.
    if (before == 0 || quest != 0 || lines != told || !see.IsQuiet() || see.HandsIdle() < 1) return;
    const auto& finished = OwnOf(see).FinishedQuests;
    if (std::ranges::find(finished, before) == finished.end())
      see.Fail(fmt::format("Quest {} doesn't do itself any more, and he isn't told why", before));
  });
}

// Who was led to somebody speaks to him, once he sees him.
void SpeaksOnceHeIsThere(Witness& see) {
  using Kind = automation::QuestWalkGoal::Kind;
  see.EachFrame([&see, quest = 0u, hunts = false, lines = std::uint64_t{0}]() mutable {
    const auto& run = see.Client.Get<automation::AutoQuest>();
    const auto& talk = see.Client.Get<features::NpcTalk>();
    const hud::GameHud* hud = HudOf(see);
    if (!hud || !hud->SystemLog) return;
    const std::uint32_t before = std::exchange(quest, run.WalksFor());
    // Taken from the frame before, since the goal may be gone once the walk is over. A walk to a
    // hunt leads to nobody he could speak to.
    const bool hunted = std::exchange(hunts, run.Goal() && run.Goal()->Is == Kind::Hunt);
    const std::uint64_t told = std::exchange(lines, hud->SystemLog->Lines().Added());
    if (before != 0 && quest == 0 && !hunted && lines == told && see.IsQuiet() &&
        see.HandsIdle() > 1 && !run.IsAutoQuestRunning())
      see.Expect(fmt::format("He was led to somebody for quest {}, and speaks to him", before),
                 [&see, &talk] {
                   // A walk that is still going on fulfils this as well, as he isn't there yet.
                   return talk.IsPending() || talk.Current() ||
                          see.Client.Get<automation::MapWalker>().IsWalking();
                 });
  });
}

constexpr Rule Rows[] = {IsPaid,          FollowsWhatHeWants, HearsOfNewQuests,   ReadsWhatIsSo,
                         ReadsWhatIsSaid, IsToldWhyItEnds,    SpeaksOnceHeIsThere};

}  // namespace

// The rules above can't be named outside this namespace block, so one that isn't in Rows would not
// be reached through here.
std::span<const Rule> QuestRules() {
  return Rows;
}

}  // namespace dice
