#include "world/entities/registry_staging.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <utility>
#include <vector>

#include "engine/log/app_log.h"
#include "world/entities/entity_states.h"

namespace world {

namespace {

constexpr std::uint8_t FakedLevel = 3;

// "3" or, for a party monster, "3p"; a letter in place of the number leaves that as it is.
std::uint8_t Rarity(std::uint8_t before, std::string_view text) {
  constexpr std::uint8_t party = 0x10;
  const bool ofParty = text.ends_with('p');
  while (text.ends_with('p')) text.remove_suffix(1);
  std::uint8_t rarity = before & ~party;
  std::from_chars(text.data(), text.data() + text.size(), rarity);
  return ofParty ? rarity | party : rarity;
}

}  // namespace

void RegistryStaging::Change(net::SpawnRecord& coming) {
  if (settings_.ForcedPlateTitle >= 1)
    coming.TitleByte = static_cast<std::uint8_t>(std::min(settings_.ForcedPlateTitle, 255.0f));
  if (coming.Kind == net::EntityKind::Monster && !settings_.FakeRarity.empty())
    coming.Rarity = Rarity(coming.Rarity, settings_.FakeRarity);
  if (coming.Kind != net::EntityKind::Npc || settings_.ForcedGuildName.empty() ||
      std::exchange(guardNamed_, true))
    return;
  coming.GuildFlag = 1;
  coming.GuildId = 1;
  coming.GuildName = settings_.ForcedGuildName;
}

void RegistryStaging::Step(EntityScope& scope, EntityStates& states) {
  if (settings_.AutoTarget && scope.Selected == 0)
    if (const EntityRecord* first = scope.Entities.First([](const EntityRecord& one) {
          return one.Kind() == net::EntityKind::Monster && !one.Dead;
        }))
      scope.Selected = first->UniqueId();
  if (!settings_.FakeStatus.empty() && !statesFaked_ && scope.Selected != 0)
    FakeStates(scope, states);
}

void RegistryStaging::FakeStates(const EntityScope& scope, EntityStates& states) {
  statesFaked_ = true;
  std::uint32_t bits = 0;
  const std::string& text = settings_.FakeStatus;
  const auto read = std::from_chars(text.data(), text.data() + text.size(), bits, 16);
  if (read.ec != std::errc() || read.ptr != text.data() + text.size())
    return engine::LogGameWarning("-fakestatus wants a hexadecimal number, not " + text);
  const std::vector<std::uint8_t> levels(static_cast<std::size_t>(std::popcount(bits)), FakedLevel);
  for (const std::uint32_t uniqueId : {scope.Selected, scope.OwnUniqueId})
    if (uniqueId != 0) states.PutStates(uniqueId, {bits, levels});
}

}  // namespace world
