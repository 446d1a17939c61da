/*
 * A skill placed on the ground becomes an entity of its own, and a timer looks around it five
 * times a second. The first look that finds somebody whom the caster may strike sets it off on one
 * victim and takes it away. It also goes when its time is over or its caster has left.
 */
#include "gamedata/tables/skill_row.h"
#include "realm/fights/blows.h"
#include "realm/fights/fights.h"
#include "realm/realm.h"

// Traps lie in the grass until somebody comes near whom their owner may strike.
namespace realm {

void AddTraps(Realm& realm) {
  auto& blows = realm.Use<Blows>();
  realm.Keep(realm.Use<Fights>().Placed.Subscribe(
      [&realm, &blows](Entity* by, const gamedata::SkillRow* skill, const net::PlaceF& at) {
        net::SpawnRecord shown;
        shown.Kind = net::EntityKind::SkillObject;
        shown.SkillId = skill->Id;
        shown.CasterId = by->Id();
        shown.Position = at;
        const std::uint32_t trap = realm.Entities.Add(std::move(shown)).Id();
        // A duration of 400 ms still gives a whole second.
        const Time until =
            realm.Now() + std::chrono::milliseconds(std::max<std::int64_t>(1000, skill->Duration));
        // The row is held by pointer, so it must outlive the trap; trap and caster are looked up
        // anew each time.
        realm.Clock.Every(std::chrono::milliseconds(200), [&realm, &blows, trap, until, skill,
                                                           owner = by->Id()] {
          const Entity* lies = realm.Entities.Find(trap);
          const Entity* caster = realm.Entities.Find(owner);
          if (!lies) return false;
          Entity* victim = nullptr;
          if (caster)
            for (Entity* near : realm.Entities.Near(lies->Walk.PointAt(realm.Now()),
                                                    static_cast<float>(skill->GroundRadius) / 2))
              if (realm.Use<Fights>().MayStrike(*caster, *near, false)) victim = near;
          // Before the removal, because the blow still needs the trap's entity.
          if (victim) blows.GoOff(owner, *lies, *skill, *victim);
          // The timer runs once more after this, finds no trap and ends itself.
          if (victim || !caster || realm.Now() >= until) realm.Entities.Remove(trap);
          return true;
        });
      }));
}

}  // namespace realm
