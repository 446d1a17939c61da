/*
 * Compares two items by what tells them apart; the null test comes first, so an empty place is
 * never read and yields false.
 */
#include "net/records/same_item.h"

namespace net {

bool IsStill(const InventoryItem* there, const InventoryItem& meant) {
  return there && there->RefId == meant.RefId && there->PlusLevel == meant.PlusLevel &&
         there->Variance == meant.Variance && there->MagicOptions == meant.MagicOptions &&
         there->Sockets == meant.Sockets && there->Blues == meant.Blues &&
         there->LinkedPetId == meant.LinkedPetId && there->EndTime == meant.EndTime;
}

}  // namespace net
