#include "world/entities/own_look.h"

#include "net/records/bag_rules.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"

namespace world {

namespace {

bool Same(const net::WornItem& a, const net::WornItem& b) {
  return a == b;
}
bool Same(const net::SpawnBuff& a, const net::SpawnBuff& b) {
  return a.SkillId == b.SkillId && a.Token == b.Token;
}

// Puts the values there and says whether they are others now, without a list of its own.
template <class Value>
class Refill {
 public:
  explicit Refill(std::vector<Value>& list) : list_(list) {}
  void Add(const Value& value) {
    const bool same = at_ < list_.size() && Same(list_[at_], value);
    changed_ = changed_ || !same;
    if (at_ == list_.size())
      list_.push_back(value);
    else
      list_[at_] = value;
    ++at_;
  }
  bool End() {
    changed_ = changed_ || at_ < list_.size();
    list_.resize(at_);
    return changed_;
  }

 private:
  std::vector<Value>& list_;
  std::size_t at_ = 0;
  bool changed_ = false;
};

void RefreshGuild(const net::OwnCharacterState& own, net::SpawnRecord& look) {
  const net::GuildInfo& guild = *own.Guild;
  const net::GuildMember* self = net::OwnMembership(own);
  look.GuildId = guild.InGuild ? guild.GuildId : 0;
  look.GuildName = guild.InGuild ? std::string_view(guild.Name) : std::string_view();
  look.UnionName = guild.InGuild ? std::string_view(guild.UnionName) : std::string_view();
  look.LabelText = self ? std::string_view(self->Nickname) : std::string_view();
  look.GuildGrade = static_cast<std::uint8_t>(self ? self->Authority : net::GuildPost::None);
}

}  // namespace

bool RefreshOwnLook(const net::OwnCharacterState& own, net::SpawnRecord& look) {
  look.Kind = net::EntityKind::Character;
  look.UniqueId = own.UniqueId;
  look.Name = own.Name;
  look.SizeByte = own.Scale;
  look.Level = own.Level;
  look.JobSuit = own.JobKind;
  look.JobName = own.JobAlias;
  look.PvpState = own.PvpState;
  look.Cape = own.CapeKind;
  look.Team = own.Team;
  look.StateByte = own.StateByte;
  look.BerserkSpeed = own.BerserkSpeed;
  look.TitleByte = look.BerserkLevel = own.BerserkLevel;
  RefreshGuild(own, look);
  Refill buffs(look.Buffs);
  for (const net::OwnBuff& buff : own.Buffs) buffs.Add({buff.SkillId, buff.Token, buff.Flag});
  bool changed = buffs.End();
  Refill worn(look.WornItems);
  for (const net::InventoryItem& item : own.Inventory)
    if (item.Slot < net::FirstBagSlot) worn.Add({item.RefId, item.PlusLevel});
  for (const net::InventoryItem& item : own.AvatarItems) worn.Add({item.RefId, item.PlusLevel});
  return worn.End() || changed;
}

net::SpawnRecord OwnLookOf(const net::OwnCharacterState& own) {
  net::SpawnRecord look;
  look.RefId = own.RefObjId;
  RefreshOwnLook(own, look);
  return look;
}

}  // namespace world
