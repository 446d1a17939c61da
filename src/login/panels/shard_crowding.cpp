#include "login/panels/shard_crowding.h"

#include "engine/platform/numbers.h"

namespace login {

Crowding CrowdingOf(const net::ShardEntry& shard, double populatedFrom, double crowdedFrom) {
  if (!shard.Online) return Crowding::Closed;
  const double fill = shard.Capacity == 0 ? 1 : static_cast<double>(shard.Current) / shard.Capacity;
  if (fill < populatedFrom) return Crowding::Easy;
  if (fill < crowdedFrom) return Crowding::Populated;
  return fill < 1 ? Crowding::Crowded : Crowding::Full;
}

Crowding CrowdingOf(const net::ShardEntry& shard, const hud::SkinPainter& texts) {
  const auto limit = [&](std::string_view key, double otherwise) {
    return engine::ParseNumber(texts.TextOr(key, "")).value_or(otherwise);
  };
  return CrowdingOf(shard, limit("UIO_STT_SERVER_35", 0.35), limit("UIO_STT_SERVER_75", 0.97));
}

std::string_view NameOf(Crowding crowding, const hud::SkinPainter& texts) {
  constexpr std::string_view Names[][2] = {{"UIO_STT_SERVER_TEST", "Check"},
                                           {"UIO_STT_EXCELLENT", "Easy"},
                                           {"UIO_STT_CROWDEDNESS", "Populated"},
                                           {"UIO_STT_SERVER_FULL", "Crowded"},
                                           {"UIO_STT_SERVER_MAX_FULL", "FULL"}};
  const auto& [key, otherwise] = Names[static_cast<std::size_t>(crowding)];
  return texts.TextOr(key, otherwise);
}

engine::Color ColorOf(Crowding crowding) {
  constexpr engine::Color Colors[] = {hud::ink::Disabled, hud::ink::Good, hud::ink::Second,
                                      hud::ink::Rare, hud::ink::Bad};
  return Colors[static_cast<std::size_t>(crowding)];
}

}  // namespace login
