#include "features/own/own_frame.h"

#include <algorithm>

#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "hud/game_hud.h"
#include "hud/panels/player/player_frame.h"
#include "net/records/own_character.h"
#include "options/options_store.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"

namespace features {

void OwnFrame::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  auto frame = std::make_shared<hud::PlayerFrame>(hud.Skin(), hud);
  frame->Own = [&hud] { return hud.OwnCharacter(); };
  frame->Stats = [&own = services_.Own] { return own.Stats ? &*own.Stats : nullptr; };
  frame->Options = [this] { return &services_.Options.Current(); };
  frame->PortraitTexture = [this] {
    portraitSeen_ = true;
    return portrait_.PortraitTexture();
  };
  frame->IsSelected = [this] {
    const world::EntityManager* entities = around_.Entities.Get();
    return entities && entities->IsOwn(entities->Selected);
  };
  frame->IsPartyLeader = [&hud] {
    const net::OwnCharacterState* own = hud.OwnCharacter();
    return own && own->Party.InParty &&
           std::ranges::any_of(own->Party.Members, [own](const net::PartyMember& member) {
             return member.MemberId == own->Party.LeaderId && member.Name == own->Name;
           });
  };
  frame->Select = [this] {
    if (world::EntityManager* entities = around_.Entities.Get(); entities->OwnUniqueId != 0)
      entities->Taps.SelectEntity(entities->OwnUniqueId);
  };
  frame->OpenCharacterInfo = [&hud] { hud.OpenWindowByName("Character"); };
  frame->SoundAlarm = [this] { services_.Sounds.PlaySoundFile("ui/alarm_sound.wav"); };
  frame->AddSystemLogLine = [&hud](const std::string& line) { hud.AddSystemLogLine(line, 0); };
  hud.PlayerFrame = std::move(frame);
  FillValues();
}

void OwnFrame::FillValues() const {
  const net::OwnCharacterState* own = hud_->OwnCharacter();
  if (!own) return;
  hud::HudValues& values = *hud_;
  values.Level = own->Level;
  values.Hp = own->Hp;
  values.MaxHp = own->MaxHp;
  values.Mp = own->Mp;
  values.MaxMp = own->MaxMp;
  values.SkillPoints = own->SkillPoints;
  const gamedata::ReferenceData* data = hud_->Skin().Data().Data();
  const std::uint64_t need = data ? data->Levels->Experience(own->Level) : 0;
  if (need > 0)
    values.ExpPercent =
        std::min(100.0, 100 * static_cast<double>(own->Exp) / static_cast<double>(need));
}

void OwnFrame::Tick(double now) {
  if (!hud_) return;
  FillValues();
  // Nobody has looked at it: no picture is drawn, and no body kept up to date.
  if (!std::exchange(portraitSeen_, false)) return;
  const world::EntityManager* entities = around_.Entities.Get();
  if (entities && entities->OwnFigure()) portrait_.BuildPortraitScene(entities->OwnLook());
  portrait_.Render(now);
}

void OwnFrame::OnLeaveWorld() {
  hud_ = nullptr;
  portrait_.Release();
}

}  // namespace features
