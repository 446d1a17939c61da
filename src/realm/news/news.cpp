/*
 * Answers what a player's client asks about events, achievements, gifts and news, mostly with
 * fixed content. AddNews hooks up the handlers: requests through On, spoken orders through
 * OnOrder. Each answer is built anew when it is asked for and goes back to the client that asked,
 * so nothing is remembered between two requests. Only the level in the daily status comes from the
 * character.
 */
#include <fmt/format.h>

#include "net/guard/guard_settings.h"
#include "net/guard/progress_messages.h"
#include "net/guard/schedule_messages.h"
#include "net/records/game_events.h"
#include "net/records/mall.h"
#include "net/records/messages.h"
#include "realm/news/schedule.h"
#include "realm/realm.h"

// What waits for a player beside the world: gifts, progress, news. The chest empties, the rest
// stays as it is.
namespace realm {
namespace {

// Wish and List are given back as they came. Entries are filled only for opening list 0; another
// wish or list still gets its answer, with one page and nothing on it.
net::ItemChestAnswer Chest(const net::ItemChest& asks) {
  net::ItemChestAnswer answer;
  answer.Wish = asks.Wish;
  answer.List = asks.List;
  answer.Pages = 1;
  if (asks.Wish == net::ChestWish::Open && asks.List == 0)
    answer.Entries = {{1, 4, 50, "", "2026-10-25 02:45"},
                      {2, 5, 1, "Item Mall", "2026-10-25 02:46"}};
  return answer;
}

// The first three are done and stand at their goals of 10, 20 and 30. The others stand at 7, which
// is below even the smallest open goal, 40.
net::ProgressList Achievements() {
  net::ProgressList list;
  for (int i = 1; i <= 10; ++i) {
    net::Achievement one;
    one.Id = i;
    one.Done = i <= 3;
    one.Name = fmt::format("Ram Driver {}", i);
    one.Goal = 10 * i;
    one.Progress = one.Done ? one.Goal : 7;
    list.Achievements.push_back(std::move(one));
  }
  return list;
}

void AddSchedule(Realm& realm) {
  realm.On<net::AskSchedule>([](Client& client, const net::AskSchedule&) { client.Send(Today()); });
  // Looks the event up by its id to get its name. An id that isn't in the schedule matches
  // nothing, so the client hears nothing back.
  const auto tell = [](Client& client, const char* key, std::int32_t id) {
    for (const net::ScheduledEvent& event : Today().Events)
      if (event.Id == id) client.Send(net::SystemText{key, event.Name});
  };
  // The handlers run long after AddSchedule has returned, so they hold copies of `tell`.
  realm.On<net::JoinEvent>([tell](Client& client, const net::JoinEvent& wish) {
    tell(client, "TVM_EVENT_JOINED", wish.Event);
  });
  realm.On<net::RemindEvent>([tell](Client& client, const net::RemindEvent& wish) {
    tell(client, "TVM_EVENT_REMINDS", wish.Event);
  });
}

}  // namespace

void AddNews(Realm& realm) {
  AddSchedule(realm);
  // For looking at what operators can do to the chat.
  realm.OnOrder("stamps", [](Client& client, const Order&) {
    client.Send(net::ChatSettings{true, {}});
  });
  realm.OnOrder("inks", [](Client& client, const Order&) {
    using Ink = net::ChatSettings::Ink;
    client.Send(net::ChatSettings{
        false,
        {Ink{net::ChatKind::All, false, 0xFFF2B950}, Ink{net::ChatKind::All, true, 0xFF9BD46F}}});
  });
  realm.OnOrder("punish", [](Client& client, const Order&) {
    // Five numbers share one value, starting at bits 0, 6, 10, 15 and 20. That leaves 6, 4, 5 and
    // 5 bits for the first four; 31 just fills its five, and a larger number would spill into the
    // next.
    client.Send(
        net::Punished{net::Punished::What::Chat, 26 | 12 << 6 | 31 << 10 | 23 << 15 | 5 << 20});
  });
  realm.OnOrder("clear", [](Client& client, const Order& order) {
    // The five lowest bits set, taken when the order comes without a number.
    constexpr std::uint8_t AllChannels = 0x1F;
    client.Send(net::ClearChat{order.Number(0, AllChannels)});
  });
  // "!grant 269799628 3": a value of the guard, by its number.
  realm.OnOrder("grant", [](Client& client, const Order& order) {
    client.Send(net::GuardValue{order.Number(0), order.Number<std::int32_t>(1)});
  });
  realm.On<net::ItemChest>(
      [](Client& client, const net::ItemChest& asks) { client.Send(Chest(asks)); });
  realm.On<net::RefreshProgress>([](Client& client, const net::RefreshProgress&) {
    client.Send(Achievements());
    client.Send(net::OwnedTitles{});
  });
  realm.On<net::AskSpDaily>([](Client& client, const net::AskSpDaily&) {
    net::SpDailyStatus status;
    status.State = net::SpDailyStatus::Step::Counting;
    status.Gained = 14;
    status.Cap = 60;
    status.ClaimAmount = 60;
    status.Level = client.Character->State.Level;
    client.Send(status);
  });
  realm.On<net::AskChangeLog>([](Client& client, const net::AskChangeLog&) {
    client.Send(net::FeedSettings{net::FeedSettings::On, 1'000, 1'000, ""});
    client.Send(net::FeedEntries{{{1, 900}, {2, 1'100}}});
  });
}

}  // namespace realm
