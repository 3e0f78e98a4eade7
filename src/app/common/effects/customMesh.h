// Meshes that the code gives, with programs of their own.
#pragma once

#include <string>
#include <vector>

#include "app/common/effects/programParams.h"
#include "app/common/effects/shaderModules.h"
#include "engine/render/meshNode.h"

// Two files in res/, or two texts.
struct MeshShader {
  std::string vert = {}, frag = {};
  ShaderSources sources = {};
};
// The device's own constants, as for colours that aren't multiplied by their opacity.
struct BlendFactors {
  int src = 1, dst = 1;  // both whole: light is added
};
// Null without a program. The node's `clean`, `setAutoClean` and `updateData` are at hand
// afterwards.
Ref<MeshNode> VornDCreateMeshNode(Mesh mesh, Size size, const MeshShader& shader,
                                  const std::vector<ProgramParam>& param = {},
                                  Ref<MeshNode> node = nullptr, BlendFactors blend = {});
