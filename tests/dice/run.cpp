#include "dice/run.h"

#include <array>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/powersave/sleep_journal.h"
#include "automation/quest/auto_quest.h"
#include "automation/quest/quest_desk.h"
#include "automation/walk/map_walker.h"
#include "dice/agreement.h"
#include "dice/album.h"
#include "dice/luck.h"
#include "engine/core/clock.h"
#include "engine/core/counters.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/log/hidden_texts.h"
#include "engine/log/log.h"
#include "engine/platform/texts.h"
#include "features/menu/logout.h"
#include "features/own/own_character.h"
#include "features/pets/pet_list.h"
#include "features/players/player_stall.h"
#include "features/skills/running_buffs.h"
#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "login/characters/character_flow.h"
#include "login/connection/offline_stall_login.h"
#include "login/connection/passcode_flow.h"
#include "login/connection/reconnection.h"
#include "login/login_flow.h"
#include "login/start_screens.h"
#include "net/records/actions.h"
#include "net/records/exchange.h"
#include "net/records/field_printer.h"
#include "net/session/game_session.h"
#include "rules/parties.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace dice {
namespace {

constexpr double Frame = 1.0 / 30, SlowFrame = 0.25;  // no phone that plays takes longer

// Who plays, and how plans call his deeds.
struct Seat {
  const char *Account, *Mark;
};
constexpr Seat Seats[] = {{"anna", ""}, {"ben", "b"}, {"cleo", "c"}};

engine::Random Mixed(std::uint64_t seed, int deed, std::string_view whose) {
  engine::Random mixed(seed ^ engine::StableHash(whose));
  engine::Random dice(mixed.Next() + static_cast<std::uint64_t>(deed) * 0x9E3779B97F4A7C15u);
  return engine::Random(dice.Next());  // else each deed would go on with the numbers of the last
}

const Deed* Find(const Scene* scene, std::string_view name) {
  if (scene)
    for (const Deed& deed : scene->Deeds())
      if (deed.Name == name) return &deed;
  for (const auto rows : DeedRows)
    for (const Deed& deed : rows())
      if (deed.Name == name) return &deed;
  return nullptr;
}

// The subject that he has in mind, and how much more he does of it than of anything else.
struct Mind {
  std::size_t Subject;
  int Eager;
};

struct Choice {
  const Deed& Does;
  std::size_t Subject;
};

Choice Choose(engine::Random dice, const Mind& mind) {
  const auto often = [&mind](std::size_t subject, const Deed& deed) {
    return deed.Often * (subject == mind.Subject ? mind.Eager : 1);
  };
  int all = 0;
  for (std::size_t subject = 0; subject < DeedRows.size(); ++subject)
    for (const Deed& deed : DeedRows[subject]()) all += often(subject, deed);
  int left = dice.Integer(0, all);
  for (std::size_t subject = 0; subject < DeedRows.size(); ++subject)
    for (const Deed& deed : DeedRows[subject]())
      if ((left -= often(subject, deed)) < 0) return {deed, subject};
  throw std::logic_error("There are no deeds");
}

// Numbers that change with whatever he owns.
constexpr std::array Owned{"gold", "experience", "skill points", "skills", "things"};
std::array<std::uint64_t, Owned.size()> Belongings(const net::OwnCharacterState& own) {
  std::uint64_t things = 0;
  for (const auto* items : {&own.Inventory, &own.AvatarItems})
    for (const net::InventoryItem& item : *items)
      things = (things ^
                (std::uint64_t{item.RefId} << 32 | std::uint64_t{item.Slot} << 16 | item.Count)) *
               0x100000001B3u;
  return {own.Gold, own.Exp, own.SkillPoints, own.Skills.size(), things};
}

// `most`: pixels that something may stand elsewhere, as what moves to its place comes ever closer.
auto LooksSame(float most) {
  return [most](const engine::GuiShown& one, const engine::GuiShown& other) {
    const auto isNear = [most](float a, float b) { return std::abs(a - b) < most; };
    return one.Above == other.Above && one.Below == other.Below && one.Grey == other.Grey &&
           isNear(one.At.x, other.At.x) && isNear(one.At.y, other.At.y) &&
           isNear(one.At.width, other.At.width) && isNear(one.At.height, other.At.height) &&
           one.What == other.What;
  };
}

}  // namespace

int PlayersOf(const Plan& plan) {
  constexpr int Players[] = {1, 1, 1, 2, 2, 3};
  if (plan.Players) return std::clamp(*plan.Players, 1, static_cast<int>(std::size(Seats)));
  return Players[Mixed(plan.Seed, 0, "players").Integer(0, std::size(Players))];
}

// Each has dice of its own: what is left out changes none of the others.
engine::Random Run::DiceOf(int deed, std::string_view whose) const {
  return Mixed(plan_.Seed, deed, Seats[number_].Mark + std::string(whose));
}

Run::Run(const Plan& plan, World& world, int number, Teller tell)
    : plan_(plan),
      number_(number),
      tell_(std::move(tell)),
      log_(engine::ReceiveLog(engine::LogThread::Logging,
                              [this](const engine::LogLine& line) {
                                if (plan_.Logs) {
                                  fmt::print("{}{}\n", Seats[number_].Mark, line.Text);
                                  std::fflush(stdout);  // another process may end the run
                                }
                                if (line.Level != engine::LogLevel::Log &&
                                    line.Level != engine::LogLevel::Warning)
                                  failures_.push_back(line.Text + "\n" + line.Stack());
                              })),
      world_(world),
      client_(world_, DiceOf(0, "client").Next()),
      witness_(world_, client_),
      scene_(FindScene(plan.About) ? FindScene(plan.About)->Make() : nullptr) {
  if (plan.Luck) {
    luck_ = *plan.Luck;
    return;
  }
  // All at once would hide more than it shows.
  engine::Random dice = DiceOf(0, "luck");
  const auto rows = LuckRows();
  for (int kinds = dice.Integer(0, 4); kinds > 0; --kinds)
    luck_.emplace(
        rows[static_cast<std::size_t>(dice.Integer(0, static_cast<int>(rows.size())))].Name);
}

Run::~Run() = default;

std::optional<std::string> Run::Play() {
  try {
    while (Hours() < plan_.Hours) {
      engine::Random dice = DiceOf(++deeds_, "time");
      if (!scene_ && world_.Seconds() > restAt_) {
        Rest();
        // All at once, however long each has rested.
        while (restAt_ <= world_.Seconds()) restAt_ += 600;
      }
      if (!client_.Runs()) {
        Note("starts the client");
        Start();
      }
      CheckWishes();
      IsInWorld() ? Act() : Enter();
      constexpr double Waits[] = {0.1, 0.3, 1, 1, 2, 4, 8, 20};
      BadLuck();
      HaveItHappen();
      SeeItCome();
      if (client_.Runs() && IsInWorld()) wishes_.Remember(client_);
      const double wait = scene_ ? 1 : Waits[dice.Integer(0, std::size(Waits))];
      Pass(wait, wait < 1 ? Frame : SlowFrame);
      Pass(witness_.TakeRest(), SlowFrame);  // he may have come back meanwhile
      Watch();
      WatchScene(dice);
    }
  } catch (const Finding& finding) {
    return finding.what();
  } catch (const World::Over&) {
  }
  return std::nullopt;
}

std::map<std::string, Run::Count, std::less<>> Run::Counts() const {
  auto all = counts_;
  for (const auto& [what, times] : accomplished_.All()) all[what].Done += times;
  return all;
}

void Run::Start() {
  client_.Start();
  accomplished_.Hear(client_.Session());
  customs_.Join(client_);
  witness_.Join();
}

// What he has just pressed. Wherever he sends his character himself, nothing leads it elsewhere.
void Run::HaveItHappen() {
  bool takesOver = false;
  engine::Subscription hand;
  if (client_.Runs() && IsInWorld())
    hand = client_.Get<app::SessionOwner>().Registry()->Taps.TakesOver.Subscribe(
        [&takesOver] { takesOver = true; });
  Pass(Frame * 4, Frame);
  if (takesOver && client_.Runs() && client_.Get<automation::MapWalker>().IsWalking())
    throw Finding("He goes where he wants, and is still led to " +
                  client_.Get<automation::MapWalker>().TargetName());
}

// What has been promised comes before anything else is done, and shows at once.
void Run::SeeItCome() {
  if (witness_.Expects()) {
    AwaitPromises();
    Pass(Frame, Frame);
    if (client_.Runs() && IsInWorld() && !hears_ && HarmedUntil() <= world_.Seconds())
      ComparePictures();
  }
  Pass(witness_.TakeRest(), SlowFrame);
}

void Run::AwaitPromises() {
  constexpr double Short = 5;  // seconds; what takes longer is no matter of frames
  for (double waited = 0, frame = Frame; client_.Runs() && witness_.Expects(); waited += frame) {
    frame = waited < Short ? Frame : SlowFrame;
    Pass(frame, frame);
  }
}

bool Run::IsInWorld() {
  return client_.Get<app::WorldEntry>().WorldOpen() &&
         client_.App().Owner().Find<login::StartScreens>()->Shown() == login::StartScreen::None;
}

// Since his last deed, and whatever has befallen him after it.
void Run::CheckWishes() {
  if (!IsInWorld()) return;
  if (const std::string& name = client_.Session().OwnCharacter().Name; name != chosen_)
    throw Finding(fmt::format("He has chosen {}, and plays {}", chosen_, name));
  if (const std::string broken = wishes_.Broken(client_); !broken.empty()) throw Finding(broken);
  wishes_.Forget(client_);
}

// He may take one for the other.
void Run::EnterPin(login::PasscodeForm& pad) {
  if (pad.IsWaiting()) return;
  engine::Random dice = DiceOf(++pins_, "pin");
  const std::string_view pin = Pins[dice.Integer(0, std::size(Pins))];
  Note(fmt::format("enters {}", pin));
  for (std::size_t field = 0; field < pad.Fields().size(); ++field) {
    pad.Press('c');
    for (const char key : pin) pad.Press(key);
    pad.NextField();
  }
  pad.Ticked = dice.Integer(0, 4) == 0;
  pad.Submit();
}

void Run::Enter() {
  if (world_.Seconds() - inWorld_ > 300) throw Finding("He doesn't get into the world");
  if (client_.Get<login::Reconnection>().IsReconnecting()) return;
  if (auto& asked = client_.Get<login::OfflineStallLogin>().Question(); asked.IsOpen()) {
    Note("ends his stall");
    return asked.Confirm();
  }
  if (login::PasscodeForm& pad = client_.Get<login::PasscodeFlow>().Pad; pad.IsOpen())
    return EnterPin(pad);
  auto& flow = client_.Get<login::LoginFlow>();
  if (flow.State() == net::SessionState::CharacterSelection) {
    auto& characters = client_.Get<login::CharacterFlow>();
    if (const auto list = characters.CharacterListSource(); list && !list->empty()) {
      // Each other time the same as before: somebody else would begin anew anyway.
      const auto& chosen = (*list)[static_cast<std::size_t>(logouts_ + 1) / 2 % list->size()];
      Note("enters as " + chosen.Name);
      chosen_ = chosen.Name;
      characters.Start(chosen);
    }
  } else if (client_.App().Owner().Find<login::StartScreens>()->Shown() ==
                 login::StartScreen::Login &&
             !flow.LoginRuns()) {
    Note("logs in");
    flow.StartLogin(Seats[number_].Account, Seats[number_].Account);
  }
}

void Run::Act() {
  constexpr int Attempts = 6;  // most need something that isn't there
  constexpr int Lasts = 30;    // deeds, until he has something else in mind
  // What takes many steps comes to an end where little else comes between.
  constexpr int Eager[] = {6, 60};
  engine::Random minds = Mixed(plan_.Seed, deeds_ / Lasts, "mind");
  const Mind mind{
      .Subject = static_cast<std::size_t>(minds.Integer(0, static_cast<int>(DeedRows.size()))),
      .Eager = Eager[minds.Integer(0, std::size(Eager))]};
  inWorld_ = world_.Seconds();
  engine::Random none(0);
  Player player(client_, none, witness_);
  accomplished_.Look(player);
  if (scene_ && !plan_.Deeds) return ActScene();
  // Every other time he goes on with what he has begun; a finger that falls anywhere begins
  // nothing.
  const bool goesOn = begun_ != 0 && DiceOf(deeds_, "goes on").Integer(0, 2) == 0;
  for (int attempt = 0; attempt < Attempts; ++attempt) {
    if (!plan_.Deeds) {
      const auto [deed, subject] = Choose(DiceOf(deeds_, fmt::format("choice {}", attempt)),
                                          goesOn && attempt < 2 ? Mind{begun_, Eager[1]} : mind);
      if (!Do(deed, attempt)) continue;
      begun_ = subject;
      return;
    }
    const std::string number = fmt::format("{}{}.{}:", Seats[number_].Mark, deeds_, attempt);
    const auto wanted = plan_.Deeds->lower_bound(number);
    if (wanted == plan_.Deeds->end() || !wanted->starts_with(number)) continue;
    if (const Deed* deed = Find(scene_.get(), std::string_view(*wanted).substr(number.size())))
      Do(*deed, attempt);
  }
}

// One thing at a time, and then a while of it.
void Run::ActScene() {
  constexpr int Every = 20;
  const auto rows = scene_->Deeds();
  if (Do(rows.front(), 0)) return;
  engine::Random dice = DiceOf(deeds_, "scene");
  if (dice.Integer(0, Every) != 0) return;
  int all = 0;
  for (const Deed& deed : rows) all += deed.Often;
  int left = dice.Integer(0, all);
  for (const Deed& deed : rows)
    if ((left -= deed.Often) < 0) return void(Do(deed, 1));
}

void Run::WatchScene(engine::Random& dice) {
  if (!scene_ || !client_.Runs() || !IsInWorld()) return;
  Player player(client_, dice, witness_);
  const bool harmed = HarmedUntil() > world_.Seconds() || !client_.Session().IsInWorld();
  scene_->Watch(player, world_.Seconds(), harmed);
  for (const auto& [what, seconds] : scene_->Seen) counts_[what].Done = static_cast<int>(seconds);
}

bool Run::Do(const Deed& deed, int attempt) {
  engine::Random dice = DiceOf(deeds_, fmt::format("deed {}", attempt));
  Player player(client_, dice, witness_);
  Count& count = counts_[std::string(deed.Name)];
  const std::string name =
      fmt::format("{}{}.{}:{}", Seats[number_].Mark, deeds_, attempt, deed.Name);
  ++count.Tried;
  tell_("tries", name);
  witness_.MoveHand();
  try {
    if (!deed.Do(player)) {
      witness_.HandWasStill();
      return false;
    }
  } catch (const Player::OutOfWorld&) {
    // That is what came of it.
  }
  ++count.Done;
  tell_("done", name);
  customs_.Tell(fmt::format("does {}", deed.Name), true);
  Note(fmt::format("{} {}", deed.Name, player.With));
  return true;
}

void Run::BadLuck() {
  const double passed = world_.Seconds() - std::exchange(struckAt_, world_.Seconds());
  for (const dice::Luck& luck : LuckRows()) {
    engine::Random dice = DiceOf(deeds_, luck.Name);
    const bool strikes = dice.Float() < passed / luck.Every;
    if (!strikes || !luck_.contains(luck.Name) || !client_.Runs() || !IsInWorld()) continue;
    Note(fmt::format("** {}", luck.Name));
    customs_.Tell(fmt::format("does {}", luck.Name), true);
    wishes_.Remember(client_);
    Count& count = counts_[std::string(luck.Name)];
    ++count.Tried;
    ++count.Done;
    harmUntil_ = std::max(harmUntil_, world_.Seconds() + luck.Strike(world_, client_, dice));
    witness_.Harm(harmUntil_);
  }
}

void Run::Rest() {
  constexpr double Quiet = 30, Longest = 300;
  Note("rests");
  do {  // others may bring harm meanwhile
    Pass(HarmedUntil() - world_.Seconds(), SlowFrame);
    inWorld_ = world_.Seconds();  // nobody gets in while harm lasts
    const double until = std::max(world_.Seconds(), HarmedUntil()) + Longest;
    while (!client_.Runs() || !IsInWorld()) {
      if (world_.Seconds() > until) throw Finding("He isn't in the world again");
      if (!client_.Runs()) Start();
      Enter();
      Pass(1, SlowFrame);
    }
    client_.Get<automation::AutoHunt>().Engine().StopAutoHunt();  // else it is never quiet
    Pass(Quiet, SlowFrame);
  } while (HarmedUntil() > world_.Seconds());
  if (!client_.Runs() || !IsInWorld()) return;  // he had logged out
  CompareWithRealm();
  // What others do meanwhile shows, too.
  if (PlayersOf(plan_) == 1) CompareWithFresh();
  if (client_.Runs() && IsInWorld()) LeaveGoing();
  LogOut();
}

// Few stop what goes on by itself before they leave.
void Run::LeaveGoing() {
  engine::Random dice = DiceOf(deeds_, "leaves");
  Player player(client_, dice, witness_);
  if (player.Own().LifeState == 2 || player.OneIn(3)) return;
  witness_.MoveHand();  // whatever goes on now was his idea
  player.GoToHunt();
  Pass(10, SlowFrame);
  if (!client_.Runs() || !IsInWorld()) return;
  if (player.OneIn(2)) {
    const world::Surroundings& around = player.Hud().World();
    const engine::Vec2 here = around.World->GameCoordinates(around.Player->Position);
    const engine::Vec2 to = here + engine::Vec2(player.Dice.Float(-200, 200), 100);
    if (client_.Get<automation::MapWalker>().WalkTo({.To = to, .Label = {}, .Arrived = {}}))
      Note("is led until he leaves");
  } else if (client_.Get<automation::AutoHunt>().Engine().StartAutoHunt()) {
    Note("hunts until he leaves");
  }
  Pass(5, SlowFrame);
}

// Whatever he could read before, he reads again once the game was ended and started.
void Run::CompareWithFresh() {
  const net::OwnCharacterState& own = client_.Session().OwnCharacter();
  const world::Figure* figure = client_.Get<app::SessionOwner>().Registry()->OwnFigure();
  // Which that would end.
  if (client_.Get<features::PlayerStall>().GetStallState().Open || own.Exchange->Active ||
      !figure || figure->Spawn.RideId != 0)
    return;
  if (client_.Get<automation::QuestDesk>().Has(automation::QuestDesk::Choice::Auto)) return;
  client_.Get<automation::AutoQuest>().Stop();
  engine::Random dice = DiceOf(deeds_, "album");
  Player(client_, dice, witness_).GoToTown();  // where nobody fights
  Pass(20, SlowFrame);
  if (!client_.Runs() || !IsInWorld()) return;
  const auto leaf = [this] {
    client_.Get<app::SessionOwner>().Registry()->Targets.SelectEntity(0);
    return LeafThrough(client_, [this] {
      witness_.MoveHand();
      Pass(0.5, SlowFrame);
    });
  };
  const auto leads = [this] { return rules::IsOwnPartyLeader(client_.Session().OwnCharacter()); };
  const Album before = leaf(), again = leaf();
  const bool led = leads();
  Note("starts the game anew");
  Start();
  const double until = world_.Seconds() + 60;
  while (!IsInWorld()) {
    if (world_.Seconds() > until || !client_.Runs()) return;
    Enter();
    Pass(1, SlowFrame);
  }
  Pass(5, SlowFrame);
  const Album after = leaf(), afterwards = leaf();
  // Then he asks people into his party anew, by himself, and somebody may have joined.
  if (HarmedUntil() > world_.Seconds() || leads() != led) return;
  if (const std::string changed = Changed(before, again, after, afterwards); !changed.empty())
    throw Finding(changed);
}

OwnView Run::Own() {
  return {.Own = client_.Session().OwnCharacter(),
          .Pets = client_.Get<features::PetList>(),
          .Stall = client_.Get<features::PlayerStall>().GetStallState(),
          .Stats = client_.Get<features::OwnCharacterSource>().Stats(),
          .Slots = *client_.Get<app::WorldHud>().Kit().Quick,
          .SlotsRest = world_.Seconds() - client_.SlotsChangedAt,
          .Buffs = client_.Get<features::RunningBuffs>().Shown(),
          .ToldLate = client_.ToldLate,
          .Data = client_.Get<gamedata::GameDataContext>().Data(),
          .Now = client_.Engine().Time().RealTime()};
}

void Run::CompareWithRealm() {
  constexpr double Again = 3;  // somebody else may fight beside him just now
  const std::string first = WrongNow();
  if (!first.empty()) {
    Pass(Again, SlowFrame);
    const std::string second = WrongNow();
    const auto lines = engine::SplitLines(second);
    std::string wrong;
    for (const std::string_view line : engine::SplitLines(first))
      if (!line.empty() && std::ranges::find(lines, line) != lines.end())
        wrong += fmt::format("{}\n", line);
    if (!wrong.empty())
      throw Finding(fmt::format("To {}:\n{}", client_.Session().OwnCharacter().Name, wrong));
  }
  ++counts_["= compared"].Done;
  for (const auto& [what, times] : world_.Lived(client_.Session().OwnCharacter().Name))
    counts_[what].Done += times;
}

std::string Run::WrongNow() {
  const RealmView realm = world_.Look(client_.Session().OwnCharacter().Name);
  return Disagreement(Own(), realm) +
         Disagreement(*client_.Get<app::SessionOwner>().Registry(), realm, true);
}

// What differs may be on its way; what still does so the next time isn't.
void Run::Watch() {
  constexpr double Pause = 15;
  if (world_.Seconds() < watchAt_) return;
  watchAt_ = world_.Seconds() + Pause;
  const auto before = std::exchange(doubts_, {});
  if (!client_.Runs() || HarmedUntil() > world_.Seconds() || !IsInWorld()) return tallies_.Forget();
  const net::OwnCharacterState& own = client_.Session().OwnCharacter();
  const RealmView realm = world_.Look(own.Name);
  if (!realm.Counted.empty()) CompareTallies(realm.Counted);
  const std::string wrong =
      Disagreement(Own(), realm) +
      Disagreement(*client_.Get<app::SessionOwner>().Registry(), realm, false);
  if (!hears_) ComparePictures();  // what comes late in a frame shows in the next one
  for (const std::string_view line : engine::SplitLines(wrong))
    if (!line.empty() && before.contains(*doubts_.emplace(line).first))
      throw Finding(std::string(line));
}

// What shows now must be what would show if nothing had been kept.
void Run::ComparePictures() {
  using Picture = std::vector<engine::GuiShown>;
  engine::GuiSystem& gui = client_.Engine().Interface();
  // Some take their places from where others have stood at the last one.
  const auto settled = [&gui] {
    constexpr int Most = 10;
    Picture before, now = gui.RepaintAgain();
    for (int times = 0; times < Most && !std::ranges::equal(now, before, LooksSame(0.5f)); ++times)
      before = std::exchange(now, gui.RepaintAgain());
    return now;
  };
  const Picture kept = settled();
  customs_.Look(client_, kept);
  witness_.Look(kept);
  const gamedata::GameDataContext::Outdated outdated(client_.Get<gamedata::GameDataContext>());
  const Picture anew = settled();
  const auto differs = std::ranges::mismatch(kept, anew, LooksSame(10));
  if (differs.in1 == kept.end() && differs.in2 == anew.end()) return;
  const auto from = [](const Picture& all, auto at) {
    constexpr std::ptrdiff_t Before = 4, After = 4;
    std::string text;
    for (auto one = at - std::min(Before, at - all.begin());
         one != at + std::min(After, all.end() - at); ++one)
      text += fmt::format("{}{} {:.0f},{:.0f} {:.0f}x{:.0f} {:08x}{}", text.empty() ? "" : " | ",
                          one->What.empty() ? "box" : one->What, one->At.x, one->At.y,
                          one->At.width, one->At.height, one->Above, one->Grey ? " grey" : "");
    return text;
  };
  throw Finding(fmt::format("A window shows: {}\nand anew: {}", from(kept, differs.in1),
                            from(anew, differs.in2)));
}

void Run::CompareTallies(Tally theirs) {
  const auto& journal = client_.Get<automation::SleepJournal>();
  tallies_.Compare({.Session = world_.Seconds() - journal.SleepElapsedSeconds(),
                    .Cuts = counts_["cut"].Done,
                    .Ours = TallyOf(journal),
                    .Theirs = std::move(theirs)});
}

// The realm's word may be on its way, but not for a second. Where one skill follows the other
// at once, he is held anew by each.
void Run::WatchHold() {
  constexpr double Pause = 1;
  const double now = world_.Seconds();
  const world::PlayerController* player =
      client_.Runs() && HarmedUntil() <= now && IsInWorld()
          ? dynamic_cast<const world::PlayerController*>(
                client_.Get<app::SessionOwner>().Registry()->OwnFigure())
          : nullptr;
  if (!player || !player->ActionLocked()) {
    heldAt_.reset();
    heldInVain_ = false;
    return;
  }
  if (!heldAt_) heldAt_ = now;
  if (now - *heldAt_ < Pause) return;
  heldAt_ = now;
  const bool inVain = witness_.Since<net::ActionState>() >= Pause &&
                      !world_.Look(client_.Session().OwnCharacter().Name).Casts;
  if (std::exchange(heldInVain_, inVain) && inVain)
    throw Finding("He may not act, and the realm has ended his skill long ago");
}

// Somebody else may bring harm as he leaves, and his answers are lost: he stands there still, and
// asks once more as soon as it is over.
void Run::LogOut() {
  constexpr double Longest = 30, Settles = 10;
  Note("logs out");
  auto& logout = client_.Get<features::Logout>();
  double askedAt = world_.Seconds();
  const auto harmed = [&] { return HarmedUntil() > askedAt; };
  logout.RequestLogout(net::LogoutMode::Restart);
  Pass(1, SlowFrame);
  if (client_.Runs() && logout.IsLeaving() && DiceOf(deeds_, "logout").Integer(0, 2) == 0) {
    Note("thinks better of it");
    logout.RequestLogout(net::LogoutMode::Restart);
    Pass(2, SlowFrame);
    if (logout.IsLeaving() && !harmed())
      throw Finding("He has thought better of it, and still leaves");
    logout.RequestLogout(net::LogoutMode::Restart);
  }
  const auto& screens = *client_.App().Owner().Find<login::StartScreens>();
  while (client_.Runs() && screens.Shown() != login::StartScreen::Login) {
    if (world_.Seconds() > std::max(askedAt, HarmedUntil()) + Longest) {
      if (!harmed() || !IsInWorld()) throw Finding("The logout never ends");
      Note("logs out once more");
      askedAt = world_.Seconds();
      if (logout.IsLeaving()) {  // he was never told that he stays
        logout.RequestLogout(net::LogoutMode::Restart);
        Pass(1, SlowFrame);
      }
      logout.RequestLogout(net::LogoutMode::Restart);
    }
    Pass(1, SlowFrame);
  }
  Pass(Settles, SlowFrame);
  inWorld_ = world_.Seconds();
  // His line broke before he heard that he may leave: he is still being brought back.
  if (client_.Runs() && client_.Get<login::Reconnection>().IsReconnecting()) return;
  // What is made once is there after the first two.
  // Objects are no measure: bodies that were read once are kept.
  constexpr const char* Counted[] = {"subscriptions", "routines"};
  const bool first = ++logouts_ <= 2;
  // A PIN that he has typed stays hidden from reports for as long as the client runs.
  const auto hidden = std::ranges::count_if(
      Pins, [](std::string_view pin) { return engine::MaskSecrets(pin) != pin; });
  for (const char* name : Counted) {
    const double now = engine::Counters::Read(name).value_or(0) -
                       (name == Counted[0] ? static_cast<double>(hidden) : 0);
    if (first) left_[name] = std::max(left_[name], now);
    if (now > left_[name])
      throw Finding(fmt::format("{} more {} than after the first logouts, which left {}",
                                now - left_[name], name, left_[name]));
  }
}

void Run::Pass(double seconds, double frame) {
  for (double passed = 0; passed < seconds && client_.Runs(); passed += frame) {
    world_.Pass(frame);
    const std::int64_t heard = client_.Network.Heard;
    const auto before = Belongings(client_.Session().OwnCharacter());
    client_.Step();
    if (client_.Runs() && !client_.Engine().Inputs().GuiEvents().empty()) {
      wishes_.Forget(client_);
      witness_.MoveHand();
    }
    hears_ = client_.Network.Heard != heard;
    customs_.Step(client_, world_.Seconds());
    Check();
    witness_.Step();
    WatchHold();
    // A session that has ended knows nobody.
    if (!client_.Runs() || client_.Network.Heard != heard ||
        client_.Session().OwnCharacter().Name.empty())
      continue;
    const auto after = Belongings(client_.Session().OwnCharacter());
    for (std::size_t what = 0; what < Owned.size(); ++what)
      if (after[what] != before[what])
        throw Finding(fmt::format("His {} have changed, and the server has said nothing: {}, {}",
                                  Owned[what], before[what], after[what]));
  }
}

void Run::Check() {
  if (!failures_.empty()) throw Finding(failures_.front());
  if (!client_.Runs()) return;
  try {
    client_.App().Features.Check();
  } catch (const std::logic_error& error) {
    throw Finding(error.what());
  }
}

void Run::Note(const std::string& text) {
  const int all = static_cast<int>(world_.Seconds());
  std::string line = fmt::format("{}{:5} {}:{:02}:{:02} {}", Seats[number_].Mark, deeds_,
                                 all / 3600, all / 60 % 60, all % 60, text);
  if (client_.Runs()) {
    const std::string own =
        net::DescribeRecord<net::OwnCharacterData>(client_.Session().OwnCharacter());
    checksum_ = engine::StableHash(own) + checksum_ * 31;
    line += fmt::format(" [{:04x}]", checksum_ & 0xFFFF);
  }
  if (plan_.Aloud) {
    fmt::print("{}\n", line);
    std::fflush(stdout);
  }
  tell_("diary", fmt::format("{:012.3f}{}", world_.Seconds(), line));
}

}  // namespace dice
