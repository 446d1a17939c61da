/*
 * Passes each line heard by the chat, notices excepted, to the display over the speaker's head,
 * and shows a sign where an entity is tapped. `OnHud` supplies both displays and `OnRegistry` the
 * entities; until then lines and taps come to nothing.
 */
#include "features/chat/speech.h"

#include "engine/core/object.h"
#include "features/chat/chat.h"
#include "hud/game_hud.h"
#include "hud/overlay/overhead_chat_lines.h"
#include "hud/overlay/talk_bubble.h"
#include "hud/windows/chat/chat_kinds.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace features {

Speech::Speech(Chat& chat, Host host)
    : host_(std::move(host)), heard_(chat.Spoke.Subscribe([this](const Chat::Spoken& said) {
        if (!lines_ || said.Kind == net::ChatKind::Notice) return;
        std::uint32_t id = said.SpeakerId;
        // A speaker who is found neither by id nor by name gets no line over his head.
        if (id == 0 && registry_)  // the server may have named him
          if (const auto* speaker = world::FindPlayerByName(*registry_, said.Speaker))
            id = speaker->UniqueId();
        if (id != 0) lines_->Say(id, said.Text, hud::ColorOf(said.Kind));
      })) {}

void Speech::OnRegistry(world::EntityManager& registry) {
  registry_ = &registry;
  tapped_ = registry.Taps.EntityTapped.Subscribe([this](std::uint32_t id, engine::Vec2 at) {
    // With a pointer the sign needs `TalkBubbles`; on a phone it comes regardless.
    if (sign_ && (TalkBubbles || host_.OnPhone())) sign_->ShowTalkBubbleAt(at, id);
  });
}

void Speech::OnHud(hud::GameHud& hud) {
  lines_ = &hud.Owner().Add<hud::OverheadChatLines>(hud);
  sign_ = &host_.AddTalkBubble(hud);
}

}  // namespace features
