/*
 * Carries chat between the session and the window. Send passes a typed line to the server and,
 * unless it goes to everybody, queues it in said_; the echo takes it from there and Say prints it
 * with its item. Lines of others come through Hear, which filters them. Both paths end in
 * OnChatLine, which builds the text and its link. Links are numbered entries of links_, found
 * again when tapped. OnSession must come before anything is sent or heard, as session_ is used
 * unchecked.
 */
#include "features/chat/chat.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/gui/gui.h"
#include "engine/log/app_log.h"
#include "engine/platform/dates.h"
#include "engine/platform/texts.h"
#include "features/items/item_info.h"
#include "features/messages/game_messages.h"
#include "features/messages/message_catalog.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "hud/hud_kit.h"
#include "hud/windows/chat/chat_kinds.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/academy.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "net/session/session_events.h"
#include "options/options_store.h"
#include "rules/laid_out.h"
#include "rules/things.h"
#include "world/entities/entity_manager.h"

namespace features {

using net::ChatKind;

namespace {

constexpr const char* Unknown = "???";
// Bounds the queue of sent lines as well as the links, so neither grows without end.
constexpr std::size_t MostLinks = 300;

// Line breaks, real and written ones, are taken out; other control letters become blanks.
void KeepOnOneLine(std::string& text) {
  // The search starts at the front each time because an erasure can join a new pair: two
  // backslashes followed by two n leave one backslash and one n, which must go as well.
  for (std::size_t at; (at = text.find("\\n")) != std::string::npos;) text.erase(at, 2);
  std::erase(text, '\n');
  // Where char is signed, the bytes of letters beyond ASCII are negative; without the cast they
  // would count as control letters and be blanked.
  std::ranges::replace_if(
      text, [](char letter) { return static_cast<unsigned char>(letter) < ' '; }, ' ');
}

// A length of 0 means that nothing is replaced and the name is inserted at Begin.
struct Bracket {
  std::size_t Begin, Length;
};

// Where a linked thing stands in a line. A speaker of another language calls it otherwise: then it
// is the only one in brackets. Of several nobody can tell, and its name comes at the end.
Bracket BracketOf(std::string& text, const std::string& name) {
  // The name comes with its brackets, so an exact match wins even if other brackets stand in the
  // line.
  if (const std::size_t own = text.find(name); own != std::string::npos) return {own, name.size()};
  const std::size_t open = text.find('['), close = text.find(']', open);
  const bool only = open != std::string::npos && close != std::string::npos &&
                    text.find('[', close) == std::string::npos;
  // In "sell [Schwert] now" the brackets stand at 5 and 13, which gives a begin of 5 and a length
  // of 9, both brackets included.
  if (only) return {open, close + 1 - open};
  if (!text.empty() && !text.ends_with(' ')) text += ' ';
  return {text.size(), 0};
}

}  // namespace

Chat::Chat(hud::HudKit& kit, const GameMessages& messages, options::OptionsStore& options,
           const engine::Clocks& time, const std::filesystem::path& folder)
    : Blocked(folder / "SRChattingBlockingList.dat"),
      kit_(kit),
      messages_(messages),
      options_(options),
      time_(time),
      window_(kit),
      drawers_(kit, window_) {
  Blocked.Read();
  // The window asks these handlers for every decision about membership, words and links, so they
  // are set before it is shown.
  window_.IsMember = [this](ChatKind kind) { return IsMember(kind); };
  window_.IsRefused = [this](std::string_view text) { return IsRefused(text); };
  window_.Command = [this](std::string_view line) { Command(line); };
  window_.OpenLink = [this](std::int64_t link) { ShowLink(link); };
  window_.Send = [this](const hud::ChatWindow::Message& message) { Send(message); };
  kit.Show(window_);
  kit.Show(drawers_);
}

void Chat::OnSession(net::GameSession& session) {
  session_ = &session;
  // Drops the handlers of the former session first; otherwise a line could be heard twice.
  heard_.clear();
  heard_.push_back(
      session.On<net::ChatLineReceived>([this](const net::ChatLineReceived& line) { Hear(line); }));
  heard_.push_back(session.On<net::ChatSent>([this](const net::ChatSent& sent) { Echo(sent); }));
  heard_.push_back(session.On<net::ChatRestricted>([this](const net::ChatRestricted& restricted) {
    engine::LogGame(fmt::format("CHATRESTRICT 0x302D {} s", restricted.Seconds));
    window_.Restrict(restricted.Seconds);
    // The window holds back its own input, but Whisper does not go through it and needs this time
    // to refuse.
    hushedUntil_ = time_.RealTime() + restricted.Seconds;
  }));
  heard_.push_back(session.On<net::ChatSettings>(
      [this](const net::ChatSettings& settings) { settings_ = settings; }));
  // Colours and time stamps belong to the session's settings, so a restart falls back to the
  // defaults until new ones arrive.
  heard_.push_back(
      session.On<net::SessionRestarted>([this](const net::SessionRestarted&) { settings_ = {}; }));
  heard_.push_back(session.On<net::ClearChat>([this](const net::ClearChat& clear) {
    // Bit i stands for the entry i of Kinds: a mask of 5 clears the first and the third.
    for (std::size_t i = 0; i < net::ClearChat::Kinds.size(); ++i)
      if (clear.Mask >> i & 1) window_.ClearKind(net::ClearChat::Kinds[i]);
  }));
}

void Chat::OnWorld(const world::Surroundings& around) {
  around_ = around;
  // OnOtherCharacter sets the flag and the exchange clears it, so the greeting comes once for a
  // character and not with each new world.
  if (std::exchange(greets_, false)) Greet();
}

// The game's own words, a line each.
void Chat::Greet() {
  std::string text(kit_.Skin().TextOr("UIIT_STT_STARTING_MSG", ""));
  // Here written breaks become real ones, since each part is to be a line of its own.
  for (std::size_t at; (at = text.find("\\n")) != std::string::npos;) text.replace(at, 2, "\n");
  for (const std::string_view line : engine::SplitLines(text))
    if (!engine::Trim(line).empty()) Tell(line);
}

void Chat::OnOtherCharacter() {
  greets_ = true;
  hushedUntil_ = 0;
  // lastLink_ is not reset with the links: numbers in older lines then lie outside the kept range
  // and open nothing, instead of opening a newer item.
  links_.clear();
  said_.clear();
  aliases_.clear();
}

void Chat::Send(const hud::ChatWindow::Message& message) {
  const Link* linked = Kept(message.Link);
  // The item is copied, because the queued line may outlast the link it came from.
  const auto item = linked ? linked->Item : std::nullopt;
  if (message.Kind != ChatKind::Global) {
    // The receiver is queued as the player sees him, while the server gets the real name from
    // aliases_. Say needs the shown one when the echo arrives.
    said_.push_back({message.Text, item, message.Receiver});
    if (said_.size() > MostLinks) said_.pop_front();
    const auto known = aliases_.find(message.Receiver);
    const std::string& name = known == aliases_.end() ? message.Receiver : known->second;
    session_->Send(net::SendChat{message.Kind, name, message.Text, item});
    return;
  }
  const gamedata::ReferenceData& data = kit_.Skin().Data().Data();
  // A line to everybody needs a bell that names its slot and count; without one nothing is sent.
  if (const net::InventoryItem* bell = Bell())
    session_->Send(net::SendWholeChat{
        // Bell returns an item only if its row was found, so the row is not tested again.
        bell->Count, bell->Slot, data.ObjectById(bell->RefId)->TypeWord(), message.Text, item});
}

const net::InventoryItem* Chat::Bell() const {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (!own) return nullptr;
  const gamedata::ReferenceData& data = kit_.Skin().Data().Data();
  // Takes the first bell in the inventory that is not laid out. The pointer leads into the
  // inventory and is meant for use at once, not for keeping.
  const auto bell = std::ranges::find_if(own->Inventory, [&](const net::InventoryItem& item) {
    const gamedata::ObjectRow* row = data.ObjectById(item.RefId);
    return row && rules::IsBell(*row) && !rules::IsLaidOut(*own, item.Slot);
  });
  return bell == own->Inventory.end() ? nullptr : &*bell;
}

bool Chat::IsMember(ChatKind kind) const {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  // Without a character no kind is open, not even those that need no membership.
  if (!own) return false;
  switch (kind) {
    case ChatKind::Party:
      return own->Party->InParty;
    case ChatKind::Guild:
      return own->Guild->InGuild;
    case ChatKind::Union:
      return own->Guild->InGuild && !own->Guild->UnionName.empty();
    case ChatKind::Academy:
      return own->Academy->InAcademy;
    case ChatKind::Global:
      return Bell() != nullptr;
    default:
      return true;
  }
}

bool Chat::IsRefused(std::string_view text) const {
  if (IsFilterOff()) return false;
  const gamedata::ReferenceData& data = kit_.Skin().Data().Data();
  return std::ranges::any_of(data.AbuseWords->Of(gamedata::AbuseWordRow::Place::Chat),
                             [text](const gamedata::AbuseWordRow& row) {
                               // A listed word also counts inside a longer one, whatever the case:
                               // "bar" would refuse "Barrel".
                               return engine::ContainsIgnoringCase(text, row.Word);
                             });
}

std::string Chat::SpeakerOf(const net::ChatMessage& message) const {
  if (!message.ById()) return message.Sender.empty() ? Unknown : message.Sender;
  if (message.SenderId == session_->OwnCharacter().UniqueId) return session_->OwnCharacter().Name;
  const world::EntityManager* registry = around_.Entities.Get();
  const auto* speaker = registry ? registry->Entities.Find(message.SenderId) : nullptr;
  return speaker ? speaker->Spawn.Name : Unknown;
}

// Who wears a job's suit speaks under his alias.
std::string Chat::DecorateSenderName(const net::ChatMessage& message, std::string name) const {
  // Kept apart from SpeakerOf, so that blocking, replies and Spoke work with the name and the
  // alias appears in the printed line alone.
  const world::EntityManager* registry = around_.Entities.Get();
  const auto* speaker =
      message.ById() && registry ? registry->Entities.Find(message.SenderId) : nullptr;
  return speaker && !speaker->Spawn.JobName.empty() ? "*" + speaker->Spawn.JobName : name;
}

void Chat::Hear(const net::ChatMessage& message) {
  if (message.Kind == ChatKind::Stall) return;  // has a place of its own
  const std::string speaker = SpeakerOf(message);
  const std::string& own = session_->OwnCharacter().Name;
  // The own line comes back as an echo already.
  if (message.ById() && speaker == own) return;
  // Comes before the whisper's steps: a blocked speaker must not become the one to reply to.
  if (Blocked.IsBlocked(message.Kind, speaker, own)) return;
  if (message.Kind == ChatKind::Whisper) {
    if (!options_.Current().Whispers) return;
    window_.AddWhisperPartner(speaker);
    window_.ReplyTo = speaker;
  }
  std::string text = message.Text;
  if (message.Kind == ChatKind::Entity)
    text = kit_.Skin().Data().LookUpTextOr(engine::Trim(text), text);
  Spoke.Raise({message.Kind, message.ById() ? message.SenderId : 0, speaker, text});
  const bool notice = message.Kind == ChatKind::Notice;
  if (notice) kit_.AddNotice(text);
  // The text is moved away here, so whatever reads it must come earlier. A notice has no sender.
  OnChatLine(message.Kind, notice ? std::string() : DecorateSenderName(message, speaker),
             std::move(text), false, message.Item);
}

// Echoes come in order; some lines have none.
Chat::Said Chat::TakeSaid(const net::ChatSent& sent) {
  // The first waiting line with the same text is taken, and those before it are dropped as having
  // no echo: with a, b and c waiting, an echo of b leaves c.
  const auto found = std::ranges::find(said_, sent.Text, &Said::Text);
  // An echo that matches nothing is printed from its own fields, without an item, and leaves the
  // queue alone.
  if (found == said_.end()) return {sent.Text, std::nullopt, sent.Receiver};
  Said said = std::move(*found);
  said_.erase(said_.begin(), found + 1);
  return said;
}

void Chat::Echo(const net::ChatSent& sent) {
  if (sent.Kind == ChatKind::Stall) return;
  if (sent.Result.Done()) return Say(sent);
  if (!said_.empty()) said_.pop_front();
  Tell(ReasonOf(sent));
}

std::string Chat::ReasonOf(const net::ChatSent& refused) const {
  constexpr std::uint8_t Refusals = 1;  // their category
  const std::uint16_t code = refused.Result.Code;
  // The server's text for the code goes first; the general reason of this category fills in when
  // there is none.
  std::string text = messages_.ServerTextOf(code);
  return text.empty() ? messages_.ReasonOf(Refusals, code) : text;
}

void Chat::TellNobody() {
  Tell(messages_.ServerTextOf(NobodyThere));
}

// Goes straight to the window, without sender, label or time stamp, in the colour of a notice.
void Chat::Tell(std::string_view text) {
  window_.AddLine(
      {.Kind = ChatKind::All, .Text = std::string(text), .Ink = hud::ColorOf(ChatKind::Notice)});
}

// As the player's own.
void Chat::Say(const net::ChatSent& sent) {
  const ChatKind kind = sent.Kind;
  const Said said = TakeSaid(sent);
  // If "Anna" is shown as "*Fox", the whisper goes to Anna but is printed under "*Fox". Without an
  // alias the server's spelling of the receiver is used.
  const std::string& receiver = aliases_.contains(said.Receiver) ? said.Receiver : sent.Receiver;
  if (kind == ChatKind::Whisper) window_.AddWhisperPartner(receiver);
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  const std::string name = own ? own->Name : std::string();
  // Hear drops the own line before it raises Spoke, so the player's open speech is announced here.
  if (own && (kind == ChatKind::All || kind == ChatKind::GameMaster))
    Spoke.Raise({kind, own->UniqueId, name, sent.Text});
  OnChatLine(kind, kind == ChatKind::Whisper ? receiver : name, sent.Text, true, said.Item);
}

engine::Color Chat::InkOf(ChatKind kind, bool sent) const {
  // The first colour set for this kind and direction wins; a kind may thus look different when
  // sent and when received.
  for (const net::ChatSettings::Ink& ink : settings_.Inks)
    if (ink.Kind == kind && ink.Sent == sent) return engine::Color::Argb(ink.Color);
  return hud::ColorOf(kind);
}

void Chat::OnChatLine(ChatKind kind, const std::string& sender, std::string text, bool sent,
                      const std::optional<net::InventoryItem>& item) {
  // Must precede the search for the link, since taking out letters afterwards would shift its
  // place.
  KeepOnOneLine(text);
  const bool plain = kind == ChatKind::GameMaster && text.starts_with(';');
  // A game master's line that begins with a semicolon is shown without it as ordinary chat, in
  // that kind's default colour and not in one from the settings.
  if (plain) {
    text.erase(0, 1);
    kind = ChatKind::All;
  }
  const std::string stamp = settings_.TimeStamp
                                ? engine::FormatDate(engine::LocalDate(time_.Date()), "[HH:mm] ")
                                : std::string();
  hud::ChatWindow::Line line{.Kind = kind,
                             .Text = stamp + sender + LabelOf(kind, sent, kit_.Skin()) + " ",
                             .Ink = plain ? hud::ColorOf(kind) : InkOf(kind, sent)};
  if (item) {
    const std::string name = "[" + ItemName(kit_.Skin().Data(), *item) + "]";
    const auto [begin, length] = BracketOf(text, name);
    text.replace(begin, length, name);
    // Begin counts within the message, the link within the whole line: behind a prefix of 10, a
    // name of 7 at 5 runs from 15 to 22, the end excluded. This relies on line.Text still holding
    // the prefix alone.
    line.LinkBegin = static_cast<std::uint32_t>(line.Text.size() + begin);
    line.LinkEnd = line.LinkBegin + static_cast<std::uint32_t>(name.size());
    line.Link = Keep({*item, {}});
  }
  line.Text += text;
  window_.AddLine(std::move(line));
}

void Chat::Type(std::string line, bool sends) {
  window_.SetInput(std::move(line));
  if (sends) window_.SendInput();
}

void Chat::WhisperTo(const std::string& name, const std::string& shown) {
  // A name that is shown as it is needs no alias.
  if (shown.empty() || shown == name) return window_.WhisperTo(name);
  aliases_[shown] = name;
  window_.WhisperTo(shown);
}

std::string Chat::Whisper(const std::string& name, const std::string& text) {
  const hud::SkinPainter& skin = kit_.Skin();
  // Returns the reason for a refusal, or an empty text once the line went to Send. Send makes
  // neither check itself, so both stand here.
  if (time_.RealTime() < hushedUntil_) return std::string(skin.Text("UIIT_MSG_CANT_CHATTING"));
  if (IsRefused(text)) return std::string(skin.Word("These words are not allowed."));
  Send({.Kind = ChatKind::Whisper, .Receiver = name, .Text = text});
  return {};
}

void Chat::SpeakToEverybody() {
  window_.SpeakTo(ChatKind::Global);
  window_.OpenInput();
}

void Chat::AddTapLine(ChatKind kind, std::string text, std::string_view part,
                      std::function<void()> tapped) {
  hud::ChatWindow::Line line{.Kind = kind, .Text = std::move(text), .Ink = InkOf(kind, false)};
  // If the part is not in the text, the line appears without a link and the action is dropped.
  if (const std::size_t begin = line.Text.find(part); begin != std::string::npos) {
    line.LinkBegin = static_cast<std::uint32_t>(begin);
    line.LinkEnd = static_cast<std::uint32_t>(begin + part.size());
    line.Link = Keep({{}, std::move(tapped)});
  }
  window_.AddLine(std::move(line));
}

std::int64_t Chat::Keep(Link link) {
  links_.push_back(std::move(link));
  // Each link adds one number, so the newest number belongs to the last entry. Kept counts back
  // from there and relies on links leaving at the front alone.
  if (links_.size() > MostLinks) links_.pop_front();
  return ++lastLink_;
}

const Chat::Link* Chat::Kept(std::int64_t link) const {
  // With 300 links kept and 305 as the last number, link 305 has age 0 and index 299, link 6 has
  // age 299 and index 0, and link 5 is gone. Zero and below mean no link.
  const std::int64_t age = lastLink_ - link;
  if (link <= 0 || age < 0 || age >= static_cast<std::int64_t>(links_.size())) return nullptr;
  return &links_[links_.size() - 1 - static_cast<std::size_t>(age)];
}

void Chat::LinkItemToChat(const net::InventoryItem& item) {
  // The link is stored before the window can refuse it; a refusal just uses up a number.
  if (!window_.LinkItem(Keep({item, {}}), ItemName(kit_.Skin().Data(), item)))
    Tell(kit_.Skin().Word("Only one thing can be linked in a line."));
}

void Chat::ShowLink(std::int64_t link) {
  const Link* kept = Kept(link);
  if (!kept) return;
  // The action is copied before it runs, as it may add links itself and push its own entry out of
  // links_.
  if (!kept->Item) return std::function(kept->Tapped)();
  const net::InventoryItem& item = *kept->Item;
  const engine::Gui* gui = engine::Gui::Current();
  if (!gui) return;
  const engine::Vec2 finger = gui->Pointer();
  // The tooltip is placed by a rectangle, so the finger's position is given as one of size 1 by 1.
  kit_.Tooltip->Show(*gui, {finger.x, finger.y, 1, 1}, kit_.ItemLines(item), {});
}

}  // namespace features
