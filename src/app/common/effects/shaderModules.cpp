/*
 * Finds the sources of shader stages by building file names from a module's last word and an
 * entry. shaderProgram takes the entries from the module's fixed pair, from the table of shared
 * stages, or from the program's name. A stage that isn't found is "", which makes ShaderSources
 * false.
 */
#include "app/common/effects/shaderModules.h"

#include "engine/gpu/shaderSource.h"
#include "engine/system/files.h"

namespace {

constexpr std::string_view kOwnProgram = "__default";

// A program that shares a stage with another one, so that the stages' files aren't named after it.
struct SharedStages {
  std::string_view module, name, vertex, fragment, definition;
};
constexpr SharedStages kShared[] = {
    {"shaderTest", "simpleLightSkinnedMesh", "simpleLightSkinnedVertBytes", "simpleLightFragBytes",
     ""},
    {"shaderTest", "simpleLightSpecularSkinnedMesh", "simpleLightSkinnedVertBytes",
     "simpleLightFragBytes", "#define USE_SPECULAR_LIGHT\n"},
};

// Without a dot, rfind gives npos, and npos + 1 is 0, so the whole path is the name.
std::string_view moduleName(std::string_view path) { return path.substr(path.rfind('.') + 1); }

std::string stage(std::string_view path, std::string_view entry, std::string_view ending) {
  std::string file = "shaders/";
  file.append(moduleName(path)).append("/").append(entry).append(ending);
  return files::exists(file) ? shaderSource(file).value_or("") : "";
}

}  // namespace

std::string shaderStage(std::string_view modulePath, std::string_view entry) {
  for (const char* ending : {".vsh", ".fsh", ".glsl"})
    if (std::string source = stage(modulePath, entry, ending); !source.empty()) return source;
  return {};
}

ShaderSources shaderProgram(std::string_view modulePath, std::string_view name) {
  if (name.empty() || name == kOwnProgram)
    return {shaderStage(modulePath, "vertBytes"), shaderStage(modulePath, "fragBytes")};
  for (const SharedStages& s : kShared) {
    if (s.module != moduleName(modulePath) || s.name != name) continue;
    const std::string definition(s.definition);
    // The definition goes in front, so that conditions in the source can see it.
    return {definition + shaderStage(modulePath, s.vertex),
            definition + shaderStage(modulePath, s.fragment)};
  }
  // The endings are fixed here because both stages have the same name: shaderStage would find the
  // .vsh file for both.
  return {stage(modulePath, name, ".vsh"), stage(modulePath, name, ".fsh")};
}
