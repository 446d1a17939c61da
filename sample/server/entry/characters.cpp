/*
 * Answers what a logged-in client asks about the characters of its account: the list, a new one, a
 * name check, deletion and restoring. One handler takes all five actions and sends back one answer
 * that carries the same action. The helpers return a Result, and a default one means success.
 * Characters live in the account's own list, and a new one is handed to realm.Characters from
 * there.
 */
#include "net/records/characters.h"

#include <algorithm>

#include "realm/realm.h"
#include "rules/names.h"
#include "sample/server/doors.h"
#include "sample/server/entry/accounts.h"

// The account's list: making, deleting and restoring characters.
namespace sample {

using realm::Account, realm::Client, realm::PracticeCharacter, realm::Realm;

namespace {

constexpr std::size_t MostCharacters = 4;
constexpr std::uint32_t MinutesToDeletion = 7 * 24 * 60;

enum Refusal : std::uint16_t {
  NameInUse = 1,
  NotAllowed = 2,
  InvalidName = 3,
  NoWeapon = 4,
  TooMany = 5,
  Failed = 6,
};

PracticeCharacter* Find(Account& account, const std::string& name) {
  for (auto& character : account.Characters)
    if (character.Entry.Name == name) return &character;
  return nullptr;
}

// A name must be free in the whole realm, not just in the account, and a character marked for
// deletion still holds his. Create checks again by itself, as nothing reserves a name between the
// two requests.
net::Result CheckName(Realm& realm, const std::string& name) {
  if (rules::FaultOfName(name) != rules::NameFault::None) return net::Result::Refused(InvalidName);
  for (auto& account : realm.Accounts)
    if (Find(account, name)) return net::Result::Refused(NameInUse);
  return {};
}

net::Result Create(Realm& realm, Account& account, const net::CharacterOp& op) {
  if (auto name = CheckName(realm, op.Name); !name.Done()) return name;
  if (account.Characters.size() >= MostCharacters) return net::Result::Refused(TooMany);
  if (op.Weapon == 0) return net::Result::Refused(NoWeapon);
  realm.Characters.Add(account.Characters.emplace_back(MakeCharacter(
      op.Name, op.ModelId, op.Scale, {{op.Chest, 0}, {op.Legs, 0}, {op.Feet, 0}, {op.Weapon, 0}})));
  return {};
}

// As he is now, and not as he was made.
net::CharacterEntry ListEntryOf(const PracticeCharacter& character) {
  net::CharacterEntry entry = character.Entry;
  const net::OwnCharacterState& state = character.State;
  entry.Exp = state.Exp;
  entry.StatPoints = state.StatPoints;
  // The list shows the maximum, not what he has left.
  entry.Hp = state.MaxHp;
  entry.Mp = state.MaxMp;
  return entry;
}

// Asking for the state he is already in fails just as an unknown name does, so a second Delete
// does not start the 7 * 24 * 60 = 10080 minutes again. A guild rank stands in the way of
// deleting, but not of restoring.
net::Result SetDeleting(Account& account, const std::string& name, bool deleting) {
  auto* character = Find(account, name);
  if (!character || character->Entry.Deleting == deleting) return net::Result::Refused(Failed);
  if (deleting && character->Entry.GuildRank != 0) return net::Result::Refused(NotAllowed);
  character->Entry.Deleting = deleting;
  character->Entry.MinutesToDeletion = deleting ? MinutesToDeletion : 0;
  return {};
}

}  // namespace

void AddCharacters(Realm& realm, const Entrance&) {
  realm.OnAnyone<net::CharacterOp>([&realm](Client& client, const net::CharacterOp& op) {
    if (!client.LoggedIn) return client.Cut();
    auto& account = *client.LoggedIn;
    net::CharacterAnswer answer{op.Action, {}, {}};
    switch (op.Action) {
      case net::CharacterAction::List:
        for (const auto& character : account.Characters)
          answer.Characters.push_back(ListEntryOf(character));
        break;
      case net::CharacterAction::Create:
        answer.Result = Create(realm, account, op);
        break;
      case net::CharacterAction::CheckName:
        answer.Result = CheckName(realm, op.Name);
        break;
      case net::CharacterAction::Delete:
      case net::CharacterAction::Restore:
        answer.Result = SetDeleting(account, op.Name, op.Action == net::CharacterAction::Delete);
        break;
    }
    client.Send(answer);
  });
}

}  // namespace sample
