#include "features/actions/action_command_set.h"

#include <array>
#include <fmt/format.h>

#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/action_row.h"
#include "gamedata/tables/row_table.h"
#include "hud/game_hud.h"
#include "hud/windows/actions/action_window.h"
#include "net/records/movement.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

namespace {

enum Action : std::uint32_t { SitOrStand = 1000, WalkOrRun = 1001, Trace = 1003, Gestures = 4000 };

}  // namespace

ActionCommandSet::ActionCommandSet(gamedata::GameDataContext& data, OwnCharacterSource& own)
    : data_(data), own_(own) {
  const auto player = [this] { return around_.Player.Get(); };
  Take(SitOrStand, {.Run =
                        [player] {
                          if (auto* body = player()) body->ToggleSit();
                        },
                    .IsOn =
                        [player] {
                          const auto* body = player();
                          return body && body->Posture.Sits();
                        }});
  Take(WalkOrRun, {.Run =
                       [this, player] {
                         using enum net::WalkMode;
                         auto* body = player();
                         if (!body) return;
                         if (net::GameSession* session = own_.Online())
                           session->Send(net::SetWalkMode{body->Walking ? Run : Walk});
                         else
                           body->Walking = !body->Walking;
                       },
                   .IsOn =
                       [player] {
                         const auto* body = player();
                         return body && body->Walking;
                       }});
  Take(Trace, {.Run =
                   [this] {
                     if (net::GameSession* session = own_.Online())
                       session->Send(net::Trace{Selected()});
                   },
               .MayRun = [this] { return own_.IsInWorld() && Selected() != 0; }});
  TakeGestures();
}

void ActionCommandSet::TakeGestures() {
  constexpr std::array<std::uint8_t, 7> Numbers{0, 6, 1, 5, 2, 3, 4};  // as the server has them
  for (std::uint32_t i = 0; i < Numbers.size(); ++i)
    Take(Gestures + i, {.Run =
                            [this, number = Numbers[i]] {
                              if (net::GameSession* session = own_.Online())
                                session->Send(net::Gesture{number});
                            },
                        .MayRun = [this] { return own_.IsInWorld(); }});
}

std::uint32_t ActionCommandSet::Selected() const {
  return around_.Entities ? around_.Entities->Selected : 0;
}

void ActionCommandSet::OnHud(hud::GameHud& hud) {
  auto window = std::make_shared<hud::ActionWindow>(hud.Skin(), hud.Drag);
  window->Actions = [this] { return Actions(); };
  window->Run = [this](std::uint32_t action) { Run(action); };
  window->Enabled = [this](std::uint32_t action) { return Enabled(action); };
  window->IsOn = [this](std::uint32_t action) { return IsOn(action); };
  window->Label = [this](std::uint32_t action) { return Label(action); };
  window->Icon = [this](std::uint32_t action) { return Icon(action); };
  hud.ActionPage = std::move(window);
}

const gamedata::ActionRow* ActionCommandSet::RowOf(std::uint32_t action) const {
  return data_.Data() ? data_.Data()->Actions->Find(action) : nullptr;
}

std::vector<std::uint32_t> ActionCommandSet::Actions() const {
  std::vector<std::uint32_t> actions;
  if (data_.Data())
    for (const gamedata::ActionRow& row : data_.Data()->Actions->All()) actions.push_back(row.Id);
  return actions;
}

bool ActionCommandSet::Enabled(std::uint32_t action) const {
  const auto found = commands_.find(action);
  return found != commands_.end() && (!found->second.MayRun || found->second.MayRun());
}
bool ActionCommandSet::IsOn(std::uint32_t action) const {
  const auto found = commands_.find(action);
  return found != commands_.end() && found->second.IsOn && found->second.IsOn();
}
void ActionCommandSet::Run(std::uint32_t action) const {
  if (Enabled(action)) commands_.at(action).Run();
}

std::string ActionCommandSet::Label(std::uint32_t action) const {
  const gamedata::ActionRow* row = RowOf(action);
  return row ? std::string(data_.LookUpText(row->NameKey)) : fmt::format("{}", action);
}
engine::Handle<engine::Texture> ActionCommandSet::Icon(std::uint32_t action) const {
  const gamedata::ActionRow* row = RowOf(action);
  return row ? data_.Textures().InterfaceTexture(row->IconPath) : nullptr;
}

}  // namespace features
