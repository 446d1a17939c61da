/*
 * Gathers what the server tells about gifts, progress and news, and words it for the menu entries.
 * Entering the game sets a flag, Tick waits a few seconds and sends the questions once, and the
 * handlers from OnSession keep the answers as they come. The getters only read what is kept.
 * Forget empties it, so that one character's news does not show for the next.
 */
#include "features/menu/player_news.h"

#include <algorithm>
#include <fmt/format.h>

#include "gamedata/store/game_data_context.h"
#include "net/records/mall.h"
#include "net/session/game_session.h"
#include "net/session/session_events.h"

namespace features {
namespace {

constexpr double AskAfter = 5;  // seconds: the world comes first

}  // namespace

bool PlayerNews::TitleManagerShown() const {
  // Without a session, or offline, the entry is not held back; online it waits for OwnedTitles.
  return hasTitles_ || !session_ || !session_->IsOnline();
}

void PlayerNews::OnSession(net::GameSession& session) {
  session_ = &session;
  Forget();
  heard_.clear();
  heard_.push_back(
      session.On<net::SessionStateChanged>([this](const net::SessionStateChanged& change) {
        if (change.State == net::SessionState::InGame) asks_ = true;
        // This also calls off questions that are still waiting, since Forget clears asks_.
        if (change.State == net::SessionState::CharacterSelection) Forget();
      }));
  heard_.push_back(
      session.On<net::SessionRestarted>([this](const net::SessionRestarted&) { Forget(); }));
  heard_.push_back(session.On<net::MallBalances>(
      [this](const net::MallBalances& balances) { silk_ = balances.Premium; }));
  heard_.push_back(session.On<net::ItemChestAnswer>([this](const net::ItemChestAnswer& chest) {
    // Only the answer to opening list 0 sets the count; other answers leave it as it is.
    if (chest.Wish == net::ChestWish::Open && chest.List == 0) inChest_ = chest.Entries.size();
  }));
  heard_.push_back(session.On<net::ProgressList>([this](const net::ProgressList& list) {
    if (list.List == net::ProgressList::OfAchievements) achievements_ = list.Achievements;
  }));
  heard_.push_back(
      session.On<net::OwnedTitles>([this](const net::OwnedTitles&) { hasTitles_ = true; }));
  heard_.push_back(session.On<net::SpDailyStatus>(
      [this](const net::SpDailyStatus& status) { spDaily_ = status; }));
  heard_.push_back(session.On<net::FeedSettings>(
      [this](const net::FeedSettings& settings) { feed_ = settings; }));
  heard_.push_back(session.On<net::FeedEntries>([this](const net::FeedEntries& list) {
    for (const auto& entry : list.Entries) newest_ = std::max(newest_, entry.Stamp);
  }));
}

void PlayerNews::Forget() {
  asks_ = false;
  askAt_ = -1;
  silk_ = -1;
  inChest_ = 0;
  achievements_.clear();
  spDaily_.reset();
  feed_.reset();
  newest_ = 0;
  hasTitles_ = false;
}

PlayerNews::PlayerNews(const gamedata::GameDataContext& data) : data_(data) {}

void PlayerNews::Tick(double now) {
  // session_ needs no check of its own here: asks_ is turned on only by a handler that OnSession
  // sets up.
  if (!asks_ || !session_->IsOnline()) return;
  // Below 0 means that the wait has not begun: a first tick at 100 sets 105, and later ticks leave
  // that alone.
  if (askAt_ < 0) askAt_ = now + AskAfter;
  if (now < askAt_) return;
  asks_ = false;
  askAt_ = -1;
  Ask();
}

void PlayerNews::Ask() {
  session_->Send(net::AskBalances{});
  session_->Send(net::ItemChest{});
  session_->Send(net::RefreshProgress{});
  session_->Send(net::AskSpDaily{});
  session_->Send(net::AskChangeLog{});
}

std::string PlayerNews::ChestText() const {
  return inChest_ > 0 ? std::to_string(inChest_) : std::string();
}

std::string PlayerNews::AchievementProgressText() const {
  if (achievements_.empty()) return {};
  return fmt::format("{} / {}", std::ranges::count(achievements_, true, &net::Achievement::Done),
                     achievements_.size());
}

std::string PlayerNews::SpDailyLabel() const {
  using enum net::SpDailyStatus::Step;
  // These cases give no label, though HasSpDaily may still be true. Otherwise Ready gives the text
  // for claiming, and other states give figures such as 14/60.
  if (!spDaily_ || spDaily_->Cap == 0 || spDaily_->State == Off || spDaily_->State == OtherLevel)
    return {};
  if (spDaily_->State == Ready) return std::string(data_.LookUpTextOr("TVM_SPD_CLAIM", "Claim"));
  return fmt::format("{}/{}", spDaily_->Gained, spDaily_->Cap);
}

bool PlayerNews::ChangeLogUnseen() const {
  // Until the settings have come there is no SeenStamp to compare with, so nothing counts as
  // unseen.
  return feed_ && newest_ > feed_->SeenStamp;
}

}  // namespace features
