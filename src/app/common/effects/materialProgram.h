// Programs for meshes and sprites from a description: whose stages they have, and which values.
#pragma once

#include <string>
#include <vector>

#include "app/common/effects/programParams.h"

struct Material {
  std::string shaderPath;       // of a module (shaderModules.h)
  std::string shaderName = {};  // a program in that module; else the module's own
  std::vector<ProgramParam> params = {};
};

// A new state over a program that is built once for all who use it. With `notUseCache` it is built
// anew, with `notAddToCache` it isn't kept. Null when there is no such program.
Ref<ProgramState> VornDCreateGLProgramStateByMaterial(const Material& material,
                                                      bool notUseCache = false,
                                                      bool notAddToCache = false);
