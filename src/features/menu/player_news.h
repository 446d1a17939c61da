#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "net/guard/progress_messages.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace features {

// What waits for the player behind the entries of the main menu: gifts, progress, news, and the
// silk that he has. Asked for once after each entry. Owned by the app; main thread only.
class PlayerNews {
 public:
  static constexpr bool RunsInBackground = false;

  explicit PlayerNews(const gamedata::GameDataContext& data);

  void OnSession(net::GameSession& session);
  void Tick(double now);

  std::int64_t Silk() const { return silk_; }   // negative: unknown
  std::string ChestText() const;                // how much lies in the item chest
  std::string AchievementProgressText() const;  // "3 / 10"
  std::string SpDailyLabel() const;             // "14/60"
  bool HasSpDaily() const { return spDaily_.has_value(); }
  bool ChangeLogShown() const { return feed_ && (feed_->Flags & net::FeedSettings::On); }
  bool ChangeLogUnseen() const;
  bool TitleManagerShown() const;  // the server has titles to manage

 private:
  void Forget();
  void Ask();

  const gamedata::GameDataContext& data_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  bool asks_ = false;  // soon
  double askAt_ = -1;

  std::int64_t silk_ = -1;
  std::size_t inChest_ = 0;
  std::vector<net::Achievement> achievements_;
  std::optional<net::SpDailyStatus> spDaily_;
  std::optional<net::FeedSettings> feed_;
  std::uint32_t newest_ = 0;  // entry of the news, by its stamp
  bool hasTitles_ = false;
};

}  // namespace features
