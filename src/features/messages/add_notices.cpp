#include "features/basics.h"
#include "features/feature_table.h"
#include "features/messages/game_messages.h"
#include "features/messages/side_notices.h"
#include "login/connection/passcode_flow.h"

namespace features {

// After all windows, since some notices open one.
void AddNotices(FeatureTable& table, const Basics& basics) {
  table.Make<SideNotices>("side notices", basics.Kit);
  table.Get<login::PasscodeFlow>().TellInGame = [&messages = basics.Messages](const auto& text) {
    messages.Tell(text);
  };
}

}  // namespace features
