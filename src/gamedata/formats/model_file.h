#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gamedata/formats/format_reader.h"

namespace gamedata {

// A `.bsr`: what a model is put together from. Paths begin at the archive's root.
struct ModelFile {
  static constexpr std::string_view Kind = "BSR";

  enum class Purpose : std::uint8_t { Scenery, Body, WornPart, Structure };

  struct Mesh {
    std::string Path;
    std::uint8_t Look = 0;  // 0 always shows, others for that shape of body only
    void Fields(auto& f) { f(Path, Look); }
  };
  struct Event {
    enum class Kind : std::uint8_t { Hit, Sound, LeftStep, RightStep, Effect };
    float Time = 0;
    Kind What = Kind::Hit;
    std::string Value;  // the sound event or the effect file
    std::string Bone;
    void Fields(auto& f) { f(Time, What, Value, Bone); }
    friend bool operator==(const Event&, const Event&) = default;
  };
  struct Clip {
    std::int32_t Id = 0;
    std::string Name, Animation;
    float Speed = 1;
    std::uint8_t WeaponKind = 0;  // 0: any
    std::vector<Event> Events;
    void Fields(auto& f) {
      f(Id, Name, Animation, Speed, WeaponKind, Events);
      f.Require(std::abs(Speed) <= 100, "a clip plays faster than anybody can see");
    }
    friend bool operator==(const Clip&, const Clip&) = default;
  };
  struct Effect {
    std::string File, Bone;
    engine::Vec3 Position{0};
    float Scale = 1;
    std::uint8_t GlowLevel = 0;
    bool Timed = false;
    void Fields(auto& f) { f(File, Bone, Position, Scale, GlowLevel, Timed); }
  };
  struct Light {
    std::string Bone;
    engine::Vec3 Position{0};
    engine::Color Color;
    float Range = 0;
    void Fields(auto& f) { f(Bone, Position, Color, Range); }
  };
  struct Curve {  // repeats after its last key
    enum class Way : std::uint8_t { TurnX, TurnY, TurnZ, MoveX, MoveY, MoveZ, Alpha, U, V };
    struct Key {
      float Time = 0, Value = 0;
      void Fields(auto& f) { f(Time, Value); }
    };
    std::string Node;
    Way Channel = Way::TurnX;
    std::vector<Key> Keys;
    void Fields(auto& f) {
      f(Node, Channel, Keys);
      f.Require(Channel <= Way::V, "a part moves in an unknown way");
    }
  };

  std::string Name;
  Purpose Use = Purpose::Scenery;
  std::string Skeleton, AnimationGroup;
  std::vector<Mesh> Meshes;
  std::vector<std::string> Materials;
  std::vector<Clip> Clips;
  std::vector<Effect> Effects;
  std::vector<Light> Lights;
  std::vector<Curve> Curves;
  std::string WornOn;             // the bone that a worn part hangs on; empty: it bends with all
  std::uint16_t HiddenSlots = 0;  // a bit for each slot whose things it covers

  void Fields(auto& f) {
    f.Head("TBSR", 1);
    f(Name, Use, Skeleton, AnimationGroup, Meshes, Materials, Clips, Effects, Lights, Curves,
      WornOn, HiddenSlots);
    f.Require(Use <= Purpose::Structure, "its use is unknown");
  }
};

// A `.cpd`: several models worn together.
struct CompoundFile {
  static constexpr std::string_view Kind = "CPD";

  std::vector<std::string> Models;

  void Fields(auto& f) {
    f.Head("TCPD", 1);
    f(Models);
  }
};

}  // namespace gamedata
