/*
 * Turns a material into a program state: finds the program by a key or builds it from its module,
 * then sets the inputs on a new state, so that materials can share a program and differ in inputs.
 */
#include "app/common/effects/materialProgram.h"

#include "app/common/effects/shaderModules.h"
#include "engine/base/log.h"

Ref<ProgramState> VornDCreateGLProgramStateByMaterial(const Material& material, bool notUseCache,
                                                      bool notAddToCache) {
  // The path "cloud" with the name "rain" gives "cloud:rain"; "" and "__default" both give
  // "cloud", as shaderProgram treats them alike.
  std::string key = material.shaderPath;
  if (!material.shaderName.empty() && material.shaderName != "__default")
    key += ":" + material.shaderName;
  Ref<Program> program = notUseCache ? nullptr : Program::cached(key);
  if (!program) {
    const ShaderSources sources = shaderProgram(material.shaderPath, material.shaderName);
    if (!sources) {
      logError("there is no shader program " + key);
      return nullptr;
    }
    program = make<Program>(key, sources.vertBytes, sources.fragBytes);
  }
  if (!notAddToCache) Program::cache(key, program);
  Ref<ProgramState> state = make<ProgramState>(program);
  VornDSetProgramStateParam(*state, material.params);
  return state;
}
