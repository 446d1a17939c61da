#include "features/chat/speech.h"

#include "engine/core/object.h"
#include "features/chat/chat.h"
#include "hud/game_hud.h"
#include "hud/overlay/overhead_chat_lines.h"
#include "hud/overlay/talk_bubble.h"
#include "hud/windows/chat/chat_kinds.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

// Of a speaker that the server named; 0: he isn't in view.
std::uint32_t IdOf(const hud::GameHud& hud, std::string_view name) {
  const world::EntityManager* entities = hud.World().Entities.Get();
  const auto* speaker =
      entities ? entities->Entities.First([name](const world::EntityRecord& entity) {
        return entity.Kind() == net::EntityKind::Character && entity.Spawn.Name == name;
      })
               : nullptr;
  return speaker ? speaker->UniqueId() : 0;
}

}  // namespace

Speech::Speech(Chat& chat, Host host)
    : host_(std::move(host)), heard_(chat.Spoke.Subscribe([this](const Chat::Spoken& said) {
        if (!lines_ || said.Kind == net::ChatKind::Notice) return;
        const std::uint32_t id = said.SpeakerId != 0 ? said.SpeakerId : IdOf(*hud_, said.Speaker);
        if (id != 0) lines_->Say(id, said.Text, hud::ColorOf(said.Kind));
      })) {}

void Speech::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  lines_ = &hud.Owner().Add<hud::OverheadChatLines>(hud);
  if (!hud.World().Entities) return;
  auto& bubble = hud.Owner().Add<hud::TalkBubble>(hud, host_.Pictures());
  world::WorldTaps& taps = hud.World().Entities->Taps;
  tapped_ = taps.EntityTapped.Subscribe(
      [this, sign = engine::Handle<hud::TalkBubble>(&bubble)](std::uint32_t id, engine::Vec2 at) {
        if (sign && (TalkBubbles || host_.OnPhone())) sign->ShowTalkBubbleAt(at, id);
      });
}

}  // namespace features
