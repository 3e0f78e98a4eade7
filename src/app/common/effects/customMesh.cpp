/*
 * Builds a shader program, its parameters and a mesh into one node that is ready to draw. Shader
 * files take precedence over source texts, which are used when either file name is empty.
 */
#include "app/common/effects/customMesh.h"

#include <GLES3/gl3.h>

Ref<MeshNode> VornDCreateMeshNode(Mesh mesh, Size size, const MeshShader& shader,
                                  const std::vector<ProgramParam>& param, Ref<MeshNode> node,
                                  BlendFactors blend) {
  Ref<Program> program;
  if (!shader.vert.empty() && !shader.frag.empty()) {
    program = Program::fromFiles(shader.vert, shader.frag);
  } else if (shader.sources) {
    program = make<Program>("of a mesh", shader.sources.vertBytes, shader.sources.fragBytes);
  }
  // Tested before the node is touched, so a node passed in stays unchanged on failure.
  if (!program) return nullptr;
  if (!node) node = make<MeshNode>();
  Ref<ProgramState> state = make<ProgramState>(program);
  VornDSetProgramStateParam(*state, param);
  node->setProgram(state);
  node->setSize(size);
  node->updateData(std::move(mesh));
  // Programs output colours that are already multiplied by their opacity: blending must not
  // multiply them again.
  node->setBlendFactors(blend.src == GL_SRC_ALPHA ? GL_ONE : blend.src, blend.dst);
  return node;
}
