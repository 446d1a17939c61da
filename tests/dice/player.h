#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "dice/client.h"
#include "dice/witness.h"
#include "engine/core/random.h"
#include "engine/gui/gui_id.h"
#include "hud/game_hud.h"
#include "net/records/own_character.h"
#include "world/entities/entity_manager.h"

namespace dice {

// What a deed is done with: the client as a player has it in his hands, and what the dice say.
// Everything goes by the doors of a touch, never by a request to the server.
class Player {
 public:
  Player(Client& client, engine::Random& dice, Witness& witness)
      : client_(client), Dice(dice), Sees(witness) {}

  // Whether fingers and keys reach the windows: nothing hides them, and nothing asks before them.
  bool HasScreen();
  bool MayWalk();       // at once, by stick or keys
  bool HasFreeHands();  // no finger and no key is still down, or about to be
  // What he has just pressed may lead out of the world at once: the rest of the deed ends there.
  struct OutOfWorld {};
  hud::GameHud& Hud();
  world::EntityManager& Registry();
  const net::OwnCharacterState& Own();
  template <class Feature>
  Feature& Get() {
    return client_.Get<Feature>();
  }
  engine::Engine& Engine() { return client_.Engine(); }

  // Fingers, with the next frames. Points count from the lower left corner.
  void Tap(engine::Vec2 point);
  void Drag(engine::Vec2 from, engine::Vec2 to);
  void Hold(engine::Vec2 point);  // long enough for whatever a tap doesn't do
  // A button of a window, by its name; false: it doesn't show.
  bool TapControl(std::string_view window, std::string_view control);
  bool TapControl(engine::GuiId control);
  void Type(std::string_view text);
  void Press(int key);
  void Write(std::string_view text);  // into the box that has just opened, and sends it
  void Say(std::string line);         // to everybody; orders too
  const net::InventoryItem* Thing();  // out of the bag, not what he wears; null: it is empty
  // Uses one of these out of the bag; where he has none, some are given to him.
  void UseThing(std::uint32_t thing);
  // By an order, as if he had travelled for an hour.
  void GoToTown();
  void GoToHunt();
  void TapOn(std::uint32_t npc);  // one in view, wherever he shows
  // To one of these people, by the code name: a step each time, and true once the talk has begun.
  bool TalkTo(std::string_view npc);
  // Somebody made up who agrees to everything. She is called when she isn't near; 0 until then.
  std::uint32_t Companion();
  static constexpr const char* CompanionsName = "Isolde";

  // The next step, as soon as there is what it needs: it answers true once it is done, or can't be
  // done any more. Nothing else comes between; what never comes is a finding, unless somebody
  // disturbs him.
  void Then(std::string what, std::function<bool(Player&)> step, double within = 3);

  // To what has just been asked, as most do; some leave it to whoever answers questions. Where
  // something is to be written, these words are.
  void SayYes(std::string_view words = "Larks");

  bool OneIn(int count) { return Dice.Integer(0, count) == 0; }
  // One of them; null: there are none.
  template <class List>
  auto* Any(const List& list) {
    const int count = static_cast<int>(std::size(list));
    return count == 0 ? nullptr : &list[static_cast<std::size_t>(Dice.Integer(0, count))];
  }
  // Which of so many he has in mind, for so many seconds: what takes some steps needs them.
  std::size_t Fancy(std::size_t count, double seconds);
  // Somebody in view who fits; 0: nobody.
  std::uint32_t Anybody(const std::function<bool(const world::EntityRecord&)>& fits);

  // Another person in view, who may play himself; 0: nobody. Only his own deeds answer for him.
  std::uint32_t Somebody();

  std::string With;  // what the deed was done with, for the diary

 private:
  Client& client_;

 public:
  engine::Random& Dice;
  Witness& Sees;  // for what must come of a deed
};

}  // namespace dice
