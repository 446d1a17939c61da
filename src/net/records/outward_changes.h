#pragma once

#include <cstdint>
#include <string>

// What others see of somebody is another thing now than when he came into view.
namespace net {

// Somebody carries another one along.
struct CarrierChanged {
  std::uint32_t CarriedId = 0, CarrierId = 0;  // 0: let go
  void Fields(auto& f) {
    f("CarriedId", CarriedId);
    f("CarrierId", CarrierId);
  }
};

// Seconds are counted over his head.
struct HeadCountdown {
  std::uint32_t UniqueId = 0;
  std::int32_t Seconds = 0;  // 0: no more
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Seconds", Seconds);
  }
};

struct EntityResized {
  std::uint32_t UniqueId = 0;
  float Scale = 1;  // times his natural size
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Scale", Scale);
  }
};

// A thing is being used on him.
struct EntityItemState {
  std::uint32_t UniqueId = 0;
  std::uint8_t State = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("State", State);
  }
};

struct HeadMark {
  enum class What : std::uint8_t { Helper = 1, GuildWar = 2, Captured = 10 };
  std::uint32_t UniqueId = 0;
  What Kind = What::Helper;
  bool On = false;
  std::uint32_t Value = 0;  // of a team game

  // As `SpawnRecord::HeadMark` has it.
  static constexpr std::uint8_t FlagOf(What kind) {
    return kind == What::Captured ? 1 : kind == What::GuildWar ? 4 : 2;
  }
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Kind", Kind);
    f("On", On);
    f("Value", Value);
  }
};

// What his guild calls him.
struct EntityLabel {
  std::uint32_t UniqueId = 0;
  std::string Text;  // empty: by his name alone
  std::uint8_t Label = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Text", Text);
    f("Label", Label);
  }
};

// Another guild, or another post in it.
struct GuildNameChanged {
  std::string Character, Guild;  // no guild: an empty name
  std::uint32_t GuildId = 0;
  std::uint8_t Grade = 0;  // his post
  std::string Union;
  void Fields(auto& f) {
    f("Character", Character);
    f("Guild", Guild);
    f("GuildId", GuildId);
    f("Grade", Grade);
    f("Union", Union);
  }
};

struct StallSign {
  std::uint32_t UniqueId = 0;
  std::string Title;             // empty: the stall is closed
  std::uint32_t Decoration = 0;  // an item; 0: none
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f.Chat("Title", Title);
    f("Decoration", Decoration);
  }
};

}  // namespace net
