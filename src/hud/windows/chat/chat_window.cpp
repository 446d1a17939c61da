/*
 * Keeps the chat's log and the line being written, and draws them folded or unfolded. Typed text
 * passes from `DrawInput` through `TakePrefix`, which may choose the channel, to `SendInput`,
 * which checks it and hands it to `Send` or `Command`; it isn't added to the log on the way. Lines
 * arrive by `AddLine`, from outside or as a notice from `Say`. Methods that open the input line
 * only set flags such as `focus_`, and the next `Draw` acts on them. Times are measured against
 * `now_`, which stands still between two passes.
 */
#include "hud/windows/chat/chat_window.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/input/keys.h"
#include "engine/platform/texts.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/torn_paper.h"
#include "hud/layout/hud_layout.h"
#include "hud/windows/chat/chat_kinds.h"

namespace hud {
namespace {

using engine::Rect;
using net::ChatKind;

constexpr std::string_view Element = "chat";
constexpr float UnfoldedWidth = 400, UnfoldedHeight = 262;
constexpr float MostOfScreen = 0.4f;  // the own character stands above it
constexpr int InFront = -6;           // as questions, which are drawn later
constexpr std::size_t MostLetters = 250, MostPartners = 8;
constexpr std::string_view NoSuchChannel = "You have no such channel.";

// One bit for each kind's number, so a number has to stay below 32: a kind numbered 4 sets bit 4,
// which is 16. `~0u` in the table below lets every such kind through.
constexpr std::uint32_t Bits(std::initializer_list<ChatKind> kinds) {
  std::uint32_t bits = 0;
  for (const ChatKind kind : kinds) bits |= 1u << static_cast<int>(kind);
  return bits;
}
struct Tab {
  std::string_view Word;
  std::uint32_t Kinds;
};
constexpr std::array<Tab, 4> Tabs{{{"All", ~0u},
                                   {"Party", Bits({ChatKind::Party, ChatKind::Academy})},
                                   {"Guild", Bits({ChatKind::Guild, ChatKind::Union})},
                                   {"Whisper", Bits({ChatKind::Whisper})}}};

}  // namespace

ChatWindow::ChatWindow(HudKit& kit) : HudWindow("Chat", kit) {}

void ChatWindow::Members(MemberTable& table) {
  HudWindow::Members(table);
  table.Add("Unfolded", Unfolded);
  table.Add("Page", Page);
  table.AddOperation("SetInput", [this](std::string_view line) { SetInput(std::string(line)); });
  table.AddOperation("SendInput", [this] { SendInput(); });
  table.AddOperation("CloseDrawer", [this] { Drawn = Drawer::None; });
}

// Marks that somebody has spoken, which wakes the faded ground at the next drawing. The link's
// bounds are offsets into the text.
void ChatWindow::AddLine(Line line) {
  spoken_ = true;
  LogLine made{static_cast<int>(line.Kind), std::move(line.Text), line.Ink, {}};
  if (line.Link != 0)
    made.Spans.push_back({.Begin = line.LinkBegin,
                          .End = line.LinkEnd,
                          .Color = ink::Rare,
                          .OwnColor = true,
                          .Bold = true,
                          .Link = line.Link});
  log_.Add(std::move(made));
}

void ChatWindow::Say(std::string_view text) {
  AddLine({ChatKind::Notice, std::string(text), ColorOf(ChatKind::Notice)});
}

// Erasing the name first keeps it from standing twice: a partner who is already known moves to the
// front. A ninth one pushes out the last of the list.
void ChatWindow::AddWhisperPartner(const std::string& name) {
  std::erase(partners_, name);
  partners_.insert(partners_.begin(), name);
  if (partners_.size() > MostPartners) partners_.pop_back();
}

// Whoever has it unfolded for a single line finds it folded again after that.
void ChatWindow::OpenInput() {
  if (!Unfolded) foldsAfter_ = true;
  Unfolded = focus_ = true;
}

void ChatWindow::WhisperTo(const std::string& name) {
  AddWhisperPartner(name);
  Partner = name;
  Channel = ChatKind::Whisper;
  Drawn = Drawer::None;
  OpenInput();
}

void ChatWindow::SpeakTo(ChatKind kind) {
  // Remembered only on the way in. Choosing `Global` twice would otherwise store `Global` itself,
  // and `SendInput` could not return to the former channel.
  if (kind == ChatKind::Global && Channel != kind) before_ = Channel;
  Channel = kind;
}

void ChatWindow::SetInput(std::string line) {
  input_ = std::move(line);
  addressed_ = false;
  TakePrefix();
  OpenInput();
}

bool ChatWindow::LinkItem(std::int64_t link, const std::string& name) {
  // An earlier link counts only as long as its bracketed name still stands in the text. Once the
  // player has deleted that, the new link takes its place.
  if (link_ != 0 && input_.find(linkName_) != std::string::npos) return false;
  link_ = link;
  linkName_ = "[" + name + "]";
  input_ += linkName_ + " ";
  OpenInput();
  return true;
}

// The end is set at once from the last pass's clock, so that `SendInput` refuses without waiting;
// `Draw` then sets it anew from a fresh one. With `now_` at 100, 30 seconds give 130, and a next
// pass at 102 makes it 132. Zero or less lifts the ban at once, as only an end later than `now_`
// counts.
void ChatWindow::Restrict(int seconds) {
  restrictFor_ = std::max(0, seconds);
  restrictedUntil_ = now_ + restrictFor_;
}

void ChatWindow::Clear() {
  log_.Clear();
  partners_.clear();
}

void ChatWindow::ClearKind(ChatKind kind) {
  log_.Remove(static_cast<int>(kind));
}

bool ChatWindow::Shows(std::string_view text) const {
  for (std::size_t i = log_.Count(); i > 0; --i)
    if (log_.At(i - 1).Text.find(text) != std::string::npos) return true;
  return false;
}

void ChatWindow::ForgetCharacter() {
  Clear();
  Close();
  Page = 0;
  Channel = ChatKind::All;
  Partner.clear();
  ReplyTo.clear();
  input_.clear();
  addressed_ = refused_ = false;
  link_ = 0;
  restrictFor_ = 0;
  restrictedUntil_ = 0;
}

// Only folds: `input_` stays, so a half-written line is there again when the chat is unfolded.
void ChatWindow::Close() {
  Unfolded = focus_ = foldsAfter_ = false;
  Drawn = Drawer::None;
  log_.ScrollToEnd();
}

// What he is writing stays in front until it is sent.
void ChatWindow::MakeRoom() {
  if (!Unfolded) return;
  if (input_.empty())
    Close();
  else
    foldsAfter_ = true;
}

bool ChatWindow::MayUse(ChatKind kind) const {
  return kind == ChatKind::All || kind == ChatKind::Whisper || IsMember(kind);
}

// "#Hello" goes to the party and leaves "Hello"; "$Isolde " whispers to her, whatever follows.
void ChatWindow::TakePrefix() {
  // Read once for each line. After "##1" has lost its first sign, `addressed_` keeps the second as
  // text, and the party reads "#1".
  const auto kind = addressed_ ? std::nullopt : KindOfPrefix(input_);
  if (!kind) return;
  std::size_t taken = 1;
  if (*kind == ChatKind::Whisper) {
    const std::size_t blank = input_.find(' ');
    // The name ends at the first blank, so nothing happens until that is typed. In "$Isolde hi" it
    // is at 7: six letters become the partner, eight are erased and "hi" is left. A blank at 1
    // would mean an empty name, and the line stays as it is.
    if (blank == std::string::npos || blank < 2) return;
    Partner = input_.substr(1, blank - 1);
    taken = blank + 1;
  }
  Channel = *kind;
  input_.erase(0, taken);
  addressed_ = true;
}

// A channel that has closed stays chosen: a line for his party or his guild never goes to everybody
// by itself. Whoever has read that nobody could hear him, and wipes that line out, begins anew.
void ChatWindow::HearWipedOut() {
  addressed_ = false;
  // A channel that still works stays chosen. Another is left only if `SendInput` has refused a
  // line in it, and `Global` then gives way to the channel before it rather than to `All`.
  if (MayUse(Channel)) return;
  if (std::exchange(refused_, false))
    Channel = Channel == ChatKind::Global ? before_ : ChatKind::All;
}

// A line that is refused stays in `input_`, so that it can be mended and sent again; `DrawInput`
// sees by this that it must keep the focus. Only a blank line, a command and a line that passes
// every check empty it.
void ChatWindow::SendInput() {
  TakePrefix();
  const std::string text(engine::Trim(input_));
  if (text.empty()) {
    addressed_ = false;
    return input_.clear();
  }
  // A slash counts only if no prefix came first: "#/hello" goes to the party as "/hello". Commands
  // come before the checks, so they are passed on during a ban too.
  if (text[0] == '/' && !addressed_) {
    // Emptied before the call, as a command may put in a line of its own by `SetInput`; `text` is
    // a copy and outlives this.
    input_.clear();
    return Command(text);
  }
  if (restrictedUntil_ > now_) return Say(skin_.Text("UIIT_MSG_CANT_CHATTING"));
  if (!MayUse(Channel)) {
    refused_ = true;
    return Say(skin_.Word(NoSuchChannel));
  }
  if (Channel == ChatKind::Whisper && Partner.empty())
    return Say(skin_.Word("Choose somebody to whisper to."));
  if (IsRefused(text)) return Say(skin_.Word("These words are not allowed."));
  const bool linked = link_ != 0 && text.find(linkName_) != std::string::npos;
  // Made before the fields below are reset, and sent last, so whatever `Send` calls finds the
  // window ready for the next line.
  const Message message{Channel, Channel == ChatKind::Whisper ? Partner : std::string(), text,
                        linked ? link_ : 0};
  input_.clear();
  addressed_ = refused_ = false;
  link_ = 0;
  if (Channel == ChatKind::Global) Channel = before_;
  log_.ScrollToEnd();
  Send(message);
}

void ChatWindow::DrawTabs(engine::Gui& gui, Rect at) {
  std::array<std::string_view, Tabs.size()> labels;
  for (std::size_t i = 0; i < Tabs.size(); ++i) labels[i] = skin_.Word(Tabs[i].Word);
  tabs_.Draw(gui, "tabs", at, labels, Page, Unfolded ? TabRow::Kind::Sub : TabRow::Kind::Small);
  Page = std::clamp(Page, 0, static_cast<int>(Tabs.size()) - 1);
}

void ChatWindow::DrawLog(engine::Gui& gui, Rect at) {
  log_.Kinds = Tabs[static_cast<std::size_t>(Page)].Kinds;
  log_.TextSize = Unfolded ? text_size::Note : text_size::Count;
  const LogPanel::Tap tap = log_.Draw(gui, "lines", at);
  if (tap.Link == 0) return;
  gui.ClearFocus();  // the input line lies in front of what is shown now
  OpenLink(tap.Link);
}

void ChatWindow::DrawInput(engine::Gui& gui, Rect at) {
  constexpr float ChannelWidth = 92, SendWidth = 66, MoreWidth = 40, Gap = 6;
  const std::string_view channel = Channel == ChatKind::Whisper && !Partner.empty()
                                       ? std::string_view(Partner)
                                       : skin_.Word(NameOf(Channel));
  const Rect choose{at.x, at.y, ChannelWidth, at.height};
  const Rect send{at.Right() - SendWidth, at.y, SendWidth, at.height};
  const Rect more{send.x - MoreWidth - Gap, at.y, MoreWidth, at.height};
  if (DrawButton(gui, skin_, "channel", choose, channel, {.TextSize = text_size::Note}))
    Drawn = Drawer::Channels;
  if (DrawButton(gui, skin_, "phrases", more, "…", {.TextSize = text_size::Title}))
    Drawn = Drawer::Phrases;

  const double wait = restrictedUntil_ - now_;
  const ShortText left = CountdownText(wait);
  const Rect field{choose.Right() + Gap, at.y, more.x - choose.Right() - 2 * Gap, at.height};
  // At once: what follows the key that has opened it is typed already.
  const bool begins = focus_ && (gui.Repainting() || !gui.HasFocus("line"));
  if (begins) {
    gui.ClearFocus();  // anew: the caret goes to the end of what was put in
    gui.SetFocus("line");
    focus_ = false;
  }
  if (DrawTextField(gui, skin_, "line", field, input_,
                    {.GreatestLength = MostLetters,
                     .TextSize = text_size::Note,
                     .Placeholder = wait > 0          ? std::string_view(left)
                                    : MayUse(Channel) ? std::string_view()
                                                      : skin_.Word(NoSuchChannel)})) {
    if (input_.empty()) HearWipedOut();
    TakePrefix();
  }
  bool sends = DrawButton(gui, skin_, "send", send, skin_.Word("Send"),
                          {.Main = Dye::Indigo, .TextSize = text_size::Note});
  // In the pass that gives the line its focus, the key that has opened it must not send it too;
  // the button still does.
  if ((begins || !gui.HasFocus("line")) && !sends) return;
  sends = SendsForm(gui) || sends;
  if (!sends) return;
  SendInput();
  // Keys mean deeds again, unless the line is refused or a command has begun another one.
  if (!input_.empty() || focus_) return;
  gui.ClearFocus();
  if (foldsAfter_) Close();
}

// Folded, the ground fades while nobody speaks.
float ChatWindow::GroundAlpha(const engine::Gui& gui) {
  constexpr double Stays = 8, Fades = 1.5;  // seconds
  constexpr float Whole = 0.84f, Least = 0.3f;
  // Comes before the return below: lines heard while unfolded count as well, and the ground stays
  // whole for 8 seconds after the last one.
  if (std::exchange(spoken_, false) || gui.IsHovered("unfold")) spokenAt_ = now_;
  if (Unfolded) return 0.94f;
  // 0 for the first 8 seconds, then up to 1 within 1.5 more: after 8.75 seconds it is 0.5, and the
  // ground 0.57. `Draw` outlines the letters once that is below 0.6.
  const auto gone = static_cast<float>(std::clamp((now_ - spokenAt_ - Stays) / Fades, 0.0, 1.0));
  return std::lerp(Whole, Least, gone);
}

Rect ChatWindow::Draw(engine::Gui& gui, const HudScreen& screen) {
  now_ = gui.RealTime();
  // Opened by name or by a key.
  if (std::exchange(Open, false)) OpenInput();
  // Whoever has folded it writes no more: keys mean deeds again.
  if (!Unfolded && gui.HasFocus("line")) gui.ClearFocus();
  if (restrictFor_ > 0) restrictedUntil_ = now_ + std::exchange(restrictFor_, 0);
  const float unit = screen.WindowUnit();
  // A hidden one shows itself to whoever writes.
  if (kit_.Layout.IsHidden(Element) && !Unfolded) return {};
  // Whoever types sees his line, whatever window is open.
  const auto front = gui.Depth(Unfolded && gui.HasFocus("line") ? InFront : 0);
  const auto placed = kit_.Layout.In(gui, Element);
  const auto units = gui.Scale(unit);
  // Folded; unfolded it grows upwards and to the right.
  const Rect usual = kit_.Layout.DefaultRect(Element);
  Rect at{usual.x / unit, usual.y / unit, usual.width / unit, usual.height / unit};
  if (Unfolded) {
    // On a screen 600 high with a unit of 1 this is 240 instead of 262. Subtracting it from the
    // bottom keeps the lower edge in place, before `IntoView` may move it.
    const float height = std::min(UnfoldedHeight, MostOfScreen * screen.Size.y / unit);
    at = kit_.Layout.IntoView(gui, {at.x, at.Bottom() - height, UnfoldedWidth, height});
    if (gui.HasFocus("line")) at.y -= KeyboardLift(gui, at, kit_.KeyboardHeight);
  }
  gui.Block(at);
  constexpr float Readable = 0.6f;
  const float ground = GroundAlpha(gui);
  log_.Outlined = ground < Readable;
  DrawTornPaper(gui, skin_, at, TornSide::Above, ground);
  const Rect inner{at.x + 10, at.y + 9, at.width - 20, at.height - 15};
  if (!Unfolded) {
    // The whole of it unfolds; only the tabs lie above that.
    const Rect tabs{inner.x, inner.y - 3, inner.width - 28, TabRow::SmallHeight - 4};
    DrawLog(gui, {inner.x, tabs.Bottom() + 2, inner.width, inner.Bottom() - tabs.Bottom() - 1});
    // Unlike `OpenInput` this asks for no focus and leaves `foldsAfter_` alone, so a chat unfolded
    // by a tap stays so after a line is sent.
    if (gui.HitButton("unfold", at)) Unfolded = true;
    DrawTabs(gui, tabs);
    DrawText(gui, {inner.Right() - 24, tabs.y, 24, tabs.height}, "▲",
             {.Size = text_size::Count,
              .Ink = ink::Second,
              .At = engine::Align::MiddleCenter,
              .Effect = log_.Outlined ? engine::GuiStyle::TextEffect::Outline
                                      : engine::GuiStyle::TextEffect::None});
    return gui.ToScreen(at);
  }
  constexpr float Input = 38;
  const Rect tabs{inner.x, inner.y, inner.width - 44, TabRow::SubHeight};
  DrawTabs(gui, tabs);
  const Rect fold{tabs.Right(), tabs.y - 6, 44, tabs.height + 8};
  DrawText(gui, fold, "▼",
           {.Size = text_size::Note,
            .Ink = gui.IsHovered("fold") ? ink::Saffron : ink::Linen,
            .At = engine::Align::MiddleCenter});
  const Rect input{inner.x, inner.Bottom() - Input, inner.width, Input};
  DrawLog(gui, {inner.x, tabs.Bottom() + 4, inner.width, input.y - tabs.Bottom() - 10});
  DrawInput(gui, input);
  if (gui.HitButton("fold", fold)) Close();
  return gui.ToScreen(at);
}

void ChatWindow::Sample(std::string_view text) {
  const auto line = [this](ChatKind kind, std::string words) {
    AddLine({kind, std::move(words), ColorOf(kind)});
  };
  line(ChatKind::All, "Maren: hello from near you");
  // The bracket opens at 14 and the name with both brackets is 11 long, hence 25 as the end, one
  // past the last letter.
  AddLine({.Kind = ChatKind::All,
           .Text = "Oswin: I sell [Heronbill], come to the bridge.",
           .Ink = ColorOf(ChatKind::All),
           .LinkBegin = 14,
           .LinkEnd = 25,
           .Link = 1});
  line(ChatKind::Whisper, "Isolde(from): a private word");
  line(ChatKind::Party, "Old Corwin(Party): come to the party");
  line(ChatKind::Guild, "Weavers(Guild): guild news");
  line(ChatKind::Global, "Tamsin: 40 PT MOPS fast spot");
  AddWhisperPartner("Old Corwin");
  AddWhisperPartner("Isolde");
  Unfolded = text != "folded";
}

}  // namespace hud
