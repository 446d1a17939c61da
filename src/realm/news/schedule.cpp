/*
 * Builds the schedule from a fixed table. No clock is read, so whoever asks, and whenever, gets
 * the same waiting times. Callers get their own copy and may look events up in it by id.
 */
#include "realm/news/schedule.h"

#include <string_view>

namespace realm {

net::Schedule Today() {
  constexpr std::uint32_t HalfHour = 1'800;
  constexpr std::int32_t WithoutEnd = 70;
  const struct {
    std::int32_t Id;
    std::string_view Name, Where;
    std::uint32_t StartsIn;  // 0: it runs
    // Rows that leave this out happen on one day only as far as the client is told.
    bool Weekly = false;
  } events[] = {{64, "[SPC] Special Goods Time", "", 0},
                {70, "[LPN] Lucky Party Number", "Party Matching", 0},
                {71, "[LG] Lucky Global", "Global chat", 3'133},
                {36, "[CTF] Capture The Flag", "Event So-Ok", 5'035},
                {37, "[BA] Battle Arena (Score)", "Arena Manager", 8'635},
                {62, "[BA] Battle Arena (Flag)", "Arena Manager", 15'835},
                {52, "[WOL] War of Leagues", ".join (chat)", 21'835},
                {63, "[LMS] Last Man Standing Custom", ".join (chat)", 30'835},
                {65, "[TT] Thief Trade", "Thief Trade", 2'825},
                {38, "[FW] Fortress War", "Fortress War Manager", 277'200, true},
                {31, "[TD] Tower Defender", ".join (chat)", 100'800, true}};
  net::Schedule day;
  for (const auto& event : events) {
    net::ScheduledEvent& made = day.Events.emplace_back();
    made.Id = event.Id;
    made.Name = event.Name;
    made.Where = event.Where;
    made.Running = event.StartsIn == 0;
    made.StartsIn = event.StartsIn;
    // Only what runs has a length: 64 gets 1'800, 70 runs too but gets 0, and 71, which waits
    // 3'133, gets 0 as well.
    made.Lasts = made.Running && event.Id != WithoutEnd ? HalfHour : 0;
    made.Weekly = event.Weekly;
  }
  // The first number of each row is the id of an event in the table above, so the two have to be
  // changed together.
  day.Doors = {{52, 1, 1, 0},    {63, 1, 2, 0},     {31, 1, 0, 0},
               {36, 2, 0, 3861}, {37, 2, 0, 24642}, {62, 2, 0, 24642}};
  return day;
}

}  // namespace realm
