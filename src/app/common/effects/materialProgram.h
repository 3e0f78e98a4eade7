// Makes shader programs for meshes and sprites from a description of their source and their inputs.
#pragma once

#include <string>
#include <vector>

#include "app/common/effects/programParams.h"

struct Material {
  std::string shaderPath;       // a shader module, see shaderModules.h
  std::string shaderName = {};  // a program in that module; by default the module's own
  std::vector<ProgramParam> params = {};
};

// Returns a new state of the program, which is built once and cached. With `notUseCache` it is
// built again, with `notAddToCache` it isn't cached. Null when there is no such program.
Ref<ProgramState> VornDCreateGLProgramStateByMaterial(const Material& material,
                                                      bool notUseCache = false,
                                                      bool notAddToCache = false);
