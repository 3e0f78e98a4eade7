// Programs of the graphics device, and the values that go with one use of them.
//
// Sources are in GLSL ES 3: `in`, `out`, `texture()`. Each stage starts with declarations of the
// inputs that the renderer fills: mat4 uProjection, uModelView and uTransform (their product), mat3
// uNormalMatrix, sampler2D uTexture (the node's own picture), and float uTime (the seconds that the
// game has run). A fragment stage writes `fragColor`, with the colour multiplied by the opacity.
// Vertices of pictures have vec4 a_position, vec4 a_color and vec2 a_texCoord.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"
#include "engine/gpu/canvas.h"

class Program : public Object {
 public:
  // The attributes' locations, for code that fills vertex buffers of its own.
  enum Attribute { Position, Color, TexCoord, Normal, BlendWeight, BlendIndex, Tangent, Binormal };

  // `vertex` and `fragment` are the sources. `name` appears in messages.
  Program(std::string_view name, std::string_view vertex, std::string_view fragment);
  // Reads the sources from two files, "shaders/…". Returns null and logs an error when one is
  // missing.
  static Ref<Program> fromFiles(std::string_view vertexFile, std::string_view fragmentFile);

  // Programs that the whole client shares, by name. Each is kept until another takes its name.
  static Ref<Program> cached(std::string_view name);
  static void cache(std::string_view name, const Ref<Program>& program);
  // Called at the end of a frame. Frees what the device needed to build programs.
  static void endBuilding();

  const std::string& name() const { return name_; }
  // Makes the device use the program. Returns false when the program doesn't build; the error is
  // logged once.
  bool use();
  // The location of an input; -1 without a device, or when the program has no input of that name.
  int location(Key uniform);
  bool has(Key uniform) { return location(uniform) >= 0; }
  // Sets the inputs that the renderer fills, from 4 x 4 matrices by columns.
  void setMatrices(const float* projection, const float* modelView);

 protected:
  ~Program() override;

 private:
  bool build();
  struct Place {
    Key name;
    int location;
  };
  std::string name_, vertex_, fragment_;
  unsigned id_ = 0;
  bool isBroken_ = false;
  std::vector<Place> places_;
};

// Input values for a program, for one use or several. They are stored here and passed to the device
// at each drawing. Values that the program has no input for are ignored.
class ProgramState : public Object {
 public:
  explicit ProgramState(Ref<Program> program) : program_(std::move(program)) {}
  Program& program() const { return *program_; }

  void setInt(Key name, int value);
  void setFloat(Key name, double value) { setFloats(name, {float(value)}); }
  void setVec2(Key name, double x, double y) { setFloats(name, {float(x), float(y)}); }
  void setVec3(Key name, double x, double y, double z) {
    setFloats(name, {float(x), float(y), float(z)});
  }
  void setVec4(Key name, double x, double y, double z, double w) {
    setFloats(name, {float(x), float(y), float(z), float(w)});
  }
  void setMat4(Key name, const float* byColumns);
  // An array of vectors of four, such as the joints of a mesh.
  void setVec4Array(Key name, const float* values, int vectors);
  void setTexture(Key name, const Ref<Texture>& texture);

  // Makes the device use the program with these values.
  bool use();

 private:
  enum class Kind : std::uint8_t { Int, Floats, Matrix, Vectors, Texture };
  struct Input {
    Key name;
    Kind kind;
    std::vector<float> values;
    Ref<Texture> texture;
  };
  void setFloats(Key name, std::vector<float> values) {
    input(name, Kind::Floats) = std::move(values);
  }
  std::vector<float>& input(Key name, Kind kind);

  Ref<Program> program_;
  std::vector<Input> inputs_;
};
