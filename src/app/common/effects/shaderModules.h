// The sources of the client's own shader programs. A module has a folder, res/shaders/<module>/,
// with a file for each stage, named after its entry. Modules are given by a dotted path, of which
// only the last word matters.
//
//   constexpr char kClouds[] = "app.common.shader.cloudShader";
//   make<Program>("clouds", shaderStage(kClouds, "vert"), shaderStage(kClouds, "frag"));
#pragma once

#include <string>
#include <string_view>

// The source of one stage; "" when the module lacks it.
std::string shaderStage(std::string_view modulePath, std::string_view entry);

// The two stages of a program.
struct ShaderSources {
  std::string vertBytes, fragBytes;
  explicit operator bool() const { return !vertBytes.empty() && !fragBytes.empty(); }
};
// The program of that name in the module; the module's own one for "" and "__default".
ShaderSources shaderProgram(std::string_view modulePath, std::string_view name = {});
