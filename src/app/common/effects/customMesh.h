// Meshes that are defined in code and drawn with their own shader programs.
#pragma once

#include <string>
#include <vector>

#include "app/common/effects/programParams.h"
#include "app/common/effects/shaderModules.h"
#include "engine/render/meshNode.h"

// The vertex and fragment shaders: two files in res/, or two source texts.
struct MeshShader {
  std::string vert = {}, frag = {};
  ShaderSources sources = {};
};
// OpenGL constants. Callers give the factors for colours that aren't multiplied by their opacity;
// `VornDCreateMeshNode` converts them.
struct BlendFactors {
  int src = 1, dst = 1;  // GL_ONE for both adds the colours to those below
};
// Returns null when the program can't be made. The mesh can be changed later with the node's
// `clean`, `setAutoClean` and `updateData`.
Ref<MeshNode> VornDCreateMeshNode(Mesh mesh, Size size, const MeshShader& shader,
                                  const std::vector<ProgramParam>& param = {},
                                  Ref<MeshNode> node = nullptr, BlendFactors blend = {});
