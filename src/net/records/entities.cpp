/*
 * Gives an entity kind and a spawn record their printable form, and ties the records of what comes
 * into view, goes or changes to their opcodes in the table it is given.
 */
#include "net/records/entities.h"

#include <fmt/format.h>

#include "net/session/opcode_rows.h"

namespace net {

std::string_view NameOf(EntityKind kind) {
  // The kind's number is the index and isn't checked, so a kind with number 8 needs a ninth name
  // here first.
  constexpr std::string_view names[] = {"Character", "Monster", "Npc",       "Pet",
                                        "Item",      "Gate",    "Structure", "SkillObject"};
  return names[static_cast<std::size_t>(kind)];
}

std::string SpawnRecord::ToString() const {
  // Region 27233 reads r6A61, and the coordinates are rounded to whole numbers.
  return fmt::format("{} {} uid {} ref {} r{:04X} ({:.0f},{:.0f},{:.0f})", NameOf(Kind), Name,
                     UniqueId, RefId, Position.Region, Position.X, Position.Y, Position.Z);
}

void AddEntityRows(OpcodeTable& table) {
  table.Event<EntitiesSpawned>({0x4182, "EntitiesSpawned"});
  table.Event<EntitiesDespawned>({0x4183, "EntitiesDespawned"});
  table.Event<EntityStateChanged>({0x4184, "EntityStateChanged"});
  table.Event<EntityStatus>({0x4185, "EntityStatus"});
  table.Event<LevelUp>({0x4186, "LevelUp"});
  table.Event<ItemLook>({0x305C, "ItemLook"});
  table.Event<EntityLook>({0x4187, "EntityLook"});
  table.Event<WornItemChanged>({0x4188, "WornItemChanged"});
  table.Event<RideChanged>({0x4189, "RideChanged"});
}

}  // namespace net
