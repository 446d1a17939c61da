/*
 * Watches one client and counts what follows what. Hooks and the Hear methods name each happening
 * through Tell or IdOf and put it into now_; Step, once a frame, makes causes of it that wait a
 * moment for their effects, and then adds these to came_. Beside that, EndMinute counts what came
 * within a minute, and Look what a picture shows in the state he is in. Join has to set the hooks
 * before packets, effects and sounds can be heard. Counted writes all sums as the text that
 * `CustomTable::AddRun` reads.
 */
#include "dice/customs.h"

#include <algorithm>
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/platform/json_record.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/pets/pet_list.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/registry/window_rows.h"
#include "hud/windows/chat/chat_window.h"
#include "login/start_screens.h"
#include "net/records/academy.h"
#include "net/records/exchange.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "render/effects/effect_store.h"
#include "render/sound/sound_player.h"

namespace dice {
namespace {

constexpr double Moment = 0.3;  // seconds in which something counts as an answer
constexpr int MostAnHour = 8;   // times that a cause counts, so that no run outweighs the others
// `CustomTable` knows minutes, the screen and what is shown by these same beginnings, of which it
// has its own copies, so both have to change together.
constexpr std::string_view Minute = "a minute", Screen = "the screen", Shows = "shows ",
                           Option = "option ", Hears = "hears ", Sends = "sends ", Does = "does ",
                           Presses = "presses ";

// A text without what changes in it.
std::string Sketch(std::string_view text) {
  constexpr std::size_t Longest = 40;
  std::string sketch;
  for (const char letter : text) {
    const bool digit = letter >= '0' && letter <= '9';
    // A whole number becomes one sign, however long it is: "Level 9 of 120" and "Level 10 of 90"
    // are both "Level # of #" and count as the same line.
    if (digit && !sketch.empty() && sketch.back() == '#') continue;
    // Line breaks and the like become blanks, since each name has to fit on one line of Counted.
    // Bytes of letters beyond ASCII may be negative as a char and are kept.
    sketch += digit ? '#' : letter < ' ' && letter >= 0 ? ' ' : letter;
    if (sketch.size() == Longest) break;
  }
  return sketch;
}

// What kind of news a message brings, by the fields that tell; not by those of what it carries.
std::string KindOf(std::string_view fields, std::uint32_t own) {
  constexpr std::string_view Telling[] = {"Kind ", "Change ",   "Value ", "State ",
                                          "Type ", "TypeWord ", "What ",  "Step "};
  constexpr std::string_view Done = "Result {Value 1", Refused = "Result {Value ";
  constexpr std::size_t Short = 15;
  std::string kind;
  int depth = 0;
  for (std::string_view field : engine::Split(fields, ',')) {
    // The split also cuts within brackets, so the depth before a field tells whether it belongs to
    // the message itself. "Result {Value 1}, Kind 3, Item {Type 4, Value 2}" gives " done Kind 3":
    // Type is not at the beginning of its field, and Value 2 lies inside.
    const int outside = depth;
    for (const char letter : field)
      depth += (letter == '{' || letter == '[') - (letter == '}' || letter == ']');
    if (outside != 0) continue;
    if (field.starts_with(' ')) field.remove_prefix(1);
    if (field.starts_with(Refused)) kind += field.starts_with(Done) ? " done" : " refused";
    const bool tells = std::ranges::any_of(
        Telling, [field](std::string_view name) { return field.starts_with(name); });
    if (tells && field.size() <= Short) kind += fmt::format(" {}", field);
  }
  // An id of 0 is left out, as it would be found in any field that is simply 0.
  if (own != 0 && fields.find(fmt::format(" {}", own)) != fields.npos) kind += " own";
  return kind;
}

// What he has, as far as something shows it all the while.
struct Fact {
  std::string_view Name;
  bool (*Holds)(Client& client, const net::OwnCharacterState& own);
};
// Look takes these names as causes as they are, and EndMinute with "a minute" before them. A
// changed name is a new cause, which no longer meets what was learnt under the old one.
constexpr Fact Showing[] = {
    {"he has a party", [](auto&, auto& own) { return own.Party->InParty; }},
    {"he has a guild", [](auto&, auto& own) { return own.Guild->InGuild; }},
    {"he has an academy", [](auto&, auto& own) { return own.Academy->InAcademy; }},
    {"he has a quest", [](auto&, auto& own) { return !own.Quests.empty(); }},
    {"he has a buff", [](auto&, auto& own) { return !own.Buffs.empty(); }},
    {"he has fallen", [](auto&, auto& own) { return own.LifeState == 2; }},
    {"he exchanges", [](auto&, auto& own) { return own.Exchange->Active; }},
    {"he has a pet",
     [](auto& client, auto&) { return !client.template Get<features::PetList>().All().empty(); }},
};

}  // namespace

Customs::Id Customs::IdOf(std::string_view name) {
  // Ids count up from 0 as names are first heard, so each is also the place of its name in the
  // vectors below, which have to grow together.
  const auto [place, isNew] = ids_.try_emplace(std::string(name), static_cast<Id>(names_.size()));
  if (isNew) {
    // What he does by chance, and what the server says but for its answers, comes of nothing.
    const bool answers = name.find(" done") != name.npos || name.find(" refused") != name.npos;
    isEffect_.push_back(!name.starts_with(Does) && !name.starts_with(Presses) &&
                        (!name.starts_with(Hears) || answers));
    // Nodes of an unordered_map stay where they are when it grows, so the pointer to the key holds
    // as long as nothing is erased from ids_.
    names_.push_back(&place->first);
    times_.push_back(0);
    lately_.push_back(0);
    inMinute_.push_back(false);
  }
  return place->second;
}

void Customs::Tell(std::string_view what, bool isCause) {
  now_.emplace_back(IdOf(what), isCause);
}

void Customs::Join(Client& client) {
  // A new start brings a new log and new windows, so line counts and window pointers of the one
  // before must not be used again. Causes still waiting are dropped, or they would be given
  // effects of the new start. Names and sums go on.
  logLines_ = chatLines_ = 0;
  windows_.clear();
  causes_.clear();
  // The hook that was there before is kept and called first, so that joining doesn't silence it.
  client.Session().PacketLogHook = [this, &client, others = client.Session().PacketLogHook](
                                       const net::Packet& packet, bool sent) {
    if (others) others(packet, sent);
    HearPacket(client, packet, sent);
  };
  client.Get<render::EffectStore>().OnPlay = [this](std::string_view name, auto&, bool) {
    Tell(fmt::format("effect {}", name), false);
  };
  client.Get<render::SoundPlayer>().OnPlay = [this](std::string_view file) {
    Tell(fmt::format("sound {}", file), false);
  };
}

void Customs::HearPacket(Client& client, const net::Packet& packet, bool sent) {
  const auto& table = net::OpcodeTable::Game();
  const net::OpcodeRow* row = sent ? table.FindRequest(net::ServerKind::Agent, packet)
                                   : table.FindEvent(net::ServerKind::Agent, packet);
  if (!row) return;
  const std::string name = fmt::format("{}{}", sent ? Sends : Hears, row->Name);
  const Id plain = IdOf(name);
  now_.emplace_back(plain, true);
  // Most of the many only say where somebody goes.
  if (row->Private() || read_[row] >= MostAnHour * 10) return;
  // Up to 80 messages of a kind are described in an hour. Later ones, and private ones at any
  // time, count by their name alone.
  ++read_[row];
  std::string fields = row->Describe(row->BodyOf(packet), client.Session().Tables);
  const std::string kind = KindOf(fields, client.Session().OwnCharacter().UniqueId);
  if (sent) {
    const double now = client.Engine().Time().RealTime();
    Asked& last = asked_[row];
    if (last.Fields == fields && now - last.At < 60) Tell(name + " once more", false);
    // The time is renewed by each repetition, so a request made every 50 seconds is "once more"
    // each time. The fields are moved away only here, after KindOf and the comparison have read
    // them.
    last = {std::move(fields), now};
  }
  if (!kind.empty()) Tell(name + kind, true);
}

void Customs::HearPress(Client& client) {
  const auto events = client.Engine().Inputs().GuiEvents();
  const auto press =
      std::ranges::find(events, engine::GuiEventKind::Press, &engine::GuiEvent::Kind);
  const std::uint64_t control = client.Engine().Interface().Pressed();
  if (press == events.end() || control == 0) return;
  std::string_view in = Screen;
  // There is no break, so where open windows overlap the last one in windows_ gets the press.
  for (const auto& [window, name] : windows_)
    if (window->IsOpen() && window->DrawnAt.Contains(press->Point)) in = name;
  Tell(fmt::format("presses {:x} in {}", control & 0xFFFFFFFF, in), true);
}

void Customs::HearWindows(Client& client) {
  hud::GameHud* hud = client.Get<app::WorldHud>().Hud();
  if (!hud) return;
  if (windows_.empty()) {
    for (const hud::WindowRow& row : hud::WindowRows())
      if (hud::HudWindow* window = hud->Windows.Find(row.Name))
        windows_.emplace_back(window, row.Name);
    // All count as closed at first, so a window that is already open is told as opening in this
    // same frame.
    open_.assign(windows_.size(), false);
  }
  for (std::size_t i = 0; i < windows_.size(); ++i) {
    const bool open = windows_[i].first->IsOpen();
    if (open_[i] == open) continue;
    open_[i] = open;
    Tell(fmt::format("window {} {}", windows_[i].second, open ? "opens" : "closes"), true);
  }
}

void Customs::HearLines(Client& client) {
  hud::GameHud* hud = client.Get<app::WorldHud>().Hud();
  if (!hud || !hud->SystemLog || !hud->Chat || !hud->Notices) return;
  const auto take = [this](const hud::LogPanel& log, std::uint64_t& heard, std::string_view where) {
    // Added goes on counting while the log holds only its last lines. With 130 added, 100 heard
    // and 20 held, the 20 are told and the other 10 are gone.
    const std::uint64_t fresh = std::min<std::uint64_t>(log.Added() - heard, log.Count());
    for (std::uint64_t i = log.Count() - fresh; i < log.Count(); ++i)
      Tell(fmt::format("{} says \"{}\"", where, Sketch(log.At(i).Text)), false);
    heard = log.Added();
  };
  take(hud->SystemLog->Lines(), logLines_, "the log");
  take(hud->Chat->Lines(), chatLines_, "the chat");
  using enum hud::NoticesPanel::Kind;
  for (const auto kind : {Notice, Warning, QuestNote}) {
    const std::string& text = hud->Notices->TextOf(kind);
    // A notice is told when its text changes, not in each frame that it stays. Once it has been
    // empty, the same words count again. The kinds serve as places in notices_, so their values
    // have to lie below 3.
    if (notices_[kind] == text) continue;
    notices_[kind] = text;
    if (!text.empty()) Tell(fmt::format("a notice says \"{}\"", Sketch(text)), false);
  }
  const std::string question = hud->Questions.BoxText();
  if (question_ == question) return;
  question_ = question;
  if (!question.empty()) Tell(fmt::format("asks \"{}\"", Sketch(question)), true);
}

void Customs::HearSession(Client& client) {
  const net::SessionState state = client.Session().State();
  // The exchange stores the new state and hands back the old one, so each change is told once.
  if (std::exchange(session_, state) != state)
    Tell(fmt::format("the session is {}", net::NameOf(state)), true);
  const login::StartScreen screen = client.App().Owner().Find<login::StartScreens>()->Shown();
  if (std::exchange(start_, screen) != screen)
    Tell(fmt::format("start screen {}", static_cast<int>(screen)), true);
}

// Whoever gets false must not count effects for this cause either, or they would outgrow its
// times. Minutes don't pass through here; EndMinute raises their times itself.
bool Customs::MayCount(Id cause) {
  if (lately_[cause] >= MostAnHour) return false;
  ++lately_[cause];
  ++times_[cause];
  return true;
}

void Customs::Count(Id cause, Id effect, double came) {
  // The cause takes the upper 32 bits and the effect the lower: 3 and 5 make 3 * 2^32 + 5. Sorted
  // by this key, all effects of a cause stand together, which Counted relies on.
  came_[std::uint64_t{cause} << 32 | effect] += came;
}

// In what state he is as he asks for something.
void Customs::CountState(Client& client, Id cause) {
  const net::OwnCharacterState& own = client.Session().OwnCharacter();
  const auto part = [](auto now, auto all) {
    return all == 0 ? 0 : std::min(1.0, static_cast<double>(now) / static_cast<double>(all));
  };
  // These are parts of the whole from 0 to 1, not happenings. Summed here and divided by the times
  // of the cause, they give the mean state in which he asks.
  Count(cause, IdOf("his health"), part(own.Hp, own.MaxHp));
  Count(cause, IdOf("his mana"), part(own.Mp, own.MaxMp));
}

void Customs::Step(Client& client, double now) {
  if (!client.Runs()) return;
  HearSession(client);
  HearPress(client);
  HearWindows(client);
  HearLines(client);
  // What took its time has been answered, or never will be.
  for (; !causes_.empty() && causes_.front().At < now - Moment; causes_.pop_front())
    for (const auto& [effect, times] : causes_.front().Followed)
      Count(causes_.front().What, effect, std::min(times, 2));
  // Nothing in this loop may call Tell, which would lengthen now_ while it is being read;
  // CountState only makes ids.
  for (const auto& [what, isCause] : now_) {
    inMinute_[what] = isEffect_[what];
    if (!isCause || !MayCount(what)) continue;
    causes_.push_back({what, now, {}});
    if (names_[what]->starts_with(Sends)) CountState(client, what);
  }
  // The causes of this frame are already among these, so what happens in one frame follows each
  // other whatever its order. One effect counts for every cause still waiting, but a cause never
  // for itself.
  for (Cause& cause : causes_)
    for (const auto& [what, isCause] : now_) {
      if (what == cause.What || !isEffect_[what]) continue;
      const auto known = std::ranges::find(cause.Followed, what, &std::pair<Id, int>::first);
      if (known == cause.Followed.end())
        cause.Followed.emplace_back(what, 1);
      else
        ++known->second;
    }
  now_.clear();
  if (now - minute_ < 60) return;
  minute_ = now;
  EndMinute(client);
}

void Customs::EndMinute(Client& client) {
  std::vector<Id> causes{IdOf(Minute)};
  for (const Fact& fact : Showing)
    if (fact.Holds(client, client.Session().OwnCharacter()))
      causes.push_back(IdOf(fmt::format("{} {}", Minute, fact.Name)));
  for (const Id cause : causes) {
    ++times_[cause];
    // An effect counts once however often it came, so its mean is the share of minutes that had
    // it. What he has is asked only now, at the end, and stands for the whole minute.
    for (Id what = 0; what < inMinute_.size(); ++what)
      if (inMinute_[what]) Count(cause, what, 1);
  }
  inMinute_.assign(inMinute_.size(), false);
  // An hour is sixty of these minutes; then each cause may be counted and each message described
  // afresh.
  if (++minutes_ % 60 != 0) return;
  lately_.assign(lately_.size(), 0);
  read_.clear();
}

void Customs::Look(Client& client, const std::vector<engine::GuiShown>& picture) {
  std::vector<Id> causes;
  // Each cause has its own limit. After eight pictures in an hour "the screen" is used up, while a
  // window that opens for the first time still gets its count from the ninth.
  const auto add = [&](std::string_view name) {
    if (const Id cause = IdOf(name); MayCount(cause)) causes.push_back(cause);
  };
  add(Screen);
  for (const Fact& fact : Showing)
    if (fact.Holds(client, client.Session().OwnCharacter())) add(fact.Name);
  const engine::Json options = engine::ToJson(client.Get<options::OptionsStore>().Current());
  for (const auto& [name, value] : options.items())
    if (value.is_boolean())
      add(fmt::format("{}{} is {}", Option, name, value.get<bool>() ? "on" : "off"));
  for (const auto& [window, name] : windows_)
    if (window->IsOpen()) add(fmt::format("window {}", name));
  if (causes.empty()) return;
  const std::string& own = client.Session().OwnCharacter().Name;
  std::vector<Id> shown;
  // His own name differs between runs, so it gets a fixed one that all of them share.
  for (const engine::GuiShown& one : picture)
    if (!one.What.empty())
      shown.push_back(
          IdOf(one.What == own ? "shows his name" : std::string(Shows) + Sketch(one.What)));
  // Something shown three times in a picture counts once, which keeps means at 1 or less. `unique`
  // only drops equal neighbours, so the ids have to be sorted first.
  std::ranges::sort(shown);
  const auto same = std::ranges::unique(shown);
  shown.erase(same.begin(), same.end());
  for (const Id one : shown)
    for (const Id cause : causes) Count(cause, one, 1);
}

std::string Customs::Counted() const {
  // The hash map has no order. Once sorted, the pairs follow the causes by id, and `next` passes
  // over them a single time.
  std::vector<std::pair<std::uint64_t, double>> came(came_.begin(), came_.end());
  std::ranges::sort(came);
  std::string text;
  auto next = came.begin();
  for (Id cause = 0; cause < names_.size(); ++cause) {
    if (times_[cause] > 0) text += fmt::format("{} {}\n", times_[cause], *names_[cause]);
    for (; next != came.end() && next->first >> 32 == cause; ++next)
      text += fmt::format("  {:.5g} {}\n", next->second, *names_[static_cast<Id>(next->first)]);
  }
  return text;
}

}  // namespace dice
