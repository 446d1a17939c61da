/*
 * Composes the lines over a figure and rewrites them only when something they are made of has
 * changed. Renew sums up the spawn record, the generation of the game data and, for a pet, its
 * owner, and compares that with the sum kept in the text. On a difference it clears the text, lets
 * Compose fill it by kind, and stores the new sum. The lines are cleaned of control characters at
 * the end, whichever branch wrote them.
 */
#include "hud/overlay/plate_texts.h"

#include <algorithm>
#include <fmt/format.h>
#include <functional>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "hud/kit/post_name.h"
#include "hud/kit/skin_painter.h"
#include "world/entities/entity_manager.h"
#include "world/entities/monster_rarity.h"
#include "world/entities/shown_names.h"

namespace hud {

using gamedata::ObjectRow;
using net::EntityKind;
using net::SpawnRecord;

namespace {

// Pets with a name of their own.
constexpr int GrowthPet = 3, PickPet = 4;

// Names come from others: a line feed in one would push the rest away.
void PutInOneLine(std::string& text) {
  // The cast matters where char is signed: the bytes of letters beyond ASCII would be negative
  // there, count as less than a space and be wiped out.
  std::ranges::replace_if(
      text, [](char letter) { return static_cast<unsigned char>(letter) < ' '; }, ' ');
}

}  // namespace

std::size_t PlateTexts::SumOf(const SpawnRecord& look, const world::Figure* owner,
                              bool post) const {
  // Starts from the data's generation, so a reload renews the texts even if the figure stays the
  // same. A field that Compose comes to read must be added below, or its change would go unseen.
  std::size_t sum = data_.Generation();
  const auto add = [&sum](std::size_t value) {
    // Multiplying after each value makes the order count: the same word as name or as guild gives
    // different sums.
    sum = (sum ^ value) * 0x9E3779B97F4A7C15u;
    sum ^= sum >> 29;
  };
  constexpr std::hash<std::string_view> hash;
  add(static_cast<std::size_t>(look.Kind) << 32 | look.RefId);
  for (const std::string* text : {&look.Name, &look.OwnerName, &look.GuildName, &look.UnionName,
                                  &look.LabelText, &look.StallTitle, &look.JobName})
    add(text->empty() ? 0 : hash(*text));
  // A pet's lower line depends on its owner. An owner who comes into view adds a value, so the
  // line gets written again.
  if (owner) add(hash(owner->Spawn.JobName) + owner->Spawn.JobSuit);
  add(std::size_t{look.Amount} << 32 | look.OwnerId);
  // Each field starts at a shift of its own, the two flags at bits 32 and 33, which needs a size_t
  // of 64 bits.
  add(std::size_t{look.TitleByte} | std::size_t{look.JobSuit} << 8 | std::size_t{look.Grade} << 16 |
      std::size_t{look.GuildGrade} << 24 | std::size_t{post} << 32 |
      std::size_t{look.HasOwner} << 33);
  return sum;
}

bool PlateTexts::Renew(const world::EntityManager& registry, const world::Figure& figure,
                       PlateText& text) const {
  const SpawnRecord& look = figure.Spawn;
  const bool post = look.GuildGrade != 0 && registry.Side.GuildPostShown(look.Name);
  // Null for all but pets, and for a pet whose owner isn't in the registry.
  const world::Figure* owner =
      look.Kind == EntityKind::Pet ? registry.FigureOf(look.OwnerId) : nullptr;
  const std::size_t told = SumOf(look, owner, post);
  if (text.Told == told) return false;
  // The branches of Compose leave alone the lines they have no words for, so old ones must go
  // first: a player who left a guild would keep its name. This clears Told too, which is why it is
  // set last.
  text = {};
  Compose(registry, look, post, text);
  for (std::string* one : {&text.Main, &text.Second, &text.Below}) PutInOneLine(*one);
  text.Told = told;
  return true;
}

void PlateTexts::Compose(const world::EntityManager& registry, const SpawnRecord& look, bool post,
                         PlateText& text) const {
  // Monsters, items and the kinds not listed fill only the main line; players and pets may have
  // more.
  switch (look.Kind) {
    case EntityKind::Character:
      return ComposePlayer(look, post, text);
    case EntityKind::Pet:
      return ComposePet(registry, look, text);
    case EntityKind::Item:
      text.Main = DropTextOf(look);
      return;
    case EntityKind::Monster:
      text.Main = world::ShownNameOf(look, data_.Data());
      if (world::GradeIsStrong(look.Grade))
        text.Main = fmt::format("{} {}", data_.LookUpTextOr("UIIT_STT_MOB_STRONG", ""), text.Main);
      return;
    default:
      text.Main = world::ShownNameOf(look, data_.Data());
  }
}

void PlateTexts::ComposePlayer(const SpawnRecord& look, bool post, PlateText& text) const {
  const gamedata::ReferenceData& data = data_.Data();
  if (!look.StallTitle.empty()) {
    // The title of a stall takes the place of the name, and the player's own title is left out
    // with it. The guild line below still applies.
    text.Main = fmt::format("[{}]", look.StallTitle);
  } else {
    text.Main = world::ShownNameOf(look, data);
    const ObjectRow* row = data.ObjectById(look.RefId);
    // An unknown object counts as country 0.
    const int country = row ? static_cast<int>(row->Country) : 0;
    for (const gamedata::HwanLevelRow& title : data.HwanLevels->Of(std::int32_t{look.TitleByte}))
      if (title.Country < 0 || title.Country == country) text.Second = data.Text(title.TitleKey);
  }
  // A guild would tell who is in the suit.
  if (look.GuildName.empty() || world::WearsJobSuit(look)) return;
  // Label and post follow in this order, each after a space: "[Guild, Union] label post". Without
  // a post to show, `name` is empty and nothing is added.
  text.Below = look.UnionName.empty() ? fmt::format("[{}]", look.GuildName)
                                      : fmt::format("[{}, {}]", look.GuildName, look.UnionName);
  if (!look.LabelText.empty()) text.Below += " " + look.LabelText;
  if (const std::string_view name =
          post ? NameOfPost(static_cast<net::GuildPost>(look.GuildGrade)) : "";
      !name.empty())
    text.Below.append(" ").append(WordOf(data_, name));
}

void PlateTexts::ComposePet(const world::EntityManager& registry, const SpawnRecord& look,
                            PlateText& text) const {
  const ObjectRow* row = data_.Data().ObjectById(look.RefId);
  // An unknown object gives kind 0, which leads to the plain shown name below.
  const int kind = row ? row->CosKind() : 0;
  if (kind == GrowthPet || kind == PickPet)
    text.Main = fmt::format("< {} >", look.Name.empty()
                                          ? data_.LookUpTextOr("UIIT_STT_COSNEWUI_TITLE", "No name")
                                          : std::string_view(look.Name));
  else
    text.Main = world::ShownNameOf(look, data_.Data());
  // With the owner at hand, the shown name is taken. Otherwise the name in the pet's record has to
  // do, unless that record wears a job suit: then the line stays empty.
  const world::Figure* owner = registry.FigureOf(look.OwnerId);
  if (owner)
    text.Below = fmt::format("[{}]", world::ShownNameOf(owner->Spawn, data_.Data()));
  else if (!look.OwnerName.empty() && !world::WearsJobSuit(look))
    text.Below = fmt::format("[{}]", look.OwnerName);
}

std::string PlateTexts::DropTextOf(const SpawnRecord& drop) const {
  constexpr int TradeGoods = 8;  // their owners go by an alias
  const ObjectRow* row = data_.Data().ObjectById(drop.RefId);
  // Without a row for the object, an amount alone makes it gold: 500 reads "500 Gold" if the data
  // has no word for it.
  const bool gold =
      row ? row->TypeId1 == 3 && row->TypeId2 == 3 && row->TypeId3 == 5 : drop.Amount != 0;
  std::string text =
      gold  ? fmt::format("{} {}", drop.Amount, data_.LookUpTextOr("UIIT_STT_GOLD", "Gold"))
      : row ? std::string(data_.Data().Text(row->NameKey))
            : std::string();
  // The owner follows without a space, as in "Sword(Owner)", and with a star for trade goods,
  // "Silk(*Owner)". A drop without a text gets no owner either, so its label stays empty.
  if (!text.empty() && !drop.OwnerName.empty())
    text += fmt::format("({}{})", row && row->TypeId3 == TradeGoods ? "*" : "", drop.OwnerName);
  return text;
}

}  // namespace hud
