/*
 * Builds shader programs when they are first needed and passes their inputs to the device. `use`
 * and `location` both build a program that `built()` doesn't list; that set empties after a device
 * is lost, so programs come back from the sources they keep. `ProgramState` holds values by name
 * and sends them after making its program current. Uniform calls write to the current program, so
 * `Program::use` must come before `setMatrices`.
 */
#include "engine/gpu/program.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <unordered_set>
#include <utility>

#include "engine/base/log.h"
#include "engine/base/scheduler.h"
#include "engine/gpu/deviceTexture.h"
#include "engine/gpu/glContext.h"
#include "engine/gpu/shaderSource.h"

namespace {

// Full precision, because software devices draw pictures six times slower with less.
constexpr char kUniforms[] =
    "precision highp sampler2D;\n"
    "uniform mat4 uProjection, uModelView, uTransform;\n"
    "uniform mat3 uNormalMatrix;\n"
    "uniform sampler2D uTexture;\n"
    "uniform highp float uTime;\n"
    "#line 1\n";
// The version must be the first thing in a shader, so it can't stand in the shared declarations.
constexpr char kVertexStart[] = "#version 300 es\n";
// Fragment stages have no default precision for floats. It has to be set before `kUniforms`, which
// declares matrices.
constexpr char kFragmentStart[] =
    "#version 300 es\n"
    "precision highp float;\n"
    "out vec4 fragColor;\n";

// Fixed locations let one vertex array serve every program.
constexpr std::pair<Program::Attribute, const char*> kAttributes[] = {
    {Program::Position, "a_position"},       {Program::Color, "a_color"},
    {Program::TexCoord, "a_texCoord"},       {Program::Normal, "a_normal"},
    {Program::BlendWeight, "a_blendWeight"}, {Program::BlendIndex, "a_blendIndex"},
    {Program::Tangent, "a_tangent"},         {Program::Binormal, "a_binormal"},
};

struct NamedProgram {
  std::string name;
  Ref<Program> program;
};
// Whether `build` has run since the last `endBuilding`.
bool hasBuilt = false;

// The programs that exist on the current device.
std::unordered_set<const Program*>& built() {
  // Never destroyed, so that programs released while the process exits can still look themselves
  // up.
  static auto* all = new std::unordered_set<const Program*>;
  static int device = 0;
  // With `device` at 0 and one device lost, the exchange returns 0, which differs from 1, and the
  // set is cleared. The next call compares 1 with 1 and keeps it.
  if (std::exchange(device, GlContext::lostCount()) != GlContext::lostCount()) all->clear();
  return *all;
}

std::vector<NamedProgram>& programCache() {
  static auto* all = new std::vector<NamedProgram>;
  return *all;
}

// Returns the shader even if it doesn't compile; the link then fails as well. Messages of both
// stages collect in `error`.
unsigned compile(unsigned stage, const char* start, const std::string& source, std::string& error) {
  const char* parts[] = {start, kUniforms, source.c_str()};
  unsigned shader = glCreateShader(stage);
  glShaderSource(shader, 3, parts, nullptr);
  glCompileShader(shader);
  int isGood = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
  if (!isGood) {
    char log[1000] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    error += std::string(stage == GL_VERTEX_SHADER ? "vertex" : "fragment") + " stage: " + log;
  }
  return shader;
}

// Matrices are stored by columns: row 1 of column 3 is at 3 * 4 + 1 = 13. `result` must not
// overlap `a` or `b`, which are still read while it is written.
void multiply(const float* a, const float* b, float* result) {
  for (int column = 0; column < 4; ++column)
    for (int row = 0; row < 4; ++row) {
      float sum = 0;
      for (int k = 0; k < 4; ++k) sum += a[k * 4 + row] * b[column * 4 + k];
      result[column * 4 + row] = sum;
    }
}

// The transposed inverse of the upper left 3 x 3.
void normalMatrix(const float* m, float* result) {
  const float a = m[0], b = m[4], c = m[8], d = m[1], e = m[5], f = m[9], g = m[2], h = m[6],
              i = m[10];
  const float det = a * (e * i - f * h) - b * (d * i - f * g) + c * (d * h - e * g);
  // A matrix that can't be inverted gives all zeros instead of a division by zero.
  const float s = det == 0 ? 0 : 1 / det;
  // This is the inverse row by row. The device reads it by columns, which transposes it. A scale
  // of 2 along x has det 2 and s 0.5, so the first number is 0.5 and the middle one 2 * 0.5 = 1.
  const float rows[] = {(e * i - f * h) * s, (c * h - b * i) * s, (b * f - c * e) * s,
                        (f * g - d * i) * s, (a * i - c * g) * s, (c * d - a * f) * s,
                        (d * h - e * g) * s, (b * g - a * h) * s, (a * e - b * d) * s};
  std::copy(std::begin(rows), std::end(rows), result);
}

}  // namespace

Program::Program(std::string_view name, std::string_view vertex, std::string_view fragment)
    : name_(name), vertex_(vertex), fragment_(fragment) {}

Program::~Program() {
  // Only a program built on the current device is in the set, so a name from a lost device is
  // never deleted.
  if (built().erase(this) && GlContext::isOpen()) glDeleteProgram(id_);
}

Ref<Program> Program::fromFiles(std::string_view vertexFile, std::string_view fragmentFile) {
  const std::optional<std::string> vertex = shaderSource(vertexFile);
  const std::optional<std::string> fragment = shaderSource(fragmentFile);
  // Both files have been read by now, so each missing one is logged.
  if (!vertex || !fragment) return nullptr;
  return make<Program>(std::string(vertexFile) + " and " + std::string(fragmentFile), *vertex,
                       *fragment);
}

Ref<Program> Program::cached(std::string_view name) {
  for (const NamedProgram& p : programCache())
    if (p.name == name) return p.program;
  return nullptr;
}

void Program::cache(std::string_view name, const Ref<Program>& program) {
  for (NamedProgram& p : programCache())
    if (p.name == name) {
      p.program = program;
      return;
    }
  programCache().push_back({std::string(name), program});
}

void Program::endBuilding() {
  if (hasBuilt) glReleaseShaderCompiler();
  hasBuilt = false;
}

bool Program::build() {
  hasBuilt = true;
  // Listed before the outcome is known, so that the destructor also deletes a program that failed
  // to link.
  built().insert(this);
  // A new link may give the inputs other locations.
  places_.clear();
  std::string error;
  unsigned stages[] = {compile(GL_VERTEX_SHADER, kVertexStart, vertex_, error),
                       compile(GL_FRAGMENT_SHADER, kFragmentStart, fragment_, error)};
  id_ = glCreateProgram();
  for (unsigned stage : stages) {
    glAttachShader(id_, stage);
    // The shader lives on while it is attached and goes away with the program.
    glDeleteShader(stage);
  }
  // Takes effect at the next link, so it must come before glLinkProgram. Names that the program
  // lacks do no harm.
  for (auto [place, attribute] : kAttributes) glBindAttribLocation(id_, place, attribute);
  glLinkProgram(id_);
  int isGood = 0;
  glGetProgramiv(id_, GL_LINK_STATUS, &isGood);
  // After a failed stage the link's own message would add nothing.
  if (!isGood && error.empty()) {
    char log[1000] = "";
    glGetProgramInfoLog(id_, sizeof log, nullptr, log);
    error = log;
  }
  // Nothing resets this after a failure, so a broken program isn't built again, not even on a new
  // device.
  isBroken_ = !isGood;
  if (isBroken_) logError("shader " + name_ + " doesn't build: " + error);
  return isGood;
}

bool Program::use() {
  if (isBroken_ || !GlContext::isOpen()) return false;
  if (!built().contains(this) && !build()) return false;
  glUseProgram(id_);
  return true;
}

int Program::location(Key uniform) {
  for (const Place& place : places_)
    if (place.name == uniform) return place.location;
  if (isBroken_ || !GlContext::isOpen() || (!built().contains(this) && !build())) return -1;
  int location = glGetUniformLocation(id_, uniform.text().c_str());
  // A location of -1 is stored too, so the device is asked once per name and build.
  places_.push_back({uniform, location});
  return location;
}

void Program::setMatrices(const float* projection, const float* modelView) {
  static const Key kProjection("uProjection"), kModelView("uModelView"), kTransform("uTransform"),
      kNormalMatrix("uNormalMatrix"), kTime("uTime");
  if (int at = location(kProjection); at >= 0) glUniformMatrix4fv(at, 1, GL_FALSE, projection);
  if (int at = location(kModelView); at >= 0) glUniformMatrix4fv(at, 1, GL_FALSE, modelView);
  // The product is calculated only for programs that declare it.
  if (int at = location(kTransform); at >= 0) {
    float both[16];
    multiply(projection, modelView, both);
    glUniformMatrix4fv(at, 1, GL_FALSE, both);
  }
  if (int at = location(kNormalMatrix); at >= 0) {
    float normal[9];
    normalMatrix(modelView, normal);
    glUniformMatrix3fv(at, 1, GL_FALSE, normal);
  }
  if (int at = location(kTime); at >= 0) glUniform1f(at, float(Scheduler::main().time()));
}

// ---- state

std::vector<float>& ProgramState::input(Key name, Kind kind) {
  // Setting a name again reuses its entry, so each name occurs once. The returned reference is
  // good until a new name makes the list grow.
  for (Input& input : inputs_)
    if (input.name == name) {
      input.kind = kind;
      return input.values;
    }
  inputs_.push_back({name, kind, {}, nullptr});
  return inputs_.back().values;
}

// Passing through float keeps whole numbers exact up to 16777216.
void ProgramState::setInt(Key name, int value) { input(name, Kind::Int) = {float(value)}; }

void ProgramState::setMat4(Key name, const float* byColumns) {
  input(name, Kind::Matrix).assign(byColumns, byColumns + 16);
}

void ProgramState::setVec4Array(Key name, const float* values, int vectors) {
  input(name, Kind::Vectors).assign(values, values + vectors * 4);
}

void ProgramState::setTexture(Key name, const Ref<Texture>& texture) {
  input(name, Kind::Texture).clear();
  // `input` returns only the values, so the entry is looked up again for its texture.
  for (Input& input : inputs_)
    if (input.name == name) input.texture = texture;
}

bool ProgramState::use() {
  if (!program_ || !program_->use()) return false;
  int unit = 1;  // 0 is the node's own picture
  for (const Input& input : inputs_) {
    const int at = program_->location(input.name);
    // Inputs that the program lacks use up no texture unit.
    if (at < 0) continue;
    const float* v = input.values.data();
    switch (input.kind) {
      case Kind::Int:
        glUniform1i(at, int(v[0]));
        break;
      case Kind::Floats:
        // The count picks the call, which must match the type in the shader: two numbers fit only
        // a vec2.
        if (input.values.size() == 1) glUniform1fv(at, 1, v);
        if (input.values.size() == 2) glUniform2fv(at, 1, v);
        if (input.values.size() == 3) glUniform3fv(at, 1, v);
        if (input.values.size() == 4) glUniform4fv(at, 1, v);
        break;
      case Kind::Matrix:
        glUniformMatrix4fv(at, 1, GL_FALSE, v);
        break;
      case Kind::Vectors:
        glUniform4fv(at, int(input.values.size() / 4), v);
        break;
      case Kind::Texture:
        // The sampler then keeps the unit it had, since uniforms stay with the program between
        // uses.
        if (!input.texture) break;
        glActiveTexture(GLenum(GL_TEXTURE0 + unit));
        glBindTexture(GL_TEXTURE_2D, static_cast<DeviceTexture&>(*input.texture).name());
        // The first texture gets unit 1, the next one unit 2.
        glUniform1i(at, unit++);
        // Code that binds a texture without choosing a unit then reaches unit 0.
        glActiveTexture(GL_TEXTURE0);
        break;
    }
  }
  return true;
}
