/*
 * Turns what the server says in codes and keys into words, and shows them in the system log, as
 * large notices or in both. Session handlers and three hooks on the kit end in the same few
 * methods: a category and code lead through the catalog to a key, the key leads through the game
 * data to a text, and the text goes to a panel. The session handlers last as long as the
 * subscriptions in heard_, which a new session replaces.
 */
#include "features/messages/game_messages.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/platform/text_format.h"
#include "features/messages/message_catalog.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/panels/casting/casting_bar.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/quick_slots/quick_slots_panel.h"
#include "hud/windows/chat/chat_window.h"
#include "net/records/game_events.h"
#include "net/records/messages.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace features {
namespace {

constexpr int Requests = 5;  // a kind of lines in the system log

}  // namespace

GameMessages::GameMessages(const gamedata::GameDataContext& data, hud::HudKit& kit)
    : data_(data), log_(kit), notices_(kit) {
  // The hooks keep the address of this object, so it has to stay in place for as long as the kit
  // may call them.
  kit.AddSystemLogLine = [this](std::string_view text, int kind) {
    AddSystemLogLine(std::string(text), kind);
  };
  kit.AddNotice = [this](std::string_view text) {
    notices_.Add(std::string(text), hud::NoticesPanel::Notice);
  };
  // The kit passes plain ints, which are cut to 8 and 16 bits here: a category of 257 would arrive
  // as 1.
  kit.ShowGameMessage = [this](int category, int code) {
    ShowGameMessage(static_cast<std::uint8_t>(category), static_cast<std::uint16_t>(code));
  };
}

void GameMessages::OnSession(net::GameSession& session) {
  // The subscriptions kept here belong to one session at a time, so those of the one before go
  // first.
  heard_.clear();
  heard_.push_back(session.On<net::CodedMessage>([this](const net::CodedMessage& message) {
    ShowGameMessage(message.Category, message.Code);
  }));
  heard_.push_back(session.On<net::RequestRefused>([this](const net::RequestRefused& refused) {
    ShowGameMessage(refused.Category, refused.Code);
  }));
  // A code for which no text comes out is passed over in silence, unlike a refusal, which falls
  // back on general words.
  heard_.push_back(session.On<net::ServerText>([this](const net::ServerText& message) {
    if (const std::string text = ServerTextOf(message.Code); !text.empty()) Tell(text);
  }));
  heard_.push_back(session.On<net::SystemText>([this](const net::SystemText& message) {
    AddSystemLogLine(TextOf(message.Key, {message.Argument}));
  }));
  heard_.push_back(session.On<net::NumberNotice>([this](const net::NumberNotice& notice) {
    constexpr std::uint8_t AlsoNotice = 255;
    const std::string text = TextOf(notice.Key, {std::to_string(notice.Number)});
    // 255 is no kind of line but a mark for both places: it goes through Tell as a line of kind 0
    // and a warning. Anything else, say 5, is the kind of a line that goes to the log alone.
    notice.LogKind == AlsoNotice ? Tell(text) : AddSystemLogLine(text, notice.LogKind);
  }));
  heard_.push_back(session.On<net::CodedNotice>([this](const net::CodedNotice& notice) {
    AddSystemLogLine(
        TextOf("TVM_CODED_NOTICE", {std::to_string(notice.Kind), std::to_string(notice.Value)}));
  }));
  heard_.push_back(session.On<net::EventPhase>(
      [this](const net::EventPhase& event) { ShowEventStartEnd(event); }));
  // Tells of a season event that began before the player came in. It goes to the log alone, while
  // a start that happens during play is also shown large.
  heard_.push_back(session.On<net::EventsRunning>([this](const net::EventsRunning& running) {
    if (std::ranges::count(running.Events, net::SeasonEvent) > 0)
      AddSystemLogLine(TextOf("UIIT_MSG_EVENT_START"));
  }));
  heard_.push_back(session.On<net::Punished>(
      [this](const net::Punished& notice) { ShowPunishmentNotice(notice); }));
}

void GameMessages::OnHud(hud::GameHud& hud) {
  // The panel asks these questions later, when the chat, slots or casting bar may not exist: then
  // the answer is false or an empty rectangle. They hold the hud by reference, so they must not be
  // asked once it is gone.
  log_.Hidden = [&hud] { return hud.Chat && hud.Chat->Unfolded; };
  log_.KeptFree = [&hud] { return hud.DraughtSlots ? hud.DraughtSlots->DrawnAt : engine::Rect{}; };
  log_.InFront = [&hud] { return hud.Casting ? hud.Casting->DrawnAt : engine::Rect{}; };
  hud.SystemLog = log_;
  hud.Notices = notices_;
}

void GameMessages::AddSystemLogLine(std::string text, int kind) {
  log_.Add(std::move(text), kind);
}

void GameMessages::AutoHuntSay(const std::string& text, engine::Color ink) {
  log_.Add(text, hud::SystemLogPanel::General, ink);
  engine::LogGame("MACRO says " + text);
}

void GameMessages::AddNoticeLine(std::string text) {
  notices_.Add(std::move(text), hud::NoticesPanel::Warning);
}

void GameMessages::Tell(const std::string& text) {
  AddSystemLogLine(text);
  AddNoticeLine(text);
}

std::string GameMessages::TextOf(std::string_view key, Values values) const {
  return engine::FillText(data_.LookUpTextOr(key, ""), values);
}

void GameMessages::ShowEventStartEnd(const net::EventPhase& event) {
  using enum net::EventPhase::Step;
  // Other events, and other steps of this one, pass without a word.
  if (event.Event == net::SeasonEvent && (event.Phase == Start || event.Phase == End))
    Tell(TextOf(event.Phase == Start ? "UIIT_MSG_EVENT_START" : "UIIT_MSG_EVENT_END"));
}

// With the hour as a clock of twelve hours shows it, but for midnight.
void GameMessages::ShowPunishmentNotice(const net::Punished& notice) {
  using enum net::Punished::What;
  if (notice.Block != Chat && notice.Block != Trade) return;
  const int hour = notice.Hour();
  // Hour 15 gives the afternoon word and 3, hour 12 gives the afternoon word and 12, and hour 0
  // the forenoon word and 0.
  const std::string half =
      TextOf(hour < 12 ? "UIIT_STT_LETTER_FORENOON" : "UIIT_STT_LETTER_AFTEMOON");
  const std::string text = TextOf(
      notice.Block == Chat ? "UIIT_MSG_GM_PUNISHMENT_CHAT_BLOCK"
                           : "UIIT_MSG_GM_PUNISHMENT_TRADE_BLOCK",
      {std::to_string(notice.Year()), std::to_string(notice.Month()), std::to_string(notice.Day()),
       half, std::to_string(hour > 12 ? hour - 12 : hour), std::to_string(notice.Minute())});
  AddNoticeLine(text);
  AddSystemLogLine(text, Requests);
}

// That something was refused is said even where the words are missing.
std::string GameMessages::ReasonOf(std::uint8_t category, std::uint16_t code, Values values) const {
  // An entry with an empty key asks for silence and ends here, as 4/0x3006 does. A code without an
  // entry, and one whose text is missing, both go on to the general words below.
  const GameMessage* message = FindGameMessage(category, code);
  if (message && message->Key.empty()) return {};
  std::string text = message ? TextOf(message->Key, values) : std::string();
  if (!text.empty()) return text;
  // The numbers let an unknown refusal be found again: category 7 with code 0xAB ends in
  // "(7/0x00AB)".
  return fmt::format("{} ({}/0x{:04X})", data_.LookUpTextOr("TVM_REFUSED", "This is not possible."),
                     category, code);
}

// The level text gets 10 whatever argument the caller passes; other codes get the argument as it
// is.
std::string GameMessages::ServerTextOf(std::uint16_t code, const std::string& argument) const {
  // That one comes without its number.
  return TextOf(KeyOfServerText(code), {code == NeedsLevel ? "10" : argument});
}

void GameMessages::ShowGameMessage(std::uint8_t category, std::uint16_t code, Values values) {
  std::string text = ReasonOf(category, code, values);
  if (text.empty()) return;
  const GameMessage* message = FindGameMessage(category, code);
  // The notice takes a copy before the log line takes the text by move; the other way round the
  // notice could come out empty. A code without an entry goes to the log alone.
  if (message && message->AsNotice) AddNoticeLine(text);
  AddSystemLogLine(std::move(text), hud::SystemLogPanel::Message);
}

}  // namespace features
