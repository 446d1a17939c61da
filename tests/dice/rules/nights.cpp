/*
 * Judges the power saving screen in three ways: by timers, whether it goes dark when it should; by
 * the journal, whether what is said in the dark is kept; and by the painted summary, whether its
 * numbers fit what was counted between falling asleep and waking. All three take the darkness from
 * the same flag of the view. The timers and the summary work on changes from one frame to the
 * next, so their hooks have to run without gaps.
 */
#include <algorithm>
#include <cctype>
#include <fmt/format.h>
#include <map>
#include <optional>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/powersave/sleep_journal.h"
#include "dice/rules.h"
#include "engine/core/clock.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/phone/phone_layer.h"
#include "features/chat/chat.h"
#include "gamedata/store/game_data_context.h"
#include "net/records/own_character.h"
#include "world/terrain/view_state.h"

// The dark screen: when it comes, what it keeps, and what it tells in the morning.
namespace dice {
namespace {

bool IsDark(Witness& see) {
  return see.Client.Get<world::ViewState>().PowerSaveOn;
}
std::string_view TextOf(Witness& see, std::string_view key) {
  return see.Client.Get<gamedata::GameDataContext>().LookUpText(key);
}

// It comes by itself once nobody has touched anything for as long as he has said, and not before.
void FallsAsleepInTime(Witness& see) {
  // Each is the last moment at which something held the sleep back, so the time since then is how
  // long it has been absent.
  struct Times {
    double Touched, Harmed, Awake;
    double Idle;  // he didn't hunt, or slept: only then does his time begin anew
    bool Dark;
  };
  // All begin at the present, so no sleep is due before a whole wished time has passed.
  see.EachFrame([&see, last = Times{see.Now(), see.Now(), see.Now(), see.Now(), false}]() mutable {
    constexpr double Minute = 60, Slack = 20, Own = 2, Warning = 14;
    const auto& input = see.Client.Engine().Inputs();
    const bool away = see.Client.Engine().Phone().IsPaused();  // it takes a finger to come back
    if (away || !input.GuiEvents().empty() || !input.Touches().empty()) last.Touched = see.Now();
    if (away || !see.IsQuiet()) last.Harmed = see.Now();
    const auto& macro = see.Client.Get<automation::HuntSettings>().Macro();
    const bool hunts = see.Client.Get<automation::AutoHunt>().Engine().IsHunting();
    const bool may = hunts && see.Client.Get<automation::HuntRights>().PremiumSeconds() > 0;
    // The two differ when sleep is allowed late. If he has hunted untouched for 600 s and the mode
    // is switched on now, `untouched` is 600 and `rests` is 0: the screen may go dark once the 14
    // s of warning are over.
    const double rests = see.Now() - std::max(last.Touched, last.Awake);
    const double untouched = see.Now() - std::max(last.Touched, last.Idle);
    const double wished = macro.SleepMinutes * Minute;
    // The exchange gives the old state and stores the new one, which is read after it, so this is
    // true in the first dark frame alone.
    const bool fell = !std::exchange(last.Dark, IsDark(see)) && last.Dark;
    // A hand within the last 2 s may have darkened the screen, and then it didn't come by itself.
    // With 5 minutes wished, anything under 280 s untouched is too early.
    if (fell && see.HandsIdle() > Own && see.IsQuiet() &&
        (!may || !macro.SleepMode || untouched < wished - Slack || rests < Warning))
      see.Fail(fmt::format("The screen goes dark by itself after {:.0f} s, and he has said {}",
                           std::min(rests, untouched),
                           macro.SleepMode ? fmt::format("{}", wished) : "never"));
    // Has to come after the times above are taken: in the frame in which it goes dark, both would
    // otherwise be 0 and every sleep too early.
    if (!hunts || last.Dark) last.Idle = see.Now();
    if (!may || !macro.SleepMode || last.Dark) last.Awake = see.Now();
    // Late only after 320 s for a wish of 5 minutes, and only if it was quiet and allowed for as
    // long. While it is dark or not allowed, Awake is the present and nothing is due.
    if (std::min(rests, see.Now() - std::max(last.Harmed, last.Awake)) > wished + Slack)
      see.Fail(fmt::format("Nobody has touched anything for {:.0f} s, and the screen still shines",
                           rests));
  });
}

// Whatever is said to him in the dark he finds there.
void KeepsWhatIsSaid(Witness& see) {
  see.Keep(see.Client.Get<features::Chat>().Spoke.Subscribe([&see](const auto& spoken) {
    const std::string& own = see.Client.Session().OwnCharacter().Name;
    if (!IsDark(see) || spoken.Speaker.empty() || spoken.Speaker == own ||
        !automation::SleepMessageLog::IsLoggedChannel(spoken.Kind))
      return;
    // Compares only the first 20 bytes, so an entry that goes on differently after them still
    // counts. Name and text are copied, as the condition may be asked after the message is gone.
    see.Expect("The dark screen keeps what " + spoken.Speaker + " has said",
               [&see, name = spoken.Speaker, text = spoken.Text.substr(0, 20)] {
                 const auto& all = see.Client.Get<automation::SleepJournal>().MessageLog.Entries;
                 return std::ranges::any_of(all, [&](const automation::SleepMessage& one) {
                   return one.Name == name && one.Text.starts_with(text) && !one.Outgoing;
                 });
               });
  }));
}

// What the journal has counted, by the rows of the summary.
using Counts = std::map<std::string_view, std::int64_t>;
// The keys do double duty: they join the counts of different frames, and they are the text keys by
// which the labels are found in the summary.
Counts CountsOf(const automation::SleepJournal& journal) {
  return {{"TVM_PS_KILLS", journal.HuntStats.Kills},
          {"TVM_PS_GOLD", journal.HuntStats.GoldGained(journal.Progress)},
          {"TVM_PS_SP", journal.HuntStats.SpGained(journal.Progress)},
          {"TVM_SLEEP_WAKE_ITEMS", journal.HuntStats.ItemsPicked},
          {"TVM_SLEEP_MY_DEATHS", journal.EventLog.OwnDeaths},
          {"TVM_SLEEP_TAB_MESSAGES", journal.MessageLog.ReceivedCount},
          {"TVM_SLEEP_WAKE_UNIQUES", journal.UniqueCount}};
}

// Drops whatever isn't a digit: "1,234" gives 1234, "-1,200" gives -1200, and a text without
// digits 0. Two numbers in one text would run together.
std::int64_t NumberIn(std::string_view text) {
  std::int64_t number = 0;
  for (const char letter : text)
    if (std::isdigit(static_cast<unsigned char>(letter))) number = number * 10 + (letter - '0');
  return text.starts_with('-') ? -number : number;
}

// All that a line of finds names: "Red Draught x3, Ring x1".
std::int64_t PiecesIn(std::string_view text) {
  // Cuts from each " x" to the next comma: " x3" and " x1" give 4 in the example above. After the
  // last one there is no comma, and the cut runs to the end of the text.
  std::int64_t pieces = 0;
  for (std::size_t at = text.find(" x"); at != text.npos; at = text.find(" x", at + 1))
    pieces += NumberIn(text.substr(at, text.find(',', at) - at));
  return pieces;
}

// In the morning he is told what has come since he fell asleep.
class MorningJudge {
 public:
  explicit MorningJudge(Witness& see) : see_(see) {}

  void Look() {
    const auto& journal = see_.Client.Get<automation::SleepJournal>();
    const Counts now = CountsOf(journal);
    const bool dark = IsDark(see_);
    if (std::exchange(dark_, dark) != dark) {
      if (dark) {
        since_ = see_.Now();
        whose_ = journal.SessionName();
        // The change falls somewhere between two looks, so the counts of both sides are kept and
        // later give a range instead of one number.
        asleep_ = {before_, now};
      } else {
        woke_ = {before_, now};
        // The waking frame already takes one off below, so the summary is read two frames after
        // it.
        looks_ = 3;  // frames until it shows
      }
    }
    // Has to stay behind the change above, which needs the counts of the frame before.
    before_ = now;
    // Nothing is read if he is asleep again by then, or if the journal belongs to another name
    // than at the start.
    if (looks_ > 0 && --looks_ == 0 && !dark && whose_ == journal.SessionName()) Read();
  }

 private:
  void Read() {
    const auto picture = see_.Client.Engine().Interface().RepaintAgain();
    const auto find = [&](std::string_view text) {
      return std::ranges::find(picture, text, &engine::GuiShown::What);
    };
    // Who has only glanced at it, or was woken by something else, is told nothing.
    const auto title = find(TextOf(see_, "TVM_SLEEP_WAKE_TITLE"));
    if (title == picture.end()) return;
    for (const auto& [key, then] : asleep_.first) {
      // Searches from the title on, so the same word painted before the summary isn't taken for
      // its label. A row that isn't there is passed over.
      const auto label = std::find_if(title, picture.end(), [&](const engine::GuiShown& one) {
        return one.What == TextOf(see_, key);
      });
      if (label == picture.end()) continue;
      // The value is the first text to the right of the label whose centre lies less than 6 above
      // or below the label's.
      const auto value = std::find_if(title, picture.end(), [&](const engine::GuiShown& one) {
        return !one.What.empty() && &one != &*label && one.At.x > label->At.x &&
               std::abs(one.At.Center().y - label->At.Center().y) < 6;
      });
      if (value == picture.end()) continue;
      const std::int64_t told = NumberIn(value->What);
      // With 10 and 11 around falling asleep, and 50 and 52 around waking, the differences run
      // from 39 to 42: 41 is right, 43 isn't. All four are needed, as a count like gold can fall
      // too, and then other pairs are the outermost.
      const auto [least, most] =
          std::minmax({woke_.first.at(key) - asleep_.second.at(key), woke_.second.at(key) - then,
                       woke_.second.at(key) - asleep_.second.at(key), woke_.first.at(key) - then});
      if (told < least || told > most)
        see_.Fail(fmt::format("In the morning he reads \"{} {}\", and it was {}", label->What,
                              value->What, most));
    }
    // A line of finds may name fewer pieces than were picked up, but not more. The widest span of
    // the counts is taken, so a find in the very frame of the change isn't held against it.
    for (auto one = title; one != picture.end(); ++one)
      if (const std::int64_t pieces = PiecesIn(one->What);
          pieces >
              woke_.second.at("TVM_SLEEP_WAKE_ITEMS") - asleep_.first.at("TVM_SLEEP_WAKE_ITEMS") &&
          one->What.find(" x") != std::string::npos)
        see_.Fail(fmt::format(
            "In the morning he reads \"{}\", and has found {} since he slept", one->What,
            woke_.second.at("TVM_SLEEP_WAKE_ITEMS") - asleep_.first.at("TVM_SLEEP_WAKE_ITEMS")));
  }

  Witness& see_;
  bool dark_ = false;
  double since_ = 0;
  int looks_ = 0;
  std::string whose_;
  Counts before_;
  std::pair<Counts, Counts> asleep_, woke_;  // in the frame before, and then
};

void TellsOfTheNight(Witness& see) {
  const auto judge = std::make_shared<MorningJudge>(see);
  see.EachFrame([judge] { judge->Look(); });
}

constexpr Rule Rows[] = {FallsAsleepInTime, KeepsWhatIsSaid, TellsOfTheNight};

}  // namespace

std::span<const Rule> NightRules() {
  return Rows;
}

}  // namespace dice
