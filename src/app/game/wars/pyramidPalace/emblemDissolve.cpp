#include "app/game/wars/pyramidPalace/emblemDissolve.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "app/common/effects/framePlace.h"
#include "app/common/effects/programParams.h"
#include "app/common/effects/shaderModules.h"

namespace {

constexpr char kModule[] = "pyramidHororShader";
constexpr TexParam kRepeated{GL_LINEAR, GL_LINEAR, GL_REPEAT, GL_REPEAT};

// Returns the shader program, which all emblems share.
Ref<Program> program() {
  if (Ref<Program> known = Program::cached(kModule)) return known;
  const ShaderSources sources = shaderProgram(kModule);
  Ref<Program> made = make<Program>(kModule, sources.vertBytes, sources.fragBytes);
  Program::cache(kModule, made);
  return made;
}

const std::vector<ProgramParam>& setting() {
  static const auto* params = new std::vector<ProgramParam>{
      {.name = "_Noise", .file = "Common/anniu02.png", .texParam = kRepeated},
      {.name = "_Noise_ST", .value = {5, 7, 0.43, 0.43}},
      {.name = "_Main_color", .value = {1, 1, 1, 1}},
      {.name = "_BK_value", .value = {0.96}},
      {.name = "_BK_qiangdu", .value = {1.02}},
      {.name = "_BK_color", .value = {0.125, 0.08534484, 0, 1}},
  };
  return *params;
}

}  // namespace

void emblemDissolve::add(const Ref<Sprite>& sprite, bool isGray) {
  if (!sprite->frame()) return;
  Ref<ProgramState> state = make<ProgramState>(program());
  VornDSetProgramStateParam(*state, setting());
  setPictureArea(*state, *sprite->frame());
  sprite->setProgram(state);
  runs_.push_back({state, isGray});
  advance(0);
}

bool emblemDissolve::advance(double seconds) {
  for (Run& run : runs_) {
    run.progress = std::min(0.0, run.progress + seconds);
    run.state->setFloat("_RJ_value", run.progress);
    run.state->setFloat("_isGray", run.isGray);
  }
  std::erase_if(runs_, [](const Run& run) { return run.progress >= 0; });
  return !runs_.empty();
}
