/*
 * Carries on a talk about one quest with somebody in town, on top of an Errand that does the
 * walking, greeting and waiting. Begin notes the quest and gives the errand Speak as its deed,
 * which Step then has called when the next line is due. Speak answers one line of the current page
 * at a time and never says Done, so the visit lasts until no line fits, the errand gives up or the
 * caller ends it.
 */
#include "automation/quest/quest_visit.h"

#include "automation/walk/map_walker.h"
#include "features/npc/npc_menu.h"
#include "features/own/own_character.h"
#include "features/quests/quest_talks.h"
#include "features/quests/quest_texts.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_search.h"

namespace automation {

using features::QuestTalkKind;

namespace {

constexpr int Attempts = 3;

}  // namespace

// A page that is heard cuts the errand's wait short, so the next line follows after a breath
// instead of the full time allowed for an answer.
QuestVisit::QuestVisit(const Services& services)
    : services_(services),
      errand_(services.Errand),
      heard_(services.Pages.Heard.Subscribe([this] { errand_.HearAnswer(); })) {}

void QuestVisit::OnWorld(const world::Surroundings& around) {
  around_ = around;
  errand_.OnWorld(around);
}

void QuestVisit::OnLeaveWorld() {
  around_ = {};
  errand_.OnLeaveWorld();
}

void QuestVisit::Greet(std::uint32_t whom) {
  if (!around_.Entities) return;
  const std::uint32_t him = world::NearestEntityWithRef(*around_.Entities, whom);
  if (him != 0) services_.Errand.Walker.Greet(him, true);
}

void QuestVisit::Begin(std::uint32_t whom, QuestTalkKind kind, std::string_view quest, double now) {
  kind_ = kind;
  quest_ = quest;
  chosen_ = false;
  asked_ = 0;
  // With IsOpen empty the errand doesn't choose the option itself but goes straight to Speak,
  // which does so when no page is there.
  errand_.Begin({.Whom = whom,
                 .Option = net::TalkOption::Quests,
                 .IsOpen = {},
                 .Act = [this] { return Speak(); }},
                now);
}

Errand::State QuestVisit::Step(double now) {
  const Errand::State state = errand_.Step(now);
  // Only a missing page leaves asked_ at 4, for Speak clears it as soon as there is one. So a
  // refusal with that count means that nobody answered.
  return state == Errand::State::Refused && asked_ > Attempts ? Errand::State::Silent : state;
}

Errand::Deed QuestVisit::Speak() {
  const features::QuestTalks::Answers* page = services_.Pages.Page();
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!page || !own) {
    // Three calls in a row without a page go on waiting, with asked_ at 0, 1 and 2; the fourth
    // fails.
    if (asked_++ == Attempts) return Errand::Deed::Fails;
    // Whoever offers nothing else has begun by himself.
    if (asked_ > 1 || !services_.Pages.IsAsked())
      services_.Errand.Menu.Choose(net::TalkOption::Quests);
    return Errand::Deed::Asked;
  }
  asked_ = 0;
  const auto find = [&](QuestTalkKind kind) {
    return features::PickQuestOption(services_.Data, *own, page->Keys, kind, quest_);
  };
  QuestTalkKind said = kind_;
  int line = find(said);
  // A confirming line is taken only after a line of this quest, since before that it could belong
  // to something else. Setting said here keeps the log true to what was picked.
  if (line < 0 && chosen_) line = find(said = QuestTalkKind::Confirm);
  if (line < 0) return Errand::Deed::Fails;
  chosen_ = true;
  const auto at = static_cast<std::size_t>(line);
  const std::string& key = page->Keys[at];
  features::LogQuestOption(said, quest_, line, features::QuestText(services_.Data, key), key);
  services_.Pages.AnswerNpcTalkPage(page->Numbers[at]);
  return Errand::Deed::Asked;
}

}  // namespace automation
