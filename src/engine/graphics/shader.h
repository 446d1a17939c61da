#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/graphics/device.h"

namespace engine {

class Program;

enum class ShaderValueKind : std::uint8_t {
  Number,
  Vector,
  Matrix,
  Texture,       // white until set
  BlackTexture,  // black until set
  TextureArray,
  Switch,  // a number; unless it is 0, the text is compiled with "ON" + name defined
};

// One value that a material can set. In the shader's text it goes by the same name.
struct ShaderValue {
  std::string_view Name;
  ShaderValueKind Kind = ShaderValueKind::Number;
  Vec4 Start{0};

  bool IsTexture() const {
    return Kind == ShaderValueKind::Texture || Kind == ShaderValueKind::BlackTexture ||
           Kind == ShaderValueKind::TextureArray;
  }
};

// What the files of shaders/ hold. The common part (shaders/common.cpp) calls `void Shape(inout
// Vertex v)` of the vertex text, when there is one, and `vec4 Surface()` of the fragment text.
struct ShaderText {
  std::string_view Name;
  std::vector<ShaderValue> Values;
  std::string_view Fragment;
  std::string_view Vertex = {};
  std::string_view FogColor = {};  // an expression; empty: no fog
  DrawState State = {};
  int Queue = 2000;
};

// A program in several variants, found by name. Lives as long as the process; its programs follow
// the device. Main thread only.
class Shader {
 public:
  enum class Vertices : std::uint8_t { Placed, Skinned, Flat };  // Flat: pixels of the target

  // None when there is no shader of that name.
  static const Shader* Find(std::string_view name);
  static const std::vector<std::unique_ptr<Shader>>& All();

  Shader(ShaderText text, int number);
  ~Shader();

  std::string_view Name() const { return text_.Name; }
  int Number() const { return number_; }  // in the list of all
  const ShaderText& Text() const { return text_; }
  bool Supported() const;  // the driver takes it

  // Some values set the state of drawing besides reaching the text.
  enum class Role : std::uint8_t {
    None,
    SourceBlend,
    DestinationBlend,
    Cull,
    DepthWrite,
    DepthTest
  };
  struct Place {
    const ShaderValue* Value = nullptr;  // none: the shader has no such value
    int Index = 0;                       // of its first slot, or of its texture unit
    Shader::Role Role = Role::None;
  };
  Place PlaceOf(std::string_view value) const;
  const std::vector<Place>& Places() const { return places_; }
  int SlotCount() const { return slotCount_; }
  int TextureCount() const { return textureCount_; }

  struct Variant {
    std::unique_ptr<Program> Program;  // none: the driver refuses it
    std::uint32_t Key;
    std::int32_t ValuesAt = -1, ScreenAt = -1;
    std::uint64_t Stamp = 0;  // of the values it holds now
  };
  // While one lives, no more programs are begun for things in space once compiling has taken so
  // long: what lacks its own then isn't drawn.
  class Allowance {
   public:
    explicit Allowance(double seconds);
    ~Allowance();
    Allowance(const Allowance&) = delete;
    Allowance& operator=(const Allowance&) = delete;
    bool Exceeded() const { return exceeded_; }

   private:
    friend Shader;
    Allowance* const before_;
    double left_;
    bool exceeded_ = false;
  };

  // Makes it current; none when the driver refuses it, or it would have to be begun and may not.
  // `switches` has a bit for each switch that is on, in their order.
  Variant* Use(Vertices vertices, std::uint32_t switches, bool added) const;

 private:
  ShaderText text_;
  int number_;
  std::vector<Place> places_;
  int slotCount_ = 0, textureCount_ = 0;
  mutable std::vector<std::unique_ptr<Variant>> variants_;
};

}  // namespace engine
