/*
 * Puts up a parade of sample characters, monsters, pets and things for one caller, and resizes
 * single entities by another order. CallOrDismiss notes where the caller stands and looks, then
 * runs the Place methods one after another. These fill spawn records and mostly hand them to Put,
 * which takes the next free spot from Next and adds the entity to the realm. The row and column
 * counters are shared by them all, so the order of the calls decides who stands in front. The ids
 * gathered in all_ are what a later call takes away again.
 */
#include <cmath>
#include <numbers>

#include "net/records/outward_changes.h"
#include "net/records/quests.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "rules/things.h"

// One of each whom a client shows in a way of his own: capes, titles, suits, guilds, monsters of
// every sort, riders, stalls, things on the ground. They stand in rows before whoever calls them.
namespace realm {
namespace {

using net::EntityKind;
using net::SpawnRecord;

constexpr std::uint32_t Horse = 2190, Pet = 6106, Captured = 2183, Chest = 61101, Guest = 35909,
                        Monster = 1933;

class LineUp {
 public:
  explicit LineUp(Realm& realm) : realm_(realm) {}

  void CallOrDismiss(Client& client, bool dismiss) {
    // While a line-up stands, any call only removes it, even without "off"; having it elsewhere
    // takes two calls. One list serves the whole realm, so anybody's call clears what another has
    // called.
    if (dismiss || !all_.empty()) {
      for (const std::uint32_t id : std::exchange(all_, {})) realm_.Entities.Remove(id);
      return;
    }
    // Next reckons every spot from these three, so they must be set before the first Place method
    // runs.
    from_ = client.Body->Walk.At(realm_.Now());
    angle_ = client.Body->Angle();
    row_ = 0;
    PlaceThings();
    PlaceCapes();
    PlaceTitles();
    PlaceGuilds();
    PlaceMonsters();
    PlaceCompanions();
    PlaceNpcs(client);
  }

 private:
  void PlaceCapes() {
    constexpr std::string_view Names[] = {"Ash", "Bryn", "Cole", "Dara", "Edda"};
    std::uint8_t cape = 0;
    for (const std::string_view name : Names) {
      SpawnRecord wearer = MadeUpPlayer(name);
      wearer.Cape = ++cape;
      Put(std::move(wearer));
    }
    NextRow();
  }

  void PlaceTitles() {
    constexpr std::string_view Names[] = {"Finn", "Greta", "Hale", "Ivo", "Juna", "Kit", "Lorn"};
    std::uint8_t number = 0;
    for (const std::string_view name : Names) {
      SpawnRecord titled = MadeUpPlayer(name);
      titled.StateByte = ++number;
      titled.TitleByte = number;  // there are fewer of them
      Put(std::move(titled));
    }
    NextRow();
  }

  void PlaceGuilds() {
    constexpr std::string_view Aliases[] = {"Magpie", "Nightjar", "Osprey"};
    std::uint8_t suit = 0;
    for (const std::string_view alias : Aliases) {
      // The name takes the number before it is raised: Somebody0 wears suit 1, Somebody2 suit 3.
      SpawnRecord worker = MadeUpPlayer("Somebody" + std::to_string(suit));
      worker.JobSuit = ++suit;
      worker.JobName = alias;
      Put(std::move(worker));
    }
    Put(MadeUpPlayer("[GM]Orla"));
    const auto member = [this](std::string_view name, std::string_view guild) {
      SpawnRecord one = MadeUpPlayer(name);
      // If the realm has no guild of that name, he still stands there, only without one.
      if (const Guild* his = realm_.Guilds.Find(guild)) his->Show(one);
      return one;
    };
    Put(member("Perrin", "Weavers"));
    SpawnRecord friendly = member("Quill", "Salt Road");
    friendly.LabelText = "the Swift";
    Put(std::move(friendly));
    SpawnRecord hostile = member("Rusk", "Night Watch");
    hostile.HeadMark = net::HeadMark::FlagOf(net::HeadMark::What::GuildWar);
    Put(std::move(hostile));
    Put(MadeUpPlayer("Isolde"));
    NextRow();
  }

  void PlaceMonsters() {
    for (const std::uint8_t rarity : {0, 1, 3, 4, 5, 7, 0x10}) {
      SpawnRecord monster = Living(EntityKind::Monster, Monster);
      monster.Rarity = rarity;
      monster.Grade = rarity == 7 ? 1 : 0;
      // These show 250 of 500 health, while the two placed after the loop keep all of theirs.
      monster.Hp = monster.MaxHp / 2;
      Put(std::move(monster));
    }
    Put(Living(EntityKind::Monster, Chest));
    Put(Living(EntityKind::Monster, Guest));
    NextRow();
  }

  void PlaceCompanions() {
    for (const std::string_view name : {"Sable", "Tova"}) {
      SpawnRecord horse = Living(EntityKind::Pet, Horse), rider = MadeUpPlayer(name);
      // Both ids are drawn before either is added, because each record names the other: the horse
      // its owner, the rider his ride.
      rider.UniqueId = realm_.Entities.NewId();
      horse.UniqueId = rider.RideId = realm_.Entities.NewId();
      Own(horse, rider);
      // One spot for both, which is why they go through Add; Put would stand the rider beside his
      // horse.
      const net::Place at = Next();
      horse.Position = rider.Position = at;
      Add(std::move(horse));
      Add(std::move(rider));
    }
    SpawnRecord keeper = MadeUpPlayer("Ulf");
    keeper.UniqueId = realm_.Entities.NewId();
    keeper.StallTitle = "Arrows, fresh from the smith";
    SpawnRecord pet = Living(EntityKind::Pet, Pet), captured = Living(EntityKind::Pet, Captured);
    // Own copies the keeper's id and name, so it has to come after his id is drawn and before he
    // is moved away.
    Own(pet, keeper);
    Own(captured, keeper);
    captured.CaptureState = 1;
    pet.Name = "Bramble";
    Put(std::move(keeper));
    Put(std::move(pet));
    Put(std::move(captured));
    NextRow();
  }

  void PlaceThings() {
    std::uint8_t rarity = 0;
    for (const std::uint32_t thing : {61401, 71, 4254}) {
      SpawnRecord drop = Thing(thing);
      drop.DropRarity = rarity++;
      // Put gets a copy here, and the same record is then given an owner: each of the three things
      // lies there twice, first free and then owned.
      Put(drop);
      drop.HasOwner = true;
      drop.OwnerId = 1;
      drop.OwnerName = "Vesna";
      Put(std::move(drop));
    }
    Put(rules::DroppedGold(1'250));
    NextRow();
  }

  // With the signs of quests that one has, ends and may begin.
  void PlaceNpcs(Client& client) {
    constexpr std::uint8_t Shows = 2;
    net::QuestMarksReceived signs;
    for (const std::uint8_t kind : {1, 2, 3, 4}) {
      SpawnRecord npc = Living(EntityKind::Npc, 2001);
      // Drawn beforehand, so that the sign can name the one it belongs to.
      npc.UniqueId = realm_.Entities.NewId();
      signs.Marks.push_back(
          {.Key = kind, .EntityId = npc.UniqueId, .Flags = Shows, .Kind = kind, .Position = from_});
      Put(std::move(npc));
    }
    // Sent to the caller alone; others see these people without signs.
    client.Send(signs);
  }

  static SpawnRecord Living(EntityKind kind, std::uint32_t refId) {
    SpawnRecord one;
    one.Kind = kind;
    one.RefId = refId;
    one.Hp = one.MaxHp = 500;
    one.SizeByte = 0x22;
    return one;
  }
  static SpawnRecord Thing(std::uint32_t refId) {
    SpawnRecord one;
    one.Kind = EntityKind::Item;
    one.RefId = refId;
    return one;
  }
  static void Own(SpawnRecord& pet, const SpawnRecord& owner) {
    pet.HasOwner = true;
    pet.OwnerId = owner.UniqueId;
    pet.OwnerName = owner.Name;
  }

  // To the left and the right in turn, beginning in the middle.
  net::Place Next() {
    constexpr float First = 60, Deep = 45, Wide = 34;
    // A full turn is 65,536, so an angle of 16,384 is a quarter turn.
    const float heading = static_cast<float>(angle_) * 2 * std::numbers::pi_v<float> / 65'536;
    // The rows lie 60, 105, 150 and so on ahead of the caller.
    const float ahead = First + static_cast<float>(row_) * Deep;
    // Whole-number division gives two neighbours the same step: columns 0 to 4 stand at 0, -34,
    // 34, -68 and 68.
    const float step = static_cast<float>((column_ + 1) / 2) * Wide;
    const float aside = column_++ % 2 == 0 ? step : -step;
    // Turns the offset by the heading: at heading 0, ahead is east and a positive aside is north.
    return realm_.Ground.OnGround(Aside(from_,
                                        ahead * std::cos(heading) - aside * std::sin(heading),
                                        ahead * std::sin(heading) + aside * std::cos(heading)));
  }
  void NextRow() {
    ++row_;
    column_ = 0;
  }
  void Put(SpawnRecord one) {
    one.Position = Next();
    Add(std::move(one));
  }
  void Add(SpawnRecord one) {
    constexpr std::uint16_t Back = 0x8000;  // they look at him
    // Half a turn from his own angle; the cast lets it wrap, so 0xC000 becomes 0x4000.
    one.Angle = static_cast<std::uint16_t>(angle_ + Back);
    all_.push_back(realm_.Entities.Add(std::move(one)).Id());
  }

  Realm& realm_;
  std::vector<std::uint32_t> all_;
  net::Place from_;
  std::uint16_t angle_ = 0;
  int row_ = 0, column_ = 0;
};

}  // namespace

void AddLineUp(Realm& realm) {
  auto& lineUp = realm.Use<LineUp>();
  realm.OnOrder("lineup", [&lineUp](Client& client, const Order& order) {
    lineUp.CallOrDismiss(client, order.Text == "off");
  });
  // "!size 2": the one whom he faces, or himself, grows to twice his size.
  realm.OnOrder("size", [&realm](Client& client, const Order& order) {
    Entity* one = realm.Entities.Find(client.Selected);
    realm.Entities.Resize(one ? *one : *client.Body, order.Measure(0));
  });
}

}  // namespace realm
