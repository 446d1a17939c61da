#include "world/entities/outward_changes.h"

#include "net/records/capes.h"
#include "net/records/entities.h"
#include "net/records/outward_changes.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace world {

namespace {

constexpr float ResizeSeconds = 1;

// The one of this name; null: not in view.
Figure* PlayerOf(const EntityScope& scope, std::string_view name) {
  Figure* own = scope.OwnFigure();
  if (own && own->Spawn.Name == name) return own;
  return scope.Entities.First([name](const EntityRecord& one) {
    return one.Kind() == net::EntityKind::Character && one.Spawn.Name == name;
  });
}

}  // namespace

std::vector<engine::Subscription> HearOutwardChanges(net::GameSession& session,
                                                     EntityManager& registry) {
  std::vector<engine::Subscription> heard;
  const auto write = [&]<class Message>(std::uint32_t Message::*who,
                                        void (*change)(net::SpawnRecord&, const Message&)) {
    heard.push_back(session.On<Message>([&registry, who, change](const Message& message) {
      if (Figure* figure = registry.FigureOf(message.*who)) change(figure->Spawn, message);
    }));
  };
  const auto count = [&]<class Message>(int (*seconds)(const Message&)) {
    heard.push_back(session.On<Message>([&registry, seconds](const Message& message) {
      registry.Countdowns.Start(message.UniqueId, seconds(message));
    }));
  };
  write(
      &net::CarrierChanged::CarriedId, +[](net::SpawnRecord& look, const net::CarrierChanged& now) {
        look.CarrierId = now.CarrierId;
      });
  write(
      &net::HeadMark::UniqueId, +[](net::SpawnRecord& look, const net::HeadMark& now) {
        const std::uint8_t flag = net::HeadMark::FlagOf(now.Kind);
        look.HeadMark =
            static_cast<std::uint8_t>(now.On ? look.HeadMark | flag : look.HeadMark & ~flag);
      });
  write(
      &net::EntityLabel::UniqueId, +[](net::SpawnRecord& look, const net::EntityLabel& now) {
        look.LabelText = now.Text;
        look.LabelByte = now.Label;
      });
  write(
      &net::StallSign::UniqueId, +[](net::SpawnRecord& look, const net::StallSign& now) {
        look.StallTitle = now.Title;
        look.StallDecoration = now.Decoration;
      });
  write(
      &net::CapeChanged::UniqueId,
      +[](net::SpawnRecord& look, const net::CapeChanged& now) { look.Cape = now.Cape; });
  count(+[](const net::HeadCountdown& told) { return static_cast<int>(told.Seconds); });
  count(+[](const net::ChangeStarted& told) { return static_cast<int>(told.Seconds); });
  count(+[](const net::ChangeResult&) { return 0; });
  count(+[](const net::CapeChanged&) { return 0; });
  // The own level is told by itself.
  heard.push_back(session.On<net::LevelUp>([&registry](const net::LevelUp& told) {
    if (EntityRecord* one = registry.Entities.Find(told.UniqueId)) ++one->Spawn.Level;
  }));
  heard.push_back(session.On<net::EntityResized>([&registry](const net::EntityResized& told) {
    registry.Resizes.Resize(told.UniqueId, told.Scale, ResizeSeconds);
  }));
  heard.push_back(session.On<net::GuildNameChanged>([&registry](const net::GuildNameChanged& told) {
    Figure* player = PlayerOf(registry, told.Character);
    if (!player) return;
    net::SpawnRecord& look = player->Spawn;
    look.GuildName = told.Guild;
    look.GuildId = told.GuildId;
    look.GuildGrade = told.Grade;
    look.UnionName = told.Union;
    if (!told.Guild.empty()) return;
    look.LabelText.clear();
    look.LabelByte = 0;
  }));
  return heard;
}

}  // namespace world
