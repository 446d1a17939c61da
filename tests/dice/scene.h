#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "dice/deeds.h"

namespace dice {

// What a run can be about, where one that does everything never lasts long enough for a thing:
// nothing but the scene's deeds is done, nobody logs out, and it has a rule of its own.
class Scene {
 public:
  virtual ~Scene() = default;

  // The first is tried again and again, and has to come true before another one does.
  virtual std::span<const Deed> Deeds() const = 0;
  // Again and again while he is in the world; throws a `Finding`. `harmed`: by bad luck.
  virtual void Watch(Player& player, double now, bool harmed) = 0;
  // What has been seen, for the table of a long series: seconds of each.
  std::map<std::string, double> Seen;
};

std::unique_ptr<Scene> MakeCompany();
std::unique_ptr<Scene> MakeTrips();
std::unique_ptr<Scene> MakeNight();  // the same without a break
std::unique_ptr<Scene> MakeQuests();
std::unique_ptr<Scene> MakeDeals();

struct SceneRow {
  std::string_view Name;
  double Hours;  // in a long series
  std::unique_ptr<Scene> (*Make)();
};
// A night is long enough to be asked whether anybody is still there.
inline constexpr SceneRow SceneRows[] = {{"company", 0.5, MakeCompany},
                                         {"trips", 0.5, MakeTrips},
                                         {"night", 11.5, MakeNight},
                                         {"quests", 0.5, MakeQuests},
                                         {"deals", 1, MakeDeals}};
const SceneRow* FindScene(std::string_view name);  // null: there is none

// Of health, in his bag.
struct Draughts {
  int Count = 0;
  std::string Slots;  // each after a blank
};
Draughts DraughtsOf(Player& player);
bool RunDry(Player& player);  // they are gone at once: a reason to go to town

}  // namespace dice
