/*
 * Feeds the player frame in the corner of the HUD. The constructor hands the frame callbacks for
 * what it asks or does, while Tick copies the session's values into the HudKit and draws the
 * portrait when it is wanted and due. The frame's request for the portrait texture sets
 * portraitSeen_, and the next Tick that has a Player uses it up.
 */
#include "features/own/own_frame.h"

#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "hud/hud_kit.h"
#include "hud/panels/player/player_frame.h"
#include "net/records/own_character.h"
#include "options/options_store.h"
#include "render/sound/sound_player.h"
#include "rules/parties.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace hud {
class CharacterInfoWindow;
}

namespace features {

// Several callbacks capture this, so the object must stay at its address as long as the frame may
// call them.
OwnFrame::OwnFrame(const Services& services)
    : services_(services), portrait_(services.Models), frame_(services.Kit) {
  frame_.Stats = [&own = services_.Own] { return own.Stats(); };
  frame_.OpenCharacterInfo = [&kit = services_.Kit] { kit.Open<hud::CharacterInfoWindow>(); };
  frame_.Options = [this] { return &services_.Options.Current(); };
  frame_.PortraitTexture = [this] {
    portraitSeen_ = true;
    return portrait_.PortraitTexture();
  };
  frame_.IsSelected = [this] {
    const world::EntityManager* registry = around_.Entities.Get();
    return registry && registry->IsOwn(registry->Selected);
  };
  frame_.IsPartyLeader = [&kit = services_.Kit] {
    const net::OwnCharacterState* own = kit.OwnCharacter();
    return own && rules::IsOwnPartyLeader(*own);
  };
  frame_.Select = [this] {
    // An own id of 0 means that he isn't known yet, so a click then selects nothing.
    if (world::EntityManager* registry = around_.Entities.Get();
        registry && registry->OwnUniqueId != 0)
      registry->Taps.SelectEntity(registry->OwnUniqueId);
  };
  frame_.SoundAlarm = [this] { services_.Sounds.PlaySoundFile("ui/alarm_sound.wav"); };
  services_.Kit.Show(frame_);
}

void OwnFrame::OnWorld(const world::Surroundings& around) {
  around_ = around;
  FillValues();
}

// Without an own character the kit keeps the values it had. The method can be const because it
// writes to the kit, not to itself.
void OwnFrame::FillValues() const {
  hud::HudKit& values = services_.Kit;
  const net::OwnCharacterState* own = values.OwnCharacter();
  if (!own) return;
  values.Name = own->Name;
  values.Level = own->Level;
  values.Hp = own->Hp;
  values.MaxHp = own->MaxHp;
  values.Mp = own->Mp;
  values.MaxMp = own->MaxMp;
  values.SkillPoints = own->SkillPoints;
  const gamedata::ReferenceData& data = values.Skin().Data().Data();
  values.ExpPercent = data.Levels->PercentOf(own->Level, own->Exp);
}

void OwnFrame::Tick(double now) {
  if (!around_.Player) return;
  // Comes before the portrait's checks, so that the values stay fresh even while no picture is
  // drawn.
  FillValues();
  // Nobody has looked at it: no picture is drawn, and no body kept up to date.
  if (!std::exchange(portraitSeen_, false) || !portrait_.IsDue(now)) return;
  const world::EntityManager* registry = around_.Entities.Get();
  // Without a figure the scene isn't rebuilt, and Render works with what the portrait already has.
  if (registry && registry->OwnFigure()) portrait_.BuildPortraitScene(registry->OwnLook());
  portrait_.Render(now);
}

void OwnFrame::OnLeaveWorld() {
  portrait_.Release();
}

}  // namespace features
