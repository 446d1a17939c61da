#include "features/basics.h"
#include "features/feature_table.h"
#include "features/messages/game_messages.h"
#include "features/messages/side_notices.h"
#include "features/messages/unique_news.h"
#include "login/connection/passcode_flow.h"

namespace features {

// Others fill the notices beside the minimap, so these come first.
void AddNotices(FeatureTable& table, const Basics& basics) {
  table.Make<SideNotices>("side notices", basics.Kit);
  table.Make<UniqueNews>("news of uniques", basics.Data, basics.Messages, basics.Options);
  table.Get<login::PasscodeFlow>().TellInGame = [&messages = basics.Messages](const auto& text) {
    messages.Tell(text);
  };
}

}  // namespace features
