/*
 * Carries chat lines between the session and the chat window. A received line passes Hear(), which
 * finds the speaker and drops blocked ones; a sent one is shown when the server's answer reaches
 * Echo(), or at once if there is no world to send it to. Both ways end in OnChatLine(), which
 * tidies the text and sets the link to a thing. Linked things are kept in links_ under rising
 * numbers, by which ShowLink() finds them again. hud_ is set from OnHud() until OnLeaveWorld();
 * helpers such as SpeakerOf() and Carry() use it untested and rely on their callers.
 */
#include "features/social/chat.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/gui/gui.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/texts.h"
#include "features/items/item_info.h"
#include "features/social/chat_commands.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/windows/chat/chat_drawers.h"
#include "hud/windows/chat/chat_kinds.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"

namespace features {

using net::ChatKind;

namespace {

constexpr const char* kUnknown = "???";
// Beyond this the oldest thing gives way, and a tap on its link shows nothing.
constexpr std::size_t kMostLinks = 300;

// Line breaks, real and written ones, are taken out; other control letters become blanks.
void KeepOnOneLine(std::string& text) {
  // The search begins at the front again after each removal, because taking out a pair can form a
  // new one: \\nn loses the \n in its middle, and the \n that is left goes as well.
  for (std::size_t at; (at = text.find("\\n")) != std::string::npos;) text.erase(at, 2);
  std::erase(text, '\n');
  // Real line breaks have to be gone by now, or they would become blanks too. The cast spares the
  // bytes of UTF-8 letters, which are 0x80 and above: where char is signed they are negative and
  // would count as less than a blank.
  std::ranges::replace_if(
      text, [](char letter) { return static_cast<unsigned char>(letter) < ' '; }, ' ');
}

}  // namespace

Chat::Chat(options::OptionsStore& options, const engine::PhoneLayer& phone)
    : Blocked(phone.Folders().persistent / "SRChattingBlockingList.dat"),
      options_(options),
      phone_(phone) {
  Blocked.Read();
}

void Chat::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::ChatLineReceived>([this](const net::ChatLineReceived& line) { Hear(line); }));
  heard_.push_back(session.On<net::ChatSent>([this](const net::ChatSent& sent) { Echo(sent); }));
  heard_.push_back(session.On<net::ChatRestricted>([this](const net::ChatRestricted& restricted) {
    if (hud_ && hud_->Chat) hud_->Chat->Restrict(restricted.Seconds);
  }));
}

void Chat::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  auto window = std::make_shared<hud::ChatWindow>(hud.Skin(), hud.Layout);
  const net::OwnCharacterState* own = hud.OwnCharacter();
  const std::string name = own ? own->Name : std::string();
  // A new HUD for the same character goes on from the former window, which is why window_ outlasts
  // OnLeaveWorld(). For another character replyTo_ is cleared, so that a reply can't go to
  // somebody who whispered to the former one.
  if (window_ && name == character_)
    window->GoOnFrom(*window_);
  else
    replyTo_.clear();
  character_ = name;
  window_ = window;

  window->KeyboardHeight = [this] { return phone_.KeyboardHeight(); };
  window->IsMember = [this](ChatKind kind) { return IsMember(kind); };
  window->IsRefused = [this](std::string_view text) { return IsRefused(text); };
  window->Command = [this](std::string_view line) { RunChatCommand(line); };
  window->OpenLink = [this](std::int64_t link) { ShowLink(link); };
  window->Send = [this](const hud::ChatWindow::Message& message) {
    // The thing is put aside until the line is shown: Echo() passes on just the kind, the receiver
    // and the text of the answer, and Say() adds what lies in saidItem_.
    const net::InventoryItem* item = Kept(message.Link);
    saidItem_ = item ? std::optional(*item) : std::nullopt;
    // Here nothing is sent and no answer would come, so the line is shown at once.
    if (!session_ || !session_->IsInWorld())
      return Say(message.Kind, message.Receiver, message.Text);
    session_->Send(net::SendChat{message.Kind, message.Receiver, message.Text, saidItem_});
  };
  // The drawers share the window, so they are made before the pointer is moved into the HUD.
  hud.Drawers = std::make_shared<hud::ChatDrawers>(hud.Skin(), window);
  hud.Chat = std::move(window);
}

void Chat::OnLeaveWorld() {
  hud_ = nullptr;
}

// Kinds that belong to no group are open to him. Without a character the answer is no for
// whichever kind. A union needs both a guild and a union name.
bool Chat::IsMember(ChatKind kind) const {
  const net::OwnCharacterState* own = hud_ ? hud_->OwnCharacter() : nullptr;
  if (!own) return false;
  switch (kind) {
    case ChatKind::Party:
      return own->Party.InParty;
    case ChatKind::Guild:
      return own->Guild.InGuild;
    case ChatKind::Union:
      return own->Guild.InGuild && !own->Guild.UnionName.empty();
    case ChatKind::Academy:
      return own->Academy.InAcademy;
    default:
      return true;
  }
}

bool Chat::IsRefused(std::string_view text) const {
  const gamedata::ReferenceData* data = hud_ ? hud_->Skin().Data().Data() : nullptr;
  // Without a word list nothing is refused.
  if (!data || !data->AbuseWords) return false;
  return std::ranges::any_of(data->AbuseWords->Of(gamedata::AbuseWordRow::Place::Chat),
                             [text](const gamedata::AbuseWordRow& row) {
                               return engine::ContainsIgnoringCase(text, row.Word);
                             });
}

// A message names its speaker either by id or by name. An id that is not the own one is looked up
// among the entities around him, so a speaker who isn't there stays unknown.
std::string Chat::SpeakerOf(const net::ChatMessage& message) const {
  if (!message.ById()) return message.Sender.empty() ? kUnknown : message.Sender;
  if (message.SenderId == session_->OwnCharacter().UniqueId) return session_->OwnCharacter().Name;
  const auto& entities = hud_->World().Entities;
  const auto* speaker = entities ? entities->Entities.Find(message.SenderId) : nullptr;
  return speaker ? speaker->Spawn.Name : kUnknown;
}

void Chat::Hear(const net::ChatMessage& message) {
  if (!hud_ || !hud_->Chat) return;
  const std::string speaker = SpeakerOf(message);
  const std::string& own = session_->OwnCharacter().Name;
  // The own line comes back as an echo already.
  if (message.ById() && speaker == own) return;
  // Stands before the part for whispers, so that a blocked speaker becomes neither a whisper
  // partner nor the one to reply to. The same goes for whispers while they are turned off.
  if (Blocked.IsBlocked(message.Kind, speaker, own)) return;
  if (message.Kind == ChatKind::Whisper) {
    if (!options_.Current().Whispers) return;
    hud_->Chat->AddWhisperPartner(speaker);
    replyTo_ = speaker;
  }
  std::string text = message.Text;
  // What an entity says may be a key into the game's texts. If there is no such key, the text is
  // shown as it came.
  if (message.Kind == ChatKind::Entity)
    text = hud_->Skin().Data().LookUpTextOr(engine::Trim(text), text);
  // Listeners get 0 as the id of a speaker who is known by name only.
  Spoke.Raise({message.Kind, message.ById() ? message.SenderId : 0, speaker, text});
  const bool notice = message.Kind == ChatKind::Notice;
  if (notice && hud_->Notices) hud_->Notices->Add(text, hud::NoticesPanel::Notice);
  OnChatLine(message.Kind, notice ? std::string() : speaker, std::move(text), false, message.Item);
}

void Chat::Echo(const net::ChatSent& sent) {
  if (!hud_ || !hud_->Chat) return;
  if (sent.Result.Done()) return Say(sent.Kind, sent.Receiver, sent.Text);
  // The refused line isn't shown, and without this its thing would turn up in the next one.
  saidItem_.reset();
  Tell(hud_->Skin().TextOr("UIIT_CHATERR_CANT_FIND_USER", "Nobody by that name is here."));
}

// The line is filed under All but has the ink of a notice.
void Chat::Tell(std::string_view text) {
  if (hud_ && hud_->Chat)
    hud_->Chat->AddLine(
        {.Kind = ChatKind::All, .Text = std::string(text), .Ink = hud::ColorOf(ChatKind::Notice)});
}

// As the player's own.
void Chat::Say(ChatKind kind, const std::string& receiver, const std::string& text) {
  if (kind == ChatKind::Whisper && hud_ && hud_->Chat) hud_->Chat->AddWhisperPartner(receiver);
  const net::OwnCharacterState* own = hud_ ? hud_->OwnCharacter() : nullptr;
  const std::string name = own ? own->Name : std::string();
  if (own && (kind == ChatKind::All || kind == ChatKind::GameMaster))
    Spoke.Raise({kind, own->UniqueId, name, text});
  // A whisper has its receiver where other lines have the speaker. The exchange empties saidItem_,
  // so the thing goes with this line alone.
  OnChatLine(kind, kind == ChatKind::Whisper ? receiver : name, text, true,
             std::exchange(saidItem_, std::nullopt));
}

void Chat::OnChatLine(ChatKind kind, const std::string& sender, std::string text, bool sent,
                      const std::optional<net::InventoryItem>& item) {
  if (!hud_ || !hud_->Chat) return;
  KeepOnOneLine(text);
  // A game master's line that begins with a semicolon loses that sign and counts as All. This
  // comes before the label and the ink are chosen, as both go by the kind.
  const bool plain = kind == ChatKind::GameMaster && text.starts_with(';');
  if (plain) {
    text.erase(0, 1);
    kind = ChatKind::All;
  }
  hud::ChatWindow::Line line{.Kind = kind,
                             .Text = sender + LabelOf(kind, sent, hud_->Skin()) + " ",
                             .Ink = hud::ColorOf(kind)};
  if (item) {
    // Whatever the speaker has written in its place: the thing's own name is shown.
    const std::size_t open = text.find('['), close = text.find(']', open);
    const bool written = open != std::string::npos && close != std::string::npos;
    const std::string name = "[" + ItemName(hud_->Skin().Data(), *item) + "]";
    const std::size_t begin = written ? open : text.size();
    text.replace(begin, written ? close + 1 - open : 0, name);
    // The offsets count bytes in the finished line, with LinkEnd just past the last one. Say
    // line.Text has 6 bytes so far and the text was "buy [x] now": with a thing named Sword it is
    // now "buy [Sword] now", begin is 4, and the link runs from 10 to 17. The text may be added to
    // line.Text only after this, or its length would be counted in.
    line.LinkBegin = static_cast<std::uint32_t>(line.Text.size() + begin);
    line.LinkEnd = line.LinkBegin + static_cast<std::uint32_t>(name.size());
    line.Link = Keep(*item);
  }
  line.Text += text;
  hud_->Chat->AddLine(std::move(line));
}

void Chat::WhisperTo(const std::string& name) {
  if (hud_ && hud_->Chat) hud_->Chat->WhisperTo(name);
}

std::int64_t Chat::Keep(const net::InventoryItem& item) {
  links_.push_back(item);
  if (links_.size() > kMostLinks) links_.pop_front();
  return ++lastLink_;
}

const net::InventoryItem* Chat::Kept(std::int64_t link) const {
  // The age says how many things were kept after this one. With 300 in links_ and lastLink_ at
  // 301, link 2 has age 299 and lies at index 0, while link 1 has age 300 and gives null. This
  // holds because Keep() adds one thing for each number.
  const std::int64_t age = lastLink_ - link;
  if (link <= 0 || age < 0 || age >= static_cast<std::int64_t>(links_.size())) return nullptr;
  return &links_[links_.size() - 1 - static_cast<std::size_t>(age)];
}

void Chat::LinkItemToChat(const net::InventoryItem& item) {
  if (!hud_ || !hud_->Chat) return;
  // Keep() runs before the window has agreed, so a refused link uses up a number and a place too.
  // The numbers given out earlier stay right.
  if (!hud_->Chat->LinkItem(Keep(item), ItemName(hud_->Skin().Data(), item)))
    Tell(hud_->Skin().Word("Only one thing can be linked in a line."));
}

void Chat::ShowLink(std::int64_t link) {
  const net::InventoryItem* item = Kept(link);
  const engine::Gui* gui = engine::Gui::Current();
  if (!item || !gui || !hud_ || !hud_->Tooltip) return;
  const engine::Vec2 finger = gui->Pointer();
  hud_->Tooltip->Show(*gui, {finger.x, finger.y, 1, 1},
                      ItemInfoLines(hud_->Skin().Data(), *item, hud_->OwnCharacter()), {});
}

void Chat::RunChatCommand(std::string_view line) {
  if (!hud_ || !hud_->Chat) return;
  const gamedata::GameDataContext& data = hud_->Skin().Data();
  // The parser asks for its words by text key; a key that isn't found gives an empty text.
  const ChatCommand command =
      ParseChatCommand(line, [&data](std::string_view key) { return data.LookUpTextOr(key, ""); });
  if (command.Is == ChatCommand::Kind::None)
    Tell(hud_->Skin().Word("There is no such command."));
  else
    Carry(command);
}

void Chat::Carry(const ChatCommand& command) {
  using Kind = ChatCommand::Kind;
  // Runs a callback if it is set. Otherwise the player is told so, instead of getting no answer to
  // his command.
  const auto hand = [&](const auto& callback, const auto&... values) {
    if (callback)
      callback(values...);
    else
      Tell(hud_->Skin().Word("This is not possible now."));
  };
  switch (command.Is) {
    case Kind::None:
      return;
    case Kind::Whisper:
    case Kind::Reply: {
      const std::string& name = command.Is == Kind::Reply ? replyTo_ : command.Name;
      if (name.empty()) return Tell(hud_->Skin().Word("Choose somebody to whisper to."));
      // The whisper goes through the input line as if he had typed it. If the command had no
      // further words, the line isn't sent, and he can go on writing after the name.
      hud_->Chat->SetInput("$" + name + " " + command.Rest);
      if (!command.Rest.empty()) hud_->Chat->SendInput();
      return;
    }
    case Kind::InviteToParty:
      return hand(InviteToParty, command.Name);
    case Kind::LeaveParty:
      return hand(LeaveParty);
    case Kind::AskFriend:
      return hand(AskFriend, command.Name);
    case Kind::Exchange:
      return hand(AskExchange, command.Name);
    case Kind::OpenStall:
      return hand(OpenStall);
    case Kind::Block:
      return BlockName(command.Name);
    case Kind::Unblock:
      if (Blocked.RemoveName(command.Name))
        Tell(fmt::format("{}: {}", hud_->Skin().Word("Heard again"), command.Name));
      return;
    case Kind::BlockWhispers:
    case Kind::AllowWhispers: {
      // A copy of the whole options is changed and handed back, so the others keep their values.
      // Hear() asks for Whispers with each whisper, so the change counts from the next one.
      options::GameOptions now = options_.Current();
      now.Whispers = command.Is == Kind::AllowWhispers;
      options_.SetCurrentOptions(now, true);
      return;
    }
  }
}

void Chat::BlockName(const std::string& name) {
  const auto added = Blocked.AddName(name);
  const hud::SkinPainter& texts = hud_->Skin();
  // Every result but NoName is answered with the name as blocked.
  if (added == ChatBlockList::Added::NoName)
    Tell(texts.TextOr("UIO_MSG_ERROR_CHARACTER_WRONGSTRING", "This is no name."));
  else
    Tell(fmt::format("{}: {}", texts.Word("Blocked"), name));
}

}  // namespace features
