#pragma once

#include <cstdint>
#include <optional>

#include "automation/hunt/auto_hunt_callbacks.h"

namespace automation {

// What a helper says of a monster. Nobody begins a fight with the first three.
enum class TargetWord : std::uint8_t { None, Taken, Avoided, Pulled, Leaders };

// Where a helper wants him.
struct HuntLead {
  std::optional<HuntPlace> Centre;  // of his field, as long as that lasts; none: it stays
  float Range = 0;                  // m; 0: as he has set it
  bool Hurries = false;             // on his way there he fights only those who strike him
  bool Rides = false;               // and stays in the saddle
  std::uint32_t Target = 0;         // is fought next; 0: whoever comes
};

// Somebody who has a say in whom he fights, and where. That is all that the hunt knows of him.
class HuntHelper {
 public:
  virtual ~HuntHelper() = default;

  virtual TargetWord WordOf(const HuntMonster&) const { return TargetWord::None; }
  // None: he leaves that to others. Whoever leads walks only while the hunt `MayBeLed`.
  virtual std::optional<HuntLead> Lead() const { return std::nullopt; }
};

}  // namespace automation
