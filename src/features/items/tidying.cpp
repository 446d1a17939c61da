/*
 * Carries a bag's moves out one by one. Start stores the Run, Tick calls Step once no answer is
 * awaited and the pause is over, Step plans and sends an ItemMove, and Hear takes the answer that
 * lets the next step go. A filled run_ means that something is under way, and waits_ that its last
 * step has no answer yet. Private helpers read run_ and the character unchecked, relying on Tick
 * having looked at both.
 */
#include "features/items/tidying.h"

#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "features/check_wait.h"
#include "features/own/own_character.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/hud_kit.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"

namespace features {

namespace {

constexpr double Pause = 0.1, Patience = 5;  // seconds
constexpr int MostMoves = 512;

}  // namespace

void Tidying::OnSession(net::GameSession& session) {
  session_ = &session;
  run_.reset();
  heard_ = session.On<net::ItemMoved>([this](const net::ItemMoved& moved) { Hear(moved); });
}

std::string Tidying::Tell(std::string_view key) const {
  if (key.empty()) return {};
  // The number of moves so far is the argument for the text. The finished text is returned so that
  // End can repeat it in the log.
  std::string text = gamedata::FormatGameText(kit_.Skin().Text(key), {std::int64_t{moves_}});
  kit_.AddSystemLogLine(text, 0);
  return text;
}

std::string Tidying::LogName() const {
  constexpr std::string_view Names[] = {"Move", "Order", "Sort"},
                             Plain[] = {"move", "order", "sort"};
  // Mode is the index into both arrays, so their order has to follow the numbers of Way: Order is
  // 1 and gives "Order" or "order".
  const auto mode = static_cast<std::size_t>(run_->Mode);
  return run_->Bag.Owner != 0 ? fmt::format("{} {}", run_->Log, Names[mode])
                              : fmt::format("{} auto {}", run_->Log, Plain[mode]);
}

bool Tidying::Start(const Run& run) {
  if (run_) return false;
  run_ = run;
  last_.reset();
  waits_ = false;
  moves_ = 0;
  // With 0 here the first step goes out at the next Tick, provided its clock has reached 0.1 s.
  movedAt_ = 0;
  Tell(run.Started);
  engine::LogGame(LogName() + " started" +
                  (run.Bag.Owner != 0 ? fmt::format(" on pet {}", run.Bag.Owner) : ""));
  return true;
}

void Tidying::End(const std::string& told) {
  // Without a run this does nothing, so Stop may be called at any time.
  if (!run_) return;
  const bool ofGuild = run_->Bag.Kind == net::BagKind::GuildStorage;
  engine::LogGame(fmt::format("{} ended after {} moves{}{}",
                              ofGuild ? fmt::format("{} auto", run_->Log) : LogName(), moves_,
                              told.empty() ? "" : ": ", told));
  // Reset comes last, because LogName and the log line above still read run_.
  run_.reset();
}

bool Tidying::HasToMove(net::BagId bag) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  const auto* things = own ? net::FindItems(*own, bag) : nullptr;
  // The plan serves only as a test here: if there is one, something can be moved. Nothing is sent.
  return things && rules::PlanMoveToInventory(*things, net::FirstBagSlot, tables_);
}

bool Tidying::LacksRoom() const {
  return run_->Mode == Way::Move && HasToMove(run_->Bag) &&
         !net::FirstFreeSlot(*own_.OwnCharacter());
}

net::MoveKind Tidying::KindOfStep() const {
  // Only Move leaves the bag; the other two modes stay within it. Step sends this kind and Hear
  // compares the answer with it, so both have to get it from here.
  const net::BagKind to = run_->Mode == Way::Move ? net::BagKind::Own : run_->Bag.Kind;
  return net::KindOfMove(run_->Bag.Kind, to).value_or(net::MoveKind::Inside);
}

void Tidying::Tick(double now) {
  now_ = now;
  if (!run_) return;
  if (!own_.OwnCharacter() || !run_->GoesOn()) return End({});
  // Both times count from the sending, not from the answer. A step sent at 100.0 ends the run at
  // the first Tick past 105.0 if unanswered; once answered, the next may follow from 100.1 on.
  if (waits_ && now - movedAt_ > Patience) {
    engine::LogGame(fmt::format("{} no answer in 5 s", run_->Log));
    return End({});
  }
  if (!waits_ && now - movedAt_ >= Pause) Step();
}

void Tidying::Check() const {
  if (run_ && waits_) CheckWait("A step of the tidying", movedAt_ + Patience, now_);
}

std::optional<rules::PlannedMove> Tidying::Plan() const {
  const net::OwnCharacterState& own = *own_.OwnCharacter();
  const auto* things = net::FindItems(own, run_->Bag);
  if (!things) return {};
  const int slots = net::SlotsOf(own, run_->Bag).End;
  if (run_->Mode == Way::Order) return rules::PlanCompactAndSort(*things, slots, tables_);
  if (run_->Mode == Way::Sort) return rules::PlanStackMerge(*things, slots, tables_);
  const auto free = net::FirstFreeSlot(own);
  return free ? rules::PlanMoveToInventory(*things, *free, tables_) : std::nullopt;
}

void Tidying::Step() {
  // Stops plans that go round in circles, such as two moves undoing each other, which the
  // comparison with last_ below doesn't notice.
  if (moves_ >= MostMoves) {
    engine::LogGame(fmt::format("{} {} steps, stopped", run_->Log, MostMoves));
    return End({});
  }
  if (LacksRoom()) return End(Tell(run_->Full));
  const auto move = Plan();
  // No plan means the work is done. The same plan twice in a row means that the last move was
  // answered but changed nothing for the planner, so repeating it would lead nowhere.
  if (!move || move == last_) return End(Tell(run_->Ended));
  last_ = move;
  // Set before Send, since Hear ignores what comes while waits_ is false.
  waits_ = true;
  movedAt_ = now_;
  ++moves_;
  if (run_->Bag.Owner != 0)
    engine::LogGame(fmt::format("{} step {}: {} to {}, {} of it", LogName(), moves_, move->Source,
                                move->Target, move->Count));
  session_->Send(net::ItemMove{.Kind = KindOfStep(),
                               .Source = move->Source,
                               .Target = move->Target,
                               .Count = move->Count,
                               .NpcId = Keeper(),
                               .PetId = run_->Bag.Owner});
}

void Tidying::Hear(const net::ItemMoveRecord& moved) {
  if (!run_ || !waits_) return;
  // Whatever item move is heard while waiting is taken as the answer. Success of the expected kind
  // lets the next step go; a failure, or a success of another kind, ends the run.
  if (moved.Result.Done() && moved.Kind == KindOfStep()) {
    waits_ = false;
    return;
  }
  engine::LogGame(
      fmt::format("{} stopped: answer type 0x{:02x} ok {}{}", run_->Log,
                  static_cast<int>(moved.Kind), moved.Result.Done() ? "True" : "False",
                  run_->Bag.Owner != 0 ? fmt::format(" error 0x{:04x}", moved.Result.Code) : ""));
  End({});
}

}  // namespace features
