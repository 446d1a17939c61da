#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// What a vertex can carry, at the same place for every program and every mesh. In vertex shaders:
// aPosition, aUv, aColor, aNormal, aWeights, aBones, aUv2.
enum class Attribute : std::uint32_t { Position, Uv, Color, Normal, Weights, Bones, Uv2, Count };

// Two shaders, compiled at once and again after a lost device. Main thread only.
//
//   Program program("Rounded box", vertexText, fragmentText);
//   program.Use();
//   gl.Uniform4f(program.Location("uScreen"), ...);
//
// The texts start without "#version" and "precision": both are put in front. A failure throws the
// driver's words.
class Program {
 public:
  Program(std::string name, std::string vertex, std::string fragment);
  ~Program();
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

  void Use();
  // -1: the program has no such value. Ask once after making, not in every draw.
  std::int32_t Location(const char* uniform);
  void BindBlock(const char* block, std::uint32_t bindingPoint);
  // True when the device has changed since the last call, the first one included: locations are
  // new.
  bool IsFresh();

 private:
  void Compile();

  std::string name_, vertex_, fragment_;
  std::uint32_t program_ = 0;
  std::uint32_t deviceNumber_ = 0;
  std::uint32_t seenDevice_ = 0;
};

}  // namespace engine
