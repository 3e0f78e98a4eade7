// Shader programs that many nodes share: built once and kept by name.
#pragma once

#include <string_view>

#include "engine/gpu/program.h"

// The program of that name, made once from its two files in res/; null when one is missing.
Ref<Program> sharedProgram(std::string_view name, std::string_view vertexFile,
                           std::string_view fragmentFile);
