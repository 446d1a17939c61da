#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "net/records/places.h"
#include "net/records/result.h"

// What the own character is asked to do to others, and what everybody does.
namespace net {

struct Attack {
  std::uint32_t TargetId = 0;  // until it is cancelled
  void Fields(auto& f) { f("TargetId", TargetId); }
};

struct CancelAction : Empty {};

struct Berserk : Empty {};  // with a full gauge

struct CastSkill {
  std::uint32_t Skill = 0, TargetId = 0;  // 0: nobody
  void Fields(auto& f) {
    f("Skill", Skill);
    f("TargetId", TargetId);
  }
};

struct CastSkillAt {
  std::uint32_t Skill = 0;
  PlaceF Target;
  void Fields(auto& f) {
    f("Skill", Skill);
    f("Target", Target);
  }
};

// One blow on one target.
struct HitRecord {
  enum class Way : std::uint8_t {
    Plain = 0,
    Blocked = 2,
    KnockedDown = 4,
    KnockedBack = 5,
    Unseen = 7,  // shows no damage
  };
  static constexpr std::uint8_t Hit = 1, Critical = 2, Resisted = 0x10;  // flags

  std::uint32_t TargetId = 0;
  bool Ends = false;  // the target dies of it
  Way Kind = Way::Plain;
  std::uint8_t Flags = Hit;
  std::uint32_t Damage = 0, Second = 0;
  std::optional<PlaceF> Knock;  // where it is thrown
  bool IsCritical() const { return (Flags & Critical) != 0; }
  void Fields(auto& f) {
    f("TargetId", TargetId);
    f("Ends", Ends);
    f("Kind", Kind);
    f("Flags", Flags);
    f("Damage", Damage);
    f("Second", Second);
    f("Knock", Knock);
  }
};

// Somebody strikes or casts, or what has come of it: then only `CastId` says of which cast.
struct ActionRecord {
  bool Success = true;
  std::uint16_t ErrorCode = 0;
  std::uint32_t SkillId = 0, CasterId = 0, CastId = 0, TargetId = 0;
  std::uint8_t HitsPerTarget = 0;
  std::vector<HitRecord> Hits;        // grouped by target
  std::optional<PlaceF> Slide, Snap;  // where the caster dashes, where he is at once
  std::optional<float> Heading;       // degrees

  void Fields(auto& f) {
    f("Success", Success);
    if (!Success) return f("ErrorCode", ErrorCode);
    f("SkillId", SkillId);
    f("CasterId", CasterId);
    f("CastId", CastId);
    f("TargetId", TargetId);
    bool hasHits = !Hits.empty();
    f("HasHits", hasHits);
    if (hasHits) HitFields(f);
    f("Slide", Slide);
    f("Snap", Snap);
    f("Heading", Heading);
  }

 private:
  void HitFields(auto& f) {
    auto targets = static_cast<std::uint8_t>(HitsPerTarget ? Hits.size() / HitsPerTarget : 0);
    f("HitsPerTarget", HitsPerTarget);
    f("TargetCount", targets);
    const std::size_t count = std::size_t{HitsPerTarget} * targets;
    for (std::size_t i = 0; i < count; ++i) {
      if (i == Hits.size()) Hits.emplace_back();
      f("Hit", Hits[i]);
    }
  }
};
struct ActionStarted : ActionRecord {};
struct ActionResult : ActionRecord {};

// What a skill does later, where a body lies or a trap has waited.
struct SkillImpactRecord {
  enum class Way : std::uint8_t { Kills = 1, Returns = 2, BloodExplosion = 3, Strikes = 4 };
  Way Kind = Way::Kills;
  std::uint32_t BodyId = 0, SkillId = 0;
  bool Flag = false;  // a blow that kills
  std::vector<std::uint32_t> Targets;
  std::vector<HitRecord> Hits;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("BodyId", BodyId);
    f("SkillId", SkillId);
    f("Flag", Flag);
    f("Targets", Targets);
    f("Hits", Hits);
  }
};
struct SkillImpact : SkillImpactRecord {};

// A skill does something to somebody at once, such as healing him.
struct SkillEffect {
  std::uint32_t UniqueId = 0, SkillId = 0, Value = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("SkillId", SkillId);
    f("Value", Value);
  }
};

// Points for the own character's rage, given up by somebody who has fallen.
struct BerserkOrbs {
  std::uint32_t UniqueId = 0;
  std::uint8_t Gained = 0, Held = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Gained", Gained);
    f("Held", Held);
  }
};

// The own character has begun or ended something.
struct ActionState {
  enum class Action : std::uint8_t { Attack = 1, Skill = 2, PickUp = 3 };
  static constexpr std::uint8_t Begun = 1, Ended = 2;
  std::uint8_t State = Begun;
  Action Kind = Action::Attack;
  void Fields(auto& f) {
    f("State", State);
    f("Kind", Kind);
  }
};

struct SkillError {
  std::uint16_t Code = 0;  // of learning
  void Fields(auto& f) { f("Code", Code); }
};

}  // namespace net
