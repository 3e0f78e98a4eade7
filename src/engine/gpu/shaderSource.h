// The sources of shader programs, in res/shaders/. A line `#include "shaders/parts/color.glsl"` is
// replaced by that file, once in each source.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// Returns the source with its includes. Returns nothing and logs an error when a file is missing.
std::optional<std::string> shaderSource(std::string_view file);
