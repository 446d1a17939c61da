#include "dice/customs.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "app/world/world_hud.h"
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
constexpr std::string_view Hour = "an hour", Screen = "the screen", Shows = "shows ",
                           Option = "option ", Hears = "hears ", Sends = "sends ",
                           Chats = "sends SendChat";

// A text without what changes in it.
std::string Sketch(std::string_view text) {
  constexpr std::size_t Longest = 40;
  std::string sketch;
  for (const char letter : text) {
    const bool digit = letter >= '0' && letter <= '9';
    if (digit && !sketch.empty() && sketch.back() == '#') continue;
    sketch += digit ? '#' : letter < ' ' && letter >= 0 ? ' ' : letter;
    if (sketch.size() == Longest) break;
  }
  return sketch;
}

// What kind of news a message brings, by the fields that tell; not by those of what it carries.
std::string KindOf(std::string_view fields, std::uint32_t own) {
  constexpr std::string_view Telling[] = {"Kind ", "Change ", "Value ", "State ",
                                          "Type ", "What ",   "Step "};
  constexpr std::string_view Done = "Result {Value 1", Refused = "Result {Value ";
  constexpr std::size_t Short = 10;
  std::string kind;
  int depth = 0;
  for (std::string_view field : engine::Split(fields, ',')) {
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
  if (own != 0 && fields.find(fmt::format(" {}", own)) != fields.npos) kind += " own";
  return kind;
}

// What he has, as far as something shows it all the while.
struct Fact {
  std::string_view Name;
  bool (*Holds)(Client& client, const net::OwnCharacterState& own);
};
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
  const auto [place, isNew] = ids_.try_emplace(std::string(name), static_cast<Id>(names_.size()));
  if (isNew) {
    names_.push_back(&place->first);
    times_.push_back(0);
    lately_.push_back(0);
    inHour_.push_back(false);
  }
  return place->second;
}

void Customs::Tell(std::string_view what, bool isCause) {
  now_.emplace_back(IdOf(what), isCause);
}

void Customs::Join(Client& client) {
  logLines_ = chatLines_ = 0;
  windows_.clear();
  causes_.clear();
  client.Session().PacketLogHook = [this, &client](const net::Packet& packet, bool sent) {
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
  ++read_[row];
  const std::string kind = KindOf(row->Describe(row->BodyOf(packet), client.Session().Tables),
                                  client.Session().OwnCharacter().UniqueId);
  if (!kind.empty()) Tell(name + kind, true);
}

void Customs::HearPress(Client& client) {
  const auto events = client.Engine().Inputs().GuiEvents();
  const auto press =
      std::ranges::find(events, engine::GuiEventKind::Press, &engine::GuiEvent::Kind);
  const std::uint64_t control = client.Engine().Interface().Pressed();
  if (press == events.end() || control == 0) return;
  std::string_view in = Screen;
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
    if (notices_[kind] == text) continue;
    notices_[kind] = text;
    if (!text.empty()) Tell(fmt::format("a notice says \"{}\"", Sketch(text)), false);
  }
  const std::string question = hud->Questions.BoxText();
  if (question_ == question) return;
  question_ = question;
  if (!question.empty()) Tell(fmt::format("asks \"{}\"", Sketch(question)), true);
}

bool Customs::MayCount(Id cause) {
  if (lately_[cause] >= MostAnHour) return false;
  ++lately_[cause];
  ++times_[cause];
  return true;
}

void Customs::Count(Id cause, Id effect, int times) {
  Pair& pair = pairs_[std::uint64_t{cause} << 32 | effect];
  ++pair.Followed;
  pair.Twice += times > 1;
}

void Customs::Step(Client& client, double now) {
  if (!client.Runs()) return;
  HearPress(client);
  HearWindows(client);
  HearLines(client);
  // What took its time has been answered, or never will be.
  for (; !causes_.empty() && causes_.front().At < now - Moment; causes_.pop_front())
    for (const auto& [effect, times] : causes_.front().Followed)
      Count(causes_.front().What, effect, times);
  for (const auto& [what, isCause] : now_) {
    inHour_[what] = true;
    if (isCause && MayCount(what)) causes_.push_back({what, now, {}});
  }
  for (Cause& cause : causes_)
    for (const auto& [what, isCause] : now_) {
      if (what == cause.What) continue;
      const auto known = std::ranges::find(cause.Followed, what, &std::pair<Id, int>::first);
      if (known == cause.Followed.end())
        cause.Followed.emplace_back(what, 1);
      else
        ++known->second;
    }
  now_.clear();
  if (now - hour_ < 3600) return;
  hour_ = now;
  EndHour();
}

void Customs::EndHour() {
  const Id hour = IdOf(Hour);
  ++times_[hour];
  for (Id what = 0; what < inHour_.size(); ++what)
    if (inHour_[what]) Count(hour, what, 1);
  inHour_.assign(inHour_.size(), false);
  lately_.assign(lately_.size(), 0);
  read_.clear();
}

void Customs::Look(Client& client, const std::vector<engine::GuiShown>& picture) {
  std::vector<Id> causes;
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
  for (const engine::GuiShown& one : picture)
    if (!one.What.empty())
      shown.push_back(
          IdOf(one.What == own ? "shows his name" : std::string(Shows) + Sketch(one.What)));
  std::ranges::sort(shown);
  const auto same = std::ranges::unique(shown);
  shown.erase(same.begin(), same.end());
  for (const Id one : shown) {
    inHour_[one] = true;
    for (const Id cause : causes) Count(cause, one, 1);
  }
}

CustomTable Customs::Table() const {
  CustomTable table;
  for (Id cause = 0; cause < names_.size(); ++cause)
    if (times_[cause] > 0) table.Times[*names_[cause]] = times_[cause];
  for (const auto& [key, pair] : pairs_)
    table.Pairs[{*names_[key >> 32], *names_[static_cast<Id>(key)]}] = pair;
  return table;
}

void CustomTable::Add(const CustomTable& other) {
  for (const auto& [cause, times] : other.Times) Times[cause] += times;
  for (const auto& [names, pair] : other.Pairs) {
    Pair& sum = Pairs[names];
    sum.Followed += pair.Followed;
    sum.Twice += pair.Twice;
  }
}

// Each cause, and below it what comes of it: "341 hears Repaired", then "  339 0 sound ...".
std::string CustomTable::Text() const {
  std::string text;
  for (const auto& [cause, times] : Times) {
    text += fmt::format("{} {}\n", times, cause);
    for (auto pair = Pairs.lower_bound({cause, {}});
         pair != Pairs.end() && pair->first.first == cause; ++pair)
      text += fmt::format("  {} {} {}\n", pair->second.Followed, pair->second.Twice,
                          pair->first.second);
  }
  return text;
}

CustomTable CustomTable::Read(std::string_view text) {
  CustomTable table;
  std::string cause;
  for (std::string_view line : engine::SplitLines(text)) {
    const auto number = [&line] {
      const auto end = std::min(line.find(' '), line.size());
      const int value = engine::ParseInteger<int>(line.substr(0, end)).value_or(0);
      line.remove_prefix(std::min(end + 1, line.size()));
      return value;
    };
    if (line.empty()) continue;
    if (!line.starts_with("  ")) {
      const int times = number();
      cause = line;
      table.Times[cause] = times;
      continue;
    }
    line.remove_prefix(2);
    const int followed = number(), twice = number();
    table.Pairs[{cause, std::string(line)}] = {followed, twice};
  }
  return table;
}

namespace {

constexpr double Never = 0.03;  // as good as

double Share(int part, int all) {
  return all == 0 ? 0 : static_cast<double>(part) / all;
}

// How little `part` of `all` is to be expected where it is usually `share`: the logarithm of one to
// so many. What happens in one run is seldom independent, so it counts for a part only.
double Surprise(int part, int all, double share) {
  constexpr double Alike = 3, Least = 0.002;
  const double now = Share(part, all);
  const double usual = std::clamp(share, Least, 1 - Least);
  const auto term = [](double p, double q) { return p <= 0 ? 0 : p * std::log(p / q); };
  return all * (term(now, usual) + term(1 - now, 1 - usual)) / Alike;
}

}  // namespace

CustomTable CustomTable::Lasting() const {
  constexpr int Enough = 40;
  constexpr double Often = 0.7, OftenInAnHour = 0.4, More = 0.3;
  CustomTable lasting;
  const auto take = [&](const auto& names, const Pair& pair) {
    lasting.Times[names.first] = Times.at(names.first);
    lasting.Pairs[names] = pair;
  };
  const auto onScreen = [this](const std::string& effect) {
    const auto found = Pairs.find({std::string(Screen), effect});
    return found == Pairs.end() ? 0 : Share(found->second.Followed, Times.at(std::string(Screen)));
  };
  // What happens all the while, such as steps, comes of nothing else.
  std::map<std::string, int> anyway;
  int moments = 0;
  const auto isMoment = [](const std::string& cause) {
    return cause.starts_with(Hears) || cause.starts_with(Sends);
  };
  for (const auto& [cause, times] : Times) moments += isMoment(cause) ? times : 0;
  for (const auto& [names, pair] : Pairs)
    if (isMoment(names.first)) anyway[names.second] += pair.Followed;
  for (const auto& [names, pair] : Pairs) {
    const auto& [cause, effect] = names;
    const int times = Times.at(cause);
    const double share = Share(pair.Followed, times);
    if (times < Enough || share < (cause == Hour ? OftenInAnHour : Often)) continue;
    const bool shows = effect.starts_with(Shows);
    if (cause != Hour && cause != Screen &&
        share < (shows ? onScreen(effect) : Share(anyway[effect], moments)) + More)
      continue;
    // What the server says is its own business, but for its answers; and what he says to it by
    // chance is his.
    if (effect.starts_with(Hears) && cause != Hour && !cause.starts_with(Sends)) continue;
    if (effect.starts_with(Chats)) continue;
    take(names, pair);
  }
  // What an option takes off the screen.
  for (const auto& [cause, times] : Times)
    if (cause.starts_with(Option) && times >= Enough)
      for (auto shown = Pairs.lower_bound({std::string(Screen), std::string(Shows)});
           shown != Pairs.end() && shown->first.first == Screen; ++shown) {
        const std::pair names{cause, shown->first.second};
        const auto found = Pairs.find(names);
        const Pair pair = found == Pairs.end() ? Pair() : found->second;
        if (onScreen(names.second) > More && Share(pair.Followed, times) < Never) take(names, pair);
      }
  return lasting;
}

std::string BrokenCustoms(const CustomTable& known, const CustomTable& now) {
  constexpr double TooMuch = 14, Many = 0.3;
  std::string broken;
  for (const auto& [names, before] : known.Pairs) {
    const auto& [cause, effect] = names;
    const auto times = now.Times.find(cause);
    if (times == now.Times.end()) continue;
    const auto found = now.Pairs.find(names);
    const CustomTable::Pair pair = found == now.Pairs.end() ? CustomTable::Pair() : found->second;
    const auto compare = [&](int part, int partBefore, std::string_view how) {
      const int all = times->second, allBefore = known.Times.at(cause);
      const double usual = Share(partBefore, allBefore), share = Share(part, all);
      const bool differs = usual < Many ? share > Many + usual : share < usual / 2;
      if (differs && Surprise(part, all, usual) > TooMuch)
        broken += fmt::format("\"{}\": \"{}\"{} {} times of {}; it used to be {} of {}\n", cause,
                              effect, how, part, all, partBefore, allBefore);
    };
    compare(pair.Followed, before.Followed, "");
    if (!effect.starts_with(Hears)) compare(pair.Twice, before.Twice, " twice");
  }
  return broken;
}

}  // namespace dice
