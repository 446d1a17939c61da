/*
 * Enters the guard's messages on progress, schedule and feed into the opcode table, all for the
 * InWorld state. As they share one opcode, type and operation have to tell the rows apart.
 */
#include "net/guard/progress_messages.h"

#include "net/guard/guard_rows.h"
#include "net/guard/schedule_messages.h"

namespace net {

void AddProgressRows(OpcodeTable& table) {
  // The request and its status have the same key, 162 << 8 | 1 = 0xA201; Request and Event keep
  // them apart.
  table.Request<AskSpDaily>(GuardRow(162, 1, "AskSpDaily", InWorld));
  table.Event<SpDailyStatus>(GuardRow(162, 1, "SpDailyStatus", InWorld));
  table.Request<RefreshProgress>(GuardRow(75, 1, "RefreshProgress", InWorld));
  table.Request<AskSchedule>(GuardRow(75, 3, "AskSchedule", InWorld));
  table.Request<JoinEvent>(GuardRow(75, 6, "JoinEvent", InWorld));
  table.Request<RemindEvent>(GuardRow(75, 7, "RemindEvent", InWorld));
  table.Event<Schedule>(GuardRow(75, 73, "Schedule", InWorld));
  table.Event<ProgressList>(GuardRow(75, 74, "ProgressList", InWorld));
  table.Event<OwnedTitles>(GuardRow(94, 1, "OwnedTitles", InWorld));
  table.Request<AskChangeLog>(GuardRow(80, 4, "AskChangeLog", InWorld));
  table.Event<FeedSettings>(GuardRow(80, 1, "FeedSettings", InWorld));
  table.Event<FeedEntries>(GuardRow(80, 3, "FeedEntries", InWorld));
}

}  // namespace net
