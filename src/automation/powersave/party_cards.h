#pragma once

#include <string_view>

namespace hud {
class SkinPainter;
}
namespace net {
struct OwnCharacterState;
}

namespace automation {

class SleepJournal;
class SleepPainter;

// A card for each of the own party, eight at most: whether he lives, where he is, and how often he
// has died.
// `legend`: what their counts mean.
void DrawPartyTab(const SleepPainter& paint, const hud::SkinPainter& skin,
                  const SleepJournal& journal, const net::OwnCharacterState& own,
                  std::string_view title, std::string_view legend);

}  // namespace automation
