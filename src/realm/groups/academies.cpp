#include "net/records/academy.h"
#include "realm/realm.h"

// Whoever has left the first level behind belongs to an academy, though no list of it is kept.
namespace realm {

void AddAcademies(Realm& realm) {
  realm.Keep(realm.Joined.Subscribe([](Client& client) {
    if (client.Character->State.Level < 2) return;
    net::AcademyReceived academy;
    academy.InAcademy = true;
    academy.AcademyId = 1;
    academy.Guardian = "Tamsin";
    client.Send(academy);
  }));
}

}  // namespace realm
