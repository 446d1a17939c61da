/*
 * Turns what a player has chosen into texts by name and finds the first that differs from what was
 * remembered. Present builds the facts of the device, under an empty name, and those of the
 * present character; Remember stores them, and Broken compares a fresh set with the stored one.
 * Facts that may change for a good reason are left out for that time, and Broken passes over
 * whatever is missing on either side.
 */
#include "dice/wishes.h"

#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/quest/quest_desk.h"
#include "automation/town/town_loop.h"
#include "automation/window/auto_hunt_window.h"
#include "automation/window/auto_potion_window.h"
#include "engine/platform/json_record.h"
#include "engine/preferences/preferences.h"
#include "features/items/weapon_sets.h"
#include "features/pets/pet_pick_up.h"
#include "features/players/party_kind.h"
#include "features/quests/quest_book.h"
#include "features/targets/target_mode.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"
#include "net/session/game_session.h"
#include "options/options_store.h"

namespace dice {
namespace {

void AddHunt(Facts& facts, Client& client, const std::string& name) {
  // Adds nothing while these settings belong to another character than `name`, or his facts would
  // be compared with somebody else's.
  const auto& hunt = client.Get<automation::HuntSettings>();
  const hud::HudKit& kit = client.Get<app::WorldHud>().Kit();
  // What he has changed in a window counts once that is closed, by whatever.
  if (hunt.Character() != name || kit.IsOpen<hud::AutoHuntWindow>() ||
      kit.IsOpen<hud::AutoPotionWindow>())
    return;
  const auto add = [&facts](std::string_view about, const auto& record) {
    facts[std::string(about)] = engine::RecordText(record);
  };
  add("hunt", hunt.Macro());
  add("blessings of his party", hunt.PartyBuffs());
  add("parties by themselves", hunt.AutoParty());
  // A copy: both switches are turned off for the text only, and the settings stay as they are.
  automation::MacroExtras extras = hunt.Extras();
  extras.Follow.On = extras.Lure.On = false;  // they end when there is nobody for it
  add("further hunt", extras);
  automation::TownLoopSettings town = hunt.Town();
  automation::TownLoopSettings way;
  // The path moves out of the copy into settings that are otherwise default. So a path that grows
  // changes only its own fact, and the rest of the trips can still be compared.
  way.Path.swap(town.Path);
  add("trips to town", town);
  // It grows as he walks it, for as long as he has it recorded.
  if (!client.Get<automation::TownLoop>().Trail.IsRecording()) add("way to his field", way);
  // Whoever has never said anything about draughts has them chosen for him.
  if (client.Engine().Stored().Has(fmt::format("{}|{}", automation::PotionSettings::Prefix, name)))
    add("draughts", hunt.Macro().Potion);
}

Facts OfCharacter(Client& client, const std::string& name) {
  Facts facts;
  AddHunt(facts, client, name);
  // Which of them is the active one changes by itself, where a weapon can't be worn.
  std::string sets = client.Get<features::WeaponSets>().Sets().FormatWeaponSets();
  // Drops what stands before the first ';' but keeps that itself: "2;a;b" becomes ";a;b". Without
  // a ';' find gives npos, and the text ends up empty.
  facts["weapon sets"] = sets.erase(0, sets.find(';'));
  facts["terms of his parties"] = fmt::format("{}", client.Get<features::PartyKind>().OfNewParty());
  facts["what his pet gathers"] =
      fmt::format("{:x}", client.Get<features::PetPickUp>().Filter().Mask());
  const auto& quests = client.Get<features::QuestBook>();
  // A quest that he no longer has gets no fact, so its end isn't taken for a change of his choice.
  for (const net::QuestEntry& quest : client.Session().OwnCharacter().Quests)
    facts[fmt::format("quest {}", quest.QuestId)] =
        quests.IsTracked(quest.QuestId) ? "followed" : "not followed";
  return facts;
}

Facts OfDevice(Client& client) {
  using Choice = automation::QuestDesk::Choice;
  Facts facts;
  // What he tries counts once he has applied or saved it.
  if (!client.Get<app::WorldHud>().Kit().IsOpen<hud::OptionsWindow>())
    facts["options"] =
        engine::RecordText<options::OptionValues>(client.Get<options::OptionsStore>().Current());
  facts["targets"] = fmt::format("{}", client.Get<features::TargetMode>().Now());
  facts["black night"] = fmt::format("{}", client.Get<automation::PowerSaveScreen>().FullBlack);
  const auto& desk = client.Get<automation::QuestDesk>();
  for (const Choice choice : {Choice::Auto, Choice::Chain, Choice::Hunts})
    facts[fmt::format("quests by themselves {}", static_cast<int>(choice))] =
        fmt::format("{}", desk.Has(choice));
  const hud::GameHud* hud = client.Get<app::WorldHud>().Hud();
  // Without a HUD there is no layout to read, and while the editor is open he is still at work on
  // it.
  if (hud && !hud->LayoutEditor.IsOpen()) facts["layout"] = LayoutText(hud->Layout.Profile);
  facts["keys"] = client.Get<app::WorldHud>().Kit().Keys.Text();
  return facts;
}

std::map<std::string, Facts> Present(Client& client) {
  const std::string& name = client.Session().OwnCharacter().Name;
  return {{"", OfDevice(client)}, {name, OfCharacter(client, name)}};
}

}  // namespace

// By the fields themselves, as precisely as they are stored: what is written may lack one.
std::string LayoutText(const hud::LayoutProfile& layout) {
  std::string text = fmt::format("{} {} {} {}", layout.Name, layout.FloatingStick,
                                 layout.GridOfSlots, layout.SquareSlots);
  // Four decimals round smaller differences away: 0.12341 and 0.12344 both give 0.1234.
  for (const auto& [name, one] : layout.Elements)
    text += fmt::format("; {} by {:.4f},{:.4f} x{:.4f} opacity {:.4f} turn {:.4f}{}{}", name,
                        one.Offset.x, one.Offset.y, one.Scale, one.Opacity, one.Turn,
                        one.Hidden ? " hidden" : "", one.Locked ? " locked" : "");
  return text;
}

void Wishes::Remember(Client& client) {
  // Replaces the whole set under each name, so a fact that is left out now isn't compared later
  // with an older value. Other characters keep theirs.
  for (auto& [whose, facts] : Present(client)) all_[whose] = std::move(facts);
}

void Wishes::Forget(Client& client) {
  // Until the next Remember, Broken has nothing to compare for the device and this character.
  all_.erase("");
  all_.erase(client.Session().OwnCharacter().Name);
}

std::string Wishes::Broken(Client& client) const {
  // Spares building all the texts when neither set has been remembered.
  if (!all_.contains("") && !all_.contains(client.Session().OwnCharacter().Name)) return {};
  for (const auto& [whose, facts] : Present(client)) {
    const auto left = all_.find(whose);
    // The device may be remembered while this character isn't yet, as after a change to another
    // one.
    if (left == all_.end()) continue;
    for (const auto& [about, now] : facts)
      if (const auto was = left->second.find(about);
          was != left->second.end() && was->second != now)
        return fmt::format("What {} has chosen has changed by itself: {}\nfrom {}\nto {}",
                           whose.empty() ? "he" : whose, about, was->second, now);
  }
  return {};
}

}  // namespace dice
