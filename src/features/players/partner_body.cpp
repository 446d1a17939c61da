/*
 * Keeps a picture of the exchange partner for the exchange window: while the own exchange is
 * active, each tick looks him up by id and renders his body, and the window fetches the picture
 * with the yaw it wants. Without an exchange the body is released.
 */
#include "features/players/partner_body.h"

#include "features/own/own_character.h"
#include "features/players/people_in_view.h"
#include "hud/game_hud.h"
#include "hud/windows/exchange/exchange_window.h"
#include "net/records/exchange.h"
#include "net/records/own_character.h"

namespace features {

PartnerBody::PartnerBody(world::ModelStore& models, OwnCharacterSource& own,
                         const PeopleInView& people)
    : own_(own), people_(people), body_(models, "exchange partner", {.Aside = 3000}) {}

void PartnerBody::OnHud(hud::GameHud& hud) {
  hud.Exchange->PartnerPicture = [this](float yaw) {
    body_.Yaw = yaw;
    return body_.Picture();
  };
}

void PartnerBody::Tick(double now) {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || !own->Exchange->Active) return body_.Release();
  // When he isn't found in view, Show is skipped and Render goes on with what body_ already has.
  if (const net::SpawnRecord* partner = people_.Find(own->Exchange->PartnerId))
    body_.Show(*partner);
  body_.Render(now);
}

}  // namespace features
