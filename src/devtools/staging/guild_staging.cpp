#include "devtools/staging/guild_staging.h"

#include "features/guild/guild_desk.h"
#include "hud/game_hud.h"
#include "hud/windows/guild/guild_level_up_window.h"
#include "hud/windows/guild/guild_window.h"
#include "realm/groups/guild_hall.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"

namespace devtools {
namespace {

constexpr const char* Larks = "Larks";

struct Mate {
  const char* Name;
  std::uint8_t Level;
  net::GuildPost Post;
  std::uint32_t Points;
  float East;
};
constexpr Mate Mates[] = {{"Isolde", 38, net::GuildPost::Deputy, 340, 30},
                          {"Edda", 21, net::GuildPost::None, 10, -30}};

net::GuildInfo Belonging(net::GuildPost post, std::uint32_t points) {
  net::GuildInfo guild;
  guild.InGuild = true;
  guild.Name = Larks;
  net::GuildMember& self = guild.Members.emplace_back();
  self.Authority = post;
  self.Points = points;
  return guild;
}

}  // namespace

TakeBack StageGuild(const Stage& stage) {
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    if (!player.Body || realm.Guilds.Of(*player.Character) || realm.Guilds.Find(Larks)) return;
    net::GuildInfo& guild = realm.Guilds.Add(Larks).Info;
    guild.Level = 3;
    guild.Points = 41'250;
    guild.NoticeTitle = "Fortress war on Saturday";
    guild.NoticeText = "We meet at the ford at eight.";
    auto& hall = realm.Use<realm::GuildHall>();
    constexpr std::uint32_t OwnPoints = 1'200;
    *player.Character->State.Guild = Belonging(net::GuildPost::Master, OwnPoints);
    hall.Enlist(*player.Character);
    for (const Mate& mate : Mates) {
      if (realm.Characters.Find(mate.Name)) continue;
      net::SpawnRecord shown = realm::MadeUpPlayer(mate.Name, true);
      shown.Level = mate.Level;
      shown.Position =
          realm.Ground.OnGround(realm::Aside(player.Body->Walk.At(realm.Now()), mate.East, 40));
      realm::PracticeCharacter& one = realm.Use<realm::StandIns>().Come(shown);
      *one.State.Guild = Belonging(mate.Post, mate.Points);
      hall.Enlist(one);
    }
  });
  stage.Order("!guild points 5000");
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client& player) {
      for (const Mate& mate : Mates)
        if (realm::PracticeCharacter* one = realm.Use<realm::StandIns>().Find(mate.Name))
          realm.Use<realm::StandIns>().Go(*one);
      realm.Use<realm::GuildHall>().Strike(*player.Character);
      if (const realm::Guild* guild = realm.Guilds.Find(Larks)) realm.Guilds.Remove(*guild);
    });
  };
}

void AddGuildStaging(Stage& stage) {
  // "window" shows it, "donate" also asks how many points; "invite": somebody asks him into hers;
  // "create": he is asked how his shall be called.
  stage.Value("-fakeguild", app::SwitchMoment::SpawnsPlaced, [&stage](const std::string& value) {
    if (value == "create") return stage.Get<features::GuildDesk>().AskGuildName();
    if (value == "invite") {
      stage.Order("!person Isolde 33");
      stage.Order("!as Isolde guild found Larks");
      stage.Order("!as Isolde guild invite " + stage.Own().Name);
      return;
    }
    StageGuild(stage);
    if (value == "window" || value == "donate") stage.Hud().OpenWindowByName("Guild");
    if (value == "donate") stage.Hud().Guild->Donate();
  });
  stage.Flag("-fakeguildlevel", app::SwitchMoment::SpawnsPlaced,
             [&stage] { stage.Hud().GuildLevelUp->Sample(""); });
}

}  // namespace devtools
