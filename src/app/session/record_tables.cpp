/*
 * Asks the data context anew at each call instead of keeping what it once returned.
 */
#include "app/session/record_tables.h"

#include "gamedata/store/game_data_context.h"
#include "net/session/game_session.h"

namespace app {

const gamedata::ReferenceData& GameRecordTables::Data() const {
  return data_.Data();
}

void GameRecordTables::OnSession(net::GameSession& session) {
  // A bare pointer, so this object must outlive the session's use of it.
  session.Tables = this;
}

}  // namespace app
