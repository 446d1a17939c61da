/*
 * Collects the texts that have newly appeared in the HUD and lets rules search them for a short
 * while afterwards. Look compares the logs, the notices and the question box with what it
 * remembers of them and stores what is new with its time. Has and ChatLines then search that
 * store, so they know nothing of a text until Look has run.
 */
#include "dice/rules/read_lately.h"

#include <algorithm>
#include <utility>

#include "app/world/world_hud.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/chat/chat_window.h"

namespace dice {

void ReadLately::Add(double now, int kind, const std::string& text) {
  if (!text.empty()) lines_.push_back({now, kind, text});
}

void ReadLately::Look(Witness& see) {
  constexpr double Lately = 1.5;  // seconds
  const double now = see.Now();
  while (!lines_.empty() && lines_.front().At < now - Lately) lines_.pop_front();
  const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
  if (!hud || !hud->Chat || !hud->SystemLog) return;
  const auto take = [&](const hud::LogPanel& log, std::uint64_t& known, bool chat) {
    // The total has grown by the new lines, but the log may hold fewer. If it went from 100 to 130
    // and 20 lines are held, fresh is 20, and the loop starts at 0 instead of below it.
    const std::uint64_t fresh =
        std::min<std::uint64_t>(log.Added() - std::exchange(known, log.Added()), log.Count());
    for (std::size_t at = log.Count() - fresh; at < log.Count(); ++at)
      Add(now, chat ? log.At(at).Kind : System, log.At(at).Text);
  };
  take(hud->SystemLog->Lines(), logged_, false);
  take(hud->Chat->Lines(), chatted_, true);
  for (const int kind : {0, 1, 2}) {
    const std::string& text = hud->Notices->TextOf(static_cast<hud::NoticesPanel::Kind>(kind));
    if (std::exchange(notices_[kind], text) != text) Add(now, Notice, text);
  }
  const std::string asked = hud->Questions.BoxText();
  if (std::exchange(question_, asked) != asked) Add(now, Question, asked);
}

bool ReadLately::Has(std::string_view text, std::string_view other) const {
  const auto says = [text, other](const std::string& words) {
    return words.find(text) != std::string::npos && words.find(other) != std::string::npos;
  };
  // A notice that comes once more looks as before.
  return std::ranges::any_of(lines_, says, &Line::Text) || std::ranges::any_of(notices_, says);
}

int ReadLately::ChatLines(int kind, std::string_view one, std::string_view other) const {
  return static_cast<int>(std::ranges::count_if(lines_, [&](const Line& line) {
    // Lines from elsewhere have negative kinds, so this first test keeps them out even when any
    // kind of chat will do.
    return line.Kind >= 0 && (kind < 0 || line.Kind == kind) &&
           line.Text.find(one) != std::string::npos && line.Text.find(other) != std::string::npos;
  }));
}

}  // namespace dice
