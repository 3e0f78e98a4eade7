/*
 * Hands a list of named values to a program state, choosing the setter by how many numbers an
 * entry has; an entry with none is a texture, looked up by its file if it isn't given directly.
 */
#include "app/common/effects/programParams.h"

#include "engine/base/log.h"
#include "engine/gpu/deviceTexture.h"
#include "engine/gpu/glContext.h"
#include "engine/pictures/spriteFrames.h"

namespace {

void setTexture(ProgramState& state, const ProgramParam& param) {
  Ref<Texture> texture = param.texture;
  if (!texture) texture = SpriteFrames::get().texture(param.file);
  // A picture that can't be found leaves the input as it was.
  if (!texture) return;
  auto& device = static_cast<DeviceTexture&>(*texture);
  if (param.hasMipmap) device.makeMipmaps();
  if (const auto& how = param.texParam)
    device.setSampling(how->minFilter, how->magFilter, how->wrapS, how->wrapT);
  state.setTexture(param.name, texture);
}

}  // namespace

void VornDSetProgramStateParam(ProgramState& programState, const std::vector<ProgramParam>& param) {
  for (const ProgramParam& p : param) {
    const std::vector<double>& v = p.value;
    switch (v.size()) {
      case 0:
        setTexture(programState, p);
        break;
      case 1:
        programState.setFloat(p.name, v[0]);
        break;
      case 2:
        programState.setVec2(p.name, v[0], v[1]);
        break;
      case 3:
        programState.setVec3(p.name, v[0], v[1], v[2]);
        break;
      case 16:
        programState.setMat4(p.name, std::vector<float>(v.begin(), v.end()).data());
        break;
      // Four numbers come here, and so does a count from 5 up except 16, of which the first four
      // are used. Shorter lists have cases of their own, so these indexes exist.
      default:
        programState.setVec4(p.name, v[0], v[1], v[2], v[3]);
        if (GlContext::isOpen() && !programState.program().has(p.name))
          logNote(std::string("Error!  vec4 set failed! ") + p.name);
    }
  }
}
